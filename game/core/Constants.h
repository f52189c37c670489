// The game's shared vocabulary: its tuning numbers, and all that stands in the bases.
#pragma once
#include <array>
#include <cstdint>
#include <limits>
#include <string>
#include <string_view>

#include "engine/base/Vector.h"
#include "game/Game.h"
#include "game/core/ConstantTable.h"
#include "game/core/ConstantsColor.h"
#include "game/core/ConstantsResource.h"
#include "game/core/ConstantsText.h"
#include "game/core/ConstantsType.h"

namespace game {

// Puts the game's shared numbers and texts under one name: through the four bases, code can write
// Constants:: before a member of any of them. The struct adds no instance data. Its own members
// are fixed at compile time, except USER_NAEM_TEMPLATE and DEFAULT_USER_NAME, which are only
// declared here and take their definitions from a source file. Some values depend on each other
// without a compiler check, such as lists read by the same index, so a change to one can call for
// a change to its partner.
struct Constants : ConstantsType, ConstantsColor, ConstantsResource, ConstantsText {
    using Text = std::string_view;

    // --- App, screen and panels ---
    static constexpr int32_t APP_VERSION = 23;
    static constexpr int32_t APP_IN_RES_VER = 1;
    static constexpr Text APP_NAME = "ズズベル";
    static constexpr MOBILE_PF_CODE_PATTERN MOBILE_PF_CODE = MOBILE_PF_CODE_PATTERN::ANDROID;
    static constexpr int32_t APP_DEFAULT_FRAME_RATE = 60;
    // One step lasts one frame at APP_DEFAULT_FRAME_RATE, about 0.0167. The 60 is written out in
    // both lines, so a new frame rate must be entered twice to keep them equal.
    static constexpr float APP_DEFAULT_FIX_TIME_STEP = 1.0f / 60.0f;
    static constexpr int32_t SCREEN_DEFAULT_WIDTH = 750;
    static constexpr int32_t SCREEN_DEFAULT_HEIGHT = 1334;
    static constexpr Text DEFAULT_UI_ROOT_NAME = "UI Root";
    static constexpr Text PANEL_NAME_DEFALUT = "PanelDefault";
    static constexpr Text PANEL_NAME_SYSTEM = "PanelSystem";
    static constexpr Text PANEL_NAME_FADE = "PanelFade";
    static constexpr Text PANEL_NAME_DEBUG = "PanelDebug";
    static constexpr Text CAMERA_NAME_DEFAULT = "Camera";
    static constexpr Vec3 UIROOT_SYSTEM_POS{-10000.0f, -10000.0f, 0.0f};

    // Debug lies 100 above fade, and fade far above the system and game depths. Counting down from
    // the int32_t maximum leaves debug room for offsets up to 100; a larger one would overflow.
    static constexpr int32_t PANEL_DEPTH_DEBUG = std::numeric_limits<int32_t>::max() - 100;
    static constexpr int32_t PANEL_DEPTH_FADE = std::numeric_limits<int32_t>::max() - 200;
    static constexpr int32_t PANEL_DEPTH_SYSTEM_DD = 2000;
    static constexpr int32_t PANEL_DEPTH_SYSTEM = 1000;
    static constexpr int32_t PANEL_DEPTH_GAME_DEFAULT = 0;
    // The sorting orders are taken from the panel depths, so a changed depth moves both and the
    // two scales keep the same order.
    static constexpr int32_t SORTING_ORDER_DEBUG = PANEL_DEPTH_DEBUG;
    static constexpr int32_t SORTING_ORDER_FADE = PANEL_DEPTH_FADE;
    static constexpr int32_t SORTING_ORDER_SYSTEM_DD = PANEL_DEPTH_SYSTEM_DD;
    static constexpr int32_t SORTING_ORDER_SYSTEM = PANEL_DEPTH_SYSTEM;
    static constexpr int32_t SORTING_ORDER_GAME_DEFAULT = PANEL_DEPTH_GAME_DEFAULT;
    // This is the very top of int32_t: unlike the panel depths it has no headroom, so nothing may
    // be added to it.
    static constexpr int32_t CAMERA_DEPTH_DEBUG = std::numeric_limits<int32_t>::max();
    static constexpr int32_t CAMERA_DEPTH_FADE = std::numeric_limits<int32_t>::max() - 100;
    static constexpr int32_t CAMERA_DEPTH_SYSTEM = 1000;
    static constexpr int32_t CAMERA_DEPTH_CREATE_AVATAR = 500;
    static constexpr int32_t CAMERA_DEPTH_DEFAULT = 0;

