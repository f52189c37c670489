/*
 * Gives the social screens their common frame. CreateScreen comes first: it makes the two panels,
 * the back button and the dialogs that the other methods use, and settles whether the banner is
 * shown. ShowScreen starts the music and uncovers the picture, and LeaveForMenu covers it again
 * before the menu loads.
 */
#include "game/social/SocialSceneController.h"

#include "game/ads/AdManagerZuzubell.h"
#include "game/core/Constants.h"
#include "game/core/ConstantsSceneName.h"
#include "game/record/OptionSaveData.h"
#include "game/scene/ScreenWipeEffect.h"
#include "game/sound/SoundManager.h"

namespace game {

// --- Building ---

int32_t SocialSceneController::CreateScreen() {
    int32_t addHeight = AddedHeight(0.0f);
    // The banner needs both enough spare height and the player's setting. Its height is then taken
    // off, so the caller builds only with what is left.
    m_hasBanner = addHeight >= Constants::VIEW_AD_HEIGHT && OptionSaveData::instance().GetAdViewSetting();
    if (m_hasBanner) addHeight -= Constants::VIEW_AD_HEIGHT;
    AdManagerZuzubell::instance().SetVisibleBunner(m_hasBanner);

    m_panelDefault = GetUIPanel();
    m_panelSystem = CreateUIPanel(Constants::PANEL_NAME_SYSTEM);
    m_panelSystem->gameObject().SetLayer(m_panelDefault->gameObject().Layer());
    m_panelSystem->SetOrder(Constants::PANEL_DEPTH_SYSTEM);
    m_commonBg = Util::CreateObject<CommonSceneBg2>(&m_panelDefault->gameObject(), "CommonSceneBg");
    m_commonBg->Init({0.0f, static_cast<float>(-(height() / 2 - 100))});

    GameObject* system = &m_panelSystem->gameObject();
    m_buttonBack = CommonButtonBase::CreateObject<MenuCommonBackButton>(system);
    m_buttonBack->Init();
    // The button waits out of sight until ShowBackButton is called.
    m_buttonBack->Hide(width());
    m_buttonBack->SetClickAction(Bind(this, &SocialSceneController::LeaveForMenu));
    m_dialogs = SceneDialogs::Create(*m_panelSystem);
    return addHeight;
}

void SocialSceneController::SetMonitor(UISceneFrameMonitor& monitor, int32_t height) {
    monitor.Init();
    monitor.SetMonitorHeight(height);
    // The monitor's height already lacks the banner's, so moving it down by half of that leaves
    // the room free at the top.
    if (m_hasBanner) monitor.transform().SetLocalPosition({0.0f, -Constants::VIEW_AD_HEIGHT / 2.0f});
}

Order SocialSceneController::SetSystemDepth(Order depth) { return SetDepths(depth, m_buttonBack, m_dialogs); }

// --- Coming and leaving ---

Routine SocialSceneController::ShowScreen() {
    SoundManager::instance().PlayBgm(SoundManager::BgmType::MENU, 0.3f);
    co_await ScreenWipeEffect::instance()->Hide();
}

void SocialSceneController::ShowBackButton(float delay) {
    m_buttonBack->Show(width(), MenuCommonBackButton::DEFAULT_SHOW_TIME, delay);
}

void SocialSceneController::LeaveForMenu() {
    // Locked before the routine starts, so a second tap can't begin another load.
    m_buttonBack->SetClickActionEnable(false);
    StartRoutine(LoadSceneNext(std::string(ConstantsSceneName::MENU)));
}

Routine SocialSceneController::LoadSceneNext(std::string nextSceneName) {
    // The scene is loaded only after the wipe has closed, which hides the change.
    co_await ScreenWipeEffect::instance()->Show(nextSceneName == ConstantsSceneName::MENU);
    LoadScene(nextSceneName);
}

}  // namespace game
