/*
 * Covers the screen with an animated wipe and later uncovers it: lines that widen behind a flying
 * chicken, squares that swing in about a corner, or lines with a rocket. OnMade builds the pieces
 * of each kind under a root of its own, and Cover activates the root of the kind it plays. Cover
 * also stores the kind and direction, which Uncover and Fit read later. The loading sign runs
 * beside this on its own timers, and OnFrame refits the pieces when the view changes size.
 */
#include "game/scene/ScreenWipeEffect.h"

#include <algorithm>

#include "engine/widget/HitBox.h"
#include "game/core/Chance.h"
#include "game/core/MyTween.h"
#include "game/core/Util.h"
#include "game/scene/BaseSceneController.h"
#include "game/ui/CommonSprite.h"
#include "game/ui/LoadingObject2.h"

namespace game {
namespace {

using EaseType = MyTween::EaseType;

constexpr float SHOW_LOADING_TIME = 2.0f;           // real seconds from the start of a covering
constexpr float VIEW_LOADING_DURATION_MIN = 0.15f;  // ... of an uncovering
constexpr Order LOADING_SORTING_ORDER = 2010;
constexpr float WAIT_REST = 0.1f;  // after the last motion

constexpr int32_t SP_LINE_EDGE_OVER_SIZE = 6;  // neighbours overlap
constexpr float SP_CHICKEN_SCALE = 1.8f;
constexpr float SP_SOLID_SCALE = 1.5f;
constexpr float SP_ROCKET_SCALE = 1.2f;

constexpr Color Of(int r, int g, int b) {
    return {static_cast<float>(r) / 255.0f, static_cast<float>(g) / 255.0f, static_cast<float>(b) / 255.0f,
            1.0f};
}
// One line or square is made for each colour, so the length of these lists also sets how long a
// wipe takes.
constexpr Color CHICKEN_LINE_BRIGHT_COLORS[] = {Of(67, 162, 178), Of(25, 119, 184), Of(22, 66, 184),
                                                Of(9, 40, 128),   Of(13, 19, 79),   Of(15, 15, 45)};
constexpr Color CHICKEN_LINE_HUE_COLORS[] = {Of(107, 30, 225), Of(22, 110, 219), Of(9, 169, 215),
                                             Of(157, 204, 64), Of(255, 192, 50), Of(255, 80, 115)};
constexpr Color CHICKEN_ROT_BRIGHT_COLORS[] = {Of(74, 171, 205), Of(23, 101, 170), Of(45, 66, 136),
                                               Of(16, 31, 66)};
constexpr Color CHICKEN_ROT_HUE_COLORS[] = {Of(240, 48, 78), Of(255, 102, 67), Of(255, 190, 41),
                                            Of(74, 171, 205)};
constexpr Color ROCKET_LINE_COLORS[] = {Of(52, 56, 112),  Of(49, 111, 160), Of(49, 164, 149),
                                        Of(180, 215, 77), Of(255, 222, 66), Of(255, 118, 102)};

struct Star {
    Vec3 pos;
    float scale;
    float rotTime;  // seconds a turn
};
constexpr Star STARS[] = {{{-144, 499}, 0.66f, 1.6f}, {{120, 406}, 0.27f, 5},  {{347, -17}, 0.41f, 2.5f},
                          {{-104, -254}, 0.84f, 3},   {{231, -460}, 0.51f, 4}, {{-317, -466}, 0.37f, 2}};
// The first three entries of STARS get their depth before the chicken and the rest after it, so
// the order in STARS matters.
constexpr std::size_t STARS_BEHIND_CHICKEN = 3;

// Both have full height and differ in x only. The upright lines of the chicken open into bands,
// while the level ones of the rocket grow across the screen.
constexpr Vec3 THIN{0, 1, 0}, WIDE{1, 1, 1};  // of a line
constexpr float CL_LINE_SCALE_TIME = 0.35f;
constexpr float CL_LINE_SCALE_ADD_DELAY = 0.035f;
constexpr EaseType CL_LINE_SHOW_EASING = EaseType::SineOut;
constexpr EaseType CL_LINE_HIDE_EASING = EaseType::SineOut;
constexpr float CL_CHICKEN_TIME = 0.35f;
constexpr float CL_CHICKEN_ROT = 20.0f;
constexpr float CR_SOLID_ROT_TIME = 0.3f;
constexpr float CR_SOLID_ROT_DELAY = 0.2f;
constexpr EaseType CR_SOLID_SHOW_EASING = EaseType::SineOut;
constexpr EaseType CR_SOLID_HIDE_EASING = EaseType::SineOut;
constexpr float CR_CHICKEN_TIME = 0.45f;
constexpr float CR_CHICKEN_DELAY = 0.2f;
constexpr float CR_CHICKEN_ROT = 20.0f;
constexpr float ROCKET_MOVE_TIME = 0.6f;
constexpr float ROCKET_MOVE_DELAY = 0.1f;
constexpr float ROCKET_LINE_SCALE_TIME = 0.12f;
constexpr float ROCKET_LINE_SCALE_DELAY = 0.1f;
constexpr EaseType ROCKET_LINE_SHOW_EASING = EaseType::SineOut;
constexpr EaseType ROCKET_LINE_HIDE_EASING = EaseType::SineOut;

float ViewW() { return static_cast<float>(BaseSceneController::ViewWidth()); }
float ViewH() { return static_cast<float>(BaseSceneController::ViewHeight()); }
float HalfW() { return static_cast<float>(BaseSceneController::ViewWidth() / 2); }
float HalfH() { return static_cast<float>(BaseSceneController::ViewHeight() / 2); }

// True for upright lines only; the rocket's level ones are handled by branches of their own.
bool IsLines(ScreenWipeEffect::WipeType type) {
    return type == ScreenWipeEffect::WipeType::CHICKEN_LINE_BRIGHT ||
           type == ScreenWipeEffect::WipeType::CHICKEN_LINE_HUE;
}

CommonSprite* MakeFill(GameObject* root, Color color) {
    CommonSprite* fill = CommonSprite::Create(*root, "UI", "common_solid");
    fill->SetSpriteType(UIBasicSprite::Type::SLICED);
    fill->SetColor(color);
    return fill;
}

void Place(Component& piece, Vec3 position, float angle) {
    piece.transform().SetLocalPosition(position);
    piece.transform().SetLocalAngles({0.0f, 0.0f, angle});
}

// Scales after a delay; the easing's end is set exactly.
void ScaleTo(CommonSprite& fill, Vec3 scale, float time, float delay, EaseType easing) {
    GameObject* object = &fill.gameObject();
    MyTween* tween = MyTween::Add(object, time, delay);
    tween->Scale(scale, MyTween::EaseOf(easing));
    tween->OnFinish = Bind(&fill, [object, scale] { object->transform().SetLocalScale(scale); });
}

// One after the other, `step` seconds apart; with `reverse` the last one is the first.
void ScaleInTurn(std::vector<Ref<CommonSprite>> lines, bool reverse, Vec3 from, Vec3 to, float time,
                 float delay, float step, EaseType easing) {
    // The vector is a copy, so turning it round leaves the order in the pieces alone, on which Fit
    // and SetDepth rely.
    if (reverse) std::reverse(lines.begin(), lines.end());
    for (std::size_t i = 0; i < lines.size(); ++i) {
        // A tween left from the last motion would keep writing the scale against the new one. The
        // start value is set at once, because a line may wait long for its turn: with six lines
        // and a step of 0.035 the last one starts after 0.175 seconds.
        lines[i]->ClearMyTween();
        lines[i]->transform().SetLocalScale(from);
        ScaleTo(*lines[i], to, time, delay + static_cast<float>(i) * step, easing);
    }
}

void TurnTo(CommonSprite& fill, float angle, float time, float delay, EaseType easing) {
    GameObject* object = &fill.gameObject();
    MyTween* tween = MyTween::Add(object, time, delay);
    tween->Rotate({0.0f, 0.0f, angle}, MyTween::EaseOf(easing));
    tween->OnFinish =
        Bind(&fill, [object, angle] { object->transform().SetLocalAngles({0.0f, 0.0f, angle}); });
}

// Rushes to the centre, then away.
void FlyBy(GameObject* object, Vec3 end, float time, float delay) {
    // The second leg is added only when the first ends and takes as long again, so a flight lasts
    // delay + 2 * time. The waits of the callers count on that.
    MyTween* tween = MyTween::Add(object, time, delay);
    tween->Move({}, &MyTween::EaseExpoOut);
    tween->OnFinish =
        Bind(object, [object, end, time] { MyTween::Add(object, time)->Move(end, &MyTween::EaseExpoIn); });
}
// The same flight with a turn: centreAngle is reached in the centre and endAngle outside.
void FlyBy(GameObject* object, Vec3 end, float centreAngle, float endAngle, float time, float delay) {
    MyTween* tween = MyTween::Add(object, time, delay);
    tween->Rotate({0.0f, 0.0f, centreAngle}, &MyTween::EaseCircOut)->Move({}, &MyTween::EaseExpoOut);
    tween->OnFinish = Bind(object, [object, end, endAngle, time] {
        MyTween::Add(object, time)
            ->Rotate({0.0f, 0.0f, endAngle}, &MyTween::EaseCircIn)
            ->Move(end, &MyTween::EaseExpoIn);
    });
}

}  // namespace

void ScreenWipeEffect::OnMade() {
    for (WipeType type : EnumValues<WipeType>())
        m_pieces[type].root = Util::CreateGameObject(&gameObject(), "Root" + std::string(EnumName(type)));
    InitChicken(WipeType::CHICKEN_LINE_BRIGHT, CHICKEN_LINE_BRIGHT_COLORS);
    InitChicken(WipeType::CHICKEN_LINE_HUE, CHICKEN_LINE_HUE_COLORS);
    InitChicken(WipeType::CHICKEN_ROT_BRIGHT, CHICKEN_ROT_BRIGHT_COLORS);
    InitChicken(WipeType::CHICKEN_ROT_HUE, CHICKEN_ROT_HUE_COLORS);
    InitRocket();
    for (auto& [type, pieces] : m_pieces) {
        // For kinds above ROCKET the root gets no hit box and isn't switched off here. Cover later
        // switches off each root but the chosen one.
        if (type > WipeType::ROCKET) continue;
        // Nothing behind it is touched.
        constexpr float SIZE = BaseSceneController::COVER_SIZE;
        // Sits on the root, so it blocks touches from the moment Cover activates the root until
        // Uncover switches it off, both motions included.
        pieces.root->AddComponent<HitBox>()->SetSize({SIZE, SIZE});
        pieces.root->SetActive(false);
    }

    m_loading2 = Util::CreateObject<LoadingObject2>(&gameObject(), "Loading", false);
    m_loading2->Init();
    m_loading2->SetSortingOrder(LOADING_SORTING_ORDER);
    // These come last because they go over the finished pieces and the loading sign; Fit and
    // SetDepth both use m_loading2.
    Fit();
    SetDepth(0);
    SetLayer();
}

// The order of the colours is kept in fills, and with it the depth and the turn: the last colour
// gets the highest depth of the fills and, unless reversed, starts last.
void ScreenWipeEffect::InitChicken(WipeType type, std::span<const Color> colors) {
    Pieces& pieces = m_pieces[type];
    for (const Color& color : colors) pieces.fills.push_back(MakeFill(pieces.root.get(), color));
    InitStars(pieces);
}

// The window may change its size at any moment, also while it is covered. Between two scenes nobody knows it.
void ScreenWipeEffect::OnFrame() {
    if (BaseSceneController::controllerCount() == 0) return;
    if (m_width != BaseSceneController::ViewWidth() || m_height != BaseSceneController::ViewHeight()) Fit();
}

void ScreenWipeEffect::Fit() {
    m_width = BaseSceneController::ViewWidth();
    m_height = BaseSceneController::ViewHeight();
    // Half as much again as the longer side. A view of 720 by 1280 gives 1920, while its diagonal
    // is about 1469, so a square turning about one corner reaches the opposite one.
    const auto side = static_cast<int32_t>(std::max(ViewW(), ViewH()) * SP_SOLID_SCALE);
    for (auto& [type, pieces] : m_pieces) {
        const bool isRocket = type == WipeType::ROCKET;
        // The first and last line are centred on the edges of the view, so n lines have n - 1
        // gaps; at least 1 avoids a division by zero for kinds without fills. With six lines and a
        // width of 720 the step is 144: the lines stand from -360 to 360 and are 150 wide with the
        // overlap. The overlap also hides what the whole division drops.
        const int32_t gaps = std::max(1, static_cast<int32_t>(pieces.fills.size()) - 1);
        const int32_t step = (isRocket ? m_height : m_width) / gaps;
        for (std::size_t i = 0; i < pieces.fills.size(); ++i) {
            CommonSprite& fill = *pieces.fills[i];
            const auto way = static_cast<float>(static_cast<int32_t>(i) * step);
            if (isRocket) {
                fill.SetImageSize(m_width + 10, step + SP_LINE_EDGE_OVER_SIZE);
                fill.transform().SetLocalPosition({0.0f, way - HalfH(), 0.0f});
            } else if (IsLines(type)) {
                fill.SetImageSize(step + SP_LINE_EDGE_OVER_SIZE, m_height + 10);
                fill.transform().SetLocalPosition({way - HalfW(), 0.0f, 0.0f});
            } else {
                fill.SetImageSize(side, side);
                // Depends on m_flgReverse, so a refit while covered keeps the corner that Cover
                // chose.
                fill.transform().SetLocalPosition(SolidPos());
            }
        }
    }
    // Half the sign and a margin, 20 at the side and 50 below, are taken off the edges of the safe
    // area. y is reckoned downwards, hence the minus when it is set.
    const float x =
        BaseSceneController::SafeAreaRightWidth(0.0f) - static_cast<float>(LoadingObject2::width / 2) - 20.0f;
    const float y = BaseSceneController::SafeAreaBottomHeight(0.0f) -
                    static_cast<float>(LoadingObject2::height / 2) - 50.0f;
    m_loading2->transform().SetLocalPosition({x, -y, 0.0f});
}

// The corner about which the squares turn.
Vec3 ScreenWipeEffect::SolidPos() const {
    // Ten beyond the lower left corner of the view, or the lower right one when reversed.
    return {(m_flgReverse ? 1.0f : -1.0f) * (HalfW() + 10.0f), -(HalfH() + 10.0f), 0.0f};
}

// The field of stars, which spin for ever, and the chicken.
void ScreenWipeEffect::InitStars(Pieces& pieces) {
    auto atlas = BaseSceneController::LoadResAtlas("UI");
    // The stars share a parent, so one tween moves the whole field while each star spins by its
    // own.
    pieces.stars = Util::CreateGameObject(pieces.root.get(), "RootStars");
    for (const Star& star : STARS) {
        CommonSprite* sprite = CommonSprite::Create(*pieces.stars, atlas, "wipe_star", star.pos);
        sprite->transform().SetLocalScale(Scale(star.scale));
        // A whole turn ends in the pose it began with, so the loop has no visible jump.
        MyTween::Add(&sprite->gameObject(), star.rotTime, 0.0f, MyTween::Loop::LOOP)
            ->Rotate({0.0f, 0.0f, -360.0f}, &MyTween::EaseLiner);
        pieces.starSprites.push_back(sprite);
    }
    pieces.flyer = CommonSprite::Create(*pieces.root, atlas, "monitor_chickien_white");
    pieces.flyer->transform().SetLocalScale(Scale(SP_CHICKEN_SCALE));
}

// The rocket has no stars: its stars object stays empty, and ShowR and HideR don't touch it.
void ScreenWipeEffect::InitRocket() {
    Pieces& pieces = m_pieces[WipeType::ROCKET];
    for (const Color& color : ROCKET_LINE_COLORS) pieces.fills.push_back(MakeFill(pieces.root.get(), color));
    pieces.flyer = CommonSprite::Create(*pieces.root, "UI", "rocket");
    pieces.flyer->transform().SetLocalScale(Scale(SP_ROCKET_SCALE));
}

Routine ScreenWipeEffect::Show(bool reverse) {
    if (m_covered) co_return;
    int32_t index = Chance().Int(0, static_cast<int32_t>(std::size(RANDOM_LIST)));
    co_await Show(RANDOM_LIST[index], reverse);
}

Routine ScreenWipeEffect::Show(WipeType wt, bool reverse) { co_await StartRoutine(Cover(wt, reverse)); }
Routine ScreenWipeEffect::Hide() { co_await StartRoutine(Uncover()); }

Routine ScreenWipeEffect::Cover(WipeType wt, bool reverse) {
    if (m_covered) co_return;
    // Up and down only name a direction and override the argument. They become ROCKET before the
    // type is stored, since the pieces are built under that kind.
    if (wt == WipeType::ROCKET_UP || wt == WipeType::ROCKET_DOWN) {
        reverse = wt == WipeType::ROCKET_DOWN;
        wt = WipeType::ROCKET;
    }
    m_flgReverse = reverse;
    m_type = wt;
    for (auto& [type, pieces] : m_pieces) pieces.root->SetActive(type == wt);
    ShowLoading();
    m_moving = true;
    co_await StartRoutine(wt == WipeType::ROCKET ? ShowR()
                          : IsLines(wt)          ? ShowChickenLine(wt)
                                                 : ShowChickenRot(wt));
    // Set only after the motion. Until then Uncover returns at once, so a caller has to wait for
    // Show before it calls Hide.
    m_covered = true;
    m_moving = false;
}

Routine ScreenWipeEffect::Uncover() {
    if (!m_covered) co_return;
    HideLoading();
    m_moving = true;
    co_await StartRoutine(m_type == WipeType::ROCKET ? HideR()
                          : IsLines(m_type)          ? HideChickenLine(m_type)
                                                     : HideChickenRot(m_type));
    m_covered = m_moving = false;
    m_pieces[m_type].root->SetActive(false);
}

Routine ScreenWipeEffect::ShowChickenLine(WipeType type) {
    Pieces& pieces = m_pieces[type];
    float way = m_flgReverse ? -1.0f : 1.0f;
    // Half the view, half the scaled chicken and 10 to spare. With a view of 720 and a chicken 200
    // wide this is 550, so its near edge is at 370, just outside the 360 of the view.
    float beyond = (static_cast<float>(pieces.flyer->width()) * SP_CHICKEN_SCALE + ViewW()) * 0.5f + 10.0f;
    float starsBeyond = ViewW() + 100.0f;

    ScaleInTurn(pieces.fills, m_flgReverse, THIN, WIDE, CL_LINE_SCALE_TIME, 0.0f, CL_LINE_SCALE_ADD_DELAY,
                CL_LINE_SHOW_EASING);
    pieces.flyer->ClearMyTween();
    pieces.flyer->SetFlip(m_flgReverse ? UIBasicSprite::Flip::HORIZONTALLY : UIBasicSprite::Flip::NOTHING);
    Place(*pieces.flyer, {-beyond * way, 0.0f, 0.0f},
          m_flgReverse ? 360.0f - CL_CHICKEN_ROT : CL_CHICKEN_ROT);
    // As poses, the chicken comes in at 20 degrees, is at -20 in the centre and leaves at 380,
    // which is 20 again. Reversed, 340, 380 and -20 are the mirror image.
    FlyBy(&pieces.flyer->gameObject(), {beyond * way, 0.0f, 0.0f},
          m_flgReverse ? 360.0f + CL_CHICKEN_ROT : -CL_CHICKEN_ROT,
          m_flgReverse ? -CL_CHICKEN_ROT : 360.0f + CL_CHICKEN_ROT, CL_CHICKEN_TIME, 0.1f);
    Util::ClearMyTween(pieces.stars.get());
    // With -1 the field is mirrored, so its layout and spin fit a flight from right to left.
    pieces.stars->transform().SetLocalScale({way, 1.0f, 1.0f});
    pieces.stars->transform().SetLocalPosition({-starsBeyond * way, 0.0f, 0.0f});
    FlyBy(pieces.stars.get(), {starsBeyond * way, 0.0f, 0.0f}, CL_CHICKEN_TIME, 0.15f);

    // The wait has to outlast the slower of two motions. Six lines count 0.56 seconds, the stars,
    // which start last, 0.15 + 0.7 = 0.85, so the routine ends after 0.95 with the rest.
    float linesTime = static_cast<float>(pieces.fills.size()) * CL_LINE_SCALE_ADD_DELAY + CL_LINE_SCALE_TIME;
    co_await Seconds(std::max(linesTime, 2.0f * CL_CHICKEN_TIME + 0.15f) + WAIT_REST);
}

Routine ScreenWipeEffect::HideChickenLine(WipeType type) {
    Pieces& pieces = m_pieces[type];
    float way = m_flgReverse ? -1.0f : 1.0f;
    pieces.flyer->ClearMyTween();
    // Placed anew, since the view may have grown since the chicken left it and the old place could
    // now be inside.
    Place(
        *pieces.flyer,
        {(static_cast<float>(pieces.flyer->width()) * SP_CHICKEN_SCALE + ViewW() + 10.0f) * way, 0.0f, 0.0f},
        m_flgReverse ? -CL_CHICKEN_ROT : 360.0f + CL_CHICKEN_ROT);
    Util::ClearMyTween(pieces.stars.get());
    pieces.stars->transform().SetLocalPosition({(ViewW() + 100.0f) * way, 0.0f, 0.0f});

    ScaleInTurn(pieces.fills, m_flgReverse, WIDE, THIN, CL_LINE_SCALE_TIME, 0.1f, CL_LINE_SCALE_ADD_DELAY,
                CL_LINE_HIDE_EASING);
    // The same sum as for covering plus the delay of 0.1: six lines give 0.76 seconds with the
    // rest.
    co_await Seconds(0.1f + static_cast<float>(pieces.fills.size()) * CL_LINE_SCALE_ADD_DELAY +
                     CL_LINE_SCALE_TIME + WAIT_REST);
}

Routine ScreenWipeEffect::ShowChickenRot(WipeType type) {
    Pieces& pieces = m_pieces[type];
    float way = m_flgReverse ? -1.0f : 1.0f;
    for (std::size_t i = 0; i < pieces.fills.size(); ++i) {
        CommonSprite& solid = *pieces.fills[i];
        solid.ClearMyTween();
        // The square starts outside, beside its corner. Unreversed, it hangs by its lower right
        // corner at the lower left of the view, and a quarter turn clockwise lays it over the
        // screen. Place follows the change of pivot, so the position set there is the one that
        // counts.
        solid.SetPivot(m_flgReverse ? Pivot::BOTTOM_LEFT : Pivot::BOTTOM_RIGHT);
        Place(solid, SolidPos(), 0.0f);
        TurnTo(solid, -90.0f * way, CR_SOLID_ROT_TIME, static_cast<float>(i) * CR_SOLID_ROT_DELAY,
               CR_SOLID_SHOW_EASING);
    }
    CommonSprite& chicken = *pieces.flyer;
    float dx = (static_cast<float>(chicken.width()) * SP_CHICKEN_SCALE + ViewW()) * 0.5f + 10.0f;
    float dy = (static_cast<float>(chicken.height()) * SP_CHICKEN_SCALE + ViewH()) * 0.5f + 10.0f;
    chicken.ClearMyTween();
    chicken.SetFlip(m_flgReverse ? UIBasicSprite::Flip::HORIZONTALLY : UIBasicSprite::Flip::NOTHING);
    Place(chicken, {-dx * way, -dy, 0.0f},
          m_flgReverse ? 360.0f - (CR_CHICKEN_ROT + 45.0f) : CR_CHICKEN_ROT + 45.0f);
    // The chicken crosses the diagonal: it starts at 65 degrees, has 25 in the centre and keeps
    // that on the way out, as the same angle is passed twice. Reversed, 295 and 335 mirror this.
    float centre = m_flgReverse ? CR_CHICKEN_ROT - 45.0f + 360.0f : 45.0f - CR_CHICKEN_ROT;
    FlyBy(&chicken.gameObject(), {dx * way, dy, 0.0f}, centre, centre, CR_CHICKEN_TIME, CR_CHICKEN_DELAY);
    Util::ClearMyTween(pieces.stars.get());
    pieces.stars->transform().SetLocalScale({way, 1.0f, 1.0f});
    pieces.stars->transform().SetLocalPosition({-(ViewW() + 10.0f) * way, -(ViewH() + 10.0f), 0.0f});
    FlyBy(pieces.stars.get(), {(ViewW() + 10.0f) * way, ViewH() + 10.0f, 0.0f}, CR_CHICKEN_TIME,
          CR_CHICKEN_DELAY + 0.05f);

    // Four squares count 1.1 seconds and the stars 0.25 + 0.9 = 1.15, so the flight decides and
    // the wait is 1.25.
    float solidsTime = static_cast<float>(pieces.fills.size()) * CR_SOLID_ROT_DELAY + CR_SOLID_ROT_TIME;
    co_await Seconds(std::max(solidsTime, CR_CHICKEN_DELAY + 0.05f + 2.0f * CR_CHICKEN_TIME) + WAIT_REST);
}

// All squares swing on at once and leave below the view.
Routine ScreenWipeEffect::HideChickenRot(WipeType type) {
    Pieces& pieces = m_pieces[type];
    for (const Ref<CommonSprite>& solid : pieces.fills) {
        solid->ClearMyTween();
        // 270 is the pose of -90 in which covering ended; 180 is a quarter turn further the same
        // way. Reversed, it goes from 90 to 180.
        solid->transform().SetLocalAngles({0.0f, 0.0f, m_flgReverse ? 90.0f : 270.0f});
        TurnTo(*solid, 180.0f, CR_SOLID_ROT_TIME, 0.35f, CR_SOLID_HIDE_EASING);
    }
    pieces.flyer->ClearMyTween();
    Util::ClearMyTween(pieces.stars.get());
    co_await Seconds(CR_SOLID_ROT_TIME + 0.35f + WAIT_REST);
}

Routine ScreenWipeEffect::ShowR() {
    Pieces& pieces = m_pieces[WipeType::ROCKET];
    float edge = (static_cast<float>(pieces.flyer->height()) * SP_ROCKET_SCALE + ViewH() + 10.0f) / 2.0f;
    // A negative edge swaps start and end, so the rocket flies down. The lines are reversed as
    // well and open from the top, along with it.
    if (m_flgReverse) edge = -edge;
    pieces.flyer->ClearMyTween();
    pieces.flyer->transform().SetLocalPosition({0.0f, -edge, 0.0f});
    MyTween::Add(&pieces.flyer->gameObject(), ROCKET_MOVE_TIME, ROCKET_MOVE_DELAY)
        ->Move({0.0f, edge, 0.0f}, &MyTween::EaseLiner);
    ScaleInTurn(pieces.fills, m_flgReverse, THIN, WIDE, ROCKET_LINE_SCALE_TIME, 0.0f, ROCKET_LINE_SCALE_DELAY,
                ROCKET_LINE_SHOW_EASING);
    // Six lines count 0.72 seconds against 0.7 for the rocket, so the wait is 0.82.
    float linesTime =
        ROCKET_LINE_SCALE_TIME + static_cast<float>(pieces.fills.size()) * ROCKET_LINE_SCALE_DELAY;
    co_await Seconds(std::max(ROCKET_MOVE_TIME + ROCKET_MOVE_DELAY, linesTime) + WAIT_REST);
}

Routine ScreenWipeEffect::HideR() {
    Pieces& pieces = m_pieces[WipeType::ROCKET];
    pieces.flyer->ClearMyTween();
    pieces.flyer->transform().SetLocalPosition(
        {0.0f, (static_cast<float>(pieces.flyer->height()) * SP_ROCKET_SCALE + ViewH() + 10.0f) / 2.0f,
         0.0f});
    // The lines close from the bottom upwards, whichever way the rocket flew.
    ScaleInTurn(pieces.fills, false, WIDE, THIN, ROCKET_LINE_SCALE_TIME, 0.0f, ROCKET_LINE_SCALE_DELAY,
                ROCKET_LINE_HIDE_EASING);
    co_await Seconds(ROCKET_LINE_SCALE_TIME +
                     static_cast<float>(pieces.fills.size()) * ROCKET_LINE_SCALE_DELAY + WAIT_REST);
}

void ScreenWipeEffect::ShowLoading() {
    // Both timers are stopped, so a hiding still pending from the last wipe can't take away the
    // sign of this one.
    m_showLoading.Stop();
    m_hideLoading.Stop();
    m_showLoading = StartRoutine(ShowLoadingLater());
}

void ScreenWipeEffect::HideLoading() {
    // Cancels a sign that hasn't come yet: if uncovering begins 1.5 seconds after covering, it
    // never appears. The later Hide runs in either case.
    m_showLoading.Stop();
    m_hideLoading.Stop();
    m_hideLoading = StartRoutine(HideLoadingLater());
}

Routine ScreenWipeEffect::ShowLoadingLater() {
    double start = Time::Real();
    co_await Until([start] { return Time::Real() - start >= static_cast<double>(SHOW_LOADING_TIME); });
    m_loading2->Show();
    m_loading2->ShowText(LoadingObject2::TEXT_LOADING);
}

Routine ScreenWipeEffect::HideLoadingLater() {
    double start = Time::Real();
    co_await Until(
        [start] { return Time::Real() - start >= static_cast<double>(VIEW_LOADING_DURATION_MIN); });
    m_loading2->Hide();
}

Order ScreenWipeEffect::SetDepth(Order depth) {
    // The numbers run on through all kinds, though they don't play together, and the sign gets the
    // last ones.
    for (auto& [type, pieces] : m_pieces) {
        for (const Ref<CommonSprite>& fill : pieces.fills) depth = fill->SetDepth(depth);
        for (std::size_t i = 0; i < pieces.starSprites.size() && i < STARS_BEHIND_CHICKEN; ++i)
            depth = pieces.starSprites[i]->SetDepth(depth);
        // Kinds that no Init has filled have no flyer, and their loops over fills and stars do
        // nothing.
        if (pieces.flyer) depth = pieces.flyer->SetDepth(depth);
        for (std::size_t i = STARS_BEHIND_CHICKEN; i < pieces.starSprites.size(); ++i)
            depth = pieces.starSprites[i]->SetDepth(depth);
    }
    return m_loading2->SetDepth(depth);
}

// Reaches only the loading sign, where it replaces the order set in OnMade.
Order ScreenWipeEffect::SetSortingOrder(Order sortingOrder) {
    return m_loading2->SetSortingOrder(sortingOrder);
}

// OnMade calls this, so the object needs its parent, and the UIRootSystem must exist, by the time
// it is made.
void ScreenWipeEffect::SetLayer() {
    UIRootSystem* system = UIRootSystem::instance();
    m_loading2->SetSortingLayer(system->SortingLayer());
    Util::SetLayer(&gameObject(), gameObject().Parent()->Layer());
}

}  // namespace game
