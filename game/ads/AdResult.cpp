/*
 * Queues a small record for each advertisement result, by kind, and sends the queues to the ad
 * server. Add is the way in: it saves the queues to a file and starts sending as resultSendMode
 * demands, while starting or resuming the game sends what is left in InBoot mode. Sending goes
 * kind by kind and drops only what the server has accepted. The file also holds the two switches,
 * and Save and Load must agree on its layout byte for byte.
 */
#include "game/ads/AdResult.h"

#include <algorithm>
#include <cctype>
#include <filesystem>
#include <iterator>

#include "engine/base/Bytes.h"
#include "engine/device/Device.h"
#include "engine/kernel/Log.h"
#include "engine/store/WholeFile.h"
#include "game/ads/Connector.h"

namespace game {
namespace {

constexpr size_t SEND_COUNT = 100;  // so many are sent whatever the mode

// By kind.
template <class Id>
std::string CodeOf(uint8_t id) {
    return AdConfig::Id2Code(static_cast<Id>(id));
}
struct KindRow {
    std::string_view request, event;
    std::string (*code)(uint8_t id);
};
// Indexed by Kind, so the rows stand in the order BANNER, MOVIE, INTERSTITIAL.
constexpr KindRow KIND_ROWS[] = {
    {"exec_ad_result", "banner_", &CodeOf<AdNetworkId>},
    {"exec_ad_result_movie", "movie_", &CodeOf<AdNetworkMovieId>},
    {"exec_ad_result_interstitial", "interstitial_", &CodeOf<AdNetworkInterstitialId>},
};

std::string Lower(std::string_view text) {
    std::string lower(text);
    // The parameter is unsigned because std::tolower is undefined for negative values other than
    // EOF.
    std::ranges::transform(lower, lower.begin(), [](unsigned char c) { return std::tolower(c); });
    return lower;
}

}  // namespace

void AdResult::OnMade() { Load(); }

void AdResult::SendInBoot() {
    if (resultSendMode == AdConfig::ResultSendMode::InBoot) SendResult();
}

void AdResult::Add(Kind kind, Record record, std::string_view type, std::string_view network) {
    // In this mode nothing new is logged or kept, but records from before stay in the queue.
    if (resultSendMode == AdConfig::ResultSendMode::Stop) return;
    if (enableAnalytics) {  // there is no service that counts them; developers read along
        LogInfo(std::string(KIND_ROWS[kind].event) + Lower(type) + " " + Lower(network));
    }
    m_results[kind].push_back(record);
    Save();
    // In InBoot mode 99 records of one kind wait for the next start or resume, and the 100th sends
    // them at once. The count is per kind, but SendResult then sends all kinds.
    if (resultSendMode != AdConfig::ResultSendMode::InBoot || m_results[kind].size() >= SEND_COUNT)
        SendResult();
}

void AdResult::SendResult() {
    const bool hasAny = std::ranges::any_of(m_results, [](const auto& results) { return !results.empty(); });
    // A second run beside the first would send the same records twice.
    if (hasAny && !m_connecting) StartRoutine(_SendResult());
}

// Each kind is forgotten as soon as the server has it, so that a later failure makes none count twice.
Routine AdResult::_SendResult() {
    m_connecting = true;
    for (int kind = 0; kind < KINDS; ++kind) {
        // Counted before the wait, since Add may append meanwhile. If 3 are sent and 2 arrive, the
        // first 3 of 5 are erased and the 2 new ones stay.
        const size_t count = m_results[kind].size();
        if (count == 0) continue;
        PackList batch;
        for (const Record& record : m_results[kind])
            batch.push_back(PackMap{{"result_type", static_cast<int>(record.resultType)},
                                    {"ad_code", KIND_ROWS[kind].code(record.networkId)}});
        auto reply = std::make_shared<AdReply>();
        co_await AskAdServer(std::string(KIND_ROWS[kind].request), {{"result", std::move(batch)}}, reply);
        // This kind and those after it stay queued for a later send.
        if (!reply->success) break;
        m_results[kind].erase(m_results[kind].begin(),
                              m_results[kind].begin() + static_cast<std::ptrdiff_t>(count));
        // Saved after each kind, so a restart doesn't send accepted records again.
        Save();
    }
    m_connecting = false;
}

std::string AdResult::Path() const {
    const std::string& folder = Device::instance().DataFolder();
    return folder.empty() ? "" : folder + "/" + std::string(FILE_NAME);
}

// Banners, movies, the two switches, and interstitials, which came later.
void AdResult::Save() const {
    if (Path().empty()) return;
    ByteWriter w;
    for (int kind = 0; kind < KINDS; ++kind) {
        if (kind == INTERSTITIAL) {
            w.Byte(static_cast<uint8_t>(resultSendMode));
            w.Bool(enableAnalytics);
        }
        // Each queue is its length followed by two bytes a record, result type and then network.
        w.Int32(static_cast<int32_t>(m_results[kind].size()));
        for (const Record& record : m_results[kind]) w.Byte(record.resultType), w.Byte(record.networkId);
    }
    if (!ReplaceFile(Path(), w.Written())) LogWarning("the results of advertisements can't be written");
}

void AdResult::Load() {
    const std::optional<std::string> bytes = ReadFile(Path());
    if (!bytes) return;
    ByteReader r(AsBytes(*bytes));
    for (int kind = 0; kind < KINDS; ++kind) {
        if (kind == INTERSTITIAL) {
            // A value the enum doesn't know falls back to EveryTime.
            resultSendMode =
                EnumFrom<AdConfig::ResultSendMode>(r.Byte()).value_or(AdConfig::ResultSendMode::EveryTime);
            enableAnalytics = r.Bool();
        }
        for (int32_t left = r.Count(2); left > 0; --left) {
            const uint8_t type = r.Byte();
            m_results[kind].push_back({type, r.Byte()});
        }
    }
    // Checked once for the whole file, so after a failure nothing read above can be relied on.
    // Queues and switches go back to their defaults, and the file is removed so the next start
    // doesn't meet it again. The error_code keeps a failed removal from throwing.
    if (r.Ok()) return;
    LogWarning("the results of advertisements can't be read");
    m_results = {};
    resultSendMode = AdConfig::ResultSendMode::EveryTime;
    enableAnalytics = false;
    std::error_code error;
    std::filesystem::remove(Path(), error);
}

}  // namespace game
