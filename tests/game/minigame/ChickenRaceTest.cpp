// The chicken race: metres before the fence.
#include "engine/kernel/Scene.h"
#include "game/minigame/games/ChickenRace/Car.h"
#include "tests/game/minigame/TapAndStop.h"

using namespace game;
using Car = chickenrace::Car;
using Grade = ConstantsType::GameResusltType;

namespace {

TapAndStop::Seen SeeCar(MiniGameBaseTemplete&) {
    const Car& car = *Scenes::FindObject("UI Root/Game/Car")->GetComponent<Car>();
    // The distance left is what would remain if the car braked now: z is in hundredths of a metre,
    // and the braking distance is taken off too. The place stays 0 until the car has stopped.
    return {.runs = car.mode() == Car::MODE::ACCELL_3RD,
            .left = 105.525f - car.z() * 0.01f - car.brakingDistance(),
            .place = car.mode() == Car::MODE::STOP ? car.z() : 0.0f,
            .gap = GapOf("UI Root/UI/LastMetre")};
}

}  // namespace

TEST(ChickenRace, ATapIsWorthItsDistance) {
    // A row gives the metres left at the tap, then the grade and the bounds of its record; -1 is a
    // tap too late to stop before the fence.
    ExpectTapIsWorth({.game = "ChickenRace", .see = SeeCar, .frame = 0.8f, .movesOn = true, .places = 3.0f},
                     {{0.5f, Grade::CRAZY, 0.0f, 2.0f},
                      {4.0f, Grade::NICE, 2.0f, 6.99f},
                      {30.0f, Grade::CHICKEN, 6.99f, 60.0f},
                      {-1.0f, Grade::OVER}});
}

TEST(ChickenRace, ComputersAreNeverCrazy) { ExpectComputersStopAt("ChickenRace", 599, 1050); }
