// Fetches a player's icon. Used like ConnectWebRequestObject, but it has no dialog, and its reply is bytes:
//
//     connector->Init(ConnectBinaryObject::ConnectType::GET_ICON);
//     connector->SetTypeFormData("targetid", userId);
//     connector->SetTypeFormData("iconver", -1);       // the version held, -1 for none
//     connector->Connect();
//     co_await Until([=] { return connector->isDone; });
//
// An icon goes straight to IconDataManager unless the caller wants to keep it.
#pragma once
#include "engine/kernel/Component.h"
#include "game/core/ConstantsType.h"
#include "game/net/ConnectWebRequestObject.h"

namespace game {

class ConnectBinaryObject : public Component {
public:
    ENUM(ConnectType, NONE = 0, GET_ICON = 1);
    using ResponseCode = ConnectWebRequestObject::ResponseCode;

    static constexpr int32_t DEFAULT_RETRY_CNT = 3;

    static ConnectBinaryObject* CreateObject();

    void Init(ConnectType type);
    void SetTypeFormData(const std::string& name, FormValue value) {
        dicTypeFormData.Set(name, std::move(value));
    }
    void SetTypeFormData(const ConnectForm& fields);
    const FormValue* GetTypeFormData(std::string_view name) const { return dicTypeFormData.Find(name); }
    void ClearTypeFormData() { dicTypeFormData.Clear(); }
    void SetTypeFormPrefixData();
    void Connect(int32_t retryCnt = DEFAULT_RETRY_CNT) { ConnectDelay(0.0f, retryCnt); }
    void ConnectDelay(float delay, int32_t retryCnt = DEFAULT_RETRY_CNT);

    ConnectType connectType = ConnectType::NONE;
    ResponseCode responseCode = ResponseCode::ERROR_NONE_DEFINED;
    bool isConnected = false;
    bool isDone = false;
    bool errorFlg = false;
    bool DontSetIconDataManager = false;
    Bytes BinaryData;  // the picture, a PNG
    ConstantsType::IconState IconState = ConstantsType::IconState::NONE_CHECK;
    int32_t IconVer = -1;

private:
    Routine StartConnect(float delay);
    void ConnectError(ResponseCode code);
    bool ParseResponse(std::string_view body);  // false when it isn't what it should be

    ConnectForm dicTypeFormData;
    int32_t m_retryCnt = DEFAULT_RETRY_CNT;
};

}  // namespace game
