/*
 * Puts a spacer before and another after the rows of a list, as children of its scrolled panel.
 * Each has a hit box and passes drags on to the list's scroll view. The constructor makes both,
 * gives them their default heights and only then orders them among the rows. Every change of
 * height through SetMargin also fits the hit box.
 */
#include "game/ui/ScrollViewerMargin.h"

#include "engine/widget/HitBox.h"
#include "engine/widget/UIPanel.h"
#include "engine/widget/Widget.h"
#include "game/ui/BaseScrollOnlyViewer.h"

namespace game {

ScrollViewerMargin::ScrollViewerMargin(BaseScrollOnlyViewer* scrollView, float containerWidth,
                                       float containerHeight)
    : m_scrollView(scrollView), containerW(containerWidth), containerH(containerHeight) {
    // Without a list the spacers stay empty, which is why the other methods test m_scrollView
    // before they touch one.
    if (!scrollView) return;
    m_top = CreateSpacer("margine_top", true);
    m_bottom = CreateSpacer("margine_down", false);
    SetMargin();
    ApplyGrid(true);
}

ScrollViewerMargin::Spacer ScrollViewerMargin::CreateSpacer(std::string name, bool isTop) {
    auto* widget = Util::CreateObject<Widget>(&m_scrollView->m_panelScroll->gameObject(), std::move(name));
    // The upper spacer is held at its bottom and the lower one at its top, so both grow away from
    // the rows.
    widget->SetPivot(isTop ? Pivot::BOTTOM : Pivot::TOP);
    widget->gameObject().AddComponent<DragScroll>()->SetScrollView(m_scrollView->m_scrollView.get());
    return {widget, widget->gameObject().AddComponent<HitBox>()};
}

void ScrollViewerMargin::SetMargin(MarginPos pos, int32_t margin) {
    if (!m_scrollView) return;
    Of(pos).widget->SetHeight(margin);
    SetCollider(pos);
}

void ScrollViewerMargin::SetMargin() {
    SetMargin(MarginPos::TOP, DEFAULT_MARGIN_TOP);
    SetMargin(MarginPos::BOTTOM, DEFAULT_MARGIN_BOTTOM);
}

// It reaches into half the row beside it, and over all of the spacer.
void ScrollViewerMargin::SetCollider(MarginPos pos) {
    if (!m_scrollView) return;
    const Spacer& spacer = Of(pos);
    // With rows 100 high and a spacer of 80, `more` is 80 - 50 = 30. The box is then 130 high with
    // its centre at 15, and for the upper spacer it runs from -50 to 80. A spacer of 2 gives 0,
    // and the box is one row high.
    float more = std::max(static_cast<float>(spacer.widget->Height()) - containerH / 2.0f, 0.0f);
    spacer.collider->SetSize({containerW, containerH + more});
    spacer.collider->SetCenter({0.0f, pos == MarginPos::TOP ? more / 2.0f : -more / 2.0f});
}

void ScrollViewerMargin::ApplyGrid(bool withSetSiblingIndex) {
    if (!m_scrollView) return;
    if (withSetSiblingIndex) {
        m_top.widget->gameObject().SetSiblingIndex(0);
        // The child count is one past the last index, so this asks for the place behind all the
        // rows.
        m_bottom.widget->gameObject().SetSiblingIndex(m_scrollView->m_panelScroll->gameObject().ChildCount());
    }
    if (m_scrollView->gameObject().IsActive()) m_scrollView->ResetPositionWithScroll();
}

void ScrollViewerMargin::ChangeName(MarginPos pos, std::string name) {
    if (m_scrollView) Of(pos).widget->gameObject().SetName(std::move(name));
}

}  // namespace game
