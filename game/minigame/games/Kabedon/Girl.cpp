/*
 * Stacks a walking figure from sprites under one object and then animates it. Create draws the
 * parts from back to front, takes their shapes and colours from the look, and keeps hold of the
 * limbs, eyes and mouth. Place, Feel and SetPrint work on those kept parts, so they need a girl
 * who came from Create.
 */
#include "game/minigame/games/Kabedon/Girl.h"

#include <cmath>

namespace game::kabedon {
namespace {

constexpr float MIDDLE = 667.0f;
constexpr uint32_t BODIES[] = {0x00A0FF, 0xA46C2C, 0x42A42C, 0xFF5912, 0x8873B7};
constexpr uint32_t HAIRS[] = {0xF8F000, 0xF30E00, 0xDE7316, 0x5B6B72, 0xDBF1FB};
constexpr uint32_t TIES[] = {0xFD0404, 0x0442FD, 0x15FD04, 0xFD04AF, 0xFFD914};
constexpr uint32_t BAGS[] = {0x37BAFA, 0xFA9F37, 0xF3FBD1, 0xF8D5A1, 0xFFB1DE};
constexpr uint32_t VESTS[] = {0xC1ECEC, 0xA9FBBB, 0xF3FBD1, 0xF8D5A1, 0xFFB1DE};
constexpr uint32_t SKIRTS[] = {0x6581C3, 0x62B7A1, 0xECDD44, 0xEC6545, 0xB435BF};

std::string Part(std::string_view name, int32_t letter = -1) {
    std::string sprite = "AtlasKabedon/" + std::string(name);
    if (letter >= 0) sprite += {'_', static_cast<char>('a' + letter)};
    return sprite;
}

}  // namespace

Girl* Girl::Create(GameObject& view, const Look& look, Order order) {
    using enum Feature;
    Girl* girl = makeGameObject(view, "girl")->AddComponent<Girl>();
    GameObject& root = girl->gameObject();
    // Each part takes the next order, so the sequence of calls below is the stacking. They use 17
    // orders, up to order + 16; whoever stacks girls must leave room for that.
    Order next = order;
    const auto add = [&](const std::string& sprite, Vec2 at, Color color = {}) {
        return drawZoomImage(root, sprite, {.at = Vec3(at), .color = color, .order = next++});
    };
    const auto tint = [&](const uint32_t(&colors)[5], Feature feature) {
        return Color::Rgb(colors[look[feature] % 5]);
    };
    const Color hair = funcColor(tint(HAIRS, HAIR), look.HairShade());
    add(Part("hair", look.HairStyle()), {0, -210}, hair);
    for (size_t i = 0; i < 2; ++i) girl->m_legs[i] = add(Part("leg"), {i == 0 ? -32.0f : 32.0f, 290});
    const auto addArm = [&](float x) {
        SpriteRenderer* arm = drawZoomImage(root, Part("arm"),
                                            {.at = {x, -70}, .color = tint(BODIES, BODY), .order = next + 1});
        // The palm takes the lower order of the pair and lies behind its arm. As the arm's child
        // it swings along in Place.
        drawZoomImage(arm->gameObject(), Part("palm"), {.at = {0, 176}, .order = next});
        next += 2;
        return arm;
    };
    girl->m_arms[0] = addArm(-78);
    add(Part("skirt"), {0, 210}, tint(SKIRTS, SKIRT));
    add(Part("neck"), {0, -110});
    add(Part("body"), {0, 30}, tint(BODIES, BODY));
    add(Part("vest"), {0, 0}, tint(VESTS, VEST));
    // One number holds shape and colour: 7 gives letter b (7 / 5 = 1) and the third tie colour (7
    // % 5 = 2).
    add(Part("tai", look[TOP] / 5), {0, -62}, tint(TIES, TOP));
    girl->m_arms[1] = addArm(78);
    add(Part("bag"), {96, 170}, tint(BAGS, BAG));
    add(Part("face", look[FACE]), {0, -220});
    girl->m_eyes = add(Part("eye", look[EYES]), {0, -208});
    girl->m_mouth = add(Part("mouth", look[MOUTH]), {0, -152});
    add(Part("bangs", look.HairStyle() % 2), {0, -276}, hair);
    return girl;
}

void Girl::Place(float x, float way) {
    m_x = x;
    const float swing = std::sin(way / 22.0f);
    setObjectPos(gameObject(), {x, MIDDLE - 7 * std::abs(swing)});
    for (size_t i = 0; i < 2; ++i) {
        const float side = i == 0 ? swing : -swing;
        m_legs[i]->transform().SetLocalAngles({0, 0, 13 * side});
        // Against the leg of the same side, as in a real walk.
        m_arms[i]->transform().SetLocalAngles({0, 0, -9 * side});
    }
}

void Girl::SetPrint() {
    // The mouth has order + 15, so the print gets order + 20 and covers the bangs at order + 16.
    drawZoomImage(gameObject(), Part("tegata"), {.at = {0, -200}, .order = m_mouth->SortingOrder() + 5});
}

void Girl::Feel(std::string_view face) {
    swapSRSprite(*m_eyes, Part("eye_" + std::string(face)));
    swapSRSprite(*m_mouth, Part("mouth_" + std::string(face)));
}

}  // namespace game::kabedon
