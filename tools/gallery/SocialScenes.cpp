// The screens of friends, challenges and rankings as a player finds them who has been around:
// "social/Friend", "social/Charenge", "social/Ranking". Behind the name, what has happened before:
// "social/Friend/3" has three friends. Ten players live in the house.
#include "engine/base/Text.h"
#include "engine/net/HttpDirect.h"
#include "game/core/ConstantsType.h"
#include "game/net/ConnectWebRequestObject.h"
#include "game/record/BattlePlayerSaveData.h"
#include "game/record/FriendDataManager.h"
#include "game/scene/BaseSceneController.h"
#include "game/scene/SceneObjects.h"
#include "services/game/GameServer.h"
#include "tools/gallery/Pages.h"

using namespace game;

namespace gallery {
namespace {

// Gives the player a past and then loads the real scene on top of it. A GameServer inside the same
// process answers the requests, because HttpDirect hands them to its Answer instead of sending
// them out. Prepare depends on its order: the transport goes in before the first Send, RESTORE and
// BOOT come before the friend requests, and LoadScene is last, so that the scene opens on finished
// data.
class SocialStage : public BaseSceneController {
protected:
    void OnAwake() override { StartRoutine(Prepare()); }

private:
    using ConnectType = ConnectWebRequestObject::ConnectType;

    Routine Prepare() {
        std::string subject = Phone::Current().Setting("subject");
        if (subject.empty()) subject = "Charenge/0";
        const std::vector<std::string> words = Split(subject, "/");
        // "Friend/3" splits into "Friend" and "3" and gives 3. Without a second word, or with one
        // that is no number, it is 6.
        const int32_t count = words.size() > 1 ? ParseInt(words[1]).value_or(6) : 6;
        auto server = std::make_shared<services::GameServer>(services::GameServerOptions{});
        server->SetSetting("finished_users", "1");
        // The lambda holds the server by shared pointer, so it lives as long as the transport
        // does, beyond the end of this routine.
        Http::instance().SetTransport(std::make_shared<HttpDirect>(
            [server](const HttpRequest& request) { return server->Answer(request); }));
        m_connect = ConnectWebRequestObject::CreateObject(&gameObject());
        co_await m_connect->Send(ConnectType::RESTORE);
        co_await m_connect->Send(ConnectType::BOOT);
        std::vector<int32_t> known;
        // A refused request is skipped and the next id tried, so known may end up shorter than
        // count when the ten ids run out.
        for (int32_t id = 101; id <= 110 && static_cast<int32_t>(known.size()) < count; ++id) {
            co_await m_connect->Send(ConnectType::FRIEND_APPLY, {{"targetid", id}});
            if (!m_connect->errorFlg) known.push_back(id);
        }
        if (words[0] == "Friend" && count > 2)
            co_await m_connect->Send(ConnectType::BLOCK, {{"targetid", known[1]}});
        BattlePlayerSaveData::instance().AddMostBattlePlayer(ConstantsType::GameMode::ONLINE, known, false);
        LoadScene(words[0]);
    }

    Ref<ConnectWebRequestObject> m_connect;
};

constexpr SceneEntry PAGES[] = {{"social/", [](GameObject& root) { MakeScene<SocialStage>(root); }}};

}  // namespace

std::span<const SceneEntry> SocialScenes() { return PAGES; }

}  // namespace gallery