    static constexpr float FADE_SCENE_TIME = 0.6f;
    static constexpr float FADE_SP_ALPHA = 0.5f;
    static constexpr float MENU_COMMON_BUTTON_ADJUST_RATE = 1.0f;
    static constexpr int32_t MENU_ARROW_BUTTON_RIGHT_OFFSET_Y = 5;
    static constexpr int32_t MENU_ARROW_BUTTON_LEFT_OFFSET_Y = 20;
    static constexpr int32_t VIEW_AD_HEIGHT = 100;
    static constexpr float RESUME_COOL_TIME = 10.0f;
    static constexpr float SP_UI_DIA_ROT = 25.0f;
    // Seconds into the menu music at which the first-run screens (2) and the main menu (3) move.
    static constexpr float SOUND_TIME_BGM_MENU = 16.0f;
    // Times ascend, and the last one equals SOUND_TIME_BGM_MENU. From 1.5 on, the beats of the
    // first 8 seconds return 8 seconds later, as 1.5 does at 9.5. The element type is deduced, so
    // each number needs its f suffix.
    static constexpr std::array SOUND_BGM_AMINATION_TIMING_MENU_2{0.1f,  1.5f,  2.0f,  3.0f,  4.0f,  5.5f,
                                                                  6.0f,  7.0f,  8.0f,  9.5f,  10.0f, 11.0f,
                                                                  12.0f, 13.5f, 14.0f, 15.0f, 16.0f};
    // The first nine times come again 8 seconds later: 0.7 returns as 8.7 and 7.7 as 15.7. The
    // closing 16.0 is the length in SOUND_TIME_BGM_MENU, so different music means new values for
    // all three.
    static constexpr std::array SOUND_BGM_AMINATION_TIMING_MENU_3{
        0.7f, 1.7f,  2.7f,  3.2f,  3.6f,  4.7f,  5.7f,  6.7f,  7.7f, 8.7f,
        9.7f, 10.7f, 11.2f, 11.6f, 12.7f, 13.7f, 14.7f, 15.7f, 16.0f};
    static constexpr float MATCHING_2_MINIGAME_FADE_TIME = 0.2f;
    static constexpr float MATCHING_2_MINIGAME_FADE_DELAY = 0.1f;
    static constexpr int32_t SOUND_MAX_VALUE = 5;
    static constexpr Text TOOLS_MENU_BAR_NAME = "MyTools/";

    // --- Users and profile; -1 is "not set" ---
    static constexpr int32_t NONE_SET_USER_ID = -1;
    // Distinct from NONE_SET_USER_ID: a test for -1 lets a dummy through, while a test for less
    // than zero catches both.
    static constexpr int32_t DUMMY_USER_ID = -2;
    static constexpr Text NONE_SET_USER_NAME = "Unknown";
    // A string's size() counts bytes, not these units. A kana is one unit but three bytes in
    // UTF-8, and a character outside the basic plane takes two units, so three of those fill a
    // name.
    static constexpr int32_t USER_NAME_SIZE_MAX = 6;  // UTF-16 units, as all lengths of texts
    static constexpr int32_t TWO_NAME_MAX = 8;
    static constexpr int32_t AVATAR_ICON_SIZE = 256;     // pixels per side, as it is sent
    static constexpr int32_t CAPTURE_ACCEPT_SIZE = 128;  // the same of the photo
    static constexpr int32_t AVATAR_SET_NAME_MAX = 8;
    static constexpr int32_t NONE_SET_ICON_VER = -1;
    static constexpr int32_t NONE_SET_PROFILE_ID = -1;
    static constexpr int32_t NONE_SET_TWO_NAME_ID = -1;
    static constexpr int32_t NONE_SET_AVATAR_INDEX = -1;
    static constexpr int32_t NONE_ENTORY_RANK = -1;
    static constexpr int32_t NONE_SET_SEASON_ID = -1;
    static constexpr int32_t NONE_SET_PLEASURE_ID = -1;
    static constexpr int32_t NONE_SET_MINIGAME_VIEW_NO = -1;
    static constexpr int32_t NONE_SET_MINIGAME_SET_ID = -1;
    static constexpr int32_t NONE_SET_MINIGAME_ID = -1;
    // Here and in NONE_SET_TRANS_COUNT the empty value is 0, not -1, so a shared check for -1
    // misses them.
    static constexpr int32_t NONE_READ_TERMS_OF_SERVICE_VER = 0;
    static constexpr int32_t NONE_SET_TRANS_COUNT = 0;
    static constexpr Text CHARA_NAME_DIROVU = "ズズ";
    static constexpr Text CHARA_NAME_ZOVUVE = "vud";
    // Being const and not constexpr, it can't be used in constant expressions. The size is fixed
    // at 100: a definition with fewer names still compiles and leaves empty texts at the end.
    static const std::array<Text, 100> USER_NAEM_TEMPLATE;
    static constexpr Text DEFAULT_OTHER_USER_NAME = "名前取得中";
    // The nickname of a player without an acceptable name. With noise it changes from hour to hour.
    static std::string DEFAULT_USER_NAME(int32_t id, bool flgTimeNoize);

