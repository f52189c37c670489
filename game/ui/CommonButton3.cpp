/*
 * Draws a slanted plate with a colour gradient over a white and a black one, which are slightly
 * larger and form its edges. Sizes start at the main plate: the other two are derived from it, and
 * Shape() turns corner cuts in pixels into the factors the sprites take. The press action and
 * OnButtonRelease() swap the colours, while OnButtonPress() handles the shape. Ver2 adds a second
 * set of colours and chooses between them by its gray flag and the press.
 */
#include "game/ui/CommonButton3.h"

#include "engine/kernel/Members.h"
#include "game/core/Assets.h"

namespace game {
namespace {

// What is cut off each corner, in design pixels.
struct Corners {
    // In the order in which SetVertexAdjust() takes the corners. A negative cut pushes a corner
    // outwards.
    Vec2 lb, lt, rt, rb;
};
constexpr Corners BG{{30.0f, 0.0f}, {0.0f, 0.0f}, {24.0f, 2.0f}, {0.0f, 20.0f}};
constexpr Corners WHITE_PLATE{{30.0f, 0.0f}, {-2.5f, 0.0f}, {25.0f, 2.25f}, {-1.25f, 21.6f}};
// WHITE_PLATE with each corner 25 further out sideways and 9 further out in height: 30 becomes 5,
// and 21.6 becomes 12.6.
constexpr Corners WHITE_PLATE_R{{5.0f, -9.000004f}, {-27.5f, -9.000004f}, {0.0f, -6.75f}, {-26.25f, 12.6f}};
constexpr Corners BLACK_PLATE{{32.4f, 0.0f}, {-2.699997f, 0.0f}, {27.0f, 2.75f}, {0.0f, 26.4f}};

void Shape(CommonSprite& sprite, int32_t width, int32_t height, const Corners& cut) {
    sprite.SetImageSize(width, height);
    Vec2 half{static_cast<float>(width) * 0.5f, static_cast<float>(height) * 0.5f};
    // Measures the cut against half the size, as corners are scaled from the middle: at a width of
    // 200, a cut of 30 gives (100 - 30) / 100 = 0.7 and one of -2.5 gives 1.025. Fixed pixels keep
    // the slant alike on wide and narrow buttons. Width and height must not be 0, since both
    // halves are divisors.
    auto factor = [&](Vec2 by) { return Vec2{(half.x - by.x) / half.x, (half.y - by.y) / half.y}; };
    sprite.SetVertexAdjust(factor(cut.lb), factor(cut.lt), factor(cut.rt), factor(cut.rb));
}

}  // namespace

void CommonButton3::Init() {
    CommonButtonBase::Init();
    std::shared_ptr<const Atlas> atlas = Assets::LoadResAtlas("Button");
    // Children of the main plate, so SetFlipBg() mirrors them along with it.
    auto below = [&](std::string_view name, Color color) {
        CommonSprite* plate = CommonSprite::Create(m_spBg->gameObject(), atlas, name);
        plate->SetSpriteType(UIBasicSprite::Type::SLICED);
        plate->SetColor(color);
        return plate;
    };
    SetBgImage("common_solid");
    m_spBg->SetSpriteType(UIBasicSprite::Type::SLICED);
    m_spBg->SetColor(SP_BG_COLOR_NORMAL);
    m_spBg->SetGradientApply(true);
    m_spBg->SetGradientionColor(SP_BG_COLOR_GRADE_TOP, SP_BG_COLOR_GRADE_BOT);
    m_spBgW = below("common_solid", WHITE);
    m_spBgB = below("dialog_s_w", BLACK);
    // Shifted down by 4, so more of the black shows at the lower edge.
    m_spBgB->transform().SetLocalPosition({0.0f, -4.0f});
    SetSize(DEFAULT_WIDTH, DEFAULT_HEIGHT);
    SetDepth(0);
}

void CommonButton3::Listen() {
    CommonButtonBase::Listen();
    SetPressAction(Bind(this, [this] {
        m_spBg->SetColor(SP_BG_COLOR_NORMAL_R);
        m_spBg->SetGradientionColor(SP_BG_COLOR_GRADE_TOP_R, SP_BG_COLOR_GRADE_BOT_R);
        SetTextColors(WHITE, BLACK);
    }));
}

void CommonButton3::Members(MemberTable& table) const {
    CommonButtonBase::Members(table);
    table.Field("m_spBgW", &CommonButton3::m_spBgW);
    table.Field("m_spBgB", &CommonButton3::m_spBgB);
    table.Field("m_spText", &CommonButton3::m_spText);
}

void CommonButton3::SetSize(int32_t width, int32_t height) {
    // Has to be first, because the white and black plates read their size from the main one.
    SetSpBgSize(width, height);
    SetSpBgWSize(false);
    SetSpBgBSize(false);
    SetColliderSize();
}

void CommonButton3::SetSpBgSize(int32_t width, int32_t height) { Shape(*m_spBg, width, height, BG); }

void CommonButton3::SetSpBgWSize(bool reverse) {
    Shape(*m_spBgW, m_spBg->width() + SP_BG_WHITE_SIZE, m_spBg->height() + SP_BG_WHITE_SIZE,
          reverse ? WHITE_PLATE_R : WHITE_PLATE);
}

void CommonButton3::SetSpBgBSize(bool reverse) {
    Shape(*m_spBgB, m_spBg->width() + SP_BG_BLACK_SIZE, m_spBg->height() + SP_BG_BLACK_SIZE, BLACK_PLATE);
}

void CommonButton3::SetText(TextIndex textIndex) {
    if (m_spText) ShowTextImage(*m_spText, textIndex);
}

void CommonButton3::SetText(std::string_view text, int32_t size, float x, float y) {
    using ParamType = CommonLabel::ParamType;
    CommonButtonBase::SetText(text, size, x, y);
    FitText();
    // The position given here replaces `x` and `y`, so the label ends up in the middle.
    m_labelText->SetParam({{ParamType::FONT_TYPE, CommonLabel::FontType::MPLUS_P_BLACK},
                           {ParamType::SPACING_Y, 0},
                           {ParamType::POS, Vec3()}});
    SetTextColors(BLACK, WHITE);
    // Orders the parts again from the plate's depth, now with the label among them.
    SetDepth(m_spBg->GetDepth());
}

void CommonButton3::SetTextColors(Color text, Color outline) {
    SetTextParam(CommonLabel::ParamType::COLOR, text);
    SetTextParam(CommonLabel::ParamType::EFFECT_OUT_LINE_COLOR, outline);
}

void CommonButton3::SetFlipBg(UIBasicSprite::Flip flip) {
    constexpr Vec3 SCALES[] = {
        {1.0f, 1.0f, 1.0f}, {-1.0f, 1.0f, 1.0f}, {1.0f, -1.0f, 1.0f}, {-1.0f, -1.0f, -1.0f}};
    m_spBg->transform().SetLocalScale(SCALES[static_cast<size_t>(flip) % 4]);
}

void CommonButton3::ClearMyTween() {
    CommonButtonBase::ClearMyTween();
    if (m_spText) m_spText->ClearMyTween();
}

Order CommonButton3::SetDepthSp(Order depth) {
    // Black lies lowest, white over it, and the base's parts over both.
    depth = SetDepths(depth, m_spBgB, m_spBgW);
    return CommonButtonBase::SetDepthSp(depth);
}

void CommonButton3::OnButtonPress(GameObject* go, bool state) {
    // What the base does on a press may destroy this button. The Ref then turns null, and the
    // check below keeps the code from touching a dead object.
    Ref<CommonButton3> self(this);
    CommonButtonBase::OnButtonPress(go, state);
    if (self) SetSpBgBSize(state);
}

// A release action has no part in this button.
void CommonButton3::OnButtonRelease(GameObject* go) {
    // Takes back the colours that the press action in Listen() set.
    m_spBg->SetColor(SP_BG_COLOR_NORMAL);
    m_spBg->SetGradientionColor(SP_BG_COLOR_GRADE_TOP, SP_BG_COLOR_GRADE_BOT);
    SetTextColors(BLACK, WHITE);
}

// Hidden while it was pressed, it comes back as if nobody had touched it.
void CommonButton3::OnEnabled() {
    // Being enabled before Init() is allowed and changes nothing.
    if (!m_spBg) return;
    ResetButtonParam();
    OnButtonPress(&m_spBg->gameObject(), false);
}

void CommonButton3::Ver2::SetGray(bool grayFlg) {
    // Kept because OnButtonPress() has to know later which set is shown at rest.
    m_grayFlg = grayFlg;
    SetColor(grayFlg);
}

void CommonButton3::Ver2::SetColor(bool gray) {
    if (gray) {
        m_spBg->SetGradientionColor(SP_BG_COLOR_GRADE_TOP_R_2, SP_BG_COLOR_GRADE_BOT_R_2);
        // This set colours the white plate as well, so the other branch has to turn it white
        // again.
        m_spBgW->SetColor(SP_BG_W_COLOR_R_2);
        SetTextColors(BLACK, LABEL_TEXT_OUTLINE_R_2);
        return;
    }
    m_spBg->SetGradientionColor(SP_BG_COLOR_GRADE_TOP, SP_BG_COLOR_GRADE_BOT);
    m_spBg->SetColor(SP_BG_COLOR_NORMAL);
    m_spBgW->SetColor(WHITE);
    SetTextColors(BLACK, WHITE);
}

// Pressed, it shows the set that it doesn't show at rest.
void CommonButton3::Ver2::OnButtonPress(GameObject* go, bool state) {
    Ref<Ver2> self(this);
    CommonButton3::OnButtonPress(go, state);
    // True picks the gray set: a normal button gives false != true on a press and turns gray, a
    // gray one gives true != true and shows the normal colours. With `state` false the flag alone
    // decides.
    if (self) SetColor(m_grayFlg != state);
}

void CommonButton3::Ver2::OnButtonRelease(GameObject* go) {
    CommonButton3::OnButtonRelease(go);
    SetColor(false);
}

}  // namespace game
