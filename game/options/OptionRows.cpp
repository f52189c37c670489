/*
 * Turns one entry of the options' table into the container that fits its kind, passing each only
 * the labels and the value it uses.
 */
#include "game/options/OptionRows.h"

#include "engine/widget/UIPanel.h"
#include "game/options/OptionScrollViewer.h"
#include "game/sound/SoundManager.h"

namespace game {
namespace {

// Named after its id before Init(). The extra arguments go to Init() unchanged, so their number
// and types choose the overload of that row's class.
template <class Row>
Row* Create(OptionScrollViewer& list, const OptionRow& row, int32_t index, auto... more) {
    Row* made = BaseScrollContainer::CreateObject<Row>(&list.m_panelScroll->gameObject());
    made->gameObject().SetName(std::string(EnumName(row.id)));
    made->Init(row.id, row.title, index, more...);
    return made;
}

}  // namespace

OptionScrollBaseContainer* CreateRow(OptionScrollViewer& list, const OptionRow& row, int32_t index,
                                     int32_t value) {
    // The names of the sound levels, copied for the row; a level's value is an index into them.
    const auto& levels = SoundManager::VOLUME_PARAMS;
    switch (row.kind) {
        case OptionRow::SWITCH:
            return Create<OptionScrollSwitchContainer>(list, row, index, row.label, row.labelOff, value != 0);
        case OptionRow::LEVEL:
            return Create<OptionScrollSelectContainer>(
                list, row, index, std::vector<std::string>(levels.begin(), levels.end()), value, false);
        case OptionRow::BUTTON: return Create<OptionScrollOneButtonContainer>(list, row, index);
        case OptionRow::EXEC: return Create<OptionScrollExecContainer>(list, row, index, row.label);
        case OptionRow::TEXT: return Create<OptionScrollTitlleOnlyContainer>(list, row, index);
    }
    // Reached only with a kind outside the enum.
    return nullptr;
}

}  // namespace game
