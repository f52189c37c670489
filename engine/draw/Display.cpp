/*
 * Puts a phone's pictures into a window or into memory. The state holds one graphics context,
 * either SDL's or its own through EGL, and a frame of its own that all drawing goes into; the
 * window gets its picture from there. Use() makes the context current and gives a resized window a
 * new frame, so it comes before work on the driver. While attached, the state is also the reader
 * that the phone's Drawing hands its target lists to. Some of these are kept for later and drawn
 * before the next list or read.
 */
#include "engine/draw/Display.h"

#include <EGL/egl.h>
#include <EGL/eglext.h>
#include <GLES3/gl3.h>
#include <SDL2/SDL.h>
#include <dlfcn.h>

#include <cstdlib>
#include <utility>

#include "engine/draw/Drawing.h"
#include "engine/draw/LateTargets.h"
#include "engine/draw/Painter.h"
#include "engine/kernel/Log.h"
#include "engine/kernel/Phone.h"

namespace engine {
namespace {

constexpr int SAMPLES = 4;  // a pixel: slanted plates have smooth edges

// There smooth edges would take as long as nearly all the rest.
bool IsDrawnByProcessor() {
    // Needs a current context. A null answer becomes an empty name, which matches none of the
    // three.
    const GLubyte* renderer = glGetString(GL_RENDERER);
    const std::string_view name = renderer ? reinterpret_cast<const char*>(renderer) : "";
    return name.starts_with("llvmpipe") || name.starts_with("softpipe") ||
           name.find("SwiftShader") != std::string_view::npos;
}

// Where it can, SDL opens windows on X through GLX, which hands over what the processor has drawn in shared
// memory; EGL sends it through a socket. But not every X server has GLX for everybody. False without any X.
bool TurnToEgl() {
    // SDL reads the hint only when it starts. A server whose last client leaves begins anew and refuses the
    // next one for a moment, so one stays.
    void* library = dlopen("libX11.so.6", RTLD_LAZY);
    // X is loaded at run time, so a machine without the library just gets false here.
    if (!library) return false;
    const auto open = reinterpret_cast<void* (*)(const char*)>(dlsym(library, "XOpenDisplay"));
    const auto close = reinterpret_cast<int (*)(void*)>(dlsym(library, "XCloseDisplay"));
    void* line = open(nullptr);
    if (!line) return false;
    while (SDL_WasInit(SDL_INIT_VIDEO)) SDL_QuitSubSystem(SDL_INIT_VIDEO);
    // SDL counts how often its video part was started, so the loop above has undone all of the
    // starts; one left over would keep the old driver running and the hint unread.
    SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");
    // A failure isn't looked at here: the OpenWindow() that follows starts the video part once
    // more and reports it.
    SDL_InitSubSystem(SDL_INIT_VIDEO);
    close(line);
    return true;
}

// A graphics context without a window. Every one has a driver connection of its own to end with it.
struct MemoryContext {
    EGLDisplay display = EGL_NO_DISPLAY;
    EGLContext context = EGL_NO_CONTEXT;
    EGLSurface surface = EGL_NO_SURFACE;

