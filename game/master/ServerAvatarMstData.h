// What the avatar editor works with: genres (eyes, nose, ...), parts (one picture each) and sets (parts in
// their places, picked as one).
#pragma once
#include "engine/base/Vector.h"
#include "game/master/MasterTable.h"

namespace game {

// Holds the rows behind the editor and the ways to find them. A set names its parts by id through
// its placements, so drawing a set takes two steps: the set's placement, then the part's row,
// which gives the picture and the atlas number.
class ServerAvatarMstData : public Record<ServerAvatarMstData> {
public:
    ENUM(PARTS_GENRE, FACE = 1, EYE = 2, EYE_BROW = 3, NOSE = 4, MOUTH = 5, BEARD = 6, SKIN = 7, EYE_WEAR = 8,
         MASK = 9, PAINT = 10, EFFECT = 11, BANGS = 12);
    ENUM(PART_MOVE_RANGE_TYPE, SQUARE = 1, CIRCLE = 2, FACE = 3);
    ENUM(SET_GET_TYPE, FREE = 1, CHALLENGE = 2, DIA = 3);

    static constexpr std::string_view SAVE_DATA_LABEL = "ServerAvatarMstData";
    // OnRead hands the stored version to IsReadable before it loads anything. Placements are read
    // back by position, so a change to what is written calls for a new version here.
    static constexpr std::string_view SAVE_DATA_VERSION = "10";
    static constexpr std::string_view SP_NAME_NONE = "txt_nasi";  // the picture that means "no part"
    static constexpr int32_t PARTS_ID_NONE = -1;

    struct AvatarGenreData {
        int32_t m_id = 0;
        PARTS_GENRE m_genre{};
        std::string m_iconImgFileName;
        int32_t m_order = 0;  // the lowest is drawn in front
        PART_MOVE_RANGE_TYPE m_moveRangeType = PART_MOVE_RANGE_TYPE::SQUARE;
        int32_t m_rangeWidth = 0;
        int32_t m_rangeHeight = 0;
        int32_t m_viewNum = 0;  // sets of the genre that an avatar wears at once

        void Fields(auto& field) {
            field("id", m_id)
                .Known("genre", m_genre)("icon_name", m_iconImgFileName)("view_order", m_order)(
                    "move_type", m_moveRangeType)("range_w", m_rangeWidth)("range_h", m_rangeHeight)(
                    "view_num", m_viewNum);
        }
    };
    struct AvatarPartsData {
        int32_t m_id = 0;
        PARTS_GENRE m_genre{};
        int32_t m_atlasNo = 0;
        std::string m_imgFileName;

        void Fields(auto& field) {
            field("id", m_id).Known("genre", m_genre)("atlas_no", m_atlasNo)("file_name", m_imgFileName);
        }
    };
    struct AvatarSetData {
        struct PartsInfo {
            int32_t m_partsId = 0;
            // Where the part sits in the set's icon; the avatar itself uses the two positions
            // below.
            Vec2 m_iconPos;
            Vec2 m_avatarPos;
            Vec2 m_avatarOffsetPos;
            // True if the part is mirrored; the last of the eight values in the server's text.
            bool m_revers = false;

            void OnWrite(ByteWriter& w) const;
            void OnRead(ByteReader& r);
        };

        // The index counts placements within this set and is not a part id.
        const PartsInfo* GetPartsInfo(int32_t index) const;
        Row<AvatarPartsData> GetPartsDataFromSetPartsIndex(int32_t index) const;
        std::string ToStringPartsInfos() const;

        int32_t m_id = 0;
        PARTS_GENRE m_genre{};
        // Unique at best within its genre, so a lookup by it needs the genre as well; m_id finds a
        // set without one.
        int32_t m_genreSetId = 0;  // how a saved avatar names it
        std::string m_setName;
        std::vector<PartsInfo> m_partsInfos;
        SET_GET_TYPE m_getType = SET_GET_TYPE::FREE;
        int32_t m_getTypeParam = 0;  // the challenge that rewards it, or its price
        // Exactly 1 lets GetAvatarSetDataListRandom keep the set; other values drop it.
        int32_t m_random = 0;
        // Exactly 1 means open; IsOpenSetData is the place to ask, as it also heeds the debug
        // switch.
        int32_t m_open = 0;

