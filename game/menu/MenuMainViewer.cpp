/*
 * Builds the menu's main page, brings its parts up one after another and drives the monitor in
 * time with the music. Init creates the objects that the other methods use without a check, so it
 * has to come first. Show clears the page through Hide, finds its place in the music and starts
 * the buttons' own routines; hits stay off until the caller enables them. OnFrame then lays the
 * page out again when the view's width changes and hands due beats to the monitor. Show and Hide
 * steer those beats through m_flgBgmAnimation, and m_indexBgmAnimation remembers which one comes
 * next.
 */
#include "game/menu/MenuMainViewer.h"

#include <ranges>

#include "engine/widget/UIPanel.h"
#include "engine/widget/UIRoot.h"
#include "game/core/Util.h"
#include "game/menu/MenuMainGalaxyObject.h"
#include "game/menu/MenuMainViewerShadow.h"
#include "game/scene/BaseSceneController.h"
#include "game/scene/CommonSceneBg2.h"
#include "game/sound/SoundManager.h"
#include "game/ui/CommonSprite.h"
#include "game/ui/MenuCharaDeskObject.h"

namespace game {
namespace {

using Type = MenuMainButtonBase::Type;
using Speaker = MenuMonitorObject::AnimeTrigger;
using Wave = MenuMainMonitorObject::WavePowType;

constexpr float CHAIR_SCALE = 0.8f;
constexpr int32_t CHAIR_EDGE = 44;
constexpr float CHAIR_Y = -84.0f;
constexpr Vec3 GALAXY_POS{0, -488};
constexpr Vec3 MONITOR_POS{-110, 430};
constexpr float MONITOR_SCALE = 0.7f;
constexpr Vec3 SHADOW_POS{150, -100};

constexpr Vec3 DESK_POS{42, 70};
constexpr float DESK_SCALE = 0.9f;
constexpr int32_t MESSAGE_WIDTH = 450, MESSAGE_HEIGHT = 200;
constexpr Vec3 MESSAGE_POS{80, 435};
constexpr float MESSAGE_TILT = 2.0f;
constexpr float MESSAGE_PAUSE = 5.0f;
constexpr std::string_view MESSAGES[] = {
    "ズズベルへようこそ！",
    "ビビリバトルはオンライン対戦だぞ",
    "ビビリ★チェックはオマエのビビリを計れるぞ",
    "整形したきゃオプションにダッシュ！",
};

constexpr float MESSAGE_TIME = 0.3f;
constexpr float BUTTON_INTERVAL = 0.1f;
constexpr Type MAIN_BUTTONS[] = {Type::ONLINE, Type::CHIKIN, Type::CHARENGE, Type::ZUZUTV, Type::AVATAR};
constexpr Type ICON_BUTTONS[] = {Type::OPTION, Type::FRIEND, Type::SHOP, Type::AD_MOVIE};
// From the farthest to the nearest.
constexpr Type DEPTH_ORDER[] = {Type::SHOP,   Type::FRIEND,   Type::OPTION, Type::AD_MOVIE, Type::ONLINE,
                                Type::CHIKIN, Type::CHARENGE, Type::ZUZUTV, Type::AVATAR};

}  // namespace

// Row i belongs to entry i of BGM_TIMING, so the two have to be changed together. An empty
// optional leaves that part of the monitor alone: row 0 only adds a wave, row 1 also fires a
// speaker trigger. The last row is empty because the last entry plays nothing; UpdateBgmAnimation
// only waits there for the loop.
constexpr std::array<MenuMainViewer::Beat, MenuMainViewer::BGM_TIMING.size()> MenuMainViewer::BEATS = {{
    {{}, Wave::NORMAL},
    {Speaker::SPEAKER_ROTATION_3, Wave::STRONG_1},
    {{}, Wave::NORMAL},
    {Speaker::SPEAKER_ROTATION_2, Wave::STRONG_2_1},
    {{}, Wave::STRONG_2_2},
    {{}, Wave::NORMAL},
    {Speaker::SPEAKER_ROTATION_3, Wave::STRONG_1},
    {{}, Wave::NORMAL},
    {{}, Wave::NORMAL},
    {{}, Wave::NORMAL},
    {Speaker::SPEAKER_ROTATION_3, Wave::STRONG_1},
    {{}, Wave::NORMAL},
    {Speaker::SPEAKER_ROTATION_2, Wave::STRONG_2_1},
    {{}, Wave::STRONG_2_2},
    {{}, Wave::NORMAL},
    {Speaker::SPEAKER_ROTATION_3, Wave::STRONG_1},
    {{}, Wave::NORMAL},
    {{}, Wave::NORMAL},
    {},
}};

void MenuMainViewer::Init(Action<Type> onButtonClick) {
    auto atlas = BaseSceneController::LoadResAtlas("AtlasMenuMain");
    m_panelOnCharacter = Util::CreateObject<UIPanel>(&gameObject(), "OnCharacterPanel");
    m_bg = Util::CreateObject<CommonSceneBg2>(&gameObject(), "Bg");
    m_bg->Init({});

    m_spChair = CommonSprite::Create(gameObject(), atlas, "menu_sofa");
    m_spChair->SetPivot(Pivot::BOTTOM);
    m_spChair->transform().SetLocalScale(Scale(CHAIR_SCALE));

    InitDesk();
    m_galaxy = Util::CreateObject<MenuMainGalaxyObject>(&gameObject(), "Galaxy");
    m_galaxy->Init();
    m_galaxy->transform().SetLocalPosition(GALAXY_POS);
    m_monitor = Util::CreateObject<MenuMainMonitorObject>(&gameObject(), "Monitor");
    m_monitor->Init();
    m_monitor->transform().SetLocalPosition(MONITOR_POS);
    m_monitor->transform().SetLocalScale(Scale(MONITOR_SCALE));

    // GetButton takes the value of a type as its index into m_buttons, so the buttons have to be
    // added in the order of those values, from 0 and without a gap.
    for (Type type : EnumValues<Type>()) {
        MenuMainButtonBase* button =
            MenuMainButtonBase::CreateObject(&m_panelOnCharacter->gameObject(), type);
        button->Init(type, onButtonClick);
        m_buttons.push_back(button);
    }
    m_mrMainButtonShadow = Util::CreateObject<MainButtonShadowMeshRenderer>(&m_panelOnCharacter->gameObject(),
                                                                            "MainButtonShadow", false);
    m_mrMainButtonShadow->Init();
    // These three go through the buttons, the shadow and the other parts, so they can only run
    // once everything above exists.
    FitView();
    SetDepth(0);
    SetSortingOrder(0);
}

void MenuMainViewer::InitDesk() {
    m_objCharaDesk = Util::CreateObject<MenuCharaDeskObject>(&gameObject(), "MenuCharaDeskObject");
    m_objCharaDesk->Init(MenuCharaDeskObject::PosType::RIGHT);
    m_objCharaDesk->transform().SetLocalPosition(DESK_POS);
    m_objCharaDesk->transform().SetLocalScale(Scale(DESK_SCALE));
    m_objCharaDesk->SetMessageSize(MESSAGE_WIDTH, MESSAGE_HEIGHT);
    m_objCharaDesk->SetMessagePos(MESSAGE_POS);
    m_objCharaDesk->SetMessageArrowFlip(UIBasicSprite::Flip::HORIZONTALLY);
    m_objCharaDesk->SetMessageRot({0.0f, 0.0f, MESSAGE_TILT});
    std::vector<SerifData> lines;
    for (std::string_view message : MESSAGES)
        lines.emplace_back(SerifData::Who::DIROVU, std::string(message));
    m_objCharaDesk->SetMessage(std::move(lines));
    m_objCharaDesk->SetSerifAutoHideTime(MESSAGE_PAUSE);
}

// Hands out depths from the back to the front: background, desk, sofa, galaxy, monitor, speech
// balloon, and the buttons last. Each call returns the next free depth, so moving a line moves
// that part in front of or behind its neighbours.
Order MenuMainViewer::SetDepth(Order depth) {
    depth = m_bg->SetDepth(depth);
    depth = m_objCharaDesk->SetDepthDesk(depth);
    depth = SetDepths(depth, m_spChair, m_galaxy, m_monitor);
    depth = m_objCharaDesk->SetDepthFukidashi(depth);
    // The shadows of all buttons get their depths before the first button does, so no shadow can
    // lie over a neighbouring button.
    for (const auto& button : m_buttons | std::views::reverse) depth = button->SetDepthShadow(depth);
    // A type left out of DEPTH_ORDER would get no new depth here.
    for (Type type : DEPTH_ORDER) depth = GetButton(type)->SetDepth(depth);
    return depth;
}

// The buttons are children of m_panelOnCharacter, which takes its order after the shadow mesh;
// this keeps the mesh beneath them.
Order MenuMainViewer::SetSortingOrder(Order sortingOrder) {
    sortingOrder = m_monitor->SetSortingOrder(sortingOrder);
    sortingOrder = m_objCharaDesk->SetSortingOrder(sortingOrder);
    sortingOrder = m_mrMainButtonShadow->SetSortingOrder(sortingOrder);
    return m_panelOnCharacter->SetOrder(sortingOrder);
}

// The routines of the buttons and of the shadow are started, not awaited. Show therefore ends
// after about 5 * 0.1 = 0.5 seconds, while the shadow still needs its own half second to grow.
Routine MenuMainViewer::Show() {
    if (!gameObject().ActiveSelf()) gameObject().SetActive(true);
    Hide();
    // What the music has passed already is not made up for.
    float position = SoundManager::instance().GetTimeRateBgm(false);
    m_indexBgmAnimation = 0;
    // Skips the entries already behind the music: a position between entries 2 and 3 leaves the
    // index at 3. It stops at the last entry at the latest, which then waits for the loop.
    while (m_indexBgmAnimation + 1 < static_cast<int32_t>(BGM_TIMING.size()) &&
           position >= BGM_TIMING[static_cast<std::size_t>(m_indexBgmAnimation)])
        ++m_indexBgmAnimation;
    m_flgBgmAnimation = true;
    m_bg->StartAnime();
    m_objCharaDesk->Show();
    m_objCharaDesk->HideMessege(MESSAGE_TIME);
    m_monitor->StartAnime();

    // Comes before the loop, which looks at whether each icon button is active and leaves out
    // those that are not.
    GetButton(Type::AD_MOVIE)->Refresh();
    for (Type type : ICON_BUTTONS) {
        MenuMainButtonBase* button = GetButton(type);
        if (button->gameObject().IsActive()) button->StartRoutine(button->Show());
    }
    for (Type type : MAIN_BUTTONS) {
        MenuMainButtonBase* button = GetButton(type);
        button->StartRoutine(button->Show());
        co_await Seconds(BUTTON_INTERVAL);
    }
    // Hide has switched the shadow's object off, so it is switched on again before a routine is
    // started on it.
    m_mrMainButtonShadow->gameObject().SetActive(true);
    m_mrMainButtonShadow->StartRoutine(m_mrMainButtonShadow->Show());
    m_objCharaDesk->ShowMessage(MESSAGE_TIME);
}

// Also the first step of Show, so it has to leave a state from which everything can start anew.
// The page's own object stays active, and the desk and the sofa are not touched.
void MenuMainViewer::Hide() {
    SetHitEnable(false);
    m_bg->StopAnime();
    m_flgBgmAnimation = false;
    m_monitor->StopAnime();
    m_mrMainButtonShadow->Hide();
    for (const auto& button : m_buttons) button->Hide();
}

void MenuMainViewer::SetHitEnable(bool enabled) {
    for (const auto& button : m_buttons) button->SetHitEnable(enabled);
}

void MenuMainViewer::Refresh() {
    for (const auto& button : m_buttons) button->Refresh();
}

void MenuMainViewer::UpdateLifeViewer() {
    m_monitor->UpdateViewTime();
    GetButton(Type::AD_MOVIE)->Refresh();
}

// Sofa and round buttons keep to the left edge, the others and their shadow to the right one.
void MenuMainViewer::FitView() {
    m_width = BaseSceneController::ViewWidth();
    // The sofa's x is counted from the middle of the view: a view 1000 wide and a sofa 400 wide
    // give -((1000 - 400) / 2 + 44) = -344.
    m_spChair->transform().SetLocalPosition(
        {static_cast<float>(-((m_width - m_spChair->width()) / 2 + CHAIR_EDGE)), CHAIR_Y});
    // Half of what the view has beyond the design width, which is how far its right edge moves
    // out. A view 100 units wider puts the shadow at x = 150 + 50 = 200; a narrower one pulls it
    // inwards.
    const float wider = static_cast<float>(m_width - UIRoot::DESIGN_WIDTH) * 0.5f;
    m_mrMainButtonShadow->transform().SetLocalPosition(SHADOW_POS + Vec3{wider, 0.0f});
    for (const auto& button : m_buttons) button->FitView();
}

void MenuMainViewer::OnFrame() {
    if (m_width != BaseSceneController::ViewWidth()) FitView();
    if (m_flgBgmAnimation) UpdateBgmAnimation();
}

// Plays at most one beat a frame. If a long frame passes several entries, they follow one by one
// in the next frames and none is lost. While no music plays the index stays where it is.
void MenuMainViewer::UpdateBgmAnimation() {
    const SoundManager& sound = SoundManager::instance();
    if (!sound.isBgmPlaying()) return;
    constexpr auto LAST = static_cast<int32_t>(BGM_TIMING.size()) - 1;
    float position = sound.GetTimeRateBgm(false);
    auto index = static_cast<std::size_t>(m_indexBgmAnimation);
    // The last entry waits for the music to begin anew.
    bool isDue = m_indexBgmAnimation < LAST ? position >= BGM_TIMING[index] : position < BGM_TIMING[LAST - 1];
    if (!isDue) return;
    if (m_indexBgmAnimation < LAST) {
        if (BEATS[index].speaker) m_monitor->SetAnimeTrigger(*BEATS[index].speaker);
        if (BEATS[index].wave) m_monitor->AddWavePow(*BEATS[index].wave);
    }
    // From the last entry this goes back to 0. The step is taken once the position has fallen
    // below the last entry but one, which means that the music has started over.
    m_indexBgmAnimation = (m_indexBgmAnimation + 1) % (LAST + 1);
}

}  // namespace game
