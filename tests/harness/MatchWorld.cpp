/*
 * Drives whole matches from outside: it sets up phones with folders, seeds and mini-game tables of
 * their own, walks them through the matching scene, and reads back state, standings and dialogs.
 * Scenes and singletons belong to the current phone, so questions go through Ask() or Do(), which
 * make a phone current first. The usual order is EnterLobby(), then Start() or RequestStart(),
 * then PassUntil() with a condition, because the world's time moves only when it is passed.
 */
#include "tests/harness/MatchWorld.h"

#include <algorithm>
#include <filesystem>

#include "engine/AssetStore.h"
#include "engine/base/Digest.h"
#include "engine/base/Text.h"
#include "engine/net/Realtime.h"
#include "game/App.h"
#include "game/core/ConstantsSceneName.h"
#include "game/core/MyJsonObject.h"
#include "game/match/result/MatchingResultViewer.h"
#include "game/ui/CommonDialog2.h"
#include "services/game/master/MasterTables.h"
#include "tests/harness/TestGame.h"

using namespace engine;
using namespace game;

namespace {

constexpr std::string_view DIALOGS[] = {"Dialog ConnectError", "Dialog RealtimeError", "MessageDialog"};

// Null when the panel, the object or the component is missing, and also when the dialog exists but
// isn't shown. Callers must already be on the phone in question.
CommonDialog2* ShownDialog(std::string_view name) {
    GameObject* panel = Scenes::FindObject("UI Root/PanelSystem");
    GameObject* object = panel ? panel->FindBelow(name) : nullptr;
    CommonDialog2* dialog = object ? object->GetComponent<CommonDialog2>() : nullptr;
    return dialog && dialog->showFlg ? dialog : nullptr;
}

}  // namespace

PhoneOptions MatchWorld::PhoneOptionsFor(const Options& options, int phone, const std::string& folder) {
    PhoneOptions one;
    one.dataFolder = folder + "/" + std::to_string(phone);
    // Seed 3 gives phone 2 the seed 302, so phones differ from each other and from those of
    // neighbouring seeds, as long as there are fewer than a hundred.
    one.seed = options.seed * 100 + static_cast<uint64_t>(phone);
    one.settings = options.settings;
    // Set after the given settings are copied, so turnSeconds wins over a "test.turn" among them.
    one.settings["test.turn"] = ToText(options.turnSeconds);
    one.scenes.push_back(TestGame::Scenes());
    // Opened once and shared by all phones of the process.
    static const auto resources = std::make_shared<AssetStore>(AssetStore::PackFolder());
    one.resources = resources;
    return MakeOptions(std::move(one));
}

// `served` is built from `options` and `folder`, so these must stay declared before it. It brings
// phone 0 with it, which is why the loop adds from 1.
MatchWorld::MatchWorld(Options given) : options(given), served(PhoneOptionsFor(options, 0, folder)) {
    for (int phone = 1; phone < options.phones; ++phone)
        served.AddPhone(PhoneOptionsFor(options, phone, folder));
    for (int phone = 0; phone < options.phones; ++phone) LogIn(phone);
}

void MatchWorld::LogIn(int phone) {
    served.LogIn(phone);
    KnowGames(phone);
}

void MatchWorld::KnowGames(int phone) {
    world().Do([&] { KnowGames(options.games); }, phone);
}

// Rows come in the order of the server's table, not of `scenes`, and a scene that the table
// doesn't have is left out silently.
void MatchWorld::KnowGames(const std::vector<std::string>& scenes) {
    std::vector<std::string> rows;
    for (const services::MiniGameRow& game : services::MiniGameRows())
        if (std::ranges::count(scenes, game.sceneName) > 0)
            rows.push_back(TestGame::MasterRow(game.id, game.sceneName, game.title));
    MyJsonObject table(scenes.empty() ? TestGame::MasterTable() : "[" + Join(rows, ",") + "]");
    ServerMiniGameMstData::instance().ReadResponse(&table);
}

void MatchWorld::Open(int phone) {
    world().Do([] { Scenes::Load(ConstantsSceneName::MATCHINGONLINE); }, phone);
}

// A started phone has lost its login and its table of games, so both come back before the matching
// scene opens.
void MatchWorld::Restart(int phone) {
    served.Restart(phone);
    LogIn(phone);
    Open(phone);
}

bool MatchWorld::EnterLobby() {
    for (int phone = 0; phone < options.phones; ++phone) {
        Open(phone);
        if (!PassUntil([&] { return StateOf(phone) == State::WAIT_MATCHING; }, 20.0f)) return false;
    }
    world().Pass(0.5f);
    return true;
}

