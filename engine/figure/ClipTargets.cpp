/*
 * Ties the tracks of clips to live objects, components and fields, and writes sampled or mixed
 * values to them. Add gives each property an index, Find looks for the parts below a root and can
 * run again for those that were absent, and Write applies what AtRest, Sample or Mix returned for
 * an index. Beside its rest, a target keeps the value written last and the place it was left at;
 * comparing these tells an unchanged value from a new one, and a part that other code has moved
 * from one that stands as the clip left it.
 */
#include "engine/figure/ClipTargets.h"

#include "engine/figure/ComponentNames.h"
#include "engine/kernel/Log.h"
#include "engine/kernel/Members.h"
#include "engine/kernel/Resources.h"

namespace engine {
namespace {

// An empty path is the root itself. A bare name that root.Find doesn't know is looked for below
// each child in turn, and the first match wins; a path with a slash gets no such second try.
GameObject* FindPart(GameObject& root, const std::string& part) {
    if (part.empty()) return &root;
    if (GameObject* found = root.Find(part)) return found;
    if (part.find('/') != std::string::npos) return nullptr;
    for (GameObject* child : root.Children())
        if (GameObject* found = child->FindBelow(part)) return found;
    return nullptr;
}

// Compares with the class that the component really has, so the name of a base class doesn't
// match: "SpriteRenderer" won't find a SkinnedSprite.
Component* FindComponent(GameObject& object, const std::string& type) {
    for (Component* component : object.Components())
        if (ClassName(*component) == type) return component;
    return nullptr;
}

// Numbers fill the vector from x on; true becomes 1. Kinds that aren't listed, such as texts and
// assets, give a default vector.
Vec4 ToNumbers(const MemberValue& value) {
    if (const bool* on = std::get_if<bool>(&value)) return {*on ? 1.0f : 0.0f};
    if (const int32_t* number = std::get_if<int32_t>(&value)) return {static_cast<float>(*number)};
    if (const float* number = std::get_if<float>(&value)) return {*number};
    if (const Vec2* point = std::get_if<Vec2>(&value)) return {point->x, point->y};
    if (const Vec3* point = std::get_if<Vec3>(&value)) return {point->x, point->y, point->z};
    if (const Vec4* point = std::get_if<Vec4>(&value)) return *point;
    if (const Color* color = std::get_if<Color>(&value)) return {color->r, color->g, color->b, color->a};
    return {};
}

// As the field's own kind of value.
MemberValue FromNumbers(const MemberValue& like, Vec4 v) {
    // Any number but zero turns a bool on, so a value of 0.5 on the way from 0 to 1 already counts
    // as true.
    if (std::holds_alternative<bool>(like)) return v.x != 0.0f;
    if (std::holds_alternative<Vec2>(like)) return Vec2{v.x, v.y};
    if (std::holds_alternative<Vec3>(like)) return Vec3{v.x, v.y, v.z};
    if (std::holds_alternative<Vec4>(like)) return v;
    if (std::holds_alternative<Color>(like)) return Color{v.x, v.y, v.z, v.w};
    return v.x;
}

}  // namespace

// Targets are only ever appended, so an index stays valid. When the property is there already, the
// atlas of the track that came first remains.
int ClipTargets::Add(const ClipTrack& track, const std::string& atlas) {
    for (size_t i = 0; i < m_targets.size(); ++i)
        if (m_targets[i].track.Moves(track)) return static_cast<int>(i);
    Target& target = m_targets.emplace_back();
    target.track = {track.part, track.component, track.field, track.property, {}};
    target.atlas = atlas;
    return static_cast<int>(m_targets.size()) - 1;
}

// Takes only targets that aren't found yet. A `continue` in the switch leaves isFound false, so
// the next call tries that target again, for instance once its component has been added.
void ClipTargets::Find(GameObject& root) {
    for (Target& target : m_targets) {
        if (target.isFound) continue;
        GameObject* object = FindPart(root, target.track.part);
        if (!object) continue;
        target.object = object;
        // Copied before the switch puts the present values over the rest, because the block after
        // the switch may have to bring the earlier ones back.
        const Target known = target;
        SpriteRenderer* sprite = object->GetComponent<SpriteRenderer>();
        Renderer* renderer = object->GetComponent<Renderer>();
        switch (target.track.property) {
            case ClipProperty::AT:
            case ClipProperty::ANGLE:
            case ClipProperty::SCALE: target.rest = Now(target); break;
            case ClipProperty::ACTIVE: target.restNumber.x = object->ActiveSelf() ? 1.0f : 0.0f; break;
            case ClipProperty::COLOR:
            case ClipProperty::ALPHA:
            case ClipProperty::SPRITE: {
                if (!sprite) continue;
                target.sprite = sprite;
                target.restSprite = sprite->GetSprite();
                const Color color = sprite->GetColor();
                target.restNumber = {color.r, color.g, color.b, color.a};
                // Alpha alone travels in x, which is where Write reads it.
                if (target.track.property == ClipProperty::ALPHA) target.restNumber = {color.a};
                break;
            }
            case ClipProperty::ORDER:
                if (!renderer) continue;
                target.component = renderer;
                target.restNumber.x = static_cast<float>(renderer->SortingOrder());
                break;
            case ClipProperty::FIELD: {
                Component* component = FindComponent(*object, target.track.component);
                target.member = component ? MemberTable::Of(*component).Find(target.track.field) : nullptr;
                // Both directions are needed: Write first gets the present value to learn its
                // kind, then sets the new one.
                if (!target.member || !target.member->set || !target.member->get) {
                    target.member = nullptr;
                    continue;
                }
                target.component = component;
                target.restNumber = ToNumbers(target.member->get(*component));
                break;
            }
        }
        // What was written before may show a clip's value instead of the rest. With a rest of 2
        // and an offset of 3, `left` is 5: a part found at 5 gets its rest of 2 back, one found at
        // 7 rests at 7.
        if (known.wasWritten) {
            if (Now(target) == known.left) target.rest = known.rest;  // else code has placed the copy since
            target.restNumber = known.restNumber;
            target.restSprite = known.restSprite;
        }
        target.left = Now(target);
        target.isFound = true;
    }
}

// Properties without a place give the same default each time, so comparing them with `left` never
// shows a move.
Vec3 ClipTargets::Now(const Target& target) {
    const Transform& place = target.object->transform();
    switch (target.track.property) {
        case ClipProperty::AT: return place.LocalPosition();
        case ClipProperty::ANGLE: return place.LocalAngles();
        case ClipProperty::SCALE: return place.LocalScale();
        default: return {};
    }
}

// Matches by property and not by index, since the two may have been filled in another order. Has
// to come before Find, which reads wasWritten and the values set here to choose the rest.
void ClipTargets::TakeRest(const ClipTargets& original) {
    for (Target& target : m_targets) {
        for (const Target& known : original.m_targets) {
            if (!known.wasWritten || !known.track.Moves(target.track)) continue;
            target.rest = known.rest;
            target.left = known.left;
            target.restNumber = known.restNumber;
            target.restSprite = known.restSprite;
            target.wasWritten = true;
        }
    }
}

// With a rest of 2 and `left` at 5, a part that code moved to 7 now rests at 7, and a later offset
// of 3 brings it to 10.
void ClipTargets::RestWherePartsAre() {
    for (Target& target : m_targets)
        if (target.isFound && target.object && Now(target) != target.left) target.rest = Now(target);
}

// The value that brings a target back to its rest when written: an offset of zero, a factor of
// one, or the remembered numbers. For a sprite the text stays null, which Write takes as a call
// for restSprite.
ClipTargets::Value ClipTargets::AtRest(int index) const {
    const Target& target = m_targets[static_cast<size_t>(index)];
    switch (target.track.property) {
        case ClipProperty::AT:
        case ClipProperty::ANGLE: return {};
        case ClipProperty::SCALE: return {{1.0f, 1.0f, 1.0f}};
        default: return {target.restNumber};
    }
}

// The value doesn't own its text. Write keeps the pointer in `written`, so the string has to
// outlive that too.
ClipTargets::Value ClipTargets::Sample(int index, const ClipTrack& track, float time) const {
    return {track.At(time), track.property == ClipProperty::SPRITE ? &track.TextAt(time) : nullptr};
}

// Stepped properties can't be blended and change over as soon as share is above 0. The others are
// mixed number by number: from 2 to 6 with a share of 0.25 gives 3.
ClipTargets::Value ClipTargets::Mix(int index, const Value& from, const Value& to, float share) const {
    if (m_targets[static_cast<size_t>(index)].track.IsStepped()) return share > 0.0f ? to : from;
    const Vec4 &a = from.number, &b = to.number;
    return {{Lerp(a.x, b.x, share), Lerp(a.y, b.y, share), Lerp(a.z, b.z, share), Lerp(a.w, b.w, share)}};
}

void ClipTargets::Write(int index, const Value& value) {
    Target& target = m_targets[static_cast<size_t>(index)];
    if (!target.isFound || !target.object) return;
    // Compares with the value written last, not with what the object shows now. Texts are compared
    // by address.
    if (target.isWritten && value.number == target.written.number && value.text == target.written.text)
        return;
    target.isWritten = target.wasWritten = true;
    target.written = value;
    const Vec4& number = value.number;
    const Vec3 point(number.x, number.y, number.z);
    Transform& place = target.object->transform();
    switch (target.track.property) {
        case ClipProperty::AT: place.SetLocalPosition(target.rest + point); break;
        case ClipProperty::ANGLE: place.SetLocalAngles(target.rest + point); break;
        // A factor for each axis, not an offset: a rest of 2 and a value of 1.5 give 3, where a
        // place would come to 3.5.
        case ClipProperty::SCALE: place.SetLocalScale(target.rest * point); break;
        case ClipProperty::COLOR:
            if (target.sprite) target.sprite->SetColor({number.x, number.y, number.z, number.w});
            break;
        case ClipProperty::ALPHA:
            if (target.sprite) {
                // Read afresh so that only alpha changes, and red, green and blue stay as a color
                // track or other code has set them.
                Color color = target.sprite->GetColor();
                color.a = number.x;
                target.sprite->SetColor(color);
            }
            break;
        case ClipProperty::SPRITE:
            // No text means the sprite at rest, while an empty text means no sprite at all,
            // because LoadSprite gives null for it.
            if (target.sprite)
                target.sprite->SetSprite(value.text ? LoadSprite(target, *value.text) : target.restSprite);
            break;
        case ClipProperty::ACTIVE: target.object->SetActive(number.x != 0.0f); break;
        case ClipProperty::ORDER:
            // The cast holds because Find stores nothing but a Renderer here for this property.
            if (target.component)
                static_cast<Renderer&>(*target.component).SetSortingOrder(static_cast<Order>(number.x));
            break;
        case ClipProperty::FIELD:
            if (target.component)
                target.member->set(*target.component,
                                   FromNumbers(target.member->get(*target.component), number));
            break;
    }
    // Read back instead of computed, so that later comparisons are with what the transform really
    // returns.
    if (target.object) target.left = Now(target);
}

// Lets the next Write through even when its value is the same. wasWritten stays set, so the
// remembered rest still counts.
void ClipTargets::ForgetWritten() {
    for (Target& target : m_targets) target.isWritten = false;
}

// The last slash divides atlas and sprite: "a/b/c" is sprite "c" of atlas "a/b". Without a slash
// the target's atlas serves, and slash + 1 wraps round to 0, which keeps the whole name. A failure
// is stored as null too, so its warning isn't repeated with each write.
std::shared_ptr<const Sprite> ClipTargets::LoadSprite(const Target& target, const std::string& name) {
    if (name.empty()) return nullptr;
    const auto known = m_sprites.find(name);
    if (known != m_sprites.end()) return known->second;
    const size_t slash = name.rfind('/');
    const std::string atlas = slash == std::string::npos ? target.atlas : name.substr(0, slash);
    const std::shared_ptr<const Atlas> source = Resources::Load<Atlas>("Atlas/" + atlas);
    if (!source) LogWarning("no atlas \"" + atlas + "\" for \"" + name + "\"");
    return m_sprites[name] = source ? Sprite::FromAtlas(source, name.substr(slash + 1)) : nullptr;
}

}  // namespace engine
