#include "game/master/ServerCharengeMstData.h"

#include "engine/base/Text.h"
#include "game/core/ConstantTable.h"
#include "game/master/ServerMiniGameMstData.h"

namespace game {

namespace {

using Type = ServerCharengeMstData::CharengeType;

constexpr ConstantTable<Type, std::string_view, 11> CHARENGE_TYPE_INFO_FORMAT{{{
    {Type::RANKING_ONLINE, "全国ランキングで{0}位以内"},
    {Type::RANKING_AREA, "地域ランキングで{0}位以内"},
    {Type::RANKING_PLEASURRE, "スペシャルランキングで{0}位以内"},
    {Type::PLAY_ONLINE, "全国対戦を{0}回以上プレイ"},
    {Type::PLAY_CHECK_CHICKEN, "ビビリチェックを{0}回以上プレイ"},
    {Type::PLAY_MINIGAME, "{0}を\n{1}回以上プレイ"},
    {Type::RESULT_COOL_NUM, "Cool評価を{0}回以上"},
    {Type::RESULT_MINIG_COOL_NUM, "{0}で\nCool評価を{1}回以上"},
    {Type::GET_POINT, "通算で合計{0}pt以上"},
    {Type::GET_CHECK_CHICKEN_MAX_POINT, "ビビリチェックで\n最高{0}pt以上"},
    {Type::CLEAR_CHALLENGE_NUM, "チャレンジを{0}個クリア"},
}}};

}  // namespace

std::string ServerCharengeMstData::GetCharengeTypeInfoLine(CharengeType type, int32_t param1,
                                                           int32_t param2) {
    const std::string_view format = CHARENGE_TYPE_INFO_FORMAT[type];
    if (param2 < 1) return Format(format, param1);
    const auto game = ServerMiniGameMstData::instance().GetDataFromId(param2, true);
    return game ? Format(format, game->m_title, param1) : std::string();
}

std::string ServerCharengeMstData::GetCharengeTypeInfo(CharengeType type, int32_t param1, int32_t param2) {
    return Replace(GetCharengeTypeInfoLine(type, param1, param2), "\n", "");
}

void ServerCharengeMstData::ReadResponse(const MyJsonObject* responseData) {
    if (!responseData) return;
    m_mstData.Clear();
    EachRow(responseData, [&](const MyJsonObject& row) {
        const int32_t id = row.GetFieldInt("id");
        m_mstData.Set(
            id, std::make_shared<Data>(Data{id, row.GetFieldInt("view_index"),
                                            EnumOr(row.GetFieldInt("charenge_type"), CharengeType::NONE),
                                            row.GetFieldInt("param_1"), row.GetFieldInt("param_2"),
                                            EnumOr(row.GetFieldInt("reword_type"), RewardType::NONE),
                                            row.GetFieldInt("reword_id")}));
    });
    _exists = !m_mstData.Empty();
}

void ServerCharengeMstData::OnInit() {
    label = SAVE_DATA_LABEL;
    version = SAVE_DATA_VERSION;
    OnSetDefault();
}

void ServerCharengeMstData::OnSetDefault() {
    m_mstData.Clear();
    _exists = false;
}

void ServerCharengeMstData::OnWrite(ByteWriter& w) {
    w.Int32(static_cast<int32_t>(m_mstData.Size()));
    for (const auto& [id, data] : m_mstData) {
        w.Int32(data->m_id);
        w.Int32(data->m_viewIndex);
        w.Int32(static_cast<int32_t>(data->m_charengeType));
        w.Int32(data->m_param1);
        w.Int32(data->m_param2);
        w.Int32(static_cast<int32_t>(data->m_rewardType));
        w.Int32(data->m_rewardId);
    }
}

void ServerCharengeMstData::OnRead(ByteReader& r, const std::string& readVersion) {
    if (!IsReadable(readVersion)) return;
    m_mstData.Clear();
    for (int32_t left = r.Count(28); left > 0 && r.Ok(); --left) {
        auto data = std::make_shared<Data>();
        data->m_id = r.Int32();
        data->m_viewIndex = r.Int32();
        data->m_charengeType = EnumOr(r.Int32(), CharengeType::NONE);
        data->m_param1 = r.Int32();
        data->m_param2 = r.Int32();
        data->m_rewardType = EnumOr(r.Int32(), RewardType::NONE);
        data->m_rewardId = r.Int32();
        m_mstData.Set(data->m_id, data);
    }
    _exists = !m_mstData.Empty();
}

}  // namespace game
