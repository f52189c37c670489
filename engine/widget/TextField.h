// A field that takes typed text while it is selected, and shows it in a text widget of its own or another
// object.
#pragma once
#include <string>

#include "engine/widget/TextWidget.h"
#include "engine/widget/TouchEvents.h"

namespace engine {

// Where the device types: a screen keyboard, or the system's input method on a computer.
class KeyboardDriver {
public:
    virtual ~KeyboardDriver() = default;
    virtual bool HasScreenKeyboard() const { return false; }
    virtual void StartTyping(Rect screenPixels) {
    }  // where the text stands, so that suggestions open beside it
    virtual void StopTyping() {}
    // The screen keyboard has a text of its own.
    virtual void Open(const std::string& text, int limit) {}
    virtual bool IsVisible() const { return false; }
    virtual std::string Text() const { return {}; }
};

class Keyboard : public Singleton<Keyboard> {
public:
    void SetDriver(std::shared_ptr<KeyboardDriver> driver) { m_driver = std::move(driver); }
    KeyboardDriver& Driver() { return *m_driver; }

private:
    std::shared_ptr<KeyboardDriver> m_driver = std::make_shared<KeyboardDriver>();
};

class TextField : public Component {
public:
    enum class InputType { STANDARD, AUTO_CORRECT, PASSWORD };
    enum class KeyboardType { DEFAULT_, ASCII, NUMBERS, URL, NUMBER_PAD, PHONE_PAD, NAME_PHONE_PAD, EMAIL };
    enum class Validation { NONE, INTEGER, FLOAT, ALPHANUMERIC, USERNAME, NAME, FILENAME = 6 };
    enum class ReturnKey { DEFAULT_, SUBMIT, NEW_LINE };

    void SetLabel(TextWidget* label);
    const std::string& Value() const { return m_value; }
    void SetValue(std::string value);
    const std::string& DefaultText() const { return m_defaultText; }
    void SetDefaultText(std::string text);  // shown while the field is empty
    void Select(bool selected);
    void Submit();

    int characterLimit = 0;  // UTF-16 units; 0: none. What the input method still composes doesn't count
    InputType inputType = InputType::STANDARD;
    KeyboardType keyboardType = KeyboardType::DEFAULT_;
    Validation validation = Validation::NONE;
    ReturnKey returnKey = ReturnKey::DEFAULT_;
    Color activeColor{0.0f, 0.0f, 0.0f, 1.0f};
    Color caretColor{0.0f, 0.0f, 0.0f, 1.0f};
    std::string savedAs;  // the value's key in the phone's preferences; empty: not kept

    Action<> onSubmit;
    Action<> onChange;
    Action<bool> onSelect;

protected:
    void OnCreated() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    void Insert(std::string_view text);
    void Press(TextKey key);
    void GoOn();
    void Show();
    bool Accepts(char32_t character, std::string_view before) const;

    Ref<TextWidget> m_label;
    Ref<ColorWidget> m_caret;
    std::string m_value, m_defaultText, m_composing;
    int m_cursor = 0;  // UTF-16 units
    bool m_selected = false;
    int64_t m_cameByTab = -1;  // in this step, whose keys were for the field before it
    float m_blink = 0.0f;
    Color m_idleColor;
};

}  // namespace engine
