/*
 * Runs the ninja who comments on the player's pushes. Create builds figure, smoke and balloon
 * under one root and leaves her in the resting state that Refresh sets. Greet and Judge only
 * choose the words; Appear does the jump and the talking. Disappear plays the smoke and then goes
 * back through Refresh, so she can appear again.
 */
#include "game/minigame/games/SlideDoor/Bear.h"

#include "engine/widget/UIPanel.h"
#include "game/core/MyTween.h"
#include "game/core/Util.h"
#include "game/minigame/framework/toolbox/Figures.h"
#include "game/minigame/framework/toolbox/Pictures.h"
#include "game/minigame/framework/viewers/TalkBalloon.h"
#include "game/minigame/games/SlideDoor/Viewers.h"
#include "game/sound/SoundManager.h"

namespace game::slidedoor {
namespace {

constexpr Vec3 DEFAULT_POS{200, -1400}, APPEAR_POS{200, -500}, BALLOON_POS{-295, 410};
constexpr Vec2 BALLOON_SIZE{540, 256};
constexpr Order ORDER = 100;

std::string LineFor(GameResusltType practice) {
    switch (practice) {
        case GameResusltType::CRAZY: return "見事じゃ！\n本番も頼むぞ！";
        case GameResusltType::NICE: return "まあまあじゃな。\nもう少し度胸をみせい";
        case GameResusltType::CHICKEN: return "全然だめじゃ！\nもっと気合をいれい！";
        case GameResusltType::OVER: return "オイ！\n殿起きちゃうでしょうが！";
        case GameResusltType::TIME_OVER: return "ほほー\n練習など不要とな？";
        default: return "殿はもうお休みじゃ！";
    }
}

}  // namespace

Bear* Bear::Create(GameObject& ui) {
    auto* bear = Util::CreateObject<Bear>(&ui, "Zovuve");
    GameObject& root = bear->gameObject();
    bear->m_figure = AddFigure(root, "SlideDoor/Prefabs/", "sinobi_zovuve", "figure", ORDER);
    bear->m_smoke = AddFigure(root, "SlideDoor/Prefabs/", "32_effect_smoke", "smoke", ORDER + 1, false);
    Pictures pictures{ATLAS};
    GameObject& panel = AddPanel(root, "PanelFukidashi", ORDER + 2)->gameObject();
    CommonSprite* plate = pictures.Add(panel, "fukidashi", "hukidashi_normal_01", BALLOON_POS);
    plate->SetSpriteType(UIBasicSprite::Type::SLICED);
    plate->SetImageSize(BALLOON_SIZE);
    pictures.Add(plate->gameObject(), "arrow", "hukidashi_arrow_01", {150, BALLOON_SIZE.y * -0.5f + 11.0f},
                 Pivot::TOP);
    CommonLabel* text = pictures.Text(plate->gameObject(), "Fukidashi_txt", 42, 0, "");
    text->SetParam(CommonLabel::ParamType::COLOR, Color{0, 0, 0});
    bear->m_talk = plate->gameObject().AddComponent<TalkBalloon>();
    bear->m_talk->Init(plate->gameObject(), *text, {.textSize = 42, .lineDown = 0});
    // The balloon drives the figure: she moves her mouth while a line is spoken and returns to her
    // default pose when it falls silent.
    bear->m_talk->onTalk += Bind(bear, [bear] { AskFigure(*bear->m_figure, "talk"); });
    bear->m_talk->onSilent += Bind(bear, [bear] { AskFigure(*bear->m_figure, "def"); });
    bear->Refresh();
    return bear;
}

void Bear::Refresh() {
    Util::ClearMyTween(&gameObject());
    transform().SetLocalPosition(DEFAULT_POS);
    m_figure->transform().SetLocalScale({1, 1, 1});
    m_smoke->SetActive(false);
    m_talk->Reset();
}

Routine Bear::Greet() {
    return Appear({"殿はもうお休みじゃ！", "音をたてずに、\nふすまを素早く\n閉めるのじゃ"});
}

Routine Bear::Judge(GameResusltType practice) { return Appear({LineFor(practice)}); }

void Bear::Stand() { transform().SetLocalPosition(APPEAR_POS); }

// Starts from DEFAULT_POS even if she already stands there, so each visit has the whole jump. She
// rises 50 above her place, to y = -450, and then settles at -500.
Routine Bear::Appear(std::vector<std::string> lines) {
    transform().SetLocalPosition(DEFAULT_POS);
    MyTween::Add(&gameObject(), 0.5f)->Move(APPEAR_POS + Vec3(0, 50), &MyTween::EaseCircOut);
    // A little longer than the tween of 0.5 seconds, so that the first move has ended before the
    // second one starts on the same object.
    co_await Seconds(0.55f);
    MyTween::Add(&gameObject(), 0.15f)->Move(APPEAR_POS, &MyTween::EaseSineIn);
    co_await Seconds(0.15f);
    MyTween::Add(m_figure.get(), 0.1f, 0.0f, MyTween::Loop::PING_PONG_ONCE)
        ->Scale({1.1f, 0.9f, 1}, &MyTween::EaseSineOut);
    // Only the last line closes the balloon: of the two lines in Greet the first passes false, the
    // second true.
    for (size_t i = 0; i < lines.size(); ++i) co_await m_talk->Say(lines[i], 1.3f, {}, i + 1 == lines.size());
}

Routine Bear::Disappear() {
    constexpr float TIME = 0.3f;
    Sound(SeType::FUSUMA_ZOVUVEDISAPPEAR);
    m_smoke->SetActive(true);
    AskFigure(*m_figure, "smoke");
    MyTween::Add(m_figure.get(), TIME)->Scale({0, 2, 1}, &MyTween::EaseLiner);
    // She has shrunk to no width after 0.3 seconds; the rest of the wait belongs to the smoke,
    // which Refresh switches off. Refresh also gives her back her scale, far below at DEFAULT_POS.
    co_await Seconds(0.8f);
    Refresh();
    AskFigure(*m_figure, "def");
}

}  // namespace game::slidedoor
