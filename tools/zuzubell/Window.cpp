/*
 * Shows a phone in a desktop window and turns SDL's events into its touches, keys, text, size and
 * sleep. The constructor opens the display, and Attach ties the phone, the display and the drivers
 * together; it must come before Run, which uses phone and device unchecked. Each turn of Run
 * empties the event queue through TakeEvents, then lets the phone catch up and draws if it did.
 * Mouse events pass through MoveMouse, which makes one or two fingers of them. All of this shares
 * one State.
 */
#include "tools/zuzubell/Window.h"

#include <SDL.h>
#include <dlfcn.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <stdexcept>
#include <utility>

#include "engine/base/Text.h"
#include "engine/device/DesktopDevice.h"
#include "engine/draw/Display.h"
#include "engine/kernel/Phone.h"
#include "engine/widget/TextField.h"

using namespace engine;

namespace zuzubell {
namespace {

// The system's input method writes Japanese; suggestions open beside the field.
class DesktopKeyboard : public KeyboardDriver {
public:
    explicit DesktopKeyboard(const Display& display) : m_display(display) {}
    void StartTyping(Rect place) override {
        // SDL counts from the top and wants the upper edge, while the place counts from the
        // bottom. In a window 960 high, a field at y 100 with height 40 has its upper edge at 960
        // - 140 = 820.
        SDL_Rect rect{static_cast<int>(place.x),
                      m_display.Height() - static_cast<int>(place.y + place.height),
                      static_cast<int>(place.width), static_cast<int>(place.height)};
        SDL_SetTextInputRect(&rect);
        SDL_StartTextInput();
    }
    void StopTyping() override { SDL_StopTextInput(); }

private:
    // Only a reference: the display has to outlive this driver.
    const Display& m_display;
};

struct KeyRow {
    SDL_Keycode code;
    TextKey key;
};
constexpr KeyRow KEYS[] = {
    {SDLK_BACKSPACE, TextKey::BACKSPACE}, {SDLK_DELETE, TextKey::DELETE_}, {SDLK_LEFT, TextKey::LEFT},
    {SDLK_RIGHT, TextKey::RIGHT},         {SDLK_HOME, TextKey::HOME},      {SDLK_END, TextKey::END},
    {SDLK_RETURN, TextKey::ENTER},        {SDLK_KP_ENTER, TextKey::ENTER}, {SDLK_ESCAPE, TextKey::ESCAPE},
    {SDLK_AC_BACK, TextKey::BACK},        {SDLK_TAB, TextKey::TAB},
};

void Paste(Phone& phone) {
    constexpr int LONGEST = 1000;  // more than any field takes
    // SDL hands over the clipboard's text as a copy that must go back through SDL_free.
    const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
    if (text) phone.Type(Utf16Prefix(text.get(), LONGEST));
}

}  // namespace

// The phone belongs to the caller and is null until Attach. The device refers to the display and
// is declared after it, so this hold on it is released first.
struct Window::State {
    std::unique_ptr<Display> display;
    std::shared_ptr<DesktopDevice> device;
    Phone* phone = nullptr;
    bool open = true;
    bool asleep = false;
    Vec2 mouse;
    bool isPressed = false;
    bool isPinching = false;
    float spread = 0.0f;  // between its two fingers, in pixels
};

Window::Window(const std::string& title, int width, int height, bool fit)
    : m_state(std::make_unique<State>()) {
    constexpr int TITLE_BAR = 40;
    SDL_Rect room;
    // SDL knows the screen's bounds only once video is started. If either call fails, the wished
    // size stays.
    if (fit && SDL_InitSubSystem(SDL_INIT_VIDEO) == 0 && SDL_GetDisplayUsableBounds(0, &room) == 0) {
        // Only the height decides, and both sides shrink alike. With 760 usable pixels, 540x960
        // gets (760 - 40) / 960 = 0.75 and becomes 405x720. The limit of 1 keeps a small window
        // from growing.
        const float part =
            std::min(1.0f, static_cast<float>(room.h - TITLE_BAR) / static_cast<float>(height));
        width = static_cast<int>(static_cast<float>(width) * part);
        height = static_cast<int>(static_cast<float>(height) * part);
    }
    // Who plays in two windows at once taps in either without waking it first.
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    // At the first error X would end the program, while there may be another way to open the window.
    if (void* library = dlopen("libX11.so.6", RTLD_LAZY)) {
        using Handler = int (*)(void* display, void* error);
        // Looked up at run time, so a system without this library just goes on. It has to happen
        // before the window is opened below.
        if (auto set = reinterpret_cast<Handler (*)(Handler)>(dlsym(library, "XSetErrorHandler")))
            set([](void*, void*) { return 0; });
    }
    std::string problem;
    m_state->display = Display::OpenWindow(title, width, height, &problem);
    if (!m_state->display) throw std::runtime_error("there is no screen to play on: " + problem);
    // SDL 2 starts with text input on where there is no screen keyboard. It stays off until a
    // field calls StartTyping.
    SDL_StopTextInput();
}

Window::~Window() {
    if (m_state->phone) m_state->display->Detach();
}

void Window::Attach(Phone& phone) {
    State& state = *m_state;
    state.phone = &phone;
    state.display->Attach(phone);
    // The window may have come out smaller than the phone's options say, so the phone is told the
    // real size.
    phone.Resize({.width = state.display->Width(), .height = state.display->Height()});
    // The device ends the game through this flag, which Run sees at its next TakeEvents. The
    // callback refers to State and so is valid only while the Window lives.
    state.device = std::make_shared<DesktopDevice>(*state.display, [&state] { state.open = false; });
    phone.Do([&] {
        Device::instance().SetDriver(state.device);
        Keyboard::instance().SetDriver(std::make_shared<DesktopKeyboard>(*state.display));
    });
}

void Window::Run() {
    State& state = *m_state;
    while (TakeEvents()) {
        if (std::string what = state.device->TakeNotOpened(); !what.empty())
            state.phone->Post([what = std::move(what)] { Device::instance().onNotOpened(what); });
        if (state.asleep) {
            // Events are still taken while asleep, so a restored window is noticed after about 50
            // ms at most.
            SDL_Delay(50);
        } else if (state.phone->CatchUp() > 0) {
            state.display->Draw();
        } else {
            // Nothing was due, so the last frame stays and the loop gives up the processor for a
            // moment.
            SDL_Delay(1);
        }
    }
}

// The mouse is a finger. With Ctrl held while it goes down it is two, or from the first turn of the wheel on,
// which changes their distance.
void Window::MoveMouse(TouchPhase phase, Vec2 at) {
    // Kept for the wheel, whose turns move the fingers around the last known place.
    m_state->mouse = at;
    if (phase == TouchPhase::BEGAN) {  // as on a phone, however wide the window is
        const auto width = static_cast<float>(m_state->display->Width());
        const auto height = static_cast<float>(m_state->display->Height());
        // The width counts as at most 9/16 of the height. At 540x960 that is 540, and 540 * 0.55 =
        // 297 pixels; a window of 1920x960 gets the same. It is set at each press, even without
        // Ctrl, because the wheel may add the second finger later.
        m_state->spread = std::min(width, height * 0.5625f) * 0.55f;
    }
    const Vec2 apart{m_state->isPinching ? m_state->spread * 0.5f : 0.0f, 0.0f};
    // The negative numbers can't meet those of real fingers, which TakeEvents cuts to 0 to 65535.
    m_state->phone->Finger(-1, phase, at - apart);
    if (m_state->isPinching) m_state->phone->Finger(-2, phase, at + apart);
    // Cleared only after both fingers have been lifted above; earlier, the second would stay down.
    if (phase == TouchPhase::ENDED) m_state->isPinching = false;
}

bool Window::TakeEvents() {
    State& state = *m_state;
    Phone& phone = *state.phone;
    auto at = [&](float x, float y) { return Vec2{x, static_cast<float>(state.display->Height()) - y}; };
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        switch (event.type) {
            case SDL_QUIT: state.open = false; break;
            case SDL_MOUSEBUTTONDOWN:
            case SDL_MOUSEBUTTONUP:
                // SDL also reports touches as a mouse. Those are dropped, since the same touch
                // arrives as a finger event.
                if (event.button.which == SDL_TOUCH_MOUSEID || event.button.button != SDL_BUTTON_LEFT) break;
                state.isPressed = event.type == SDL_MOUSEBUTTONDOWN;
                // Ctrl is read only at the press and before MoveMouse, so letting go of it midway
                // doesn't lose the second finger.
                if (state.isPressed) state.isPinching = (SDL_GetModState() & KMOD_CTRL) != 0;
                MoveMouse(event.type == SDL_MOUSEBUTTONDOWN ? TouchPhase::BEGAN : TouchPhase::ENDED,
                          at(static_cast<float>(event.button.x), static_cast<float>(event.button.y)));
                break;
            case SDL_MOUSEMOTION:
                if (event.motion.which == SDL_TOUCH_MOUSEID) break;
                MoveMouse(TouchPhase::MOVED,
                          at(static_cast<float>(event.motion.x), static_cast<float>(event.motion.y)));
                break;
            case SDL_MOUSEWHEEL:
                if (!state.isPressed) {
                    phone.Wheel(event.wheel.preciseY);
                    break;
                }
                // The second finger has to begin before it can move. The exchange gives the old
                // value, so this happens only at the first turn; the first finger moves aside in
                // the MoveMouse below.
                if (!std::exchange(state.isPinching, true))
                    phone.Finger(-2, TouchPhase::BEGAN, state.mouse + Vec2{state.spread * 0.5f, 0.0f});
                // Each notch changes the distance by 16 pixels: one turns 297 into 313, while 20
                // the other way would give -23 and stop at 40.
                state.spread =
                    std::clamp(state.spread + static_cast<float>(event.wheel.y) * 16.0f, 40.0f, 700.0f);
                MoveMouse(TouchPhase::MOVED, state.mouse);
                break;
            case SDL_FINGERDOWN:
            case SDL_FINGERUP:
            case SDL_FINGERMOTION:
                // SDL gives a finger's place as a fraction of the window, hence the factors.
                phone.Finger(static_cast<int>(event.tfinger.fingerId & 0xFFFF),
                             event.type == SDL_FINGERDOWN ? TouchPhase::BEGAN
                             : event.type == SDL_FINGERUP ? TouchPhase::ENDED
                                                          : TouchPhase::MOVED,
                             at(event.tfinger.x * static_cast<float>(state.display->Width()),
                                event.tfinger.y * static_cast<float>(state.display->Height())));
                break;
            case SDL_TEXTINPUT: phone.Type(event.text.text); break;
            case SDL_TEXTEDITING: phone.Compose(event.edit.text, event.edit.start); break;
            case SDL_KEYDOWN:
                // V has no row in KEYS, so the loop below adds nothing to a paste.
                if (event.key.keysym.sym == SDLK_v && (event.key.keysym.mod & KMOD_CTRL) != 0) Paste(phone);
                // The comparison relies on the order of TextKey: keys that may repeat must stand
                // before ENTER.
                for (const KeyRow& row : KEYS)  // held down, only those repeat that change the text
                    if (row.code == event.key.keysym.sym && (!event.key.repeat || row.key < TextKey::ENTER))
                        phone.Press(row.key);
                break;
            case SDL_WINDOWEVENT:
                if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED)
                    phone.Resize({.width = state.display->Width(), .height = state.display->Height()});
                // The flag pairs each Pause with one Resume, even if SDL reports the same change
                // twice. The Step is needed because Run doesn't call CatchUp while asleep.
                if (event.window.event == SDL_WINDOWEVENT_MINIMIZED && !state.asleep) {
                    phone.Pause();
                    phone.Step();  // the game hears of it before it sleeps
                    state.asleep = true;
                }
                if (event.window.event == SDL_WINDOWEVENT_RESTORED && state.asleep) {
                    phone.Resume();
                    state.asleep = false;
                }
                break;
            default: break;
        }
    }
    // Closing doesn't cut the queue short: events that came after it are still handled.
    return state.open;
}

}  // namespace zuzubell
