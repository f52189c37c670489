// The days of the daily check: what was played, how scared the player was, and whether the server knows it.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/OrderedMap.h"
#include "game/core/BaseSaveData.h"
#include "game/core/ConstantsType.h"
#include "game/master/ServerCheckZodadoAnimalMstData.h"

namespace game {

class MyJsonObject;

class ServerUserCheckZodadoData : public Record<ServerUserCheckZodadoData> {
public:
    static constexpr std::string_view SAVE_DATA_LABEL = "ServerUserCheckZodadoData";
    static constexpr std::string_view SAVE_DATA_VERSION = "9";
    static constexpr std::string_view KEY_FORMAT = "yyyyMMdd";

    struct GameData {
        explicit GameData(int32_t minigameId) : m_minigaeId(minigameId) {}
        int32_t m_minigaeId;
        int32_t m_score = 0;
        bool m_flgCool = false;
        ConstantsType::GameResusltType m_resulType = ConstantsType::GameResusltType::NONE;
    };

    class Data {
    public:
        static constexpr char SPLIT_1 = ':';
        static constexpr char SPLIT_2 = ',';

        void AddMiniGameData(GameData gameData) { m_gameDatas.push_back(gameData); }
        void UpdateMiniGameData(GameData gameData);  // replaces the last one
        int32_t GetGameIndex() const { return static_cast<int32_t>(m_gameDatas.size()); }
        int32_t GetTotalScore() const;
        int32_t GetCoolNum() const;
        std::string GetGameDataStr() const;  // "3:812:1:1,7:990:0:4"
        void SetGameDataStr(std::string_view strData);
        // Works out the point and adds the day to the play records; both are saved in one go, so that a day
        // never counts twice.
        void SetZodadoPoint();
        Row<ServerCheckZodadoAnimalMstData::Data> GetAnimalMstData() const;
        bool ReadResponce(const MyJsonObject& responseData);  // false without a date

        DateTime m_dateTime;
        std::vector<GameData> m_gameDatas;
        int32_t m_zodadoPoint = 99;
        bool m_rewardFix = false;
        int32_t m_coolContinueNum = 0;  // days in a row with a cool play
        bool m_flgSendConnected = false;
        bool m_flgCalcZodadoPoint = false;
    };

    static int32_t GetKey(DateTime dateTime);  // 20180430

    void SetData(std::shared_ptr<Data> data);
    std::shared_ptr<Data> GetData(int32_t key) const { return m_datas.Get(key); }
    std::shared_ptr<Data> GetData(DateTime dateTime) const { return GetData(GetKey(dateTime)); }
    bool ExistData(int32_t key) const;  // a complete day
    bool ExistData(DateTime dateTime) const { return ExistData(GetKey(dateTime)); }
    void DeleteData(DateTime dateTime) { RemoveData(dateTime); }
    void RemoveData(int32_t key) { m_datas.Erase(key); }
    void RemoveData(DateTime dateTime) { RemoveData(GetKey(dateTime)); }
    bool IsFirstTime() const;  // no day before today's

    // What the server doesn't have yet, the day being played apart.
    std::vector<std::shared_ptr<Data>> GetDontSendDataList();
    void UpdateSendConnectedFlg(int32_t key, bool withSave);
    void UpdateSendConnectedFlg(DateTime dateTime, bool withSave) {
        UpdateSendConnectedFlg(GetKey(dateTime), withSave);
    }
    void ReadResponse(const MyJsonObject& responseData);  // "daily": replaces every day; the caller saves

    void OnSetDefault() override { m_datas.Clear(); }
    void OnWrite(ByteWriter& w) override;
    void OnRead(ByteReader& r, const std::string& readVersion) override;

private:
    OrderedMap<int32_t, std::shared_ptr<Data>> m_datas;
};

}  // namespace game
