/*
 * Runs puffs of smoke that advance one step for each call of Exec(), whatever the length of the
 * frame. Generate() gives a copy from Next() a random picture and the tuning of that moment; from
 * then on Exec() moves every active copy until its PuffLife is over and it stops itself. The
 * copy's own transform carries the motion, its child picture the size and spin.
 */
#include "game/minigame/framework/effects/UIEffect_Smork.h"

#include "engine/widget/UIBasicSprite.h"
#include "game/core/Chance.h"
#include "game/scene/BaseSceneController.h"

namespace game {

void UIEffect_Smork::Init(std::string_view atrasName, std::vector<std::string> spriteNames,
                          std::string_view fileName) {
    Init(BaseSceneController::LoadResAtlas(atrasName, fileName), std::move(spriteNames));
}
void UIEffect_Smork::Init(std::shared_ptr<const Atlas> atlas, std::vector<std::string> spriteNames) {
    _spriteNames = std::move(spriteNames);
    MakeEffectObject<Smork>("UIEffect_Smork", std::move(atlas), {"Sprite"});
}

void UIEffect_Smork::Generate(Vec3 pos, Vec3 moveVect, int32_t depth) {
    if (_spriteNames.empty()) return;
    auto* script = static_cast<Smork*>(Next());
    if (!script) return;
    const int32_t index = Chance().Int(0, static_cast<int32_t>(_spriteNames.size()));
    script->Generate(_spriteNames[static_cast<size_t>(index)], pos, moveVect, depth, *this);
}

void UIEffect_Smork::Exec() {
    for (const Ref<Script>& script : _scripts)
        if (script) static_cast<Smork&>(*script).Exec();
}

void UIEffect_Smork::Smork::Generate(std::string_view picture, Vec3 pos, Vec3 moveVect, int32_t depth,
                                     SmorkTuning with) {
    m_tuning = with;
    transform().SetLocalScale({1.0f, 1.0f, 1.0f});
    _sprite = Picture("Sprite");
    _sprite->SetSpriteName(std::string(picture));
    _sprite->MakePixelPerfect();
    m_life.Begin(with.startScale, with.startAlpha);
    _sprite->SetDepth(depth);
    _sprite->transform().SetLocalScale(Scale(with.startScale));
    // Exec() adds to this angle every step, so a reused picture must lose the spin of its last
    // puff.
    _sprite->transform().SetLocalAngles({0.0f, 180.0f, 0.0f});
    Begin(pos, moveVect);
}

void UIEffect_Smork::Smork::Exec() {
    // Stopped copies remain in _scripts and are passed over here until Generate() takes them
    // again.
    if (!active) return;
    Move();
    // Changed after Move(), so the first step goes the full moveVect. At a slowdownRate of 0.01 a
    // sideways -2 becomes -1.98, then -1.9602, while the upward part tends to floatingRate /
    // slowdownRate, which is 1 a step by default.
    _moveVect = _moveVect * (1.0f - m_tuning.slowdownRate) + Vec3(0.0f, m_tuning.floatingRate);
    Transform& picture = _sprite->transform();
    m_life.Step(m_tuning.scaleupRate, m_tuning.alphaRate);
    picture.SetLocalScale(Scale(m_life.Size()));
    picture.SetLocalAngles(picture.LocalAngles() + Vec3(0.0f, 0.0f, m_tuning.rotationSpeed));
    if (m_life.IsOver()) Stop();
}

}  // namespace game
