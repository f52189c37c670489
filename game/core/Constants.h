// The game's shared vocabulary: enumerations, tuning numbers, names of resources, colours and texts. The
// numbers of the enumerations are part of what is stored and sent.
#pragma once
#include <array>
#include <cstdint>
#include <limits>
#include <string>
#include <string_view>

#include "engine/base/Enum.h"
#include "engine/base/Vector.h"
#include "game/Game.h"
#include "game/core/ConstantTable.h"

namespace game {

struct Constants {
    using Text = std::string_view;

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

    // --- App, screen and panels ---
    static constexpr int32_t APP_VERSION = 23;
    static constexpr int32_t APP_IN_RES_VER = 1;
    static constexpr Text APP_NAME = "ズズベル";
    static constexpr MOBILE_PF_CODE_PATTERN MOBILE_PF_CODE = MOBILE_PF_CODE_PATTERN::ANDROID;
    static constexpr int32_t APP_DEFAULT_FRAME_RATE = 60;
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

    static constexpr int32_t PANEL_DEPTH_DEBUG = std::numeric_limits<int32_t>::max() - 100;
    static constexpr int32_t PANEL_DEPTH_FADE = std::numeric_limits<int32_t>::max() - 200;
    static constexpr int32_t PANEL_DEPTH_SYSTEM_DD = 2000;
    static constexpr int32_t PANEL_DEPTH_SYSTEM = 1000;
    static constexpr int32_t PANEL_DEPTH_GAME_DEFAULT = 0;
    static constexpr int32_t SORTING_ORDER_DEBUG = PANEL_DEPTH_DEBUG;
    static constexpr int32_t SORTING_ORDER_FADE = PANEL_DEPTH_FADE;
    static constexpr int32_t SORTING_ORDER_SYSTEM_DD = PANEL_DEPTH_SYSTEM_DD;
    static constexpr int32_t SORTING_ORDER_SYSTEM = PANEL_DEPTH_SYSTEM;
    static constexpr int32_t SORTING_ORDER_GAME_DEFAULT = PANEL_DEPTH_GAME_DEFAULT;
    static constexpr int32_t CAMERA_DEPTH_DEBUG = std::numeric_limits<int32_t>::max();
    static constexpr int32_t CAMERA_DEPTH_FADE = std::numeric_limits<int32_t>::max() - 100;
    static constexpr int32_t CAMERA_DEPTH_SYSTEM = 1000;
    static constexpr int32_t CAMERA_DEPTH_CREATE_AVATAR = 500;
    static constexpr int32_t CAMERA_DEPTH_DEFAULT = 0;

    static constexpr float FADE_SCENE_TIME = 0.6f;
    static constexpr float FADE_SP_ALPHA = 0.5f;
    static constexpr Color COLOR_FADE_DEFAULT{1.0f, 1.0f, 1.0f, 1.0f};
    static constexpr Color COLOR_SKELETON{1.0f, 1.0f, 1.0f, 0.0f};
    static constexpr float MENU_COMMON_BUTTON_ADJUST_RATE = 1.0f;
    static constexpr int32_t MENU_ARROW_BUTTON_RIGHT_OFFSET_Y = 5;
    static constexpr int32_t MENU_ARROW_BUTTON_LEFT_OFFSET_Y = 20;
    static constexpr int32_t VIEW_AD_HEIGHT = 100;
    static constexpr float RESUME_COOL_TIME = 10.0f;
    static constexpr float SP_UI_DIA_ROT = 25.0f;
    // Seconds into the menu music at which the first-run screens (2) and the main menu (3) move.
    static constexpr float SOUND_TIME_BGM_MENU = 16.0f;
    static constexpr std::array SOUND_BGM_AMINATION_TIMING_MENU_2{0.1f,  1.5f,  2.0f,  3.0f,  4.0f,  5.5f,
                                                                  6.0f,  7.0f,  8.0f,  9.5f,  10.0f, 11.0f,
                                                                  12.0f, 13.5f, 14.0f, 15.0f, 16.0f};
    static constexpr std::array SOUND_BGM_AMINATION_TIMING_MENU_3{
        0.7f, 1.7f,  2.7f,  3.2f,  3.6f,  4.7f,  5.7f,  6.7f,  7.7f, 8.7f,
        9.7f, 10.7f, 11.2f, 11.6f, 12.7f, 13.7f, 14.7f, 15.7f, 16.0f};
    static constexpr float MATCHING_2_MINIGAME_FADE_TIME = 0.2f;
    static constexpr float MATCHING_2_MINIGAME_FADE_DELAY = 0.1f;
    static constexpr int32_t SOUND_MAX_VALUE = 5;
    static constexpr Text TOOLS_MENU_BAR_NAME = "MyTools/";

