/*
 * Runs the phones of a test together, on one stepped clock unless a phone's options bring their
 * own. Step() is the heart of it: the clock moves on by a sixtieth of a second, each phone that is
 * on and awake gets its turn in order, and then onStep is called. Waiting, tapping, dragging and
 * typing are built on Step(), while looking at a phone's objects goes through Do(). A phone is
 * known by its index in m_phones, and m_options keeps at the same index what Start() needs to make
 * it again.
 */
#include "tests/harness/World.h"

#include "engine/base/Random.h"
#include "engine/draw/Camera.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/TouchEvents.h"
#include "engine/widget/UIPanel.h"
#include "engine/widget/UIRoot.h"

using namespace engine;

World::World(PhoneOptions options) : m_clock(std::make_shared<SteppedClock>()) {
    AddPhone(std::move(options));
}

World::~World() = default;

Phone& World::AddPhone(PhoneOptions options) {
    if (!options.clock) options.clock = m_clock;
    // Seed 0 means none was chosen: the first phone gets 1, the second 2, so they differ from each
    // other but not from run to run.
    if (options.seed == 0) options.seed = m_phones.size() + 1;
    // emplace() leaves a "quiet" that the test has set itself.
    options.settings.emplace("quiet", "1");
    m_phones.push_back(std::make_unique<Phone>(options));
    // Kept with clock and seed filled in, and moved only after the phone has been made from them.
    m_options.push_back(std::move(options));
    return *m_phones.back();
}

void World::RemovePhone(int index) {
    m_phones.erase(m_phones.begin() + index);
    m_options.erase(m_options.begin() + index);
}

void World::Stop(int index) {
    m_phones[static_cast<std::size_t>(index)].reset();
    // Otherwise the phone would still be passed over after its next Start().
    m_asleep.erase(index);
}

Phone& World::Start(int index) {
    PhoneOptions options = m_options[static_cast<std::size_t>(index)];
    // m_starts counts for all phones together, and the kept options stay as they are: a phone with
    // seed 1 gets 1001 at the world's first restart and 2001 if it is also the second.
    options.seed += 1000 * ++m_starts;  // chance doesn't repeat itself
    m_phones[static_cast<std::size_t>(index)] = std::make_unique<Phone>(std::move(options));
    return phone(index);
}

void World::Sleep(int index) {
    phone(index).Pause();
    // A last turn in which the phone can act on the pause, as Step() passes it over from here on.
    // The clock stands still for it.
    phone(index).Step();
    m_asleep.insert(index);
}

void World::Wake(int index) {
    m_asleep.erase(index);
    phone(index).Resume();
}

void World::Step(int steps) {
    for (int i = 0; i < steps; ++i) {
        m_clock->Pass(1.0 / 60.0);
        for (int index = 0; index < PhoneCount(); ++index)
            if (IsOn(index) && !m_asleep.contains(index)) stepPhone(phone(index));
        if (onStep) onStep();
    }
}

bool World::StepUntil(const std::function<bool()>& condition, float seconds, int index) {
    bool holds = false;
    // The condition is asked once before any step and then after each one: 10 seconds are at most
    // 600 steps and 601 questions.
    for (int i = 0, most = static_cast<int>(seconds * 60.0f); i <= most && !holds; ++i) {
        if (i > 0) Step();
        Do([&] { holds = condition(); }, index);
    }
    return holds;
}

bool World::WaitForScene(std::string_view scene, int index) {
    return StepUntil([&] { return Scenes::Active()->Name() == scene; }, 10.0f, index);
}

void World::Tap(Vec2 at, int index) {
    phone(index).Finger(0, TouchPhase::BEGAN, at);
    Step(2);
    phone(index).Finger(0, TouchPhase::ENDED, at);
    Step();
}

void World::TapPlace(Vec3 place, int index) {
    const Screen& screen = phone(index).GetScreen();
    // Half the screen's height is one unit of the world, with its origin in the middle. On 1280 by
    // 720 the place (0.5, -0.5) is touched at (820, 180).
    const auto half = Vec2{static_cast<float>(screen.width), static_cast<float>(screen.height)} * 0.5f;
    Tap(half + Vec2{place.x, place.y} * half.y, index);
}

