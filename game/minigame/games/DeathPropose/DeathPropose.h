// Prove your love: jump before a truck, so late that its driver only just stops. Too early, and she is not
// impressed; too late, and neither is the truck.
#pragma once
#include <array>
#include <vector>

#include "game/minigame/games/DeathPropose/Rules.h"
#include "game/minigame/legacy/Draw.h"
#include "game/minigame/legacy/SpeechBalloons.h"
#include "game/minigame/legacy/Stage.h"
#include "game/minigame/legacy/Videz1Controller.h"

namespace game {
class BroadcastingAccidentViewer;
}

namespace game::deathpropose {

class DeathPropose : public Videz1Controller {
public:
    static std::optional<Vec2> Finger();  // plays it well

protected:
    int32_t selectGame() const override { return 7; }
    SoundManager::BgmType bgm() const override { return SoundManager::BgmType::KABEDON; }
    void Init() override;
    std::vector<FirstData> getFirstData(int32_t players) const override;

    void Build() override;
    Routine Odem() override;
    void OdemEnd() override;
    void TurnGame() override;
    void Run() override;
    void Idle() override;

    // A play is the step at which he jumps; below 0 he doesn't.
    Score createScore() override;
    Values ValuesFor(GameResusltType grade) const override;
    Values Kept(Values received) const override;

private:
    enum class Drive {
        STANDS,
        TO_START,  // on to where the play begins
        ON,
        LEAVES,    // faster and faster
        SEES_HIM,  // the step at which he jumps
        BRAKES,
        HAS_HIT
    };

    int32_t Speed() const { return dataMinig(SLOWEST, FASTEST); }
    void BuildScenery();
    void PlaceCamera(float x, float y = 0.0f);
    void PlaceTruck();
    void DriveTruck();
    void Skid();  // two black stripes stay, as long as it takes to stop; the next player sees them, too
    void DrawSkid(Vec2 fromTo, float alpha);
    void BrakeTruck(int32_t by = BRAKE);
    void StopShaking();
    void ShowCaution();
    void ShowCaption(bool isOn);
    void Act(GameObject& figure, std::string_view clip);
    void WearFace(GameObject& figure, std::string_view head);  // his own, under the man's hair
    void Say(std::string text, Vec2 at, float scale, int32_t steps, int32_t size, bool isFlipped);
    Routine SayAs(Ref<GameObject> speaker, std::string text, Vec2 at, float scale, int32_t steps,
                  std::string clip = "talk");
    Routine PopUp(std::string icon, Vec2 at, float size, int32_t steps);

    Routine Story();
    Routine SheHoldsHim();  // an answer to who would jump before there is a truck
    Routine HeJumps();
    Routine TruckStops();
    Routine Steam();
    Routine HeFlies();
    Routine HitsTheLens();
    Routine Drop(std::string picture, Vec2 at, float after, float turn);
    Routine Words();
    Routine HeStays();
    Routine SheComes();
    Routine SheKicks();
    Routine CrazyScene();

    Ref<GameObject> m_truck, m_roof, m_man, m_woman, m_caution, m_caption, m_mark, m_clouds, m_hills;
    std::array<Ref<SpriteRenderer>, 2> m_lights, m_smoke;
    Ref<BroadcastingAccidentViewer> m_accident;
    SpeechBalloons m_fuki;
    Score m_score;
    Truck m_drive;
    std::vector<Vec2> m_skids;  // of the last time that it braked, piece by piece
    float m_skid = 0.0f;        // how far down the road they go; 0: it doesn't brake
    Drive m_driving = Drive::STANDS;
    int32_t m_step = 0, m_time = 0;
    RoutineHandle m_hold;
    bool m_isWaiting = false;  // for the truck, after all has been told
    bool m_isComing = false;
};

}  // namespace game::deathpropose
