/*
 * Builds the console out of sprites and labels, animates it and lets it fall to pieces. Init makes
 * the parts once; after that ChangeSpeed, Grip and OpenDoors only set values, which Exec turns
 * into needle angles, the hand's place and the lit lamp frame by frame. Break starts two routines
 * side by side, one for explosions, darkness and smoke, the other for falling parts. Reset stops
 * both and puts the parts back, so the same objects serve again.
 */
#include "game/minigame/games/Densyado/Console.h"

#include <algorithm>

#include "engine/base/Numbers.h"
#include "engine/figure/ClipPlayer.h"
#include "engine/kernel/Resources.h"
#include "engine/kernel/Time.h"
#include "game/core/Assets.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/minigame/games/Densyado/Pictures.h"
#include "game/sound/SoundManager.h"
#include "game/ui/CommonLabel.h"
#include "game/ui/UISpriteReserver.h"

namespace game::densyado {
namespace {

constexpr std::string_view METER2 = "Meter2";
constexpr Order METERS = 2, FALLING = 5, EXPLOSIONS = 10;

// Where it smokes from.
constexpr Vec3 SMORK_POS[] = {{-300.0f, 60.0f}, {-190.0f, -70.0f}, {-80.0f, 90.0f}, {0.0f, -90.0f},
                              {110.0f, 60.0f},  {220.0f, -40.0f},  {310.0f, 90.0f}};

constexpr float FULL_SPEED = 8.0f;                            // units a second: the end of the gauges
constexpr float NEEDLE_REST = 120.0f, NEEDLE_FULL = -110.0f;  // degrees from straight up
constexpr float TREMBLE = 7.0f;

constexpr float DARKEST = 0.4f;

constexpr Vec3 ON_KNOB{277.0f, 59.0f}, OUT_OF_SIGHT{400.0f, -400.0f};
constexpr float REACHING = 0.3f;  // of the way in a frame
constexpr float HAND_TREMBLE = 3.0f;

constexpr Vec3 LAMPS{-240.0f, 128.0f};
constexpr float LAMP_STEP = 48.0f;
constexpr int32_t LAMP_NUM = 4;
constexpr float LIGHT_STEP = 0.12f;  // seconds from lamp to lamp

constexpr auto UNIT_PARAM = CommonLabel::Look{26, 200, 35, Color::Rgb(0x8FE3FF)}.Heavy().At({0.0f, -38.0f});

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Build

SpriteWidget* Console::Put(GameObject& parent, std::string_view name, std::string_view sprite, Vec3 pos,
                           Order depth) {
    auto* widget = Util::CreateObject<SpriteWidget>(&parent, std::string(name));
    widget->SetAtlas(Assets::LoadResAtlas(ATLAS));
    widget->SetSpriteName(std::string(sprite));
    // Takes its size from the sprite, so atlas and sprite name have to be set before.
    widget->MakePixelPerfect();
    widget->SetDepth(depth);
    widget->transform().SetLocalPosition(pos);
    return widget;
}

GameObject* Console::PutGauge(std::string_view name, std::string_view sprite, Vec3 pos) {
    GameObject& gauge = Put(gameObject(), name, sprite, pos, METERS)->gameObject();
    SpriteWidget* needle = Put(gauge, "Needle", "needle", {}, METERS + 1);
    // The needle turns about its foot. The position is set again after the pivot, so that it is
    // the foot that lies in the middle of the gauge.
    needle->SetPivot(Pivot::BOTTOM);
    needle->transform().SetLocalPosition({});
    Put(gauge, "Cap", "needle_cap", {}, METERS + 2);
    // Hands back the needle, which Exec turns; the gauge itself is its parent.
    return &needle->gameObject();
}

void Console::Init() {
    SpriteWidget* under = Put(gameObject(), "UnderPanel", "console_under", {0.0f, HEIGHT * -0.5f + 2.0f}, 0);
    under->SetType(UIBasicSprite::Type::SLICED);
    under->SetPivot(Pivot::TOP);
    // The width comes from the sprite on the console's own object, which must therefore be there
    // before Init.
    under->SetSize(GetComponent<SpriteWidget>()->Width(), 300);
    // With the pivot at its top the panel hangs down from -188, two units above half of HEIGHT, so
    // no gap shows between it and the console.
    under->transform().SetLocalPosition({0.0f, HEIGHT * -0.5f + 2.0f});

    Put(gameObject(), "Lever", "lever", {262.0f, 42.0f}, METERS);
    Put(gameObject(), "Lamps", "lamps", LAMPS, METERS);
    m_needles[0] = PutGauge("Meter1", "meter_speed", {-245.0f, 4.0f});
    m_needles[1] = PutGauge(METER2, "meter_brake", {120.0f, 8.0f});
    // The body sits on the gauge and not on the needle, so that face, needle and cap fall
    // together.
    m_meter2 = m_needles[1]->Parent()->AddComponent<FallingBody>();

    SpriteWidget* meter = Put(gameObject(), "SpeedMeter", "speed_meter", {-60.0f, 22.0f}, METERS);
    _label_Speed = Util::CreateObject<TextWidget>(&meter->gameObject(), "Speed");
    _label_Speed->SetSize(160, 80);
    _label_Speed->SetDepth(METERS + 1);
    _label_Speed->SetBitmapFont(Assets::LoadResFont("mt_58x80_01"));
    _label_Speed->SetFontSize(58);
    _label_Speed->transform().SetLocalPosition({0.0f, 22.0f});
    CommonLabel* unit = CommonLabel::Create(meter->gameObject(), UNIT_PARAM, "km/h");
    unit->SetDepth(METERS + 1);
    _label_Unit = unit->textLabel;

    // Gathered before the hand and the lamp lights exist. ChangeColor therefore doesn't darken
    // those, and FallApart can't choose them as a loose part; moved further down, this would take
    // them in.
    for (SpriteWidget* sprite : gameObject().GetComponentsBelow<SpriteWidget>(true))
        _sprites.emplace_back(sprite);
    GameObject* smokes = Util::CreateGameObject(&gameObject(), "Smokes");
    for (size_t i = 0; i < std::size(SMORK_POS); ++i)
        Util::CreateGameObject(&gameObject(), "SmorkPos" + std::to_string(i))
            ->transform()
            .SetLocalPosition(SMORK_POS[i]);

    // Only the tuning base of the effect is assigned, which leaves its other fields as they are.
    static_cast<ExplodeTuning&>(_uie_Explode) = {.startScale = 0.1f, .peakScale = 5.0f, .peakTime = 0.1f};
    _uie_Explode.Init(ATLAS, {"train_explosion_01"}, {"train_explosion_01b"});
    static_cast<SmorkTuning&>(_uie_Smork) = {.startScale = 0.5f,
                                             .alphaRate = 0.005f,
                                             .scaleupRate = 0.005f,
                                             .rotationSpeed = 1.0f,
                                             .floatingRate = 0.02f,
                                             .slowdownRate = -0.0001f};
    _uie_Smork.Init(ATLAS, {"smork1", "smork2", "smork3"});
    for (UIEffect* effect : std::initializer_list<UIEffect*>{&_uie_Explode, &_uie_Smork}) {
        effect->parent = smokes;
        effect->obj_Resource->SetParent(&gameObject(), Keep::LOCAL);
    }

    _anime = gameObject().AddComponent<ClipPlayer>();
    _anime->Add(Resources::Load<AnimationClip>("RavazuDu/Train_Console"));
    _reserver = gameObject().AddComponent<UISpriteReserver>();
    // Also before the hand and the lights: Reset brings those back through m_reach and m_lightTime
    // instead.
    _reserver->Reserve();

    m_hand = Put(gameObject(), "Hand", "hand", OUT_OF_SIGHT, METERS + 1);
    for (int32_t i = 0; i < LAMP_NUM; ++i) {
        // Centres the row on LAMPS: the four lie at -72, -24, 24 and 72 from its middle.
        const float x = (static_cast<float>(i) - (LAMP_NUM - 1) * 0.5f) * LAMP_STEP;
        m_lights.emplace_back(
            Put(gameObject(), "Light" + std::to_string(i), "lamp_glow", LAMPS + Vec3(x, 0.0f), METERS + 1));
    }
    Reset();
}

// ---------------------------------------------------------------------------------------------------------
// At work

void Console::Reset() {
    ChangeSpeed(0.0f);
    // Routines, clip and falling body are halted before Revert, or they would go on moving what it
    // has just put back.
    EffectStop();
    _anime->Stop();
    m_meter2->Halt();
    m_meter2->SetEnabled(false);
    m_isGripping = false;
    m_reach = 0.0f;
    m_lightTime = -1.0f;
    // The console's own place is kept across Revert, so a reset restores the parts without moving
    // the whole panel.
    const Vec3 place = transform().LocalPosition();
    _reserver->Revert();
    transform().SetLocalPosition(place);
    ChangeColor(1.0f);
}

void Console::ChangeSpeed(float speed_mps) {
    m_speed = speed_mps;
    // From metres a second to km/h: 8 gives 28.8 and shows 29. The figures have no upper limit,
    // while the needles stop at FULL_SPEED.
    _label_Speed->SetText(std::to_string(RoundToInt(static_cast<double>(speed_mps) * 3.6)));
}

void Console::Exec() {
    _uie_Explode.Exec();
    _uie_Smork.Exec();
    const float part = std::clamp(m_speed / FULL_SPEED, 0.0f, 1.0f);
    for (const Ref<GameObject>& needle : m_needles) {
        const float shown =
            needle == m_needles[0] ? part : 1.0f - part;  // the other shows the brake's pressure
        // At speed 2 the part is 0.25: the first needle stands at 62.5 degrees, the second, with
        // 0.75, at -52.5, and both tremble by up to 1.75. At rest neither does.
        const float trembling = Chance().Float(-TREMBLE, TREMBLE) * part;
        needle->transform().SetLocalAngles({0.0f, 0.0f, Lerp(NEEDLE_REST, NEEDLE_FULL, shown) + trembling});
    }
    MoveHand();
    RunLights();
}

void Console::Grip() { m_isGripping = true; }

void Console::OpenDoors() {
    m_isGripping = false;
    m_lightTime = 0.0f;
}

void Console::MoveHand() {
    // Covers 0.3 of what is left in each frame, so from 0 it goes 0.3, 0.51, 0.657: quick at
    // first, then slower. It counts frames and not seconds.
    m_reach = Lerp(m_reach, m_isGripping ? 1.0f : 0.0f, REACHING);
    const Vec3 trembling{Chance().Float(-HAND_TREMBLE, HAND_TREMBLE),
                         Chance().Float(-HAND_TREMBLE, HAND_TREMBLE)};
    m_hand->transform().SetLocalPosition(Lerp(OUT_OF_SIGHT, ON_KNOB, m_reach) + trembling);
}

void Console::RunLights() {
    if (m_lightTime >= 0.0f) m_lightTime += Time::Delta();
    // After 0.26 seconds the third lamp is lit, after 0.5 the first again. With the doors closed,
    // -1 also comes out as lamp 0, which is why the alpha below asks for the time once more.
    const int32_t lit = ToInt(static_cast<double>(m_lightTime / LIGHT_STEP)) % LAMP_NUM;
    for (int32_t i = 0; i < LAMP_NUM; ++i)
        m_lights[static_cast<size_t>(i)]->SetAlpha(m_lightTime >= 0.0f && i == lit ? 1.0f : 0.0f);
}

void Console::ChangeColor(float level) {
    // Sprites go no darker than DARKEST and keep their alpha, whereas the labels fade with the
    // full level and would be gone at 0.
    const float grey = std::max(level, DARKEST);
    for (const Ref<SpriteWidget>& sprite : _sprites) sprite->SetColor({grey, grey, grey, sprite->Alpha()});
    for (const Ref<TextWidget>& label : {_label_Speed, _label_Unit}) label->SetAlpha(level);
}

// ---------------------------------------------------------------------------------------------------------
// The end of the line

void Console::Break() {
    // Clears away an earlier break, so that a second call doesn't leave two pairs of routines
    // running.
    EffectStop();
    m_isGripping = false;
    _coroutine_Break_Explode = StartRoutine(Explode());
    _coroutine_Break_Animation = StartRoutine(FallApart());
}

void Console::EffectStop() {
    // The routines stop before the effects, so that nothing new is generated after those have been
    // cleared.
    _coroutine_Break_Explode.Stop();
    _coroutine_Break_Animation.Stop();
    _uie_Explode.Stop();
    _uie_Smork.Stop();
}

Routine Console::Explode() {
    for (int32_t i = 0; i < 10; ++i) {
        const float x = Chance().Float(-500.0f, 500.0f);
        _uie_Explode.Generate(transform().ToWorld({x, Chance().Float(-200.0f, 200.0f)}), {0.0f, 1.0f},
                              static_cast<int32_t>(EXPLOSIONS));
        // Ten explosions in a second take the level from 1.0 down to 0.1, so the labels stay
        // faintly visible while the sprites have been at their darkest since the seventh.
        ChangeColor(1.0f - static_cast<float>(i) / 10.0f);
        co_await Seconds(0.1f);
    }
    // Smokes without end; EffectStop, called by Reset and Break, is what finishes it.
    while (true) {
        // Used as an index, so it relies on Int leaving out its upper bound.
        const auto place = static_cast<size_t>(Chance().Int(0, static_cast<int32_t>(std::size(SMORK_POS))));
        _uie_Smork.rotationSpeed = Chance().Float(-1.0f, 1.0f);
        _uie_Smork.Generate(transform().ToWorld(SMORK_POS[place]), {Chance().Float(-0.6f, 0.6f), 0.4f},
                            static_cast<int32_t>(EXPLOSIONS));
        co_await Seconds(0.25f);
    }
}

// One gauge falls, and later something else that is loose.
Routine Console::FallApart() {
    _anime->Play();
    co_await Seconds(1.0f);
    // Reset has switched the body off, so it is enabled before it gets its spin.
    m_meter2->SetEnabled(true);
    m_meter2->Spin(-90.0f);
    co_await Seconds(3.0f);
    std::vector<Ref<SpriteWidget>> loose;
    for (const Ref<SpriteWidget>& sprite : _sprites) {
        const std::string& name = sprite->gameObject().Name();
        // Only direct children count, so needles and caps don't come off alone. Of what Init
        // builds, the lever, the lamps and the speed meter remain, the last taking its labels
        // along.
        const bool isPart = sprite->gameObject().Parent() == &gameObject();
        if (isPart && name != "Meter1" && name != METER2 && name != "UnderPanel") loose.push_back(sprite);
    }
    if (loose.empty()) co_return;
    Ref<SpriteWidget> falling =
        loose[static_cast<size_t>(Chance().Int(0, static_cast<int32_t>(loose.size())))];
    // In front of the gauges, whose caps reach METERS + 2, but behind the explosions.
    falling->SetDepth(FALLING);
    Sound(SeType::JONES_COIN_FALL, 0.7f, 0.6f);
    Vec3 place = falling->transform().LocalPosition();
    // Falls one unit a frame faster each frame, n * (n - 1) / 2 after n frames: the lever, from
    // 42, is below -2000 after 65.
    for (float speed = 0.0f; place.y > -2000.0f; speed += 1.0f) {
        place.y -= speed;
        falling->transform().SetLocalPosition(place);
        co_await NextFrame();
    }
}

}  // namespace game::densyado
