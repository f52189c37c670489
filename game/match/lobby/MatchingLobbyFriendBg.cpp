/*
 * Builds a still backdrop of sky, light, school, track and field, with trees, tufts and stars set
 * on it. Init makes everything once; the field and the track hang on the school, the trees and
 * tufts on the field, so moving the school moves them all. The sky, the light and the stars stay
 * on the root. SetDepth then numbers the layers from back to front, and needs Init to have run.
 */
#include "game/match/lobby/MatchingLobbyFriendBg.h"

#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/core/ViewArea.h"
#include "game/match/lobby/MatchingLobbySunburst.h"
#include "game/ui/CommonSprite.h"

namespace game {
namespace {

constexpr std::string_view ATLAS = "LobbyFriend";
constexpr Color SP_BG_COLOR = Color::Rgb(0x24C5E7), SP_GRASS_COLOR = Color::Rgb(0xA8C036);
constexpr Vec3 GRASS_POS{0, 80};                                // from the school's foot, like the next two
constexpr Vec3 TRACK_LEFT_POS{2, 35}, TRACK_RIGHT_POS{-2, 35};  // the halves overlap
constexpr int32_t SP_GRASS_X_NUM = 4, SP_GRASS_Y_NUM = 4;
constexpr float GRASS_SCALE = 0.6f;

struct Tree {
    Vec3 pos;  // in the grass, and again on the other side
    float scale;
};
// Each entry gives two trees, at x and at -x, so these three make six.
constexpr Tree TREES[] = {{{-280, -45}, 0.6f}, {{-375, -115}, 0.7f}, {{-465, -305}, 0.8f}};

struct Star {
    std::string_view sprite;
    Vec3 pos;
    float scale, turn;
};
constexpr Star STARS[] = {{"bg_star_1", {-286, 173}, 1.0f, 45.0f},
                          {"bg_star_3", {-160, 365}, 1.2f, 34.0f},
                          {"bg_star_2", {134, 206}, 0.8f, 45.0f},
                          {"bg_star_2", {140, 365}, 0.5f, 55.0f},
                          {"bg_star_3", {274, 202}, 1.0f, 34.0f}};

}  // namespace

void MatchingLobbyFriendBg::Init() {
    constexpr Size COVER{ViewArea::COVER_SIZE, ViewArea::COVER_SIZE};
    m_spBg = CreateFill(gameObject(), ATLAS, Pivot::CENTER, {}, COVER, SP_BG_COLOR);
    m_objRootBgLight = Util::CreateObject<MatchingLobbySunburst>(&gameObject(), "Root Light");
    m_objRootBgLight->Init(ATLAS, 1.0f);

    auto place = [](GameObject& parent, std::string_view name, Pivot pivot, Vec3 pos) {
        CommonSprite* sprite = CommonSprite::Create(parent, ATLAS, name);
        sprite->SetPivot(pivot);
        sprite->transform().SetLocalPosition(pos);
        return sprite;
    };
    m_spSchool = place(gameObject(), "school", Pivot::BOTTOM, SP_SCHOOL_POS);
    GameObject& school = m_spSchool->gameObject();
    // A child of the school, so its y counts from the school's foot: 80 - 300 puts the field's
    // upper edge at -220 on the root.
    m_spGrassBg = CreateFill(school, ATLAS, Pivot::TOP, GRASS_POS, COVER, SP_GRASS_COLOR);
    m_spGroundL = place(school, "track", Pivot::TOP_RIGHT, TRACK_LEFT_POS);
    m_spGroundR = place(school, "track", Pivot::TOP_LEFT, TRACK_RIGHT_POS);
    m_spGroundR->SetFlip(UIBasicSprite::Flip::HORIZONTALLY);
    CreateGrass();
    for (float side : {1.0f, -1.0f}) {
        for (const Tree& tree : TREES) {
            CommonSprite* sprite =
                place(m_spGrassBg->gameObject(), "tree", Pivot::BOTTOM, {tree.pos.x * side, tree.pos.y});
            sprite->transform().SetLocalScale(Scale(tree.scale));
            m_spTrees.push_back(sprite);
        }
    }
    for (const Star& star : STARS) {
        CommonSprite* sprite = place(gameObject(), star.sprite, Pivot::CENTER, star.pos);
        sprite->transform().SetLocalScale(Scale(star.scale));
        sprite->transform().SetLocalAngles({0.0f, 0.0f, star.turn});
        m_spStars.push_back(sprite);
    }
}

// One tuft somewhere in each cell of a grid over the field that can be seen.
void MatchingLobbyFriendBg::CreateGrass() {
    Random& dice = Chance();
    // Four columns have three gaps, so the outer ones stand on the edges of the view: a width of
    // 640 gives 213, and columns at -320, -107, 106 and 319.
    const auto cellWidth = static_cast<float>(ViewArea::ViewWidth() / (SP_GRASS_X_NUM - 1));
    // The field from its upper edge to the bottom of the view, cut into four rows. In a view 1136
    // high that is 80 + 568 - 300 = 348, so a row has 87.
    const float cellHeight =
        (GRASS_POS.y + static_cast<float>(ViewArea::ViewHeight() / 2) + SP_SCHOOL_POS.y) /
        static_cast<float>(SP_GRASS_Y_NUM);
    const auto left = static_cast<float>(-(ViewArea::ViewWidth() / 2));
    for (int32_t i = 0; i < SP_GRASS_X_NUM * SP_GRASS_Y_NUM; ++i) {
        CommonSprite* tuft = CommonSprite::Create(m_spGrassBg->gameObject(), ATLAS, "grass");
        tuft->SetPivot(Pivot::TOP);
        const float third = cellWidth / 3.0f;
        // Tuft 6 falls in column 2, row 1. It shifts by up to a third of a cell sideways and two
        // thirds downwards, so tufts of neighbouring cells stay at least a third of a cell apart.
        tuft->transform().SetLocalPosition(
            {left + cellWidth * static_cast<float>(i % SP_GRASS_X_NUM) + dice.Float(-third, third),
             -cellHeight * (static_cast<float>(i / SP_GRASS_X_NUM) + dice.Float(0.0f, 2.0f / 3.0f))});
        tuft->transform().SetLocalScale(Scale(GRASS_SCALE));
        m_spGrasses.push_back(tuft);
    }
}

Order MatchingLobbyFriendBg::SetDepth(Order depth) {
    MatchingLobbyBaseBg::SetDepth(depth);
    // The track comes after the tufts and covers those that fall on it; the school comes after the
    // trees.
    return SetDepths(depth, m_spBg, m_objRootBgLight, m_spGrassBg, m_spGrasses, m_spGroundL, m_spGroundR,
                     m_spTrees, m_spSchool, m_spStars);
}

}  // namespace game