    // Null when it worked, else what is wrong. Tries a display without any window system first,
    // then the default one; on success the context is left current.
    const char* Open() {
        auto getDisplay =
            reinterpret_cast<PFNEGLGETPLATFORMDISPLAYEXTPROC>(eglGetProcAddress("eglGetPlatformDisplayEXT"));
        EGLint major = 0, minor = 0;
        if (getDisplay) display = getDisplay(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr);
        // A display that is found but doesn't start counts like none, and the default one gets its
        // turn.
        if (display == EGL_NO_DISPLAY || !eglInitialize(display, &major, &minor)) {
            display = eglGetDisplay(EGL_DEFAULT_DISPLAY);
            if (display == EGL_NO_DISPLAY || !eglInitialize(display, &major, &minor))
                return "EGL can't be started";
        }
        eglBindAPI(EGL_OPENGL_ES_API);
        const EGLint wanted[] = {EGL_RENDERABLE_TYPE, EGL_OPENGL_ES3_BIT, EGL_SURFACE_TYPE, EGL_PBUFFER_BIT,
                                 EGL_NONE};
        EGLConfig config = nullptr;
        EGLint count = 0;
        // EGL can succeed and still find nothing, so the count is looked at as well.
        if (!eglChooseConfig(display, wanted, &config, 1, &count) || count == 0)
            return "no OpenGL ES 3 configuration";
        const EGLint version[] = {EGL_CONTEXT_CLIENT_VERSION, 3, EGL_NONE};
        context = eglCreateContext(display, config, EGL_NO_CONTEXT, version);
        if (context == EGL_NO_CONTEXT) return "no OpenGL ES 3 context";
        // Some drivers make a context current without a surface. For the others a surface of one
        // pixel follows; its size doesn't matter, since all is drawn into a frame of our own.
        if (MakeCurrent()) return nullptr;
        const EGLint size[] = {EGL_WIDTH, 1, EGL_HEIGHT, 1, EGL_NONE};
        surface = eglCreatePbufferSurface(display, config, size);
        return MakeCurrent() ? nullptr : "the context can't be used";
    }
    bool MakeCurrent() {
        SDL_GL_MakeCurrent(nullptr, nullptr);  // EGL doesn't take the place of GLX, nor the other way round
        return eglMakeCurrent(display, surface, surface, context);
    }
    void Close() {
        if (context == EGL_NO_CONTEXT) return;
        // A context that is still current would outlive its destruction until it is let go.
        eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
        if (surface != EGL_NO_SURFACE) eglDestroySurface(display, surface);
        eglDestroyContext(display, context);
    }
};

}  // namespace

struct Display::State : Drawing::Reader {
    MemoryContext memory;
    SDL_Window* window = nullptr;
    SDL_GLContext windowContext = nullptr;
    std::unique_ptr<Painter> painter;
    LateTargets late;
    // Of the frame, not of the window. They start at 0, so a window's first Use() finds another
    // size and makes the frame.
    int width = 0, height = 0;
    // With 0 there is one sample a pixel, and `finished` is the same as `frame`.
    int samples = SAMPLES;
    bool limited = false;
    // Not every driver gives windows several samples a pixel, so all is drawn into a frame of our own.
    GLuint frame = 0, color = 0, depth = 0;
    GLuint finished = 0, finishedColor = 0;  // with one sample a pixel, to be read and shown; often the same
    Phone* phone = nullptr;
    // Null while no phone is attached; Draw() then does nothing.
    Ref<Drawing> drawing;

    ~State() override {
        // A display that couldn't be opened may have neither, and then there is nothing to free.
        // Otherwise the painter and the frame go first, with their context current, and the
        // contexts after them.
        if (window || memory.context != EGL_NO_CONTEXT) {
            Use();
            painter.reset();
            FreeFrame();
        }
        memory.Close();
        if (windowContext) SDL_GL_DeleteContext(windowContext);
        if (window) SDL_DestroyWindow(window);
    }

    // Empty when it is open, else what is wrong.
    std::string OpenWindow(const std::string& title, int w, int h) {
        if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return SDL_GetError();
        // Without a screen SDL draws where nobody sees it, unless somebody asked for that.
        const std::string_view driver = SDL_GetCurrentVideoDriver();
        if ((driver == "offscreen" || driver == "dummy") && !std::getenv("SDL_VIDEODRIVER"))
            return "neither X11 nor Wayland answers (is DISPLAY set?)";
        // SDL reads these attributes when it creates the window and the context, so they have to
        // be set before.
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
        SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
        SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
        window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, w, h,
                                  SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
        if (window) windowContext = SDL_GL_CreateContext(window);
        if (windowContext) return {};
        // Put together before the window is destroyed, as that may change SDL's error text.
        const std::string problem = "no graphics driver draws a window (" + std::string(SDL_GetError()) + ")";
        // Null again, so that a second try starts afresh and the destructor doesn't destroy the
        // window twice.
        if (window) SDL_DestroyWindow(std::exchange(window, nullptr));
        return problem;
    }

    // A window's may have changed since the last frame.
    std::pair<int, int> Size() const {
        // Pixels, not the units the window was opened with: 800 by 600 on a screen of double
        // density gives 1600 by 1200.
        int w = 0, h = 0;
        if (window) SDL_GL_GetDrawableSize(window, &w, &h);
        // Without a window, or when it reports no area, the last size stays, so no frame of size 0
        // is made.
        return w > 0 && h > 0 ? std::pair{w, h} : std::pair{width, height};
    }

