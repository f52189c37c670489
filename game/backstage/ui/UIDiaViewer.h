// A plate with a diamond and how many the player has.
#pragma once
#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"

namespace game {

class UIDiaViewer : public Component {
public:
    static constexpr float USE_ANIME_TIME = 0.8f;
    static constexpr std::string_view LABEL_NUM_FORMAT = "x {0}";
    static constexpr CommonLabel::Param LABEL_PARAM_NUM[] = {
        {CommonLabel::ParamType::PIVOT, Pivot::LEFT},
        {CommonLabel::ParamType::POS, Vec3()},
        {CommonLabel::ParamType::SIZE, 32},
        {CommonLabel::ParamType::WIDTH, 192},
        {CommonLabel::ParamType::HEIGHT, 32},
        {CommonLabel::ParamType::SPACING_Y, 0},
        {CommonLabel::ParamType::COLOR, Color()},
        {CommonLabel::ParamType::EFFECT_STYLE, CommonLabel::Effect::OUTLINE_8},
        {CommonLabel::ParamType::EFFECT_OUT_LINE_COLOR, Color{0.0f, 0.0f, 0.0f}},
        {CommonLabel::ParamType::EFFECT_DISTANCE, Vec2{2.0f, 2.0f}},
    };

    void Init();
    Order SetDepth(Order depth = 0);  // gives the next free one
    void UseDia(int32_t useNum);      // at once, ahead of the saved count
    void ViewUpdate() { m_viewUpdate = true; }

    bool m_viewUpdate = false;  // shows the saved count as soon as it is another one, once

protected:
    void OnFrame() override;

private:
    void ShowNum(int32_t num);

    Ref<CommonSprite> m_spBg, m_spDia, m_spDiaEffect;
    Ref<CommonLabel> m_labelNum;
    int32_t m_diaNum = 0;
};

}  // namespace game
