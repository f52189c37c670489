// Touches of what a camera shows: which object a finger hits, and the notices that it gets.
//
//     TouchListener* listener = TouchListener::Get(button);
//     listener->onPress = Bind(this, &Screen::OnPress);   // void OnPress(GameObject* object, bool down)
//
// Down: press(true) to the object hit, which keeps the touch. When the finger starts to move: drag-start, at
// once drag-over to it, then drag. Drag-out and drag-over follow when it leaves objects and
// enters them. Up: drag-end, press(false) to the object pressed first wherever the finger is, and only then
// click, if the finger is still on it and has not gone far. When the hit box is switched off meanwhile, or
// the system takes the touch away (a call, a gesture of its own), the object gets onCancel and nothing more.
#pragma once
#include <memory>
#include <vector>

#include "engine/kernel/Phone.h"

namespace engine {

class Camera;
class HitBox;

// Receives touches for what its camera draws.
class EventCamera : public Component {
public:
    bool isCallOnDragOut =
        true;                // the end of a drag sends one more drag-out to the object last under the finger
    float dragLimit = 1.0f;  // pixels until a drag starts
    float clickLimit = 20.0f;  // design pixels within which a press is still a click

    Camera* GetCamera() const;
    static EventCamera* First();  // null when there is none

    void Members(MemberTable& table) const override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
};

class TouchListener : public Component {
public:
    // Adds one where there is none. Those with a task of their own, such as DragScroll, are left alone.
    static TouchListener* Get(GameObject& object);

    Action<GameObject*> onClick;
    Action<GameObject*, bool> onPress;
    Action<GameObject*> onDragStart;
    Action<GameObject*, Vec2> onDrag;  // screen pixels since the last step
    Action<GameObject*> onDragEnd;
    Action<GameObject*> onDragOver;
    Action<GameObject*> onDragOut;
    Action<GameObject*> onCancel;        // the press is over and counts for nothing
    Action<GameObject*, float> onWheel;  // the mouse's wheel turns over it, by so many notches
    Action<GameObject*, bool> onSelect;  // the last pressed object is selected, until another is pressed
};

// The touch whose notice is being given.
struct CurrentTouch {
    int id = 0;
    Vec2 position;    // screen pixels from the lower left corner
    Vec2 delta;       // since the last step
    Vec2 totalDelta;  // since the press
    Ref<GameObject> pressed;
    Ref<GameObject> under;  // the object under the finger
    bool dragged = false;
};

class TouchSystem : public Singleton<TouchSystem> {
public:
    void OnInit();

    const CurrentTouch* Current() const { return m_current; }  // null outside a notice

    GameObject* Selected() const { return m_selected.get(); }
    void Select(GameObject* object);

    // The topmost object at this point of the screen; null when there is none.
    GameObject* Find(Vec2 screenPoint);

private:
    friend class EventCamera;
    friend class HitBox;
    struct Finger : CurrentTouch {
        bool ended = false;
        bool lost = false;  // the pressed object hears no more of it
        Ref<GameObject> lastUnder;
    };
    void RunTouches();
    void Begin(Finger& finger);
    void Move(Finger& finger);
    void End(Finger& finger);
    void Cancel(Finger& finger);
    template <class Call>
    void Notify(GameObject* object, Call call);

    std::vector<HitBox*> m_boxes;
    std::vector<EventCamera*> m_cameras;
    std::vector<std::unique_ptr<Finger>> m_fingers;
    const CurrentTouch* m_current = nullptr;
    Ref<GameObject> m_selected;
    uint64_t m_nextAge = 1;
};

}  // namespace engine
