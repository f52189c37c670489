// One running copy of the game with everything that belongs to it. Several live in one process; none shares
// anything.
#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Random.h"
#include "engine/base/Vector.h"
#include "engine/kernel/Action.h"
#include "engine/kernel/Component.h"
#include "engine/kernel/PerPhone.h"
#include "engine/kernel/Scene.h"
#include "engine/kernel/Time.h"
#include "engine/kernel/Touch.h"

namespace engine {

class Journal;

class ResourceStore;
class StateHash;
struct PhoneState;
struct PlatformEvent;

// A component class that data can name.
struct ComponentType {
    std::string_view name;
    Component* (*make)();
};

// What the platform tells the phone. Sizes in pixels; the safe area's insets are left, bottom, right and top.
struct Screen {
    int width = 750;
    int height = 1334;
    Vec4 safeInsets;
    friend bool operator==(const Screen&, const Screen&) = default;
};

struct PhoneOptions {
    std::vector<std::span<const SceneEntry>> scenes;
    std::vector<std::span<const ComponentType>> components;
    std::shared_ptr<Clock> clock;              // the system's when empty
    std::shared_ptr<ResourceStore> resources;  // no assets when empty
    std::string dataFolder;                    // saved records, packs, pictures
    std::map<std::string, std::string> settings;
    uint64_t seed = 0;  // 0: from the system
    Screen screen;
    std::shared_ptr<Journal> journal;  // records, or is replayed
};

// The phases of a step, in this order. Engine modules hang on to them with Phone::On().
enum class Phase {
    EVENTS,     // platform events, posted closures, the touch snapshot
    NETWORK,    // finished HTTP calls, then real-time callbacks and remote calls
    PHYSICS,    // OnPhysicsStep, then this: the bodies, then contacts
    TOUCH,      // widget touch notices
    FRAME,      // OnStarted of new components, OnFrame, then this
    ROUTINES,   // routines whose wait is over, then this
    ANIMATORS,  // animators and clips, with their events
    LATE,       // OnLateFrame, then this
    TWEENS,
    DRAW,  // the draw list
    END,   // before what was destroyed is freed
    COUNT
};

class Phone {
public:
    explicit Phone(PhoneOptions options);
    ~Phone();
    Phone(const Phone&) = delete;
    Phone& operator=(const Phone&) = delete;

    void Step();    // one logic step, a sixtieth of a second
    int CatchUp();  // as many steps as the clock asks for, a few at most; returns their number
    // Runs code as if it were inside a step: Current() is set, hooks and routines work.
    void Do(const std::function<void()>& work);

    // From outside; may be called from any thread. All of it takes effect when the next step begins. A
    // closure that is made on another thread holds no Ref: these count without locks.
    void Post(std::function<void()> closure);
    void Finger(int id, TouchPhase phase, Vec2 position);
    void Wheel(float notches);
    void Type(std::string committed);
    void Compose(std::string composing, int cursor);
    void Press(TextKey key);
    void Pause();  // OnPaused runs in the next step; the caller then stops stepping
    void Resume();
    void Resize(Screen screen);

    // Set only while a phone is made, steps or ends.
    static Phone& Current();
    static Phone* CurrentOrNull();

    // The one object of its class on this phone, made at first use: constructor, OnInit, Load, as far as it
    // has them. Null while the phone ends.
    template <class T>
    T* Instance();

    // A value from outside: read now, or taken from the journal when a run is replayed. Everything that
    // enters the game beyond touches, texts and clocks goes through here. An empty text means that there was
    // nothing.
    std::string FromOutside(std::string_view channel, const std::function<std::string()>& read);

    Action<>& On(Phase phase);
    Phase CurrentPhase() const;  // of the step at work; LATE begins before OnLateFrame. EVENTS between steps
    const PhoneOptions& Options() const;
    std::string Setting(std::string_view name, std::string_view otherwise = {}) const;
    const Screen& GetScreen() const;
    Random& GameRandom();        // rules and whatever phones must agree on
    Random& DecorationRandom();  // stars, puffs, blinking
    uint64_t StateHashNow();  // every object's name, active flag, place and colour, and the random generators
    Action<StateHash&>& OnHash();  // what else a replay must reproduce, saved records above all
    Component* (*FindComponentType(std::string_view name) const)();
    bool IsEnding() const;

    PhoneState& state() { return *m_state; }  // for the kernel's own files

private:
    struct Instance_ {
        virtual ~Instance_() = default;
    };
    template <class T>
    struct Holder : Instance_ {
        T object;
    };
    template <class T>
    static constexpr char KEY = 0;
    Instance_* FindInstance(const void* key);
    void KeepInstance(const void* key, std::unique_ptr<Instance_> instance);

    void Send(PlatformEvent event);
    void ReadClock();
    void TakeEvents();
    void TakeEvent(const PlatformEvent& event);
    void RunHooks(uint8_t bit);
    void FreeDestroyed();
    void ChangeScenes();

    std::unique_ptr<PhoneState> m_state;
    std::vector<std::pair<const void*, std::unique_ptr<Instance_>>> m_instances;
};

// For objects of which a phone has one: class SoundManager : public Singleton<SoundManager> { ... }.
// T::instance() gives the current phone's.
template <class T>
class Singleton : public Object {
public:
    static T& instance() {
        T* object = Phone::Current().Instance<T>();
        if (!object) ThrowDeadReference();  // the phone ends
        return *object;
    }
    static T* instanceOrNull() {
        Phone* phone = Phone::CurrentOrNull();
        return phone ? phone->Instance<T>() : nullptr;
    }
};

template <class T>
T* Phone::Instance() {
    if (Instance_* found = FindInstance(&KEY<T>)) return &static_cast<Holder<T>*>(found)->object;
    if (IsEnding()) return nullptr;
    auto holder = std::make_unique<Holder<T>>();
    T* object = &holder->object;
    KeepInstance(&KEY<T>, std::move(holder));
    if constexpr (requires { object->OnInit(); }) object->OnInit();
    if constexpr (requires { object->Load(); }) object->Load();
    return object;
}

}  // namespace engine
