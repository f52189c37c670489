/*
 * Builds the train out of pictures, a camera, a lamp and a clip player, and moves it along the
 * track with all its effects. Init comes once and first; it ends in ObjReset, which also prepares
 * each further run. Per frame the owner sets pos, moveDistance and sink, and Exec turns them into
 * joint jumps, nod, light and fog. Crash and DoorOpen start routines that run beside Exec and
 * reach it mainly through m_quake and _roomLight_Strength. Passengers, smoke and blasts hang under
 * m_guests, next to the train, so its shaking doesn't carry them along.
 */
#include "game/minigame/games/Densyado/Train.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/figure/ClipPlayer.h"
#include "engine/kernel/Resources.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/minigame/games/Densyado/Pictures.h"
#include "game/minigame/games/Densyado/RavazuDu_Passenger.h"
#include "game/minigame/games/Densyado/Station.h"
#include "game/minigame/games/Densyado/WreckedDriver.h"
#include "game/sound/SoundManager.h"
#include "game/sound/VibrationManager.h"

namespace game::densyado {
namespace {

// Bound tells these two apart by comparing for equality, so nextRange must hold exactly one of
// them and they must differ.
constexpr float BOUNDRANGE_A = 1.5f, BOUNDRANGE_B = 7.5f;  // between the joints of the rails

// LightUp takes the distance beyond this as its measure of darkness: at pos.z 24 it is 4, at 20 or
// less nothing is left.
constexpr float EFFECT_OFF_RANGE = 20.0f;  // from here on the station gives light enough
constexpr float HEADLIGHT_RANGE = 9.0f, HEADLIGHT_STRENGTH = 5.0f;
constexpr float FOG_RANGE = 3.2f;

// Counted in calls of Exec, not in seconds.
constexpr int32_t FLICKER_FRAMES = 7;
constexpr float DARK_ROOM = 0.25f;

// The body runs along its own x; its pictures show the side that the platform sees, the nose on the left.
constexpr Vec3 TO_PLATFORM{0.0f, 180.0f, 0.0f};
constexpr float SIDE = 0.33f;  // half its width
constexpr Vec3 EYE{Train::TO_EYES, 1.05f, 0.0f};
constexpr Vec3 EYE_ANGLES{5.0f, 90.0f, 0.0f};
constexpr Vec3 DOOR{0.55f, 0.76f, SIDE - 0.02f};
constexpr float DOOR_HALF = 0.13f;
constexpr Vec3 DRIVER{2.14f, 0.97f, 0.1f};
constexpr float FACE = 0.34f;

constexpr int32_t FIRST_BLAST = 30;  // over everything else there
constexpr int32_t PASSENGERS = 10;

// Where somebody stands who is about to get off, as the train sees it.
Vec3 Threshold() { return {0.01f - SIDE, Station::PLATFORM_HEIGHT, DOOR.x}; }

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Build

SpriteRenderer* Train::Part(GameObject& parent, std::string_view name, Vec3 at, Order order) {
    // PIXEL goes only to what hangs directly on the body, so m_body must be set before the first
    // call. The sprite stays null here; ChangeBodyType puts in the picture that fits.
    return Stand(parent, name, nullptr, at, {}, order, &parent == m_body.get() ? PIXEL : 1.0f);
}

// Runs once, from Init. The body comes first because everything else but the fog and the guests
// hangs on it.
void Train::Build() {
    gameObject().SetLayer(SIDE_LAYER);
    m_body = Util::CreateGameObject(&gameObject(), "Body");
    m_body->SetLayer(SIDE_LAYER);
    const auto part = [&](std::string_view name, Vec3 at, Order order) {
        SpriteRenderer* picture = Part(*m_body, name, at, order);
        picture->transform().SetLocalAngles(TO_PLATFORM);
        return picture;
    };
    m_interior = part("Back", {0.0f, 0.76f, 0.0f}, Orders::INTERIOR);
    m_bodyPicture = part("Body", {0.0f, 0.76f, SIDE}, Orders::BODY);

    // The leaves hang on a door object of their own, whose world position is where DoorOpen_Over
    // places its blasts.
    m_door = Util::CreateGameObject(m_body.get(), "Door");
    m_door->SetLayer(SIDE_LAYER);
    m_door->transform().SetLocalPosition(DOOR);
    for (size_t i = 0; i < 2; ++i) {
        // ObjReset puts the leaves back to these same offsets, so a change here has to be made
        // there too.
        const float aside = i == 0 ? DOOR_HALF : -DOOR_HALF;
        m_doors[i] = Stand(*m_door, i == 0 ? "L" : "R", FindSprite(TRAIN_ATLAS, i == 0 ? "door_l" : "door_r"),
                           {aside, 0.0f}, TO_PLATFORM, Orders::DOOR);
        // A child of its leaf, so it moves and vanishes with it. ChangeBodyType decides whether it
        // shows.
        m_cracks[i] = Stand(m_doors[i]->gameObject(), "Crack", FindSprite(TRAIN_ATLAS, "door_crack"), {}, {},
                            Orders::CRACK, 1.0f);
    }

    GameObject& player = *Util::CreateGameObject(m_body.get(), "Player");
    player.SetLayer(SIDE_LAYER);
    player.transform().SetLocalPosition(DRIVER);
    m_driver = &player;
    auto* face = Util::CreateObject<MeshRenderer>(&player, "Avater");
    face->gameObject().SetLayer(SIDE_LAYER);
    face->SetMesh(Mesh::Quad({FACE, FACE}));
    face->SetSortingOrder(Orders::DRIVER);
    face->transform().SetLocalAngles(TO_PLATFORM);
    m_avater = &face->gameObject();

    _headLight = Util::CreateObject<Light>(m_body.get(), "HeadLight");
    _headLight->kind = Light::Kind::LAMP;
    _headLight->color = Color::Rgb(0xFFF1B8);
    _headLight->intensity = HEADLIGHT_STRENGTH;
    // The body runs along its own x, so x = LENGTH is the nose.
    _headLight->transform().SetLocalPosition({LENGTH, 0.9f});

    m_camera = Util::CreateObject<Camera>(m_body.get(), "Camera");
    m_camera->transform().SetLocalPosition(EYE);
    m_camera->transform().SetLocalAngles(EYE_ANGLES);

    // Hangs on the train and not on the body, so it takes part in the jumps and the quake but not
    // in the nod. The train is turned by 180 degrees, which makes its local +z the way ahead.
    m_fog =
        Stand(gameObject(), "Fog", FindSprite(ATLAS, "fog"), {-0.015f, 1.055f, FOG_RANGE}, {}, Orders::FOG);
    m_fog->gameObject().SetLayer(CAB_LAYER);
    // Created under the train's parent; SetTransform gives it the bare pos. It is turned like the
    // train, so that places such as Threshold can be given as the train sees them.
    m_guests = Util::CreateGameObject(gameObject().Parent(), "Guests");
    m_guests->SetLayer(SIDE_LAYER);
    m_guests->transform().SetLocalAngles(TO_PLATFORM);
}

// The console has to stand at its rest position when this is called: the position is remembered
// here, and Exec adds its shaking to it anew every frame instead of piling it up.
void Train::Init(GameObject& console) {
    Build();
    m_console = &console;
    m_consoleRest = console.transform().LocalPosition();
    _animation = gameObject().AddComponent<ClipPlayer>();
    for (std::string_view clip : {"RavazuDu/Train_Crash", "RavazuDu/Train_DoorOpen"})
        _animation->Add(Resources::Load<AnimationClip>(clip));
    // Offset and moment change once per Exec. The body rises 0.01, then to 0.015, and is down
    // again after about five calls. The console works in its own, far larger units: 2.5, 3.25,
    // 2.25, and on the rail again in the fourth call.
    _bound_Body = {.gravity = 0.005f, .boundMoment = 0.01f};
    _bound_Console = {.gravity = 1.75f, .boundMoment = 2.5f};
    ObjReset();
}

// Routines are stopped before anything is put back, because a quake or a door scene still running
// would write over the restored values. pos is not touched; LightUp and SetTransform at the end
// work with whatever it holds.
void Train::ObjReset() {
    RunningSound(RUNNINGSOUND_TYPE::NONE);
    StopRoutines();
    _animation->Stop();
    while (!m_guests->Children().empty()) m_guests->Children().front()->Destroy();

    transform().SetLocalAngles(TO_PLATFORM);
    m_body->transform().SetLocalPosition({});
    m_body->transform().SetLocalScale(Scale(1.0f));
    m_driver->transform().SetLocalAngles({});
    for (size_t i = 0; i < 2; ++i) {
        // DoorOpen_Over switches the leaves off.
        m_doors[i]->gameObject().SetActive(true);
        m_doors[i]->transform().SetLocalPosition({i == 0 ? DOOR_HALF : -DOOR_HALF, 0.0f});
    }
    // The default colour is what FlickerRoomLight takes for a lit room.
    m_interior->SetColor({});
    ChangeBodyType(false);
    _roomLight_Strength = 1.0f;
    sink = m_tilt = moveDistance = 0.0f;
    m_quake = {};
    // The first joint comes after the long range. The body starts with 0.3 already covered, so it
    // jumps after 7.2 and the console after 7.5; from then on both alternate between 1.5 and 7.5
    // and keep about that lag.
    for (BoundStat* stat : {&_bound_Body, &_bound_Console}) {
        stat->offset = stat->moment = 0.0f;
        stat->nextRange = BOUNDRANGE_B;
    }
    _bound_Body.moveRange = 0.3f;  // the body is over the joint before the driver
    _bound_Console.moveRange = 0.0f;
    LightUp();
    SetTransform();
}

void Train::SetAvaterTexture(std::shared_ptr<const Texture> texture) {
    // Kept as well as shown, since DoorOpen_Over dresses the wrecked driver with it much later.
    // The copy and the null test must come before the move, which leaves the parameter empty.
    m_head = texture;
    m_avater->SetActive(texture != nullptr);
    m_avater->GetComponent<MeshRenderer>()->SetTexture(std::move(texture));
}

void Train::ChangeBodyType(bool crash) {
    m_bodyPicture->SetSprite(FindSprite(TRAIN_ATLAS, crash ? "train_crash_01" : "train_01"));
    m_interior->SetSprite(FindSprite(TRAIN_ATLAS, crash ? "train_inside_crash_01" : "train_inside_01"));
    for (const Ref<SpriteRenderer>& crack : m_cracks) crack->gameObject().SetActive(crash);
}

// ---------------------------------------------------------------------------------------------------------
// The ride

void Train::Exec() {
    // Covers a tenth of what is missing in each call: with sink at 1.5 the tilt goes 0.15, 0.285,
    // 0.407 and so on, and it swings back the same way when sink returns to 0.
    m_tilt += (sink - m_tilt) * 0.1f;
    Bound(_bound_Body, moveDistance);
    Bound(_bound_Console, moveDistance);
    // The quake is in units of the track, and 200 brings it to those of the console: 0.1 there
    // shakes it by 20.
    m_console->transform().SetLocalPosition(m_consoleRest + Vec3(0.0f, _bound_Console.offset) +
                                            m_quake * 200.0f);
    SetTransform();
    LightUp();
    FlickerRoomLight();
    // A distance counts once. If the owner sets none for the next frame, the train passes no
    // joints.
    moveDistance = 0.0f;
}

// Three layers: the guests get the plain pos, the train adds quake and joint jump, and the body
// alone nods. The -90 degrees turn the body's long x axis into the direction of travel. Being
// separate from Exec, it can place the train without advancing any effect.
void Train::SetTransform() {
    transform().SetLocalPosition(pos + m_quake + Vec3(0.0f, _bound_Body.offset));
    m_guests->transform().SetLocalPosition(pos);
    m_body->transform().SetLocalAngles({0.0f, -90.0f, m_tilt});
}

// One step of a jump. Past a joint the upward moment is set, and gravity then eats it call by call
// until the offset falls below 0, where both are cleared. At rest the moment drops below 0 once
// and is cleared in the next call, so the offset stays at 0.
void Train::Bound(BoundStat& stat, float move) {
    stat.moveRange += move;
    if (stat.moveRange > stat.nextRange) {
        // What lies beyond the joint is dropped, and one call passes one joint at most, however
        // long the move.
        stat.moveRange = 0.0f;
        stat.nextRange = stat.nextRange == BOUNDRANGE_A ? BOUNDRANGE_B : BOUNDRANGE_A;
        stat.moment = stat.boundMoment;
        // Body and console each get here, so every joint is heard twice, a short distance apart.
        Sound(SeType::GIRI2_CUTIN_CHARENGER, 0.6f);  // as a rail joint sounds
    }
    stat.offset += stat.moment;
    if (stat.offset < 0.0f)
        stat.offset = stat.moment = 0.0f;
    else
        stat.moment -= stat.gravity;
}

// At pos.z 24 the headlight reaches 4 and the fog is 0.4 opaque; the reach is full from 29 on and
// the fog from 30. FlashLight sets m_flash to 1, which doubles the reach, triples the strength and
// thins the fog by nearly half, then fades over about 20 calls.
void Train::LightUp() {
    const float dark = pos.z - EFFECT_OFF_RANGE;
    _headLight->range = std::clamp(dark, 0.0f, HEADLIGHT_RANGE) * (1.0f + m_flash);
    _headLight->intensity = HEADLIGHT_STRENGTH * (1.0f + 2.0f * m_flash);
    m_flash = std::max(m_flash - 0.05f, 0.0f);
    m_fog->SetColor({1.0f, 1.0f, 1.0f, std::clamp(dark * 0.1f, 0.0f, 1.0f) * (1.0f - 0.5f * m_flash)});
}

// Only a wrecked train's is seen.
void Train::FlickerRoomLight() {
    // Every seventh call gets past this, and half of those change nothing, so the light switches
    // at irregular times.
    if (++_roomLight_Count < FLICKER_FRAMES) return;
    _roomLight_Count = 0;
    if (Chance().Bool()) return;
    // The colour itself is the state: a lit room goes to _roomLight_Strength, a dimmed one back to
    // 1. Until Crash lowers the strength both are 1.
    const bool isLit = m_interior->GetColor() == Color();
    const float light = isLit ? _roomLight_Strength : 1.0f;
    m_interior->SetColor({light, light, light});
}

void Train::RunningSound(RUNNINGSOUND_TYPE type, float fadeTime) {
    // Ends the repeats only; a sound already begun is cut by StopSe, and that happens for NONE
    // alone. fadeTime has no effect with the other types.
    m_sound.Stop();
    if (type == RUNNINGSOUND_TYPE::NONE)
        SoundManager::instance().StopSe(fadeTime);
    else
        m_sound = StartRoutine(SoundLoop(type));
}

// Has no end of its own: RunningSound or StopRoutines must stop it. A running train plays its
// opening sound for 3 seconds, then one sound every 6; braking repeats every 2 without an opening.
Routine Train::SoundLoop(RUNNINGSOUND_TYPE type) {
    const bool runs = type == RUNNINGSOUND_TYPE::RUNNING;
    if (runs) {
        Sound(SeType::CHOCO_KAZE1, 0.6f);
        co_await Seconds(3.0f);
    }
    while (true) {
        Sound(runs ? SeType::CHOCO_KAZE2 : SeType::DENSHA_BRAKE, 0.6f);
        co_await Seconds(runs ? 6.0f : 2.0f);
    }
}

// ---------------------------------------------------------------------------------------------------------
// Doors

void Train::DoorOpen(RESULT_TYPE type) {
    StartRoutine(type == RESULT_TYPE::OVER ? DoorOpen_Over() : LetPassengersOff(type));
}

Routine Train::LetPassengersOff(RESULT_TYPE type) {
    SoundManager& sounds = SoundManager::instance();
    sounds.PlaySe(SeType::DENSHA_DOOROPEN);
    _animation->Play("RavazuDu/Train_DoorOpen");
    // The first passenger waits until the door clip is over.
    co_await Until([this] { return !_animation->IsPlaying(); });
    if (type == RESULT_TYPE::PERFECT) {
        sounds.PlaySe(SeType::DENSHA_SUCCESS1);
        sounds.PlaySe(SeType::DENSHA_SUCCESS2);
    }
    // Works by number: PERFECT, SUCCSESS and MISS must have the same values as the matching
    // entries of ANIME_TYPE, so neither list can be reordered alone.
    const auto exit = static_cast<RavazuDu_Passenger::ANIME_TYPE>(type);
    for (int32_t i = 0; i < PASSENGERS; ++i) {
        RavazuDu_Passenger::Create(*m_guests, Threshold(), exit)->Play();
        // Ten passengers at this pace: the last starts 4.5 seconds after the first.
        co_await Seconds(0.5f);
    }
}

// The doors fly off. After a while somebody comes out, black as soot.
Routine Train::DoorOpen_Over() {
    StartRoutine(DoorOpen_TrainQuake());
    // Taken once, so the five blasts spread round a fixed place while the train shakes.
    const Vec3 door = m_door->transform().Position();
    for (int32_t i = 0; i < 5; ++i) {
        const float up = Chance().Float(-0.25f, 0.25f);
        Blast(door + Vec3(0.1f, up, Chance().Float(-0.25f, 0.25f)), i);
        co_await Seconds(0.05f);
    }
    co_await Seconds(0.5f);
    for (const Ref<SpriteRenderer>& leaf : m_doors) leaf->gameObject().SetActive(false);
    Ref<RavazuDu_Passenger> passenger =
        RavazuDu_Passenger::Create(*m_guests, Threshold(), RavazuDu_Passenger::ANIME_TYPE::OVER);
    // Has to be set before Play: when his walk is over, the trousers and the white smoke still
    // need him.
    passenger->autoDestroy = false;
    // m_head may be null; then he goes without a face.
    Ref<WreckedDriver> driver = WreckedDriver::Dress(*passenger, m_head);
    StartRoutine(SmokeFrom(passenger));
    for (const float loud : {0.6f, 0.9f}) {  // somebody is alive in there
        co_await Seconds(0.7f);
        Sound(SeType::ZUZUCURE_COUGH, loud);
    }
    driver->LoseCap();
    co_await Seconds(0.6f);
    Sound(SeType::JONES_COIN_BOUNCE, 0.6f);  // a bolt
    driver->LoseMoustache();
    co_await Seconds(0.5f);
    passenger->Play();
    Sound(SeType::JONES_COIN_FALL, 0.8f, 0.5f);  // and the last one
    // The trousers fall only after he has stopped.
    co_await Until([passenger] { return !passenger->IsPlaying(); });
    driver->LoseTrousers();
    co_await Seconds(0.6f);
    Sound(SeType::DENSHA_VO01, 1.5f);
    for (int32_t i = 0; i < 5; ++i) {
        TmpGanerateSmoke(&passenger->gameObject(), {0.0f, 0.05f, -0.1f}, {0.025f, 0.025f}, 0.15f,
                         RavazuDu_Smork::WHITE);
        co_await Seconds(0.01f);
    }
}

Routine Train::SmokeFrom(Ref<RavazuDu_Passenger> passenger) {
    // The Ref turns empty when the passenger is destroyed, and that ends the smoke. Until then it
    // goes on beside DoorOpen_Over and after it.
    while (passenger) {
        TmpGanerateSmoke(&passenger->gameObject(), {0.0f, 0.2f}, {0.5f, 0.25f}, 0.015f, RavazuDu_Smork::DARK);
        co_await Seconds(0.1f);
    }
}

// Somewhere round the target; `spread` is how wide and how high.
void Train::TmpGanerateSmoke(GameObject* target, Vec3 offset, Vec2 spread, float motion,
                             RavazuDu_Smork::Look look) {
    // With a spread of {0.5, 0.25} the smoke starts up to 0.25 to either side and 0.125 up or
    // down. "Aside" runs along z, the way the train's side is seen. Each puff drifts on away from
    // the centre, in proportion to its own distance from it.
    const float up = Chance().Float(-0.5f, 0.5f) * spread.y;
    const float aside = Chance().Float(-0.5f, 0.5f) * spread.x;
    // The look is recognised by its ScaleUpRate, so another look with the same rate would also
    // move vertically.
    const bool rises = look.ScaleUpRate == RavazuDu_Smork::WHITE.ScaleUpRate;
    RavazuDu_Smork::Generate(*m_guests, target->transform().Position() + offset + Vec3(0.05f, up, aside),
                             {0.0f, rises ? up * motion : 0.0f, aside * motion}, look);
}

// ---------------------------------------------------------------------------------------------------------
// The end of the line

void Train::Crash(bool isExp) {
    // From now on FlickerRoomLight has a darker level to switch to.
    _roomLight_Strength = DARK_ROOM;
    _animation->Play("RavazuDu/Train_Crash");
    StartRoutine(DriverShake());
    StartRoutine(DoorOpen_TrainQuake());
    // The broken pictures come either way; Crash_Explode sets them itself before its first blast.
    if (isExp)
        StartRoutine(Crash_Explode());
    else
        ChangeBodyType(true);
}

Routine Train::DriverShake() {
    // About 100 frames with five full swings that die away: 20 degrees at t = 0, -18 at 0.1, 16 at
    // 0.2. The factor 1 - t brings him upright, so nothing has to be reset.
    for (float t = 0.0f; t <= 1.0f; t += 0.01f) {
        m_driver->transform().SetLocalAngles({0.0f, 0.0f, CosDegrees(1800.0f * t) * (1.0f - t) * 20.0f});
        co_await NextFrame();
    }
}

Routine Train::DoorOpen_TrainQuake() {
    // About 39 frames, each with a new random offset: at most 0.12 either way at first, shrinking
    // to nothing. Only m_quake is written; it shows when Exec next places the train.
    for (float rest = 0.975f; rest > 0.0f; rest -= 0.025f) {
        const float x = Chance().Float(-0.5f, 0.5f);
        m_quake = Vec3(x, Chance().Float(-0.5f, 0.5f)) * (0.25f * rest);
        co_await NextFrame();
    }
    // Without this the last offset would stay on train and console.
    m_quake = {};
}

// From the nose backwards.
Routine Train::Crash_Explode() {
    ChangeBodyType(true);
    // Starts from pos, so the shaking has no part in it. Positive x is the platform's side, and z
    // grows backwards: the first blast is 2.34 ahead of the middle, the fifteenth 0.46 behind it,
    // one second in all.
    const Vec3 nose = pos + Vec3(SIDE + 0.15f, 0.55f, 0.2f - LENGTH);
    for (int32_t i = 0; i < 15; ++i) {
        Blast(nose + Vec3(0.0f, Chance().Float(-0.2f, 0.6f), 0.2f * static_cast<float>(i)), i);
        co_await Seconds(1.0f / 15.0f);
    }
}

// place is in the world and is turned into the guests' space here. number raises the sorting
// order, so that later blasts lie over earlier ones, and adds a second sound to every even one.
void Train::Blast(Vec3 place, int32_t number) {
    SoundManager& sounds = SoundManager::instance();
    sounds.PlaySe(SeType::ACHIRA_BOMB_3);
    if (number % 2 == 0) sounds.PlaySe(SeType::ACHIRA_FAILED);
    if (_isActivePlayer) VibrationManager::Vibration();
    RavazuDu_Explode::Genarate(*m_guests, m_guests->transform().ToLocal(place), FIRST_BLAST + number);
}

}  // namespace game::densyado
