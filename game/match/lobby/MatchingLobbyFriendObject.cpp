/*
 * Seats the players of a friends' room at fixed places around one common starting point, and keeps
 * an info button at the lower edge. Each seat runs its own sequence: Enter flies the figure out to
 * its place, Float keeps it swinging there, and Leave takes it back and removes it. The name hangs
 * on a root of its own, so it can wait until the figure has landed. If the seats are switched off
 * and on in between, OnEnabled sets the final state without playing the flight. m_isShown, kept by
 * the base, tells it which state that is.
 */
#include "game/match/lobby/MatchingLobbyFriendObject.h"

#include "engine/net/Realtime.h"
#include "game/core/Assets.h"
#include "game/core/Constants.h"
#include "game/core/ViewArea.h"
#include "game/match/lobby/MatchingInfoButton.h"
#include "game/sound/SoundManager.h"
#include "game/ui/Kigurumi.h"

namespace game {
namespace {

constexpr float INFO_BOTTOM = 100.0f;

// In the seat's own frame, which is turned; all seats begin at the same point.
struct Place {
    Vec3 pos;
    float turn;
};
// Found by seat index. The turn goes to the seat itself, so pos is read along axes already turned
// by it.
constexpr Place PLACES[] = {
    {{-86, 324}, 7.33f},   {{273, 155}, 9.0f}, {{-196, -92}, -8.5f}, {{255, -124}, 8.8f},
    {{-293, 120}, -9.0f},  {{55, 502}, 3.0f},  {{40, 250}, -9.3f},   {{224, 496}, -6.25f},
    {{-115, 517}, 14.84f}, {{24, -20}, -4.3f},
};
// GetPlace reads the table without a check, so every seat needs its entry.
static_assert(std::size(PLACES) == Constants::REALTIME_MATCHING_FRIEND_MAX);

constexpr float KIGURUMI_SCALE = 0.5f, START_SCALE = 0.1f, NAME_SCALE = 0.7f;
constexpr Vec3 ROOT_NAME_POS{0, -75};
constexpr float NAME_TILT = 6.0f, TEXT_TILT = -4.5f;
constexpr Vec3 NAME_POS{-7, -13}, TITLE_POS{-18, 48}, TITLE_TEXT_POS{6, 92};

constexpr float IN_TIME = 0.3f, OUT_TIME = 0.1f, NAME_TIME = 0.1f;
constexpr float FLOAT_TIME = 2.4f, FLOAT_PAUSE = 0.1f;
constexpr Vec3 FLOAT_HEIGHT{0, 30};

}  // namespace

class MatchingLobbyFriendObject::PlayerInfo : public MatchingLobbySeat {
public:
    void Init(int32_t index);
    Order SetDepthName(Order depth) { return SetDepths(depth, m_spNameBgBack, m_spNameBgFront, m_labelName); }
    Order SetDepthTitle(Order depth) { return SetDepths(depth, m_spTwoNameBg, m_labelTwoName); }

protected:
    void OnEnabled() override;
    Routine Enter() override;
    Routine Leave() override;

private:
    const Place& GetPlace() const { return PLACES[m_index]; }
    void Float();