    void Use() {
        if (window) {
            if (SDL_GL_GetCurrentContext() != windowContext) {
                const EGLDisplay other = eglGetCurrentDisplay();
                // A context that EGL made current has to be let go through EGL before SDL can put
                // its own in place.
                if (other != EGL_NO_DISPLAY)
                    eglMakeCurrent(other, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
                SDL_GL_MakeCurrent(window, windowContext);
            }
            const auto [w, h] = Size();
            // The same size keeps the frame and what is in it. Another one gives a new, black
            // frame.
            if (w == width && h == height) return;
            width = w, height = h;
            MakeFrame();
        } else if (eglGetCurrentContext() != memory.context) {
            memory.MakeCurrent();
        }
    }

    void FreeFrame() {
        // Without samples `frame` and `finished` are one name, given twice here. OpenGL ignores
        // names that are 0 or already gone, so this also works before the first frame is made.
        const GLuint frames[] = {frame, finished}, buffers[] = {color, depth, finishedColor};
        glDeleteFramebuffers(2, frames);
        glDeleteRenderbuffers(3, buffers);
        // MakeFrame() doesn't always make `finishedColor` anew. An old number left in it would be
        // deleted again next time, when it may belong to another buffer.
        finished = finishedColor = 0;
    }

    // Needs the context to be current and the new size in `width` and `height`. The old picture is
    // lost.
    void MakeFrame() {
        FreeFrame();
        glGenFramebuffers(1, &frame);
        glGenRenderbuffers(1, &color);
        glGenRenderbuffers(1, &depth);
        // Attaches to the frame that is bound at the moment, so the binding has to come before
        // each call. A count of 0 gives ordinary storage.
        auto add = [&](GLuint buffer, GLenum format, GLenum place, int count) {
            glBindRenderbuffer(GL_RENDERBUFFER, buffer);
            glRenderbufferStorageMultisample(GL_RENDERBUFFER, count, format, width, height);
            glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, buffer);
        };
        glBindFramebuffer(GL_FRAMEBUFFER, frame);
        add(color, GL_RGBA8, GL_COLOR_ATTACHMENT0, samples);
        add(depth, GL_DEPTH24_STENCIL8, GL_DEPTH_STENCIL_ATTACHMENT, samples);
        finished = frame;
        if (samples) {
            glGenFramebuffers(1, &finished);
            glGenRenderbuffers(1, &finishedColor);
            glBindFramebuffer(GL_FRAMEBUFFER, finished);
            // No depth here: this frame just receives the finished colours.
            add(finishedColor, GL_RGBA8, GL_COLOR_ATTACHMENT0, 0);
        }
        ClearFrame();
    }

    // What no camera draws is black.
    void ClearFrame() {
        glBindFramebuffer(GL_FRAMEBUFFER, frame);
        // Clearing obeys the scissor and the colour mask, so what earlier drawing left set there
        // would spare parts of the picture.
        glDisable(GL_SCISSOR_TEST);
        glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
        glClearColor(0.0f, 0.0f, 0.0f, 1.0f);
        glClear(GL_COLOR_BUFFER_BIT);
    }

