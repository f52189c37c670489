/*
 * Plays whole games on simulated phones and checks the records that come out. For a tap, Driver
 * hangs on the world's step callback: it looks at the game before and after a phone's step, puts
 * the finger down once the remainder is small enough, and keeps what both phones showed.
 * ExpectTapIsWorth plays one such game per row and compares Driver's notes with the record.
 * ExpectComputersStopAt needs no Driver and just reads the records of the computers.
 */
#include "tests/game/minigame/TapAndStop.h"

#include <cmath>
#include <cstdlib>

#include "engine/kernel/Scene.h"
#include "engine/widget/TextWidget.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/framework/MiniGameBaseTemplete.h"
#include "tests/harness/GameStage.h"

using namespace engine;
using namespace game;
using Grade = ConstantsType::GameResusltType;

namespace {

// Plays for the first phone: taps once in the practice and once in the run that counts.
struct Driver {
    Driver(GameStage& stage, const TapAndStop& facts, float stopAt)
        : m_stage(stage), m_facts(facts), m_stopAt(stopAt) {
        // The callback holds this very Driver, so it must neither move nor end while the stage
        // still steps.
        stage.world.stepPhone = [this](Phone& phone) { Drive(phone); };
    }

    float left = 0.0f;              // when he tapped
    float stops[2] = {0.0f, 0.0f};  // where each phone shows it at rest
    int32_t gaps[2] = {-1, -1};     // the last that each has written

private:
    // Without a game controller, its share data or a first play, the defaults come back: runs is
    // false and gap is -1, so Drive neither taps nor notes anything.
    TapAndStop::Seen See(Phone& phone) const {
        TapAndStop::Seen seen;
        phone.Do([&] {
            auto* game = BaseSceneController::GetSceneController<MiniGameBaseTemplete>();
            if (game && game->m_initShareDataList && game->isFirstPlay()) seen = m_facts.see(*game);
        });
        return seen;
    }
    void Drive(Phone& phone) {
        const int index = &phone == &m_stage.world.phone(0) ? 0 : 1;
        const TapAndStop::Seen before = See(phone);
        if (index == 0) {
            // With a stopAt of 0.5 the tap comes in the first step that finds 0.5 or less, so up
            // to one frame's way below it. That is why the remainder is compared within
            // facts.frame.
            const bool taps = !m_isDown && m_mayTap && before.runs && before.left <= m_stopAt;
            if (taps || m_isDown)
                phone.Finger(0, taps ? TouchPhase::BEGAN : TouchPhase::ENDED, {300.0f, 400.0f});
            m_isDown = taps;
            // A tap disarms the finger until the game has been seen not running, which arms it for
            // the next run.
            m_mayTap = !taps && (m_mayTap || !before.runs);
        }
        phone.Step();
        const TapAndStop::Seen after = See(phone);
        // The run that counts comes after the practice and overwrites its value.
        if (index == 0 && m_isDown) left = m_facts.movesOn ? after.left : before.left;
        // Equal places before and after a step mean rest; 0 is what Seen holds when nothing was
        // read.
        if (after.place == before.place && after.place != 0.0f) stops[index] = after.place;
        if (after.gap >= 0) gaps[index] = after.gap;
    }

    GameStage& m_stage;
    const TapAndStop& m_facts;
    float m_stopAt;
    bool m_isDown = false, m_mayTap = true;  // once a run
};

// Straight line from the most points at `nearest` to the least at `farthest`: CRAZY from 0 to 2
// with 0.5 left gives 960 + 240 * 1.5 / 2 = 1140. The two ends must differ, or this divides by
// zero.
float PointsOf(const TapRow& row, float left) {
    struct {
        float most, least;
    } points = row.grade == Grade::CRAZY  ? decltype(points){1200.0f, 960.0f}
               : row.grade == Grade::NICE ? decltype(points){799.0f, 500.0f}
                                          : decltype(points){249.5f, 1.0f};
    return points.least + (points.most - points.least) * (row.farthest - left) / (row.farthest - row.nearest);
}

}  // namespace

void ExpectTapIsWorth(const TapAndStop& facts, const std::vector<TapRow>& rows) {
    for (const TapRow& row : rows) {
        SCOPED_TRACE(row.stopAt);
        GameStage stage(*FindMiniGame(facts.game), 2);
        Driver driver(stage, facts, row.stopAt);
        ASSERT_TRUE(stage.PlayToEnd());
        EXPECT_EQ(stage.Results(0), stage.Results(1));
        const UserGameData record = stage.Records(0).at(0);
        EXPECT_EQ(record.resusltType, row.grade);
        EXPECT_NEAR(driver.left, row.stopAt, facts.frame);
        if (row.grade == Grade::OVER) {
            EXPECT_EQ(record.score, 0);
            continue;
        }
        EXPECT_NEAR(record.score, PointsOf(row, driver.left), 2.0f);
        EXPECT_NEAR(record.scoreDetail, std::floor(driver.left * facts.record), 1.0f);
        EXPECT_GT(driver.stops[0], 0.0f);
        EXPECT_NEAR(driver.stops[0], driver.stops[1], facts.places);
        if (row.grade == Grade::CHICKEN) continue;  // too far away for a close-up
        for (int32_t gap : driver.gaps) EXPECT_EQ(gap, record.scoreDetail * facts.recordCm);
    }
}

int32_t GapOf(std::string_view closeUp) {
    const GameObject* object = Scenes::FindObject(closeUp);
    if (!object || !object->IsActive()) return -1;
    const std::vector<TextWidget*> texts = object->GetComponentsBelow<TextWidget>();
    // atoi takes the leading digits, so "37 cm" gives 37, and a text without a leading number
    // gives 0, not -1.
    return texts.empty() ? -1 : std::atoi(texts.front()->Text().c_str());
}

void ExpectComputersStopAt(std::string_view game, int32_t least, int32_t most) {
    for (uint64_t seed : {1, 2, 3}) {
        GameStage stage(*FindMiniGame(game), 1, {.computers = 3, .seed = seed});
        ASSERT_TRUE(stage.PlayToEnd());
        std::vector<UserGameData> records = stage.Records(0);
        for (size_t i = 1; i < records.size(); ++i) {
            EXPECT_GE(records[i].scoreDetail, least);
            EXPECT_LE(records[i].scoreDetail, most);
            EXPECT_NE(records[i].resusltType, Grade::CRAZY);
        }
    }
}
