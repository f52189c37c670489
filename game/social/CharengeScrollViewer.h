// All challenges: those still to be met first, then those that are done.
#pragma once
#include <vector>

#include "game/social/CharengeScrollContainer.h"
#include "game/ui/BaseScrollOnlyViewer.h"

namespace game {

class CharengeScrollViewer : public BaseScrollOnlyViewer {
public:
    static constexpr int32_t DEFAULT_WIDTH = 700;
    static constexpr int32_t DEFAULT_HEIGHT = 1000;  // all of the television's window

    using BaseScrollOnlyViewer::Init;
    void Init(Order scrollPanelDepth, int32_t addHeight);

    Order SetDepthContainerBg(Order depth = 0) override;
    using BaseScrollOnlyViewer::SetGridSize;
    void SetGridSize() override {
        SetGridSize(CharengeScrollContainer::SP_BG_WIDTH, CharengeScrollContainer::SP_BG_HEIGHT);
    }

private:
    void CreateHeading();

    Ref<CommonLabel> m_labelMessage;
    std::vector<Ref<CharengeScrollContainer>> m_containers;
};

}  // namespace game
