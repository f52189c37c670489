/*
 * Builds one ranking tab: the ranking's value picks the caption sprite, and a click hands that
 * same value to the action given to Init.
 */
#include "game/social/RankingSelectButton.h"

namespace game {

void RankingSelectButton::Init(PosType posType, Action<PosType> onActionTopButton) {
    CommonButton3::Init();
    SetSize(192, 70);
    const std::string_view caption = BUTTON_TEXT_SP[static_cast<size_t>(posType)];
    m_spAdds.push_back(CommonSprite::Create(m_spBg->gameObject(), "Ranking", caption, {2.4f, 7.8f}));
    SetClickAction(Bind(this, [posType, onClick = std::move(onActionTopButton)] { onClick(posType); }));
    SetDepth(0);
}

}  // namespace game
