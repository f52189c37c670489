/*
 * Builds the result window out of a title board, two arrows, a ranking list and a page for the
 * newspaper, and shows either the list or the newspaper in it. Init() makes the parts, then a
 * setter fills one page by way of SetPage(), which decides what is visible. To turn a page the
 * owner runs MoveOutPage() for the old page, sets the new one and runs MoveInPage(). Arrow taps
 * and swipes meet in TurnPage(), which only calls the owner's handler, so which page comes next is
 * decided outside.
 */
#include "game/match/result/MatchingResultScrollMonitor.h"

#include "engine/draw/SpriteMask.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/UIPanel.h"
#include "game/core/UtilZuzubell.h"
#include "game/core/ViewArea.h"
#include "game/match/result/SwipeDetector.h"
#include "game/record/UserSaveData.h"
#include "game/sound/SoundManager.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;

constexpr int32_t FRAME_HEIGHT = 554;  // of the view, what the window leaves
constexpr int32_t PAGE_WIDTH = 800;
constexpr float PAGE_TIME = 0.3f;
constexpr Vec3 TITLE_POS{0.0f, 455.0f};
constexpr Vec3 SCROLL_POS{0.0f, -76.0f};
constexpr Vec3 BUTTON_LEFT_POS{-250.0f, 455.0f};
constexpr Vec3 BUTTON_RIGHT_POS{250.0f, 455.0f};
constexpr float ARROW_WAY = 30.0f;
constexpr Color SP_SCROLL_BG_COLOR{0.9921569f, 0.9725491f, 0.8862746f, 0.5f};
constexpr auto LABEL_PARAM_TITLE =
    CommonLabel::Look{42, 330, 42, WHITE}.Outlined(BLACK, 3).Heavy().Spaced(0).At({9.0f, 0.0f});

// The titles keep to the top of tall screens.
Vec3 Raised(Vec3 pos) { return pos + Vec3{0.0f, static_cast<float>(ViewArea::AddedHeight() / 2)}; }

}  // namespace

// The swipe detector comes first because InitNews() and InitList() hand it the areas to watch.
// SetDepth() comes last because it passes on widgets that the three steps before it create.
void MatchingResultScrollMonitor::Init(const std::vector<int32_t>& userIds, const SeatMap& matchingIndexMap,
                                       Order depthPanel) {
    UISceneFrameMonitor::Init();
    m_swipes = gameObject().AddComponent<SwipeDetector>();
    m_swipes->onSwipe = Bind(this, &MatchingResultScrollMonitor::TurnPage);
    InitTitle();
    InitNews();
    InitList(userIds, matchingIndexMap, depthPanel);
    // The window takes what the frame leaves: a view 1280 high gives 1280 - 554 = 726. InitNews()
    // gives the newspaper page the same height.
    SetMonitorHeight(ViewArea::ViewHeight() - FRAME_HEIGHT);
    SetDepth(0);
}

void MatchingResultScrollMonitor::InitTitle() {
    GameObject& frame = PanelFrame()->gameObject();
    m_spTitleBg = CommonSprite::Create(frame, "UI", "midasi_board_1", Raised(TITLE_POS));
    m_spTitle = CommonSprite::Create(m_spTitleBg->gameObject(), "UIMiniGame", "sougoukekka", {0.0f, 5.0f});
    m_labelMiniGameTitle = CommonLabel::Create(m_spTitleBg->gameObject(), LABEL_PARAM_TITLE);
    m_buttonLeft = CreateArrow(Raised(BUTTON_LEFT_POS), 1.0f, true);
    m_buttonRight = CreateArrow(Raised(BUTTON_RIGHT_POS), -1.0f, false);
}

// `side` is the horizontal scale, so -1 mirrors the same picture for the right arrow. The button's
// own sound is off because TurnPage() plays one, and only if there is a page to turn to.
CommonButtonCursor* MatchingResultScrollMonitor::CreateArrow(Vec3 pos, float side, bool isToPrevious) {
    auto* arrow = CommonButtonBase::CreateObject<CommonButtonCursor>(&PanelFrame()->gameObject());
    arrow->Init();
    arrow->SetSeType(SeType::NONE);
    arrow->SetColliderSize(120, 100);
    arrow->SetClickAction(Bind(this, [this, isToPrevious] { TurnPage(isToPrevious); }));
    arrow->transform().SetLocalPosition(pos);
    arrow->transform().SetLocalScale({side, 1.0f, 1.0f});
    return arrow;
}

void MatchingResultScrollMonitor::InitNews() {
    const int32_t width = ViewArea::ViewWidth(), height = ViewArea::ViewHeight();
    panelNews = Util::CreateObject<UIPanel>(&PanelFrame()->gameObject(), "PanelNews");
    panelNews->SetSoftClip({}, Vec2{static_cast<float>(width), static_cast<float>(height)} * 1.1f);
    m_objNewsPage = Util::CreateGameObject(&panelNews->gameObject(), "NewsObj");
    // Hidden until SetPage() is called for the news, as the list and the newspaper share the
    // window.
    m_objNewsPage->SetActive(false);
    auto* page = m_objNewsPage->AddComponent<Widget>();
    page->SetSize(width, height - FRAME_HEIGHT);
    m_objNewsPage->AddComponent<HitBox>()->SetSize(
        {static_cast<float>(width), static_cast<float>(height - FRAME_HEIGHT)});
    TouchListener::Get(*m_objNewsPage)->onClick = Bind(this, [this](GameObject*) { m_onNewsZoom(); });
    m_swipes->Watch(*m_objNewsPage);
}

