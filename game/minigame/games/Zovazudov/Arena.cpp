/*
 * Builds the night scene behind the duel and plays its small shows. Create() stacks the pictures
 * from the sky to the fade screen and ends with Reset(), which sets the state a round begins with;
 * Signal(), Cheer(), DropMoon() and Darken() lead away from it, and another Reset() brings it
 * back. The rain runs by itself and reads its public factors anew each frame, so it is steered by
 * writing them. A judge needs his score before Judge() runs, because the card's text is made when
 * the card goes up.
 */
#include "game/minigame/games/Zovazudov/Arena.h"

#include <algorithm>
#include <cmath>
#include <span>

#include "engine/base/Text.h"
#include "game/core/Assets.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/minigame/framework/effects/Crowd.h"
#include "game/minigame/framework/toolbox/MiniGameToolbox.h"

namespace game::zovazudov {

// ---------------------------------------------------------------------------------------------------------
// Rain

namespace {

constexpr float RANGE_WIDTH = 2625.0f, RANGE_HEIGHT = 4669.0f;
constexpr size_t RAINDROP_NUM = 100;
constexpr float TIMESCALE_MAX = 50.0f, INTERVAL = 0.5f, FALL_SPEED = 2.5f;
constexpr float RAINDROP_SIZE = 10.0f;

}  // namespace

// The layer is a pool: its hundred drops are made here, switched off, and OnFrame() adds none. The
// angle turns the whole layer, so the drops can fall straight down in its own coordinates.
Zovazudov_Rain* Zovazudov_Rain::Create(GameObject& parent, std::string name, Pictures& pictures,
                                       float angle) {
    auto* rain = Util::CreateObject<Zovazudov_Rain>(&parent, std::move(name));
    rain->transform().SetLocalAngles({0, 0, angle});
    for (size_t i = 0; i < RAINDROP_NUM; ++i) {
        CommonSprite* drop = pictures.Add(rain->gameObject(), "RainDrop", "raindrop");
        drop->gameObject().SetActive(false);
        rain->_raindrops.push_back({drop});
    }
    return rain;
}

// Leaves timeScale and the drops in the air as they are; what is falling falls on.
void Zovazudov_Rain::Reset() {
    active = true;
    timeScaleRateForDropScale = timeScaleRateForFallSpeed = 1.0f;
}

void Zovazudov_Rain::OnFrame() {
    // Kept at 1 or more, so that the drops go on falling and new ones still come when the time
    // nearly stands.
    timeScale = std::max(timeScale, 1.0f);
    // The interval runs in scaled time. At 60 frames a second and timeScale 50 one frame adds
    // 0.83, more than INTERVAL, so each frame may start a drop; at timeScale 1 it takes half a
    // second. The clock also runs while active is false, so a drop comes soon after it is switched
    // on again.
    _generateTime += Time::Delta() * timeScale;
    if (active && _generateTime > INTERVAL) {
        // A drop that is switched off is free. There is no other mark for it.
        const auto idle = std::ranges::find_if(
            _raindrops, [](const RaindropStat& drop) { return !drop.sprite->gameObject().IsActive(); });
        if (idle != _raindrops.end()) {
            Random& dice = Chance();
            idle->fallSpeed = FALL_SPEED * (1.0f + dice.Float());
            idle->sprite->transform().SetLocalPosition(
                {dice.Float(-0.5f, 0.5f) * RANGE_WIDTH, 0.5f * RANGE_HEIGHT + 10.0f});
            idle->sprite->gameObject().SetActive(true);
        }
        // Back to zero even if no drop was idle: that one is left out and not made up for later.
        _generateTime = 0.0f;
    }
    // At timeScale 50 a drop is 10 wide, and its length factor is 2 * 50 - 1 = 99: a streak. At
    // timeScale 1 it is floor(19.8) = 19 wide with a factor of 1: a round drop. The factor is held
    // at 1 or more, so a small timeScaleRateForDropScale can't flatten it.
    const float size = std::floor(RAINDROP_SIZE * (2.0f - timeScale / TIMESCALE_MAX));
    const float length = std::max(timeScaleRateForDropScale * (2.0f * timeScale - 1.0f), 1.0f);
    for (const RaindropStat& drop : _raindrops) {
        if (!drop.sprite->gameObject().IsActive()) continue;
        Transform& place = drop.sprite->transform();
        place.SetLocalScale({1, length, 1});
        const Vec3 pos =
            place.LocalPosition() - Vec3(0, drop.fallSpeed * timeScale * timeScaleRateForFallSpeed);
        place.SetLocalPosition(pos);
        drop.sprite->SetImageSize(Vec2(size, size));
        // A fast streak is fainter: 0.5 at timeScale 50, 0.99 at 1.
        drop.sprite->SetAlpha(1.0f - timeScale / 100.0f);
        // The long streaks need more room to leave the picture, so the limit sinks with the speed:
        // at timeScale 50 it lies 1600 below the lower edge. Switching the drop off gives it back
        // to the pool.
        if (pos.y < -0.5f * RANGE_HEIGHT - 32.0f * timeScale) drop.sprite->gameObject().SetActive(false);
    }
}

// ---------------------------------------------------------------------------------------------------------
// Judges

Zovazudov_Anime_SubJudge* Zovazudov_Anime_SubJudge::Create(GameObject& parent, std::string name, bool useZuzu,
                                                           Vec3 pos, Pictures& pictures) {
    auto* judge = Util::CreateObject<Zovazudov_Anime_SubJudge>(&parent, std::move(name));
    judge->transform().SetLocalPosition(pos);
    // The first half of the picture names; ChangeSprite() appends the pose, as in
    // "judge_zuzu_down".
    judge->m_name = useZuzu ? "judge_zuzu" : "judge";
    judge->m_sprite =
        pictures.Add(judge->gameObject(), "SubJudge", judge->m_name + "_default", {}, Pivot::BOTTOM);
    judge->m_card = pictures.Text(judge->gameObject(), "Score", 62, 0.0f, "");
    judge->m_card->transform().SetLocalPosition({0, 226});
    return judge;
}

// The text is written at the moment the card appears, so a score set after that doesn't show until
// the next call with 2.
void Zovazudov_Anime_SubJudge::ChangeSprite(int32_t type) {
    m_sprite->SetImage(m_name + (type == 1 ? "_down" : type == 2 ? "_raise" : "_default"));
    m_card->gameObject().SetActive(type == 2);
    if (type == 2) m_card->SetParam(CommonLabel::ParamType::TEXT, CardText(score));
}

// Tenths, and "10" for a full house.
std::string Zovazudov_Anime_SubJudge::CardText(float score) {
    // Rounded to whole tenths before it is split, so the carry comes out right: 8.97 gives 90 and
    // reads "9.0", 9.47 gives 95 and reads "9.5", and from 9.95 or so it is "10".
    const int32_t tenths = RoundToInt(score * 10.0f);
    if (tenths >= 100) return "10";
    return std::to_string(tenths / 10) + "." + std::to_string(tenths % 10);
}

// Takes half a second, with the card up after a quarter. The second wait is as long as the tween,
// so he has his right height again when the routine ends.
Routine Zovazudov_Anime_SubJudge::Judge() {
    ChangeSprite(1);
    co_await Seconds(0.25f);
    ChangeSprite(2);
    transform().SetLocalScale({1.0f, 1.25f, 1.0f});
    MyTween::Add(&gameObject(), 0.25f)->Scale({1, 1, 1}, &MyTween::EaseBackOut);
    co_await Seconds(0.25f);
}

// ---------------------------------------------------------------------------------------------------------
// The roof

namespace {

constexpr int32_t COLUMNS = 12, ROWS = 8;
constexpr float OFFSET_X = 60.0f, OFFSET_Y = 50.0f, RANDOM_RANGE = 10.0f;
// A block is twelve people wide at 60 apart. The first runs left from -60 to -720, the second
// right from 0 to 660, the third left from -780 to -1440, the fourth right from 720 to 1380:
// together one row without a gap. OUTER_BLOCKS goes on from there at both ends.
constexpr float BLOCKS[] = {-60.0f, 0.0f, -780.0f, 720.0f};  // where one begins; every second goes right
constexpr float OUTER_BLOCKS[] = {-1500.0f, 1440.0f};        // for wide windows
constexpr float STAND_Y = -196.0f;
constexpr std::string_view PEOPLE[] = {"people_a", "people_b", "people_c", "people_d"};
constexpr float DUSK = 0.5f;

}  // namespace

// The order of the calls matters: the crowd comes after the city and before the dusk that dims it,
// the judges after the tribune and before their desk, and the fade screen last. Reset() must stay
// at the end, since it touches nearly everything made here.
Arena* Arena::Create(GameObject& parent, Pictures& pictures) {
    auto* arena = Util::CreateObject<Arena>(&parent, "Stage");
    GameObject& stage = arena->gameObject();
    CommonSprite* sky = pictures.Add(stage, "Sky", "common_solid", {0, GROUND - 100.0f}, Pivot::BOTTOM);
    sky->SetImageSize(5000, 3200);
    sky->SetGradientionColor(Color::Rgb(0x150A45), Color::Rgb(0x6B2FD6));
    sky->SetGradientApply(true);
    arena->m_moon = pictures.Add(stage, "Moon", "moon", {250, 900});
    for (int i = -2; i <= 2; ++i)
        pictures.Add(stage, "City", "city", {1000.0f * static_cast<float>(i), 130}, Pivot::BOTTOM);
    arena->BuildCrowd(pictures);
    constexpr Color DARK = Color::Rgb(0x1B0C4A);
    arena->m_dusk = pictures.Solid(stage, "Dusk", DARK, 5000, 500, {0, GROUND - 50.0f}, Pivot::BOTTOM);
    CommonSprite* haze =
        pictures.Solid(arena->m_dusk->gameObject(), "Haze", {}, 5000, 500, {0, 500}, Pivot::BOTTOM);
    // The haze hangs on the dusk and runs from the same colour at alpha 0 into the full one, so
    // the dark has no hard edge.
    haze->SetGradientionColor({DARK.r, DARK.g, DARK.b, 0.0f}, DARK);
    haze->SetGradientApply(true);
    pictures.Add(stage, "Tribune", "tribune", {0, GROUND - 4.0f}, Pivot::BOTTOM);
    // Three judges at x = -180, 0 and 180; the middle one gets the other set of pictures.
    for (size_t i = 0; i < arena->judges.size(); ++i)
        arena->judges[i] =
            Zovazudov_Anime_SubJudge::Create(stage, "SubJudge" + std::to_string(i + 1), i == 1,
                                             {180.0f * (static_cast<float>(i) - 1.0f), 190}, pictures);
    pictures.Add(stage, "Desk", "desk", {0, 228}, Pivot::TOP);

    CommonSprite* floor = pictures.Solid(stage, "Floor", {}, 5000, 1400, {0, GROUND + 26.0f}, Pivot::TOP);
    floor->SetGradientionColor(Color::Rgb(0x4C3A94), Color::Rgb(0x1B0C4A));
    floor->SetGradientApply(true);
    for (int i = -3; i <= 3; ++i)
        pictures.Add(stage, "Puddles", "puddles", {720.0f * static_cast<float>(i), GROUND + 30.0f},
                     Pivot::TOP);
    arena->m_referee =
        pictures.Add(stage, "MainJudge", "referee_zovuve_1", {0, GROUND + 8.0f}, Pivot::BOTTOM);
    arena->m_fallenMoon = Util::CreateGameObject(&stage, "FallenMoon");
    pictures.Add(*arena->m_fallenMoon, "Bullet", "bullet_amazed", {-112, 44})
        ->transform()
        .SetLocalAngles({0, 0, -20});
    pictures.Add(*arena->m_fallenMoon, "Moon", "moon_hurt");
    arena->m_fadeScreen =
        pictures.Solid(stage, "FadeScreen", Color::Rgb(0xFF3B6B), 6000, 5000, {}, Pivot::CENTER);
    arena->Reset();
    return arena;
}

void Arena::BuildCrowd(Pictures& pictures) {
    m_audience = Util::CreateObject<Crowd>(&gameObject(), "Audience");
    m_audience->Init(Assets::LoadResAtlas(pictures.atlas));
    // The crowd takes one number from the depth counter it shares with the pictures and moves it
    // on.
    m_audience->SetDepth(pictures.depth++);
    // A fixed seed and not Chance(), so the crowd isn't shuffled anew with each stage.
    Random dice(18);
    const auto fill = [&](std::span<const float> blocks) {
        // From the highest row, around y = 154, to the lowest, around -196, so the nearer people
        // are added after those behind them.
        for (int32_t row = ROWS - 1; row >= 0; --row)
            for (size_t block = 0; block < blocks.size(); ++block)
                for (int32_t column = 0; column < COLUMNS; ++column) {
                    const float step = block % 2 == 0 ? -OFFSET_X : OFFSET_X;
                    m_audience->Add(PEOPLE[static_cast<size_t>(dice.Int(0, 4))],
                                    {blocks[block] + step * static_cast<float>(column) +
                                         dice.Float(-RANDOM_RANGE, RANDOM_RANGE),
                                     STAND_Y + OFFSET_Y * static_cast<float>(row) +
                                         dice.Float(-RANDOM_RANGE, RANDOM_RANGE)});
                }
    };
    // The inner blocks draw from the dice first: changing the outer ones leaves the people in the
    // middle as they are.
    fill(BLOCKS);
    fill(OUTER_BLOCKS);
}

// Routines and tweens are stopped before the values are set. Otherwise a flag still on its way
// could go up after RestReferee(), or the fade from Cheer() could pull the dusk away again.
void Arena::Reset() {
    StopRoutines();
    m_audience->Rest();
    m_dusk->ClearMyTween();
    m_dusk->SetAlpha(DUSK);
    Darken(0.0f);
    RestReferee();
    m_moon->gameObject().SetActive(true);
    m_fallenMoon->SetActive(false);
    for (const auto& judge : judges) {
        judge->StopRoutines();
        Util::ClearMyTween(&judge->gameObject());
        // Judge() stretches him by a quarter; if it is cut short, the scale has to be put right by
        // hand.
        judge->transform().SetLocalScale({1, 1, 1});
        judge->ChangeSprite(0);
    }
}

void Arena::Signal(int32_t flagType) { StartRoutine(WaveFlag(flagType)); }

// The scale is restored too, because both WaveFlag() and DropMoon() change it.
void Arena::RestReferee() {
    m_referee->ClearMyTween();
    m_referee->transform().SetLocalScale({1, 1, 1});
    m_referee->SetImage("referee_zovuve_1");
}

// Any type but 0 shows the other flag. With the pause and the tween it holds the referee's scale
// for 0.4 seconds, so nothing else should squeeze him in that time.
Routine Arena::WaveFlag(int32_t flagType) {
    co_await Seconds(0.1f);
    m_referee->SetImage(flagType == 0 ? "referee_zovuve_2" : "referee_zovuve_3");
    m_referee->transform().SetLocalScale({1.0f, 1.15f, 1.0f});
    MyTween::Add(&m_referee->gameObject(), 0.3f)->Scale({1, 1, 1}, &MyTween::EaseBackOut);
}

// The dusk stays away until Reset() brings it back.
void Arena::Cheer() {
    m_audience->Jump(34.0f, 0.17f);
    m_dusk->Fade(0.0f, 0.4f);
}

// The moon in the sky is hidden and its hurt twin falls in its place, then stays on the referee's
// head until Reset().
Routine Arena::DropMoon() {
    constexpr float FALLS = 0.4f, JUMPS = 0.5f;
    constexpr Vec3 SKY{130, 1000}, HEAD{4, 178};
    m_moon->gameObject().SetActive(false);
    m_fallenMoon->SetActive(true);
    m_fallenMoon->transform().SetLocalScale(Vec3(0.8f, 0.8f, 1));
    for (float time = 0.0f; time < FALLS; time += Time::Delta()) {
        const float fall = time / FALLS;
        // Squared, so it gathers speed: at half the time it has gone a quarter of the way, from
        // 1000 down to 794.5.
        m_fallenMoon->transform().SetLocalPosition(Lerp(SKY, HEAD, fall * fall));
        m_fallenMoon->transform().SetLocalAngles({0, 0, 60.0f * (1.0f - fall)});
        co_await NextFrame();
    }
    Sound(SeType::CLIMAX_SLAM);
    for (float time = 0.0f; time < JUMPS; time += Time::Delta()) {
        const float jump = time / JUMPS, squash = 0.35f * (1.0f - jump);
        m_referee->transform().SetLocalScale({1.0f + squash, 1.0f - squash, 1});
        // The bounce less the squash. At the blow squash is 0.35 and the moon sinks by 115.5
        // together with the head; half way it is 110 - 57.75 = 52.25 up; at the end it is back at
        // HEAD.
        const float up = 110.0f * std::sin(jump * PI) - 330.0f * squash;
        m_fallenMoon->transform().SetLocalPosition(HEAD + Vec3(0, up));
        m_fallenMoon->transform().SetLocalAngles({0, 0, -8.0f * jump});
        co_await NextFrame();
    }
    // The loop ends before jump is exactly 1, so a trace of the squash would remain.
    m_referee->transform().SetLocalScale({1, 1, 1});
}

void Arena::Darken(float alpha) { m_fadeScreen->SetAlpha(alpha); }

}  // namespace game::zovazudov
