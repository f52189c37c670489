/*
 * Plays one mini-game on several phones in a room, without the rest of a match. GameStage works
 * from outside: it logs the phones in, brings them into the room, steps the world, taps, and takes
 * a phone away or brings it back as the script says. On each phone StageHost does the inner part:
 * it opens the game, agrees with the other hosts by messages on the start and its data, and keeps
 * the records. The two meet inside world.Do, where GameStage reads the host's flags. PlayToEnd has
 * to run before Results and Leftovers have anything to tell.
 */
#include "tests/harness/GameStage.h"

#include <algorithm>
#include <filesystem>

#include "engine/base/Digest.h"
#include "engine/kernel/Log.h"
#include "engine/kernel/Time.h"
#include "engine/net/Realtime.h"
#include "game/core/ConstantsType.h"
#include "game/master/ServerMiniGameMstData.h"
#include "game/minigame/framework/CommonMinigTempleteY.h"
#include "game/minigame/framework/GameHost.h"
#include "game/minigame/framework/MiniGameBaseTemplete.h"
#include "game/minigame/framework/MiniGameTurns.h"
#include "game/net/RPCManager.h"
#include "game/record/UserSaveData.h"
#include "game/scene/SceneObjects.h"
#include "game/sound/SoundManager.h"
#include "tests/harness/MatchWorld.h"

using namespace engine;
using namespace game;

using Point = GameStage::Point;

// What a match does for one mini-game.
class StageHost : public BaseSceneController {
public:
    // Ids below -1 are the computers that the GameStage constructor adds after the phones. The
    // user data is shared by the game controllers and may stem from an earlier game, so it is
    // cleared first. Once m_userIds is set, OnFrame begins to work.
    void Begin(std::string scene, std::vector<int32_t> userIds, bool returns,
               ConstantsType::GameResusltType forced) {
        m_scene = std::move(scene);
        m_userIds = std::move(userIds);
        BaseGameSceneController::ClearUserInfoData();
        for (int32_t userId : m_userIds) {
            auto user = std::make_shared<UserInfoData>(userId, "プレイヤー" + ToText(userId), nullptr);
            // Who comes back has missed since when the others are away.
            if (userId < -1)
                user->SetDisconnect(returns ? DisconnectState::THIS_TIME : DisconnectState::BEFORE_TIME);
            BaseGameSceneController::AddUserInfoData(std::move(user));
        }
        m_roots = RootNames();
        StartRoutine(Play(returns, forced));
    }

    // Compares the names of the root objects with those Begin noted before the game opened, so it
    // says something once the game is closed. Empty if nothing is left.
    std::string Leftovers() const {
        std::string left;
        for (const std::string& name : RootNames())
            if (std::ranges::count(m_roots, name) == 0) left += "object " + name + "\n";
        if (Time::Scale() != 1.0f) left += "pace " + ToText(Time::Scale()) + "\n";
        if (SoundManager::instance().isBgmPlaying()) left += "music\n";
        return left;
    }

    bool m_isOver = false;
    bool m_isWaiting = false;  // to be let in
    std::vector<UserGameData> m_records;
    std::vector<GameStage::Moment> m_moments;  // so far
    GameStage::Moment m_returnsAt;

private:
    using DisconnectState = UserInfoData::DisconnectState;
    static constexpr int32_t CHANNEL = RealtimeGameManager::RPC_DATA_KEY_MATCHING;
    // STATE carries a Stage as a number, SHARE the data a game begins with, and RECORD what a
    // returning phone needs, as two parts joined by an underscore.
    enum Key { STATE = 1, SHARE = 2, RECORD = 3 };
    enum Stage { READY = 1, WAITING = 2, PLAYING = 3 };

