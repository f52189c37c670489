// The samurai carpenter with real cuts.
#include <gtest/gtest.h>

#include "game/core/ConstantsType.h"
#include "game/minigame/games/ZazavuzOredu/ZazavuzOredu.h"
#include "tests/game/minigame/FingerRows.h"

using namespace engine;
using namespace game;
using zazavuzoredu::ZazavuzOredu;
using Grade = ConstantsType::GameResusltType;

// Everybody cuts so much before his ordered length, in parts of the pillar.
TEST(ZazavuzOredu, TheNearerTheBetterUntilItIsTooLong) {
    ExpectFingersAreWorth("ZazavuzOredu", ZazavuzOredu::Finger,
                          {{0.13f, Grade::CHICKEN, 220, 249},
                           {0.06f, Grade::NICE, 500, 799},
                           {0.012f, Grade::CRAZY, 960, 1200},
                           {-0.05f, Grade::OVER, 0, 0}});
}
