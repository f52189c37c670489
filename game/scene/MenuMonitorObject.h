// A television between two loudspeakers, whose cones beat and whose wheels turn. Derived monitors show their
// content on m_panelMonitor.
#pragma once
#include "engine/base/Enum.h"
#include "engine/draw/Order.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace engine {
class Animator;
class UIPanel;
}  // namespace engine

namespace game {

class CommonSprite;

class MenuMonitorObject : public Component {
public:
    ENUM(AnimeTrigger, SPEAKER_ROTATION_2 = 0, SPEAKER_ROTATION_3 = 1);

    // The cone of a loudspeaker.
    class SpeakerObject : public Component {
    public:
        static constexpr Color COLOR_PARTS_BLUE{0.2470588f, 0.9960784f, 0.9686275f, 1.0f};
        static constexpr Color COLOR_PARTS_GRAY{0.6431373f, 0.6666667f, 0.6627451f, 1.0f};
        static constexpr Color COLOR_PARTS_GRAY2{0.2784314f, 0.2941177f, 0.3098039f, 1.0f};

        void Init();
        Order SetDepth(Order depth = 0);  // gives the next free one

    private:
        static constexpr int32_t PARTS = 10;
        Ref<CommonSprite> m_parts[PARTS];  // the lowest first
    };

    class SpeakerFrameObject : public Component {
    public:
        ENUM(PosType, RIGHT = 0, LEFT = 1);

        void Init(PosType posType);
        Order SetDepth(Order depth = 0);  // each gives the next free one
        Order SetDepthShadow(Order depth = 0);
        Order SetDepthBase(Order depth = 0);
        void StartAnime();
        void StopAnime();
        void SetAnimeTrigger(AnimeTrigger trigger);

    private:
        Ref<CommonSprite> m_spSpeakerPartsFrame, m_spSpeakerPartsFrameShadow;
        Ref<GameObject> m_part2Rot;
        Ref<CommonSprite> m_spSpeakerPartsWheel;
        Ref<SpeakerObject> m_speaker;
        Ref<Animator> m_animator;
        PosType m_posType = PosType::RIGHT;
    };

    virtual void Init();

    // Each gives the next free one.
    virtual Order SetDepth(Order depth = 0);
    virtual Order SetDepthBg(Order depth = 0);
    virtual Order SetDepthMonitor(Order depth = 0) { return depth; }  // of a derived monitor's content
    virtual Order SetDepthFrame(Order depth = 0);
    virtual Order SetPanelDepth(Order depth = 0);
    virtual Order SetSortingOrder(Order sortingOrder = 0);

    virtual void StartAnime();
    virtual void StopAnime();
    virtual void SetAnimeTrigger(AnimeTrigger trigger);  // while the speakers play

protected:
    Ref<UIPanel> m_panelBg, m_panelMonitor, m_panelFrame;
    Ref<CommonSprite> m_spFrameBg, m_spFrameBase;
    Ref<SpeakerFrameObject> m_speakerL, m_speakerR;
};

}  // namespace game
