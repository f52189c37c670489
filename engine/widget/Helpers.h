// Small companions of widgets.
#pragma once
#include <string>
#include <vector>

#include "engine/widget/TouchEvents.h"
#include "engine/widget/Widget.h"

namespace engine {

class SpriteWidget;
class UIRoot;

// Another picture while the object is pressed; the normal one comes back when the press ends. Tints nothing.
class ImageStates : public TouchListener {
public:
    std::string normalSprite, pressedSprite, disabledSprite;  // empty: the normal one
    bool pixelPerfect = true;
    void SetTarget(SpriteWidget* target);
    void Members(MemberTable& table) const override;

protected:
    void OnCreated() override;
    void OnDisabled() override;

private:
    void Show(const std::string& name);
    Ref<SpriteWidget> m_target;
};

// Smaller while it is pressed.
class PressScale : public TouchListener {
public:
    Vec3 pressed{0.85f, 0.85f, 0.85f};
    float duration = 0.01f;  // seconds
    void SetTarget(GameObject* target) { m_target = target; }
    void Members(MemberTable& table) const override;

protected:
    void OnCreated() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    Ref<GameObject> m_target;
    Vec3 m_from{1.0f, 1.0f, 1.0f}, m_to{1.0f, 1.0f, 1.0f}, m_normal{1.0f, 1.0f, 1.0f};
    float m_time = -1.0f;
    bool m_down = false;
};

// Shows the atlas's sprites whose names begin with the prefix, one after the other in the order of their
// names.
class SpriteAnimation : public Component {
public:
    int frameRate = 30;
    bool loop = true;
    void SetPrefix(std::string prefix);
    const std::string& Prefix() const { return m_prefix; }
    void Restart();
    bool IsPlaying() const { return m_playing; }
    void Members(MemberTable& table) const override;

protected:
    void OnFrame() override;

private:
    std::vector<std::string> Names() const;
    std::string m_prefix;
    float m_time = 0.0f;
    int m_shown = -1;
    bool m_playing = true;
};

// Keeps a widget's edge at a place of the visible area or of another widget.
class EdgeAnchor : public Component {
public:
    Pivot side = Pivot::CENTER;
    Vec2 offset;                                                       // design pixels
    void SetContainer(Widget* container) { m_container = container; }  // null: the visible area
    void Members(MemberTable& table) const override;

protected:
    void OnFrame() override { Place(); }
    void OnEnabled() override { Place(); }

private:
    void Place();
    Ref<Widget> m_container;
};

// Stretches a widget between edges of the visible area or of another widget. An edge that isn't held follows
// the opposite one; with none held on an axis, place and size stay there.
class EdgeStretch : public Component {
public:
    struct Edge {
        bool held = false;
        float part = 0.0f;  // of the container: 0 is its left or lower edge, 1 the other one
        int offset = 0;     // design pixels to the right or upwards
    };
    Edge left, right{.part = 1.0f}, bottom, top{.part = 1.0f};
    void SetContainer(Widget* container) { m_container = container; }  // null: the visible area
    void Place();

protected:
    void OnFrame() override { Place(); }
    void OnEnabled() override { Place(); }

private:
    Ref<Widget> m_container;
};

}  // namespace engine
