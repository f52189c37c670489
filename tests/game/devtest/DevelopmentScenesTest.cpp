// The scenes that only developers reach, used as they would.
#include <gtest/gtest.h>

#include "game/App.h"
#include "game/core/ConstantsSceneName.h"
#include "game/devtest/TestTarnelController.h"
#include "game/match/news/MatchingResultNewsViewer.h"
#include "game/ui/CommonButtonBase.h"
#include "tests/harness/World.h"
#include "tools/gallery/Tables.h"

using namespace game;

namespace {

// One of the buttons of this name, counted as they were made.
void Click(World& world, std::string_view panel, std::string_view name, size_t which = 0) {
    GameObject* parent = world.Find(panel);
    ASSERT_TRUE(parent);
    world.Do([&] {
        std::vector<CommonButtonBase*> buttons;
        // Buttons that are switched off are left out, so which counts only the active ones of that
        // name.
        for (auto* button : parent->GetComponentsBelow<CommonButtonBase>())
            if (button->gameObject().Name() == name && button->gameObject().IsActive())
                buttons.push_back(button);
        ASSERT_GT(buttons.size(), which);
        // The handler is called directly, without a touch. A failed ASSERT above leaves only this
        // lambda, and the Pass below still runs.
        buttons[which]->OnButtonClick();
    });
    world.Pass(1.0f);
}

}  // namespace

TEST(DevelopmentScenes, TheNewspaperNamesOnlyThoseWhoPlayed) {
    World world(MakeOptions({}));
    world.Do([] {
        // The tables are read before the scene is loaded, so that they are there when it starts.
        gallery::ReadTables();
        Scenes::Load(ConstantsSceneName::NEWSGENERATOR);
    });
    world.Pass(1.0f);
    constexpr size_t LEFT = 0;
    // Several buttons share this name in the panel; index 0 picks the first one made.
    for (int i = 0; i < 3; ++i) Click(world, "PanelSetting", "CommonButtonBase", LEFT);  // to the players
    std::vector<std::string> texts;
    for (size_t row = 0; row < 3; ++row) {  // four, three and two players
        Click(world, "PanelScroll", "NewsPaperButtun", row);
        Click(world, "PanelSetting", "CommonButton");
        world.Pass(3.0f);
        GameObject* page = world.Find("MatchingResultNewsViewer");
        ASSERT_TRUE(page);
        const MatchingNews& news = page->GetComponent<MatchingResultNewsViewer>()->News();
        EXPECT_FALSE(news.winnerText.empty());
        EXPECT_FALSE(news.loserText.empty());
        // news refers to data inside the page, so the text is copied before the back button is
        // pressed.
        texts.push_back(news.runnersText);
        Click(world, "PanelSystem", "MenuCommonBackButton");
    }
    // The text about the runners-up has to change with the number of players, from four to three
    // and from three to two.
    EXPECT_NE(texts[0], texts[1]);
    EXPECT_NE(texts[1], texts[2]);
}

TEST(DevelopmentScenes, ADotIsCountedOnce) {
    World world(MakeOptions({}));
    world.Do([] { Scenes::Load("TestTarnel"); });
    world.Pass(1.0f);
    TestTarnelController* sheet = nullptr;
    world.Do([&] { sheet = BaseSceneController::GetSceneController<TestTarnelController>(); });
    ASSERT_TRUE(sheet);
    for (int i = 0; i < 2; ++i) {
        // The second tap lands on the same spot, and the count must stay at 3841, since pixels
        // already covered are not added again.
        world.Tap(Vec2{375.0f, 667.0f});
        EXPECT_EQ(sheet->CountPixel(), 3841);
    }
}
