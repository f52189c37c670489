/*
 * Builds a slanted card with a shadow and dots in two corners, lets its corners swing to and fro,
 * and puts tilted buttons on it. SetSize fixes sizes and places and then calls SetVertex, which
 * sets the resting shape and starts the tweens towards the far one. For both shapes FitBubbleRB
 * and FitBubbleLT work out where the dots meet the card's outline, so that they don't stick out.
 * WithButton adds a pair of buttons during Init and then sizes the whole.
 */
#include "game/ui/CommonDialog2.h"

#include <algorithm>
#include <optional>
#include "engine/base/Text.h"

#include "engine/kernel/Log.h"
#include "game/core/Assets.h"

namespace game {
namespace {

// Shared by the tweens of the card and the dots; different times would let them drift apart.
constexpr float SWING_SECONDS = 0.5f;
constexpr Vec2 BUBBLE_SIZE{488.0f, 247.0f};

// A corner's two factors, and on which side of the centre it lies.
struct Corner {
    // The pointers set a factor at once, while a tween finds it by the names below. Both must mean
    // the same field.
    float CommonSprite::*x;
    float CommonSprite::*y;
    std::string_view nameX, nameY;
    float sideX, sideY;
};
constexpr Corner LB{&CommonSprite::vlb_x, &CommonSprite::vlb_y, "vlb_x", "vlb_y", -1, -1};
constexpr Corner LT{&CommonSprite::vlt_x, &CommonSprite::vlt_y, "vlt_x", "vlt_y", -1, 1};
constexpr Corner RT{&CommonSprite::vrt_x, &CommonSprite::vrt_y, "vrt_x", "vrt_y", 1, 1};
constexpr Corner RB{&CommonSprite::vrb_x, &CommonSprite::vrb_y, "vrb_x", "vrb_y", 1, -1};

// Gives no point when the two stretches don't meet, which makes Put collapse that corner.
std::optional<Vec2> Cross(Vec2 p1, Vec2 p2, Vec2 p3, Vec2 p4, std::string_view message) {
    Vec2 point;
    if (CommonDialog2::CalcCrossLinePoint(p1, p2, p3, p4, point)) return point;
    if constexpr (DEVELOPMENT) LogInfo(std::string(message));
    return std::nullopt;
}

// Puts corners of a decoration onto points of the card: at once, or at the end of a tween. A corner without a
// point collapses to the centre.
struct Fitting {
    // Takes the sprite's centre and half size as they are now, so the sprite must have its size
    // and place before this.
    explicit Fitting(CommonSprite& sprite_, MyTween* tween_)
        : sprite(sprite_),
          tween(tween_),
          center(sprite_.transform().LocalPosition().xy()),
          half{static_cast<float>(sprite_.width() / 2), static_cast<float>(sprite_.height() / 2)} {}

    void Put(const Corner& corner, std::optional<Vec2> point) {
        if (!point) {
            sprite.*corner.x = sprite.*corner.y = 0.0f;
            return;
        }
        // Turns a point into a factor of the half size, where 1 is the sprite's own corner. With a
        // centre at 100 and a half width of 200, a right corner at 280 gives 180 / 200 = 0.9. On
        // the left sideX is -1, so -80 gives 0.9 as well.
        const float x = (point->x - center.x) / (corner.sideX * half.x);
        const float y = (point->y - center.y) / (corner.sideY * half.y);
        if (tween) {
            tween->Tween(&sprite, corner.nameX, x, 0.0f, &MyTween::EaseSineInOut);
            tween->Tween(&sprite, corner.nameY, y, 0.0f, &MyTween::EaseSineInOut);
        } else {
            sprite.*corner.x = x, sprite.*corner.y = y;
        }
    }

