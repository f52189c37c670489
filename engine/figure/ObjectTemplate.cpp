/*
 * Reads an object template from JSON text: a tree of parts, the clips that move them and the
 * states that play the clips. Parse copies the tree of the template named by "from", lets Reader
 * lay the file's own keys over it, places the bones, reads the clips, and has StateReader build
 * layers on them. Each step needs the result of the one before. Problems from all steps go into
 * one list while reading goes on, and a single one makes the result null.
 */
#include "engine/figure/ObjectTemplate.h"

#include <algorithm>
#include <functional>

#include "engine/base/Text.h"
#include "engine/figure/Particles.h"

namespace engine {
namespace {

// The root has depth 0. The same limit ends chains of clips that are "like" one another.
constexpr int DEEPEST = 40;
// Counts the parts written in one file, not those that come along with another template.
constexpr int MOST_PARTS = 5000;

constexpr std::string_view PART_KEYS[] = {
    "name",      "at",    "angle", "scale", "active",     "sprite",   "order",   "color",
    "flip",      "size",  "fill",  "mask",  "material",   "group",    "window",  "skin",
    "particles", "reach", "layer", "tag",   "components", "template", "children"};
// Accepted at depth 0 only, in addition to the keys of any part.
constexpr std::string_view ROOT_KEYS[] = {"atlas", "clips", "layers", "from"};

Mat4 LocalMatrix(const TemplatePart& part) { return Mat4::Transform(part.position, part.angles, part.scale); }

// The way from a part's space into the root's; false when it isn't below `from`.
bool FindMatrix(const TemplatePart& from, const TemplatePart* part, Mat4& matrix) {
    // Compares addresses, not names. `matrix` stays as the caller made it here, so a fresh one has
    // to be passed in. On the way back each level puts its own in front: for a hand below an arm
    // the result is arm * hand, without the matrix of `from`.
    if (&from == part) return true;
    for (const TemplatePart& child : from.children) {
        Mat4 below;
        if (!FindMatrix(child, part, below)) continue;
        matrix = LocalMatrix(child) * below;
        return true;
    }
    return false;
}

// Where the bones of all skins are when nothing moves. A bone is the nearest part of its name, since a figure
// may be there twice. `way` leads from the root to the part's parent.
void PlaceBones(std::vector<const TemplatePart*> way, TemplatePart& part,
                std::vector<std::string>& problems) {
    // `way` is a copy, so pushing this part doesn't disturb the paths of its siblings. The
    // pointers hold because the tree no longer grows by now.
    way.push_back(&part);
    for (TemplatePart& child : part.children) PlaceBones(way, child, problems);
    if (!part.skin) return;
    const TemplatePart& root = *way.front();
    // The shape may be shared with the template that the part was taken from, so a copy is changed
    // and put in its place.
    auto shape = std::make_shared<SkinShape>(*part.skin);
    Mat4 own;
    FindMatrix(root, &part, own);
    // Bones are kept in the space of the sprite's part. With the sprite at x = 3 and a bone at x =
    // 5, both seen from the root and unturned, the bone rests at x = 2.
    const Mat4 toSprite = own.Inverse();
    std::vector<const TemplatePart*> bones;
    for (SkinBone& bone : shape->bones) {
        const TemplatePart* found = nullptr;
        // Searches below the part itself first, then below each parent up to the root. When two
        // arms each have a "hand", a skin inside the second arm thus gets the second hand.
        for (size_t i = way.size(); i > 0 && !found; --i) found = way[i - 1]->Find(bone.name);
        if (!found)
            problems.push_back("line " + std::to_string(part.line) + ": there is no part \"" + bone.name +
                               "\"");
        Mat4 place;
        if (found) FindMatrix(root, found, place);
        bone.rest = toSprite * place;
        // Stored even when null, so that both lists keep the same indexes.
        bones.push_back(found);
    }
    for (size_t i = 0; i < bones.size(); ++i) {
        // A bone ends where the first listed bone below it begins. Of shoulder, elbow and hand,
        // the shoulder reaches to the elbow and the elbow to the hand, while the hand has none
        // below it and ends at its own origin. FindMatrix serves only as a test here; its matrix
        // is dropped.
        shape->bones[i].tip = shape->bones[i].rest.Translation();
        for (size_t next = 0; next < bones.size(); ++next) {
            Mat4 none;
            if (next == i || !bones[i] || !bones[next] || !FindMatrix(*bones[i], bones[next], none)) continue;
            shape->bones[i].tip = shape->bones[next].rest.Translation();
            break;
        }
    }
    part.skin = std::move(shape);
}

void ForgetLines(TemplatePart& part) {
    part.line = 0;
    for (TemplatePart& child : part.children) ForgetLines(child);
}

// With the atlas in the names of its sprites: the file that takes it over may have another.
std::shared_ptr<const AnimationClip> WithAtlas(const AnimationClip& clip, const std::string& atlas) {
    // Works on a copy, since the clip belongs to the other template as well. With atlas "cat",
    // "head" becomes "cat/head"; empty names and those with a slash stay.
    auto result = std::make_shared<AnimationClip>(clip);
    for (ClipTrack& track : result->tracks)
        for (ClipKey& key : track.keys)
            if (track.property == ClipProperty::SPRITE && !key.text.empty() &&
                key.text.find('/') == std::string::npos)
                key.text = atlas + "/" + key.text;
    return result;
}

// One file being read.
class Reader {
public:
    // Only the atlas is copied. The source and the list of problems are held by reference and have
    // to outlive the reader.
    Reader(std::string atlas, const ObjectTemplate::Source& source, std::vector<std::string>& problems)
        : m_atlas(std::move(atlas)), m_source(source), m_problems(problems) {}

