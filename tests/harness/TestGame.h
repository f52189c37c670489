// A mini-game for tests of matches: each player in turn gets some points by chance, and all phones hear of
// it. It has what every real one has: shared values, re-entry points, and players who are suddenly gone.
#pragma once
#include "game/minigame/framework/BaseGameSceneController.h"

class TestGame : public game::BaseGameSceneController {
public:
    static std::span<const engine::SceneEntry> Scenes();
    static std::string MasterTable();  // as the server sends it
    static std::string MasterRow(int32_t id, std::string_view scene, std::string_view title);

    void CreateInitShareData() override;
    bool OnStartGame() override;
    std::string OnGetReConnectData() override;
    void OnSetReConnectData(std::string_view text) override;
    void OnStartReConnect() override;

private:
    enum Key { POINTS = 0, END = 1 };

    void OnFrame() override;
    engine::Routine Play();
    void Send(Key key, int32_t value);
    bool IsAway(int32_t userId) const;

    size_t m_turn = 0;
    size_t m_returnedIn = SIZE_MAX;
    bool m_started = false;
    engine::OrderedMap<int32_t, int32_t> m_points;  // of those who have played
    std::vector<int32_t> m_finished;
};
