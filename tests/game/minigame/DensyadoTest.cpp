// What a tap is worth in the train stop, on the phone that brakes and on one that looks on.
#include <gtest/gtest.h>

#include <cmath>

#include "engine/kernel/Scene.h"
#include "game/core/ConstantsType.h"
#include "game/minigame/games/Densyado/Densyado.h"
#include "tests/harness/GameStage.h"

using namespace game;
using densyado::RavazuDu;
using densyado::Train;
using Grade = ConstantsType::GameResusltType;

namespace {

const MiniGame& Game() { return *FindMiniGame("Densyado"); }

Train* PlayersTrain() {
    GameObject* object = Scenes::FindObject("Train");
    return object ? object->GetComponent<Train>() : nullptr;
}

// Plays for the first phone: brakes once the train would stop so far before the mark, in both runs.
struct Driver {
    Driver(GameStage& stage, float stopAt) : m_stage(stage), m_stopAt(stopAt) {
        stage.world.stepPhone = [this](Phone& phone) { Drive(phone); };
    }

    float left = 0.0f;              // when the train really braked
    float stops[2] = {0.0f, 0.0f};  // where each phone shows it at rest

private:
    static constexpr float FARTHEST = 28.0f;

    void Drive(Phone& phone) {
        const bool isPlayer = &phone == &m_stage.world.phone(0);
        Train* train = nullptr;
        phone.Do([&] { train = PlayersTrain(); });
        const float place = train ? train->pos.z : 100.0f;
        // All trains brake as long as their speed says.
        const float speed = (m_last - place) * 60.0f;
        const float braking = speed / (RavazuDu::_maxSpeed_kph / 3.6f) * RavazuDu::_brakingDistance_Max;
        if (isPlayer && place > FARTHEST) m_hasBraked = false;
        const bool runs = isPlayer && m_runs < 2 && !m_hasBraked && speed > 6.0f && speed < 8.0f;
        const bool brakes = runs && place - braking <= m_stopAt;
        if (isPlayer) {
            m_last = place;
            if (brakes || m_isDown)
                phone.Finger(0, brakes ? TouchPhase::BEGAN : TouchPhase::ENDED, {300.0f, 400.0f});
            m_isDown = brakes;
            if (brakes) left = place - braking, m_hasBraked = true, ++m_runs;
        }
        phone.Step();
        if (m_runs == 2 && place < FARTHEST && place == m_lastOf[isPlayer ? 0 : 1])
            stops[isPlayer ? 0 : 1] = place;
        m_lastOf[isPlayer ? 0 : 1] = place;
    }

    GameStage& m_stage;
    float m_stopAt;
    float m_last = 0.0f, m_lastOf[2] = {0.0f, 0.0f};
    int m_runs = 0;  // the practice and the one that counts; the next turn isn't his
    bool m_hasBraked = false, m_isDown = false;
};

}  // namespace

TEST(Densyado, ATapIsWorthItsDistance) {
    struct Row {
        float stopAt;
        Grade grade;
        float nearest, farthest, most, least;  // of the grade, in units and points
    } table[] = {
        {0.3f, Grade::CRAZY, 0.0f, 0.4f, 1200.0f, 960.0f},
        {1.0f, Grade::NICE, 0.4f, 1.6f, 799.0f, 500.0f},
        {6.0f, Grade::CHICKEN, 1.6f, 30.0f, 249.5f, 1.0f},
        {-0.5f, Grade::OVER, 0.0f, 1.0f, 0.0f, 0.0f},
    };
    for (const Row& row : table) {
        SCOPED_TRACE(row.stopAt);
        GameStage stage(Game(), 2);
        Driver driver(stage, row.stopAt);
        ASSERT_TRUE(stage.PlayToEnd());
        EXPECT_EQ(stage.Results(0), stage.Results(1));
        const UserGameData record = stage.Records(0).at(0);
        EXPECT_EQ(record.resusltType, row.grade);
        EXPECT_NEAR(driver.left, row.stopAt, 0.14f);  // a frame
        if (row.grade == Grade::OVER) {
            EXPECT_EQ(record.score, 0);
            continue;
        }
        const float share = (row.farthest - driver.left) / (row.farthest - row.nearest);
        EXPECT_NEAR(record.score, row.least + (row.most - row.least) * share, 2.0f);
        EXPECT_NEAR(record.scoreDetail, std::floor(driver.left * RavazuDu::PLAYDATA_TO_RECORD_VALUE), 1.0f);
        EXPECT_NEAR(driver.stops[0], driver.stops[1], 0.01f);
    }
}

// They stop around the border of NICE.
TEST(Densyado, ComputersAreNeverCrazy) {
    for (uint64_t seed : {1, 2, 3}) {
        GameStage stage(Game(), 1, {.computers = 3, .seed = seed});
        ASSERT_TRUE(stage.PlayToEnd());
        std::vector<UserGameData> records = stage.Records(0);
        for (size_t i = 1; i < records.size(); ++i) {
            EXPECT_GE(records[i].scoreDetail, 63);  // 1.42 units
            EXPECT_LE(records[i].scoreDetail, 94);
        }
    }
}
