/*
 * Draws a speech balloon as three layers of the same build, a shadow, a pink rim and a white
 * front, with a label on top. Each layer has a body, four corner pieces and an arrow. Init creates
 * them, and SetSize then lays them out from the body's corners. SetSize also puts the arrows back
 * to their default place, so a position given with SetArrowParam has to be set after it.
 */
#include "game/ui/UIFukidashiObject.h"

#include "engine/base/Numbers.h"
#include "game/core/Assets.h"
#include "game/core/Util.h"

namespace game {
namespace {

constexpr Color SP_COLOR_PINK{1.0f, 0.3f, 0.8f};
constexpr Color SP_COLOR_SHADOW = Color::Rgb(0x120D2B);
constexpr float SHADOW_SHIFT = 20.0f;

// Corner factors of the balloon: its upper left corner is raised, the others are pulled in a little.
constexpr Vec2 FUKIDASHI_SOLID_VLB{0.94f, 1.0f};
constexpr Vec2 FUKIDASHI_SOLID_VLT{1.0f, 1.3f};
constexpr Vec2 FUKIDASHI_SOLID_VRT{0.95f, 1.0f};
constexpr Vec2 FUKIDASHI_SOLID_VRB{1.0f, 0.85f};

// Where the round corner pieces lie, from the body's corners.
using Offsets = std::array<Vec3, 4>;
// Both offset tables and both name tables are indexed by the number of an EdgePos, so all four
// must keep the same order.
constexpr Offsets FUKIDASHI_EDGES_OFFSET{Vec3(13.0f, -9.6f), Vec3(-13.6f, -6.0f), Vec3(14.5f, 7.4f),
                                         Vec3(-14.7f, 8.0f)};
constexpr Offsets FUKIDASHI_EDGES_SHADOW_OFFSET{Vec3(12.6f, -16.5f), Vec3(-15.9f, -8.6f), Vec3(13.5f, 13.0f),
                                                Vec3(-13.6f, 17.1f)};

constexpr std::string_view SP_EDGE_IMG_NAME[] = {"fukidasi_top_left", "fukidasi_top_right",
                                                 "fukidasi_bottom_left", "fukidasi_bottom_right"};
constexpr std::string_view SP_EDGE_SHADOW_IMG_NAME[] = {
    "fukidasi_top_left_shadow", "fukidasi_top_right_shadow", "fukidasi_bottom_left_shadow",
    "fukidasi_bottom_right_shadow"};

}  // namespace

// What sets one layer apart from another in CreateLayer. `edges` only points to the names, so
// their table must outlive the call.
struct UIFukidashiObject::LayerLook {
    std::string name;
    Color color;
    std::span<const std::string_view> edges;
    // If false, the corner pieces keep the colours of their pictures.
    bool colorEdges;
    std::string_view arrow;
    Color colorArrow;
    int32_t larger;  // the arrow than its picture
};

void UIFukidashiObject::Init(bool useVertManipulation_) {
    // Must be stored before the layers are made, since SetFukidashiSolidVertex reads it for each
    // body and corner piece.
    useVertManipulation = useVertManipulation_;
    CreateLayer(m_white, {"Root White", WHITE, SP_EDGE_IMG_NAME, false, "fukidasi_arrow", WHITE, 0});
    CreateLayer(m_pink, {"Root Pink", SP_COLOR_PINK, SP_EDGE_IMG_NAME, true, "fukidasi_arrow", SP_COLOR_PINK,
                         PINK_SIZE});
    CreateLayer(m_shadow, {"Root Shadow", SP_COLOR_SHADOW, SP_EDGE_SHADOW_IMG_NAME, false,
                           "fukidasi_arrow_shadow", WHITE, SHADOW_SIZE});
    m_labelMsg = CommonLabel::CreateObject(&gameObject());
    // Runs after the label exists, because the layout sets the label's size too.
    SetSize();
    SetDepth();
}

void UIFukidashiObject::CreateLayer(Layer& layer, const LayerLook& look) {
    auto atlas = Assets::LoadResAtlas("UI");
    layer.root = Util::CreateGameObject(&gameObject(), look.name);
    auto create = [&](std::string name, std::string_view picture) {
        CommonSprite* sprite = CommonSprite::Create(*layer.root, atlas, picture);
        sprite->gameObject().SetName(std::move(name));
        return sprite;
    };
    layer.solid = create("solid", "common_solid");
    layer.solid->SetSpriteType(UIBasicSprite::Type::SLICED);
    layer.solid->SetColor(look.color);
    // The factors set here are read again by GetVertexPos when the corner pieces are laid out.
    SetFukidashiSolidVertex(layer.solid.get());
    for (EdgePos corner : EnumValues<EdgePos>()) {
        const auto place = static_cast<size_t>(corner);
        CommonSprite* edge = create("edge" + std::string(EnumName(corner)), look.edges[place]);
        if (look.colorEdges) edge->SetColor(look.color);
        SetFukidashiSolidVertex(edge);
        layer.edges[place] = edge;
    }
    layer.arrow = create("arrow", look.arrow);
    layer.arrow->SetColor(look.colorArrow);
    layer.arrow->SetImageSize(layer.arrow->width() + look.larger, layer.arrow->height() + look.larger);
    // Held at its top, the arrow hangs down from the position it is given.
    layer.arrow->SetPivot(Pivot::TOP);
}

void UIFukidashiObject::SetFukidashiSolidVertex(CommonSprite* sp) const {
    constexpr Vec2 PLAIN{1.0f, 1.0f};
    if (useVertManipulation) {
        sp->SetVertexAdjust(FUKIDASHI_SOLID_VLB, FUKIDASHI_SOLID_VLT, FUKIDASHI_SOLID_VRT,
                            FUKIDASHI_SOLID_VRB);
    } else {
        // Factors of 1 leave the sprite a plain rectangle; setting them gives both cases defined
        // corners.
        sp->SetVertexAdjust(PLAIN, PLAIN, PLAIN, PLAIN);
    }
}

// Finds a corner of the adjusted sprite, measured from its centre, as half the size times that
// corner's factors. A sprite of 200 by 100 with the factors 1.0 and 1.3 at its upper left has that
// corner at (-100, 65) instead of (-100, 50).
Vec3 UIFukidashiObject::GetVertexPos(const CommonSprite* sp, EdgePos vert) const {
    const float x = static_cast<float>(sp->width()) * 0.5f, y = static_cast<float>(sp->height()) * 0.5f;
    switch (vert) {
        case EdgePos::TL: return {-sp->vlt_x * x, sp->vlt_y * y};
        case EdgePos::TR: return {sp->vrt_x * x, sp->vrt_y * y};
        case EdgePos::BL: return {-sp->vlb_x * x, -sp->vlb_y * y};
        case EdgePos::BR: return {sp->vrb_x * x, -sp->vrb_y * y};
    }
    return {};
}

void UIFukidashiObject::SetSize(int32_t width, int32_t height, Vec3 arrowOffset) {
    // A zero offset counts as none given and becomes 10 upwards.
    if (arrowOffset == Vec3()) arrowOffset = {0.0f, 10.0f};
    // Just inside the lower edge: a height of 100 gives -49, and the default offset raises that to
    // -39. The halving is in whole numbers, so 101 gives the same.
    const Vec3 arrow = Vec3(0.0f, -static_cast<float>(height / 2 - 1)) + arrowOffset;
    auto arrange = [&](Layer& layer, int32_t larger, const Offsets& offsets, Vec3 arrowPos) {
        // The body is sized first because GetVertexPos works from its current width and height.
        layer.solid->SetImageSize(width + larger, height + larger);
        for (EdgePos corner : EnumValues<EdgePos>()) {
            const auto place = static_cast<size_t>(corner);
            layer.edges[place]->transform().SetLocalPosition(GetVertexPos(layer.solid.get(), corner) +
                                                             offsets[place]);
        }
        layer.arrow->transform().SetLocalPosition(arrowPos);
    };
    arrange(m_white, 0, FUKIDASHI_EDGES_OFFSET, arrow);
    // The body grows around the same centre, so half of PINK_SIZE shows on each side of the white
    // one.
    arrange(m_pink, PINK_SIZE, FUKIDASHI_EDGES_OFFSET, arrow);
    arrange(m_shadow, SHADOW_SIZE, FUKIDASHI_EDGES_SHADOW_OFFSET, arrow + Vec3(SHADOW_SHIFT, 0.0f));
    // The label is smaller than the white body by TEXT_MARGINE in each direction, half of it on
    // each side if the text is centred.
    m_labelMsg->SetParam({{CommonLabel::ParamType::WIDTH, width - TEXT_MARGINE},
                          {CommonLabel::ParamType::HEIGHT, height - TEXT_MARGINE}});
}

Order UIFukidashiObject::SetDepth(Order depth) {
    // From back to front: the white layer covers all but the rim of the pink one, and both cover
    // the shadow. Within a layer the body comes last and hides where the arrow and the corner
    // pieces join it.
    for (Layer* layer : {&m_shadow, &m_pink, &m_white}) {
        depth = SetDepths(depth, layer->arrow, layer->edges, layer->solid);
    }
    return m_labelMsg->SetDepth(depth);
}

void UIFukidashiObject::SetArrowParam(Vec3 pos, float rot) {
    m_posArrow = pos;
    m_rotArrow = rot;
    const float side = m_flipArrow == UIBasicSprite::Flip::HORIZONTALLY ? -1.0f : 1.0f;
    // The shadow's shift shrinks as the arrow turns: 20 at 0 degrees, 10 at 60 and none at 90. For
    // an arrow flipped horizontally it goes the other way, -20 at 0 degrees.
    const Vec3 shift{side * SHADOW_SHIFT * CosDegrees(rot), 0.0f};
    for (Layer* layer : {&m_white, &m_pink, &m_shadow}) {
        layer->arrow->transform().SetLocalAngles({0.0f, 0.0f, rot});
        layer->arrow->transform().SetLocalPosition(layer == &m_shadow ? pos + shift : pos);
    }
}

void UIFukidashiObject::ActiveArrow(bool active) {
    for (Layer* layer : {&m_white, &m_pink, &m_shadow}) layer->arrow->gameObject().SetActive(active);
}

// Does not move the shadow. The new side counts from the next SetArrowParam, so flip first and
// position afterwards.
void UIFukidashiObject::FlipArrow(UIBasicSprite::Flip flip) {
    m_flipArrow = flip;
    for (Layer* layer : {&m_white, &m_pink, &m_shadow}) layer->arrow->SetFlip(flip);
}

// Moves the shadow's arrow alone, and lasts until SetArrowParam or SetSize places it again.
void UIFukidashiObject::SetShadowPos(Vec3 pos) { m_shadow.arrow->transform().SetLocalPosition(pos); }

void UIFukidashiObject::TestVertPos(int32_t type) {
    // 0 is the white layer, 1 the pink one, and any other number the shadow.
    Layer& layer = type == 0 ? m_white : type == 1 ? m_pink : m_shadow;
    for (EdgePos corner : EnumValues<EdgePos>()) {
        // Makes new markers at each call; those of earlier calls stay where they were, even if the
        // size has changed since.
        GameObject* marker = Util::CreateGameObject(layer.root.get(), "vert" + std::string(EnumName(corner)));
        marker->transform().SetLocalPosition(GetVertexPos(layer.solid.get(), corner));
    }
}

}  // namespace game