    // --- Users and profile; -1 is "not set" ---
    static constexpr int32_t NONE_SET_USER_ID = -1;
    static constexpr int32_t DUMMY_USER_ID = -2;
    static constexpr Text NONE_SET_USER_NAME = "Unknown";
    static constexpr int32_t USER_NAME_SIZE_MAX = 6;
    static constexpr int32_t TWO_NAME_MAX = 8;
    static constexpr int32_t AVATAR_ICON_SIZE = 256;  // pixels per side
    static constexpr int32_t CAPTURE_ACCEPT_SIZE = 128;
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
    static constexpr int32_t NONE_READ_TERMS_OF_SERVICE_VER = 0;
    static constexpr int32_t NONE_SET_TRANS_COUNT = 0;
    static constexpr Text CHARA_NAME_DIROVU = "ズズ";
    static constexpr Text CHARA_NAME_ZOVUVE = "vud";
    static const std::array<Text, 100> USER_NAEM_TEMPLATE;
    static constexpr Text DEFAULT_OTHER_USER_NAME = "名前取得中";
    // The nickname of a player without an acceptable name. With noise it changes from hour to hour.
    static std::string DEFAULT_USER_NAME(int32_t id, bool flgTimeNoize);

    // --- Server, links and mails. Addresses are settings of the phone; pages are the server's own unless
    // set. ---
    static std::string CONNECT_URL_BASE();  // the game's own server: this machine's unless set
    static constexpr Text CONNECT_VIEW_STR = "リリース環境";
    static std::string CONNECT_URL_HELP();
    static std::string CONNECT_URL_NEWS();
    static std::string CONNECT_URL_TERMS_OF_SERVICE();
    static std::string CONNECT_URL_PRIVACY_POLICY();
    static std::string CONNECT_URL_FOND_SETTLEMENT();
    static std::string CONNECT_URL_SPECIFIED_COMMERICIAL_TRANSACTION_LAW();
    static std::string CONNECT_ORVANE_HP_URL();
    static std::string CONNECT_URL_DL_PAGE();
    static std::string REVIEW_URL();
    static std::string UPDATE_URL();
    static constexpr Text CONNECT_LOBBY_PREFIX = "RES_";
    static constexpr Text SAVE_DATA_TAG = "_res";
    static constexpr Text SERVER_TIME_FORMAT = "yyyy-MM-dd";
    static constexpr Text SERVER_TIME_EMPTY = "0000-00-00 00:00:00";
    static constexpr Text AD_CONFIG_APP_CODE = "zuzubel";
    static constexpr int32_t AD_CONFIG_ENV = 2;  // production
    static std::string PROJECT_MAIL_ADRESS();
    static std::string SUPPORT_MAIL_ADDRESS();
    static constexpr Text SUPPORT_MAIL_SUBJECT = "お問い合わせ（ズズベル）";
    static std::string SUPPORT_MAIL_BODY();
    static constexpr Text FRIEND_INVITE_MAIL_TITLE = "ビビリ度測定アプリ「ズズベル」で遊ぼう！";
    // Name, friend code, download page.
    static constexpr Text FRIEND_INVITE_MAIL_BODY_FORMAT =
        "ユーザ名は「{0}」です\r\nID「{1}」で検索してね\r\n\r\nインストールはこちらから！\r\n=>{2}\r\n";
    static constexpr Text INHERIT_MAIL_TITLE = "ズズベルお客様コード";
    // Name, customer code.
    static constexpr Text INHERIT_MAIL_BODY_FORMAT =
        "ユーザ名は「{0}」です。\r\nお客様コードは「{1}」です。\r\n"
        "大切に保管し、第三者へ教えたり\r\n公開したりしないでください。";

