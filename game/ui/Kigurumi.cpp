/*
 * Adds a face to the costume figure and colours its parts. Init creates the face's renderer and
 * collects the parts to be coloured, so it must run once before SetAvatar and SetColor.
 */
#include "game/ui/Kigurumi.h"

#include "engine/draw/SortingGroup.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteRenderer.h"
#include "game/core/Util.h"

namespace game {
namespace {

// Paths below the figure's object; Init skips those the template does not have.
constexpr std::string_view CHANGE_CAOLOR_TAGET_OBJECT_NAMES[] = {
    "change_color_body", "leg_r/change_color_leg_r", "leg_l/change_color_leg_l",
    "line_wing_r/change_color_wing_r", "line_wing_l/change_color_wing_l"};

}  // namespace

void Kigurumi::Init() {
    m_srAvatar = Util::CreateObject<SpriteRenderer>(&gameObject(), "Avatar");
    m_srAvatar->SetSortingOrder(AVATAR_SORTING_ORDER);
    m_srAvatar->transform().SetLocalPosition(AVATAR_POS);
    m_srAvatar->transform().SetLocalScale(Scale(AVATAR_SCALE));
    for (std::string_view path : CHANGE_CAOLOR_TAGET_OBJECT_NAMES)
        if (GameObject* part = gameObject().Find(path))
            m_srChangeColors.push_back(part->GetComponent<SpriteRenderer>());
}

Order Kigurumi::SetBaseSortingOrder(Order baseSortingOrder) {
    // Without a sorting group the order comes back unchanged, so a caller chaining orders uses up
    // none.
    return GetComponent<SortingGroup>() ? UIFigure::SetBaseSortingOrder(baseSortingOrder) : baseSortingOrder;
}

void Kigurumi::SetAvatar(std::shared_ptr<const Texture> texAvatar) {
    m_srAvatar->SetSprite(texAvatar ? Sprite::FromTexture(std::move(texAvatar)) : nullptr);
}

void Kigurumi::SetColor(Color color) {
    for (const Ref<SpriteRenderer>& part : m_srChangeColors) part->SetColor(color);
}

void Kigurumi::SetColorAll(Color color) {
    // This also reaches parts outside m_srChangeColors, and a later SetColor does not recolour
    // those.
    for (SpriteRenderer* part : gameObject().GetComponentsBelow<SpriteRenderer>(true)) part->SetColor(color);
}

}  // namespace game
