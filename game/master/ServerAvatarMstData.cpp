#include "game/master/ServerAvatarMstData.h"

#include <algorithm>

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "game/core/Constants.h"
#include "game/core/DebugSaveData.h"

namespace game {

namespace {

using Genre = ServerAvatarMstData::PARTS_GENRE;
using AvatarSetData = ServerAvatarMstData::AvatarSetData;
using PartsInfo = AvatarSetData::PartsInfo;

constexpr ConstantTable<Genre, std::string_view, 12> ATLAS_NAME_GENRE_FROMAT{{{
    {Genre::FACE, Constants::RES_ATLAS_NAME_CREATE_AVATAR_FACE_FORMAT},
    {Genre::EYE, Constants::RES_ATLAS_NAME_CREATE_AVATAR_EYE_FORMAT},
    {Genre::EYE_BROW, Constants::RES_ATLAS_NAME_CREATE_AVATAR_EYE_BROW_FORMAT},
    {Genre::NOSE, Constants::RES_ATLAS_NAME_CREATE_AVATAR_NOSE_FORMAT},
    {Genre::MOUTH, Constants::RES_ATLAS_NAME_CREATE_AVATAR_MOUTH_FORMAT},
    {Genre::BEARD, Constants::RES_ATLAS_NAME_CREATE_AVATAR_BEARD_FORMAT},
    {Genre::SKIN, Constants::RES_ATLAS_NAME_CREATE_AVATAR_SKIN_FORMAT},
    {Genre::EYE_WEAR, Constants::RES_ATLAS_NAME_CREATE_AVATAR_EYE_WEAR_FORMAT},
    {Genre::MASK, Constants::RES_ATLAS_NAME_CREATE_AVATAR_MASK_FORMAT},
    {Genre::PAINT, Constants::RES_ATLAS_NAME_CREATE_AVATAR_PAINT_FORMAT},
    {Genre::EFFECT, Constants::RES_ATLAS_NAME_CREATE_AVATAR_EFFECT_FORMAT},
    {Genre::BANGS, Constants::RES_ATLAS_NAME_CREATE_AVATAR_BANGS_FORMAT},
}}};

Genre ToGenre(int32_t number) {
    const std::optional<Genre> genre = EnumFrom<Genre>(number);
    if (!genre) throw JsonFormatError("no avatar genre: " + std::to_string(number));
    return *genre;
}

// "part,icon x,icon y,x,y,offset x,offset y,mirrored", any number of times.
std::vector<PartsInfo> ParsePartsInfos(std::string_view text) {
    const std::vector<std::string> pieces = Split(text, ",");
    if (pieces.size() % 8 != 0)
        throw JsonFormatError("placements come in groups of eight: " + std::string(text));
    std::vector<PartsInfo> infos;
    for (std::size_t first = 0; first < pieces.size(); first += 8) {
        const auto number = [&](std::size_t place) { return ReadNumber(pieces[first + place]); };
        const auto point = [&](std::size_t place) {
            return Vec2{static_cast<float>(number(place)), static_cast<float>(number(place + 1))};
        };
        infos.push_back({number(0), point(1), point(3), point(5), number(7) != 0});
    }
    return infos;
}

}  // namespace

const PartsInfo* AvatarSetData::GetPartsInfo(int32_t index) const {
    const bool exists = index >= 0 && static_cast<std::size_t>(index) < m_partsInfos.size();
    return exists ? &m_partsInfos[static_cast<std::size_t>(index)] : nullptr;
}

Row<ServerAvatarMstData::AvatarPartsData> AvatarSetData::GetPartsDataFromSetPartsIndex(int32_t index) const {
    const PartsInfo* info = GetPartsInfo(index);
    return info ? ServerAvatarMstData::instance().GetAvatarPartsData(info->m_partsId) : nullptr;
}

std::string AvatarSetData::ToStringPartsInfos() const {
    std::vector<std::string> pieces;
    for (const PartsInfo& info : m_partsInfos) {
        pieces.push_back(ToText(info.m_partsId));
        for (const Vec2 point : {info.m_iconPos, info.m_avatarPos, info.m_avatarOffsetPos}) {
            pieces.push_back(ToText(point.x));
            pieces.push_back(ToText(point.y));
        }
        pieces.push_back(info.m_revers ? "1" : "0");
    }
    return Join(pieces, ",");
}

std::string ServerAvatarMstData::GetAtlasNameGenre(PARTS_GENRE genre, int32_t atlasNo) {
    return Format(ATLAS_NAME_GENRE_FROMAT[genre], atlasNo);
}

const std::vector<ServerAvatarMstData::PARTS_GENRE>& ServerAvatarMstData::GetOrderAscGenre() {
    if (m_orderAscGenre.empty()) {
        std::vector<Row<AvatarGenreData>> genres = ValuesOf(m_avatarGenreData);
        std::stable_sort(genres.begin(), genres.end(),
                         [](const auto& a, const auto& b) { return a->m_order > b->m_order; });
        for (const Row<AvatarGenreData>& data : genres) m_orderAscGenre.push_back(data->m_genre);
    }
    return m_orderAscGenre;
}

std::vector<Row<AvatarSetData>> ServerAvatarMstData::GetAvatarSetDataListRandom(PARTS_GENRE genre) const {
    std::vector<Row<AvatarSetData>> list = GetAvatarSetDataList(genre);
    std::erase_if(list, [](const Row<AvatarSetData>& set) { return set->m_random != 1; });
    return list;
}

std::vector<int32_t> ServerAvatarMstData::GetAvatarSetDataIdList(SET_GET_TYPE getType) const {
    std::vector<int32_t> ids;
    for (const auto& [id, set] : m_avatarSetDataIdMap) {
        if (set->m_getType == getType) ids.push_back(id);
    }
    return ids;
}

bool ServerAvatarMstData::IsOpenSetData(const AvatarSetData& set) const {
    return set.m_open == 1 || DebugSaveData::instance().debShowAvatarAll();
}

Row<AvatarSetData> ServerAvatarMstData::GetAvatarSetData(PARTS_GENRE genre, int32_t index) const {
    const auto* sets = m_avatarSetData.Find(genre);
    const bool exists = sets && index >= 0 && static_cast<std::size_t>(index) < sets->size();
    return exists ? (*sets)[static_cast<std::size_t>(index)] : nullptr;
}

Row<AvatarSetData> ServerAvatarMstData::GetAvatarSetDataFromSetId(PARTS_GENRE genre, int32_t setId) const {
    for (const Row<AvatarSetData>& set : GetAvatarSetDataList(genre)) {
        if (set->m_genreSetId == setId) return set;
    }
    return nullptr;
}

int32_t ServerAvatarMstData::GetAvatarSetDataIndex(PARTS_GENRE genre, const AvatarSetData& set) const {
    int32_t index = 0;
    for (const Row<AvatarSetData>& row : GetAvatarSetDataList(genre)) {
        if (row.get() == &set) return index;
        ++index;
    }
    return 0;
}

void ServerAvatarMstData::AddSet(Row<AvatarSetData> set) {
    m_avatarSetData[set->m_genre].push_back(set);
    m_avatarSetDataIdMap.Set(set->m_id, set);
}

void ServerAvatarMstData::SetExists() {
    _exists = !m_avatarGenreData.Empty() && !m_avatarPartsData.Empty() && !m_avatarSetData.Empty();
}

void ServerAvatarMstData::ReadResponseGenre(const MyJsonObject* responseData) {
    if (!responseData) return;
    m_avatarGenreData.Clear();
    EachRow(responseData, [&](const MyJsonObject& row) {
        auto data = std::make_shared<AvatarGenreData>();
        data->m_id = row.GetFieldInt("id");
        data->m_genre = ToGenre(row.GetFieldInt("genre"));
        data->m_iconImgFileName = row.GetFieldString("icon_name");
        data->m_order = row.GetFieldInt("view_order");
        data->m_moveRangeType = EnumOr(row.GetFieldInt("move_type", 1), PART_MOVE_RANGE_TYPE::SQUARE);
        data->m_rangeWidth = row.GetFieldInt("range_w");
        data->m_rangeHeight = row.GetFieldInt("range_h");
        data->m_viewNum = row.GetFieldInt("view_num");
        AddUnique(m_avatarGenreData, data->m_genre, Row<AvatarGenreData>(data));
    });
    SetExists();
}

void ServerAvatarMstData::ReadResponseParts(const MyJsonObject* responseData) {
    if (!responseData) return;
    m_avatarPartsData.Clear();
    EachRow(responseData, [&](const MyJsonObject& row) {
        const int32_t id = row.GetFieldInt("id");
        AddUnique(m_avatarPartsData, id,
                  Row<AvatarPartsData>(std::make_shared<AvatarPartsData>(
                      AvatarPartsData{id, ToGenre(row.GetFieldInt("genre")), row.GetFieldInt("atlas_no"),
                                      row.GetFieldString("file_name")})));
    });
    SetExists();
}

void ServerAvatarMstData::ReadResponseSet(const MyJsonObject* responseData) {
    if (!responseData) return;
    m_avatarSetData.Clear();
    m_avatarSetDataIdMap.Clear();
    EachRow(responseData, [&](const MyJsonObject& row) {
        auto set = std::make_shared<AvatarSetData>();
        set->m_id = row.GetFieldInt("id");
        set->m_genre = ToGenre(row.GetFieldInt("genre"));
        set->m_genreSetId = row.GetFieldInt("genre_set_id");
        set->m_setName = row.GetFieldString("name");
        set->m_partsInfos = ParsePartsInfos(row.GetFieldString("part_infos"));
        set->m_getType = EnumOr(row.GetFieldInt("get_type", 1), SET_GET_TYPE::FREE);
        set->m_getTypeParam = row.GetFieldInt("get_type_param");
        set->m_random = row.GetFieldInt("ramdom");
        set->m_open = row.GetFieldInt("open");
        AddSet(std::move(set));
    });
    SetExists();
}

void ServerAvatarMstData::OnInit() {
    label = SAVE_DATA_LABEL;
    version = SAVE_DATA_VERSION;
    OnSetDefault();
}

void ServerAvatarMstData::OnSetDefault() {
    m_avatarGenreData.Clear();
    m_avatarPartsData.Clear();
    m_avatarSetData.Clear();
    m_avatarSetDataIdMap.Clear();
    _exists = false;
}

void ServerAvatarMstData::OnWrite(ByteWriter& w) {
    const auto number = [&](auto value) { w.Int32(static_cast<int32_t>(value)); };
    number(m_avatarGenreData.Size());
    for (const auto& [genre, data] : m_avatarGenreData) {
        number(data->m_id);
        number(data->m_genre);
        w.Text(data->m_iconImgFileName);
        number(data->m_order);
        number(data->m_moveRangeType);
        number(data->m_rangeWidth);
        number(data->m_rangeHeight);
        number(data->m_viewNum);
    }
    number(m_avatarPartsData.Size());
    for (const auto& [id, data] : m_avatarPartsData) {
        number(data->m_id);
        number(data->m_genre);
        number(data->m_atlasNo);
        w.Text(data->m_imgFileName);
    }
    number(m_avatarSetData.Size());
    for (const auto& [genre, sets] : m_avatarSetData) {
        number(sets.size());
        for (const Row<AvatarSetData>& set : sets) {
            number(set->m_id);
            number(set->m_genre);
            number(set->m_genreSetId);
            w.Text(set->m_setName);
            number(set->m_partsInfos.size());
            for (const PartsInfo& info : set->m_partsInfos) {
                number(info.m_partsId);
                for (const Vec2 point : {info.m_iconPos, info.m_avatarPos, info.m_avatarOffsetPos}) {
                    w.Int32(RoundToInt(static_cast<double>(point.x)));
                    w.Int32(RoundToInt(static_cast<double>(point.y)));
                }
                number(info.m_revers);
            }
            number(set->m_getType);
            number(set->m_getTypeParam);
            number(set->m_random);
            number(set->m_open);
        }
    }
}

void ServerAvatarMstData::OnRead(ByteReader& r, const std::string& readVersion) {
    if (!IsReadable(readVersion)) return;
    OnSetDefault();
    for (int32_t left = r.Count(29); left > 0 && r.Ok(); --left) {
        auto data = std::make_shared<AvatarGenreData>();
        data->m_id = r.Int32();
        data->m_genre = ToGenre(r.Int32());
        data->m_iconImgFileName = r.Text();
        data->m_order = r.Int32();
        data->m_moveRangeType = EnumOr(r.Int32(), PART_MOVE_RANGE_TYPE::SQUARE);
        data->m_rangeWidth = r.Int32();
        data->m_rangeHeight = r.Int32();
        data->m_viewNum = r.Int32();
        AddUnique(m_avatarGenreData, data->m_genre, Row<AvatarGenreData>(data));
    }
    for (int32_t left = r.Count(13); left > 0 && r.Ok(); --left) {
        auto data = std::make_shared<AvatarPartsData>();
        data->m_id = r.Int32();
        data->m_genre = ToGenre(r.Int32());
        data->m_atlasNo = r.Int32();
        data->m_imgFileName = r.Text();
        AddUnique(m_avatarPartsData, data->m_id, Row<AvatarPartsData>(data));
    }
    for (int32_t genres = r.Count(4); genres > 0 && r.Ok(); --genres) {
        for (int32_t left = r.Count(33); left > 0 && r.Ok(); --left) {
            auto set = std::make_shared<AvatarSetData>();
            set->m_id = r.Int32();
            set->m_genre = ToGenre(r.Int32());
            set->m_genreSetId = r.Int32();
            set->m_setName = r.Text();
            for (int32_t infos = r.Count(32); infos > 0 && r.Ok(); --infos) {
                PartsInfo info;
                info.m_partsId = r.Int32();
                for (Vec2* point : {&info.m_iconPos, &info.m_avatarPos, &info.m_avatarOffsetPos}) {
                    point->x = static_cast<float>(r.Int32());
                    point->y = static_cast<float>(r.Int32());
                }
                info.m_revers = r.Int32() != 0;
                set->m_partsInfos.push_back(info);
            }
            set->m_getType = EnumOr(r.Int32(), SET_GET_TYPE::FREE);
            set->m_getTypeParam = r.Int32();
            set->m_random = r.Int32();
            set->m_open = r.Int32();
            AddSet(std::move(set));
        }
    }
    SetExists();
}

}  // namespace game
