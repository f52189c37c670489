// A player's name on two tilted boards in the colours of his seat.
#pragma once
#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"

namespace game {

class UIUserNameObject : public Component {
public:
    static constexpr CommonLabel::Param LABEL_PARAM[] = {
        {CommonLabel::ParamType::FONT_TYPE, CommonLabel::FontType::MPLUS_P_BLACK},
        {CommonLabel::ParamType::SIZE, 38},
        {CommonLabel::ParamType::WIDTH, 228},
        {CommonLabel::ParamType::HEIGHT, 38},
        {CommonLabel::ParamType::SPACING_Y, 0},
        {CommonLabel::ParamType::COLOR, Color{0.0f, 0.0f, 0.0f}},
        {CommonLabel::ParamType::EFFECT_STYLE, CommonLabel::Effect::OUTLINE_8},
        {CommonLabel::ParamType::EFFECT_OUT_LINE_COLOR, Color()},
        {CommonLabel::ParamType::EFFECT_DISTANCE, Vec2{2.0f, 2.0f}},
    };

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
