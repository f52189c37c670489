/*
 * Builds the title screen and runs its entrance, its endless idle motion and its exit. Init()
 * creates the parts once, gives them their drawing order and leaves them in the hidden state set
 * by Refresh(). Show() brings them in by timed steps and hands them to the Start...() methods,
 * which set the resting place and begin the lasting motion; SkipShow() calls the same methods, so
 * both ways end alike. Hide() blows the television up into white, after which LeaveSky() can
 * switch it off. m_flgAnime is up while Show() or Hide() runs, and a show stopped halfway leaves
 * it up until SkipShow() or Refresh() lowers it.
 */
#include "game/boot/BootTitle.h"

#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/widget/UIPanel.h"
#include "game/boot/BootTitleMobs.h"
#include "game/boot/BootTitleMonitor.h"
#include "game/core/Chance.h"
#include "game/core/ConstantsResource.h"
#include "game/core/Util.h"
#include "game/core/UtilZuzubell.h"
#include "game/record/AvatarSaveData.h"
#include "game/scene/BaseSceneController.h"
#include "game/sound/SoundManager.h"
#include "game/ui/CommonSprite.h"

namespace game {
namespace {

constexpr Color SP_BG_COLOR = Color::Rgb(0x2D1197);
constexpr Vec3 SP_BG_LINE_ROOT_POS{0, 0, 0};
constexpr float LINE_TURN_TIME = 120.0f;
constexpr float LINE_SCALE = 1.55f;  // past the corners of a window that fills a computer's screen

constexpr int32_t SP_EARTH_POS_DOWN = 470;  // of its middle, below the screen's edge
constexpr float SP_EARTH_SCALE = 2.5f;
constexpr float SP_EARTH_ROT_TIME = 100.0f;
// Position and angle of a building belong together: its foot stands near the planet's rim and it
// points away from the middle. The school at (-444, 260) lies about 59.6 degrees counterclockwise
// from straight up, hence its angle of 60. Moving one along the rim means changing both.
constexpr Vec3 SP_EARTH_MOUNTAIN_POS{334, 485};
constexpr float SP_EARTH_MOUNTAIN_ROT = -32.0f;
constexpr Vec3 SP_EARTH_ARENA_POS{-121, -512};
constexpr float SP_EARTH_ARENA_ROT = 172.0f;
constexpr Vec3 SP_EARTH_SCOOL_POS{-444, 260};
constexpr float SP_EARTH_SCOOL_ROT = 60.0f;

constexpr Vec3 MOB_OBJ_STAR_POSS[] = {{85, 530}, {360, 471},   {-355, 202},  {-285, 125}, {-61, 149},
                                      {353, 68}, {-335, -409}, {-256, -484}, {335, -511}};
constexpr Vec3 PLANET_1_POS{-242, -415};
constexpr Vec3 PLANET_2_POS{288, 115};
constexpr Vec3 ROCKET_POS{-256, 204};

constexpr Vec3 SP_MONITOR_POS{0, -145, 0};
constexpr Vec3 SP_MONITOR_SCALE{1, 1, 1};
constexpr float MONITOR_ANGLE = -5.0f;

// Relative to the lettering, not to the screen: icon and R are children of m_spTitle, so they move
// and scale along with it.
constexpr Vec3 SP_TITLE_ICON_POS{200, 94};
constexpr Vec3 SP_TITLE_R_POS{316, 57};
constexpr Vec3 SP_TITLE_SCALE{0.96f, 0.96f, 0.96f};
constexpr Vec3 TITLE_FLOAT{-2.5f, 20.0f};
constexpr Vec3 TAP_START_POS{0, -520};

constexpr Vec3 ZERO{0, 0, 0};
constexpr Vec3 ONE{1, 1, 1};

int32_t Height() { return BaseSceneController::ViewHeight(); }
int32_t Width() { return BaseSceneController::ViewWidth(); }

// Half the added height goes on top of the usual 370: with 200 units added, the title rests at
// 470.
Vec3 TitlePos() { return {0.0f, static_cast<float>(ViewArea::AddedHeight()) * 0.5f + 370.0f}; }
// With a view 1280 units high, the planet's middle lies at -(640 + 470) = -1110, so only its upper
// part shows.
Vec3 EarthPos() { return {0.0f, static_cast<float>(-(Height() / 2 + SP_EARTH_POS_DOWN))}; }

}  // namespace

// The order matters: InitLettering() needs m_panelOnMonitor, and Refresh() touches the television,
// the lettering, the rays and the planet, so it has to come after all of them exist. `num` may be
// 0, which gives no rays.
void BootTitle::Init(int32_t panelDepth, int32_t num) {
    m_panelOnMonitor = Util::CreateObject<UIPanel>(&gameObject(), "PanelOnMonitor");
    InitBackground(num);
    InitEarth();
    InitMobs();

    m_monitor = Util::CreateObject<MonitorObject>(&gameObject(), "Monitor");
    m_monitor->Init();
    m_monitor->transform().SetLocalPosition(SP_MONITOR_POS);
    m_monitor->transform().SetLocalAngles({0.0f, 0.0f, MONITOR_ANGLE});
    InitLettering();

    // Each panel takes the depth handed back by the one before, so the three follow one another
    // without overlapping.
    Order depth = m_monitor->SetPanelDepth(panelDepth);
    depth = m_panelOnEarth->SetDepth(depth);
    m_panelOnMonitor->SetDepth(depth);
    Refresh();
    SetSortingOrder(0);
    SetDepth(0);
}

void BootTitle::InitBackground(int32_t num) {
    m_spBg = CommonSprite::CreatePlate(gameObject(), "Boot", "common_solid", BaseSceneController::COVER_SIZE,
                                       BaseSceneController::COVER_SIZE);
    m_spBg->SetColor(SP_BG_COLOR);

    m_spBgEffect1 = CommonSprite::Create(gameObject(), "BootAdd", "bg_earth_light");
    m_spBgEffect1->SetImageSize(1400, 1400);
    m_spBgEffect2 = CommonSprite::Create(gameObject(), "BootAdd", "bg_earth_light");
    m_spBgEffect2->SetImageSize(2300, 2300);
    m_spBgEffect2->transform().SetLocalPosition({0, -300});

    // The rays hang from a root of their own, so that one tween on it can grow or turn them all
    // together.
    m_rootBgLine = Util::CreateGameObject(&gameObject(), "RootBgLine");
    m_rootBgLine->transform().SetLocalPosition(SP_BG_LINE_ROOT_POS);
    for (int32_t i = 0; i < num; ++i) {
        CommonSprite* line = CommonSprite::Create(*m_rootBgLine, "BootAdd", "title_adiation");
        line->gameObject().SetName("Line");
        line->SetFlip(UIBasicSprite::Flip::VERTICALLY);
        // With its pivot at the top, a ray turns about the end that lies on the root, and the rays
        // fan out from there.
        line->SetPivot(Pivot::TOP);
        line->Set_m_flgVertexAdjustWithUV(true);  // leaves out most of the clear corners beside the tip
        line->SetVertexAdjust({1.0f, 1.0f}, {0.15f, 1.0f}, {0.15f, 1.0f}, {1.0f, 1.0f});
        // The step is a whole number of degrees: 30 rays stand 12 apart, from 0 to 348. Only a
        // count that divides 360 closes the circle evenly; 7 rays stand 51 apart and leave 54
        // between the last and the first.
        line->transform().SetLocalAngles({0.0f, 0.0f, static_cast<float>(i * (360 / num))});
        line->transform().SetLocalScale(Vec3(1.0f, 1.0f, 1.0f) * LINE_SCALE);
        m_spBgLins.push_back(line);
    }
}

// Two objects are nested so that place and turn stay apart: the outer one holds the position that
// Refresh() and SkipShow() set, the inner one carries the endless turn with everything on the
// planet.
void BootTitle::InitEarth() {
    m_objRootEarth = Util::CreateGameObject(&gameObject(), "Root Earth");
    m_objEarthRot = Util::CreateGameObject(m_objRootEarth.get(), "EarthRot");
    MyTween* turn = MyTween::Add(m_objEarthRot.get(), SP_EARTH_ROT_TIME, 0.0f, MyTween::Loop::LOOP);
    turn->Rotate({0.0f, 0.0f, -359.0f}, &MyTween::EaseLiner);
    // Starts the turn ten seconds in, a tenth of the way round, at about -35.9 degrees. This
    // decides which side of the planet is on top when the title appears.
    turn->time = 10.0f;

    auto sprite = Sprite::FromAtlas(
        BaseSceneController::LoadResSpriteAtlas(ConstantsResource::RES_SPRITE_ATLAS_UI_PATH,
                                                ConstantsResource::RES_SPRITE_ATLAS_UI_SPACE_NAME),
        "earth_1");
    m_sprEarth = Util::CreateObject<SpriteRenderer>(m_objEarthRot.get(), "Earth");
    m_sprEarth->SetSprite(sprite);
    m_sprEarth->transform().SetLocalScale(Scale(SP_EARTH_SCALE));
    // The same picture in black, a child of the planet and slightly larger. Its scale multiplies
    // with the parent's, 2.5 * 1.005 = 2.5125, which leaves a thin dark rim around the planet.
    m_sprEarthShadow = Util::CreateObject<SpriteRenderer>(&m_sprEarth->gameObject(), "Earth Shadow");
    m_sprEarthShadow->SetSprite(sprite);
    m_sprEarthShadow->SetColor({0.0f, 0.0f, 0.0f});
    m_sprEarthShadow->transform().SetLocalScale({1.005f, 1.005f, 1.005f});

    // Lies below the turning object, so the buildings travel round with the planet.
    m_panelOnEarth = Util::CreateObject<UIPanel>(m_objEarthRot.get(), "PanelOnEarth");
    m_spEarthMountain = AddBuilding("mountain", SP_EARTH_MOUNTAIN_POS, SP_EARTH_MOUNTAIN_ROT);
    m_spEarthArena = AddBuilding("arena", SP_EARTH_ARENA_POS, SP_EARTH_ARENA_ROT);
    m_spEarthSchool = AddBuilding("scool", SP_EARTH_SCOOL_POS, SP_EARTH_SCOOL_ROT);
}

// The pivot at the bottom keeps the foot on the ground while the bounce stretches the building. It
// swings between wide and low (1.7 by 1.3) and narrow and tall (1 by 2), so the starting scale is
// part of the motion.
CommonSprite* BootTitle::AddBuilding(std::string_view spName, Vec3 pos, float angle) {
    CommonSprite* building = CommonSprite::Create(m_panelOnEarth->gameObject(), "Boot", spName);
    building->SetPivot(Pivot::BOTTOM);
    building->transform().SetLocalPosition(pos);
    building->transform().SetLocalAngles({0.0f, 0.0f, angle});
    building->transform().SetLocalScale({1.7f, 1.3f, 1.0f});
    MyTween* bounce = MyTween::Add(&building->gameObject(), 0.5f, 0.0f, MyTween::Loop::PING_PONG_LOOP);
    bounce->Scale({1.0f, 2.0f, 1.0f}, &MyTween::EaseSineInOut);
    bounce->SetPingPongDelay(0.05f);
    bounce->SetLoopDelay(0.15f);
    return building;
}

void BootTitle::InitMobs() {
    for (std::size_t i = 0; i < std::size(MOB_OBJ_STAR_POSS); ++i) {
        auto* star = Util::CreateObject<ScreebMobStar>(&gameObject(), "Star" + std::to_string(i));
        star->Init();
        star->transform().SetLocalPosition(MOB_OBJ_STAR_POSS[i]);
        m_mobObjects.push_back(star);
    }

    using ViewType = ScreenMobObject::ViewType;
    using MoveType = ScreenMobObject::MoveType;
    // The bob moves the mob's own object, while the pulse begun in Init() scales the sprite below
    // it, so the two tweens don't disturb each other. Planet1 goes from (-242, -415) to (-262,
    // -435) and back.
    auto addFloating = [&](ScreenMobObject* mob, ViewType viewType, MoveType moveType, Vec3 pos, Vec3 bob) {
        mob->Init(viewType, moveType);
        mob->transform().SetLocalPosition(pos);
        MyTween* tween = MyTween::Add(&mob->gameObject(), 1.0f, 0.0f, MyTween::Loop::PING_PONG_LOOP);
        tween->Move(pos + bob, &MyTween::EaseSineInOut);
        tween->SetPingPongDelay(0.1f);
        tween->SetLoopDelay(0.3f);
        m_mobObjects.push_back(mob);
    };
    addFloating(Util::CreateObject<ScreenMobPlant1>(&gameObject(), "Planet1"), ViewType::PLANT_1,
                MoveType::CENTOR_BOTTOM, PLANET_1_POS, {-20, -20});
    addFloating(Util::CreateObject<ScreenMobPlant2>(&gameObject(), "Planet2"), ViewType::PLANT_2,
                MoveType::CENTOR_TOP, PLANET_2_POS, {20, 20});
    addFloating(Util::CreateObject<ScreenMobRocket>(&gameObject(), "Rocket"), ViewType::ROCKET,
                MoveType::CENTOR_TOP, ROCKET_POS, {-20, 20});

    // Without a face there is no figure, and the loops over m_mobKigrumis simply do nothing. The
    // figure stays out of m_mobObjects because it is ordered by SetSortingOrder(), not by
    // SetDepth().
    if (auto face = AvatarSaveData::instance().HeldAvatarTex()) {
        auto* figure = Util::CreateObject<ScreenMobKigurumi>(&gameObject(), "Kigurumi1");
        figure->Init(MoveType::LEFT_RIGHT);
        figure->SetAvatar(face);
        // Parked out of view until StartKigurumis() sends it off.
        figure->SetMoveOff();
        m_mobKigrumis.push_back(figure);
    }
}

void BootTitle::InitLettering() {
    GameObject& panel = m_panelOnMonitor->gameObject();
    m_spTitle = CommonSprite::Create(panel, "Boot", "rogo_zuzubell");
    m_spTitleIcon = CommonSprite::Create(m_spTitle->gameObject(), "Boot", "rogo_bird");
    m_spTitleIcon->transform().SetLocalPosition(SP_TITLE_ICON_POS);
    m_spTitleR = CommonSprite::Create(m_spTitle->gameObject(), "Boot", "rogo_r");
    m_spTitleR->transform().SetLocalPosition(SP_TITLE_R_POS);
    m_spTapStart = CommonSprite::Create(panel, "Boot", "tapstart");
    m_spTapStart->transform().SetLocalPosition(TAP_START_POS);
    m_spOrvane = CommonSprite::Create(panel, "Boot", "orvane");
    // 50 units above the lower edge: at a view height of 1280 this is -(640 - 50) = -590.
    m_spOrvane->transform().SetLocalPosition({0.0f, static_cast<float>(-(Height() / 2 - 50))});
}

// The arguments run from back to front, each taking the depths after the one before. The icon
// comes before the lettering and the R after it, so the icon lies behind the letters and the R on
// top.
Order BootTitle::SetDepth(Order depth) {
    return SetDepths(depth, m_spBg, m_spBgEffect1, m_spBgEffect2, m_spBgLins, m_spEarthSchool, m_spEarthArena,
                     m_spEarthMountain, m_mobObjects, m_monitor, m_spTitleIcon, m_spTitle, m_spTitleR,
                     m_spTapStart, m_spOrvane);
}

// Also from back to front. The shadow has to come before the planet, or the larger black copy
// would cover it; the figures pass in front of the television but behind the lettering.
Order BootTitle::SetSortingOrder(Order sortingOrder) {
    sortingOrder = m_sprEarthShadow->SetSortingOrder(sortingOrder);
    sortingOrder = m_sprEarth->SetSortingOrder(sortingOrder);
    sortingOrder = m_panelOnEarth->SetSortingOrder(sortingOrder);
    sortingOrder = m_monitor->SetSortingOrder(sortingOrder);
    for (const Ref<ScreenMobKigurumi>& figure : m_mobKigrumis)
        sortingOrder = figure->SetSortingOrder(sortingOrder);
    return m_panelOnMonitor->SetSortingOrder(sortingOrder);
}

// Tweens are cleared before the values are set, since one still running would overwrite them in
// the next frame. Television and lettering are also switched on again, because LeaveSky() may have
// turned them off.
void BootTitle::Refresh() {
    m_flgAnime = false;
    m_spBg->ClearMyTween();
    m_spBg->SetAlpha(0.0f);
    Util::ClearMyTween(m_rootBgLine.get());
    m_rootBgLine->transform().SetLocalScale(ZERO);
    m_rootBgLine->transform().SetLocalAngles(ZERO);
    Util::ClearMyTween(m_objRootEarth.get());
    m_objRootEarth->transform().SetLocalPosition(EarthPos());

    Util::ClearMyTween(&m_monitor->gameObject());
    m_monitor->transform().SetLocalPosition(SP_MONITOR_POS + Vec3{0, -300});
    m_monitor->transform().SetLocalScale(ZERO);
    m_monitor->gameObject().SetActive(true);
    m_panelOnMonitor->gameObject().SetActive(true);
    m_monitor->Refresh();

    m_spTitle->ClearMyTween();
    // Just outside the right edge: with a view 720 wide and a title 600 wide its middle is at 660,
    // so its left end touches the edge at 360.
    m_spTitle->transform().SetLocalPosition(
        TitlePos() + Vec3{static_cast<float>((Width() + m_spTitle->width()) / 2), 0.0f});
    m_spTitle->transform().SetLocalScale(ZERO);
    for (const Ref<CommonSprite>& sign : {m_spTapStart, m_spOrvane}) {
        sign->ClearMyTween();
        sign->SetAlpha(0.0f);
    }
}

// timeRate stretches the steps, so a larger value makes the show slower; the flicker keeps its
// pace. At 1 the waits add up to 1.95 seconds, at 2 to 3.75.
Routine BootTitle::Show(float timeRate) {
    constexpr float FLICKER = 0.05f;
    Refresh();
    // Has to follow Refresh(), which lowers the flag.
    m_flgAnime = true;
    m_monitor->StartNoize(0.1f);
    m_spBg->Fade(0.0f, 1.0f, 0.2f * timeRate);
    MyTween::Add(m_rootBgLine.get(), 0.3f * timeRate)->Scale(ONE, &MyTween::EaseLiner);
    co_await Seconds(0.5f * timeRate);

    // This clears every tween on the rays' root, so it waits until their growth, 0.3 of the 0.5
    // just waited, is over.
    StartLineRotation();
    MyTween::Add(&m_monitor->gameObject(), 0.25f * timeRate)
        ->MoveBezier(SP_MONITOR_POS, SP_MONITOR_POS + Vec3{0, 600}, &MyTween::EaseSineOut)
        ->Scale(SP_MONITOR_SCALE, &MyTween::EaseSineOut);
    co_await Seconds(0.25f * timeRate);

    // The entrance tween lasts exactly as long as the wait, so its last frame may not have come
    // yet. StartMonitorFloat() clears it and sets the final place and size itself;
    // StartTitleFloat() does the same for the lettering below.
    StartMonitorFloat();
    StartKigurumis(0.5f);
    co_await Seconds(0.4f * timeRate);

    MyTween::Add(&m_spTitle->gameObject(), 0.25f * timeRate)
        ->Move(TitlePos(), &MyTween::EaseBackIn)
        ->Scale(SP_TITLE_SCALE, &MyTween::EaseBackIn);
    co_await Seconds(0.25f * timeRate);

    StartTitleFloat();
    co_await Seconds(0.1f * timeRate);

    // The noise goes off, on and off again, 0.05 seconds apart, and stays off.
    co_await Seconds(FLICKER);
    m_monitor->SetNoizeAlpha(0.0f);
    co_await Seconds(FLICKER);
    m_monitor->SetNoizeAlpha(1.0f);
    co_await Seconds(FLICKER);
    m_monitor->SetNoizeAlpha(0.0f);
    StartTapFlash();
    m_spOrvane->Fade(0.0f, 1.0f, 0.3f * timeRate);
    co_await Seconds(0.3f * timeRate);
    m_flgAnime = false;
}

// Jumps to the end of the show from whatever state it is in, without Refresh(). A Show() still
// running must be stopped first, or its later steps would start the parts over.
void BootTitle::SkipShow() {
    m_spBg->ClearMyTween();
    m_spBg->SetAlpha(1.0f);
    m_rootBgLine->transform().SetLocalScale(ONE);
    StartLineRotation();
    Util::ClearMyTween(m_objRootEarth.get());
    m_objRootEarth->transform().SetLocalPosition(EarthPos());
    m_monitor->SetNoizeAlpha(0.0f);
    StartMonitorFloat();
    StartKigurumis(0.0f);
    StartTitleFloat();
    StartTapFlash();
    m_spOrvane->ClearMyTween();
    m_spOrvane->SetAlpha(1.0f);
    m_flgAnime = false;
}

// Takes three steps of 0.1 seconds: the sound alone, then the signs and lettering leave while the
// television is squashed, then it swells over the whole view.
Routine BootTitle::Hide() {
    m_flgAnime = true;
    Sound(SeType::TITLE_START_2);
    co_await Seconds(0.1f);

    m_spTapStart->ClearMyTween();
    m_spTapStart->Fade(0.0f, 0.1f);
    m_spOrvane->Fade(0.0f, 0.1f);
    MyTween::Add(&m_spTitle->gameObject(), 0.1f)
        ->Move(TitlePos() + Vec3{static_cast<float>(-(Width() + m_spTitle->width())), 0.0f},
               &MyTween::EaseExpoIn);
    for (const Ref<ScreenMobKigurumi>& figure : m_mobKigrumis) figure->SetMoveOff();
    MyTween::Add(&m_monitor->gameObject(), 0.1f)->Scale({1.1f, 0.8f, 1.0f}, &MyTween::EaseQuadOut);
    co_await Seconds(0.1f);

    // Ends the endless float as well as the squash; otherwise the float would pull against the
    // move to the middle.
    Util::ClearMyTween(&m_monitor->gameObject());
    MyTween::Add(&m_monitor->gameObject(), 0.1f)
        ->Scale({15.0f, 15.0f, 15.0f}, &MyTween::EaseExpoIn)
        ->Move(ZERO, &MyTween::EaseExpoIn);
    m_monitor->MonitorWhite(0.1f, 0.02f);
    co_await Seconds(0.1f);
    m_flgAnime = false;
}

// Only switches objects off, so a later Refresh() or Show() brings them back.
void BootTitle::LeaveSky() {
    m_monitor->gameObject().SetActive(false);
    m_panelOnMonitor->gameObject().SetActive(false);
}

// The turn stops 0.001 degrees short of a full circle, so the jump back to 0 at each loop can't be
// seen.
void BootTitle::StartLineRotation() {
    Util::ClearMyTween(m_rootBgLine.get());
    m_rootBgLine->transform().SetLocalAngles(ZERO);
    MyTween::Add(m_rootBgLine.get(), LINE_TURN_TIME, 0.0f, MyTween::Loop::LOOP)
        ->Rotate({0.0f, 0.0f, -359.999f}, &MyTween::EaseLiner);
}

// Sets place and size but not the angle, so the tilt given in Init() stays. From there the
// television drifts 50 units up in two seconds and back.
void BootTitle::StartMonitorFloat() {
    Util::ClearMyTween(&m_monitor->gameObject());
    m_monitor->transform().SetLocalPosition(SP_MONITOR_POS);
    m_monitor->transform().SetLocalScale(SP_MONITOR_SCALE);
    MyTween* tween = MyTween::Add(&m_monitor->gameObject(), 2.0f, 0.0f, MyTween::Loop::PING_PONG_LOOP);
    tween->Move(SP_MONITOR_POS + Vec3{0, 50}, &MyTween::EaseSineInOut);
    tween->SetLoopDelay(0.0f);
    tween->SetPingPongDelay(0.0f);
}

void BootTitle::StartTitleFloat() {
    m_spTitle->ClearMyTween();
    m_spTitle->transform().SetLocalPosition(TitlePos());
    m_spTitle->transform().SetLocalScale(SP_TITLE_SCALE);
    UtilZuzubell::SetMoveTweenTitle(&m_spTitle->gameObject(), TITLE_FLOAT);
}

// Clearing the old tween first keeps a SkipShow() after a stopped Show() from running two flashes
// on the same sign.
void BootTitle::StartTapFlash() {
    m_spTapStart->ClearMyTween();
    m_spTapStart->SetAlpha(0.0f);
    MyTween* flash = MyTween::Add(&m_spTapStart->gameObject(), 0.3f, 0.0f, MyTween::Loop::PING_PONG_LOOP);
    flash->FadeUIWidget(0.0f, 1.0f, &MyTween::EaseExpoInOut);
    flash->SetPingPongDelay(0.8f);
    flash->SetLoopDelay(0.2f);
}

// The random wait is multiplied by the index, so the first figure sets off after `delay` alone and
// later ones tend to follow further apart. This covers the first trip only; after that each figure
// draws its own times in OnFrame().
void BootTitle::StartKigurumis(float delay) {
    for (std::size_t i = 0; i < m_mobKigrumis.size(); ++i) {
        using Figure = ScreenMobKigurumi;
        float wait = Chance().Float(Figure::MOVE_DELAY_MIN, Figure::MOVE_DELAY_MAX) * static_cast<float>(i);
        m_mobKigrumis[i]->SetMove(Chance().Float(Figure::MOVE_TIME_MIN, Figure::MOVE_TIME_MAX), wait + delay);
    }
}

}  // namespace game
