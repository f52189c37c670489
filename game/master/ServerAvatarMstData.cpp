/*
 * Keeps the avatar editor's tables of genres, parts and sets, fills them from server replies or
 * from the phone's save, and answers lookups on them. The three replies are read separately: each
 * replaces its own table, then SetExists works out anew whether all three are filled. Sets are
 * held twice, grouped by genre and keyed by id, and both reply and save go through SetSets so that
 * the two stay in step. The placements inside a set arrive as one comma-separated text but are
 * saved as whole numbers.
 */
#include "game/master/ServerAvatarMstData.h"

#include <algorithm>

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "game/core/ConstantTable.h"
#include "game/core/ConstantsResource.h"
#include "game/core/DebugSaveData.h"

namespace game {

namespace {

using Genre = ServerAvatarMstData::PARTS_GENRE;
using AvatarSetData = ServerAvatarMstData::AvatarSetData;
using PartsInfo = AvatarSetData::PartsInfo;

// GetAtlasNameGenre finds its pattern here by genre. All twelve genres have an entry, and a new
// genre needs one too before its atlases can be named.
constexpr auto ATLAS_NAME_GENRE_FROMAT = MakeTable<Genre, std::string_view>({
    {Genre::FACE, ConstantsResource::RES_ATLAS_NAME_CREATE_AVATAR_FACE_FORMAT},
    {Genre::EYE, ConstantsResource::RES_ATLAS_NAME_CREATE_AVATAR_EYE_FORMAT},
    {Genre::EYE_BROW, ConstantsResource::RES_ATLAS_NAME_CREATE_AVATAR_EYE_BROW_FORMAT},
    {Genre::NOSE, ConstantsResource::RES_ATLAS_NAME_CREATE_AVATAR_NOSE_FORMAT},
    {Genre::MOUTH, ConstantsResource::RES_ATLAS_NAME_CREATE_AVATAR_MOUTH_FORMAT},
    {Genre::BEARD, ConstantsResource::RES_ATLAS_NAME_CREATE_AVATAR_BEARD_FORMAT},
    {Genre::SKIN, ConstantsResource::RES_ATLAS_NAME_CREATE_AVATAR_SKIN_FORMAT},
    {Genre::EYE_WEAR, ConstantsResource::RES_ATLAS_NAME_CREATE_AVATAR_EYE_WEAR_FORMAT},
    {Genre::MASK, ConstantsResource::RES_ATLAS_NAME_CREATE_AVATAR_MASK_FORMAT},
    {Genre::PAINT, ConstantsResource::RES_ATLAS_NAME_CREATE_AVATAR_PAINT_FORMAT},
    {Genre::EFFECT, ConstantsResource::RES_ATLAS_NAME_CREATE_AVATAR_EFFECT_FORMAT},
    {Genre::BANGS, ConstantsResource::RES_ATLAS_NAME_CREATE_AVATAR_BANGS_FORMAT},
});

}  // namespace

// "part,icon x,icon y,x,y,offset x,offset y,mirrored", any number of times.
std::vector<PartsInfo> AvatarSetData::ReadPartsInfos(const MyJsonObject& row) {
    // Eight pieces make one placement, so 16 pieces give two, starting at 0 and 8. A text of 15
    // throws before anything is converted, because one lost piece would shift all later values
    // into the wrong fields.
    const std::string text = row.GetFieldString("part_infos");
    const std::vector<std::string> pieces = Split(text, ",");
    if (pieces.size() % 8 != 0) throw JsonFormatError("placements come in groups of eight: " + text);
    std::vector<PartsInfo> infos;
    for (std::size_t first = 0; first < pieces.size(); first += 8) {
        const auto number = [&](std::size_t place) { return ReadNumber(pieces[first + place]); };
        const auto point = [&](std::size_t place) {
            return Vec2{static_cast<float>(number(place)), static_cast<float>(number(place + 1))};
        };
        // point(1) takes places 1 and 2, point(3) takes 3 and 4, point(5) takes 5 and 6. In the
        // second placement first is 8, so its mirror flag is piece 15; any number but 0 there
        // means mirrored.
        infos.push_back({number(0), point(1), point(3), point(5), number(7) != 0});
    }
    return infos;
}

// Stores a placement as eight Int32 values: the part, three x/y pairs and the mirror flag as 1 or
// 0. Coordinates are rounded, so an x of 12.6 comes back from the save as 13. OnRead takes the
// values by position, so the two methods must change together.
void PartsInfo::OnWrite(ByteWriter& w) const {
    w.Int32(m_partsId);
    for (const Vec2 point : {m_iconPos, m_avatarPos, m_avatarOffsetPos}) {
        w.Int32(RoundToInt(static_cast<double>(point.x)));
        w.Int32(RoundToInt(static_cast<double>(point.y)));
    }
    w.Int32(m_revers);
}

void PartsInfo::OnRead(ByteReader& r) {
    m_partsId = r.Int32();
    for (Vec2* point : {&m_iconPos, &m_avatarPos, &m_avatarOffsetPos}) {
        point->x = static_cast<float>(r.Int32());
        point->y = static_cast<float>(r.Int32());
    }
    m_revers = r.Int32() != 0;
}

// Gives null for a negative index or one past the end. The pointer leads into the set's own
// vector, so it must not outlive the set or a change to that vector.
const PartsInfo* AvatarSetData::GetPartsInfo(int32_t index) const {
    const bool exists = index >= 0 && static_cast<std::size_t>(index) < m_partsInfos.size();
    return exists ? &m_partsInfos[static_cast<std::size_t>(index)] : nullptr;
}

// Goes from the place in the set to the part id there, then to the part's row in the shared table.
// An index without a placement gives null before the table is asked.
Row<ServerAvatarMstData::AvatarPartsData> AvatarSetData::GetPartsDataFromSetPartsIndex(int32_t index) const {
    const PartsInfo* info = GetPartsInfo(index);
    return info ? ServerAvatarMstData::instance().GetAvatarPartsData(info->m_partsId) : nullptr;
}

// The reverse of ReadPartsInfos: the same eight values in the same order, with the flag as 1 or 0.
// Coordinates are not rounded to whole numbers here as they are in OnWrite.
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

// Works the order out once and keeps it. While there are no genres the kept list stays empty, so
// the next call tries again.
const std::vector<ServerAvatarMstData::PARTS_GENRE>& ServerAvatarMstData::GetOrderAscGenre() {
    if (m_orderAscGenre.empty()) {
        std::vector<Row<AvatarGenreData>> genres = ValuesOf(m_avatarGenreData);
        // Sorts downwards, because the lowest order is drawn in front and so must come last:
        // orders 1, 3, 2 become 3, 2, 1. Genres with equal order keep the sequence they had in the
        // map.
        std::stable_sort(genres.begin(), genres.end(),
                         [](const auto& a, const auto& b) { return a->m_order > b->m_order; });
        for (const Row<AvatarGenreData>& data : genres) m_orderAscGenre.push_back(data->m_genre);
    }
    return m_orderAscGenre;
}

// Filters a copy of the genre's list, so the stored list stays whole. Positions in the result are
// not those that GetAvatarSetData expects.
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

// The debug switch opens all sets, whatever their own m_open says.
bool ServerAvatarMstData::IsOpenSetData(const AvatarSetData& set) const {
    return set.m_open == 1 || DebugSaveData::instance().debShowAvatarAll();
}

// The index is a position in the genre's list, not an id. An unknown genre, a negative index and
// one past the end all give null.
Row<AvatarSetData> ServerAvatarMstData::GetAvatarSetData(PARTS_GENRE genre, int32_t index) const {
    const auto* sets = m_avatarSetData.Find(genre);
    const bool exists = sets && index >= 0 && static_cast<std::size_t>(index) < sets->size();
    return exists ? (*sets)[static_cast<std::size_t>(index)] : nullptr;
}

// Searches the genre's list from the start, so the first match wins if two sets share a number;
// null if none has it.
Row<AvatarSetData> ServerAvatarMstData::GetAvatarSetDataFromSetId(PARTS_GENRE genre, int32_t setId) const {
    for (const Row<AvatarSetData>& set : GetAvatarSetDataList(genre)) {
        if (set->m_genreSetId == setId) return set;
    }
    return nullptr;
}

// Compares addresses, not ids, so a copy with equal fields is not found. The 0 for a set that is
// not found is also the first set's index; a caller who must tell them apart has to check the row
// at 0.
int32_t ServerAvatarMstData::GetAvatarSetDataIndex(PARTS_GENRE genre, const AvatarSetData& set) const {
    int32_t index = 0;
    for (const Row<AvatarSetData>& row : GetAvatarSetDataList(genre)) {
        if (row.get() == &set) return index;
        ++index;
    }
    return 0;
}

// Rebuilds both maps from one list. Filling just one would let the lookup by id and the lists by
// genre disagree.
void ServerAvatarMstData::SetSets(const NewRows<AvatarSetData>& sets) {
    m_avatarSetData = GroupBy(&AvatarSetData::m_genre, sets);
    m_avatarSetDataIdMap = By(&AvatarSetData::m_id, sets);
}

// The editor needs all three tables, so after the first reply on an empty start the flag is still
// false. The replies may come in any order, since each of them ends here.
void ServerAvatarMstData::SetExists() {
    _exists = !m_avatarGenreData.Empty() && !m_avatarPartsData.Empty() && !m_avatarSetData.Empty();
}

// A null reply leaves the table and the flag as they were; the same holds for parts and sets
// below.
void ServerAvatarMstData::ReadResponseGenre(const MyJsonObject* responseData) {
    if (!responseData) return;
    m_avatarGenreData = UniqueBy(&AvatarGenreData::m_genre, ReadRows<AvatarGenreData>(responseData));
    SetExists();
}

void ServerAvatarMstData::ReadResponseParts(const MyJsonObject* responseData) {
    if (!responseData) return;
    m_avatarPartsData = UniqueBy(&AvatarPartsData::m_id, ReadRows<AvatarPartsData>(responseData));
    SetExists();
}

void ServerAvatarMstData::ReadResponseSet(const MyJsonObject* responseData) {
    if (!responseData) return;
    SetSets(ReadRows<AvatarSetData>(responseData));
    SetExists();
}

void ServerAvatarMstData::OnSetDefault() {
    m_avatarGenreData.Clear();
    m_avatarPartsData.Clear();
    m_avatarSetData.Clear();
    m_avatarSetDataIdMap.Clear();
    _exists = false;
}

void ServerAvatarMstData::OnWrite(ByteWriter& w) {
    WriteRows(w, m_avatarGenreData);
    WriteRows(w, m_avatarPartsData);
    // Sets go out genre by genre, preceded by the number of genres. The genre itself need not be
    // written beside its list, as the sets carry it, and the map by id is left out because OnRead
    // rebuilds it.
    w.Int32(static_cast<int32_t>(m_avatarSetData.Size()));
    for (const auto& [genre, sets] : m_avatarSetData) WriteRows(w, sets);
}

// A save of an unreadable version is left alone, and the tables keep what they held.
void ServerAvatarMstData::OnRead(ByteReader& r, const std::string& readVersion) {
    if (!IsReadable(readVersion)) return;
    m_avatarGenreData = UniqueBy(&AvatarGenreData::m_genre, LoadRows<AvatarGenreData>(r));
    m_avatarPartsData = UniqueBy(&AvatarPartsData::m_id, LoadRows<AvatarPartsData>(r));
    NewRows<AvatarSetData> sets;
    // Flattens the lists per genre into one, which SetSets groups again by m_genre. The check of
    // Ok ends the loop once the reader has failed, whatever count was read.
    for (int32_t genres = r.Count(4); genres > 0 && r.Ok(); --genres)
        for (const auto& set : LoadRows<AvatarSetData>(r)) sets.push_back(set);
    SetSets(sets);
    SetExists();
}

}  // namespace game
