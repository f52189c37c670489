/*
 * Dresses a passenger as the wrecked driver and lets his things fall off one by one. Dress adds
 * the component and hangs each piece on him as a sprite with a render queue of its own. Cap and
 * moustache then leave him through Drop and stay behind, while the trousers only slide down and
 * remain on him.
 */
#include "game/minigame/games/Densyado/WreckedDriver.h"

#include <algorithm>

#include "engine/base/Numbers.h"
#include "engine/kernel/Time.h"
#include "game/core/MyTween.h"
#include "game/minigame/framework/toolbox/Heads.h"
#include "game/minigame/games/Densyado/Pictures.h"
#include "game/minigame/games/Densyado/RavazuDu_Passenger.h"
#include "game/sound/SoundManager.h"

namespace game::densyado {
namespace {

// In the picture of the man, from its middle.
constexpr Vec2 FACE{0, 38}, CAP{0, 78}, MOUSTACHE{0, 19}, TROUSERS{0, -61};
// FEET is the ground for whatever Drop lets fall, measured like the places above.
constexpr float FACE_SIZE = 124.0f, FEET = -92.0f;
constexpr Color SOOT = Color::Rgb(0xB9A9B4);
constexpr int BEFORE_HIM = 10;  // render queues

}  // namespace

// The order of the Wear calls is the order of the layers: trousers, face, moustache, cap. Without
// a head the face is left out and the later pieces move down one queue.
WreckedDriver* WreckedDriver::Dress(RavazuDu_Passenger& passenger, std::shared_ptr<const Texture> head) {
    auto* driver = passenger.gameObject().AddComponent<WreckedDriver>();
    driver->m_trousers = driver->Wear(FindSprite(TRAIN_ATLAS, "wreck_trousers"), "Trousers", TROUSERS);
    if (head) driver->Wear(HeadSprite(std::move(head), FACE_SIZE), "Face", FACE)->SetColor(SOOT);
    driver->m_moustache = driver->Wear(FindSprite(TRAIN_ATLAS, "wreck_moustache"), "Moustache", MOUSTACHE);
    driver->m_cap = driver->Wear(FindSprite(TRAIN_ATLAS, "wreck_cap"), "Cap", CAP);
    return driver;
}

SpriteRenderer* WreckedDriver::Wear(std::shared_ptr<const Sprite> sprite, std::string_view name, Vec2 at) {
    SpriteRenderer* worn =
        Stand(gameObject(), name, std::move(sprite), Vec3(at), {}, Orders::PASSENGER, 1.0f);
    // The base queue is read from the first piece before it is changed; later pieces count from
    // it. The four get base + 10, 11, 12 and 13.
    if (m_worn == 0) m_queue = worn->OwnMaterial().Queue();
    worn->OwnMaterial().SetQueue(m_queue + BEFORE_HIM + m_worn++);
    return worn;
}

// It hops off and stays where it falls; he goes on.
Routine WreckedDriver::Drop(Ref<SpriteRenderer> thing, float aside, float rise) {
    constexpr float GRAVITY = 900.0f, FLIGHT = 0.75f;
    const Vec3 from = thing->transform().LocalPosition();
    float height = from.y, speed = rise;
    // Height follows gravity, while the way aside is spread over FLIGHT. The cap, starting at 78
    // with a rise of 260, needs about 0.97 seconds and gets its full 105 aside. The moustache is
    // down after about 0.57, so it covers only some 67 of its 88.
    for (float time = 0.0f; height > FEET; time += Time::Delta()) {
        const float part = std::min(time / FLIGHT, 1.0f);
        speed -= GRAVITY * Time::Delta();
        // Clamping to exactly FEET is what ends the loop.
        height = std::max(height + speed * Time::Delta(), FEET);
        thing->transform().SetLocalPosition({from.x + aside * part, height, from.z});
        // Leans most halfway through the flight, 42 degrees for the cap, and is level again at its
        // end.
        thing->transform().SetLocalAngles({0, 0, -0.4f * aside * SinDegrees(180.0f * part)});
        co_await NextFrame();
    }
    thing->transform().SetLocalAngles({});
    // One below his own queue, so he is drawn over what lies on the ground.
    thing->OwnMaterial().SetQueue(m_queue - 1);
    // Leaving him while keeping its world place is what makes the thing stay when he moves on.
    thing->gameObject().SetParent(gameObject().Parent(), Keep::WORLD);
}

void WreckedDriver::LoseTrousers() {
    constexpr float DOWN = 26.0f;
    Sound(SeType::DENSHA_JUMP, 0.9f);
    // From -61 down to -87, just above FEET, and pressed to 0.42 of the height.
    MyTween::Add(&m_trousers->gameObject(), 0.22f)
        ->Move(Vec3(TROUSERS) - Vec3(0, DOWN), &MyTween::EaseQuadIn)
        ->Scale({1.15f, 0.42f, 1.0f}, &MyTween::EaseQuadIn);
}

}  // namespace game::densyado
