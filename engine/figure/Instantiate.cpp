/*
 * Builds live objects from a template. Build makes a part, its components and then its children,
 * and only notes references to other parts as links, because the part they name may not stand yet.
 * Finish resolves these links once the tree is complete and switches the root on last. When a
 * template inside is missing, the whole tree is given up; an unknown component, field or linked
 * part merely brings a warning.
 */
#include "engine/asset/Atlas.h"
#include "engine/draw/SortingGroup.h"
#include "engine/draw/SpriteMask.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/figure/Animator.h"
#include "engine/figure/ComponentNames.h"
#include "engine/figure/ObjectTemplate.h"
#include "engine/figure/Particles.h"
#include "engine/figure/Reach.h"
#include "engine/figure/SkinnedSprite.h"
#include "engine/kernel/GameObject.h"
#include "engine/kernel/Log.h"
#include "engine/kernel/Members.h"
#include "engine/kernel/Resources.h"

namespace engine {
namespace {

// Needs the atlas in the name: "figures/cat/head" is sprite "head" of "Atlas/figures/cat". A name
// without a slash, the empty one included, gives null without a warning.
std::shared_ptr<const Sprite> LoadSprite(const std::string& name) {
    const size_t slash = name.rfind('/');
    if (slash == std::string::npos) return nullptr;
    const std::shared_ptr<const Atlas> atlas = Resources::Load<Atlas>("Atlas/" + name.substr(0, slash));
    if (atlas) return Sprite::FromAtlas(atlas, name.substr(slash + 1));
    LogWarning("no atlas for \"" + name + "\"");
    return nullptr;
}

// Serves a single tree. The links hold plain pointers to components just made, so a Builder
// mustn't be kept for longer than the call that fills it.
class Builder {
public:
    // Null when something that it is made of is missing.
    GameObject* Build(const TemplatePart& part, GameObject* parent, bool isRoot) {
        if (!part.missing.empty()) {
            LogWarning("no object template \"" + part.missing + "\"");
            return nullptr;
        }
        GameObject* object = GameObject::Create(part.name, parent);
        object->SetActive(!isRoot && part.active);  // the root follows when everything below it stands
        object->SetLayer(part.layer);
        object->SetTag(part.tag);
        object->transform().SetLocalPosition(part.position);
        object->transform().SetLocalAngles(part.angles);
        object->transform().SetLocalScale(part.scale);
        if (part.states) object->AddComponent<Animator>()->SetStates(part.states);
        if (part.group) object->AddComponent<SortingGroup>()->SetSortingOrder(*part.group);
        if (!part.sprite.empty()) AddSprite(*object, part);
        if (part.particles) {
            auto* particles = object->AddComponent<ParticleSystem>();
            particles->settings = *part.particles;
            particles->SetSprite(LoadSprite(part.particleSprite));
            SetLook(*particles, part);
        }
        if (part.window) {
            auto* mask = object->AddComponent<SpriteMask>();
            mask->SetSprite(LoadSprite(part.windowSprite));
            mask->SetBackOrder(part.windowBack);
            mask->SetFrontOrder(part.windowFront);
        }
        // A child that fails passes null up through each level, and only the root is destroyed,
        // since what has been made so far hangs below it.
        for (const TemplatePart& child : part.children)
            if (!Build(child, object, false)) return isRoot ? Drop(object) : nullptr;
        for (const Json& component : part.components) AddComponent(*object, component);
        object->transform().SetLocalPosition(part.position);  // a widget that was given its pivot has moved
        if (!part.reachFor.empty()) {
            auto* reach = object->AddComponent<Reach>();
            reach->SetJoints(part.reachJoints);
            // Set by name through the member table in Finish, like the links that come from data.
            m_links.push_back({reach, "target", part.reachFor});
        }
        return object;
    }

    // Each link is tried with Find first, then with FindBelow at any depth. A part that isn't
    // there still sets the member, to a null reference.
    void Finish(GameObject& root, bool active) {
        for (const Link& link : m_links) {
            GameObject* part = root.Find(link.part);
            if (!part) part = root.FindBelow(link.part);
            if (!part) LogWarning(root.Name() + " has no part \"" + link.part + "\"");
            if (const Member* member = MemberTable::Of(*link.component).Find(link.member))
                member->set(*link.component, Ref<GameObject>(part));
        }
        // Comes after the links, so that components already have the parts they refer to when the
        // object becomes active.
        root.SetActive(active);
    }

private:
    struct Link {
        Component* component;
        std::string member;
        std::string part;
    };

    static GameObject* Drop(GameObject* object) {
        object->DestroyNow();
        return nullptr;
    }

