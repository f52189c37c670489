// Puffs of smoke made of widgets: they drift off, slow down, rise, grow, spin and shrink away.
//
//     m_smork.Init("AtlasChickenRace", {"smog_01"});
//     m_smork.parent = &road;
//     m_smork.Generate(exhaust, {-2.0f, 0.0f}, depth);
//     every frame: m_smork.Exec();
#pragma once
#include "game/minigame/framework/effects/PuffLife.h"
#include "game/minigame/framework/effects/UIEffect.h"

namespace game {

// For the puffs to come; the owner may change them at any time. Rates are those of a step.
struct SmorkTuning {
    float startScale = 0.1f, startAlpha = 1.0f;
    float alphaRate = 0.01f;
    float scaleupRate = 0.025f;
    float rotationSpeed = 10.0f;
    float floatingRate = 0.01f;  // upwards
    float slowdownRate = 0.01f;  // part of the motion that is lost
};

class UIEffect_Smork : public UIEffect, public SmorkTuning {
public:
    void Init(std::string_view atrasName, std::vector<std::string> spriteNames,
              std::string_view fileName = {});
    void Init(std::shared_ptr<const Atlas> atlas, std::vector<std::string> spriteNames);
    void Generate(Vec3 pos, Vec3 moveVect, int32_t depth);  // a place in the world, a step's motion
    void Exec();

    class Smork : public Script {
    public:
        void Generate(std::string_view picture, Vec3 pos, Vec3 moveVect, int32_t depth, SmorkTuning with);
        void Exec();

    private:
        SmorkTuning m_tuning;
        Ref<SpriteWidget> _sprite;
        PuffLife m_life;
    };

private:
    std::vector<std::string> _spriteNames;
};

}  // namespace game
