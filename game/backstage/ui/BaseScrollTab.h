// One of the tabs on top of a framed list.
#pragma once
#include "game/ui/CommonSprite.h"

namespace game {

// Init must follow CreateBaseObject before the tab is used, since the picture references are empty
// until then. The setters are virtual, so a subclass can extend them.
class BaseScrollTab : public Component {
public:
    static constexpr int32_t SP_BG_WIDTH_MIN = 132;
    static constexpr int32_t SP_BG_HEIGHT = 54;
    static constexpr std::string_view SP_BG_NAME_ACTIVE = "common_tab_active";
    static constexpr std::string_view SP_BG_NAME_NONE_ACTIVE = "common_tab_nonactive";
    static constexpr int32_t SP_EFFECT_HEIGHT = 60;

    // The activeFlg here goes to the creation of the object and does not touch the member of the
    // same name.
    static BaseScrollTab* CreateBaseObject(GameObject* parent, bool activeFlg = true);
    virtual void Init(int32_t index, Action<int32_t> onClick);
    virtual void OnClick() { onClick(index); }
    virtual void SetLayer(int32_t layer);  // its pictures', too
    virtual Order SetDepth(Order depth = 0);
    virtual Order SetDepthSp(Order depth = 0);
    // A place for a subclass to add an effect; as it stands it uses up no depth.
    virtual Order SetDepthSpEffect(Order depth = 0) { return depth; }
    virtual void SetWidth(int32_t width, int32_t adjustHitWidth);
    virtual void SetActibeTab(bool activeFlg);  // the active one can't be tapped
    virtual void SetSpTabTitleName(std::string_view spTabTitleName);

    int32_t index = 0;
    // Starts out matching the inactive picture that Init sets.
    bool activeFlg = false;

protected:
    Ref<CommonSprite> spBg, spTitle;
    Action<int32_t> onClick;
};

}  // namespace game
