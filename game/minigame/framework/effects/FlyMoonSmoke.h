// A puff, a crumb, a shred that falls: a sprite widget that is pushed off, spins, grows and shrinks away. Its
// owner steps it. For plain smoke take UIEffect_Smork.
//
//     smoke->SetParameter(0.03f, 0.03f, 0.1f, 1.5f, 0.02f);
//     smoke->SmokeGenerate(place, {0.0f, -40.0f}, &parent);
//     every frame: smoke->SmokeExec(false);         // over, it is switched off and can be generated again
//
// Keep a hidden one as a pattern and take copies: gameObject().Clone(parent)->GetComponent<FlyMoonSmoke>().
// FlyMoonSmoke::Next(puffs, pattern) does it, and takes a switched-off one first.
#pragma once
#include <array>
#include <string>
#include <vector>

#include "engine/kernel/Component.h"
#include "game/Game.h"
#include "game/minigame/framework/effects/PuffLife.h"

namespace engine {
class FallingBody;
class SpriteWidget;
}  // namespace engine

namespace game {

class FlyMoonSmoke : public Component {
public:
    static constexpr float DEFAULT_ALPHA_RATE = 0.06f, DEFAULT_SCALEUP_RATE = 0.05f,
                           DEFAULT_START_SCALE = 0.1f, DEFAULT_ROTATION_SPEED = 10.0f,
                           DEFAULT_GRAVITY_SCALE = 0.05f;
    static constexpr std::string_view DEFAULT_SPRITE_NAME_1 = "smog_01", DEFAULT_SPRITE_NAME_2 = "smog_02",
                                      DEFAULT_SPRITE_NAME_3 = "smog_03";

    static FlyMoonSmoke* Next(std::vector<Ref<FlyMoonSmoke>>& puffs, FlyMoonSmoke& pattern);

    // One of the first `useSpriteNum` pictures is picked each time.
    void SetSprite(int32_t useSpriteNum, std::string spriteName1, std::string spriteName2,
                   std::string spriteName3);
    void SetParameter(float alphaRate, float scaleupRate, float startScale, float rotationSpeed,
                      float gravityScale);
    void SetColor(Color color_) { color = color_; }

    // Forces are those of a body of weight 1: 50 gives it a speed of half the view's height a second.
    void SmokeGenerate(Vec3 startPos, Vec2 startAccel, GameObject* parent);
    void SmokeGenerate3D(Vec3 startPos, Vec3 startAccel, GameObject* parent, bool useGravity);
    void SmokeExec(bool destroy);
    void Destroy();

    void Members(MemberTable& table) const override;

    bool active = false;                       // until it is over
    float alphaRate = DEFAULT_ALPHA_RATE;      // of its life, a step
    float scaleupRate = DEFAULT_SCALEUP_RATE;  // a step
    float startScale = DEFAULT_START_SCALE;
    float rotationSpeed = DEFAULT_ROTATION_SPEED;
    float gravityScale = DEFAULT_GRAVITY_SCALE;
    int32_t useSpriteNum = 3;
    std::string spriteName1{DEFAULT_SPRITE_NAME_1}, spriteName2{DEFAULT_SPRITE_NAME_2},
        spriteName3{DEFAULT_SPRITE_NAME_3};
    Color color;

private:
    FallingBody& Generate(Vec3 startPos, GameObject* parent);

    Ref<SpriteWidget> sprite;
    PuffLife m_life;
};

}  // namespace game
