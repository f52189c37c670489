// The card that shows a player: name board, profile and the player himself in his costume. Own profile,
// friends, ranked players and opponents each have a card that adds its buttons:
//
//     void FriendCard::Init(bool createDefaultLabelFlg) {
//         BaseTargetUserDialog::Init(createDefaultLabelFlg);
//         m_buttonClose = ...;
//         AddButton("close", m_buttonClose.get());
//         SetDepth();
//     }
//     ...
//     card->m_labelBoardBottom->SetParam(CommonLabel::ParamType::TEXT, name);
//     card->Show();
//
// Parts under keys, taps, coming and going are those of every dialog.
#pragma once
#include <utility>

#include "game/ui/BaseCommonDialog.h"
#include "game/ui/Kigurumi.h"

namespace game {

class BaseTargetUserDialog : public BaseCommonDialog {
public:
    static constexpr int32_t FUKIDASHI_WIDTH = 640;
    static constexpr int32_t FUKIDASHI_HEIGHT = 400;
    static constexpr Vec3 FUKIDASHI_POS{0.0f, 25.0f};
    static constexpr int32_t PLAY_NUM_LIMIT = 5;
    static constexpr std::string_view UNKNOWN = "不明";
    static constexpr std::string_view LABEL_KEY_BOARD_TOP = "BOARD_TOP";
    static constexpr std::string_view LABEL_KEY_BOARD_BOTTOM = "BOARD_BOTTOM";
    static constexpr std::string_view LABEL_KEY_AREA = "AREA";
    static constexpr std::string_view LABEL_KEY_STRONG = "STRONG";
    static constexpr std::string_view LABEL_KEY_WEAK = "WEAK";
    static constexpr auto DEFAULT_MESSAGE_LABEL_PARAM =
        CommonLabel::Look{32, 580, 350}.Outlined(WHITE, 3).Bold();

    virtual void Init(bool createDefaultLabelFlg = true);

    using BaseCommonDialog::SetHitSize;
    void SetHitSize() {}  // it covers the screen
    using BaseCommonDialog::SetSize;
    void SetSize(int32_t width = FUKIDASHI_WIDTH, int32_t height = FUKIDASHI_HEIGHT,
                 bool withHitSizeFlg = false) override;     // of the default label
    virtual Order SetSortingOrder(Order sortingOrder = 0);  // of the costume; gives the next free one
    Order SetDepthDialog(Order depth = 0) override;

    void Show(float time = 0.3f, ViewAnimeType animeType = ViewAnimeType::LEFT_IN_OUT_EASE_BACK) override {
        BaseCommonDialog::Show(time, animeType);
    }
    void Hide(float time = 0.3f, ViewAnimeType animeType = ViewAnimeType::RIGHT_IN_OUT_EASE_BACK) override {
        BaseCommonDialog::Hide(time, animeType);
    }

    // What isn't known reads "不明".
    void SetTexts(std::string_view boardTop, std::string_view name, std::string_view area);
    void SetBattleRecord(int32_t userId);  // the names of his best and worst mini-game

    // The mini-games in which the player is best and worst, by average score; fewer than five plays count
    // less. What isn't known stays as it is.
    static void CalcBattleRecord(int32_t userId, int32_t& maxMiniGameId, int32_t& minMiniGameId);

    Ref<CommonSprite> m_spBoard, m_spFukidashi;
    Ref<CommonSprite> m_spArea, m_spStrong, m_spWeak;
    Ref<CommonLabel> m_labelBoardTop, m_labelBoardBottom;
    Ref<CommonLabel> m_labelArea, m_labelStrong, m_labelWeak;
    Ref<Kigurumi> m_kigurumi;  // with the face that stands for one not yet there
};

}  // namespace game
