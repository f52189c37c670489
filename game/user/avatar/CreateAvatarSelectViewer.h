// The board below the avatar: three tabs, the list of part sets, and the strip of genres.
#pragma once
#include "engine/kernel/PerPhone.h"
#include "game/ui/CommonButtonBase.h"
#include "game/user/avatar/CreateAvatarSelectGenreScrollViewer.h"
#include "game/user/avatar/CreateAvatarSelectPartsScrolleViewer.h"

namespace game {

class CreateAvatarSelectViewer : public Component {
public:
    using TabType = CreateAvatarTabType;
    using Genre = ServerAvatarMstData::PARTS_GENRE;

    static constexpr std::string_view TAB_BG_NAME[] = {"avatar_tab_1",
                                                       "avatar_tab_2"};  // on show, the others
    static constexpr std::string_view TAB_TEXT_NAME[] = {"zembu", "syoji", "misyoji"};

    class SwitchTab : public CommonButtonBase {
    public:
        using CommonButtonBase::Init;
        void Init() override;
        void OnButtonRelease(GameObject* go) override;
        void SetSpBg(std::string_view spName) { m_spBg->SetImage(spName); }

        Ref<CommonSprite> m_spText;
        static constexpr PerPhone<bool> isClicked{false};  // the touch at hand has switched the tab
    };

    void Init(Action<Genre, int32_t> onSelectGenre, Action<Genre, int32_t, int32_t> onSelectSet);
    void SetSize(int32_t dialogW, int32_t dialogH, int32_t dialogAddW, int32_t dialogAddH);
    void Show(float time);
    void SetTabType(TabType tabType);
    void SetHitEnable(bool enable);

    // Each gives the next free one.
    Order SetDepth(Order depth);
    Order SetSortingOrder(Order order);

    Ref<CreateAvatarSelectGenreScrollViewer> m_scrollViewerSelectGenre;
    Ref<CreateAvatarSelectPartsScrolleViewer> m_scrollViewerSelectParts;

private:
    SwitchTab* CreateTab(TabType type);
    Order SetDepthTab(Order depth);

    Ref<UIPanel> m_panelBg;
    Ref<CommonSprite> m_spBg, m_spBgDot, m_spTopDecoLine;
    Ref<SwitchTab> m_tabs[3];  // by TabType
    Order m_depthTabBase = 0;
    TabType m_tabType = TabType::ALL;
};

}  // namespace game
