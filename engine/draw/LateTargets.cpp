/*
 * Decides whether a draw list may wait instead of being drawn at once, and holds those that do.
 * Keep() accepts a list only if each pass repaints its whole target from textures that will look
 * the same later, then drops waiting passes to the same targets. Take() hands over what remains
 * and leaves nothing behind.
 */
#include "engine/draw/LateTargets.h"

#include <algorithm>
#include <utility>

namespace engine {
namespace {

// It will look the same later. Pages of glyphs are only added to.
bool IsFixed(const std::shared_ptr<const Texture>& texture) {
    // A target is never fixed, as a later pass may draw into it; a null texture has nothing to
    // change.
    return !texture || (!texture->IsTarget() &&
                        (texture->Version() == 1 || texture->GetFormat() == Texture::Format::ALPHA));
}

bool IsFixed(const DrawBatch& batch) {
    auto all = [](const auto& textures) {
        return std::all_of(textures.begin(), textures.end(), [](const auto& t) { return IsFixed(t); });
    };
    return all(batch.textures) && all(batch.extraTextures) && IsFixed(batch.clipMask);
}

// Nothing of the target's old picture stays, and no other picture is made of the new one.
bool IsWhole(const DrawPass& pass) {
    const Rect& view = pass.viewport;
    return pass.clearsColor && pass.clearsDepth && view.x <= 0.0f && view.y <= 0.0f &&
           view.width >= static_cast<float>(pass.target->Width()) &&
           view.height >= static_cast<float>(pass.target->Height()) && !pass.captured && !pass.finalCopy &&
           pass.images.empty() &&
           std::all_of(pass.batches.begin(), pass.batches.end(), [](const auto& b) { return IsFixed(b); });
}

}  // namespace

bool LateTargets::Keep(const DrawList& list) {
    // Refusal comes before any change, so the waiting lists are still there for Take().
    if (!std::all_of(list.passes.begin(), list.passes.end(), IsWhole)) return false;
    // Only older lists lose passes; two passes to one target within the new list both stay.
    for (const DrawPass& pass : list.passes)
        for (DrawList& old : m_lists)
            std::erase_if(old.passes, [&](const DrawPass& p) { return p.target == pass.target; });
    std::erase_if(m_lists, [](const DrawList& old) { return old.passes.empty(); });
    if (list.passes.empty()) return true;
    DrawList& kept = m_lists.emplace_back();
    kept.width = list.width, kept.height = list.height, kept.time = list.time;
    kept.passes = list.passes;
    for (DrawPass& pass : kept.passes) pass.items.clear();
    // Copies just the part in use: of 100 vertices with a vertexCount of 12, the first 12.
    kept.vertices.assign(list.vertices.begin(),
                         list.vertices.begin() + static_cast<ptrdiff_t>(list.vertexCount));
    kept.vertexCount = list.vertexCount;
    kept.clips = list.clips;
    return true;
}

std::vector<DrawList> LateTargets::Take() { return std::exchange(m_lists, {}); }

}  // namespace engine
