// What a phone consists of. Only the kernel's own files include this.
#pragma once
#include <array>
#include <mutex>
#include <typeindex>
#include <unordered_map>

#include "engine/base/Random.h"
#include "engine/kernel/Journal.h"
#include "engine/kernel/Log.h"
#include "engine/kernel/Members.h"
#include "engine/kernel/Phone.h"

namespace engine {

// One started routine: the coroutine at the back runs, those before it await the one behind them.
struct RoutineTask : std::enable_shared_from_this<RoutineTask> {
    std::vector<Routine::Frame> frames;
    Wait wait;
    int64_t waitsSince = 0;  // the step in which it began to wait
    std::vector<std::shared_ptr<RoutineTask>> waiters;
    std::exception_ptr failure;  // of a child, for the parent to throw on
    double pausedAt = 0.0;
    bool waitsForTask = false;
    bool running = false;
    bool stopped = false;
    bool ended = false;
    bool paused = false;

    ~RoutineTask();
    void FreeFrames();
};

class RoutineScheduler {
public:
    RoutineHandle Start(Component& owner, Routine routine);
    void RunPhase();
    void Stop(RoutineTask& task);
    void StopAll(Component& owner);
    void FreeAll();  // at the phone's end; nobody goes on

private:
    void Run(const std::shared_ptr<RoutineTask>& task);
    void End(const std::shared_ptr<RoutineTask>& task);
    bool IsReady(const RoutineTask& task) const;

    std::vector<std::shared_ptr<RoutineTask>> m_tasks;
    std::vector<std::shared_ptr<RoutineTask>> m_stopped;  // their waiters go on in the next routine phase
};

// Calls hooks: one that throws ends alone, and the exception is logged.
class HookCaller {
public:
    using Hook = void (Component::*)();
    static void Call(Component& component, Hook hook);
    static void Step(Component& component, uint8_t bit);
    static void Start(Component& component);
    static void Touch(GameObject& object, const Contact& contact);  // OnContact of all its components

private:
    template <class F>
    static void Guard(Component& component, F call);
};

struct SceneRequest {
    enum class Kind { LOAD, LOAD_ON_TOP, UNLOAD } kind;
    const SceneEntry* entry = nullptr;
    Ref<Scene> scene;
    std::shared_ptr<Operation> operation;
};

struct PlatformEvent {
    enum class Kind : uint8_t {
        FINGER,
        TYPE,
        COMPOSE,
        KEY,
        PAUSE,
        RESUME,
        RESIZE,
        WHEEL
    } kind = Kind::FINGER;
    int32_t number = 0;
    TouchPhase phase = TouchPhase::STATIONARY;
    Vec4 values;
    int32_t width = 0, height = 0;
    std::string text;
    void Fields(auto& with) {
        with(kind, number, phase, values.x, values.y, values.z, values.w, width, height, text);
    }
};

struct PhoneState {
    PhoneOptions options;

    // clocks
    double gameTime = 0.0;
    double real = 0.0;
    int64_t wall = 0;
    int64_t serverOffset = 0;
    int64_t step = 0;
    float scale = 1.0f;
    float delta = 0.0f;
    double stepsDue = 0.0;    // for CatchUp
    double usualFrame = 1.0;  // in steps
    double lastReal = -1.0;

    // objects
    std::unique_ptr<Scene> persistent;
    std::vector<std::unique_ptr<Scene>> scenes;
    std::vector<std::unique_ptr<Scene>> oldScenes;  // freed with the graveyard
    Scene* active = nullptr;
    std::vector<SceneRequest> sceneRequests;
    uint64_t treeVersion = 1;
    std::vector<Component*> stepped;   // those with a stepped hook, in the order added
    std::vector<Component*> starting;  // those whose OnStarted is due
    std::vector<GameObject*> leaving;  // destroyed in this step
    std::vector<GameObject*> objectGraves;
    std::vector<Component*> componentGraves;
    std::unordered_map<std::type_index, std::unique_ptr<MemberTable>> memberTables;

    Phase phase = Phase::EVENTS;
    RoutineScheduler routines;
    std::array<Action<>, static_cast<std::size_t>(Phase::COUNT)> phases;
    Action<const LogMessage&> logListeners;
    Action<StateHash&> hashListeners;
    Random gameRandom;
    Random decorationRandom;

    // what the platform gives, from any thread
    std::mutex inboxMutex;
    std::vector<PlatformEvent> inbox;
    std::vector<std::function<void()>> posted;
    std::vector<PlatformEvent> held;  // a finger's later events, when one step can't show them all
    std::vector<Touch> touches;
    Vec2 pointer;
    float wheel = 0.0f;
    int primary = -1;
    bool wentDown = false, isHeld = false, wentUp = false;
    TextInput typed;

    std::unordered_map<const void*, std::unique_ptr<PerPhoneValue>> values;
    bool ending = false;
};

PhoneState& State();  // of the current phone

}  // namespace engine