    // --- Game server ---
    static constexpr Text CONNECT_VIEW_STR = "リリース環境";
    static constexpr Text CONNECT_LOBBY_PREFIX = "RES_";
    static constexpr Text SAVE_DATA_TAG = "_res";
    static constexpr Text SERVER_TIME_FORMAT = "yyyy-MM-dd";
    // Month 0 and day 0 exist in no calendar, so this can't be mistaken for a real moment. It also
    // carries a time of day, which SERVER_TIME_FORMAT does not describe.
    static constexpr Text SERVER_TIME_EMPTY = "0000-00-00 00:00:00";
    static constexpr Text AD_CONFIG_APP_CODE = "zuzubel";
    static constexpr int32_t AD_CONFIG_ENV = 2;  // production

    // --- Real-time service ---
    static constexpr Text REALTIME_CONNECT_VERSION = "v_0.7";
    static constexpr Text REALTIME_LOBBY_PREFIX = "Rel_";
    // CHIKIN has no row, though CONNECT_SEND_GAME_TYPE has one, so a lookup must not assume a
    // lobby for each mode. The texts repeat REALTIME_LOBBY_PREFIX by hand and have to change with
    // it.
    static constexpr auto LOBBY_NAME = MakeTable<GameMode, Text>({
        {GameMode::ONLINE, "Rel_Online_"},
        {GameMode::PASSWORD, "Rel_Pass_"},
        {GameMode::FRIEND, "Rel_Friend_"},
    });
    static constexpr int32_t REALTIME_MATCHING_ONLINE_MAX = 4;
    static constexpr std::array REALTIME_MATCHING_FRIEND_NUM_LIST{2, 3, 4, 5, 6, 7, 8, 9, 10};
    // Takes the last entry, not the largest, so the list must stay ascending. It gives 10 now;
    // appending 12 would raise it to 12.
    static constexpr int32_t REALTIME_MATCHING_FRIEND_MAX = REALTIME_MATCHING_FRIEND_NUM_LIST.back();
    static constexpr float REALTIME_KEEP_ALIVE_IN_BACKGROUND = 5.0f;
    static constexpr int32_t PAUSE_DISCONNECT_CNT = 3;
    static constexpr float REALTIME_RECONNECT_WAIT_TIME_MAX = 20.0f;
    // A mode's number in requests to the game server.
    static constexpr auto CONNECT_SEND_GAME_TYPE = MakeTable<GameMode, int32_t>({
        {GameMode::ONLINE, 1},
        {GameMode::PASSWORD, 2},
        {GameMode::FRIEND, 3},
        {GameMode::CHIKIN, 4},
    });

