/*
 * Shows the number of lives and plays the loss of one. While m_viewUpdate is set, OnFrame brings
 * the record up to date and copies its count to the label. UseLife stops this first, then lets a
 * second heart fly off from the fixed one.
 */
#include "game/match/lobby/MatchingLobbyLifeViewer.h"

#include "game/record/UserLifeData.h"
#include "game/ui/CommonNumberLabel.h"
#include "game/ui/CommonSprite.h"

namespace game {
namespace {

constexpr Vec3 PLATE_POS{0, 20};
constexpr Vec3 HEART_POS{-37, -12};
constexpr Vec3 NUMBER_POS{18, -26};
constexpr float NUMBER_TILT = -10.0f;
constexpr Vec3 FLIGHT{50, 40};  // of a heart that is used up
constexpr float FLIGHT_SCALE = 0.1f;

}  // namespace

void MatchingLobbyLifeViewer::Init() {
    m_lifeNum = UserLifeData::instance().GetHasLifeNum();
    m_spBg = CommonSprite::Create(gameObject(), "UI", "life_ufo", PLATE_POS);
    m_spLife = CommonSprite::Create(gameObject(), "UI", "heart", HEART_POS);
    m_spLifeEffect = CommonSprite::Create(m_spLife->gameObject(), "UI", "heart", {});
    // Lies exactly on the fixed heart and stays invisible until UseLife.
    m_spLifeEffect->SetAlpha(0.0f);
    m_numlabelLife = CommonNumberLabel::CreateObject(&gameObject());
    m_numlabelLife->Init(Pivot::CENTER, m_lifeNum, CommonNumberLabel::FontType::RANK_W);
    m_numlabelLife->SetSpacingX(-8);
    m_numlabelLife->transform().SetLocalPosition(NUMBER_POS);
    m_numlabelLife->transform().SetLocalAngles({0.0f, 0.0f, NUMBER_TILT});
    // With all lives in hand there is nothing to wait for, so following starts only below the
    // limit.
    m_viewUpdate = m_lifeNum < UserLifeData::instance().GetHasLifeCase();
    SetDepth(0);
}

Order MatchingLobbyLifeViewer::SetDepth(Order depth) {
    return SetDepths(depth, m_spBg, m_spLife, m_spLifeEffect, m_numlabelLife);
}

void MatchingLobbyLifeViewer::OnFrame() {
    if (!m_viewUpdate) return;
    UserLifeData& lives = UserLifeData::instance();
    lives.UpdateLife();
    // Below the limit the label is written only when the count has changed.
    if (lives.GetHasLifeNum() >= lives.GetHasLifeCase() || lives.GetHasLifeNum() != m_lifeNum) UpdateLife();
}

void MatchingLobbyLifeViewer::UpdateLife() {
    m_lifeNum = UserLifeData::instance().GetHasLifeNum();
    m_numlabelLife->SetValue(m_lifeNum);
}

Routine MatchingLobbyLifeViewer::UseLife() {
    // Otherwise OnFrame could write the record's count over the lowered number.
    m_viewUpdate = false;
    m_spLifeEffect->ClearMyTween();
    m_spLifeEffect->transform().SetLocalPosition({});
    m_spLifeEffect->transform().SetLocalScale({1.0f, 1.0f, 1.0f});
    m_spLifeEffect->SetAlpha(1.0f);
    MyTween* flight = MyTween::Add(&m_spLifeEffect->gameObject(), USE_ANIME_TIME);
    flight->Move(FLIGHT)->Scale(Scale(FLIGHT_SCALE));
    flight->FadeUIWidget(0.0f, &MyTween::EaseExpoOut);
    // Only the label changes: with m_lifeNum 5 it shows 4, and m_lifeNum stays 5 until UpdateLife
    // reads the record again.
    flight->OnStart = Bind(this, [this] { m_numlabelLife->SetValue(m_lifeNum - 1); });
    co_await Seconds(USE_ANIME_TIME);
}

}  // namespace game
