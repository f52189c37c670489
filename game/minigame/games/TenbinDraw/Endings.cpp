// What the temple gives for each grade, and its last picture for phones that come back.
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/figure/Animator.h"
#include "engine/kernel/Time.h"
#include "game/core/Chance.h"
#include "game/minigame/framework/toolbox/MiniGameToolbox.h"
#include "game/minigame/games/TenbinDraw/BGController.h"
#include "game/minigame/games/TenbinDraw/Balance.h"
#include "game/minigame/games/TenbinDraw/Temple.h"
#include "game/sound/SoundManager.h"

namespace game::tenbindraw {
namespace {

void Loop(SeType sound) {
    SoundManager& sounds = SoundManager::instance();
    sounds.CreateControllSeCommon(sound);
    sounds.SetLoopSeControllCommon(sound, true);
    sounds.PlaySeControllCommon(sound, 1.0f);
}

void Stop(SeType sound) { SoundManager::instance().StopSeControllCommon(sound, 0.0f); }

// Read right after PlayEffect, so the current state is the clip just started. An effect without an
// Animator counts as half a second, so its caller still waits a little.
float LengthOf(const GameObject& effect) {
    const auto* animator = effect.GetComponent<Animator>();
    return animator ? animator->CurrentState().length : 0.5f;
}

}  // namespace

void BGController::PlayEffect(const Ref<GameObject>& effect, std::string_view state, float from) {
    effect->SetActive(true);
    if (auto* animator = effect->GetComponent<Animator>()) {
        animator->Play(state, 0, from);
        animator->Advance(0.0f);
    }
}

// Something heavy moves.
Routine BGController::Rumble(Action<> leave) {
    // The caller's action comes before any wait, so the scales are already leaving while the face
    // looks down. The looped sound begun below goes on after the return: CoolAnime and GoodAnime
    // stop JONES_OPENDOOR themselves, ZuzuAnime through DoorClose(1).
    leave();
    face->Look({0.0f, -1.0f});
    co_await Seconds(0.7f);
    Loop(SeType::JONES_OPENDOOR);
    face->Look({-1.0f, 0.5f});
}

Routine BGController::CoolAnime(Action<> leave, Action<> shock) {
    co_await Rumble(std::move(leave));
    co_await Seconds(0.7f);
    face->Look({1.0f, 0.5f});
    RoutineHandle tremor = StartRoutine(CamShake(1.0f));
    const Vec3 rest = camBG->transform().LocalPosition();
    co_await Trickle(1.0f);
    face->Squint();
    Sound(SeType::JONES_LIGHT);
    // A quarter sine starts fast and comes to rest: after half a second the doors are at about 7.1
    // of 10.
    for (float t = 0.0f; t < 1.0f; t += Time::Delta()) {
        OpenDoors(10.0f * static_cast<float>(Sin(t * PI * 0.5f)));
        co_await NextFrame();
    }
    co_await Seconds(2.0f);
    for (float t = 0.0f; t < 0.2f; t += Time::Delta()) {
        OpenDoors(10.0f + 45.0f * static_cast<float>(Sin(t / 0.2f * PI * 0.5f)));
        co_await NextFrame();
    }
    // The loop ends on the first frame past 0.2 s without drawing the full way, so the end is set
    // outright. ShowEnd uses the same 55.
    OpenDoors(55.0f);
    Stop(SeType::JONES_OPENDOOR);
    tremor.Stop();
    // Stopping the tremor cuts CamShake off before its last line, which would have put the camera
    // back, so it is done here, before ShakeScreen moves the same object.
    camBG->transform().SetLocalPosition(rest);
    StartRoutine(ShakeScreen(&camBG->gameObject(), 0.4f, 1.0f));
    shock();
    Sound(SeType::JONES_TREASURE);
    // Not awaited: 14 coins at 0.2 to 0.6 s each take 2.8 to 8.4 s and may go on clinking after
    // this routine has ended.
    StartRoutine(RainCoins());
    cool_coin->SetActive(true);
    PlayEffect(cool_treasure, "cool_otakara");
    co_await Seconds(0.5f);
    for (size_t i = 0; i < cool_glitter_list.size(); ++i) {
        PlayEffect(cool_glitter_list[i], "cool_otakara");
        co_await Seconds(0.1f);
    }
    co_await Seconds(0.5f);
}

// Mortar crumbles from the joint, a bolt gives way, and something clinks behind the door.
Routine BGController::Trickle(float seconds) {
    constexpr float FALL = 0.5f;
    Sound(SeType::JONES_SWITCH, 0.8f, 0.2f);
    Sound(SeType::JONES_COIN_BOUNCE, 0.5f, 0.45f);
    Sound(SeType::JONES_COIN_FALL, 0.5f, 0.7f);
    Random& dice = Chance();
    std::vector<float> drifts(m_crumbs.size());
    for (float& drift : drifts) drift = dice.Float(-40.0f, 40.0f);
    for (float t = 0.0f; t < seconds; t += Time::Delta()) {
        for (size_t i = 0; i < m_crumbs.size(); ++i) {
            // The crumbs start one after another within the first half. With 10 crumbs and one
            // second, crumb 5 starts at 0.25 s; until then since is negative and the crumb stays
            // hidden.
            const float since =
                t - seconds * 0.5f * static_cast<float>(i) / static_cast<float>(m_crumbs.size());
            // The remainder sends a crumb back to the top every FALL seconds. The fall goes with
            // the square of way, so at half of it only 87.5 of the 350 are behind it.
            const float way = std::fmod(std::max(since, 0.0f) / FALL, 1.0f);
            m_crumbs[i]->gameObject().SetActive(since > 0.0f);
            m_crumbs[i]->transform().SetLocalPosition(
                DOOR_POS +
                Vec3(drifts[i] * way, 175.0f - 20.0f * static_cast<float>(i % 7) - 350.0f * way * way));
        }
        co_await NextFrame();
    }
    for (const auto& crumb : m_crumbs) crumb->gameObject().SetActive(false);
}

// Until the verdict, which has a sound of its own.
Routine BGController::RainCoins() {
    Random& dice = Chance();
    for (int32_t coin = 0; coin < 14; ++coin) {
        co_await Seconds(dice.Float(0.2f, 0.6f));
        Sound(coin % 4 == 3 ? SeType::JONES_COIN_FALL : SeType::JONES_COIN_BOUNCE);
    }
}

Routine BGController::GoodAnime(Action<> leave) {
    co_await Rumble(std::move(leave));
    co_await Seconds(0.7f);
    face->Look({1.0f, 0.5f});
    StartRoutine(CamShake(1.0f));
    co_await Trickle(1.0f);
    face->Squint();
    Sound(SeType::JONES_LIGHT);
    for (float t = 0.0f; t < 1.0f; t += Time::Delta()) {
        // The fourth power holds the doors nearly shut and then lets them go: at half time they
        // are at 0.625 of 10.
        OpenDoors(10.0f * t * t * t * t);
        co_await NextFrame();
    }
    // CamShake sees this flag, dies away within its fade time and puts the camera back itself, so
    // no handle is kept here.
    isShakeFadeOut = true;
    Stop(SeType::JONES_OPENDOOR);
    co_await CoinAnime();
    Sound(SeType::JONES_CLOSEDOOR);
    for (float t = 0.0f; t < 0.1f; t += Time::Delta()) {
        const float left = 1.0f - t / 0.1f;
        OpenDoors(10.0f * left * left * left * left);
        co_await NextFrame();
    }
    OpenDoors(0.0f);
    face->Sleep();
    PlayEffect(zuzu_smoke_back, "34_effect_smoke_1");
    StartRoutine(ShakeScreen(&camBG->gameObject(), 0.4f, 1.0f));
    for (float t = 0.0f; t < 0.08f; t += Time::Delta()) {  // they rebound
        OpenDoors(3.0f * static_cast<float>(Sin(t / 0.08f * PI)), false);
        co_await NextFrame();
    }
    OpenDoors(0.0f);
    co_await Seconds(0.5f);
}

// Each bounce sounds where the clip has it.
Routine BGController::CoinAnime() {
    constexpr float FRAMES = 153.0f;
    PlayEffect(good_coin, "good_coin");
    const float length = LengthOf(*good_coin);
    // Frames since the sound before, so the four fall at 19, 51, 83 and 99 of 153. In a clip of
    // 3.06 s that is 0.38, 1.02, 1.66 and 1.98 s.
    for (float frames : {19.0f, 32.0f, 32.0f, 16.0f}) {
        co_await Seconds(length * frames / FRAMES);
        Sound(frames == 16.0f ? SeType::JONES_COIN_FALL : SeType::JONES_COIN_BOUNCE);
    }
    co_await Seconds(0.5f);
}

Routine BGController::ZuzuAnime(Action<> leave) {
    co_await Rumble(std::move(leave));
    StartRoutine(CamShake(1.0f));
    co_await Seconds(0.5f);
    // The tremor has grown for only half a second, so it reaches about half strength and needs as
    // long to die away.
    isShakeFadeOut = true;
    face->Sleep();
    co_await Seconds(0.1f);
    StartRoutine(DoorClose(0));
    co_await Seconds(0.15f);
    StartRoutine(DoorClose(1));
    // As long as TIME in DoorClose: the wait ends about when the second pair meets, and then the
    // closed picture comes. Change both together.
    co_await Seconds(0.8f);
    PlayEffect(zuzu_close, "zuzubell_closed", 0.15625f);
    Sound(SeType::JONES_CLOSEBOARD);
    co_await Seconds(LengthOf(*zuzu_close));
    co_await Seconds(0.4f);
}

Routine BGController::DoorClose(size_t pair) {
    constexpr float TIME = 0.8f;
    const DoorPair doors = m_frontDoors[pair];
    const Vec3 right = doors.right->transform().LocalPosition(),
               left = doors.left->transform().LocalPosition();
    // Counts from the places read at the start, not from the last frame, so nothing adds up. Right
    // goes down in x and left up by the same way.
    const auto moveTo = [right, left, doors](float way) {
        doors.right->transform().SetLocalPosition(right - Vec3(way, 0));
        doors.left->transform().SetLocalPosition(left + Vec3(way, 0));
    };
    StartRoutine(ShakeScreen(&camBG->gameObject(), pair == 0 ? 0.4f : 1.0f, 0.2f, TIME - 0.05f));
    for (float t = 0.0f; t < TIME; t += Time::Delta()) {
        // Slow at first, then faster: at half time the doors have made about 293 of their 1000.
        moveTo(DOOR_WAY * (1.0f - static_cast<float>(Cos(t / TIME * PI * 0.5f))));
        co_await NextFrame();
    }
    moveTo(DOOR_WAY);
    // Pair 1 starts later and is the last to meet, so it raises the smoke and ends the sound that
    // Rumble began.
    if (pair == 1) {
        PlayEffect(zuzu_smoke_center, "34_effect_smoke_1");
        Stop(SeType::JONES_OPENDOOR);
    }
    Sound(SeType::JONES_CLOSEDOOR);
    for (float t = 0.0f; t < 0.05f; t += Time::Delta()) {
        moveTo(DOOR_WAY - 10.0f * static_cast<float>(Sin(t / 0.05f * PI)));
        co_await NextFrame();
    }
    moveTo(DOOR_WAY);
}

Routine BGController::OverAnime(Collapse acts) {
    acts.leave();
    face->Look({0.0f, -1.0f});
    co_await Seconds(0.8f);
    face->Look({0.0f, 1.0f});
    for (size_t i = 0; i < backRockList.size(); ++i) StartRoutine(RockFall(i, true, acts));
    Loop(SeType::JONES_FALLROCK);
    acts.speak();
    RoutineHandle tremor = StartRoutine(CamShake(1.0f));
    co_await Seconds(0.6f);
    for (size_t i = 0; i < rockList.size(); ++i) StartRoutine(RockFall(i, false, acts));
    // The last rock in front sets off after 2.3 s and falls for 0.6 s. Darkness begins 0.35 s into
    // that fall, and the next wait of 0.25 s lasts until it lands.
    co_await Seconds(ROCKS[10].delay + 0.35f);
    acts.darken();
    co_await Seconds(0.25f);
    co_await Seconds(0.8f);
    tremor.Stop();
}

// One index serves ROCKS and the list of rocks, so neither list may be longer than ROCKS. The rock
// falls by ROCK_WAY from where it hangs, so it must hang that far above its landing place.
Routine BGController::RockFall(size_t index, bool isBack, Collapse acts) {
    const bool isLast = index + 1 == rockList.size();
    const Ref<CommonSprite> rock = (isBack ? backRockList : rockList)[index];
    const float time = isLast ? 0.6f : index % 2 == 1 ? 0.5f : 0.7f;
    co_await Seconds(ROCKS[index].delay);
    if (isLast) Sound(SeType::JONES_FALLBIGROCK, 1.0f, time - 0.1f);
    MyTween::Add(&rock->gameObject(), time)
        ->Move(rock->transform().LocalPosition() - Vec3(0, ROCK_WAY), &MyTween::EaseLiner);
    co_await Seconds(time);
    // Rocks behind, and those that land below the picture, end without a jolt. In front, 3 and 6
    // to 10 are near and shake both the temple and the speaker.
    if (isBack || !ROCKS[index].IsNear()) co_return;
    StartRoutine(ShakeScreen(&camBG->gameObject(), 0.5f, 0.8f));
    StartRoutine(ShakeScreen(acts.speaker, 0.5f, 0.8f));
    if (index == 7 || index == 9) Sound(SeType::JONES_FALLSMALLROCK);
    // Only the last rock in front gets further. It has to be a near one, or the looped rumble
    // would go on and shock would not be called.
    if (!isLast) co_return;
    Stop(SeType::JONES_FALLROCK);
    acts.shock();
}

// Up and down, stronger and stronger, until somebody lets it die away.
Routine BGController::CamShake(float fadeTime) {
    constexpr float BEAT = 0.04f, HEIGHT = 30.0f;
    const Ref<GameObject> camera = &camBG->gameObject();
    const Vec3 rest = camera->transform().LocalPosition();
    float strength = 0.0f, beat = 0.0f;
    // The strength starts at 0, so the test comes after the first step. Without isShakeFadeOut it
    // climbs to 1 and stays there, and the routine runs until its handle is stopped.
    do {
        const float step = Time::Delta() / fadeTime;
        strength = isShakeFadeOut && strength > 0.0f ? strength - step : std::min(strength + step, 1.0f);
        beat = std::fmod(beat + Time::Delta(), BEAT);
        // A triangle over each BEAT: 0 at its start, 1 after 0.02 s, 0 again at 0.04 s. At full
        // strength the camera rises by 30.
        const float height = 1.0f - std::abs(beat / BEAT * 2.0f - 1.0f);
        camera->transform().SetLocalPosition(rest + Vec3(0, HEIGHT * std::max(strength, 0.0f) * height));
        co_await NextFrame();
    } while (strength > 0.0f);
    camera->transform().SetLocalPosition(rest);
}

void BGController::ShowEnd(GameResusltType type) {
    switch (type) {
        case GameResusltType::CRAZY:
            OpenDoors(55.0f);
            cool_coin->SetActive(true);
            PlayEffect(cool_treasure, "cool_otakara", 1.0f);
            for (size_t i = 0; i < cool_glitter_list.size(); ++i)
                PlayEffect(cool_glitter_list[i], "cool_otakara", 0.1f * static_cast<float>(i));
            break;
        case GameResusltType::NICE: PlayEffect(good_coin, "good_coin", 1.0f); break;
        case GameResusltType::CHICKEN:
            for (const DoorPair& doors : m_frontDoors)
                for (const Ref<CommonSprite>& door : {doors.right, doors.left}) {
                    // Closes a door at once, by the way DoorClose takes: a right door at 1200 goes
                    // to 200, a left one at -1200 to -200. The doors must still be open, since a
                    // second call would move them again.
                    const Vec3 open = door->transform().LocalPosition();
                    door->transform().SetLocalPosition(open - Vec3(std::copysign(DOOR_WAY, open.x), 0));
                }
            PlayEffect(zuzu_close, "zuzubell_closed", 1.0f);
            break;
        // OVER and TIME_OVER have no picture here; the caller darkens the screen or shows the
        // sheet.
        default: break;
    }
}

}  // namespace game::tenbindraw
