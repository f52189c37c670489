#include "engine/widget/TouchEvents.h"

#include <algorithm>
#include <cmath>
#include <tuple>
#include <typeinfo>

#include "engine/draw/Camera.h"
#include "engine/kernel/Log.h"
#include "engine/kernel/Members.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/UIPanel.h"
#include "engine/widget/UIRoot.h"
#include "engine/widget/Widget.h"

namespace engine {

Camera* EventCamera::GetCamera() const { return GetComponent<Camera>(); }

EventCamera* EventCamera::First() {
    std::vector<EventCamera*>& all = TouchSystem::instance().m_cameras;
    return all.empty() ? nullptr : all.front();
}

void EventCamera::Members(MemberTable& table) const {
    Component::Members(table);
    table.Field("isCallOnDragOut", &EventCamera::isCallOnDragOut);
    table.Field("dragLimit", &EventCamera::dragLimit);
    table.Field("clickLimit", &EventCamera::clickLimit);
}

void EventCamera::OnEnabled() { TouchSystem::instance().m_cameras.push_back(this); }
void EventCamera::OnDisabled() {
    if (TouchSystem* system = TouchSystem::instanceOrNull()) std::erase(system->m_cameras, this);
}

TouchListener* TouchListener::Get(GameObject& object) {
    for (TouchListener* listener : object.GetComponents<TouchListener>())
        if (typeid(*listener) == typeid(TouchListener)) return listener;
    return object.AddComponent<TouchListener>();
}

void TouchSystem::OnInit() { Phone::Current().On(Phase::TOUCH) += Bind(this, &TouchSystem::RunTouches); }

GameObject* TouchSystem::Find(Vec2 screenPoint) {
    HitBox* best = nullptr;
    // camera depth, panel depth, widget depth, a widget before its own surroundings, age
    std::tuple<float, Order, Order, bool, uint64_t> bestRank;
    for (EventCamera* receiver : m_cameras) {
        Camera* camera = receiver->GetCamera();
        if (!camera || !camera->IsActiveAndEnabled()) continue;
        Vec2 target = camera->TargetSize();
        Rect view = camera->Viewport();
        Vec2 part{screenPoint.x / std::max(target.x, 1.0f) - view.x,
                  screenPoint.y / std::max(target.y, 1.0f) - view.y};
        bool whole = view == Rect{0.0f, 0.0f, 1.0f, 1.0f};
        if (!whole && (part.x < 0.0f || part.y < 0.0f || part.x > view.width || part.y > view.height))
            continue;
        Ray ray = camera->ScreenToRay(screenPoint);
        const Whereabouts cameraPlace = Whereabouts::Of(camera->gameObject());
        for (HitBox* box : m_boxes) {
            GameObject& object = box->gameObject();
            UIPanel* panel = object.GetComponentInParents<UIPanel>();
            if (best && std::get<0>(bestRank) > camera->Depth()) continue;
            Vec3 point;
            if (!box->IsMetBy(ray, point) || !object.IsShown()) continue;
            const GameObject& drawn = panel ? panel->gameObject() : object;
            if (!camera->Shows(drawn.Layer(), Whereabouts::Of(drawn), cameraPlace)) continue;
            if (panel && !panel->Shows(point)) continue;
            Widget* widget = object.GetComponent<Widget>();
            Order depth = widget ? widget->Depth() : 0;
            if (!widget) {  // a surrounding area ranks just below its own parts
                std::vector<Widget*> parts = object.GetComponentsBelow<Widget>();
                for (Widget* part : parts)
                    depth = part == parts.front() ? part->Depth() : std::min(depth, part->Depth());
            }
            std::tuple rank{camera->Depth(), panel ? panel->Depth() : Order{0}, depth, widget != nullptr,
                            box->m_age};
            if (best && rank <= bestRank) continue;
            best = box;
            bestRank = rank;
        }
    }
    return best ? &best->gameObject() : nullptr;
}

// An object whose hit box is off gets no notices at all.
template <class Call>
void TouchSystem::Notify(GameObject* object, Call call) {
    if (!object || !object->IsActive()) return;
    HitBox* box = object->GetComponent<HitBox>();
    if (!box || !box->IsEnabled()) return;
    for (TouchListener* listener : object->GetComponents<TouchListener>()) {
        if (!listener->IsEnabled()) continue;
        try {
            call(*listener);
        } catch (const std::exception& failure) {
            LogException(failure.what(), object->Name());
        }
    }
}

void TouchSystem::Select(GameObject* object) {
    if (m_selected.get() == object) return;
    Ref<GameObject> old = m_selected;
    m_selected = object;
    // A field that loses the focus hears of it even when it can't be touched any more.
    if (old)
        for (TouchListener* listener : old->GetComponents<TouchListener>())
            listener->onSelect(old.get(), false);
    if (m_selected)
        for (TouchListener* listener : m_selected->GetComponents<TouchListener>())
            listener->onSelect(m_selected.get(), true);
}

void TouchSystem::RunTouches() {
    if (const float notches = Touches::Wheel(); notches != 0.0f) {
        GameObject* under = Find(Touches::Position());
        Notify(under, [&](TouchListener& l) { l.onWheel(under, notches); });
    }
    std::erase_if(m_fingers, [](const auto& finger) { return finger->ended; });
    for (const Touch& touch : Touches::All()) {
        auto found = std::find_if(m_fingers.begin(), m_fingers.end(),
                                  [&](const auto& finger) { return finger->id == touch.id; });
        if (touch.phase == TouchPhase::BEGAN) {
            if (found != m_fingers.end()) m_fingers.erase(found);
            m_fingers.push_back(std::make_unique<Finger>());
            found = m_fingers.end() - 1;
            (*found)->id = touch.id;
        } else if (found == m_fingers.end()) {
            continue;
        }
        Finger& finger = **found;
        finger.position = touch.position;
        finger.delta = touch.delta;
        finger.totalDelta += touch.delta;
        m_current = &finger;
        finger.under = Find(touch.position);
        switch (touch.phase) {
            case TouchPhase::BEGAN: Begin(finger); break;
            case TouchPhase::CANCELLED: Cancel(finger); break;
            case TouchPhase::ENDED:
                Move(finger);
                End(finger);
                break;
            default: Move(finger); break;
        }
        finger.ended = touch.phase == TouchPhase::ENDED || touch.phase == TouchPhase::CANCELLED;
        m_current = nullptr;
    }
}

void TouchSystem::Begin(Finger& finger) {
    finger.pressed = finger.under;
    finger.lastUnder = finger.under;
    Select(finger.pressed.get());
    Notify(finger.pressed.get(), [&](TouchListener& l) { l.onPress(finger.pressed.get(), true); });
}

void TouchSystem::Move(Finger& finger) {
    if (!finger.pressed || finger.lost) return;
    HitBox* box = finger.pressed->GetComponent<HitBox>();
    if (!box || !box->IsActiveAndEnabled()) {
        Cancel(finger);
        return;
    }
    EventCamera* receiver = EventCamera::First();
    float limit = receiver ? receiver->dragLimit : 1.0f;
    if (!finger.dragged && Length(finger.totalDelta) >= limit) {
        finger.dragged = true;
        Notify(finger.pressed.get(), [&](TouchListener& l) { l.onDragStart(finger.pressed.get()); });
        // Even when it leaves with the very first move: who is left must have been entered.
        finger.lastUnder = finger.pressed;
        Notify(finger.pressed.get(), [&](TouchListener& l) { l.onDragOver(finger.pressed.get()); });
    }
    if (!finger.dragged) return;
    if (finger.under != finger.lastUnder) {
        Ref<GameObject> left = finger.lastUnder;
        finger.lastUnder = finger.under;
        Notify(left.get(), [&](TouchListener& l) { l.onDragOut(left.get()); });
        Notify(finger.under.get(), [&](TouchListener& l) { l.onDragOver(finger.under.get()); });
    }
    if (finger.delta != Vec2())
        Notify(finger.pressed.get(), [&](TouchListener& l) { l.onDrag(finger.pressed.get(), finger.delta); });
}

// Told to objects that are switched off, too.
void TouchSystem::Cancel(Finger& finger) {
    if (!finger.pressed || finger.lost) return;
    finger.lost = true;
    Ref<GameObject> pressed = finger.pressed;
    for (TouchListener* listener : pressed->GetComponents<TouchListener>()) {
        try {
            listener->onCancel(pressed.get());
        } catch (const std::exception& failure) {
            LogException(failure.what(), pressed ? pressed->Name() : "");
        }
    }
}

void TouchSystem::End(Finger& finger) {
    if (finger.lost) return;
    EventCamera* receiver = EventCamera::First();
    if (finger.dragged) {
        if (receiver && receiver->isCallOnDragOut)
            Notify(finger.lastUnder.get(), [&](TouchListener& l) { l.onDragOut(finger.lastUnder.get()); });
        Notify(finger.pressed.get(), [&](TouchListener& l) { l.onDragEnd(finger.pressed.get()); });
    }
    Notify(finger.pressed.get(), [&](TouchListener& l) { l.onPress(finger.pressed.get(), false); });
    const Screen& screen = Phone::Current().GetScreen();
    float unit = std::min(static_cast<float>(screen.width) / UIRoot::DESIGN_WIDTH,
                          static_cast<float>(screen.height) / UIRoot::DESIGN_HEIGHT);
    bool near = Length(finger.totalDelta) <= (receiver ? receiver->clickLimit : 20.0f) * unit;
    if (near && finger.under && finger.under == finger.pressed)
        Notify(finger.pressed.get(), [&](TouchListener& l) { l.onClick(finger.pressed.get()); });
}

}  // namespace engine
