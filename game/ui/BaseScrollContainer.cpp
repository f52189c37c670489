/*
 * Builds what list rows share: a background plate, a touch area of the same size and drag handling
 * tied to the list's scroll view. Depths then run through a fixed chain of steps.
 */
#include "game/ui/BaseScrollContainer.h"

#include "engine/widget/HitBox.h"
#include "game/core/UtilZuzubell.h"

namespace game {

void BaseScrollContainer::Init(ScrollView* scrollView) {
    // A row made by AddRow() has the grid's object as its parent, so it gets the layer that the
    // list gave its scroll panel.
    if (GameObject* parent = gameObject().Parent()) SetLayer(parent->Layer());
    m_spBg = CommonSprite::CreatePlate(gameObject(), "UI", "dialog_s", width(), height());
    m_spBg->transform().SetLocalPosition(SP_BG_BASE_POS);
    SetScrollView(scrollView);
    gameObject().GetOrAddComponent<HitBox>()->SetSize(
        {static_cast<float>(width()), static_cast<float>(height())});
}

void BaseScrollContainer::SetScrollView(ScrollView* scrollView) {
    gameObject().GetOrAddComponent<DragScroll>()->SetScrollView(scrollView);
}

void BaseScrollContainer::SetHitEnable(bool enabled) { UtilZuzubell::SetHitEnable(&gameObject(), enabled); }

Order BaseScrollContainer::SetDepth(Order depth) {
    // Each step starts from the depth the last one returned, so swapping two of them changes which
    // parts cover which.
    depth = SetDepthBgSp(depth);
    depth = SetDepthIconTex(depth);
    depth = SetDepthSp(depth);
    depth = SetDepthMulti(depth);
    depth = SetDepthLabel(depth);
    depth = SetDepthNumlabel(depth);
    depth = SetDepthButtonSp(depth);
    depth = SetDepthButtonMulti(depth);
    depth = SetDepthButtonAdd(depth);
    return SetDepthAdd(depth);
}

}  // namespace game
