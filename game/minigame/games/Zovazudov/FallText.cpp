/*
 * Writes a text as a column of signs that light up one after another and fade away. `Set` queues
 * an entry with a negative age for each code point; `OnFrame` ages the entries, gives each a label
 * once its age reaches zero, recolours it and drops it when the label is gone. `Set` appends, so
 * earlier signs keep running until they fade or `Clear` removes them.
 */
#include "game/minigame/games/Zovazudov/FallText.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "engine/kernel/Time.h"

namespace game::zovazudov {
namespace {

constexpr float DISP_INTERVAL = 0.15f, COLOR_RATIO_PER_SEC = 4.0f, ALPHA_DOWN_PER_SEC = 0.75f;
constexpr Color FRESH{0.55f, 1.0f, 0.55f}, SETTLED{0.15f, 0.85f, 0.4f};

}  // namespace

void FallText::Set(std::string_view text, Vec3 startPos, float delay) {
    for (char32_t sign : ToUtf32(text)) {
        // Age starts at minus the wait: with a delay of 0 the first three signs start at 0, 0.15
        // and 0.3 seconds, 54 units apart.
        m_words.push_back({ToUtf8({&sign, 1}), startPos, -delay, {}});
        startPos.y -= SIZE;
        delay += DISP_INTERVAL;
    }
}

void FallText::Clear() {
    for (const Word& word : m_words)
        if (word.label) word.label->gameObject().Destroy();
    m_words.clear();
}

Order FallText::SetDepth(Order depth) {
    m_depth = depth;
    for (const Word& word : m_words)
        if (word.label) word.label->SetDepth(depth);
    return depth + 1;
}

void FallText::Show(Word& word) {
    using ParamType = CommonLabel::ParamType;
    word.label = CommonLabel::CreateObject(&gameObject());
    word.label->SetParam({{ParamType::SIZE, static_cast<int32_t>(SIZE)},
                          {ParamType::WIDTH, static_cast<int32_t>(SIZE) + 10},
                          {ParamType::HEIGHT, static_cast<int32_t>(SIZE) + 10},
                          {ParamType::FONT_TYPE, CommonLabel::FontType::MPLUS_P_BLACK},
                          {ParamType::TEXT, word.sign}});
    word.label->transform().SetLocalPosition(word.pos);
    if (word.sign == "ー") word.label->transform().SetLocalAngles({0, 0, 90});  // as in any column
    word.label->SetDepth(m_depth);
}

void FallText::OnFrame() {
    for (Word& word : m_words) {
        word.age += Time::Delta();
        if (word.age < 0.0f) continue;
        if (!word.label) Show(word);
        const float turned = word.age * COLOR_RATIO_PER_SEC;
        Color color = Lerp(FRESH, SETTLED, std::min(turned, 1.0f));
        // Fading waits for the colour to settle at 0.25 seconds; alpha then reaches 0 after
        // another 1.33.
        color.a = 1.0f - std::max(word.age - 1.0f / COLOR_RATIO_PER_SEC, 0.0f) * ALPHA_DOWN_PER_SEC;
        word.label->SetParam(CommonLabel::ParamType::COLOR, color);
        if (color.a <= 0.0f) word.label->gameObject().Destroy();
    }
    // Erased after the loop, since erasing inside it would invalidate its iterator.
    std::erase_if(m_words, [](const Word& word) {
        return word.age >= 0.0f && (!word.label || word.label->gameObject().IsDestroyed());
    });
}

}  // namespace game::zovazudov
