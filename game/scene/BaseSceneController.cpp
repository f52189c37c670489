/*
 * Runs the life of a scene's controller. On creation it joins the list of controllers at work,
 * finds the UI root, registers the panels below it by name and builds a fade layer with a camera
 * of its own; then the derived class builds its screen in OnAwake. The list is shared by the
 * controllers of a phone, and its first entry gives the view's size to the others, so the order of
 * creation matters. LoadScene empties sound caches, assets and this list before it hands over to
 * TransitionController, while AddScene and RemoveScene are coroutines that leave all of these
 * alone.
 */
#include "game/scene/BaseSceneController.h"

#include <algorithm>

#include "Build.h"
#include "engine/draw/Camera.h"
#include "engine/kernel/Log.h"
#include "engine/widget/UIBasicSprite.h"
#include "engine/widget/UIPanel.h"
#include "engine/widget/UIRoot.h"
#include "game/core/Constants.h"
#include "game/core/ConstantsColor.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/MyTween.h"
#include "game/core/Util.h"
#include "game/core/UtilZuzubell.h"
#include "game/net/BugReporter.h"
#include "game/net/dialogs/ConnectErrorDialog.h"
#include "game/scene/ScreenWipeEffect.h"
#include "game/scene/TransitionController.h"
#include "game/sound/SoundManager.h"
#include "game/ui/DialogParts.h"
#include "game/ui/UIRootSystem.h"