    void Fail(const Json& where, const std::string& message) {
        m_problems.push_back("line " + std::to_string(where.Line()) + ": " + message);
    }

    // What `json` says holds over what `part` is already.
    void ReadPart(const Json& json, int depth, TemplatePart& part) {
        // A part that is refused keeps what it had, and its children aren't read.
        if (!json.IsMap() || depth > DEEPEST || ++m_count > MOST_PARTS) {
            Fail(json, json.IsMap() ? "too many parts" : "a part is written in { }");
            return;
        }
        for (const auto& [key, value] : json.Entries()) {
            const bool known =
                std::ranges::count(PART_KEYS, key) || (depth == 0 && std::ranges::count(ROOT_KEYS, key));
            if (!known) Fail(value, "a part has no \"" + key + "\"");
        }
        // Comes before all other keys, since it replaces the whole part and they are to hold over
        // it. A template that can't be found is no problem here: its name stays in `missing`, and
        // instantiating then fails with a warning.
        if (const std::string& name = json["template"].Text(); !name.empty()) {
            const std::shared_ptr<const ObjectTemplate> other = m_source ? m_source(name) : nullptr;
            TakeOver(part, other ? other->root() : TemplatePart{.missing = name});
        }
        // Each read falls back on what the part has already, so a key that isn't written leaves
        // the value taken over.
        part.name = json["name"].Text(part.name);
        if (part.name.find_first_of("/.") != std::string::npos)
            Fail(json["name"], "a name has no / or . in it");
        part.tag = json["tag"].Text(part.tag);
        part.layer = json["layer"].Int(part.layer);
        part.active = json["active"].Bool(part.active);
        if (json.Has("at")) part.position = Point(json["at"], 0.0f, 2);
        // A single number turns around z; a list needs all three angles.
        if (const Json& angle = json["angle"]; !angle.IsNothing())
            part.angles = angle.IsNumber() ? Vec3(0.0f, 0.0f, angle.Float()) : Point(angle, 0.0f, 3);
        // A single number leaves z alone: 2 gives (2, 2, 1), and so does the list [2, 2].
        if (const Json& scale = json["scale"]; !scale.IsNothing())
            part.scale = scale.IsNumber() ? Vec3(scale.Float(), scale.Float(), 1.0f) : Point(scale, 1.0f, 2);

        if (json.Has("sprite")) part.sprite = Sprite(json["sprite"]);
        part.order = json["order"].Int(part.order);
        if (json.Has("color") && !ParseColor(json["color"].Text(), part.color))
            Fail(json["color"], "a colour is \"#RRGGBB\" or \"#RRGGBBAA\"");
        if (json.Has("flip")) {
            const std::string& flip = json["flip"].Text();
            part.flipX = flip.find('x') != std::string::npos;
            part.flipY = flip.find('y') != std::string::npos;
        }
        if (json.Has("size")) part.size = Point(json["size"], 0.0f, 2).xy();
        if (json.Has("fill")) part.fill = OneOf(json["fill"], {"sliced", "tiled"});
        if (json.Has("mask")) part.mask = OneOf(json["mask"], {"inside", "outside"});
        part.material = json["material"].Text(part.material);
        if (json.Has("group")) part.group = json["group"].Int();

        // Has to follow "sprite", whose name is tested here. Only the names of the bones are known
        // so far; PlaceBones fills in where they rest once the whole tree is read.
        if (const Json& skin = json["skin"]; skin.IsMap()) {
            auto shape = std::make_shared<SkinShape>();
            for (const auto& [none, bone] : skin["bones"].Entries()) shape->bones.push_back({bone.Text()});
            shape->columns = std::clamp(skin["grid"][0].Int(2), 1, 64);
            shape->rows = std::clamp(skin["grid"][1].Int(24), 1, 64);
            if (shape->bones.empty() || shape->bones.size() > 64 || part.sprite.empty())
                Fail(skin, "a skin needs a sprite and bones");
            part.skin = std::move(shape);
        }
        // Replaces settings that were taken over as a whole; they aren't merged key by key.
        if (const Json& particles = json["particles"]; particles.IsMap()) {
            part.particles = std::make_shared<ParticleSettings>(ReadParticles(particles, m_problems));
            part.particleSprite = Sprite(particles["sprite"]);
        }
        if (const Json& reach = json["reach"]; reach.IsMap()) {
            part.reachFor = reach["for"].Text();
            part.reachJoints = std::clamp(reach["joints"].Int(2), 1, 16);
        }
        if (const Json& window = json["window"]; window.IsMap()) {
            part.window = true;
            part.windowSprite = Sprite(window["sprite"]);
            part.windowBack = window["back"].Int();
            // Without a "front" it is the same as the back.
            part.windowFront = window["front"].Int(part.windowBack);
        }
        // Appended to the components taken over, which come first; one of the same type is added
        // and not merged.
        for (const auto& [none, component] : json["components"].Entries()) {
            if (component["type"].Text().empty()) Fail(component, "a component needs its \"type\"");
            part.components.push_back(component);
        }
        for (const auto& [none, child] : json["children"].Entries()) {
            // A child with the name of a part taken over changes that part where it is, at
            // whatever depth; any other becomes a new child. The pointer stays good during the
            // call, because only lists below that part can grow.
            if (TemplatePart* taken = FindTaken(part, child["name"].Text())) {
                ReadPart(child, depth + 1, *taken);
                continue;
            }
            TemplatePart added;
            added.line = child.Line();
            ReadPart(child, depth + 1, added);
            part.children.push_back(std::move(added));
        }
    }

