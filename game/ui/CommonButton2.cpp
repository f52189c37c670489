/*
 * Draws a sticker from one plate and three more below it: two black shadows and a white rim, all
 * of them children of the main plate. LEANS holds the layout for each flip, and SetFlip(),
 * SetLabelLook() and the press and release code read it through Of(). A press inverts the colours
 * and enlarges the plate, and a release puts back each value that the press changed.
 */
#include "game/ui/CommonButton2.h"

#include "engine/kernel/Members.h"
#include "game/core/Assets.h"

namespace game {
namespace {

// How the parts stand for each way of leaning: not turned, mirrored, upside down, both.
struct Lean {
    // Height of the plate within the button; the two upside-down rows raise it by 8.
    float bgY;
    Vec3 bgScale;
    // Lies in the plate's space, so the plate's scale turns it too. Upside down, 12 becomes 12
    // below the plate's middle, and mirrored, 10 to the right becomes 10 to the left.
    Vec3 shadow2;
    float rimY;
    // Degrees, used only while the button is pressed; a release sets the rim back to 0.
    float rimPressedAngle;
    float labelX;
    // Mirroring along one axis reverses a tilt and along both restores it, hence 3 in the first
    // and last rows and -3 in the others.
    float labelAngle;
};
// The row number is the value of the Flip enum, so the order can't change.
constexpr Lean LEANS[] = {
    {0.0f, {1.0f, 1.0f, 1.0f}, {10.0f, -8.0f}, 0.0f, 0.0f, -10.0f, 3.0f},
    {0.0f, {-1.0f, 1.0f, 1.0f}, {10.0f, -8.0f}, 0.0f, -5.0f, 10.0f, -3.0f},
    {8.0f, {1.0f, -1.0f, 1.0f}, {10.0f, 12.0f}, 6.0f, 0.0f, -10.0f, -3.0f},
    {8.0f, {-1.0f, -1.0f, 1.0f}, {10.0f, 12.0f}, 6.0f, -5.0f, 10.0f, 3.0f},
};
// The remainder keeps the index within the four rows.
const Lean& Of(UIBasicSprite::Flip flip) { return LEANS[static_cast<size_t>(flip) % 4]; }

void SetAngle(CommonSprite& sprite, float degrees) {
    sprite.transform().SetLocalAngles({0.0f, 0.0f, degrees});
}

}  // namespace

void CommonButton2::Init() {
    CommonButtonBase::Init();
    std::shared_ptr<const Atlas> atlas = Assets::LoadResAtlas("Button");
    auto shape = [&](CommonSprite& plate, Color color) {
        plate.SetSpriteType(UIBasicSprite::Type::SLICED);
        plate.SetColor(color);
        // The corners go left bottom, left top, right top, right bottom, and 1 leaves a corner
        // where it is. The last pair pulls the right bottom one in most, which gives the plate its
        // crooked shape.
        plate.SetVertexAdjust({0.96f, 0.98f}, {1.0f, 0.92f}, {1.0f, 1.0f}, {0.8f, 0.38f});
    };
    // As children of the plate these move, mirror and grow with it; what covers what is left to
    // SetDepthSp().
    auto below = [&](Color color) {
        CommonSprite* plate = CommonSprite::Create(m_spBg->gameObject(), atlas, SP_NAME_BG);
        shape(*plate, color);
        return plate;
    };
    SetBgImage(SP_NAME_BG);
    shape(*m_spBg, SP_BG_COLOR_NORMAL);
    m_spBgShadow = below(BLACK);
    m_spBgShadow2 = below(BLACK);
    m_spBgShadow2->transform().SetLocalPosition(LEANS[0].shadow2);
    m_spBgShadowWhite = below(WHITE);
    m_spBgShadowWhite->SetVertexAdjust({0.94f, 1.0f}, {0.96f, 1.0f}, {1.05f, 0.85f}, {0.84f, 0.75f});
    SetAngle(*m_spBgShadowWhite, 4.0f);
    m_spText = CommonSprite::Create(gameObject(), atlas, "");
    m_spAdds = {m_spText};
    // Comes after all the plates are made, since SetSize() uses each of them unchecked.
    SetSize(DEFAULT_WIDTH, DEFAULT_HEIGHT);
    SetDepth(0);
}

void CommonButton2::Listen() {
    CommonButtonBase::Listen();
    // Fills the list of added sprites from m_spText again, if there is one.
    if (m_spText) m_spAdds = {m_spText};
    SetPressAction(Bind(this, &CommonButton2::ShowPressed));
}

void CommonButton2::Members(MemberTable& table) const {
    CommonButtonBase::Members(table);
    table.Field("m_flip", &CommonButton2::m_flip);
    table.Field("m_spBgShadow", &CommonButton2::m_spBgShadow);
    table.Field("m_spBgShadow2", &CommonButton2::m_spBgShadow2);
    table.Field("m_spBgShadowWhite", &CommonButton2::m_spBgShadowWhite);
    table.Field("m_spText", &CommonButton2::m_spText);
}

void CommonButton2::SetSize(int32_t width, int32_t height) {
    m_spBg->SetImageSize(width, height);
    // For 225 by 65 this shadow is 235 by 75 and the rim 255 by 85, so both stick out all round.
    // The second shadow has the plate's size and shows only through its offset.
    m_spBgShadow->SetImageSize(width + 10, height + 10);
    m_spBgShadow2->SetImageSize(width, height);
    m_spBgShadowWhite->SetImageSize(width + 30, height + 20);
    SetColliderSize();
}

void CommonButton2::SetText(TextIndex textIndex) { ShowTextImage(*m_spText, textIndex); }

void CommonButton2::SetText(std::string_view text, int32_t size, float x, float y) {
    CommonButtonBase::SetText(text, size, x, y);
    FitText();
    SetTextParam(CommonLabel::ParamType::FONT_TYPE, CommonLabel::FontType::MPLUS_P_BOLD);
    // Also moves the label to the place its lean asks for, so `x` and `y` don't outlast this call.
    SetLabelLook(false);
    SetDepth(m_spBg->GetDepth());
}

void CommonButton2::SetLabelLook(bool pressed) {
    // There is no label until a typed text has been set.
    if (!m_labelText) return;
    const Lean& lean = Of(m_flip);
    m_labelText->SetParam({{CommonLabel::ParamType::POS, Vec3{lean.labelX, 0.0f}},
                           {CommonLabel::ParamType::COLOR, pressed ? BLACK : WHITE},
                           {CommonLabel::ParamType::EFFECT_OUT_LINE_COLOR, pressed ? WHITE : BLACK}});
    m_labelText->transform().SetLocalAngles({0.0f, 0.0f, lean.labelAngle});
}

void CommonButton2::Set_Flip(UIBasicSprite::Flip flip) {
    if (flip == m_flip) return;
    m_flip = flip;
    SetFlip();
}

void CommonButton2::SetFlip() {
    const Lean& lean = Of(m_flip);
    m_spBg->transform().SetLocalPosition({0.0f, lean.bgY});
    // Sets the scale at rest, without the enlargement of a press.
    m_spBg->transform().SetLocalScale(lean.bgScale);
    m_spBgShadow2->transform().SetLocalPosition(lean.shadow2);
    m_spBgShadowWhite->transform().SetLocalPosition({0.0f, lean.rimY});
    SetAngle(*m_spBgShadowWhite, 0.0f);
    if (!m_labelText) return;
    m_labelText->SetParam(CommonLabel::ParamType::POS, Vec3{lean.labelX, 0.0f});
    m_labelText->transform().SetLocalAngles({0.0f, 0.0f, lean.labelAngle});
}

Order CommonButton2::SetDepthSp(Order depth) {
    // The rim gets the lowest depth, then the offset shadow, then the close one, and the base's
    // parts lie over all three.
    depth = SetDepths(depth, m_spBgShadowWhite, m_spBgShadow2, m_spBgShadow);
    return CommonButtonBase::SetDepthSp(depth);
}

void CommonButton2::ShowPressed() {
    const Lean& lean = Of(m_flip);
    m_spBg->SetColor(SP_BG_COLOR_NORMAL_R);
    // Multiplies the lean's scale, so a mirrored plate goes from -1 to -1.1 and stays mirrored.
    // The shadows and the rim grow along.
    m_spBg->transform().SetLocalScale(lean.bgScale * 1.1f);
    m_spBgShadow->SetColor(WHITE);
    m_spBgShadow2->SetColor(WHITE);
    m_spBgShadowWhite->SetColor(BLACK);
    // Hands the left bottom corner its own present height back, so only its horizontal factor
    // changes, from 0.94 to 1.1.
    m_spBgShadowWhite->SetVertexAdjust({1.1f, m_spBgShadowWhite->vlb_y}, {0.86f, 0.9f}, {1.1f, 0.95f},
                                       {0.7f, 0.6f});
    SetAngle(*m_spBgShadowWhite, lean.rimPressedAngle);
    SetLabelLook(true);
}

// A release action has no part in this button.
void CommonButton2::OnButtonRelease(GameObject* go) {
    // The counterpart of ShowPressed(): whatever is newly changed there has to be restored here,
    // or it stays after the press.
    m_spBg->SetColor(SP_BG_COLOR_NORMAL);
    m_spBg->transform().SetLocalScale(Of(m_flip).bgScale);
    m_spBgShadow->SetColor(BLACK);
    m_spBgShadow2->SetColor(BLACK);
    m_spBgShadowWhite->SetColor(WHITE);
    m_spBgShadowWhite->SetVertexAdjust({0.94f, m_spBgShadowWhite->vlb_y}, {0.96f, 1.0f}, {1.05f, 0.85f},
                                       {0.84f, 0.75f});
    SetAngle(*m_spBgShadowWhite, 0.0f);
    SetLabelLook(false);
}

// Hidden while it was pressed, it comes back as if nobody had touched it.
void CommonButton2::OnEnabled() {
    // Can be called before Init() has made the plate; then there is nothing to restore.
    if (!m_spBg) return;
    ResetButtonParam();
    OnButtonPress(&m_spBg->gameObject(), false);
}

}  // namespace game
