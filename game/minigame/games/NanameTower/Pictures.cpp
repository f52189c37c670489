#include "game/minigame/games/NanameTower/Pictures.h"

namespace game::nanametower {

CommonSprite* Pictures::Add(GameObject& parent, std::string name, std::string_view picture, Vec3 pos,
                            Pivot pivot) {
    CommonSprite* sprite = CommonSprite::Create(parent, ATLAS, picture, pos);
    sprite->gameObject().SetName(std::move(name));
    sprite->SetPivot(pivot);
    depth = sprite->SetDepth(depth);
    return sprite;
}

CommonSprite* Pictures::Solid(GameObject& parent, std::string name, Color color, int32_t width,
                              int32_t height, Vec3 pos, Pivot pivot) {
    CommonSprite* sprite = Add(parent, std::move(name), "common_solid", pos, pivot);
    sprite->SetImageSize(width, height);
    sprite->SetColor(color);
    return sprite;
}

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
    const int32_t height = sprite->height();
    sprite->SetSpriteType(UIBasicSprite::Type::TILED);
    sprite->SetImageSize(width, height);
    return sprite;
}

CommonLabel* Pictures::Text(GameObject& parent, std::string name, int32_t size, Pivot pivot, Color color,
                            Color outline, float outlineWidth) {
    using ParamType = CommonLabel::ParamType;
    CommonLabel* label = CommonLabel::CreateObject(&parent);
    label->gameObject().SetName(std::move(name));
    label->SetParam({{ParamType::SIZE, size},
                     {ParamType::WIDTH, 750},
                     {ParamType::HEIGHT, 800},
                     {ParamType::PIVOT, pivot},
                     {ParamType::POS, Vec3()},
                     {ParamType::COLOR, color},
                     {ParamType::FONT_TYPE, CommonLabel::FontType::MPLUS_P_BLACK}});
    if (outlineWidth > 0.0f)
        label->SetParam({{ParamType::EFFECT_STYLE, CommonLabel::Effect::OUTLINE_8},
                         {ParamType::EFFECT_OUT_LINE_COLOR, outline},
                         {ParamType::EFFECT_DISTANCE, Vec2{outlineWidth, outlineWidth}}});
    depth = label->SetDepth(depth);
    return label;
}

}  // namespace game::nanametower
