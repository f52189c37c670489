/*
 * Builds the microphone out of a stick and a sponge and lets an animator move it between
 * StartAnime and StopAnime. Init has to come before the other calls, as it makes the parts they
 * use.
 */
#include "game/user/create/CreateUserMicObject.h"

#include "engine/figure/Animator.h"
#include "game/core/Assets.h"
#include "game/ui/CommonSprite.h"

namespace game {

void CreateUserMicObject::Init() {
    m_spMicStick = CommonSprite::Create(gameObject(), "CreateUser", "microphone_1");
    m_spMicStick->gameObject().SetName("Stick");
    m_spMicStick->transform().SetLocalAngles({0.0f, 0.0f, 60.0f});
    m_spMicSponge = CommonSprite::Create(m_spMicStick->gameObject(), "CreateUser", "microphone_2", {237, 8});
    m_spMicSponge->gameObject().SetName("Sponge");
    // The sponge is a child of the stick, so the angles add up: 60 + 15 = 75 degrees.
    m_spMicSponge->transform().SetLocalAngles({0.0f, 0.0f, 15.0f});

    m_animator = gameObject().AddComponent<Animator>();
    m_animator->SetStates(Assets::LoadResAnimetor("CreateUser/MicObj/", "mic_obj_con"));
    m_animator->SetEnabled(false);
    SetDepth(0);
}

// The stick comes first, the sponge on the depth after it.
Order CreateUserMicObject::SetDepth(Order depth) { return SetDepths(depth, m_spMicStick, m_spMicSponge); }
void CreateUserMicObject::StartAnime() { m_animator->SetEnabled(true); }
void CreateUserMicObject::StopAnime() { m_animator->SetEnabled(false); }

}  // namespace game
