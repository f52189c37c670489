/*
 * Builds the plain shapes, tiled strips and labels of the scene on top of the shared picture
 * helpers, so callers get a finished widget and need only place or tint it.
 */
#include "game/minigame/games/NanameTower/Pictures.h"

namespace game::nanametower {

// The plain fill gets no colour of its own; the two gradient colours are set before the gradient
// is switched on.
CommonSprite* Pictures::Gradient(GameObject& parent, std::string name, Color top, Color bottom,
                                 int32_t height, Vec3 pos, Pivot pivot) {
    CommonSprite* sprite = Solid(parent, std::move(name), {}, FIELD_WIDTH, height, pos, pivot);
    sprite->SetGradientionColor(top, bottom);
    sprite->SetGradientApply(true);
    return sprite;
}

CommonSprite* Pictures::Tiled(GameObject& parent, std::string name, std::string_view picture, int32_t width,
                              Vec3 pos, Pivot pivot) {
    CommonSprite* sprite = Add(parent, std::move(name), picture, pos, pivot);
    // Read while the sprite still has the picture's own size, so that SetImageSize stretches the
    // width alone.
    const int32_t height = sprite->height();
    sprite->SetSpriteType(UIBasicSprite::Type::TILED);
    sprite->SetImageSize(width, height);
    return sprite;
}

CommonLabel* Pictures::ColoredText(GameObject& parent, std::string name, int32_t size, Pivot pivot,
                                   Color color, Color outline, float outlineWidth) {
    using ParamType = CommonLabel::ParamType;
    CommonLabel* label = Text(parent, std::move(name), size, 0.0f, {});
    label->SetParam({{ParamType::PIVOT, pivot}, {ParamType::POS, Vec3()}, {ParamType::COLOR, color}});
    // Without a width the outline colour is ignored and the label keeps the effect it came with.
    if (outlineWidth > 0.0f)
        label->SetParam({{ParamType::EFFECT_STYLE, CommonLabel::Effect::OUTLINE_8},
                         {ParamType::EFFECT_OUT_LINE_COLOR, outline},
                         {ParamType::EFFECT_DISTANCE, Vec2{outlineWidth, outlineWidth}}});
    return label;
}

}  // namespace game::nanametower
