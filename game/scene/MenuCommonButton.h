// What the buttons at the bottom of every screen have in common: an arrow with a caption that flies in from
// the far side and rests near the edge to which it points.
//
//     m_buttonBack = CommonButtonBase::CreateObject<MenuCommonBackButton>(panel);
//     m_buttonBack->Init();
//     m_buttonBack->Hide(ViewWidth());  // waits beside the screen
//     m_buttonBack->SetClickAction(Bind(this, &Screen::Leave));
//     m_buttonBack->Show(ViewWidth(), MenuCommonBackButton::DEFAULT_SHOW_TIME, 0.0f);
#pragma once
#include "game/sound/SoundTable.h"
#include "game/ui/CommonButtonBase.h"

namespace game {

class MenuCommonButton : public CommonButtonBase {
public:
    static constexpr float DEFAULT_SHOW_TIME = 0.3f;

    using CommonButtonBase::Init;
    void Init() override;
    Order SetDepth(Order depth = 0) override;  // gives the next free one

    int32_t width() const { return m_spBg ? m_spBg->width() : 0; }
    int32_t height() const { return m_spBg ? m_spBg->height() : 0; }
    Vec3 GetOutPos(int32_t screenWidth) const;  // beside the screen
    Vec3 GetInPos(int32_t screenWidth) const;   // where it rests

    void Show(int32_t screenWidth, float time, float delay);
    void Hide(int32_t screenWidth);  // at once

    void OnButtonRelease(GameObject* go) override;  // springs back; no release action is called

protected:
    void OnLateFrame() override;  // keeps its place when the window changes its shape

    // What differs between them.
    struct Look {
        std::string_view background;
        Pivot pivot;  // LEFT rests at the left edge of the screen, RIGHT at the right one
        std::string_view caption;
        Vec3 captionPos;
        float outside;   // how far beyond the edge it waits
        float inside;    // how far inside the edge it rests
        int32_t bottom;  // above the safe area's edge
        SeType click = SeType::COMMON_DECIDE;
    };
    virtual const Look& GetLook() const = 0;
    virtual GameObject* CaptionParent() { return &m_spBg->gameObject(); }

    Ref<CommonSprite> m_spText;
    Action<> m_onLanded;  // once

private:
    Vec3 PosAt(float x) const;
    void Land(Vec3 pos);

    bool m_isShown = false;
    Vec2 m_view;  // the one for which it was placed
};

}  // namespace game