    void AddSprite(GameObject& object, const TemplatePart& part) {
        SpriteRenderer* renderer;
        // A skinned sprite is a SpriteRenderer too, so everything after this choice applies to
        // both.
        if (part.skin) {
            auto* skinned = object.AddComponent<SkinnedSprite>();
            skinned->SetSkin(part.skin);
            renderer = skinned;
        } else {
            renderer = object.AddComponent<SpriteRenderer>();
        }
        renderer->SetSprite(LoadSprite(part.sprite));
        renderer->SetColor(part.color);
        renderer->SetFlip(part.flipX, part.flipY);
        if (part.fill == "sliced") renderer->SetFill(SpriteFill::SLICED);
        if (part.fill == "tiled") renderer->SetFill(SpriteFill::TILED);
        // A size of zero stands for one that wasn't given, and the renderer keeps its own.
        if (part.size != Vec2()) renderer->SetSize(part.size);
        SetLook(*renderer, part);
    }

    // What sprites and particles have in common. Any other word for the mask, or none, leaves the
    // renderer as it is.
    void SetLook(Renderer& renderer, const TemplatePart& part) {
        renderer.SetSortingOrder(part.order);
        if (part.mask == "inside") renderer.SetMaskInteraction(MaskInteraction::VISIBLE_INSIDE);
        if (part.mask == "outside") renderer.SetMaskInteraction(MaskInteraction::VISIBLE_OUTSIDE);
        if (!part.material.empty()) {
            // The reference points into the map, so filling it stores the material as well. Parts
            // that name the same material thereby share one within this tree, but not with another
            // copy of the template.
            std::shared_ptr<Material>& material = m_materials[part.material];
            if (!material) material = Material::Create(part.material);
            renderer.SetMaterial(material);
        }
    }

    // An unknown type leaves out this component alone; the object and its other components stay.
    void AddComponent(GameObject& object, const Json& json) {
        const std::string& type = json["type"].Text();
        const auto make = FindComponentClass(type);
        if (!make) return LogWarning(object.Name() + ": there is no component \"" + type + "\"");
        Component* component = object.AddComponent(make);
        for (const auto& [key, value] : json.Entries()) {
            if (key == "type") continue;
            const Member* member = MemberTable::Of(*component).Find(key);
            if (!member || !member->set) {
                LogWarning(object.Name() + ": \"" + type + "\" has no \"" + key + "\"");
            } else if (value.Has("part")) {
                // The part may come later in the tree, so its name is noted now and looked up in
                // Finish.
                m_links.push_back({component, key, value["part"].Text()});
            } else {
                // The present value tells which kind the field wants; without a getter a default
                // MemberValue stands in for it.
                member->set(*component,
                            ToValue(value, member->get ? member->get(*component) : MemberValue()));
            }
        }
    }

    // As the kind of value that the field holds now.
    static MemberValue ToValue(const Json& json, const MemberValue& now) {
        // A map with one of these keys names an asset, and the type id goes with the pointer to
        // say what it is.
        if (json.Has("sprite")) return AssetValue{LoadSprite(json["sprite"].Text()), typeid(Sprite)};
        if (json.Has("texture")) return AssetValue{LoadTexture(json["texture"].Text()), typeid(Texture)};
        if (json.Has("clip"))
            return AssetValue{Resources::Load<AnimationClip>(json["clip"].Text()), typeid(AnimationClip)};
        if (json.IsBool()) return json.Bool();
        if (json.IsNumber()) {
            // JSON has one kind of number, so the field decides: 3 is stored as an int in an int
            // field and as a float elsewhere.
            if (std::holds_alternative<int32_t>(now)) return json.Int();
            return json.Float();
        }
        if (json.IsText()) {
            Color color;
            // Text is taken for a color only when the field holds one and the text can be read as
            // one; otherwise it stays text.
            if (std::holds_alternative<Color>(now) && ParseColor(json.Text(), color)) return color;
            return json.Text();
        }
        // What is left is read by index, as many numbers as the field has. A field that is neither
        // Vec2 nor Vec4 gets a Vec3.
        if (std::holds_alternative<Vec2>(now)) return Vec2{json[0].Float(), json[1].Float()};
        if (std::holds_alternative<Vec4>(now))
            return Vec4{json[0].Float(), json[1].Float(), json[2].Float(), json[3].Float()};
        return Vec3(json[0].Float(), json[1].Float(), json[2].Float());
    }

    std::vector<Link> m_links;
    std::map<std::string, std::shared_ptr<Material>> m_materials;
};

}  // namespace

// Build leaves the root inactive whatever the template says, so the template's own setting is
// handed to Finish.
GameObject* ObjectTemplate::Instantiate(GameObject* parent) const {
    Builder builder;
    GameObject* root = builder.Build(m_root, parent, true);
    if (root) builder.Finish(*root, m_root.active);
    return root;
}

}  // namespace engine
