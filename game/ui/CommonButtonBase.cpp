/*
 * Turns the touches on a button's picture into clicks, and keeps its label and added sprites in
 * step with the picture. Init makes the picture and its hit box, and Listen binds the touch
 * notices to the handlers. A press stores the touched object and clears the flags, drags change
 * the flags, and lifting the finger decides whether to call OnButtonClick, which still checks the
 * object and the waiting time. Init has to come first, since the methods that work on the picture
 * don't check for it.
 */
#include "game/ui/CommonButtonBase.h"

#include <cmath>

#include "engine/kernel/Members.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/TouchEvents.h"
#include "game/core/Assets.h"
#include "game/core/UtilZuzubell.h"
#include "game/core/ViewArea.h"
#include "game/sound/SoundManager.h"

namespace game {
namespace {

int64_t Ticks(double seconds) { return std::llround(seconds * 1e7); }

}  // namespace

// The header only declares the enum without its values, so the default has to be given here. As a
// constant it is ready before any button's m_seType is set from it.
constexpr SeType CommonButtonBase::DEFAULT_SE_TYPE = SeType::COMMON_DECIDE;

void CommonButtonBase::Init() {
    std::shared_ptr<const Atlas> atlas = Assets::LoadResAtlas("Button");
    Assets::LoadResAtlas("ButtonAdd");  // what glows on some buttons; it stays at hand
    m_spBg = CommonSprite::Create(gameObject(), atlas, "");
    m_spBg->SetImageSize(8, 8);
    // It gets no size here. SetBgImage and SetBgAtlas fit it to their picture; whoever resizes the
    // picture directly has to call SetColliderSize.
    m_spBg->gameObject().AddComponent<HitBox>();
    if (m_containScroll) m_spBg->gameObject().AddComponent<DragScroll>();
    Listen();
    // A setting of the camera and not of this button, so making one button changes it for
    // everything that camera handles.
    if (EventCamera* camera = EventCamera::First()) camera->isCallOnDragOut = false;
}

// A copy already has its picture, but m_listens isn't among the Members and is still false, so its
// touches are bound here. A button made anew has no picture yet and waits for Init.
void CommonButtonBase::OnCreated() {
    if (m_spBg && !m_listens) Listen();
}

void CommonButtonBase::Listen() {
    m_listens = true;
    TouchListener* listener = TouchListener::Get(m_spBg->gameObject());
    // A lambda, because OnButtonClick has two overloads and its plain address would be ambiguous.
    listener->onClick = Bind(this, [this](GameObject* go) { OnButtonClick(go); });
    listener->onPress = Bind(this, &CommonButtonBase::OnButtonPress);
    listener->onDragOver = Bind(this, &CommonButtonBase::OnButtonDragOver);
    listener->onDragOut = Bind(this, &CommonButtonBase::OnButtonDragOut);
    listener->onDrag = Bind(this, &CommonButtonBase::OnButtonDrag);
    // Outside a list the lift below still counts as a click, but OnButtonClick(go) then finds
    // m_selectedObj empty and drops it. The release action runs all the same.
    listener->onCancel = Bind(this, [this](GameObject* go) {
        ResetButtonParam();  // without a press the end of it is no click
        OnButtonPress(go, false);
    });
}

void CommonButtonBase::Init(bool containScroll) {
    // Stored first, because Init() reads it to decide whether the picture gets a DragScroll.
    m_containScroll = containScroll;
    Init();
}

HitBox* CommonButtonBase::GetHitBox() const { return m_spBg->GetComponent<HitBox>(); }

void CommonButtonBase::SetClickAction(Action<> action) {
    m_onClickAction = std::move(action);
    SetClickActionEnable(static_cast<bool>(m_onClickAction));
}

// Asking for true isn't enough: without a click action the hits stay off. That is why
// SetClickAction stores the action before it calls this.
void CommonButtonBase::SetClickActionEnable(bool enabled) {
    UtilZuzubell::SetHitEnable(&m_spBg->gameObject(), enabled && m_onClickAction);
}

void CommonButtonBase::SetBgImage(std::string_view spName) {
    m_spBg->SetImage(spName);
    SetColliderSize();
}

void CommonButtonBase::SetBgAtlas(std::shared_ptr<const Atlas> atlas, std::string_view spName) {
    m_spBg->SetImage(std::move(atlas), spName);
    SetColliderSize();
}

// Moves the centre of the hit box to the middle of the picture as seen from the new pivot. A pivot
// point of (0, 1) on a picture of 240 by 80 gives (120, -40), and (0.5, 0.5) gives zero. It uses
// the present size, so call it again after a resize.
void CommonButtonBase::SetBgPivot(Pivot pivot) {
    m_spBg->SetPivot(pivot);
    auto halfWidth = static_cast<float>(m_spBg->width() / 2),
         halfHeight = static_cast<float>(m_spBg->height() / 2);
    Vec2 point = PivotPoint(pivot);
    SetColliderCenter({(1.0f - 2.0f * point.x) * halfWidth, (1.0f - 2.0f * point.y) * halfHeight, 0.0f});
}

// Sets a fixed colour both ways, so turning gray off doesn't bring back a tint the picture had
// before.
void CommonButtonBase::SetGray(bool grayFlg) {
    Color color = grayFlg ? Color{0.5f, 0.5f, 0.5f} : Color();
    m_spBg->SetColor(color);
    for (const Ref<CommonSprite>& sprite : m_spAdds) sprite->SetColor(color);
}

void CommonButtonBase::SetAlpha(float alpha) {
    m_spBg->SetAlpha(alpha);
    for (const Ref<CommonSprite>& sprite : m_spAdds) sprite->SetAlpha(alpha);
    if (m_labelText) m_labelText->SetAlpha(alpha);
}

void CommonButtonBase::Fade(float endAlpha, float time) {
    m_spBg->Fade(endAlpha, time);
    for (const Ref<CommonSprite>& sprite : m_spAdds) sprite->Fade(endAlpha, time);
    if (m_labelText) m_labelText->Fade(endAlpha, time);
}

void CommonButtonBase::ClearMyTween() {
    Util::ClearMyTween(&gameObject());
    m_spBg->ClearMyTween();
    for (const Ref<CommonSprite>& sprite : m_spAdds) sprite->ClearMyTween();
    if (m_labelText) m_labelText->ClearMyTween();
}

void CommonButtonBase::SetText(std::string_view text, int32_t size, float x, float y) {
    using ParamType = CommonLabel::ParamType;
    if (!m_labelText) {
        m_labelText =
            CommonLabel::Create(gameObject(), CommonLabel::Look{size, 300, 70}.Outlined(WHITE, 3).At({x, y}));
        // SetDepth may have run before there was a label, so a new one starts just above the
        // picture. The next SetDepth places it afresh.
        m_labelText->SetDepth(m_spBg->GetDepth() + 1);
    }
    m_labelText->SetParam(ParamType::TEXT, text);
}

// Needs the label, so SetText must have run; unlike SetTextParam it doesn't check.
void CommonButtonBase::FitText() {
    m_labelText->SetParam({{CommonLabel::ParamType::WIDTH, m_spBg->width()},
                           {CommonLabel::ParamType::HEIGHT, m_spBg->height()},
                           {CommonLabel::ParamType::DEPTH, m_spBg->GetDepth() + 1}});
}

void CommonButtonBase::ShowTextImage(CommonSprite& sprite, TextIndex textIndex) {
    // An index that isn't in the table leaves the sprite as it is; if one were listed twice, the
    // later entry would win.
    for (const TextImage& image : TEXT_RES_MAP) {
        if (image.index != textIndex) continue;
        sprite.SetImage(image.name);
        sprite.transform().SetLocalPosition(image.pos);
    }
}

void CommonButtonBase::SetTextParam(CommonLabel::ParamType type, ParamValue value) {
    if (m_labelText) m_labelText->SetParam(type, value);
}

void CommonButtonBase::SetTextParam(std::span<const CommonLabel::Param> dicParam) {
    if (m_labelText) m_labelText->SetParam(dicParam);
}

Order CommonButtonBase::SetDepth(Order depth) {
    depth = SetDepthSp(depth);
    depth = SetDepthLabel(depth);
    return SetDepthAdd(depth);
}

Order CommonButtonBase::SetDepthSp(Order depth) { return SetDepths(depth, m_spBg, m_spAdds); }

Order CommonButtonBase::SetDepthLabel(Order depth) {
    return m_labelText ? m_labelText->SetDepth(depth) : depth;
}

// This form and the one with two integers both end in the Vec3 one, so overriding that one is
// enough to catch them.
void CommonButtonBase::SetColliderSize() { SetColliderSize(m_spBg->width(), m_spBg->height()); }

void CommonButtonBase::SetColliderSize(int32_t width, int32_t height) {
    SetColliderSize(Vec3{static_cast<float>(width), static_cast<float>(height)});
}

void CommonButtonBase::SetColliderSize(Vec3 size) { GetHitBox()->SetSize(size); }
void CommonButtonBase::SetColliderCenter(Vec3 center) { GetHitBox()->SetCenter(center); }

void CommonButtonBase::OnButtonPress(GameObject* go, bool state) {
    if (state) {
        m_onPress();
        // A second press without a lift runs the press action again but keeps the flags and the
        // object of the first.
        if (isButtonPressed) return;
        ResetButtonParam();
        isButtonPressed = true;
        m_selectedObj = go;
        return;
    }
    // A finger that didn't drag clicks. One that dragged clicks only while isButtonDragOver is
    // set: leaving the button clears it, and coming back doesn't set it again while
    // buttonReturnActionEnabled is false.
    bool isClick = !isButtonDragged || isButtonDragOver;
    if (m_containScroll) {
        const CurrentTouch* touch = TouchSystem::instance().Current();
        Vec2 delta = ViewArea::ToDesignPixels(touch ? touch->delta : Vec2());
        Vec2 total = ViewArea::ToDesignPixels(touch ? touch->totalDelta : Vec2());
        // In a list the distance alone decides. The limits are squares: 10 pixels for the last
        // step and about 14 for the whole way. A total of (10, 10) gives 200 and is still a click,
        // (12, 8) gives 208 and isn't. Without a current touch both are zero, which counts as a
        // click.
        isClick = Dot(delta, delta) <= SCROLL_THRESHOLD_DELTA && Dot(total, total) <= SCROLL_THRESHOLD_TOTAL;
    }
    // What the click does may free the button.
    Ref<CommonButtonBase> self(this);
    if (isClick) OnButtonClick(go);
    if (!self) return;
    OnButtonRelease(go);
    if (!self || isButtonReleased) return;
    // Also forgets m_selectedObj, so an onClick notice that comes after this lift is ignored.
    ResetButtonParam();
    // Must follow the reset, which clears this flag too. It stays set until the next press, so a
    // second lift stops at the check above.
    isButtonReleased = true;
}

void CommonButtonBase::OnButtonRelease(GameObject* go) { m_onRelease(); }

void CommonButtonBase::OnButtonDragOut(GameObject* go) {
    if (m_selectedObj != go) return;
    isButtonDragOut = true;
    isButtonDragOver = false;
    // Runs while the finger is still down, and the lift runs it again, so a release handler has to
    // bear two calls for one press.
    OnButtonRelease(go);
}

void CommonButtonBase::OnButtonDragOver(GameObject* go) {
    if (m_selectedObj != go) return;
    if (isButtonDragOut) {
        if (!buttonReturnActionEnabled) return;
        OnButtonPress(go, true);
    }
    isButtonDragOut = false;
    isButtonDragOver = true;
}

void CommonButtonBase::OnButtonDrag(GameObject* go, Vec2 delta) { isButtonDragged = true; }

void CommonButtonBase::OnButtonClick(GameObject* go) {
    if (go && m_selectedObj == go) OnButtonClick();
}

void CommonButtonBase::OnButtonClick() {
    int64_t now = Ticks(Time::Real());
    // With a wait of 0.5 s after a click at 10.0 s, one at 10.4 s is dropped and one at 10.5 s
    // counts. A dropped tap doesn't prolong the wait. m_wasTapped lets the first tap through even
    // when the clock has just started.
    if (m_wasTapped && now < m_prevTapTime + Ticks(m_waitHitContinueSeconds)) return;
    m_wasTapped = true;
    m_prevTapTime = now;
    // A tap without an action has already started the wait by now, but makes no sound.
    if (!m_onClickAction) return;
    if (m_seType != SeType::NONE) Sound(m_seType);
    // Stays last: the action may free the button, so no member may be used after it.
    m_onClickAction();
}

void CommonButtonBase::ResetButtonParam() {
    isButtonPressed = isButtonReleased = isButtonDragged = isButtonDragOut = isButtonDragOver = false;
    m_selectedObj = nullptr;
}

void CommonButtonBase::Members(MemberTable& table) const {
    Component::Members(table);
    table.Field("m_spBg", &CommonButtonBase::m_spBg);
    table.Field("m_labelText", &CommonButtonBase::m_labelText);
    table.Field("m_waitHitContinueSeconds", &CommonButtonBase::m_waitHitContinueSeconds);
    table.Field("m_seType", &CommonButtonBase::m_seType);
    table.Field("m_scrollView", &CommonButtonBase::m_scrollView);
    table.Field("m_containScroll", &CommonButtonBase::m_containScroll);
}

}  // namespace game
