// Puts a title together out of the words that the player owns: a list for each half, and the result below.
#pragma once
#include <map>

#include "game/master/ServerTwoNameMstData.h"
#include "game/ui/BaseScrollOnlyViewer.h"
#include "game/ui/CommonDialog2.h"

namespace game {

class MenuCommonBackButton;

class ProfileEditTwoNameDialog : public CommonDialog2 {
public:
    using Side = ServerTwoNameMstData::Data::Type;

    class Container : public BaseScrollContainer {
    public:
        int32_t width() const override { return 300; }
        int32_t height() const override { return 80; }
        using BaseScrollContainer::Init;
        void Init(ScrollView* scrollView, const ServerTwoNameMstData::Data& data, Action<int32_t> onSelect);
        void SetSelect(bool select);
        const std::string& text() const { return m_labelText->GetText(); }
        Order SetDepthLabel(Order depth = 0) override { return m_labelText->SetDepth(depth); }

        bool m_select = false;

    private:
        Ref<CommonLabel> m_labelText;
    };

    class Viewer : public BaseScrollOnlyViewer {
    public:
        using BaseScrollOnlyViewer::Init;
        void Init(Order scrollPanelDepth, Side type, Action<> onUpdateText, int32_t addHeight);
        void SetSelect(int32_t id);
        int32_t GetSelectId() const;  // 0 when no word is selected
        using BaseScrollOnlyViewer::SetGridSize;
        void SetGridSize() override { SetGridSize(300, 80); }

        std::string m_selectText;

    private:
        std::map<int32_t, Ref<Container>> m_containers;  // by the word's id
        Action<> m_onUpdateText;
    };

    using CommonDialog2::Init;
    // `addHeight` is ViewArea::AddedHeight().
    void Init(Order scrollPanelDepth, Action<int32_t, int32_t> onDecide, Action<> onClose, int32_t addHeight);
    Order SetDepth(Order depth = 0) override;
    Order SetSortingOrder(Order sortingOrder);  // of the lists' panels; gives the next free one
    void SetPos(Vec3 pos) override;             // the back button keeps its place on the screen
    void Show(float time, ViewAnimeType animeType) override;
    MenuCommonBackButton* BackButton() const { return m_buttonCancel.get(); }

private:
    void UpdateTwoName();

    Ref<Viewer> m_viewerL, m_viewerR;
    Ref<GameObject> m_objParentButtonCancel;
    Ref<MenuCommonBackButton> m_buttonCancel;
    Ref<CommonLabel> m_labelTwoName;
};

}  // namespace game
