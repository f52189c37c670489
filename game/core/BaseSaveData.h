// The base of everything that outlives a restart of the game. A record says its label, its version, its
// defaults, and how its fields are written and read; what is missing, damaged or of another version becomes
// the defaults.
//
//     class OptionSaveData : public Record<OptionSaveData> {
//     public:
//         static constexpr std::string_view SAVE_DATA_LABEL = "OptionSaveData", SAVE_DATA_VERSION = "3";
//         ...
//
// instance() makes the record at first use: constructor, defaults, Load.
#pragma once
#include <string>

#include "engine/base/Bytes.h"
#include "engine/kernel/Phone.h"
#include "game/Game.h"

namespace game {

class BaseSaveData {
public:
    static constexpr std::string_view SAVE_KEY_VERSION = ".version_res";
    static constexpr std::string_view SAVE_KEY_BODY = ".body";
    static constexpr std::string_view SAVE_KEY_CRC = ".crc";

    virtual ~BaseSaveData() = default;

    virtual void OnInit() {}        // sets label and version, then the defaults
    virtual void OnSetDefault() {}  // every field
    virtual void OnWrite(ByteWriter& w) {}
    // A reader that fails means a damaged record. Of another version nothing is read; see IsReadable().
    virtual void OnRead(ByteReader& r, const std::string& readVersion) {}
    virtual void Clear() { OnSetDefault(); }  // does not save

    void Load();
    void Save();
    void Delete();  // from the store; the fields stay

protected:
    // The first line of every OnRead: false after a fall-back to the defaults.
    bool IsReadable(const std::string& readVersion);

    std::string label;
    std::string version;
};

// A record of which a phone has one.
template <class T>
class Record : public BaseSaveData, public Singleton<T> {
public:
    void OnInit() override {
        label = T::SAVE_DATA_LABEL;
        version = T::SAVE_DATA_VERSION;
        OnSetDefault();
    }
};

}  // namespace game
