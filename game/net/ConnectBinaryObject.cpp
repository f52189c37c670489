/*
 * Posts a form to one fixed path and unpacks the binary reply into a code, an icon state, a
 * version and a picture. Init has to come first, because it resets the results and the form; the
 * caller then adds fields and connects. StartConnect sends and waits, then hands the body to
 * ParseResponse or a failed call to ConnectError, which starts it again while tries remain. The
 * results are ready when isDone turns true.
 */
#include "game/net/ConnectBinaryObject.h"

#include "engine/base/Text.h"
#include "engine/kernel/Log.h"
#include "engine/net/Http.h"
#include "game/core/ConstantsType.h"
#include "game/core/Util.h"
#include "game/master/ServerData.h"
#include "game/net/IconDataManager.h"
#include "game/record/UserSaveData.h"

namespace game {

namespace {

constexpr std::string_view GET_ICON_PATH = "index.php/bin/gicon";

}  // namespace

ConnectBinaryObject* ConnectBinaryObject::CreateObject() {
    return Util::CreateObject<ConnectBinaryObject>(nullptr, "ConnectBinaryObject");
}

void ConnectBinaryObject::Init(ConnectType type) {
    connectType = type;
    responseCode = ResponseCode::ERROR_NONE_DEFINED;
    isConnected = false;
    isDone = true;
    errorFlg = false;
    m_retryCnt = DEFAULT_RETRY_CNT;
    BinaryData.clear();
    IconState = ConstantsType::IconState::NONE_CHECK;
    IconVer = -1;
    SetTypeFormPrefixData();
}

void ConnectBinaryObject::SetTypeFormData(const ConnectForm& fields) {
    for (const auto& [name, value] : fields) SetTypeFormData(name, value);
}

void ConnectBinaryObject::SetTypeFormPrefixData() {
    // The assignment replaces the whole map, so fields set before Init are lost.
    dicTypeFormData = {{"userid", UserSaveData::instance().m_id()},
                       {"cver", ServerData::instance().constVer}};
}

void ConnectBinaryObject::ConnectDelay(float delay, int32_t retryCnt) {
    m_retryCnt = retryCnt;
    StartRoutine(StartConnect(delay));
}

Routine ConnectBinaryObject::StartConnect(float delay) {
    isConnected = true;
    isDone = false;
    LogInfo(Format("Connect Start connectType:{0} delay:{1}", EnumName(connectType), delay));
    if (delay > 0.0f) co_await Seconds(delay);
    std::shared_ptr<HttpCall> call =
        Http::instance().Send(CreateForm(ConnectUrl(GET_ICON_PATH), dicTypeFormData));
    co_await Answered(call, ConnectWebRequestObject::TIME_OUT);
    if (!call->IsDone() || call->Reply().HasFailed()) {
        // No answer within the time gives ERROR_TIME_OUT, a failed one ERROR_COMMON. isDone stays
        // false here, as ConnectError may start another try.
        ConnectError(call->IsDone() ? ResponseCode::ERROR_COMMON : ResponseCode::ERROR_TIME_OUT);
        co_return;
    }
    // A damaged reply ends the call at once; only failed calls are tried again.
    if (!ParseResponse(call->Reply().body)) {
        LogWarning("an icon's reply is damaged");
        responseCode = ResponseCode::ERROR_COMMON;
        errorFlg = true;
    }
    isDone = true;
    LogInfo("Connect End");
}

void ConnectBinaryObject::ConnectError(ResponseCode code) {
    LogInfo("ConnectError responseCode:" + std::string(EnumName(code)));
    // With a count of 3 there are up to 4 sends, each repeat after a delay of one second.
    if (m_retryCnt > 0) {
        --m_retryCnt;
        StartRoutine(StartConnect(1.0f));
        return;
    }
    responseCode = code;
    errorFlg = true;
    isDone = true;
}

bool ConnectBinaryObject::ParseResponse(std::string_view body) {
    ByteReader reader(AsBytes(body));
    // The cast restores the sign: the bits 0xFFFF become -1.
    const auto code = static_cast<int16_t>(reader.UInt16());
    if (!reader.Ok()) return false;
    responseCode = EnumFrom<ResponseCode>(code).value_or(ResponseCode::ERROR_NONE_DEFINED);
    if (responseCode != ResponseCode::SUCCESS && responseCode != ResponseCode::ERROR_MAINTENANCE) {
        errorFlg = true;
        // True although the server refused: the reply itself was well formed, and false would make
        // StartConnect replace its code with ERROR_COMMON.
        return true;
    }
    if (reader.Left() == 0 || !reader.Bool()) return true;

    const int32_t blockSize = reader.Int32();
    if (!reader.Ok() || blockSize < 0) return false;
    // A reader of its own confines the fields to the block. A picture of 100 bytes needs a block
    // of 106: one byte of state, one of version, four of size, then the picture.
    ByteReader block(reader.Take(static_cast<size_t>(blockSize)));
    if (!reader.Ok()) return false;
    // A shorter block ends after any of its fields.
    const int32_t state = block.Left() > 0 ? block.Byte() : 0;
    const int32_t version = block.Left() > 0 ? block.Byte() : IconVer;
    const int32_t pictureSize = block.Left() > 0 ? block.Int32() : 0;
    if (!block.Ok() || pictureSize < 0) return false;
    const std::span<const uint8_t> picture = block.Take(static_cast<size_t>(pictureSize));
    if (!block.Ok()) return false;

    // The icon fields change only now that the whole block has been read, so a damaged one leaves
    // them as they were.
    IconState = EnumFrom<ConstantsType::IconState>(state).value_or(ConstantsType::IconState::NONE_CHECK);
    IconVer = version;
    // Only a targetid set as a number counts. Without one the state and version are kept, but the
    // picture is dropped.
    const int32_t userId = FormNumber(dicTypeFormData, "targetid", -1);
    if (picture.empty() || userId == -1) return true;
    BinaryData.assign(picture.begin(), picture.end());
    if (DontSetIconDataManager) return true;
    auto icon = std::make_shared<IconDataManager::IconData>(userId);
    icon->SetTexture(IconState, BinaryData, IconVer);
    IconDataManager::instance().SetTexture(icon, true);
    return true;
}

}  // namespace game
