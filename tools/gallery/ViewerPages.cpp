// What mini-games show round every turn, each from its start to its end and over again, with a player in the
// costume. After the name stands whose turn it is: "viewer/cutin other" is a challenger's.
#include "game/backstage/minigame/ChallengerCutin_Common.h"
#include "game/backstage/minigame/ChallengerIntro.h"
#include "game/backstage/minigame/CommonPlayOperationMonitorY.h"
#include "game/backstage/minigame/CutinBgCommon.h"
#include "game/core/ConstantsColor.h"
#include "game/core/ConstantsType.h"
#include "game/core/Util.h"
#include "game/devtest/EtcCar/Viewers.h"
#include "game/master/ServerMiniGameMstData.h"
#include "game/minigame/framework/viewers/FingerMotionController.h"
#include "game/minigame/framework/viewers/MiniGamePlayInfoListViewer.h"
#include "game/minigame/framework/viewers/MiniGamePlayerRecordViewer.h"
#include "game/minigame/framework/viewers/MiniGameStartPlayerInfoViewer.h"
#include "game/minigame/framework/viewers/MiniGameTalkCutinViewer.h"
#include "game/minigame/framework/viewers/PerformancePlayingInfoViewer.h"
#include "game/minigame/framework/viewers/PracticePlayingInfoViewer.h"
#include "game/minigame/framework/viewers/UINextPlayUserInfoViewer2.h"
#include "game/minigame/framework/viewers/UINowPlayUserInfoViewer.h"
#include "game/minigame/framework/viewers/UIPlayStatusViewer.h"
#include "game/minigame/framework/viewers/UIPracticeViewer.h"
#include "game/minigame/framework/viewers/UIReconnectingCantPlayViewer.h"
#include "game/minigame/framework/viewers/UISpectatorStatusViewer.h"
#include "game/minigame/framework/viewers/UIStartPlayMiniGameInfoViewer2.h"
#include "game/minigame/framework/viewers/ViewerParts.h"
#include "game/net/IconDataManager.h"
#include "game/record/UserInfoData.h"
#include "game/record/UserSaveData.h"
#include "game/ui/Kigurumi.h"
#include "tools/gallery/Pages.h"
#include "tools/gallery/PanelPage.h"
#include "tools/gallery/SampleMatch.h"

using namespace game;
using namespace engine;

