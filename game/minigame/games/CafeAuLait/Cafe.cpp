/*
 * Builds the café scene of the minigame and plays everything that moves or changes in it during a
 * turn. Build creates the objects once; Reset then returns them to the start of a turn and decides
 * which drink is the base and which is poured, and SetOrder follows because it mixes the colours
 * Reset has set. During pouring, the fill height and the concentration are given from outside and
 * turned into clipping and transparency. The routines for the spill, the spat-out coffee and the
 * red flash run over several frames, and most of what they leave behind is cleared by the next
 * Reset.
 */
#include "game/minigame/games/CafeAuLait/Cafe.h"

#include "engine/base/Numbers.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/figure/ObjectTemplate.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Util.h"
#include "game/minigame/framework/effects/ConcentrationLineObject.h"
#include "game/minigame/framework/toolbox/MiniGameToolbox.h"
#include "game/minigame/games/CafeAuLait/Recipe.h"
#include "game/scene/BaseSceneController.h"
#include "game/sound/SoundManager.h"

namespace game::cafeaulait {
namespace {

constexpr Color COLOR_MILK{1.0f, 248.0f / 255, 232.0f / 255}, COLOR_COFFEE{100.0f / 255, 50.0f / 255, 0.0f};
// The last two are measured inside the cup: the stream starts at 119 and the bottom of the drink
// lies at -97, so the stream falls 216 units into an empty cup.
constexpr Vec3 TABLE_OFFSET{0, -70}, COFFEE_POUR_OFFSET{0, 119}, CAFE_OFFSET{0, -97};
constexpr Vec3 PLAYER_TEACUP_INIT_POS{160, -45}, PLAYER_TEACUP_DRINK_POS{-149, 172};
constexpr Vec3 SLIP_AT{-34, 14};
constexpr Vec2 SLIP_SIZE{44, 130};
constexpr Vec3 ARROW_POS{0, -240}, EMIT_CAFE_POS{-193, 305}, JET_POS{-130, 290};
constexpr Vec3 ANSWER_INDICATOR_POS{-250, 10}, MAKED_INDICATOR_POS{-85, 10}, LINES_POS{-205, 245};
constexpr int32_t COFFEE_POUR_WIDTH = 50, STRAW_HEIGHT = 350, WIDTH = 2400;
// The drink lies one step above the glass, so it is drawn over it; the arrow's panel and then the
// clerk's come in front of both.
constexpr Order CUP_DEPTH = 19, CAFE_DEPTH = 20, FRONT_DEPTH = 40, CLERK_DEPTH = 41;
constexpr std::string_view BUTTON_POUR_SP_NAME[] = {"button_01", "button_02", "button_03", "button_04"};

struct SpillRow {
    std::string_view picture;
    Vec3 pos;
    Order depth;
};
// In the order in which they appear. The first two lie in front of the cup and its drink (19 and
// 20), the last two behind them. BuildSpill reads a row for each piece, so there must be at least
// SPILLED_CAFE_NUM rows.
constexpr SpillRow SPILLED_CAFE[] = {
    {"coffee_parts_01", {160, 38}, 25},
    {"coffee_parts_02", {160, -54}, 24},
    {"coffee_parts_03", {160, -142}, 15},
    {"coffee_parts_04", {160, -595}, 14},
};

UIPanel* Panel(GameObject& parent, std::string name, Order depth) {
    auto* panel = Util::CreateObject<UIPanel>(&parent, std::move(name));
    panel->SetDepth(depth);
    return panel;
}
// Scales the size the sprite has now, so a second call would multiply again.
void Grow(CommonSprite& sprite, float factor) {
    sprite.SetImageSize(Vec2{static_cast<float>(sprite.width()), static_cast<float>(sprite.height())} *
                        factor);
}

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Building

void Cafe::Build(UIPanel& main, const ObjectTemplate* splash) {
    // One Pictures object serves the whole scene and carries the running depth, so the order of
    // the calls below matters for what covers what.
    Pictures pictures{ATLAS};
    const int32_t viewHeight = BaseSceneController::ViewHeight();
    UIPanel* bg = Panel(main.gameObject(), "PanelBG", 2);
    panelObj = Panel(main.gameObject(), "PanelObj", 3);
    GameObject& obj = panelObj->gameObject();

    CommonSprite* wall = pictures.Add(bg->gameObject(), "bg", "bg_01",
                                      {0, static_cast<float>(viewHeight / 2 + 120)}, Pivot::TOP);
    wall->SetSpriteType(UIBasicSprite::Type::TILED);
    wall->SetImageSize(WIDTH, wall->height());
    pictures.Add(bg->gameObject(), "bg_pictures", "picture_01", {140, 400});

    // The customer must exist before BuildCup, which takes the straw from among his parts. The
    // table is added after him and the trophy lifted after the table.
    customer = Customer::Create(obj, pictures);
    CommonSprite* table = pictures.Add(obj, "table", "table_01", TABLE_OFFSET, Pivot::TOP);
    table->SetSpriteType(UIBasicSprite::Type::SLICED);
    // Multiplied before it is divided: in whole numbers 7 / 10 by itself would be 0. A view 1000
    // high gives a table of 700.
    table->SetImageSize(WIDTH, viewHeight * 7 / 10);
    customer->LiftTrophy(pictures);
    pictures.Add(obj, "coffeeMaker", "machine_01", TABLE_OFFSET + Vec3(160, -150), Pivot::BOTTOM);
    BuildCup(pictures);
    BuildSpill(pictures);

    emitCafe = pictures.Add(obj, "emitCafe", "coffee_fukidashi_01", EMIT_CAFE_POS);
    // Without a template an empty object takes its place, so m_splash can be moved and switched
    // like the real one; EmitCafeAnim checks for the particle system before using it.
    m_splash = splash ? splash->Instantiate(&obj) : Util::CreateGameObject(&obj, "");
    m_splash->SetName("emit_cafe");
    m_splash->transform().SetLocalPosition(EMIT_CAFE_POS);

    button_pour = pictures.Add(obj, "button_pour", BUTTON_POUR_SP_NAME[0], BUTTON_POUR_POS);
    // The touch area is a tenth larger than the picture, so a finger slightly beside the button
    // still counts.
    button_pour->gameObject().AddComponent<HitBox>()->SetSize(
        Vec3(static_cast<float>(button_pour->width()), static_cast<float>(button_pour->height())) * 1.1f);
    m_arrow = Util::CreateGameObject(&Panel(obj, "CupFront", FRONT_DEPTH)->gameObject(), "Arrow");
    pictures.Mirror(*pictures.Add(*m_arrow, "arrow", "arrow", {}, Pivot::LEFT), "arrowL", {0.5f, 0});
    BuildIndicators(pictures);
    // The lower edge of the zoomed view: its centre minus half its height. The clerk is placed on
    // this line, so changing the zoom moves him too.
    const float edge = ZOOM_POS.y - ZOOM_CAMERA_SIZE * static_cast<float>(viewHeight) * 0.5f;
    UIPanel* front = Panel(obj, "Front", CLERK_DEPTH);
    clerk = Clerk::Create(*front, pictures, {ZOOM_POS.x + 118, edge});
    m_jet = pictures.Add(front->gameObject(), "jet", "coffee_jet_01", JET_POS, Pivot::TOP);
}

void Cafe::BuildCup(Pictures& pictures) {
    cup = Util::CreateObject<Widget>(&panelObj->gameObject(), "Teacup_Player");
    GameObject& object = cup->gameObject();
    pictures.Add(Panel(object, "teacup", CUP_DEPTH)->gameObject(), "teacup", "player_glass_01");
    CommonSprite& straw = customer->Part(Customer::CustomerParts::COFFEE_STRAW);
    straw.SetImageSize(straw.width(), STRAW_HEIGHT);
    // Only the local values are kept, so the straw no longer gets its size from the customer; the
    // next line gives it his scale by hand.
    straw.gameObject().SetParent(&object, Keep::LOCAL);
    straw.transform().SetLocalScale(Scale(Customer::CUSTOMER_SCALE));

    // This panel clips what is inside it to the fill height. The stream, the surface and the slip
    // get panels of their own, so that this clipping does not cut them.
    panelClipCafe = Panel(object, "cafe", CAFE_DEPTH);
    panelClipCafe->transform().SetLocalPosition(CAFE_OFFSET);
    // Taken before the two liquids are added and given to the stream further down, so the stream
    // has the lower depth although it is created later.
    const Order stream = pictures.depth++;
    // Both layers use the same picture in the same place. The base lies below, the poured drink
    // above it, and the upper one's alpha makes the mixture. Despite their names either can be
    // milk or coffee; Reset decides. The pivot at the bottom lets the clip rise from zero.
    milk = pictures.Add(panelClipCafe->gameObject(), "milk", "player_coffee_01", {}, Pivot::BOTTOM);
    coffee = pictures.Add(panelClipCafe->gameObject(), "coffee", "player_coffee_01", {}, Pivot::BOTTOM);
    for (CommonSprite* liquid : {milk.get(), coffee.get()}) Grow(*liquid, 1.04f);
    coffee_pour = pictures.Add(Panel(object, "coffee_pour", CAFE_DEPTH)->gameObject(), "coffee_pour",
                               "coffee_stream", COFFEE_POUR_OFFSET, Pivot::TOP);
    coffee_pour->SetSpriteType(UIBasicSprite::Type::SLICED);
    coffee_pour->SetDepth(stream);
    m_surface = pictures.Add(Panel(object, "surface", CAFE_DEPTH)->gameObject(), "surface", "coffee_surface");
    // Where it has the order's colour, its edge vanishes in the coffee.
    m_slip = pictures.Add(Panel(object, "slip", CAFE_DEPTH)->gameObject(), "slip", "common_solid",
                          CAFE_OFFSET + SLIP_AT, Pivot::BOTTOM);
    m_slip->SetImageSize(SLIP_SIZE);
}

void Cafe::BuildSpill(Pictures& pictures) {
    GameObject* spilled = Util::CreateGameObject(&panelObj->gameObject(), "SpilledCafe");
    for (size_t i = 0; i < SPILLED_CAFE_NUM; ++i) {
        const SpillRow& row = SPILLED_CAFE[i];
        const std::string number = std::to_string(i + 1);
        // A panel for each piece gives it its own depth and its own clip, which Run needs to
        // uncover one piece alone.
        UIPanel* panel = Panel(*spilled, "panel" + number, row.depth);
        panel->transform().SetLocalPosition(row.pos);
        m_spill[i] = {panel, pictures.Add(panel->gameObject(), "coffee" + number, row.picture)};
        pictures.Add(m_spill[i].picture->gameObject(), "light", "coffee_light_0" + number);
    }
}

void Cafe::BuildIndicators(Pictures& pictures) {
    GameObject& obj = panelObj->gameObject();
    // Makes a bubble with a label on it and returns both, the object for showing and hiding, the
    // label for changing its text.
    const auto indicator = [&](std::string name, std::string_view picture, Vec3 pos, Color color) {
        GameObject* object = Util::CreateGameObject(&obj, std::move(name));
        object->transform().SetLocalPosition(pos);
        Grow(*pictures.Add(*object, "plate", picture), 0.6f);
        CommonLabel* label = pictures.Text(*object, "label", 28, 0.0f, "");
        label->SetParam({{CommonLabel::ParamType::COLOR, color},
                         {CommonLabel::ParamType::SPACING_Y, 6},
                         {CommonLabel::ParamType::POS, Vec3(0, -20)}});
        return Indicator{object, label};
    };
    m_answer = indicator("AnswerIndicator", "fukidashi_blue_01", ANSWER_INDICATOR_POS,
                         {55.0f / 255, 55.0f / 255, 200.0f / 255});
    m_made = indicator("MakedIndicatorObj", "fukidashi_red_01", MAKED_INDICATOR_POS,
                       {200.0f / 255, 55.0f / 255, 55.0f / 255});

    light = pictures.Add(obj, "light_red", "kira", {-280, 290});
    light->GetSprite()->SetMaterial(MiniGameToolbox::CreateMaterial(MiniGameToolbox::BlendMode::Additive));
    light->SetColor({1.0f, 0.0f, 0.0f});
    concentrationLine = ConcentrationLineObject::CreateObject(
        &obj, 0.65f * static_cast<float>(BaseSceneController::ViewHeight()) * 0.5f, false);
    concentrationLine->transform().SetLocalPosition(LINES_POS);
    concentrationLine->SetSimulationSpeed(4.0f);
    concentrationLine->SetSortingOrder(1);
}

// ---------------------------------------------------------------------------------------------------------
// A turn

void Cafe::Reset(bool isMilk, float startBulk) {
    // Set first, because SetPouring below chooses the button's picture by it.
    m_isMilk = isMilk;
    milk->SetColor(isMilk ? COLOR_COFFEE : COLOR_MILK);
    coffee->SetColor(isMilk ? COLOR_MILK : COLOR_COFFEE);
    coffee_pour->SetColor(isMilk ? COLOR_MILK : COLOR_COFFEE);
    // After the colours, so that the alpha set here is the last word on the upper layer; the same
    // holds for the stream and SetPouring.
    SetConcentration(0.0f);
    SetPouring(false);
    SetCafeBulk(startBulk);
    // A thrown cup may still be flying. Its tween has to end before the position and angles are
    // set, or it would move the cup away again.
    Util::ClearMyTween(&cup->gameObject());
    cup->SetAlpha(1.0f);
    cup->transform().SetLocalPosition(PLAYER_TEACUP_INIT_POS);
    cup->transform().SetLocalAngles({});
    cup->transform().SetLocalScale(Scale(1.0f));
    emitCafe->ClearMyTween();
    emitCafe->gameObject().SetActive(false);
    m_jet->ClearMyTween();
    m_jet->SetAlpha(0.0f);
    m_splash->SetActive(false);
    for (const Spill& one : m_spill) {
        one.picture->ClearMyTween();
        one.panel->gameObject().SetActive(false);
    }
    light->ClearMyTween();
    light->gameObject().SetActive(false);
    ShowArrow(false);
    ShowAnswer("");
    ShowLines(false);
}

// Gives the customer the same base and poured colours that Reset gave the layers, and paints the
// slip in the mixture wanted. MixOf reads those layers, so an earlier call would use the last
// turn's colours.
void Cafe::SetOrder(float target) {
    customer->SetOrderConcentration(m_isMilk ? COLOR_COFFEE : COLOR_MILK,
                                    m_isMilk ? COLOR_MILK : COLOR_COFFEE, target);
    m_slip->SetColor(MixOf(target));
}

// ---------------------------------------------------------------------------------------------------------
// The cup

void Cafe::SetCafeBulk(float bulk) {
    m_bulk = std::clamp(bulk, 0.0f, Recipe::SPILLED_CAFE_BULK);
    // The clip is given by its centre and size. With the centre at half the height its lower edge
    // stays at the cup's bottom: a bulk of 100 is centred at 50 and reaches from 0 to 100.
    panelClipCafe->SetSoftClip({0, m_bulk * 0.5f}, {static_cast<float>(milk->width()), m_bulk});
    m_surface->transform().SetLocalPosition(CAFE_OFFSET + Vec3(0, m_bulk - 6));
    // The stream hangs from its top and ends at the surface. With a bulk of 100 it is 119 + 97 -
    // 100 = 116 long, so its end lies at 3, the same as -97 + 100.
    coffee_pour->SetImageSize(COFFEE_POUR_WIDTH, ToInt(COFFEE_POUR_OFFSET.y - CAFE_OFFSET.y - m_bulk));
}

// Keeps the value as given and limits only what is shown; MixedColor limits it again for itself.
void Cafe::SetConcentration(float part) {
    m_concentration = part;
    coffee->SetAlpha(std::clamp(part, 0.0f, 1.0f));
}

void Cafe::SetPouring(bool on) {
    // A dip still running would put up the released picture in the middle of pouring.
    m_dip.Stop();
    coffee_pour->SetAlpha(on ? 1.0f : 0.0f);
    ShowButton(on);
}

void Cafe::ShowButton(bool pressed) {
    // Two pictures for each drink, released then pressed, coffee first: pressed milk is 2 + 1 = 3,
    // which is button_04.
    button_pour->SetImage(BUTTON_POUR_SP_NAME[(m_isMilk ? 2 : 0) + (pressed ? 1 : 0)]);
}

// Answers a press that does not pour. Further presses are ignored until the dip has ended, so a
// held finger does not restart it.
void Cafe::RefuseFinger() {
    if (!m_dip.IsRunning()) m_dip = StartRoutine(Dip());
}

Routine Cafe::Dip() {
    ShowButton(true);
    co_await Seconds(0.3f);
    ShowButton(false);
    // The button is already up; this wait keeps the routine running, so that the next dip comes
    // 0.8 seconds after the last at the earliest.
    co_await Seconds(0.5f);
}

Color Cafe::MixedColor() const { return MixOf(std::clamp(m_concentration, 0.0f, 1.0f)); }

// The same blend the two layers give on screen, with the upper one's alpha as part: 0 is the pure
// base, 1 the pure poured drink. Only red, green and blue are mixed, so the upper layer's current
// alpha does not enter the result.
Color Cafe::MixOf(float part) const {
    const Color poured = coffee->GetColor(), base = milk->GetColor();
    return {Lerp(base.r, poured.r, part), Lerp(base.g, poured.g, part), Lerp(base.b, poured.b, part)};
}

void Cafe::DrinkPose() {
    constexpr float DRINK_SCALE = 0.75f;
    cup->transform().SetLocalScale(Scale(DRINK_SCALE));
    cup->transform().SetLocalPosition(PLAYER_TEACUP_DRINK_POS);
    m_slip->SetAlpha(0.0f);
}

void Cafe::ThrowCup(float time) {
    // Measured from where the cup is now. From the drinking pose at (-149, 172) it flies to (351,
    // 472). Reset brings it back.
    const Vec3 end = cup->transform().LocalPosition() + Vec3(500, 300);
    MyTween::Add(&cup->gameObject(), time)
        ->MoveBezier(end, end + Vec3(0, 200), &MyTween::EaseSineOut)
        ->Rotate({0, 0, -110}, &MyTween::EaseSineOut);
}

// Shows the four pieces one after another, each waiting for the one before: the first and third
// grow, the second and fourth run down. At speed 1 this takes about 0.3 + 0.55 + 0.45 + 0.65 =
// 1.95 seconds, at speed 2 half of it. The speed must be above zero, since the times are divided
// by it.
Routine Cafe::SpilledCafeAnim(float speed) {
    for (const Spill& one : m_spill) {
        const Vec2 size(static_cast<float>(one.picture->width()), static_cast<float>(one.picture->height()));
        one.panel->gameObject().SetActive(false);
        one.panel->SetSoftClip({}, size);
        one.picture->SetColor(coffee_pour->GetColor());
        // After the colour, which comes from the stream, and the stream is transparent whenever
        // nobody pours.
        one.picture->SetAlpha(1.0f);
        one.picture->transform().SetLocalScale(Scale(1.0f));
    }
    const auto spread = [this](size_t piece, float time, MyTween::Easing easing) {
        m_spill[piece].panel->gameObject().SetActive(true);
        m_spill[piece].picture->transform().SetLocalScale({});
        return MyTween::Add(&m_spill[piece].picture->gameObject(), time)->Scale(Scale(1.0f), easing);
    };
    co_await spread(0, 0.3f / speed, &MyTween::EaseLiner)->waitForTweenFinish;
    co_await Run(1, 0.55f / speed);
    co_await spread(2, 0.45f / speed, &MyTween::EaseSineIn)->waitForTweenFinish;
    co_await Run(3, 0.65f / speed);
}

// It runs down from the upper edge of its picture.
Routine Cafe::Run(size_t piece, float time) {
    const Spill spill = m_spill[piece];
    const Vec2 size(static_cast<float>(spill.picture->width()), static_cast<float>(spill.picture->height()));
    spill.panel->gameObject().SetActive(true);
    for (float passed = 0.0f; passed < time; passed += Time::Delta()) {
        const float height = size.y * passed / time;
        // The visible strip keeps its upper edge at the top of the picture while its lower edge
        // sinks. For a picture 100 high, a quarter of the time gives a height of 25 centred at
        // 37.5, from 50 down to 25.
        spill.panel->SetSoftClip({0, (size.y - height) * 0.5f}, {size.x, height});
        co_await NextFrame();
    }
    // The loop ends before it has drawn the full height, so the whole picture is uncovered here.
    spill.panel->SetSoftClip({}, size);
}

// ---------------------------------------------------------------------------------------------------------
// What else happens

void Cafe::ShowArrow(bool show) {
    // The loop runs without end, so the old one must be removed before the arrow is hidden or
    // starts anew.
    Util::ClearMyTween(m_arrow.get());
    m_arrow->SetActive(show);
    if (!show) return;
    m_arrow->transform().SetLocalAngles({0, 0, 180});
    m_arrow->transform().SetLocalPosition(ARROW_POS);
    MyTween::Add(m_arrow.get(), 0.55f, 0.0f, MyTween::Loop::LOOP)
        ->Move(ARROW_POS - Vec3(0, 65), &MyTween::EaseSineOut);
}

// An empty text hides the bubble. The other bubble is hidden in either case, so ShowMade has to
// come after this call.
void Cafe::ShowAnswer(std::string_view answer) {
    m_answer.object->SetActive(!answer.empty());
    m_answer.label->SetParam(CommonLabel::ParamType::TEXT, std::string(answer));
    m_made.object->SetActive(false);
}

void Cafe::ShowMade(std::string_view made) {
    m_made.object->SetActive(true);
    m_made.label->SetParam(CommonLabel::ParamType::TEXT, std::string(made));
}

// The bubble flickers between two pictures for the given time while the jet shoots down and the
// drops fly; then all of it fades or shrinks away. The colour is read once at the start, so later
// changes to the cup do not reach it.
Routine Cafe::EmitCafeAnim(float time) {
    constexpr float FRAME = 0.02f, HIT = 0.12f;
    constexpr std::string_view EMIT_CAFE_NAME[] = {"coffee_fukidashi_01", "coffee_fukidashi_02"};
    const Color color = MixedColor();
    emitCafe->gameObject().SetActive(true);
    emitCafe->SetColor(color);
    emitCafe->transform().SetLocalScale({});
    MyTween::Add(&emitCafe->gameObject(), 0.15f)->Scale(Scale(1.0f), &MyTween::EaseQuadOut);
    m_splash->SetActive(true);
    // The effect may have a second emitter as its first child, which needs the colour too.
    for (GameObject* emitter : {m_splash.get(), m_splash->ChildCount() > 0 ? m_splash->Child(0) : nullptr})
        if (auto* drops = emitter ? emitter->GetComponent<ParticleSystem>() : nullptr)
            drops->settings.color = drops->settings.otherColor = color;
    auto* drops = m_splash->GetComponent<ParticleSystem>();
    if (drops) drops->Play();
    m_jet->SetColor(color);
    // The jet's pivot is at its top, so it stretches downwards from a tenth of its length.
    m_jet->transform().SetLocalScale({1.0f, 0.1f, 1.0f});
    MyTween::Add(&m_jet->gameObject(), HIT)->Scale(Scale(1.0f), &MyTween::EaseSineIn);
    for (int i = 0; static_cast<float>(i) * FRAME <= time; ++i) {
        // The clerk gets wet when the jet has reached its full length: 0.12 / 0.02 = 6, after six
        // waits. With a time shorter than 0.12 the loop ends earlier and she stays dry.
        if (i == ToInt(HIT / FRAME)) clerk->Drench(color);
        emitCafe->SetImage(EMIT_CAFE_NAME[i % 2]);
        co_await Seconds(FRAME);
    }
    if (auto* flying = m_splash->GetComponent<ParticleSystem>()) flying->Stop();
    MyTween::Add(&m_jet->gameObject(), 0.1f)->Scale({0, 1, 1}, &MyTween::EaseSineIn);
    emitCafe->Fade(0.0f, 0.25f, &MyTween::EaseQuadOut);
    // As long as the fade above; switching the bubble off sooner would cut it short.
    co_await Seconds(0.25f);
    emitCafe->gameObject().SetActive(false);
}

// Ends with the light at its full size and still shown; HideLight or Reset puts it out.
Routine Cafe::FlashRed() {
    light->gameObject().SetActive(true);
    light->transform().SetLocalScale({});
    co_await MyTween::Add(&light->gameObject(), 0.15f)
        ->Scale({10, 20, 0}, &MyTween::EaseQuadInOut)
        ->waitForTweenFinish;
}

void Cafe::HideLight() { light->gameObject().SetActive(false); }
void Cafe::ShowLines(bool show) { concentrationLine->gameObject().SetActive(show); }

}  // namespace game::cafeaulait
