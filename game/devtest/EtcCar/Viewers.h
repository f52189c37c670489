// What stands round a turn at the toll gate, for a match that takes it up: the cut-in before, the result
// after it. Until then the gallery shows them.
//
//     auto* result = EtcCarResult::CreateObject(&panel, true);
//     result->Init();
//     result->ResultRegister(960.0f, 20, GameResusltType::CRAZY);  // のこり2.0cm
//     result->SetNextInfo(true, avatar, name, userId);
//     co_await result->Show();
//     result->Hide();
#pragma once
#include <memory>
#include <string>

#include "engine/base/OrderedMap.h"
#include "game/core/ConstantsType.h"
#include "game/minigame/framework/viewers/MiniGameTalkCutinViewer.h"

namespace game {

class MiniGamePlayerRecordViewer;
class UINextPlayUserInfoViewer2;

// The ninja drives, too.
class EtcCarStartCutinViewer : public MiniGameTalkCutinViewer {
public:
    void Init() override;
    Routine ShowUserInfo() override;  // always as practice
};

class EtcCarResult : public Component {
public:
    using GameResusltType = ConstantsType::GameResusltType;
    static EtcCarResult* CreateObject(GameObject* parent, bool activeFlg);
    void Init();

    void ResultRegister(float point, int32_t record, GameResusltType resultType);
    void SetNextInfo(bool existNext, std::shared_ptr<const Texture> texAvatar, std::string userName,
                     int32_t playerUserId);
    bool GetExistNext() const { return m_existNextInfo; }
    Routine Show();
    void Hide();

    int32_t m_record = 0, m_point = 0;
    std::string strRecord;  // with its unit
    GameResusltType m_resultType = GameResusltType::OVER;

private:
    OrderedMap<GameResusltType, Ref<GameObject>> objResultAnimes;
    Ref<MiniGamePlayerRecordViewer> m_viewerPlayerRecord;
    Ref<UINextPlayUserInfoViewer2> m_uiNextPlayer;
    bool m_existNextInfo = false;
};

}  // namespace game
