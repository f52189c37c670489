/*
 * Builds a background of sky, floor and lattice with stars that drift to the right and return on
 * the left. Init places the layers around basePos, whose height is the line between sky and floor,
 * then creates the stars and scatters them with ChangePos. After that the stars move themselves in
 * OnFrame; one that has passed the right edge calls OnChangePosStartObjectY for a new height. The
 * grid of the stars rests on m_width, m_height, the position and the height of the sky, so Init
 * sets these before it makes the first star. StartAnime and StopAnime switch the animators only,
 * the drift goes on without them.
 */
#include "game/scene/CommonSceneBg2.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/Material.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/figure/Animator.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/scene/BaseSceneController.h"
#include "game/ui/CommonSprite.h"

namespace game {
namespace {

constexpr Color SPACE_COLOR{0.6f, 0.9f, 1.0f};
constexpr Color SPACE_SOLID_COLOR = Color::Rgb(0x11184A);
constexpr Color FLOOR_SOLID_COLOR = Color::Rgb(0xE58108);
constexpr int32_t STAR_ROW_HEIGHT = 90;  // of the sky's picture
constexpr float MOVE_SCALE_POW = 0.15f;

// What BaseStarObject::Init takes over for a type. The speed is in units a frame, not a second:
// 0.05 at 60 frames a second is 3 units a second.
struct StarLook {
    std::string_view sprite;
    float speed;
};
constexpr StarLook STARS[] = {{"bg_kira_1", 0.005f},          {"battle_bg_planet01", 0.05f},
                              {"battle_bg_planet02", 0.025f}, {"battle_bg_planet03", 0.055f},
                              {"battle_bg_planet04", 0.05f},  {"battle_bg_star", 1.0f}};  // by StarType

CommonSprite* CreateSprite(GameObject* parent, std::string_view name, UIBasicSprite::Type type, Pivot pivot) {
    CommonSprite* sprite = CommonSprite::Create(*parent, "UI", name);
    sprite->SetSpriteType(type);
    sprite->SetPivot(pivot);
    return sprite;
}

// Whole tiles more on both sides, for a window that grows: the pattern stays where it is.
int32_t Wider(int32_t width, const CommonSprite& tile) {
    // The number of extra tiles is the same on both sides, which keeps the pattern centred, and
    // the + 1 makes up for the remainder. If a quarter of COVER_SIZE were 1000, a tile of 256
    // would give 1000 / 256 + 1 = 4 a side, and a width of 752 would become 752 + 2 * 256 * 4 =
    // 2800. The lower limit of 1 avoids a division by zero.
    return width + 2 * tile.width() * (ViewArea::COVER_SIZE / 4 / std::max(tile.width(), 1) + 1);
}

}  // namespace

void CommonSceneBg2::Init(Vec3 basePos) {
    Init(basePos, BaseSceneController::ViewWidth(), BaseSceneController::ViewHeight());
}

// The members keep the width as given, for the stars; the local width grows by 2 for the layers,
// one unit over each edge.
void CommonSceneBg2::Init(Vec3 basePos, int32_t width, int32_t height) {
    using Type = UIBasicSprite::Type;
    m_width = width;
    m_height = height;
    // Must be set before ChangePos, because RowHeight reads the position back.
    transform().SetLocalPosition(basePos);
    // A little over the edges of the screen.
    auto line = static_cast<int32_t>(std::floor(basePos.y));
    // From the line up to 10 units over the top edge: a height of 1334 and a line at -201 give 667
    // + 201 + 10 = 878.
    int32_t above = height / 2 - line + 10;
    width += 2;

    m_spBgSpace = CreateSprite(&gameObject(), "bg_space", Type::TILED, Pivot::BOTTOM);
    m_spBgSpace->SetColor(SPACE_COLOR);
    m_spBgSpace->SetImageSize(Wider(width, *m_spBgSpace), m_spBgSpace->height() - 2);
    // One unit below the line, so that sky and floor overlap and no gap shows between them.
    m_spBgSpace->transform().SetLocalPosition({0.0f, -1.0f});
    // Lies behind the picture, starts at the same bottom and goes on above it, for views higher
    // than the picture. Being its child, it moves with it.
    m_spBgSpaceSolid = CreateSprite(&m_spBgSpace->gameObject(), "common_solid", Type::SLICED, Pivot::BOTTOM);
    m_spBgSpaceSolid->SetImageSize(ViewArea::COVER_SIZE, ViewArea::COVER_SIZE);
    m_spBgSpaceSolid->SetColor(SPACE_SOLID_COLOR);

    // Hangs down from the line by its top; the solid colour behind it fills what is below the
    // picture.
    m_spBgFloor = CreateSprite(&gameObject(), "bg_floor", Type::TILED, Pivot::TOP);
    m_spBgFloor->SetImageSize(Wider(width, *m_spBgFloor), m_spBgFloor->height() - 4);
    m_spBgFloorSolid = CreateSprite(&m_spBgFloor->gameObject(), "common_solid", Type::SLICED, Pivot::TOP);
    m_spBgFloorSolid->SetImageSize(ViewArea::COVER_SIZE, ViewArea::COVER_SIZE);
    m_spBgFloorSolid->SetColor(FLOOR_SOLID_COLOR);

    m_spBgLattice = CreateSprite(&gameObject(), "create_user_bg_frame", Type::TILED, Pivot::BOTTOM);
    m_spBgLattice->SetImageSize(Wider(width, *m_spBgLattice), above);
    // A child of the lattice with the same height, so the two stay together; SetDepth puts it
    // behind.
    m_spBgLatticeShadow =
        CreateSprite(&m_spBgLattice->gameObject(), "create_user_bg_frame_shadow", Type::TILED, Pivot::BOTTOM);
    m_spBgLatticeShadow->SetImageSize(Wider(width, *m_spBgLatticeShadow), above);

    m_objRootStar = Util::CreateGameObject(&gameObject(), "Root Star");
    using Star = BaseStarObject::StarType;
    for (Star type : {Star::STAR_1, Star::STAR_2, Star::STAR_3, Star::STAR_4})
        m_spUniqueStars.push_back(CreateStar<BaseStarObject>(type));
    // The count depends on the height of m_spBgSpace, so the sky has to be sized before this loop.
    for (int32_t i = 0; i < STAR_COLUMN_NUM() * STAR_ROW_NUM; ++i)
        m_spMobStars.push_back(CreateStar<StarMobObject>(Star::MOB));
    // Last, since it needs all the stars and the final position.
    ChangePos();
}

template <class Star>
CommonSceneBg2::BaseStarObject* CommonSceneBg2::CreateStar(BaseStarObject::StarType type) {
    Star* star = Util::CreateObject<Star>(m_objRootStar.get(), "Star");
    star->Init(type);
    // OnFrame calls this without a check, so a star must have it before it reaches the edge.
    star->m_onPosChangeY = Bind(this, &CommonSceneBg2::OnChangePosStartObjectY);
    return star;
}

// The number of rows one above the other, while STAR_ROW_NUM is the number of stars in one row.
// The division drops the remainder: a sky 898 high gives 9. The sky must be at least
// STAR_ROW_HEIGHT high, because RowHeight divides by the result.
int32_t CommonSceneBg2::STAR_COLUMN_NUM() const {
    return m_spBgSpace ? m_spBgSpace->height() / STAR_ROW_HEIGHT : 10;
}

// Spreads the rows over the visible sky, from the line to the top edge, whatever the picture's
// height: 1334 high with the line at -53 and 9 rows gives (667 + 53) / 9 = 80.
float CommonSceneBg2::RowHeight() const {
    return (static_cast<float>(m_height / 2) - transform().LocalPosition().y) /
           static_cast<float>(STAR_COLUMN_NUM());
}

// One in every cell of a grid over the sky, a little beyond both sides.
void CommonSceneBg2::ChangePos() {
    Random& random = Chance();
    // The cell follows from the index, so without the shuffle each star would get the same cell at
    // every call.
    random.Shuffle(m_spMobStars);
    float rowHeight = RowHeight(), skyHeight = rowHeight * static_cast<float>(STAR_COLUMN_NUM());
    auto columnWidth = static_cast<float>((m_width + STAR_POS_MARGIN_X) / STAR_ROW_NUM);
    auto left = static_cast<float>(-((m_width + STAR_POS_MARGIN_X) / 2));
    // Say six stars a row, 950 for width and margin, and rows 80 high: columns are 158 wide from
    // -475. Star 8 falls in row 1, column 2, so its x is between -159 and -1 and its y between 80
    // and 160.
    for (std::size_t i = 0; i < m_spMobStars.size(); ++i) {
        auto row = static_cast<float>(i / STAR_ROW_NUM), column = static_cast<float>(i % STAR_ROW_NUM);
        float x = left + columnWidth * column + random.Float(0.0f, columnWidth);
        m_spMobStars[i]->transform().SetLocalPosition({x, rowHeight * row + random.Float(0.0f, rowHeight)});
    }
    // These few are not bound to cells and may land anywhere in the grid's area.
    for (const auto& star : m_spUniqueStars) {
        float x = left + random.Float(0.0f, columnWidth * STAR_ROW_NUM);
        star->transform().SetLocalPosition({x, random.Float(0.0f, skyHeight)});
    }
}

// Any height of the sky is possible, not just the star's old row. For a call from OnFrame only
// this height lasts, as OnFrame then sets x itself.
void CommonSceneBg2::OnChangePosStartObjectY(GameObject* go) {
    float skyHeight = RowHeight() * static_cast<float>(STAR_COLUMN_NUM());
    go->transform().SetLocalPosition(
        {static_cast<float>(-((m_width + STAR_POS_MARGIN_X) / 2)), Chance().Float(0.0f, skyHeight)});
}

// From back to front: each solid colour comes before its picture, the stars lie between sky and
// lattice, and the floor comes last and covers what reaches below the line.
Order CommonSceneBg2::SetDepth(Order depth) {
    return SetDepths(depth, m_spBgSpaceSolid, m_spBgSpace, m_spUniqueStars, m_spMobStars, m_spBgLatticeShadow,
                     m_spBgLattice, m_spBgFloorSolid, m_spBgFloor);
}

void CommonSceneBg2::StartAnime() {
    for (const auto& star : m_spMobStars) star->StartAnime();
    for (const auto& star : m_spUniqueStars) star->StartAnime();
}
void CommonSceneBg2::StopAnime() {
    for (const auto& star : m_spMobStars) star->StopAnime();
    for (const auto& star : m_spUniqueStars) star->StopAnime();
}

void CommonSceneBg2::BaseStarObject::Init(StarType type) {
    // The enum's value is the index, without a range check, so a new type needs its entry at the
    // same place in STARS.
    const StarLook& look = STARS[static_cast<std::size_t>(type)];
    m_speed = look.speed;
    m_spStar = CommonSprite::Create(gameObject(), "UI", look.sprite);
    m_animator = gameObject().AddComponent<Animator>();
    m_animator->SetStates(BaseSceneController::LoadResAnimetor(ANIMATOR_DIR, "star_obj_con"));
    // The star stands still in its look until StartAnime; its drift does not wait for that.
    m_animator->SetEnabled(false);
}

void CommonSceneBg2::BaseStarObject::OnFrame() {
    Vec3 pos = transform().LocalPosition();
    // The edge comes from the present view, not from the width given to Init. With a view of 750
    // and a margin of 50 it would be 425, and a star beyond it goes on from -425.
    auto edge = static_cast<float>(BaseSceneController::ViewWidth() / 2 + STAR_POS_MARGIN_X);
    if (pos.x > edge) {
        m_onPosChangeY(&gameObject());
        // Read again because the callback has changed the height; the old copy would undo that.
        pos = transform().LocalPosition();
        pos.x = -edge;
    } else {
        pos.x += m_speed;
    }
    transform().SetLocalPosition(pos);
}

Order CommonSceneBg2::BaseStarObject::SetDepth(Order depth) { return m_spStar->SetDepth(depth); }

void CommonSceneBg2::BaseStarObject::StartAnime() {
    m_animator->SetEnabled(true);
    m_animator->Play("dance_other");
}
void CommonSceneBg2::BaseStarObject::StopAnime() { m_animator->SetEnabled(false); }

// Larger ones are nearer.
void CommonSceneBg2::StarMobObject::Init(StarType type) {
    // The base must run first: it sets m_speed, to which the size is added below.
    BaseStarObject::Init(type);
    const float scale = Chance().Float(0.1f, 0.8f);
    transform().SetLocalScale(Scale(scale));
    // A scale of 0.1 adds 0.015 a frame and one of 0.8 adds 0.12, so the large stars overtake the
    // small ones.
    m_speed += scale * MOVE_SCALE_POW;
}

void CommonSceneBg2::StarMobObject::StartAnime() {
    // Drawn anew for each star at every start. About half begin transparent with one animation and
    // the rest opaque with the other, so they do not all start alike.
    bool isDark = Chance().Bool();
    m_animator->SetEnabled(true);
    m_animator->Play(isDark ? "dance_mob_2" : "dance_mob_1");
    m_spStar->SetAlpha(isDark ? 0.0f : 1.0f);
}

void CommonSceneBg2::ShootingStar::Init() {
    // Shared by the shooting stars of a phone. The weak pointer does not keep the material alive:
    // once its last holder is gone, the next star creates it anew.
    static constexpr PerPhone<std::weak_ptr<Material>> SHARED_MATERIAL;
    BaseStarObject::Init(StarType::SHOOTING);

    std::shared_ptr<Material> material = SHARED_MATERIAL->lock();
    if (!material) {
        material = Material::Create("Mobile/Particles/Additive");
        material->SetMainTexture(BaseSceneController::LoadResTex2d("Textures/Effect/", "kiran_s"));
        *SHARED_MATERIAL = material;
    }
    ParticleSystem* trail = Util::CreateObject<ParticleSystem>(&gameObject(), "Particle");
    // Its sizes are those of the world, not of widgets.
    Vec3 scale = BaseSceneController::UIRootScale();
    // Cancels the scale of the UI root: a root scaled by 0.002 gives 500 here, and the product is
    // 1 again.
    trail->transform().SetLocalScale({1.0f / scale.x, 1.0f / scale.y, 1.0f / scale.z});
    trail->SetMaterial(material);
    trail->SetTexture(material->MainTexture());
    ParticleSettings& settings = trail->settings;
    settings.largest = 0.2f;
    settings.lifetime = 1.0f;
    settings.speed = 0.2f;
    settings.size = 0.25f;
    // Particles already sent out stay where they are while the star moves on, which is what draws
    // the trail behind it.
    settings.worldSpace = true;
    settings.colorOverLife = {{0.0f, Color{0.3726415f, 0.9483159f, 1.0f}},
                              {1.0f, Color{0.03066826f, 0.0f, 1.0f}}};
    settings.shape = ParticleSettings::Shape::CONE;
    settings.angle = 35.0f;
    settings.radius = 0.05f;
    settings.shapeAngles = {90.0f, 0.0f, 0.0f};
    settings.shapeScale = {0.3f, 1.0f, 1.0f};
    trail->Play();
}

}  // namespace game
