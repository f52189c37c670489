// The bullet dodge. A duel in slow motion: he shows how high he will shoot, and you bend backwards under the
// bullet, as little as you dare. A finger anywhere draws you down; after six seconds you stand as you stand.
//
// What is graded is the gap between the bullet's lower edge and your crown, in parts of the way that the
// crown can go down. Nobody sees the bullet while he bends: he has to remember where the line was.
#pragma once
#include <optional>

#include "game/minigame/framework/MiniGameBaseTemplete.h"
#include "game/minigame/framework/toolbox/Grip.h"
#include "game/minigame/games/Zovazudov/Aim.h"
#include "game/minigame/games/Zovazudov/Fighter.h"

namespace engine {
class TextureWidget;
}

namespace game {
class BlurScreen;
class BroadcastingAccidentViewer;
class LineEffectObject;
}  // namespace game

namespace game::zovazudov {

inline constexpr std::string_view ATLAS = "AtlasZovazudov";

class Arena;
class Overlay;
class Sonicboom;
class Zovazudov_Rain;

class Zovazudov : public MiniGameBaseTemplete {
public:
    // Of somebody who leaves such a gap.
    static std::optional<Vec2> Finger(float gap);

protected:
    void OnStep() override;
    void SetStateInit() override;
    void ResetParam() override;
    void SetShareData() override;

    Routine Briefing() override;
    Routine Play() override;
    Routine Result() override;
    Routine Result_Perfect() override;
    Routine Result_Over() override;

    Routine ReconnectingViewCutin() override;
    Routine ReconnectingPlayProduction() override;
    Routine ReconnectingViewResult() override;

private:
    ENUM(SendKey, DRAGGING = 0, DRAGGING_PRACTICE = 1);

    void BuildWorld();
    void BuildWeapons(Pictures& pictures);
    void BuildTrail(GameObject& root);
    void ShowTrail();
    void BuildParticles();
    void StartMusic();

    // --- What the master has drawn for the active player ---
    Stance OpponentStance() const;
    float BulletScale() const;
    float Target() const { return TargetHeight(OpponentStance(), BulletScale()); }
    float Substitute() const;

    // --- The camera ---
    Routine ChangeCameraFOV(float time, float endFOV, std::optional<Vec3> endPos, MyTween::Easing easing);
    void FollowLean();

    // --- The briefing ---
    Routine Duel();  // all that follows the cut-in
    Routine AgentBackAnim();
    void Land();
    Routine BendBoth(float time, float ratio, float part);
    Routine HoldGumAnim();
    Routine BriefingCamMove();
    Routine ShowLineAnim();
    Routine ShootGumAnim();

    // --- The play ---
    void Lean(float height);
    void Fear();  // every step, until the bullet has gone
    void StepFinger();
    void FollowFinger();
    void SendLean();

    // --- The end ---
    Routine SlowDown(float headX);
    Routine FadeArm();
    Routine SpeedUp();
    void SetRain(float dropScale, float fallSpeed);
    void ShowCrazy();
    void WriteCards();
    Routine LoseHeadband();

    Ref<GameObject> m_world, m_line, m_gun, m_muzzle, m_particles;
    Ref<Arena> m_arena;
    std::array<Ref<Zovazudov_Rain>, 2> _rains;
    Ref<Fighter> m_player, m_opponent;
    Ref<CommonSprite> m_bullet, m_burst, m_headband;
    std::array<Ref<CommonSprite>, 3> m_sweat;
    Ref<Sonicboom> _effect_Sonicboom;
    std::array<Ref<CommonSprite>, 3> m_fire;
    Ref<BlurScreen> _blurScreen;
    Ref<TextureWidget> m_trail;
    Ref<Overlay> m_overlay;
    Ref<LineEffectObject> _lineEffect;
    Ref<BroadcastingAccidentViewer> m_faildAccident;

    Grip m_grip;
    float m_grabOffset = 0.0f;
    bool m_isFollowing = false;  // the finger
    float _playerHeight = CROWN_HEIGHT;
    float _receivePlayerDodgeRatio = 1.0f;
    float m_sentHeight = CROWN_HEIGHT;
    int32_t m_sendInterval = 0;
    float _timeScale = 1.0f, _bulletMoveingScale = 1.0f;  // the film's, not the game's
    float m_quietWay = 0.0f;                              // of the bullet, since the last ring
    bool m_isBending = false;                             // or stands as he stood in the end
    bool _adjustShadow = false, isReconnectedPlayProduction = false, m_strikesHead = false;
    RoutineHandle _changeArmAlpha;
};

}  // namespace game::zovazudov
