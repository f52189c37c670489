// Lists: a clipping panel whose content the finger moves up and down, rows below each other, and a bar at the
// side.
#pragma once
#include <memory>
#include <optional>

#include "engine/kernel/Component.h"
#include "engine/widget/TouchEvents.h"

namespace engine {

class ScrollBarControl;
class UIPanel;
class Widget;

// On the clipping panel's object. The panel moves over its content: its object one way, its clip centre the
// other.
class ScrollView : public Component {
public:
    void SetBar(ScrollBarControl* bar) { m_bar = bar; }
    void ResetPosition();      // the content's upper edge to the clip's
    void Scroll(float units);  // upwards
    void UpdateBar();          // after a change of the content
    bool Fits() const;         // then it doesn't drag
    // 0 at the start, 1 at the end
    float Position() const;
    void SetPosition(float part);

    void Follow(int touchId);  // until this finger lifts; one that follows a finger already stays with it
    void Roll(float notches);  // of the mouse's wheel
    Action<> onMoved;
    void Members(MemberTable& table) const override;

protected:
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDisabled() override;

private:
    struct Extent {
        float top, bottom;  // of what can be scrolled, in the panel's own space
    };
    const std::optional<Extent>& Content() const;
    void ShowBar();
    void MoveTo(float offset);
    float Offset() const;
    float Overshoot() const;  // how far beyond its start (below 0) or end the content stands

    Ref<ScrollBarControl> m_bar;
    float m_speed = 0.0f;  // units a second
    std::optional<int> m_finger;
    float m_pull = 0.0f;  // its latest units a step, smoothed
    float m_way = 0.0f;   // all that it has moved
    // Scrolling doesn't change it, so it is measured when a finger comes down and when rows come and go.
    mutable std::optional<Extent> m_content;
    mutable uint64_t m_measuredAt = 0;  // the tree's version
    mutable bool m_measured = false;
};

// On rows, spacers and buttons in a list: the scroll view follows a finger that comes down on them, and
// the mouse's wheel.
class DragScroll : public TouchListener {
public:
    void SetScrollView(ScrollView* view);  // null: the one above it
    void Members(MemberTable& table) const override;

protected:
    void OnCreated() override;

private:
    ScrollView* View();
    Ref<ScrollView> m_view;
};

// Places its children in their order. Inactive ones are left out.
class Grid : public Component {
public:
    float cellWidth = 100.0f;
    float cellHeight = 100.0f;
    int perLine = 1;            // columns; 0: all in one line
    bool sortByNumber = false;  // by the names: numbers by value, then texts; equal ones keep their order
    void Reposition();
    void Members(MemberTable& table) const override;

protected:
    void OnStarted() override { Reposition(); }
};

// The thumb shows which part of the content is seen, and can be dragged.
class ScrollBarControl : public Component {
public:
    void SetParts(Widget* track, Widget* thumb);
    void Show(float position, float part);  // where it stands, and how much of the content is visible
    void SetView(ScrollView* view) { m_view = view; }
    void SetTouchable(bool touchable);
    void Place();  // after a change of the track's size
    bool hidesWhenAllFits = true;

private:
    Ref<Widget> m_track, m_thumb;
    Ref<ScrollView> m_view;
    bool m_touchable = true;
    float m_position = 0.0f, m_part = 1.0f;
};

}  // namespace engine
