// Painting against the bomb: what a finger has blackened when it goes off is counted.
#pragma once
#include <memory>
#include <vector>

#include "engine/draw/Camera.h"
#include "engine/draw/Texture.h"
#include "engine/widget/UIBasicSprite.h"
#include "game/minigame/framework/BaseGameSceneController.h"
#include "game/ui/CommonLabel.h"

namespace game {

class TimeoutBomb;

class TestTarnelController : public BaseGameSceneController {
public:
    static constexpr int32_t sketchWidth = 600;  // in pixels, each a unit wide
    static constexpr int32_t sketchHeight = 1000;
    static constexpr int32_t brushSize = 70;
    static void MakeScene(GameObject& root);

    bool OnStartGame() override;  // only while it waits for a host
    int32_t CountPixel() const;

    Ref<Camera> cam;                // looks at the sheet
    bool isDebug = false;           // shows the count
    bool isBombNotExplode = false;  // the turn has no end; in development builds only

protected:
    void OnAwake() override;
    void OnFrame() override;

private:
    Routine Run();
    Routine PlayTurn();
    void Refresh();
    void Draw(Vec3 point);  // from the middle of the sheet

    Ref<TextureWidget> m_sketchPaper;
    std::shared_ptr<Texture> m_drawTexture;
    Ref<TimeoutBomb> m_timeBomb;
    Ref<CommonLabel> m_debugText;
    bool m_isWaiting = false;
    bool m_isTapEnable = false;
    bool m_isTap = false;
};

}  // namespace game
