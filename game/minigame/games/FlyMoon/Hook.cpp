/*
 * Draws a gun that slides out of a clipped panel and then sends a hook with three pieces of rope
 * upward. Two clips are nested: the gun's panel holds a moving object, and that holds the rope's
 * panel with a moving object of its own, so the rope travels with the gun and can still run out of
 * it. HookAnimation measures the distance and plays the whole shot; HoldOn and ShowHand change the
 * picture afterwards, and Reset hides it for the next turn.
 */
#include "game/minigame/games/FlyMoon/Hook.h"

#include "engine/widget/UIPanel.h"
#include "game/core/Util.h"

namespace game::flymoon {
namespace {

constexpr float LONGEST_AIM = 7.0f, GUN_TIME = 0.5f, FLICKER_TIME = 0.06f;
constexpr float GUN_MARGIN = 12.0f, OVERLAP = 0.5f;
constexpr Vec3 GUN_POS{-25, -147};

float Height(const Ref<CommonSprite>& sprite) { return static_cast<float>(sprite->height()); }
float Width(const Ref<CommonSprite>& sprite) { return static_cast<float>(sprite->width()); }

}  // namespace

void Hook::Build(Pictures& pictures, Order astronautPanel) {
    // Set before anything else, since the rope's panel and Reset both take their depth from it.
    m_behindAstronaut = astronautPanel - 1;
    gunPanel = Util::CreateObject<UIPanel>(&gameObject(), "Panel_Gun");
    gunPanelObj = Util::CreateGameObject(&gunPanel->gameObject(), "forMove");
    ropePanel = Util::CreateObject<UIPanel>(gunPanelObj.get(), "Panel_Rope");
    ropePanel->SetDepth(m_behindAstronaut);
    ropePanelObj = Util::CreateGameObject(&ropePanel->gameObject(), "forMove");
    for (int32_t i = 0; i < 3; ++i)
        rope[i] =
            pictures.Add(*ropePanelObj, "rope" + std::to_string(i + 1), "hookshot_rope_02", {}, Pivot::TOP);
    hook = pictures.Add(*ropePanelObj, "hook", "hookshot_hook_01", {}, Pivot::BOTTOM);
    hook->transform().SetLocalAngles({0, 0, 180});
    shot_gun = pictures.Add(*gunPanelObj, "shot_gun", "hookshot_gun_01", {}, Pivot::LEFT);
    shot_gun->transform().SetLocalAngles({0, 180, -90});
    // A child of the panel and not of gunPanelObj, so the hand keeps its place while the gun
    // slides.
    astronaut_hand =
        pictures.Add(gunPanel->gameObject(), "astronaut_hand", "astronaut_flag_hand_01", {18, 46});
    Reset();
}

void Hook::Reset() {
    gameObject().SetActive(false);
    hook->gameObject().SetActive(true);
    hook->ClearMyTween();
    astronaut_hand->gameObject().SetActive(false);
    gunPanel->SetDepth(m_behindAstronaut);
    Util::ClearMyTween(gunPanelObj.get());
}

// The gun lies below its panel's clip; the rope hangs rolled up under the hook.
void Hook::Load(float length) {
    m_ropeLength = length;
    const float gun = Width(shot_gun), hookHeight = Height(hook), side = 2 * GUN_MARGIN + Height(shot_gun);
    gunPanel->transform().SetLocalPosition(GUN_POS);
    // The clip reaches from 0 up to gun plus hook. With a gun of 200 and a hook of 50 it is 250
    // high, and gunPanelObj starts at -250, wholly below it.
    gunPanel->SetSoftClip({0, (gun + hookHeight) * 0.5f}, {side, gun + hookHeight});
    ropePanel->SetSoftClip({0, length * 0.5f}, {Width(hook), length});
    gunPanelObj->transform().SetLocalPosition({0, -(gun + hookHeight)});
    ropePanelObj->transform().SetLocalPosition({0, hookHeight});
    shot_gun->transform().SetLocalPosition({GUN_MARGIN, 1.5f});
    for (const Ref<CommonSprite>& piece : rope) {
        piece->SetImage("hookshot_rope_02");
        piece->SetImageSize(piece->width(), piece->height() * 6 / 5);
        // The flicker of the last shot may have left a piece turned by 180 degrees.
        piece->transform().SetLocalAngles({});
    }
    HangRopes();
}

void Hook::HangRopes() {
    // The hook is turned upside down and hangs from its pivot, so its lower end is one hook height
    // below. rope[2] joins there, and the others follow downward, each lapped by half a unit. It
    // reads the heights of the sprites, so call it again whenever their pictures change.
    Vec3 pos = hook->transform().LocalPosition() - Vec3(0, Height(hook) - OVERLAP);
    for (int32_t i = 2; i >= 0; --i) {
        rope[i]->transform().SetLocalPosition(pos);
        pos.y -= Height(rope[i]) - OVERLAP;
    }
}

Routine Hook::HookAnimation(float time, Vec3 target, std::function<bool()> isAimed) {
    gunPanel->transform().SetLocalPosition(GUN_POS);
    // The panel must already stand at GUN_POS, because the length is the target's height in the
    // panel's own space.
    Load(gunPanel->transform().ToLocal(target).y);
    gameObject().SetActive(true);
    // Only transparent, not inactive, while it waits for the aim; after seven seconds of game time
    // it shoots anyway.
    gunPanel->SetAlpha(0.0f);
    double since = Time::Game();
    co_await Until([=] { return isAimed() || Time::Game() - since > static_cast<double>(LONGEST_AIM); });

    gunPanel->SetAlpha(1.0f);
    MyTween::Add(gunPanelObj.get(), GUN_TIME)->Move({0, Width(shot_gun)}, &MyTween::EaseLiner);
    hook->Fade(0.9f, 1.0f, GUN_TIME);
    co_await Seconds(GUN_TIME);
    const float clip = m_ropeLength + Width(shot_gun);
    // Until now the clip fitted gun and hook alone. It must grow by the rope's length before the
    // hook flies, or the rope would be cut off.
    gunPanel->SetSoftClip({0, clip * 0.5f}, {2 * GUN_MARGIN + Height(shot_gun), clip});

    const Vec3 start = ropePanelObj->transform().LocalPosition(), end(0, m_ropeLength);
    float flicker = FLICKER_TIME;
    // A time of 0 skips the loop, so nothing is divided by it and the rope goes straight to its
    // end.
    for (float passed = 0.0f; passed < time; passed += Time::Delta()) {
        ropePanelObj->transform().SetLocalPosition(start + (end - start) * (passed / time));
        if (passed >= flicker) {
            flicker += FLICKER_TIME;
            for (const Ref<CommonSprite>& piece : rope)
                piece->transform().SetLocalAngles(piece->transform().LocalAngles() + Vec3(0, 180, 0));
        }
        co_await NextFrame();
    }
    ropePanelObj->transform().SetLocalPosition(end);
    for (const Ref<CommonSprite>& piece : rope) piece->SetImage("hookshot_rope_01");
    HangRopes();
}

void Hook::HoldOn() {
    hook->gameObject().SetActive(false);
    // The clip moves down by one hook height, so the rope now ends where the hook began. Each call
    // moves it again; Load sets it anew.
    ropePanel->SetSoftClip(ropePanel->ClipCenter() - Vec2{0, Height(hook)}, ropePanel->ClipSize(), {0, 12});
}

void Hook::ShowHand(bool show) {
    astronaut_hand->gameObject().SetActive(show);
    // With the astronaut's panel at 6, the gun's panel goes from 5 to 7. The rope's panel keeps 5,
    // and so stays behind him and the hand.
    gunPanel->SetDepth(m_behindAstronaut + (show ? 2 : 0));
}

}  // namespace game::flymoon
