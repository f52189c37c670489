/*
 * Holds no state and does no drawing: each GetFacts builds a fresh description, with picture
 * names, places and words, for the viewer class it derives from. Both name the same atlas, so
 * their pictures have to be found in that one.
 */
#include "game/minigame/games/BeerPour/Viewers.h"

namespace game::beerpour {

VidezStartCutinViewer::Facts BeerPourCutin::GetFacts() const {
    return {.atlas = "AtlasBeerPour",
            .card = "waiter",
            .cardAt = {0, 100},
            .avatarAt = {70, 45},
            .avatarSize = 310,
            .front = "waiter_hair",
            .frontAt = {72, 148},
            .width = 780,
            .words = "まあそういわずに！\nグイッと！グイッと！",
            .balloonAt = {-110, 130},
            .balloonSize = {572, 350}};
}

MiniGamePictureMonitor::Facts BeerPourMonitor::GetFacts() const {
    return {.atlas = "AtlasBeerPour",
            .pictures = {"op_beer01", "op_beer02"},
            .text = "ビールがあふれるギリギリで\nタップして止めろ！",
            .fingerPos = {40, -50},
            .changes = {{0.0f, 0, 0.0f}, {0.39f, 1, 0.2f}}};
}

}  // namespace game::beerpour
