// A cut-in whose picture is seen through a slit that a clip opens and closes; two strips follow its edges.
// The clip "Cutin" moves viewport_VRatio and calls StartIntro, PlayBalloonSe and HideIntro when it is their
// time.
//
//     cutin->intro_PlayerName = name;
//     cutin->intro_ActiveUser = isOwnTurn;
//     cutin->gameObject().SetActive(true);  // the clip plays
#pragma once
#include <string>

#include "engine/kernel/Component.h"
#include "game/sound/SoundManager.h"

namespace engine {
class UIPanel;
}

namespace game {

class MiniGameStartPlayerInfoViewer;

class ChallengerCutin_Common : public Component {
public:
    static constexpr int32_t VIEWPORT_SIZE_V = 560;  // of the open slit

    void StartIntro();
    void HideIntro();
    void PlayBalloonSe();
    void SetPracticePos(Vec3 pos);

    // Of the scene.
    Ref<UIPanel> viewport;
    Ref<GameObject> border_Top, border_Bottom, bg;
    float viewport_VRatio = 0.0f;  // 1: open
    float borderOffsetRate = 0.5f;
    Vec3 borderTopAngleClose, borderBottomAngleClose;  // zero: as they are at first

    Ref<UIPanel> intro_panel;
    Vec2 intro_Offset{0.0f, -150.0f};
    std::string intro_PlayerName;
    bool intro_ActiveUser = false;
    bool intro_showPractice = false;
    SeType balloonSe{};

    void Members(MemberTable& table) const override;

protected:
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    Vec3 _borderTopAngleOpen, _borderBottomAngleOpen;
    Ref<MiniGameStartPlayerInfoViewer> _intro;
};

}  // namespace game
