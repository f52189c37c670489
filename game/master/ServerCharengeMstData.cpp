/*
 * Keeps the table of challenges from a server reply or the save, and turns a challenge's type and
 * two numbers into the sentence the player reads. The wording comes from a table by type; the
 * title of a mini-game, where one is named, comes from ServerMiniGameMstData, which must be filled
 * first.
 */
#include "game/master/ServerCharengeMstData.h"

#include "engine/base/Text.h"
#include "game/core/ConstantTable.h"
#include "game/master/ServerMiniGameMstData.h"

namespace game {

namespace {

using Type = ServerCharengeMstData::CharengeType;

// In texts about one mini-game {0} is the title and {1} the goal; in the others {0} is the goal.
constexpr auto CHARENGE_TYPE_INFO_FORMAT = MakeTable<Type, std::string_view>({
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
});

}  // namespace

std::string ServerCharengeMstData::GetCharengeTypeInfoLine(CharengeType type, int32_t param1,
                                                           int32_t param2) {
    const std::string_view format = CHARENGE_TYPE_INFO_FORMAT[type];
    // A param2 below 1 means no mini-game, so the goal fills {0}: type PLAY_ONLINE with param1 10
    // asks for 10 plays. Types with a single placeholder need this branch, since below the title
    // takes {0}.
    if (param2 < 1) return Format(format, param1);
    const auto game = ServerMiniGameMstData::instance().GetDataFromId(param2, true);
    // An unknown mini-game gives an empty text rather than a sentence without its title.
    return game ? Format(format, game->m_title, param1) : std::string();
}

std::string ServerCharengeMstData::GetCharengeTypeInfo(CharengeType type, int32_t param1, int32_t param2) {
    // Line breaks are dropped without a space in their place, as Japanese text needs none.
    return Replace(GetCharengeTypeInfoLine(type, param1, param2), "\n", "");
}

void ServerCharengeMstData::ReadResponse(const MyJsonObject* responseData) {
    if (!responseData) return;
    // Replaces the whole table, so an empty reply empties it and ExistsData turns false.
    m_mstData = By(&Data::m_id, ReadRows<Data>(responseData));
    _exists = !m_mstData.Empty();
}

void ServerCharengeMstData::OnSetDefault() {
    m_mstData.Clear();
    _exists = false;
}

void ServerCharengeMstData::OnWrite(ByteWriter& w) { WriteRows(w, m_mstData); }

void ServerCharengeMstData::OnRead(ByteReader& r, const std::string& readVersion) {
    if (!IsReadable(readVersion)) return;
    m_mstData = By(&Data::m_id, LoadRows<Data>(r));
    _exists = !m_mstData.Empty();
}

}  // namespace game
