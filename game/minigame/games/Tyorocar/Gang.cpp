/*
 * Plays the gang's and the player's cut-ins over the scene: strips that slide in from the right,
 * speak in balloons and leave to the left, besides a shouted line and a runner. Build makes the
 * pictures once and ends with Reset, which hides them. Comment and Boast begin with Reset, so one
 * has to be over before the other starts. Freeze, Gasp and RunErrand don't reset, because they are
 * meant to play into a strip that is still standing.
 */
#include "game/minigame/games/Tyorocar/Gang.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/kernel/Time.h"
#include "engine/widget/UIBasicSprite.h"
#include "game/core/Util.h"
#include "game/minigame/framework/toolbox/MiniGameToolbox.h"
#include "game/scene/BaseSceneController.h"

namespace game::tyorocar {
namespace {

// HIDDEN_X is where a strip waits on the right, and its negative is where it leaves on the left.
constexpr float SLIDE_TIME = 0.25f, HIDDEN_X = 1100.0f, STRIP_Y = -330.0f;
constexpr Color BAND = Color::Rgb(0xFF3B6B), EDGE = Color::Rgb(0x2B1740);
// The middle one comes first, then left and right. The same index picks the name, the picture and
// the balloon, and lines are spoken in this order.
constexpr float TOUGHS_X[] = {0, -235, 235};
constexpr int32_t TXT_SIZE = 30;
// Put together they name a picture, such as "gang_b_awe". FACES is indexed by the value of
// GayaFace, so the two orders have to agree.
constexpr std::string_view NAMES[] = {"gang_b_", "gang_a_", "gang_c_"},
                           FACES[] = {"awe", "rage", "flat", "shock"};

// As large as its words, over the head of whoever says them, and within the picture.
void Place(SpeechPlate& balloon, std::string_view line, float speaker, float foot) {
    constexpr float EDGE = 365.0f;
    balloon.Write(line, TXT_SIZE);
    // A length of 10 gives 10 * 30 + 80 = 380 in width, and two lines give 2 * 36 + 64 = 136 in
    // height.
    const Vec2 size{std::max(MiniGameToolbox::GetStrLength(line) * TXT_SIZE + 80.0f, 220.0f),
                    static_cast<float>(MiniGameToolbox::GetLine(line) * (TXT_SIZE + 6) + 64)};
    balloon.plate->SetImageSize(size);
    // Keeps both sides within 365 of the middle: at a width of 380 a speaker at 235 gets his
    // balloon at 175, and the tail points 60 to the right. The width must not exceed 730, or the
    // lower bound of the clamp would pass the upper.
    const float x = std::clamp(speaker, size.x * 0.5f - EDGE, EDGE - size.x * 0.5f);
    // foot is the lower edge, so a taller balloon grows upwards and doesn't cover the speaker.
    balloon.object->transform().SetLocalPosition({x, foot + size.y * 0.5f});
    balloon.PointAt(speaker - x);
}

// Starts from nothing, so it also brings back a balloon that Reset has shrunk to zero.
void Pop(GameObject& object, float scale) {
    Sound(SeType::COMMON_TALK_2);
    object.transform().SetLocalScale({});
    MyTween::Add(&object, 0.35f)->Scale(Scale(scale), &MyTween::EaseBackOut);
}

}  // namespace

void Gang::Build(Pictures& pictures) {
    m_strip = Util::CreateGameObject(&gameObject(), "OpponentCutin");
    // The edge is 24 higher than the band and made first, which leaves a rim of 12 above and
    // below.
    for (auto [name, color, height] : {std::tuple("edge", EDGE, 330), std::tuple("band", BAND, 306)}) {
        CommonSprite* band = pictures.Solid(*m_strip, name, color, 2200, height, {0, 60}, Pivot::CENTER);
        band->transform().SetLocalAngles({0, 0, 4});
    }
    // Backwards, so that the larger one in the middle is made last. The test comes before the
    // decrement, which lets an unsigned index stop after 0.
    for (size_t i = COUNT; i-- > 0;) {
        m_toughs[i] = pictures.Add(*m_strip, "tough", std::string(NAMES[i]) + "shock", {TOUGHS_X[i], -90},
                                   Pivot::BOTTOM);
        if (i == 0) m_toughs[i]->transform().SetLocalScale(Scale(1.2f));
    }
    for (SpeechPlate& balloon : fukidashi_gaya) {
        balloon = SpeechPlate::Create(*m_strip, "GayaFukidashi", pictures, {460, 170});
        balloon.label->textLabel->SetMarkUp(false);  // a name shows its brackets
    }

    m_hero = Util::CreateGameObject(&gameObject(), "PlayerCutin");
    for (auto [name, color, height] :
         {std::tuple("edge", EDGE, 420), std::tuple("band", Color::Rgb(0xFFB300), 396)})
        pictures.Solid(*m_hero, name, color, 2200, height, {0, 130}, Pivot::CENTER)
            ->transform()
            .SetLocalAngles({0, 0, -4});
    m_braggart = pictures.Add(*m_hero, "body", "cutin_player_01", {-190, -48}, Pivot::BOTTOM);
    // Avatar, hair and sweat hang on the body, so they tremble with it when Freeze shakes it.
    GameObject& body = m_braggart->gameObject();
    m_avatar = MiniGameToolbox::CreateAvatarTex(body, "CutinAvatar", 0.98f);
    m_avatar->transform().SetLocalPosition({0, 417});
    // The avatar isn't made by pictures, so it takes the next depth from the same counter by hand.
    // The hair follows after it.
    m_avatar->SetDepth(pictures.depth++);
    pictures.Add(body, "hair", "cutin_player_02", {28, 530});
    m_sweat = CommonSprite::Create(body, "Legacy", "mood_sweat", {0, 440});
    m_sweat->transform().SetLocalScale(Scale(1.5f));
    m_sweat->SetDepth(pictures.depth++);
    fukidashi_player = SpeechPlate::Create(*m_hero, "FukidashiPlayer", pictures, {360, 220});
    fukidashi_player.PointAt(-100);

    m_errand = Util::CreateGameObject(&gameObject(), "Errand");
    m_errandBody = pictures.Add(*m_errand, "body", "errand_1", {70, -155});
    m_errandFace = MiniGameToolbox::CreateAvatarTex(*m_errand, "ErrandAvatar", 0.8f);
    m_errandFace->transform().SetLocalPosition({10, 72});
    m_errandFace->SetDepth(pictures.depth++);
    CommonSprite* hair = pictures.Add(*m_errand, "hair", "cutin_player_02", {32, 162});
    hair->transform().SetLocalScale(Scale(0.8f));

    m_shout = pictures.Add(gameObject(), "shout", "shout", {0, -360});
    m_shoutText = pictures.Text(m_shout->gameObject(), "text", 44, 0.0f, "");
    Reset();
}

// Puts both strips back to the right and hides shout and runner, which cuts off whatever of them
// is still showing. It also ends the trembling that Freeze starts, as that loop doesn't stop by
// itself.
void Gang::Reset() {
    for (const Ref<GameObject>& strip : {m_strip, m_hero}) {
        Util::ClearMyTween(strip.get());
        strip->transform().SetLocalPosition({HIDDEN_X, STRIP_Y});
        strip->SetActive(false);
    }
    for (const SpeechPlate& balloon : fukidashi_gaya) balloon.object->transform().SetLocalScale({});
    fukidashi_player.object->transform().SetLocalScale({});
    Util::ClearMyTween(&m_shout->gameObject());
    m_shout->gameObject().SetActive(false);
    m_errand->SetActive(false);
    m_sweat->gameObject().SetActive(false);
    m_braggart->ClearMyTween();
    m_braggart->transform().SetLocalAngles({});
}

// Says up to COUNT lines, one speaker each, 0.7 s apart, and returns when the strip is gone. Three
// lines with a standing of 1.7 take 0.35 + 1.4 + 1.7 + 0.45 = 3.9 s, and the delays in the endings
// are fitted to that.
Routine Gang::Comment(GayaFace face, std::vector<std::string> lines, float standing) {
    Reset();
    for (size_t i = 0; i < COUNT; ++i)
        m_toughs[i]->SetImage(std::string(NAMES[i]) + std::string(FACES[static_cast<size_t>(face)]));
    m_strip->SetActive(true);
    Sound(face == GayaFace::RESPECT ? SeType::ACHIRA_HEROINE
          : face == GayaFace::ANGER ? SeType::MINUT_RES_WORST
                                    : SeType::CHOROCAR_SHUBA);
    MyTween::Add(m_strip.get(), SLIDE_TIME)->Move({0, STRIP_Y}, &MyTween::EaseBackOut);
    co_await Seconds(SLIDE_TIME + 0.1f);
    for (size_t i = 0; i < std::min(lines.size(), COUNT); ++i) {
        // A single line hangs at 350. With several, the first moves up to 450 and makes room for
        // the others at 290 on both sides.
        const float foot = i > 0 ? 290.0f : lines.size() > 1 ? 450.0f : 350.0f;
        Place(fukidashi_gaya[i], lines[i], TOUGHS_X[i], foot);
        Pop(*fukidashi_gaya[i].object, 1.0f);
        m_toughs[i]->transform().SetLocalAngles({0, 0, 6});
        // Whoever has spoken keeps rocking between 6 and -6 degrees until the strip has left.
        MyTween::Add(&m_toughs[i]->gameObject(), 0.18f, 0.0f, MyTween::Loop::PING_PONG_LOOP)
            ->Rotate(Vec3(0, 0, -6), &MyTween::EaseSineInOut);
        if (i + 1 < lines.size()) co_await Seconds(0.7f);
    }
    co_await Seconds(standing);
    for (const SpeechPlate& balloon : fukidashi_gaya)
        MyTween::Add(balloon.object.get(), 0.2f)->Scale({}, &MyTween::EaseSineIn);
    MyTween::Add(m_strip.get(), SLIDE_TIME, 0.15f)->Move({-HIDDEN_X, STRIP_Y}, &MyTween::EaseSineIn);
    // Covers the 0.15 s before the strip starts and the 0.25 s of its slide.
    co_await Seconds(SLIDE_TIME + 0.2f);
    for (const Ref<CommonSprite>& tough : m_toughs) {
        // The rocking is a loop and would go on into the next Comment.
        tough->ClearMyTween();
        tough->transform().SetLocalAngles({});
    }
    m_strip->SetActive(false);
}

// Changes the face of the last speaker in the middle of a Comment. The next Comment sets all the
// faces anew.
void Gang::Gasp() { m_toughs[COUNT - 1]->SetImage(std::string(NAMES[COUNT - 1]) + "shock"); }

// Takes 0.4 s to come in, the standing time, and 0.25 s to leave. Freeze can strike while the
// words stand.
Routine Gang::Boast(std::shared_ptr<const Texture> avatar, std::string line, float standing) {
    Reset();
    m_avatar->SetTexture(std::move(avatar));
    m_hero->SetActive(true);
    Sound(SeType::CHOROCAR_SHUBA);
    MyTween::Add(m_hero.get(), SLIDE_TIME)->Move({0, STRIP_Y}, &MyTween::EaseBackOut);
    co_await Seconds(SLIDE_TIME + 0.15f);
    fukidashi_player.Write(line, 34);
    fukidashi_player.object->transform().SetLocalPosition({170, 300});
    Sound(SeType::CHOROCAR_DAN);
    Pop(*fukidashi_player.object, 1.0f);
    co_await Seconds(standing);
    MyTween::Add(m_hero.get(), SLIDE_TIME)->Move({-HIDDEN_X, STRIP_Y}, &MyTween::EaseSineIn);
    co_await Seconds(SLIDE_TIME);
    m_hero->SetActive(false);
}

// For the time in which Boast still stands: the words shrink away while he sweats and trembles by
// 1.5 degrees to each side. Boast itself goes on and takes the strip out as usual.
void Gang::Freeze() {
    m_sweat->gameObject().SetActive(true);
    m_braggart->transform().SetLocalAngles({0, 0, 1.5f});
    MyTween::Add(&m_braggart->gameObject(), 0.05f, 0.0f, MyTween::Loop::PING_PONG_LOOP)
        ->Rotate(Vec3(0, 0, -1.5f));
    MyTween::Add(fukidashi_player.object.get(), 0.12f)->Scale({}, &MyTween::EaseSineIn);
}

// Runs beside a Comment, so it moves its own object and leaves the strips alone.
Routine Gang::RunErrand(std::shared_ptr<const Texture> avatar) {
    constexpr float TIME = 1.7f, STEP_TIME = 0.13f, Y = -350.0f, HOP = 34.0f;
    m_errandFace->SetTexture(std::move(avatar));
    m_errand->SetActive(true);
    // -1 is no step yet, so the very first frame already sets a picture and sounds a footfall.
    int32_t steps = -1;
    for (float time = 0.0f; time < TIME; time += Time::Delta()) {
        const float step = time / STEP_TIME;
        if (static_cast<int32_t>(step) != steps) {
            steps = static_cast<int32_t>(step);
            m_errandBody->SetImage(steps % 2 == 0 ? "errand_1" : "errand_2");
            Sound(SeType::DIVING_FOOTSTEPS, 0.5f);
        }
        // Zero at each footfall and 1 halfway between two, so picture and sound change just when
        // the runner touches the ground.
        const float hop = std::abs(SinDegrees(step * 180.0f));
        m_errand->transform().SetLocalPosition(
            {Lerp(-HIDDEN_X, HIDDEN_X, time / TIME) * 0.62f, Y + HOP * hop});
        m_errand->transform().SetLocalAngles({0, 0, -8.0f + 4.0f * hop});
        co_await NextFrame();
    }
    m_errand->SetActive(false);
}

// Doesn't reset anything, so a strip should be gone by then. It lasts 0.75 s longer than the
// standing time, growing and shrinking included.
Routine Gang::Roar(std::string line, float standing) {
    m_shoutText->SetParam(CommonLabel::ParamType::TEXT, line);
    m_shout->gameObject().SetActive(true);
    m_shout->transform().SetLocalScale({});
    Sound(SeType::MINUT_RES_WORST);
    MyTween::Add(&m_shout->gameObject(), 0.45f)->Scale(Scale(1.25f), &MyTween::EaseBackOut);
    co_await Seconds(0.45f + standing);
    MyTween::Add(&m_shout->gameObject(), 0.25f)->Scale({}, &MyTween::EaseSineIn);
    // A little longer than the shrinking, so the shout is hidden only once it is gone.
    co_await Seconds(0.3f);
    m_shout->gameObject().SetActive(false);
}

}  // namespace game::tyorocar