    void DrawLateTargets() {
        const std::vector<DrawList> lists = late.Take();
        // Detach() also comes here for a display that never opened. With nothing kept, neither
        // context nor painter is touched.
        if (!lists.empty()) Use();
        for (const DrawList& list : lists) painter->Draw(list, {frame, finished}, width, height);
    }
    std::vector<uint8_t> ReadTarget(const Texture& target) override {
        // What was kept may draw into this very target, so it has to be done before reading.
        DrawLateTargets();
        Use();
        return painter->ReadTarget(target);
    }
    void DrawTargets(const DrawList& list) override {
        // Once kept, the list is drawn later. If it isn't, the ones kept earlier go first, so that
        // the order of the frames holds.
        if (late.Keep(list)) return;
        DrawLateTargets();
        Use();
        painter->Draw(list, {frame, finished}, width, height);
    }
};

Display::Display() : m_state(std::make_unique<State>()) {}

// Drawing holds a bare pointer to the state as its reader, so that has to be taken back before the
// state goes.
Display::~Display() { Detach(); }

std::unique_ptr<Display> Display::Offscreen(int width, int height, std::string* problem) {
    std::unique_ptr<Display> display(new Display);
    State& s = *display->m_state;
    if (const char* why = s.memory.Open()) {
        if (problem) *problem = why;
        return nullptr;
    }
    s.painter = std::make_unique<Painter>();
    // Open() has left the context current, so MakeFrame() works without Use(), but it needs the
    // size first.
    s.width = width, s.height = height;
    s.MakeFrame();
    return display;
}

std::unique_ptr<Display> Display::OpenWindow(const std::string& title, int width, int height,
                                             std::string* problem) {
    std::unique_ptr<Display> display(new Display);
    State& s = *display->m_state;
    std::string why = s.OpenWindow(title, width, height);
    // The second try goes through EGL. Where no X server answers, the first problem is the one
    // reported.
    if (!why.empty() && TurnToEgl()) why = s.OpenWindow(title, width, height);
    if (!why.empty()) {
        if (problem) *problem = why;
        return nullptr;
    }
    SDL_GL_SetSwapInterval(1);
    // Has to be known before the first Use(), which makes the frame with this many samples. The
    // context is already current, since SDL makes it so on creation.
    if (IsDrawnByProcessor()) s.samples = 0;
    s.Use();
    s.painter = std::make_unique<Painter>();
    return display;
}

void Display::Attach(Phone& phone) {
    Detach();
    m_state->phone = &phone;
    phone.Do([&] {
        m_state->drawing = &Drawing::instance();
        m_state->drawing->SetReader(m_state.get());
    });
}

void Display::Detach() {
    // What is still kept came from this phone, so it is drawn before the connection ends.
    m_state->DrawLateTargets();
    if (m_state->drawing) m_state->drawing->SetReader(nullptr);
    m_state->drawing = nullptr;
    m_state->phone = nullptr;
}

void Display::Draw() {
    State& s = *m_state;
    if (!s.drawing) return;
    s.phone->Do([&] {
        Draw(s.drawing->MakeList());
        if (const auto next = s.drawing->TakePrefetched()) s.painter->Prepare(*next);
        const auto wanted = s.drawing->TakeScreenshotRequests();
        // Leaves just the work for the phone; Show() below still runs.
        if (wanted.empty()) return;
        const Image picture = TakePicture();
        for (const std::shared_ptr<Screenshot>& shot : wanted) shot->image = picture, shot->over = true;
    });
    Show();
}

void Display::Draw(const DrawList& list) {
    // The list may show textures that the kept ones draw into.
    m_state->DrawLateTargets();
    m_state->Use();
    if (!m_state->limited) m_state->ClearFrame();
    m_state->painter->Draw(list, {m_state->frame, m_state->finished}, m_state->width, m_state->height);
}

void Display::Show() {
    if (!m_state->window) return;
    m_state->painter->ShowScreen({m_state->frame, m_state->finished}, m_state->width, m_state->height);
    SDL_GL_SwapWindow(m_state->window);
}

Image Display::TakePicture() {
    m_state->Use();
    return m_state->painter->ReadScreen({m_state->frame, m_state->finished}, m_state->width, m_state->height);
}

// Asks the window itself, so after a change this is ahead of the frame until the next Use().
int Display::Width() const { return m_state->Size().first; }
int Display::Height() const { return m_state->Size().second; }

void Display::Resize(int width, int height) {
    m_state->Use();
    if (m_state->window) {
        // The frame isn't touched here; the next Use() sees the window's new size and makes
        // another.
        SDL_SetWindowSize(m_state->window, width, height);
    } else if (width != m_state->width || height != m_state->height) {
        m_state->width = width, m_state->height = height;
        m_state->MakeFrame();
    }
}

void* Display::Window() const { return m_state->window; }
const DisplayStatistics& Display::Statistics() const { return m_state->painter->Statistics(); }
int64_t Display::TextureBytes() const { return m_state->painter->TextureBytes(); }

void Display::ReplaceShader(std::string_view file, std::string text) {
    m_state->Use();
    m_state->painter->ReplaceShader(file, std::move(text));
}

void Display::LimitPixels(int pixels) {
    m_state->limited = pixels > 0;
    m_state->painter->LimitPixels(pixels);
}

void Display::Finish() {
    m_state->Use();
    glFinish();
}

}  // namespace engine
