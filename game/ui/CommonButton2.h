// The tilted sticker with a white rim and two black shadows: OK, cancel and retry in dialogs.
#pragma once
#include "game/ui/CommonButtonBase.h"

namespace game {

// Its look depends on two things, the flip and whether it is pressed, and each change of one keeps
// the other's layout rules.
class CommonButton2 : public CommonButtonBase {
public:
    static constexpr int32_t DEFAULT_WIDTH = 225;
    static constexpr int32_t DEFAULT_HEIGHT = 65;
    static constexpr std::string_view SP_NAME_BG = "common_solid";
    // The plate's colour at rest; the one with _R replaces it during a press.
    static constexpr Color SP_BG_COLOR_NORMAL = Color::Rgb(0xFF00A0);
    static constexpr Color SP_BG_COLOR_NORMAL_R{0.0f, 0.172f, 0.7f};

    using CommonButtonBase::Init;
    // Has to come before SetSize() and SetFlip(), which need its plates.
    void Init() override;
    void SetSize(int32_t width, int32_t height);
    void SetText(TextIndex textIndex);  // a pictured text
    void SetText(std::string_view text, int32_t size, float x, float y) override;
    void SetTextLabelParam(std::span<const CommonLabel::Param> dicParam) { SetTextParam(dicParam); }
    void SetTextLabelParam(CommonLabel::ParamType type, ParamValue value) { SetTextParam(type, value); }
    UIBasicSprite::Flip Flip() const { return m_flip; }
    // Does nothing when the flip is already the one asked for.
    void Set_Flip(UIBasicSprite::Flip flip);  // leans the other way
    // Reads m_flip, so a direct call only lays the parts out again for the present flip.
    virtual void SetFlip();                   // applies it
    CommonSprite* GetBgSp() const { return m_spBg.get(); }
    void SetActiveDeco(bool active) {}

    Order SetDepthSp(Order depth = 0) override;
    void OnButtonRelease(GameObject* go) override;
    void Members(MemberTable& table) const override;

protected:
    void Listen() override;
    void OnEnabled() override;

    // Init() lays the parts out for this value without calling SetFlip().
    UIBasicSprite::Flip m_flip = UIBasicSprite::Flip::NOTHING;

private:
    void ShowPressed();
    // Swaps black and white between text and outline, and places the label by its lean.
    void SetLabelLook(bool pressed);

    Ref<CommonSprite> m_spBgShadow, m_spBgShadow2, m_spBgShadowWhite;
    Ref<CommonSprite> m_spText;
};

}  // namespace game
