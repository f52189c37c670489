// Starts a match. Grey until there are enough players; it pulses when the room is full.
#pragma once
#include "game/scene/MenuCommonButton.h"

namespace game {

class MenuCommonStartButton : public MenuCommonButton {
public:
    using MenuCommonButton::Init;
    void Init() override;
    Order SetDepth(Order depth = 0) override;

    void SetGray(bool grayFlg) override;     // at once
    void SetGray(bool grayFlg, float time);  // only the caption; the bear folds down or pops up
    void SetButtonEmphasis(bool flgEmphasis);

protected:
    const Look& GetLook() const override { return LOOK; }
    GameObject* CaptionParent() override;

private:
    static constexpr Vec3 EMPHASIS_POS{-180, 10};
    static constexpr Look LOOK{
        "arrowbutton_right", Pivot::RIGHT, "start", Vec3{-25, 18} - EMPHASIS_POS, 0, 10, 5};
    static constexpr Vec3 SP_ZOVUVE_POS = Vec3{-150, -15} - EMPHASIS_POS;

    Ref<GameObject> m_rootEmphasis;  // what pulses
    Ref<CommonSprite> m_spZovuve;
    bool m_flgEmphasis = false;
};

}  // namespace game
