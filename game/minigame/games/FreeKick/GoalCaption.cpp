/*
 * Builds the goal caption once, as a fading band with five letters over it, and then plays and
 * hides the same objects again and again. Create ends in Hide, and both Hide and Leave bring the
 * letters to scale zero, which is where Show needs them, as it sets their place and angle but not
 * their first scale. Show starts Leave beside itself and returns before the caption is gone.
 */
#include "game/minigame/games/FreeKick/GoalCaption.h"

#include "engine/widget/UIPanel.h"
#include "game/core/Util.h"
#include "game/minigame/framework/toolbox/Figures.h"
#include "game/minigame/framework/toolbox/MiniGameToolbox.h"
#include "game/minigame/games/FreeKick/Pictures.h"

namespace game::freekick {
namespace {

constexpr std::string_view LETTERS[] = {"ゴ", "ー", "ー", "ル", "!!"};
constexpr float SPACING = 140.0f, HEIGHT = 200.0f;
constexpr int32_t SIZE = 170;
constexpr Order CAPTION = -16;  // over the commentator

}  // namespace

GoalCaption* GoalCaption::Create(GameObject& ui) {
    using ParamType = CommonLabel::ParamType;
    auto* self = AddPanel(ui, "GOALtxt", CAPTION)->gameObject().AddComponent<GoalCaption>();
    GameObject& root = self->gameObject();
    root.transform().SetLocalPosition({0, HEIGHT});
    self->m_band = AddPicture(root, "goalTxtGradation", "goal_bg", 0);
    self->m_band->SetImageSize({MiniGameToolbox::screenSize().x, 350.0f});
    for (std::string_view letter : LETTERS) {
        CommonLabel* label = AddText(root, "goal", SIZE, 1, {300, 220}, Pivot::CENTER, Color::Rgb(0xFFD93B));
        label->SetParam({{ParamType::FONT_TYPE, CommonLabel::FontType::MPLUS_P_BLACK},
                         {ParamType::EFFECT_STYLE, CommonLabel::Effect::OUTLINE_8},
                         {ParamType::EFFECT_OUT_LINE_COLOR, Color::Rgb(0x2B1740)},
                         {ParamType::EFFECT_DISTANCE, Vec2{7, 7}},
                         {ParamType::TEXT, letter}});
        self->m_letters.push_back(label);
    }
    self->Hide();
    return self;
}

Routine GoalCaption::Show() {
    Sound(SeType::GPIN_SE11);
    m_band->Fade(1.0f, 0.35f, &MyTween::EaseSineOut);
    for (size_t i = 0; i < m_letters.size(); ++i) {
        // Centres the row on the panel: with five letters the places run from -2 to 2, so the
        // first stands at -280 and the last at 280.
        const float place = static_cast<float>(i) - 0.5f * static_cast<float>(m_letters.size() - 1);
        Transform& letter = m_letters[i]->transform();
        letter.SetLocalPosition({place * SPACING, 0});
        letter.SetLocalAngles({0, 0, i % 2 ? -6.0f : 6.0f});
        // Each letter starts 0.07 s after the one before, so the fifth starts at 0.28 s and is
        // full at 0.58 s.
        MyTween::Add(&letter.gameObject(), 0.3f, 0.07f * static_cast<float>(i))
            ->Scale(Scale(1.0f), &MyTween::EaseBackOut);
    }
    // Runs on its own clock: its 1.6 s count from here, so the caption begins to go 0.6 s after
    // this routine has ended.
    StartRoutine(Leave());
    co_await Seconds(1.0f);
}

Routine GoalCaption::Leave() {
    co_await Seconds(1.6f);
    m_band->Fade(0.0f, 0.3f);
    for (const Ref<CommonLabel>& letter : m_letters)
        MyTween::Add(&letter->gameObject(), 0.25f)->Scale({}, &MyTween::EaseBackIn);
}

void GoalCaption::Hide() {
    // Stops a waiting Leave first, as it would otherwise start new tweens on a caption that is
    // shown again soon.
    StopRoutines();
    m_band->ClearMyTween();
    m_band->SetAlpha(0.0f);
    for (const Ref<CommonLabel>& letter : m_letters) {
        letter->ClearMyTween();
        letter->transform().SetLocalScale({});
    }
}

}  // namespace game::freekick
