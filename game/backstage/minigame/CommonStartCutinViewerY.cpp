/*
 * Fills the talk cut-in of the base class with one fixed scene: a mirrored player picture, a
 * smaller face and a balloon with two lines of words.
 */
#include "game/backstage/minigame/CommonStartCutinViewerY.h"

#include "game/core/ConstantsResource.h"

namespace game {

void CommonStartCutinViewerY::Init() {
    // The base sets itself up before the scene is filled in.
    MiniGameTalkCutinViewer::Init();
    Fill({.atlas = ConstantsResource::RES_ATLAS_NAME_PENGUIN,
          .at = {80, -120},
          .angle = 1.5f,
          .width = 680,
          .layers = {{.picture = "cutin_player", .pivot = Pivot::BOTTOM, .isMirrored = true},
                     {.picture = CutinFacts::FACE, .at = {-100, 105}, .scale = 0.7f}},
          .balloon = {.words = "待ってなお嬢さん!\n今行くぜ!",
                      .wordsSize = 38,
                      .at = {-130, 170},
                      .size = {400, 200},
                      .arrowAt = {120, -88},
                      .arrowAngle = 28}});
}

}  // namespace game