    // The keys that follow hold over what the part takes over.
    static void TakeOver(TemplatePart& part, const TemplatePart& other) {
        // The part itself is written in this file and keeps its line; everything below it came
        // from the other one and loses its own.
        const int line = part.line;
        part = other;
        ForgetLines(part);
        part.line = line;
    }

    // A bare name gets the file's atlas in front: "head" in a file with atlas "cat" is "cat/head".
    // A name with a slash brings its own.
    std::string Sprite(const Json& json) {
        const std::string& name = json.Text();
        if (name.empty() || name.find('/') != std::string::npos) return name;
        if (m_atlas.empty()) Fail(json, "\"" + name + "\": the file names no \"atlas\"");
        return m_atlas + "/" + name;
    }

private:
    // Below `part`, among those taken over from another file, which have no line in this one.
    static TemplatePart* FindTaken(TemplatePart& part, std::string_view name) {
        if (name.empty()) return nullptr;
        // Direct children go before deeper ones. The search below passes only through parts that
        // were taken over, so what this file has added is never changed by a later entry of the
        // same name.
        for (TemplatePart& child : part.children)
            if (child.line == 0 && child.name == name) return &child;
        for (TemplatePart& child : part.children)
            if (TemplatePart* found = child.line == 0 ? FindTaken(child, name) : nullptr) return found;
        return nullptr;
    }