    // --- Real-time service ---
    static constexpr Text REALTIME_CONNECT_VERSION = "v_0.7";
    static constexpr Text REALTIME_LOBBY_PREFIX = "Rel_";
    static constexpr auto LOBBY_NAME = MakeTable<GameMode, Text>({
        {GameMode::ONLINE, "Rel_Online_"},
        {GameMode::PASSWORD, "Rel_Pass_"},
        {GameMode::FRIEND, "Rel_Friend_"},
    });
    static constexpr int32_t REALTIME_MATCHING_ONLINE_MAX = 4;
    static constexpr std::array REALTIME_MATCHING_FRIEND_NUM_LIST{2, 3, 4, 5, 6, 7, 8, 9, 10};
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

    // --- Colours by seat; any index has one ---
    static constexpr std::array<Color, 4> MATCHING_SKIN_COLOR{{
        {1.0f, 1.0f, 1.0f},
        {0.9882354f, 0.6705883f, 0.8274511f},
        {0.7254902f, 0.9803922f, 0.6392157f},
        {0.4392157f, 0.8745099f, 0.9647059f},
    }};
    static constexpr std::array<Color, 4> MATCHING_NAME_BG_BACK_COLOR{{
        {0.9333334f, 0.7725491f, 0.2196079f},
        {0.9725491f, 0.2705882f, 0.3882353f},
        {0.5254902f, 0.9254903f, 0.4392157f},
        {0.282353f, 0.7372549f, 0.9490197f},
    }};
    static constexpr std::array<Color, 4> MATCHING_NAME_BG_FRONT_COLOR{{
        {0.937255f, 0.4313726f, 0.05882353f},
        {0.7254902f, 0.08627451f, 0.3333333f},
        {0.03137255f, 0.5254902f, 0.2745098f},
        {0.03921569f, 0.3607843f, 0.6941177f},
    }};
    // Top, bottom, bubble.
    static constexpr std::array<std::array<Color, 3>, 4> MATCHING_PLAYER_INFO_BG_COLOR{{
        {{{1.0f, 0.9306718f, 0.0f}, {1.0f, 0.2616612f, 0.0f}, {1.0f, 0.653165f, 0.0f}}},
        {{{1.0f, 0.7028302f, 0.825199f},
          {1.0f, 0.1179245f, 0.6539175f},
          {0.9433962f, 0.2892489f, 0.725347f}}},
        {{{0.9148221f, 1.0f, 0.7019608f},
          {0.0f, 0.745283f, 0.2051807f},
          {0.2133321f, 0.8867924f, 0.4717036f}}},
        {{{0.7019608f, 0.8812563f, 1.0f}, {0.1176471f, 0.6933169f, 1.0f}, {0.1176471f, 0.7273849f, 1.0f}}},
    }};
    template <class List>
    static constexpr auto BySeat(const List& list, int32_t index) {
        int64_t seat = index < 0 ? -static_cast<int64_t>(index) : index;
        return list[static_cast<size_t>(seat) % list.size()];
    }
    static constexpr Color GetMatchingSkinColor(int32_t index) { return BySeat(MATCHING_SKIN_COLOR, index); }
    static constexpr Color GetMatchingNameBgBackColor(int32_t index) {
        return BySeat(MATCHING_NAME_BG_BACK_COLOR, index);
    }
    static constexpr Color GetMatchingNameBgFrontColor(int32_t index) {
        return BySeat(MATCHING_NAME_BG_FRONT_COLOR, index);
    }
    static constexpr Color GetMatchingPlayerInfoBgColorTop(int32_t index) {
        return BySeat(MATCHING_PLAYER_INFO_BG_COLOR, index)[0];
    }
    static constexpr Color GetMatchingPlayerInfoBgColorBottom(int32_t index) {
        return BySeat(MATCHING_PLAYER_INFO_BG_COLOR, index)[1];
    }
    static constexpr Color GetMatchingPlayerInfoBgColorBubble(int32_t index) {
        return BySeat(MATCHING_PLAYER_INFO_BG_COLOR, index)[2];
    }

