/*
 * Builds the commentator's booth and balloon and runs what he says. An ordinary line goes through
 * Show, which sets the look, lets TalkBalloon type the text, and then freezes his gesture. Cry
 * leaves the text label empty and sets up one label per letter, shaken by an endless routine until
 * Cry stops it. Separate handles hold the shot call, the trembling and the closing, and a new line
 * stops those that would disturb it. Callers choose his gesture with ChangeZadedState before the
 * line that goes with it.
 */
#include "game/minigame/games/FreeKick/Commentator.h"

#include "engine/base/Text.h"
#include "engine/draw/SortingGroup.h"
#include "engine/figure/Animator.h"
#include "engine/figure/ObjectTemplate.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Assets.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/minigame/framework/toolbox/Figures.h"
#include "game/minigame/framework/toolbox/MiniGameToolbox.h"
#include "game/minigame/games/FreeKick/Pictures.h"

namespace game::freekick {
namespace {

// Behind everything that the template shows
constexpr Order BOOTH = -20, BEAR = -19, DESK = -18, BALLOON = -17;
constexpr Vec3 TXT_OFFSET{-162, 119}, FUKIDASHI_OFFSET{355, -90};
constexpr Vec2 FUKIDASHI_SIZE{410, 230};
constexpr float LINE_WIDTH = 330.0f;
constexpr float BOOTH_Y = -120.0f, SHOWN = 170.0f, HIDDEN = -400.0f;  // from the left edge
constexpr float BEAR_SCALE = 0.62f;
constexpr Vec3 BEAR_POS{0, -235};
// Indexed by ZadedState, so both must keep the same order.
constexpr std::string_view REQUESTS[] = {"def", "talk1", "talk2", "talk3", "talk4"};

Vec3 BoothPos(bool inView) {
    return MiniGameToolbox::screenPos(MiniGameToolbox::ScrPos::Left) + Vec3(inView ? SHOWN : HIDDEN, BOOTH_Y);
}

}  // namespace

Commentator* Commentator::Create(GameObject& ui) {
    auto* self = Util::CreateObject<Commentator>(&ui, "Commentator");
    GameObject& root = self->gameObject();
    self->m_booth = Util::CreateGameObject(&root, "Zaded");
    GameObject& back = AddPanel(*self->m_booth, "Back", BOOTH)->gameObject();
    AddPicture(back, "bg", "commentator_bg", 0, {}, Pivot::TOP);
    // Without the prefab an empty object takes its place, and the components are added to it
    // below, so m_zaded is set in either case.
    auto look = Assets::LoadResPrefab("FreeKick/Prefabs/", "prefab_casterbeami", "caster_zaded");
    GameObject* bear =
        look ? look->Instantiate(self->m_booth.get()) : Util::CreateGameObject(self->m_booth.get(), "");
    bear->SetName("zadedAnim");
    bear->transform().SetLocalPosition(BEAR_POS);
    bear->transform().SetLocalScale(Scale(BEAR_SCALE));
    bear->GetOrAddComponent<SortingGroup>()->SetSortingOrder(BEAR);
    self->m_zaded = bear->GetOrAddComponent<Animator>();
    GameObject& desk = AddPanel(*self->m_booth, "Front", DESK)->gameObject();
    AddPicture(desk, "frame_front", "commentator_frame", 1, {0, 15}, Pivot::TOP);
    AddPicture(desk, "table", "commentator_table", 2, {0, -290}, Pivot::TOP);

    GameObject& front = AddPanel(root, "PanelZadedFront", BALLOON)->gameObject();
    self->m_balloon = Util::CreateGameObject(&front, "FukidashiZaded");
    // It hangs in a panel of its own at the place of the booth in view, so it doesn't slide along
    // with the booth.
    self->m_balloon->transform().SetLocalPosition(BoothPos(true) + FUKIDASHI_OFFSET);
    // Two levels, because two things move the balloon: the shaking in TxtVibrationAnim sets
    // position and angle here, the tween sets the scale of the child. The text hangs beside them
    // and isn't stretched.
    self->m_breath = Util::CreateGameObject(self->m_balloon.get(), "Fukidashi");
    GameObject* breath = Util::CreateGameObject(self->m_breath.get(), "breath");
    // Starts wide and swings to tall: width goes from 1.03 to 1 while height goes from 1 to 1.03,
    // then back.
    breath->transform().SetLocalScale({1.03f, 1, 1});
    MyTween::Add(breath, 0.18f, 0.0f, MyTween::Loop::PING_PONG_LOOP)
        ->Scale({1, 1.03f, 1}, &MyTween::EaseSineInOut);
    CommonSprite* plate = AddPicture(*breath, "fukidashi", "fukidashi", 0, {}, Pivot::BOTTOM);
    plate->SetSpriteType(UIBasicSprite::Type::SLICED);
    plate->SetImageSize(FUKIDASHI_SIZE);
    AddPicture(*breath, "arrow", "fukidashi_arrow", 1, {-80, 30.5f}, Pivot::TOP);
    self->m_text = AddText(*self->m_balloon, "text", TXT_SIZE, 2, FUKIDASHI_SIZE, Pivot::LEFT, {0, 0, 0});
    self->m_text->textLabel->SetMarkUp(false);  // a name shows its brackets

    self->m_talk = self->m_balloon->AddComponent<TalkBalloon>();
    self->m_talk->Init(*self->m_balloon, *self->m_text,
                       {.textSize = TXT_SIZE, .lineDown = 19, .voiceEvery = 0.04f});
    return self;
}

void Commentator::Reset(bool inView) {
    for (RoutineHandle* one : {&m_shot, &m_trembling, &m_closing}) one->Stop();
    ClearLetters();
    m_talk->Reset();
    // A slide still under way would otherwise pull the booth off the position set next.
    Util::ClearMyTween(m_booth.get());
    m_booth->transform().SetLocalPosition(BoothPos(inView));
    ChangeZadedState(ZadedState::DEF);
}

void Commentator::Slide(bool in, float time, float delay, MyTween::Easing easing) {
    MyTween::Add(m_booth.get(), time, delay)->Move(BoothPos(in), std::move(easing));
}

void Commentator::ChangeZadedState(ZadedState nextState) {
    // HoldStill leaves the animator at speed 0, where a new gesture wouldn't play.
    m_zaded->SetSpeed(1.0f);
    m_zaded->SetBool(REQUESTS[static_cast<size_t>(nextState)]);
}

// ---------------------------------------------------------------------------------------------------------
// What he says

Routine Commentator::ShowFukidashi(std::string txt, float waitTime, MyTween::Easing easing) {
    co_await Show(std::move(txt), waitTime, std::move(easing), TXT_SIZE);
}

Routine Commentator::Show(std::string txt, float waitTime, MyTween::Easing easing, int32_t size) {
    // m_shot is left alone here, because the shot call itself runs through this routine and would
    // stop itself. Who wants to cut the call short uses StopShot first.
    m_trembling.Stop();
    m_closing.Stop();
    ClearLetters();
    m_zaded->SetSpeed(1.0f);
    m_talk->look.textSize = size;
    // How many letters fit on a line: 330 / 30 = 11 at the normal size, about 7.3 at the big one.
    m_talk->look.lineChars = LINE_WIDTH / static_cast<float>(size);
    m_talk->look.openTime = 0.3f;
    m_talk->look.openEase = easing ? std::move(easing) : &MyTween::EaseSineOut;
    // Every line begins with a sound, also where the balloon is still open.
    if (m_balloon->transform().LocalScale() == Vec3(1, 1, 1))
        Sound(SeType::COMMON_TALK, m_talk->look.popVolume);
    co_await m_talk->Say(std::move(txt), 0.0f, TXT_OFFSET, false);
    co_await HoldStill();
    co_await Seconds(waitTime);
}

// In the first pose of his gesture.
Routine Commentator::HoldStill() {
    // Lets the gesture finish, goes to its pose and freezes it there. The speed stays 0 until Show
    // or ChangeZadedState sets it back to 1.
    co_await MiniGameToolbox::WaitFinishAnimator(m_zaded);
    co_await MiniGameToolbox::_PlayPosAnimator(m_zaded);
    m_zaded->SetSpeed(0.0f);
}

void Commentator::CallShot() {
    ChangeZadedState(ZadedState::TALK2);
    m_shot.Stop();
    m_shot = StartRoutine(Show(std::string(COMMON_SENTENCE), 0.0f, &MyTween::EaseBounceOut, TXT_SIZE_BIG));
}
// Asks the label and not the handle, so the answer can still be yes after the routine has ended.
bool Commentator::CallsShot() const { return m_text->GetText() == COMMON_SENTENCE; }
void Commentator::StopShot() { m_shot.Stop(); }

Routine Commentator::AwaitShotCall(float longest) {
    // The limit keeps the caller from waiting for good; a call that was stopped ends the wait as
    // well.
    for (float t = 0.0f; t < longest && m_shot.IsRunning(); t += Time::Delta()) co_await NextFrame();
}

Routine Commentator::Cry(std::string txt, float power, float time) {
    m_shot.Stop();
    m_closing.Stop();
    ChangeZadedState(ZadedState::TALK3);
    m_trembling.Stop();
    // This routine has no end of its own. It is stopped below, after the shouting time and the
    // rest of the gesture, and the letters then stand still until ClearLetters.
    m_trembling = StartRoutine(TxtVibrationAnim(std::move(txt), power));
    StartRoutine(
        MiniGameToolbox::PlaySeList(m_talk->look.voice, time, m_talk->look.voiceEvery, m_talk->look.volume));
    co_await Seconds(time);
    co_await HoldStill();
    m_trembling.Stop();
}

Routine Commentator::TxtVibrationAnim(std::string txt, float power) {
    ClearLetters();
    // The single letters stand in the place of this label.
    m_text->SetParam(CommonLabel::ParamType::TEXT, "");
    m_talk->look.openEase = &MyTween::EaseBounceOut;
    // Not awaited, so the letters already tremble while the balloon opens.
    RoutineHandle opening = StartRoutine(m_talk->Open());

    const float width = MiniGameToolbox::GetStrLength(txt);
    std::vector<Vec3> places;
    // Split by code points and not by bytes, since a Japanese letter takes several bytes in UTF-8.
    for (char32_t letter : ToUtf32(txt)) {
        CommonLabel* label =
            AddText(*m_balloon, "letter", TXT_SIZE_BIG, 3, FUKIDASHI_SIZE, Pivot::CENTER, {0, 0, 0});
        label->SetLayer(m_balloon->Layer());
        label->SetParam(CommonLabel::ParamType::TEXT, ToUtf8(std::u32string(1, letter)));
        m_letters.push_back(label);
        // Centres the row. With a width of 3 and size 45 the letters stand at -45, 0 and 45. Both
        // lists grow together, as the loop below uses one index for them.
        places.push_back(
            {static_cast<float>(TXT_SIZE_BIG) * (static_cast<float>(places.size()) + 0.5f - width * 0.5f),
             TXT_OFFSET.y});
    }
    Random& dice = Chance();
    const auto shake = [&dice, power](Transform& one, Vec3 place, float part) {
        const float x = 6.0f * power * part, y = 10.0f * power * part, angle = 12.0f * power * part;
        // Each throw starts from the resting place and not from the last position, so nothing
        // drifts away. At power 1.2 a letter moves by up to 7.2 sideways, 12 up or down, and 14.4
        // degrees.
        one.SetLocalPosition(place + Vec3(dice.Float(-x, x), dice.Float(-y, y)));
        one.SetLocalAngles({0, 0, dice.Float(-angle, angle)});
    };
    while (true) {
        for (size_t i = 0; i < m_letters.size(); ++i) shake(m_letters[i]->transform(), places[i], 1.0f);
        shake(m_breath->transform(), {}, 0.45f);
        co_await Seconds(0.025f);
    }
}

void Commentator::ClearLetters() {
    for (const Ref<CommonLabel>& letter : m_letters)
        if (letter) letter->gameObject().Destroy();
    m_letters.clear();
    // The shaking stops at a random throw, which would leave the next line crooked.
    m_breath->transform().SetLocalPosition({});
    m_breath->transform().SetLocalAngles({});
}

void Commentator::HideFukidashi(float time, MyTween::Easing easing) {
    m_closing.Stop();
    m_closing = StartRoutine(Close(time, std::move(easing)));
}

Routine Commentator::Close(float time, MyTween::Easing easing) {
    m_talk->look.closeTime = time;
    m_talk->look.closeEase = std::move(easing);
    co_await m_talk->Close();
    // Only now, so that shouted letters stay until the balloon is closed.
    ClearLetters();
}

}  // namespace game::freekick
