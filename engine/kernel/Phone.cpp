/*
 * Runs a phone in fixed steps of a sixtieth of a second. CatchUp turns real time into Step calls;
 * a step reads the clock and the events, goes through phases and hooks in a fixed order, and at
 * its end frees what was destroyed and changes scenes. Seed, clock and events come in through
 * FromOutside, so that a journal can record or replay them. Post and Send fill mutex-guarded
 * queues that TakeEvents empties in the next step. Code without a phone at hand finds it through
 * the thread's t_current.
 */
#include "engine/kernel/Phone.h"

#include <algorithm>
#include <random>
#include <stdexcept>

#include "engine/base/Fields.h"
#include "engine/kernel/PhoneState.h"
#include "engine/kernel/Resources.h"

namespace engine {
namespace {

// The one writable value outside a phone: which phone this thread is stepping.
thread_local Phone* t_current = nullptr;  // NOLINT(cppcoreguidelines-avoid-non-const-global-variables)

// Puts back the phone that was current before, also when an exception passes, so work on one phone
// may be nested in work on another.
class CurrentPhone {
public:
    explicit CurrentPhone(Phone* phone) : m_before(t_current) { t_current = phone; }
    ~CurrentPhone() { t_current = m_before; }

private:
    Phone* m_before;
};

constexpr int MOST_STEPS_AT_ONCE = 4;
constexpr double LONGEST_FRAME = 15.0;  // in steps, that counts as usual
constexpr double USUAL_FOR = 30.0;      // in steps: a long frame among short ones counts for its length
constexpr double LONGEST_WORK = 0.1;    // in seconds, for more than these few steps

void RunPhase(PhoneState& state, Phase phase) {
    state.phase = phase;
    // A listener's failure is logged under the number of its phase instead of a source position.
    state.phases[static_cast<std::size_t>(phase)].CallEach([&](const std::exception& failure) {
        LogException(failure.what(), "phase " + std::to_string(static_cast<int>(phase)));
    });
}

}  // namespace

PhoneState& State() { return Phone::Current().state(); }

Phone& Phone::Current() {
    if (!t_current) throw std::logic_error("no phone is at work on this thread");
    return *t_current;
}

Phone* Phone::CurrentOrNull() { return t_current; }

Phone::Phone(PhoneOptions options) : m_state(std::make_unique<PhoneState>()) {
    PhoneState& state = *m_state;
    state.options = std::move(options);
    if (!state.options.clock) state.options.clock = MakeSystemClock();
    state.persistent = std::make_unique<Scene>("");
    state.scenes.push_back(std::make_unique<Scene>("Start"));
    state.active = state.scenes.back().get();
    CurrentPhone current(this);
    // The seed in use goes through the journal, so a replay gets the same one even where the
    // option was 0 and the number was drawn at random.
    std::string seed = FromOutside("seed", [&] {
        uint64_t number = state.options.seed;
        if (number == 0)
            number = static_cast<uint64_t>(std::random_device()()) << 32 | std::random_device()();
        return std::to_string(number);
    });
    uint64_t number = std::strtoull(seed.c_str(), nullptr, 10);
    state.gameRandom.Seed(number);
    // The second generator starts from another seed, and having its own state it can be drawn from
    // without shifting the game's numbers.
    state.decorationRandom.Seed(number ^ 0x5bd1e995'9e3779b9ull);
    ReadClock();
}

Phone::~Phone() {
    // Hooks and destructors below may call State(), which throws when no phone is current.
    CurrentPhone current(this);
    PhoneState& state = *m_state;
    state.ending = true;  // hooks that run from here on make nothing new
    // The loop ends because DestroyNow takes the root out of m_roots.
    auto freeRoots = [](Scene& scene) {
        while (!scene.m_roots.empty()) scene.m_roots.front()->DestroyNow();
    };
    for (std::size_t i = 0; i < state.scenes.size(); ++i) freeRoots(*state.scenes[i]);
    freeRoots(*state.persistent);
    FreeDestroyed();
    for (Action<>& phase : state.phases) phase.Clear();
    while (!m_instances.empty()) {
        // The newest goes first, as it may use older ones. It is moved out before its entry is
        // popped, so its destructor runs when FindInstance no longer finds it.
        std::unique_ptr<Instance_> newest = std::move(m_instances.back().second);
        m_instances.pop_back();
    }
    // Per-phone values go last, since instances and routines may still ask for them while they are
    // freed.
    state.routines.FreeAll();
    while (!state.values.empty()) state.values.erase(state.values.begin());
}

void Phone::ReadClock() {
    PhoneState& state = *m_state;
    // Both times share one entry, and they are read back in the order in which ToBytes got them.
    std::string now = FromOutside("clock", [&] {
        return ToBytes(state.options.clock->RealSeconds(), state.options.clock->WallTicks());
    });
    ByteReader in(AsBytes(now));
    state.real = in.Double();
    state.wall = in.Int64();
}

void Phone::Do(const std::function<void()>& work) {
    CurrentPhone current(this);
    work();
}

// After a stall a few steps are caught up and the rest is dropped. But where every frame is slow all of its
// steps are made, or this phone's time would pass more slowly than that of the others, who wait for it.
int Phone::CatchUp() {
    PhoneState& state = *m_state;
    Clock& clock = *state.options.clock;
    double now = clock.RealSeconds();
    // A negative lastReal is taken as a sixtieth of a second ago, so that about one step falls
    // due.
    if (state.lastReal < 0.0) state.lastReal = now - 1.0 / 60.0;
    state.stepsDue += (now - state.lastReal) * 60.0;
    // This is the time at the start of the call, so what the steps below take counts toward the
    // next call.
    state.lastReal = now;
    if (state.stepsDue < 1.0) return 0;
    // With a usual frame of 1 step at most 4 are made; with one of 6 steps up to 12.
    const double most = std::max<double>(MOST_STEPS_AT_ONCE, 2.0 * state.usualFrame);
    const double frame = std::min(state.stepsDue, LONGEST_FRAME);
    // A running average in which a frame weighs frame / (frame + 30). From a usual 1, a frame of
    // 15 steps weighs 15 / 45 and lifts it to 1 + 14 / 3, about 5.7; a frame of 1 step weighs only
    // 1 / 31. Longer stalls count as 15.
    state.usualFrame += frame / (frame + USUAL_FOR) * (frame - state.usualFrame);
    int steps = 0;
    while (state.stepsDue >= 1.0 && steps < most) {
        // The first four steps are made however long they take; further ones only start while this
        // call has lasted no more than a tenth of a second.
        if (steps >= MOST_STEPS_AT_ONCE && clock.RealSeconds() - now > LONGEST_WORK) break;
        state.stepsDue -= 1.0;
        ++steps;
        Step();
    }
    // Drops the rest of a stall: if 20 were due and 4 were made, 1 of the 16 stays. A fraction
    // such as 0.4 is kept for the next call.
    state.stepsDue = std::min(state.stepsDue, 1.0);
    return steps;
}

void Phone::Step() {
    CurrentPhone current(this);
    PhoneState& state = *m_state;
    // Counted before the clock and the events are read, because their journal entries carry this
    // number. A replay must also ask for them in this same order.
    ++state.step;
    ReadClock();
    state.delta = state.scale * Time::STEP;
    state.gameTime += static_cast<double>(state.scale) / 60.0;

    TakeEvents();
    RunPhase(state, Phase::EVENTS);
    RunPhase(state, Phase::NETWORK);

    RunHooks(HOOK_PHYSICS);
    RunPhase(state, Phase::PHYSICS);
    RunPhase(state, Phase::TOUCH);

    // Taken out of the state first, so a component that is added by an OnStarted hook waits for
    // the next step.
    std::vector<Component*> starting = std::move(state.starting);
    state.starting.clear();
    for (Component* component : starting) {
        // m_started keeps a component that is listed twice from being started twice.
        if (component->m_started || !component->IsActiveAndEnabled()) continue;
        component->m_started = true;
        HookCaller::Call(*component, &Component::OnStarted);
    }
    RunHooks(HOOK_FRAME);
    RunPhase(state, Phase::FRAME);

    state.routines.RunPhase();
    RunPhase(state, Phase::ROUTINES);
    RunPhase(state, Phase::ANIMATORS);
    // RunHooks doesn't set the phase, so it is set here for the late hooks; the physics and frame
    // hooks above still see the phase that ran before them.
    state.phase = Phase::LATE;
    RunHooks(HOOK_LATE);
    RunPhase(state, Phase::LATE);
    RunPhase(state, Phase::TWEENS);
    RunPhase(state, Phase::DRAW);
    RunPhase(state, Phase::END);
    // Destroyed objects stay in memory until here, so the raw pointers used during the step remain
    // valid. Scenes change after that, when no hook or phase is running.
    FreeDestroyed();
    if (!state.sceneRequests.empty()) ChangeScenes();
    state.phase = Phase::EVENTS;
}

// One added during the pass has its turn in the next step.
void Phone::RunHooks(uint8_t bit) {
    // Goes by index up to a fixed count, as a hook may add components and make the vector move its
    // contents. Nothing may be erased from it during the pass; FreeDestroyed does that later.
    std::vector<Component*>& stepped = m_state->stepped;
    for (std::size_t i = 0, count = stepped.size(); i < count; ++i)
        if (stepped[i]->m_hooks & bit) HookCaller::Step(*stepped[i], bit);
}

void Phone::FreeDestroyed() {
    PhoneState& state = *m_state;
    // By index, so that the list may grow while Free runs.
    for (std::size_t i = 0; i < state.leaving.size(); ++i) state.leaving[i]->Free();
    state.leaving.clear();
    if (state.componentGraves.empty() && state.objectGraves.empty() && state.oldScenes.empty()) return;
    // Both lists hold raw pointers and must forget the components before these are deleted.
    std::erase_if(state.stepped, [](Component* component) { return component->m_gone; });
    std::erase_if(state.starting, [](Component* component) { return component->m_gone; });
    // What a destructor drops may free more.
    std::vector<Component*> components = std::move(state.componentGraves);
    // The graves are emptied into local lists, so whatever a destructor adds to them waits for the
    // next call. Components are deleted before objects, and old scenes last.
    std::vector<GameObject*> objects = std::move(state.objectGraves);
    state.componentGraves.clear();
    state.objectGraves.clear();
    for (Component* component : components) delete component;
    for (GameObject* object : objects) delete object;
    state.oldScenes.clear();
}

void Phone::ChangeScenes() {
    PhoneState& state = *m_state;
    // Requests made by a scene's hooks or its build function go into the emptied list and wait for
    // the end of the next step.
    std::vector<SceneRequest> requests = std::move(state.sceneRequests);
    state.sceneRequests.clear();
    auto free = [&](Scene* scene) {
        auto found = std::find_if(state.scenes.begin(), state.scenes.end(),
                                  [&](const std::unique_ptr<Scene>& one) { return one.get() == scene; });
        if (found == state.scenes.end()) return;
        while (!scene->m_roots.empty()) scene->m_roots.front()->DestroyNow();
        // References to the scene read as null from here on, while its memory stays until
        // FreeDestroyed clears oldScenes.
        scene->EndLife();
        state.oldScenes.push_back(std::move(*found));
        state.scenes.erase(found);
    };
    for (SceneRequest& request : requests) {
        if (request.kind == SceneRequest::Kind::UNLOAD) {
            Scene* scene = request.scene.get();
            if (scene && state.scenes.size() == 1) {
                // There has to be a scene left to be the active one. The operation is finished all
                // the same, so nobody waits for it forever.
                LogWarning("the last scene can't be unloaded");
            } else if (scene) {
                free(scene);
                if (state.active == scene) state.active = state.scenes.front().get();
            }
            FreeDestroyed();
            request.operation->Finish();
            continue;
        }
        auto made = std::make_unique<Scene>(std::string(request.entry->name));
        Scene* scene = made.get();
        if (request.kind == SceneRequest::Kind::LOAD) {
            state.active = scene;  // whatever the old scenes' last hooks make lands here
            while (!state.scenes.empty()) free(state.scenes.front().get());
            FreeDestroyed();
        }
        // Added only now, because the loop above empties the whole list for a LOAD. Any other
        // request that gets here leaves the old scenes and the active one as they are.
        state.scenes.push_back(std::move(made));
        auto* root = new GameObject(scene->Name());
        // The root stays inactive while the scene is built, so its components come alive together
        // in SetActive, when the whole tree stands.
        root->m_activeSelf = false;
        root->m_scene = scene;
        scene->m_roots.push_back(root);
        // After a failure the scene keeps what was built so far; it is still activated and its
        // operation finished.
        try {
            request.entry->build(*root);
        } catch (const std::exception& failure) {
            LogException(failure.what(), "scene " + scene->Name());
        }
        root->SetActive(true);
        FreeDestroyed();
        request.operation->Finish();
    }
}

void Phone::TakeEvents() {
    PhoneState& state = *m_state;
    std::vector<std::function<void()>> posted;
    // A replay doesn't call this function, so the live inbox stays untouched. An empty inbox gives
    // empty text, for which no entry is written.
    std::string packed = FromOutside("events", [&] {
        std::lock_guard lock(state.inboxMutex);
        std::string bytes = state.inbox.empty() ? "" : ToBytes(state.inbox);
        state.inbox.clear();
        return bytes;
    });
    {
        std::lock_guard lock(state.inboxMutex);
        // The closures run further down without the lock, so one of them may call Post; the new
        // closure then waits for the next step. They are not written to the journal.
        posted.swap(state.posted);
    }
    // Held events come before the new ones, which keeps each finger's events in order.
    std::vector<PlatformEvent> events = std::move(state.held);
    state.held.clear();
    if (std::optional taken = FromBytes<std::vector<PlatformEvent>>(packed))
        std::ranges::move(*taken, std::back_inserter(events));

    // These fingers showed their end during the whole last step and can go now.
    std::erase_if(state.touches, [](const Touch& touch) {
        return touch.phase == TouchPhase::ENDED || touch.phase == TouchPhase::CANCELLED;
    });
    for (Touch& touch : state.touches) touch.phase = TouchPhase::STATIONARY, touch.delta = {};
    // Committed text and keys last one step, while the text being composed stays until an event
    // changes it.
    state.typed = {.composing = state.typed.composing, .composingCursor = state.typed.composingCursor};
    state.wheel = 0.0f;
    for (PlatformEvent& event : events) TakeEvent(event);

    // The primary finger is kept through the step in which it goes up, so that Position() and
    // WentUp() belong together. If finger 7 ends in this step, another one can become primary in
    // the next.
    if (state.wentUp) state.primary = -1;
    state.wentDown = state.wentUp = false;
    for (const Touch& touch : state.touches) {
        if (state.primary < 0 && touch.phase == TouchPhase::BEGAN)
            state.primary = touch.id, state.wentDown = true;
        // Other fingers neither move the pointer nor set wentUp.
        if (touch.id != state.primary) continue;
        state.pointer = touch.position;
        state.wentUp = touch.phase == TouchPhase::ENDED || touch.phase == TouchPhase::CANCELLED;
    }
    state.isHeld = state.primary >= 0 && !state.wentUp;

    for (std::function<void()>& closure : posted) {
        try {
            closure();
        } catch (const std::exception& failure) {
            LogException(failure.what(), "posted closure");
        }
    }
}

void Phone::TakeEvent(const PlatformEvent& event) {
    PhoneState& state = *m_state;
    switch (event.kind) {
        case PlatformEvent::Kind::FINGER: {
            // A finger shows one beginning or end a step; what comes after it waits for the next one.
            auto waits = [&](const PlatformEvent& held) {
                return held.kind == event.kind && held.number == event.number;
            };
            auto found = std::find_if(state.touches.begin(), state.touches.end(),
                                      [&](const Touch& touch) { return touch.id == event.number; });
            bool known = found != state.touches.end();
            TouchPhase phase = event.phase;
            bool turns = phase != TouchPhase::MOVED && phase != TouchPhase::STATIONARY;
            // An event waits if an earlier one of its finger waits, or if it is a second turn in
            // this step. When BEGAN and ENDED arrive together, BEGAN shows now and ENDED in the
            // next step, so the shortest tap is still seen.
            if (std::any_of(state.held.begin(), state.held.end(), waits) ||
                (known && turns && found->phase != TouchPhase::STATIONARY &&
                 found->phase != TouchPhase::MOVED)) {
                state.held.push_back(event);
                break;
            }
            Vec2 position{event.values.x, event.values.y};
            if (phase == TouchPhase::BEGAN) {
                if (!known) state.touches.push_back({event.number, phase, position, {}});
                break;
            }
            if (!known) {
                if (state.touches.empty()) state.pointer = position;  // a mouse that hovers
                break;
            }
            if (!turns && (found->phase == TouchPhase::ENDED || found->phase == TouchPhase::CANCELLED))
                break;  // a mouse that hurries on: its click was where it was let go
            // Several moves in one step add up: from 10 to 12 to 15 gives a delta of 5.
            found->delta += position - found->position;
            found->position = position;
            // A move replaces only STATIONARY, so a finger that has just begun and moved still
            // shows BEGAN.
            if (turns || found->phase == TouchPhase::STATIONARY) found->phase = phase;
            break;
        }
        case PlatformEvent::Kind::TYPE: state.typed.committed += event.text; break;
        case PlatformEvent::Kind::COMPOSE:
            state.typed.composing = event.text;
            state.typed.composingCursor = event.number;
            break;
        case PlatformEvent::Kind::KEY: state.typed.keys.push_back(event.number); break;
        case PlatformEvent::Kind::PAUSE:
            // Nobody tells when these fingers are lifted.
            for (Touch& touch : state.touches)
                if (touch.phase != TouchPhase::ENDED) touch.phase = TouchPhase::CANCELLED;
            // Their fingers were cancelled above or haven't been shown yet; left in the list, a
            // held BEGAN would bring up a finger after the pause.
            std::erase_if(state.held,
                          [](const PlatformEvent& held) { return held.kind == PlatformEvent::Kind::FINGER; });
            // Pausing and resuming differ only in the hook that is called.
            [[fallthrough]];
        case PlatformEvent::Kind::RESUME: {
            auto hook =
                event.kind == PlatformEvent::Kind::PAUSE ? &Component::OnPaused : &Component::OnResumed;
            for (GameObject* root : Scenes::Roots())
                for (Component* component : root->GetComponentsBelow<Component>())
                    if (component->IsActiveAndEnabled()) HookCaller::Call(*component, hook);
            break;
        }
        case PlatformEvent::Kind::RESIZE:
            state.options.screen = {event.width, event.height, event.values};
            break;
        case PlatformEvent::Kind::WHEEL: state.wheel += event.values.x; break;
    }
}

// May be called from another thread, as it only touches the queue under its lock; the closure runs
// on the stepping thread.
void Phone::Post(std::function<void()> closure) {
    std::lock_guard lock(m_state->inboxMutex);
    m_state->posted.push_back(std::move(closure));
}

void Phone::Send(PlatformEvent event) {
    std::lock_guard lock(m_state->inboxMutex);
    m_state->inbox.push_back(std::move(event));
}

void Phone::Finger(int id, TouchPhase phase, Vec2 position) {
    Send({.kind = PlatformEvent::Kind::FINGER,
          .number = id,
          .phase = phase,
          .values = {position.x, position.y, 0, 0}});
}
void Phone::Wheel(float notches) { Send({.kind = PlatformEvent::Kind::WHEEL, .values = {notches, 0, 0, 0}}); }
void Phone::Type(std::string committed) {
    Send({.kind = PlatformEvent::Kind::TYPE, .text = std::move(committed)});
}
void Phone::Compose(std::string composing, int cursor) {
    Send({.kind = PlatformEvent::Kind::COMPOSE, .number = cursor, .text = std::move(composing)});
}
void Phone::Press(TextKey key) {
    Send({.kind = PlatformEvent::Kind::KEY, .number = static_cast<int32_t>(key)});
}
void Phone::Pause() { Send({.kind = PlatformEvent::Kind::PAUSE}); }
void Phone::Resume() { Send({.kind = PlatformEvent::Kind::RESUME}); }
void Phone::Resize(Screen screen) {
    // TakeEvent unpacks these same fields, the insets from values. As an event, the new size
    // reaches a replay too.
    Send({.kind = PlatformEvent::Kind::RESIZE,
          .values = screen.safeInsets,
          .width = screen.width,
          .height = screen.height});
}

std::string Phone::FromOutside(std::string_view channel, const std::function<std::string()>& read) {
    Journal* journal = m_state->options.journal.get();
    // The real source isn't asked during a replay. A missing entry reads as empty, which matches
    // recording, where empty bytes are not written.
    if (journal && journal->IsReplaying()) return journal->Read(m_state->step, channel).value_or("");
    std::string bytes = read();
    if (journal && !bytes.empty()) journal->Write(m_state->step, channel, bytes);
    return bytes;
}

Action<>& Phone::On(Phase phase) { return m_state->phases[static_cast<std::size_t>(phase)]; }
Phase Phone::CurrentPhase() const { return m_state->phase; }
const PhoneOptions& Phone::Options() const { return m_state->options; }
const Screen& Phone::GetScreen() const { return m_state->options.screen; }
Random& Phone::GameRandom() { return m_state->gameRandom; }
Random& Phone::DecorationRandom() { return m_state->decorationRandom; }
bool Phone::IsEnding() const { return m_state->ending; }

std::string Phone::Setting(std::string_view name, std::string_view otherwise) const {
    auto found = m_state->options.settings.find(std::string(name));
    // The fallback is for a name that isn't set; one that is set to an empty text gives that text.
    return found == m_state->options.settings.end() ? std::string(otherwise) : found->second;
}

Component* (*Phone::FindComponentType(std::string_view name) const)() {
    // If two tables have the same name, the earlier one wins.
    for (std::span<const ComponentType> table : m_state->options.components)
        for (const ComponentType& type : table)
            if (type.name == name) return type.make;
    return nullptr;
}

uint64_t Phone::StateHashNow() {
    CurrentPhone current(this);
    StateHash hash;
    std::vector<GameObject*> open = Scenes::Roots();
    // The list grows while it is walked, so the tree is taken level by level. The order of roots,
    // children and components counts, and two phones must agree on it to get the same sum.
    for (std::size_t i = 0; i < open.size(); ++i) {
        GameObject& object = *open[i];
        hash.Add(object.Name());
        hash.Add(int64_t{object.ActiveSelf()});
        for (Vec3 v : {object.transform().LocalPosition(), object.transform().LocalAngles(),
                       object.transform().LocalScale()})
            hash.Add(v.x), hash.Add(v.y), hash.Add(v.z);
        for (Component* component : object.Components()) component->AddToHash(hash);
        open.insert(open.end(), object.Children().begin(), object.Children().end());
    }
    hash.Add(static_cast<int64_t>(m_state->gameRandom.State()));
    hash.Add(static_cast<int64_t>(m_state->decorationRandom.State()));
    // Listeners add their own state before the value is read.
    m_state->hashListeners(hash);
    return hash.Value();
}

Action<StateHash&>& Phone::OnHash() { return m_state->hashListeners; }

Phone::Instance_* Phone::FindInstance(const void* key) {
    for (auto& [known, instance] : m_instances)
        if (known == key) return instance.get();
    return nullptr;
}

void Phone::KeepInstance(const void* key, std::unique_ptr<Instance_> instance) {
    // The order matters: the destructor frees from the back.
    m_instances.emplace_back(key, std::move(instance));
}

// The key is the address of the PerPhone object. Asking for an unknown key makes an empty slot,
// which PerPhone fills on first use.
std::unique_ptr<PerPhoneValue>& FindPerPhoneValue(const void* key) { return State().values[key]; }

std::shared_ptr<const void> Resources::LoadAny(std::type_index type, std::string_view path) {
    ResourceStore* store = State().options.resources.get();
    // Without a store, loading gives null.
    return store ? store->Load(type, path) : nullptr;
}

void Resources::ReleaseUnused() {
    if (ResourceStore* store = State().options.resources.get()) store->ReleaseUnused();
}

// These answers are worked out once in TakeEvents, so they stay the same for the rest of the step.
const std::vector<Touch>& Touches::All() { return State().touches; }
bool Touches::WentDown() { return State().wentDown; }
bool Touches::IsHeld() { return State().isHeld; }
bool Touches::WentUp() { return State().wentUp; }
Vec2 Touches::Position() { return State().pointer; }
float Touches::Wheel() { return State().wheel; }
const TextInput& TypedText() { return State().typed; }

}  // namespace engine
