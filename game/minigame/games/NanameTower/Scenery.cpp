/*
 * Builds and moves everything around the tower: two skies, eleven rows of clouds, sunbeams,
 * lightning, meadow and rain. Build must come first and Reset next, since Reset folds the beams
 * and puts the clouds at their start. From then on OnFrame lets the clouds drift until
 * HideCloudTween takes them over and uncovers the sunny sky. Beams, lightning and rain run as
 * routines of this object; the storm and the rain loop without end until Reset stops them. The
 * tables of rows and lights share their indices with the lists of built sprites, so their orders
 * must stay the same.
 */
#include "game/minigame/games/NanameTower/Scenery.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/minigame/framework/toolbox/Figures.h"

namespace game::nanametower {
namespace {

constexpr Color RED_SOLID = Color::Rgb(0xF81818);
constexpr Color SKY_TOP = Color::Rgb(0x55A5FF), SKY_MIDDLE = Color::Rgb(0x55C9FF),
                SKY_LOW = Color::Rgb(0xC0EBFF);
constexpr Color Grey(float value, float alpha = 1.0f) { return {value, value, value, alpha}; }

// ---------------------------------------------------------------------------------------------------------
// Rows of clouds, the nearest first. Each is tiled to some 6000 and drifts on by eight tiles, then starts
// over.

constexpr Vec3 CLOUD_BASE_POS{1600, 780};
// An upper limit: BuildClouds rounds down to whole tiles, so tiles of 700 make a row of 5600.
constexpr int32_t CLOUD_BASE_WIDTH = 6000;
// Rows from this index on hang under a parent turned by 180 degrees, so the same growing x carries
// them the other way across the screen.
constexpr int CLOUD_MOVE_LEFT_IDX = 6;
// Must be a whole number, or the pattern would be seen to jump when a row starts over.
constexpr float TILES_A_ROUND = 8.0f;

// The look of one row: a repeated middle piece, and one end piece used on both sides, mirrored on
// the left.
struct CloudRow {
    std::string_view tile, end;
    // From the tile's top right corner. The x of -0.5 pushes the end half a pixel over the tile,
    // which closes the seam.
    Vec3 endOffset;
    Color color;
    // Added to CLOUD_BASE_POS. It is where the row's right edge starts, because the tile is hung
    // by its top right corner.
    Vec3 offset;
};
constexpr CloudRow CLOUDS[Scenery::CLOUD_USE_NUM] = {
    {"cloud_01_2", "cloud_01_1", {-0.5f, -25.4f}, Grey(0.6f), {1000, 850}},
    {"cloud_01_2", "cloud_01_1", {-0.5f, -25.4f}, Grey(0.65f), {900, 670}},
    {"cloud_01_2", "cloud_01_1", {-0.5f, -25.4f}, Grey(0.7f), {800, 480}},
    {"cloud_01_2", "cloud_01_1", {-0.5f, -25.4f}, Grey(0.8f), {700, 330}},
    {"cloud_01_2", "cloud_01_1", {-0.5f, -25.4f}, Grey(1.0f), {600, 210}},
    {"cloud_02_2", "cloud_02_1", {-0.5f, -16.0f}, Grey(0.8f), {500, 40}},
    {"cloud_02_2", "cloud_02_1", {-0.5f, -16.0f}, Grey(1.0f), {400, -50}},
    {"cloud_03_2", "cloud_03_1", {-0.5f, -15.0f}, Grey(1.0f), {300, -200}},
    {"cloud_04_2", "cloud_04_1", {-0.5f, -7.2f}, Grey(1.0f), {200, -290}},
    {"cloud_04_2", "cloud_04_1", {-0.5f, -7.2f}, Grey(1.0f, 0.5f), {100, -330}},
    {"cloud_04_2", "cloud_04_1", {-0.5f, -7.2f}, Grey(1.0f, 0.2f), {0, -360}},
};

// Nearer rows are faster: row 0 makes 360 a second, row 5 makes 185, row 6 makes 98 and row 10
// makes 18. The units are those of the row, before its scale.
float DriftSpeed(int row) {
    const float far = static_cast<float>(Scenery::CLOUD_USE_NUM - 1 - row);
    return row < CLOUD_MOVE_LEFT_IDX ? 35.0f * far + 10.0f : 20.0f * far + 18.0f;
}

// ---------------------------------------------------------------------------------------------------------
// What comes out of them, just behind the clouds of its row and smaller towards the horizon

struct Light {
    // Index into CLOUDS. It decides the depth and the size of the light, and for beams also where
    // in their swaying they begin.
    int row;
    Vec3 pos;
    bool isSecond;  // of its row: beams are mirrored, and lightning is a bolt, not a flash
};
constexpr Light LADDERS[] = {
    {3, {-215, 850}, false}, {3, {96, 850}, true},    {6, {405, 550}, false},
    {6, {670, 550}, true},   {2, {190, 1000}, false},  // for the faint-hearted
};
// Index of the last beam in LADDERS. ShowLadders stops before it, and ShowFarLadder shows it
// alone.
constexpr size_t FAR_LADDER = 4;
constexpr Light LIGHTNING[] = {
    {1, {155, 1280}, true}, {2, {-80, 1060}, true},  {3, {530, 830}, false}, {4, {786, 706}, false},
    {5, {214, 670}, true},  {6, {-112, 490}, false}, {7, {722, 512}, true},  {8, {426, 345}, false},
};

// Follows a quarter of a sine, so sizes shrink slowly among the near rows and fast among the far
// ones: row 1 gives about 1.09, row 8 about 0.49.
float LightScale(int row) {
    const float near = 1.0f - static_cast<float>(row) / Scenery::CLOUD_USE_NUM;
    return 0.05f + 1.05f * static_cast<float>(Sin(near * PI * 0.5f));
}

// A beam's width, from a line to all of it.
void SetSpVertex(CommonSprite& ladder, float width) {
    ladder.SetVertexAdjust({width, 1}, {width, 1}, {width, 1}, {width, 1});
}

// ---------------------------------------------------------------------------------------------------------
// The meadow

constexpr int GRASS_NUM = 80;
// The tufts' field; top and bottom are heights on the screen, so the top is the far edge just
// below the horizon.
constexpr float GRASS_LEFT = -900.0f, GRASS_RIGHT = 1500.0f, GRASS_TOP = -110.0f, GRASS_BOTTOM = -1400.0f;

constexpr Vec3 SUN_POS{-50, 330};  // behind the clouds, until they part

}  // namespace

// The order matters: the lights take their depths from the finished clouds, and the shared depth
// counter grows from sky to clouds to field.
void Scenery::Build(UIPanel& panel, Pictures& pictures) {
    BuildSky(panel.gameObject(), pictures);
    pictures.depth += 10;
    BuildClouds(panel.gameObject(), pictures);
    BuildLights(panel.gameObject());
    BuildField(panel.gameObject(), pictures);
    BuildRain(panel.gameObject(), pictures);
}

void Scenery::BuildSky(GameObject& bg, Pictures& pictures) {
    // The pieces of the sunny sky overlap by a pixel or two so that no gap shows: this fill starts
    // at 930 while the gradient below it reaches up to 931.
    pictures.Solid(bg, "sky_sunny_fill", SKY_TOP, FIELD_WIDTH, 1600, {0, 930}, Pivot::BOTTOM);
    pictures.Solid(bg, "sky_sunny_gradMid", SKY_MIDDLE, FIELD_WIDTH, 902, {0, 480}, Pivot::CENTER);
    pictures.Gradient(bg, "sky_sunny_gradTop", SKY_TOP, SKY_MIDDLE, 400, {0, 931}, Pivot::TOP);
    pictures.Gradient(bg, "sky_sunny_gradBottom", SKY_MIDDLE, SKY_LOW, 400, {0, 31}, Pivot::TOP);
    CommonSprite* rays = pictures.Add(bg, "sun_rays", "sun_rays", SUN_POS);
    // One full turn in 30 seconds, at even speed, so the loop has no visible start.
    MyTween::Add(&rays->gameObject(), 30.0f, 0.0f, MyTween::Loop::LOOP)
        ->Rotate({0, 0, -360}, &MyTween::EaseLiner);
    pictures.Add(bg, "sun", "sun", SUN_POS);

    const Color top = Color::Rgb(0x838383), low = Color::Rgb(0xE1E1E1);
    const Vec3 pos = GROUND_POS - Vec3(0, 2);
    // The cloudy sky is two sprites, kept as members because HideCloudTween fades both. The
    // gradient ends at 568 and this fill starts at 567, again one pixel of overlap.
    sky_cloudy_fill =
        pictures.Solid(bg, "sky_cloudy_fill", top, FIELD_WIDTH, 1900, pos + Vec3(0, 619), Pivot::BOTTOM);
    sky_cloudy = pictures.Gradient(bg, "sky_cloudy", top, low, 620, pos, Pivot::BOTTOM);
    BuildRed(bg, pictures, "RED_SOLID_SKY", Pivot::BOTTOM);
}

// Colours what is behind it when the tower falls.
void Scenery::BuildRed(GameObject& bg, Pictures& pictures, std::string name, Pivot pivot) {
    // Hung at the horizon: the pivot decides whether it spreads up over the sky or down over the
    // ground.
    CommonSprite* red = pictures.Solid(bg, std::move(name), RED_SOLID, FIELD_WIDTH, 2600, GROUND_POS, pivot);
    red->GetSprite()->SetMaterial(MiniGameToolbox::CreateMaterial(MiniGameToolbox::BlendMode::Multiply));
    // Invisible until something raises its alpha; Redden puts it on the list of what to colour.
    red->SetAlpha(0.0f);
    pictures.Redden(red);
}

void Scenery::BuildClouds(GameObject& bg, Pictures& pictures) {
    GameObject* clouds = Util::CreateGameObject(&bg, "Clouds");
    GameObject* moveLeft = Util::CreateGameObject(clouds, "MoveLeft");
    // Half a turn about the upright axis mirrors all that hangs below, positions as well as
    // pictures.
    moveLeft->transform().SetLocalAngles({0, 180, 0});
    // From the farthest row to the nearest, because the depth grows with each and near clouds must
    // cover far ones.
    for (int row = CLOUD_USE_NUM - 1; row >= 0; --row) {
        const CloudRow& look = CLOUDS[row];
        const std::string number = std::to_string(row + 1);
        GameObject* object =
            Util::CreateGameObject(row < CLOUD_MOVE_LEFT_IDX ? clouds : moveLeft, "Cloud" + number);
        // From about 1.07 for the nearest row down to 0.8 for the farthest. The scale sits on the
        // outer object, so the holder inside can be moved without touching it.
        object->transform().SetLocalScale(
            Scale((1.0f - static_cast<float>(row + 1) / CLOUD_USE_NUM) * 0.3f + 0.8f));
        GameObject* holder = Util::CreateGameObject(object, "Cloud" + number);
        pictures.depth += 1;  // room for what comes out of it
        // Remembered because the three pieces of a row share one depth, whatever adding them does
        // to the counter.
        const Order depth = pictures.depth;

        CommonSprite* tile = pictures.Tiled(*holder, "cloudC" + number, look.tile, 0, {}, Pivot::TOP_RIGHT);
        tile->SetImage(look.tile);  // its own size, to reckon with
        // At least 1, because the next line divides by it.
        const int32_t tileWidth = std::max(tile->width(), 1);
        // Whole tiles only, so that the left end meets the pattern at a tile's border.
        const int32_t width = CLOUD_BASE_WIDTH / tileWidth * tileWidth;
        tile->SetImageSize(width, tile->height());
        CommonSprite* right =
            pictures.Add(*holder, "cloudR" + number, look.end, look.endOffset, Pivot::TOP_LEFT);
        // The mirrored counterpart of the right end: for a width of 5600 and an offset of -0.5 it
        // lies at -5599.5, again half a pixel over the tile.
        const Vec3 leftEnd{-static_cast<float>(width) - look.endOffset.x, look.endOffset.y};
        CommonSprite* left = pictures.Add(*holder, "cloudL" + number, look.end, leftEnd, Pivot::TOP_LEFT);
        left->transform().SetLocalAngles({0, 180, 0});
        for (CommonSprite* sprite : {tile, right, left}) {
            sprite->SetDepth(depth);
            sprite->SetColor(look.color);
            pictures.Redden(sprite);
        }
        pictures.depth = depth + 1;
        // The holder is what OnFrame and HideCloudTween move; the tile is kept for its width and
        // depth.
        m_clouds[static_cast<size_t>(row)] = {holder, tile, static_cast<float>(tileWidth)};
    }
}

// Uses Pictures of its own, since each light gets its depth from its cloud row and must not
// disturb the shared counter. Needs the clouds to be built.
void Scenery::BuildLights(GameObject& bg) {
    Pictures pictures;
    const auto depthBehind = [this](int row) {
        // The free depth that BuildClouds left under each row: in front of the row behind, but
        // hidden by its own cloud.
        return m_clouds[static_cast<size_t>(row)].cloud->GetDepth() - 1;
    };
    GameObject* ladders = Util::CreateGameObject(&bg, "Ladders");
    for (const Light& light : LADDERS) {
        GameObject* holder = Util::CreateGameObject(ladders, "ladders" + std::to_string(light.row + 1));
        const Vec3 angles{0, light.isSecond ? 180.0f : 0.0f, 0};
        holder->transform().SetLocalPosition(light.pos);
        holder->transform().SetLocalAngles(angles);
        CommonSprite* ladder = pictures.Add(*holder, "ladder", "angelladder_02", {-30, 0}, Pivot::TOP);
        ladder->transform().SetLocalScale(Scale(LightScale(light.row)));
        ladder->SetDepth(depthBehind(light.row));
        constexpr float SWAY_TIME = 4.0f;
        // The holder sways rather than the beam, so the beam swings from its top in the clouds,
        // between its rest and 2.5 degrees.
        MyTween* sway = MyTween::Add(holder, SWAY_TIME, 0.0f, MyTween::Loop::PING_PONG_LOOP)
                            ->Rotate(angles + Vec3(0, 0, 2.5f), &MyTween::EaseLiner);
        // Starts each row at another point of the swing so that they don't move in step: row 3
        // begins about 1.09 seconds in.
        sway->time = static_cast<float>(light.row) / CLOUD_USE_NUM * SWAY_TIME;
        m_ladders.push_back({holder, ladder});
    }
    GameObject* lightnings = Util::CreateGameObject(&bg, "Lightnings");
    for (const Light& light : LIGHTNING) {
        CommonSprite* sprite =
            pictures.Add(*lightnings, "lightning" + std::to_string(light.row + 1),
                         light.isSecond ? "lightning_02" : "lightning_01", light.pos, Pivot::TOP);
        sprite->transform().SetLocalScale(Scale(LightScale(light.row)));
        sprite->SetDepth(depthBehind(light.row));
        // Lightning stays invisible until LightningAnim lights it.
        sprite->SetAlpha(0.0f);
        m_lightning.push_back(sprite);
    }
}

void Scenery::BuildField(GameObject& bg, Pictures& pictures) {
    pictures.depth += 10;
    pictures.Solid(bg, "ground", GROUND_COLOR, FIELD_WIDTH, 2000, GROUND_POS, Pivot::TOP);
    // Its foot is 20 below the horizon, so the row of trees overlaps the ground's edge.
    CommonSprite* tree =
        pictures.Tiled(bg, "tree", "tree_01", FIELD_WIDTH, GROUND_POS - Vec3(0, 20), Pivot::BOTTOM);
    pictures.Redden(tree);
    // Thicker and smaller towards the horizon; the same meadow in every game.
    GameObject* grasses = Util::CreateGameObject(&bg, "Grasses");
    // A fixed seed, so the order of the draws is part of the look: one more draw in the loop would
    // move the tufts that follow.
    Random dice(17);
    for (int i = 0; i < GRASS_NUM; ++i) {
        const float near = static_cast<float>(i) / GRASS_NUM;
        // Squaring crowds the tufts at the horizon: tuft 0 lies at -110, tuft 40 at -432.5 and the
        // last near -1368.
        const Vec3 pos{dice.Float(GRASS_LEFT, GRASS_RIGHT), Lerp(GRASS_TOP, GRASS_BOTTOM, near * near)};
        CommonSprite* grass =
            pictures.Add(*grasses, "grass" + std::to_string(i + 1), i % 2 == 0 ? "turf_01" : "turf_02", pos);
        grass->transform().SetLocalScale(Scale(Lerp(0.5f, 1.2f, near)));
    }
    BuildRed(bg, pictures, "RED_SOLID_GROUND", Pivot::TOP);
}

// Brings the weather back to the start of a play. The routines must stop first, or one of them
// could unroll a beam again after it has been folded.
void Scenery::Reset() {
    StopRoutines();  // beams that unroll, and the storm
    // Only forgets the handles; the flips themselves ended with StopRoutines.
    _thunderFlipCoroutineList.clear();
    m_rain->SetActive(false);
    // A width of 0 hides a beam even at full alpha, which ShowLadder relies on during its delay.
    for (const Ladder& ladder : m_ladders) SetSpVertex(*ladder.ladder, 0.0f);
    for (size_t row = 0; row < m_clouds.size(); ++row)
        m_clouds[row].cloudMoveObj->transform().SetLocalPosition(CLOUD_BASE_POS + CLOUDS[row].offset);
    m_drifts = true;
}

// ---------------------------------------------------------------------------------------------------------
// Clouds

void Scenery::OnFrame() {
    // HideCloudTween moves the same holders by tween, and both at once would fight over the
    // position.
    if (!m_drifts) return;
    for (int row = 0; row < CLOUD_USE_NUM; ++row) {
        const Cloud& cloud = m_clouds[static_cast<size_t>(row)];
        const Vec3 start = CLOUD_BASE_POS + CLOUDS[row].offset;
        Vec3 pos = cloud.cloudMoveObj->transform().LocalPosition();
        pos.x += DriftSpeed(row) * Time::Delta();
        // Takes off exactly the eight tiles instead of going back to the start, so what a long
        // frame overshot is kept and the drift stays even.
        if (pos.x >= start.x + TILES_A_ROUND * cloud.tileWidth) pos.x -= TILES_A_ROUND * cloud.tileWidth;
        cloud.cloudMoveObj->transform().SetLocalPosition(pos);
    }
}

// Drives the clouds out of the view and fades the grey sky. Drifting stays off until the next
// Reset.
void Scenery::HideCloudTween(float baseTime, const Camera& camera) {
    m_drifts = false;
    const float halfView = 0.5f * camera.Size() * MiniGameToolbox::screenSize().x;
    // More than the whole width of the view, and at least 2000: a view 1920 wide gives 2220.
    const float way = std::max(2000.0f, 2.0f * halfView + 300.0f);
    for (int row = 0; row < CLOUD_USE_NUM; ++row) {
        const Cloud& cloud = m_clouds[static_cast<size_t>(row)];
        GameObject& object = *cloud.cloudMoveObj;
        // The edge of the view, in the row's own coordinates. In mirrored rows these are mirrored
        // too, so the same sum drives them out on the other side.
        const float seen =
            MiniGameToolbox::CalInverseTransformPoint(object, camera.gameObject()).x - halfView;
        Vec3 pos = object.transform().LocalPosition();
        // By whole tiles to where its left end is nearest: the eye sees no jump, and it is soon gone.
        const float gone = seen + static_cast<float>(cloud.cloud->width());
        // trunc rounds towards zero, so the row stops less than a tile short of that position and
        // never jumps past it: from 2600 to 5000 with tiles of 700 it takes three and lands at
        // 4700.
        pos.x += cloud.tileWidth * std::trunc((gone - pos.x) / cloud.tileWidth);
        object.transform().SetLocalPosition(pos);
        // Each farther row takes 0.05 seconds longer, so the last needs half a second more than
        // baseTime, while the sky has faded after baseTime.
        MyTween::Add(&object, 0.05f * static_cast<float>(row) + baseTime)
            ->Move({gone + way, pos.y, pos.z}, &MyTween::EaseLiner);
    }
    sky_cloudy->Fade(0.0f, baseTime, &MyTween::EaseLiner);
    sky_cloudy_fill->Fade(0.0f, baseTime, &MyTween::EaseLiner);
}

// ---------------------------------------------------------------------------------------------------------
// Sunbeams

void Scenery::ShowLadder(size_t index, float delay) {
    Ref<CommonSprite> ladder = m_ladders[index].ladder;
    // HideLadders may have faded it in an earlier play. It still can't be seen here, as its width
    // is 0 until Unroll widens it.
    ladder->SetAlpha(1.0f);
    StartRoutine(Unroll(ladder, delay));
}

Routine Scenery::Unroll(Ref<CommonSprite> ladder, float delay) {
    co_await Seconds(delay);
    co_await MiniGameToolbox::Progress(1.0f, Bind([ladder](float part) {
                                           // One minus the cosine starts slowly and ends at full
                                           // width: halfway through the second the beam has about
                                           // 0.29 of it.
                                           SetSpVertex(*ladder,
                                                       1.0f - static_cast<float>(Cos(part * PI * 0.5f)));
                                       }));
}

void Scenery::ShowLadders() {
    // Beams in the same row as the first open at once, those of the farther row 0.55 seconds
    // later.
    for (size_t i = 0; i < FAR_LADDER; ++i) ShowLadder(i, LADDERS[i].row == LADDERS[0].row ? 0.0f : 0.55f);
}

void Scenery::ShowFarLadder() { ShowLadder(FAR_LADDER, 0.0f); }

void Scenery::HideLadders(float time) {
    Sound(SeType::GIRISIEN_SE03, 1.0f, 0.16f);
    for (const Ladder& ladder : m_ladders) {
        // How far out the beam hangs, 0 in the middle and 1 at 800. The outer ones go first: at
        // 670 the delay is about 0.11 seconds, at -215 about 0.48.
        const float side = std::abs(ladder.ladderRotObj->transform().LocalPosition().x) / 800.0f;
        const Vec3 scale = ladder.ladder->transform().LocalScale();
        MyTween::Add(&ladder.ladder->gameObject(), time, 0.65f * std::clamp(1.0f - side, 0.0f, 1.0f))
            ->FadeUIWidget(0.0f, &MyTween::EaseSineInOut)
            ->Scale({scale.x * 1.3f, scale.y, scale.z}, &MyTween::EaseSineInOut);
    }
}

// Narrows the beams to a line instead of fading them. The caller has to run the routine it gets
// back.
Routine Scenery::RollUpLadders(float time) {
    return MiniGameToolbox::Progress(time, Bind(this, [this](float part) {
                                         const float width = MyTween::EaseSineInOut(1.0f, 0.0f, part);
                                         for (const Ladder& ladder : m_ladders)
                                             if (ladder.ladder->vlb_x > width)
                                                 SetSpVertex(*ladder.ladder, width);
                                     }));
}

// ---------------------------------------------------------------------------------------------------------
// Rain, on everybody

void Scenery::BuildRain(GameObject& bg, Pictures& pictures) {
    constexpr int32_t DROPS = 110;
    constexpr Order BEFORE_ALL = 20;
    // A panel of its own, so the drops can lie before the other panels and be switched on and off
    // together.
    m_rain = &AddPanel(bg, "Rain", BEFORE_ALL)->gameObject();
    for (int32_t i = 0; i < DROPS; ++i) {
        m_drops.push_back(
            pictures.Solid(*m_rain, "drop", Color::Rgb(0xE4F7FF, 0.85f), 6, 90, {}, Pivot::CENTER));
        // Along the path they fall: the tangent of 12 degrees is about 0.21, the SLANT in Rain.
        // Change both together.
        m_drops.back()->transform().SetLocalAngles({0, 0, -12});
    }
    m_rain->SetActive(false);
}

void Scenery::StartRain() { StartRoutine(Rain()); }

// Computes each drop from the time alone, so nothing is remembered from frame to frame and the 110
// sprites are used again and again.
Routine Scenery::Rain() {
    constexpr float WIDTH = 2200.0f, HEIGHT = 1900.0f, FALL = 0.55f, SLANT = 0.21f;
    constexpr float ACROSS = 0.754878f, AFTER = 0.569840f;  // spread evenly, never in a row
    constexpr float HEARD = 4.0f, POURS = 0.7f;             // not over the verdict
    m_rain->SetActive(true);
    float next = 0.0f;
    for (float t = 0.0f;; t += Time::Delta()) {
        // Sounds at 0, 0.7 and so on to 3.5 seconds, six times in all; the drops go on falling.
        if (t >= next && t < HEARD) {
            Sound(SeType::CAFE_POUR, 0.7f);
            next += POURS;
        }
        for (size_t i = 0; i < m_drops.size(); ++i) {
            const auto drop = static_cast<float>(i);
            // Falls this drop has made. The whole part counts the rounds, the rest is how far down
            // it is. Drop 1 after 1.1 seconds: 2 - 0.57 = 1.43, so it is 0.43 down its second
            // fall.
            const float way = t / FALL - std::fmod(drop * AFTER, 1.0f);
            // The round is part of the sum, so a drop comes down in another column each time. Drop
            // 1 in its second round: 8 * 0.754878 leaves 0.039, far to the left.
            const float x = std::fmod((drop + 7.0f * std::floor(way)) * ACROSS, 1.0f) - 0.5f;
            const float y = 0.5f - (way - std::floor(way));
            // Before its first fall a drop has a negative way and stays hidden, so the rain sets
            // in at the top instead of filling the screen at once.
            m_drops[i]->gameObject().SetActive(way > 0.0f);
            // The second term shifts a drop to the right at the top and to the left at the bottom,
            // which makes the fall slant.
            m_drops[i]->transform().SetLocalPosition({x * WIDTH + y * HEIGHT * SLANT, y * HEIGHT});
        }
        co_await NextFrame();
    }
}

// ---------------------------------------------------------------------------------------------------------
// Lightning

void Scenery::StartLightning() { StartRoutine(LightningAnim()); }

// One round lights all eight in a new random order, waits until the last has faded and starts
// again.
Routine Scenery::LightningAnim() {
    constexpr float FLASH_TIME = 0.16f, BOLT_TIME = 0.15f, STEP = 0.08f;
    while (true) {
        std::vector<float> delays;
        // The delays 0, 0.08 up to 0.56. Each is drawn once and taken out, so no two lights start
        // together.
        for (size_t i = 0; i < m_lightning.size(); ++i) delays.push_back(STEP * static_cast<float>(i));
        for (size_t i = 0; i < m_lightning.size(); ++i) {
            const auto drawn = delays.begin() + Chance().Int(0, static_cast<int32_t>(delays.size()));
            const float delay = *drawn;
            delays.erase(drawn);
            Ref<CommonSprite> light = m_lightning[i];
            if (!LIGHTNING[i].isSecond) {
                MyTween* flash = light->Fade(0.0f, 1.0f, FLASH_TIME, delay, &MyTween::EaseSineOut);
                // Fades out only after the flash has reached full brightness, with a pause of 0.2
                // seconds between.
                flash->OnFinish =
                    Bind(this, [light] { light->Fade(1.0f, 0.0f, 0.3f, 0.2f, &MyTween::EaseSineOut); });
                continue;
            }
            _thunderFlipCoroutineList.push_back(StartRoutine(FlipThunderAnim(&light->gameObject())));
            // Waits 610 above its place, already at full alpha, and shoots down when its delay is
            // over.
            light->transform().SetLocalPosition(LIGHTNING[i].pos + Vec3(0, 610));
            light->SetAlpha(1.0f);
            MyTween* bolt = MyTween::Add(&light->gameObject(), BOLT_TIME, delay)
                                ->Move(LIGHTNING[i].pos, &MyTween::EaseSineOut);
            bolt->OnFinish =
                Bind(this, [light] { light->Fade(1.0f, 0.0f, 0.25f, 0.1f, &MyTween::EaseSineOut); });
        }
        // The last one, until it has faded.
        co_await Seconds(STEP * static_cast<float>(m_lightning.size() - 1) + FLASH_TIME + 0.5f);
        // The flips never end by themselves. Left running, they would add up with those of the
        // next round and mirror the same bolt twice.
        for (RoutineHandle& one : _thunderFlipCoroutineList) one.Stop();
        _thunderFlipCoroutineList.clear();
        co_await NextFrame();
    }
}

// Makes a bolt flicker by mirroring it every 0.05 seconds. Only the sign of x changes, so the size
// from BuildLights is kept.
Routine Scenery::FlipThunderAnim(Ref<GameObject> bolt) {
    for (;; co_await Seconds(0.05f))
        bolt->transform().SetLocalScale(bolt->transform().LocalScale() * Vec3(-1, 1, 1));
}

}  // namespace game::nanametower
