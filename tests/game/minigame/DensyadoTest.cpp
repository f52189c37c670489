// The train stop: units before the mark, 45 records each.
#include "engine/kernel/Scene.h"
#include "game/minigame/games/Densyado/Densyado.h"
#include "tests/game/minigame/TapAndStop.h"

using namespace game;
using densyado::RavazuDu;
using Grade = ConstantsType::GameResusltType;

namespace {

TapAndStop::Seen SeeTrain(MiniGameBaseTemplete& game) {
    const float place = Scenes::FindObject("Train")->GetComponent<densyado::Train>()->pos.z;
    // The ratio is shared as an integer by way of IntToFloat, and it scales the braking distance:
    // at half the ratio, half of _brakingDistance_Max is taken off.
    const float speedRatio = RavazuDu::IntToFloat(game.m_initShareDataList->at(0));
    const bool isNear = game.m_state() == RavazuDu::State::PLAY && place < RavazuDu::TAP_RANGE;
    // What is left is the distance after braking, not the distance now, so a tap can be timed by
    // where the train will come to rest.
    return {.runs = isNear,
            .left = place - RavazuDu::_brakingDistance_Max * speedRatio,
            .place = place,
            .gap = GapOf("UI Root/LastMetre")};
}

}  // namespace

// The bands meet at 0.4 and 1.6, and 0.3, 1.0 and 6.0 each lie inside their own. A negative
// distance is past the mark.
TEST(Densyado, ATapIsWorthItsDistance) {
    ExpectTapIsWorth({.game = "Densyado",
                      .see = SeeTrain,
                      .frame = 0.14f,
                      .record = 45.0f,
                      .places = 0.01f,
                      .recordCm = 10},
                     {{0.3f, Grade::CRAZY, 0.0f, 0.4f},
                      {1.0f, Grade::NICE, 0.4f, 1.6f},
                      {6.0f, Grade::CHICKEN, 1.6f, 30.0f},
                      {-0.5f, Grade::OVER}});
}

TEST(Densyado, ComputersAreNeverCrazy) { ExpectComputersStopAt("Densyado", 63, 94); }
