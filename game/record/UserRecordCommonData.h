// The player's play statistics by game mode and by mini-game, which the server keeps a backup of; and the
// mini-game statistics of others.
#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/OrderedMap.h"
#include "game/core/BaseSaveData.h"
#include "game/core/ConstantsType.h"
#include "game/core/MyJsonObject.h"
#include "game/record/UserGameData.h"

namespace game {

class UserRecordCommonData : public Record<UserRecordCommonData> {
public:
    static constexpr std::string_view SAVE_DATA_LABEL = "UserRecordCommonData";
    static constexpr std::string_view SAVE_DATA_VERSION = "4";
    static constexpr std::string_view JSON_KEY_ONLINE = "ol";
    static constexpr std::string_view JSON_KEY_PASSWORD = "pw";
    static constexpr std::string_view JSON_KEY_FRIEND = "fr";
    static constexpr std::string_view JSON_KEY_CHICKEN = "ck";
    static constexpr std::string_view JSON_KEY_MINIGAME = "mg";
    static constexpr std::string_view JSON_KEY_FRIEND_PLAYER = "fp";

    class BaseRecordData {
    public:
        virtual ~BaseRecordData() = default;
        virtual void OnSetDefaul() {}
        virtual void OnWrite(ByteWriter& w) const {}
        virtual void OnRead(ByteReader& r) {}
        virtual MyJsonObject GetJsonData() const { return {}; }
        virtual void SetJsonData(const MyJsonObject& data) {}

        int32_t m_avgScore() const { return m_playNum < 1 ? 0 : m_totalScore / m_playNum; }

        int32_t m_maxScore = 0;
        int32_t m_totalScore = 0;
        int32_t m_firstTimeScore = 0;
        int32_t m_playNum = 0;
        int32_t m_coolNum = 0;      // CRAZY results
        int32_t m_goodNum = 0;      // NICE
        int32_t m_zuzubellNum = 0;  // CHICKEN
        int32_t m_timeoutNum = 0;   // TIME_OVER

    protected:
        void AddScore(int32_t score);
        void AddResult(ConstantsType::GameResusltType resultType);
        void WriteCounts(ByteWriter& w) const;
        void ReadCounts(ByteReader& r);
        void WriteCounts(MyJsonObject& json, int32_t firstKey) const;
        void ReadCounts(const MyJsonObject& json, int32_t firstKey);
    };

    class GameModeRecordData : public BaseRecordData {
    public:
        ENUM(JsonKey, GAMEMODE = 1, FIRST_1 = 2, FIRST_W = 3, CON_WIN = 4, CON_LOSE = 5, PREV_RANK = 6,
             PREV_PLAY_DATE = 7, MAX_SCORE = 8, TOTAL_SCORE = 9, FIRSTTIME_SCORE = 10, PLAY_NUM = 11,
             COOL_NUM = 12, GOOD_NUM = 13, ZUZUBELL_NUM = 14, TIMEOUT_NUM = 15);
        static constexpr int32_t NONE_RANK = -1;

        explicit GameModeRecordData(ConstantsType::GameMode gameMode = ConstantsType::GameMode::ONLINE)
            : m_gameMode(gameMode) {}

        void AddData(int32_t totalScore, int32_t totalRank, int32_t playerNum,
                     const OrderedMap<int32_t, std::vector<UserGameData>>& dicUserGameData);
        // What the other players of a room see of it; a damaged text gives a fresh record.
        std::string Get2PlayerPropertie() const;
        static std::shared_ptr<GameModeRecordData> GetFromPlayerPropertie(std::string_view data);

        void OnSetDefaul() override { *this = GameModeRecordData(); }
        void OnWrite(ByteWriter& w) const override;
        void OnRead(ByteReader& r) override;
        MyJsonObject GetJsonData() const override;
        void SetJsonData(const MyJsonObject& data) override;

