// The list of the options' rows.
#pragma once
#include "engine/base/OrderedMap.h"
#include "game/options/OptionScrollContainers.h"
#include "game/ui/BaseScrollOnlyViewer.h"

namespace game {

class OptionScrollViewer : public BaseScrollOnlyViewer {
public:
    static constexpr int32_t DEFAULT_WIDTH = 740;
    static constexpr int32_t DEFAULT_HEIGHT = 1000;

    using BaseScrollOnlyViewer::Init;
    void Init(Order scrollPanelDepth, int32_t addHeight);
    // Rows appear in the order in which they are added; a second one of an id takes the first one's place.
    void AddContainer(OptionId optionId, OptionScrollBaseContainer* container);
    OptionScrollBaseContainer* GetContainer(OptionId optionId) const {
        return m_containers.Get(optionId).get();
    }
    void SetClickActionEnable(bool enabled);

    using BaseScrollOnlyViewer::SetGridSize;
    void SetGridSize() override {
        SetGridSize(OptionScrollBaseContainer::SP_BG_WIDTH, OptionScrollBaseContainer::SP_BG_HEIGHT);
    }

private:
    OrderedMap<OptionId, Ref<OptionScrollBaseContainer>> m_containers;
};

}  // namespace game
