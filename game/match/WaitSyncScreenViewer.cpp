/*
 * Brings a hostess and her speech balloon in over a waiting screen and takes them away again. Init
 * places and builds the parts; after that Show and Hide each start one routine, kept in
 * m_coroutine, and stop the one before it. Both routines begin with StopAll, so either can break
 * in on the other. The balloon comes and goes through its widget, while its breathing runs on the
 * sprite below that.
 */
#include "game/match/WaitSyncScreenViewer.h"

#include "game/core/Util.h"

namespace game {
namespace {

using LabelParam = CommonLabel::ParamType;
using Viewer = MatchingBaseController::WaitSyncScreenViewer;

constexpr auto LABEL_MSG_PARAM = CommonLabel::Look{32, 384, 105}.Pinned(Pivot::TOP_LEFT).At({-162.0f, 40.0f});
constexpr float WAIT_TIME = 3.0f;  // shorter waits are only dark
constexpr float CHARA_TIME = 0.2f, FUKIDASHI_TIME = 0.3f, HIDE_TIME = 0.1f;
constexpr float LEAN = -20.0f;

// The callers halve in whole numbers, so an odd value loses its half before it gets here: (751 -
// 750) / 2 is 0.
Vec3 Point(int32_t x, int32_t y) { return {static_cast<float>(x), static_cast<float>(y)}; }

}  // namespace

void Viewer::Init() {
    int32_t w = BaseSceneController::ViewWidth(), h = BaseSceneController::ViewHeight(),
            added = BaseSceneController::AddedHeight();
    // She stands 50 inside the left edge and waits 200 beyond it, 300 above the bottom. A view of
    // 750 by 1334 gives (-575, -367) outside and (-325, -367) inside.
    m_posCharaOut = Point(-(w / 2 + 200), -(h / 2 - 300));
    m_posCharaIn = Point(-(w / 2 - 50), -(h / 2 - 300));
    // Shifts by half of what the view has beyond a width of 750, and by half the added height. At
    // 850 wide with 100 added, the balloon rests at (-50, -50) and starts from (-200, -200).
    m_posFulkidashiOut = Point(-((w - 750) / 2 + 150), -(added / 2 + 150));
    m_posFulkidashiIn = Point(-((w - 750) / 2), -(added / 2));

    m_dirovu = VudirivuzAduzur::CreateObject(&gameObject());
    if (m_dirovu) {
        m_dirovu->transform().SetLocalPosition(m_posCharaOut);
        m_dirovu->transform().SetLocalScale({-1.0f, 1.0f, 0.0f});  // looks to the right
    }
    // Must come before MessageBgAnimeLoop and SetDepth, which use the sprites and the label it
    // creates.
    CreateFukidashi();
    MessageBgAnimeLoop();
    SetDepth(0);
    SetSortingOrder(0);
}

void Viewer::CreateFukidashi() {
    m_widgetFukidashi = Util::CreateObject<Widget>(&gameObject(), "Fukidashi");
    m_widgetFukidashi->SetAlpha(0.0f);
    m_widgetFukidashi->transform().SetLocalPosition(m_posFulkidashiOut);
    m_widgetFukidashi->transform().SetLocalScale({});
    GameObject* group = &m_widgetFukidashi->gameObject();

    auto sliced = [](GameObject& parent, std::string_view name, int32_t width, int32_t height) {
        return CommonSprite::CreatePlate(parent, "AtlasMenuCommon", name, width, height);
    };
    m_spFukidashi = sliced(*group, "fukidashi", FUKIDASHI_WIDTH, FUKIDASHI_HEIGHT);
    GameObject& balloon = m_spFukidashi->gameObject();
    m_spFukidashiShadow1 = sliced(balloon, "fukidashi_shadow", FUKIDASHI_WIDTH, FUKIDASHI_HEIGHT);
    m_spFukidashiShadow2 = sliced(balloon, "fukidashi_shadow", FUKIDASHI_WIDTH + 10, FUKIDASHI_HEIGHT + 10);
    m_spFukidashiShadow2->transform().SetLocalPosition({5.0f, -5.0f});
    m_spFukidashiShadow2->transform().SetLocalAngles({0.0f, 0.0f, -1.5f});
    for (CommonSprite* shadow : {m_spFukidashiShadow1.get(), m_spFukidashiShadow2.get()})
        shadow->SetColor(Color{0.0f, 0.0f, 0.0f});
    m_spFukidashiArrow = CommonSprite::Create(balloon, "AtlasMenuCommon", "fukidashi_arrow");
    m_spFukidashiArrow->SetPivot(Pivot::TOP);
    m_spFukidashiArrow->transform().SetLocalPosition({-85.0f, -75.0f});
    m_spFukidashiArrow->transform().SetLocalAngles({0.0f, 0.0f, -20.0f});

    m_labelMessage = CommonLabel::Create(*group, LABEL_MSG_PARAM);
}

Order Viewer::SetDepth(Order depth) {
    return SetDepths(depth, m_spFukidashiShadow2, m_spFukidashiShadow1, m_spFukidashiArrow, m_spFukidashi,
                     m_labelMessage);
}

Order Viewer::SetSortingOrder(Order sortingOrder) {
    // Without a figure no order is used up, so the caller gets its own number back.
    return m_dirovu ? m_dirovu->SetBaseSortingOrder(sortingOrder) : sortingOrder;
}

void Viewer::MessageBgAnimeLoop() {
    m_spFukidashi->transform().SetLocalScale({1.02f, 0.98f, 1.0f});
    // The loop has the sprite's scale to itself: Show and Hide scale the widget above it, and the
    // two scales multiply.
    MyTween::Add(&m_spFukidashi->gameObject(), 0.5f, 0.0f, MyTween::Loop::PING_PONG_LOOP)
        ->Scale({0.98f, 1.05f, 1.0f}, &MyTween::EaseSineInOut);
}

// --- Coming and going ---

void Viewer::Show() {
    gameObject().SetActive(true);
    if (!gameObject().IsActive()) return;
    // A HideCoroutine still in its wait would otherwise switch the object off under the new show.
    m_coroutine.Stop();
    m_coroutine = StartRoutine(ShowCoroutine());
}

void Viewer::Hide() {
    if (!gameObject().IsActive()) return;
    m_coroutine.Stop();
    m_coroutine = StartRoutine(HideCoroutine());
}

// Leaves m_coroutine alone, since it is called from inside the routine that m_coroutine holds.
void Viewer::StopAll() {
    if (m_dirovu) Util::ClearMyTween(&m_dirovu->gameObject());
    Util::ClearMyTween(&m_widgetFukidashi->gameObject());
    m_labelMessage->StopAutoMessageCorution();
    m_labelMessage->SetParam(LabelParam::TEXT, "");
}

Routine Viewer::ShowCoroutine() {
    StopAll();
    if (m_dirovu) {
        m_dirovu->transform().SetLocalPosition(m_posCharaOut);
        m_dirovu->transform().SetLocalAngles({});
    }
    m_widgetFukidashi->transform().SetLocalPosition(m_posFulkidashiOut);
    m_widgetFukidashi->transform().SetLocalScale({});
    m_widgetFukidashi->SetAlpha(0.0f);
    // A Hide within this time stops the routine here, and the hostess has never been seen.
    co_await Seconds(WAIT_TIME);

    if (m_dirovu) MyTween::Add(&m_dirovu->gameObject(), CHARA_TIME)->Move(m_posCharaIn)->Rotate(LEAN);
    co_await Seconds(CHARA_TIME);

    m_widgetFukidashi->SetAlpha(1.0f);  // at once: half clear, it would show its black shadow
    MyTween* tween = MyTween::Add(&m_widgetFukidashi->gameObject(), FUKIDASHI_TIME)
                         ->Move(m_posFulkidashiIn)
                         ->Scale({1.0f, 1.0f, 1.0f});
    // The text starts only now, with the balloon at full size: 3.0 + 0.2 + 0.3 = 3.5 seconds after
    // Show.
    co_await tween->waitForTweenFinish;
    auto animate = [this](VudirivuzAduzur::AnimeState state) {
        if (m_dirovu) m_dirovu->SetAnimeState(state, true);
    };
    animate(VudirivuzAduzur::AnimeState::IDLE_1_TALK);
    m_labelMessage->SetParam(LabelParam::TEXT, std::string(LABEL_MSG_TEXT));
    m_labelMessage->AutoMessage(
        CommonLabel::AutoMessageData::DEFAULT_ONE_CHAR_TIME,
        Bind(this, [animate] { animate(VudirivuzAduzur::AnimeState::IDLE_1); }),
        {VudirivuzAduzur::TALK_SE_TYPE_LIST.begin(), VudirivuzAduzur::TALK_SE_TYPE_LIST.end()});
}

Routine Viewer::HideCoroutine() {
    StopAll();
    if (m_dirovu) {
        m_dirovu->SetAnimeState(VudirivuzAduzur::AnimeState::IDLE_1, true);
        MyTween::Add(&m_dirovu->gameObject(), HIDE_TIME)->Move(m_posCharaOut)->Rotate(0.0f);
    }
    MyTween::Add(&m_widgetFukidashi->gameObject(), HIDE_TIME)->Scale({});
    // As long as the tweens above; switching off sooner would cut them short.
    co_await Seconds(HIDE_TIME);
    gameObject().SetActive(false);
}

}  // namespace game
