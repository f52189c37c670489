/*
 * Builds one stage lamp and its beam. Init makes the lamp, the two glowing edges and the masks,
 * and adds the animator last; the other methods work on those parts, so it has to run first.
 * SetDepthSp and SetDepthAddSp order the sprites, while SetMaskRange sets between which sorting
 * orders the masks open the beam. SetLit switches edges and masks together, and the lamp itself
 * stays in view.
 */
#include "game/user/create/CreateUserLightObject.h"

#include "engine/draw/SpriteMask.h"
#include "engine/figure/Animator.h"
#include "game/core/Assets.h"
#include "game/core/Util.h"
#include "game/ui/CommonSprite.h"

namespace game {
namespace {

// Indexed by the number of an AnimeTrigger, so both must keep the same order: LIGHT_SWITCH_1 = 1
// gives "TriggerSwitch1".
constexpr std::string_view ANIMATION_TRIGGER[] = {"TriggerRotation", "TriggerSwitch1", "TriggerSwitch2"};
constexpr std::string_view ANIMATOR_DIR = "CreateUser/LightObj/";
constexpr std::string_view ANIMATOR_FILE_S = "light_obj_con_s";  // at the sides
constexpr std::string_view ANIMATOR_FILE_C = "light_obj_con_c";
constexpr int32_t LIGHT_WIDTH_MIN = 600, LIGHT_WIDTH_MAX = 1000;
constexpr Color COLOR_LIGHT_EFFECT_GRADIENT{0.3f, 0.3f, 0.3f, 0.0f};

// Measured from the lamp, with y falling downwards: the beam runs from -30 to -1730, so its mask
// is centred at -30 - 850 = -880.
constexpr float CONE_TOP = -30.0f, CONE_LENGTH = 1700.0f, CONE_WIDTH = 1180.0f;
// Where the three beams meet while they hang still: the hosts sit below.
constexpr float HOSTS_TOP = -440.0f, HOSTS_LENGTH = 770.0f, HOSTS_WIDTH = 1200.0f;

}  // namespace

void CreateUserLightObject::Init(PosType posType) {
    const bool isCenter = posType == PosType::CENTER;
    m_spLight = CommonSprite::Create(gameObject(), "CreateUser", "truss_1");
    m_spLight->gameObject().SetName("Lamp");
    m_spLight->SetPivot(Pivot::TOP);
    m_spLight->transform().SetLocalPosition({});

    // An edge is pinned at its right end near the lamp's mouth and turned around that point. The
    // angles 75 and 105 lie 15 degrees on either side of 90, so the two edges spread evenly.
    auto createEdge = [&](std::string name, float x, float angle, int32_t width) {
        CommonSprite* edge = CommonSprite::Create(m_spLight->gameObject(), "MyEffect", "eye_light");
        edge->gameObject().SetName(std::move(name));
        edge->SetSpriteType(UIBasicSprite::Type::SLICED);
        edge->SetImageSize(width, edge->height());
        edge->SetPivot(Pivot::RIGHT);
        edge->transform().SetLocalPosition({x, -70.0f});
        edge->transform().SetLocalAngles({0.0f, 0.0f, angle});
        edge->SetGradientApply(true);
        return edge;
    };
    m_spLightEffectL = createEdge("EffectL", -3.0f, 75.0f, isCenter ? LIGHT_WIDTH_MIN : LIGHT_WIDTH_MAX);
    m_spLightEffectL->SetGradientionColor(Color(), COLOR_LIGHT_EFFECT_GRADIENT);
    m_spLightEffectR = createEdge("EffectR", 3.0f, 105.0f, LIGHT_WIDTH_MIN);
    // Turning alone would not make a mirror image of the left edge. The flip does, and the
    // gradient takes its two colours in swapped order for the same reason.
    m_spLightEffectR->SetFlip(UIBasicSprite::Flip::VERTICALLY);
    m_spLightEffectR->SetGradientionColor(COLOR_LIGHT_EFFECT_GRADIENT, Color());

    const auto common = Assets::LoadResSpriteAtlas("Textures/Sprites/UI/", "CommonUI");
    auto createMask = [&](GameObject& parent, std::string name, std::string_view sprite, Vec3 pos,
                          Vec2 size) {
        auto* mask = Util::CreateObject<SpriteMask>(&parent, std::move(name));
        const auto shape = Sprite::FromAtlas(common, sprite);
        mask->SetSprite(shape);
        // Limits the mask to the sorting orders that SetMaskRange gives it.
        mask->SetCustomRange(true);
        mask->transform().SetLocalPosition(pos);
        // The scale is the wanted size over the sprite's own, so the constants hold whatever the
        // size of the picture. A shape 100 wide would get 11.8 for the cone's 1180.
        mask->transform().SetLocalScale({size.x / shape->size.x, size.y / shape->size.y, 1.0f});
        return mask;
    };
    // As wide as the two edges of the beam, and down to below the screen.
    m_sprmLightMaskC = createMask(m_spLight->gameObject(), "Mask C", "common_triangle",
                                  {0.0f, CONE_TOP - CONE_LENGTH * 0.5f}, {CONE_WIDTH, CONE_LENGTH});
    // Flattens the circle to 70 by 20, an ellipse around the lamp's mouth that reaches from -71 to
    // -91.
    m_sprmLightMaskC2 =
        createMask(m_spLight->gameObject(), "Mask C_2", "common_circle", {0.0f, -81.0f}, {70.0f, 20.0f});
    // When the beams swing apart, no dark wedge crosses the hosts' faces.
    if (isCenter)
        m_hostsMask = createMask(gameObject(), "Mask Hosts", "common_triangle",
                                 {0.0f, HOSTS_TOP - HOSTS_LENGTH * 0.5f}, {HOSTS_WIDTH, HOSTS_LENGTH});

    // After the parts that it moves.
    m_animator = gameObject().AddComponent<Animator>();
    m_animator->SetStates(
        Assets::LoadResAnimetor(ANIMATOR_DIR, isCenter ? ANIMATOR_FILE_C : ANIMATOR_FILE_S));
    // Stays still until StartAnime.
    m_animator->SetEnabled(false);
    // The lamp takes the first depth and hands the next free one on to the edges of its beam.
    SetDepthAddSp(SetDepthSp(0));
}

Order CreateUserLightObject::SetDepthSp(Order depth) { return m_spLight->SetDepth(depth); }
Order CreateUserLightObject::SetDepthAddSp(Order depth) {
    return SetDepths(depth, m_spLightEffectL, m_spLightEffectR);
}

void CreateUserLightObject::SetMaskRange(Order min, Order max) {
    // The lamps at the sides have no mask for the hosts, so the third entry may be empty.
    for (const auto& mask : {m_sprmLightMaskC, m_sprmLightMaskC2, m_hostsMask}) {
        if (!mask) continue;
        mask->SetBackOrder(min);
        mask->SetFrontOrder(max);
    }
}

void CreateUserLightObject::StartAnime() { m_animator->SetEnabled(true); }
void CreateUserLightObject::StopAnime() { m_animator->SetEnabled(false); }
void CreateUserLightObject::SetAnimeTrigger(AnimeTrigger aniTrigger) {
    m_animator->SetTrigger(ANIMATION_TRIGGER[static_cast<std::size_t>(aniTrigger)]);
}

Routine CreateUserLightObject::StartAnimeLightOffOn(float offTime) {
    // The beam is off for offTime seconds. If the routine is dropped during the wait, the beam
    // stays dark, because SetLit(true) comes only after it.
    SetLit(false);
    co_await Seconds(offTime);
    SetLit(true);
}

void CreateUserLightObject::SetLit(bool lit) {
    m_spLightEffectL->gameObject().SetActive(lit);
    m_spLightEffectR->gameObject().SetActive(lit);
    // The masks must go off with the edges, or the hole in the dark would remain without its beam.
    m_sprmLightMaskC->gameObject().SetActive(lit);
    m_sprmLightMaskC2->gameObject().SetActive(lit);
    if (m_hostsMask) m_hostsMask->gameObject().SetActive(lit);
}

}  // namespace game