    // `least` is how many numbers must be there, and a missing third becomes `otherwise`. A wrong
    // list is reported but still read, as the file is refused in the end anyway.
    Vec3 Point(const Json& json, float otherwise, size_t least) {
        if (json.IsNothing()) return {otherwise, otherwise, otherwise};
        if (!json.IsList() || json.Size() < least || json.Size() > 3 || !json[0].IsNumber() ||
            !json[1].IsNumber())
            Fail(json, "a list of numbers belongs here");
        return {json[0].Float(), json[1].Float(), json[2].Float(otherwise)};
    }
    // Returns the word even when it is unknown; the problem reported keeps it from being used.
    std::string OneOf(const Json& json, std::initializer_list<std::string_view> words) {
        if (!json.IsNothing() && !std::ranges::count(words, json.Text()))
            Fail(json, "\"" + json.Text() + "\" isn't known here");
        return json.Text();
    }

    std::string m_atlas;
    const ObjectTemplate::Source& m_source;
    std::vector<std::string>& m_problems;
    int m_count = 0;
};

// Turns the "layers" of a file into states that share the clips in `m_clips`. These have to be
// complete before, because a clip that isn't found is a problem. Changes refer to their states by
// index.
class StateReader {
public:
    using Clips = std::map<std::string, std::shared_ptr<const AnimationClip>, std::less<>>;
    StateReader(Reader& reader, const Clips& clips) : m_reader(reader), m_clips(clips) {}

