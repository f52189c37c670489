/*
 * Builds the scenery in layers, each with a ratio that says how fast it passes on the screen when
 * the camera moves. Create() makes them all at once and notes the layers and the clouds. From then
 * on Scroll() shifts whole layers, while OnFrame() moves the clouds inside theirs, so neither
 * undoes the other's work.
 */
#include "game/minigame/games/ZazavuzOredu/Landscape.h"

#include "engine/base/Numbers.h"
#include "engine/kernel/Phone.h"
#include "game/core/Util.h"

namespace game::zazavuzoredu {
namespace {

constexpr float RANGE_WIDTH = 3600.0f, GROUND_Y = -490.0f;
constexpr int CLOUD_NUM = 14;
constexpr Color SKY_TOP = Color::Rgb(0x3FA9F5), SKY_LOW = Color::Rgb(0xD9F4FF);
constexpr Color MEADOW = Color::Rgb(0x9ACB4B), SOIL = Color::Rgb(0x6FA23A);

}  // namespace

Landscape* Landscape::Create(GameObject& field) {
    auto* landscape = Util::CreateObject<Landscape>(&field, "Bg");
    GameObject& bg = landscape->gameObject();
    const auto layer = [&](std::string name, float ratio) -> GameObject& {
        GameObject* object = Util::CreateGameObject(&bg, std::move(name));
        landscape->m_layers.push_back({object, ratio});
        return *object;
    };
    const auto solid = [](GameObject& parent, Color top, Color low, Vec2 size, Vec3 pos, Order depth,
                          Pivot pivot) {
        CommonSprite* sprite = Put(parent, "Solid", "common_solid", pos, depth, pivot);
        sprite->SetImageSize(size);
        sprite->SetGradientionColor(top, low);
        sprite->SetGradientApply(true);
    };
    solid(layer("Sky", 0.0f), SKY_TOP, SKY_LOW, {4000, 3600}, {0, GROUND_Y - 300.0f}, Depths::SKY,
          Pivot::BOTTOM);

    GameObject& clouds = layer("Clouds", 0.2f);
    // The seed is fixed, so the same sky is built each time.
    Random dice(11);
    for (int i = 0; i < CLOUD_NUM; ++i) {
        const Vec3 pos{dice.Float(-0.5f, 0.5f) * RANGE_WIDTH, 100.0f * static_cast<float>(dice.Int(0, 13))};
        CommonSprite* cloud =
            Put(clouds, "Cloud", "cloud_" + std::to_string(1 + i % 3), pos, Depths::SKY + 1);
        landscape->m_clouds.push_back({cloud, dice.Float(0.5f, 1.0f)});
    }
    PutTiled(layer("Mountain", 0.5f), "Mountain", "mountain", {5400, 300}, {0, GROUND_Y - 4.0f},
             Depths::SKY + 3, Pivot::BOTTOM);
    solid(layer("Meadow", 0.0f), MEADOW, SOIL, {4000, 1800}, {0, GROUND_Y}, Depths::GROUND, Pivot::TOP);
    PutTiled(layer("Grass_Front0", 1.25f), "Grass", "grass", {8000, 90}, {0, GROUND_Y - 130.0f},
             Depths::GRASS, Pivot::BOTTOM);
    PutTiled(layer("Grass_Front1", 1.5f), "Grass", "grass", {8000, 90}, {90, GROUND_Y - 190.0f},
             Depths::GRASS + 1, Pivot::BOTTOM);
    return landscape;
}

void Landscape::Scroll(float cameraPosX) {
    // Ratio 0 stands still on the screen, 1 would stand still in the world. With the camera at
    // 1480, the mountains (0.5) go to 740 and the nearest grass (1.5) to -740, so the grass rushes
    // by faster than the house.
    for (const ScrollStat& layer : m_layers)
        layer.obj->transform().SetLocalPosition({cameraPosX * (1.0f - layer.ratio), 0});
}

void Landscape::OnFrame() {
    for (const Cloud& cloud : m_clouds) {
        Vec3 pos = cloud.obj->transform().LocalPosition();
        pos.x -= cloud.moveSpeed;
        // Past -1800 it comes in again at the right edge. The width is added, so what it overshot
        // is kept.
        if (pos.x < -0.5f * RANGE_WIDTH) pos.x += RANGE_WIDTH;
        cloud.obj->transform().SetLocalPosition(pos);
    }
}

}  // namespace game::zazavuzoredu