    Ref<GameObject> m_objRootName;
};

// ---------------------------------------------------------------------------------------------------------
// All seats

void MatchingLobbyFriendObject::Init() {
    for (std::string_view atlas : {"LobbyFriend", "LobbyAdd"}) Assets::LoadResAtlas(atlas);
    CreatePanel();
    CreateSeats<PlayerInfo>(Constants::REALTIME_MATCHING_FRIEND_MAX);
    m_buttonInfo = CommonButtonBase::CreateObject<MatchingInfoButton>(&m_panelOnKigurumi->gameObject());
    m_buttonInfo->Init();
    m_buttonInfo->SetClickAction(Bind(this, &MatchingLobbyFriendObject::OnActionInfo));
    // Called by hand, so that the button has its place without waiting for a frame.
    OnLateFrame();
    SetDepth(0);
}

// At the lower edge of any window.
void MatchingLobbyFriendObject::OnLateFrame() {
    m_buttonInfo->transform().SetLocalPosition({0.0f, INFO_BOTTOM - ViewArea::SafeAreaBottomHeight(1.0f)});
}

// Moves the whole seat, so the point where a player starts and the place where he floats shift
// together.
void MatchingLobbyFriendObject::SetEntorPosition(Vec3 pos) {
    for (const auto& seat : m_playerInfos) seat->transform().SetLocalPosition(pos);
}

// Names lie over titles, which come and go.
Order MatchingLobbyFriendObject::SetDepth(Order depth) {
    // Two rounds, so that a title lies under the names of all seats and not just under its own.
    for (const auto& seat : m_playerInfos) depth = static_cast<PlayerInfo*>(seat.get())->SetDepthTitle(depth);
    for (const auto& seat : m_playerInfos) depth = static_cast<PlayerInfo*>(seat.get())->SetDepthName(depth);
    return m_buttonInfo->SetDepth(depth);
}

void MatchingLobbyFriendObject::SetActive(bool active) {
    PlayerInfoListner::SetActive(active);
    const RealtimeRoom* room = Realtime::instance().Room();
    if (!active || !room) return;
    // Seats beyond the room's size go off: with maxPlayers 4, seats 0 to 3 are on and 4 to 9 are
    // off. Without a room, what the base has done stands.
    for (int32_t i = 0; i < static_cast<int32_t>(m_playerInfos.size()); ++i)
        m_playerInfos[static_cast<size_t>(i)]->gameObject().SetActive(i < room->maxPlayers);
}

void MatchingLobbyFriendObject::SetHitEnable(bool enabled) { m_buttonInfo->SetClickActionEnable(enabled); }

// ---------------------------------------------------------------------------------------------------------
// One of them

void MatchingLobbyFriendObject::PlayerInfo::Init(int32_t index) {
    // Set first, because GetPlace reads it on the next line.
    m_index = index;
    transform().SetLocalAngles({0.0f, 0.0f, GetPlace().turn});

    m_objRootName = Util::CreateGameObject(&gameObject(), "RootName");
    m_objRootName->transform().SetLocalPosition(ROOT_NAME_POS);
    m_objRootName->transform().SetLocalAngles({0.0f, 0.0f, NAME_TILT});
    m_objRootName->transform().SetLocalScale(Scale(NAME_SCALE));
    m_objRootName->SetActive(false);
    CreateNameBoard(*m_objRootName);
    m_labelName->transform().SetLocalPosition(NAME_POS);
    m_labelName->transform().SetLocalAngles({0.0f, 0.0f, TEXT_TILT});

    CreateFigure(gameObject(), KIGURUMI_SCALE);
    m_spTwoNameBg->SetPivot(Pivot::BOTTOM);
    m_spTwoNameBg->transform().SetLocalPosition(TITLE_POS);
    m_labelTwoName->transform().SetLocalPosition(TITLE_TEXT_POS);
    m_labelTwoName->transform().SetLocalAngles({0.0f, 0.0f, TEXT_TILT});
    SetDepthTitle(SetDepthName(0));
    SetSortingOrder(0);
}

// Who was on his way when the seats were hidden has arrived.
void MatchingLobbyFriendObject::PlayerInfo::OnEnabled() {
    if (!m_kigurumi) return;
    m_kigurumi->gameObject().SetActive(m_isShown);
    m_objRootName->SetActive(m_isShown);
    if (!m_isShown) return;
    // Enter may have been cut short with the name still at scale zero, so place and scale are set
    // outright.
    Util::ClearMyTween(m_objRootName.get());
    m_objRootName->transform().SetLocalPosition(ROOT_NAME_POS + GetPlace().pos);
    m_objRootName->transform().SetLocalScale(Scale(NAME_SCALE));
    Float();
    ShowTitle();
}

// The figure goes from the seat's origin to its place in 0.3 seconds, growing from 0.1 to 0.5.
// Then the name grows for 0.1, and the title follows 0.4 seconds after the start. The waits use
// the same constants as the tweens, so each step begins as the one before ends; change them
// together.
Routine MatchingLobbyFriendObject::PlayerInfo::Enter() {
    GameObject *figure = &m_kigurumi->gameObject(), *name = m_objRootName.get();
    for (GameObject* one : {figure, name}) Util::ClearMyTween(one);
    figure->transform().SetLocalPosition({});
    figure->transform().SetLocalScale(Scale(START_SCALE));
    name->transform().SetLocalPosition(ROOT_NAME_POS + GetPlace().pos);
    name->transform().SetLocalScale({});
    for (GameObject* one : {figure, name}) one->SetActive(true);
    MyTween::Add(figure, IN_TIME)
        ->Move(GetPlace().pos, &MyTween::EaseCubicIn)
        ->Scale(Scale(KIGURUMI_SCALE), &MyTween::EaseLiner);
    co_await Seconds(IN_TIME);

    Sound(SeType::GIRI2_KOKE);
    Float();
    MyTween::Add(m_objRootName.get(), NAME_TIME)->Scale(Scale(NAME_SCALE));
    co_await Seconds(NAME_TIME);
    ShowTitle();
}

void MatchingLobbyFriendObject::PlayerInfo::Float() {
    GameObject* figure = &m_kigurumi->gameObject();
    // Ends the flight, and the next two lines put the figure exactly on its place. The loop swings
    // between that point and 30 above it, so any remainder of the flight would shift the whole
    // swing.
    Util::ClearMyTween(figure);
    figure->transform().SetLocalPosition(GetPlace().pos);
    figure->transform().SetLocalScale(Scale(KIGURUMI_SCALE));
    MyTween* tween = MyTween::Add(figure, FLOAT_TIME, 0.0f, MyTween::Loop::PING_PONG_LOOP);
    tween->Move(GetPlace().pos + FLOAT_HEIGHT, &MyTween::EaseSineInOut);
    tween->SetPingPongDelay(FLOAT_PAUSE);
}

Routine MatchingLobbyFriendObject::PlayerInfo::Leave() {
    HideTitle();
    // The floating loop has no end of its own and would pull against the way back.
    for (GameObject* one : {&m_kigurumi->gameObject(), m_objRootName.get()}) Util::ClearMyTween(one);
    // The empty vector is the seat's origin, where Enter begins, so he leaves by the way he came.
    MyTween::Add(&m_kigurumi->gameObject(), OUT_TIME)
        ->Move({}, &MyTween::EaseSineIn)
        ->Scale({}, &MyTween::EaseSineIn);
    MyTween::Add(m_objRootName.get(), OUT_TIME)->Scale({});
    co_await Seconds(OUT_TIME);
    m_objRootName->SetActive(false);
    // Last, because the tween above needs the figure until the wait is over.
    TakeOff();
}

}  // namespace game
