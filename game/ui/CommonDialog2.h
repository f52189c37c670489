// The dialog that most screens use: a card that looks cut out by hand. Its corners swing to and fro, and the
// dots in two of them go along.
#pragma once
#include "game/ui/BaseCommonDialog.h"
#include "game/ui/CommonButton2.h"

namespace game {

class CommonDialog2 : public BaseCommonDialog {
public:
    class WithButton;

    static constexpr int32_t MIN_SIZE_X = 588;
    static constexpr int32_t MIN_SIZE_y = 347;
    static constexpr auto DEFAULT_MESSAGE_LABEL_PARAM =
        CommonLabel::Look{32, 540, 350}.Outlined(WHITE, 3).Bold();

    virtual void Init(bool createDefaultLabelFlg = true);

    using BaseCommonDialog::SetSize;
    void SetSize(int32_t width = DEFAULT_WIDTH, int32_t height = DEFAULT_HEIGHT,
                 bool withHitSizeFlg = false) override;
    Order SetDepthDialog(Order depth = 0) override;

    void Show(float time = 0.3f, ViewAnimeType animeType = ViewAnimeType::LEFT_IN_OUT_EASE_BACK) override {
        BaseCommonDialog::Show(time, animeType);
    }
    void Hide(float time = 0.3f, ViewAnimeType animeType = ViewAnimeType::RIGHT_IN_OUT_EASE_BACK) override {
        BaseCommonDialog::Hide(time, animeType);
    }

    // A tilted button with its caption, known by the key.
    static constexpr float TILT_LEFT = 5.6f, TILT_MIDDLE = -5.0f, TILT_RIGHT = -9.2f;
    CommonButton2* AddTextButton(std::string_view key, std::string_view text, Vec3 pos, float angle,
                                 Action<> onClick = {});

    void SetVertex();  // gives the corners their places and starts the swing
    // Where the line from p1 to p2 meets that from p3 to p4, both ends included. False when it doesn't.
    static bool CalcCrossLinePoint(Vec2 p1, Vec2 p2, Vec2 p3, Vec2 p4, Vec2& intersection);

protected:
    static constexpr int32_t MARGIN_LEFT = 8;
    static constexpr int32_t MARGIN_RIGHT = 8;
    static constexpr int32_t MARGIN_TOP = 8;
    static constexpr int32_t MARGIN_BOTTOM = 8;
    static constexpr auto LABEL_TITLE_PARAM = CommonLabel::Look{45, 660, 45, WHITE}.Bold().Spaced(0);

    Ref<CommonSprite> m_spBgShadow;
    Ref<CommonSprite> m_spBubbleRB, m_spBubbleLT;

private:
    // Of the four corners: factors, or places on the card.
    struct Corners {
        Vec2 lb, lt, rt, rb;
    };
    static constexpr Color BUBBLE_COLORS = Color::Rgb(0xFF8EAF);
    static constexpr Corners SP_BG_VERTEXT{{0.87f, 0.86f}, {0.89f, 0.88f}, {0.86f, 0.73f}, {0.88f, 0.71f}};
    static constexpr Corners SP_BG_VERTEXT_TWEEN{
        {0.87f, 0.88f}, {0.95f, 0.95f}, {0.86f, 0.75f}, {0.95f, 0.73f}};
    static constexpr Corners SP_BG_SHADOW_VERTEXT{
        {0.82f, 0.89f}, {0.95f, 0.88f}, {0.88f, 0.67f}, {0.85f, 0.75f}};

    Corners Outline(const Corners& factors) const;
    void FitBubbleRB(const Corners& outline, MyTween* tween);
    void FitBubbleLT(const Corners& outline, MyTween* tween);
};

// With "はい" and "いいえ".
class CommonDialog2::WithButton : public CommonDialog2 {
public:
    void Init(bool createDefaultLabelFlg = true) override;
    using CommonDialog2::Show;
    void Show(bool showButton, float time = 0.3f,
              ViewAnimeType animeType = ViewAnimeType::LEFT_IN_OUT_EASE_BACK);
    void SetButtonActive(bool active);  // whether they are there
    void SetButtonEnable(bool enable);  // whether they can be tapped

    Ref<CommonButton2> m_buttonOk, m_buttonCancel;

private:
    static constexpr Vec3 BUTTON_POS_OK{165.0f, -145.0f};
    static constexpr Vec3 BUTTON_POS_CANCEL{-155.0f, -160.0f};
};

}  // namespace game
