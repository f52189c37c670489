// The kinds of values that a MyTween animates. The same progress always gives the same value.
#pragma once
#include <string>

#include "engine/kernel/Members.h"
#include "game/core/MyTween.h"

namespace game {

// Three numbers of the object's own place.
class TweenInfoV3 : public MyTween::TweenInfo {
public:
    // The Init of each class derived from this one takes no start and hides this overload, so
    // those classes reach it by writing TweenInfoV3::Init.
    void Init(GameObject* owner, Vec3 start, Vec3 end, MyTween::Easing easing);

protected:
    // Being const, it leaves the stored ends alone. Putting the value on the object is left to the
    // Update of each derived class.
    Vec3 GetValue(float v) const;
    Ref<GameObject> ownerT;
    Vec3 sv3, ev3;
    MyTween::Easing easing;
};

class TweenInfoMove : public TweenInfoV3 {
public:
    void Init(GameObject* owner, Vec3 end, MyTween::Easing easing);
    void Update(float v) override;
};

class TweenInfoRotate : public TweenInfoV3 {
public:
    void Init(GameObject* owner, Vec3 end, MyTween::Easing easing);
    void Update(float v) override;  // angles that are all nearly 0 are not written
};

class TweenInfoScale : public TweenInfoV3 {
public:
    void Init(GameObject* owner, Vec3 end, MyTween::Easing easing);
    void Update(float v) override;
};

// Along a curve that a control point bends.
class TweenInfoV3Bezier : public MyTween::TweenInfo {
public:
    void Init(GameObject* owner, Vec3 start, Vec3 end, Vec3 control, MyTween::Easing easing);

protected:
    Vec3 GetValue(float v) const;
    Ref<GameObject> ownerT;
    Vec3 sv3, ev3, cv3;
    MyTween::Easing easing;
};

class TweenInfoMoveBezier : public TweenInfoV3Bezier {
public:
    void Init(GameObject* owner, Vec3 end, Vec3 control, MyTween::Easing easing);
    void Update(float v) override;
};

class TweenInfoScaleBezier : public TweenInfoV3Bezier {
public:
    void Init(GameObject* owner, Vec3 end, Vec3 control, MyTween::Easing easing);
    void Update(float v) override;
};

// Colours keep the target's alpha, and alphas its colour.
template <class Target>
class TweenInfoAlphaOf : public MyTween::TweenInfo {
public:
    void Init(Target* target, float from, float to, MyTween::Easing with) {
        widget = target, start = from, end = to, easing = std::move(with);
    }
    // Starts from the alpha that the target has at this moment, so a change made between Init and
    // the first Update is not picked up. The target must not be null here, because its colour is
    // read at once.
    void Init(Target* target, float to, MyTween::Easing with) {
        Init(target, target->GetColor().a, to, std::move(with));
    }
    void Update(float v) override {
        if (!widget) return;
        // The colour is read anew on each step and only its alpha is replaced, so a colour tween
        // on the same target can run at the same time.
        Color color = widget->GetColor();
        // With a linear easing, going from 1 to 0 at v = 0.25 gives 0.75.
        color.a = easing(start, end, v);
        widget->SetColor(color);
    }

private:
    Ref<Target> widget;
    float start = 0.0f, end = 0.0f;
    MyTween::Easing easing;
};
using TweenInfoAlpha = TweenInfoAlphaOf<SpriteRenderer>;
using TweenInfoAlphaUIWidget = TweenInfoAlphaOf<Widget>;

// Eases red, green and blue each on its own with the same v. The alpha comes from the target at
// the moment of writing, so a fade that runs alongside is kept.
template <class Target>
class TweenInfoColorOf : public MyTween::TweenInfo {
public:
    void Init(Target* target, Color from, Color to, MyTween::Easing with) {
        widget = target, start = from, end = to, easing = std::move(with);
    }
    void Init(Target* target, Color to, MyTween::Easing with) {
        Init(target, target->GetColor(), to, std::move(with));
    }
    void Update(float v) override {
        if (!widget) return;
        widget->SetColor({easing(start.r, end.r, v), easing(start.g, end.g, v), easing(start.b, end.b, v),
                          widget->GetColor().a});
    }

private:
    Ref<Target> widget;
    // Update reads only r, g and b of these two; an alpha passed to Init has no effect.
    Color start, end;
    MyTween::Easing easing;
};
using TweenInfoColor = TweenInfoColorOf<SpriteRenderer>;
using TweenInfoColorUIWidget = TweenInfoColorOf<Widget>;

class TweenInfoFillUISprite : public MyTween::TweenInfo {
public:
    void Init(UIBasicSprite* target, float from, float to, MyTween::Easing with);
    void Init(UIBasicSprite* target, float to, MyTween::Easing with);
    void Update(float v) override;

private:
    Ref<UIBasicSprite> widget;
    float start = 0.0f, end = 0.0f;
    MyTween::Easing easing;
};

// A member by its name.
class TweenInfoCommon : public MyTween::TweenInfo {
public:
    void Init(Component* target, std::string_view paramName, MemberValue to, MyTween::Easing with);
    void Update(float v) override;

private:
    Ref<Component> owner;
    // Null until Init has run. It is a plain pointer, so the Member must outlive this tween.
    const Member* field = nullptr;
    MemberValue start, end;
    MyTween::Easing easing;
};

}  // namespace game
