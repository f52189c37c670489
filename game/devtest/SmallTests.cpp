/*
 * Builds four small trial scenes and runs them. Each static MakeScene makes the objects and adds
 * its component; what the component doesn't get set directly it finds by the names given there, so
 * a renamed object must be renamed in both places. The beat counter and the sprite picture work
 * frame by frame, the dialog trial is one routine run from start to end, and the tint only hands
 * its colour to the material.
 */
#include "game/devtest/SmallTests.h"

#include <cmath>

#include "engine/base/Text.h"
#include "engine/draw/Material.h"
#include "engine/widget/UIPanel.h"
#include "engine/widget/UIRoot.h"
#include "game/backstage/effect/PixelOnRenderImage.h"
#include "game/backstage/effect/Tex4BlendOnRenderImage.h"
#include "game/core/Chance.h"
#include "game/core/Constants.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/UtilZuzubell.h"
#include "game/devtest/ToyShapes.h"
#include "game/effect/RadialBluarOnRenderImage.h"
#include "game/effect/ReverseRGBOnRenderImage.h"
#include "game/minigame/framework/ResultDialog.h"
#include "game/scene/CommonSceneBg2.h"
#include "game/scene/SceneObjects.h"
#include "game/sound/SoundManager.h"
#include "game/ui/UISpriteReserver.h"

