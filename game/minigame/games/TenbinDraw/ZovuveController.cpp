/*
 * Lets a talking figure slide in from the right, say one or two lines in a balloon and slide out
 * again. Create builds the objects once and calls Refresh, which puts him at his starting place
 * out of view. ZovuveAnime runs a whole appearance and takes pose and text from one table by
 * state. The slide moves the inner panel while the trembling moves its parent, so both can run at
 * the same time.
 */
#include "game/minigame/games/TenbinDraw/ZovuveController.h"

#include <algorithm>

#include "engine/figure/Animator.h"
#include "engine/kernel/Time.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Util.h"
#include "game/core/UtilZuzubell.h"
#include "game/minigame/framework/toolbox/Figures.h"
#include "game/minigame/framework/toolbox/Pictures.h"
#include "game/minigame/framework/viewers/TalkBalloon.h"
#include "game/minigame/games/TenbinDraw/Balance.h"

namespace game::tenbindraw {
namespace {

constexpr Vec3 AWAY{2000, 0}, BALLOON_POS{-265, 340}, TXT_OFFSET{0, -2};
constexpr int32_t TXT_SIZE = 45;
constexpr std::string_view IDLE = "father_zovuve_def", TALKING = "father_zovuve_talk";

// His place while he talks, 200 in from the right edge: a view 750 wide gives 375 - 200 = 175.
// Adding AWAY puts him 2000 further right.
Vec3 AppearPos() { return {static_cast<float>(ToInt(UtilZuzubell::ViewSize().x) / 2 - 200), -410}; }

struct Line {
    ZovuveController::ZovuveState state;
    std::string_view pose, text;  // the pose while he talks
};
using State = ZovuveController::ZovuveState;
constexpr std::string_view SCARED = "father_zovuve_over", HAPPY = "father_zovuve_cool",
                           DISAPPOINTED = "father_zovuve_zuzubell";
// The pose also steers the behaviour: TALKING falls back to IDLE once the text is typed, and
// SCARED is already struck before he slides in.
constexpr Line LINES[] = {
    {State::before, TALKING, "[000000]ジュニアよ！\n奥にある財宝の扉を\n開けるには…[-]"},
    {State::before2, TALKING,
     "[E61A1A]右の像[-][000000]と\n[-][E61A1A]同じ大きさのモノ[-][000000]を\n左の皿にのせる\n必要がある！[-"
     "]"},
    {State::practice_cool, HAPPY, "[000000]さすが、ジュニア！\nお宝はいただきだな！[-]"},
    {State::practice_good, TALKING, "[000000]まあまあだが、\n少し重さが\n足りんようだ[-]"},
    {State::practice_zuzubell, DISAPPOINTED, "[000000]全然足らんぞ！\nもっと重くせんか！[-]"},
    {State::practice_over, SCARED, "[000000]アウトだ…。\n本番なら\n死んでいたぞ…[-]"},
    {State::practice_timeover, SCARED, "[000000]描かんかい！[-]"},
    {State::cool, HAPPY, "[000000]宝の山だ！！\nこれで遊んで\nくらせるぞ！[-]"},
    {State::good, TALKING, "[000000]焼き肉でも\n食って帰る？[-]"},
    {State::over, SCARED, "[000000]やばい！\n遺跡が崩れ…[-]"},
    {State::disconnect, TALKING, "[000000]ジュニアよ…\nビビって逃げたか…[-]"},
};
// The result of the search is used without a check for the end, so each state passed in needs its
// row in LINES. A new state has to be added there as well.
const Line& LineOf(State state) { return *std::ranges::find(LINES, state, &Line::state); }

}  // namespace

ZovuveController* ZovuveController::Create(GameObject& ui, Order order) {
    auto* father = Util::CreateObject<ZovuveController>(&ui, "Zovuve");
    father->Build(order);
    father->Refresh();
    return father;
}

void ZovuveController::Build(Order order) {
    zovuveParent = Util::CreateGameObject(&gameObject(), "zovuveParent");
    // The orders stack the frame lowest, the figure above it, and this panel with the balloon on
    // top.
    panelZovuve = &AddPanel(*zovuveParent, "PanelZovuve", order + 2)->gameObject();
    Pictures pictures{ATLAS};
    pictures.Add(AddPanel(*panelZovuve, "PanelZovuveFrame", order)->gameObject(), "ZovuveFrame",
                 "zaded_window");
    GameObject* figure =
        AddFigure(*panelZovuve, "TenbinDraw/Prefabs/", "father_zovuve", "father_zovuve", order + 1);
    figure->transform().SetLocalPosition({0, -119});
    zovuve = figure->GetOrAddComponent<Animator>();

    CommonSprite* balloon = pictures.Add(*panelZovuve, "Fukidashi", "hukidashi_normal_01", BALLOON_POS);
    balloon->SetSpriteType(UIBasicSprite::Type::SLICED);
    balloon->SetImageSize(510, 300);
    CommonLabel* text = pictures.Text(balloon->gameObject(), "Fukidashi_txt", TXT_SIZE, 0, "");
    m_talk = balloon->gameObject().AddComponent<TalkBalloon>();
    m_talk->Init(balloon->gameObject(), *text,
                 {.textSize = TXT_SIZE,
                  .lineDown = 0,
                  .openTime = 0.3f,
                  .closeTime = 0.3f,
                  .openEase = &MyTween::EaseBackOut,
                  .closeEase = &MyTween::EaseSineIn});
}

// Routines and tweens are stopped before the positions are set; a slide still running would
// otherwise move the panel again. The parent goes back to zero because the trembling may have been
// cut off while he was lifted.
void ZovuveController::Refresh() {
    StopRoutines();
    m_talk->Reset();
    Util::ClearMyTween(panelZovuve.get());
    zovuveParent->transform().SetLocalPosition({});
    panelZovuve->transform().SetLocalPosition(AppearPos() + AWAY);
    Play(IDLE);
}

// Asking for the pose he already has does nothing, so a running animation is not started over.
void ZovuveController::Play(std::string_view pose) {
    if (zovuve->CurrentState().name != pose) zovuve->Play(pose);
}

Routine ZovuveController::ZovuveAnime(ZovuveState mode) {
    const bool isScared = LineOf(mode).pose == SCARED;
    if (isScared) Play(SCARED);
    MyTween::Add(panelZovuve.get(), 1.0f)->Move(AppearPos(), &MyTween::EaseCubicOut);
    // As long as the tween above; change both together, or the balloon opens before he has
    // arrived.
    co_await Seconds(1.0f);
    co_await m_talk->Open();
    co_await Talk(mode, mode == ZovuveState::over ? 2.6f : 1.3f);
    // The second line is typed into the same open balloon, so he stays in place between the two.
    if (mode == ZovuveState::before) co_await Talk(ZovuveState::before2, 1.3f);
    co_await m_talk->Close();
    MyTween::Add(panelZovuve.get(), 0.3f)->Move(AppearPos() + AWAY, &MyTween::EaseCubicIn);
    co_await Seconds(0.3f);
    // Only after he has left, so a happy or scared pose lasts through the way out.
    Play(IDLE);
}

Routine ZovuveController::Talk(ZovuveState mode, float displayTime) {
    const Line& line = LineOf(mode);
    Play(line.pose);
    co_await m_talk->Type(std::string(line.text), TXT_OFFSET);
    if (line.pose == TALKING) Play(IDLE);
    // Counted from the end of the typing, so a long text does not shorten the time to read it.
    co_await Seconds(displayTime);
}

void ZovuveController::Shake(float fadeTime) { StartRoutine(_Shake(fadeTime)); }

// Each pass lifts him for one frame and puts him back for the next, hence two frames of time per
// pass. With a fadeTime of 2 the lift is 15 after one second and stays at 30 from the second on.
// The loop has no end of its own, and fadeTime must be above zero because it divides.
Routine ZovuveController::_Shake(float fadeTime) {
    constexpr float HEIGHT = 30.0f;
    for (float t = 0.0f;; t += 2.0f * Time::Delta()) {
        const float strength = std::min(t / fadeTime, 1.0f);
        zovuveParent->transform().SetLocalPosition({0, HEIGHT * strength});
        co_await NextFrame();
        zovuveParent->transform().SetLocalPosition({});
        co_await NextFrame();
    }
}

}  // namespace game::tenbindraw
