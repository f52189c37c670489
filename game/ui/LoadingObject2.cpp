/*
 * Builds a small waiting notice and keeps its text typing itself. Init() has to run before the
 * text, depth, order or layer is touched, because those parts are used unchecked; just the two
 * hosts may be missing. The repetition is a ring: ShowTextCoroutine() lets the label type, and the
 * label's callback starts the next ShowTextCoroutine() with a delay. To break it, StopText() stops
 * both the label's typing and m_coroutine.
 */
#include "game/ui/LoadingObject2.h"

#include "engine/draw/SortingGroup.h"
#include "engine/widget/UIPanel.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/Util.h"
#include "game/core/ViewArea.h"

namespace game {
namespace {

constexpr float CHARACTER_SCALE = 0.3f;
constexpr Vec3 CHARACTER_DIROVU_POS{-30.0f, 15.0f};
constexpr Vec3 CHARACTER_ZOVUVE_POS{30.0f, 15.0f};
constexpr float DIROVU_DOWN = 28.0f, ZOVUVE_DOWN = 20.0f;  // until the feet stand on the plate

constexpr Vec3 LABEL_TEXT_BASE_POS{24.0f, -85.0f};  // the text's middle
constexpr auto LABEL_PARAM_TEXT =
    CommonLabel::Look{24, 360, 24, WHITE}.Outlined(BLACK, 2).Spaced(0).Pinned(Pivot::LEFT);
constexpr Vec3 ON_TELEVISION{140.0f, -35.0f};
constexpr float ONE_CHAR_TIME = 0.1f;
constexpr float REPEAT_DELAY = 1.0f;

constexpr Vec3 SP_BG_POS{-5.0f, -66.0f};
constexpr Color SP_BG_COLORS{0.4245283f, 0.05807228f, 0.1650903f};
constexpr float SP_BG_ROT = -19.72f;
constexpr float SWING_SECONDS = 0.5f;
// The plate's corners at the other end of its swing.
constexpr std::pair<std::string_view, float> SP_BG_VERTEXT_TWEEN[] = {{"vrb_x", 0.22f}, {"vrb_y", 0.23f},
                                                                      {"vrt_x", 1.0f},  {"vrt_y", 0.72f},
                                                                      {"vlb_x", 1.15f}, {"vlb_y", 0.71f}};

}  // namespace

void LoadingObject2::Init() {
    m_sortingGroup = gameObject().AddComponent<SortingGroup>();
    auto dance = [&]<class Host>(Ref<Host>& host, Vec3 pos) {
        host = Host::CreateObject(&gameObject());
        if (!host) return;
        host->Play(Host::AnimeState::DANCE, 0.0f);
        host->transform().SetLocalScale(Scale(CHARACTER_SCALE));
        host->transform().SetLocalPosition(pos);
    };
    // Each host is lowered by its own amount: the first ends at y = 15 - 28 = -13, the second at
    // 15 - 20 = -5.
    dance(m_dirovu, CHARACTER_DIROVU_POS - Vec3{0.0f, DIROVU_DOWN});
    dance(m_zovuve, CHARACTER_ZOVUVE_POS - Vec3{0.0f, ZOVUVE_DOWN});

    m_panelUnderChara = Util::CreateObject<UIPanel>(&gameObject(), "Panel UnderChara");
    m_spBg = CommonSprite::CreatePlate(m_panelUnderChara->gameObject(), "UI", "common_solid", 160, 100);
    m_spBg->SetColor(SP_BG_COLORS);
    m_spBg->transform().SetLocalPosition(SP_BG_POS);
    m_spBg->transform().SetLocalAngles({0.0f, 0.0f, SP_BG_ROT});
    m_spBg->SetVertexAdjust({1.0f, 0.56f}, {0.26f, 0.2f}, {0.86f, 0.62f}, {0.4f, 0.38f});
    MyTween* swing = MyTween::Add(&m_spBg->gameObject(), SWING_SECONDS, 0.0f, MyTween::Loop::PING_PONG_LOOP);
    // Six values, so three corners, swing between the adjustment set above and the table's ends;
    // the fourth keeps still. There and back takes 1 s.
    for (auto [name, end] : SP_BG_VERTEXT_TWEEN)
        swing->Tween(m_spBg.get(), name, end, 0.0f, &MyTween::EaseSineInOut);

    m_labelText = CommonLabel::Create(m_panelUnderChara->gameObject(), LABEL_PARAM_TEXT);
    m_labelText->transform().SetLocalAngles({0.0f, 0.0f, 5.0f});

    SetDepth();
    SetSortingOrder();
    SetSortingLayer(ConstantsLayerName::SL_DEFAULT);
}

void LoadingObject2::PlaceInCorner() {
    // Measured from the middle of the view: at 1280 x 720, x = 540 - 20 = 520 and y = -(270 - 50)
    // = -220, which leaves 20 free at the right and 50 below.
    transform().SetLocalPosition({static_cast<float>((ViewArea::ViewWidth() - width) / 2 - 20),
                                  static_cast<float>(-((ViewArea::ViewHeight() - height) / 2 - 50))});
}

Order LoadingObject2::SetDepth(Order depth) { return m_labelText->SetDepth(m_spBg->SetDepth(depth)); }

Order LoadingObject2::SetSortingOrder(Order sortingOrder) {
    sortingOrder = m_panelUnderChara->SetOrder(sortingOrder);
    sortingOrder = m_sortingGroup->SetSortingOrder(sortingOrder);
    // A missing host's number stays reserved, so whatever the caller stacks above does not shift.
    if (m_dirovu) m_dirovu->SetBaseSortingOrder(sortingOrder);
    if (m_zovuve) m_zovuve->SetBaseSortingOrder(sortingOrder + 1);
    return sortingOrder + 2;
}

void LoadingObject2::SetSortingLayer(std::string_view sortingLayer) {
    m_sortingGroup->SetSortingLayer(sortingLayer);
    m_panelUnderChara->SetSortingLayer(sortingLayer);
}

void LoadingObject2::Show() {
    if (!gameObject().ActiveSelf()) gameObject().SetActive(true);
    StopText();
    m_labelText->SetParam(CommonLabel::ParamType::TEXT, "");
}

void LoadingObject2::StopText() {
    m_labelText->StopAutoMessageCorution();  // whose callback starts the next round
    m_coroutine.Stop();
}

void LoadingObject2::ShowText(std::string_view text) {
    if (text.empty() || !gameObject().IsActive()) return;
    StopText();
    // The whole text is set first so that its width can be measured. The label is pinned at its
    // left: a width of 100 puts it at x = 24 - 50 = -26, where it stays while the letters come.
    m_labelText->SetParam(CommonLabel::ParamType::TEXT, text);
    m_labelText->SetParam(CommonLabel::ParamType::POS,
                          LABEL_TEXT_BASE_POS + Vec3(m_labelText->GetStringWidth() * -0.5f, 0.0f));
    m_coroutine = StartRoutine(ShowTextCoroutine(std::string(text), 0.0f));
}

Routine LoadingObject2::ShowTextCoroutine(std::string text, float delay) {
    if (delay > 0.0f) co_await Seconds(delay);
    m_labelText->SetParam(CommonLabel::ParamType::TEXT, text);
    // The callback carries its own copy of the text, as this routine has ended by then.
    // "Loading..." has 10 characters, so a round is about 1 s of typing and 1 s of standing
    // complete.
    m_labelText->AutoMessage(ONE_CHAR_TIME, Bind(this, [this, text] {
                                 if (gameObject().IsActive())
                                     m_coroutine = StartRoutine(ShowTextCoroutine(text, REPEAT_DELAY));
                             }));
}

void LoadingObject2::Hide() {
    if (!gameObject().ActiveSelf()) return;
    // This ends a waiting round. If the label is still typing, the active check in its callback
    // keeps the ring from going on.
    m_coroutine.Stop();
    gameObject().SetActive(false);
}

void LoadingObject2::SetLoading(std::string_view text, bool announcesGame) {
    if (text.empty()) return Hide();
    PlaceInCorner();
    if (announcesGame) transform().SetLocalPosition(ON_TELEVISION);
    // Show() has to come first: ShowText() refuses while the object is inactive, and Show() blanks
    // the text.
    Show();
    ShowText(text);
}

}  // namespace game