    // A phone that returns takes the first branch: it announces that it waits, gets the record
    // from the master, says that it plays again and resumes from the two parts. The others agree
    // on a common start further down.
    Routine Play(bool returns, ConstantsType::GameResusltType forced) {
        auto row = ServerMiniGameMstData::instance().GetDataFromSceneName(m_scene, true);
        co_await m_host.Open(m_scene, row ? row->m_id : 1);
        m_host.game->OnSetUser(m_userIds);
        m_host.game->m_debResultControllType = forced;
        m_host.game->m_onFinishGame = Bind(this, [this] { Finish(); });
        m_host.game->m_onSendReconnectiongData = Bind(this, [this] { ReachPoint(); });
        co_await Seconds(0.2f);
        if (returns) {
            Send(STATE, ToText(static_cast<int32_t>(WAITING)));
            m_isWaiting = true;
            co_await Until([this] { return !m_record.empty(); });
            m_isWaiting = false;
            Send(STATE, ToText(static_cast<int32_t>(PLAYING)));
            m_host.game->OnSetReConnectDataCommon(m_record[0]);
            m_host.game->OnSetReConnectData(m_record[1]);
            co_await Until([this] { return m_host.game->m_flgReadyRecoonect; });
            m_host.game->OnStartReConnect();
            co_return;
        }
        Send(STATE, ToText(static_cast<int32_t>(READY)));
        double since = Time::Real();
        // Computers and players who dropped out don't count in AllReady. One who is there but
        // silent holds up the others for 20 seconds at most.
        co_await Until([=, this] { return AllReady() || Time::Real() - since > 20.0; });
        bool hasSent = false;
        while (!m_host.game->m_initShareDataList) {
            // Asked anew in each frame, so if the master leaves before its data has come, the next
            // one sends its own. hasSent keeps a phone from sending twice.
            if (Realtime::instance().IsMaster() && !std::exchange(hasSent, true)) {
                m_host.game->CreateInitShareData();
                std::string text = m_host.game->GetInitShareSendData();
                // The master drops what it created and takes the data from its own message like
                // the others, so the phones begin from the same text.
                m_host.game->ClearInitShareData();
                Send(SHARE, text);
            }
            co_await NextFrame();
        }
        co_await Until([this] { return m_host.game->OnStartGame(); });
    }

    static std::vector<std::string> RootNames() {
        std::vector<std::string> names;
        for (Scene* scene : Scenes::All())  // what outlives scenes is nobody's
            for (GameObject* root : scene->Roots()) names.push_back(root->Name());
        return names;
    }

    void Finish() {
        for (int32_t userId : m_userIds) m_records.push_back(*m_host.game->GetUserGameData(userId));
        StartRoutine(End());
    }
    Routine End() {
        co_await m_host.Close();
        // Set last, so whoever sees it finds the game closed and the records, which Finish copied
        // before, complete.
        m_isOver = true;
    }

    void ReachPoint() {
        auto* turns = dynamic_cast<MiniGameTurns*>(m_host.game.get());
        // A moment holds the place in m_userIds, not the id. The list is the same on the phones,
        // so a script can speak of player 1 without knowing any id.
        auto place = std::ranges::find(m_userIds, turns->activePlayerInfo()->m_userId);
        m_moments.push_back({static_cast<int>(place - m_userIds.begin()), turns->m_reconnectingPoint});
        // The record goes out at the moment the script names, and if somebody waits by then. When
        // the phone comes back too late for it, the next equal moment has to serve.
        bool somebodyWaits = std::ranges::any_of(
            m_userIds, [](int32_t id) { return StateOf(id) == DisconnectState::RE_MATCH_WAIT; });
        if (Realtime::instance().IsMaster() && somebodyWaits && m_moments.back() == m_returnsAt)
            Send(RECORD, m_host.game->OnGetReConnectDataCommon() + "_" + m_host.game->OnGetReConnectData());
    }

    static DisconnectState StateOf(int32_t userId) {
        return BaseGameSceneController::GetUserInfoData(userId)->m_disconnectState;
    }
    bool IsHere(int32_t userId) const {
        return std::ranges::any_of(Realtime::instance().Players(), [&](const RealtimePlayerPtr& player) {
            return RealtimeConnectManager::GetPlayerUserId(player) == userId;
        });
    }
    bool AllReady() const {
        return std::ranges::all_of(m_userIds, [&](int32_t userId) {
            return StateOf(userId) != DisconnectState::NONE || m_stages.Get(userId) == READY;
        });
    }
    void Send(Key key, const std::string& text) {
        RPCManager::instance().pgm->SendRPCData(
            CHANNEL, std::make_shared<RealtimeGameManager::RPCData>(key, text), RealtimeTarget::ALL);
    }

