// The temple behind the balance, and how it answers each grade: with treasure, a few coins, closed doors, or
// by falling down.
#pragma once
#include <array>
#include <vector>

#include "engine/kernel/Component.h"
#include "game/minigame/framework/toolbox/Pictures.h"
#include "game/minigame/games/TenbinDraw/DoorFace.h"
#include "game/minigame/games/TenbinDraw/Rules.h"

namespace engine {
class Camera;
}

namespace game {
class GameObjectRewinder;
}

namespace game::tenbindraw {

class BGController : public Component {
public:
    static BGController* Create(GameObject& scene, float cameraDepth);
    void Refresh();

    // `leave` sends the balance away, `shock` lets the player's phone vibrate.
    Routine CoolAnime(Action<> leave, Action<> shock);
    Routine GoodAnime(Action<> leave);
    Routine ZuzuAnime(Action<> leave);
    struct Collapse {
        Action<> leave, speak, darken, shock;
        Ref<GameObject> speaker;  // shakes with the temple
    };
    Routine OverAnime(Collapse acts);
    void ShowEnd(GameResusltType type);  // as after it

    Ref<Camera> camBG;
    Ref<DoorFace> face;

private:
    void BuildWalls(Pictures& pictures);
    void BuildStairs(Pictures& pictures);
    void BuildFrontDoors(Pictures& pictures);
    void BuildRocks(Pictures& pictures);
    void BuildEffects();

    void OpenDoors(float way, bool withLights = true);
    Routine Rumble(Action<> leave);
    Routine Trickle(float seconds);
    Routine CoinAnime();
    Routine RainCoins();
    Routine DoorClose(size_t pair);
    Routine CamShake(float fadeTime);
    Routine RockFall(size_t index, bool isBack, Collapse acts);
    void PlayEffect(const Ref<GameObject>& effect, std::string_view state, float from = 0.0f);

    Ref<GameObjectRewinder> m_rewinder;
    Ref<GameObject> m_panelBack;
    Ref<CommonSprite> door_R, door_L, doorLight_1, doorLight_2;
    struct DoorPair {
        Ref<CommonSprite> right, left;
    };
    std::array<DoorPair, 2> m_frontDoors;
    std::vector<Ref<CommonSprite>> rockList, backRockList, m_crumbs;
    Ref<GameObject> cool_treasure, cool_coin, good_coin, zuzu_smoke_back, zuzu_smoke_center, zuzu_close;
    std::vector<Ref<GameObject>> cool_glitter_list;
    bool isShakeFadeOut = false;
};

}  // namespace game::tenbindraw
