/*
 * Shows one pillar as two halves that share a picture, and moves the boundary between them
 * together with the lift. SetRatio() is the one place that turns a ratio into lengths, so fills,
 * box, lift, screw and guide cannot drift apart. While the lift climbs, its height comes from
 * there and Quake() only shakes what stands on it. CutAnimation() then lets the upper half fly
 * from wherever the boundary was last set; Reset() puts both halves together again.
 */
#include "game/minigame/games/ZazavuzOredu/Lift.h"

#include "engine/base/Numbers.h"
#include "engine/physics/FallingBody.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/minigame/framework/toolbox/MiniGameToolbox.h"

namespace game::zazavuzoredu {
namespace {

constexpr float WIDTH = 56.0f, BOTTOM = -Lift::PILLAR_HEIGHT * 0.5f;
constexpr Vec3 LIFT_X{-210, 0}, SAMURAI_POS{0, 16}, STAGE_POS{};
constexpr float HELMET_X = 96.0f;  // in his pictures, where the crest sits
constexpr float HEAD_Y = 176.0f, CREST_Y = 252.0f, CREST_REST = 18.0f;
constexpr std::string_view READY = "helmet_samurai_kamae_01", CUT = "helmet_samurai_battou_01";

}  // namespace

Lift* Lift::Create(GameObject& field) {
    auto* lift = Util::CreateObject<Lift>(&field, "PlayField");
    lift->Build();
    return lift;
}

void Lift::Build() {
    GameObject& field = gameObject();
    const auto half = [&](std::string name, bool isUpper) {
        // Both halves are the whole picture in the same place. One is filled from below, the
        // other, inverted, from above, and so they meet at the cut without being moved.
        CommonSprite* sprite = Put(field, std::move(name), "pillar_raw", {}, Depths::PILLARS);
        sprite->SetSpriteType(UIBasicSprite::Type::FILLED);
        sprite->SetFillDirection(UIBasicSprite::FillDirection::VERTICAL);
        sprite->SetFillInvert(isUpper);
        return sprite;
    };
    m_upper = half("Upper", true);
    m_lower = half("Lower", false);
    m_face = Put(m_lower->gameObject(), "Face", "pillar_face", {}, Depths::KEPT_PILLAR + 1);
    m_flight = m_upper->gameObject().AddComponent<FallingBody>();
    m_kept = Piece::Make(m_lower->gameObject(), {WIDTH, 100}, {}, SeType::GIRI2_CUTIN_CHARENGER, 4.0f);

    Put(field, "Base", "lift_base", LIFT_X + Vec3(0, BOTTOM), Depths::LIFT + 2, Pivot::BOTTOM);
    m_screw = PutTiled(field, "Screw", "lift_screw", {30, 100}, LIFT_X + Vec3(0, BOTTOM + 30.0f),
                       Depths::LIFT, Pivot::BOTTOM);
    m_lift = Util::CreateGameObject(&field, "Lift");
    m_stage = Put(*m_lift, "Stage", "lift_stage", STAGE_POS, Depths::LIFT + 3, Pivot::TOP);
    m_samurai = Put(*m_lift, "Samurai", READY, SAMURAI_POS, Depths::LIFT + 4, Pivot::BOTTOM);
    m_head = PutHead(m_samurai->gameObject(), {}, Depths::LIFT + 5);
    m_crest = Put(m_samurai->gameObject(), "Crest", "helmet_crest", {}, Depths::LIFT + 7);
    // The lift stands at LIFT_X, beside the pillar; taking that off again brings line and guide
    // back to the pillar's axis, though they ride on the lift.
    m_line = Put(*m_lift, "Line", "cut_line", -LIFT_X, Depths::LIFT + 6);
    m_guide = Put(*m_lift, "Guide", "guide_strip", -LIFT_X + Vec3(70, 0), Depths::LIFT + 5, Pivot::TOP);
    m_guide->SetSpriteType(UIBasicSprite::Type::SLICED);
    m_slash = Put(field, "Slash", "slash", {}, Depths::LIFT + 8);
    m_slash->SetSpriteType(UIBasicSprite::Type::FILLED);
    m_slash->SetFillDirection(UIBasicSprite::FillDirection::HORIZONTAL);
    m_slash->gameObject().SetActive(false);
}

void Lift::Reset(float ratio) {
    StopRoutines();
    m_flight->Halt();
    m_flight->SetEnabled(false);
    // Firm and without a box: until somebody makes it solid, nothing can hit the lower half.
    m_kept->Hold();
    m_kept->SetSolid(false);
    ShowSamurai(READY);
    m_face->gameObject().SetActive(false);
    SetRatio(ratio);
}

void Lift::SetPlayer(std::shared_ptr<const Texture> head) { m_head->SetTexture(std::move(head)); }

void Lift::ShowSamurai(std::string_view picture) {
    m_samurai->SetImage(picture);
    // The two pictures differ in width and hang by their middle, so the helmet is counted from the
    // left edge: in one 300 wide it would sit at 96 - 150 = -54. The width must be read after
    // SetImage().
    const float helmet = HELMET_X - static_cast<float>(m_samurai->width()) * 0.5f;
    m_head->transform().SetLocalPosition({helmet, HEAD_Y});
    m_crest->transform().SetLocalPosition({helmet, CREST_Y});
    m_crest->transform().SetLocalScale(Scale(1.4f));
    m_crest->transform().SetLocalAngles({});
}

void Lift::DropCrest() {
    GameObject* crest = &m_crest->gameObject();
    // Starts from where ShowSamurai() has put the crest, so that has to come first. The places
    // count from his feet, and it comes to rest 18 above them.
    const Vec3 from = crest->transform().LocalPosition();
    MyTween::Add(crest, 0.5f)
        ->Move({from.x + 76.0f, CREST_REST}, &MyTween::EaseBounceOut)
        ->Rotate({0, 0, -160}, &MyTween::EaseSineOut);
    Sound(SeType::CHANBA_KAN, 0.7f, 0.18f);
}

void Lift::SetRatio(float ratio) {
    // At ratio 0.6 the length is 600 and the cut lies at -500 + 600 = 100. The lower half is
    // filled to 0.6, the upper to 0.4, and the box is 599.3 high around -200, a hair short at both
    // ends.
    const float length = PILLAR_HEIGHT * ratio;
    m_lower->SetFillAmount(ratio);
    m_upper->SetFillAmount(1.0f - ratio);
    m_face->transform().SetLocalPosition({0, BOTTOM + length - 4.0f});
    m_kept->SetSize({WIDTH, length - 0.7f}, {0, BOTTOM + length * 0.5f});
    m_lift->transform().SetLocalPosition(LIFT_X + Vec3(0, BOTTOM + length));
    // Never below 1, which a length under 41 would give.
    m_screw->SetImageSize(Vec2(30, std::max(length - 40.0f, 1.0f)));
    m_guide->SetImageSize(Vec2(static_cast<float>(m_guide->width()), length));
}

void Lift::Quake() {
    // Counted from the fixed places and not from the last ones, or the shaking would add up and
    // carry him away.
    m_samurai->transform().SetLocalPosition(SAMURAI_POS + Vec3(0, 5.0f * Chance().Float()));
    m_stage->transform().SetLocalPosition(STAGE_POS + Vec3(0, 5.0f * Chance().Float()));
}

// He bends his knees, and up it goes.
Routine Lift::StartAnime(float startRatio) {
    // Takes 17 frames, 15 to 255 degrees. In the first 11 the lift heaves by up to 0.01, ten units
    // of the pillar, and sinks back; he goes from nearly 10 below his place to 10 above it at 180.
    for (float angle = 15.0f; angle < 270.0f; angle += 15.0f) {
        if (angle < 180.0f) SetRatio(startRatio + SinDegrees(angle) * 0.01f);
        m_samurai->transform().SetLocalPosition(SAMURAI_POS - Vec3(0, 10.0f * CosDegrees(angle)));
        co_await NextFrame();
    }
    SetRatio(startRatio);
}

void Lift::GuideFade(float time) {
    m_line->Fade(0.0f, time);
    m_guide->Fade(0.0f, time);
}

Routine Lift::CutAnimation() {
    constexpr float TURNS = 400.0f;  // degrees a second
    m_line->gameObject().SetActive(false);
    m_guide->gameObject().SetActive(false);
    ShowSamurai(CUT);
    m_face->gameObject().SetActive(true);
    m_flight->SetEnabled(true);
    m_flight->Push({-0.5f, 5.0f});
    m_flight->Spin(TURNS);

    m_slash->gameObject().SetActive(true);
    // The slash belongs to the field and not to the lift, so it has to be told the height of the
    // cut.
    m_slash->transform().SetLocalPosition({0, m_lift->transform().LocalPosition().y});
    m_slash->SetAlpha(1.0f);
    m_slash->SetFillAmount(0.0f);
    m_slash->TweenFill(0.1f, 1.0f, 0.0f, &MyTween::EaseCircIn);
    co_await Seconds(0.1f);
    m_slash->Fade(0.0f, 0.5f, &MyTween::EaseLiner);
    co_await Seconds(0.5f);
    m_slash->gameObject().SetActive(false);
    // The fade takes one second, as do the three waits below together; the flight is switched off
    // just when nothing more is to be seen of the piece.
    m_upper->Fade(0.0f, 1.0f, &MyTween::EaseLiner);
    co_await Seconds(0.2f);
    // Also puts the crest back on the helmet, from where DropCrest() lets it fall.
    ShowSamurai(READY);
    Sound(SeType::KUMAHIGE_KIRARI);
    co_await Seconds(0.4f);
    DropCrest();
    co_await Seconds(0.4f);
    m_flight->SetEnabled(false);
}

}  // namespace game::zazavuzoredu
