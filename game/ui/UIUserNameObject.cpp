/*
 * Puts a name plate together from two boards and a label. Front board and label are children of
 * the back board, so they follow when it moves. Init() makes the three before any setter may be
 * used, and then calls the setters itself for the defaults: not reversed, seat 0, depth 0.
 */
#include "game/ui/UIUserNameObject.h"

#include "game/core/Assets.h"
#include "game/core/ConstantsColor.h"

namespace game {

void UIUserNameObject::Init() {
    std::shared_ptr<const Atlas> atlas = Assets::LoadResAtlas("UI");
    m_spNameBgBack = CommonSprite::Create(gameObject(), atlas, "name_board_1");
    m_spNameBgFront = CommonSprite::Create(m_spNameBgBack->gameObject(), atlas, "name_board_2");
    m_spNameBgFront->transform().SetLocalPosition({0.0f, -4.0f});
    m_labelName = CommonLabel::Create(m_spNameBgBack->gameObject(), LABEL_PARAM);
    m_labelName->textLabel->SetMarkUp(false);  // a name shows its brackets
    ReverseBg(false);
    SetColor(0);
    SetDepth(0);
}

void UIUserNameObject::ReverseBg(bool reverse) {
    UIBasicSprite::Flip flip = reverse ? UIBasicSprite::Flip::HORIZONTALLY : UIBasicSprite::Flip::NOTHING;
    m_spNameBgBack->SetFlip(flip);
    m_spNameBgFront->SetFlip(flip);
    // The boards are mirrored but the text must stay readable, so it is only tilted to match, by 2
    // degrees instead of -2.
    m_labelName->transform().SetLocalPosition({0.0f, -18.0f});
    m_labelName->transform().SetLocalAngles({0.0f, 0.0f, reverse ? 2.0f : -2.0f});
}

void UIUserNameObject::SetColor(int32_t indexPlayer) {
    m_spNameBgBack->SetColor(ConstantsColor::GetMatchingNameBgBackColor(indexPlayer));
    m_spNameBgFront->SetColor(ConstantsColor::GetMatchingNameBgFrontColor(indexPlayer));
}

// The label starts at the depth the boards leave free, which puts the name in front of both.
Order UIUserNameObject::SetDepth(Order depth) { return SetDepthLabel(SetDepthSp(depth)); }

Order UIUserNameObject::SetDepthSp(Order depth) { return SetDepths(depth, m_spNameBgBack, m_spNameBgFront); }

}  // namespace game
