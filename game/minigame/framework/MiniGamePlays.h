// The turns of a template, and what was played in them: one table for the practice, one for the runs that
// count. Play is the template's own record of a run; PlayTables.h tells what it has to have.
#pragma once
#include <string>
#include <string_view>

#include "engine/kernel/Log.h"
#include "game/core/Util.h"
#include "game/minigame/framework/MiniGameTurns.h"

namespace game {

template <class Play>
class MiniGamePlays : public MiniGameTurns {
public:
    using MiniGameTurns::MiniGameTurns;

    // The active player's, of the run at hand.
    bool ContainPlayData() const { return m_plays.Contains(m_turn.userId, TableMode(m_playMode())); }
    bool IsReceivePlayData() const { return ContainPlayData(); }
    Play ActivePlayerPlayData() const { return ActivePlayerPlayData2(m_playMode()); }
    Play ActivePlayerPlayData2(PlayMode mode) const { return GetGamePlayDataCopy(m_turn.userId, mode); }

    Play GetGamePlayDataCopy(int32_t userId, PlayMode mode) const {  // an empty one when there is none
        return m_plays.Copy(userId, TableMode(mode));
    }
    PlayTables<Play>::Table& GetGamePlayDataDict(PlayMode mode) { return m_plays.Of(TableMode(mode)); }

    // --- For the host ---

    std::string OnGetReConnectData() override;
    void OnSetReConnectData(std::string_view text) override;

protected:
    PlayMode TableMode(PlayMode mode) const { return m_practiceEnabled ? mode : PlayMode::PRODUCTION; }
    GameResusltType ProductionResult(int32_t userId) const override {
        return m_plays.Copy(userId, PlayMode::PRODUCTION).m_gameResType;
    }
    void ClearPlays() override { m_plays.Clear(); }

    PlayTables<Play> m_plays;
};

template <class Play>
std::string MiniGamePlays<Play>::OnGetReConnectData() {
    ReEntryRecord<Play> record(0);
    record.activeIndex = m_turn.index;
    record.point = m_reconnectingPoint;
    record.plays = m_plays;
    for (const PlayerFlags* flags : ReEntryFlags()) record.flags.push_back(*flags);
    record.barriers = m_barriers;
    return Util::Serialize([&](ByteWriter& w) {
        record.Write(w);
        DesirializeForReconnect(w);
    });
}

template <class Play>
void MiniGamePlays<Play>::OnSetReConnectData(std::string_view text) {
    if constexpr (DEVELOPMENT) LogInfo("OnSetReConnectData data:" + std::string(text));
    m_flgReadyRecoonect = false;
    if (!m_initShareDataList) return;  // its other half was damaged
    TakeShareData();
    const std::vector<PlayerFlags*> flags = ReEntryFlags();
    ReEntryRecord<Play> record(flags.size());
    const bool isWhole = Util::Desirialize(text, [&](ByteReader& r) {
        record.Read(r);
        DesirializeForReconnect(r);
    });
    if (!isWhole) return LogWarning("the game's state can't be read");

    RenewActiveUserData(record.activeIndex);
    m_reconnectingPoint = record.point;
    m_plays = std::move(record.plays);
    for (size_t i = 0; i < flags.size(); ++i) *flags[i] = std::move(record.flags[i]);
    m_barriers = std::move(record.barriers);
    FillPlayInfoList();
    SetTorimakiResult(m_turn.index, true);
    m_flgReadyRecoonect = true;
}

}  // namespace game