    void OnFrame() override {
        if (m_userIds.empty()) return;
        for (const RPCDataPtr& data : RPCManager::instance().pgm->GetRPCDataList(CHANNEL, true)) {
            int32_t sender = data->isOwn ? UserSaveData::instance().m_id() : data->senderUserId;
            if (data->key == STATE) {
                int32_t stage = ParseInt(data->val).value_or(0);
                m_stages.Set(sender, stage);
                if (stage == WAITING) SetState(sender, DisconnectState::RE_MATCH_WAIT);
                if (stage == PLAYING) SetState(sender, DisconnectState::NONE);
            } else if (data->key == SHARE && m_host.game) {
                // A share that comes before the game is open is dropped. READY is sent after Open,
                // so the master normally waits until the others can take it.
                m_host.game->SetInitShareSendData(data->val);
            } else if (data->key == RECORD && !data->isOwn) {
                m_record = Split(data->val, "_");
            }
        }
        // Computers are never in the room, so just ids above 0 are looked up. A player in
        // RE_MATCH_WAIT keeps that state until he says PLAYING.
        for (int32_t userId : m_userIds)
            if (userId > 0 && StateOf(userId) == DisconnectState::NONE && !IsHere(userId))
                SetState(userId, DisconnectState::THIS_TIME);
    }
    static void SetState(int32_t userId, DisconnectState state) {
        BaseGameSceneController::SetDissconectUserInfoData(userId, state);
    }

    std::vector<std::string> m_roots;  // before the game
    std::string m_scene;
    std::vector<int32_t> m_userIds;
    GameHost m_host{*this};
    OrderedMap<int32_t, int32_t> m_stages;
    std::vector<std::string> m_record;
};

namespace {

constexpr std::string_view STAGE = "GameStage";
constexpr SceneEntry SCENES[] = {{STAGE, [](GameObject& root) { MakeScene<StageHost>(root); }}};

PhoneOptions OptionsFor(const MiniGame& game, const GameStage::Options& stage, int phone,
                        const std::string& folder) {
    PhoneOptions options = MatchWorld::PhoneOptionsFor({.seed = stage.seed}, phone, folder);
    options.screen = stage.screen;
    options.scenes.push_back(SCENES);
    // Points at the game's own entry instead of copying it, so the MiniGame has to outlive the
    // phones.
    options.scenes.push_back({&game.scene, 1});
    options.components.push_back(game.components);
    return options;
}

}  // namespace

// The first phone is built by the base class, so its options are made here, and it alone gets the
// journal. m_userIds lists the phones in order and the computers after them: two phones and one
// computer have places 0, 1 and 2, the last with id -2.
GameStage::GameStage(const MiniGame& game, int phones, Options options)
    : ServedWorld([&] {
          PhoneOptions first = OptionsFor(game, options, 0, *this);
          first.journal = options.journal;
          return first;
      }()),
      m_game(game),
      m_phones(phones),
      m_options(options) {
    for (int phone = 1; phone < phones; ++phone) AddPhone(OptionsFor(game, options, phone, *this));
    for (int phone = 0; phone < phones; ++phone) {
        LogIn(phone);
        world.Do([&] { m_userIds.push_back(UserSaveData::instance().m_id()); }, phone);
    }
    for (int i = 0; i < options.computers; ++i) m_userIds.push_back(-2 - i);
}

