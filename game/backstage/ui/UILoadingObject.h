// A turning wheel.
#pragma once
#include "game/ui/CommonSprite.h"

namespace game {

// Holds one sprite and the angle it has reached, which the late frame carries on. Before Init both
// sizes read as 0 and nothing turns, so the object can exist without its picture.
class UILoadingObject : public Component {
public:
    static UILoadingObject* CreateObject(GameObject* parent, bool activeFlg = true);
    void Init();
    Order SetDepth(Order depth = 0);  // gives the next free one
    int32_t width() const { return m_spLoading ? m_spLoading->width() : 0; }
    int32_t height() const { return m_spLoading ? m_spLoading->height() : 0; }

protected:
    void OnLateFrame() override;

private:
    static constexpr int32_t SP_LOADING_ADD_ROT = 10;

    Ref<CommonSprite> m_spLoading;
    int32_t m_angle = 0;
};

}  // namespace game
