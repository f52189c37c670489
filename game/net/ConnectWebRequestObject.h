// One request to the game server, reused for call after call:
//
//     m_connect = ConnectWebRequestObject::CreateObject(&gameObject());   // once
//
//     co_await m_connect->Send(ConnectWebRequestObject::ConnectType::CHANGE_NAME, {{"name", name}});
//     if (m_connect->errorFlg) ...                                        // responseCode says why
//
// Before a call is done, everything that its reply brings has reached the records that it is for. A call that
// ends in maintenance, a forced update, a ban or a moved account is never done: its dialog has no way back.
#pragma once
#include <string>

#include "engine/kernel/Action.h"
#include "engine/kernel/Component.h"
#include "game/core/ConstantTable.h"
#include "game/net/ConnectForm.h"

namespace game {

class ConnectErrorDialog;
class MyJsonObject;

class ConnectWebRequestObject : public Component {
public:
    ENUM(ConnectType, NONE = 0, RESTORE = 1, BOOT = 2, CREATE_USER = 3, CHANGE_NAME = 4, SEND_ERROR_LOG = 5,
         CHANGE_TWO_NAME = 6, CHANGE_PROFILE = 7, CHANGE_ICON = 8, GET_USER = 9, SEARCH_USER = 10,
         FRIEND_APPLY = 11, FRIEND_CANCEL = 12, FRIEND_REMOVE = 13, FRIEND_GET_LIST = 14, BLOCK = 15,
         BLOCK_REMOVE = 16, BLOCK_GET_LIST = 17, ROOM_CREATE = 18, ROOM_START = 19, ROOM_USE_LIFE = 20,
         ROOM_DETAIL = 21, ROOM_END = 22, DAILY_RESULT = 23, DAILY_DELETE = 24, DAILY_GACHA = 25,
         BUY_AVATAR = 26, GET_USER_CHALLENGE = 27, SET_USER_CHALLENGE = 28, GET_RANKING = 29,
         SEND_SEASON_QUESTION = 30, TRANSITION = 35, GIFT_RECEIVE = 36, READ_NEWS_ALL = 37,
         READ_NEWS_USER = 38, READ_WARNING = 39, ENQUETE = 40, REVIEW = 41, AD_START = 42, AD_END = 43,
         RESUME = 44, ERROR_LOG = 45, SAVE_RECORD_DATA = 46, LOAD_RECORD_DATA = 47, DEB_LIFE_USE = 48,
         DEB_LIFE_ADD = 49, DEB_DIA_ADD = 51, DEB_DAILY_DEL = 53, DEB_ANSWER_INIT = 54,
         DEB_BUY_AVATAR_RESET = 55, DEB_RESET_CNAME = 56, DEB_RESET_CICON = 57, DEB_LIFE_FORWARD = 58,
         DEB_CHARENGE_DELETE = 61, DEB_TRRIGER_DELETE = 62);
    ENUM(ResponseCode, ERROR_TIME_OUT = -2, ERROR_NONE_DEFINED = -1, SUCCESS = 200, ERROR_NONE_MY_USER = 201,
         ERROR_NAME_EMPTY = 202, ERROR_NAME_OVER = 203, ERROR_NAME_NG = 204, ERROR_USED_INHERIT_CODE = 207,
         ERROR_NONE_INHERIT_DATA = 208, ERROR_NONE_INHERIT_USER = 209, ERROR_INHERID_USER = 210,
         ERROR_OVER_FRIEND_NUM = 212, ERROR_OVER_TARGET_FRIEND_NUM = 213, ERROR_EXEC_TRG = 214,
         ERROR_RANKING_CALC = 215, ERROR_CANT_AD_MOVIE = 216, ERROR_OVER_CHANGE_NAME = 217,
         ERROR_OVER_CHANGE_ICON = 218, ERROR_OVER_ONE_DAY = 219, ERROR_OVER_BLOCK_NUM = 222,
         ERROR_NONE_GACHA_ITEM = 241, ERROR_GACHA_SHORT_POINT = 242, ERROR_HASNT_TWO_NAME = 251,
         ERROR_MISMATCHI_TWO_NAME = 252, ERROR_ANSWERED = 253, ERROR_OVER_SEASON = 254,
         ERROR_NONE_ANSWER_ID = 255, ERROR_URL_QUERY = 400, ERROR_NONE_GAME_TYPE = 401,
         ERROR_NONE_RESULT_TYPE = 402, ERROR_NONE_RANKING_TYPE = 403, ERROR_NONE_SCORE_TYPE = 404,
         ERROR_DB = 410, ERROR_ICON = 430, ERROR_COMMON = 500, ERROR_BAN_ACCOUNT_COMMON = 501,
         ERROR_BAN_ACCOUNT_ICON = 502, ERROR_BAN_ACCOUNT_NAME = 503, ERROR_NONE_TARGET_USER = 510,
         ERROR_NONE_SAVE_DATA = 511, ERROR_NONE_ICON = 512, ERROR_NONE_BATTLE_USER = 513,
         ERROR_BAN_BATTLE_USER = 514, ERROR_NONE_SHOP_ITEM = 515, ERROR_NONE_DIA = 516,
         ERROR_HAS_SHOP_ITEM = 517, ERROR_NONE_TARGET_DAILY = 519, ERROR_ALREADY_DELETE_DAILY = 520,
         ERROR_OVER_LIFE = 521, ERROR_MAINTENANCE = 900, ERROR_FORCE_UPDATE = 901);