        void DebugSetPlayNum(int32_t num) { m_playNum = std::max(num, 0); }
        void DebugSetCoolNum(int32_t num) { m_coolNum = std::max(num, 0); }
        void DebugSetTotalScore(int32_t score) { m_totalScore = std::max(score, 0); }
        void DebugSetMaxPoint(int32_t point) { m_maxScore = std::max(point, 0); }

        ConstantsType::GameMode m_gameMode;
        bool m_first_1 = false;  // has been first once
        bool m_first_w = false;  // has been last once
        int32_t m_conWin = 0;    // first places in a row
        int32_t m_conLose = 0;   // last places in a row
        int32_t m_prevRank = NONE_RANK;
        DateTime m_prevPlay;
    };

    class MiniGameRecordData : public BaseRecordData {
    public:
        ENUM(JsonKey, MINI_GAME_ID = 1, MAX_SCORE = 2, TOTAL_SCORE = 3, FIRSTTIME_SCORE = 4, PLAY_NUM = 5,
             COOL_NUM = 6, GOOD_NUM = 7, ZUZUBELL_NUM = 8, TIMEOUT_NUM = 9);

        explicit MiniGameRecordData(int32_t minigameId = 0) : m_minigameId(minigameId) {}

        void AddData(const UserGameData& result);
        void OnSetDefaul() override { *this = MiniGameRecordData(-1); }
        void OnWrite(ByteWriter& w) const override;
        void OnRead(ByteReader& r) override;
        MyJsonObject GetJsonData() const override;
        void SetJsonData(const MyJsonObject& data) override;

        void DebugSetPlayNum(int32_t num) { m_playNum = std::max(num, 0); }
        void DebugSetCoolNum(int32_t num) { m_coolNum = std::max(num, 0); }

        int32_t m_minigameId;
    };

    using MiniGameRecords = OrderedMap<int32_t, std::shared_ptr<MiniGameRecordData>>;

    std::shared_ptr<GameModeRecordData> GetGameModeRecordData(ConstantsType::GameMode gameMode) const {
        return m_gameModeRecordData.Get(gameMode);
    }
    // A new map of the records themselves; nothing for a user whom the server has not told about.
    std::optional<MiniGameRecords> GetMiniGameRecord(int32_t targetUserId) const;
    int32_t GetTotalPyayNumMiniGame() const;
    int32_t GetTotalCoolNumMiniGame() const;

    // Adds one finished match: the player's results by mini-game. The caller saves.
    void AddRecordData(ConstantsType::GameMode gameMode, int32_t totalScore, int32_t totalRank,
                       int32_t playerNum,
                       const OrderedMap<int32_t, std::vector<UserGameData>>& dicUserGameData);

    std::string GetGameModeData2PlayerPropertie(ConstantsType::GameMode gameMode) const;
    static std::shared_ptr<GameModeRecordData> GetGameModeDataFromPlayerPropertie(std::string_view data) {
        return GameModeRecordData::GetFromPlayerPropertie(data);
    }

    MyJsonObject GetSendJsonData() const;  // the backup
    // A backup as the server gives it back, the player's (then saved) or another's.
    void ReadResponse(int32_t userId, const MyJsonObject& responseData);
    // The same from a reply's "savedata", which is JSON in a JSON text. One that can't be read changes
    // nothing.
    void ReadSaveDataField(int32_t userId, const MyJsonObject& savedata);
    static MiniGameRecords ReadResponceMiniGameRecord(const MyJsonObject& minigameDataList);

    void DebugSetGameModeRecordData(std::shared_ptr<GameModeRecordData> data);
    void DebugSetMiniGameRecordData(MiniGameRecords data);

    void OnSetDefault() override;
    void OnWrite(ByteWriter& w) override;
    void OnRead(ByteReader& r, const std::string& readVersion) override;

    bool m_flgUpdate = true;  // holds what the server has not confirmed yet

private:
    OrderedMap<ConstantsType::GameMode, std::shared_ptr<GameModeRecordData>> m_gameModeRecordData;
    MiniGameRecords m_minigameRecordData;
    OrderedMap<int32_t, MiniGameRecords> m_otherMiniGameRecordData;
};

}  // namespace game
