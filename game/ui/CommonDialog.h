// A dialog like a page of a ring notebook, with dots in two corners.
#pragma once
#include "game/ui/BaseCommonDialog.h"

namespace game {

// Adds the look of a notebook page to the common dialog: dots, strokes and rings over a
// background. Init makes the sprites and SetSize lays them out by the margins below; showing and
// hiding with a fade stay with the base class.
class CommonDialog : public BaseCommonDialog {
public:
    ENUM(BubbleColorType, PINK = 0, YELLOW = 1, GREEN = 2);

    // For width and height alike; SetSize raises smaller values to it.
    static constexpr int32_t MIN_SIZE = 230;
    static constexpr float BG_ALPHA_LIMIT = 1.0f;
    static constexpr auto DEFAULT_MESSAGE_LABEL_PARAM =
        CommonLabel::Look{32, 540, 350}.In(CommonLabel::FontType::MONOSPACED);

    template <class T>
    static T* CreateObject(GameObject* tf, bool activeFlg = true) {
        return Util::CreateObject<T>(tf, std::string(TypeName<T>()), activeFlg);
    }
    virtual void Init(bool createDefaultLabelFlg = true, float alphaLimit_ = BG_ALPHA_LIMIT);

    using BaseCommonDialog::SetSize;
    void SetSize(int32_t width = DEFAULT_WIDTH, int32_t height = DEFAULT_HEIGHT,
                 bool withHitSizeFlg = false) override;
    Order SetDepthDialog(Order depth = 0) override;
    void SetAlphaLimit(float alpha) { alphaLimit = alpha; }  // the page's; counts from the next fade on
    void SetBubbleColor(BubbleColorType colorType = BubbleColorType::PINK);

    void Show(float time = 0.3f, ViewAnimeType animeType = ViewAnimeType::SCALE) override;  // 0: at once
    // Only passes on, so unlike Show it leaves a time of zero to the base class.
    void Hide(float time = 0.3f, ViewAnimeType animeType = ViewAnimeType::SCALE) override {
        BaseCommonDialog::Hide(time, animeType);
    }

protected:
    // Together the margins take 14 from the width and 16 from the height of the strokes.
    static constexpr int32_t MARGIN_LEFT = 12;
    static constexpr int32_t MARGIN_RIGHT = 2;
    static constexpr int32_t MARGIN_TOP = 2;
    static constexpr int32_t MARGIN_BOTTOM = 14;
    // Indexed by BubbleColorType: keep the same order, and add a colour with each new type.
    static constexpr Color BUBBLE_COLORS[] = {Color::Rgb(0xF8AF93), Color::Rgb(0xF2D792),
                                              Color::Rgb(0xB4F292)};

    Ref<CommonSprite> m_spBubbleLT, m_spBubbleRB;
    Ref<CommonSprite> m_spBgMulti;  // pencil strokes over the page
    Ref<CommonSprite> m_spRing;
};

}  // namespace game
