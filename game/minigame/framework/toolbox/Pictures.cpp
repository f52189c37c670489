/*
 * Builds the pictures and labels of a scene under a given parent, so that the order of the calls
 * is the order in which they overlap. depth is the shared state: a new widget gets it through
 * SetDepth, whose result is kept as the depth of the next one. Solid and Mirror go through Add and
 * so take their place in the same row; Text and Digits make their own labels and then count on in
 * the same way.
 */
#include "game/minigame/framework/toolbox/Pictures.h"

#include "engine/asset/Atlas.h"
#include "game/core/Assets.h"

namespace game {

CommonSprite* Pictures::Add(GameObject& parent, std::string name, std::string_view picture, Vec3 pos,
                            Pivot pivot) {
    CommonSprite* sprite = CommonSprite::Create(parent, atlas, picture, pos);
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

// Takes parent, picture name, pivot and place from half, but no color or image size that was set
// on it. half must have a parent, which is dereferenced here, and its picture name is looked up in
// this atlas.
CommonSprite* Pictures::Mirror(const CommonSprite& half, std::string name, Vec3 offset, Vec3 angles) {
    CommonSprite* other = Add(*half.gameObject().Parent(), std::move(name), half.GetSpName(),
                              half.transform().LocalPosition() + offset, half.GetSprite()->GetPivot());
    other->transform().SetLocalAngles(angles);
    return other;
}

CommonLabel* Pictures::Text(GameObject& parent, std::string name, int32_t size, float outline,
                            std::string_view text) {
    using ParamType = CommonLabel::ParamType;
    CommonLabel* label = CommonLabel::CreateObject(&parent);
    label->gameObject().SetName(std::move(name));
    label->SetParam({{ParamType::SIZE, size},
                     {ParamType::WIDTH, 750},
                     {ParamType::HEIGHT, 800},
                     {ParamType::FONT_TYPE, CommonLabel::FontType::MPLUS_P_BLACK},
                     {ParamType::TEXT, std::string(text)}});
    if (outline > 0.0f)
        label->SetParam({{ParamType::COLOR, Color{1.0f, 1.0f, 1.0f}},
                         {ParamType::EFFECT_STYLE, CommonLabel::Effect::OUTLINE_8},
                         {ParamType::EFFECT_OUT_LINE_COLOR, Color{0.0f, 0.0f, 0.0f}},
                         {ParamType::EFFECT_DISTANCE, Vec2{outline, outline}}});
    depth = label->SetDepth(depth);
    return label;
}

CommonLabel* Pictures::Digits(GameObject& parent, std::string name, std::string_view font, Pivot pivot,
                              Vec3 pos, int32_t spacing) {
    // The font may come back null. The label then takes DEFAULT_SIZE, as there is no height to
    // read; otherwise the font's height, rounded, is its size.
    const std::shared_ptr<const BitmapFont> digits = Assets::LoadResFont(font);
    CommonLabel* label = CommonLabel::Create(
        parent,
        CommonLabel::Look{digits ? RoundToInt(digits->height) : CommonLabel::DEFAULT_SIZE, 750, 300, WHITE}
            .Spaced(CommonLabel::DEFAULT_SPACING_Y, spacing)
            .Pinned(pivot)
            .At(pos));
    label->gameObject().SetName(std::move(name));
    label->textLabel->SetBitmapFont(digits);
    depth = label->SetDepth(depth);
    return label;
}

}  // namespace game
