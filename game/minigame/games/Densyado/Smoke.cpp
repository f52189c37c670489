/*
 * Makes puffs and explosions as free-standing objects that move, change and destroy themselves, so
 * a caller only starts them and keeps nothing. A puff is advanced frame by frame in OnFrame, with
 * its size and its end kept by PuffLife. An explosion is a burst with a smoke picture as its
 * child; a clip plays on it while a routine lets both drift, and the clip's end is also theirs.
 */
#include "game/minigame/games/Densyado/Smoke.h"

#include "engine/base/Numbers.h"
#include "engine/figure/ClipPlayer.h"
#include "engine/kernel/Resources.h"
#include "game/core/Chance.h"
#include "game/minigame/games/Densyado/Pictures.h"

namespace game::densyado {
namespace {

constexpr std::string_view PUFFS[] = {"smork1", "smork2", "smork3"};
// Applied once a frame whatever its length, so a puff lives shorter when more frames are drawn in
// a second.
constexpr float RISE = 0.00005f, SLOWDOWN = 0.01f, FADE = 0.01f;  // a frame
constexpr float PUFF_PIXEL = 0.01f;                               // a grown puff is a unit large
constexpr float MAX_SCALE = 0.8f;                                 // of an explosion, in units
constexpr Vec3 TO_PLATFORM{0.0f, 90.0f, 0.0f};                    // as the train sees it

}  // namespace

void RavazuDu_Smork::Generate(GameObject& parent, Vec3 place, Vec3 moment, Look look) {
    // Rounding keeps the index within 0 to 2. For a number from 0 to 1, the middle picture covers
    // 0.25 to 0.75 and comes up twice as often as either of the others.
    const auto puff = static_cast<size_t>(RoundToInt(static_cast<double>(Chance().Float() * 2.0f)));
    SpriteRenderer* picture =
        Stand(parent, "Smork", FindSprite(ATLAS, PUFFS[puff]), {}, TO_PLATFORM, Orders::SMOKE, 0.0f);
    // Set after the picture hangs below its parent, because the place is one in the world and not
    // relative to the parent.
    picture->transform().SetPosition(place);
    picture->SetColor(look.StartColor);
    auto* smork = picture->gameObject().AddComponent<RavazuDu_Smork>();
    smork->m_picture = picture;
    smork->_moment = moment;
    smork->_rotate = Chance().Float(-1.0f, 1.0f);
    smork->m_scaleUpRate = look.ScaleUpRate;
    smork->m_life.Begin(0.0f);
}

void RavazuDu_Smork::OnFrame() {
    _moment.y += RISE;
    // Loses a hundredth of what is left each frame, so after 100 frames about 37 percent of the
    // first push remains, while the rise keeps growing.
    _moment.z -= _moment.z * SLOWDOWN;
    transform().SetLocalPosition(transform().LocalPosition() + _moment);
    transform().SetLocalAngles(transform().LocalAngles() + Vec3(0.0f, 0.0f, _rotate));
    const Color color = m_picture->GetColor();
    // Red stands for all three channels. From 0.1 it takes about 90 frames to reach white, and
    // until then the fade handed on below is 0.
    const bool isDark = color.r < 1.0f;
    if (isDark) m_picture->SetColor({color.r + FADE, color.g + FADE, color.b + FADE, color.a});
    m_life.Step(m_scaleUpRate, isDark ? 0.0f : FADE);
    transform().SetLocalScale(Scale(m_life.Size() * PUFF_PIXEL));
    if (m_life.IsOver()) gameObject().Destroy();
}

void RavazuDu_Explode::Genarate(GameObject& parent, Vec3 place, int32_t priority) {
    SpriteRenderer* burst = Stand(parent, "Explode", FindSprite(ATLAS, "train_explosion_01"), place,
                                  TO_PLATFORM, Orders::EXPLOSION);
    SpriteRenderer* smoke = Stand(burst->gameObject(), "Smork", FindSprite(ATLAS, "train_explosion_01b"), {},
                                  {}, Orders::EXPLOSION, 1.0f);
    // Makes the burst 0.8 units wide whatever the size of its picture; the smoke, as its child, is
    // scaled along.
    burst->transform().SetLocalScale(Scale(MAX_SCALE / burst->Size().x));
    // One more than the smoke gets: with priority 2 the burst is raised by 3 and its smoke by 2.
    burst->OwnMaterial().SetQueue(burst->OwnMaterial().Queue() + priority + 1);
    smoke->OwnMaterial().SetQueue(smoke->OwnMaterial().Queue() + priority);

    auto* player = burst->gameObject().AddComponent<ClipPlayer>();
    player->Add(Resources::Load<AnimationClip>("RavazuDu/Train_Explode"));
    // Must be playing before Drift starts, which otherwise would find the clip ended and destroy
    // the explosion at once.
    player->Play();
    auto* explode = burst->gameObject().AddComponent<RavazuDu_Explode>();
    const float up = Chance().Float() * 0.002f;
    explode->StartRoutine(explode->Drift({0.0f, up, Chance().Float() * 0.002f}));
}

Routine RavazuDu_Explode::Drift(Vec3 moment) {
    Ref<ClipPlayer> player = GetComponent<ClipPlayer>();
    while (player->IsPlaying()) {
        transform().SetLocalPosition(transform().LocalPosition() + moment);
        co_await NextFrame();
    }
    gameObject().Destroy();
}

}  // namespace game::densyado
