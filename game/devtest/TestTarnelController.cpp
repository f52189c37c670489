/*
 * Runs an endless row of painting turns. OnFrame starts Run once and, while a turn allows it,
 * paints under the finger into a texture; PlayTurn opens and shuts that with m_isTapEnable, keeps
 * time by the bomb, fades the sheet and counts the ink. With more than one controller Run first
 * waits for OnStartGame to release it.
 */
#include "game/devtest/TestTarnelController.h"

#include <algorithm>

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/kernel/Touch.h"
#include "engine/widget/UIPanel.h"
#include "game/devtest/ToyShapes.h"
#include "game/minigame/framework/effects/TimeoutBomb.h"
#include "game/scene/SceneObjects.h"

namespace game {
namespace {

constexpr Rgba INK{0, 0, 0};
constexpr int32_t SECONDS = 9;
constexpr float FADE_SECONDS = 1.0f, RESULT_SECONDS = 3.0f;
constexpr Order UI_ORDER = 1000;

}  // namespace

void TestTarnelController::MakeScene(GameObject& root) {
    Camera* camera = MakeUIRoot(root)->Find("Camera")->GetComponent<Camera>();
    auto* controller = root.AddComponent<TestTarnelController>();
    controller->cam = camera;
    controller->isDebug = true;
}

void TestTarnelController::OnAwake() {
    BaseGameSceneController::OnAwake();
    GameObject& sheet = CreateUIPanel("PanelBack")->gameObject();
    toys::Plate(sheet, "SketchPaper", {}, sketchWidth, sketchHeight, Color());
    m_drawTexture = Texture::Create(sketchWidth, sketchHeight);
    m_sketchPaper = Util::CreateObject<TextureWidget>(&sheet, "Draw");
    m_sketchPaper->SetTexture(m_drawTexture);
    m_sketchPaper->SetSize(sketchWidth, sketchHeight);
    m_sketchPaper->SetDepth(1);

    UIPanel* ui = CreateUIPanel("PanelUI");
    ui->SetSortingOrder(UI_ORDER);
    m_timeBomb = TimeoutBomb::CreateObject(&ui->gameObject());
    m_timeBomb->Init();
    m_timeBomb->SetDepth(UI_ORDER);
    m_timeBomb->SetBombPos(TimeoutBomb::BombPos::TOP_RIGHT);
    m_timeBomb->SetBombDirection(TimeoutBomb::BombDir::LEFT);
}

void TestTarnelController::OnFrame() {
    // MakeScene sets isDebug only after adding the component, so the label is made here, on the
    // first frame that finds the flag on, and not in OnAwake.
    if (!m_debugText && isDebug) {
        m_debugText = CommonLabel::Create(
            GetUIPanel("PanelUI")->gameObject(),
            CommonLabel::Look{28, 600, 600}.Outlined(WHITE, 2).Spaced(8).Pinned(Pivot::TOP_RIGHT));
        m_debugText->transform().SetLocalPosition(top() +
                                                  Vec3{static_cast<float>(width()) * 0.5f - 15.0f, -80.0f});
    }
    if (!m_flgReady) {
        m_flgReady = true;
        StartRoutine(Run());
    }
    if (!m_isTapEnable) return;
    // A stroke begins only with a touch that goes down while painting is allowed; a finger held
    // over from the last turn has to lift first. The lift is checked after drawing, so its last
    // point is painted too.
    if (Touches::WentDown()) m_isTap = true;
    if (m_isTap)
        Draw(m_sketchPaper->transform().ToLocal(
            cam->ScreenToWorld({Touches::Position().x, Touches::Position().y})));
    if (Touches::WentUp()) m_isTap = false;
}

bool TestTarnelController::OnStartGame() {
    // Run sets the flag, so a call succeeds once at most; alone, or before Run has started, it
    // returns false.
    if (!m_isWaiting) return false;
    m_isWaiting = false;
    return true;
}

// --- Turns ---

Routine TestTarnelController::Run() {
    m_isWaiting = controllerCount() > 1;
    co_await Until([this] { return !m_isWaiting; });
    while (true) co_await PlayTurn();
}

Routine TestTarnelController::PlayTurn() {
    Refresh();
    co_await NextFrame();
    m_isTapEnable = true;
    if (DEVELOPMENT && isBombNotExplode) co_await Until([this] { return !isBombNotExplode; });
    m_timeBomb->SetCount(SECONDS);
    m_timeBomb->StartAnimation(0.0f);
    co_await Until([this] { return m_timeBomb->timeoutFlg; });
    m_isTapEnable = false;
    m_timeBomb->startExpFlg = true;
    co_await Until([this] { return m_timeBomb->isFinished; });
    for (float time = 0.0f; time < FADE_SECONDS; time += 1.0f / 60.0f) {
        // Fades the widget, not the texture: the pixels stay whole for the count below.
        m_sketchPaper->SetAlpha(1.0f - time / FADE_SECONDS);
        co_await NextFrame();
    }
    m_sketchPaper->SetAlpha(0.0f);
    if (m_debugText) m_debugText->SetParam(CommonLabel::ParamType::TEXT, "ドット数:" + ToText(CountPixel()));
    co_await Seconds(RESULT_SECONDS);
}

void TestTarnelController::Refresh() {
    m_isTapEnable = m_isTap = false;
    std::fill_n(m_drawTexture->EditPixels(), sketchWidth * sketchHeight * 4, uint8_t{0});
    m_sketchPaper->SetAlpha(1.0f);
    if (m_debugText) m_debugText->SetParam(CommonLabel::ParamType::TEXT, "");
}

// --- Painting ---

void TestTarnelController::Draw(Vec3 point) {
    constexpr int32_t RADIUS = brushSize / 2;
    // Moves the origin from the middle of the sheet to the texture's corner: point (0, 0) becomes
    // pixel (300, 500). This holds because the widget and the texture have the same size.
    const int32_t x = ToInt(point.x) + sketchWidth / 2, y = ToInt(point.y) + sketchHeight / 2;
    // Gives a disc of radius 35: offset (21, 28) has 441 + 784 = 1225, which is not below 1225,
    // and stays out.
    for (int32_t j = -RADIUS; j < RADIUS; ++j)
        for (int32_t i = -RADIUS; i < RADIUS; ++i)
            if (i * i + j * j < RADIUS * RADIUS) m_drawTexture->SetPixel(x + i, y + j, INK);
}

int32_t TestTarnelController::CountPixel() const {
    const std::vector<uint8_t>& pixels = m_drawTexture->Pixels();
    int32_t count = 0;
    // Byte 3 of each four is alpha. Strokes that cross count once, since the texture is counted
    // and not the painting.
    for (size_t i = 3; i < pixels.size(); i += 4) count += pixels[i] == 255;  // clear, or black
    return count;
}

}  // namespace game
