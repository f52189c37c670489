/*
 * Keeps a record in Preferences as three texts: version, Base64 body and CRC-32 of the raw bytes.
 * Load checks the body before OnRead sees it, and falls back to OnSetDefault when something is
 * wrong. Save writes through OnWrite and adds the check value to a running sum that goes into the
 * state hash. The label must be set first, as Load and Save do nothing without it.
 */
#include "game/core/BaseSaveData.h"

#include <exception>

#include "engine/base/Digest.h"
#include "engine/base/Text.h"
#include "engine/kernel/Journal.h"
#include "engine/kernel/Log.h"
#include "engine/store/Preferences.h"

namespace game {

namespace {

// Label "OptionSaveData" and end ".body" give "OptionSaveData.body".
std::string Key(const std::string& label, std::string_view end) { return label + std::string(end); }

// All that was saved is part of what a replay must reproduce.
class SavedBodies : public Singleton<SavedBodies> {
public:
    SavedBodies() {
        Phone::Current().OnHash() += Bind(this, [this](StateHash& hash) { hash.Add(m_sum); });
    }
    // The factor makes the order count: from 0, adding 1 then 2 gives 33, adding 2 then 1 gives
    // 63.
    void Add(uint32_t checkValue) { m_sum = m_sum * 31 + static_cast<int64_t>(checkValue); }

private:
    int64_t m_sum = 0;
};

}  // namespace

void BaseSaveData::Load() {
    if (label.empty()) return;
    Preferences& store = Preferences::instance();
    std::string storedVersion = store.Get(Key(label, SAVE_KEY_VERSION));
    std::string body = store.Get(Key(label, SAVE_KEY_BODY));
    std::string crc = store.Get(Key(label, SAVE_KEY_CRC));
    // Only when all three are missing is the record new; a partial one goes through the checks and
    // is logged if damaged.
    if (storedVersion.empty() && body.empty() && crc.empty()) {
        OnSetDefault();
        Save();
        return;
    }

    std::string problem;
    std::optional<Bytes> bytes = Base64Decode(body);
    if (!bytes) {
        problem = "no Base64";
    } else if (ParseLong(crc) != static_cast<int64_t>(Crc32(*bytes))) {
        problem = "wrong check value";
    } else {
        ByteReader reader(*bytes);
        try {
            OnRead(reader, storedVersion);
            if (!reader.Ok()) problem = "cut short";
        } catch (const std::exception& error) {
            problem = error.what();
        }
    }
    if (!problem.empty()) {
        LogWarning(label + " is damaged (" + problem + ") and starts anew");
        OnSetDefault();
    }
    // Another version is no damage: OnRead may leave the defaults in place, and the record is then
    // stored under the current version.
    if (!problem.empty() || storedVersion != version) Save();
}

void BaseSaveData::Save() {
    if (label.empty()) return;
    ByteWriter writer;
    OnWrite(writer);
    Preferences& store = Preferences::instance();
    store.Set(Key(label, SAVE_KEY_VERSION), version);
    store.Set(Key(label, SAVE_KEY_BODY), Base64Encode(writer.Written()));
    const uint32_t checkValue = Crc32(writer.Written());
    store.Set(Key(label, SAVE_KEY_CRC), ToText(checkValue));
    // Only counted if the sum already exists; saving does not create it.
    if (auto* saved = SavedBodies::instanceOrNull()) saved->Add(checkValue);
    store.Flush();
}

void BaseSaveData::Delete() {
    Preferences& store = Preferences::instance();
    for (std::string_view end : {SAVE_KEY_VERSION, SAVE_KEY_BODY, SAVE_KEY_CRC})
        store.Delete(Key(label, end));
}

bool BaseSaveData::IsReadable(const std::string& readVersion) {
    if (readVersion == version) return true;
    OnSetDefault();
    return false;
}

}  // namespace game
