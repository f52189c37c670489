// A shader that chooses among several textures looks up every one of them in each pixel where the processor
// draws. So a batch is drawn in calls that know one texture, or two where its quads are small.
#pragma once
#include <vector>

#include "engine/draw/DrawList.h"

namespace engine {

struct TextureRun {
    int firstQuad = 0, quadCount = 0;
    int texture = 0, second = -1;  // numbers in the batch; -1: there is no second one
};

// Replaces `runs` by those of a batch, in drawing order. The matrix leads from the list's space to the
// picture.
void SplitByTexture(const DrawList& list, const DrawBatch& batch, const Mat4& matrix,
                    std::vector<TextureRun>& runs);

}  // namespace engine
