// A plate with a diamond and how many the player has.
#pragma once
#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"

namespace game {

class UIDiaViewer : public Component {
public:
    static constexpr float USE_ANIME_TIME = 0.8f;
    static constexpr std::string_view LABEL_NUM_FORMAT = "x {0}";
    static constexpr auto LABEL_PARAM_NUM =
        CommonLabel::Look{32, 192, 32, WHITE}.Outlined(BLACK, 2).Spaced(0).Pinned(Pivot::LEFT);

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
