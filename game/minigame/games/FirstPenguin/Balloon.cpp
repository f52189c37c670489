/*
 * Puts a speech balloon together from a stretchable plate, an arrow and a label, and restarts
 * particle effects. Create leaves the balloon at scale zero; the words come through Write, and
 * whoever uses it scales it up to open it.
 */
#include "game/minigame/games/FirstPenguin/Balloon.h"

#include "game/core/Util.h"

namespace game::firstpenguin {

Balloon Balloon::Create(GameObject& parent, std::string name, Pictures& pictures) {
    constexpr int32_t WIDTH = 360, HEIGHT = 180;
    Balloon balloon;
    balloon.object = Util::CreateGameObject(&parent, std::move(name));
    balloon.plate = pictures.Add(*balloon.object, "plate", "fukidashi");
    balloon.plate->SetSpriteType(UIBasicSprite::Type::SLICED);
    balloon.plate->SetImageSize(WIDTH, HEIGHT);
    // Half the height is 90, so the arrow's top sits at -79, 11 inside the plate's lower edge, and
    // no gap shows between them.
    balloon.arrow = pictures.Add(*balloon.object, "arrow", "fukidashi_arrow",
                                 {0, 11.0f - static_cast<float>(HEIGHT / 2)}, Pivot::TOP);
    balloon.label = CommonLabel::Create(*balloon.object, {{CommonLabel::ParamType::PIVOT, Pivot::CENTER},
                                                          {CommonLabel::ParamType::WIDTH, WIDTH - 20},
                                                          {CommonLabel::ParamType::HEIGHT, HEIGHT},
                                                          {CommonLabel::ParamType::SPACING_Y, 6},
                                                          {CommonLabel::ParamType::COLOR, Color{0, 0, 0}}});
    // The shared depth counter moves on past the label, so whatever is added to these pictures
    // next continues from there.
    pictures.depth = balloon.label->SetDepth(pictures.depth);
    balloon.object->transform().SetLocalScale({});
    return balloon;
}

void Balloon::Write(std::string_view text, int32_t size) const {
    label->SetParam(CommonLabel::ParamType::SIZE, size);
    label->SetParam(CommonLabel::ParamType::TEXT, text);
}

void Burst(GameObject& effect) {
    // Switching off first matters for an effect that is still shown: activating it again would
    // change nothing, and it would not start over.
    effect.SetActive(false);
    effect.SetActive(true);
}

}  // namespace game::firstpenguin