void MatchingResultScrollMonitor::InitList(const std::vector<int32_t>& userIds,
                                           const SeatMap& matchingIndexMap, Order depthPanel) {
    GameObject& space = PanelOnSpace()->gameObject();
    // The plate is a sibling of the list, not its parent. It therefore stays in place while
    // MoveOutPage() and MoveInPage() slide the list, and SetPage() has to switch both. Its hit box
    // lets swipes start beside the rows, which get the detector themselves.
    m_spScrollBg = CommonSprite::CreatePlate(space, "UI", "", 790, PAGE_WIDTH, SCROLL_POS + Vec3{5.0f, 0.0f});
    m_spScrollBg->SetColor(SP_SCROLL_BG_COLOR);
    m_spScrollBg->gameObject().AddComponent<HitBox>()->SetSize({790.0f, 800.0f});
    m_swipes->Watch(m_spScrollBg->gameObject());

    m_viewerScroll = BaseScrollOnlyViewer::CreateObject<MatchingResultScrollViewer>(&space);
    m_viewerScroll->Init(userIds, matchingIndexMap, depthPanel, m_swipes.get(),
                         Bind(this, &MatchingResultScrollMonitor::OnContainerClick), ViewArea::AddedHeight());
}

Order MatchingResultScrollMonitor::SetDepth(Order depth) {
    return SetDepths(UISceneFrameMonitor::SetDepth(depth), m_spScrollBg, m_viewerScroll, m_spTitleBg,
                     m_spTitle, m_buttonLeft, m_buttonRight, m_labelMiniGameTitle);
}

// The window's mask reaches over the players' costumes, too.
Order MatchingResultScrollMonitor::SetSortingOrder(Order order) {
    // Each step starts from the order the step before returned, so the sequence of these calls is
    // the sequence of the layers.
    order = SetSortingOrderSpace(order);
    order = SetSortingOrderOnSpace(order);
    order = m_viewerScroll->SetSortingOrder(order);
    // If the list returns 10, the mask gets 10 and 11, the newspaper panel gets sorting order 12
    // with depth 13, and the frame starts at 13.
    m_smMonitor->SetFrontOrder(order++);
    m_smMonitor->SetSortingOrder(order++);
    panelNews->SetDepth(order + 1);  // for touches it lies over the frame
    panelNews->SetSortingOrder(order++);
    return SetSortingOrderFrame(order);
}

void MatchingResultScrollMonitor::Show() {
    gameObject().SetActive(true);
    m_viewerScroll->ResetPositionWithScroll();
}

void MatchingResultScrollMonitor::SetTitleVisible(bool visible, bool viewArrow) {
    m_spTitleBg->gameObject().SetActive(visible);
    // The old tween is removed and the button put back to rest first, since a swing may have left
    // it up to 30 units away and the new tween is given only its target. The left arrow swings
    // between x = -250 and -280, the right one between 250 and 280.
    auto arrow = [&](const Ref<CommonButtonCursor>& button, Vec3 rest, float way) {
        Util::ClearMyTween(&button->gameObject());
        button->transform().SetLocalPosition(Raised(rest));
        button->gameObject().SetActive(visible && viewArrow);
        // With `visible` set but `viewArrow` not, the hidden arrows still get their tween, so they
        // have it when SetPage() shows them later.
        if (!visible) return;
        MyTween* tween = MyTween::Add(&button->gameObject(), 0.5f, 0.0f, MyTween::Loop::PING_PONG_LOOP);
        tween->SetLoopDelay(0.1f);
        tween->SetPingPongDelay(0.1f);
        tween->Move(Raised(rest) + Vec3{way, 0.0f}, &MyTween::EaseSineInOut);
    };
    arrow(m_buttonLeft, BUTTON_LEFT_POS, -ARROW_WAY);
    arrow(m_buttonRight, BUTTON_RIGHT_POS, ARROW_WAY);
}

// ---------------------------------------------------------------------------------------------------------
// Pages

// An empty title is that of a game, which the label has.
void MatchingResultScrollMonitor::SetPage(std::string_view title, bool isNews) {
    // A title that isn't empty is the name of a sprite. Sprite and label share the board, and
    // exactly one of them is active after this.
    m_spTitle->gameObject().SetActive(!title.empty());
    if (!title.empty()) m_spTitle->SetImage(title);
    m_labelMiniGameTitle->gameObject().SetActive(title.empty());
    m_viewerScroll->gameObject().SetActive(!isNews);
    m_spScrollBg->gameObject().SetActive(!isNews);
    m_objNewsPage->SetActive(isNews);
    // Brings back the arrows that SetPunishmentAd() hides. It also overrides an earlier
    // SetTitleVisible() without arrows, so that call has to come after the page is set.
    m_buttonLeft->gameObject().SetActive(true);
    m_buttonRight->gameObject().SetActive(true);
}

