/*
 * Supplies the fixed pictures, places and words for the cut-in and the monitor, each built anew
 * when its base class asks for its Facts. Both name the same atlas, so a change to its pictures
 * can affect either.
 */
#include "game/minigame/games/NoodlesStop/Viewers.h"

namespace game::noodlesstop {

VidezStartCutinViewer::Facts NoodlesStopCutin::GetFacts() const {
    return {.atlas = "AtlasBeerPour",
            .card = "cook",
            .cardAt = {30, 100},
            .avatarAt = {-50, 75},
            .avatarSize = 270,
            .front = "cook_hat",
            .frontAt = {-45, 190},
            .width = 650,
            .words = "本物のラーメンを\n見せてやるよ。",
            .balloonAt = {-150, 160}};
}

MiniGamePictureMonitor::Facts NoodlesStopMonitor::GetFacts() const {
    return {.atlas = "AtlasBeerPour",
            .pictures = {"op_men01", "op_men02"},
            .text = "完成時間ギリギリで\nタップして止めろ！",
            .fingerPos = {40, -50},
            .changes = {{0.0f, 0, 0.0f}, {0.33f, 1, 0.05f}}};
}

}  // namespace game::noodlesstop
