/*
 * Runs the crowd round the tower with a pool of figures, murmur effects and balloons that Build
 * makes once and that are reused from then on. Tables give the clips, places, words and murmurs of
 * the states, and an index into a table is also the index into its pool. ChangeChibiState puts
 * everybody in place at once, while ChangeChibiStateWalk lets them walk there. Both set
 * currentChibiListState, which ShowAll and the size of the balloons depend on, so the state comes
 * before the words. Reset stops the routines and returns to the intro.
 */
#include "game/minigame/games/NanameTower/Crowd.h"

#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SortingGroup.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/figure/Animator.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/minigame/framework/toolbox/Figures.h"

namespace game::nanametower {
namespace {

using State = Crowd::ChibiListState;

constexpr Order BEHIND_TOWER = 3, BEFORE_TOWER = 11, MURMUR = 16, WORDS = 17;
constexpr float BEHIND_TOWER_Y = -370.0f;  // who stands here or higher

// ---------------------------------------------------------------------------------------------------------
// Who does what, where. A place with z = -1 is for somebody who looks the other way.

struct Tourist {
    std::string_view clip;
    Vec3 place;
};
// TouristsOf falls back on this table for a state without its own, so its length also decides how
// many figures PLAYING and TIMEOUT show.
constexpr Tourist INTRO[] = {
    {"gakkari", {285, -230}}, {"gakkari", {370, -270}}, {"gakkari", {125, -280}}, {"gakkari", {240, -290}},
    {"gakkari", {168, -355}}, {"gakkari", {300, -370}}, {"gakkari", {360, -420}}, {"gakkari", {225, -430}},
    {"gakkari", {165, -455}}, {"gakkari", {300, -480}},
};
// The longest table, with 19 entries. ChangeChibiStateWalk indexes the figures by it without a
// check, so CHIBI_CHARA_MAX_NUM must not be smaller.
constexpr Tourist COOL[] = {
    {"pose1", {-400, -450, -1}}, {"pose2", {-202, -417}},   {"pose2", {66, -350}},   {"pose1", {-326, -420}},
    {"pose2", {-100, -400}},     {"pose2", {-2, -288}},     {"pose2", {-20, -770}},  {"pose2", {160, -674}},
    {"camera1", {-155, -564}},   {"camera1", {-366, -602}}, {"camera1", {40, -534}}, {"camera1", {160, -888}},
    {"camera1", {-16, -935}},    {"jump", {-410, -850}},    {"jump", {188, -212}},   {"jump", {-165, -840}},
    {"jump", {-462, -682}},      {"jump", {-238, -748}},    {"jump", {228, -508}},
};
constexpr Tourist GOOD[] = {
    {"reading", {148, -285, -1}}, {"reading", {306, -350}},     {"reading", {122, -508}},
    {"sleep1", {-395, -688}},     {"sleep1", {-200, -572, -1}}, {"sleep1", {94, -778}},
    {"sleep1", {284, -672, -1}},  {"kick", {-105, -371}},       {"kick", {-440, -378, -1}},
    {"kick", {-240, -385}},
};
constexpr Tourist OVER[] = {
    {"sit_blood", {300, -480}},      {"sit_blood", {-330, -675}},     {"sit_blood", {324, -688, -1}},
    {"sit_blood", {-270, -455, -1}}, {"down", {-45, -518}},           {"down", {-120, -740, -1}},
    {"down", {192, -830, -1}},       {"stand_blood", {62, -420, -1}}, {"stand_blood", {218, -540, -1}},
    {"stand_blood", {75, -654}},
};
// These stay where they are.
constexpr std::string_view PLAYING[] = {"root2", "cheer", "root2", "root1", "root1",
                                        "root1", "root1", "cheer", "root2", "root2"};
// Has to stay as long as PLAYING and INTRO, ten entries, since ClipOf reads it with INTRO's
// indices.
constexpr std::string_view PLAYING_WALK[] = {"root_walk2", "cheer_walk", "root_walk2", "root_walk1",
                                             "root_walk1", "root_walk1", "root_walk1", "cheer_walk",
                                             "root_walk2", "root_walk2"};

std::span<const Tourist> TouristsOf(State state) {
    switch (state) {
        case State::COOL: return COOL;
        case State::GOOD: return GOOD;
        case State::OVER: return OVER;
        default: return INTRO;
    }
}

std::string_view ClipOf(State state, size_t index) {
    if (state == State::PLAYING) return PLAYING[index];
    if (state == State::PLAYING_WALK) return PLAYING_WALK[index];
    return TouristsOf(state)[index].clip;
}

// ---------------------------------------------------------------------------------------------------------
// Their words. A balloon at z = -1 opens to the right.

struct Words {
    std::string_view text;
    Vec3 place;
};
// Words that share a place, such as the first and the fifth, take turns in ShowAll. It indexes the
// balloons by this table, so FUKIDASHI_CHIBI_NUM has to cover all 13.
constexpr Words COOL_WORDS[] = {
    {"撮って撮って！", {-15, -202}},
    {"ハイ、チーズ！", {40, -470, -1}},
    {"シャトー支える人！", {-368, -540, -1}},
    {"これぞ\nピサのシャトー！", {-333, -354}},
    {"すごい！", {-15, -202}},
    {"どうやって\n建ってんの？", {40, -470, -1}},
    {"来てよかったね！", {-368, -540, -1}},
    {"ステキ！", {-333, -354}},
    {"アメイジング！", {76, -292, -1}},
    {"シャトーポーズ！", {76, -292, -1}},
    {"シャトーポーズ！", {-22, -720}},
    {"シャトーポーズ！", {146, -618}},
    {"シャトーポーズ！", {-206, -361, -1}},
};
constexpr Words GOOD_WORDS[] = {{"もっと倒れろよw", {-232, -328, -1}}};
constexpr Words OVER_WORDS[] = {
    {"ギャー！", {-75, -486}},
    {"あぁ、これ死ぬな…", {-295, -622}},
    {"目がァァ！", {72, -340, -1}},
    {"て、天使様がみえる…", {-110, -700, -1}},
    {"死ぬー！", {204, -798}},
    {"だれかー！\nだれかいませんかー！", {-75, -486}},
    {"斜めのシャトー\n見たかった…", {-295, -622}},
    {"もう駄目かも…", {72, -340, -1}},
};
constexpr Words TIMEOUT_WORDS[] = {{"やる気あんのかよ！", {274, -210}}};

std::span<const Words> WordsOf(State state) {
    switch (state) {
        case State::COOL: return COOL_WORDS;
        case State::GOOD: return GOOD_WORDS;
        case State::OVER: return OVER_WORDS;
        case State::TIMEOUT: return TIMEOUT_WORDS;
        default: return {};
    }
}

// ---------------------------------------------------------------------------------------------------------
// The murmur over their heads

struct Murmur {
    Vec3 place, angles;
};
constexpr Murmur PLAYING_MURMUR[] = {
    {{92, -430}, {0, 0, 20}}, {{202, -230}, {0, 0, 20}}, {{388, -228}, {0, 180, 20}}};
constexpr Murmur COOL_MURMUR[] = {{{78, -312}, {0, 180, 38.5f}},
                                  {{-418, -400}, {0, 0, 14}},
                                  {{-77, -382}, {0, 0, -74}},
                                  {{186, -636}, {0, 180, 23}},
                                  {{-62, -746}, {0, 0, 20.5f}}};

constexpr Color SHIRTS[] = {Color::Rgb(0xFF6A8C), Color::Rgb(0x8FE3FF), Color::Rgb(0xFFD93B),
                            Color::Rgb(0x6BE38F), Color::Rgb(0xFFFFFF), Color::Rgb(0xC79BFF),
                            Color::Rgb(0xFFB04A)};

constexpr float CHIBI_OFFSCREEN_POSX_R = 900.0f, CHIBI_OFFSCREEN_POSX_L = -1300.0f;
constexpr float WALK_TIME = 1.5f;

// Who stands lower is nearer to the viewer.
Vec3 WithDepth(Vec3 place) { return {place.x, place.y, 1.0f + place.y * 0.001f}; }

GameObject* Make(std::string_view figure, GameObject& parent, std::string name, Order order) {
    GameObject* object = AddFigure(parent, "NanameTower/Prefabs/", figure, std::move(name), order);
    object->GetOrAddComponent<Animator>();
    return object;
}

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// The figures

Crowd* Crowd::Create(GameObject& parent, Pictures& pictures) {
    auto* crowd = Util::CreateObject<Crowd>(&parent, "ChibiChacter");
    crowd->Build(pictures);
    return crowd;
}

void Crowd::Build(Pictures& pictures) {
    for (size_t i = 0; i < CHIBI_CHARA_MAX_NUM; ++i) {
        GameObject* figure = Make("shato_chara", gameObject(), "chara" + std::to_string(i + 1), BEHIND_TOWER);
        chibiChara[i] = figure->GetComponent<Animator>();
        // Steps of 3 through 7 colours give seven figures in a row different shirts, and a hat is
        // 2 colours on from its shirt. Figure 0 gets 0 and 2, figure 1 gets 3 and 5. A part that
        // is absent or has no sprite is passed over.
        for (const char* part : {"body", "hat"})
            if (GameObject* cloth = figure->FindBelow(part))
                if (auto* sprite = cloth->GetComponent<SpriteRenderer>())
                    sprite->SetColor(SHIRTS[(i * 3 + (part[0] == 'h' ? 2 : 0)) % std::size(SHIRTS)]);
        if (GameObject* hat = figure->FindBelow("hat")) hat->SetActive(i % 3 != 1);
    }
    for (size_t i = 0; i < GAYA_EFFECT_MAX_NUM; ++i) {
        gayaEffect[i] = Make("gaya_effect", gameObject(), "gaya" + std::to_string(i + 1), MURMUR);
    }
    for (size_t i = 0; i < FUKIDASHI_CHIBI_NUM; ++i) {
        Balloon& balloon = fukidashiChibi[i];
        balloon.root = Util::CreateGameObject(&gameObject(), "fukidashiChibi" + std::to_string(i + 1));
        balloon.panel = balloon.root->AddComponent<UIPanel>();
        balloon.sprite =
            pictures.Add(*balloon.root, "fukidashi", "mini_hukidashi_01", {}, Pivot::BOTTOM_RIGHT);
        balloon.sprite->SetSpriteType(UIBasicSprite::Type::SLICED);
        balloon.label = pictures.ColoredText(*balloon.root, "label", 26, Pivot::BOTTOM_LEFT, {0, 0, 0});
        balloon.label->SetParam(CommonLabel::ParamType::SPACING_Y, 2);
    }
}

void Crowd::Reset() {
    StopRoutines();  // who walks stops, and nobody says another word
    // The tweens do the moving and don't belong to the routines, so they are cleared separately.
    for (const Ref<Animator>& figure : chibiChara) Util::ClearMyTween(&figure->gameObject());
    playChibiFukidashiSe = true;
    ChangeChibiState(ChibiListState::INTRO, From::START);
    // The crowd now stands frozen. It moves again only after another SetSpeedChibi or at the speed
    // that Walk sets.
    SetSpeedChibi(0.0f);
}

void Crowd::SetSpeedChibi(float speed) {
    for (const Ref<Animator>& figure : chibiChara) figure->SetSpeed(speed);
}

void Crowd::ChangeChibiState(ChibiListState state, From from) {
    currentChibiListState = state;
    SetFukidashiChibi(state);
    const bool stays = state == ChibiListState::PLAYING || state == ChibiListState::PLAYING_WALK;
    const std::span<const Tourist> tourists = TouristsOf(state);
    for (size_t i = 0; i < CHIBI_CHARA_MAX_NUM; ++i) {
        Animator& figure = *chibiChara[i];
        // SAME carries on from the figure's present phase, which has to be read before Play
        // replaces the clip. RANDOM keeps figures with the same clip out of step.
        const float time = from == From::SAME     ? figure.CurrentState().normalizedTime
                           : from == From::RANDOM ? Chance().Float()
                                                  : 0.0f;
        figure.gameObject().SetActive(i < tourists.size());
        if (i >= tourists.size()) continue;
        figure.Play(ClipOf(state, i), 0, time);
        // The two playing states change only the clip and rely on places set before, as INTRO
        // does.
        if (stays) continue;
        SetPosChibi(i, tourists[i].place);
        Face(i, tourists[i].place.z < 0.0f);
    }
    SetGayaEffect(state);
}

void Crowd::SetPosChibi(size_t index, Vec3 place) {
    // The z in the tables is a flag, not a depth: WithDepth drops it and goes by y, so -450 gives
    // 0.55. The position has to come first, since the sorting order is read back from it.
    chibiChara[index]->transform().SetLocalPosition(WithDepth(place));
    SetChibiSortingOrder(index);
}

void Crowd::SetChibiSortingOrder(size_t index) {
    // Exactly -370 still counts as behind: the intro figure at (300, -370) goes behind the tower,
    // the one at (360, -420) before it.
    const bool isBehind = chibiChara[index]->transform().LocalPosition().y >= BEHIND_TOWER_Y;
    chibiChara[index]->GetComponent<SortingGroup>()->SetSortingOrder(isBehind ? BEHIND_TOWER : BEFORE_TOWER);
}

void Crowd::Face(size_t index, bool isTurned) {
    chibiChara[index]->transform().SetLocalAngles({0, isTurned ? 180.0f : 0.0f, 0});
}

// INTRO has no murmurs, so this switches them all off and leaves the current state alone.
void Crowd::HideGayaEffect() { SetGayaEffect(ChibiListState::INTRO); }

void Crowd::SetGayaEffect(ChibiListState state) {
    std::span<const Murmur> murmurs;
    if (state == ChibiListState::PLAYING) murmurs = PLAYING_MURMUR;
    if (state == ChibiListState::COOL) murmurs = COOL_MURMUR;
    for (size_t i = 0; i < GAYA_EFFECT_MAX_NUM; ++i) {
        GameObject& effect = *gayaEffect[i];
        effect.SetActive(i < murmurs.size());
        if (i >= murmurs.size()) continue;
        effect.transform().SetLocalPosition(murmurs[i].place);
        effect.transform().SetLocalAngles(murmurs[i].angles);
        effect.GetComponent<Animator>()->Play({}, 0, Chance().Float());
    }
}

// ---------------------------------------------------------------------------------------------------------
// On foot

Routine Crowd::ChangeChibiStateWalk(ChibiListState state, float delayMaxVal, float hideTime,
                                    Ref<const Camera> camera, bool curve, Vec3 kickOffset) {
    // Figures past the end of the table keep what they are doing, unlike in ChangeChibiState, and
    // the murmurs aren't touched. The routine ends with the last walk, about delayMaxVal plus 1.5
    // seconds at most after the old balloons have closed.
    currentChibiListState = state;
    HideFukidashiChibi(hideTime);
    co_await Seconds(hideTime);
    // Waits until the old balloons have shrunk, because this switches them off at once and
    // rewrites their texts.
    SetFukidashiChibi(state);
    // The camera's x in the coordinates of the places, so that a newcomer enters from the side on
    // which his place lies.
    const float middle =
        MiniGameToolbox::CalInverseTransformPoint(*chibiChara[0]->gameObject().Parent(), camera->gameObject())
            .x;
    const std::span<const Tourist> tourists = TouristsOf(state);
    std::vector<RoutineHandle> walks;
    for (size_t i = 0; i < tourists.size(); ++i) {
        Vec3 place = tourists[i].place;
        // The offset must not carry a z that changes the sign, which still tells Walk who is
        // turned.
        if (tourists[i].clip == "kick") place += kickOffset;
        GameObject& figure = chibiChara[i]->gameObject();
        const bool isNew = !figure.ActiveSelf();
        if (isNew) {
            const float x = place.x > middle ? CHIBI_OFFSCREEN_POSX_R : CHIBI_OFFSCREEN_POSX_L;
            // Comes before SetActive, so that a newcomer doesn't show up at an old place first.
            SetPosChibi(i, {x, static_cast<float>(Chance().Int(-1000, -200))});
            figure.SetActive(true);
        }
        // The walks run side by side, each after its own random delay. Only somebody who was
        // already there may take the curve.
        walks.push_back(StartRoutine(Walk(i, state, place, delayMaxVal * Chance().Float(), curve && !isNew)));
    }
    for (const RoutineHandle& walk : walks) co_await walk;
}

// Faster towards the middle of the way.
Routine Crowd::Walk(size_t index, ChibiListState state, Vec3 place, float delay, bool curve) {
    co_await Seconds(delay);
    Ref<Animator> figure = chibiChara[index];
    const Vec3 start = figure->transform().LocalPosition();
    figure->Play("switch_walk", 0);
    Face(index, place.x > start.x);
    MyTween* walk = MyTween::Add(&figure->gameObject(), WALK_TIME);
    if (curve) {
        walk->MoveBezier(WithDepth(place), WithDepth(start + Vec3(200, -200)), &MyTween::EaseSineInOut);
    } else {
        walk->Move(WithDepth(place), &MyTween::EaseSineInOut);
    }
    // The tween does the moving; this loop fits the steps to its easing. The speed is 0.9 at
    // either end, 1.55 after a quarter of the time and 2.2 in the middle.
    for (float time = 0.0f; time < WALK_TIME; time += Time::Delta()) {
        const float part = time / WALK_TIME;
        figure->SetSpeed(Lerp(0.9f, 2.2f, 2.0f * std::min(part, 1.0f - part)));
        // A walker may cross the line at -370 on the way, so he is sorted anew each frame.
        SetChibiSortingOrder(index);
        co_await NextFrame();
    }
    figure->SetSpeed(1.0f);
    SetPosChibi(index, place);
    Face(index, place.z < 0.0f);
    figure->Play(ClipOf(state, index), 0, Chance().Float());
}

// ---------------------------------------------------------------------------------------------------------
// Their words

void Crowd::SetFukidashiChibi(ChibiListState state) {
    // Hides every balloon and prepares those that have words; ShowFukidashiChibi opens them. Each
    // prepared one also goes back to its place in the table, which undoes an earlier offset.
    const std::span<const Words> words = WordsOf(state);
    for (size_t i = 0; i < FUKIDASHI_CHIBI_NUM; ++i) {
        Balloon& balloon = fukidashiChibi[i];
        balloon.root->SetActive(false);
        balloon.isShown = false;
        if (i >= words.size()) continue;
        const std::string_view text = words[i].text;
        // 26 is the label's size, and the 28 below adds its spacing of 2. A length of 7 gives 26 *
        // 7 + 60 = 242; one line makes a height of 116, two make 144.
        const int32_t width = ToInt(26.0f * MiniGameToolbox::GetStrLength(text, false)) + 60;
        const bool isMirrored = words[i].place.z < 0.0f;
        balloon.sprite->SetImageSize(width, 28 * MiniGameToolbox::GetLine(text) + 88);
        balloon.sprite->SetFlip(isMirrored ? UIBasicSprite::Flip::HORIZONTALLY
                                           : UIBasicSprite::Flip::NOTHING);
        const float w = static_cast<float>(width);
        // Either way the balloon reaches 48 past the root, the point from which it grows. At a
        // width of 242 the plain one spans -194 to 48 with its text at -160, the mirrored one -48
        // to 194 with its text at -15.
        balloon.sprite->transform().SetLocalPosition({isMirrored ? w - 48.0f : 48.0f, 0});
        balloon.label->transform().SetLocalPosition({isMirrored ? -15.0f : 82.0f - w, 56.2f});
        balloon.label->SetParam(CommonLabel::ParamType::TEXT, std::string(text));
        balloon.root->transform().SetLocalPosition({words[i].place.x, words[i].place.y});
        balloon.panel->SetOrder(WORDS);
    }
}

Routine Crowd::ShowFukidashiChibi(size_t index, float delay, SeType seType, Vec3 offset) {
    co_await Seconds(delay);
    constexpr float OPEN_TIME = 0.25f;
    Balloon& balloon = fukidashiChibi[index];
    balloon.isShown = true;
    Sound(seType, 0.9f);
    GameObject& root = *balloon.root;
    root.SetActive(true);
    // Adds to the present place, so repeated calls with an offset move the balloon on until
    // SetFukidashiChibi places it again.
    root.transform().SetLocalPosition(root.transform().LocalPosition() + offset);
    root.transform().SetLocalScale({});
    const float size = currentChibiListState == ChibiListState::OVER ? 1.35f : 1.2f;  // seen from farther off
    MyTween::Add(&root, OPEN_TIME)->Scale({size, size, 1}, &MyTween::EaseSineOut);
    co_await Seconds(OPEN_TIME);
}

void Crowd::HideFukidashiChibi(float time) {
    for (Balloon& balloon : fukidashiChibi) {
        balloon.isShown = false;
        if (!balloon.root->ActiveSelf()) continue;
        // The callback runs after this loop is over, so it holds its own Ref and not the loop's
        // reference.
        Ref<GameObject> root = balloon.root;
        MyTween::Add(root.get(), time)->Scale({}, &MyTween::EaseSineOut)->OnFinish =
            Bind(this, [root] { root->SetActive(false); });
    }
}

void Crowd::ShowFukidashiChibiRamdom() { StartRoutine(ShowAll()); }

Routine Crowd::ShowAll() {
    // Taken once, at the start: a later change of state doesn't change these words, so the state
    // has to be set first. The loop has no end of its own and runs until the routines are stopped,
    // as in Reset.
    const std::span<const Words> words = WordsOf(currentChibiListState);
    while (true) {
        std::vector<size_t> left;
        for (size_t i = 0; i < words.size(); ++i) left.push_back(i);
        while (!left.empty()) {
            const auto drawn = left.begin() + Chance().Int(0, static_cast<int32_t>(left.size()));
            const size_t index = *drawn;
            left.erase(drawn);
            bool isFree = true;  // some share a place
            for (size_t i = 0; i < words.size(); ++i)
                isFree = isFree && !(fukidashiChibi[i].isShown && words[i].place == words[index].place);
            // A word whose place is taken loses its turn for this round, without a wait.
            if (!isFree) continue;
            StartRoutine(ShowForAWhile(index));
            // A balloon takes 0.25 + 3 + 0.25 = 3.5 seconds from opening to closed, and the next
            // follows after 0.75, so no more than about five are up together.
            co_await Seconds(0.75f);
        }
        // Needed for a round that opens nothing, because there are no words or their places are
        // taken; without it the outer loop would never hand back control.
        co_await NextFrame();
    }
}

Routine Crowd::ShowForAWhile(size_t index) {
    constexpr float CLOSE_TIME = 0.25f;
    co_await ShowFukidashiChibi(index, 0.0f, playChibiFukidashiSe ? SeType::COMMON_TALK_2 : SeType::NONE);
    co_await Seconds(3.0f);
    Balloon& balloon = fukidashiChibi[index];
    MyTween::Add(balloon.root.get(), CLOSE_TIME)->Scale({}, &MyTween::EaseSineOut);
    co_await Seconds(CLOSE_TIME);
    // Comes after the closing, so that a word with the same place can't open while this one still
    // shrinks.
    balloon.isShown = false;
}

}  // namespace game::nanametower
