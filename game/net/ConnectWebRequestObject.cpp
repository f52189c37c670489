/*
 * Carries out one typed call to the game server, from form to parsed reply, and repeats it by
 * itself when it fails. Init comes first, since it resets the results, the form and onFinish; then
 * come the caller's fields and Connect. StartConnect passes an answer to ParseResponse and a
 * failure to ConnectError, and a call that ends normally goes through ConnectFinish. After a reply
 * for which EndsForGood holds, ConnectFinish is left out, so whoever waits for isDone keeps
 * waiting.
 */
#include "game/net/ConnectWebRequestObject.h"

#include "engine/device/Device.h"
#include "engine/kernel/Log.h"
#include "engine/net/Http.h"
#include "game/core/ConstantTable.h"
#include "game/core/Constants.h"
#include "game/core/PluginUtility.h"
#include "game/core/Util.h"
#include "game/master/ServerAssetBundleData.h"
#include "game/master/ServerData.h"
#include "game/master/ServerMstData.h"
#include "game/record/UserSaveData.h"

namespace game {

namespace {

using Type = ConnectWebRequestObject::ConnectType;

// StartConnect puts "index.php/" before the path: ROOM_CREATE goes to index.php/room/create. A new
// type needs a row here. Two types, SEND_ERROR_LOG and ERROR_LOG, share one path.
constexpr auto CONNECT_TYPE_DATA = MakeTable<Type, std::string_view>({
    {Type::RESTORE, "restore"},
    {Type::BOOT, "boot/top"},
    {Type::CREATE_USER, "create/top"},
    {Type::CHANGE_NAME, "user/cname"},
    {Type::SEND_ERROR_LOG, "log/error"},
    {Type::CHANGE_TWO_NAME, "config/twoname"},
    {Type::CHANGE_PROFILE, "edit/profile"},
    {Type::CHANGE_ICON, "user/cicon"},
    {Type::GET_USER, "user/get"},
    {Type::SEARCH_USER, "friend/search"},
    {Type::FRIEND_APPLY, "friend/apply"},
    {Type::FRIEND_CANCEL, "friend/cancel"},
    {Type::FRIEND_REMOVE, "friend/remove"},
    {Type::FRIEND_GET_LIST, "friend/get"},
    {Type::BLOCK, "friend/block"},
    {Type::BLOCK_REMOVE, "friend/unblock"},
    {Type::BLOCK_GET_LIST, "friend/blocklist"},
    {Type::ROOM_CREATE, "room/create"},
    {Type::ROOM_START, "room/start"},
    {Type::ROOM_USE_LIFE, "room/uselife"},
    {Type::ROOM_DETAIL, "room/detail"},
    {Type::ROOM_END, "room/end"},
    {Type::DAILY_RESULT, "daily/result"},
    {Type::DAILY_DELETE, "daily/delete"},
    {Type::DAILY_GACHA, "daily/gacha"},
    {Type::BUY_AVATAR, "shop/buy"},
    {Type::GET_USER_CHALLENGE, "challenge/get"},
    {Type::SET_USER_CHALLENGE, "challenge/set"},
    {Type::GET_RANKING, "ranking/get"},
    {Type::SEND_SEASON_QUESTION, "edit/question"},
    {Type::TRANSITION, "trans/top"},
    {Type::GIFT_RECEIVE, "gift/receive"},
    {Type::READ_NEWS_ALL, "trigger/rnews"},
    {Type::READ_NEWS_USER, "trigger/rnotice"},
    {Type::READ_WARNING, "trigger/rwarning"},
    {Type::ENQUETE, "trigger/enquete"},
    {Type::REVIEW, "trigger/extr"},
    {Type::AD_START, "ad/start"},
    {Type::AD_END, "ad/end"},
    {Type::RESUME, "resume/top"},
    {Type::ERROR_LOG, "log/error"},
    {Type::SAVE_RECORD_DATA, "system/save"},
    {Type::LOAD_RECORD_DATA, "system/load"},
    {Type::DEB_LIFE_USE, "debug/life_del"},
    {Type::DEB_LIFE_ADD, "debug/life_add"},
    {Type::DEB_DIA_ADD, "debug/diamond_add"},
    {Type::DEB_DAILY_DEL, "debug/daily_del"},
    {Type::DEB_ANSWER_INIT, "debug/answer_init"},
    {Type::DEB_BUY_AVATAR_RESET, "debug/avatar_del"},
    {Type::DEB_RESET_CNAME, "debug/cname_init"},
    {Type::DEB_RESET_CICON, "debug/cicon_init"},
    {Type::DEB_LIFE_FORWARD, "debug/life_forward"},
    {Type::DEB_CHARENGE_DELETE, "debug/challenge_del"},
    {Type::DEB_TRRIGER_DELETE, "debug/trigger_del"},
});

}  // namespace

ConnectWebRequestObject* ConnectWebRequestObject::CreateObject(GameObject* parent) {
    return Util::CreateObject<ConnectWebRequestObject>(parent, "ConnectWebRequestObject");
}

// Performs the whole sequence for a routine that can wait. As it begins with Init, fields and
// onFinish handlers set beforehand are lost. The fields are taken by value, so the routine holds
// its own copy across its waits. The object has to live until the wait is over, because the
// condition reads its isDone.
Routine ConnectWebRequestObject::Send(ConnectType type, ConnectForm fields, bool manualRetry,
                                      int32_t retryCnt, float timeOut) {
    Init(type);
    SetTypeFormData(fields);
    Connect(manualRetry, retryCnt, timeOut);
    co_await Until([this] { return isDone; });
}

void ConnectWebRequestObject::Init(ConnectType type) {
    connectType = type;
    responseCode = ResponseCode::ERROR_NONE_DEFINED;
    // Idle counts as done; isDone is false only from the start of StartConnect until
    // ConnectFinish.
    isDone = true;
    errorFlg = false;
    SetTypeFormPrefixData();
    m_retryCnt = DEFAULT_RETRY_CNT;
    // Handlers of the previous call go, so new ones have to be added after Init.
    onFinish.Clear();
}

void ConnectWebRequestObject::SetTypeFormData(const ConnectForm& fields) {
    for (const auto& [name, value] : fields) SetTypeFormData(name, value);
}

void ConnectWebRequestObject::SetTypeFormPrefixData() {
    const UserSaveData& user = UserSaveData::instance();
    const Device& device = Device::instance();
    // Replaces the whole map, which removes the fields of the previous call. A negative user id is
    // sent as 0. The values are read once, here, and a repeated try sends them again from the map.
    dicTypeFormData = {
        {CSK_USER_ID, std::max(0, user.m_id())},
        {"appid", PluginUtility::instance().GetUniqueId()},
        {"appver", Constants::APP_VERSION},
        {"os", static_cast<int32_t>(Constants::MOBILE_PF_CODE)},
        {"osver", device.System()},
        {"device", device.Model()},
        {"cver", ServerData::instance().constVer},
        {"mstver", ServerMstData::instance().verMst()},
        {"resver", ServerAssetBundleData::instance().m_resVer},
        {"tc", user.m_transCount()},
        {"rc", user.m_restoreCode()},
    };
}

void ConnectWebRequestObject::Connect(bool manualRetryFlag, int32_t retryCnt, float timeOutBorder) {
    // Kept in members because a repeated try starts StartConnect anew with nothing but a delay.
    m_manualRetryFlag = manualRetryFlag;
    m_retryCnt = retryCnt;
    m_timeOutBorder = timeOutBorder;
    StartRoutine(StartConnect(0.0f));
}

Routine ConnectWebRequestObject::StartConnect(float delay) {
    isDone = false;
    LogInfo("Connect Start = " + std::string(EnumName(connectType)));
    if (delay > 0.0f) co_await Seconds(delay);
    const std::string path = "index.php/" + std::string(CONNECT_TYPE_DATA[connectType]);
    std::shared_ptr<HttpCall> call = Http::instance().Send(CreateForm(ConnectUrl(path), dicTypeFormData));
    co_await Answered(call, m_timeOutBorder);
    if (!call->IsDone() || call->Reply().HasFailed()) {
        // A call still open when the wait ends has timed out; one that is done but failed gets the
        // common code.
        ConnectError(call->IsDone() ? ResponseCode::ERROR_COMMON : ResponseCode::ERROR_TIME_OUT);
        // isDone stays false, as ConnectError decides whether the call goes on.
        co_return;
    }
    ParseResponse(call->Reply());
    if (!EndsForGood()) ConnectFinish();
}

void ConnectWebRequestObject::ConnectError(ResponseCode code) {
    // Automatic tries come first: a count of 2 allows 3 sends, with a delay of one second before
    // each repeat. Only when they are used up does it matter whether the player may be asked.
    if (m_retryCnt > 0) {
        --m_retryCnt;
        StartRoutine(StartConnect(1.0f));
    } else if (m_manualRetryFlag && m_connectErrorDialog) {
        AskForRetry(code);
    } else {
        // The code is set only when the tries are over, so a failure that is followed by another
        // try leaves no trace in responseCode or errorFlg.
        responseCode = code;
        errorFlg = true;
        ConnectFinish();
    }
}

void ConnectWebRequestObject::ConnectFinish() {
    // Set before the handlers run, so that they already find a finished call.
    isDone = true;
    onFinish();
}

}  // namespace game
