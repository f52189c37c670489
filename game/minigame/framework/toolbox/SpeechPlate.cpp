/*
 * Stacks plate, arrow and label under one object, taking depths from the caller's Pictures in that
 * order, so the arrow lies over the plate and the words over both. Write and PointAt change the
 * finished balloon later through the references kept in the struct.
 */
#include "game/minigame/framework/toolbox/SpeechPlate.h"

#include "game/core/Util.h"

namespace game {

SpeechPlate SpeechPlate::Create(GameObject& parent, std::string name, Pictures& pictures, Vec2 size) {
    constexpr float MARGIN = 20.0f;
    SpeechPlate balloon;
    balloon.object = Util::CreateGameObject(&parent, std::move(name));
    balloon.plate = pictures.Add(*balloon.object, "plate", "fukidashi");
    balloon.plate->SetSpriteType(UIBasicSprite::Type::SLICED);
    balloon.plate->SetImageSize(size);
    balloon.arrow = pictures.Add(*balloon.object, "arrow", "fukidashi_arrow", {}, Pivot::TOP);
    // Reads the plate's height, so it has to come after SetImageSize.
    balloon.PointAt(0.0f);
    balloon.label = CommonLabel::Create(
        *balloon.object,
        CommonLabel::Look{32, RoundToInt(size.x - MARGIN), RoundToInt(size.y)}.Heavy().Spaced(6));
    pictures.depth = balloon.label->SetDepth(pictures.depth);
    balloon.object->transform().SetLocalScale({});
    return balloon;
}

void SpeechPlate::Write(std::string_view text, int32_t textSize) const {
    label->SetParam(CommonLabel::ParamType::SIZE, textSize);
    label->SetParam(CommonLabel::ParamType::TEXT, text);
}

void SpeechPlate::PointAt(float x, bool up) const {
    constexpr float OUTLINE = 11.0f;  // the arrow covers the plate's
    // A plate 180 high gives 90 - 11 = 79: the arrow starts 79 below the middle, or 79 above it
    // and turned half round if up.
    const float edge = static_cast<float>(plate->height()) * 0.5f - OUTLINE;
    arrow->transform().SetLocalPosition({x, up ? edge : -edge});
    arrow->transform().SetLocalAngles({0, 0, up ? 180.0f : 0.0f});
}

}  // namespace game
