/*
 * Lays six letters in a row and slams them down one after the other, in time with a fixed table of
 * frames. Create builds the row and leaves it hidden. Show can be run again later, since it ends
 * in the same Hide that cuts it short from outside.
 */
#include "game/minigame/games/Tyorocar/StartTxt.h"

#include "game/core/Util.h"
#include "game/sound/SoundManager.h"

namespace game::tyorocar {
namespace {

struct Letter {
    std::string_view text;
    float frame;  // at which it lands, of 60 a second
    float angle;
};
constexpr Letter LETTERS[] = {{"タ", 9, 7},   {"イ", 19, -5}, {"マ", 29, 4},
                              {"ン", 38, -8}, {"開", 64, 6},  {"始", 80, -5}};
constexpr float WIDTH = 118.0f, FALL_TIME = 0.12f, STANDING = 0.7f;

}  // namespace

StartTxt* StartTxt::Create(GameObject& parent, Pictures& pictures) {
    auto* text = Util::CreateObject<StartTxt>(&parent, "StartTxt");
    text->transform().SetLocalPosition({0, 320});
    for (size_t i = 0; i < text->m_letters.size(); ++i) {
        CommonLabel* letter = pictures.Text(text->gameObject(), "letter", 122, 6.0f, LETTERS[i].text);
        letter->SetParam(CommonLabel::ParamType::COLOR, i < 4 ? Color::Rgb(0xFFD93B) : Color::Rgb(0xFF3B6B));
        letter->transform().SetLocalPosition({WIDTH * (static_cast<float>(i) - 2.5f), 0});
        letter->transform().SetLocalAngles({0, 0, LETTERS[i].angle});
        text->m_letters[i] = letter;
    }
    text->Hide();
    return text;
}

void StartTxt::Hide() {
    // Show has to stop first, or it would go on switching letters on.
    StopRoutines();
    for (const Ref<CommonLabel>& letter : m_letters) {
        Util::ClearMyTween(&letter->gameObject());
        letter->gameObject().SetActive(false);
    }
}

Routine StartTxt::Show() {
    float frame = 0.0f;
    for (size_t i = 0; i < m_letters.size(); ++i) {
        // The frames tell when a letter lands, so the first wait is shortened by the fall: 9 / 60
        // - 0.12 = 0.03 seconds. The later waits are plain differences, such as 10 / 60 for the
        // second, because each fall takes equally long.
        co_await Seconds((LETTERS[i].frame - frame) / 60.0f - (i == 0 ? FALL_TIME : 0.0f));
        frame = LETTERS[i].frame;
        GameObject* letter = &m_letters[i]->gameObject();
        letter->SetActive(true);
        letter->transform().SetLocalScale(Scale(3.5f));
        MyTween::Add(letter, FALL_TIME)->Scale(Scale(1.0f), &MyTween::EaseQuadIn);
        Sound(SeType::DEATHP_KICK, 1.2f, FALL_TIME);
    }
    co_await Seconds(FALL_TIME + STANDING);
    for (const Ref<CommonLabel>& letter : m_letters)
        MyTween::Add(&letter->gameObject(), 0.2f)->Scale({}, &MyTween::EaseBackIn);
    co_await Seconds(0.2f);
    Hide();
}

}  // namespace game::tyorocar
