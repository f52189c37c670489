// Plays mini-games on top of a scene, one after the other: fetches what a game needs, adds its scene and puts
// it away again. A match and the daily check do it alike.
//
//     co_await m_host.LoadPacks(game->m_id);
//     if (m_host.hasFailed) co_return;                 // the player has been told
//     co_await m_host.Open(game->m_sceneName, game->m_id);
//     if (!m_host.game) ...                            // it never came
//     m_host.game->OnSetUser(userIds);                 // and the rest of BaseGameSceneController.h
//     ...
//     co_await m_host.Close();                         // once its results are taken
#pragma once
#include <string>

#include "engine/kernel/Action.h"
#include "engine/kernel/Object.h"
#include "engine/kernel/Ref.h"
#include "engine/kernel/Routine.h"
#include "game/minigame/framework/BaseGameSceneController.h"

namespace game {

class GameHost : public Object {
public:
    static constexpr float OPEN_TIME_OUT = 20.0f;  // real seconds

    explicit GameHost(BaseSceneController& home) : m_home(home) {}

    Routine LoadPacks(int32_t gameId);
    Routine Open(std::string sceneName, int32_t gameId);
    void Silence();   // the game calls back no more
    Routine Close();  // also of one that was asked for and never came

    Ref<BaseGameSceneController> game;
    std::string sceneName;  // from the moment it is asked for until it is gone
    bool hasFailed = false;

    // The scene shows what went wrong. For the second its connection error dialog is filled already: its
    // button clears what was downloaded, after which the game has to be started again.
    Action<> m_onDownloadFailed, m_onLoadFailed, m_onCacheCleared;

private:
    Routine SendErrorLog();

    BaseSceneController& m_home;
};

}  // namespace game
