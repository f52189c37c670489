// The world of the chicken race and of the older toy car: a road on a cliff above the sea, with a fence at
// its end and a pipe behind. All of it is widgets on one panel below "UI Root/Game", which sort by depth,
// never by distance. One unit is a centimetre; z runs along the road, x across it.
#pragma once
#include <memory>
#include <string_view>
#include <vector>

#include "engine/widget/UIBasicSprite.h"
#include "game/minigame/framework/effects/CommonBillboardY.h"

namespace engine {
class Camera;
}

namespace game {
class CommonLabel;
}

namespace game::chickenrace {

// What is drawn over what. A car that falls sinks by CAR_FALL, below the road and its fence.
struct Depths {
    static constexpr Order PIPE = -600, PIPE_INSIDE = -650;
    static constexpr Order GROUND = -455, TIRE_MARK = -454, FENCE = -453;
    static constexpr Order AUDIENCE = -340;
    static constexpr Order TREES = 1;  // the nearest; farther ones lie below it
    static constexpr Order SIGNAL = 1;
    static constexpr Order RIVAL_CAR = 20, PLAYER_CAR = 40;
    static constexpr Order STREAM_LINE = 100;
    static constexpr Order CAR_FALL = 510;
};

// A sprite of the game's atlas, as large as it was drawn.
SpriteWidget* Put(GameObject& parent, std::string_view name, std::string_view sprite, Vec3 pos, Order depth,
                  Pivot pivot = Pivot::CENTER, Vec3 angles = {});

// The camera of "UI Root" looks along the road from here on; a second one draws what lies below `overlays`.
Camera* SetView(GameObject& uiRoot, GameObject& overlays, Vec3 pos, Vec3 angles, float fieldOfView);

class Course {
public:
    static constexpr std::string_view ATLAS = "AtlasChickenRace";
    static constexpr int32_t RANGE = 100;          // pieces of road from the start to the fence
    static constexpr float PARTS_LENGTH = 105.0f;  // of one
    static constexpr float LENGTH = RANGE * PARTS_LENGTH + PARTS_LENGTH * 0.5f;  // where the fence stands
    static constexpr float MIDDLE = -22.0f;         // of the road, between the cars
    static constexpr Vec3 FLAT{90.0f, 0.0f, 0.0f};  // lies on the ground, its upper edge ahead

    // Everything but the cars, with so many pieces of road from the start on and before it.
    void Build(GameObject& game, GameObject& rig, int32_t pieces = RANGE, int32_t before = 5);
    void SetEnd(float fence);  // ends the road earlier
    void Reset();
    void Signal(bool go, std::string_view text = "GO!!");
    void HideStart() { m_startArea->SetActive(false); }
    void TurnBacks(float until);  // so far up the road nobody wants to see it any more
    void Exec() const;            // every frame, once the camera stands: trees and people turn to it
    void ShowFrom(float z);       // on long roads only what is ahead of here

    GameObject& pipe() const { return m_pipe->gameObject(); }
    void SetPipeDepth(Order depth) { m_pipe->SetDepth(depth); }

private:
    void BuildStart(GameObject& course);
    void BuildRoad(GameObject& course, int32_t pieces, int32_t before);
    void BuildAudience(GameObject& course, int32_t pieces);
    void BuildEnd(GameObject& course);
    void BuildSky();
    void TurnToCamera(SpriteWidget& sprite);

    Ref<GameObject> m_rig, m_startArea;
    Ref<SpriteWidget> m_signalLight, m_fence, m_pipe;
    float m_end = LENGTH;
    std::vector<Ref<GameObject>> m_pieces;
    struct Fan {
        Ref<SpriteWidget> picture;
        size_t who = 0;
    };
    std::vector<Fan> m_audience;
    Ref<CommonLabel> m_signalLabel;
    std::vector<CommonBillboardY2> m_billboards;
};

}  // namespace game::chickenrace
