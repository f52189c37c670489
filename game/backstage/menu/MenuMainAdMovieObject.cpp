/*
 * Builds a tappable card from one sprite and slides it in from beyond the left edge with a slight
 * tilt, then out again. Init has to run first, since placing and ordering the card both read the
 * sprite it makes. Show and Hide clear the running tweens of the same object before they move it,
 * so the later call decides where the card ends.
 */
#include "game/backstage/menu/MenuMainAdMovieObject.h"

#include "engine/widget/HitBox.h"
#include "engine/widget/TouchEvents.h"
#include "game/core/Util.h"
#include "game/scene/BaseSceneController.h"
#include "game/ui/CommonSprite.h"

namespace game {
namespace {

constexpr float IN_OVERHANG = 120.0f;
constexpr float IN_TILT = 4.0f;
constexpr Vec3 HIT_SIZE{250, 170};
constexpr Vec3 HIT_CENTER{330, 110};

}  // namespace

void MenuMainAdMovieObject::Init(Action<> onClick) {
    m_spKanpe = CommonSprite::Create(gameObject(), "AtlasMenuMain", "menu_kanpe_left");
    m_spKanpe->SetPivot(Pivot::BOTTOM_LEFT);
    auto* hitBox = m_spKanpe->gameObject().AddComponent<HitBox>();
    hitBox->SetSize(HIT_SIZE);
    hitBox->SetCenter(HIT_CENTER);
    TouchListener::Get(m_spKanpe->gameObject())->onClick =
        Bind(this, [onClick = std::move(onClick)](GameObject*) mutable { onClick(); });
    transform().SetLocalPosition(GetOutPos());
    SetDepth(0);
}

Order MenuMainAdMovieObject::SetDepth(Order depth) { return m_spKanpe->SetDepth(depth); }

// The pivot is the bottom left corner, so x is the card's left edge: a card 500 wide in a view 640
// wide gets -(500 + 320) = -820, which puts its right edge at -320, on the border of the view.
Vec3 MenuMainAdMovieObject::GetOutPos() const {
    return {static_cast<float>(-(m_spKanpe->width() + BaseSceneController::ViewWidth() / 2)), POS_Y};
}

void MenuMainAdMovieObject::Show(float time) {
    if (!gameObject().ActiveSelf()) gameObject().SetActive(true);
    Util::ClearMyTween(&gameObject());
    transform().SetLocalPosition(GetOutPos());
    transform().SetLocalAngles({});
    // In a view 640 wide this is -(320 + 120) = -440, so 120 units of the card stay beyond the
    // left border.
    float x = -(static_cast<float>(BaseSceneController::ViewWidth() / 2) + IN_OVERHANG);
    MyTween::Add(&gameObject(), time)
        ->Move({x, POS_Y}, &MyTween::EaseExpoOut)
        ->Rotate({0.0f, 0.0f, IN_TILT}, &MyTween::EaseExpoOut);
}

void MenuMainAdMovieObject::Hide(float time) {
    Util::ClearMyTween(&gameObject());
    if (time > 0.0f && gameObject().IsActive()) {
        MyTween::Add(&gameObject(), time)
            ->Move(GetOutPos(), &MyTween::EaseExpoOut)
            ->Rotate({}, &MyTween::EaseExpoOut);
        return;
    }
    transform().SetLocalPosition(GetOutPos());
    transform().SetLocalAngles({});
}

}  // namespace game
