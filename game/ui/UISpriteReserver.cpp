/*
 * Takes a snapshot of the sprites below an object and later rebuilds their widgets from it.
 * Reserve() fills _spriteStatusList; ClearSprite() can then remove the widgets, and either Revert
 * method puts them back. Reverting leaves the list filled, so it can be repeated. What both ways
 * of reverting share is in RevertCommon(). Without a Reserve() before, the list is empty and no
 * sprite changes.
 */
#include "game/ui/UISpriteReserver.h"

#include "engine/asset/Atlas.h"
#include "engine/kernel/Members.h"
#include "engine/widget/SpriteAnimation.h"
#include "game/core/Assets.h"
#include "game/ui/CommonSprite.h"

namespace game {

void UISpriteReserver::Reserve() {
    // A new snapshot replaces the old one. Called after ClearSprite(), it would give up the saved
    // looks without finding those widgets again.
    _spriteStatusList.clear();
    for (const SpriteWidget* sprite : gameObject().GetComponentsBelow<SpriteWidget>(true)) {
        GameObject& object = sprite->gameObject();
        // ActiveSelf() is the object's own switch, whatever its parents do, so a sprite saved
        // below an inactive parent does not come back switched off on that account.
        SpriteStatus status{
            .targetObj = &object,
            .active = object.ActiveSelf(),
            .layer = object.Layer(),
            .position = object.transform().LocalPosition(),
            .rotate = object.transform().LocalAngles(),
            .scale = object.transform().LocalScale(),
            .atrasName = sprite->GetAtlas() ? sprite->GetAtlas()->name() : std::string(),
            .spriteName = sprite->SpriteName(),
            .type = sprite->GetType(),
            .flip = sprite->GetFlip(),
            .fillDirection = sprite->GetFillDirection(),
            .fillAmount = sprite->FillAmount(),
            .invertFill = sprite->IsInverted(),
            .applyGradient = sprite->HasGradient(),
            .gradientTop = sprite->GradientTop(),
            .gradientBottom = sprite->GradientBottom(),
            .color = sprite->GetColor(),
            .pivot = sprite->GetPivot(),
            .depth = sprite->Depth(),
            .width = sprite->Width(),
            .height = sprite->Height(),
        };
        // Without an animation these fields keep their defaults, and the empty prefix later tells
        // RevertCommon() to add none.
        if (const SpriteAnimation* animation = object.GetComponent<SpriteAnimation>()) {
            status.frameRate = animation->frameRate;
            status.namePrefix = animation->Prefix();
            status.loop = animation->loop;
        }
        _spriteStatusList.push_back(std::move(status));
    }
    _existResvData = !_spriteStatusList.empty();
}

std::string UISpriteReserver::AtlasName(const SpriteStatus& status) const {
    // One common name overrides the saved ones: with "UI" set, a sprite saved from another atlas
    // is looked up in "UI", which must then have a picture of that name.
    return _assetBundle_Name.empty() || _assetBundle_Name == "None" ? status.atrasName : _assetBundle_Name;
}

void UISpriteReserver::Revert() {
    for (const SpriteStatus& status : _spriteStatusList) {
        // A target that no longer exists is passed over, so the rest of the list is still
        // restored.
        if (!status.targetObj) continue;
        // Reuses a widget that is still there; after ClearSprite() it makes a new one.
        auto* sprite = status.targetObj->GetOrAddComponent<SpriteWidget>();
        // A directly given atlas wins over any name. Otherwise an atlas is loaded only if the
        // widget has none, as a new one does, or one of another name.
        if (_atlas) {
            sprite->SetAtlas(_atlas);
        } else if (std::string name = AtlasName(status);
                   !sprite->GetAtlas() || sprite->GetAtlas()->name() != name) {
            sprite->SetAtlas(Assets::LoadResAtlas(name));
        }
        sprite->SetSpriteName(status.spriteName);
        sprite->SetType(status.type);
        sprite->SetFillDirection(status.fillDirection);
        sprite->SetFillAmount(status.fillAmount);
        sprite->SetColor(status.color);
        sprite->SetPivot(status.pivot);
        sprite->SetDepth(status.depth);
        sprite->SetSize(status.width, status.height);
        status.targetObj->SetLayer(status.layer);
        RevertCommon(status, *sprite);
    }
    _isClear = false;
}

void UISpriteReserver::Revert_CommonSprite() {
    for (const SpriteStatus& status : _spriteStatusList) {
        if (!status.targetObj) continue;
        GameObject& object = *status.targetObj;
        // Unlike Revert(), this replaces the widget even where one still exists, so both old
        // components go before the new CommonSprite is added and set up.
        if (auto* old = object.GetComponent<CommonSprite>()) old->Destroy();
        if (auto* old = object.GetComponent<SpriteWidget>()) old->Destroy();
        auto* sprite = object.AddComponent<CommonSprite>();
        sprite->Init(Assets::LoadResAtlas(AtlasName(status)), status.spriteName);
        sprite->SetImageSize(status.width, status.height);
        sprite->SetSpriteType(status.type);
        sprite->SetFillDirection(status.fillDirection);
        sprite->SetFillAmount(status.fillAmount);
        sprite->SetDepth(status.depth);
        sprite->SetLayer(status.layer);
        sprite->SetPivot(status.pivot);
        sprite->SetColor(status.color);
        // RevertCommon() works on the plain widget, which is why it gets the one inside the
        // CommonSprite, after Init().
        RevertCommon(status, *sprite->GetSprite());
    }
}

void UISpriteReserver::RevertCommon(const SpriteStatus& status, SpriteWidget& sprite) {
    GameObject& object = sprite.gameObject();
    object.SetActive(status.active);
    sprite.SetFlip(status.flip);
    sprite.SetInvert(status.invertFill);
    sprite.SetGradient(status.applyGradient);
    sprite.SetGradientColors(status.gradientTop, status.gradientBottom);
    // These are local values: if a parent has moved since Reserve(), the sprite comes back at its
    // old place relative to that parent.
    object.transform().SetLocalScale(status.scale);
    object.transform().SetLocalAngles(status.rotate);
    object.transform().SetLocalPosition(status.position);
    if (status.namePrefix.empty()) return;
    auto* animation = object.GetOrAddComponent<SpriteAnimation>();
    animation->frameRate = status.frameRate;
    animation->loop = status.loop;
    animation->SetPrefix(status.namePrefix);
}

void UISpriteReserver::ClearSprite() {
    for (const SpriteStatus& status : _spriteStatusList) {
        if (!status.targetObj) continue;
        // The animation goes along with its sprite; RevertCommon() makes it anew from the saved
        // prefix, rate and loop.
        if (auto* animation = status.targetObj->GetComponent<SpriteAnimation>()) animation->Destroy();
        if (auto* sprite = status.targetObj->GetComponent<SpriteWidget>()) sprite->Destroy();
    }
    _isClear = true;
}

std::string UISpriteReserver::MakeEcho(std::string_view message) const {
    // For example, "done" on an object called "Badge" gives "done(Badge)".
    return std::string(message) + "(" + gameObject().Name() + ")";
}

void UISpriteReserver::Members(MemberTable& table) const {
    // The base adds its own fields first. The snapshot is not listed here, only the settings that
    // steer it.
    Component::Members(table);
    table.Field("_name", &UISpriteReserver::_name);
    table.Field("_assetBundle_Name", &UISpriteReserver::_assetBundle_Name);
    table.Field("_atlas", &UISpriteReserver::_atlas);
}

}  // namespace game
