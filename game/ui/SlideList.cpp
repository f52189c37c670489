/*
 * Moves a list between its resting place and a spot outside the view, as routines that last as
 * long as the movement. Both end by setting the final position themselves.
 */
#include "game/ui/SlideList.h"

#include "engine/widget/UIPanel.h"
#include "game/core/MyTween.h"
#include "game/core/Util.h"
#include "game/core/ViewArea.h"

namespace game {
namespace {

Vec3 Outside(const BaseScrollOnlyViewer& list, bool isRight) {
    const float width = list.PANEL_CLIP_REGION().width;
    // A view 1000 wide and a panel 600 wide give 800 + 100 = 900. The panel's near edge is then at
    // 600, which is 100 beyond the view's edge at 500.
    const float distance = (static_cast<float>(ViewArea::ViewWidth()) + width) / 2.0f + 100.0f;
    return {isRight ? distance : -distance, 0.0f};
}

void Place(GameObject& list, Vec3 pos) {
    // A tween still running would go on moving the list away from the position set next.
    Util::ClearMyTween(&list);
    list.transform().SetLocalPosition(pos);
}

}  // namespace

Routine SlideIn(Ref<BaseScrollOnlyViewer> list, bool back) {
    GameObject& object = list->gameObject();
    Place(object, Outside(*list, !back));
    object.SetActive(true);
    UIPanel* rows = list->m_panelScroll.get();
    rows->SetAlpha(0.5f);
    MyTween::Add(&rows->gameObject(), 0.1f)->Tween(rows, "alpha", 1.0f, 0.0f, &MyTween::EaseLiner);
    MyTween::Move(&object, {}, SLIDE_LIST_TIME);
    co_await Seconds(SLIDE_LIST_TIME);
    Place(object, {});
}

Routine SlideOut(Ref<BaseScrollOnlyViewer> list, bool back, float time) {
    GameObject& object = list->gameObject();
    const Vec3 outside = Outside(*list, back);
    MyTween::Move(&object, outside, time);
    co_await Seconds(time);
    Place(object, outside);
    // Switched off only after the wait, or the movement out would not be seen.
    object.SetActive(false);
}

}  // namespace game
