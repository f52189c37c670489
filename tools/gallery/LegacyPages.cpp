// What the older games draw with: every kind of picture, flat and in the battle view, and how figures speak.
#include <cmath>

#include "game/minigame/legacy/BearStrip.h"
#include "game/minigame/legacy/Draw.h"
#include "game/minigame/legacy/SpeechBalloons.h"
#include "game/minigame/legacy/Stage.h"
#include "game/scene/BaseSceneController.h"
#include "game/scene/SceneObjects.h"
#include "tools/gallery/Pages.h"

using namespace engine;
using namespace game;

namespace gallery {
namespace {

constexpr Color RAINBOW[] = {Color::Rgb(0xFF3B6B), Color::Rgb(0xFFD93B), Color::Rgb(0x3CCB6C),
                             Color::Rgb(0x8FE3FF)};

class LegacyPage : public BaseSceneController {
public:
    // OnAwake calls this unchecked, so it has to be set before the page wakes; Open sees to that.
    void (*build)(LegacyPage& page) = nullptr;
    Ref<game::Stage> stage;
    Ref<Strip> rope;
    Sweep sweep;
    SpeechBalloons balloons;
    int32_t step = 0;

protected:
    void OnAwake() override {
        stage = game::Stage::Create(gameObject());
        stage->setBackColor(Color::Rgb(0x2D1197));
        build(*this);
    }
    void OnFrame() override {
        ++step;
        // Pages that draw no rope, such as the speech page, stop here, and the sweep is not drawn
        // either.
        if (!rope) return;
        for (size_t i = 0; i < rope->sections.size(); ++i) {  // it swings, the more the farther down
            // Section 0 hangs still; section 3 swings at most 12 to either side. Adding i to the
            // angle puts each section out of step with the one above, which bends the rope into a
            // wave.
            const float way = static_cast<float>(i) *
                              std::sin(static_cast<float>(step) * 0.1f + static_cast<float>(i)) * 4.0f;
            // 28 is half of the 56 that DrawKinds gives the rope as its width, so the strip keeps
            // its width while it shifts.
            rope->sections[i].from = way - 28.0f;
            rope->sections[i].to = way + 28.0f;
        }
        rope->Changed();
        // The count runs up to 119, then -1 is passed for 120 frames, and at step 240 it starts
        // again from 0.
        sweep.Draw(stage->ui(), step % 240 < 120 ? step % 240 : -1);
    }
};

template <void (*BUILD)(LegacyPage& page)>
void Open(GameObject& root) {
    // A root at rest keeps the new page from waking within MakeScene, before build is set; the
    // second SetActive then lets OnAwake run with it. BUILD is a template argument so that
    // Open<Flat> is a plain function and fits a SceneEntry.
    root.SetActive(false);
    MakeScene<LegacyPage>(root)->build = BUILD;
    root.SetActive(true);
}

// The same in both views: `z` moves it away.
void DrawKinds(LegacyPage& page, GameObject& view, float z) {
    const auto at = [z](float x, float y) { return Vec3(x, y, z); };
    drawZoomImage(view, "Legacy/heart", {.at = at(110, 130)});
    drawZoomImage(view, "Legacy/heart",
                  {.at = at(250, 130), .size = {0, 50}, .scale = {-1, 1}, .angles = {0, 0, 30}});
    drawZoomImage(view, "Legacy/heart", {.at = at(360, 130), .part = Rect{0, 0, 50, 92}});
    drawZoomMono(view, {.at = at(460, 130), .size = {90, 90}, .color = Color::Rgb(0x3CCB6C, 0.6f)});
    drawImageNumber(view, "AtlasBeerPour/watch_", 407, {.count = 5}, {.at = at(375, 30), .size = {30, 55}});
    makeFreeWindow(view, "Legacy/window_maru", {.at = at(630, 130), .size = {190, 150}});
    drawFlatPanel(view, "Legacy/heart", {.at = at(140, 330), .size = {250, 140}});
    // Kept in the page, as OnFrame bends its sections from then on.
    page.rope =
        drawZaku(view, "Legacy/leaf", 8, false, {.at = at(370, 250), .pivot = Pivot::TOP, .size = {56, 240}});
    panGrad(*makeGrad(view, RAINBOW, false, {.at = at(500, 250), .pivot = Pivot::TOP, .size = {50, 240}}),
            140.0f);
    drawKonoha(view, "Legacy/leaf", false, {.at = at(640, 330)});
    drawFlipImage(view, "Legacy/tail", false, {.at = at(160, 560)}, -4.0f);
    const FreeQuad hearts[] = {
        {{-60, 0}}, {{0, -30}, {50, 46}}, {{60, 0}, {70, 64}, 0.0f, Color::Rgb(0x8FE3FF)}};
    drawFreeMesh(view, "Legacy/heart", hearts, {.at = at(400, 580)});
    mountText(view, "文字も絵のあいだに", {.at = at(620, 580), .size = 30, .box = {240, 90}});
    makeModel(view, "Legacy/effect_heart_1", {.at = at(375, 700)});
}

void Flat(LegacyPage& page) {
    DrawKinds(page, page.stage->game(), 0.0f);
    // The stripes stand 180 apart and are 150 wide, which leaves 30 between them. Each takes its
    // own colour, so RAINBOW needs at least as many entries as this loop has turns.
    for (int i = 0; i < 4; ++i)  // a window into the picture above, and one that shows it twice as large
        drawZoomMono(
            page.stage->clipped(),
            {.at = {100.0f + 180.0f * static_cast<float>(i), 1000}, .size = {150, 300}, .color = RAINBOW[i]});
    page.stage->scamClip(0, {60, 900, 630, 120});
    concuField(page.stage->game(), "Legacy/leaf", 30, 1.5f, 50);
}

void Battle(LegacyPage& page) {
    page.stage->btCamZoom(667);
    page.stage->SetBase({});
    DrawKinds(page, page.stage->battle(), 0.0f);
    // They are drawn from the nearest, z 0, to the farthest, z 1200, so drawing order alone would
    // put the farthest on top.
    for (int i = 0; i < 5; ++i)  // the farther one lies below, whoever was drawn first
        drawZoomImage(page.stage->battle(), "Legacy/target",
                      {.at = {300.0f + 40.0f * static_cast<float>(i), 900, 300.0f * static_cast<float>(i)}});
    // Turned by 90 degrees about x, the picture lies flat like a floor, and 1800 becomes its depth
    // instead of its height. Order -1 puts it below the figures drawn before it.
    drawFlatPanel(page.stage->battle(), "Legacy/heart",
                  {.at = {375, 1200, 0},
                   .pivot = Pivot::BOTTOM,
                   .size = {700, 1800},
                   .angles = {90, 0, 0},
                   .order = -1});
}

void Speech(LegacyPage& page) {
    GameObject& ui = page.stage->ui();
    page.balloons.migAllFuki(ui, "一文字ずつ\n話します。^NP次のページです。",
                             {.at = {210, 400}, .isTyped = true, .voice = BalloonVoice::BEAR});
    page.balloons.migAllFuki(ui, "トゲトゲ！",
                             {.at = {540, 400}, .frame = BalloonFrame::TOGE, .hand = 1, .shakes = true});
    static constexpr Fuki OTHERS[] = {{.at = {210, 720}, .frame = BalloonFrame::MARU_W, .isFlipped = true},
                                      {.at = {520, 820}, .frame = BalloonFrame::CUT, .breathes = true}};
    for (const Fuki& look : OTHERS)
        makeGameObject(ui, "balloon")->AddComponent<SpeechBalloon>()->Init("こんにちは", look);
    BearStrip::cutinZovuve(ui, {.figure = "ui_zovuve", .at = {575, 60}, .isCut = true});
}

// These names are whole, without a slash at the end: their builders read no subject.
constexpr SceneEntry PAGES[] = {
    {"legacy/flat", Open<Flat>}, {"legacy/battle", Open<Battle>}, {"legacy/speech", Open<Speech>}};

}  // namespace

std::span<const SceneEntry> LegacyPages() { return PAGES; }

}  // namespace gallery
