// The daily check as a player finds it who has played for some weeks: "check/calendar", "check/play" (the
// day's games), "check/today" (the card of a finished day; "check/today/300": with so many points a game),
// its dialogs, and what no screen opens: the certificate ("check/certificate/700": for so many points), the
// capsule machine, the menu's balloons.
#include "engine/base/Text.h"
#include "engine/net/HttpDirect.h"
#include "game/backstage/check/CheckChickenCertificate.h"
#include "game/backstage/check/CheckChickenGachaViewer.h"
#include "game/backstage/check/CheckChickenShareDialog.h"
#include "game/backstage/menu/MenuChickenButton.h"
#include "game/check/CheckChickenController.h"
#include "game/check/CheckChickenDialogs.h"
#include "game/core/Chance.h"
#include "game/core/Constants.h"
#include "game/core/ConstantsSceneName.h"
#include "game/master/ServerData.h"
#include "game/net/ConnectWebRequestObject.h"
#include "game/scene/SceneObjects.h"
#include "services/game/GameServer.h"
#include "tools/gallery/Pages.h"
#include "tools/gallery/PanelPage.h"

using namespace game;

namespace gallery {
namespace {

// Builds a player's history of finished checks and then opens a page on top of it. Prepare first
// sends all requests to a game server inside this program, waits for RESTORE and then BOOT, and
// only then adds the days through AddDay, so that the pages find both the server's data and the
// history. "calendar", "today" and "play" load the real scene, while the other names are built by
// ShowDialog on this stage's own panel.
constexpr int32_t DAYS = 70;
// The bound for a day's random score; points given in the page's name are not held to it.
constexpr int32_t MOST_POINTS = 1201;

class CheckStage : public BaseSceneController {
protected:
    void OnAwake() override { StartRoutine(Prepare()); }

private:
    using ConnectType = ConnectWebRequestObject::ConnectType;

    Routine Prepare() {
        const std::vector<std::string> words = Split(Phone::Current().Setting("subject", "calendar"), "/");
        // The handler keeps a share of the server, so the server lives on after Prepare has ended
        // and still answers the scene that is loaded below.
        auto server = std::make_shared<services::GameServer>(services::GameServerOptions{});
        Http::instance().SetTransport(std::make_shared<HttpDirect>(
            [server](const HttpRequest& request) { return server->Answer(request); }));
        m_connect = ConnectWebRequestObject::CreateObject(&gameObject());
        co_await m_connect->Send(ConnectType::RESTORE);
        co_await m_connect->Send(ConnectType::BOOT);
        // Only "today" fills the present day; elsewhere it stays open. Every sixth day is left out
        // (5, 11 and so on up to 65 days ago), which gives the calendar gaps: 58 of the 69 past
        // days are filled. A second word that is no number counts as none, and the scores are then
        // left to chance.
        for (int32_t ago = words[0] == "today" ? 0 : 1; ago < DAYS; ++ago)
            if (ago % 6 != 5) AddDay(ago, words.size() > 1 ? ParseInt(words[1]) : std::nullopt);
        // "today" and "play" open the scene in the same way; what sets them apart is whether today
        // was added above. The type has to be set before the scene is loaded.
        if (words[0] == "calendar" || words[0] == "today" || words[0] == "play") {
            *CheckChickenController::initType = words[0] == "calendar"
                                                    ? CheckChickenController::InitType::CALENDER
                                                    : CheckChickenController::InitType::TODAY;
            LoadScene(std::string(ConstantsSceneName::CHECKCHICKEN));
        } else {
            // Missing or unreadable points become 0 here, not a random score.
            ShowDialog(words[0], words.size() > 1 ? ParseInt(words[1]).value_or(0) : 0);
        }
    }

