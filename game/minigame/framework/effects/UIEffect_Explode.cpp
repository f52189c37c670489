/*
 * Plays explosions that each run in a routine of their own, so nothing has to be called every
 * frame. Generate() picks a pair of pictures and passes them to a copy from Next(); its Run() then
 * grows the explosion, fades it into the smoke, lets the smoke live out its time and calls Stop().
 */
#include "game/minigame/framework/effects/UIEffect_Explode.h"

#include <algorithm>

#include "engine/widget/UIBasicSprite.h"
#include "game/core/Chance.h"
#include "game/minigame/framework/effects/PuffLife.h"
#include "game/scene/BaseSceneController.h"

namespace game {

namespace {

constexpr float GROWTH = 0.001f;  // a step, once it is smoke

void Show(SpriteWidget* picture, std::string_view name, float alpha, int32_t depth) {
    if (!picture) return;
    picture->SetSpriteName(std::string(name));
    picture->SetAlpha(alpha);
    picture->SetDepth(depth);
    picture->MakePixelPerfect();
}

}  // namespace

void UIEffect_Explode::Init(std::string_view atrasName, Names spriteNames_Explode, Names spriteNames_Smork) {
    Init(BaseSceneController::LoadResAtlas(atrasName), std::move(spriteNames_Explode),
         std::move(spriteNames_Smork));
}

void UIEffect_Explode::Init(std::shared_ptr<const Atlas> atlas, Names spriteNames_Explode,
                            Names spriteNames_Smork) {
    _spriteNames_Explode = std::move(spriteNames_Explode);
    _spriteNames_Smork = std::move(spriteNames_Smork);
    MakeEffectObject<Explode>("UIEffect_Explode", std::move(atlas), {"Explode", "Smork"});
}

void UIEffect_Explode::Generate(Vec3 pos, Vec3 moveVect, int32_t depth) {
    // Pictures belong together by index, so surplus names in the longer list are not used: 3
    // explosions and 2 smokes make 2 pairs.
    const size_t pairs = std::min(_spriteNames_Explode.size(), _spriteNames_Smork.size());
    if (pairs == 0) return;
    auto* script = static_cast<Explode*>(Next());
    if (!script) return;
    const auto pair = static_cast<size_t>(Chance().Int(0, static_cast<int32_t>(pairs)));
    // Passing *this copies the ExplodeTuning part, so later changes by the owner leave running
    // explosions alone.
    script->Generate(_spriteNames_Explode[pair], _spriteNames_Smork[pair], pos, moveVect, depth, *this);
}

void UIEffect_Explode::Explode::Generate(std::string_view explosion, std::string_view smoke, Vec3 pos,
                                         Vec3 moveVect, int32_t depth, ExplodeTuning with) {
    transform().SetLocalScale(Scale(with.startScale));
    Show(Picture("Explode"), explosion, 1.0f, depth);
    // The smoke lies one depth above the explosion and starts invisible; a reused copy still has
    // the alphas of its last run.
    Show(Picture("Smork"), smoke, 0.0f, depth + 1);
    Begin(pos, moveVect);
    StartRoutine(Run(with));
}

Routine UIEffect_Explode::Explode::Run(ExplodeTuning with) {
    for (float left = with.peakTime; left >= 0.0f; left -= Time::Delta()) {
        Move();
        // With peakTime 0.5 and 0.25 left, grown is 0.5 and the scale 0.255. A peakTime of 0 gives
        // one step at peakScale instead of a division by zero.
        const float grown = with.peakTime > 0.0f ? 1.0f - left / with.peakTime : 1.0f;
        transform().SetLocalScale(Scale(Lerp(with.startScale, with.peakScale, grown)));
        co_await NextFrame();
    }
    Ref<SpriteWidget> last = Picture("Explode");
    if (Ref<SpriteWidget> smoke = Picture("Smork")) {
        // The cross-fade takes one second whatever the tuning says, while Grow() adds GROWTH per
        // frame: about 0.06 at 60 frames a second.
        for (float left = 1.0f; left >= 0.0f; left -= Time::Delta()) {
            last->SetAlpha(left);
            smoke->SetAlpha(1.0f - left);
            Grow();
            co_await NextFrame();
        }
        // The loop ends once left is below zero, so the last alpha it set may still be a little
        // above 0.
        last->SetAlpha(0.0f);
    }
    PuffLife life;
    // Starts from the scale actually reached, so the size doesn't jump between the phases.
    life.Begin(transform().LocalScale().x);
    while (!life.IsOver() && with.fadeTime > 0.0f) {
        // Each frame takes its share of fadeTime: 0.1 s out of 2 s is 0.05. A fadeTime of 0 skips
        // the loop, and with it this division.
        life.Step(GROWTH, Time::Delta() / with.fadeTime);
        Move();
        transform().SetLocalScale(Scale(life.Size()));
        co_await NextFrame();
    }
    Stop();
}

void UIEffect_Explode::Explode::Grow() {
    Move();
    transform().SetLocalScale(transform().LocalScale() + Scale(GROWTH));
}

}  // namespace game
