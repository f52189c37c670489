// One picture from an atlas, with all that screens do to pictures.
//
//     m_spPlate = CommonSprite::CreatePlate(gameObject(), "UI", "dialog_s", 200, 60);
//     m_spHeart = CommonSprite::Create(gameObject(), "UI", "heart", {-60, 0});
#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "engine/widget/UIBasicSprite.h"
#include "game/core/MyTween.h"
#include "game/ui/SetDepths.h"

namespace game {

class CommonSprite : public Component {
public:
    // Ready for use, with a picture of the atlas of that name.
    static CommonSprite* Create(GameObject& parent, std::string_view atlas, std::string_view spName,
                                Vec3 pos = {});
    static CommonSprite* Create(GameObject& parent, std::shared_ptr<const Atlas> atlas,
                                std::string_view spName, Vec3 pos = {});
    // Stretched to this size, with whole borders.
    static CommonSprite* CreatePlate(GameObject& parent, std::string_view atlas, std::string_view spName,
                                     int32_t width, int32_t height, Vec3 pos = {});
    static CommonSprite* CreateObject(GameObject* parentTransform, bool activeFlg = true);
    void Init(std::shared_ptr<const Atlas> atlas, std::string_view spName);  // once, before all others

    // No name shows nothing. With `withPixelPerfect` the size becomes the picture's own; the scale stays.
    void SetImage(std::shared_ptr<const Atlas> atlas, std::string_view spName);
    void SetImage(std::string_view spName, bool withPixelPerfect = true);
    void SetAtlas(std::shared_ptr<const Atlas> atlas, std::string_view spName = {});  // the size stays
    void MakePixelPerfect();
    bool isSetAtlas() const { return sp->GetAtlas() != nullptr; }
    std::string GetAtlasName() const;
    const std::string& GetSpName() const { return sp->SpriteName(); }
    SpriteWidget* GetSprite() const { return sp.get(); }

    void SetSpriteType(UIBasicSprite::Type spType) { sp->SetType(spType); }
    void SetImageSize(int32_t width, int32_t height) { sp->SetSize(width, height); }
    void SetImageSize(Vec2 size);  // rounded
    int32_t width() const { return sp ? sp->Width() : 0; }
    int32_t height() const { return sp ? sp->Height() : 0; }
    // The object stays and the rectangle moves round the new point; without `withAdjust` the other way round.
    void SetPivot(Pivot pivot, bool withAdjust = true);

    void SetColor(Color color, bool withTweenClear = true);
    Color GetColor() const { return sp->GetColor(); }
    void SetAlpha(float alpha) { sp->SetAlpha(alpha); }
    float GetAlpha() const { return sp->Alpha(); }
    void SetGradientionColor(Color top, Color bottom) { sp->SetGradientColors(top, bottom); }
    void SetGradientApply(bool apply) { sp->SetGradient(apply); }
    void SetFlip(UIBasicSprite::Flip flip) { sp->SetFlip(flip); }
    void SetFillDirection(UIBasicSprite::FillDirection dir) { sp->SetFillDirection(dir); }
    void SetFillAmount(float amount) { sp->SetFillAmount(amount); }
    void SetFillInvert(bool invert) { sp->SetInvert(invert); }

    Order SetDepth(Order depth = 0);  // gives the next free one
    Order GetDepth() const { return sp->Depth(); }
    void SetLayer(int32_t layer) { gameObject().SetLayer(layer); }  // children keep theirs
    // Of the panel that draws the sprite, and so of everything on it. Before the first picture there is none:
    // nothing happens, and the getters give "" and 0.
    void SetSortingLayerName(std::string_view layerName);
    std::string_view GetSortingLayerName() const;
    void SetSortingLayerOrder(Order order);
    Order GetSortingLayerOrder() const;
    void SetRenderQueue(int32_t renderQueue);
    int32_t GetRenderQueue() const;

    // Without a start alpha it begins at the present one.
    MyTween* Fade(float endAlpha, float time, MyTween::Easing easing = {});
    MyTween* Fade(float startAlpha, float endAlpha, float time, MyTween::Easing easing = {});
    MyTween* Fade(float startAlpha, float endAlpha, float time, float delay, MyTween::Easing easing = {});
    MyTween* TweenFill(float time) { return TweenFill(time, 1.0f); }
    MyTween* TweenFill(float time, float endFill, float delay = 0.0f, MyTween::Easing easing = {});
    MyTween* TweenSize(float time, int32_t width, int32_t height, float delay = 0.0f,
                       MyTween::Easing easing = {});
    void ClearMyTween();

    // While the switch is on, every frame moves the corners by these factors. They multiply the corners'
    // coordinates, which count from the pivot: to cut d off a corner of a centred sprite of half-width h,
    // (h - d) / h.
    bool m_flgVertexAdjust = false;
    float vlb_x = 1.0f, vlb_y = 1.0f;
    float vlt_x = 1.0f, vlt_y = 1.0f;
    float vrt_x = 1.0f, vrt_y = 1.0f;
    float vrb_x = 1.0f, vrb_y = 1.0f;
    void SetVertexAdjust(Vec2 lb, Vec2 lt, Vec2 rt, Vec2 rb);  // all eight, and the switch
    // A simple picture is then cropped by the factors, not squeezed.
    bool m_flgVertexAdjustWithUV() const { return sp && sp->vertexWithUV; }
    void Set_m_flgVertexAdjustWithUV(bool on);

    // What the parts of an advanced sprite are made of; seen at its next change.
    UIBasicSprite::AdvancedType& AdVanceeCenterType() const { return sp->centerType; }
    UIBasicSprite::AdvancedType& AdVanceeLeftType() const { return sp->leftType; }
    UIBasicSprite::AdvancedType& AdVanceeRightType() const { return sp->rightType; }
    UIBasicSprite::AdvancedType& AdVanceeBottomType() const { return sp->bottomType; }
    UIBasicSprite::AdvancedType& AdVanceeTopType() const { return sp->topType; }
    void SetFilleCenter(UIBasicSprite::AdvancedType type) { sp->centerType = type; }

    void Members(MemberTable& table) const override;

protected:
    void OnFrame() override;

    Ref<SpriteWidget> sp;

private:
    void ApplyVertexAdjust();

    std::shared_ptr<const Atlas> atlas;  // kept for a SetImage() after an empty one
};

}  // namespace game
