// For the writers of the sports paper: one text is chosen for each of its places, then the page is printed
// with them about a match that never was. The texts are those that the phone got at its last ordinary start.
#pragma once
#include <string>
#include <vector>

#include "game/match/news/MatchingResultNewsViewer.h"
#include "game/scene/BaseSceneController.h"

namespace game {

class CommonButton;
class CommonButtonBase;
class MenuCommonBackButton;
class NewsPaperScrollViewer;

class NewsPaperGeneratorController : public BaseSceneController {
public:
    using TopicType = MatchingNews::TopicType;

    static std::string_view Title(TopicType type);
    static std::vector<std::string> GetTextDataList(TopicType type);  // what can be chosen, in its order

protected:
    void OnAwake() override;

private:
    void CreateButtons();
    void CreateLists();
    void CreatePlayers();
    CommonButtonBase* CreateArrow(bool isRight);
    MenuCommonBackButton* CreateBackButton(Action<> onClick);
    void OnAction(TopicType type, int32_t row);
    void ShowTopic();
    void ShowPanel(bool isNews);
    void SetUserDatas();

    Routine NewsSettingViewFirst();
    Routine NewsSettingView();
    Routine NewsGeneratorView();
    Routine TopicTypeChange(bool isRight);
    Routine LoadSceneNext(std::string nextSceneName);

    MatchingNews::Topics m_newsDatas;
    TopicType m_currentType = TopicType::Copy1st;
    int32_t m_playerNum = 4;
    int32_t m_playerRank = 0;  // the player's own place; 0: he isn't in the paper
    bool m_isSliding = false;

    // The match, by places.
    std::vector<int32_t> m_userIds;
    MatchingResultNewsViewer::Scores m_userTotalScore;
    MatchingResultNewsViewer::SeatMap m_indexMap;

    Ref<UIPanel> m_panelNews, m_panelSetting, m_panelScrolls, m_panelSystem;
    Ref<MatchingResultNewsViewer> m_viewerNews;
    std::vector<Ref<NewsPaperScrollViewer>> m_scrollViewerList;  // by topic
    Ref<MenuCommonBackButton> m_buttonBack, m_buttonBackOption;  // to the choices; to the options
    Ref<CommonButton> m_buttonGenerate;
    Ref<CommonButtonBase> m_leftButton, m_rightButton;
    Ref<CommonLabel> m_labelTitle, m_labelPage;
};

}  // namespace game
