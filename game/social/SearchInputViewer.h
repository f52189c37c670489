// Where a friend's number is typed to find him.
#pragma once
#include <string>

#include "game/ui/CommonButton3.h"
#include "game/ui/CommonInputObject.h"

namespace game {

class SearchInputViewer : public Component {
public:
    void Init(Action<std::string> onSearch);  // with the text as it was typed
    void SetHitEnable(bool enabled);
    Order SetDepth(Order depth = 0) { return SetDepths(depth, m_spCaption, m_input, m_buttonSearch); }

private:
    Ref<CommonSprite> m_spCaption;
    Ref<CommonInputObject> m_input;
    Ref<CommonButton3::Ver2> m_buttonSearch;
};

}  // namespace game
