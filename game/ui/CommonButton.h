// The yellow button, pink while it is pressed.
#pragma once
#include "engine/widget/ImageStates.h"
#include "game/ui/CommonButtonBase.h"

namespace game {

// Adds state images and a picture for the text to the base button.
class CommonButton : public CommonButtonBase {
public:
    static constexpr int32_t DEFAULT_WIDTH = 225;
    static constexpr int32_t DEFAULT_HEIGHT = 95;
    static constexpr std::string_view SP_NAME_BG = "button_yellow";
    static constexpr std::string_view SP_NAME_EFFECT = "button_pink_on";
    static constexpr std::string_view SP_NAME_BG_GRAY = "button_gray";

    using CommonButtonBase::Init;
    using CommonButtonBase::SetColliderSize;
    // Declaring Init() here would hide the base's other overloads, hence the using line above.
    void Init() override;
    void SetSize(int32_t width, int32_t height);
    void SetText(TextIndex textIndex);  // a pictured text
    void SetText(std::string_view text, int32_t size, float x, float y) override;
    void SetTextLabelParam(std::span<const CommonLabel::Param> dicParam) { SetTextParam(dicParam); }
    // A call through the base class ends here and grays the colours as well as the image.
    void SetGray(bool grayFlg) override { SetGray(grayFlg, true); }
    // Without `withColor` only the plate's image changes and the base's own graying is left out.
    void SetGray(bool grayFlg, bool withColor);
    CommonSprite* GetBgSp() const { return m_spBg.get(); }
    void SetActiveDeco(bool active) {}
    void Members(MemberTable& table) const override;

protected:
    void Listen() override;

    // Made in Init() and used unchecked by SetGray().
    Ref<ImageStates> m_uiButton;

private:
    Ref<CommonSprite> m_spText;
};

}  // namespace game
