/*
 * Puts the pieces of draw items into batches and writes their vertices into one stream. Add()
 * picks the pieces that belong to the solid or the other pass and settles their masks; AddPiece()
 * works out tint and texture, has FindBatch() join or open a batch, and writes the quads unless
 * the slot of the same turn already holds them. The vertex pattern, the last kind and the clips
 * seen so far belong to the pass's last batch, so pieces must come in drawing order.
 */
#include "engine/draw/PassMaker.h"

#include <algorithm>
#include <cstring>

#include "engine/draw/SortingGroup.h"
#include "engine/draw/SpriteMask.h"
#include "engine/kernel/GameObject.h"

namespace engine {
namespace {

// The 127 rounds to the nearest value, and 255 leaves the other factor as it is: 128 * 255 + 127
// is 32767, which gives 128 again.
Rgba Times(Rgba a, Rgba b) {
    auto part = [](int x, int y) { return static_cast<uint8_t>((x * y + 127) / 255); };
    return {part(a.r, b.r), part(a.g, b.g), part(a.b, b.b), part(a.a, b.a)};
}

// Faded out, it changes nothing.
bool IsClearWithoutAlpha(const Material* material) {
    if (!material) return true;
    const Look& look = material->GetLook();
    // Alpha zero proves nothing for a solid look, another shader file or extra textures, so these
    // pieces are still drawn.
    return look.file == "plain" && look.blend != Blend::SOLID && !material->HasExtraTextures();
}

// The pattern brings the fields that all vertices of the piece share; position, uv and colour are
// filled in for each one. There must be room at `to` for as many vertices as `from` has.
void WriteQuads(const std::vector<Vertex>& from, const Mat4& m, Rgba tint, StreamVertex pattern,
                StreamVertex* to) {
    const bool white = tint == Rgba();
    for (const Vertex& v : from) {
        const Vec3 p = v.position;
        pattern.position = {m.m[0][0] * p.x + m.m[1][0] * p.y + m.m[2][0] * p.z + m.m[3][0],
                            m.m[0][1] * p.x + m.m[1][1] * p.y + m.m[2][1] * p.z + m.m[3][1],
                            m.m[0][2] * p.x + m.m[1][2] * p.y + m.m[2][2] * p.z + m.m[3][2]};
        pattern.uv = v.uv;
        pattern.color = white ? v.color : Times(v.color, tint);
        *to++ = pattern;
    }
}

// From an object's space to the stream's.
Mat4 PlaceFrom(Vec3 origin, const Transform* object) {
    Mat4 place = object ? object->WorldMatrix() : Mat4();
    // Without an object the points are in the world already, and only the origin comes off: with
    // an origin at x = 100, a point at 103 lands at 3.
    const Vec3 at = object ? object->PositionFrom(origin) : origin * -1.0f;
    place.m[3][0] = at.x, place.m[3][1] = at.y, place.m[3][2] = at.z;
    return place;
}

// The first four rows are zero, so any point comes out at 0, the middle of both rectangles. A clip
// without an outer one keeps this for its second rectangle.
constexpr ClipRecord NOT_CLIPPED{{{{}, {}, {}, {}, {1.0f, 1.0f, 1.0f, 1.0f}, {}}}};

// Brings a point into a clip's rectangle: both results lie between -1 and 1 inside it.
void ClipAxes(const DrawClip& clip, Vec3 origin, Vec4& x, Vec4& y) {
    const Mat4 place = PlaceFrom(origin, clip.place);
    // The stream's vertices are relative to the origin, so the clip's place is too before it is
    // inverted.
    const Mat4 back = place.Inverse();
    auto axis = [&](int row, float center, float size) -> Vec4 {
        // An empty rectangle gives 2 for any point, which is outside, and there is no division by
        // zero.
        if (size <= 0.0f) return {0.0f, 0.0f, 0.0f, 2.0f};
        const float scale = 2.0f / size;
        // With center 10 and size 4 the scale is 0.5, so a point at 12 gives (12 - 10) * 0.5 = 1,
        // just on the edge.
        return {back.m[0][row] * scale, back.m[1][row] * scale, back.m[2][row] * scale,
                (back.m[3][row] - center) * scale};
    };
    x = axis(0, clip.center.x, clip.size.x);
    y = axis(1, clip.center.y, clip.size.y);
}

Vec2 ClipEdges(const DrawClip& clip) {
    auto edge = [](float size, float softness) {
        // Half the size, counted in widths of the soft edge: size 100 with softness 10 gives 5. A
        // softness above half the size is held at 1, and none at all gives a very steep edge.
        return softness > 0.0f ? std::max(size * 0.5f / softness, 1.0f) : 1e4f;
    };
    return {edge(clip.size.x, clip.softness.x), edge(clip.size.y, clip.softness.y)};
}

// The part of `inner` that lies in the bounds of `outer`.
DrawClip Cut(DrawClip inner, const DrawClip& outer) {
    const Mat4 toInner = (inner.place ? inner.place->WorldMatrix().Inverse() : Mat4()) *
                         (outer.place ? outer.place->WorldMatrix() : Mat4());
    // Low and high start the wrong way round, so that the first corner sets both.
    Vec2 low{1e30f, 1e30f}, high{-1e30f, -1e30f};
    // A turned outer rectangle counts with the box around its four corners, measured along the
    // inner one's axes.
    for (float sx : {-0.5f, 0.5f}) {
        for (float sy : {-0.5f, 0.5f}) {
            const Vec3 corner =
                toInner.Point({outer.center.x + outer.size.x * sx, outer.center.y + outer.size.y * sy});
            low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
            high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
        }
    }
    low = {std::max(low.x, inner.center.x - inner.size.x * 0.5f),
           std::max(low.y, inner.center.y - inner.size.y * 0.5f)};
    high = {std::min(high.x, inner.center.x + inner.size.x * 0.5f),
            std::min(high.y, inner.center.y + inner.size.y * 0.5f)};
    // An inner stretch from 0 to 10 and an outer one from 6 to 20 leave 6 to 10: center 8, size 4.
    // Place, softness and mask stay those of the inner clip.
    inner.center = (low + high) * 0.5f;
    // Rectangles that don't meet would give a negative size; zero makes ClipAxes() put everything
    // outside.
    inner.size = {std::max(high.x - low.x, 0.0f), std::max(high.y - low.y, 0.0f)};
    return inner;
}

// At most two rectangles reach the shader; the outer ones of a longer chain become one.
ClipRecord MakeClip(const DrawClip& clip, Vec3 origin) {
    ClipRecord record = NOT_CLIPPED;
    ClipAxes(clip, origin, record.rows[0], record.rows[1]);
    const Vec2 edges = ClipEdges(clip);
    record.rows[4].x = edges.x, record.rows[4].y = edges.y;
    if (!clip.outer) return record;
    // Works on a copy, so the renderers' own clips stay as they are. Its softness is the one that
    // the joined rectangle gets.
    DrawClip second = *clip.outer;
    for (const DrawClip* outer = second.outer; outer; outer = outer->outer) second = Cut(second, *outer);
    ClipAxes(second, origin, record.rows[2], record.rows[3]);
    const Vec2 outerEdges = ClipEdges(second);
    record.rows[4].z = outerEdges.x, record.rows[4].w = outerEdges.y;
    return record;
}

// Starts with the clip itself and goes outwards to the nearest one that has a mask; null when the
// chain has none.
const DrawClip* FindClipMask(const DrawClip* clip) {
    while (clip && !clip->mask) clip = clip->outer;
    return clip;
}

}  // namespace

// Gives the texture's index within the batch and adds it if it is new; -1 when the batch is full.
// The batch shares ownership of what it lists.
int PassMaker::FindTexture(DrawBatch& batch, const Texture& texture) {
    for (int i = 0; i < batch.textureCount; ++i)
        if (batch.textures[static_cast<size_t>(i)].get() == &texture) return i;
    if (batch.textureCount == BATCH_TEXTURES) return -1;
    batch.textures[static_cast<size_t>(batch.textureCount)] = texture.shared_from_this();
    return batch.textureCount++;
}

// Gives the clip's index within the batch, or -1 when there is no room. Index 0 means not clipped,
// so the second clip of a batch gets index 2 and brings the count to 3. Clips are told apart by
// address.
int PassMaker::FindClip(DrawBatch& batch, const DrawClip* clip) {
    if (!clip) return 0;
    for (size_t i = 0; i < m_batchClips.size(); ++i)
        if (m_batchClips[i] == clip) return static_cast<int>(i) + 1;
    // The unclipped record takes one of the places, too.
    if (static_cast<int>(m_batchClips.size()) + 1 >= BATCH_CLIPS) return -1;
    std::vector<ClipRecord>& clips = m_made.list.clips;
    // A batch's records must lie side by side from firstClip on. That holds because only the last
    // batch of the pass gets new ones.
    if (m_batchClips.empty()) {
        batch.firstClip = static_cast<int>(clips.size());
        clips.push_back(NOT_CLIPPED);
    }
    clips.push_back(MakeClip(*clip, m_origin));
    m_batchClips.push_back(clip);
    batch.clipCount = static_cast<int>(m_batchClips.size()) + 1;
    return static_cast<int>(m_batchClips.size());
}

// Tries the last batch only: joining an earlier one would draw the piece beneath what came in
// between.
void PassMaker::FindBatch(const PieceKind& kind) {
    // Only looks with numbers or textures of their own tell their materials apart; colours are in the
    // vertices.
    const Look& look = kind.material ? kind.material->GetLook() : PlainLook();
    const Texture& texture = kind.texture ? *kind.texture : *m_made.white;
    const bool textured = kind.material && kind.material->HasExtraTextures();
    const bool own = textured || !look.values[0].name.empty();
    const std::string_view file = textured && !look.texturedFile.empty() ? look.texturedFile : look.file;
    // Null for materials without numbers or textures of their own, so that two of them can share a
    // batch.
    const Material* difference = own ? kind.material : nullptr;
    const DrawClip* mask = FindClipMask(kind.clip);
    m_lastKind = kind;
    m_pattern.add = static_cast<uint8_t>(look.add * 255.0f);
    m_pattern.doubled = look.doubled ? 255 : 0;
    if (!m_pass.batches.empty()) {
        DrawBatch& last = m_pass.batches.back();
        if (last.file == file && last.look->blend == look.blend && m_batchMaterial == difference &&
            m_batchMask == mask && last.depth == kind.depth && last.stencilWrite == kind.stencilWrite &&
            last.stencilTest == kind.stencilTest && last.outside == kind.outside && !last.stencilClear) {
            // The clip goes first, so one that finds no room uses up no texture place. If the
            // textures are full instead, the clip's record stays behind unused and the new batch
            // makes its own.
            const int clipFound = FindClip(last, kind.clip);
            const int textureFound = clipFound < 0 ? -1 : FindTexture(last, texture);
            if (textureFound >= 0) {
                m_pattern.texture = static_cast<uint8_t>(textureFound);
                m_pattern.clip = static_cast<uint8_t>(clipFound);
                return;
            }
        }
    }
    DrawBatch& batch = m_pass.batches.emplace_back();
    batch.look = &look;
    batch.file = file;
    // AddPiece() raises quadCount only after this call, so this is the place of the piece's first
    // quad.
    batch.firstQuad = m_made.quadCount;
    batch.depth = kind.depth;
    batch.stencilWrite = kind.stencilWrite, batch.stencilTest = kind.stencilTest;
    batch.outside = kind.outside;
    if (own && kind.material)
        batch.values = kind.material->Values(), batch.extraTextures = kind.material->ExtraTextures();
    m_batchMaterial = difference;
    m_batchMask = mask;
    // Indices count from the new batch's own firstClip; old entries would point to records of the
    // batch before.
    m_batchClips.clear();
    if (mask) {
        batch.clipMask = mask->mask;
        ClipAxes(*mask, m_origin, batch.clipMaskRows[0], batch.clipMaskRows[1]);
    }
    m_pattern.texture = static_cast<uint8_t>(FindTexture(batch, texture));
    m_pattern.clip = static_cast<uint8_t>(FindClip(batch, kind.clip));
}

void PassMaker::AddPiece(const DrawPiece& piece, PieceKind kind) {
    const std::vector<Vertex>& vertices = piece.geometry->Vertices();
    const int quads = static_cast<int>(vertices.size() / 4);
    // The kind needs its material and texture before it is compared with the last one, otherwise
    // pieces that differ only in these would share a batch unchecked.
    const Material* material = kind.material = piece.material.get();
    Rgba tint = piece.tint;
    if (material && material->GetColor() != Color()) tint = Times(tint, Rgba(material->GetColor()));
    // A clear piece that writes the stencil is kept, because others are tested against its mark.
    if (quads == 0 || (tint.a == 0 && !kind.stencilWrite && IsClearWithoutAlpha(material))) return;
    // The material's main texture goes before the piece's. For an untextured look it stays null,
    // and FindBatch() takes the white one.
    if (!material || !material->GetLook().untextured)
        kind.texture =
            material && material->MainTexture() ? material->MainTexture().get() : piece.texture.get();
    // Mostly the next piece is like the last one.
    if (m_pass.batches.empty() || m_pass.batches.back().stencilClear || kind != m_lastKind) FindBatch(kind);
    m_pass.batches.back().quadCount += quads;
    const StreamVertex pattern = m_pattern;

    // The vertices of an unchanged piece in its old place stay as they are.
    uint32_t bytes = 0;
    // Four bytes of the pattern, from the texture index on, as one number for the slot. A piece
    // that gets another index in its batch is written again, even with its old stamp.
    std::memcpy(&bytes, &pattern.texture, 4);
    const int first = m_made.quadCount;
    m_made.quadCount += quads;
    // Slots go by turn, not by piece: one more piece at the front moves the later ones to other
    // slots, and they are written again.
    if (m_made.slotCount == m_made.slots.size()) m_made.slots.emplace_back();
    MadeList::Slot& slot = m_made.slots[m_made.slotCount++];
    // The origin counts as well, since positions are stored relative to it.
    if (slot.stamp == piece.stamp && slot.first == first && slot.quads == quads && slot.bytes == bytes &&
        slot.origin == m_origin)
        return;
    slot = {piece.stamp, first, quads, bytes, m_origin};
    m_made.list.rebuiltQuads += quads;

    std::vector<StreamVertex>& stream = m_made.list.vertices;
    const size_t end = static_cast<size_t>(m_made.quadCount) * 4;
    // Growing keeps the old vertices, which unchanged slots rely on. At least doubling makes it
    // rare: 400 vertices that must become 404 become 800.
    if (stream.size() < end) stream.resize(std::max(end, stream.size() * 2));
    const Mat4 place = PlaceFrom(m_origin, piece.place);
    WriteQuads(vertices, place, tint, pattern, &stream[static_cast<size_t>(first) * 4]);
}

// Collects the masks that act on the renderer and looks for a bit that holds just this set. If
// there is none, it draws the masks into the next bit, so this can add batches to the pass before
// the renderer's own.
uint8_t PassMaker::MaskBit(const Renderer& renderer) {
    m_acting.clear();
    for (const SpriteMask* mask : m_tree.masks) {
        if (!mask->m_visible || mask->m_item.pieces.empty()) continue;
        // Seen from the mask, a renderer in a group has the order of the group.
        int layer = renderer.SortingLayerIndex(), group = renderer.m_group;
        Order order = renderer.SortingOrder();
        // Climbs until it reaches the mask's group. For a mask outside all groups and a renderer
        // in group 3, which lies in group 1, layer and order end up as those of group 1.
        while (group != mask->m_group && group != 0) {
            const SortingGroup& around = *m_tree.groups[static_cast<size_t>(group - 1)];
            layer = around.m_sortingLayer, order = around.m_sortingOrder;
            group = m_tree.parentGroups[static_cast<size_t>(group)];
        }
        const bool sameRoot = !mask->m_root || !renderer.m_root || mask->m_root == renderer.m_root;
        // If the climb ended at the picture without meeting the mask's group, the mask lies in a
        // group that doesn't hold the renderer and leaves it alone.
        if (group == mask->m_group && sameRoot && mask->ActsOn(layer, order)) m_acting.push_back(mask);
    }
    if (m_acting.empty()) return 0;
    // Both lists follow the order of the tree's masks, so equal sets compare equal.
    for (const MaskSet& set : m_maskSets)
        if (set.masks == m_acting) return set.bit;

    // Seven sets at a time; an eighth takes the place of the oldest. The last bit is for the stencil looks.
    const uint8_t bit = static_cast<uint8_t>(1 << m_nextBit);
    m_nextBit = (m_nextBit + 1) % 7;
    const auto old =
        std::find_if(m_maskSets.begin(), m_maskSets.end(), [&](auto& set) { return set.bit == bit; });
    if (old != m_maskSets.end()) {
        // Forgotten here, so that a later renderer with the old set has its masks drawn again.
        m_maskSets.erase(old);
        // The bit must be empty before the new masks go in, or the old shapes would show through.
        // What was tested against them comes earlier in the pass.
        DrawBatch& clearing = m_pass.batches.emplace_back();
        clearing.look = &PlainLook();
        clearing.stencilClear = bit;
    }
    m_maskSets.push_back({m_acting, bit});
    // All masks of the set write the same bit, which makes their union.
    for (const SpriteMask* mask : m_maskSets.back().masks)
        for (const DrawPiece& piece : mask->m_item.pieces) AddPiece(piece, {.stencilWrite = bit});
    return bit;
}

void PassMaker::Add(const Renderer& renderer, const DrawItem& item, bool solid, DrawBatch::Depth depth) {
    uint8_t maskBit = 0;
    bool outside = false;
    if (renderer.GetMaskInteraction() != MaskInteraction::NONE) {
        outside = renderer.GetMaskInteraction() == MaskInteraction::VISIBLE_OUTSIDE;
        maskBit = MaskBit(renderer);
        // With no mask acting, nothing is inside, so a renderer seen inside only disappears; one
        // seen outside is drawn whole, without a test.
        if (maskBit == 0 && !outside) return;
    }
    // MaskBit() gives out 1 to 64, so this one never meets a sprite mask's.
    constexpr uint8_t LOOK_BIT = 128;
    for (const DrawPiece& piece : item.pieces) {
        const Look& look = piece.material ? piece.material->GetLook() : PlainLook();
        // An item with both sorts of pieces needs a call for each. The pieces of panels count as
        // not solid, even with an opaque look.
        if ((look.opaque && !item.panel) != solid) continue;
        PieceKind kind{
            .clip = item.clip, .depth = depth, .stencilTest = maskBit, .outside = maskBit && outside};
        if (look.stencil == StencilUse::WRITE) kind.stencilWrite = LOOK_BIT;
        // This takes the place of the sprite masks' test.
        if (look.stencil == StencilUse::INSIDE) kind.stencilTest = LOOK_BIT, kind.outside = false;
        AddPiece(piece, kind);
    }
}

}  // namespace engine
