// Puffs of smoke that may be asked for at any moment, also by contacts, and appear together once a frame.
//
//     m_smoke = SmorkManager(pattern);  // a hidden sprite with an Effect_Smork; a FallingBody lets it drift
//     m_smoke.Generate({.startPos = {0, 50}, .startAccel = {0.2f, 0.3f}, .parent = field, .startScale = 8});
//     m_smoke.Exec();                   // every frame
#pragma once
#include <vector>

#include "engine/base/Vector.h"
#include "engine/kernel/Ref.h"
#include "game/Game.h"

namespace engine {
class GameObject;
}  // namespace engine

namespace game {

class Effect_Smork;

class SmorkManager {
public:
    struct RequestStat {
        Vec3 startPos, startAccel;  // below `parent`; world units a second
        Ref<GameObject> parent;
        float startScale = 1.0f;
        float scaleupRate = 0.01f;  // a frame
        float alphaRate = 0.01f;    // a frame
    };

    SmorkManager() = default;
    explicit SmorkManager(Effect_Smork& resource);

    // With `limit` a place gets one puff a frame.
    void Generate(const RequestStat& stat, bool limit = false);
    void Exec();

    bool active = true;  // off: all puffs are gone in the next frame, and nobody gets new ones

private:
    Ref<Effect_Smork> _resource;
    std::vector<Ref<Effect_Smork>> _activeSmokes;
    std::vector<RequestStat> _requests;
};

}  // namespace game
