/*
 * Lays out a scrolling list of rooms on a plate, with instructions above and buttons to refresh
 * the list or create a room. Entering and creating go straight to the caller's actions, while
 * refreshing stays inside: UpdateRoomList updates the list and then decides whether the note about
 * having no rooms is shown. Init must come first, since the other methods use the objects it
 * creates.
 */
#include "game/match/rooms/SelectRoomViewer.h"

#include "game/core/ConstantsLayerName.h"
#include "game/match/rooms/MatchingFriendRoomViewer.h"

namespace game {
namespace {

using LabelParam = CommonLabel::ParamType;

constexpr float UPDATE_WAIT_SECONDS = 3.0f;

constexpr auto LABEL_PARAM_MSG = CommonLabel::Look{28, 560, 93, WHITE}.Outlined(BLACK, 3).Bold();

}  // namespace

using SelectRoomViewer = MathingFriendSettingRoomMonitor::SelectRoomViewer;

void SelectRoomViewer::Init(int32_t height, int32_t addHeight, Action<> onCreateRoom,
                            Action<std::string, FriendRoomData> onEnter) {
    // The plate and the list inside it receive the same addHeight and so grow together: 100 more
    // makes the plate 740 high.
    m_spScrollBg = CommonSprite::CreatePlate(gameObject(), "UI", "friend_window_base", 770, addHeight + 640,
                                             {0.0f, -50.0f});
    m_labelMsg = CommonLabel::Create(
        gameObject(), LABEL_PARAM_MSG,
        "フレンドとオンラインで対戦します\n対戦したい部屋に「入室」するか\n「部屋作成」を選択してください");
    m_labelMsg->transform().SetLocalPosition({0.0f, static_cast<float>(height / 2 - 100)});
    m_labelNonRoom = CommonLabel::Create(gameObject(), LABEL_PARAM_MSG,
                                         "入室できる部屋がありません\n「部屋作成」を行ってください");
    m_labelNonRoom->SetParam({{LabelParam::SIZE, 30}, {LabelParam::WIDTH, 450}, {LabelParam::HEIGHT, 66}});
    m_labelNonRoom->transform().SetLocalPosition({0.0f, -55.0f});
    // Stays hidden until UpdateRoomList has counted the rooms, so the note can't appear before the
    // first update.
    m_labelNonRoom->gameObject().SetActive(false);

    m_viewer = BaseScrollOnlyViewer::CreateObject<MatchingFriendRoomViewer>(&m_spScrollBg->gameObject());
    m_viewer->Init(0, addHeight);
    m_viewer->m_onEnter = std::move(onEnter);
    m_viewer->gameObject().SetLayer(ConstantsLayerName::L_UISCROLL_ID);

    auto createButton = [&](std::string name, std::string_view text, int32_t width, Action<> onClick) {
        auto* button = CommonButtonBase::CreateObject<CommonButton3>(&gameObject());
        button->gameObject().SetName(std::move(name));
        button->Init();
        button->SetSize(width, CommonButton3::DEFAULT_HEIGHT);
        button->SetText(text, 32, 0, 0);
        button->SetClickAction(std::move(onClick));
        return button;
    };
    m_buttonUpdate =
        createButton("Button Update", "更新", 205, Bind(this, &SelectRoomViewer::UpdateRoomList));
    m_buttonUpdate->transform().SetLocalPosition({275.0f, static_cast<float>(height / 2 - 200)});
    m_buttonUpdate->transform().SetLocalScale({0.6f, 0.6f, 1.0f});
    m_buttonUpdate->m_waitHitContinueSeconds = UPDATE_WAIT_SECONDS;
    m_buttonCreateRoom = createButton("Button CreateRoom", "部屋作成", 400, std::move(onCreateRoom));
    // Keeps the button's lower edge 40 above the bottom of the page. With a height of 1136 and a
    // button 100 high, the centre lies at -478 and the edge at -528, where the page ends at -568.
    m_buttonCreateRoom->transform().SetLocalPosition(
        {0.0f, static_cast<float>(-((height - CommonButton3::DEFAULT_HEIGHT) / 2 - 40))});
}

Order SelectRoomViewer::SetDepth(Order depth) {
    return SetDepths(depth, m_spScrollBg, m_labelNonRoom, m_labelMsg, m_buttonUpdate, m_buttonCreateRoom,
                     m_viewer);
}
// The sorting order goes to the list alone; the plate, labels and buttons of this page are
// arranged by depth.
Order SelectRoomViewer::SetSortingOrder(Order sortingOrder) {
    return m_viewer->SetSortingOrder(sortingOrder);
}

void SelectRoomViewer::SetHitEnable(bool enabled) {
    m_buttonUpdate->SetClickActionEnable(enabled);
    m_buttonCreateRoom->SetClickActionEnable(enabled);
    m_viewer->SetHitEnable(enabled);
}

void SelectRoomViewer::ResetPositionWithScroll() { m_viewer->ResetPositionWithScroll(); }

void SelectRoomViewer::UpdateRoomList() {
    // The update has to come before the count, or the note would reflect the previous list. It is
    // switched both ways, so it also goes away once a room appears.
    m_viewer->ForceUpdate();
    m_labelNonRoom->gameObject().SetActive(m_viewer->GetActiveContainerNum() == 0);
}

}  // namespace game
