/*
 * Makes widgets answer fingers, time and the size of the visible area by changing a sprite's name,
 * an object's scale or its place. The parts that answer a press hook their handlers in OnCreated,
 * and a change of scale then runs through the following OnFrame calls until its clock is set below
 * zero. The picture sequence keeps its own clock and finds its pictures in the atlas by prefix.
 * The placing parts compute everything anew in Place, from a container or else from the UIRoot
 * above them.
 */
#include "engine/widget/Helpers.h"

#include <algorithm>

#include "engine/base/Numbers.h"
#include "engine/kernel/Members.h"
#include "engine/widget/UIBasicSprite.h"
#include "engine/widget/UIRoot.h"

namespace engine {

void ImageStates::OnCreated() {
    if (!m_target) m_target = gameObject().GetComponent<SpriteWidget>();
    // An empty normalSprite takes the picture the target has now, so this has to come after the
    // target is found.
    if (normalSprite.empty() && m_target) normalSprite = m_target->SpriteName();
    onPress += Bind(this, [this](GameObject*, bool down) { Show(down ? pressedSprite : normalSprite); });
    onDragOut += Bind(this, [this](GameObject*) { Show(normalSprite); });
    onCancel += Bind(this, [this](GameObject*) { Show(normalSprite); });
}

void ImageStates::SetTarget(SpriteWidget* target) { m_target = target; }

void ImageStates::Members(MemberTable& table) const {
    TouchListener::Members(table);
    table.Field("normalSprite", &ImageStates::normalSprite);
    table.Field("pressedSprite", &ImageStates::pressedSprite);
    table.Field("disabledSprite", &ImageStates::disabledSprite);
    table.Field("pixelPerfect", &ImageStates::pixelPerfect);
    table.Field("target", &ImageStates::m_target);
}

void ImageStates::OnDisabled() { Show(disabledSprite); }

// An empty name falls back to normalSprite, so a state without a picture of its own looks normal.
void ImageStates::Show(const std::string& name) {
    if (!m_target) return;
    m_target->SetSpriteName(name.empty() ? normalSprite : name);
    if (!pixelPerfect) return;
    // The scale is put back after MakePixelPerfect, so a scale set by others, such as a running
    // PressScale, outlives the change of picture.
    Vec3 scale = m_target->transform().LocalScale();
    m_target->MakePixelPerfect();
    m_target->transform().SetLocalScale(scale);
}

void PressScale::OnCreated() {
    if (!m_target) m_target = &gameObject();
    m_normal = m_target->transform().LocalScale();
    onPress += Bind(this, [this](GameObject*, bool down) {
        // A repeated state is dropped; otherwise a cancel after a release would start the change
        // again.
        if (!m_target || down == m_down) return;
        // The scale at rest is read only while nothing runs. A press during the way back would
        // otherwise take a half-grown scale such as 0.9 for the normal one, and the object would
        // shrink a little more with each quick tap.
        if (down && m_time < 0.0f) m_normal = m_target->transform().LocalScale();
        m_down = down;
        // Starting from the present scale lets a release in the middle of the change turn round
        // without a jump.
        m_from = m_target->transform().LocalScale();
        m_to = down ? m_normal * pressed : m_normal;
        m_time = 0.0f;
    });
    // A cancelled press goes through onPress as a release, so the other handlers of onPress hear
    // of it too.
    onCancel += Bind(this, [this](GameObject* object) { onPress(object, false); });
}

void PressScale::Members(MemberTable& table) const {
    TouchListener::Members(table);
    table.Field("pressed", &PressScale::pressed);
    table.Field("duration", &PressScale::duration);
    table.Field("target", &PressScale::m_target);
}

void PressScale::OnFrame() {
    if (m_time < 0.0f || !m_target) return;
    m_time += Time::Delta();
    // With a duration of 0.05 and a frame of 0.01 the part is 0.2, so a way from 1 to 0.85 has
    // reached 0.97. A duration of zero jumps to the end instead of dividing by it.
    float part = duration > 0.0f ? std::min(m_time / duration, 1.0f) : 1.0f;
    m_target->transform().SetLocalScale(Lerp(m_from, m_to, part));
    if (part >= 1.0f) m_time = -1.0f;
}

void PressScale::OnDisabled() {
    if (m_down && m_target) m_target->transform().SetLocalScale(m_normal);
    // Cleared so that the next press isn't taken for a repeated one.
    m_down = false;
    m_time = -1.0f;
}

// Sorting compares characters, not numbers: "run10" comes before "run2", so numbered pictures need
// leading zeros. An empty prefix matches every sprite of the atlas.
std::vector<std::string> SpriteAnimation::Names() const {
    std::vector<std::string> names;
    const SpriteWidget* widget = gameObject().GetComponent<SpriteWidget>();
    if (widget && widget->GetAtlas())
        for (const AtlasSprite& sprite : widget->GetAtlas()->sprites())
            if (sprite.name.starts_with(m_prefix)) names.push_back(sprite.name);
    std::sort(names.begin(), names.end());
    return names;
}

void SpriteAnimation::SetPrefix(std::string prefix) {
    m_prefix = std::move(prefix);
    Restart();
}

void SpriteAnimation::Restart() {
    m_time = 0.0f;
    // No index equals -1, so the next frame shows the first picture even if it was the last one
    // shown.
    m_shown = -1;
    m_playing = true;
}

void SpriteAnimation::OnFrame() {
    if (!m_playing || frameRate <= 0) return;
    // The index is taken before the time moves on, so the first frame shows picture 0 however long
    // it lasted. At a frameRate of 30, 0.05 seconds give 1.5 and so index 1; a slow frame skips
    // pictures.
    int index = static_cast<int>(m_time * static_cast<float>(frameRate));
    m_time += Time::Delta();
    // The names are gathered and sorted only when the index changes, not in each frame.
    if (index == m_shown) return;
    m_shown = index;
    std::vector<std::string> names = Names();
    int count = static_cast<int>(names.size());
    // This also keeps the remainder below from dividing by zero.
    if (count == 0) return;
    // Without loop the last picture stays. With 4 names, index 4 ends the playing, while a loop
    // shows picture 0 again.
    if (index >= count && !loop) {
        m_playing = false;
        return;
    }
    // Names gives something only if there is a SpriteWidget, so the pointer holds here.
    SpriteWidget* widget = GetComponent<SpriteWidget>();
    widget->SetSpriteName(names[static_cast<std::size_t>(index % count)]);
    Vec3 scale = transform().LocalScale();
    widget->MakePixelPerfect();
    transform().SetLocalScale(scale);
}

void SpriteAnimation::Members(MemberTable& table) const {
    Component::Members(table);
    table.Property("prefix", &SpriteAnimation::Prefix, &SpriteAnimation::SetPrefix);
    table.Field("frameRate", &SpriteAnimation::frameRate);
    table.Field("loop", &SpriteAnimation::loop);
}

void EdgeAnchor::Members(MemberTable& table) const {
    Component::Members(table);
    table.Field("side", &EdgeAnchor::side);
    table.Field("offset", &EdgeAnchor::offset);
    table.Field("container", &EdgeAnchor::m_container);
}

void EdgeAnchor::Place() {
    Vec2 part = PivotPoint(side);
    Vec3 world;
    if (m_container) {
        Vec2 corner = m_container->CornerOf(side);
        world = m_container->transform().ToWorld({corner.x + offset.x, corner.y + offset.y, 0.0f});
    } else {
        UIRoot* root = gameObject().GetComponentInParents<UIRoot>();
        if (!root) return;
        // The root's origin is the middle of the visible area: with a width of 1280, a part of 1
        // and an offset of -20 give x = 620.
        world = root->transform().ToWorld(
            {(part.x - 0.5f) * static_cast<float>(root->ActiveWidth()) + offset.x,
             (part.y - 0.5f) * static_cast<float>(root->ActiveHeight()) + offset.y, 0.0f});
    }
    // The way through world space allows any parent between this object and the container. Depth
    // is left as it was.
    Vec3 local = gameObject().Parent() ? gameObject().Parent()->transform().ToLocal(world) : world;
    transform().SetLocalPosition({local.x, local.y, transform().LocalPosition().z});
}

void EdgeStretch::Place() {
    Widget* widget = gameObject().GetComponent<Widget>();
    const UIRoot* root = gameObject().GetComponentInParents<UIRoot>();
    if (!widget || (!m_container && !root)) return;
    const Transform& around = m_container ? m_container->transform() : root->transform();
    const Rect area =
        m_container ? m_container->LocalRect()
                    : Rect{static_cast<float>(root->ActiveWidth()) * -0.5f,
                           static_cast<float>(root->ActiveHeight()) * -0.5f,
                           static_cast<float>(root->ActiveWidth()), static_cast<float>(root->ActiveHeight())};
    const GameObject* parent = gameObject().Parent();
    auto toParent = [&](Vec2 point) {
        const Vec3 world = around.ToWorld(point);
        return parent ? parent->transform().ToLocal(world) : world;
    };
    // Two opposite corners describe the area only while the parent isn't rotated against it.
    // Offsets are added after this, so they count in the parent's units.
    const Vec3 low = toParent({area.x, area.y}), high = toParent({area.x + area.width, area.y + area.height});
    const Vec2 pivot = PivotPoint(widget->GetPivot());
    // Works on one axis. From -640 to 640 with both edges held and offsets 10 and -10, start is
    // -630, end 630 and size 1260; a share of 0.5 places the pivot at 0. Edges that have crossed
    // give size 0.
    auto stretch = [](const Edge& first, const Edge& last, float from, float to, float share, float& place,
                      int& size) {
        const float start = Lerp(from, to, first.part) + static_cast<float>(first.offset);
        const float end = Lerp(from, to, last.part) + static_cast<float>(last.offset);
        if (first.held && last.held) size = RoundToInt(std::max(end - start, 0.0f));
        if (first.held) {
            place = start + static_cast<float>(size) * share;
        } else if (last.held) {
            // Only the last edge is held, so the size stays: 200 wide with end 630 and share 0.5
            // gives 530.
            place = end - static_cast<float>(size) * (1.0f - share);
        }
    };
    // Starting from the present values keeps the depth, and also whatever an axis without held
    // edges leaves untouched.
    Vec3 place = transform().LocalPosition();
    int width = widget->Width(), height = widget->Height();
    stretch(left, right, low.x, high.x, pivot.x, place.x, width);
    stretch(bottom, top, low.y, high.y, pivot.y, place.y, height);
    widget->SetSize(width, height);
    transform().SetLocalPosition(place);
}

}  // namespace engine
