/*
 * Lists the scenes for development in one constant table, which pairs a name with the function
 * that builds the scene under a given root. Scenes with a MakeScene of their own are entered by
 * its address; the others go through a lambda or a shared template. To add a scene, include its
 * header and add a row here.
 */
#include "game/devtest/DevelopmentScenes.h"

#include "game/backstage/Tyorocar/Tyorocar.h"
#include "game/core/ConstantsSceneName.h"
#include "game/devtest/ChoroCarTest.h"
#include "game/devtest/EtcCar/EtcCarController.h"
#include "game/devtest/NewsPaperGeneratorController.h"
#include "game/devtest/OrvaneAdSample.h"
#include "game/devtest/SmallTests.h"
#include "game/devtest/TestDunmere.h"
#include "game/devtest/TestTarnelController.h"
#include "game/devtest/TrainTest.h"
#include "game/devtest/TrainTest2.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/scene/SceneObjects.h"

namespace game {
namespace {

constexpr SceneEntry SCENES[] = {
    {ConstantsSceneName::NEWSGENERATOR,
     [](GameObject& root) { MakeScene<NewsPaperGeneratorController>(root); }},
    {"OrvaneAdSample", [](GameObject& root) { MakeUIRoot(root), root.AddComponent<OrvaneAdSample>(); }},
    {"ChoroCarTest", &ChoroCarTest::MakeScene},
    {"EtcCar", &EtcCarController::MakeScene},
    {"TyorocarOlder", MakeMiniGame<tyorocarolder::Tyorocar>},
    {"TrainTest", &TrainTest::MakeScene},
    {"TrainTest2", &TrainTest2::MakeScene},
    {"TestTarnel", &TestTarnelController::MakeScene},
    {"TestDunmere", &TestDunmere::MakeScene},
    {"TestPemba", &TestPembaController::MakeScene},
    {"TestWobon", &TestWobon::MakeScene},
    {"TestOnRenderImage", &TestOnRenderImage::MakeScene},
    {"UI_DrawTest", &UI_DrawTest::MakeScene},
};

}  // namespace

// The table is a constant that lives as long as the program, so the span stays valid wherever it
// is kept.
std::span<const SceneEntry> DevelopmentScenes() { return SCENES; }

}  // namespace game
