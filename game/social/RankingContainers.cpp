/*
 * Fills the rows of a ranking list. The player and group rows first run the shared four-argument
 * Init, which builds the board, the place and the points, and then add a figure or an icon and
 * their labels. Text that master data can't supply arrives in CreateLabel empty and turns into
 * UNKNOWN there. Afterwards the list hands out depths, sorting orders and hit states through the
 * overrides, which use the parts without null checks, so Init has to come first.
 */
#include "game/social/RankingContainers.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Constants.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/UtilZuzubell.h"
#include "game/master/ServerQuestionMstData.h"
#include "game/master/ServerSeasonMstData.h"
#include "game/master/ServerTwoNameMstData.h"
#include "game/record/UserSaveData.h"

namespace game {
namespace {

using NumberFont = CommonNumberLabel::FontType;

constexpr std::string_view UNKNOWN = "不明";
constexpr Vec3 POINT_LABEL_POS{288.0f, -50.0f};
constexpr Color LABEL_COLOR_BLUE = Color::Rgb(0x12366B), LABEL_COLOR_RED = Color::Rgb(0xF23B60);

constexpr auto LABEL_PARAM_BASE = CommonLabel::Look{}.Outlined(WHITE, 2).Heavy().Italic().Spaced(0);
constexpr auto LABEL_PARAM_USER =
    LABEL_PARAM_BASE.Sized(32, 192, 32).Colored(Color::Rgb(0x1F1F1F)).Pinned(Pivot::LEFT);
constexpr auto LABEL_PARAM_TWO_NAME =
    LABEL_PARAM_BASE.Sized(24, 384, 24).Colored(Color::Rgb(0xD10930)).Pinned(Pivot::LEFT);
constexpr auto LABEL_PARAM_AREA = LABEL_PARAM_BASE.Sized(28, 168, 28).Colored(LABEL_COLOR_BLUE);
constexpr auto LABEL_PARAM_GROUP =
    LABEL_PARAM_BASE.Sized(38, 178, 38).Colored(LABEL_COLOR_BLUE).Pinned(Pivot::LEFT);
constexpr auto LABEL_PARAM_GROUP_GENRE =
    LABEL_PARAM_BASE.Sized(28, 240, 28).Colored(LABEL_COLOR_RED).Pinned(Pivot::LEFT);
constexpr auto LABEL_PARAM_PEOPLE_NUM =
    LABEL_PARAM_BASE.Sized(28, 140, 28).Colored(LABEL_COLOR_RED).Pinned(Pivot::RIGHT);

// How the first places look; all others have a number. Whoever has no place yet has small points.
struct PlaceLook {
    // An empty picture means that the place is written as a number.
    std::string_view picture, suffix, unit;
    NumberFont points;
};
// Indexed by the place, clamped to 0 to 4: -1 and 0 give the first row, 2 gives "nd" with its
// picture, 57 gives the last row. The last row must stay at index 4, as both lookups clamp to it.
constexpr PlaceLook PLACE_LOOKS[] = {
    {"", "th", "pt_blue", NumberFont::RANK_SUBORDINATE}, {"1", "st", "pt_gold", NumberFont::RANK_2_G},
    {"2", "nd", "pt_blue", NumberFont::RANK_2_B},        {"3", "rd", "pt_blue", NumberFont::RANK_2_B},
    {"", "th", "pt_blue", NumberFont::RANK_2_B},
};

}  // namespace

// --- Every row with a place ---

void RankingScrollContainer::Init(ScrollView* scrollView, int32_t rank, int32_t score, bool isMySelf) {
    Init(scrollView);
    gameObject().SetName(ToText(rank));
    m_spBg->SetSpriteType(UIBasicSprite::Type::SIMPLE);
    m_spBg->SetImage("user_board");
    m_spBgSelf = CommonSprite::Create(gameObject(), "UI", "user_board_pink", {47.4f, 0.0f});
    m_spBgSelf->gameObject().SetActive(isMySelf);

    const PlaceLook& look = PLACE_LOOKS[std::clamp(rank, 0, 4)];
    // The place gets a panel of its own so that SetSortingOrder can lift it over the figure
    // without moving the rest of the row.
    m_panelRank = Util::CreateObject<UIPanel>(&gameObject(), "rank");
    m_panelRank->gameObject().SetLayer(gameObject().Layer());
    m_spTh = CommonSprite::Create(m_panelRank->gameObject(), "Ranking", look.suffix, {-216.0f, -58.0f});
    m_spRank = CommonSprite::Create(m_panelRank->gameObject(), "UIMiniGame", look.picture);
    m_spRank->SetPivot(Pivot::BOTTOM);
    m_spRank->transform().SetLocalPosition({-270.0f, -62.0f});
    m_numlabelRank = CommonNumberLabel::CreateObject(&m_panelRank->gameObject());
    m_numlabelRank->maxWidth = 100;
    // A place below zero is written as 0.
    m_numlabelRank->Init(Pivot::TOP, std::max(rank, 0), NumberFont::RANK_SUBORDINATE);
    m_numlabelRank->SetSpacingX(-20);
    m_numlabelRank->transform().SetLocalPosition({-267.0f, 32.0f});
    // Picture and number exclude each other: place 2 has the picture "2" and hides this label,
    // place 12 has no picture and shows it.
    m_numlabelRank->gameObject().SetActive(look.picture.empty());

    m_spRankAdd = CommonSprite::Create(gameObject(), "UIMiniGame", "crown");
    m_spRankAdd->SetPivot(Pivot::BOTTOM);
    m_spRankAdd->transform().SetLocalPosition({310.0f, -18.0f});
    m_spRankAdd->gameObject().SetActive(rank == 1);
    m_spPointUnit = CommonSprite::Create(gameObject(), "UIMiniGame", look.unit, {308.0f, -30.0f});
    SetNumLabelPoint(score, rank);
}

void RankingScrollContainer::SetNumLabelPoint(int32_t score, int32_t rank) {
    m_numlabelPoint = CommonNumberLabel::CreateObject(&gameObject());
    m_numlabelPoint->maxWidth = 355;
    // Only the upper end is limited. With the pivot at the bottom right a longer number grows to
    // the left, and its right end stays beside the unit.
    m_numlabelPoint->Init(Pivot::BOTTOM_RIGHT, std::min(score, Constants::CAP_VALUE_RANKING_POINT),
                          PLACE_LOOKS[std::clamp(rank, 0, 4)].points);
    m_numlabelPoint->SetSpacingX(-15);  // nine digits just fit
    m_numlabelPoint->transform().SetLocalPosition(POINT_LABEL_POS);
    m_numlabelPoint->transform().SetLocalScale(Scale(0.6f));
}

CommonLabel* RankingScrollContainer::CreateLabel(GameObject& parent, const CommonLabel::Look& look,
                                                 std::string_view text, Vec3 pos, float angle) {
    CommonLabel* label = CommonLabel::Create(parent, look, text.empty() ? UNKNOWN : text);
    label->transform().SetLocalPosition(pos);
    label->transform().SetLocalAngles({0.0f, 0.0f, angle});
    return label;
}

void RankingScrollContainer::SetSortingOrder(Order order) {
    // With order 10 the figure of a player's row sorts at 10 and the place at 11, which is why the
    // viewer goes on at 12.
    m_panelRank->SetSortingOrder(order + 1);
    m_panelRank->SetDepth(order + 1);
}

// --- A player ---

void RankingPlayerContainer::Init(ScrollView* scrollView, PlayerData data, Action<int32_t> onClickUser) {
    using NameState = Constants::NameState;
    const int32_t userId = data->m_userId;
    const bool isMySelf = userId == UserSaveData::instance().m_id();
    RankingScrollContainer::Init(scrollView, data->m_rank, data->m_score, isMySelf);

    constexpr Vec3 FIGURE_POS{-181.0f, -11.0f};
    m_kigurumi = Util::CreateObject<FriendFigure>(&gameObject(), "kigurumi");
    m_kigurumi->Init(ConstantsLayerName::L_UISCROLL_ID);
    m_kigurumi->SetUser(userId, Constants::FriendState::NONE, Constants::GameMode::ONLINE);
    m_kigurumi->transform().SetLocalPosition(FIGURE_POS);
    m_kigurumi->transform().SetLocalAngles({0.0f, 0.0f, 3.2f});
    m_kigurumi->transform().SetLocalScale(Scale(isMySelf ? 0.35f : 0.3f));
    m_kigurumiWd = Util::CreateObject<Widget>(&gameObject(), "touch");
    // The touch area is a square of 150 by 150 over the figure but apart from it, so its size
    // doesn't follow the figure's scale.
    m_kigurumiWd->SetSize(HEIGHT, HEIGHT);
    GameObject& touch = m_kigurumiWd->gameObject();
    touch.transform().SetLocalPosition(FIGURE_POS);
    touch.AddComponent<HitBox>()->SetSize({static_cast<float>(HEIGHT), static_cast<float>(HEIGHT)});
    // Hands drags that start on the figure to the list, so that it scrolls from here too.
    touch.AddComponent<DragScroll>()->SetScrollView(scrollView);
    // The handler runs long after Init has returned, so it keeps its own copy of the id and owns
    // the action.
    TouchListener::Get(touch)->onClick =
        Bind(this, [userId, onClick = std::move(onClickUser)](GameObject*) { onClick(userId); });

    // In either of these states the player's own text isn't shown; a default name made from his id
    // takes its place.
    const bool isRefused =
        data->m_userNameState == NameState::NG || data->m_userNameState == NameState::LITTLE_NG;
    m_labelUserName = CreateLabel(gameObject(), LABEL_PARAM_USER,
                                  isRefused ? Constants::DEFAULT_USER_NAME(userId, true) : data->m_userName,
                                  {-100.0f, -32.0f});
    m_labelUserName->textLabel->SetMarkUp(false);  // a name shows its brackets
    m_labelTwoName = CreateLabel(
        gameObject(), LABEL_PARAM_TWO_NAME,
        ServerTwoNameMstData::instance().GetTwoNameString(data->m_twoNameLeft, data->m_twoNameRight, false),
        {-94.0f, 5.0f}, 2.08f);
    m_spArea = CommonSprite::Create(gameObject(), "Ranking", "birthplace_board", {-55.0f, 50.0f});
    m_spArea->transform().SetLocalAngles({0.0f, 0.0f, 3.0f});
    const auto home = ServerQuestionMstData::instance().GetAnswerData(ServerQuestionMstData::ID::BIRTH_PLACE,
                                                                      data->m_areaId);
    // home is null when the area has no answer; the empty text then becomes UNKNOWN in
    // CreateLabel.
    m_labelArea = CreateLabel(m_spArea->gameObject(), LABEL_PARAM_AREA, home ? home->m_name : std::string(),
                              {0.0f, -4.3f});
}

Order RankingPlayerContainer::SetDepthNumlabel(Order depth) {
    depth = RankingScrollContainer::SetDepthNumlabel(depth);
    // The touch area comes after the numbers and uses up one depth of its own: if the base returns
    // 40, it gets 40 and the next row goes on at 41.
    m_kigurumiWd->SetDepth(depth);
    return depth + 1;
}

void RankingPlayerContainer::SetSortingOrder(Order order) {
    m_kigurumi->SetSortingOrder(order);
    RankingScrollContainer::SetSortingOrder(order);
}

void RankingPlayerContainer::SetHitEnable(bool enabled) {
    RankingScrollContainer::SetHitEnable(enabled);
    // The touch area has its own hit box, so it is switched along with the row; otherwise the
    // figure could still be tapped while the screen is locked.
    UtilZuzubell::SetHitEnable(&m_kigurumiWd->gameObject(), enabled);
}

// --- A group ---

void RankingPleasureContainer::Init(ScrollView* scrollView, PleasureData data) {
    const ServerSeasonMstData& seasons = ServerSeasonMstData::instance();
    const auto answer = seasons.GetAnswerData(data->m_answerId);
    // The answer names its question through m_param. Either lookup may come back null, so the uses
    // below check each of the two for itself.
    const auto question = answer ? seasons.GetQuestionData(answer->m_param) : nullptr;
    // The board turns pink for the group whose answer is stored in the player's own data.
    RankingScrollContainer::Init(scrollView, data->m_rank, data->m_score,
                                 UserSaveData::instance().GetUserData()->m_answerId == data->m_answerId);

    // Picks one of four backgrounds: answer 7 gives 3, answer 8 gives 0. The remainder of a
    // negative number is negative in C++, so -1 is raised to 0 first; otherwise the name would end
    // in "_-1".
    const int32_t icon = answer ? std::max(answer->m_answerId, 0) % 4 : 0;
    m_spIconBg =
        CommonSprite::Create(gameObject(), "UI", Format("ranking_icon_bg_{0}", icon), {-175.0f, -14.0f});
    m_spIcon = CommonSprite::Create(m_spIconBg->gameObject(), "UI", "icon_tori");
    m_labelGroupName = CreateLabel(gameObject(), LABEL_PARAM_GROUP,
                                   answer ? answer->m_answerName : std::string(), {-108.0f, -33.0f}, 1.5f);
    m_labelGroupGenre = CreateLabel(gameObject(), LABEL_PARAM_GROUP_GENRE,
                                    question ? question->m_title : std::string(), {-108.0f, 10.0f}, 1.5f);
    m_labelPeopleNum = CreateLabel(gameObject(), LABEL_PARAM_PEOPLE_NUM,
                                   Format("{0}人", std::min(data->m_num, Constants::CAP_VALUE_RANKING_NUM)),
                                   {235.0f, 22.0f}, 1.5f);
}

// --- What isn't a place ---

void RankingButtonContainer::Init(ScrollView* scrollView, Action<> onClickAction) {
    Init(scrollView);
    m_spBg->SetImage("");
    m_buttonMore = CommonButtonBase::CreateObject<CommonButton3::Ver2>(&gameObject());
    m_buttonMore->gameObject().SetName("Button More");
    // The qualified name calls CommonButtonBase's Init with its flag, even if Ver2 has an Init of
    // its own.
    m_buttonMore->CommonButtonBase::Init(true);
    m_buttonMore->SetSize(400, 95);
    m_buttonMore->SetText("更に表示", 32, 0.0f, 0.0f);
    m_buttonMore->SetClickAction(std::move(onClickAction));
}

void RankingButtonContainer::SetHitEnable(bool enabled) {
    BaseScrollContainer::SetHitEnable(enabled);
    // The button has a click action of its own, which is switched along with the row.
    m_buttonMore->SetClickActionEnable(enabled);
}

void RankingMiddleContainer::Init(ScrollView* scrollView) {
    BaseScrollContainer::Init(scrollView);
    m_spBg->SetImage("");
    // Three dots one below the other, 40 apart around the middle of the row.
    for (float y : {40.0f, 0.0f, -40.0f})
        m_spCircles.push_back(CommonSprite::Create(gameObject(), "Ranking", "dot", {0.0f, y}));
}

}  // namespace game