    // --- Results and grading ---
    static constexpr float GAME_RESULT_RANGE_CHICKEN = 0.8f;
    static constexpr float GAME_RESULT_RANGE_GOOD = 0.95f;
    static constexpr float GAME_RESULT_RANGE_CRAZY = 1.0f;
    static constexpr float GAME_RESULT_POINT_RATE_CRAZY = 1.2f;
    static constexpr float GAME_RESULT_POINT_RATE_GOOD = 1.0f;
    static constexpr float GAME_RESULT_POINT_RATE_CHICKEN = 0.5f;
    static constexpr float GAME_RESULT_POINT_CRAZY_PERFECT = 1200.0f;
    static constexpr float GAME_RESULT_POINT_CRAZY_MAX = 1080.0f;
    static constexpr float GAME_RESULT_POINT_CRAZY_MIN = 960.00006f;  // the next number above 960
    static constexpr float GAME_RESULT_POINT_NICE_MAX = 799.0f;
    static constexpr float GAME_RESULT_POINT_NICE_MIN = 500.0f;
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
    static constexpr float MINIGAME_WAIT_RESULT_SYNC_SHOW_CONNECTING = 3.0f;
    static constexpr float MINIGAME_WAIT_RENSYU_HONBAN_SHOW_CONNECTING = 2.0f;
    static constexpr float MINIGAME_WAIT_GAME_END_SYNC_SHOW_CHARA = 3.0f;
    static constexpr auto RES_PATH_GAME_RESULT = MakeTable<GameResusltType, Text>({
        {GameResusltType::CRAZY, "Common/GameResult/cool/"},
        {GameResusltType::NICE, "Common/GameResult/good/"},
        {GameResusltType::CHICKEN, "Common/GameResult/zuzubell/"},
        {GameResusltType::OVER, "Common/GameResult/over/"},
        {GameResusltType::TIME_OVER, "Common/GameResult/timeout/"},
    });
    static constexpr auto RES_FILE_NAME_GAME_RESULT = MakeTable<GameResusltType, Text>({
        {GameResusltType::CRAZY, "cool"},
        {GameResusltType::NICE, "good"},
        {GameResusltType::CHICKEN, "zuzubell"},
        {GameResusltType::OVER, "over"},
        {GameResusltType::TIME_OVER, "timeout"},
    });
    static constexpr Text RES_PATH_RESULT_CRAZY = "Prefabs/Common/GameResult/cool/cool";
    static constexpr Text RES_PATH_RESULT_NICE = "Prefabs/Common/GameResult/good/good";
    static constexpr Text RES_PATH_RESULT_CHICKEN = "Prefabs/Common/GameResult/zuzubell/zuzubell";
    static constexpr Text RES_PATH_RESULT_OVER = "Prefabs/Common/GameResult/over/over";
    static constexpr Text RES_PATH_RESULT_TIMEOUT = "Prefabs/Common/GameResult/timeout/timeout";

    // --- Match settings, daily check, rankings ---
    static constexpr std::array GAME_ROUND_LIST{3, 6, 9};
    static constexpr std::array<Text, 3> GAME_ROUND_LIST_STR{"3回", "6回", "9回"};
    static constexpr std::array<Text, 2> GAME_SELECT_TYPE_LIST_STR{"ランダム", "選択"};
    static constexpr std::array<Text, 3> GAME_SELECT_TORIMAKI_MODE_STR{"OFF", "ON", "ON(サイズ大)"};
    static constexpr std::array<float, 3> GAME_SELECT_TORIMAKI_MODE_SCALE{0.0f, 1.0f, 2.0f};
    static constexpr int32_t GAME_SELECT_TORIMAKI_MODE_DEFAULT_INDEX = 1;
    static constexpr int32_t GAME_SELECT_TORIMAKI_MODE_OFF_INDEX = 0;
    static constexpr int32_t CEHCK_CHICKEN_GAME_NUM = 5;
    static constexpr std::array CHECK_CHICKEN_FIRST_TIME_MINIGAME_ID_LIST{1, 2, 4, 8, 14};
    static constexpr int32_t CHECK_CHICKEN_CALENDAR_VIEW_MONTH = 12;
    static constexpr int32_t RANKING_SPECIAL_GROUP_TEXT_MAX = 6;
    static constexpr int32_t CAP_VALUE_RANKING_POINT = 999999999;
    static constexpr int32_t CAP_VALUE_RANKING_RNAK = 99999;
    static constexpr int32_t CAP_VALUE_RANKING_NUM = 999999;

