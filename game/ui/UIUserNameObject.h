// A player's name on two tilted boards in the colours of his seat.
#pragma once
#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"

namespace game {

class UIUserNameObject : public Component {
public:
    static constexpr auto LABEL_PARAM = CommonLabel::Look{38, 228, 38}.Outlined(WHITE, 2).Heavy().Spaced(0);

    void Init();
    void ReverseBg(bool reverse);        // tilts the other way
    void SetColor(int32_t indexPlayer);  // the seat
    Order SetDepth(Order depth = 0);     // gives the next free one, like those below
    Order SetDepthSp(Order depth = 0);
    Order SetDepthLabel(Order depth = 0) { return m_labelName->SetDepth(depth); }
    void SetName(std::string_view name) { m_labelName->SetParam(CommonLabel::ParamType::TEXT, name); }

private:
    Ref<CommonSprite> m_spNameBgBack, m_spNameBgFront;
    Ref<CommonLabel> m_labelName;
};

}  // namespace game
