/*
 * Keeps a plate and four keyed collections of parts in step, and animates the whole object in and
 * out. InitCommon() has to run before sizes or places are set, since it adds the hit box they use.
 * Show() and Hide() each start a tween on the dialog's object, whose end runs EndShow() or
 * EndHide(). showFlg and ClickActionEnableFlag carry the latest request across that delay, and
 * m_posView is the resting place to which the moves return.
 */
#include "game/ui/BaseCommonDialog.h"

#include <algorithm>

#include "engine/kernel/Log.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/TouchEvents.h"
#include "game/core/UtilZuzubell.h"
#include "game/core/ViewArea.h"
#include "game/sound/SoundManager.h"

namespace game {
namespace {

constexpr Vec3 FULL_SCALE{1.0f, 1.0f, 1.0f};
constexpr Vec3 FADED_SCALE{0.9f, 0.9f, 0.9f};
constexpr int32_t OUTSIDE_MARGIN = 50;

// How a dialog comes and goes. One with a side moves beyond that edge of the screen, the others scale.
struct Way {
    Vec2 side;
    MyTween::Easing::Function come, go;
};
// Indexed by the value of ViewAnimeType, so the order of the rows matters. SCALE and FADE differ
// only in Show() and Hide().
constexpr Way WAYS[] = {
    {{0, 0}, &MyTween::EaseExpoOut, &MyTween::EaseBackIn},   // SCALE
    {{0, 0}, &MyTween::EaseExpoOut, &MyTween::EaseBackIn},   // FADE
    {{1, 0}, &MyTween::EaseBackOut, &MyTween::EaseBackIn},   // RIGHT_IN_OUT_EASE_BACK
    {{-1, 0}, &MyTween::EaseBackOut, &MyTween::EaseBackIn},  // LEFT_IN_OUT_EASE_BACK
    {{1, 0}, &MyTween::EaseExpoOut, &MyTween::EaseExpoIn},   // RIGHT_IN_OUT_EASE_EXPO
    {{-1, 0}, &MyTween::EaseExpoOut, &MyTween::EaseExpoIn},  // LEFT_IN_OUT_EASE_EXPO
    {{0, -1}, &MyTween::EaseExpoOut, &MyTween::EaseExpoIn},  // BOTTOM_IN_OUT_EASE_EXPO
};

// SIDE_IN_OUT is 7 and the table ends at 6, so it gives null, as would a negative value, which the
// cast turns into a huge index.
const Way* FindWay(BaseCommonDialog::ViewAnimeType type) {
    auto place = static_cast<size_t>(type);
    return place < std::size(WAYS) ? &WAYS[place] : nullptr;
}

}  // namespace

// --- Parts ---

template <class Parts, class Part>
void BaseCommonDialog::Add(Parts& parts, const std::string& key, Part* part, bool withSetParent,
                           std::string_view operation) {
    if (parts.Contains(key)) {
        if constexpr (DEVELOPMENT) LogInfo(std::string(operation) + " error key:" + key);
        return;
    }
    parts.Set(key, part);
    if (withSetParent && part->gameObject().Parent() != &gameObject())
        part->gameObject().SetParent(&gameObject(), Keep::WORLD);
}

void BaseCommonDialog::AddSprite(const std::string& key, CommonSprite* sp, bool withSetParent) {
    Add(m_dicSp, key, sp, withSetParent, "AddSprite");
}
void BaseCommonDialog::AddLabel(const std::string& key, CommonLabel* label, bool withSetParent) {
    Add(m_dicLabel, key, label, withSetParent, "AddLabel");
}
void BaseCommonDialog::AddButton(const std::string& key, CommonButtonBase* button, bool withSetParent) {
    Add(m_dicButton, key, button, withSetParent, "AddButton");
}
void BaseCommonDialog::AddInputObj(const std::string& key, CommonInputObject* inputObj, bool withSetParent) {
    Add(m_dicInputObj, key, inputObj, withSetParent, "AddInputObj");
}

// Parts that were destroyed meanwhile are passed over.
template <class Work>
void BaseCommonDialog::ForEachPart(Work work) {
    // Resolved at compile time for each kind of part: whatever a caller's work uses, such as
    // SetLayer() or Fade(), has to exist on all four.
    auto all = [&](auto& parts) {
        for (auto& [key, part] : parts)
            if (part) work(*part);
    };
    all(m_dicSp);
    all(m_dicLabel);
    all(m_dicButton);
    all(m_dicInputObj);
}

void BaseCommonDialog::SetMessage(std::string_view message) {
    if (CommonLabel* label = GetLabel(DEFAULT_MSG_LABEL_KEY))
        label->SetParam(CommonLabel::ParamType::TEXT, message);
}

std::string BaseCommonDialog::GetMessage() const {
    CommonLabel* label = GetLabel(DEFAULT_MSG_LABEL_KEY);
    return label ? label->GetText() : std::string();
}

void BaseCommonDialog::InitCommon(bool createDefaultLabelFlg, const CommonLabel::Look& look) {
    showFlg = false;
    if (createDefaultLabelFlg) {
        CommonLabel* label = CommonLabel::Create(gameObject(), look);
        AddLabel(std::string(DEFAULT_MSG_LABEL_KEY), label);
    }
    // SetHitSize() uses the hit box unchecked, so it is added first. The cover size comes after
    // the subclass's SetSize() to have the last word.
    gameObject().AddComponent<HitBox>();
    SetSize(DEFAULT_WIDTH, DEFAULT_HEIGHT, false);
    SetHitSize(ViewArea::COVER_SIZE, ViewArea::COVER_SIZE);
    SetClickActionEnable(false);
    m_posView = transform().LocalPosition();
}

void BaseCommonDialog::SetLabelSize(int32_t width, int32_t height) {
    if (CommonLabel* label = GetLabel(DEFAULT_MSG_LABEL_KEY))
        label->SetParam({{CommonLabel::ParamType::WIDTH, width - TEXT_WIDTH_MARGIN},
                         {CommonLabel::ParamType::HEIGHT, height - TEXT_HEIGHT_MARGIN}});
}

// --- Touches ---

void BaseCommonDialog::SetClickAction(Action<> action) {
    onClickAction = std::move(action);
    // An empty action turns the hit area off. The handler is assigned, not added, so repeated
    // calls don't stack up.
    SetClickActionEnable(isSetClickAction());
    TouchListener::Get(gameObject())->onClick = Bind(this, &BaseCommonDialog::OnDialogClick);
}

void BaseCommonDialog::SetClickActionEnable(bool enable) {
    UtilZuzubell::SetHitEnable(&gameObject(), enable);
}

void BaseCommonDialog::SetClickActionEnableAll(bool enable) {
    // Remembered as well as applied: EndShow() applies it again, so a call made while the dialog
    // is coming decides how it ends up.
    ClickActionEnableFlag = enable;
    SetClickActionEnable(enable);
    for (auto& [key, button] : m_dicButton)
        if (button) button->SetClickActionEnable(enable);
    for (auto& [key, input] : m_dicInputObj)
        if (input) input->SetHitEnable(enable);
}

void BaseCommonDialog::OnDialogClick(GameObject* go) {
    if (!isSetClickAction()) return;
    Sound(onClickSe);
    // The hit area goes off and the action is taken out before it runs, so that it may set a
    // follow-up with SetClickAction(). In the other order the follow-up would be disabled or lost.
    SetClickActionEnable(false);
    std::exchange(onClickAction, {})();
}

void BaseCommonDialog::SetHitSize() {
    SetHitSize(m_spBg->width() + HIT_COL_ADD_WIDTH, m_spBg->height() + HIT_COL_ADD_HEIGHT);
}

void BaseCommonDialog::SetHitSize(int32_t width, int32_t height) {
    GetComponent<HitBox>()->SetSize({static_cast<float>(width), static_cast<float>(height)});
}

// --- Place and look ---

void BaseCommonDialog::SetPos(Vec3 pos) {
    m_posView = pos;
    transform().SetLocalPosition(pos);
    // The box shifts against the dialog to stay where it was: for a place of (100, -50) its centre
    // is (-100, 50), which adds up to zero.
    GetComponent<HitBox>()->SetCenter({-pos.x, -pos.y});
}

void BaseCommonDialog::SetLayer(int32_t layer) {
    gameObject().SetLayer(layer);
    ForEachPart([&](auto& part) { part.SetLayer(layer); });
}

Order BaseCommonDialog::SetDepth(Order depth) {
    // Runs from the inside out: plate, sprites, buttons, labels. Each step starts at the depth the
    // last one gave back; if plate and sprites use 10 to 14, the buttons start at 15.
    return SetDepthAddLabel(SetDepthAddButton(SetDepthAddSp(SetDepthDialog(depth))));
}

Order BaseCommonDialog::SetDepthAddSp(Order depth) {
    for (auto& [key, sprite] : m_dicSp)
        if (sprite) depth = sprite->SetDepth(depth);
    // An input field is numbered in two halves: its sprite here, its text in SetDepthAddLabel(),
    // after the buttons.
    for (auto& [key, input] : m_dicInputObj)
        if (input) depth = input->SetDepthSp(depth);
    return depth;
}

Order BaseCommonDialog::SetDepthAddButton(Order depth) {
    for (auto& [key, button] : m_dicButton)
        if (button) depth = button->SetDepth(depth);
    return depth;
}

Order BaseCommonDialog::SetDepthAddLabel(Order depth) {
    for (auto& [key, label] : m_dicLabel)
        if (label) depth = label->SetDepth(depth);
    for (auto& [key, input] : m_dicInputObj)
        if (input) depth = input->SetDepthLabel(depth);
    return depth;
}

void BaseCommonDialog::SetAlpha(float alpha) {
    // Only the plate is capped. With an alphaLimit of 0.7, an alpha of 1 gives the plate 0.7 and
    // the parts 1, while 0.5 gives both 0.5.
    m_spBg->SetAlpha(std::min(alphaLimit, alpha));
    ForEachPart([&](auto& part) {
        if (part.gameObject().ActiveSelf()) part.SetAlpha(alpha);
    });
}

void BaseCommonDialog::Fade(float alpha, float duration) {
    m_spBg->Fade(std::min(alphaLimit, alpha), duration);
    ForEachPart([&](auto& part) {
        if (part.gameObject().ActiveSelf()) part.Fade(alpha, duration);
    });
}

void BaseCommonDialog::ClearMyTween() {
    Util::ClearMyTween(&gameObject());
    Util::ClearMyTween(&m_spBg->gameObject());
    ForEachPart([](auto& part) { part.ClearMyTween(); });
}

// --- Coming and going ---

Vec3 BaseCommonDialog::OutsidePos(Vec2 side) const {
    // Half the view plus half the plate just clears the edge, and the margin adds a gap. A view of
    // 1000 and a plate of 600 give 850, so the plate's near side lies at 550, 50 beyond the edge.
    // A zero in side keeps the resting coordinate.
    int32_t x = (ViewArea::ViewWidth() + m_spBg->width()) / 2 + OUTSIDE_MARGIN;
    int32_t y = (ViewArea::ViewHeight() + m_spBg->height()) / 2 + OUTSIDE_MARGIN;
    return {side.x != 0.0f ? side.x * static_cast<float>(x) : m_posView.x,
            side.y != 0.0f ? side.y * static_cast<float>(y) : m_posView.y, m_posView.z};
}

void BaseCommonDialog::Show(float time, ViewAnimeType animeType) {
    Util::ClearMyTween(&gameObject());
    if (!gameObject().ActiveSelf()) gameObject().SetActive(true);
    // This sets ClickActionEnableFlag to false, so it has to come before the line below that sets
    // it to true.
    SetClickActionEnableAll(false);
    showFlg = true;

    const Way* way = FindWay(animeType);
    if (!way) return;
    const bool moves = way->side != Vec2{};
    if (moves) {
        transform().SetLocalPosition(OutsidePos(way->side));
    } else if (animeType == ViewAnimeType::FADE) {
        // Starts from nothing, so that the fade has its full way to go. The scale only grows from
        // 0.9 meanwhile, against 0.01 for SCALE.
        m_spBg->SetAlpha(0.0f);
        ForEachPart([](auto& part) { part.SetAlpha(0.0f); });
        Fade(1.0f, time);
        transform().SetLocalScale(FADED_SCALE);
    } else {
        transform().SetLocalScale(DIALOG_SCALE_MIN);
    }
    MyTween* tween = MyTween::Add(&gameObject(), time);
    moves ? tween->Move(m_posView, way->come) : tween->Scale(FULL_SCALE, way->come);
    ClickActionEnableFlag = true;
    tween->OnFinish += Bind(this, &BaseCommonDialog::EndShow);
}

// Puts place and scale back to rest, since an earlier Hide() may have left the dialog outside the
// screen or shrunk. onShowEnd runs before this returns, so it has to be set beforehand.
void BaseCommonDialog::ShowAtOnce() {
    Util::ClearMyTween(&gameObject());
    if (!gameObject().ActiveSelf()) gameObject().SetActive(true);
    showFlg = true;
    m_spBg->SetAlpha(1.0f);
    ForEachPart([](auto& part) { part.SetAlpha(1.0f); });
    transform().SetLocalPosition(m_posView);
    transform().SetLocalScale(FULL_SCALE);
    ClickActionEnableFlag = true;
    EndShow();
}

void BaseCommonDialog::EndShow() {
    SetClickActionEnableAll(ClickActionEnableFlag);
    std::exchange(onShowEnd, {})();
}

void BaseCommonDialog::Hide(float time, ViewAnimeType animeType) {
    if (!gameObject().ActiveSelf()) return;
    SetClickActionEnableAll(false);
    showFlg = false;

    const Way* way = FindWay(animeType);
    if (!way) return;
    if (animeType == ViewAnimeType::FADE) Fade(0.0f, time);
    MyTween* tween = MyTween::Add(&gameObject(), time);
    if (way->side != Vec2{}) {
        tween->Move(OutsidePos(way->side), way->go);
    } else {
        tween->Scale(animeType == ViewAnimeType::FADE ? FADED_SCALE : DIALOG_SCALE_MIN, way->go);
    }
    tween->OnFinish += Bind(this, &BaseCommonDialog::EndHide);
}

void BaseCommonDialog::EndHide() {
    if (showFlg) return;  // an earlier callback of this end has shown it again
    Util::ClearMyTween(&gameObject());
    std::exchange(onHideEnd, {})();
    // onHideEnd may have called Show(), which sets showFlg; switching the object off would then
    // end the new showing at once.
    if (!showFlg) gameObject().SetActive(false);
}

Routine BaseCommonDialog::HideCoroutine(float time, Action<> action) {
    SetClickAction({});
    Fade(0.0f, time);
    MyTween::Add(&gameObject(), time)->Scale(DIALOG_SCALE_MIN, &MyTween::EaseBackIn);
    co_await Seconds(time + 0.1f);
    Util::ClearMyTween(&gameObject());
    action();
    std::exchange(onHideEnd, {})();
    // Unconditional, unlike in EndHide(): a callback can't keep the dialog by showing it again.
    gameObject().SetActive(false);
}

}  // namespace game
