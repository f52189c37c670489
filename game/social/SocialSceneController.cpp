#include "game/social/SocialSceneController.h"

#include "game/ads/AdManagerZuzubell.h"
#include "game/core/ConstantsSceneName.h"
#include "game/record/OptionSaveData.h"
#include "game/scene/ScreenWipeEffect.h"
#include "game/sound/SoundManager.h"

namespace game {
namespace {

constexpr int32_t SMALLEST_HEIGHT = 1334;
constexpr int32_t BANNER_HEIGHT = 100;
constexpr Order SYSTEM_ORDER = 1000;
constexpr Order MESSAGE_ORDER = 1100;  // over the figures on cards, too
constexpr float DIM_ALPHA_2 = 0.25f;   // the dialog behind a question can still be read

}  // namespace

// --- Building ---

int32_t SocialSceneController::CreateScreen() {
    int32_t addHeight = ViewHeightSafeArea(0.0f) - SMALLEST_HEIGHT;
    m_hasBanner = addHeight >= BANNER_HEIGHT && OptionSaveData::instance().GetAdViewSetting();
    if (m_hasBanner) addHeight -= BANNER_HEIGHT;
    if (AdManagerZuzubell* ads = AdManagerZuzubell::instance()) ads->SetVisibleBunner(m_hasBanner);

    m_panelDefault = GetUIPanel("PanelDefault");
    m_panelSystem = CreateSystemPanel("PanelSystem", SYSTEM_ORDER);
    m_panelMessage = CreateSystemPanel("PanelMessage", MESSAGE_ORDER);
    m_commonBg = Util::CreateObject<CommonSceneBg2>(&m_panelDefault->gameObject(), "CommonSceneBg");
    m_commonBg->Init({0.0f, static_cast<float>(-(height() / 2 - 100))});

    GameObject* system = &m_panelSystem->gameObject();
    m_buttonBack = CommonButtonBase::CreateObject<MenuCommonBackButton>(system);
    m_buttonBack->Init();
    m_buttonBack->Hide(width());
    m_buttonBack->SetClickAction(Bind(this, &SocialSceneController::LeaveForMenu));
    m_spDialogFade = CreateDimmer(*m_panelSystem, "spFade1");
    m_spDialogFade2 = CreateDimmer(*m_panelMessage, "spFade2");
    m_loading2 = Util::CreateObject<LoadingObject2>(system, "Loading", false);
    m_loading2->Init();
    m_loading2->PlaceInCorner();
    m_loading2->SetSortingOrder(SYSTEM_ORDER + 1);
    m_dialogMsg =
        Util::CreateObject<CommonDialog2::WithButton>(&m_panelMessage->gameObject(), "Dialog Msg", false);
    m_dialogMsg->Init(true);
    auto answer = [this](bool accepted) {
        return Bind(this, [this, accepted] { m_answered = true, m_accepted = accepted; });
    };
    m_dialogMsg->m_buttonOk->SetClickAction(answer(true));
    m_dialogMsg->m_buttonCancel->SetClickAction(answer(false));
    m_connector = ConnectWebRequestObject::CreateObject(&gameObject());
    return addHeight;
}

UIPanel* SocialSceneController::CreateSystemPanel(std::string name, Order order) {
    UIPanel* panel = CreateUIPanel(std::move(name));
    panel->gameObject().SetLayer(m_panelDefault->gameObject().Layer());
    panel->SetOrder(order);
    return panel;
}

CommonSprite* SocialSceneController::CreateDimmer(UIPanel& panel, std::string name) {
    CommonSprite* dimmer =
        CommonSprite::CreatePlate(panel.gameObject(), "UI", "common_solid", COVER_SIZE, COVER_SIZE);
    dimmer->gameObject().SetName(std::move(name));
    dimmer->SetColor(Color{0.0f, 0.0f, 0.0f, 0.0f});
    return dimmer;
}

void SocialSceneController::SetMonitor(UISceneFrameMonitor& monitor, int32_t height) {
    monitor.Init();
    monitor.SetMonitorHeight(height);
    if (m_hasBanner) monitor.transform().SetLocalPosition({0.0f, -BANNER_HEIGHT / 2.0f});
}

Order SocialSceneController::SetSystemDepth(Order depth) {
    return SetDepths(depth, m_buttonBack, m_spDialogFade, m_loading2);
}

Order SocialSceneController::SetMessageDepth(Order depth) {
    return SetDepths(depth, m_spDialogFade2, m_dialogMsg);
}

// --- Coming and leaving ---

Routine SocialSceneController::ShowScreen() {
    SoundManager::instance().PlayBgm(SoundManager::BgmType::MENU, 0.3f);
    if (ScreenWipeEffect* wipe = ScreenWipeEffect::instance()) co_await wipe->Hide();
}

void SocialSceneController::ShowBackButton(float delay) {
    m_buttonBack->Show(width(), MenuCommonBackButton::DEFAULT_SHOW_TIME, delay);
}

void SocialSceneController::LeaveForMenu() {
    m_buttonBack->SetClickActionEnable(false);
    StartRoutine(LoadSceneNext(std::string(ConstantsSceneName::MENU)));
}

Routine SocialSceneController::LoadSceneNext(std::string nextSceneName) {
    if (ScreenWipeEffect* wipe = ScreenWipeEffect::instance())
        co_await wipe->Show(nextSceneName == ConstantsSceneName::MENU);
    LoadScene(nextSceneName);
}

// --- Dialogs and requests ---

void SocialSceneController::Dim(float alpha, float time) {
    m_spDialogFade->ClearMyTween();
    m_spDialogFade->Fade(alpha, time);
}

Routine SocialSceneController::Send(ConnectType type, ConnectForm fields, bool showsLoading) {
    if (showsLoading) {
        m_loading2->Show();
        m_loading2->ShowText(LoadingObject2::TEXT_CONNECTING);
    }
    m_connector->Init(type);
    m_connector->SetTypeFormData(fields);
    m_connector->Connect(true);
    co_await Until([this] { return m_connector->isDone; });
    if (showsLoading) m_loading2->Hide();
}

Routine SocialSceneController::Tell(std::string msg) {
    m_answered = false;
    m_dialogMsg->SetMessage(msg);
    m_dialogMsg->SetClickAction(Bind(this, [this] { m_answered = true; }));
    m_dialogMsg->Show(false);
    co_await Until([this] { return m_answered; });
    m_dialogMsg->Hide();
}

Routine SocialSceneController::Ask(std::string msg) {
    m_answered = false;
    m_dialogMsg->SetMessage(msg);
    m_dialogMsg->SetClickAction({});
    m_spDialogFade2->Fade(DIM_ALPHA_2, 0.1f);
    m_dialogMsg->Show(true);
    co_await Until([this] { return m_answered; });
    m_spDialogFade2->Fade(0.0f, 0.1f);
    m_dialogMsg->Hide();
}

}  // namespace game
