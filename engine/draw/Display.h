// Where phones are seen: a window, or a picture in memory that looks the same. Each has a graphics context of
// its own, so several phones can be shown by one process.
#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "engine/asset/Image.h"

namespace engine {

class Phone;
struct DrawList;

struct DisplayStatistics {
    int calls = 0;         // draw calls of the last frame
    int rebuiltQuads = 0;  // written anew for it
    int uploads = 0;       // buffers and textures copied to the driver
};

class Display {
public:
    // Null when there is no such thing here; `problem` then says why.
    static std::unique_ptr<Display> OpenWindow(const std::string& title, int width, int height,
                                               std::string* problem = nullptr);
    static std::unique_ptr<Display> Offscreen(int width, int height, std::string* problem = nullptr);
    ~Display();

    // From now on this phone's textures are drawn here. It must outlive the display, or be detached.
    void Attach(Phone& phone);
    void Detach();
    void Draw();  // one frame of the attached phone; a window shows it

    void Draw(const DrawList& list);  // a list made by hand; doesn't show it yet
    void Show();
    Image TakePicture();  // of what was drawn last, before it is shown

    int Width() const;  // in pixels; a window's changes with it
    int Height() const;
    void Resize(int width, int height);
    void* Window() const;  // SDL_Window*; null without one
    const DisplayStatistics& Statistics() const;
    int64_t TextureBytes() const;  // of all textures that the driver holds

    // Tries out another text for a look's shader file. One that doesn't compile draws as plain.
    void ReplaceShader(std::string_view file, std::string text);
    // Draws into this many pixels only, from the lower left corner; for measuring. 0: all.
    void LimitPixels(int pixels);
    void Finish();  // waits until the driver is done

private:
    Display();
    struct State;
    std::unique_ptr<State> m_state;
};

}  // namespace engine
