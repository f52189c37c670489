/*
 * Wraps one SpriteWidget, which Init adds to the component's own object, and passes pictures,
 * colours, depths and tweens on to it. The atlas is held twice, in the widget and in the member
 * here, so that a picture hidden by an empty name can come back by name alone. Sorting and render
 * queue go to the panel that draws the widget. The corner factors are kept here and written to the
 * widget again in every frame while their switch is on.
 */
#include "game/ui/CommonSprite.h"

#include "engine/asset/Atlas.h"
#include "engine/base/Numbers.h"
#include "engine/kernel/Members.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Assets.h"
#include "game/core/Util.h"

namespace game {

CommonSprite* CommonSprite::Create(GameObject& parent, std::string_view atlas, std::string_view spName,
                                   Vec3 pos) {
    return Create(parent, Assets::LoadResAtlas(atlas), spName, pos);
}

CommonSprite* CommonSprite::Create(GameObject& parent, std::shared_ptr<const Atlas> atlas,
                                   std::string_view spName, Vec3 pos) {
    CommonSprite* sprite = CreateObject(&parent);
    sprite->Init(std::move(atlas), spName);
    sprite->transform().SetLocalPosition(pos);
    return sprite;
}

CommonSprite* CommonSprite::CreatePlate(GameObject& parent, std::string_view atlas, std::string_view spName,
                                        int32_t width, int32_t height, Vec3 pos) {
    CommonSprite* plate = Create(parent, atlas, spName, pos);
    // Create has already given the sprite the picture's own size, so the plate's size has to be
    // set after it.
    plate->SetSpriteType(UIBasicSprite::Type::SLICED);
    plate->SetImageSize(width, height);
    return plate;
}

CommonSprite* CommonSprite::CreateObject(GameObject* parentTransform, bool activeFlg) {
    return Util::CreateObject<CommonSprite>(parentTransform, "CommonSprite", activeFlg);
}

void CommonSprite::Init(std::shared_ptr<const Atlas> atlas_, std::string_view spName) {
    sp = gameObject().AddComponent<SpriteWidget>();
    SetImage(std::move(atlas_), spName);
}

// The widget must lose its old atlas here, because the SetImage called at the end puts in the new
// one only when the widget has none. The name is changed in between, while no atlas is attached.
void CommonSprite::SetImage(std::shared_ptr<const Atlas> atlas_, std::string_view spName) {
    atlas = std::move(atlas_);
    sp->SetAtlas(nullptr);  // which may not have the old picture
    if (!spName.empty()) sp->SetSpriteName(std::string(spName));
    SetImage(spName, true);
}

void CommonSprite::SetImage(std::string_view spName, bool withPixelPerfect) {
    if (spName.empty()) {
        // Only the widget lets go of the atlas; the member keeps it for the next name.
        sp->SetAtlas(nullptr);
        return;
    }
    if (!sp->GetAtlas()) sp->SetAtlas(atlas);
    if (!sp->GetAtlas()) return;
    sp->SetSpriteName(std::string(spName));
    if (!withPixelPerfect) return;
    // The scale is saved and written back, so whatever MakePixelPerfect does to the transform, a
    // sprite scaled to 0.5 is still at 0.5 afterwards.
    Vec3 scale = transform().LocalScale();
    sp->MakePixelPerfect();
    transform().SetLocalScale(scale);
}

// Unlike SetImage this attaches the atlas directly, even a null one, and an empty name leaves the
// sprite name as it was instead of hiding the picture.
void CommonSprite::SetAtlas(std::shared_ptr<const Atlas> atlas_, std::string_view spName) {
    atlas = std::move(atlas_);
    sp->SetAtlas(atlas);
    if (!spName.empty()) sp->SetSpriteName(std::string(spName));
}

void CommonSprite::MakePixelPerfect() { sp->MakePixelPerfect(); }

std::string CommonSprite::GetAtlasName() const {
    return sp->GetAtlas() ? sp->GetAtlas()->name() : std::string();
}

void CommonSprite::SetImageSize(Vec2 size) { sp->SetSize(RoundToInt(size.x), RoundToInt(size.y)); }

void CommonSprite::SetPivot(Pivot pivot, bool withAdjust) {
    // The widget's SetPivot keeps the rectangle in place by moving the object, so the old position
    // is put back. A centred sprite 100 wide at x = 0 that gets a left pivot moves to -50; back at
    // 0, it covers 0 to 100 instead of -50 to 50.
    Vec3 position = transform().LocalPosition();
    sp->SetPivot(pivot);
    if (withAdjust) transform().SetLocalPosition(position);
}

void CommonSprite::SetColor(Color color, bool withTweenClear) {
    if (withTweenClear) Util::ClearMyTween(&sp->gameObject());  // a fade would overwrite it
    sp->SetColor(color);
}

Order CommonSprite::SetDepth(Order depth) {
    sp->SetDepth(depth);
    // The result can be handed to the next widget: depth 5 returns 6.
    return depth + 1;
}

void CommonSprite::SetSortingLayerName(std::string_view layerName) {
    if (UIPanel* panel = sp->DrawnBy()) panel->SetSortingLayer(layerName);
}

std::string_view CommonSprite::GetSortingLayerName() const {
    UIPanel* panel = sp->DrawnBy();
    return panel ? panel->SortingLayer() : std::string_view();
}

void CommonSprite::SetSortingLayerOrder(Order order) {
    if (UIPanel* panel = sp->DrawnBy()) panel->SetSortingOrder(order);
}

Order CommonSprite::GetSortingLayerOrder() const {
    UIPanel* panel = sp->DrawnBy();
    return panel ? panel->SortingOrder() : 0;
}

void CommonSprite::SetRenderQueue(int32_t renderQueue) {
    if (UIPanel* panel = sp->DrawnBy()) panel->OwnMaterial().SetQueue(renderQueue);
}

int32_t CommonSprite::GetRenderQueue() const {
    UIPanel* panel = sp->DrawnBy();
    return panel && panel->GetMaterial() ? panel->GetMaterial()->Queue() : 0;
}

MyTween* CommonSprite::Fade(float endAlpha, float time, MyTween::Easing easing) {
    return MyTween::Add(&sp->gameObject(), time)->FadeUIWidget(endAlpha, std::move(easing));
}

MyTween* CommonSprite::Fade(float startAlpha, float endAlpha, float time, MyTween::Easing easing) {
    return Fade(startAlpha, endAlpha, time, 0.0f, std::move(easing));
}

MyTween* CommonSprite::Fade(float startAlpha, float endAlpha, float time, float delay,
                            MyTween::Easing easing) {
    // Here the delay goes to the MyTween itself, while TweenFill and TweenSize hand it to their
    // Tween calls.
    return MyTween::Add(&sp->gameObject(), time, delay)
        ->FadeUIWidget(startAlpha, endAlpha, std::move(easing));
}

MyTween* CommonSprite::TweenFill(float time, float endFill, float delay, MyTween::Easing easing) {
    return MyTween::Add(&sp->gameObject(), time)
        ->Tween(sp.get(), "fillAmount", endFill, delay, std::move(easing));
}

MyTween* CommonSprite::TweenSize(float time, int32_t width, int32_t height, float delay,
                                 MyTween::Easing easing) {
    // Both sides hang on one MyTween with the same time and delay. The easing is copied, not
    // moved, because the second Tween needs it too.
    return MyTween::Add(&sp->gameObject(), time)
        ->Tween(sp.get(), "width", width, delay, easing)
        ->Tween(sp.get(), "height", height, delay, easing);
}

void CommonSprite::ClearMyTween() { Util::ClearMyTween(&gameObject()); }

void CommonSprite::SetVertexAdjust(Vec2 lb, Vec2 lt, Vec2 rt, Vec2 rb) {
    m_flgVertexAdjust = true;
    vlb_x = lb.x, vlb_y = lb.y;
    vlt_x = lt.x, vlt_y = lt.y;
    vrt_x = rt.x, vrt_y = rt.y;
    vrb_x = rb.x, vrb_y = rb.y;
    // Applied at once, without waiting for the next OnFrame. To cut 10 off a half-width of 50, the
    // factor is (50 - 10) / 50 = 0.8.
    ApplyVertexAdjust();
}

void CommonSprite::Set_m_flgVertexAdjustWithUV(bool on) {
    if (sp) sp->vertexWithUV = on;
}

void CommonSprite::OnFrame() { ApplyVertexAdjust(); }

void CommonSprite::ApplyVertexAdjust() {
    // Turning the switch off only stops the writing; nothing here sets the widget's factors back
    // to 1. To undo an adjustment, pass factors of 1 while the switch is on.
    if (!m_flgVertexAdjust || !sp) return;
    sp->Set_vertexAdjust_lb_x(vlb_x);
    sp->Set_vertexAdjust_lb_y(vlb_y);
    sp->Set_vertexAdjust_lt_x(vlt_x);
    sp->Set_vertexAdjust_lt_y(vlt_y);
    sp->Set_vertexAdjust_rt_x(vrt_x);
    sp->Set_vertexAdjust_rt_y(vrt_y);
    sp->Set_vertexAdjust_rb_x(vrb_x);
    sp->Set_vertexAdjust_rb_y(vrb_y);
}

void CommonSprite::Members(MemberTable& table) const {
    Component::Members(table);
    table.Field("sp", &CommonSprite::sp);
    table.Field("atlas", &CommonSprite::atlas);
    table.Field("m_flgVertexAdjust", &CommonSprite::m_flgVertexAdjust);
    table.Field("vlb_x", &CommonSprite::vlb_x);
    table.Field("vlb_y", &CommonSprite::vlb_y);
    table.Field("vlt_x", &CommonSprite::vlt_x);
    table.Field("vlt_y", &CommonSprite::vlt_y);
    table.Field("vrt_x", &CommonSprite::vrt_x);
    table.Field("vrt_y", &CommonSprite::vrt_y);
    table.Field("vrb_x", &CommonSprite::vrb_x);
    table.Field("vrb_y", &CommonSprite::vrb_y);
}

}  // namespace game