// Into the room, and onto its stage.
void GameStage::Enter(int phone, bool returns) {
    world.Do(
        [&] {
            // A restarted phone has lost its listeners. It comes through here again and gets new
            // ones.
            LogListeners() += Bind([this, phone](const LogMessage& message) {
                if (message.type == LogType::ERROR || message.type == LogType::EXCEPTION ||
                    message.text.starts_with(MessageTable::DROPPED))
                    errors.push_back(std::to_string(phone) + ": " + message.text + "\n" + message.stack);
                missedTurns += message.text == MiniGameTurns::TURN_MISSED;
            });
            RealtimeConnectManager& pcm = *RPCManager::instance().pcm;
            pcm.StartRoutine(pcm.ConnectLobby("Stage", {}));
        },
        phone);
    auto isIn = [&](RealtimeConnectManager::State state) {
        return world.StepUntil([&] { return RPCManager::instance().pcm->state == state; }, 10.0f, phone);
    };
    isIn(RealtimeConnectManager::State::IN_LOBBY);
    world.Do(
        [&] {
            RealtimeConnectManager& pcm = *RPCManager::instance().pcm;
            Realtime::instance().SetLocalProperties(
                RealtimeConnectManager::CreatePlayerCustomProperties(ConstantsType::GameMode::ONLINE));
            // Phone 0 makes the room, so it has to enter first. When it comes back the room
            // already exists, and it joins like the others.
            pcm.StartRoutine(phone == 0 && !returns ? pcm.CreateRoom("stage", {}, {})
                                                    : pcm.JoinRoom("stage", {}));
            Scenes::Load(STAGE);
        },
        phone);
    isIn(RealtimeConnectManager::State::IN_ROOM);
}

StageHost* GameStage::Host() { return BaseSceneController::GetSceneController<StageHost>(); }

// Asks the phones themselves, as another one takes over when the master is killed. 0 if none
// claims to be it.
int GameStage::Master() {
    int master = 0;
    for (int phone = 0; phone < m_phones; ++phone)
        if (world.IsOn(phone))
            world.Do(
                [&] {
                    if (Realtime::instance().IsMaster()) master = phone;
                },
                phone);
    return master;
}

bool GameStage::HasCome(Moment moment) {
    bool hasCome = false;
    int master = Master();
    world.Do([&] { hasCome = std::ranges::count(Host()->m_moments, moment) > 0; }, master);
    return hasCome;
}

bool GameStage::IsOver(int phone) {
    // A phone that is off counts as over, or a lost one would keep PlayOn going until the time is
    // up. Host() may still be null while the stage loads.
    bool isOver = !world.IsOn(phone);
    if (!isOver) world.Do([&] { isOver = Host() && Host()->m_isOver; }, phone);
    return isOver;
}

bool GameStage::IsWaiting(int phone) {
    bool isWaiting = false;
    world.Do([&] { isWaiting = Host() && Host()->m_isWaiting; }, phone);
    return isWaiting;
}

testing::AssertionResult GameStage::PlayToEnd(const Script& script) {
    auto begin = [&](int phone, bool returns) {
        world.Do(
            [&] {
                Host()->m_returnsAt = script.returnsAt;
                Host()->Begin(std::string(m_game.scene.name), m_userIds, returns, m_options.forced);
            },
            phone);
    };
    // The phones have to be in the room before one of them begins, since OnFrame takes a player
    // who isn't there for disconnected. The weather comes last, so it doesn't disturb this first
    // way in.
    for (int phone = 0; phone < m_phones; ++phone) Enter(phone, false);
    world.Pass(0.2f);
    for (int phone = 0; phone < m_phones; ++phone) begin(phone, false);
    roomNet.SetWeather(m_options.weather);

    auto finger = script.finger;
    // The script's finger goes before the game's own, which plays if tapEvery is above 0. With
    // either of them PlayOn gets 0 and doesn't tap besides.
    if (!finger && script.tapEvery > 0.0f && m_game.finger) finger = [this](int) { return m_game.finger(); };
    const auto onStep = world.onStep;
    std::vector<PlayingFinger> fingers(static_cast<size_t>(m_phones));
    if (finger)
        world.onStep = [&] {
            onStep();
            for (int phone = 0; phone < m_phones; ++phone)
                if (world.IsOn(phone))
                    fingers[static_cast<size_t>(phone)].Move(world.phone(phone),
                                                             [&] { return finger(phone); });
        };
    const bool isOver = PlayOn(script, finger ? 0.0f : script.tapEvery, begin);
    // The handler refers to finger and fingers, which end with this call, so it must not stay in
    // the world.
    world.onStep = onStep;
    if (isOver) return testing::AssertionSuccess();
    testing::AssertionResult hangs = testing::AssertionFailure();
    for (int phone = 0; phone < m_phones; ++phone) hangs << "\nphone " << phone << ": " << Place(phone);
    return hangs;
}

