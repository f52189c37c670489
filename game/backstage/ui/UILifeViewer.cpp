/*
 * Builds a plate with a heart, a label for the number of lives and a second label with the sign
 * for infinity. Init reads the lives once and decides there whether OnFrame has anything to do;
 * from then on the number is not read again.
 */
#include "game/backstage/ui/UILifeViewer.h"

#include "engine/base/Text.h"
#include "game/backstage/ui/UIDiaViewer.h"
#include "game/core/Assets.h"
#include "game/record/UserLifeData.h"

namespace game {

void UILifeViewer::Init() {
    m_lifeNum = UserLifeData::instance().GetHasLifeNum();
    std::shared_ptr<const Atlas> atlas = Assets::LoadResAtlas("UI");
    m_spBg = CommonSprite::Create(gameObject(), atlas, "dialog_s");
    m_spBg->SetSpriteType(UIBasicSprite::Type::SLICED);
    m_spBg->SetImageSize(200, 60);
    m_spLife = CommonSprite::Create(gameObject(), atlas, "life_heart");
    m_spLife->transform().SetLocalPosition({-45.0f, -2.5f});
    m_spLife->transform().SetLocalScale({0.8f, 0.8f, 0.8f});
    m_spLifeEffect = CommonSprite::Create(m_spLife->gameObject(), atlas, "life_heart");
    m_spLifeEffect->SetAlpha(0.0f);
    m_labelNum = CommonLabel::CreateObject(&gameObject(), false);
    m_labelNum->SetLook(UIDiaViewer::LABEL_PARAM_NUM);
    m_labelNum->SetParam(CommonLabel::ParamType::TEXT, Format(LABEL_NUM_FORMAT, m_lifeNum));
    m_labelInfinit = CommonLabel::Create(gameObject(), UIDiaViewer::LABEL_PARAM_NUM);
    m_labelInfinit->SetParam({{CommonLabel::ParamType::WIDTH, 96}, {CommonLabel::ParamType::TEXT, "x ∞"}});
    // Decided once, and nothing in the class clears it: with 3 lives of 5, OnFrame puts the
    // infinity label in place of number and heart in every frame; with 5 of 5 it returns at once.
    m_viewUpdate = m_lifeNum < UserLifeData::instance().GetHasLifeCase();
    SetDepth(0);
}

Order UILifeViewer::SetDepth(Order depth) {
    return SetDepths(depth, m_spBg, m_spLife, m_spLifeEffect, m_labelNum, m_labelInfinit);
}

// Ends at once, so a caller that waits for it goes straight on.
Routine UILifeViewer::UseLife() { co_return; }

void UILifeViewer::OnFrame() {
    if (!m_viewUpdate) return;
    m_labelInfinit->gameObject().SetActive(true);
    m_labelNum->gameObject().SetActive(false);
    m_spLife->gameObject().SetActive(false);
}

}  // namespace game
