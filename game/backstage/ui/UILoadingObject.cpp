/*
 * Creates the wheel's sprite under its own object and turns it a step further in each late frame;
 * Init must come before SetDepth, which uses the sprite unchecked.
 */
#include "game/backstage/ui/UILoadingObject.h"

#include "game/core/Util.h"

namespace game {

UILoadingObject* UILoadingObject::CreateObject(GameObject* parent, bool activeFlg) {
    return Util::CreateObject<UILoadingObject>(parent, "UILoadingObject", activeFlg);
}

void UILoadingObject::Init() { m_spLoading = CommonSprite::Create(gameObject(), "UI", "loading"); }

Order UILoadingObject::SetDepth(Order depth) { return m_spLoading->SetDepth(depth); }

void UILoadingObject::OnLateFrame() {
    if (!m_spLoading) return;
    // The remainder keeps the angle from 0 to 350: 350 + 10 starts again at 0.
    m_angle = (m_angle + SP_LOADING_ADD_ROT) % 360;  // a step, not a speed: one turn in 0.6 s
    m_spLoading->transform().SetLocalAngles({0.0f, 0.0f, static_cast<float>(-m_angle)});
}

}  // namespace game