// The master has to be in the matching scene, since its viewer is used without a check. True means
// only that the start was asked for.
bool MatchWorld::RequestStart() {
    int master = Master();
    if (master < 0) return false;
    world().Do(
        [] {
            Scenes::FindObject("UI Root/PanelDefault/MatchingViewer")
                ->GetComponent<MatchingViewer>()
                ->StartGame(false);
        },
        master);
    return true;
}

bool MatchWorld::Start() {
    int master = Master();
    // Without a master RequestStart() fails first, so StateOf() is never asked about phone -1.
    return RequestStart() && PassUntil([&] { return StateOf(master) == State::SET_GAME; }, 30.0f);
}

void MatchWorld::PlayByHand() {
    m_fingers.resize(static_cast<size_t>(options.phones));
    // The former onStep is kept and called first; it moves the room server, which would stand
    // still without it. Calling PlayByHand() twice would stack two sets of touches.
    world().onStep = [this, onStep = world().onStep, step = 0]() mutable {
        onStep();
        ++step;
        for (int phone = 0; phone < options.phones; ++phone) {
            if (!world().IsAwake(phone)) continue;
            m_fingers[static_cast<size_t>(phone)].Move(world().phone(phone), [&]() -> std::optional<Vec2> {
                const BaseGameSceneController* controller = BaseSceneController::GetGameSceneController();
                if (!controller) return std::nullopt;
                const MiniGame* game = FindMiniGame(controller->gameObject().scene()->Name());
                if (game && game->finger) return game->finger();
                // For games without a finger of their own: down for 5 steps, up for the other 95.
                const bool isTap = step % 100 < 5;  // whoever's turn it is
                return isTap ? std::optional(Vec2{375.0f, 667.0f}) : std::nullopt;
            });
        }
    };
}

MatchWorld::Controller* MatchWorld::Scene() { return BaseSceneController::GetSceneController<Controller>(); }

// TO_MENU also stands for a phone that is off or in another scene.
MatchWorld::State MatchWorld::StateOf(int phone) {
    return Ask<State>(phone, State::TO_MENU, [] {
        Controller* scene = Scene();
        return scene ? scene->GetState() : State::TO_MENU;
    });
}

// When several phones believe they are master, the last one wins: of 0 and 2 it is 2.
int MatchWorld::Master() {
    int master = -1;
    for (int phone = 0; phone < options.phones; ++phone)
        if (Ask<bool>(phone, false, [] { return Realtime::instance().IsMaster(); })) master = phone;
    return master;
}

std::string MatchWorld::Standing() {
    std::string standing;
    if (GameObject* object = Scenes::FindObject("UI Root/PanelDefault/MatchingResultViewer"))
        for (const auto& total : object->GetComponent<MatchingResultViewer>()->GetTotalScores())
            standing += ToText(total.userId) + ":" + ToText(total.score) + " ";
    return standing;
}

std::string MatchWorld::Standing(int phone) {
    return Ask<std::string>(phone, {}, [] { return Standing(); });
}

// If several are up, the one latest in DIALOGS gives the text.
std::string MatchWorld::Dialog(int phone) {
    return Ask<std::string>(phone, {}, [] {
        std::string text;
        for (std::string_view name : DIALOGS)
            if (CommonDialog2* dialog = ShownDialog(name)) text = dialog->GetMessage();
        return text;
    });
}

// A phone that is off is over too. Results count only once the loading screen is gone, and a lost
// connection only when its dialog offers the confirm button; until then the game may still go on.
bool MatchWorld::IsOver(int phone) {
    return Ask<bool>(phone, true, [] {
        Controller* scene = Scene();
        if (!scene) return true;
        GameObject* loading = Scenes::FindObject("UI Root/PanelSystem/Loading");
        CommonDialog2* lost = ShownDialog("Dialog RealtimeError");
        return (scene->GetState() == State::VIEW_RESULT && !loading->IsActive()) ||
               ShownDialog("Dialog ConnectError") ||
               (lost && lost->GetButton("confirm")->gameObject().IsActive());
    });
}

// The condition is asked before any time passes, so one that already holds costs none. The seconds
// are the world's.
bool MatchWorld::PassUntil(const std::function<bool()>& condition, float seconds) {
    for (float passed = 0.0f; passed <= seconds; passed += 0.1f) {
        if (condition()) return true;
        world().Pass(0.1f);
    }
    return false;
}
