// The toll gate: hold to brake, and pass the gate as little below the speed on the sticker as you dare. It
// drives one run after the other and tells nobody how they went, but a label for developers.
#pragma once
#include <string>
#include <vector>

#include "game/devtest/EtcCar/Driving.h"
#include "game/minigame/framework/BaseGameSceneController.h"
#include "game/minigame/framework/toolbox/Pictures.h"

namespace engine {
class Camera;
}

namespace game {

class EtcCarController : public BaseGameSceneController {
public:
    enum class State {
        INIT,
        WAIT,
        START_SET_ANIME,
        START_GAME_SYNC_WAIT,
        START_GAME,
        VIEW_RESULT,
        WAIT_READY_NEXT
    };
    static void MakeScene(GameObject& root);  // with somebody at the wheel

    bool OnStartGame() override;
    State GetState() const { return m_state; }
    void ShowDebug();  // target, speed and grade after each run

    etccar::Driving driving;
    ConstantsType::GameResusltType resultType = ConstantsType::GameResusltType::NONE;
    bool isCat = true;  // it comes up just when the speed matters
    float debugTimeScale = 1.0f;

protected:
    void OnAwake() override;
    void OnFrame() override;
    void _OnDestroy() override;

private:
    // Ones, tens, hundreds.
    struct Digits {
        std::string picture;
        Ref<CommonSprite> places[3];
        void Show(int32_t number);
    };

    void BuildRoad(GameObject& panelDefault);
    void BuildGate();
    void BuildCar(GameObject& panelDefault);
    void BuildPedal();
    Camera* AddRoadCamera(std::string name, float depth, int32_t layer);
    Digits AddDigits(Pictures& pictures, GameObject& parent, std::string name, std::string picture, Vec3 ones,
                     float step);

    void ChangeState(State nextState);
    Routine BeforeAnime();
    Routine StartGame();
    Routine ViewResult();
    Routine Refresh();
    Routine PedalDisplay(bool isDisplay);
    void CatDisplay(bool isDisplay);
    void MoveField(float speed);
    void PedalPush(bool isPush);
    float GateDistance() const;

    State m_state = State::INIT;
    Ref<GameObject> panel3D, panelField, panelFieldObject, panelCar, panelPedal;
    Ref<Camera> camCar;
    Ref<CommonSprite> pedal, pedal_window;
    Ref<GameObject> cat;
    Ref<CommonLabel> debugText;
    Digits speedNum, stickerNum;
    float groundSize = 0.0f;     // of one tile
    float fieldMoveDist = 0.0f;  // since the ground last jumped back by one
    int32_t targetSpeed = -1;
    bool isTapEnable = false;
};

}  // namespace game