    CommonSprite& sprite;
    MyTween* tween;
    Vec2 center, half;
};

}  // namespace

void CommonDialog2::Init(bool createDefaultLabelFlg) {
    auto atlas = Assets::LoadResAtlas("UI");
    m_spBg = CommonSprite::Create(gameObject(), atlas, "checkbox_2");
    m_spBg->SetSpriteType(UIBasicSprite::Type::SLICED);
    m_spBg->m_flgVertexAdjust = true;

    m_spBgShadow = CommonSprite::Create(m_spBg->gameObject(), "UIUneune", "common_solid");
    m_spBgShadow->SetSpriteType(UIBasicSprite::Type::SLICED);
    m_spBgShadow->SetColor({0.0f, 0.0f, 0.0f});
    const Corners& shadow = SP_BG_SHADOW_VERTEXT;
    // Set once: the swing changes the corners of the card and the dots, while the shadow keeps
    // this shape.
    m_spBgShadow->SetVertexAdjust(shadow.lb, shadow.lt, shadow.rt, shadow.rb);

    // Pointers to the members, because the loop has to fill them and not copies of them.
    for (Ref<CommonSprite>* bubble : {&m_spBubbleRB, &m_spBubbleLT}) {
        *bubble = CommonSprite::Create(m_spBg->gameObject(), atlas, "mizutama_r");
        (*bubble)->SetColor(BUBBLE_COLORS);
        (*bubble)->m_flgVertexAdjust = true;
        (*bubble)->Set_m_flgVertexAdjustWithUV(true);
    }
    m_spBubbleLT->SetFlip(UIBasicSprite::Flip::BOTH);
    InitCommon(createDefaultLabelFlg, DEFAULT_MESSAGE_LABEL_PARAM);
}

void CommonDialog2::SetSize(int32_t width, int32_t height, bool withHitSizeFlg) {
    constexpr int32_t BUBBLE_W = static_cast<int32_t>(BUBBLE_SIZE.x),
                      BUBBLE_H = static_cast<int32_t>(BUBBLE_SIZE.y);
    const int32_t w = std::max(width, MIN_SIZE_X), h = std::max(height, MIN_SIZE_y);
    m_spBg->SetImageSize(w, h);
    m_spBgShadow->SetImageSize(w, h);

    // The dots grow by half of what the card has gained over its least size, in the direction that
    // gained more. Half the spare room is the limit: a card 100 wider than BUBBLE_W allows 50 at
    // most, so the dots don't outgrow it.
    const int32_t grown =
        std::min({std::max(w - MIN_SIZE_X, h - MIN_SIZE_y), w - BUBBLE_W, h - BUBBLE_H}) / 2;
    const int32_t bw = BUBBLE_W + grown, bh = BUBBLE_H + grown;
    // Half the difference of the sizes would put the edges of dots and card together; the margin
    // then pulls the dots inwards. The left top dots take the same place mirrored through the
    // centre.
    const auto x = static_cast<float>((w - bw) / 2 - MARGIN_RIGHT);
    const auto y = static_cast<float>((h - bh) / 2 - MARGIN_BOTTOM);
    m_spBubbleRB->SetImageSize(bw, bh);
    m_spBubbleLT->SetImageSize(bw, bh);
    m_spBubbleRB->transform().SetLocalPosition({x, -y});
    m_spBubbleLT->transform().SetLocalPosition({-x, y});

    SetLabelSize(w, h);
    if (withHitSizeFlg) SetHitSize(w + HIT_COL_ADD_WIDTH, h + HIT_COL_ADD_HEIGHT);
    // Last, because it reads the sizes and places set above. It also shifts the dots from where
    // they are, so each call needs their places set afresh.
    SetVertex();
}

Order CommonDialog2::SetDepthDialog(Order depth) {
    // The shadow is a child of the card but takes the lowest depth, so it is drawn behind it.
    return SetDepths(depth, m_spBgShadow, m_spBg, m_spBubbleRB, m_spBubbleLT);
}

// The card's corners, from its centre.
CommonDialog2::Corners CommonDialog2::Outline(const Corners& factors) const {
    // Factors of 1 give the plain rectangle. On a card of 600 by 400 a right bottom factor of
    // (0.9, 1) gives (270, -200).
    const float x = static_cast<float>(m_spBg->width()) * 0.5f,
                y = static_cast<float>(m_spBg->height()) * 0.5f;
    return {factors.lb * Vec2{-x, -y}, factors.lt * Vec2{-x, y}, factors.rt * Vec2{x, y},
            factors.rb * Vec2{x, -y}};
}

// The outer corner of the dots sits on the card's corner. Their two side corners slide along the card's
// slanted edges to where their own lines meet them, and the inner corner stays.
void CommonDialog2::FitBubbleRB(const Corners& outline, MyTween* tween) {
    Fitting fit(*m_spBubbleRB, tween);
    const Vec2 low = fit.center - fit.half, high = fit.center + fit.half;
    // Normally the edges of the dots' own box. Where the card's corner lies further in, its
    // coordinate is taken instead, as a line beyond it would miss the slanted edge: with high.y at
    // 60 and the card's corner at 45 the line runs at 45.
    const float top = std::min(outline.rt.y, high.y), left = std::max(outline.lb.x, low.x);
    fit.Put(RB, outline.rb);
    // A level line against the card's right edge; for the left bottom corner an upright one
    // against the lower edge.
    fit.Put(RT, Cross({low.x, top}, {high.x, top}, outline.rb, outline.rt, "Don't Cross Line RB Right Top"));
    fit.Put(LB,
            Cross({left, high.y}, {left, low.y}, outline.rb, outline.lb, "Don't Cross Line RB Left Bottom"));
}

void CommonDialog2::FitBubbleLT(const Corners& outline, MyTween* tween) {
    Fitting fit(*m_spBubbleLT, tween);
    const Vec2 low = fit.center - fit.half, high = fit.center + fit.half;
    // The mirror image of FitBubbleRB, so the minimum and the maximum change places.
    const float bottom = std::max(outline.lb.y, low.y), right = std::min(outline.rt.x, high.x);
    fit.Put(LT, outline.lt);
    fit.Put(LB, Cross({high.x, bottom}, {low.x, bottom}, outline.lt, outline.lb,
                      "Don't Cross Line LT Left Bottom"));
    fit.Put(RT, Cross({right, low.y}, {right, high.y}, outline.lt, outline.rt,
                      tween ? "Don't Cross Line LT Left Down" : "Don't Cross Line LT Right Top"));
}

void CommonDialog2::SetVertex() {
    // One after the other but with one rhythm, so that the dots move in step with the card.
    auto swing = [](CommonSprite& sprite) {
        return MyTween::Add(&sprite.gameObject(), SWING_SECONDS, 0.0f, MyTween::Loop::PING_PONG_LOOP);
    };
    const Corners& rest = SP_BG_VERTEXT;
    const Corners& far = SP_BG_VERTEXT_TWEEN;

    // The tweens below are given only their ends, so the resting shape has to be in place before
    // they start.
    m_spBg->SetVertexAdjust(rest.lb, rest.lt, rest.rt, rest.rb);
    MyTween* card = swing(*m_spBgShadow);  // the card's own tween is for fades, which would stop the swing
    // vrt_x and vlb_x have no entry here and keep their resting values.
    const std::pair<std::string_view, float> ends[] = {{"vrb_x", far.rb.x}, {"vrb_y", far.rb.y},
                                                       {"vrt_y", far.rt.y}, {"vlt_x", far.lt.x},
                                                       {"vlt_y", far.lt.y}, {"vlb_y", far.lb.y}};
    for (auto [name, end] : ends) card->Tween(m_spBg.get(), name, end, 0.0f, &MyTween::EaseSineInOut);

    for (const auto& bubble : {m_spBubbleRB, m_spBubbleLT}) {
        // SetSize can run again, and a swing left from before would go on writing the factors that
        // are set next.
        Util::ClearMyTween(&bubble->gameObject());
        // Back to the full box. The fitting leaves out the inner corner, which therefore keeps
        // this 1.
        bubble->SetVertexAdjust({1, 1}, {1, 1}, {1, 1}, {1, 1});
    }
    FitBubbleRB(Outline(rest), nullptr);
    FitBubbleLT(Outline(rest), nullptr);
    // After the resting shape, so that each swing runs from there to the far one.
    FitBubbleRB(Outline(far), swing(*m_spBubbleRB));
    FitBubbleLT(Outline(far), swing(*m_spBubbleLT));

    // Only now, so that both end a little inside the card's edges.
    const Vec3 inwards{-MARGIN_RIGHT, MARGIN_BOTTOM};
    m_spBubbleRB->transform().SetLocalPosition(m_spBubbleRB->transform().LocalPosition() + inwards);
    m_spBubbleLT->transform().SetLocalPosition(m_spBubbleLT->transform().LocalPosition() - inwards);
}

// Finds where p1 to p2 and p3 to p4 cross, with t and u as the shares of the way along each. For
// (0, 0) to (10, 0) and (4, -5) to (4, 5), den is 100, u is 0.5 and t is 0.4, which gives (4, 0).
// Without a crossing the result is false and the point zero.
bool CommonDialog2::CalcCrossLinePoint(Vec2 p1, Vec2 p2, Vec2 p3, Vec2 p4, Vec2& intersection) {
    intersection = {};
    const Vec2 d = p2 - p1, e = p4 - p3, w = p3 - p1;
    const float den = d.x * e.y - d.y * e.x;
    // Parallel lines, or a stretch without length; dividing would give no usable number.
    if (den == 0.0f) return false;
    const float u = (d.y * w.x - d.x * w.y) / den;
    const float t = (w.x * e.y - w.y * e.x) / den;
    // The ends count as part of a stretch. Written as a negation so that a NaN fails, too.
    if (!(u >= 0.0f && u <= 1.0f && t >= 0.0f && t <= 1.0f)) return false;
    intersection = p1 + d * t;
    return true;
}

CommonButton2* CommonDialog2::AddTextButton(std::string_view key, std::string_view text, Vec3 pos,
                                            float angle, Action<> onClick) {
    // Counts UTF-16 units: five still get 32, six get 28.
    const int32_t fontSize = Utf16Length(text) > 5 ? 28 : 32;  // a long caption keeps off the sticker's edge
    auto* button = CommonButtonBase::CreateObject<CommonButton2>(&gameObject());
    button->gameObject().SetName(std::string(key));
    button->Init();
    button->SetText(text, fontSize, 0.0f, 0.0f);
    button->transform().SetLocalPosition(pos);
    button->transform().SetLocalAngles({0.0f, 0.0f, angle});
    // Skipped when empty; the base class would take an empty action as a reason to turn the hits
    // off.
    if (onClick) button->SetClickAction(std::move(onClick));
    AddButton(std::string(key), button);
    return button;
}

void CommonDialog2::WithButton::Init(bool createDefaultLabelFlg) {
    CommonDialog2::Init(createDefaultLabelFlg);
    // Made without an action, so whoever uses the dialog has to set one for each button.
    m_buttonOk = AddTextButton("ok", "はい", BUTTON_POS_OK, TILT_RIGHT);
    // Renames the object only; the button was added under the key "ok".
    m_buttonOk->gameObject().SetName("ButtonOk");
    m_buttonCancel = AddTextButton("cancel", "いいえ", BUTTON_POS_CANCEL, TILT_LEFT);
    m_buttonCancel->gameObject().SetName("ButtonCancel");
    // Once both buttons exist. This also starts the swing, by way of SetVertex.
    SetSize();
    SetDepth();
}

void CommonDialog2::WithButton::Show(bool showButton, float time, ViewAnimeType animeType) {
    // Before the dialog appears, so that the buttons don't come or go while it is opening.
    SetButtonActive(showButton);
    Show(time, animeType);
}

void CommonDialog2::WithButton::SetButtonActive(bool active) {
    for (const auto& button : {m_buttonOk, m_buttonCancel}) button->gameObject().SetActive(active);
}

void CommonDialog2::WithButton::SetButtonEnable(bool enable) {
    // In the base class, enabling has no effect on a button that has no click action yet.
    for (const auto& button : {m_buttonOk, m_buttonCancel}) button->SetClickActionEnable(enable);
}

}  // namespace game
