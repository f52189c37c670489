// The spy drop. A spy is let down a shaft on a rope, faster than he likes; one tap stops it. What he does
// then depends on how far the floor is.
#pragma once
#include <optional>

#include "game/minigame/framework/OwnTurns.h"
#include "game/minigame/games/VuzOder/Room.h"
#include "game/minigame/games/VuzOder/Rules.h"
#include "game/minigame/games/VuzOder/Shaft.h"

namespace game {
class TalkBalloon;
}

namespace game::vuzoder {

class VuzOderController : public OwnTurns<GamePlayData> {
public:
    // Of messages. READY is unused.
    ENUM(SendKey, READY = 0, READY_GAME = 1, STOP_SPY = 2);
    static constexpr float TAP_ENABLE_HEIGHT = 2100.0f;
    static constexpr Vec3 GUARD_POS{-120, 90};  // from the middle of the view, over the spy's hat

    VuzOderController();
    // Of somebody who taps as soon as the spy is so low.
    static std::optional<Vec2> Finger(float height);

protected:
    void Init() override;
    void SetShareData() override;
    void GetShareData() override;
    void ResetParam() override;
    void ResetForProduction() override {}

    Routine ReconnectingViewCutin() override;
    Routine ReconnectingPlayProduction() override;
    Routine ReconnectingViewResult() override;

private:
    void BuildUI();

    // --- A turn ---

    Routine SetStateStartSetAnime() override;
    Routine ExplainMission();
    Routine StartGame() override;
    Routine DropSpy3D();
    void TickRing(int32_t ring);
    Routine ResultWaitDialog();
    Routine ShowStop();  // from the shaft into the room
    Routine DropMiss();
    Routine ViewResult() override;
    Verdict VerdictOf(const GamePlayData& play) const override;

    // --- The scenes of the grades ---

    Routine StartVuzOderPerfectCoolAnime();
    Routine StartVuzOderCoolAnime();
    Routine StartVuzOderGoodAnime();
    Routine StartVuzOderGoodAnimeAfter();
    Routine StartVuzOderZuzubellAnime();
    Routine StartVuzOderOverAnime();
    Routine FlashGlasses();
    Routine SceneOf(Result result);
    void ShowLastPicture(Result result);

    int32_t Substitute() const;
    std::optional<int32_t> ForcedRecord() const;  // only developers
    int32_t EndRecord() const { return ActivePlayerPlayData().m_endRecord; }
    float EndDist() const { return ConvertResult3Dto2D(static_cast<float>(EndRecord())); }
    void ShowRoom(bool on);
    void MoveCamera(Vec3 pos);
    Routine LookAtNose(bool isNear);  // and at the keys below it
    // This phone came back when the spy had stopped already.
    bool IsBackAtStop() const {
        return isSelfReconnected && m_reconnectingPoint == ReConnectingPoint::PLAY_PRODUCTION;
    }

    Ref<Camera> cam;
    Ref<Shaft> m_shaft;
    Ref<Room> m_room;
    Ref<CommonSprite> fadePanel, fukidashi3d;
    Ref<TalkBalloon> m_mission;
    RoutineHandle m_afterScene;  // of what goes on behind the result panel
    int32_t dropDistPerSecond = 0;
    bool isOperable = false;  // a tap stops the spy
};

}  // namespace game::vuzoder