namespace game {

// --- Beats ---

void TestPembaController::MakeScene(GameObject& root) {
    GameObject* ui = MakeUIRoot(root);
    auto* controller = root.AddComponent<TestPembaController>();
    controller->m_cam = ui->Find("Camera")->GetComponent<Camera>();
    auto* panel = Util::CreateObject<UIPanel>(ui, "PanelLabel");
    panel->SetSortingOrder(100);
    controller->m_label = CommonLabel::CreateObject(&panel->gameObject());
    controller->m_label->SetParam({{CommonLabel::ParamType::WIDTH, 700},
                                   {CommonLabel::ParamType::SIZE, 48},
                                   {CommonLabel::ParamType::HEIGHT, 140},
                                   {CommonLabel::ParamType::COLOR, Color()}});
    // OnFrame does nothing until this is set, by which time the label it writes to exists.
    controller->m_flgBgmAnimation = true;
}

void TestPembaController::OnStarted() {
    GameObject& eye = m_cam->gameObject();
    // The effects sit on the camera but start switched off, so the picture is plain until one is
    // enabled.
    eye.AddComponent<RadialBluarOnRenderImage>()->SetEnabled(false);
    eye.AddComponent<ReverseRGBOnRenderImage>()->SetEnabled(false);
    eye.AddComponent<PixelOnRenderImage>()->SetEnabled(false);
    eye.AddComponent<Tex4BlendOnRenderImage>()->SetEnabled(false);
    auto* background = Util::CreateObject<CommonSceneBg2>(&GetUIPanel()->gameObject(), "Bg");
    background->Init({0.0f, -300.0f});
    background->SetDepth(0);
    SoundManager::instance().PlayBgm(SoundManager::BgmType::MENU, 0.3f);
}

void TestPembaController::OnFrame() {
    const SoundManager& sound = SoundManager::instance();
    if (!m_flgBgmAnimation || !sound.isBgmPlaying()) return;
    constexpr auto& BEATS = Constants::SOUND_BGM_AMINATION_TIMING_MENU_2;
    constexpr auto LAST = static_cast<int32_t>(BEATS.size()) - 1;
    const float time = sound.GetTimeRateBgm(false);
    const auto index = static_cast<size_t>(m_indexBgmAnimation);
    // Reading index - 1 is only allowed because the first test has already put the index at the
    // last entry; at index 0 it would wrap round. A time below the entry before the last sends the
    // count back to 0 without the last beat being reached. With beats at 0.2, 0.5 and 0.9, index 2
    // goes back to 0 at time 0.1 as well as at 0.95.
    const bool isOver = m_indexBgmAnimation == LAST && time < BEATS[index - 1];  // the music starts again
    if (time >= BEATS[index] || isOver)
        m_indexBgmAnimation = m_indexBgmAnimation == LAST ? 0 : m_indexBgmAnimation + 1;
    m_label->SetParam(CommonLabel::ParamType::TEXT, "Time:" + ToText(time));
}

// --- The result dialog ---

void TestWobon::MakeScene(GameObject& root) {
    GameObject* ui = MakeUIRoot(root);
    Util::CreateObject<ResultDialog>(ui, "ResultDialog", false);
    GameObject* figure = Util::CreateGameObject(ui->Find("PanelDefault"), "Vezu");
    toys::Plate(*figure, "Body", {0.0f, -400.0f}, 160, 200, Color{1.0f, 0.8f, 0.2f});
    auto* reserver = figure->AddComponent<UISpriteReserver>();
    // Result looks for the same word in reserveName() before it reverts the figure, so the two
    // strings must agree.
    reserver->_name = "dawn";
    reserver->Reserve();
    Util::SetLayer(ui->Find("PanelDefault"), ui->Layer());
    root.AddComponent<TestWobon>();
}

Routine TestWobon::Result() {
    Ref<ResultDialog> dialog = gameObject().Find("UI Root/ResultDialog")->GetComponent<ResultDialog>();
    dialog->Init(ResultDialog::RecordUnit::CM);
    dialog->SetDepth(100);
    dialog->ChangeRecordUnit(ResultDialog::RecordUnit::M);
    dialog->SetRecord(ResultDialog::Type::CRAZY, 200, 10);
    dialog->StartShowAnime();
    // Waits here until the dialog reports its end; the figure is put back only then, and the
    // dialog stays three seconds more before it hides.
    co_await dialog->waitForResultFinish;
    GameObject* figure = gameObject().Find("UI Root/PanelDefault/Vezu");
    for (UISpriteReserver* reserver : figure->GetComponentsBelow<UISpriteReserver>())
        if (reserver->gameObject().IsActive() && reserver->reserveName() == "dawn") reserver->Revert();
    co_await Seconds(3.0f);
    dialog->Hide(0.3f);
}

// --- A tint ---

void TestOnRenderImage::MakeScene(GameObject& root) {
    GameObject* ui = MakeUIRoot(root);
    toys::Plate(*ui->Find("PanelDefault"), "Plate", {}, 400, 400, Color());
    ui->Find("Camera")->AddComponent<TestOnRenderImage>();
}

void TestOnRenderImage::SetShaderParam() { _material->SetColor(m_color); }

// --- Pictures of pictures ---

void UI_DrawTest::MakeScene(GameObject& root) {
    GameObject* ui = MakeUIRoot(root);
    GameObject* panel = &Util::CreateObject<UIPanel>(ui, "Panel")->gameObject();
    auto* screen = Util::CreateObject<UIRenderTexture>(panel, "TestScreen");
    toys::Plate(screen->gameObject(), "Sprite", {}, 60, 60, Color{1.0f, 0.8f, 0.2f, 0.8f});
    Util::SetLayer(panel, ui->Layer());
    screen->Reset();
    screen->autoHide = false;
    auto* blur = root.AddComponent<BlurScreen>();
    blur->captureCamera = UtilZuzubell::CreateCamera(
        ui, -1.0f, "CaptureCamera", UtilZuzubell::CreateCameraMask(ConstantsLayerName::L_UI_ID));
    root.AddComponent<UI_DrawTest>();
}

void UI_DrawTest::OnStarted() {
    obj_Camera = gameObject().Find("UI Root/Camera");
    obj_Panel = gameObject().Find("UI Root/Panel");
    GameObject* screen = obj_Panel->Find("TestScreen");
    // Taken before the cloning, so it is surely the original and not one of its copies.
    tmpObj = screen->Find("Sprite");
    renderTexture = screen->GetComponent<UIRenderTexture>();
    renderTexture->SetRenderTexture();
    blurScreen = GetComponent<BlurScreen>();
    const UIRoot* root = gameObject().Find("UI Root")->GetComponent<UIRoot>();
    blurScreen->Init(root->ActiveWidth(), root->ActiveHeight());
    Random& dice = Chance();
    // Scatters 100 copies over a square of 1000 units; with the original that makes 101 sprites.
    for (int32_t i = 0; i < 100; ++i)
        tmpObj->Clone(screen)->transform().SetLocalPosition(
            {dice.Float(-500.0f, 500.0f), dice.Float(-500.0f, 500.0f)});
    // Done after the cloning: the copies keep depth 0 and the original lies above them.
    tmpObj->GetComponent<CommonSprite>()->SetDepth(1);
}

void UI_DrawTest::OnFrame() {
    renderTexture->Renew(!UseRenderTexture);
    if (action) {
        Random& dice = Chance();
        const Vec3 angles = tmpObj->transform().LocalAngles();
        tmpObj->transform().SetLocalPosition(angles + Vec3{dice.Float(-2.5f, 2.5f), dice.Float(-2.5f, 2.5f)});
    }
    // Degrees to radians for a circle of radius 50: rotate 90 gives about (0, 50). The angle grows
    // by one each frame, even with both moves switched off, and fmod brings 360 back to 0, so a
    // round takes 360 frames.
    const float angle = rotate * 3.14159265f / 180.0f;
    const Vec3 point{std::cos(angle) * 50.0f, std::sin(angle) * 50.0f};
    rotate = std::fmod(rotate + 1.0f, 360.0f);
    if (moveCamera) obj_Camera->transform().SetLocalPosition(point);
    if (movePanel) obj_Panel->transform().SetLocalPosition(point);
    // Follows the main camera after its move and before Exec, so the blur is taken from this
    // frame's viewpoint and not from the last one's.
    blurScreen->captureCamera->transform().SetLocalPosition(obj_Camera->transform().LocalPosition());
    blurScreen->Exec();
}

}  // namespace game
