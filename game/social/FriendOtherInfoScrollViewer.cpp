/*
 * Keeps one box for each player on the wall and carries it over from one update to the next.
 * SetUserData matches the new list against the old boxes by id, makes what is missing, hides whom
 * the caller's test rejects and destroys the boxes of players who are gone. Boxes arranges them by
 * the state of their request, and each box shows that state with a picture and a pulsing glow.
 */
#include "game/social/FriendOtherInfoScrollViewer.h"

#include "engine/draw/SpriteRenderer.h"
#include "game/core/ConstantsColor.h"
#include "game/core/ConstantsResource.h"
#include "game/core/ConstantsType.h"
#include "game/core/MyTween.h"

namespace game {
namespace {

constexpr UserWall::Look LOOK{.width = 708,
                              .height = 600,
                              .frameWidth = 784,  // its sides lie outside a narrow screen
                              .frameHeight = 650,
                              .barHeight = 560,
                              .barX = 350.0f,
                              .rowsX = 0.0f,
                              .firstColumn = -260.0f,
                              .rowWidth = 704,
                              .rowHeight = 189};
constexpr float SCALE_RATE = 0.95f;
constexpr int32_t TOUCH_WIDTH = 152, TOUCH_HEIGHT = 142;
constexpr float SP_FRIEND_EFFECT_ALPHA_MAX = 0.45f;

// States other than APPLY and HOLD have no picture and give an empty name.
std::string_view ApplyStatusPicture(ConstantsType::FriendState state) {
    if (state == ConstantsType::FriendState::APPLY) return "sinsei";
    return state == ConstantsType::FriendState::HOLD ? "horyuu" : "";
}

}  // namespace

void FriendOtherInfoScrollViewer::Init(Order scrollPanelDepth, int32_t dialogAddH) {
    InitWall(scrollPanelDepth, LOOK, dialogAddH);
}

void FriendOtherInfoScrollViewer::SetUserData(const std::vector<User>& users,
                                              const std::function<bool(const ViewFriendData&)>& shows,
                                              std::string_view nobody) {
    // Put up first and cleared by the first visible player, so it stays both for an empty list and
    // for one whose players are all hidden.
    ShowMessage(nobody);
    // Boxes that are used again are taken out of this map, so what remains at the end belongs to
    // players who are gone. With boxes for 3 and 5 and a new list of 5 and 8, box 5 is kept, 8 is
    // made and 3 is destroyed.
    OrderedMap<int32_t, Ref<OtherUserObject>> before = std::exchange(m_userObjects, {});
    for (const User& user : users) {
        Ref<OtherUserObject> box = before.Get(user->m_id);
        before.Erase(user->m_id);
        if (!box) {
            box = Util::CreateObject<OtherUserObject>(&m_scrollView->gameObject(), "UserObject");
            box->Init(this);
            // Only a new box grows in, from 0.01 to SCALE_RATE; a kept one stays as it is through
            // a refresh.
            box->transform().SetLocalScale(Scale(0.01f));
            MyTween::Add(&box->gameObject(), 0.4f)->Scale(Scale(SCALE_RATE), &MyTween::EaseBackOut);
        }
        box->SetViewFriendData(user);
        const bool isShown = shows(*user);
        if (isShown) ShowMessage("");
        // A hidden box stays in the map, ready to be shown when the test changes.
        box->gameObject().SetActive(isShown);
        m_userObjects.Set(user->m_id, box);
    }
    for (const auto& [userId, box] : before) box->gameObject().Destroy();
    SetActiveObject();
    Renumber();
}

// Sorts into three groups and joins them, keeping the order within each: states NONE, APPLY, HOLD
// come out as HOLD, APPLY, NONE. APPLIED falls among the others.
std::vector<UserBox*> FriendOtherInfoScrollViewer::Boxes() const {
    using FriendState = ConstantsType::FriendState;
    std::vector<UserBox*> held, applied, others;
    for (const auto& [userId, box] : m_userObjects) {
        const FriendState state = box->ViewFriendData()->m_friendStatus;
        (state == FriendState::HOLD    ? held
         : state == FriendState::APPLY ? applied
                                       : others)
            .push_back(box.get());
    }
    held.insert(held.end(), applied.begin(), applied.end());
    held.insert(held.end(), others.begin(), others.end());
    return held;
}

// --- A player ---

void FriendOtherInfoScrollViewer::OtherUserObject::Init(FriendOtherInfoScrollViewer* wall) {
    m_wall = wall;
    UserBox::Init(TOUCH_WIDTH, TOUCH_HEIGHT);
    m_spApplyStatus = CommonSprite::Create(gameObject(), "UI", "", {39.0f, 51.0f});

    const auto additive = Material::Create(ConstantsResource::SHADER_NAME_MOBILE_ADDTIVE);
    m_srKigurumiBgAdd = CreateBoxSprite(gameObject(), "KigurumiBgAdd", "user_box");
    m_srNameBgBackAdd = CreateBoxSprite(m_objUsername->gameObject(), "nameBgBackAdd", "name_board_1");
    m_srNameBgBackAdd->SetColor(ConstantsColor::GetMatchingNameBgBackColor(0));
    for (const auto& glow : {m_srKigurumiBgAdd, m_srNameBgBackAdd}) {
        glow->SetMaterial(additive);
        glow->gameObject().SetActive(false);
    }
}

void FriendOtherInfoScrollViewer::OtherUserObject::SetViewFriendData(User data) {
    // Asked before the new data is stored. Boxes are matched by id, so a box keeps its player for
    // life, and his name and face are set just once; later calls refresh the picture and the glow.
    const bool isNew = !m_viewFriendData;
    m_viewFriendData = std::move(data);
    if (isNew)
        SetUser(m_viewFriendData->m_id, m_viewFriendData->m_name, ConstantsType::FriendState::NONE,
                ConstantsType::GameMode::ONLINE);
    m_spApplyStatus->SetImage(ApplyStatusPicture(m_viewFriendData->m_friendStatus));
    SetFriendEffect(m_viewFriendData->IsWaiting() && !m_viewFriendData->IsBlocking());
}

void FriendOtherInfoScrollViewer::OtherUserObject::SetFriendEffect(bool active) {
    // Without this, each refresh would add tweens again to glows that are already running.
    if (m_glows == active) return;
    m_glows = active;
    for (const auto& glow : {m_srKigurumiBgAdd, m_srNameBgBackAdd}) {
        glow->gameObject().SetActive(active);
        if (!active) continue;
        // The glow swings between invisible and SP_FRIEND_EFFECT_ALPHA_MAX for as long as it is
        // wanted.
        MyTween* tween = MyTween::Add(&glow->gameObject(), 1.0f, 0.0f, MyTween::Loop::PING_PONG_LOOP);
        tween->SetLoopDelay(0.2f);
        tween->SetPingPongDelay(0.1f);
        tween->Fade(0.0f, SP_FRIEND_EFFECT_ALPHA_MAX, &MyTween::EaseSineInOut);
    }
}

void FriendOtherInfoScrollViewer::OtherUserObject::SetSortingOrder(Order order) {
    UserBox::SetSortingOrder(order);
    // One above the order given to the box, so that the glow lies over the background it
    // brightens.
    m_srKigurumiBgAdd->SetSortingOrder(order + 1);
}

// The glow behind the name is ordered here, apart from the costume's glow, which SetSortingOrder
// places.
void FriendOtherInfoScrollViewer::OtherUserObject::SetSortingOrderScrollPanelFront(Order order) {
    m_srNameBgBackAdd->SetSortingOrder(order);
}

}  // namespace game
