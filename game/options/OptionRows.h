// The options as a table: what a row is, and making it.
#pragma once
#include <string_view>

#include "game/options/OptionScrollContainers.h"

namespace game {

class OptionScrollViewer;

struct OptionRow {
    enum Kind { SWITCH, LEVEL, BUTTON, EXEC, TEXT };

    OptionId id;
    Kind kind;
    std::string_view title;
    std::string_view label = {};     // of the button, or of the first of two
    std::string_view labelOff = {};  // of the second
};

// Below the list, where AddContainer() takes it over. The value is a switch's or a level's.
OptionScrollBaseContainer* CreateRow(OptionScrollViewer& list, const OptionRow& row, int32_t index,
                                     int32_t value);

}  // namespace game
