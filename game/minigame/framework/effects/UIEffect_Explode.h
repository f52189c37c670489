// Explosions made of widgets: one grows, turns into smoke and shrinks away, all by itself.
//
//     m_explode.Init("AtlasChickenRace", {"bomb_1", "bomb_2"}, {"smoke_1", "smoke_2"});   // pairs
//     m_explode.parent = &road;
//     m_explode.Generate(car.transform().Position(), {}, depth);
#pragma once
#include "game/minigame/framework/effects/UIEffect.h"

namespace game {

// For the explosions to come; the owner may change them at any time.
struct ExplodeTuning {
    float startScale = 0.01f, peakScale = 0.5f;
    float peakTime = 0.5f;  // seconds until it is at its largest
    float fadeTime = 2.0f;  // the smoke lives
};

class UIEffect_Explode : public UIEffect, public ExplodeTuning {
public:
    using Names = std::vector<std::string>;

    void Init(std::string_view atrasName, Names spriteNames_Explode, Names spriteNames_Smork);
    void Init(std::shared_ptr<const Atlas> atlas, Names spriteNames_Explode, Names spriteNames_Smork);
    void Generate(Vec3 pos, Vec3 moveVect, int32_t depth);  // a place in the world, a step's motion
    void Exec() {}                                          // each one runs by itself

    class Explode : public Script {
    public:
        void Generate(std::string_view explosion, std::string_view smoke, Vec3 pos, Vec3 moveVect,
                      int32_t depth, ExplodeTuning with);

    private:
        Routine Run(ExplodeTuning with);
        void Grow();
    };

private:
    Names _spriteNames_Explode, _spriteNames_Smork;
};

}  // namespace game