    // --- Help ---
    static constexpr auto HELP_DIALOG_TITLE = MakeTable<HelpIndex, Text>({
        {HelpIndex::BGM, "BGM"},
        {HelpIndex::SE, "効果音"},
        {HelpIndex::VIBRATION, "バイブレーション"},
        {HelpIndex::AD_BUNNER_VIEW, "広告表示"},
        {HelpIndex::PROFILE, "プロフィール"},
        {HelpIndex::INHERIT, "データ引き継ぎ"},
        {HelpIndex::LIFE, "ライフ"},
        {HelpIndex::LIFE_CASE, "ライフケース"},
    });
    static constexpr auto HELP_TEXT = MakeTable<HelpIndex, Text>({
        {HelpIndex::BGM, "ゲーム中に流れる音楽の音の大きさを設定できます。\n0を設定すると音楽は流れません。"},
        {HelpIndex::SE,
         "ゲーム中に流れる効果音の音の大きさを設定できます。\n0を設定すると効果音は流れません。"},
        {HelpIndex::VIBRATION,
         "お持ちの端末で振動をさせるかどうかを設定します。\n※振動機能のついていない端末では振動しません。"},
        {HelpIndex::AD_BUNNER_VIEW, "広告の表示/非表示を設定することができます。"},
        {HelpIndex::PROFILE, "「ユーザー名」や「二つ名」等のプレイヤー情報の設定を行うことができます。"},
        {HelpIndex::INHERIT,
         "他の端末へ「ズズベル」のデータを引き継ぐ際に必要な「お客様コード」の確認と、他の端末からこちらの端"
         "末に"
         "「ズズベル」のデータの引き継ぎを行うことができます。\n"
         "引き継ぎには「お客様コード」と「ユーザー名」が必要となります。\n"
         "引き継ぎが出来ない場合は「お問い合わせ」よりサポートまでお問い合わせください。"},
        {HelpIndex::LIFE, "ライフはオンライン対戦で遊ぶときに使います。\n時間がたつと自動で回復します。"},
        {HelpIndex::LIFE_CASE, "ライフケースを増やすと、自動で回復するライフの量が増えます。"},
    });

    // --- Names of resources ---
    static std::string LoadResAtlasPath(Text fileName);
    static std::string LoadResPrefabPath(Text dirPath, Text fileName);
    static std::string LoadResMaterialPath(Text dirPath, Text fileName);
    static std::string LoadResAnimationPath(Text dirPath, Text fileName);
    static std::string LoadResTexture2dPath(Text dirPath, Text fileName);
    static std::string LoadResSpritePath(Text dirPath, Text fileName);
    static std::string LoadResSpriteAtlasPath(Text dirPath, Text fileName);

