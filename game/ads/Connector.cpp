/*
 * Sends requests to the ad server as MessagePack and turns the answers into checked lists of
 * networks. AskAdServer adds the common fields, waits, makes every value of the answer a text and
 * applies what it says about the log of results; only then does it mark the reply as a success.
 * AdNetworkList::Parse is a second step for the caller, and relies on the values being texts
 * already.
 */
#include "game/ads/Connector.h"

#include <iterator>

#include "engine/base/Text.h"
#include "engine/kernel/Log.h"
#include "engine/net/Http.h"
#include "game/ads/AdResult.h"

namespace game {
namespace {

constexpr float TIME_OUT = 5.0f;  // the start of the game waits for the first list
constexpr int OS_CODE = 0;        // 1 and 2 are phones
constexpr std::string_view ENGINE_VERSION = "1.0";

// Every value travels as a text.
bool TakeTexts(PackValue& value) {
    if (std::holds_alternative<std::monostate>(value.value)) value = "null";
    if (auto* list = std::get_if<PackList>(&value.value)) {
        for (PackValue& entry : *list)
            if (!TakeTexts(entry)) return false;
        return true;
    }
    if (auto* map = std::get_if<PackMap>(&value.value)) {
        for (auto& [key, entry] : *map)
            if (!TakeTexts(entry)) return false;
        return true;
    }
    return value.Text() != nullptr;
}

// The pointer leads into the map itself and holds only while that is unchanged. Null means that
// the key is missing or that its value isn't a text.
const std::string* FindText(const PackValue& map, std::string_view key) {
    const PackValue* value = map.Find(key);
    return value ? value->Text() : nullptr;
}
std::optional<int32_t> FindNumber(const PackValue& map, std::string_view key) {
    const std::string* text = FindText(map, key);
    return text ? ParseInt(*text) : std::nullopt;
}

// What any reply may say about the log of results.
bool ReadResultFields(const PackValue& reply) {
    if (reply.Find("result_send_mode")) {
        const auto mode = FindNumber(reply, "result_send_mode");
        if (!mode) return false;
        AdResult::instance().resultSendMode =
            EnumFrom<AdConfig::ResultSendMode>(*mode).value_or(AdConfig::ResultSendMode::EveryTime);
    }
    if (const std::string* on = FindText(reply, "enable_analytics"))
        AdResult::instance().enableAnalytics = *on == "1";
    return true;
}

bool ReadHouseAds(const PackValue& entry, std::vector<HouseAd>& ads) {
    const PackValue* all = entry.Find("orvane_ads");
    if (!all || !all->List()) return false;
    for (const PackValue& one : *all->List()) {
        const std::string *picture = FindText(one, "image_url"), *click = FindText(one, "click_url"),
                          *scheme = FindText(one, "url_scheme");
        const auto priority = FindNumber(one, "priority");
        if (!picture || !click || !scheme || !priority) return false;
        // The order is that of the fields in HouseAd, with the scheme before the click address.
        // All three are strings, so a swap would compile unnoticed.
        ads.push_back({*picture, *scheme, *click, *priority});
    }
    return true;
}

// A network that nobody knows is left out; one that lacks something fails the whole reply.
template <class Id>
bool ReadNetworks(const PackValue& reply, std::string_view block, std::string_view codeKey,
                  std::vector<AdInfo<Id>>& infos) {
    const PackValue* entries = reply.Find(block);
    // A block that is missing is no error: the list just stays empty.
    if (!entries) return true;
    if (!entries->List()) return false;
    for (const PackValue& entry : *entries->List()) {
        const std::string* code = FindText(entry, codeKey);
        if (!code) return false;
        const AdConfig::Row<Id>* row = AdConfig::FindRow<Id>(*code);
        // Skipped before its priority is read, so damage in an unknown entry doesn't matter.
        if (!row) continue;
        const auto priority = FindNumber(entry, "priority");
        if (!priority) return false;
        AdInfo<Id> info{row->id, {}, *priority};
        for (std::string_view key : row->keys) {
            // Rows can have fewer keys than they have room for; the first empty key ends them.
            if (key.empty()) break;
            const std::string* value = FindText(entry, key);
            // A spot_id has to be readable as a number, yet it is passed on as text like the
            // others.
            if (!value || (key == "spot_id" && !ParseInt(*value))) return false;
            info.parameter.texts.push_back(*value);
        }
        // Decided at compile time, because this template is also used with id types other than
        // AdNetworkId.
        if constexpr (std::is_same_v<Id, AdNetworkId>) {
            if (row->id == AdNetworkId::Orvane && !ReadHouseAds(entry, info.parameter.houseAds)) return false;
        }
        infos.push_back(std::move(info));
    }
    return true;
}

}  // namespace

// The caller shares `reply` and reads it after the wait. On each failure the routine ends early
// without touching it, so `success` keeps its initial false.
Routine AskAdServer(std::string request, PackMap fields, std::shared_ptr<AdReply> reply) {
    const AdConfig& config = AdConfig::instance();
    PackMap body{{"app_code", config.appCode},
                 {"ver_lib", std::string(AdConfig::LIBRARY_VERSION)},
                 {"os_code", OS_CODE},
                 {"ver_app", config.appVersion},
                 {"ver_engine", std::string(ENGINE_VERSION)}};
    body.insert(body.end(), std::make_move_iterator(fields.begin()), std::make_move_iterator(fields.end()));
    const std::shared_ptr<HttpCall> call =
        Http::instance().Send({.url = config.AD_SERVER_URL() + "/index.php/" + request,
                               .isPost = true,
                               .contentType = "application/x-msgpack",
                               .body = EncodePack(std::move(body))});
    co_await Answered(call, TIME_OUT);
    if (!call->IsDone() || call->Reply().HasFailed()) {
        LogInfo("ad server: no answer to " + request + " " + call->Reply().error);
        co_return;
    }
    std::optional<PackValue> answer = DecodePack(call->Reply().body);
    // The order matters: ReadResultFields finds only texts, so TakeTexts must have run. It also
    // means that an answer with a stray number changes no setting in AdResult.
    if (!answer || !answer->Map() || !TakeTexts(*answer) || !ReadResultFields(*answer)) {
        LogWarning("ad server: the answer to " + request + " can't be read");
        co_return;
    }
    reply->fields = std::move(*answer);
    reply->success = true;
}

std::optional<AdNetworkList> AdNetworkList::Parse(const PackValue& reply) {
    AdNetworkList list;
    if (!ReadNetworks(reply, "adnetwork", "ad_code", list.banners) ||
        !ReadNetworks(reply, "movie", "movie_code", list.movies) ||
        !ReadNetworks(reply, "interstitial", "ad_code", list.interstitials))
        return std::nullopt;
    // Unlike a damaged network, a missing or unreadable time doesn't fail the list; it counts as
    // 0.
    list.reloadTime = FindNumber(reply, "reload_time").value_or(0);
    return list;
}

}  // namespace game
