// Plain buttons and texts over everything, for development builds: described anew each frame.
//
//     DebugGui::instance().onDraw += Bind(this, [this] {
//         if (DebugGui::Button("送信", {0, 150})) Send();
//         DebugGui::ScrolledText(m_log);
//     });
#pragma once
#include <string>
#include <string_view>

#include "engine/kernel/Phone.h"

namespace engine {

class DebugGui : public Singleton<DebugGui> {
public:
    DebugGui();
    ~DebugGui();
    void OnInit();

    Action<> onDraw;

    // Inside onDraw. Sizes in screen pixels; 0 takes what is left.
    static void Space(float height);
    static bool Button(std::string_view text, Vec2 size = {});
    static void SameLine();
    static void Text(std::string_view text);
    static void ScrolledText(std::string_view text, Vec2 size = {});
    static bool Checkbox(std::string_view text, bool& value);
    static bool Slider(std::string_view text, float& value, float min, float max);
    static bool TextLine(std::string_view label, std::string& value);

private:
    class Layer;
    struct State;
    void Draw();
    std::unique_ptr<State> m_state;
    Ref<Component> m_layer;
};

}  // namespace engine
