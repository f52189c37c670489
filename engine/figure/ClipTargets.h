// The properties that clips move, found below one object, with the values that they have at rest.
#pragma once
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/draw/SpriteRenderer.h"
#include "engine/figure/AnimationClip.h"
#include "engine/kernel/GameObject.h"

namespace engine {

struct Member;

class ClipTargets {
public:
    // Places, angles and scales count from the part's own, the others replace it.
    struct Value {
        Vec4 number;
        const std::string* text = nullptr;  // of a sprite
    };

    int Add(const ClipTrack& track, const std::string& atlas);  // its index; the same for the same property
    size_t Count() const { return m_targets.size(); }
    // Finds the parts that are there by now and remembers their values at rest.
    void Find(GameObject& root);
    // Those of the original, for a copy that was made while it moved. Its own parts are still to be found.
    void TakeRest(const ClipTargets& original);
    bool WasWritten(int target) const { return m_targets[static_cast<size_t>(target)].wasWritten; }
    // A part that code has moved since it was last written rests there now.
    void RestWherePartsAre();
    Value AtRest(int target) const;
    Value Sample(int target, const ClipTrack& track, float time) const;
    Value Mix(int target, const Value& from, const Value& to, float share) const;
    // A value that was written already is left alone, so that code can change a part that stands still.
    void Write(int target, const Value& value);
    void ForgetWritten();

private:
    struct Target {
        ClipTrack track;  // without its keys
        std::string atlas;
        Ref<GameObject> object;
        Ref<SpriteRenderer> sprite;
        Ref<Component> component;
        const Member* member = nullptr;
        bool isFound = false, isWritten = false;
        bool wasWritten = false;  // ever
        Vec3 rest;
        Vec3 left;  // the place, angles or scale that it was given last
        Vec4 restNumber;
        std::shared_ptr<const Sprite> restSprite;
        Value written;
    };
    static Vec3 Now(const Target& target);  // its place, angles or scale
    std::shared_ptr<const Sprite> LoadSprite(const Target& target, const std::string& name);

    std::vector<Target> m_targets;
    std::unordered_map<std::string, std::shared_ptr<const Sprite>> m_sprites;
};

}  // namespace engine
