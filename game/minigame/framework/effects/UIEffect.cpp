/*
 * Keeps one inactive pattern object and hands out clones of it as running effects. MakePattern()
 * gives the pattern a child widget for each picture name, and Next() takes an idle copy from
 * _scripts or clones a new one. The subclass then fills it and calls Begin(), Move() advances it,
 * and Stop() hides it while it stays in _scripts for another use.
 */
#include "game/minigame/framework/effects/UIEffect.h"

#include "engine/asset/Atlas.h"
#include "engine/kernel/Log.h"
#include "engine/widget/UIBasicSprite.h"
#include "game/core/Util.h"
#include "game/minigame/framework/toolbox/TakeFree.h"

namespace game {

void UIEffect::MakePattern(std::string_view name, std::shared_ptr<const Atlas> atlas,
                           std::initializer_list<std::string_view> pictures) {
    m_name = name;
    if (DEVELOPMENT && !atlas) LogWarning(m_name + " : Atras Load Failed.\n");
    obj_Resource = Util::CreateGameObject(nullptr, m_name + "(Resource)");
    obj_Resource->SetActive(false);
    for (std::string_view picture : pictures) {
        auto* sprite = Util::CreateObject<SpriteWidget>(obj_Resource.get(), std::string(picture));
        sprite->SetAtlas(atlas);
        // Set on the child, so it survives Move(), which overwrites the angles of the copy itself.
        sprite->transform().SetLocalAngles({0.0f, 180.0f, 0.0f});
    }
    _scripts.clear();
}

UIEffect::Script* UIEffect::Next() {
    if (!obj_Resource) return nullptr;
    Script& script =
        TakeFree(_scripts, [this] { return obj_Resource->Clone(parent.get())->GetComponent<Script>(); });
    // Done for reused copies too, so a changed parent, layer or camera takes hold from the next
    // effect on; parent must be set by then.
    script.gameObject().SetName(m_name + "(Clone)");
    script.gameObject().SetParent(parent.get(), Keep::LOCAL);
    Util::SetLayer(&script.gameObject(), parent->Layer());
    script.targetCamera = targetCamera;
    return &script;
}

void UIEffect::Stop() {
    for (const Ref<Script>& script : _scripts)
        if (script) script->Stop();
}

void UIEffect::Destroy() {
    for (const Ref<Script>& script : _scripts)
        if (script) script->gameObject().Destroy();
    _scripts.clear();
}

void UIEffect::Script::Begin(Vec3 pos, Vec3 moveVect) {
    // The start is a place in the world, but Move() adds _moveVect to the local position, so a
    // step is measured along the parent's axes and in its scale.
    transform().SetPosition(pos);
    _moveVect = moveVect;
    active = true;
    gameObject().SetActive(true);
}

void UIEffect::Script::Move() {
    transform().SetLocalPosition(transform().LocalPosition() + _moveVect);
    if (targetCamera) transform().SetAngles(targetCamera->transform().Angles());
}

void UIEffect::Script::Stop() {
    active = false;
    gameObject().SetActive(false);
}

SpriteWidget* UIEffect::Script::Picture(std::string_view child) const {
    const GameObject* picture = gameObject().Find(child);
    return picture ? picture->GetComponent<SpriteWidget>() : nullptr;
}

}  // namespace game
