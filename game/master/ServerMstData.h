// The master data: tables that the server owns and this phone keeps a copy of, so that it starts without them
// being sent again. This record knows the version held and hands a reply's block to the tables.
#pragma once
#include "game/core/BaseSaveData.h"

namespace game {

class MyJsonObject;

class ServerMstData : public Record<ServerMstData> {
public:
    static constexpr std::string_view SAVE_DATA_LABEL = "ServerMstData";
    static constexpr std::string_view SAVE_DATA_VERSION = "6";

    int32_t verMst() const { return ExistsData() ? _verMst : 0; }  // sent with every request
    bool ExistsData() const;                                       // all nine tables hold rows
    // Fills the tables that the block holds. They are saved together, once all of them hold rows.
    void ReadResponse(const MyJsonObject* responseData);  // "mst_data"

    void OnSetDefault() override { _verMst = 0; }
    void OnWrite(ByteWriter& w) override;
    void OnRead(ByteReader& r, const std::string& readVersion) override;

private:
    int32_t _verMst = 0;
};

}  // namespace game
