// Turns the pieces of what a camera sees into batches and vertices.
#pragma once
#include <memory>
#include <vector>

#include "engine/draw/DrawList.h"
#include "engine/draw/Renderer.h"

namespace engine {

class SortingGroup;
class SpriteMask;

// A list, and where in its vertices everything lies; the next one keeps what hasn't changed.
struct MadeList {
    struct Slot {
        uint64_t stamp = 0;
        int first = 0, quads = 0;
        uint32_t bytes = 0;
        Vec3 origin;
    };
    DrawList list;
    std::vector<Slot> slots;
    size_t slotCount = 0;
    int quadCount = 0;
    std::shared_ptr<const Texture> white = Texture::Create(1, 1, {255, 255, 255, 255});  // for plain pieces
};

// Which groups hold which, and the masks that act within them.
struct GroupTree {
    std::vector<SpriteMask*> masks;
    std::vector<SortingGroup*> groups;
    std::vector<int> parentGroups;  // by group number, which counts from 1; 0: the picture itself
};

// How a piece is drawn. Neighbours of one kind share a batch without a closer look.
struct PieceKind {
    const DrawClip* clip = nullptr;
    DrawBatch::Depth depth = DrawBatch::Depth::IGNORE;
    uint8_t stencilWrite = 0, stencilTest = 0;
    bool outside = false;
    const Material* material = nullptr;  // this and the texture are the piece's
    const Texture* texture = nullptr;
    friend bool operator==(const PieceKind&, const PieceKind&) = default;
};

// Takes what one camera sees, in order.
class PassMaker {
public:
    PassMaker(const GroupTree& tree, MadeList& made, DrawPass& pass, Vec3 origin)
        : m_tree(tree), m_made(made), m_pass(pass), m_origin(origin) {}

    void Add(const Renderer& renderer, const DrawItem& item, bool solid, DrawBatch::Depth depth);
    void AddPiece(const DrawPiece& piece, PieceKind kind = {});

private:
    struct MaskSet {
        std::vector<const SpriteMask*> masks;
        uint8_t bit;
    };
    // The stencil bit that holds the union of the masks which act on the renderer; 0: none does.
    uint8_t MaskBit(const Renderer& renderer);
    void FindBatch(const PieceKind& kind);  // the last one or a new one; sets the pattern of its vertices
    int FindTexture(DrawBatch& batch, const Texture& texture);
    int FindClip(DrawBatch& batch, const DrawClip* clip);

    const GroupTree& m_tree;
    MadeList& m_made;
    DrawPass& m_pass;
    Vec3 m_origin;
    const Material* m_batchMaterial = nullptr;
    const DrawClip* m_batchMask = nullptr;
    std::vector<const DrawClip*> m_batchClips;
    std::vector<MaskSet> m_maskSets;
    std::vector<const SpriteMask*> m_acting;
    int m_nextBit = 0;
    PieceKind m_lastKind;
    StreamVertex m_pattern{};
};

}  // namespace engine
