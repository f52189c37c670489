// The challenger board: two boards slide in from the edges and meet. On the own turn big words are wiped in
// with a glitter over them, otherwise the challenger's name falls onto the board.
//
//     m_playerInfo->Init();
//     m_playerInfo->SetInfo(isOwnTurn, playerName, false);
//     co_await m_playerInfo->Show();
#pragma once
#include <string>
#include <string_view>

#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"

namespace game {

class MiniGameStartPlayerInfoViewer : public Component {
public:
    static constexpr std::string_view SP_TEXT_NAME_TYOUSENSYA = "txt_tyousensya";
    static constexpr std::string_view SP_TEXT_NAME_ANATA_NO_BAN = "txt_anatanobandesu";
    static constexpr std::string_view SP_TYOUSENSYA_BG_1_L = "tyousensya_board";  // on the own turn
    static constexpr std::string_view SP_TYOUSENSYA_BG_1_R = "tyousensya_name_board";
    static constexpr std::string_view SP_TYOUSENSYA_BG_2_L = "tyousensya_board_red";
    static constexpr std::string_view SP_TYOUSENSYA_BG_2_R = "tyousensya_name_board_red";
    static constexpr Vec3 SP_BG_LEFT_IN_POS{390, 0};
    static constexpr Vec3 SP_BG_RIGHT_IN_POS{-258, 0};
    static constexpr Vec3 SP_TEXT_TYOUSENSYA_IN_POS{-145, 40};
    static constexpr Vec3 SP_TEXT_ANATA_NO_BAN_POS{0, 0};
    static constexpr Vec3 LABEL_USER_NAME_IN_POS{175, -25};
    static constexpr Vec3 SP_EFFECT_1_START_POS{-285, -20};
    static constexpr Vec3 SP_EFFECT_1_END_POS{285, 30};
    static constexpr Vec3 DEFAULT_PRACTICE_POS{252, -120};
    static constexpr float PRACTICE_SCALE_MAX = 2.5f;
    static constexpr float PRACTICE_SCALE_MIN = 0.8f;

    void Init();
    Order SetDepth(Order depth = 0);  // gives the next free one
    void SetInfo(bool self, std::string userName, bool showPractice);
    void SetPracticePos(Vec3 pos) { m_practicePos = pos; }  // for all turns to come

    Routine Show();
    Routine Hide();
    void FukidashiVibration();  // the practice balloon shakes

private:
    void SetBoards(std::string_view left, std::string_view right);
    Vec3 GetInPosSpBgLeft() const;
    Vec3 GetOutPosSpBgLeft() const;
    Vec3 GetOutPosSpBgRight() const;
    Vec3 GetOutPosSpTextTyousensya() const;
    Vec3 GetOutPosLabelUserName() const;
    void Prepare();
    void ShowPractice();
    Routine ShowSelf();
    Routine ShowChallenger();
    Routine Shake();

    Ref<CommonSprite> m_spBgLeft, m_spBgRight, m_spText;
    Ref<CommonSprite> m_spEffect1, m_spEffect2, m_spEffect3;  // a glitter with a red and a green spark
    Ref<GameObject> m_practiceObj;
    Ref<CommonSprite> m_spPracticeBg, m_spPracticeTxt;
    Ref<CommonLabel> m_labelUserName;
    Vec3 m_practicePos = DEFAULT_PRACTICE_POS;
    bool m_flgSelf = false;
    bool m_activePractice = false;
};

}  // namespace game