    static constexpr int32_t DEFAULT_RETRY_CNT = 1;
    static constexpr float TIME_OUT = 10.0f;

    // Names of form fields.
    static constexpr const char* CSK_USER_ID = "userid";
    static constexpr const char* CSK_NEWS_ID = "newsid";
    static constexpr const char* CSK_NOTICE_ID = "noticeid";
    static constexpr const char* CSK_WARNING_ID = "warningid";
    static constexpr const char* CSK_GIFT_ID = "giftid";
    static constexpr const char* CSK_TRG_ID = "trgid";
    static constexpr const char* CSK_RESULT = "result";
    static constexpr const char* CSK_IDS = "ids";
    static constexpr const char* CSK_SAVEDATA = "savedata";

    static ConnectWebRequestObject* CreateObject(GameObject* parent = nullptr);

    Routine Send(ConnectType type, ConnectForm fields = {}, bool manualRetry = true,
                 int32_t retryCnt = DEFAULT_RETRY_CNT, float timeOut = TIME_OUT);  // until it is done

    // --- What a call is made of ---

    void Init(ConnectType type);  // of the next call; keeps the dialog and the manual retry
    void SetTypeFormData(const std::string& name, FormValue value) {
        dicTypeFormData.Set(name, std::move(value));
    }
    void SetTypeFormData(const std::string& name, const char* text) {
        SetTypeFormData(name, FormValue(std::string(text)));
    }
    void SetTypeFormData(const std::string& name, int32_t number) {  // 0 would be a text that is null
        SetTypeFormData(name, FormValue(number));
    }
    void SetTypeFormData(const ConnectForm& fields);
    void ClearTypeFormData() { dicTypeFormData.Clear(); }
    void SetTypeFormPrefixData();  // the fields that every call sends, and only these

    // With a dialog the player is asked to try again, once the automatic retries are used up.
    void SetConnectErrorDialog(ConnectErrorDialog* dialog);
    void Connect(bool manualRetryFlag, int32_t retryCnt = DEFAULT_RETRY_CNT, float timeOutBorder = TIME_OUT);

    ConnectType connectType = ConnectType::NONE;
    ResponseCode responseCode = ResponseCode::ERROR_NONE_DEFINED;
    bool isDone = false;
    bool errorFlg = false;
    Action<> onFinish;
    ConnectForm dicTypeFormData;
    bool m_flgDontThrowExcecption = false;  // a reply that can't be applied whole still counts by its code

private:
    Routine StartConnect(float delay);
    void ConnectError(ResponseCode code);
    void ConnectFinish();
    void ParseResponse(const HttpReply& reply);
    void ApplyCode(const MyJsonObject& root);
    void ApplyBlocks(const MyJsonObject& root);
    std::string Summary() const;
    bool EndsForGood();  // in one of the dialogs without a way back
    void AskForRetry(ResponseCode code);

    int32_t m_retryCnt = DEFAULT_RETRY_CNT;
    bool m_manualRetryFlag = false;
    float m_timeOutBorder = TIME_OUT;
    bool m_appEndFlag = false;  // the account has moved
    bool m_banFlag = false;
    std::string m_errorMsg;
    Ref<ConnectErrorDialog> m_connectErrorDialog;
};

}  // namespace game
