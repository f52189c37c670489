// What is left of small trials: beats in the music, the result dialog, a tint of the whole picture, and a
// hundred moving sprites in a picture of their own.
#pragma once
#include <memory>

#include "engine/draw/Camera.h"
#include "game/backstage/ui/UIRenderTexture.h"
#include "game/effect/BaseOnRenderImage.h"
#include "game/effect/BlurScreen.h"
#include "game/minigame/framework/BaseGameSceneController.h"
#include "game/ui/CommonLabel.h"

namespace game {

// Shows the music's time and counts its beats.
class TestPembaController : public BaseGameSceneController {
public:
    static void MakeScene(GameObject& root);
    bool OnStartGame() override { return true; }

    Ref<Camera> m_cam;  // gets the effects
    Ref<CommonLabel> m_label;
    bool m_flgBgmAnimation = false;
    int32_t m_indexBgmAnimation = 0;

protected:
    void OnStarted() override;
    void OnFrame() override;
};

class TestWobon : public Component {
public:
    static void MakeScene(GameObject& root);

protected:
    void OnStarted() override { StartRoutine(Result()); }

private:
    Routine Result();
};

class TestOnRenderImage : public BaseOnRenderImage {
public:
    static void MakeScene(GameObject& root);
    Color m_color{1.0f, 0.92156863f, 0.015686275f};

protected:
    std::string_view ShaderName() const override { return "Zuzubell/Test"; }
    void SetShaderParam() override;
};

class UI_DrawTest : public Component {
public:
    static void MakeScene(GameObject& root);

    bool UseRenderTexture = false;  // the picture stands still
    bool action = true;             // the first sprite shakes
    bool moveCamera = false;        // on a circle
    bool movePanel = false;

protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    Ref<GameObject> tmpObj, obj_Camera, obj_Panel;
    Ref<UIRenderTexture> renderTexture;
    Ref<BlurScreen> blurScreen;
    float rotate = 0.0f;
};

}  // namespace game