void MatchingResultScrollMonitor::SetNews() { SetPage("txt_supochikin", true); }

// Swaps only the picture and leaves the page below as it is. The sprite isn't activated here, so
// the page before must be one with a sprite title; after SetResultMiniGame() the label would still
// show instead.
void MatchingResultScrollMonitor::SetPunishmentAd() {
    m_spTitle->SetImage("batugame");
    m_buttonLeft->gameObject().SetActive(false);
    m_buttonRight->gameObject().SetActive(false);
}

void MatchingResultScrollMonitor::SetResultTotal(const Scores& userTotalScore, int32_t biriNum) {
    SetPage("sougoukekka", false);
    m_viewerScroll->SetResultTotal(userTotalScore, biriNum);
}

void MatchingResultScrollMonitor::SetResultMiniGame(std::string_view mgName,
                                                    const GameResults& playUserGameData) {
    // The empty title selects the label, whose text is set next.
    SetPage({}, false);
    m_labelMiniGameTitle->SetParam(ParamType::TEXT, mgName);
    m_viewerScroll->SetResultMiniGame(playUserGameData);
}

GameObject& MatchingResultScrollMonitor::Page(bool isNews) const {
    return isNews ? *m_objNewsPage : m_viewerScroll->gameObject();
}

namespace {

// Beside the window; `side` is 1 for the right.
Vec3 OutsidePos(Vec3 pos, float side) {
    // Half the view plus half the page puts the page's edge on that of the view, and 50 more
    // leaves a gap. For a view 720 wide, x is (720 + 800) / 2 + 50 = 810, so the page begins at
    // 410 while the view ends at 360.
    pos.x = side * static_cast<float>((ViewArea::ViewWidth() + PAGE_WIDTH) / 2 + 50);
    return pos;
}

// Only x is reset; the page keeps its own height and depth.
Vec3 InsidePos(Vec3 pos) { return {0.0f, pos.y, pos.z}; }

}  // namespace

// `isNews` names the page that leaves, so this must run before the next page is set. The page is
// centred first, so that a move cut short doesn't shift the start. `m_viewPage` stays false from
// here until MoveInPage() has finished.
Routine MatchingResultScrollMonitor::MoveOutPage(MoveType moveType, bool isNews) {
    m_viewPage = false;
    GameObject& page = Page(isNews);
    const Vec3 pos = InsidePos(page.transform().LocalPosition());
    page.transform().SetLocalPosition(pos);
    MyTween::Move(&page, OutsidePos(pos, moveType == MoveType::RIGHT ? 1.0f : -1.0f), PAGE_TIME);
    co_await Seconds(PAGE_TIME);
}

// Here `isNews` names the new page, which SetPage() must already have made active, since this only
// moves it. It enters from the side opposite to the one the old page left by: for RIGHT the old
// page goes to +x and the new one comes from -x, so both travel the same way.
Routine MatchingResultScrollMonitor::MoveInPage(MoveType moveType, bool isNews) {
    m_viewerScroll->ResetPositionWithScroll();
    GameObject& page = Page(isNews);
    const Vec3 pos = InsidePos(page.transform().LocalPosition());
    page.transform().SetLocalPosition(OutsidePos(pos, moveType == MoveType::RIGHT ? -1.0f : 1.0f));
    MyTween::Move(&page, pos, PAGE_TIME);
    co_await Seconds(PAGE_TIME);
    m_viewPage = true;
}

// ---------------------------------------------------------------------------------------------------------
// Touches

void MatchingResultScrollMonitor::SetClickActionEnableAll(bool enabled) {
    // The list passes this on only to rows that are active now, so call it after the page has been
    // set.
    UtilZuzubell::SetHitEnable(m_objNewsPage.get(), enabled);
    UtilZuzubell::SetHitEnable(&m_spScrollBg->gameObject(), enabled);
    m_buttonLeft->SetClickActionEnable(enabled);
    m_buttonRight->SetClickActionEnable(enabled);
    m_viewerScroll->SetHiteEnable(enabled);
}

// Without a handler for that direction nothing happens, not even the sound. An owner can thus
// close one end of the pages by leaving its action empty.
void MatchingResultScrollMonitor::TurnPage(bool isToPrevious) {
    const Action<>& turn = isToPrevious ? m_onPageLeft : m_onPageRight;
    if (!turn) return;
    Sound(SeType::CHOCO_DASU);
    turn();
}

void MatchingResultScrollMonitor::OnContainerClick(int32_t userId) {
    // A tap on the local player's own row is dropped here, so the owner hears only of others.
    if (userId != UserSaveData::instance().m_id()) m_onContainerClick(userId);
}

}  // namespace game