namespace game {
namespace {

// The largest signed 32-bit number, so the cover comes after the error dialog, which starts at
// depth 0 below the same object.
constexpr Order FADE_SPRITE_DEPTH = 2147483647;

}  // namespace

// The list is joined first, so that sizes asked for in OnAwake already come from a controller at
// work. Without a UI root OnAwake still runs, but there are no panels and m_spFade stays null.
void BaseSceneController::OnCreated() {
    UIRootSystem::instance();
    AddSceneController(this);
    if (!m_uiRoot) {
        GameObject* root = gameObject().Find(Constants::DEFAULT_UI_ROOT_NAME);
        m_uiRoot = root ? root->GetComponent<UIRoot>() : nullptr;
    }
    if (m_uiRoot) {
        // This runs before CreateFade, so the fade's own panel is not registered here.
        for (UIPanel* panel : m_uiRoot->gameObject().GetComponentsBelow<UIPanel>()) AddUIPanel(panel);
        CreateFade();
    }
    BugReporter::Start();
    OnAwake();
}

// Needs m_uiRoot: without it CreateUIPanel gives null, and the result is used unchecked.
void BaseSceneController::CreateFade() {
    UIPanel* panel = CreateUIPanel(Constants::PANEL_NAME_FADE);
    GameObject* object = &panel->gameObject();
    panel->SetSortingLayer(ConstantsLayerName::SL_FADE);
    // The object must be on the same layer as the mask of the camera below, or that camera would
    // not draw it.
    object->SetLayer(ConstantsLayerName::L_FADE_ID);
    panel->SetOrder(Constants::PANEL_DEPTH_FADE);
    UtilZuzubell::CreateCamera(object, static_cast<float>(Constants::CAMERA_DEPTH_FADE), "CameraFade",
                               UtilZuzubell::CreateCameraMask(ConstantsLayerName::L_FADE_ID));

    m_dialogConnectError = Util::CreateObject<ConnectErrorDialog>(object, "Dialog ConnectError", false);
    m_dialogConnectError->Init();
    m_dialogConnectError->SetDepth(0);

    m_spFade = CreateCover(*object, ConstantsColor::COLOR_FADE_DEFAULT);
    // Transparent at first, so the scene is visible until Fade or SetFadeAlpha is called.
    m_spFade->SetAlpha(0.0f);
    m_spFade->SetDepth(FADE_SPRITE_DEPTH);
}

// The controller leaves the list before _OnDestroy, so the derived class no longer finds itself
// there. After LoadScene the list is already empty and the removal does nothing.
void BaseSceneController::OnDestroyed() {
    LogInfo("OnDestroy name:" + gameObject().Name());
    RemoveSceneController(this);
    _OnDestroy();
}

int32_t BaseSceneController::controllerCount() { return static_cast<int32_t>(s_controllers->size()); }

// New controllers go to the end and a known one is not entered twice, so the oldest stays in
// front.
void BaseSceneController::AddSceneController(BaseSceneController* controller) {
    if (std::find(s_controllers->begin(), s_controllers->end(), controller) == s_controllers->end())
        s_controllers->push_back(controller);
    *s_first = s_controllers->front().get();
}
void BaseSceneController::RemoveSceneController(BaseSceneController* controller) {
    std::erase_if(*s_controllers, [&](const Ref<BaseSceneController>& one) { return one == controller; });
    *s_first = s_controllers->empty() ? nullptr : s_controllers->front().get();
}
void BaseSceneController::ClearSceneController() {
    s_controllers->clear();
    *s_first = nullptr;
}

// A taken name gets the first free number: with "Panel" and "Panel_1" known, the next one becomes
// "Panel_2". The object is renamed as well, because RemoveUIPanel finds the entry by the object's
// name; do not rename it afterwards. Adding the same panel twice also counts as a clash and leaves
// it under two keys.
void BaseSceneController::AddUIPanel(UIPanel* panel) {
    if (!panel) return;
    std::string name = panel->gameObject().Name(), key = name;
    for (int32_t i = 1; m_uiPaanels.Contains(key); ++i) key = name + "_" + std::to_string(i);
    panel->gameObject().SetName(key);
    m_uiPaanels[key] = panel;
}

void BaseSceneController::RemoveUIPanel(UIPanel* panel) {
    if (panel) RemoveUIPanel(panel->gameObject().Name());
}
void BaseSceneController::RemoveUIPanel(std::string_view panelName) {
    m_uiPaanels.Erase(std::string(panelName));
}

// Looks at the registered panels only. One created later may give false here until GetUIPanel has
// found it.
bool BaseSceneController::ExistUIPanel(std::string_view panelName) const {
    return m_uiPaanels.Contains(std::string(panelName));
}

UIPanel* BaseSceneController::GetUIPanel() { return GetUIPanel(Constants::PANEL_NAME_DEFALUT); }

UIPanel* BaseSceneController::GetUIPanel(std::string_view panelName) {
    if (Ref<UIPanel>* known = m_uiPaanels.Find(std::string(panelName))) return known->get();
    if (!m_uiRoot) return nullptr;
    for (UIPanel* panel : m_uiRoot->gameObject().GetComponentsBelow<UIPanel>()) {
        if (panel->gameObject().Name() != panelName) continue;
        // The lookup above failed, so the name is free and the panel keeps it.
        AddUIPanel(panel);
        return panel;
    }
    return nullptr;
}

// A given parent goes before the UI root; with neither the result is null. The new panel is not
// registered here, GetUIPanel does that when it is first asked for.
UIPanel* BaseSceneController::CreateUIPanel(std::string_view name, GameObject* parent) {
    if (!parent && m_uiRoot) parent = &m_uiRoot->gameObject();
    return parent ? Util::CreateObject<UIPanel>(parent, std::string(name)) : nullptr;
}

void BaseSceneController::Fade(float alphaStart, float alphaEnd, float time) {
    if (!m_spFade) return;
    // A fade still running would go on changing the alpha against the new one.
    m_spFade->ClearMyTween();
    m_spFade->SetAlpha(alphaStart);  // also in the frame before the tween begins
    m_spFade->Fade(alphaStart, alphaEnd, time);
}
// Starts from the present alpha, so a fade that replaces a running one does not jump.
void BaseSceneController::Fade(float alphaEnd, float time) {
    if (m_spFade) Fade(m_spFade->GetAlpha(), alphaEnd, time);
}
void BaseSceneController::SetFadeAlpha(float alpha) {
    if (m_spFade) m_spFade->SetAlpha(alpha);
}

void BaseSceneController::LoadScene(std::string nextScene, bool viewInterstitial, bool viewAdMovie) {
    // Checked before anything is cleared, so the present scene keeps its assets and its place in
    // the list.
    if (!Scenes::Exists(nextScene)) {
        LogWarning("there is no scene \"" + nextScene + "\"; the player stays here");
        ScreenWipeEffect* wipe = ScreenWipeEffect::instance();
        // The wipe may already cover the screen; since no new scene will come, it has to be taken
        // away here.
        if (wipe->m_showFlg()) wipe->StartRoutine(wipe->Hide());
        return;
    }
    SoundManager::instance().ClearCacheAudioClip();
    SoundManager::instance().ClearControllAudioSe();
    ClearChacheAll();
    // Otherwise an old controller that is still alive would stay in front of those of the next
    // scene. Until one of them joins, ViewWidth and ViewHeight give the design size.
    ClearSceneController();
    TransitionController::MoveScene(std::move(nextScene), viewInterstitial, viewAdMovie);
}

// The name is taken by value because the coroutine goes on after the caller's string may be gone.
Routine BaseSceneController::AddScene(std::string addSceneName) {
    LogInfo("AddScene Start addSceneName:" + addSceneName);
    co_await Scenes::LoadOnTop(addSceneName);
    LogInfo("AddScene End");
}

Routine BaseSceneController::RemoveScene(std::string removeSceneName) {
    LogInfo("RemoveScene Start removeSceneName:" + removeSceneName);
    co_await Scenes::Unload(removeSceneName);
    LogInfo("RemoveScene End");
}

// A null scene is logged with an empty name and still passed on to Unload.
Routine BaseSceneController::RemoveScene(Ref<Scene> removeScene) {
    LogInfo("RemoveScene Start removeScene Name:" + (removeScene ? removeScene->Name() : std::string()));
    co_await Scenes::Unload(removeScene);
    LogInfo("RemoveScene End");
}

}  // namespace game
