/*
 * Shows a burst of stars and rings at a point in the world. OnMade creates all sprites once under
 * `rippleObj`, and each burst uses them again, so only one can run at a time. A touch leads from
 * OnFrame through Show to RippleAnimation, which places the sprites and starts their tweens.
 * `isViewing` is set by Show and cleared by Hide or at the end of the routine.
 */
#include "game/ui/TouchRipple.h"

#include <algorithm>
#include <array>

#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "game/core/Assets.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"

namespace game {
namespace {

constexpr int32_t PARTICLE_NUM = 16;
constexpr float PARTICLE_MOVE = 62.0f;
constexpr float PARTICLE_TIME = 0.16f;
constexpr float PARTICLE_DELAY_MAX = 0.1f;
constexpr Vec3 PARTICLE_SCALE_MIN{0.1f, 0.1f, 0.1f};
constexpr Vec3 PARTICLE_SCALE_MAX{1.0f, 1.0f, 1.0f};
constexpr std::array<std::string_view, 3> PARTICLE_NAME{"bg_kira_1", "bg_kira_3", "bg_kira_4"};

constexpr int32_t RIPPLE_NUM = 3;
constexpr float RIPPLE_TIME = 0.2f;
constexpr float RIPPLE_INTERVAL = 0.015f;
constexpr float RIPPLE_START_ALPHA = 0.3f;
constexpr Vec3 RIPPLE_SCALE_MIN{0.2f, 0.2f, 0.2f};
constexpr Vec3 RIPPLE_SCALE_MAX{1.0f, 1.0f, 1.0f};

}  // namespace

void TouchRipple::OnMade() {
    auto atlas = Assets::LoadResAtlas("UI");
    // The camera is looked up under this object's parent, so it must be there under this name
    // before OnMade runs.
    sysCamera = gameObject().Parent()->Find("Camera")->GetComponent<Camera>();
    rippleObj = Util::CreateGameObject(&gameObject(), "Ripples");
    // Stays off until the first Show.
    rippleObj->SetActive(false);

    auto create = [&](std::string name, std::string_view picture, float size, bool activeFlg) {
        CommonSprite* sprite = CommonSprite::CreateObject(rippleObj.get(), activeFlg);
        sprite->Init(atlas, picture);
        sprite->SetImageSize(
            Vec2{static_cast<float>(sprite->width()) * size, static_cast<float>(sprite->height()) * size});
        sprite->gameObject().SetName(std::move(name));
        return sprite;
    };
    Random& random = Chance();
    for (int32_t i = 1; i <= PARTICLE_NUM; ++i) {
        const float size = random.Float(0.3f, 0.45f);
        const auto picture = PARTICLE_NAME[static_cast<size_t>(random.Int(0, PARTICLE_NAME.size()))];
        // The stars are active but transparent, so a burst only has to set their alpha.
        _spStars.push_back(create("star" + std::to_string(i), picture, size, true));
        _spStars.back()->SetAlpha(0.0f);
    }
    _spCenter = create("diamond", "battle_bg_star", 1.2f, false);
    for (int32_t i = 1; i <= RIPPLE_NUM; ++i) {
        _spCircles.push_back(create("circle" + std::to_string(i), "finger_ring", 1.0f, true));
        _spCircles.back()->SetAlpha(0.0f);
    }
    // Needs all the sprites, so it comes after the loops.
    SetDepth();
    Util::SetLayer(&gameObject(), gameObject().Parent()->Layer());
}

// Rings are numbered first, then the stars, then the centre.
Order TouchRipple::SetDepth(Order depth) { return SetDepths(depth, _spCircles, _spStars, _spCenter); }

void TouchRipple::OnFrame() {
    if (active && Touches::WentDown()) Show();
}

void TouchRipple::Show() { Show(sysCamera->ScreenToWorld(Touches::Position())); }

void TouchRipple::Show(Vec3 worldPos) {
    isViewing = true;
    if (!rippleObj->ActiveSelf()) rippleObj->SetActive(true);
    // The old routine must end first: it would otherwise go on resetting the same rings and clear
    // `isViewing` in the middle of the new burst.
    _rippleAnimation.Stop();
    _rippleAnimation = StartRoutine(RippleAnimation(worldPos));
}

void TouchRipple::Hide() {
    _rippleAnimation.Stop();
    rippleObj->SetActive(false);
    isViewing = false;
}

Routine TouchRipple::RippleAnimation(Vec3 worldPos) {
    // Kept outside the block because the wait at the end needs it.
    float delayMax = 0.0f;
    {
        Random& random = Chance();
        const float sideX = random.Float() > 0.5f ? 1.0f : -1.0f;
        const float sideY = random.Float() > 0.5f ? 1.0f : -1.0f;
        rippleObj->transform().SetPosition(worldPos);
        // A side of -1 mirrors the whole burst, so the same sprites give four arrangements.
        rippleObj->transform().SetLocalScale({sideX, sideY, 0.0f});
        for (int32_t i = 0; i < PARTICLE_NUM; ++i) {
            CommonSprite& star = *_spStars[static_cast<size_t>(i)];
            const float delay = random.Float() * PARTICLE_DELAY_MAX;
            // With Float() between 0 and 1 this is 57 to 67, that is 62 give or take 5.
            const float distance = (random.Float() - 0.5f) * 10.0f + PARTICLE_MOVE;
            // Sixteen stars stand 22.5 degrees apart, and each is turned by up to 1 degree either
            // way. Star 4 flies at 90 degrees, give or take 1.
            const float angle =
                static_cast<float>(i) * 360.0f / PARTICLE_NUM + (random.Float() - 0.5f) * 2.0f;
            const Vec3 direction{CosDegrees(angle), SinDegrees(angle)};
            delayMax = std::max(delayMax, delay);
            star.transform().SetLocalPosition(direction * 10.0f);
            star.transform().SetLocalScale(PARTICLE_SCALE_MIN);
            star.SetAlpha(1.0f);
            // A star may still be flying from the burst before, and its old tween would work
            // against the new one.
            Util::ClearMyTween(&star.gameObject());
            MyTween::Add(&star.gameObject(), PARTICLE_TIME, delay)
                ->Move(direction * distance, &MyTween::EaseSineOut)
                ->Scale(PARTICLE_SCALE_MAX, &MyTween::EaseSineOut)
                ->FadeOutUIWidget(&MyTween::EaseSineIn);
        }
    }
    float waited = 0.0f;
    for (int32_t i = 0; i < RIPPLE_NUM; ++i) {
        // The waits add up: they are 0, 0.015 and 0.03 seconds, so the rings start at 0, 0.015 and
        // 0.045.
        const float wait = static_cast<float>(i) * RIPPLE_INTERVAL;
        co_await Seconds(wait);
        waited += wait;
        CommonSprite& circle = *_spCircles[static_cast<size_t>(i)];
        circle.transform().SetLocalPosition({});
        circle.transform().SetLocalScale(RIPPLE_SCALE_MIN);
        circle.SetAlpha(RIPPLE_START_ALPHA);
        Util::ClearMyTween(&circle.gameObject());
        MyTween::Add(&circle.gameObject(), RIPPLE_TIME)
            ->Scale(RIPPLE_SCALE_MAX, &MyTween::EaseCubicOut)
            ->FadeOutUIWidget(&MyTween::EaseQuadOut);
    }
    // The last star ends at PARTICLE_TIME + delayMax, and the ring loop has already used 0.045
    // seconds of that. With a longest delay of 0.08 the rest is 0.16 + 0.08 - 0.045 = 0.195. The
    // rings' own time is not counted.
    const float rest = PARTICLE_TIME + delayMax - waited;
    if (rest > 0.0f) co_await Seconds(rest);
    isViewing = false;
}

}  // namespace game