void World::TapAnywhere(Random& random, int index) {
    std::vector<Vec3> places;
    auto reach = [&](float size) { return size * random.Float(-0.5f, 0.5f); };
    Do(
        [&] {
            for (GameObject* root : Scenes::Roots())
                for (HitBox* box : root->GetComponentsBelow<HitBox>())
                    if (box->IsActiveAndEnabled())
                        places.push_back(box->transform().ToWorld(
                            box->Center() + Vec3{reach(box->Size().x), reach(box->Size().y)}));
        },
        index);
    if (places.empty()) return;
    TapPlace(places[static_cast<std::size_t>(random.Int(0, static_cast<int32_t>(places.size())))], index);
}

GameObject* World::Find(std::string_view nameOrPath, int index) {
    GameObject* found = nullptr;
    Do(
        [&] {
            found = Scenes::FindObject(nameOrPath);
            if (found && found->IsActive()) return;
            found = nullptr;
            // "Shop/ButtonBack" is below the first "Shop".
            const std::size_t slash = std::min(nameOrPath.find('/'), nameOrPath.size());
            // Without a slash the whole text is the name, and `below` is empty.
            const std::string_view name = nameOrPath.substr(0, slash);
            const std::string_view below = nameOrPath.substr(std::min(slash + 1, nameOrPath.size()));
            std::vector<GameObject*> open = Scenes::Roots();
            // The list grows while it is walked, level by level, so the match nearest to the roots
            // wins. An inactive object is skipped with all below it.
            for (std::size_t i = 0; i < open.size() && !found; ++i) {
                if (!open[i]->IsActive()) continue;
                if (open[i]->Name() == name) found = below.empty() ? open[i] : open[i]->Find(below);
                // The search goes on after an inactive match, as another object of that name may
                // be active.
                if (found && !found->IsActive()) found = nullptr;
                open.insert(open.end(), open[i]->Children().begin(), open[i]->Children().end());
            }
        },
        index);
    return found;
}

bool World::Tap(std::string_view nameOrPath, int index) {
    GameObject* object = Find(nameOrPath, index);
    Vec2 at;
    bool reached = false;
    if (!object) return false;
    Do(
        [&] {
            std::vector<HitBox*> boxes = object->GetComponentsBelow<HitBox>();
            if (boxes.empty()) return;
            Vec3 place = boxes.front()->transform().ToWorld(boxes.front()->Center());
            // Whatever camera shows it there; something may lie over it.
            for (Camera* camera : Camera::All()) {
                if (reached || !camera->GetComponent<EventCamera>()) continue;
                Vec3 point = camera->WorldToScreen(place);
                // Only when the touch system finds this very object there would a finger reach it.
                reached = TouchSystem::instance().Find({point.x, point.y}) == &boxes.front()->gameObject();
                at = {point.x, point.y};
            }
        },
        index);
    // Outside Do(), because a tap steps all the phones.
    if (reached) Tap(at, index);
    return reached;
}

void World::Drag(Vec2 from, Vec2 to, int steps, int index) {
    phone(index).Finger(0, TouchPhase::BEGAN, from);
    Step();
    // The last move lands on `to` itself, so the finger lifts where it already is.
    for (int i = 1; i <= steps; ++i) {
        phone(index).Finger(0, TouchPhase::MOVED,
                            Lerp(from, to, static_cast<float>(i) / static_cast<float>(steps)));
        Step();
    }
    phone(index).Finger(0, TouchPhase::ENDED, to);
    Step();
}

void World::Type(std::string text, int index) {
    phone(index).Type(std::move(text));
    Step();
}

GameObject* World::MakePanel() {
    GameObject* root = GameObject::Create("UI Root");
    root->AddComponent<UIRoot>();
    GameObject* camera = GameObject::Create("Camera", root);
    camera->AddComponent<Camera>();
    // Tap() by name looks only through cameras that have this component.
    camera->AddComponent<EventCamera>();
    GameObject* panel = GameObject::Create("Panel", root);
    panel->AddComponent<UIPanel>();
    return panel;
}