    // Goes over the states twice: first all are made, then their changes are read, since a change
    // may lead to a state that is written further down.
    AnimationLayer Layer(const Json& json) {
        AnimationLayer layer;
        layer.name = json["name"].Text();
        layer.weight = std::clamp(json["weight"].Float(1.0f), 0.0f, 1.0f);
        for (const auto& [key, value] : json["states"].Entries()) {
            AnimationState state;
            // States are a plain list of names or a map with settings. Unless "clip" says
            // otherwise, a state plays the clip of its own name.
            state.name = json["states"].IsList() ? value.Text() : key;
            const std::string clip = value["clip"].Text(state.name);
            const auto found = m_clips.find(clip);
            if (found == m_clips.end()) {
                m_reader.Fail(value, "there is no clip \"" + clip + "\"");
                // The state is left out altogether, so positions in the file and in layer.states
                // can differ from here on.
                continue;
            }
            state.clip = found->second;
            state.speed = value["speed"].Float(1.0f);
            state.tag = value["tag"].Text();
            layer.states.push_back(std::move(state));
        }
        if (layer.states.empty()) {
            m_reader.Fail(json, "a layer needs states");
            return layer;
        }
        // Finds each state by name instead of counting, because some may have been left out above.
        for (const auto& [key, value] : json["states"].Entries())
            if (const int index = layer.Find(key); index >= 0)
                layer.states[static_cast<size_t>(index)].next = Changes(layer, value["next"]);
        layer.any = Changes(layer, json["any"]);
        if (json.Has("start")) layer.start = State(layer, json["start"]);
        return layer;
    }

private:
    // An unknown name gives 0 after the complaint. That is a valid index, as Layer returns before
    // any change is read when there are no states.
    int State(const AnimationLayer& layer, const Json& name) {
        const int index = layer.Find(name.Text());
        if (index < 0) m_reader.Fail(name, "there is no state \"" + name.Text() + "\"");
        return std::max(0, index);
    }
    std::vector<StateChange> Changes(const AnimationLayer& layer, const Json& json) {
        std::vector<StateChange> changes;
        for (const auto& [none, value] : json.Entries()) {
            StateChange change;
            change.to = State(layer, value["to"]);
            // A negative time stands for none, and then at least one condition is required below.
            change.at = value["at"].Float(-1.0f);
            change.fade = std::max(0.0f, value["fade"].Float());
            const Json& when = value["when"];
            // A single condition may be written as plain text, several as a list.
            if (when.IsText()) change.when.push_back(Condition(when));
            for (const auto& [nothing, condition] : when.Entries())
                change.when.push_back(Condition(condition));
            if (change.when.empty() && change.at < 0.0f)
                m_reader.Fail(value, "a change needs \"when\" or \"at\"");
            changes.push_back(std::move(change));
        }
        return changes;
    }
    // Understands "run", "!run" and a name, a sign and a whole number. In "speed>3" the sign is at
    // 5, so the parameter is "speed", the test MORE and the number 3. Without a sign the whole
    // text is the name.
    StateCondition Condition(const Json& json) {
        StateCondition condition;
        std::string_view text = json.Text();
        if (text.starts_with('!')) {
            condition.test = StateCondition::Test::OFF;
            text.remove_prefix(1);
        }
        const size_t sign = text.find_first_of("=<>");
        if (sign != std::string_view::npos) {
            condition.test = text[sign] == '='   ? StateCondition::Test::EQUAL
                             : text[sign] == '<' ? StateCondition::Test::LESS
                                                 : StateCondition::Test::MORE;
            const std::optional<int32_t> number = ParseInt(text.substr(sign + 1));
            if (!number) m_reader.Fail(json, "a number belongs behind the sign");
            condition.number = number.value_or(0);
        }
        condition.parameter = Trim(text.substr(0, sign));
        if (condition.parameter.empty()) m_reader.Fail(json, "a condition names a parameter");
        return condition;
    }

