// A row of a scrolling list, see BaseScrollOnlyViewer::AddRow(). Drags on it move the list, also on buttons
// that know that they lie in one.
//
//     void FriendRow::Init(ScrollView* scrollView, const FriendData& data) {
//         BaseScrollContainer::Init(scrollView);
//         m_labelName = CommonLabel::Create(gameObject(), LABEL_PARAM_NAME, data.m_name());
//         m_button = CommonButtonBase::CreateObject<CommonButton3>(&gameObject());
//         m_button->Init(true);
//     }
//     Order FriendRow::SetDepthLabel(Order depth) { return m_labelName->SetDepth(depth); }
//     Order FriendRow::SetDepthButtonSp(Order depth) { return m_button->SetDepth(depth); }
#pragma once
#include "engine/base/TypeName.h"
#include "engine/widget/ScrollView.h"
#include "game/core/Util.h"
#include "game/ui/CommonSprite.h"

namespace game {

class BaseScrollContainer : public Component {
public:
    static constexpr float MASK_UNCLIP_Z = 0.0f;
    static constexpr float MASK_CLIP_Z = 2.0f;
    static constexpr int32_t SP_BG_DEFAULT_WIDTH = 560;
    static constexpr int32_t SP_BG_DEFAULT_HEIGHT = 100;
    static constexpr Vec3 SP_BG_BASE_POS{0.0f, 0.0f, 2.0f};

    template <class T>
    static T* CreateObject(GameObject* parent, bool activeFlg = true) {
        return Util::CreateObject<T>(parent, std::string(TypeName<T>()), activeFlg);
    }

    virtual int32_t width() const { return SP_BG_DEFAULT_WIDTH; }
    virtual int32_t height() const { return SP_BG_DEFAULT_HEIGHT; }
    virtual void Init(ScrollView* scrollView);
    void SetScrollView(ScrollView* scrollView);

    // Runs through the steps below in their order. Each gives the next free depth; a row overrides those for
    // which it has something.
    virtual Order SetDepth(Order depth = 0);
    virtual Order SetDepthBgSp(Order depth = 0) { return m_spBg->SetDepth(depth); }
    virtual Order SetDepthIconTex(Order depth = 0) { return depth; }
    virtual Order SetDepthSp(Order depth = 0) { return depth; }
    virtual Order SetDepthMulti(Order depth = 0) { return depth; }
    virtual Order SetDepthLabel(Order depth = 0) { return depth; }
    virtual Order SetDepthNumlabel(Order depth = 0) { return depth; }
    virtual Order SetDepthButtonSp(Order depth = 0) { return depth; }
    virtual Order SetDepthButtonMulti(Order depth = 0) { return depth; }
    virtual Order SetDepthButtonAdd(Order depth = 0) { return depth; }
    virtual Order SetDepthAdd(Order depth = 0) { return depth; }

    virtual void SetLayer(int32_t layer) { gameObject().SetLayer(layer); }
    virtual void SetHitEnable(bool enabled);  // touches and drags on the row itself
    virtual void Refresh() {}                 // shows its content anew

protected:
    Ref<CommonSprite> m_spBg;
};

}  // namespace game
