/*
 * Draws a close-up strip in which a vehicle's tip nears a limit, with a face that trembles and
 * later relaxes. Create builds the parts once; Place and Show call Fit, which works out the scale,
 * the limit and the ground that the other methods position by. SetGap moves the vehicle and must
 * follow Show, which doesn't place it. Rest and Wreck end the tension, and OnFrame animates head,
 * sweat, breath and snail according to m_isTense and the two clocks. Positions are in the strip's
 * own units, before m_scale is applied.
 */
#include "game/minigame/framework/viewers/LastMetreViewer.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/kernel/Phone.h"
#include "engine/kernel/Time.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/core/ViewArea.h"
#include "game/minigame/framework/toolbox/Heads.h"

namespace game {
namespace {

constexpr std::string_view ATLAS = "MiniGameCommon";
constexpr float SCENERY_WIDTH = 1240.0f;
constexpr float TILT = -2.0f, TILT_MARGIN = 20.0f;
constexpr float LARGEST = 1.05f;     // beyond, only the sky grows
constexpr float FROM_EDGE = 150.0f;  // of the screen to the limit
constexpr float OUTSIDE = -90.0f;    // the same for one that is far away
constexpr float OPEN_TIME = 0.15f;

// SetGap approaches these but never reaches them, so the tip stays within this distance of the
// limit.
constexpr float WIDEST = 200.0f, WIDEST_FAR = 430.0f;  // a gap, however far it is
constexpr float ARROW_MARGIN = 10.0f, ARROW_SHORTEST = 66.0f;

constexpr int32_t FACE_SIZE = 256;
constexpr float TREMBLE = 4.0f;
constexpr int32_t SWEAT_NUM = 5;
constexpr float SWEAT_SPEED = 1.5f, SWEAT_FROM = 105.0f, SWEAT_WAY = 95.0f;
constexpr float BREATH = 1.9f;  // seconds
constexpr float SNAIL_TIME = 3.0f, SNAIL_UP = 34.0f;
constexpr float SOOT = 0.3f, SOOT_ON_FACE = 0.55f;

using ParamType = CommonLabel::ParamType;
constexpr auto GAP_PARAM = CommonLabel::Look{32, 420, 120, WHITE}.Outlined(Color::Rgb(0x2B1740), 7).Heavy();

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Build

LastMetreViewer* LastMetreViewer::Create(GameObject& parent, const Look& look) {
    auto* viewer = Util::CreateObject<LastMetreViewer>(&parent, "LastMetre", false);
    viewer->gameObject().SetLayer(parent.Layer());
    viewer->Build(look);
    return viewer;
}

void LastMetreViewer::Build(const Look& look) {
    m_look = look;
    m_panel = gameObject().AddComponent<UIPanel>();
    const float side = look.toLeft ? -1.0f : 1.0f;
    const auto add = [&](GameObject& parent, std::string_view atlas, std::string_view picture, Vec3 pos,
                         Pivot pivot = Pivot::CENTER) {
        CommonSprite* sprite = CommonSprite::Create(parent, atlas, picture, pos);
        sprite->SetPivot(pivot);
        return sprite;
    };
    m_scenery = add(gameObject(), look.atlas, look.scenery, {});
    // The pivot is the lower corner at the front, so the vehicle's position is that of its tip.
    // SetGap and the face's offset count on it.
    m_vehicle = add(gameObject(), look.atlas, look.vehicle, {},
                    look.toLeft ? Pivot::BOTTOM_LEFT : Pivot::BOTTOM_RIGHT);

    m_head = Util::CreateGameObject(&m_vehicle->gameObject(), "Head");
    m_head->transform().SetLocalPosition(look.face);
    m_head->transform().SetLocalScale(Scale(look.faceScale));
    Ref<CommonSprite> helmet, cap;
    if (!look.helmet.empty()) helmet = add(*m_head, look.atlas, look.helmet, look.helmetPos);
    m_face = Util::CreateObject<TextureWidget>(m_head.get(), "Face");
    m_face->SetSize(FACE_SIZE, FACE_SIZE);
    if (!look.cap.empty()) cap = add(*m_head, look.atlas, look.cap, look.capPos);
    // Drops and breath hang on the vehicle, not on the head, so they neither tremble with it nor
    // take its scale. Switching the head off doesn't hide them either, which is why their alpha
    // depends on m_hasFace.
    for (int32_t i = 0; i < SWEAT_NUM; ++i)
        m_sweat.emplace_back(add(*m_head->Parent(), ATLAS, "close_up_sweat", {}));
    m_breath = add(*m_head->Parent(), ATLAS, "close_up_breath", {});

    m_snail = add(gameObject(), ATLAS, "close_up_snail", {});
    m_snail->transform().SetLocalScale({side, 1.0f, 1.0f});
    m_arrow = add(gameObject(), ATLAS, "close_up_arrow", {});
    m_arrow->SetSpriteType(UIBasicSprite::Type::SLICED);
    m_labelGap = CommonLabel::Create(gameObject(), GAP_PARAM);
    m_labelGap->SetParam(ParamType::SIZE, look.gapSize);
    m_labelGap->SetParam(ParamType::PIVOT, look.toLeft ? Pivot::LEFT : Pivot::RIGHT);

    Order depth = SetDepths(0, m_scenery);
    // Helmet and cap are null here if the look names none. The face lies between them in both
    // orders; only the vehicle changes its place.
    depth = look.isFaceBehind ? SetDepths(depth, helmet, m_face, cap, m_vehicle)
                              : SetDepths(depth, m_vehicle, helmet, m_face, cap);
    SetDepths(depth, m_sweat, m_breath, m_arrow, m_snail, m_labelGap);
    transform().SetLocalAngles({0.0f, 0.0f, TILT * side});
    Util::SetLayer(&gameObject(), gameObject().Layer());
}

void LastMetreViewer::SetOrder(Order order) { m_panel->SetSortingOrder(order); }

void LastMetreViewer::Place(float y, float height) {
    m_height = height;
    transform().SetLocalPosition({0.0f, y});
    Fit();
}

void LastMetreViewer::Fit() {
    const float side = m_look.toLeft ? -1.0f : 1.0f, fromEdge = m_isFar ? OUTSIDE : FROM_EDGE;
    // A height of 800 would give a scale of 2, but it stops at 1.05. The strip then becomes about
    // 762 units tall instead of 400, and m_ground moves in proportion.
    m_scale = std::min(m_height / HEIGHT, LARGEST);
    m_half = static_cast<float>(ViewArea::ViewWidth()) * 0.5f / m_scale;
    // In a view 1136 wide at scale 1, half is 568 and the limit lies at 418; if far, at 658, which
    // is 90 outside the picture.
    m_limitX = side * (m_half - fromEdge);
    const float tall = m_height / m_scale;
    m_ground = tall * -0.5f + m_look.ground * tall / HEIGHT;
    // Wide windows stretch it, so that it reaches from the limit to the far edge.
    const float before = m_look.toLeft ? SCENERY_WIDTH - m_look.limit : m_look.limit;
    // `before` is the scenery on the vehicle's side of the limit. In that view 1136 - 150 + 20 =
    // 1006 units must be covered, so a limit at 900 stretches the picture by about 1.12. The
    // margin makes up for the tilt, and the scenery is never narrowed.
    const float stretch = std::max((2.0f * m_half - fromEdge + TILT_MARGIN) / before, 1.0f);
    m_scenery->SetImageSize({SCENERY_WIDTH * stretch, tall});
    // Shifts the middle so that the picture's limit falls on m_limitX. Unstretched, a limit at 900
    // lies 280 right of the middle, so the middle goes to 418 - 280 = 138.
    m_scenery->transform().SetLocalPosition(
        {m_limitX + (SCENERY_WIDTH * 0.5f - m_look.limit) * stretch, 0.0f});
    m_labelGap->transform().SetLocalPosition({side * (m_half - 24.0f), tall * 0.5f - m_look.gapFromTop});
}

// ---------------------------------------------------------------------------------------------------------
// On the screen

void LastMetreViewer::Show(std::shared_ptr<const Texture> avatar, bool isFar) {
    Util::ClearMyTween(&gameObject());
    m_isFar = isFar;
    // Needs the new m_isFar, and MoveSnail below needs the m_half and m_ground that it sets.
    Fit();
    m_hasFace = avatar != nullptr;
    m_head->SetActive(m_hasFace);
    m_face->SetTexture(HeadOf(std::move(avatar)));
    m_isTense = true;
    m_time = m_shownFor = 0.0f;
    MoveSnail();
    // Takes off the soot that an earlier Wreck may have left.
    SetGrey(1.0f);
    m_breath->SetAlpha(0.0f);
    m_labelGap->gameObject().SetActive(true);
    m_labelGap->transform().SetLocalScale(Scale(1.0f));
    gameObject().SetActive(true);
    transform().SetLocalScale({m_scale, 0.0f, 1.0f});
    MyTween::Add(&gameObject(), OPEN_TIME)->Scale(Scale(m_scale), &MyTween::EaseBackOut);
}

void LastMetreViewer::SetGap(float centimetres) {
    const float side = m_look.toLeft ? -1.0f : 1.0f;
    const float gap = std::max(centimetres, 0.0f);
    // Large gaps are squeezed together, small ones keep their detail: with halfAt at 130, a near
    // gap of 130 cm gives 100 units and one of 1000 cm about 177. halfAt must be above zero, or a
    // gap of 0 would divide zero by zero.
    const float wide = (m_isFar ? WIDEST_FAR : WIDEST) * gap / (gap + m_look.halfAt);
    m_vehicle->transform().SetLocalPosition({m_limitX - side * wide, m_ground});
    // An arrow shorter than this isn't drawn. With a near limit and halfAt at 130 it goes at about
    // 80 cm.
    m_arrow->gameObject().SetActive(wide > ARROW_SHORTEST + ARROW_MARGIN);
    m_arrow->SetImageSize(ToInt(wide - ARROW_MARGIN), m_arrow->height());
    m_arrow->transform().SetLocalPosition({m_limitX - side * wide * 0.5f, m_ground + m_look.arrowUp});
    const float unit = std::pow(10.0f, static_cast<float>(m_look.decimals));
    // Rounded down, so the label doesn't promise more room than is left: with one decimal 12.39
    // becomes 12.3, with none 12.
    m_labelGap->SetParam(ParamType::TEXT, Format(m_look.decimals > 0 ? "{0:0.0}cm" : "{0:0}cm",
                                                 std::floor(gap * unit) / unit));
}

void LastMetreViewer::Rest(float centimetres) {
    // Takes effect once per Show: a second call, or one after Wreck, finds the tension gone and
    // changes nothing.
    if (!isShown() || !m_isTense) return;
    SetGap(centimetres);
    m_isTense = false;
    // From here on m_time counts from the moment of relief, which the sinking head and the breath
    // start from.
    m_time = 0.0f;
    m_labelGap->transform().SetLocalScale(Scale(1.4f));
    MyTween::Add(&m_labelGap->gameObject(), 0.25f)->Scale(Scale(1.0f), &MyTween::EaseBackOut);
}

void LastMetreViewer::Wreck() {
    if (!isShown()) return;
    SetGap(0.0f);
    m_isTense = false;
    m_time = 0.0f;
    SetGrey(SOOT);
    // Must follow SetGrey, which has just darkened the face like the rest; this keeps it
    // recognisable.
    m_face->SetColor({SOOT_ON_FACE, SOOT_ON_FACE, SOOT_ON_FACE});
    m_labelGap->gameObject().SetActive(false);
}

void LastMetreViewer::Hide(bool atOnce) {
    if (!isShown()) return;
    if (atOnce) {
        Util::ClearMyTween(&gameObject());
        gameObject().SetActive(false);
        return;
    }
    MyTween::Add(&gameObject(), OPEN_TIME)->Scale({m_scale, 0.0f, 1.0f}, &MyTween::EaseSineIn);
}

// He trembles and sweats until it stands; then his head sinks, and he breathes out.
void LastMetreViewer::OnFrame() {
    m_time += Time::Delta();
    // Starts from the resting place in each frame, so the random offsets don't add up.
    Vec3 head = m_look.face;
    if (m_isTense) {
        head += Vec3(Chance().Float(-TREMBLE, TREMBLE), Chance().Float(-TREMBLE, TREMBLE));
    } else {
        // The head is down after 0.4 seconds. Multiplying the swaying by `sunk` too lets it set in
        // gradually instead of with a jerk.
        const float sunk = std::min(m_time / 0.4f, 1.0f);
        head.y += -16.0f * sunk + 9.0f * SinDegrees(m_time * 270.0f) * sunk;
        // A puff takes 1.2 of every 1.9 seconds; for the rest `way` stays at 1 and the breath is
        // invisible.
        const float way = std::min(std::fmod(m_time, BREATH) / 1.2f, 1.0f);
        const float side = m_look.toLeft ? -1.0f : 1.0f;
        m_breath->SetAlpha(m_hasFace && way < 1.0f ? 1.0f - way * way : 0.0f);
        m_breath->transform().SetLocalScale(Scale(0.4f + 0.8f * way));
        m_breath->transform().SetLocalPosition(m_look.face +
                                               Vec3(side * (70.0f + 110.0f * way), -20.0f + 30.0f * way));
    }
    m_head->transform().SetLocalPosition(head);
    MoveSweat();
    // A clock of its own, since Rest and Wreck set m_time back and the snail would otherwise begin
    // again.
    m_shownFor += Time::Delta();
    MoveSnail();
}

// From behind him out of the picture, stretching and drawing itself together.
void LastMetreViewer::MoveSnail() {
    const float part = m_shownFor / SNAIL_TIME, side = m_look.toLeft ? -1.0f : 1.0f;
    m_snail->gameObject().SetActive(m_isFar && part < 1.0f);
    const float crawl = SinDegrees(m_shownFor * 720.0f), edge = m_half + 120.0f;
    // Goes from 120 units beyond one edge to 120 beyond the other in 3 seconds, being in the
    // middle at 1.5. The swing of `crawl`, twice a second, moves it to and fro while it lengthens
    // and flattens.
    m_snail->transform().SetLocalPosition(
        {side * (Lerp(-edge, edge, part) + 14.0f * crawl), m_ground + SNAIL_UP});
    m_snail->transform().SetLocalScale({side * (1.0f + 0.1f * crawl), 1.0f - 0.05f * crawl, 1.0f});
}

void LastMetreViewer::MoveSweat() {
    for (size_t i = 0; i < m_sweat.size(); ++i) {
        CommonSprite& drop = *m_sweat[i];
        // The offsets 0, 0.4, 0.8, 1.2 and 1.6 leave the fractions 0, 0.4, 0.8, 0.2 and 0.6, so
        // the drops are evenly spaced in time but neighbours don't fly together.
        const float part = std::fmod(m_time * SWEAT_SPEED + static_cast<float>(i * 2) / SWEAT_NUM, 1.0f);
        // Five drops fan out at -70, -35, 0, 35 and 70 degrees. The division needs at least two of
        // them.
        const float angle = -70.0f + 140.0f * static_cast<float>(i) / (SWEAT_NUM - 1);  // from straight up
        const float way = (SWEAT_FROM + SWEAT_WAY * part);
        drop.SetAlpha(m_hasFace && m_isTense ? 1.0f - part * part : 0.0f);
        drop.transform().SetLocalAngles({0.0f, 0.0f, -angle - 180.0f});
        drop.transform().SetLocalPosition(m_look.face +
                                          Vec3(SinDegrees(angle) * way, SinDegrees(90.0f - angle) * way));
    }
}

void LastMetreViewer::SetGrey(float level) {
    // Alpha is kept, because the sweat and the breath are hidden through it. Text is left out so
    // that the label keeps its own colour.
    for (Widget* widget : gameObject().GetComponentsBelow<Widget>(true))
        if (!widget->GetComponent<TextWidget>()) widget->SetColor({level, level, level, widget->Alpha()});
}

}  // namespace game
