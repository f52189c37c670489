// A tree of objects written down once and made many times: figures, effects, whatever screens repeat. Read
// from text; see assets/figure/README.md. Load it with
// Resources::Load<ObjectTemplate>("Common/Kigurumi/ui_kigurumi").
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Json.h"
#include "engine/figure/AnimationClip.h"
#include "engine/figure/Skin.h"
#include "engine/figure/StateMachine.h"

namespace engine {

class GameObject;
struct ParticleSettings;

struct TemplatePart {
    std::string name, tag;
    Vec3 position, angles, scale{1.0f, 1.0f, 1.0f};
    int layer = 0;
    bool active = true;

    std::string sprite;  // "Atlas/name"; empty for none
    Color color;
    int order = 0;
    bool flipX = false, flipY = false;
    Vec2 size;         // nothing: the sprite's
    std::string fill;  // "", "sliced", "tiled"
    std::string mask;  // "", "inside", "outside"
    std::string material;
    std::optional<int> group;

    std::shared_ptr<const SkinShape> skin;  // the sprite bends with other parts
    std::shared_ptr<const ParticleSettings> particles;
    std::string particleSprite;
    std::string reachFor;
    int reachJoints = 2;

    bool window = false;
    std::string windowSprite;
    int windowBack = 0, windowFront = 0;

    std::vector<Json> components;
    std::vector<TemplatePart> children;
    std::shared_ptr<const StateMachine> states;  // of a file's root; null without clips
    std::string missing;                         // another template that should be here
    int line = 0;

    const TemplatePart* Find(std::string_view nameOrPath) const;  // below this one
};

class ObjectTemplate {
public:
    // Finds the figure that another begins with ("from"), or has as a part ("template").
    using Source = std::function<std::shared_ptr<const ObjectTemplate>(std::string_view name)>;

    // Null when the text is damaged; `problems` says where, a line each.
    static std::shared_ptr<const ObjectTemplate> Parse(std::string name, std::string_view text,
                                                       std::vector<std::string>* problems = nullptr,
                                                       const Source& source = nullptr);

    // Makes the objects below `parent`, at the template's own place. All of them stand before the first hook
    // runs. Null, and a warning, when a template that it is made of is missing.
    GameObject* Instantiate(GameObject* parent) const;

    const std::string& name() const { return m_name; }
    const TemplatePart& root() const { return m_root; }
    const std::map<std::string, std::shared_ptr<const AnimationClip>, std::less<>>& clips() const {
        return m_clips;
    }
    const std::shared_ptr<const StateMachine>& states() const { return m_root.states; }

private:
    std::string m_name;
    TemplatePart m_root;
    std::map<std::string, std::shared_ptr<const AnimationClip>, std::less<>> m_clips;
};

}  // namespace engine
