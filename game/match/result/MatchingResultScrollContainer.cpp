/*
 * Builds the rows of the result lists and keeps their place, points and drawing order up to date.
 * The base Init() makes board, names, points, place and costume; the derived ones call it first,
 * because they hang their own parts on its panel or point board, and give out depths last.
 * SetRank() can be called again later and switches between parts that already exist. The row for
 * the whole match adds a blinking count of wins in a row, while the one for a single game fades
 * between record and points on a timer.
 */
#include "game/match/result/MatchingResultScrollContainer.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Assets.h"
#include "game/core/ConstantsColor.h"
#include "game/match/result/SwipeDetector.h"
#include "game/record/UserInfoData.h"
#include "game/record/UserSaveData.h"

namespace game {
namespace {

using FontType = CommonNumberLabel::FontType;

constexpr std::string_view ATLAS = "UIMiniGame";
constexpr Vec3 SP_RANK_POS_NORMAL{-330.0f, -14.0f};
constexpr Vec3 SP_RANK_POS_BIRI{-320.0f, -6.0f};
constexpr int32_t CON_WIN_MAX = 999;

constexpr auto LABEL_NAME = CommonLabel::Look{34, 204, 34}
                                .Outlined(WHITE, 2)
                                .Bold()
                                .Spaced(0)
                                .Pinned(Pivot::LEFT)
                                .At({-154.0f, -46.0f});
constexpr auto LABEL_ANOTHER_NAME =
    LABEL_NAME.Sized(27, 432, 27).Colored(Color{0.8196079f, 0.03529412f, 0.1882353f}).At({-154.0f, -4.0f});
constexpr auto LABEL_RECORD = CommonLabel::Look{52, 260, 55}
                                  .Outlined(WHITE, 4)
                                  .Spaced(CommonLabel::DEFAULT_SPACING_Y, -2)
                                  .Pinned(Pivot::RIGHT)
                                  .At({125.0f, -6.0f});

CommonSprite* Picture(GameObject& parent, std::string_view image, Vec3 pos, Pivot pivot = Pivot::CENTER) {
    CommonSprite* sprite = CommonSprite::Create(parent, ATLAS, image, pos);
    sprite->SetPivot(pivot);
    return sprite;
}

// Pinned at the bottom right, so the right edge stays at `pos` and further digits extend to the
// left.
CommonNumberLabel* Number(GameObject& parent, FontType font, Vec3 pos, int32_t spacing = 0) {
    auto* number = CommonNumberLabel::CreateObject(&parent);
    number->Init(Pivot::BOTTOM_RIGHT, 1, font);
    number->SetSpacingX(spacing);
    number->transform().SetLocalPosition(pos);
    return number;
}

void Tilt(const Ref<CommonLabel>& label, float angle) {
    label->transform().SetLocalAngles({0.0f, 0.0f, angle});
}

}  // namespace

void MatchingResultScrollBaseContainer::Init(int32_t userId, int32_t matchingIndex, ScrollView* scrollView,
                                             SwipeDetector* swipes, Action<int32_t> onContainerClick) {
    BaseScrollContainer::Init(scrollView);
    m_userId = userId;
    m_onClickContainer = std::move(onContainerClick);
    // Nothing may be known of this user: then the names stay empty and the costume gets no avatar,
    // but the row is still built and can be tapped.
    const auto info = UserInfoList::instance().GetUserInfoData(userId);
    const bool isMyself = userId == UserSaveData::instance().m_id();

    m_spBg->SetImage(Assets::LoadResAtlas(ATLAS), "score_board");
    m_spBg->SetSpriteType(UIBasicSprite::Type::SIMPLE);
    m_spBg->MakePixelPerfect();
    m_spBg->transform().SetLocalPosition({0.0f, 10.0f});
    GameObject& board = m_spBg->gameObject();
    m_spBgMyself = Picture(board, "player_bord_pink", {});
    m_spBgMyself->gameObject().SetActive(isMyself);
    m_labelUserName = CommonLabel::Create(board, LABEL_NAME, info ? info->m_userName : std::string());
    m_labelUserName->textLabel->SetMarkUp(false);  // a name shows its brackets
    Tilt(m_labelUserName, 1.0f);
    m_labelUserNameAnother =
        CommonLabel::Create(board, LABEL_ANOTHER_NAME, info ? info->m_twoName : std::string());
    Tilt(m_labelUserNameAnother, 3.0f);

    m_spPointBg = Picture(gameObject(), "point_board", {188.0f, -35.0f});
    GameObject& points = m_spPointBg->gameObject();
    m_spPointUnit = Picture(points, "pt_blue", {57.0f, 2.0f}, Pivot::LEFT);
    m_numlabelPoint = Number(points, FontType::RANK_2_B, {72.0f, -29.0f}, -14);
    m_spRankAdd = Picture(points, "crown", {77.0f, 15.0f}, Pivot::BOTTOM);

    // The place gets a panel of its own so that SetSortingOrder() can order it after the costume,
    // which stands close beside it.
    m_panelSpriteRendererOver = Util::CreateObject<UIPanel>(&gameObject(), "SrOver");
    GameObject& over = m_panelSpriteRendererOver->gameObject();
    over.SetLayer(gameObject().Layer());
    m_spRank = Picture(over, "1", SP_RANK_POS_NORMAL, Pivot::BOTTOM);
    m_numlabelRank = Number(over, FontType::RANK_SUBORDINATE, {-300.0f, 0.0f});
    m_numlabelRank->transform().SetLocalAngles({0.0f, 0.0f, -5.0f});

    m_kigurumi = Kigurumi::CreateObject(&gameObject());
    if (m_kigurumi) {
        m_kigurumi->Init();
        m_kigurumi->MaskMode(true);
        if (info) m_kigurumi->SetAvatar(info->m_texAvatar);
        m_kigurumi->SetColor(ConstantsColor::GetMatchingSkinColor(matchingIndex));
        m_kigurumi->transform().SetLocalPosition({-267.0f, -6.0f});
        m_kigurumi->transform().SetLocalScale(Scale(isMyself ? 0.45f : 0.4f));
    }

    auto* area = GetComponent<HitBox>();
    // With a width of 730 this gives 700 around x = -20, from -370 to 330. The HitBox must already
    // be on the row's object, since it isn't added here.
    area->SetSize({static_cast<float>(width() - 30), static_cast<float>(height())});
    area->SetCenter({-20.0f, 0.0f});
    TouchListener::Get(gameObject())->onClick =
        Bind(this, [this](GameObject*) { m_onClickContainer(m_userId); });
    swipes->Watch(gameObject());
}

// First place goes before last: rank 1 with rankMax 1 gets "1" and the crown. Otherwise the last
// place takes "biri" even within the top three: 3 of 3 shows "biri", 3 of 4 shows "3", and 4 of 5
// the number 4. The switches are set both ways, so a later call with another rank undoes the
// former one.
void MatchingResultScrollBaseContainer::SetRank(int32_t rank, int32_t rankMax) {
    const bool isFirst = rank == 1, isLast = !isFirst && rank == rankMax;
    const bool isPicture = isFirst || isLast || rank <= 3;
    m_spRank->gameObject().SetActive(isPicture);
    if (isPicture) m_spRank->SetImage(isLast ? std::string("biri") : ToText(rank));
    m_spRank->transform().SetLocalPosition(isLast ? SP_RANK_POS_BIRI : SP_RANK_POS_NORMAL);
    m_numlabelRank->gameObject().SetActive(!isPicture);
    m_numlabelRank->SetValue(rank);
    m_spRankAdd->gameObject().SetActive(isFirst);
    m_spPointUnit->SetImage(isFirst ? "pt_gold" : "pt_blue");
    m_numlabelPoint->SetFontType(isFirst ? FontType::RANK_2_G : FontType::RANK_2_B);
}

// Goes by the switch that SetRank() sets, so that call has to come first.
std::string MatchingResultScrollBaseContainer::RankSign() const {
    return m_spRank->gameObject().ActiveSelf() ? m_spRank->GetSpName() : m_numlabelRank->GetStringValue();
}

Order MatchingResultScrollBaseContainer::SetDepthSp(Order depth) {
    return SetDepths(depth, m_spBgMyself, m_spPointBg, m_spPointUnit, m_spRank, m_spRankAdd);
}
Order MatchingResultScrollBaseContainer::SetDepthLabel(Order depth) {
    return SetDepths(depth, m_labelUserNameAnother, m_labelUserName);
}
Order MatchingResultScrollBaseContainer::SetDepthNumlabel(Order depth) {
    return SetDepths(depth, m_numlabelRank, m_numlabelPoint);
}

Order MatchingResultScrollBaseContainer::SetSortingOrder(Order sortingOrder) {
    // The costume takes its orders first and the panel goes on from there, which keeps the place
    // in front. Without a costume the panel starts at the incoming order itself.
    if (m_kigurumi) sortingOrder = m_kigurumi->SetBaseSortingOrder(sortingOrder);
    return m_panelSpriteRendererOver->SetOrder(sortingOrder);
}

// ---------------------------------------------------------------------------------------------------------
// The whole match

void ScrollContainerResultTotal::Init(int32_t userId, int32_t matchingIndex, ScrollView* scrollView,
                                      SwipeDetector* swipes, Action<int32_t> onContainerClick) {
    MatchingResultScrollBaseContainer::Init(userId, matchingIndex, scrollView, swipes,
                                            std::move(onContainerClick));
    m_widgetConWin = Util::CreateObject<Widget>(&m_panelSpriteRendererOver->gameObject(), "ConWin");
    m_widgetConWin->transform().SetLocalPosition({-275.0f, -95.0f});
    m_widgetConWin->SetAlpha(0.0f);
    m_spConWin = Picture(m_widgetConWin->gameObject(), "rensyoutyuu", {-20.0f, 0.0f}, Pivot::BOTTOM_LEFT);
    m_numlabelConWin = Number(m_widgetConWin->gameObject(), FontType::RANK_2_G, {-10.0f, 0.0f}, -15);
    m_numlabelConWin->transform().SetLocalScale(Scale(0.7f));
    // Comes last, since SetDepthLabel() also names the two parts made just above.
    SetDepth(0);
}

// Shows the run of wins to a winner who had also won before: with 4 in the record he sees 5, with
// 0 nothing, and from 998 on 999.
void ScrollContainerResultTotal::SetRank(int32_t rank, int32_t rankMax) {
    MatchingResultScrollBaseContainer::SetRank(rank, rankMax);
    const auto info = UserInfoList::instance().GetUserInfoData(m_userId);
    // The record is from before this match.
    const int32_t conWin = info && info->m_gameModeRecordData ? info->m_gameModeRecordData->m_conWin : 0;
    // An earlier call may have left the count blinking; without this it would go on after a change
    // to another place.
    Util::ClearMyTween(&m_widgetConWin->gameObject());
    m_widgetConWin->SetAlpha(0.0f);
    if (rank != 1 || conWin < 1) return;
    m_numlabelConWin->SetValue(std::min(CON_WIN_MAX, conWin + 1));
    MyTween* blink = MyTween::Add(&m_widgetConWin->gameObject(), 2.0f, 0.0f, MyTween::Loop::PING_PONG_LOOP);
    blink->SetLoopDelay(0.3f);
    blink->SetPingPongDelay(0.7f);
    blink->FadeUIWidget(1.0f, &MyTween::EaseSineInOut);
}

Order ScrollContainerResultTotal::SetDepthLabel(Order depth) {
    // The count goes in with the labels, after the names, and its number follows its picture.
    return SetDepths(MatchingResultScrollBaseContainer::SetDepthLabel(depth), m_spConWin, m_numlabelConWin);
}

// ---------------------------------------------------------------------------------------------------------
// One game

void ScrollContainerResultMiniGame::Init(int32_t userId, int32_t matchingIndex, ScrollView* scrollView,
                                         SwipeDetector* swipes, Action<int32_t> onContainerClick,
                                         Action<> onClickScore) {
    MatchingResultScrollBaseContainer::Init(userId, matchingIndex, scrollView, swipes,
                                            std::move(onContainerClick));
    GameObject& board = m_spPointBg->gameObject();
    m_labelValue = CommonLabel::Create(board, LABEL_RECORD);
    // The point board takes taps of its own, apart from the row's. The scroll and swipe handling
    // is therefore repeated on it, so that a drag or swipe starting here still counts.
    board.AddComponent<HitBox>()->SetSize(
        {static_cast<float>(m_spPointBg->width()), static_cast<float>(m_spPointBg->height())});
    board.AddComponent<DragScroll>()->SetScrollView(scrollView);
    TouchListener::Get(board)->onClick =
        Bind(this, [click = std::move(onClickScore)](GameObject*) mutable { click(); });
    swipes->Watch(board);
    ResetViewData();
    SetDepth(0);
}

void ScrollContainerResultMiniGame::SetRank(int32_t rank, int32_t rankMax) {
    MatchingResultScrollBaseContainer::SetRank(rank, rankMax);
    ResetViewData();
}

Order ScrollContainerResultMiniGame::SetDepthLabel(Order depth) {
    return SetDepths(MatchingResultScrollBaseContainer::SetDepthLabel(depth), m_labelValue);
}

// Stops the fades before it sets the alphas, as a running one would overwrite them. With m_time at
// 0 the record then stands for the full CHANGE_TIMING.
void ScrollContainerResultMiniGame::ResetViewData() {
    m_index = 0;
    m_time = 0.0f;
    m_labelValue->ClearMyTween();
    m_numlabelPoint->ClearMyTween();
    m_spPointUnit->ClearMyTween();
    m_labelValue->SetAlpha(1.0f);
    m_numlabelPoint->SetAlpha(0.0f);
    m_spPointUnit->SetAlpha(0.0f);
}

void ScrollContainerResultMiniGame::OnEnabled() {
    // Can be called before Init() has made the label.
    if (m_labelValue) ResetViewData();
}

// Changes over when m_time reaches 2.0, then restarts it at -0.75, so that the fade doesn't eat
// into the time for reading. Fades thus begin after about 2.0, 4.75 and 7.5 seconds.
// ChangePointRecord() sets m_time to 2.0, which brings the change with the next step, even during
// a fade.
void ScrollContainerResultMiniGame::OnPhysicsStep() {
    m_time += Time::Delta();
    if (m_time < CHANGE_TIMING) return;
    m_time = -CHANGE_FADE_TIME;
    // m_index still names what is seen now: at 0 the points fade to 1 and the record to 0, and it
    // flips only at the end.
    const float points = m_index == 0 ? 1.0f : 0.0f;
    m_labelValue->Fade(1.0f - points, CHANGE_FADE_TIME);
    m_numlabelPoint->Fade(points, CHANGE_FADE_TIME);
    m_spPointUnit->Fade(points, CHANGE_FADE_TIME);
    m_index = 1 - m_index;
}

}  // namespace game
