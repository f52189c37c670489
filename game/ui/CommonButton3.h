// The flat slanted button: yellow over a white and a black plate.
#pragma once
#include "game/ui/CommonButtonBase.h"

namespace game {

// Declares a button whose picture lies on two more sprites, m_spBgW and m_spBgB, each with a slant
// of its own to choose. It hooks into the base class where that class starts listening, hands out
// depths, stops tweens and reports a press or a release. The nested Ver2 adds a gray state and
// colours to go with it.
class CommonButton3 : public CommonButtonBase {
public:
    // Only declared here: it derives from the enclosing class, which isn't complete before its
    // closing brace.
    class Ver2;

    static constexpr int32_t DEFAULT_WIDTH = 240;
    static constexpr int32_t DEFAULT_HEIGHT = 80;
    static constexpr int32_t SP_BG_WHITE_SIZE = 10;  // what the plates are larger than the picture
    static constexpr int32_t SP_BG_BLACK_SIZE = 30;
    static constexpr Color SP_BG_COLOR_NORMAL = Color::Rgb(0xFFF653);
    static constexpr Color SP_BG_COLOR_NORMAL_R{1.0f, 1.0f, 1.0f};
    static constexpr Color SP_BG_COLOR_GRADE_TOP{1.0f, 1.0f, 1.0f};
    static constexpr Color SP_BG_COLOR_GRADE_BOT = Color::Rgb(0xFFA400);
    static constexpr Color SP_BG_COLOR_GRADE_TOP_R{0.0f, 0.172f, 0.7f};
    static constexpr Color SP_BG_COLOR_GRADE_BOT_R{1.0f, 1.0f, 1.0f};

    using CommonButtonBase::Init;
    // Init(bool) of the base stores its flag and then calls this one virtually, so both ways of
    // starting end here.
    void Init() override;
    void SetSize(int32_t width, int32_t height);
    void SetSpBgSize(int32_t width, int32_t height);
    void SetSpBgWSize(bool reverse);  // the other slant
    void SetSpBgBSize(bool reverse);
    void SetText(TextIndex textIndex);  // only where a subclass has made m_spText
    void SetText(std::string_view text, int32_t size, float x, float y) override;
    // In the base class this does nothing until SetText has made the label, so call it after
    // SetText.
    void SetTextLabelParam(std::span<const CommonLabel::Param> dicParam) { SetTextParam(dicParam); }
    void SetFlipBg(UIBasicSprite::Flip flip);
    CommonSprite* GetBgSp() const { return m_spBg.get(); }
    void ClearMyTween() override;

    // The base's SetDepth calls this first and starts the label at the depth it returns, so the
    // result must lie above the sprites placed here.
    Order SetDepthSp(Order depth = 0) override;
    void OnButtonPress(GameObject* go, bool state) override;
    void OnButtonRelease(GameObject* go) override;
    void Members(MemberTable& table) const override;

protected:
    // The base calls it from Init, and from OnCreated for a button that has its picture but hasn't
    // listened yet.
    void Listen() override;
    void OnEnabled() override;
    void SetTextColors(Color text, Color outline);

    Ref<CommonSprite> m_spBgW, m_spBgB;
    Ref<CommonSprite> m_spText;
};

// Has a second set of colours, orange and dark, for what can't be chosen.
class CommonButton3::Ver2 : public CommonButton3 {
public:
    void SetGray(bool grayFlg) override;
    virtual void SetColor(bool gray);
    void OnButtonPress(GameObject* go, bool state) override;
    void OnButtonRelease(GameObject* go) override;

protected:
    static constexpr Color SP_BG_COLOR_GRADE_TOP_R_2 = Color::Rgb(0xCE5202);
    static constexpr Color SP_BG_COLOR_GRADE_BOT_R_2 = Color::Rgb(0xDB6B12);
    static constexpr Color SP_BG_W_COLOR_R_2 = Color::Rgb(0xF2CA28);
    static constexpr Color LABEL_TEXT_OUTLINE_R_2{0.5f, 0.5f, 0.5f, 0.2f};

private:
    bool m_grayFlg = false;
};

}  // namespace game