std::string GameStage::Place(int phone) {
    if (IsOver(phone)) return world.IsOn(phone) ? "over" : "lost";
    std::string place = "no game";
    world.Do(
        [&] {
            auto* game = dynamic_cast<MiniGameTurns*>(BaseSceneController::GetGameSceneController());
            if (!game) return;
            const auto turn = std::ranges::find(m_userIds, game->activePlayerInfo()->m_userId);
            place = "turn " + ToText(turn - m_userIds.begin()) + ", " +
                    (game->IsPractice() ? "practice, last point " : "last point ") +
                    std::string(EnumName(game->m_reconnectingPoint));
            if (auto* progress = dynamic_cast<CommonMinigTempleteY*>(game))
                place += ", state " + std::string(EnumName(progress->m_state()));
            if (auto* distance = dynamic_cast<MiniGameBaseTemplete*>(game))
                place += ", state " + std::string(EnumName(distance->m_state()));
        },
        phone);
    return place;
}

bool GameStage::PlayOn(const Script& script, float tapEvery, const std::function<void(int, bool)>& begin) {
    // Goes to -1 once the phone has been killed, so that happens once. A script that starts with
    // -1 loses nobody.
    int toLose = script.lost;
    float untilTap = tapEvery;
    for (float passed = 0.0f; passed < script.longest; passed += 0.1f) {
        world.Pass(0.1f);
        if (toLose >= 0 && HasCome(script.lostAt)) {
            Kill(toLose);
            // Without a point to return at, the phone stays away. Otherwise it goes the whole way
            // in again, with returns set so that Play waits for the record.
            if (script.returnsAt.point != Point::NONE) {
                Restart(toLose);
                LogIn(toLose);
                Enter(toLose, true);
                begin(toLose, true);
            }
            toLose = -1;
        }
        // With tapEvery at 0.5 about every fifth round taps the middle of a 750 by 1334 screen.
        if (tapEvery > 0.0f && (untilTap -= 0.1f) <= 0.0f) {
            untilTap = tapEvery;
            for (int phone = 0; phone < m_phones; ++phone)
                if (world.IsOn(phone)) world.Tap(Vec2{375.0f, 667.0f}, phone);
        }
        if (m_options.journal) world.Do([&] { hashes.push_back(Phone::Current().StateHashNow()); });
        bool isOver = true;
        // A returning phone that still waits counts as done: if the game ends before its moment
        // comes, no record will reach it.
        for (int phone = 0; phone < m_phones; ++phone) isOver &= IsOver(phone) || IsWaiting(phone);
        if (isOver) {
            world.Pass(1.0f);
            return true;
        }
    }
    return false;
}

std::string GameStage::Leftovers(int phone) {
    std::string left;
    if (world.IsOn(phone)) world.Do([&] { left = Host()->Leftovers(); }, phone);
    return left;
}

std::vector<UserGameData> GameStage::Records(int phone) {
    std::vector<UserGameData> records;
    if (world.IsOn(phone)) world.Do([&] { records = Host()->m_records; }, phone);
    return records;
}

std::string GameStage::Results(int phone) {
    std::string lines;
    for (UserGameData record : Records(phone)) {
        // Phones may differ about whether a player was slow, so TIME_OVER is written as OVER and
        // their lines can be compared. The loop works on copies, so Records still tells the
        // difference.
        if (record.resusltType == ConstantsType::GameResusltType::TIME_OVER)
            record.resusltType = ConstantsType::GameResusltType::OVER;
        lines += record.GetSendVal() + "\n";
    }
    return lines;
}
