// Phones in a test: made, stepped together on one clock that runs as fast as the processor allows, touched by
// name.
#pragma once
#include <functional>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/kernel/Phone.h"

class World {
public:
    explicit World(engine::PhoneOptions options = {});  // with one phone
    ~World();

    engine::Phone& phone(int index = 0) { return *m_phones[static_cast<std::size_t>(index)]; }
    engine::Phone& AddPhone(engine::PhoneOptions options = {});
    void RemovePhone(int index);
    // As when the app is closed: its place stays empty until it is started again with the same options.
    void Stop(int index);
    engine::Phone& Start(int index);
    bool IsOn(int index) const { return m_phones[static_cast<std::size_t>(index)] != nullptr; }
    bool IsAwake(int index) const { return IsOn(index) && !m_asleep.contains(index); }
    void Sleep(int index);  // the app is in the background until it wakes
    void Wake(int index);
    int PhoneCount() const { return static_cast<int>(m_phones.size()); }

    void Step(int steps = 1);  // every phone, in order
    void Pass(float seconds) { Step(static_cast<int>(seconds * 60.0f + 0.5f)); }
    // Until the condition holds on this phone; false when it doesn't within this much game time.
    bool StepUntil(const std::function<bool()>& condition, float seconds = 10.0f, int phone = 0);
    bool WaitForScene(std::string_view scene, int phone = 0);
    void Do(const std::function<void()>& work, int phone = 0) { this->phone(phone).Do(work); }

    // An active object by its path or name in any scene, or by a path that begins with a name; null when
    // there is none.
    engine::GameObject* Find(std::string_view nameOrPath, int phone = 0);
    // Taps the object's hit box, or the first one below it, as a player would: false when it can't be reached
    // there.
    bool Tap(std::string_view nameOrPath, int phone = 0);

    // Whatever it is, from its middle to its edge; something may lie over it.
    void TapAnywhere(engine::Random& random, int phone = 0);

    // Fingers, in screen pixels from the lower left corner. A tap lasts three steps.
    void Tap(engine::Vec2 at, int phone = 0);
    void TapPlace(engine::Vec3 place, int phone = 0);  // of a widget in the world
    void Drag(engine::Vec2 from, engine::Vec2 to, int steps, int phone = 0);
    void Type(std::string text, int phone = 0);

    engine::SteppedClock& clock() { return *m_clock; }
    std::function<void(engine::Phone&)> stepPhone = [](engine::Phone& phone) { phone.Step(); };
    std::function<void()> onStep;  // after the phones' turns: a server's, perhaps

    // Inside Do(): an empty screen, "UI Root" with "Camera" and "Panel". Gives the panel.
    static engine::GameObject* MakePanel();

private:
    std::shared_ptr<engine::SteppedClock> m_clock;
    std::vector<std::unique_ptr<engine::Phone>> m_phones;
    std::vector<engine::PhoneOptions> m_options;
    std::set<int> m_asleep;
    uint64_t m_starts = 0;
};
