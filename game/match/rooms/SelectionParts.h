// What stands over every list in which a player picks several things: a title, a hint, a plate with the
// count, and two buttons that pick all or none.
#pragma once
#include <string_view>

#include "game/ui/CommonButton3.h"

namespace game {

struct SelectionParts {
    Ref<CommonSprite> title;
    Ref<CommonLabel> hint;
    Ref<CommonSprite> countBg;
    Ref<CommonLabel> count;
    Ref<CommonButton3> selectAll, deselectAll;

    struct Look {
        std::string_view title;  // a picture of words
        float titleY;
        std::string_view hint;
        float hintY;
        int32_t hintHeight;
        float countY;
        int32_t countWidth, countHeight;
        float selectAllX;
    };
    static SelectionParts Create(GameObject& parent, const Look& look, Action<> onSelectAll,
                                 Action<> onDeselectAll);
    Order SetDepth(Order depth) const {
        return SetDepths(depth, title, countBg, count, hint, selectAll, deselectAll);
    }
    void SetHitEnable(bool enabled) const;
};

}  // namespace game