    Reader& m_reader;
    const Clips& m_clips;
};

}  // namespace

// The first of several states with the same name wins; -1 means none.
int AnimationLayer::Find(std::string_view state) const {
    for (size_t i = 0; i < states.size(); ++i)
        if (states[i].name == state) return static_cast<int>(i);
    return -1;
}

// A path starts at a direct child and stays with the first one of that name. Its last step is a
// bare name again, so "arm/hand" also finds a hand deeper inside the arm. A bare name is tried on
// the children first, then depth first below each.
const TemplatePart* TemplatePart::Find(std::string_view nameOrPath) const {
    if (nameOrPath.empty()) return this;
    const size_t slash = nameOrPath.find('/');
    const std::string_view first = nameOrPath.substr(0, slash);
    for (const TemplatePart& child : children)
        if (child.name == first)
            return slash == std::string_view::npos ? &child : child.Find(nameOrPath.substr(slash + 1));
    if (slash != std::string_view::npos) return nullptr;
    for (const TemplatePart& child : children)
        if (const TemplatePart* found = child.Find(nameOrPath)) return found;
    return nullptr;
}

// Problems are added to the caller's list without clearing it.
std::shared_ptr<const ObjectTemplate> ObjectTemplate::Parse(std::string name, std::string_view text,
                                                            std::vector<std::string>* problems,
                                                            const Source& source) {
    std::vector<std::string> found;
    auto result = std::make_shared<ObjectTemplate>();
    result->m_name = std::move(name);
    std::string error;
    const std::optional<Json> json = Json::Parse(text, &error, true);
    if (json) {
        const std::string& from = (*json)["from"].Text();
        // Without a source nothing can be looked up, and a "from" is then reported like one that
        // doesn't exist.
        const std::shared_ptr<const ObjectTemplate> base = from.empty() || !source ? nullptr : source(from);
        Reader reader((*json)["atlas"].Text(), source, found);
        if (base) {
            Reader::TakeOver(result->m_root, base->m_root);
            // Otherwise the figure would go by the name of its base. If the file gives none, the
            // last piece of its own path is used: "figures/cat" becomes "cat".
            result->m_root.name.clear();
        } else if (!from.empty()) {
            reader.Fail((*json)["from"], "there is no figure \"" + from + "\"");
        }
        reader.ReadPart(*json, 0, result->m_root);
        if (result->m_root.name.empty()) {
            const std::string& path = result->m_name;
            result->m_root.name = path.substr(path.rfind('/') + 1);
        }

        // Skins taken over are placed again as well, since the file may have moved the parts that
        // serve as bones.
        PlaceBones({}, result->m_root, found);

        // A clip may be like one that stands behind it.
        const Json& clips = (*json)["clips"];
        // Held in a std::function because it calls itself for "like". What it returns is owned by
        // m_clips.
        std::function<const AnimationClip*(std::string_view, int)> read =
            [&](std::string_view clip, int depth) -> const AnimationClip* {
            // A clip that another one was like has been read by then and isn't read twice.
            if (const auto done = result->m_clips.find(clip); done != result->m_clips.end())
                return done->second.get();
            const Json& written = clips[clip];
            // Clips of the base count only where the file writes none of that name. The base has
            // states to ask for the atlas, since they are made below whenever there are clips.
            if (!written.IsMap() && base && base->m_clips.contains(clip))
                return (result->m_clips[std::string(clip)] =
                            WithAtlas(*base->m_clips.find(clip)->second, base->states()->atlas))
                    .get();
            if (!written.IsMap() || depth > DEEPEST) {
                // Clips that are like each other in a circle end here when the depth runs out.
                reader.Fail(clips, "there is no clip \"" + std::string(clip) + "\", or it is like itself");
                return nullptr;
            }
            const AnimationClip* like =
                written.Has("like") ? read(written["like"].Text(), depth + 1) : nullptr;
            std::shared_ptr<const AnimationClip> made =
                AnimationClip::Read(std::string(clip), written, like, found);
            return (result->m_clips[made->name] = made).get();
        };
        for (const auto& [key, value] : clips.Entries()) read(key, 0);
        if (base)
            for (const auto& [key, clip] : base->m_clips) read(key, 0);

        if (!result->m_clips.empty()) {
            auto states = std::make_shared<StateMachine>();
            states->atlas = (*json)["atlas"].Text();
            StateReader stateReader(reader, result->m_clips);
            for (const auto& [none, layer] : (*json)["layers"].Entries())
                states->layers.push_back(stateReader.Layer(layer));
            // Layers of the base are kept, but each state is pointed at this file's clip of the
            // same name, so that a clip written anew also plays in the states taken over.
            if (base && base->states() && !json->Has("layers")) {
                states->layers = base->states()->layers;
                for (AnimationLayer& layer : states->layers)
                    for (AnimationState& state : layer.states) state.clip = result->m_clips[state.clip->name];
            }
            // With no layers from anywhere, each clip written here becomes a state of its own name
            // in a single layer.
            if (states->layers.empty() && !json->Has("layers")) {
                AnimationLayer& layer = states->layers.emplace_back();
                for (const auto& [key, value] : clips.Entries())
                    if (const auto clip = result->m_clips.find(key); clip != result->m_clips.end())
                        layer.states.push_back({key, "", clip->second});
            }
            result->m_root.states = std::move(states);
        }
        // Clips taken over are checked too, against the finished tree. A track without a part
        // means the root and always passes.
        for (const auto& [key, clip] : result->m_clips)
            for (const ClipTrack& track : clip->tracks)
                if (!result->m_root.Find(track.part))
                    found.push_back("clip \"" + key + "\": there is no part \"" + track.part + "\"");
    } else {
        found.push_back(error);
    }
    if (problems) problems->insert(problems->end(), found.begin(), found.end());
    return found.empty() ? result : nullptr;
}

}  // namespace engine