    static constexpr Text RES_ATLAS_NAME_UI = "UI";
    static constexpr Text RES_ATLAS_NAME_UI_ADD = "UIAdd";
    static constexpr Text RES_ATLAS_NAME_UI_MULTI = "UIMulti";
    static constexpr Text RES_ATLAS_NAME_UI_MINIGAME = "UIMiniGame";
    static constexpr Text RES_ATLAS_NAME_UI_MINIGAME_ADD = "UIMiniGameAdd";
    static constexpr Text RES_ATLAS_NAME_UI_UNEUNE = "UIUneune";
    static constexpr Text RES_ATLAS_NAME_BUTTON = "Button";
    static constexpr Text RES_ATLAS_NAME_BUTTON_ADD = "ButtonAdd";
    static constexpr Text RES_ATLAS_NAME_BOOT = "Boot";
    static constexpr Text RES_ATLAS_NAME_BOOT_ADD = "BootAdd";
    static constexpr Text RES_ATLAS_NAME_CREATE_USER = "CreateUser";
    static constexpr Text RES_ATLAS_NAME_LOBBY_ONLINE = "LobbyOnline";
    static constexpr Text RES_ATLAS_NAME_LOBBY_FRIEND = "LobbyFriend";
    static constexpr Text RES_ATLAS_NAME_LOBBY_PASSWORD = "LobbyPassword";
    static constexpr Text RES_ATLAS_NAME_LOBBY_ADD = "LobbyAdd";
    static constexpr Text RES_ATLAS_NAME_MY_EFFECT = "MyEffect";
    static constexpr Text RES_ATLAS_NAME_MENU_COMMON = "AtlasMenuCommon";
    static constexpr Text RES_ATLAS_NAME_MENU_MAIN = "AtlasMenuMain";
    static constexpr Text RES_ATLAS_NAME_MENU_ONLINE = "AtlasMenuOnline";
    static constexpr Text RES_ATLAS_NAME_MENU_CHICKEN = "AtlasMenuChicken";
    static constexpr Text RES_ATLAS_NAME_CREATE_AVATAR = "AtlasCreateAvatar";
    static constexpr Text RES_ATLAS_NAME_CREATE_AVATAR_FACE_FORMAT = "AtlasCreateAvatarFace_{0}";
    static constexpr Text RES_ATLAS_NAME_CREATE_AVATAR_EYE_FORMAT = "AtlasCreateAvatarEye_{0}";
    static constexpr Text RES_ATLAS_NAME_CREATE_AVATAR_EYE_BROW_FORMAT = "AtlasCreateAvatarEyeBrow_{0}";
    static constexpr Text RES_ATLAS_NAME_CREATE_AVATAR_NOSE_FORMAT = "AtlasCreateAvatarNose_{0}";
    static constexpr Text RES_ATLAS_NAME_CREATE_AVATAR_MOUTH_FORMAT = "AtlasCreateAvatarMouth_{0}";
    static constexpr Text RES_ATLAS_NAME_CREATE_AVATAR_BEARD_FORMAT = "AtlasCreateAvatarBeard_{0}";
    static constexpr Text RES_ATLAS_NAME_CREATE_AVATAR_SKIN_FORMAT = "AtlasCreateAvatarSkin_{0}";
    static constexpr Text RES_ATLAS_NAME_CREATE_AVATAR_EYE_WEAR_FORMAT = "AtlasCreateAvatarEyeWear_{0}";
    static constexpr Text RES_ATLAS_NAME_CREATE_AVATAR_MASK_FORMAT = "AtlasCreateAvatarMask_{0}";
    static constexpr Text RES_ATLAS_NAME_CREATE_AVATAR_PAINT_FORMAT = "AtlasCreateAvatarPaint_{0}";
    static constexpr Text RES_ATLAS_NAME_CREATE_AVATAR_EFFECT_FORMAT = "AtlasCreateAvatarEffect_{0}";
    static constexpr Text RES_ATLAS_NAME_CREATE_AVATAR_BANGS_FORMAT = "AtlasCreateAvatarBangs_{0}";
    static constexpr Text RES_ATLAS_NAME_GIRI2CHOP = "AtlasGiri2Chop";
    static constexpr Text RES_ATLAS_NAME_ZAZAVUZOREDU = "AtlasZazavuzOredu";
    static constexpr Text RES_ATLAS_NAME_TYOROCAR = "AtlasTyorocar";
    static constexpr Text RES_ATLAS_NAME_TYOROCAR_DOT = "AtlasTyorocar_Dot";
    static constexpr Text RES_ATLAS_NAME_CHICKEN_RACE = "AtlasChickenRace";
    static constexpr Text RES_ATLAS_NAME_RAVAZUDU = "AtlasRavazuDu";
    static constexpr Text RES_ATLAS_NAME_PENGUIN = "AtlasFirstPenguin";
    static constexpr Text RES_ATLAS_NAME_FLY_MOON = "AtlasFlyMoon";
    static constexpr Text RES_ATLAS_NAME_GRENADE = "AtlasGrenade";
    static constexpr Text RES_ATLAS_NAME_SKY_DIVING = "AtlasSkyDiving";
    static constexpr Text RES_ATLAS_NAME_KUMAHIGE = "AtlasVezuHige";
    static constexpr Text RES_ATLAS_NAME_FREE_KICK = "AtlasFreeKick";
    static constexpr Text RES_ATLAS_NAME_CAFE_AU_LAIT = "AtlasCafeAuLait";
    static constexpr Text RES_ATLAS_NAME_BIRI2CHARGE = "AtlasBiriBiriCharge";
    static constexpr Text RES_ATLAS_NAME_NANAME_TOWER = "AtlasNanameTower";
    static constexpr Text RES_ATLAS_NAME_MINIGAME_COMMON = "MiniGameCommon";
    static constexpr Text RES_ATLAS_NAME_MINIGAME_THUMBNAIL = "MiniGameThumbnail";
    static constexpr Text RES_ATLAS_NAME_MINIGAME_THUMBNAIL_NONE_TEXT = "MiniGameThumbnailNoneText";
    static constexpr Text RES_ATLAS_NAME_RANKING = "Ranking";

