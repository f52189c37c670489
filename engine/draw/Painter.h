// Draws lists with OpenGL ES 3.0 in whatever context is current.
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Display.h"
#include "engine/draw/DrawList.h"

namespace engine {

// The text of a shader file as it was when the game was built; empty when there is none.
std::string_view FindShaderFile(std::string_view name);

class Painter {
public:
    Painter();
    ~Painter();

    // The framebuffer that stands for the screen, and where its finished pixels are read: the same one, or
    // one with a single sample a pixel, to which they are copied first.
    struct Screen {
        unsigned frame = 0, finished = 0;
    };
    void Draw(const DrawList& list, Screen screen, int width, int height);
    void Prepare(const Texture& texture);                    // copies it to the driver now
    std::vector<uint8_t> ReadTarget(const Texture& target);  // rows from the bottom, alpha not multiplied in
    void ShowScreen(Screen screen, int width, int height);   // in the window
    Image ReadScreen(Screen screen, int width, int height);
    void ReplaceShader(std::string_view file, std::string text);
    void LimitPixels(int pixels);
    const DisplayStatistics& Statistics() const;
    int64_t TextureBytes() const;

private:
    struct State;
    std::unique_ptr<State> m_state;
};

}  // namespace engine
