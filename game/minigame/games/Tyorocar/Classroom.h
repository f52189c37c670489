// The desks, the car with the hand that pulls it, and at the far end the senior who must not be woken. The
// row climbs at 30 degrees on the screen: the camera is rolled, and whatever stands upright is rolled with
// it.
#pragma once
#include "engine/base/OrderedMap.h"
#include "engine/kernel/Component.h"
#include "game/minigame/framework/toolbox/Figures.h"
#include "game/minigame/framework/toolbox/SpeechPlate.h"
#include "game/minigame/games/Tyorocar/Course.h"

namespace engine {
class SpriteRenderer;
}

namespace game::tyorocar {

inline constexpr std::string_view ATLAS = "AtlasTTyorocar";

class Classroom : public Component {
public:
    static constexpr float DESK_ANGLE = 30.0f;
    static constexpr Vec3 START_CAMERA_POS{2350, 100}, ZOOM_CAMERA_POS{2350, 40};
    static constexpr float LANE_Y = 155.88f, START_X = 2470.0f, PULL_MAX_LENGTH = 720.0f;

    ENUM(SenpaiFace, NORMAL = 0, SLEEPING = 1, ANGER = 2);

    void Build();
    void SetCourse(const Course& course);
    void Reset();

    void PlaceCar(float x, float height = 0.0f);
    void ShowHand(bool on);
    void LeaveTrace(float x);  // a pale car where the practice let go, for the run that counts
    void RemoveTrace();
    void HideCar();  // out of the picture, on the left
    Routine CarComesIn();
    void Puff(float speed);  // of its exhaust
    void ShowGoal(bool on);

    void SwitchSenpai(SenpaiFace face);
    void BurstBubble();
    Routine StirSenpai();    // he opens an eye, and sleeps on
    Routine WakeSenpai();    // thrown out of his dreams, he comes back with his bat
    void ShowAngrySenpai();  // who has come
    void BreakDesk();        // under him: the last one, and every pad
    Vec3 EndCameraPos() const;
    Vec3 SenpaiPos() const;  // of his face, when he is angry

    Routine Fall();                      // off the last desk, into the bucket
    Routine AnotherTries(float beside);  // somebody else's car passes there; until it is over the edge

    GameObject& Car() const;

private:
    void OnFrame() override;  // he blinks
    void Puff(float speed, Vec3 from);
    void Hit(Vec3 place);
    void Dunk();
    Vec3 LandingPos() const;

    // Each stands on the pivot that the sheet gives it.
    SpriteRenderer* AddUpright(GameObject& parent, std::string name, std::string_view picture, Order order,
                               Vec3 pos = {});

    Course m_course;
    Ref<SpriteRenderer> m_car, pullPlayerObj, goalLine, startLine, bucketObj, snot_bubble, m_hit, m_splash,
        m_dunkedCar, m_blackboard, m_otherCar, m_trace, m_eye;
    std::vector<Ref<SpriteRenderer>> coursePartsObj, deskPadObj, m_litter;
    OrderedMap<SenpaiFace, Ref<SpriteRenderer>> senpaiObj;
    std::vector<Ref<SpriteRenderer>> m_puffs;
    size_t m_nextPuff = 0;
    float m_blinkTime = 0.0f;  // until his eyes close or open
    bool m_hasEyesClosed = false;
};

}  // namespace game::tyorocar