    static constexpr Text RES_SPRITE_ATLAS_UI_PATH = "Textures/Sprites/UI/";
    static constexpr Text RES_SPRITE_ATLAS_UI_COMMON_UI_NAME = "CommonUI";
    static constexpr Text RES_SPRITE_ATLAS_UI_SPACE_NAME = "SpaceSprites";
    static constexpr Text RES_SPRITE_ATLAS_UI_MINIGAME_UI_NAME = "MiniGameUI";
    static constexpr Text RES_PATH_SPRITE_COMMON_SOLID = "common_solid";

    static constexpr Text RES_SOUND_BGM_TITLE_INTRO = "BGM00_main_intro";
    static constexpr Text RES_SOUND_BGM_TITLE_LOOP = "BGM00_main_loop";
    static constexpr Text RES_SOUND_BGM_MENU = "BGM_menu";
    static constexpr Text RES_SOUND_BGM_1 = "BGM01_girigiri";
    static constexpr Text RES_SOUND_BGM_2 = "BGM02_achira";
    static constexpr Text RES_SOUND_BGM_3 = "BGM03_minutes";
    static constexpr Text RES_SOUND_BGM_4 = "BGM04_settai";
    static constexpr Text RES_SOUND_BGM_5 = "BGM05_chocoden";
    static constexpr Text RES_SOUND_BGM_6 = "BGM06_zuzujuli";
    static constexpr Text RES_SOUND_BGM_7 = "BGM07_penguin";
    static constexpr Text RES_SOUND_BGM_8 = "BGM08_kabedon";
    static constexpr Text RES_SOUND_BGM_9 = "BGM09_bakusou";
    static constexpr Text RES_SOUND_BGM_10 = "BGM10_PPAP";
    static constexpr Text RES_SOUND_BGM_11 = "BGM11_V3";
    static constexpr Text RES_SOUND_BGM_12 = "BGM12_SPY";
    static constexpr Text RES_SOUND_BGM_13 = "BGM13_ChocoJ";

    static constexpr Text SHADER_NAME_UI_DAFAULT = "UI/Default";
    static constexpr Text SHADER_NAME_MOBILE_ALPHABLEND = "Mobile/Particles/Alpha Blended";
    static constexpr Text SHADER_NAME_MOBILE_ADDTIVE = "Mobile/Particles/Additive";
    static constexpr Text SHADER_NAME_MOBILE_MULTIPLY = "Mobile/Particles/Multiply";
    static constexpr Text SHADER_NAME_UNLIT_TRANSPARENT = "Unlit/Transparent";
    static constexpr Text SHADER_NAME_LEGACY_ALPHABLEND = "Legacy Shaders/Particles/Alpha Blended";
    static constexpr Text SHADER_NAME_LEGACY_ADDITIVE = "Legacy Shaders/Particles/Additive";
    static constexpr Text SHADER_NAME_LEGACY_ADDITIVE_MULTIPLY =
        "Legacy Shaders/Particles/~Additive-Multiply";
    static constexpr Text SHADER_NAME_CUSTOM_MASKSTEN = "Custom/MaskSten";
    static constexpr Text SHADER_NAME_CUSTOM_TRANSPARENT_COLOR = "Custom/TransparentColor";
    static constexpr Text SHADER_NAME_CUSTOM_TRANSPARENT_MASK = "Custom/TransparentMask";
    static constexpr Text SHADER_NAME_CUSTOM_TRANSPARENT_NEGA = "Custom/TransparentNega";
    static constexpr Text SHADER_NAME_ZUZU_SIMPLE = "Zuzubell/Simple";
    static constexpr Text SHADER_NAME_ZUZU_CRT = "Zuzubell/CRT";
    static constexpr Text SHADER_NAME_ZUZU_PIXELATION = "Zuzubell/Pixelation";
    static constexpr Text SHADER_NAME_ZUZU_RADIAL_BLUR = "Zuzubell/RadialBlur";
    static constexpr Text SHADER_NAME_ZUZU_REVERSE_RGB = "Zuzubell/ReverseRGB";
    static constexpr Text SHADER_NAME_ZUZU_TEX_4_BLEND = "Zuzubell/Tex4Blend";

    static constexpr Text ADDRESSABLE_WITH_SUB_ASSET_TAG = "_with_sub_assets";
    static constexpr Text ADDRESSABLE_WITH_SUB_ASSET_FORMAT = "{0}_with_sub_assets";
};

}  // namespace game
