/*
 * Writes down how one object stands and looks, and puts it back on demand. SetupAllChildObject()
 * hands rewinders down the tree; MakeRestorePoint() and Restore() then deal with their own object
 * and, when recursive, pass the call to the children that carry one. A point outlives a restore,
 * so it can serve many times. An object without a point stays as it is, but its children are still
 * visited.
 */
#include "game/minigame/framework/toolbox/GameObjectRewinder.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/physics/Body.h"
#include "engine/widget/UIBasicSprite.h"
#include "engine/widget/UIPanel.h"
#include "game/core/MyTween.h"

namespace game {
namespace {

bool IsTweening(const GameObject& object) {
    const auto* tween = object.GetComponent<MyTween>();
    return tween && tween->IsPlaying();
}

}  // namespace

GameObjectRewinder* GameObjectRewinder::SetupAllChildObject() {
    // A child that has a rewinder already is passed over with everything below it, so a later call
    // doesn't reach new objects under such a child.
    for (GameObject* child : gameObject().Children())
        if (!child->GetComponent<GameObjectRewinder>())
            child->AddComponent<GameObjectRewinder>()->SetupAllChildObject();
    return this;
}

void GameObjectRewinder::MakeRestorePoint(bool recursive) {
    const GameObject& object = gameObject();
    m_hasPoint = true;
    active = object.ActiveSelf();
    parent = object.Parent();
    position = transform().LocalPosition();
    rotation = transform().LocalAngles();
    scale = transform().LocalScale();
    m_isTweening = IsTweening(object);
    if (const auto* widget = object.GetComponent<Widget>())
        m_widget = {widget->GetColor(), widget->Width(), widget->Height()};
    if (const auto* sprite = object.GetComponent<SpriteWidget>()) m_picture = sprite->SpriteName();
    if (const auto* sprite = object.GetComponent<SpriteRenderer>()) m_rendererColor = sprite->GetColor();
    if (const auto* panel = object.GetComponent<UIPanel>())
        m_panel = {panel->SortingOrder(), panel->Depth(),    panel->Alpha(),       panel->IsClipping(),
                   panel->ClipCenter(),   panel->ClipSize(), panel->ClipSoftness()};
    if (const auto* body = object.GetComponent<Body>()) m_isBodyHeld = body->IsHeld();
    if (!recursive) return;
    for (GameObject* child : object.Children())
        if (auto* rewinder = child->GetComponent<GameObjectRewinder>()) rewinder->MakeRestorePoint(true);
}

void GameObjectRewinder::Restore(bool recursive) {
    GameObject& object = gameObject();
    if (m_hasPoint) {
        // Stopped ahead of the writes below, since a running tween would go on changing what they
        // put back.
        if (!m_isTweening && IsTweening(object)) object.GetComponent<MyTween>()->Clear();
        // The parent comes first because place, angles and scale are local to it. With a null
        // saved parent the object stays where it hangs.
        if (parent && parent.get() != object.Parent()) object.SetParent(parent.get(), Keep::LOCAL);
        transform().SetLocalPosition(position);
        transform().SetLocalAngles(rotation);
        transform().SetLocalScale(scale);
        RestoreLook();
        if (m_isBodyHeld) object.GetComponent<Body>()->SetHeld(*m_isBodyHeld);
        // Comes last, so that an object switched on here shows up in its old place and look.
        object.SetActive(active);
    }
    if (!recursive) return;
    // A copy, because a child that goes back to another parent leaves this list while the loop
    // runs.
    const std::vector<GameObject*> children = object.Children();
    for (GameObject* child : children)
        if (auto* rewinder = child->GetComponent<GameObjectRewinder>()) rewinder->Restore(true);
}

// A filled optional means that the component was there at the restore point. It is fetched again
// without a check, so it must stay on the object until then.
void GameObjectRewinder::RestoreLook() {
    const GameObject& object = gameObject();
    if (m_picture) object.GetComponent<SpriteWidget>()->SetSpriteName(*m_picture);
    if (m_widget) {
        auto* widget = object.GetComponent<Widget>();
        widget->SetColor(m_widget->color);
        widget->SetSize(m_widget->width, m_widget->height);
    }
    if (m_rendererColor) object.GetComponent<SpriteRenderer>()->SetColor(*m_rendererColor);
    if (!m_panel) return;
    auto* panel = object.GetComponent<UIPanel>();
    panel->SetSortingOrder(m_panel->order);
    panel->SetDepth(m_panel->depth);
    panel->SetAlpha(m_panel->alpha);
    if (!m_panel->clips) {
        if (panel->IsClipping()) panel->SetNoClip();
    } else if (panel->ClipCenter() != m_panel->clipCenter || panel->ClipSize() != m_panel->clipSize) {
        panel->SetSoftClip(m_panel->clipCenter, m_panel->clipSize, m_panel->clipSoftness);
    }
}

}  // namespace game
