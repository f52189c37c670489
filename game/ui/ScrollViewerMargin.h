// Room above and below the rows of a list that can be dragged like a row.
#pragma once
#include <string>

#include "engine/kernel/Ref.h"
#include "game/Game.h"

namespace engine {
class HitBox;
class Widget;
}  // namespace engine

namespace game {

class BaseScrollOnlyViewer;

class ScrollViewerMargin {
public:
    ENUM(MarginPos, TOP = 0, BOTTOM = 1);
    static constexpr int32_t DEFAULT_MARGIN_TOP = 2;
    static constexpr int32_t DEFAULT_MARGIN_BOTTOM = 2;

    // The size is that of a row. Without a list nothing ever happens.
    ScrollViewerMargin(BaseScrollOnlyViewer* scrollView, float containerWidth, float containerHeight);
    void SetMargin(MarginPos pos, int32_t margin);
    void SetMargin();  // back to the smallest
    void SetCollider(MarginPos pos);
    void ApplyGrid(bool withSetSiblingIndex);  // when rows have come or gone: true
    void ChangeName(MarginPos pos, std::string name);

private:
    struct Spacer {
        Ref<Widget> widget;
        Ref<HitBox> collider;
    };
    Spacer CreateSpacer(std::string name, bool isTop);
    const Spacer& Of(MarginPos pos) const { return pos == MarginPos::TOP ? m_top : m_bottom; }

    Spacer m_top, m_bottom;
    Ref<BaseScrollOnlyViewer> m_scrollView;
    float containerW, containerH;
};

}  // namespace game
