#include "game/core/TweenInfos.h"

#include <cxxabi.h>

#include <stdexcept>

#include "engine/draw/SpriteRenderer.h"
#include "engine/widget/UIBasicSprite.h"

namespace game {
namespace {

// An axis whose ends are equal stays exactly there.
float Ease(const MyTween::Easing& easing, float start, float end, float v) {
    return start != end ? easing(start, end, v) : end;
}

std::string ClassName(const Component& component) {
    int status = 0;
    char* name = abi::__cxa_demangle(typeid(component).name(), nullptr, nullptr, &status);
    std::string text = status == 0 ? name : typeid(component).name();
    std::free(name);
    return text.substr(text.rfind(':') + 1);
}

std::string_view KindName(const MemberValue& value) {
    constexpr std::string_view NAMES[] = {"none",    "Boolean",    "Int32",     "Single",
                                          "Vector2", "Vector3",    "Vector4",   "Color",
                                          "String",  "GameObject", "Component", "Asset"};
    return NAMES[value.index()];
}

}  // namespace

void TweenInfoV3::Init(GameObject* owner, Vec3 start, Vec3 end, MyTween::Easing with) {
    ownerT = owner, sv3 = start, ev3 = end, easing = std::move(with);
}

Vec3 TweenInfoV3::GetValue(float v) const {
    return {Ease(easing, sv3.x, ev3.x, v), Ease(easing, sv3.y, ev3.y, v), Ease(easing, sv3.z, ev3.z, v)};
}

void TweenInfoMove::Init(GameObject* owner, Vec3 end, MyTween::Easing with) {
    TweenInfoV3::Init(owner, owner->transform().LocalPosition(), end, std::move(with));
}
void TweenInfoMove::Update(float v) {
    if (ownerT) ownerT->transform().SetLocalPosition(GetValue(v));
}

void TweenInfoRotate::Init(GameObject* owner, Vec3 end, MyTween::Easing with) {
    TweenInfoV3::Init(owner, owner->transform().LocalAngles(), end, std::move(with));
}
void TweenInfoRotate::Update(float v) {
    Vec3 angles = GetValue(v);
    float length = Length(angles);
    if (ownerT && length > 0.00001f && length < 100000.0f) ownerT->transform().SetLocalAngles(angles);
}

void TweenInfoScale::Init(GameObject* owner, Vec3 end, MyTween::Easing with) {
    TweenInfoV3::Init(owner, owner->transform().LocalScale(), end, std::move(with));
}
void TweenInfoScale::Update(float v) {
    if (ownerT) ownerT->transform().SetLocalScale(GetValue(v));
}

void TweenInfoV3Bezier::Init(GameObject* owner, Vec3 start, Vec3 end, Vec3 control, MyTween::Easing with) {
    ownerT = owner, sv3 = start, ev3 = end, cv3 = control, easing = std::move(with);
}

Vec3 TweenInfoV3Bezier::GetValue(float v) const {
    float u = 1.0f - v;
    Vec3 point = sv3 * (u * u) + cv3 * (2.0f * u * v) + ev3 * (v * v);
    if (easing.Is(&MyTween::EaseLiner)) return point;
    auto mix = [&](float curve, float start, float end) {
        return start != end ? (curve + easing(start, end, v)) * 0.5f : curve;
    };
    return {mix(point.x, sv3.x, ev3.x), mix(point.y, sv3.y, ev3.y), mix(point.z, sv3.z, ev3.z)};
}

void TweenInfoMoveBezier::Init(GameObject* owner, Vec3 end, Vec3 control, MyTween::Easing with) {
    TweenInfoV3Bezier::Init(owner, owner->transform().LocalPosition(), end, control, std::move(with));
}
void TweenInfoMoveBezier::Update(float v) {
    if (ownerT) ownerT->transform().SetLocalPosition(GetValue(v));
}

void TweenInfoScaleBezier::Init(GameObject* owner, Vec3 end, Vec3 control, MyTween::Easing with) {
    TweenInfoV3Bezier::Init(owner, owner->transform().LocalScale(), end, control, std::move(with));
}
void TweenInfoScaleBezier::Update(float v) {
    if (ownerT) ownerT->transform().SetLocalScale(GetValue(v));
}

void TweenInfoFillUISprite::Init(UIBasicSprite* target, float from, float to, MyTween::Easing with) {
    widget = target, start = from, end = to, easing = std::move(with);
}
void TweenInfoFillUISprite::Init(UIBasicSprite* target, float to, MyTween::Easing with) {
    Init(target, target->FillAmount(), to, std::move(with));
}
void TweenInfoFillUISprite::Update(float v) {
    if (widget) widget->SetFillAmount(easing(start, end, v));
}

void TweenInfoCommon::Init(Component* target, std::string_view paramName, MemberValue to,
                           MyTween::Easing with) {
    const Member* member = MemberTable::Of(*target).Find(paramName);
    if (!member || !member->get)
        throw std::invalid_argument("MyTween Error: " + std::string(paramName) +
                                    " not found type:" + ClassName(*target));
    MemberValue from = member->get(*target);
    // Numbers are converted to the kind that the member has.
    bool fits = from.index() == to.index();
    if (!fits && std::holds_alternative<float>(from)) {
        float number = 0.0f;
        fits = Convert(to, number);
        to = number;
    } else if (!fits && std::holds_alternative<int32_t>(from)) {
        int32_t number = 0;
        fits = Convert(to, number);
        to = number;
    }
    if (!fits)
        throw std::invalid_argument("MyTween Error: start=" + std::string(KindName(from)) +
                                    " not same type end=" + std::string(KindName(to)));
    owner = target, field = member, start = from, end = to, easing = std::move(with);
}

void TweenInfoCommon::Update(float v) {
    if (!owner) return;
    MemberValue value;
    if (auto* from = std::get_if<float>(&start)) {
        value = easing(*from, std::get<float>(end), v);
    } else if (auto* whole = std::get_if<int32_t>(&start)) {
        value = static_cast<int32_t>(
            easing(static_cast<float>(*whole), static_cast<float>(std::get<int32_t>(end)), v));
    } else if (auto* flat = std::get_if<Vec2>(&start)) {
        Vec2 to = std::get<Vec2>(end);
        value = Vec2{Ease(easing, flat->x, to.x, v), Ease(easing, flat->y, to.y, v)};
    } else if (auto* place = std::get_if<Vec3>(&start)) {
        Vec3 to = std::get<Vec3>(end);
        value = Vec3{Ease(easing, place->x, to.x, v), Ease(easing, place->y, to.y, v),
                     Ease(easing, place->z, to.z, v)};
    } else if (auto* four = std::get_if<Vec4>(&start)) {
        Vec4 to = std::get<Vec4>(end);
        value = Vec4{Ease(easing, four->x, to.x, v), Ease(easing, four->y, to.y, v),
                     Ease(easing, four->z, to.z, v), Ease(easing, four->w, to.w, v)};
    } else if (auto* color = std::get_if<Color>(&start)) {
        Color to = std::get<Color>(end);
        value = Color{Ease(easing, color->r, to.r, v), Ease(easing, color->g, to.g, v),
                      Ease(easing, color->b, to.b, v), Ease(easing, color->a, to.a, v)};
    } else {
        return;
    }
    field->set(*owner, value);
}

}  // namespace game
