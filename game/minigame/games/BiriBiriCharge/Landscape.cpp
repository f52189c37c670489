/*
 * Lays out the meadow in one pass from the sky down to the bushes, then drifts the clouds each
 * frame and fades the cloudy look in and out. Build has to run before ChangeSky, because it
 * creates the second sky and the dark filter that ChangeSky hands to Shade. The clouds are kept in
 * a list with their own progress, from which OnFrame works out where they are.
 */
#include "game/minigame/games/BiriBiriCharge/Landscape.h"

#include <cmath>

#include "engine/kernel/Time.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/minigame/framework/toolbox/CoversView.h"
#include "game/minigame/framework/toolbox/Pictures.h"
#include "game/minigame/games/BiriBiriCharge/Stage.h"

namespace game::biribiricharge {
namespace {

constexpr float WIDTH = 2400.0f;  // of a window that fills a computer's screen
constexpr Color SKY_SOLID_COLOR = Color::Rgb(0x4FACFE), GROUND_COLOR = Color::Rgb(0x63BC42);
constexpr Vec3 GROUND_POS(0, 300), BOSS_SHADOW_POS(224, 155);
constexpr Vec2 GROUND_SIZE(WIDTH, 1600);
constexpr float FILTER_CLOUDY_ALPHA = 60.0f / 255.0f;
constexpr float CLOUD_EDGE = WIDTH * 0.5f;
constexpr float GRASS_SPREAD = 1120.0f;

constexpr struct {
    std::string_view picture;
    Vec3 pos;
} GRASS[] = {
    {"flowers_1", {150, -10}},   {"grass_1", {450, -110}},    {"grass_1", {585, 190}},
    {"flowers_2", {-350, 20}},   {"grass_2", {-100, 135}},    {"grass_3", {-28, 182}},
    {"grass_3", {-422, 160}},    {"grass_3", {392, 155}},     {"grass_3", {-272, -5}},
    {"grass_3", {310, 125}},     {"grass_3", {10, -110}},     {"grass_3", {-435, -120}},
    {"flowers_1", {-330, -150}}, {"flowers_2", {-250, -500}}, {"grass_4", {-510, -575}},
    {"grass_4", {-465, -900}},   {"flowers_2", {310, -560}},  {"grass_4", {-90, -780}},
    {"grass_4", {250, -920}},    {"flowers_1", {330, -300}},  {"grass_5", {-18, -405}},
    {"grass_5", {-300, -574}},   {"grass_5", {-360, -230}},   {"grass_5", {-190, -315}},
    {"grass_5", {215, 195}},     {"grass_5", {585, 25}},      {"grass_5", {175, -270}},
    {"grass_5", {-120, -255}},   {"grass_5", {510, -325}},    {"grass_5", {85, 100}},
};

// Mown stripes, wider the nearer they are.
struct Band {
    float below, scale;  // the horizon
};
constexpr Band BANDS[] = {{90, 0.5f}, {200, 0.8f}, {380, 1.3f}, {660, 2.0f}};
constexpr Vec3 PATH_POS(-46, 300);
constexpr float PATH_SCALE = 1.7f;

}  // namespace

void Landscape::Build(Vec2 screen, float top) {
    Random& dice = Chance();
    Pictures pictures{ATLAS};
    GameObject& panel = gameObject();
    // Fills the space above the screen's upper edge and reaches 2 units below it, so that no gap
    // shows against the sky picture.
    pictures.Solid(panel, "sky_solid", SKY_SOLID_COLOR, {WIDTH, 500}, {0, screen.y / 2 - 2}, Pivot::BOTTOM);
    pictures.Add(panel, "sky1", "bg_sky_1", {0, screen.y / 2}, Pivot::TOP)
        ->SetImageSize({WIDTH, screen.y * 0.6f});

    GameObject* clouds = Util::CreateGameObject(&panel, "Clouds");
    // Seven rows of three clouds. Each row lies 140 lower than the one before, and a random part
    // of the height keeps the rows from looking ruled.
    for (int i = 0; i < 21; ++i) {
        const int row = i / 3, column = i % 3;
        const float y = top - 140.0f * static_cast<float>(row) - 160.0f + 100.0f * dice.Float();
        CommonSprite* picture = pictures.Add(*clouds, "cloud", i % 2 ? "cloud_2" : "cloud_1", {0, y});
        picture->transform().SetLocalScale(Scale(dice.Float(0.8f, 1.0f)));
        // Clouds in a row are a third of the way apart, and even rows are shifted by a sixth. Row
        // 0 starts at 1/6, 1/2 and 5/6, row 1 at 0, 1/3 and 2/3, so neighbouring rows don't line
        // up.
        const float part = static_cast<float>(column) / 3.0f + (row % 2 ? 0.0f : 1.0f / 6.0f);
        // The random travel time gives the clouds different speeds. Their x is still 0 here;
        // OnFrame sets it from the part.
        cloud.push_back({picture, 40.0f + 20.0f * dice.Float(), part});
    }
    sky2 = pictures.Add(panel, "sky2", "bg_sky_2", GROUND_POS, Pivot::BOTTOM);
    sky2->SetSpriteType(UIBasicSprite::Type::TILED);
    // Tiled at three times its own width, so the picture repeats sideways instead of being
    // stretched.
    sky2->SetImageSize(3 * sky2->width(), sky2->height());
    sky2->transform().SetLocalScale(Scale(1.35f));

    CommonSprite* ground = pictures.Solid(panel, "ground", GROUND_COLOR, GROUND_SIZE, GROUND_POS, Pivot::TOP);
    pictures.Add(ground->gameObject(), "ground_filter", "lawn_gradation", {}, Pivot::TOP)
        ->SetImageSize(GROUND_SIZE);
    for (const Band& band : BANDS) {
        CommonSprite* picture = pictures.Add(panel, "band", "band", GROUND_POS - Vec3(0, band.below));
        picture->SetSpriteType(UIBasicSprite::Type::TILED);
        // The width is divided by the scale that is applied next, so each band ends up 2400 wide:
        // at scale 0.5 it is 4800 before scaling. The height isn't corrected, which makes near
        // bands thicker.
        picture->SetImageSize({WIDTH / band.scale, static_cast<float>(picture->height())});
        picture->transform().SetLocalScale(Scale(band.scale));
    }
    pictures.Add(panel, "path", "path", PATH_POS, Pivot::TOP)->transform().SetLocalScale(Scale(PATH_SCALE));
    GameObject* grasses = Util::CreateGameObject(&panel, "Grasses");
    for (const auto& grass : GRASS)
        pictures.Add(
            *grasses, "grass", grass.picture,
            grass.pos + Vec3(static_cast<float>(dice.Int(-10, 10)), static_cast<float>(dice.Int(-10, 10))));
    // Each half of the grass is copied past the opposite side, without the random shift. A tuft at
    // x -350 appears again at 770, and one at 450 again at -670.
    for (float side : {-1.0f, 1.0f})  // wide windows see more of it
        for (const auto& grass : GRASS)
            if (grass.pos.x * side < 0.0f)
                pictures.Add(*grasses, "grass", grass.picture, grass.pos + Vec3(side * GRASS_SPREAD, 0));
    bossShadow = pictures.Add(panel, "bossShadow", "enemy_shadow", BOSS_SHADOW_POS);
    bossShadow->transform().SetLocalScale({0.75f, 0.85f, 1.0f});
    GameObject* bushes = Util::CreateGameObject(&panel, "Bushes");
    // Runs from the right edge to the left, each bush overlapping the last by 120. The picture has
    // to be wider than 120, or x would never fall and the loop wouldn't end.
    for (float x = WIDTH * 0.5f; x > WIDTH * -0.5f;) {
        const CommonSprite* bush = pictures.Add(*bushes, "bush", "bush", GROUND_POS + Vec3(x, 0));
        x -= static_cast<float>(bush->width() - 120);
    }
    filter_cloudy = pictures.Solid(panel, "filter_cloudy", {0, 0, 0}, screen * 1.5f, {}, Pivot::CENTER);
    filter_cloudy->gameObject().AddComponent<CoversView>();
    // Starts under a clear sky without a fade, with both cloudy layers switched off.
    ChangeSky(false, true);
}

void Landscape::OnFrame() {
    for (Cloud& one : cloud) {
        // The part runs from 0 to 1 and wraps with its remainder kept, so a long frame doesn't
        // shift a cloud's rhythm. Part 0 is x 1200, 0.25 is 600 and 1 would be -1200, so clouds
        // drift from right to left.
        one.part = std::fmod(one.part + static_cast<float>(Time::Delta()) / one.time, 1.0f);
        const Vec3 pos = one.picture->transform().LocalPosition();
        one.picture->transform().SetLocalPosition({CLOUD_EDGE * (1.0f - 2.0f * one.part), pos.y});
    }
}

void Landscape::ChangeSky(bool cloudy, bool immediately) {
    // The second sky covers fully, while the filter stops at 60/255, about 0.24, and only dims the
    // scene.
    Shade(*sky2, 1.0f, cloudy, immediately);
    Shade(*filter_cloudy, FILTER_CLOUDY_ALPHA, cloudy, immediately);
}

void Landscape::Shade(CommonSprite& sprite, float alpha, bool show, bool immediately) {
    // An earlier fade is stopped first, so that a fade-out can't finish later and switch off a
    // sprite that is being shown again.
    sprite.ClearMyTween();
    if (immediately) {
        sprite.SetAlpha(show ? alpha : 0.0f);
        sprite.gameObject().SetActive(show);
    } else if (show) {
        sprite.gameObject().SetActive(true);
        sprite.Fade(0.0f, alpha, 1.0f);
    } else if (sprite.gameObject().ActiveSelf()) {
        const Ref<GameObject> object = &sprite.gameObject();
        // The object is switched off only once the fade has finished, as doing it now would make
        // the sprite vanish at once.
        sprite.Fade(0.0f, 0.3f)->OnFinish = Bind(&sprite, [object] { object->SetActive(false); });
    }
}

}  // namespace game::biribiricharge
