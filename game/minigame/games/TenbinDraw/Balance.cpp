/*
 * Builds a beam balance, with a statue on the right pan and the sheet to draw on over the left,
 * and plays what happens to them as routines. One canvas texture feeds the ink, the outline, the
 * glow and the clip of the stone, so they all take the shape of the same drawing. The beam's angle
 * is kept only in the arm joint, and the beam's motions start from what is read there. Refresh
 * returns to the state Create recorded, after which SetStatue has to choose and size a statue.
 */
#include "game/minigame/games/TenbinDraw/Balance.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/kernel/Time.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Assets.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/minigame/framework/toolbox/Figures.h"
#include "game/minigame/framework/toolbox/GameObjectRewinder.h"
#include "game/minigame/framework/toolbox/MiniGameToolbox.h"
#include "game/minigame/framework/toolbox/Pictures.h"
#include "game/sound/SoundManager.h"

namespace game::tenbindraw {
namespace {

// Degrees around z, where a negative angle lowers the right pan. The stone, on the left, needs a
// positive one to go down.
constexpr float START_ANGLE = -25.0f;     // the statue down, the empty pan up
constexpr float TOO_HEAVY_ANGLE = 27.0f;  // the stone down
constexpr float GIVES_TO = -22.0f;        // for a stone that is much too light
constexpr Vec3 BASE_POS{0, -10}, PARCHMENT_AWAY{-700, 0}, PAN_TOP{0, 48};
// The glows take one order each from ORDER_GLOW on, 3 to 18, so GLOWS cannot exceed 16 without
// reaching ORDER_LINE. The stone at 21 covers the ink at 20; ORDER_DRAW_FRONT is for the moment
// when ink has to lie over stone.
constexpr Order ORDER_STATUE = 1, ORDER_SHEET = 2, ORDER_GLOW = 3, ORDER_LINE = 19, ORDER_DRAW = 20,
                ORDER_STONE = 21, ORDER_DRAW_FRONT = 22, ORDER_BALANCE = 30;
constexpr int32_t GLOWS = 16, LINES = 12;
constexpr float LINE_WIDTH = 6.0f;
constexpr Color LINE = Color::Rgb(0x2B1740);
// Faint, as the glows lie nearly on one another and add up: sixteen times 0.07 is 1.12, enough for
// full yellow. Alpha starts at 0 for ChangeToStone to raise.
constexpr Color GLOW{0.07f, 0.07f, 0.0f, 0.0f};
constexpr Color CLEAR{0, 0, 0, 0}, RED{1, 0, 0};

struct StatueRow {
    std::string_view picture;
    Balance::ScaleRange scale;
};
constexpr StatueRow STATUE_ROWS[Balance::STATUES] = {
    {"doguu_01", {654, 1067}}, {"moai_01", {715, 1166}}, {"bronze_zaded_01", {671, 1095}}};

// A record of 0 gives a level beam; 100 leaves it 5 degrees down on the statue's side.
float LevelFor(int32_t record) { return static_cast<float>(record) * -0.05f; }   // of a stone that can win
float Quarter(float part) { return static_cast<float>(Sin(part * PI * 0.5f)); }  // slower towards the end
// Slower at the beginning: half the time brings 0.29 of the way, where Quarter has already made
// 0.71.
float QuarterIn(float part) { return 1.0f - static_cast<float>(Cos(part * PI * 0.5f)); }

CommonLabel* AddWeight(Pictures& pictures, GameObject& parent, std::string name, Color outline) {
    CommonLabel* label = pictures.Text(parent, std::move(name), 54, 5, "");
    label->SetParam(CommonLabel::ParamType::EFFECT_OUT_LINE_COLOR, outline);
    label->SetDepth(50);
    return label;
}

}  // namespace

Balance::ScaleRange Balance::StatueScale(int32_t statue) {
    return STATUE_ROWS[std::clamp(statue, 0, STATUES - 1)].scale;
}

// ---------------------------------------------------------------------------------------------------------
// Build

Balance* Balance::Create(GameObject& scene) {
    auto* balance = Util::CreateObject<Balance>(&scene, "PanelMain");
    balance->panelBalance = AddPanel(balance->gameObject(), "PanelBalance", ORDER_BALANCE);
    GameObject& panel = balance->panelBalance->gameObject();
    balance->BuildStand(panel);
    balance->BuildBeam(panel);
    // The sheet hangs on the left pan, so the beam must be built first. The starting tilt is set
    // before the restore point, or Refresh would return to a level beam.
    balance->BuildSheet(balance->balanceScaleL->gameObject());
    balance->BalanceAngleChange(START_ANGLE);
    balance->m_rewinder = panel.AddComponent<GameObjectRewinder>()->SetupAllChildObject();
    balance->m_rewinder->MakeRestorePoint(true);
    return balance;
}

void Balance::BuildStand(GameObject& panel) {
    Pictures pictures{ATLAS, -20};
    float y = -407.0f;
    for (int32_t part = 0; part < 5; ++part, y -= 229.0f)
        pictures.Add(panel, "StandBody", "stand_02", {0, y});
    pictures.Add(panel, "StandBodyHead", "stand_03", {0, -263});
    CommonSprite* left = pictures.Add(panel, "StandCeilL", "stand_01", {0.5f, -170}, Pivot::RIGHT);
    CommonSprite* right = pictures.Add(panel, "StandCeilR", "stand_01", {-0.5f, -170}, Pivot::LEFT);
    right->SetFlip(UIBasicSprite::Flip::HORIZONTALLY);
    left->transform().SetLocalPosition({0.5f, -170});
    right->transform().SetLocalPosition({-0.5f, -170});
}

void Balance::BuildBeam(GameObject& panel) {
    Pictures pictures{ATLAS, -2};
    armJoint = Util::CreateGameObject(&panel, "ArmJoint");
    armJoint->transform().SetLocalPosition(BASE_POS + Vec3(0, 57));
    // The left side is the right one mirrored by a scale of -1. The pan is mirrored once more,
    // which cancels out, so the sheet and the weight on it read the right way round. Each pan ends
    // up 112 + 110.5 - 0.5 = 222 from the middle.
    const auto addSide = [&](std::string side, float way, Ref<GameObject>& joint, Ref<CommonSprite>& pan) {
        CommonSprite* arm =
            pictures.Add(*armJoint, "BalanceArm" + side, "balance_arm_01", {112.0f * way, -24.5f});
        arm->transform().SetLocalScale({way, 1, 1});
        joint = Util::CreateGameObject(&arm->gameObject(), "ScaleJoint" + side);
        joint->transform().SetLocalPosition({110.5f, -24.5f});
        pan = pictures.Add(*joint, "BalanceScale" + side, "balance_scale_01", {-0.5f, 24.5f});
        pan->SetDepth(5);
        pan->transform().SetLocalScale({way, 1, 1});
    };
    addSide("R", 1.0f, scaleJointR, balanceScaleR);
    addSide("L", -1.0f, scaleJointL, balanceScaleL);
    balanceBase = pictures.Add(panel, "BalanceBase", "balance_base_01", BASE_POS);

    GameObject& pan = balanceScaleR->gameObject();
    for (int32_t i = 0; i < STATUES; ++i) {
        const auto texture =
            Assets::LoadResTex2d("Prefabs/TenbinDraw/Textures/", "tex_tenbindraw", STATUE_ROWS[i].picture);
        // The pivot is the middle of the lower edge, so a statue keeps its foot on the pan at any
        // scale. Without a texture the sprite stays empty, and SetStatue allows for that.
        m_statues[i] = Util::CreateObject<SpriteRenderer>(&pan, "Statue", false);
        if (texture)
            m_statues[i]->SetSprite(Sprite::FromTexture(
                texture, {0, 0, static_cast<float>(texture->Width()), static_cast<float>(texture->Height())},
                {0.5f, 0.0f}));
        m_statues[i]->SetSortingOrder(ORDER_STATUE);
        m_statues[i]->transform().SetLocalPosition(PAN_TOP);
    }
    statueSprite = m_statues[0];

    pictures.depth = 10;
    arrow = pictures.Add(pan, "Arrow", "arrow_up");
    arrow->SetFlip(UIBasicSprite::Flip::VERTICALLY);
    arrow->transform().SetLocalScale({2, 2, 1});
    arrowTxt = pictures.Text(pan, "ArrowText", 44, 5, "この大きさを覚えろ！");
    arrowTxt->SetParam(CommonLabel::ParamType::EFFECT_OUT_LINE_COLOR, RED);
    arrow->SetAlpha(0.0f);
    arrowTxt->SetAlpha(0.0f);
    weightTextStatue = AddWeight(pictures, pan, "StatueWeight", BLACK);
    weightTextDraw = AddWeight(pictures, balanceScaleL->gameObject(), "DrawWeight", RED);
}

void Balance::BuildSheet(GameObject& pan) {
    constexpr Vec2 SIZE{Canvas::WIDTH, Canvas::HEIGHT};
    panelSketchBook = AddPanel(pan, "PanelSketchBook", ORDER_SHEET);
    GameObject& book = panelSketchBook->gameObject();
    book.transform().SetLocalPosition(SKETCH_POS);
    Pictures pictures{ATLAS};
    parchment = Util::CreateGameObject(&book, "Parchment");
    parchment->transform().SetLocalPosition(PARCHMENT_AWAY);
    m_paper = pictures.Add(*parchment, "Parchment", "parchment_02");
    m_paper->transform().SetLocalScale({1.1f, 1.2f, 1});
    parchment->SetActive(false);  // wide screens reach to where it waits

    // The stone shows where the sheet is painted.
    panelTextureMask = AddPanel(book, "panelTextureMask", ORDER_STONE);
    // The panel shows only where the canvas is painted, so the stone takes the shape of the
    // drawing. Alpha 0 hides it until ShowStone.
    panelTextureMask->SetTextureClip(canvas.GetTexture(), {}, SIZE);
    panelTextureMask->SetAlpha(0.0f);
    GameObject& mask = panelTextureMask->gameObject();
    pictures.Solid(mask, "StoneTexBack", Color::Rgb(0x1F1F1F), SIZE, {}, Pivot::CENTER);
    CommonSprite* stone = pictures.Add(mask, "StoneTex", "stone_texture_01");
    stone->SetSpriteType(UIBasicSprite::Type::TILED);
    stone->SetImageSize(SIZE);

    const auto addInk = [&](GameObject& parent, std::string name, Order order, Color color) {
        auto* ink = Util::CreateObject<SpriteRenderer>(&parent, std::move(name));
        ink->SetSprite(Sprite::FromTexture(canvas.GetTexture()));
        ink->SetSortingOrder(order);
        ink->SetColor(color);
        return ink;
    };
    drawSprite = addInk(book, "Draw", ORDER_DRAW, BLACK);
    for (int32_t i = 0; i < LINES; ++i) {
        // Twelve copies 30 degrees apart, each 6 from the centre: number 0 at (6, 0), number 3 at
        // (0, 6). Lying under the stone, they stick out around it as an outline.
        const float angle = 360.0f * static_cast<float>(i) / LINES;
        SpriteRenderer* line = addInk(book, "StoneLine", ORDER_LINE, CLEAR);
        line->transform().SetLocalPosition(Vec3(CosDegrees(angle), SinDegrees(angle)) * LINE_WIDTH);
        m_stoneLine.push_back(line);
    }
    drawSpriteAddContainer = Util::CreateGameObject(&book, "Additives");
    const std::shared_ptr<Material> glow =
        MiniGameToolbox::CreateMaterial(MiniGameToolbox::BlendMode::Additive);
    for (int32_t i = 0; i < GLOWS; ++i) {
        drawSpriteAdd.push_back(
            addInk(*drawSpriteAddContainer, "Additive" + std::to_string(i + 1), ORDER_GLOW + i, GLOW));
        drawSpriteAdd.back()->SetMaterial(glow);
    }
    drawSpriteAddContainer->SetActive(false);
}

void Balance::Refresh() {
    gameObject().SetActive(true);
    // Covers the objects under the panel but not the pixels of the canvas, which are cleared on
    // their own. The ink's order is set as well, since a CompareWeights that was broken off would
    // leave it in front.
    m_rewinder->Restore(true);
    canvas.Clear();
    drawSprite->SetSortingOrder(ORDER_DRAW);
    ShowStatueWeight(-1);
    ShowDrawWeight(-1);
}

// Shows a statue at `scale` thousandths and returns its weight. It hides no other statue, so it
// belongs after Refresh. The scale has to be set before the arrow and the labels are placed,
// because StatueTop reads it.
int32_t Balance::SetStatue(int32_t statue, int32_t scale) {
    statueSprite = m_statues[std::clamp(statue, 0, STATUES - 1)];
    statueSprite->gameObject().SetActive(true);
    const float part = static_cast<float>(scale) * 0.001f;
    statueSprite->transform().SetLocalScale({part, part, 1});
    const Vec3 foot = statueSprite->transform().LocalPosition();
    arrow->transform().SetLocalPosition(StatueTop() + Vec3(0, 115));
    arrowTxt->transform().SetLocalPosition(arrow->transform().LocalPosition() - Vec3(270, 0));
    weightTextStatue->transform().SetLocalPosition((foot + StatueTop()) * 0.5f);
    // Without a picture there is nothing to count; the weight is then 1, not 0.
    if (!statueSprite->GetSprite()) return 1;
    const std::vector<uint8_t>& pixels = statueSprite->GetSprite()->texture->Pixels();
    int32_t count = 0;
    // Four bytes to a pixel with alpha last: 3, 7, 11 and so on. Faint edges count in full, and
    // the size comes in only afterwards, as a percentage: 850 becomes 85.
    for (size_t alpha = 3; alpha < pixels.size(); alpha += 4) count += pixels[alpha] > 0 ? 1 : 0;
    return CalcStatueWeight(count, static_cast<float>(scale) / 10.0f);
}

Vec3 Balance::StatueTop() const {
    return statueSprite->transform().LocalPosition() +
           Vec3(0, statueSprite->Size().y * statueSprite->transform().LocalScale().y);
}

// ---------------------------------------------------------------------------------------------------------
// The beam

// Both pans hang level whatever the beam does.
void Balance::BalanceAngleChange(float angle) {
    armJoint->transform().SetLocalAngles({0, 0, angle});
    scaleJointR->transform().SetLocalAngles({0, 0, -angle});
    // Same sign as the beam, unlike the right joint: the arm above it is mirrored, which turns the
    // sense of rotation round.
    scaleJointL->transform().SetLocalAngles({0, 0, angle});
}

float Balance::BalanceAngle() const {
    const float angle = armJoint->transform().LocalAngles().z;
    // Angles may be read back as 0 to 360, so a beam set to -25 that reads as 335 is returned as
    // -25.
    return angle < 180.0f ? angle : angle - 360.0f;
}

Routine Balance::Verdict(GameResusltType type, int32_t record, int32_t drawWeight, Action<> slam) {
    if (type == GameResusltType::CHICKEN) return FallBack(record);
    if (type == GameResusltType::OVER) return ThrowStatue(std::move(slam));
    return Settle(record, drawWeight);
}

Routine Balance::WeighPractice(GameResusltType type, int32_t record) {
    const float from = BalanceAngle();
    const float end = type == GameResusltType::CHICKEN ? START_ANGLE
                      : type == GameResusltType::OVER  ? TOO_HEAVY_ANGLE
                                                       : LevelFor(record);
    Sound(SeType::JONES_BALANCE_1);
    co_await Swing(from, type == GameResusltType::CHICKEN ? GIVES_TO : end + 0.15f * (end - from), 0.25f);
    co_await Swing(BalanceAngle(), end, 0.15f);
}

Routine Balance::SwingBack() { return Swing(BalanceAngle(), START_ANGLE, 0.2f); }

// It makes up its mind six times.
Routine Balance::Settle(int32_t record, int32_t drawWeight) {
    constexpr float HALF_TIMES[] = {0.25f, 0.3f, 0.35f, 0.3f, 0.3f, 0.25f};
    const float part = static_cast<float>(record) * 0.001f, end = LevelFor(record);
    float from = BalanceAngle();
    // The first swing goes far past the end. With a record of 100 and a drawing of 1000, `end` is
    // -5 and `to` is -5 + 20 + 2 - 0.1 = 16.9.
    float to = end + 20.0f + static_cast<float>(drawWeight) * 0.01f * 0.2f - part;
    for (size_t i = 0; i < std::size(HALF_TIMES); ++i) {
        Sound(i % 2 == 0 ? SeType::JONES_BALANCE_1 : SeType::JONES_BALANCE_2);
        co_await Swing(from, to, HALF_TIMES[i]);
        // The next goal lies on the other side of the end by a quarter of the swing just made:
        // after -25 to 16.9 it is -5 - 10.475 = -15.475. At i = 4 the goal is the end itself,
        // because the sixth swing is the last.
        const float next = i + 2 == std::size(HALF_TIMES) ? end : end - 0.25f * (to - from);
        from = to;
        to = next;
    }
    co_await Seconds(0.3f);
}

// Speeds up over the first half of the way and slows down over the second, so it takes twice
// `halfTime` plus a rest of 0.05 seconds. With a `halfTime` of 0 neither loop runs and nothing is
// divided by it.
Routine Balance::Swing(float from, float to, float halfTime) {
    const float half = (to - from) * 0.5f;
    for (float t = 0.0f; t < halfTime; t += Time::Delta()) {
        BalanceAngleChange(from + half * QuarterIn(t / halfTime));
        co_await NextFrame();
    }
    for (float t = 0.0f; t < halfTime; t += Time::Delta()) {
        BalanceAngleChange(from + half + half * Quarter(t / halfTime));
        co_await NextFrame();
    }
    co_await Seconds(0.05f);
}

// It gives a little, thinks better of it, and the stone hops.
Routine Balance::FallBack(int32_t record) {
    constexpr float TIME = 0.25f;
    Sound(SeType::JONES_BALANCE_1);
    const float from = BalanceAngle(), way = GIVES_TO - from;
    for (float t = 0.0f; t < TIME; t += Time::Delta()) {
        BalanceAngleChange(from + way * Quarter(t / TIME));
        co_await NextFrame();
    }
    co_await Seconds(0.1f);
    for (float t = 0.0f; t < TIME; t += Time::Delta()) {
        BalanceAngleChange(from + way * (1.0f - QuarterIn(t / TIME)));
        co_await NextFrame();
    }
    // A larger record hops higher and longer: 400 gives 15 high in 0.15 seconds. The added 0.1
    // keeps the time above zero for a record of 0, as it is a divisor below.
    const float height = static_cast<float>(record) * 0.001f / 0.8f * 30.0f, time = height / 300.0f + 0.1f;
    const Vec3 rest = panelSketchBook->transform().LocalPosition();
    for (float t = 0.0f; t < time; t += Time::Delta()) {
        panelSketchBook->transform().SetLocalPosition(
            rest + Vec3(0, height * static_cast<float>(Sin(t * PI / time))));
        co_await NextFrame();
    }
    panelSketchBook->transform().SetLocalPosition(rest);
    co_await Seconds(0.6f);
}

// The stone slams its pan down, and the statue flies.
Routine Balance::ThrowStatue(Action<> slam) {
    constexpr float SLAM = 0.4f, FLIGHT = 0.5f, HEIGHT = 200.0f;
    Sound(SeType::JONES_BALANCE_1);
    const float from = BalanceAngle(), way = TOO_HEAVY_ANGLE - from;
    for (float t = 0.0f; t < SLAM; t += Time::Delta()) {
        const float part = t / SLAM;
        // Cubed, so the fall gathers speed: after half the time only an eighth of the way is done.
        BalanceAngleChange(from + way * part * part * part);
        co_await NextFrame();
    }
    // Runs alongside the flight. Its 0.4 seconds are over before the 0.8 that follow here, so the
    // panel is back at rest when this routine ends.
    StartRoutine(ShakeScreen(&panelBalance->gameObject(), 0.4f, 1.0f));
    slam();
    Sound(SeType::SAMURAI_PUT_PILLAR);
    const Vec3 rest = statueSprite->transform().LocalPosition();
    for (float t = 0.0f; t < FLIGHT; t += Time::Delta()) {
        statueSprite->transform().SetLocalPosition(
            rest + Vec3(0, HEIGHT * static_cast<float>(Sin(t * PI / FLIGHT))));
        co_await NextFrame();
    }
    statueSprite->transform().SetLocalPosition(rest);
    co_await Seconds(0.3f);
}

Routine Balance::TenbinExit(Ref<GameObject> backCamera) {
    Random& dice = Chance();
    const Vec3 start = panelBalance->transform().LocalPosition();
    for (float t = 0.0f; t < 0.14f; t += Time::Delta()) {
        const float part = t / 0.14f;
        panelBalance->transform().SetLocalPosition(start - Vec3(0, 100.0f * part * part));
        co_await NextFrame();
    }
    const Vec3 dipped = start - Vec3(0, 100), seen = backCamera->transform().LocalPosition();
    Sound(SeType::JONES_SWITCH);
    float sign = 1.0f;
    for (float t = 0.0f; t < 0.2f; t += Time::Delta(), sign = -sign) {
        const float left = 1.0f - static_cast<float>(Sin(PI * t));
        // `sign` flips each frame and the camera gets the opposite jolt, so balance and temple
        // shake against each other. `left` falls from 1 only to 0.41 at 0.2 seconds, which is why
        // both are set to their resting places afterwards.
        const Vec3 jolt = Vec3(3.0f * dice.Float(-1.0f, 1.0f) * left, 30.0f * left) * sign;
        panelBalance->transform().SetLocalPosition(dipped + jolt);
        backCamera->transform().SetLocalPosition(seen - jolt);
        co_await NextFrame();
    }
    panelBalance->transform().SetLocalPosition(dipped);
    backCamera->transform().SetLocalPosition(seen);
    co_await Seconds(0.3f);
    for (float t = 0.0f; t < 1.0f; t += Time::Delta()) {
        Vec3 tremble;
        // Trembles from 0.2 seconds on, growing until 0.5: at 0.3 the factor is 0.6, for up to 9
        // up or down instead of 15.
        if (t > 0.2f) tremble = {3.0f * dice.Float(-1.0f, 1.0f), 15.0f * dice.Float(-1.0f, 1.0f)};
        if (t < 0.5f) tremble = tremble * (2.0f * t);
        panelBalance->transform().SetLocalPosition(dipped - Vec3(0, 1500.0f * QuarterIn(t)) + tremble);
        co_await NextFrame();
    }
    panelBalance->transform().SetLocalPosition(dipped - Vec3(0, 1500));
}

// ---------------------------------------------------------------------------------------------------------
// The statue

Routine Balance::PointAtStatue(int32_t weight) {
    constexpr float BEAT = 0.3f;
    ShowStatueWeight(weight);
    Sound(SeType::MINUT_WATCH);
    co_await Seconds(0.8f);
    arrow->SetAlpha(1.0f);
    arrowTxt->SetAlpha(1.0f);
    Sound(SeType::MINUT_WATCH);
    co_await Seconds(0.4f);
    arrowTxt->SetAlpha(0.0f);
    co_await Seconds(0.4f);
    arrowTxt->SetAlpha(1.0f);
    Sound(SeType::MINUT_WATCH);
    co_await Seconds(0.2f);
    GameObject* object = &arrow->gameObject();
    MyTween::Add(object, BEAT, 0.0f, MyTween::Loop::PING_PONG_LOOP)
        ->Move(object->transform().LocalPosition() - Vec3(0, 50), &MyTween::EaseQuadInOut);
    co_await Seconds(5.0f * BEAT);
    // The loop has no end of its own and must be cleared before the next tween, or both would move
    // the arrow.
    Util::ClearMyTween(&arrow->gameObject());
    MyTween::Add(&arrow->gameObject(), BEAT)
        ->Move(arrow->transform().LocalPosition() + Vec3(0, 100), &MyTween::EaseQuadIn)
        ->FadeUIWidget(0.0f, &MyTween::EaseLiner);
    co_await Seconds(BEAT);
    arrow->SetAlpha(0.0f);
    arrowTxt->SetAlpha(0.0f);
    ShowStatueWeight(-1);
}

void Balance::ShowStatue(bool on) {
    MyTween::Add(&statueSprite->gameObject(), 0.3f)->Fade(on ? 1.0f : 0.0f, &MyTween::EaseLiner);
}

// A negative weight means none: the label is emptied and the statue gets its own colours back.
// With a weight, 0 included, it turns into a black silhouette behind the number.
void Balance::ShowStatueWeight(int32_t weight) {
    statueSprite->SetColor(weight >= 0 ? BLACK : WHITE);
    weightTextStatue->SetParam(CommonLabel::ParamType::TEXT,
                               weight >= 0 ? WeightStringConvert(weight) : std::string());
}

// ---------------------------------------------------------------------------------------------------------
// The sheet

Vec3 Balance::CanvasPlace(Vec3 world) const {
    // The sheet has its origin in the middle, the canvas in a corner, so the sheet's middle is
    // (WIDTH / 2, HEIGHT / 2) on the canvas. CanvasWorld undoes this. Both go through the sketch
    // book's transform and so stay right wherever the beam has carried it.
    return panelSketchBook->transform().ToLocal(world) + Vec3(Canvas::WIDTH / 2, Canvas::HEIGHT / 2);
}

Vec3 Balance::CanvasWorld(Vec2 place) const {
    return panelSketchBook->transform().ToWorld(Vec3(place.x, place.y) -
                                                Vec3(Canvas::WIDTH / 2, Canvas::HEIGHT / 2));
}

void Balance::BringParchment(float time) {
    // An earlier slide has to end first, or it would pull the sheet away from where it is put now.
    Util::ClearMyTween(parchment.get());
    parchment->SetActive(true);
    if (time > 0.0f) {
        MyTween::Add(parchment.get(), time, 0.1f)->Move({}, &MyTween::EaseExpoOut);
    } else {
        parchment->transform().SetLocalPosition({});
    }
}

void Balance::SetInk(bool isPractice) { drawSprite->SetColor({0, 0, 0, isPractice ? 0.5f : 1.0f}); }

// `pos` is in the left pan's space, where the label hangs, and is ignored when a negative weight
// empties the label.
void Balance::ShowDrawWeight(int32_t weight, Vec3 pos) {
    if (weight >= 0) weightTextDraw->transform().SetLocalPosition(pos);
    weightTextDraw->SetParam(CommonLabel::ParamType::TEXT,
                             weight >= 0 ? WeightStringConvert(weight) : std::string());
}

Routine Balance::ChangeToStone() {
    Sound(SeType::CAFE_PERI);
    Draught();
    m_paper->Fade(0.0f, 1.0f, &MyTween::EaseLiner);
    co_await Seconds(1.4f);
    Sound(SeType::JONES_CHANGESTONE);
    // 28 times over each other: no more than the painted rows.
    const auto from = static_cast<float>(std::max(canvas.CalcDrawStoneBottomPos() - 1, 0));
    const float height =
        static_cast<float>(std::min(canvas.CalcDrawStoneTopPos() + 2, Canvas::HEIGHT)) - from;
    // The pivot is put back on the middle of the canvas, so the cut copies lie exactly over the
    // whole drawing: with 600 rows, `from` 100 and `height` 300 it is 200 / 300. For a drawing
    // near an edge it falls outside 0 to 1 and still marks the same place.
    const std::shared_ptr<const Sprite> painted = Sprite::FromTexture(
        canvas.GetTexture(), {0, from, Canvas::WIDTH, height}, {0.5f, (Canvas::HEIGHT / 2 - from) / height});
    for (const auto& copies : {m_stoneLine, drawSpriteAdd})
        for (const Ref<SpriteRenderer>& copy : copies) copy->SetSprite(painted);
    drawSpriteAddContainer->SetActive(true);
    for (size_t i = 0; i < drawSpriteAdd.size(); ++i) {
        const float angle = 360.0f * static_cast<float>(i) / GLOWS;
        const Vec3 out{CosDegrees(angle), SinDegrees(angle)};
        GameObject* glow = &drawSpriteAdd[i]->gameObject();
        glow->transform().SetLocalPosition(out * 5.0f);
        MyTween* flash = MyTween::Add(glow, 0.05f)->Fade(0.75f, &MyTween::EaseLiner);
        flash->OnFinish += Bind(glow, [glow, out] {
            MyTween::Add(glow, 1.0f)->Fade(0.0f, &MyTween::EaseLiner)->Move(out * 30.0f, &MyTween::EaseLiner);
        });
    }
    for (float t = 0.0f; t < 1.0f; t += Time::Delta()) {
        ShowStone(t);
        // Stays opaque until t = 0.5 and then fades, to 0.5 at 0.75, so the drawing keeps its
        // shape while the stone is still thin.
        drawSprite->SetColor({0, 0, 0, std::min(1.0f, 2.0f - 2.0f * t)});
        co_await NextFrame();
    }
    ShowStone(1.0f);
    drawSprite->SetColor(CLEAR);
    co_await Seconds(0.4f);
}

void Balance::ShowStone(float part) {
    panelTextureMask->SetAlpha(part);
    for (const Ref<SpriteRenderer>& line : m_stoneLine) line->SetColor({LINE.r, LINE.g, LINE.b, part});
}

// Lower edge to pan.
Routine Balance::DropStone() {
    const int32_t bottom = canvas.CalcDrawStoneBottomPos();
    // The higher the drawing's lowest row lies on the sheet, the longer it falls: 0.15 seconds
    // from the lower edge, 0.275 from half the height. That row ends 15 below where the sheet's
    // edge was.
    const float time = static_cast<float>(bottom) / Canvas::HEIGHT * 0.25f + 0.15f;
    MyTween::Add(&panelSketchBook->gameObject(), time)
        ->Move(panelSketchBook->transform().LocalPosition() - Vec3(0, static_cast<float>(bottom + 15)),
               &MyTween::EaseCubicIn);
    co_await Seconds(time);
}

Routine Balance::CompareWeights(int32_t targetWeight, int32_t drawWeight) {
    ShowStatueWeight(targetWeight);
    Sound(SeType::MINUT_WATCH);
    co_await Seconds(0.6f);
    Draught();
    // Over the stone, which would otherwise hide the ink, and black like the statue, so both stand
    // as silhouettes with their weights.
    drawSprite->SetSortingOrder(ORDER_DRAW_FRONT);
    drawSprite->SetColor(BLACK);
    const float middle =
        static_cast<float>(canvas.CalcDrawStoneTopPos() + canvas.CalcDrawStoneBottomPos()) * 0.5f;
    ShowDrawWeight(drawWeight,
                   panelSketchBook->transform().LocalPosition() + Vec3(0, middle - Canvas::HEIGHT / 2));
    Sound(SeType::MINUT_WATCH);
    co_await Seconds(1.5f);
    ShowDrawWeight(-1);
    // The number goes first; the silhouette stays 0.2 seconds longer, until ShowStatueWeight gives
    // the colours back.
    weightTextStatue->SetParam(CommonLabel::ParamType::TEXT, "");
    co_await Seconds(0.2f);
    ShowStatueWeight(-1);
    drawSprite->SetSortingOrder(ORDER_DRAW);
    drawSprite->SetColor(CLEAR);
}

void Draught() {
    SoundManager& sounds = SoundManager::instance();
    sounds.CreateControllSeCommon(SeType::CHOCO_KAZE1);
    sounds.PlaySeControllCommon(SeType::CHOCO_KAZE1, 0.5f);
}

Routine ShakeScreen(Ref<GameObject> object, float time, float scale, float delay) {
    constexpr Vec3 OFFSETS[] = {{50, 50}, {-50, -50}, {-50, 50}, {50, -50}};
    if (delay > 0.0f) co_await Seconds(delay);
    // Read after the delay. From here to the end each frame sets the place outright, so nothing
    // else may move the object meanwhile, and a second shake begun now would take a shaken place
    // for rest.
    const Vec3 rest = object->transform().LocalPosition();
    size_t step = 0;
    for (float t = 0.0f; t < time; t += Time::Delta(), ++step) {
        // Falls slowly at first: at half time 0.71 of the swing is left, about 35 to each side at
        // scale 1.
        const float left = 1.0f - QuarterIn(t / time);
        object->transform().SetLocalPosition(rest + OFFSETS[step % std::size(OFFSETS)] * (left * scale));
        co_await NextFrame();
    }
    object->transform().SetLocalPosition(rest);
}

}  // namespace game::tenbindraw
