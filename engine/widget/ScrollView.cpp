/*
 * Moves a clipped panel under a finger, a wheel or a bar, and lays out the rows in it. A press on
 * a row hands its touch id to the view, which then follows that touch itself in OnFrame;
 * OnLateFrame carries on with the throw or the way back to the edge. Movement ends in MoveTo,
 * which shifts panel and clip against each other and tells the bar. The bar sends its drags and
 * clicks back through SetPosition, so its thumb moves only once the view has answered.
 */
#include "engine/widget/ScrollView.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Text.h"
#include "engine/draw/Camera.h"
#include "engine/kernel/Members.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/UIPanel.h"
#include "engine/widget/UIRoot.h"
#include "engine/widget/Widget.h"

namespace engine {
namespace {

constexpr float FRICTION = 0.94f;   // of the speed, each step after the finger has gone
constexpr float SPRING = 0.25f;     // of the way back to the edge, each step
constexpr float STRETCH = 0.4f;     // how much of a drag counts beyond the edge
constexpr float FASTEST = 8000.0f;  // units a second
constexpr float CALMING = 0.7f;     // of the pull, each step that the finger rests
constexpr float ROLL = 400.0f;      // units a second for each notch of the wheel
constexpr float SLIP = 15.0f;       // a finger that moved less has tapped, and throws nothing

float UnitsPerPixel() {
    const Screen& screen = Phone::Current().GetScreen();
    return std::max(
        static_cast<float>(UIRoot::DESIGN_WIDTH) / static_cast<float>(std::max(screen.width, 1)),
        static_cast<float>(UIRoot::DESIGN_HEIGHT) / static_cast<float>(std::max(screen.height, 1)));
}

// A grid with all in one line makes the list a strip that moves to the sides, from the left to the right. What
// is called top and bottom here is its left and its right end then.
bool IsStrip(const ScrollView& view) {
    const Grid* grid = view.GetComponent<Grid>();
    return grid && grid->perLine == 0;
}
// The sign turns x round for a strip, so its left end has the largest value, just as the top has
// in a column. The rest of the arithmetic then serves both directions.
template <class Vec>
float Along(const ScrollView& view, Vec v) {
    return IsStrip(view) ? -v.x : v.y;
}
float ClipLength(const ScrollView& view, const UIPanel& panel) {
    return IsStrip(view) ? panel.ClipSize().x : panel.ClipSize().y;
}

}  // namespace

// All widgets below the panel that show when it does, wherever the panel has been moved to.
const std::optional<ScrollView::Extent>& ScrollView::Content() const {
    std::optional<Extent>& extent = m_content;
    // Measuring walks the whole tree, so the result is kept until the tree's version changes or
    // somebody clears m_measured.
    if (m_measured && m_measuredAt == GameObject::TreeVersion()) return extent;
    m_measured = true;
    m_measuredAt = GameObject::TreeVersion();
    extent.reset();
    const bool strip = IsStrip(*this);
    // Measured in the panel's own space, which is also that of the clip; scrolling the panel
    // therefore leaves the result valid.
    Mat4 toPanel = transform().WorldMatrix().Inverse();
    auto add = [&](const Component& part, Rect rect) {
        Mat4 local = toPanel * part.transform().WorldMatrix();
        // All four corners count, since a rotated or mirrored widget may have its highest point at
        // any of them.
        for (float x : {rect.x, rect.x + rect.width}) {
            for (float y : {rect.y, rect.y + rect.height}) {
                const Vec3 point = local.Point({x, y, 0.0f});
                const float at = strip ? -point.x : point.y;
                if (!extent) extent = Extent{at, at};
                extent->top = std::max(extent->top, at);
                extent->bottom = std::min(extent->bottom, at);
            }
        }
    };
    std::vector<GameObject*> open = gameObject().Children();
    while (!open.empty()) {
        GameObject* object = open.back();
        open.pop_back();
        // An inactive object is left out together with everything below it.
        if (!object->ActiveSelf()) continue;
        for (Widget* widget : object->GetComponents<Widget>()) add(*widget, widget->LocalRect());
        open.insert(open.end(), object->Children().begin(), object->Children().end());
    }
    return extent;
}

float ScrollView::Offset() const { return Along(*this, transform().LocalPosition()); }

// The clip centre moves against the panel by the same amount, so the window stays put while the
// content passes under it. From offset 0 to 100 a column's panel goes up by 100 and its clip
// centre down by 100. Without a real move onMoved isn't called.
void ScrollView::MoveTo(float offset) {
    UIPanel* panel = GetComponent<UIPanel>();
    float moved = offset - Offset();
    if (!panel || moved == 0.0f) return;
    Vec3 position = transform().LocalPosition();
    Vec2 center = panel->ClipCenter();
    if (IsStrip(*this)) {
        position.x = -offset;
        center.x += moved;
    } else {
        position.y = offset;
        center.y -= moved;
    }
    transform().SetLocalPosition(position);
    panel->SetSoftClip(center, panel->ClipSize(), panel->ClipSoftness());
    ShowBar();
    onMoved();
}

bool ScrollView::Fits() const {
    const UIPanel* panel = GetComponent<UIPanel>();
    std::optional<Extent> content = Content();
    // Half a unit of excess is forgiven. A view without panel or content counts as fitting.
    return !panel || !content || content->top - content->bottom <= ClipLength(*this, *panel) + 0.5f;
}

// Negative for a gap at the top, positive for one at the bottom, zero in between; scrolling by the
// negated result closes it. With a clip from 200 to -200, a content top at 170 gives -30. Content
// that fits is measured against the top alone.
float ScrollView::Overshoot() const {
    const UIPanel* panel = GetComponent<UIPanel>();
    std::optional<Extent> content = Content();
    if (!panel || !content) return 0.0f;
    float clipTop = Along(*this, panel->ClipCenter()) + ClipLength(*this, *panel) * 0.5f;
    float clipBottom = clipTop - ClipLength(*this, *panel);
    if (content->top < clipTop || Fits()) return content->top - clipTop;
    return content->bottom > clipBottom ? content->bottom - clipBottom : 0.0f;
}

void ScrollView::ResetPosition() {
    m_measured = false;
    UIPanel* panel = GetComponent<UIPanel>();
    std::optional<Extent> content = Content();
    m_speed = 0.0f;
    m_finger.reset();
    if (panel && content) {
        float clipTop = Along(*this, panel->ClipCenter()) + ClipLength(*this, *panel) * 0.5f;
        MoveTo(Offset() + clipTop - content->top);
    }
    // MoveTo skips the bar when nothing moved, yet the length of the content may have changed.
    ShowBar();
}

void ScrollView::Scroll(float units) { MoveTo(Offset() + units); }

float ScrollView::Position() const {
    const UIPanel* panel = GetComponent<UIPanel>();
    std::optional<Extent> content = Content();
    if (!panel || !content) return 0.0f;
    float hidden = content->top - content->bottom - ClipLength(*this, *panel);
    float above = content->top - (Along(*this, panel->ClipCenter()) + ClipLength(*this, *panel) * 0.5f);
    // With 1000 units of content and a clip of 400, 600 are hidden; 150 of them above the clip
    // give 0.25.
    return hidden > 0.0f ? std::clamp(above / hidden, 0.0f, 1.0f) : 0.0f;
}

void ScrollView::SetPosition(float part) {
    const UIPanel* panel = GetComponent<UIPanel>();
    std::optional<Extent> content = Content();
    if (!panel || !content) return;
    float hidden = content->top - content->bottom - ClipLength(*this, *panel);
    if (hidden <= 0.0f) return;
    float above = content->top - (Along(*this, panel->ClipCenter()) + ClipLength(*this, *panel) * 0.5f);
    m_speed = 0.0f;
    // Only the difference is scrolled: a part of 0.5 with 600 hidden and 150 already above moves
    // on by 150.
    Scroll(std::clamp(part, 0.0f, 1.0f) * hidden - above);
}

void ScrollView::UpdateBar() {
    m_measured = false;
    ShowBar();
}

void ScrollView::ShowBar() {
    const UIPanel* panel = GetComponent<UIPanel>();
    std::optional<Extent> content = Content();
    if (!m_bar || !panel) return;
    float height = content ? content->top - content->bottom : 0.0f;
    m_bar->SetView(this);
    // The thumb's share is what can be seen of the whole: 400 of 1000 gives 0.4. An empty list
    // gives 1, as does one that fits.
    m_bar->Show(Position(), height > 0.0f ? std::min(ClipLength(*this, *panel) / height, 1.0f) : 1.0f);
}

void ScrollView::Follow(int touchId) {
    // The first finger keeps the list until it is gone; a second one is ignored.
    if (m_finger) return;
    m_measured = false;
    // A touch stops a running throw, even if the list then turns out to fit and the finger isn't
    // followed.
    m_speed = m_pull = m_way = 0.0f;
    if (!Fits()) m_finger = touchId;
}

void ScrollView::Roll(float notches) {
    m_measured = false;
    // Notches add to the speed already there, and OnLateFrame does the moving. A positive notch
    // goes towards the top.
    if (!m_finger && !Fits()) m_speed = std::clamp(m_speed - notches * ROLL, -FASTEST, FASTEST);
}

// It looks at the glass itself: the row that was pressed may be gone by now.
void ScrollView::OnFrame() {
    if (!m_finger) return;
    const std::vector<Touch>& touches = Touches::All();
    auto touch =
        std::find_if(touches.begin(), touches.end(), [&](const Touch& t) { return t.id == *m_finger; });
    // A touch that vanished or was cancelled lets go without a throw.
    if (touch == touches.end() || touch->phase == TouchPhase::CANCELLED) {
        m_finger.reset();
        return;
    }
    bool lifts = touch->phase == TouchPhase::ENDED;
    if (float units = Along(*this, touch->delta) * UnitsPerPixel(); units != 0.0f) {
        // Past an edge a drag of 10 units moves the list by only 4.
        if (std::abs(Overshoot()) > 0.5f) units *= STRETCH;
        // Smoothed, so that one uneven frame doesn't decide the throw: a pull of 10 followed by 20
        // units becomes 16.
        m_pull = m_pull * 0.4f + units * 0.6f;
        m_way += std::abs(units);
        Scroll(units);
    } else if (!lifts) {
        // A finger that rests before it lifts throws little: after five still frames about 17
        // percent of the pull is left.
        m_pull *= CALMING;
    }
    if (!lifts) return;
    m_finger.reset();
    // The pull is in units a frame, and 60 frames make a second: 16 becomes 960. m_way adds up
    // both directions, so moving to and fro counts as well.
    if (m_way >= SLIP) m_speed = std::clamp(m_pull * 60.0f, -FASTEST, FASTEST);
}

void ScrollView::OnDisabled() {
    m_finger.reset();
    m_speed = 0.0f;
}

void ScrollView::OnLateFrame() {
    // While a finger holds the list it may stay beyond the edge; the way back starts after it has
    // gone.
    if (m_finger || (m_speed == 0.0f && Overshoot() == 0.0f)) return;
    float beyond = Overshoot();
    if (std::abs(beyond) > 0.0f && !Fits()) {
        m_speed = 0.0f;
        // A gap of 40 shrinks to 30, then 22.5. The last half unit is taken at once, as quarters
        // alone would hardly ever arrive.
        Scroll(std::abs(beyond) < 0.5f ? -beyond : -beyond * SPRING);
        return;
    }
    if (m_speed == 0.0f) return;
    Scroll(m_speed * Time::STEP);
    m_speed *= FRICTION;
    // Friction alone wouldn't bring the speed to zero soon; from 960 it falls below 10 after 74
    // steps.
    if (std::abs(m_speed) < 10.0f) m_speed = 0.0f;
}

void ScrollView::Members(MemberTable& table) const {
    Component::Members(table);
    table.Field("bar", &ScrollView::m_bar);
}

void DragScroll::Members(MemberTable& table) const {
    TouchListener::Members(table);
    table.Field("view", &DragScroll::m_view);
}

void DragScroll::SetScrollView(ScrollView* view) { m_view = view; }

ScrollView* DragScroll::View() {
    // Without a view of its own it takes one from its parents, looked up at each use, so a row may
    // be moved to another list.
    return m_view ? m_view.get() : gameObject().GetComponentInParents<ScrollView>();
}

void DragScroll::OnCreated() {
    onPress += Bind(this, [this](GameObject*, bool down) {
        const CurrentTouch* touch = TouchSystem::instance().Current();
        // Only the press is passed on; the view notices the lifting by itself.
        if (ScrollView* view = View(); view && touch && down) view->Follow(touch->id);
    });
    onWheel += Bind(this, [this](GameObject*, float notches) {
        if (ScrollView* view = View()) view->Roll(notches);
    });
}

void Grid::Reposition() {
    std::vector<GameObject*> rows;
    // Hidden children take no cell, so the rows after them close up.
    for (GameObject* child : gameObject().Children())
        if (child->ActiveSelf()) rows.push_back(child);
    if (sortByNumber) {
        // Names that are numbers come first, by value, and the others follow by text: "10", "b",
        // "2" become "2", "10", "b". Equal numbers keep the order of the children.
        std::stable_sort(rows.begin(), rows.end(), [](const GameObject* a, const GameObject* b) {
            std::optional<double> left = ParseDouble(a->Name()), right = ParseDouble(b->Name());
            if (left && right) return *left < *right;
            return left || right ? left.has_value() : a->Name() < b->Name();
        });
    }
    int column = 0, line = 0;
    for (GameObject* row : rows) {
        float z = row->transform().LocalPosition().z;
        row->transform().SetLocalPosition(
            {cellWidth * static_cast<float>(column), -cellHeight * static_cast<float>(line), z});
        if (++column == perLine) column = 0, ++line;
    }
}

void Grid::Members(MemberTable& table) const {
    Component::Members(table);
    table.Field("cellWidth", &Grid::cellWidth);
    table.Field("cellHeight", &Grid::cellHeight);
    table.Field("perLine", &Grid::perLine);
    table.Field("sortByNumber", &Grid::sortByNumber);
}

// Both parts must be there, as they are used at once. Listeners are added with each call, so one
// call for a pair is enough.
void ScrollBarControl::SetParts(Widget* track, Widget* thumb) {
    m_track = track, m_thumb = thumb;
    TouchListener::Get(thumb->gameObject())->onDrag += Bind(this, [this](GameObject*, Vec2 delta) {
        if (!m_track || !m_view) return;
        // The way is the part of the track that the thumb leaves free: 400 high with a share of
        // 0.4 leaves 240, and a drag of 24 units downwards adds 0.1 to the position.
        float way = static_cast<float>(m_track->Height()) * (1.0f - m_part);
        if (way > 0.0f) m_view->SetPosition(m_position - delta.y * UnitsPerPixel() / way);
    });
    TouchListener::Get(track->gameObject())->onClick += Bind(this, [this](GameObject*) {
        if (!m_track || !m_view) return;
        Vec3 place = m_track->transform().ToLocal(m_thumb->transform().Position());
        const CurrentTouch* touch = TouchSystem::instance().Current();
        Camera* camera = EventCamera::First() ? EventCamera::First()->GetCamera() : nullptr;
        if (!touch || !camera) return;
        // Finger and thumb are compared in the track's space, where a smaller y lies further down
        // the list.
        Vec3 at =
            m_track->transform().ToLocal(camera->ScreenToWorld({touch->position.x, touch->position.y, 0.0f}));
        m_view->SetPosition(m_position + (at.y < place.y ? m_part : -m_part));  // a page on or back
    });
}

void ScrollBarControl::Show(float position, float part) {
    m_position = position, m_part = std::clamp(part, 0.0f, 1.0f);
    Place();
}

void ScrollBarControl::SetTouchable(bool touchable) {
    m_touchable = touchable;
    Place();
}

void ScrollBarControl::Place() {
    if (!m_track || !m_thumb) return;
    bool shown = !hidesWhenAllFits || m_part < 1.0f;
    for (Widget* part : {m_track.get(), m_thumb.get()}) {
        part->SetEnabled(shown);
        // A hidden or untouchable bar must not catch fingers meant for what lies beneath it.
        if (HitBox* box = part->GetComponent<HitBox>()) box->SetEnabled(shown && m_touchable);
    }
    Rect track = m_track->LocalRect();
    // At least 40 units high, so that a long list leaves something to grab, but never higher than
    // the track.
    auto height = static_cast<int>(std::max(track.height * m_part, std::min(track.height, 40.0f)));
    m_thumb->SetHeight(height);
    if (HitBox* box = m_thumb->GetComponent<HitBox>())
        box->SetSize({static_cast<float>(m_thumb->Width()), static_cast<float>(height), 0.0f});
    float way = track.height - static_cast<float>(height);
    // Position 0 is at the top. For a track from -200 to 200, a thumb of 160 and position 0.25 the
    // centre is 200 - 60 - 80 = 60. The thumb needs its pivot in the middle for this.
    float centre = track.y + track.height - way * m_position - static_cast<float>(height) * 0.5f;
    Vec3 world = m_track->transform().ToWorld({track.x + track.width * 0.5f, centre, 0.0f});
    Vec3 local =
        m_thumb->gameObject().Parent() ? m_thumb->gameObject().Parent()->transform().ToLocal(world) : world;
    m_thumb->transform().SetLocalPosition({local.x, local.y, m_thumb->transform().LocalPosition().z});
}

}  // namespace engine
