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
        Vec3 rest;
        Vec4 restNumber;
        std::shared_ptr<const Sprite> restSprite;
        Value written;
    };
    std::shared_ptr<const Sprite> LoadSprite(const Target& target, const std::string& name);

    std::vector<Target> m_targets;
    std::unordered_map<std::string, std::shared_ptr<const Sprite>> m_sprites;
};

}  // namespace engine