namespace gallery {
namespace {

// Plays the viewers of a mini-game's turns in a loop, with sample names and faces. Most pages come
// in two parts: a build function creates the viewer and sets what stays the same, and a Play
// routine runs one round from showing to hiding. Player::Repeat ties them together and runs the
// routine again and again on a helper object. The fingers, plates and list are set up once and
// left standing.
constexpr uint32_t GREEN = 0x3E8F6A;  // no colour of the viewers' own
// Used by index: the second, a long one, stands in most viewers, and the third carries colour
// marks in brackets. List takes all of them and numbers the players from 1.
constexpr std::string_view NAMES[] = {"ズズ太郎", "びびりのくまごろう大魔王", "[FF0000]赤い[-]鳥", "ワタ"};

std::shared_ptr<const Texture> Face(int32_t index) { return IconDataManager::instance().TemplateIcon(index); }

// The whole way of one viewer, for ever.
class Player : public Component {
public:
    // The loop runs on an object of its own beside the viewer, under the same parent, so whatever
    // a viewer's Hide does to its own object doesn't touch the one that carries the loop. The
    // viewer is kept as a Ref, and play gets it afresh for every round.
    template <class Viewer, class Play>
    static void Repeat(Viewer* viewer, Play play) {
        auto* player = Util::CreateObject<Player>(viewer->gameObject().Parent(), "Player");
        player->StartRoutine(player->Run([viewer = Ref<Viewer>(viewer), play] { return play(viewer); }));
    }

private:
    // Taken by value on purpose: a coroutine keeps its parameters in its frame, so the function
    // and the viewer it holds outlast the return from Repeat. A reference would point at a
    // temporary that is gone by the second step.
    Routine Run(std::function<Routine()> play) {
        for (;;) {
            co_await play();
            // Also makes sure that the endless loop gives way once per round, even if a play has
            // nothing to wait for.
            co_await Seconds(0.5f);
        }
    }
};

// For viewers whose Init takes no arguments. It runs Init before it returns, so callers may set
// orders, names and faces at once.
template <class Viewer>
Viewer* Create(GameObject* panel) {
    auto* viewer = Util::CreateObject<Viewer>(panel, "Viewer", false);
    viewer->Init();
    return viewer;
}

// The player himself, in his costume, with brave words.
class SampleCutin : public MiniGameTalkCutinViewer {
public:
    // The base goes first, because the costume hangs under m_rootCharactor. The two overrides
    // below use m_kigurumi without a check, so neither may be called before this Init has run.
    void Init() override {
        MiniGameTalkCutinViewer::Init();
        m_kigurumi = Kigurumi::CreateObject(m_rootCharactor.get());
        m_kigurumi->Init();
        m_kigurumi->SetColor(ConstantsColor::GetMatchingSkinColor(1));
        m_kigurumi->transform().SetLocalPosition({60, 40});
        m_kigurumi->SetAnimeState(Kigurumi::AnimeState::WINGS_2, false);
        Fill({.width = 640,
              .balloon = {.words = "止まれるもんなら\n止まってみな!",
                          .wordsSize = 38,
                          .at = {-130, 170},
                          .size = {400, 200},
                          .arrowAt = {120, -88},
                          .arrowAngle = 28}});
    }
    Order SetSortingOrderCharacter(Order order) override { return m_kigurumi->SetBaseSortingOrder(order); }
    // The number beside the picture is not needed here; PlayCutin passes 0.
    void SetAvatar(std::shared_ptr<const Texture> avatar, int32_t) override { m_kigurumi->SetAvatar(avatar); }

private:
    Ref<Kigurumi> m_kigurumi;
};

// One round. Name and face are set again at every start, before ShowCutin. Each step waits for the
// one before: the cut-in, then the user's details, one and a half seconds to read them, and the
// way out.
Routine PlayCutin(Ref<MiniGameStartCutinViewer> cutin, bool isOwn) {
    cutin->SetInfo(isOwn, std::string(NAMES[1]), true);
    cutin->SetAvatar(Face(1), 0);
    co_await cutin->ShowCutin();
    co_await cutin->ShowUserInfo();
    co_await Seconds(1.5f);
    co_await cutin->Hide();
}
// OWN is a template argument and not a parameter because OpenPanel takes the build function itself
// as a template argument, which leaves no place to pass a value. So each variant is a function of
// its own, and the lambda needs no capture.
template <bool OWN, class Viewer = SampleCutin>
void Cutin(GameObject* panel) {
    auto* cutin = Create<Viewer>(panel);
    cutin->SetSortingOrder(10);
    cutin->SetDepth(0);
    Player::Repeat(cutin, [](Ref<Viewer> viewer) { return PlayCutin(viewer, OWN); });
}

// The same round for the board that announces a player. It uses the name with colour marks, so
// this page also shows how the board treats them.
Routine PlayChallenger(Ref<MiniGameStartPlayerInfoViewer> board, bool isOwn) {
    board->SetInfo(isOwn, std::string(NAMES[2]), true);
    co_await board->Show();
    co_await Seconds(1.0f);
    co_await board->Hide();
}
template <bool OWN>
void Challenger(GameObject* panel) {
    Player::Repeat(Create<MiniGameStartPlayerInfoViewer>(panel),
                   [](Ref<MiniGameStartPlayerInfoViewer> viewer) { return PlayChallenger(viewer, OWN); });
}

// A scene's own cut-in: streaks seen through a slit that opens.
Routine PlaySlit(Ref<ChallengerCutin_Common> cutin) {
    cutin->intro_PlayerName = NAMES[0];
    // Add only starts the tween and returns, so the wait of the same 0.3 seconds below is what
    // lets the slit open fully before the intro begins. The field is named by text, which the
    // compiler does not check against the member.
    MyTween::Add(&cutin->gameObject(), 0.3f)->Tween(cutin.get(), "viewport_VRatio", 1.0f);
    co_await Seconds(0.3f);
    cutin->StartIntro();
    co_await Seconds(3.0f);
    cutin->HideIntro();
    // Closing takes 0.3 of the 0.5 seconds waited below, so the slit has been shut for a moment
    // when the round ends. With the pause in Run, a round lasts about 0.3 + 3.0 + 0.5 + 0.5 = 4.3
    // seconds.
    MyTween::Add(&cutin->gameObject(), 0.3f)->Tween(cutin.get(), "viewport_VRatio", 0.0f);
    co_await Seconds(0.5f);
}
// Puts together by hand the parts that the cut-in keeps in its public fields: viewport, borders,
// and separately the streaks. Both the cut-in and the streaks hang under the panel, but Repeat is
// given only the cut-in; the streaks are set up once.
void Slit(GameObject* panel) {
    auto* cutin = Util::CreateObject<ChallengerCutin_Common>(panel, "Cutin");
    cutin->viewport = Util::CreateObject<UIPanel>(&cutin->gameObject(), "Viewport");
    // The clip starts with no height, so the picture inside is hidden until PlaySlit raises
    // viewport_VRatio.
    cutin->viewport->SetSoftClip({}, {1100.0f, 0.0f});
    CommonSprite* picture =
        CommonSprite::Create(cutin->viewport->gameObject(), "MiniGameThumbnailNoneText", "game_1");
    picture->SetImageSize(1000, 760);
    // Runs over pointers to members: each pass creates a line from the same picture and stores its
    // object first in border_Top, then in border_Bottom.
    for (Ref<GameObject> ChallengerCutin_Common::* border :
         {&ChallengerCutin_Common::border_Top, &ChallengerCutin_Common::border_Bottom})
        cutin->*border =
            &CreateRenderer(&cutin->gameObject(), "Border", "MiniGameUI", "cmm_line_top")->gameObject();

    auto* sky = Util::CreateObject<CutinBgCommon>(panel, "Streaks");
    SpriteRenderer* background = CreateRenderer(&sky->gameObject(), "Bg", "MiniGameUI", "cutin_bg");
    sky->transform().SetLocalPosition({0.0f, -480.0f});
    sky->obj_Bg = &background->gameObject();
    SpriteRenderer* streak = CreateRenderer(panel, "Streak", "MiniGameUI", "common_solid");
    streak->SetSortingOrder(1);
    // Stretches the plain picture to 40 times its width and half its height, which makes a long
    // thin streak of it.
    streak->transform().SetLocalScale({40.0f, 0.5f, 1.0f});
    // Switched off before it is handed over as obj_Streamline, so this object itself doesn't stand
    // still in the middle of the page.
    streak->gameObject().SetActive(false);
    sky->obj_Streamline = &streak->gameObject();
    sky->scrollSpeed = -4000.0f;
    sky->vanishBorder = 700.0f;
    Player::Repeat(cutin, &PlaySlit);
}

// StartShowAnime returns at once; the end of the animation is awaited through waitForResultFinish,
// which is read only after the start. The name is set before both.
Routine PlayIntro(Ref<ChallengerIntro> intro, bool isOwn) {
    intro->playerName = NAMES[0];
    intro->StartShowAnime(isOwn);
    co_await intro->waitForResultFinish;
    co_await Seconds(1.0f);
    intro->Hide();
}
void Intro(GameObject* panel) {
    Player::Repeat(Util::CreateObject<ChallengerIntro>(panel, "Intro"),
                   [](Ref<ChallengerIntro> intro) { return PlayIntro(intro, false); });
}

// Shows the monitor, lets WaitLoopCnt run out, and then starts the countdown. StartCountDown does
// not wait, so the routine asks for the remaining time until it is below 1 and hides the monitor
// then.
Routine PlayMonitor(Ref<MiniGamePlayOperationMonitor> monitor) {
    co_await monitor->Show();
    co_await monitor->WaitLoopCnt(1.0f);
    monitor->StartCountDown();
    // The lambda holds its own Ref, as the condition is asked again and again while the routine
    // sleeps.
    co_await Until([monitor] { return monitor->GetCountDownTime() < 1; });
    co_await monitor->Hide();
}
void Monitor(GameObject* panel) {
    MiniGamePlayOperationMonitor* monitor = Create<CommonPlayOperationMonitorY>(panel);
    monitor->SetSortingOrder(10);
    monitor->SetDepth(0);
    Player::Repeat(monitor, &PlayMonitor);
}

// Sets out one hand per kind of operation in two columns, without Repeat, since nothing has to be
// shown or hidden in turn.
void Finger(GameObject* panel) {
    int32_t place = 0;
    for (auto type : EnumValues<ConstantsType::GameOperationType>()) {
        // Skipped before place is counted up, so it leaves no gap in the grid.
        if (type == ConstantsType::GameOperationType::PINCH_OUT) continue;
        FingerMotionController* hand = FingerMotionController::CreateObject(panel);
        // Ends the whole page, not just this hand: without one there is nothing to place for the
        // other kinds either.
        if (!hand) return;
        hand->SetOperationType(type, false);
        hand->SetBaseSortingOrder(10);
        hand->transform().SetLocalPosition(
            {place % 2 ? 200.0f : -170.0f, 400.0f - 310.0f * static_cast<float>(place / 2)});
        ++place;
    }
}

Routine PlayInfo(Ref<BasePlayingInfoViewer> viewer) {
    co_await viewer->Show();
    co_await Seconds(0.8f);
    co_await viewer->Hide();
}
// Viewer decides only what is created. From there on it is handled as the common base, so PlayInfo
// serves both kinds.
template <class Viewer>
void PlayingInfo(GameObject* panel) {
    BasePlayingInfoViewer* viewer = Create<Viewer>(panel);
    viewer->SetSortingOrder(10);
    Player::Repeat(viewer, &PlayInfo);
}

// Creates its four viewers itself and is therefore started once, not through Repeat: every further
// round would lay four more over the first. It waits for nothing; the co_return is what makes it a
// routine at all.
Routine PlayPlates(Ref<GameObject> panel) {
    auto* status = UIPlayStatusViewer::CreateObject(panel.get(), false);
    status->Init();
    auto* practice = UIPracticeViewer::CreateObject(panel.get(), false);
    practice->Init();
    auto* spectator = UISpectatorStatusViewer::CreateObject(panel.get());
    spectator->Init();
    spectator->SetSortingOrder(919);
    auto* back = Util::CreateObject<UIReconnectingCantPlayViewer>(panel.get(), "Reconnecting", false);
    back->Init();
    back->SetSortingOrder(919);
    status->Show();
    practice->Show();
    spectator->Show();
    back->Show();
    co_return;
}
void Plates(GameObject* panel) {
    // The component is added only to have something that can run the routine.
    auto* player = panel->AddComponent<Player>();
    player->StartRoutine(PlayPlates(panel));
}

// A press anywhere picks up the second player's figure, as in a room among friends.
void List(GameObject* panel) {
    // Asks for the scene's controller as this very type, so the page works only when opened
    // through OpenList.
    auto* match = BaseSceneController::GetSceneController<SampleMatch<PanelPage>>();
    match->OpenRoom(2);
    // Makes the player himself number 2, so the second name in the list is his own.
    UserSaveData::instance().ReadResponse(MyJsonObject(R"({"id": 2})"));
    std::vector<int32_t> players;
    for (std::string_view name : NAMES) {
        // The size is read before the push, which numbers the players 1, 2, 3 and 4. The same
        // number is used for user data, icon and face.
        players.push_back(static_cast<int32_t>(players.size()) + 1);
        UserInfoList::instance().AddUserInfoData(
            std::make_shared<UserInfoData>(players.back(), std::string(name), nullptr));
        auto icon = std::make_shared<IconDataManager::IconData>(players.back());
        // Each icon gets a copy of the face, so it doesn't share its texture with the template
        // icon.
        icon->SetTexture(ConstantsType::IconState::OK, Util::CopyTexture2D(Face(players.back()).get()));
        // The last one's is still on its way.
        if (players.size() < std::size(NAMES)) IconDataManager::instance().SetTexture(icon, false);
    }
    auto* list = Create<MiniGamePlayInfoListViewer>(panel);
    list->SetSortingOrder(120);
    list->SetUserIds(players);
    list->SetDepth(0);
    // These take places in the list and not user ids: place 0 is player 1, place 1 is player 2,
    // and place 2, player 3, is at play. The fourth is given no state.
    list->SetStateResult(0, ConstantsType::GameResusltType::CRAZY);
    list->SetStateResult(1, ConstantsType::GameResusltType::CHICKEN);
    list->SetStatePlaying(2);
    list->Show();
}
// Not an OpenPanel page like the others, because List needs a SampleMatch as the controller. The
// build function is set on the page that OpenScreen returns.
void OpenList(GameObject& root) { OpenScreen<SampleMatch<PanelPage>>(root, GREEN)->build = &List; }

// Two results in one round: first one with a value and a remark, then one of the type KEISOKUFUNOU
// with both numbers at 0. The viewer is hidden before the second SetParam, so the texts don't
// change in plain sight.
Routine PlayRecord(Ref<MiniGamePlayerRecordViewer> record) {
    using Record = MiniGamePlayerRecordViewer;
    record->SetParam(1234, Record::ValueType::CENTI_METER_F1, 960,
                     std::vector<std::string>{"イカれた度胸だ！\nタイヤ半分が空の上"},
                     Record::AddTextType::NOKORI);
    // Not awaited, so the fade and the Show below run side by side.
    record->ShowFade();
    co_await record->Show();
    co_await Seconds(2.0f);
    record->Hide();
    record->SetParam(0, Record::ValueType::KEISOKUFUNOU, 0, std::vector<std::string>{"いきすぎー！"},
                     Record::AddTextType::NONE);
    record->ShowFade();
    co_await record->Show();
    co_await Seconds(2.0f);
    record->Hide();
}
void Record(GameObject* panel) {
    auto* record = Create<MiniGamePlayerRecordViewer>(panel);
    record->SetSortingOrder(10);
    Player::Repeat(record, &PlayRecord);
}

// One grade after the other.
Routine PlayTollGate(Ref<EtcCarResult> result) {
    using enum ConstantsType::GameResusltType;
    for (auto grade : {CRAZY, NICE, CHICKEN, OVER}) {
        // The first three grades come with 960 and a next player. OVER gets 0 and no next player,
        // so the round also covers the end of a game.
        result->ResultRegister(grade == OVER ? 0.0f : 960.0f, 20, grade);
        result->SetNextInfo(grade != OVER, Face(1), std::string(NAMES[1]), 1);
        co_await result->Show();
        co_await Seconds(1.5f);
        result->Hide();
    }
}
void TollGateResult(GameObject* panel) {
    auto* result = EtcCarResult::CreateObject(panel, true);
    result->Init();
    Player::Repeat(result, &PlayTollGate);
}

// The round ends with both viewers on the screen, so the next one has to begin by hiding next and
// showing now again. MoveLeft comes before next appears and clears the place for it.
Routine PlayNext(Ref<UINowPlayUserInfoViewer> now, Ref<UINextPlayUserInfoViewer2> next) {
    now->Show(true);
    next->Hide();
    co_await Seconds(1.5f);
    now->MoveLeft();
    next->Show(true, true);
    co_await Seconds(2.0f);
}
void NextPlayer(GameObject* panel) {
    auto* now = Create<UINowPlayUserInfoViewer>(panel);
    auto* next = Create<UINextPlayUserInfoViewer2>(panel);
    // SetSortingOrder returns the order that follows, so the next player's viewer is sorted after
    // everything in the current one's.
    next->SetSortingOrder(now->SetSortingOrder(10));
    now->SetUserInfo(Face(1), std::string(NAMES[1]), 1);
    // The loading icon instead of a face shows the viewer as it looks while a picture is still on
    // its way.
    next->SetUserInfo(IconDataManager::instance().LoadingIcon(), std::string(NAMES[2]), 2);
    // Repeat carries one viewer, so the second travels in the capture. The lambda is no coroutine
    // itself; it passes next on as an argument, and PlayNext keeps it in its own frame.
    Player::Repeat(now, [next = Ref<UINextPlayUserInfoViewer2>(next)](Ref<UINowPlayUserInfoViewer> viewer) {
        return PlayNext(viewer, next);
    });
}

// The two pages differ in three arguments: the second is 1 instead of 0, the one after the name 2
// instead of 0, and the last is the flag itself.
Routine PlayBetween(Ref<UIStartPlayMiniGameInfoViewer2> info, bool isLast) {
    info->SetInfo(1, isLast ? 1 : 0, ConstantsType::GameMode::ONLINE, Face(1), std::string(NAMES[1]),
                  isLast ? 2 : 0, 3, 1, isLast);
    co_await info->Show();
    co_await Seconds(2.5f);
    info->Hide();
}
template <bool LAST>
void Between(GameObject* panel) {
    // A table of a single game, read before the viewer is made, so that the game is already known
    // when the viewer is set up.
    const MyJsonObject games(R"([{"id":1,"title":"がけっぷちレース","view_no":1,"open":1}])");
    ServerMiniGameMstData::instance().ReadResponse(&games);
    // Not made with Create, because this Init takes two arguments.
    auto* info = Util::CreateObject<UIStartPlayMiniGameInfoViewer2>(panel, "Viewer", false);
    info->Init(false, 1);
    info->SetSortingOrder(10);
    Player::Repeat(info,
                   [](Ref<UIStartPlayMiniGameInfoViewer2> viewer) { return PlayBetween(viewer, LAST); });
}

// Pages that share a build function differ in its template arguments, such as Cutin<true> and
// Cutin<false>. The toll gate cut-in uses the same Cutin with another viewer in place of
// SampleCutin.
constexpr SceneEntry PAGES[] = {
    {"viewer/cutin", OpenPanel<&Cutin<true>, GREEN>},
    {"viewer/cutin other", OpenPanel<&Cutin<false>, GREEN>},
    {"viewer/toll gate cutin", OpenPanel<&Cutin<true, EtcCarStartCutinViewer>, GREEN>},
    {"viewer/toll gate result", OpenPanel<&TollGateResult, GREEN>},
    {"viewer/challenger", OpenPanel<&Challenger<true>, GREEN>},
    {"viewer/challenger other", OpenPanel<&Challenger<false>, GREEN>},
    {"viewer/slit", OpenPanel<&Slit, GREEN>},
    {"viewer/intro", OpenPanel<&Intro, GREEN>},
    {"viewer/monitor", OpenPanel<&Monitor, GREEN>},
    {"viewer/finger", OpenPanel<&Finger, GREEN>},
    {"viewer/production", OpenPanel<&PlayingInfo<PerformancePlayingInfoViewer>, GREEN>},
    {"viewer/practice", OpenPanel<&PlayingInfo<PracticePlayingInfoViewer>, GREEN>},
    {"viewer/plates", OpenPanel<&Plates, GREEN>},
    {"viewer/list", OpenList},
    {"viewer/record", OpenPanel<&Record, GREEN>},
    {"viewer/next player", OpenPanel<&NextPlayer, GREEN>},
    {"viewer/between games", OpenPanel<&Between<false>, GREEN>},
    {"viewer/last game", OpenPanel<&Between<true>, GREEN>},
};

}  // namespace

std::span<const SceneEntry> ViewerPages() { return PAGES; }

}  // namespace gallery