        // The keys belong to the data format, "ramdom" in that spelling included: a member can be
        // renamed freely, a key cannot. The placements go through ReadPartsInfos because they come
        // as one text and not as a plain value.
        void Fields(auto& field) {
            field("id", m_id)
                .Known("genre", m_genre)("genre_set_id", m_genreSetId)("name", m_setName)
                .Own(m_partsInfos, ReadPartsInfos)("get_type", m_getType)("get_type_param", m_getTypeParam)(
                    "ramdom", m_random)("open", m_open);
        }
        // Takes the whole row and fetches "part_infos" itself; throws JsonFormatError if the
        // number of values is not a multiple of eight.
        static std::vector<PartsInfo> ReadPartsInfos(const MyJsonObject& row);
    };

    static std::string GetAtlasNameGenre(PARTS_GENRE genre, int32_t atlasNo);

    bool ExistsData() const { return _exists; }
    // Not const, as the first call fills m_orderAscGenre. The result is a reference to that
    // member, so copy it to keep it longer than this object.
    const std::vector<PARTS_GENRE>&
    GetOrderAscGenre();  // from the back to the front; kept from the first call
    Row<AvatarGenreData> GetAvatarGenreData(PARTS_GENRE genre) const { return m_avatarGenreData.Get(genre); }
    Row<AvatarPartsData> GetAvatarPartsData(int32_t id) const { return m_avatarPartsData.Get(id); }
    // Returns the list by value, so a caller can sort or filter it without touching the table.
    std::vector<Row<AvatarSetData>> GetAvatarSetDataList(PARTS_GENRE genre) const {
        return m_avatarSetData.Get(genre);
    }
    std::vector<Row<AvatarSetData>> GetAvatarSetDataListRandom(PARTS_GENRE genre) const;
    std::vector<int32_t> GetAvatarSetDataIdList(SET_GET_TYPE getType) const;
    bool IsOpenSetData(const AvatarSetData& set) const;
    // Three numbers can name a set: its position in the genre's list here, its m_genreSetId in the
    // next method, and its m_id in the one after. They are all int32_t, so the compiler will not
    // notice a mix-up.
    Row<AvatarSetData> GetAvatarSetData(PARTS_GENRE genre, int32_t index) const;
    Row<AvatarSetData> GetAvatarSetDataFromSetId(PARTS_GENRE genre, int32_t setId) const;
    Row<AvatarSetData> GetAvatarSetDataFromId(int32_t id) const { return m_avatarSetDataIdMap.Get(id); }
    int32_t GetAvatarSetDataIndex(PARTS_GENRE genre, const AvatarSetData& set) const;  // 0 for a stranger too

    void ReadResponseGenre(const MyJsonObject* responseData);  // "mst_avatar_genre"
    void ReadResponseParts(const MyJsonObject* responseData);  // "mst_avatar_part"
    void ReadResponseSet(const MyJsonObject* responseData);    // "mst_avatar_set"

    void OnSetDefault() override;
    void OnWrite(ByteWriter& w) override;
    void OnRead(ByteReader& r, const std::string& readVersion) override;

private:
    void SetSets(const NewRows<AvatarSetData>& sets);
    // To be called after any of the three tables is replaced, or ExistsData goes on giving the old
    // answer.
    void SetExists();

    OrderedMap<PARTS_GENRE, Row<AvatarGenreData>> m_avatarGenreData;
    OrderedMap<int32_t, Row<AvatarPartsData>> m_avatarPartsData;
    // The order within a list matters, because GetAvatarSetData and GetAvatarSetDataIndex count
    // positions in it.
    OrderedMap<PARTS_GENRE, std::vector<Row<AvatarSetData>>> m_avatarSetData;
    // The same sets as above by m_id; not saved, but rebuilt by SetSets.
    OrderedMap<int32_t, Row<AvatarSetData>> m_avatarSetDataIdMap;
    // Empty means not worked out yet.
    std::vector<PARTS_GENRE> m_orderAscGenre;
    bool _exists = false;
};

}  // namespace game
