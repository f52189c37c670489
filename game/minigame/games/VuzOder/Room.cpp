/*
 * Puts the room together from walls, computer, guard, alarm and spy, and brings it back to its
 * first state. Create builds the parts in the order they need each other and then records a
 * restore point. Reset returns to that point and lets each part put its own state right.
 */
#include "game/minigame/games/VuzOder/Room.h"

#include "engine/widget/UIPanel.h"
#include "game/minigame/framework/toolbox/GameObjectRewinder.h"

namespace game::vuzoder {
namespace {

constexpr Order BACK = -10, FRONT = 3;
constexpr Order FLOOR = -10, WALL = -14;
constexpr float HIGHEST = 6300.0f;
// FLOOR_LINE is the floor's upper edge, -682 + 320 = -362; the walls stand on it.
constexpr float FLOOR_Y = -682.0f, FLOOR_HEIGHT = 640.0f, FLOOR_LINE = FLOOR_Y + FLOOR_HEIGHT / 2;

}  // namespace

Room* Room::Create(GameObject& parent) {
    auto* room = Util::CreateObject<Room>(&parent, "Room");
    GameObject& root = room->gameObject();
    GameObject& back = AddPanel(root, "PanelBack", BACK)->gameObject();
    GameObject& front = AddPanel(root, "PanelFront", FRONT)->gameObject();
    room->BuildWalls(back);
    room->computer = Computer::Create(back);
    room->guard = Guard::Create(root, front);
    room->alarm = Alarm::Create(root, root);
    // The spy is handed the computer, so that has to be built before him.
    room->spy = Spy::Create(root, front, *room->computer);
    // The rewinder is set up on the children there are, so it comes after the last part. Something
    // added later would not be in the restore point.
    room->m_rewinder = root.AddComponent<GameObjectRewinder>()->SetupAllChildObject();
    room->m_rewinder->MakeRestorePoint(true);
    return room;
}

// The outer halves, each a mirror of the one before it, are for wide windows.
void Room::BuildWalls(GameObject& room) {
    struct Half {
        float side;
        int outer;
    };
    constexpr Half HALVES[] = {{-1, 0}, {1, 0}, {-1, 1}, {1, 1}, {-1, 2}, {1, 2}};
    const auto place = [](CommonSprite& part, const Half& half, float x, float y) {
        // Each further half moves out by its width less 1, so neighbours overlap and no gap shows.
        // On the left the scales run 1, -1, 1, on the right -1, 1, -1.
        MoveTo(part, {half.side * (x + static_cast<float>(half.outer * (part.width() - 1))), y});
        part.transform().SetLocalScale({half.outer % 2 ? half.side : -half.side, 1, 1});
    };
    for (const Half& half : HALVES) {
        CommonSprite* floor = Add(room, "floor", "building_floor_01", FLOOR);
        floor->SetImageSize(floor->width(), static_cast<int32_t>(FLOOR_HEIGHT));
        place(*floor, half, static_cast<float>(floor->width() / 2 - 1), FLOOR_Y);
    }
    CommonSprite* middle =
        Add(room, "BuildingWallC", "panel_normal_01", WALL, {0, FLOOR_LINE}, Pivot::BOTTOM);
    // With a height of 1000 this is 6 + 2 = 8, and the loop includes it: nine rows, up to 9000
    // over the floor line. The spare rows also make up for the side walls, which hang 344 lower.
    const int32_t height = middle->height(), count = static_cast<int32_t>(HIGHEST) / height + 2;
    for (int32_t i = 0; i <= count; ++i) {
        const float y = FLOOR_LINE + static_cast<float>(i * height);
        if (i > 0) Add(room, "BuildingWallC", "panel_normal_01", WALL, {0, y}, Pivot::BOTTOM);
        for (const Half& half : HALVES) {
            CommonSprite* wall = Add(room, "BuildingWall", "panel_side_01", WALL - 1, {}, Pivot::BOTTOM);
            place(*wall, half, static_cast<float>((middle->width() + wall->width()) / 2 - 15), y - 344);
        }
    }
}

void Room::Reset() {
    // The restore comes first, so that what the parts set afterwards is not overwritten by it.
    m_rewinder->Restore(true);
    computer->Reset();
    guard->Reset();
    alarm->Reset();
    spy->Reset();
}

}  // namespace game::vuzoder