    // --- Results and grading ---
    static constexpr float GAME_RESULT_RANGE_CHICKEN = 0.8f;
    // The limits rise from 0.8 through 0.95 to 1.0; a new value has to stay between its neighbours
    // for the grades to keep their order.
    static constexpr float GAME_RESULT_RANGE_GOOD = 0.95f;
    static constexpr float GAME_RESULT_RANGE_CRAZY = 1.0f;
    static constexpr float GAME_RESULT_POINT_RATE_CRAZY = 1.2f;
    static constexpr float GAME_RESULT_POINT_RATE_GOOD = 1.0f;
    static constexpr float GAME_RESULT_POINT_RATE_CHICKEN = 0.5f;
    // Points divided by their grade's rate share one scale: 1200, 1080 and 960 over 1.2 are 1000,
    // 900 and 800, and the nice grade runs from 799 to 500 at rate 1. A changed rate therefore
    // moves these points too.
    static constexpr float GAME_RESULT_POINT_CRAZY_PERFECT = 1200.0f;
    static constexpr float GAME_RESULT_POINT_CRAZY_MAX = 1080.0f;
    // In float, 800 * 1.2f gives exactly this number, because 1.2f is slightly above 1.2 and
    // neighbouring floats here lie about 0.00006 apart.
    static constexpr float GAME_RESULT_POINT_CRAZY_MIN = 960.00006f;  // the next number above 960
    static constexpr float GAME_RESULT_POINT_NICE_MAX = 799.0f;
    static constexpr float GAME_RESULT_POINT_NICE_MIN = 500.0f;
    // This is 499 * 0.5, one step under the nice grade's 500 before the rates are applied.
    static constexpr float GAME_RESULT_POINT_CHICKEN_MAX = 249.5f;
    static constexpr float GAME_RESULT_POINT_CHICKEN_MIN = 1.0f;
    static constexpr float GAME_RESULT_POINT_CHICKEN_OMAKE = 1.0f;
    static constexpr float GAMRE_RESULT_POINT_CHICKEN_OTHER_SE = 240.0f;
    static constexpr float GAMRE_RESULT_POINT_LAST_CRAZY_UP_RATE = 2.0f;  // in the last game of a match
    static constexpr Text RESULT_FAILD_RECORD = "計測不能";
    static constexpr int32_t MINIGAME_TITLE_MAX = 11;
    static constexpr float NONE_ACTIVE_PLAYER_START_WAIT_TIME = 1.5f;
    static constexpr float MINIGAME_RESULT_VIEW_TIME = 2.0f;
    static constexpr float MINIGAME_WAIT_RESULT_SYNC = 10.0f;
    // Must stay below MINIGAME_WAIT_RESULT_SYNC if both run from the same start; otherwise the
    // wait ends before this time is reached.
    static constexpr float MINIGAME_WAIT_RESULT_SYNC_SHOW_CONNECTING = 3.0f;
    static constexpr float MINIGAME_WAIT_RENSYU_HONBAN_SHOW_CONNECTING = 2.0f;
    static constexpr float MINIGAME_WAIT_GAME_END_SYNC_SHOW_CHARA = 3.0f;

    // --- Match settings, daily check, rankings ---
    static constexpr std::array GAME_ROUND_LIST{3, 6, 9};
    // Read by the same index as GAME_ROUND_LIST: index 1 is 6 rounds and "6回". With the size
    // written out, a forgotten text becomes an empty one and not a compile error.
    static constexpr std::array<Text, 3> GAME_ROUND_LIST_STR{"3回", "6回", "9回"};
    static constexpr std::array<Text, 2> GAME_SELECT_TYPE_LIST_STR{"ランダム", "選択"};
    static constexpr std::array<Text, 3> GAME_SELECT_TORIMAKI_MODE_STR{"OFF", "ON", "ON(サイズ大)"};
    // Shares its index with GAME_SELECT_TORIMAKI_MODE_STR: 0 is off at scale 0, 1 is normal size,
    // 2 is double. The two index constants below point into both lists, so reordering means
    // changing all four.
    static constexpr std::array<float, 3> GAME_SELECT_TORIMAKI_MODE_SCALE{0.0f, 1.0f, 2.0f};
    static constexpr int32_t GAME_SELECT_TORIMAKI_MODE_DEFAULT_INDEX = 1;
    static constexpr int32_t GAME_SELECT_TORIMAKI_MODE_OFF_INDEX = 0;
    static constexpr int32_t CEHCK_CHICKEN_GAME_NUM = 5;
    // Holds as many ids as CEHCK_CHICKEN_GAME_NUM says, but nothing ties the two together; change
    // them as a pair.
    static constexpr std::array CHECK_CHICKEN_FIRST_TIME_MINIGAME_ID_LIST{1, 2, 4, 8, 14};
    static constexpr int32_t CHECK_CHICKEN_CALENDAR_VIEW_MONTH = 12;  // this one included
    static constexpr int32_t RANKING_SPECIAL_GROUP_TEXT_MAX = 6;
    // Nine nines still fit in int32_t, whose maximum is 2147483647; a tenth would not.
    static constexpr int32_t CAP_VALUE_RANKING_POINT = 999999999;
    static constexpr int32_t CAP_VALUE_RANKING_RNAK = 99999;
    static constexpr int32_t CAP_VALUE_RANKING_NUM = 999999;
};

}  // namespace game
