// A plate with a heart: the player's lives, which have no end.
#pragma once
#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"

namespace game {

class UILifeViewer : public Component {
public:
    static constexpr std::string_view LABEL_NUM_FORMAT = "x {0}";

    void Init();
    Order SetDepth(Order depth = 0);  // gives the next free one
    Routine UseLife();                // a life that is used changes nothing here

protected:
    void OnFrame() override;

private:
    Ref<CommonSprite> m_spBg, m_spLife, m_spLifeEffect;
    Ref<CommonLabel> m_labelNum, m_labelInfinit;
    bool m_viewUpdate = false;
    int32_t m_lifeNum = 0;
};

}  // namespace game
