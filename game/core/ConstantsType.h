// The game's enumerations. Their numbers are part of what is stored and sent. Headers name these,
// ConstantsType::GameMode; who needs numbers of the game too includes Constants.h and says
// Constants::GameMode.
#pragma once
#include "engine/base/Enum.h"
#include "game/Game.h"

namespace game {

struct ConstantsType {
    // The grade of one play, from the bravest down; OVER went too far.
    ENUM(GameResusltType, NONE = 0, CRAZY = 1, NICE = 2, CHICKEN = 3, OVER = 4, TIME_OVER = 5);
    ENUM(GameOperationType, TAP = 1, FLICK = 2, PRESS = 3, DRAG = 4, PINCH_IN = 5, PINCH_OUT = 6, SWIPE = 7,
         DRAW = 8);
    // CHIKIN is the daily check.
    ENUM(GameMode, CHIKIN = 0, ONLINE = 1, PASSWORD = 2, FRIEND = 3);
    ENUM(GameSelectType, RANDOM = 0, SELECT = 1);
    // Where a player who comes back enters a mini-game.
    ENUM(ReConnectingPoint, NONE = 0, VIEW_CUTIN = 1, PLAY_PRACTICE = 2, PLAY_PRODUCTION = 3, VIEW_RESULT = 4,
         VIEW_PRODUCTION = 5, END_PLAY = 6);
    ENUM(NameState, NONE_CHECK = 1, OK = 10, NG = 11, LITTLE_NG = 12);
    ENUM(IconState, NONE_CHECK = 1, OK = 10, NG = 11, LITTLE_NG = 12);
    ENUM(UserStatus, ACCOUNT_BAN = 1, ICON_LOCK = 2, NAME_LOCK = 4, ONLINE_LOCK = 8);  // flags
    ENUM(FriendState, NONE = 0, CANCEL = 1, CANCELD = 2, APPLY = 5, APPLIED = 6, SUCCESS = 10, HOLD = 80);
    ENUM(BlockState, NONE = 0, BLOK = 1, BLOCKED = 2, BLOCK_EACHE_OTHER = 3);
    ENUM(ShareType, TWITTER = 0, LINE = 1, MAIL = 2);
    ENUM(OptionType, BGM = 0, SE = 1, VIBRATION = 2);
    ENUM(HelpIndex, NONE = 0, BGM = 1, SE = 2, VIBRATION = 3, AD_BUNNER_VIEW = 4, PROFILE = 5, INHERIT = 6,
         LIFE = 100, LIFE_CASE = 101);
    ENUM(MOBILE_PF_CODE_PATTERN, ANDROID = 1, IOS = 2, OTHER = 9);
};

}  // namespace game
