/*
 * Draws one row of the room list: the maker's figure and name, and a button that enters the room.
 * Init builds the parts once, and SetData can then be called repeatedly to show another room in
 * the same row. A press hands the stored name and settings to m_onEnter, which the owner of the
 * row has to set.
 */
#include "game/match/rooms/MatchingFriendRoomContainer.h"

#include "game/core/Constants.h"
#include "game/core/ConstantsLayerName.h"
#include "game/record/FriendDataManager.h"
#include "game/record/UserSaveData.h"

namespace game {
namespace {

using LabelParam = CommonLabel::ParamType;

constexpr auto LABEL_PARAM_NAME = CommonLabel::Look{32, 192, 32, Color{0.12f, 0.12f, 0.12f}}
                                      .Outlined(WHITE, 2)
                                      .Heavy()
                                      .Spaced(0)
                                      .Pinned(Pivot::LEFT)
                                      .At({-160.0f, -20.0f});

}  // namespace

void MatchingFriendRoomContainer::Init(ScrollView* scrollView) {
    BaseScrollContainer::Init(scrollView);
    m_spBg->SetSpriteType(UIBasicSprite::Type::SIMPLE);
    m_spBg->SetImage("user_board");

    m_buttonInRoom = CommonButtonBase::CreateObject<CommonButton3::Ver2>(&gameObject());
    m_buttonInRoom->gameObject().SetName("Button InRoom");
    m_buttonInRoom->Init(true);
    m_buttonInRoom->SetText("入室", 32, 0, 0);
    m_buttonInRoom->SetFlipBg(UIBasicSprite::Flip::HORIZONTALLY);
    m_buttonInRoom->transform().SetLocalPosition({230.0f, 0.0f});
    m_buttonInRoom->transform().SetLocalScale({0.8f, 0.8f, 1.0f});
    m_buttonInRoom->transform().SetLocalAngles({0.0f, 0.0f, 4.0f});
    // Reads the members when pressed, not when bound, so a row that has been given another room by
    // SetData leads into that one.
    m_buttonInRoom->SetClickAction(Bind(this, [this] { m_onEnter(m_roomName, m_friendRoomData); }));

    m_labelCreateName = CommonLabel::Create(gameObject(), LABEL_PARAM_NAME);
    m_labelCreateName->textLabel->SetMarkUp(false);  // a name shows its brackets
    m_labelCreateName->transform().SetLocalAngles({0.0f, 0.0f, 1.5f});

    m_kigurumi = Util::CreateObject<FriendFigure>(&gameObject(), "Kigurumi");
    m_kigurumi->Init(ConstantsLayerName::L_UI_ID);
    m_kigurumi->transform().SetLocalPosition({-238.0f, -10.0f});
    m_kigurumi->transform().SetLocalScale(Scale(0.25f));
    m_kigurumi->transform().SetLocalAngles({0.0f, 0.0f, 3.2f});
    SetDepth(0);
}

void MatchingFriendRoomContainer::SetData(std::string roomName, const FriendRoomData& data) {
    m_roomName = std::move(roomName);
    m_friendRoomData = data;
    const int32_t maker = data.m_createUserId;
    // Stands when the maker is neither this player nor found in the friend data.
    std::string name = Constants::DEFAULT_USER_NAME(maker, true);
    // For the player's own room the name comes from his save data; the friend data is asked about
    // others.
    if (maker == UserSaveData::instance().m_id()) {
        name = UserSaveData::instance().m_name();
        m_kigurumi->SetUser(maker, Constants::FriendState::NONE, Constants::GameMode::ONLINE);
    } else {
        // May find nothing; then the default name stays and the figure gets the state NONE.
        auto known = FriendDataManager::instance().GetFriendData(maker);
        if (known) name = known->m_name();
        m_kigurumi->SetUser(maker, known ? known->m_friendStatus : Constants::FriendState::NONE,
                            Constants::GameMode::FRIEND);
    }
    m_labelCreateName->SetParam(LabelParam::TEXT, name);
}

void MatchingFriendRoomContainer::SetHitEnable(bool enabled) {
    BaseScrollContainer::SetHitEnable(enabled);
    m_buttonInRoom->SetClickActionEnable(enabled);
}

}  // namespace game
