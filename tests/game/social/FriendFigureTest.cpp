/*
 * Checks that a figure picks up a player's face which reaches the shared icon store later, without
 * being told. The figure first asks for the face and gets none; the test then puts a texture into
 * the store directly and looks for it among the figure's sprites.
 */
#include "game/social/FriendFigure.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "engine/draw/SpriteRenderer.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/Util.h"
#include "game/net/IconDataManager.h"
#include "tests/game/scene/SceneWorld.h"

using namespace game;

// The player's card asks again for a face that the list has asked for in vain.
TEST(FriendFigure, ShowsAFaceThatAnotherScreenHasFetched) {
    SceneWorld world("Game");
    FriendFigure* figure = nullptr;
    const std::shared_ptr<Texture> face = Texture::Create(8, 8, {7, 0, 0, 255});
    // Compares the texture object itself, so another picture of the same size or colour doesn't
    // count.
    const auto isSeen = [&] {
        return std::ranges::any_of(figure->gameObject().GetComponentsBelow<SpriteRenderer>(),
                                   [&](const SpriteRenderer* part) {
                                       return part->GetSprite() && part->GetSprite()->texture == face;
                                   });
    };
    world.Do([&] {
        figure = Util::CreateObject<FriendFigure>(world.Current()->panel(), "Figure");
        figure->Init(ConstantsLayerName::L_UI_ID);
        figure->SetUser(7, ConstantsType::FriendState::NONE, ConstantsType::GameMode::ONLINE);
    });
    // The figure's own request must be over first, or the face could be put down to that request.
    EXPECT_TRUE(world.StepUntil([] { return !IconDataManager::instance().ExistConnectTargetUserId(7); }, 60));
    world.Step(2);
    EXPECT_FALSE(isSeen());
    world.Do([&] {
        auto icon = std::make_shared<IconDataManager::IconData>(7);
        icon->SetTexture(ConstantsType::IconState::OK, face);
        IconDataManager::instance().SetTexture(icon);
    });
    // One step has to be enough for the figure to notice the new icon.
    world.Step();
    EXPECT_TRUE(isSeen());
}
