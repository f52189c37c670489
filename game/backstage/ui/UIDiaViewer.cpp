/*
 * Builds a plate from sprites and a label, and keeps the shown number in m_diaNum apart from the
 * saved one. UseDia changes only the shown number. ViewUpdate arms the check in OnFrame, which
 * then compares both in each frame.
 */
#include "game/backstage/ui/UIDiaViewer.h"

#include "engine/base/Text.h"
#include "game/core/Assets.h"
#include "game/record/UserSaveData.h"

namespace game {

void UIDiaViewer::Init() {
    std::shared_ptr<const Atlas> atlas = Assets::LoadResAtlas("UI");
    m_spBg = CommonSprite::Create(gameObject(), atlas, "dialog_s");
    m_spBg->SetSpriteType(UIBasicSprite::Type::SLICED);
    m_spBg->SetImageSize(200, 60);
    m_spDia = CommonSprite::Create(gameObject(), atlas, "dia");
    m_spDia->transform().SetLocalPosition({-35.0f, 0.0f});
    m_spDia->transform().SetLocalScale({0.6f, 0.6f, 0.6f});
    // A child of the diamond, so it shares its place and scale; alpha 0 keeps it unseen.
    m_spDiaEffect = CommonSprite::Create(m_spDia->gameObject(), atlas, "dia");
    m_spDiaEffect->SetAlpha(0.0f);
    m_labelNum = CommonLabel::Create(gameObject(), LABEL_PARAM_NUM);
    ShowNum(UserSaveData::instance().m_hasDiamondNum);
    m_viewUpdate = false;
    SetDepth(0);
}

Order UIDiaViewer::SetDepth(Order depth) {
    return SetDepths(depth, m_spBg, m_spDia, m_spDiaEffect, m_labelNum);
}

void UIDiaViewer::ShowNum(int32_t num) {
    m_diaNum = num;
    m_labelNum->SetParam(CommonLabel::ParamType::TEXT, Format(LABEL_NUM_FORMAT, num));
}

void UIDiaViewer::UseDia(int32_t useNum) { ShowNum(m_diaNum - useNum); }

void UIDiaViewer::OnFrame() {
    if (!m_viewUpdate) return;
    int32_t saved = UserSaveData::instance().m_hasDiamondNum;
    // Equal counts leave the flag set: with 50 shown and 50 saved it goes on waiting, and a saved
    // 45 shows "x 45" and ends the watch.
    if (saved == m_diaNum) return;
    ShowNum(saved);
    m_viewUpdate = false;
}

}  // namespace game
