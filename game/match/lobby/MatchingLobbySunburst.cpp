/*
 * Fans rays around one point, lays three glows over them and turns the whole object with an
 * endless tween, so no ray is moved by itself. Init appends to the lists and is meant to run once,
 * before SetDepth.
 */
#include "game/match/lobby/MatchingLobbySunburst.h"

#include "game/ui/CommonSprite.h"

namespace game {
namespace {

// Should divide 360, as the angles are worked out in whole numbers: 72 rays stand 5 degrees apart,
// while 100 would give 0, 3, 7, 10 and so on.
constexpr int32_t SP_BG_LIGHT_LINE_NUM = 72;
constexpr Color SP_LIGHT_BLUR_COLOR = Color::Rgb(0xFAFFA0);
constexpr Vec3 MIDDLE{0, -200};
// Just short of a full circle, since -360 degrees is the same orientation as 0. The missing
// thousandth can't be seen when the loop starts again.
constexpr float TURN_TIME = 120.0f, TURN = -359.999f;

struct Light {
    std::string_view sprite;
    float scale;
    Color color;
};
constexpr Light LIGHTS[] = {{"bg_light_blur", 4.0f, SP_LIGHT_BLUR_COLOR},
                            {"bg_light_blur", 5.0f, SP_LIGHT_BLUR_COLOR},
                            {"bg_light", 4.0f, {1.0f, 1.0f, 1.0f}}};

}  // namespace

void MatchingLobbySunburst::Init(std::string_view atlas, float alpha) {
    transform().SetLocalPosition(MIDDLE);
    for (int32_t i = 0; i < SP_BG_LIGHT_LINE_NUM; ++i) {
        CommonSprite* ray = CommonSprite::Create(gameObject(), atlas, "radiation");
        // The foot of each ray lies on the centre, so turning it fans it outwards.
        ray->SetPivot(Pivot::BOTTOM);
        ray->Set_m_flgVertexAdjustWithUV(true);  // leaves out most of the clear corners beside the tip
        ray->SetVertexAdjust({0.15f, 1.0f}, {1.0f, 1.0f}, {1.0f, 1.0f}, {0.15f, 1.0f});
        ray->SetAlpha(alpha);
        ray->transform().SetLocalPosition({});
        ray->transform().SetLocalAngles({0.0f, 0.0f, static_cast<float>(i * 360 / SP_BG_LIGHT_LINE_NUM)});
        m_spBgLightLines.push_back(ray);
    }
    for (const Light& light : LIGHTS) {
        CommonSprite* sprite = CommonSprite::Create(gameObject(), "LobbyAdd", light.sprite);
        sprite->SetColor(light.color);
        sprite->transform().SetLocalScale(Scale(light.scale));
        m_spBgLights.push_back(sprite);
    }
    MyTween::Add(&gameObject(), TURN_TIME, 0.0f, MyTween::Loop::LOOP)
        ->Rotate({0.0f, 0.0f, TURN}, &MyTween::EaseLiner);
}

Order MatchingLobbySunburst::SetDepth(Order depth) {
    return SetDepths(depth, m_spBgLightLines, m_spBgLights);
}

}  // namespace game