    // Adds one finished day. All its games get the same score, either the given points or one
    // number drawn for the day.
    static void AddDay(int32_t ago, std::optional<int32_t> points) {
        auto day = std::make_shared<ServerUserCheckZodadoData::Data>();
        day->m_dateTime = ServerData::Today().AddDays(-ago);
        const int32_t mood = Chance().Int(0, MOST_POINTS);
        for (int32_t id : Constants::CHECK_CHICKEN_FIRST_TIME_MINIGAME_ID_LIST) {
            ServerUserCheckZodadoData::GameData game(id);
            game.m_score = points.value_or(mood);
            // Worked out from the score, so the score has to be set first.
            game.m_flgCool = IsCoolScore(game.m_score);
            day->AddMiniGameData(game);
        }
        // Comes after the loop, when all games are in the day, and before the day is handed over.
        day->SetZodadoPoint();
        ServerUserCheckZodadoData::instance().SetData(day);
    }

    // Builds what the name asks for; an unknown name gets the dialog that confirms the start of a
    // game.
    void ShowDialog(std::string_view name, int32_t points) {
        GameObject* panel = &GetUIPanel()->gameObject();
        // Takes any dialog type with as many arguments as its Init needs, and returns the dialog
        // so that the caller can go on setting it up.
        auto show = []<class Dialog>(Dialog* dialog, auto... arguments) {
            dialog->Init(std::move(arguments)...);
            dialog->SetDepth(0);
            dialog->Show(0.3f, BaseCommonDialog::ViewAnimeType::LEFT_IN_OUT_EASE_BACK);
            return dialog;
        };
        const Action<> nothing = Bind([] {});
        if (name == "record") {
            show(Util::CreateObject<CheckChickenRecordDialog>(panel, "Dialog", false), nothing)
                ->SetDate(ServerData::Today());
        } else if (name == "retry") {
            show(Util::CreateObject<CheckChickenRetryConfirmDialog>(panel, "Dialog", false), nothing,
                 nothing);
        } else if (name == "share") {
            // Here the first action receives the chosen ShareType, so it needs a function of its
            // own that takes one argument and drops it.
            show(Util::CreateObject<CheckChickenShareDialog>(panel, "Dialog", false),
                 Action<CheckChickenShareDialog::ShareType>(Bind([](auto) {})), nothing, nothing);
        } else if (name == "balloons") {
            for (auto type : EnumValues<MenuChickenButton::Type>()) {
                auto* button = Util::CreateObject<MenuChickenButton>(panel, "Balloon");
                button->Init(type, {});
                button->StartRoutine(button->Show());
            }
        } else if (name == "certificate") {
            // The score is set before the card starts to grow, so it grows with its number on it.
            auto* card = Util::CreateObject<CheckChickenCertificate>(panel, "Certificate");
            card->Init();
            card->SetTotalScore(points);
            card->StartRoutine(card->ScaleUp(false, 0.0f));
        } else if (name == "capsule") {
            ShowCapsule();
        } else {
            show(Util::CreateObject<MenuChickenStartGameConfirmDialog>(panel, "Dialog", false), nothing,
                 nothing);
        }
    }

    // The draw begins by itself.
    void ShowCapsule() {
        UIPanel* panel = GetUIPanel();
        auto* viewer = Util::CreateObject<CheckChickenGachaViewer>(&panel->gameObject(), "Gacha");
        viewer->Init(panel->Depth() + 1, Bind([] {}));
        viewer->SetDepth(0);
        // One above the panel's own order, so that the machine is drawn over it.
        viewer->SetSortingOrder(panel->SortingOrder() + 1);
        const std::vector<int32_t> words = ServerTwoNameMstData::instance().GetDataGachaList();
        // The last entry of the list is drawn. An empty list has no last entry, so 1 is used
        // instead. The result must be known before the animation starts.
        viewer->SetGachaResultTwonameId(words.empty() ? 1 : words.back());
        viewer->StartRoutine(viewer->StartGachaAnime());
    }

    // Set in Prepare and used across both of its waits.
    Ref<ConnectWebRequestObject> m_connect;
};

constexpr SceneEntry PAGES[] = {{"check/", [](GameObject& root) { OpenScreen<CheckStage>(root, 0x3A1E8C); }}};

}  // namespace

std::span<const SceneEntry> CheckPages() { return PAGES; }

}  // namespace gallery
