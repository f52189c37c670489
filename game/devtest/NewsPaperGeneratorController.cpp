/*
 * Lets one text be picked for each place of a newspaper page and shows the page made from them,
 * with an invented match of four. OnAwake builds a list for each topic, and only the current one
 * is active. A tapped row arrives in OnAction, which keeps the choice until a page is made. Of the
 * choices and the page, one panel is in view and the other far outside it: NewsGeneratorView makes
 * a new viewer from what was chosen, NewsSettingView destroys it and brings the choices back.
 */
#include "game/devtest/NewsPaperGeneratorController.h"

#include "engine/base/Text.h"
#include "engine/widget/UIPanel.h"
#include "game/ads/AdManagerZuzubell.h"
#include "game/core/Constants.h"
#include "game/core/ConstantsSceneName.h"
#include "game/core/ConstantsType.h"
#include "game/devtest/NewsPaperScrollViewer.h"
#include "game/match/lobby/MatchingDummyPlayerDataManager.h"
#include "game/net/IconDataManager.h"
#include "game/record/UserSaveData.h"
#include "game/scene/MenuCommonBackButton.h"
#include "game/scene/ScreenWipeEffect.h"
#include "game/ui/CommonButton.h"

namespace game {
namespace {

using TopicType = NewsPaperGeneratorController::TopicType;
using Master = ServerNewspaperMstData;
using Texts = std::vector<std::string>;

// Read by the enum's value, so the order must be that of TopicType. The number of titles is also
// the number of lists and the turning point when paging, so a new topic needs its title here, at
// the same place.
constexpr std::string_view TITLES[] = {
    // by TopicType
    "1位のコピー",    "1位の見出し",    "1位の記事の冒頭",    "1位の記事の中文",  "1位の記事の締め",
    "2,3位の見出し",  "2位の本文",      "3位の本文",          "3位不在時の本文",  "2位3位不在時の本文",
    "ビリのコピー",   "ビリの見出し",   "ビリの記事の冒頭",   "ビリの記事の中文", "ビリの記事の締め",
    "プレイヤー人数", "プレイヤー順位", "プレイヤーのスコア",
};
constexpr int32_t TOPICS = static_cast<int32_t>(std::size(TITLES));
// Needs an entry for each of the MOST_PLAYERS places, as the loops below read it by place.
constexpr int32_t SCORES[] = {1200, 960, 500, 1};  // by places
constexpr int32_t MOST_PLAYERS = 4;

using ParamType = CommonLabel::ParamType;
constexpr auto LABEL_PARAM_TITLE = CommonLabel::Look{36, 576, 78, WHITE}.Outlined(BLACK, 3).Heavy();
constexpr Vec3 OUT_OF_SIGHT{0.0f, 10000.0f};
constexpr Vec3 SCROLLS_POS{0.0f, -110.0f};
constexpr Rect SCROLL_CLIP_REGION{0.0f, 170.0f, 680.0f, 950.0f};  // centre and size, on the smallest screen
constexpr int32_t BAR_SHORTER = 434;                              // than the screen
constexpr float SLIDE_WAY = 3000.0f;
constexpr float SLIDE_SECONDS = 0.2f;
constexpr float BUTTON_SECONDS = 0.3f, BUTTON_DELAY = 0.2f;

// This and Only are the filters for TextsOf: the one keeps all rows, the other those of a single
// text type.
auto Any() {
    return [](const auto&) { return true; };
}

template <class Type>
auto Only(Type type) {
    return [type](const auto& row) { return row.m_textType == type; };
}

// Keeps the order of the rows, which OnAction relies on when it finds a text again by its row
// number.
template <class T, class Keep>
Texts TextsOf(const std::vector<Row<T>>& rows, Keep keep) {
    Texts texts;
    for (const Row<T>& row : rows) {
        if (!keep(*row)) continue;
        // Settled at compile time for each row type: headings and the like in two parts are joined
        // by a line break, rows with a single text go in as they are.
        if constexpr (requires { row->m_text1; }) {
            texts.push_back(row->m_text1 + "\n" + row->m_text2);
        } else {
            texts.push_back(row->m_text);
        }
    }
    return texts;
}

Texts ScoreTexts() {
    Texts texts;
    // Place 0 gives "1位", a line break and "1200pt".
    for (int32_t place = 0; place < MOST_PLAYERS; ++place)
        texts.push_back(ToText(place + 1) + "位\n" + ToText(SCORES[place]) + "pt");
    return texts;
}

}  // namespace

std::string_view NewsPaperGeneratorController::Title(TopicType type) {
    return TITLES[static_cast<size_t>(type)];
}

// Called twice for a text topic: once to fill its list, and again in OnAction to fetch the tapped
// row. Both must give the same texts in the same order.
std::vector<std::string> NewsPaperGeneratorController::GetTextDataList(TopicType type) {
    using Part = Master::TextType;
    using Runner = Master::No2_3TextType;
    const Master& master = Master::instance();
    switch (type) {
        case TopicType::Copy1st: return TextsOf(master.GetNo1CopyDataList(), Any());
        case TopicType::Head1st: return TextsOf(master.GetNo1HeadingDataList(), Any());
        case TopicType::BeginText1st: return TextsOf(master.GetNo1TextDataList(), Only(Part::BEGIN));
        case TopicType::CenterText1st: return TextsOf(master.GetNo1TextDataList(), Only(Part::CENTER));
        case TopicType::EndText1st: return TextsOf(master.GetNo1TextDataList(), Only(Part::END));
        case TopicType::Head2nd3rd: return TextsOf(master.GetNo2_3HeadingDataList(), Any());
        case TopicType::Text2nd: return TextsOf(master.GetNo2_3TextDataList(), Only(Runner::NO2));
        case TopicType::Text3rd: return TextsOf(master.GetNo2_3TextDataList(), Only(Runner::NO3));
        case TopicType::TextNo3rd: return TextsOf(master.GetNo2_3TextDataList(), Only(Runner::NONE_3));
        case TopicType::TextNo2nd3rd: return TextsOf(master.GetNo2_3TextDataList(), Only(Runner::NONE_2_3));
        case TopicType::CopyBiri: return TextsOf(master.GetBiriCopyDataList(), Any());
        case TopicType::HeadBiri: return TextsOf(master.GetBiriHeadingDataList(), Any());
        case TopicType::BeginTextBiri: return TextsOf(master.GetBiriTextDataList(), Only(Part::BEGIN));
        case TopicType::CenterTextBiri: return TextsOf(master.GetBiriTextDataList(), Only(Part::CENTER));
        case TopicType::EndTextBiri: return TextsOf(master.GetBiriTextDataList(), Only(Part::END));
        // OnAction reckons with the row number here, so the order is part of the logic: row 0 is 4
        // - 0 = 4 players, row 2 is 4 - 2 = 2.
        case TopicType::PlayerNum: return {"4人", "3人", "2人"};
        // The row number is the rank itself, and row 0 stands for not taking part.
        case TopicType::PlayerRank: return {"無し", "1位", "2位", "3位", "4位"};
        case TopicType::PlayerScore: return ScoreTexts();
    }
    return {};
}

// --- Building ---

void NewsPaperGeneratorController::OnAwake() {
    // Hidden for the whole stay; the button back to the options turns it on again.
    AdManagerZuzubell::instance().SetVisibleBunner(false);
    GameObject* root = &GetUIPanel()->gameObject();
    m_panelNews = CreateUIPanel("PanelNews", root);
    m_panelSetting = CreateUIPanel("PanelSetting", root);
    // A child of the setting panel, so the lists go out of sight together with it.
    m_panelScrolls = CreateUIPanel("PanelScroll", &m_panelSetting->gameObject());
    m_panelScrolls->transform().SetLocalPosition(SCROLLS_POS);
    // Not put under the root like the others: the back buttons on it stay where they are when
    // ShowPanel moves the two panels.
    m_panelSystem = CreateUIPanel(Constants::PANEL_NAME_SYSTEM);
    m_panelScrolls->SetSortingOrder(10);
    m_panelSetting->SetSortingOrder(20);
    m_panelSystem->SetOrder(1000);
    CreatePlayers();
    CreateButtons();
    CreateLists();
    SetDepths(0, m_buttonBack, m_buttonBackOption, m_buttonGenerate, m_rightButton, m_leftButton);
    ShowTopic();
    ShowPanel(false);
    StartRoutine(NewsSettingViewFirst());
}

void NewsPaperGeneratorController::CreateButtons() {
    m_buttonBack = CreateBackButton(Bind(this, [this] { StartRoutine(NewsSettingView()); }));
    m_buttonBackOption = CreateBackButton(Bind(this, [this] {
        AdManagerZuzubell::instance().SetVisibleBunner(true);
        // A second tap during the wipe would start the change of scene twice.
        m_buttonBackOption->SetClickActionEnable(false);
        StartRoutine(LoadSceneNext(std::string(ConstantsSceneName::OPTION)));
    }));
    GameObject& panel = m_panelSetting->gameObject();
    m_buttonGenerate = CommonButtonBase::CreateObject<CommonButton>(&panel);
    m_buttonGenerate->Init();
    m_buttonGenerate->SetText("新聞作成", 32, 0.0f, 0.0f);
    m_buttonGenerate->transform().SetLocalPosition(bottom() +
                                                   Vec3{static_cast<float>(width()) * 0.5f - 140.0f, 90.0f});
    m_buttonGenerate->SetClickAction(Bind(this, [this] { StartRoutine(NewsGeneratorView()); }));
    m_leftButton = CreateArrow(false);
    m_rightButton = CreateArrow(true);
    m_labelTitle = CommonLabel::Create(panel, LABEL_PARAM_TITLE);
    m_labelTitle->transform().SetLocalPosition(top() - Vec3{0.0f, 70.0f});
    m_labelPage = CommonLabel::Create(panel, LABEL_PARAM_TITLE);
    m_labelPage->transform().SetLocalPosition(bottom() + Vec3{0.0f, 180.0f});
}

MenuCommonBackButton* NewsPaperGeneratorController::CreateBackButton(Action<> onClick) {
    auto* button = CommonButtonBase::CreateObject<MenuCommonBackButton>(&m_panelSystem->gameObject());
    button->Init();
    // Both back buttons start hidden; the routines below bring in the one whose turn it is.
    button->Hide(width());
    button->SetClickAction(std::move(onClick));
    return button;
}

// One picture serves both sides. The left arrow stands at x -210 with scale 1, the right one at
// 210 with scale -1, which mirrors it.
CommonButtonBase* NewsPaperGeneratorController::CreateArrow(bool isRight) {
    const float side = isRight ? 1.0f : -1.0f;
    auto* arrow = CommonButtonBase::CreateObject<CommonButtonBase>(&m_panelSetting->gameObject());
    arrow->Init();
    arrow->SetBgImage("arrow_button");
    arrow->transform().SetLocalPosition(top() + Vec3{side * 210.0f, -70.0f});
    arrow->transform().SetLocalScale({-side, 1.0f, 1.0f});
    arrow->SetClickAction(Bind(this, [this, isRight] { StartRoutine(TopicTypeChange(isRight)); }));
    return arrow;
}

void NewsPaperGeneratorController::CreateLists() {
    const int32_t viewHeight = ViewHeightSafeArea(0.0f), addHeight = AddedHeight(0.0f);
    Rect clip = SCROLL_CLIP_REGION;
    // Only the height grows and the centre stays, so the added height goes half to the top and
    // half to the bottom: with 200 more, 950 becomes 1150.
    clip.height += static_cast<float>(addHeight);
    for (int32_t i = 0; i < TOPICS; ++i) {
        const auto type = static_cast<TopicType>(i);
        auto* list = BaseScrollOnlyViewer::CreateObject<NewsPaperScrollViewer>(&m_panelScrolls->gameObject(),
                                                                               type == m_currentType);
        list->Init(m_panelSetting->Depth() + 1, addHeight, GetTextDataList(type),
                   Bind(this, [this, type](int32_t row) { OnAction(type, row); }));
        list->SetSortingOrder(m_panelScrolls->SortingOrder());
        list->m_scrollbar->SetHeight(viewHeight - BAR_SHORTER);
        list->SetClip(clip);
        // Goes through OnAction at once, so each topic with at least one text has a choice before
        // anybody taps. An empty list selects nothing and leaves its topic unset.
        list->InitSelectFirst();
        m_scrollViewerList.push_back(list);
    }
}

// Four of the computer's, who stand in the paper, and the player, who can take the place of one.
void NewsPaperGeneratorController::CreatePlayers() {
    UserInfoList& players = UserInfoList::instance();
    for (int32_t place = 0; place < MOST_PLAYERS; ++place) {
        // The same ids by place that SetUserDatas asks for later, so the page's users are already
        // registered.
        const int32_t userId = MatchingDummyPlayerDataManager::GetDummyUserId(place);
        players.AddUserInfoData(MatchingDummyPlayerDataManager::GetDummyUserInfoData(userId));
    }
    const UserSaveData& me = UserSaveData::instance();
    std::shared_ptr<const Texture> avatar = IconDataManager::instance().GetTexture(me.m_id());
    // The player's own picture may not be there yet; the loading icon stands in for it.
    if (!avatar) avatar = IconDataManager::instance().LoadingIcon();
    players.AddUserInfoData(std::make_shared<UserInfoData>(
        me.m_id(), me.m_name(), avatar, me.GetQuestionDictionaryData(),
        UserRecordCommonData::instance().GetGameModeRecordData(ConstantsType::GameMode::ONLINE),
        me.GetTwoName()));
}

// --- Choosing ---

void NewsPaperGeneratorController::OnAction(TopicType type, int32_t row) {
    switch (type) {
        case TopicType::PlayerNum: m_playerNum = MOST_PLAYERS - row; break;
        case TopicType::PlayerRank: m_playerRank = row; break;
        case TopicType::PlayerScore: break;  // only to be read
        // The row is in range because the list was filled from the same call, and Select turns
        // away numbers past its end.
        default: m_newsDatas.Set(type, GetTextDataList(type)[static_cast<size_t>(row)]);
    }
}

void NewsPaperGeneratorController::ShowTopic() {
    m_labelTitle->SetParam(ParamType::TEXT, Title(m_currentType));
    // Counted from 1 for the reader: the first topic shows "1 / 18".
    m_labelPage->SetParam(ParamType::TEXT,
                          ToText(static_cast<int32_t>(m_currentType) + 1) + " / " + ToText(TOPICS));
}

Routine NewsPaperGeneratorController::TopicTypeChange(bool isRight) {
    // Taps during a slide are dropped. Two routines at once would move the lists against each
    // other and change the topic in the middle of the way.
    if (m_isSliding) co_return;
    m_isSliding = true;
    const int32_t direction = isRight ? 1 : -1;
    const Vec3 way{static_cast<float>(direction) * SLIDE_WAY, 0.0f};
    const auto slide = [](NewsPaperScrollViewer& list, Vec3 end) {
        return MyTween::Add(&list.gameObject(), SLIDE_SECONDS)
            ->Move(end, &MyTween::EaseSineInOut)
            ->waitForTweenFinish;
    };
    Ref<NewsPaperScrollViewer> list = m_scrollViewerList[static_cast<size_t>(m_currentType)];
    // The old list leaves against the direction and the new one comes in from it: for the right
    // arrow, out to -3000 and in from 3000.
    co_await slide(*list, -way);
    list->gameObject().SetActive(false);
    // Goes round at both ends. Left from the first of 18 is (0 + 18 - 1) % 18 = 17, right from the
    // last is (17 + 18 + 1) % 18 = 0. Without the added TOPICS, the step left from 0 would give
    // -1, as % keeps the sign in C++.
    m_currentType =
        static_cast<TopicType>((static_cast<int32_t>(m_currentType) + TOPICS + direction) % TOPICS);
    ShowTopic();
    list = m_scrollViewerList[static_cast<size_t>(m_currentType)];
    list->gameObject().SetActive(true);
    list->ResetPositionWithScroll();
    // The list still stands where its last slide out left it, or in the middle if it never moved,
    // so it is placed afresh each time.
    list->transform().SetLocalPosition(way);
    co_await slide(*list, Vec3());
    m_isSliding = false;
}

// --- The page ---

void NewsPaperGeneratorController::SetUserDatas() {
    // Runs for each new page, so the last match has to go first.
    m_userIds.clear();
    m_userTotalScore.Clear();
    m_indexMap.Clear();
    for (int32_t place = 0; place < MOST_PLAYERS; ++place) {
        // The player takes over the place and its score: with rank 2 he gets place 1 and 960
        // points, and that dummy is left out. Rank 0 matches no place, as place + 1 starts at 1.
        // All four places are filled whatever m_playerNum says; that number goes to the viewer
        // separately.
        const int32_t userId = place + 1 == m_playerRank
                                   ? UserSaveData::instance().m_id()
                                   : MatchingDummyPlayerDataManager::GetDummyUserId(place);
        m_userIds.push_back(userId);
        m_userTotalScore.Set(userId, {userId, SCORES[place]});
        m_indexMap.Set(userId, place);
    }
}

// Moves the panels instead of switching them off, so they stay active while out of sight.
void NewsPaperGeneratorController::ShowPanel(bool isNews) {
    m_panelNews->transform().SetLocalPosition(isNews ? Vec3() : OUT_OF_SIGHT);
    m_panelSetting->transform().SetLocalPosition(isNews ? OUT_OF_SIGHT : Vec3());
}

Routine NewsPaperGeneratorController::NewsGeneratorView() {
    m_buttonBackOption->Hide(width());
    ShowPanel(true);
    m_viewerNews = Util::CreateObject<MatchingResultNewsViewer>(&m_panelNews->gameObject(),
                                                                "MatchingResultNewsViewer", false);
    m_viewerNews->Init(ConstantsType::GameMode::ONLINE);
    SetUserDatas();
    // Has to follow SetUserDatas, which fills the three match tables, and come before Show.
    m_viewerNews->SetNewsData(m_userIds, m_userTotalScore, m_indexMap, m_newsDatas, m_playerNum);
    m_viewerNews->SetDepth(0);
    m_viewerNews->SetSortingOrder(0);
    co_await m_viewerNews->Show();
    // Only now, after Show has ended: this button destroys the viewer, which must not happen while
    // it is still being shown.
    m_buttonBack->Show(width(), BUTTON_SECONDS, BUTTON_DELAY);
}

Routine NewsPaperGeneratorController::NewsSettingView() {
    m_buttonBack->Hide(width());
    ShowPanel(false);
    m_viewerNews->gameObject().Destroy();  // the next page is a new one
    m_buttonBackOption->Show(width(), BUTTON_SECONDS, BUTTON_DELAY);
    co_return;
}

Routine NewsPaperGeneratorController::NewsSettingViewFirst() {
    // The way out appears once the wipe is gone, so the closing wipe can't be started from it
    // while the opening one still runs.
    co_await ScreenWipeEffect::instance()->Hide();
    m_buttonBackOption->Show(width(), BUTTON_SECONDS, BUTTON_DELAY);
}

// Takes the name by value on purpose: the coroutine keeps its own copy across the wait, while a
// reference to the caller's temporary would be dead by then.
Routine NewsPaperGeneratorController::LoadSceneNext(std::string nextSceneName) {
    co_await ScreenWipeEffect::instance()->Show(false);
    LoadScene(nextSceneName);
}

}  // namespace game
