// The grenade with real pulls.
#include <gtest/gtest.h>

#include "game/core/ConstantsType.h"
#include "game/minigame/games/Grenade/Grenade.h"
#include "tests/game/minigame/FingerRows.h"

using namespace engine;
using namespace game;
using namespace game::grenade;
using Grade = ConstantsType::GameResusltType;

// A pin starts further along the shorter it is: the highest index begins at 0, and each one below
// it 0.0323 later. All of them end at exactly 1.
TEST(Grenade, EveryPinComesOutAtItsOwnEnd) {
    for (int32_t index = 0; index < Pin::LENGTHS; ++index) {
        const Pin pin{index, {-307, 192}};
        EXPECT_NEAR(pin.StartPosProgress(), static_cast<float>(Pin::LENGTHS - 1 - index) * 0.0323f, 0.0001f);
        EXPECT_EQ(pin.CalcProgress(pin.EndX()), 1.0f);
        // Place and progress undo each other, as long as the progress is not before the pin's own
        // start.
        for (float progress : {0.3f, 0.9f, 1.0f})
            EXPECT_NEAR(pin.CalcProgress(pin.GetPinPosFromProg(progress).x), progress, 0.0001f);
        // Outside its way a pin stays at the nearer end, so 0 gives the start even for a pin whose
        // start already counts as more than 0.
        EXPECT_EQ(pin.GetPinPosFromProg(1.02f).x, pin.EndX());
        EXPECT_EQ(pin.GetPinPosFromProg(0.0f).x, pin.start.x);
    }
}

// The fifth never lets go.
TEST(Grenade, TheFurtherThePinTheMoreItIsWorth) {
    // Each row is how far a player pulls, the grade and the lowest and highest points he may get.
    ExpectFingersAreWorth("Grenade", GrenadeController::Finger,
                          {{0.5f, Grade::CHICKEN, 135, 151},
                           {0.9f, Grade::NICE, 575, 591},
                           {0.98f, Grade::CRAZY, 1061, 1077},
                           {0.9985f, Grade::CRAZY, 1192, 1200},
                           {1.1f, Grade::OVER, 0, 0}});
}
