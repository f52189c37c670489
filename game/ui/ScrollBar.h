// The bar at the side of a list: a track and a thumb that can be dragged.
#pragma once
#include <string_view>

#include "engine/widget/ScrollView.h"
#include "game/ui/CommonSprite.h"

namespace game {

// Holds the two sprites of a scroll bar and the control that works them. The sprites are private
// and are reached through the setters, while `scrollbar` is open to the list that owns the bar.
// Show and Hide only fade, so touches are switched separately with SetHitEnable.
class ScrollBar : public Component {
public:
    ENUM(BarType, COMMON = 0, DIALOG = 1, AVATAR = 2);
    struct Images {
        std::string_view track, thumb;
    };
    // Indexed by the number of a BarType, so the rows must stay in the order of the enum and a new
    // type needs a row of its own.
    static constexpr Images SP_IMG_NAMES[] = {
        {"bar_blue_1", "bar_blue_2"}, {"bar_1", "bar_2"}, {"bar_avatar_1", "bar_avatar_2"}};

    static ScrollBar* CreateObject(GameObject* parent, bool activeFlg = true);
    void Init(BarType barType);

    Order SetDepth(Order depth = 0);  // gives the next free one
    void SetLayer(int32_t layer) { gameObject().SetLayer(layer); }
    void Show(float time) { Fade(1.0f, time); }
    void Hide(float time) { Fade(0.0f, time); }
    void SetHitEnable(bool enabled);
    void SetHeight(int32_t height);
    void SetWidth(int32_t width);
    void SetWidthBg(int32_t width);
    void SetWidthFg(int32_t width);
    // Gives 0 as long as Init has not made the track.
    int32_t GetWidth() const { return spBg ? spBg->width() : 0; }
    void SetWH(int32_t width, int32_t height);
    void ChangeImage(std::string_view bgName, std::string_view fgName, std::string_view atlasName);
    void SetBarType(BarType barType);

    Ref<ScrollBarControl> scrollbar;

private:
    void Fade(float alpha, float time);
    void FitHitBox();

    Ref<CommonSprite> spBg, spFg;
};

}  // namespace game
