// A window on a computer in the place of a phone's screen.
#pragma once
#include <memory>
#include <string>

#include "engine/kernel/Touch.h"

namespace engine {
class Display;
class Phone;
}  // namespace engine

namespace zuzubell {

class Window {
public:
    // Throws when there is no screen to show it on. With `fit` it is made smaller where that has no room.
    Window(const std::string& title, int width, int height, bool fit = false);
    ~Window();

    void Attach(engine::Phone& phone);
    void Run();  // until the player closes it or the game ends itself

private:
    bool TakeEvents();
    void MoveMouse(engine::TouchPhase phase, engine::Vec2 at);
    struct State;
    std::unique_ptr<State> m_state;
};

}  // namespace zuzubell
