/*
 * Keeps two columns of lines flickering and fades them in and out as a whole. Init builds one root
 * a side with a line for each sprite of the sheet, so it comes before the other calls. ChangeSp
 * then runs as an endless chain for each side, each link started by the end of the last fade.
 * OnFrame moves only m_alphaBase, the brightness that the chains read when they fade in their next
 * line; the two work side by side without touching each other's tweens.
 */
#include "game/minigame/framework/effects/LineEffectObject.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/kernel/Time.h"
#include "game/core/ConstantsColor.h"
#include "game/core/Util.h"
#include "game/scene/BaseSceneController.h"

namespace game {

namespace {

constexpr std::string_view RES_DIR_PATH = "Prefabs/Common/Effect/ConcentrationLine/Textures/";
constexpr std::string_view RES_FILE_NAME = "line_effect_matome";
constexpr float CHANGE_VIEW_TIME = 0.01f, CHANGE_FADE_TIME = 0.02f;

// Clears the line's running tween first, so that two fades don't pull at one line. The new tween
// is returned for the caller to hang its OnFinish on.
MyTween* FadeLine(SpriteRenderer& line, float alpha, float delay) {
    Util::ClearMyTween(&line.gameObject());
    return MyTween::Add(&line.gameObject(), CHANGE_FADE_TIME, delay)->Fade(alpha, &MyTween::EaseSineInOut);
}

}  // namespace

void LineEffectObject::Init() {
    const BaseSceneController::Sprites sheet =
        BaseSceneController::LoadResSprites(RES_DIR_PATH, RES_FILE_NAME);
    for (PosType pos : EnumValues<PosType>()) {
        Side& side = m_sides[static_cast<size_t>(pos)];
        side.root = Util::CreateGameObject(&gameObject(), "Root_" + std::string(EnumName(pos)));
        side.index = static_cast<size_t>(pos);  // they flicker one line apart
        for (const auto& sprite : sheet) {
            auto* line = Util::CreateObject<SpriteRenderer>(side.root.get(), sprite->name);
            line->SetSprite(sprite);
            line->SetColor(ConstantsColor::COLOR_SKELETON);
            line->SetFlip(pos == PosType::RIGHT, false);
            side.lines.push_back(line);
        }
    }
}

void LineEffectObject::SetSize(float width, float height) {
    for (Side& side : m_sides) {
        // The first side is the left one: at a width of 800 the roots stand at -400 and 400.
        side.root->transform().SetLocalPosition({(&side == m_sides ? -0.5f : 0.5f) * width, 0.0f});
        for (const Ref<SpriteRenderer>& line : side.lines)
            line->transform().SetLocalScale({1.0f, height / line->GetSprite()->size.y, 0.0f});
    }
}

// Scales the roots and not the lines, so the height that SetSize gave each line stays as it is.
void LineEffectObject::SetWidthScale(float scale) {
    for (Side& side : m_sides) side.root->transform().SetLocalScale({scale, 1.0f, 0.0f});
}

void LineEffectObject::TweenWidthScale(float scaleStart, float scaleEnd, float duration, float delay,
                                       MyTween::Easing easing) {
    for (Side& side : m_sides) {
        Vec3 scale = side.root->transform().LocalScale();
        // The start value is set at once, so it already shows while the delay runs.
        scale.x = scaleStart;
        side.root->transform().SetLocalScale(scale);
        scale.x = scaleEnd;
        MyTween::Add(side.root.get(), duration, delay)->Scale(scale, easing);
    }
}

Order LineEffectObject::SetSortingOrder(Order sortingOrder) {
    for (Side& side : m_sides)
        for (const Ref<SpriteRenderer>& line : side.lines) sortingOrder = line->SetSortingOrder(sortingOrder);
    return sortingOrder;
}

void LineEffectObject::ChangeSp(PosType pos, float delay) {
    Side& side = m_sides[static_cast<size_t>(pos)];
    const size_t count = side.lines.size();
    if (count == 0) return;
    // The index only counts up, and for the right side it starts at 1, so it is brought back into
    // range here before use.
    side.index %= count;
    FadeLine(*side.lines[(side.index + count - 1) % count], 0.0f, delay);
    FadeLine(*side.lines[side.index], m_alphaBase, delay)->OnFinish = Bind(this, [this, pos] {
        ++m_sides[static_cast<size_t>(pos)].index;
        ChangeSp(pos, CHANGE_VIEW_TIME);
    });
}

void LineEffectObject::ClearLines() {
    for (Side& side : m_sides)
        for (const Ref<SpriteRenderer>& line : side.lines) Util::ClearMyTween(&line->gameObject());
}

void LineEffectObject::Show(float duration) {
    gameObject().SetActive(true);
    // Ends the chains of an earlier Show; otherwise two would run on each side and both would push
    // the index on.
    ClearLines();
    m_fadeTime = duration;
    m_updataeTime = 0.0f;
    m_alphaBase = duration == 0.0f ? 1.0f : 0.0f;
    m_alphaStart = 0.0f;
    m_alphaTarget = 1.0f;
    m_flgUpdate = duration != 0.0f;
    for (PosType side : EnumValues<PosType>()) ChangeSp(side, 0.0f);
}

void LineEffectObject::Hide(float duration) {
    // Starts from the present brightness, so hiding in the middle of a fade-in doesn't jump. The
    // chains go on flickering while it falls.
    m_alphaStart = m_alphaBase;
    m_alphaTarget = 0.0f;
    m_fadeTime = duration;
    m_updataeTime = 0.0f;
    m_flgUpdate = duration != 0.0f;
    if (m_flgUpdate) return;
    ClearLines();
    for (Side& side : m_sides)
        for (const Ref<SpriteRenderer>& line : side.lines) line->SetColor(ConstantsColor::COLOR_SKELETON);
    gameObject().SetActive(false);
}

void LineEffectObject::OnFrame() {
    if (!m_flgUpdate) return;
    m_updataeTime += Time::Delta();
    const float part = m_updataeTime / m_fadeTime;
    // Past the end it takes the target itself, so the comparison below is exact. In Show(0.3f) the
    // brightness is 0.5 after 0.15 seconds.
    m_alphaBase = part >= 1.0f ? m_alphaTarget : Lerp(m_alphaStart, m_alphaTarget, part);
    if (m_alphaBase != m_alphaTarget) return;
    m_flgUpdate = false;
    if (m_alphaTarget == 0.0f) gameObject().SetActive(false);
}

}  // namespace game
