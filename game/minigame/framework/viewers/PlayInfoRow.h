// A row of the list of players: a board in the colours of the seat with the name, the figure on it, and how
// the turn goes or went.
#pragma once
#include "game/core/ConstantTable.h"
#include "game/core/ConstantsType.h"
#include "game/minigame/framework/viewers/MiniGamePlayInfoListViewer.h"

namespace game {

class MiniGamePlayInfoListViewer::PlayerInfo : public Component {
public:
    using ResultType = ConstantsType::GameResusltType;
    static constexpr Vec3 KIGURUMI_POS{50, 0};
    static constexpr float KIGURUMI_SCALE = 0.2f;
    static constexpr float KIGURUMI_ROT = 5.5f;
    static constexpr auto SP_STATE_ICON_NAME = MakeTable<ResultType, std::string_view>({
        {ResultType::NONE, ""},
        {ResultType::CRAZY, "info_cool"},
        {ResultType::NICE, "info_good"},
        {ResultType::CHICKEN, "info_zuzubell"},
        {ResultType::OVER, "info_over"},
        {ResultType::TIME_OVER, "info_timeup"},
    });
    static constexpr std::string_view SP_STATE_ICON_PLAYING = "info_playing";
    static constexpr Vec3 SP_STATE_ICON_POS{250, 0};
    static constexpr Vec3 SP_STATE_ICON_PLAYING_POS{150, 20};
    static constexpr Vec3 STATE_POS{150, -4};
    static constexpr float STATE_SCALE = 0.5f;
    static constexpr float STATE_ROT = 4.0f;

    void Init(int32_t userId);
    Order SetDepth(Order depth = 0);  // gives the next free one
    void SetStateDontPlaying();
    void SetStatePlaying();
    void SetStateResult(ResultType resultType);
    void Refresh(bool show);  // at its place, or outside, at once
    void Slide(bool show, float delay);
    void SetKigurumiInfo(Kigurumi& kigurumi);  // it stands in the row
    int32_t m_userId() const { return m_id; }

private:
    Vec3 Place(bool show) const;
    void ShowIcon(std::string_view sprite, Vec3 pos, float scale, float x);

    int32_t m_id = -1;
    Ref<CommonSprite> m_spStateBgBack, m_spStateBgFront, m_spStateIcon;
    Ref<CommonLabel> m_labelName;
};

}  // namespace game
