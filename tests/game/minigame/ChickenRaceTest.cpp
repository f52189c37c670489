// What a tap is worth in the chicken race, on the phone that brakes and on one that looks on.
#include <gtest/gtest.h>

#include <cmath>

#include "engine/kernel/Scene.h"
#include "game/core/ConstantsType.h"
#include "game/minigame/games/ChickenRace/Car.h"
#include "tests/harness/GameStage.h"

using namespace game;
using chickenrace::Car;
using Grade = ConstantsType::GameResusltType;

namespace {

const MiniGame& Game() { return *FindMiniGame("ChickenRace"); }

Car* PlayersCar() {
    GameObject* object = Scenes::FindObject("UI Root/Game/Car");
    return object ? object->GetComponent<Car>() : nullptr;
}

// Plays for the first phone: brakes once the car would stop so many metres before the fence, in both runs.
struct Driver {
    Driver(GameStage& stage, float stopAt) : m_stage(stage), m_stopAt(stopAt) {
        stage.world.stepPhone = [this](Phone& phone) { Drive(phone); };
    }
    float Left(const Car& car) const { return 105.525f - car.z() * 0.01f - car.brakingDistance(); }

    float left = 0.0f;              // when the car really braked
    float stops[2] = {0.0f, 0.0f};  // where each phone shows it at rest, in centimetres

private:
    void Drive(Phone& phone) {
        const bool isPlayer = &phone == &m_stage.world.phone(0);
        Car* car = nullptr;
        phone.Do([&] { car = PlayersCar(); });
        const bool wasDriving = car && car->mode() == Car::MODE::ACCELL_3RD;
        const bool brakes = isPlayer && wasDriving && m_runs < 2 && !m_isDown && Left(*car) <= m_stopAt;
        if (isPlayer && (brakes || m_isDown))
            phone.Finger(0, brakes ? TouchPhase::BEGAN : TouchPhase::ENDED, {300.0f, 400.0f});
        if (isPlayer) m_isDown = brakes;
        phone.Step();
        if (!car) return;
        phone.Do([&] { car = PlayersCar(); });
        if (!car || car->mode() != Car::MODE::STOP) {
            if (car && brakes) left = Left(*car), ++m_runs;
            return;
        }
        stops[isPlayer ? 0 : 1] = car->z();
    }

    GameStage& m_stage;
    float m_stopAt;
    int m_runs = 0;  // the practice and the one that counts; the next turn isn't his
    bool m_isDown = false;
};

}  // namespace

TEST(ChickenRace, ATapIsWorthItsDistance) {
    struct Row {
        float stopAt;
        Grade grade;
        float nearest, farthest, most, least;  // of the grade, in metres and points
    } table[] = {
        {0.5f, Grade::CRAZY, 0.0f, 2.0f, 1200.0f, 960.0f},
        {4.0f, Grade::NICE, 2.0f, 6.99f, 799.0f, 500.0f},
        {30.0f, Grade::CHICKEN, 6.99f, 60.0f, 249.5f, 1.0f},
        {-1.0f, Grade::OVER, 0.0f, 1.0f, 0.0f, 0.0f},
    };
    for (const Row& row : table) {
        SCOPED_TRACE(row.stopAt);
        GameStage stage(Game(), 2);
        Driver driver(stage, row.stopAt);
        ASSERT_TRUE(stage.PlayToEnd());
        EXPECT_EQ(stage.Results(0), stage.Results(1));
        const UserGameData record = stage.Records(0).at(0);
        EXPECT_EQ(record.resusltType, row.grade);
        EXPECT_NEAR(driver.left, row.stopAt, 0.8f);  // two frames
        if (row.grade == Grade::OVER) {
            EXPECT_EQ(record.score, 0);
            continue;
        }
        const float value = driver.left < 0.1f ? 0.0f : driver.left;
        const float share = (row.farthest - value) / (row.farthest - row.nearest);
        EXPECT_NEAR(record.score, row.least + (row.most - row.least) * share, 1.0f);
        EXPECT_NEAR(record.scoreDetail, std::floor(value * 100.0f), 1.0f);
        EXPECT_NEAR(driver.stops[0], driver.stops[1], 3.0f);
    }
}

// They stop around the border of NICE, up to 2 m shorter with slow cars.
TEST(ChickenRace, ComputersAreNeverCrazy) {
    for (uint64_t seed : {1, 2, 3}) {
        GameStage stage(Game(), 1, {.computers = 3, .seed = seed});
        ASSERT_TRUE(stage.PlayToEnd());
        std::vector<UserGameData> records = stage.Records(0);
        for (size_t i = 1; i < records.size(); ++i) {
            EXPECT_GE(records[i].scoreDetail, 599);
            EXPECT_LE(records[i].scoreDetail, 1050);
            EXPECT_GE(records[i].score, 233);
            EXPECT_LE(records[i].score, 560);
        }
    }
}
