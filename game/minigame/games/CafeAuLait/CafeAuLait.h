// The coffee pour. A customer with a face of stone orders a café au lait of just this strength, and can't
// drink a stronger one. Hold the button, and let go when it is right.
#pragma once
#include <optional>

#include "game/minigame/framework/CommonMinigTempleteY.h"
#include "game/minigame/framework/toolbox/Grip.h"
#include "game/minigame/games/CafeAuLait/Cafe.h"
#include "game/minigame/games/CafeAuLait/Recipe.h"

namespace game {
class PostEffect;
class TalkBalloon;
}  // namespace game

namespace game::cafeaulait {

class CafeAuLaitController : public CommonMinigTempleteY {
public:
    // Of somebody who pours until the order is met so far; 1 is exactly.
    static std::optional<Vec2> Finger(float until);

    static constexpr int32_t RECORD_MAX = 1000;  // of progress 0: tenths of a per cent
    static constexpr float THRESHOLD_COOL_PERFECT = 1.0f, THRESHOLD_COOL = 0.97f, THRESHOLD_GOOD = 0.92f;
    static constexpr float ZERO_RECORD_THRESHOLD = 0.998f;
    static constexpr int32_t MILK_MESSAGE = 6;  // too little milk, where the grade's speaks of coffee
    static constexpr float DISCONNECT_THRESHOLD_LOWER = 0.88f, DISCONNECT_THRESHOLD_UPPER = 0.94f;

protected:
    void SetStateInit() override;
    void InitObj() override;
    void InitUI() override;
    void SetShareData() override;
    void GetShareData() override;
    void ResetParam() override;

    Routine StartSetAnime() override;
    Routine StartGame() override;
    Routine CoolAnimation() override;
    Routine GoodAnimation() override;
    Routine ZuzubellAnimation() override;
    Routine OverAnimation() override;
    void OverrideRecord(int32_t playerIndex, float progress_) override;

    Routine ReconnectingViewCutin() override;
    Routine ReconnectingPlayProduction() override;
    Routine ReconnectingViewResult() override;

    void OnStep() override;
    void OnPaused() override;

private:
    enum class FukidashiType { NORMAL, TOGE };  // the second one has spikes

    void BuildFukidashi();
    Recipe RecipeOf(int32_t playerIndex) const;
    void ResetScene();
    void ShowWholeCafe();

    Routine TakeOrder();  // his words before the cut-in
    bool AwaitPress();
    void Pour(float seconds);
    void ShowPoured();  // what `progress` is worth, in the cup

    void SwitchFukidashi(FukidashiType type);
    void SetFukidashiPosAfterZoom();
    Routine Say(std::string_view text, float standing);
    Routine Close();
    Routine FukidashiVibration(float power, float time);

    Routine CommonAnimation();
    Routine Drink();
    Routine Compare();
    Routine CameraZoomAnim(float time);
    Routine EmitCoffeeAnim();
    Routine Forget();

    Ref<Cafe> m_cafe;
    Recipe m_recipe;  // of the turn at hand
    Grip m_grip;
    bool _isTap = false;          // he holds the button
    float playerCafeBulk = 0.0f;  // what the cup holds in the end

    Ref<TalkBalloon> m_talk;
    Ref<CommonSprite> fukidashiNormal, fukidashiNormalArrow, fukidashiToge, fukidashiTogeArrow;
    Ref<PostEffect> postEffectRaster;
    Ref<CommonSprite> spFade;
};

}  // namespace game::cafeaulait
