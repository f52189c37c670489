/*
 * Builds the sprites of a night sky from an atlas: the earth with its outline and shine, and a
 * grid of small twinkling stars. Both go through CreateRenderer, which sets sprite, mask and
 * scale, and the stars twinkle by the endless tween from Swing. Nothing is kept here: the caller
 * holds the returned references and gives out the drawing orders.
 */
#include "game/scene/SpaceScenery.h"

#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/core/ViewArea.h"

namespace game {
namespace {

constexpr int32_t MOB_STAR_X_NUM = 4;
constexpr int32_t MOB_STAR_Y_NUM = 7;
constexpr float MOB_STAR_SCALE_MIN = 0.2f;
constexpr float MOB_STAR_SCALE_MAX = 0.8f;
constexpr float MOB_STAR_SCALE_TIME_MIN = 1.0f;
constexpr float MOB_STAR_SCALE_TIME_MAX = 1.2f;
constexpr float MOB_STAR_REST_TIME = 0.2f;

}  // namespace

SpriteRenderer* SpaceScenery::CreateRenderer(GameObject* parent, std::string name, const SpaceAtlas& atlas,
                                             std::string_view sprite, MaskInteraction interaction,
                                             float scale) {
    auto* renderer = Util::CreateObject<SpriteRenderer>(parent, std::move(name));
    renderer->SetSprite(Sprite::FromAtlas(atlas, sprite));
    renderer->SetMaskInteraction(interaction);
    renderer->transform().SetLocalScale(Scale(scale));
    return renderer;
}

// Rests for restTime at both ends. The tween has nothing to change until the caller appends a Move
// or a Scale.
MyTween* SpaceScenery::Swing(GameObject& object, float time, float restTime) {
    MyTween* tween = MyTween::Add(&object, time, 0.0f, MyTween::Loop::PING_PONG_LOOP);
    tween->SetLoopDelay(restTime);
    tween->SetPingPongDelay(restTime);
    return tween;
}

SpaceScenery::Earth SpaceScenery::CreateEarth(GameObject* parent, const SpaceAtlas& space,
                                              MaskInteraction interaction) {
    SpriteRenderer* globe = CreateRenderer(parent, "Earth", space, "earth_1", interaction);
    GameObject* earth = &globe->gameObject();
    // The other three hang below the globe, so moving the globe moves them all. The values must
    // follow the order of the fields in Earth.
    return {globe, CreateRenderer(earth, "Earth Out Line", space, "earth_1_outline_white", interaction, 2.0f),
            CreateRenderer(earth, "Earth Bg", space, "earth_1_outline", interaction, 2.0f),
            CreateRenderer(earth, "Earth Bg Effect", space, "bg_earth_light", interaction, 6.0f)};
}

Order SpaceScenery::Earth::SetSortingOrder(Order order) {
    // From 10, the background gets 10, the outline 11 and the globe 12, and 13 comes back.
    for (const auto& part : {bg, outLine, globe}) part->SetSortingOrder(order++);
    return order;
}

std::vector<Ref<SpriteRenderer>> SpaceScenery::CreateMobStars(GameObject* parent, const SpaceAtlas& space,
                                                              MaskInteraction interaction) {
    return CreateMobStars(parent, space, interaction,
                          {ViewArea::ViewWidth(), ViewArea::ViewHeight(), MOB_STAR_X_NUM, MOB_STAR_Y_NUM});
}

std::vector<Ref<SpriteRenderer>> SpaceScenery::CreateMobStars(GameObject* parent, const SpaceAtlas& space,
                                                              MaskInteraction interaction,
                                                              const Field& field) {
    Random& random = Chance();
    // The outer columns and rows lie on the edges of the field, so it needs at least two of each,
    // or this divides by zero. A width of 750 with 4 columns gives 250.
    const float columnWidth = static_cast<float>(field.width) / static_cast<float>(field.columns - 1);
    const float rowHeight = static_cast<float>(field.height) / static_cast<float>(field.rows - 1);
    // Up to 0.4 of the spacing to either side, so neighbours cannot meet: at 250 each strays by
    // 100 at most, which leaves 50 between them.
    auto around = [&](float size) { return random.Float(-size / 2.5f, size / 2.5f); };

    std::vector<Ref<SpriteRenderer>> stars;
    for (int32_t row = 0; row < field.rows; ++row) {
        for (int32_t column = 0; column < field.columns; ++column) {
            SpriteRenderer* star =
                CreateRenderer(parent, "Mob Star", space, "bg_kira_1", interaction, MOB_STAR_SCALE_MAX);
            float x = static_cast<float>(field.width / 2) - columnWidth * static_cast<float>(column);
            float y = static_cast<float>(field.height / 2) - rowHeight * static_cast<float>(row);
            star->transform().SetLocalPosition({-(x + around(columnWidth)), -(y + around(rowHeight))});
            float duration = random.Float(MOB_STAR_SCALE_TIME_MIN, MOB_STAR_SCALE_TIME_MAX);
            MyTween* twinkle = Swing(star->gameObject(), duration, MOB_STAR_REST_TIME);
            // The star was made at the largest scale, so it shrinks from 0.8 to 0.2 first and then
            // grows back.
            twinkle->Scale(Scale(MOB_STAR_SCALE_MIN), &MyTween::EaseSineInOut);
            // Starts each star at a point of its own, otherwise all would begin to shrink
            // together.
            twinkle->time = random.Float(0.0f, duration);
            stars.push_back(star);
        }
    }
    return stars;
}

}  // namespace game
