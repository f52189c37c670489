/*
 * Edits a line of UTF-8 text from the keys and committed text of each step while the field is
 * selected. The touch system's selection arrives through the listener and starts or stops the
 * keyboard; after that each step inserts text, then handles keys, then saves and reports a changed
 * value. The cursor counts UTF-16 units, so it is converted through a prefix of the value before
 * bytes are cut. Show() brings label and caret in line with the value, the cursor and the text
 * still being composed.
 */
#include "engine/widget/TextField.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Changes.h"
#include "engine/base/Text.h"
#include "engine/draw/Camera.h"
#include "engine/store/Preferences.h"

namespace engine {

void TextField::OnCreated() {
    TouchListener* listener = TouchListener::Get(gameObject());
    listener->onSelect += Bind(this, [this](GameObject*, bool selected) { Select(selected); });
    // The saved value is read only here; a key given later is written to but not loaded.
    if (!savedAs.empty()) SetValue(Preferences::instance().Get(savedAs));
}

void TextField::SetLabel(TextWidget* label) {
    m_label = label;
    label->SetMarkUp(false);  // typed brackets are brackets
    Show();
}

void TextField::SetValue(std::string value) {
    // A value set from code is cut to the limit, but passes neither Accepts() nor onChange.
    m_value = characterLimit > 0 ? Utf16Prefix(value, characterLimit) : std::move(value);
    m_cursor = Utf16Length(m_value);
    if (!savedAs.empty()) Preferences::instance().Set(savedAs, m_value);
    Show();
}

void TextField::SetDefaultText(std::string text) {
    m_defaultText = std::move(text);
    Show();
}

void TextField::Select(bool selected) {
    // A repeated call ends here, so OnDisabled() can deselect through the touch system and then
    // call this again without a second onSelect.
    if (!Changes(m_selected, selected)) return;
    m_composing.clear();
    m_cursor = Utf16Length(m_value);
    m_blink = 0.0f;
    if (m_label) {
        // Taken at each selection, so a colour given to the label in between comes back
        // afterwards.
        if (selected) m_idleColor = m_label->GetColor();
        m_label->SetColor(selected ? activeColor : m_idleColor);
    }
    KeyboardDriver& keyboard = Keyboard::instance().Driver();
    if (selected) {
        Rect place;
        EventCamera* receiver = EventCamera::First();
        if (m_label && receiver && receiver->GetCamera()) {
            Vec3 from = receiver->GetCamera()->WorldToScreen(
                m_label->transform().ToWorld(m_label->CornerOf(Pivot::BOTTOM_LEFT)));
            Vec3 to = receiver->GetCamera()->WorldToScreen(
                m_label->transform().ToWorld(m_label->CornerOf(Pivot::TOP_RIGHT)));
            place = {from.x, from.y, to.x - from.x, to.y - from.y};
        }
        keyboard.StartTyping(place);
    } else {
        keyboard.StopTyping();
    }
    Show();
    onSelect(selected);
}

// Hidden, it gives the selection up, so that the next tap on it selects it again.
void TextField::OnDisabled() {
    if (m_selected && !gameObject().IsLeaving()) TouchSystem::instance().Select(nullptr);
    Select(false);
}

void TextField::Submit() {
    // A handler of onSubmit may destroy this field or select another one, so both are checked
    // before the selection is given up.
    Ref<TextField> self(this);
    onSubmit();
    if (self && TouchSystem::instance().Selected() == &gameObject()) TouchSystem::instance().Select(nullptr);
}

void TextField::OnFrame() {
    // Without the check on the step, a field reached by TAB could read the same TAB again and pass
    // the selection on at once.
    if (!m_selected || m_cameByTab == Time::StepCount()) return;
    const TextInput& typed = TypedText();
    // The last step's composing text counts too: a BACKSPACE that removes its only letter arrives
    // with nothing left composing, and must not also delete from the value.
    bool composes = !typed.composing.empty() || !m_composing.empty();
    std::string before = m_value;
    if (!typed.committed.empty()) Insert(typed.committed);
    if (typed.composing != m_composing) {
        m_composing = typed.composing;
        Show();
    }
    // While the input method composes, keys belong to it.
    if (!composes || !typed.committed.empty()) {
        Ref<TextField> self(this);
        for (int key : typed.keys) {
            // A key can destroy the field or end its selection; the remaining keys are then not
            // for it.
            Press(static_cast<TextKey>(key));
            if (!self || !m_selected) return;
        }
    }
    // Compared with the value before the step, so moving the cursor reports nothing and several
    // keys report once.
    if (m_value != before) {
        if (!savedAs.empty()) Preferences::instance().Set(savedAs, m_value);
        m_blink = 0.0f;
        onChange();
    }
    m_blink = std::fmod(m_blink + Time::STEP, 1.0f);
    if (m_caret) m_caret->SetEnabled(m_blink < 0.5f);
}

bool TextField::Accepts(char32_t c, std::string_view before) const {
    bool digit = c >= U'0' && c <= U'9';
    // This comes before the validation, so a number pad refuses a minus sign even where INTEGER
    // would take it.
    if (keyboardType == KeyboardType::NUMBER_PAD && !digit) return false;  // a phone's pad has nothing else
    bool letter = (c >= U'a' && c <= U'z') || (c >= U'A' && c <= U'Z');
    switch (validation) {
        case Validation::NONE: return c != U'\r' && (c != U'\n' || returnKey == ReturnKey::NEW_LINE);
        case Validation::INTEGER: return digit || (c == U'-' && before.empty());
        case Validation::FLOAT:
            return digit || (c == U'-' && before.empty()) ||
                   (c == U'.' && before.find('.') == std::string_view::npos);
        case Validation::ALPHANUMERIC:
        case Validation::USERNAME: return digit || letter;
        case Validation::NAME: return letter || c == U' ' || c == U'\'' || c > 0x7F;
        case Validation::FILENAME:
            return std::u32string_view(U"/\\:*?\"<>|\n\r").find(c) == std::u32string_view::npos;
    }
    return true;
}

void TextField::Insert(std::string_view text) {
    // Only the head grows, one character at a time, and each is judged by what stands before it.
    // With a limit of 5, "abcd" and the cursor at 2, typing "xy" gives "abxcd": x makes 3 + 2
    // units, y would make 4 + 2. Refused characters are skipped, while the limit ends the loop.
    std::string head = Utf16Prefix(m_value, m_cursor), tail = m_value.substr(head.size());
    for (std::size_t at = 0; at < text.size();) {
        char32_t character = DecodeUtf8(text, at);
        if (keyboardType == KeyboardType::NUMBER_PAD && character >= U'０' && character <= U'９')
            character -= U'０' - U'0';  // as a Japanese input method writes them
        std::string longer = head;
        AppendUtf8(longer, character);
        if (!Accepts(character, head)) continue;
        if (characterLimit > 0 && Utf16Length(longer) + Utf16Length(tail) > characterLimit) break;
        head = std::move(longer);
    }
    m_cursor = Utf16Length(head);
    m_value = head + tail;
    Show();
}

void TextField::Press(TextKey key) {
    int length = Utf16Length(m_value);
    auto previous = [&] {  // a pair of units counts as one character
        // Takes off the continuation bytes, then the leading one. After "a" and a character of
        // four bytes the cursor goes from 3 to 1; at the start it stays 0, so BACKSPACE cuts
        // nothing.
        std::string head = Utf16Prefix(m_value, m_cursor);
        while (!head.empty() && (static_cast<uint8_t>(head.back()) & 0xC0) == 0x80) head.pop_back();
        if (!head.empty()) head.pop_back();
        return Utf16Length(head);
    };
    auto next = [&] {
        std::string_view rest = std::string_view(m_value).substr(Utf16Prefix(m_value, m_cursor).size());
        std::size_t at = 0;
        return rest.empty() ? m_cursor : m_cursor + (DecodeUtf8(rest, at) > 0xFFFF ? 2 : 1);
    };
    auto cut = [&](int from, int to) {
        m_value = Utf16Prefix(m_value, from) + Utf16Substring(m_value, to);
        m_cursor = from;
    };
    switch (key) {
        case TextKey::BACKSPACE: cut(previous(), m_cursor); break;
        case TextKey::DELETE_: cut(m_cursor, next()); break;
        case TextKey::LEFT: m_cursor = previous(); break;
        case TextKey::RIGHT: m_cursor = next(); break;
        case TextKey::HOME: m_cursor = 0; break;
        case TextKey::END: m_cursor = length; break;
        case TextKey::ENTER:
            if (returnKey == ReturnKey::NEW_LINE) {
                Insert("\n");
            } else {
                Submit();
            }
            // Leaves before the lines below, as Submit() may have destroyed the field; Insert()
            // has already called Show().
            return;
        case TextKey::ESCAPE: TouchSystem::instance().Select(nullptr); return;
        case TextKey::TAB: GoOn(); return;
        case TextKey::BACK: return;
    }
    m_blink = 0.0f;
    Show();
}

// To the next field of the same form, from the last one to the first.
void TextField::GoOn() {
    const GameObject* form = gameObject().Parent();
    if (!form) return;
    const std::vector<TextField*> fields = form->GetComponentsBelow<TextField>();
    const auto self = std::find(fields.begin(), fields.end(), this);
    TextField* next = self == fields.end() || self + 1 == fields.end() ? fields.front() : self[1];
    next->m_cameByTab = Time::StepCount();
    TouchSystem::instance().Select(&next->gameObject());
}

void TextField::Show() {
    if (!m_label) return;
    // The composing text stands at the cursor but isn't part of the value: "abcd" with the cursor
    // at 2 and "x" composing shows "abxcd".
    std::string head = Utf16Prefix(m_value, m_cursor),
                shown = head + m_composing + m_value.substr(head.size());
    if (inputType == InputType::PASSWORD) {
        std::string dots;
        // One star for each UTF-16 unit, not each character, so that the caret's place, counted in
        // units, still fits the stars.
        for (int i = 0; i < Utf16Length(shown); ++i) dots += "*";
        shown = dots;
    }
    m_label->SetText(shown.empty() && !m_selected ? m_defaultText : shown);
    if (m_selected && !m_caret) {
        // Made at the first selection and afterwards only shown or hidden. As a child of the label
        // it can take the label's local places.
        m_caret = GameObject::Create("Caret", &m_label->gameObject())->AddComponent<ColorWidget>();
        m_caret->gameObject().SetLayer(m_label->gameObject().Layer());
    }
    if (!m_caret) return;
    m_caret->gameObject().SetActive(m_selected);
    m_caret->SetSize(3, m_label->FontSize());
    m_caret->SetColor(caretColor);
    m_caret->SetDepth(m_label->Depth() + 1);
    // Behind the composing text, and raised by 0.36 of the font size: 18 units at size 50.
    Vec2 place = m_label->PlaceOf(m_cursor + Utf16Length(m_composing));
    m_caret->transform().SetLocalPosition(
        {place.x, place.y + static_cast<float>(m_label->FontSize()) * 0.36f, 0.0f});
}

}  // namespace engine
