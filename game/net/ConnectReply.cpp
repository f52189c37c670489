// What a call does with its reply: the code, then every block to the record that it is for.
#include "engine/base/Text.h"
#include "engine/kernel/Log.h"
#include "game/master/ServerAssetBundleData.h"
#include "game/master/ServerData.h"
#include "game/master/ServerGiftData.h"
#include "game/master/ServerMstData.h"
#include "game/master/ServerNewsData.h"
#include "game/master/ServerTriggerData.h"
#include "game/net/ConnectWebRequestObject.h"
#include "game/net/RPCManager.h"
#include "game/record/FriendDataManager.h"
#include "game/record/ServerRankingDataManager.h"
#include "game/record/ServerUserAvatarData.h"
#include "game/record/ServerUserCheckZodadoData.h"
#include "game/record/ServerUserTwoNameData.h"
#include "game/record/UserCharangeInfoSaveData.h"
#include "game/record/UserDataManager.h"
#include "game/record/UserLifeData.h"
#include "game/record/UserRecordCommonData.h"
#include "game/record/UserSaveData.h"

namespace game {

namespace {

using Code = ConnectWebRequestObject::ResponseCode;
using Type = ConnectWebRequestObject::ConnectType;

// The record is told which ranking this is by the form that was sent, not by the block.
void ReadRanking(const MyJsonObject& block, const ConnectForm& form) {
    using Rankings = ServerRankingDataManager;
    // A field that wasn't sent, or not as a number, falls back to the given choice: without
    // "rtype" it is ONLINE.
    const auto asked = [&](const char* name, auto otherwise) {
        return EnumOr(FormNumber(form, name, static_cast<int32_t>(otherwise)), otherwise);
    };
    Rankings::instance().ReadResponseData(&block, asked("rtype", Rankings::RankingType::ONLINE),
                                          asked("stype", Rankings::RankingCategory::SCORE),
                                          asked("vtype", Rankings::RankingViewType::ALL),
                                          asked("rnum", Rankings::GetNumType::GET_5));
}

// Ties a key of the reply to the function that hands its block on. These are plain function
// pointers, so the lambdas can't capture; what they need comes from the block, the form or a
// singleton.
struct BlockRow {
    std::string_view key;
    void (*apply)(const MyJsonObject& block, const ConnectForm& form);
};
// ApplyBlocks walks this table from top to bottom, so the order here decides, not the one in the
// reply: "restore" is applied before "user_data" wherever the two stand. A new block needs only a
// row.
constexpr BlockRow BLOCKS[] = {
    {"define", [](auto& block, auto&) { ServerData::instance().ReadResponseDefine(block); }},
    {"mst_data", [](auto& block, auto&) { ServerMstData::instance().ReadResponse(&block); }},
    {"resource", [](auto& block, auto&) { ServerAssetBundleData::instance().ReadResponseResourse(&block); }},
    {"life_data", [](auto& block, auto&) { UserLifeData::instance().ReadResponse(block); }},
    {"restore", [](auto& block, auto&) { UserSaveData::instance().ReadResponseRestore(block); }},
    {"user_data", [](auto& block, auto&) { UserSaveData::instance().ReadResponse(block); }},
    {"user_item", [](auto& block, auto&) { UserSaveData::instance().ReadResponseItem(block); }},
    {"target_user",
     [](auto& block, auto&) {
         // This block is a list, with one call for each player in it.
         EachRow(&block, [](const MyJsonObject& row) { UserDataManager::instance().ReadResponse(row); });
     }},
    {"user_avatar", [](auto& block, auto&) { ServerUserAvatarData::instance().ReadResponce(block); }},
    {"user_twoname", [](auto& block, auto&) { ServerUserTwoNameData::instance().ReadResponce(block); }},
    {"friend", [](auto& block, auto&) { FriendDataManager::instance().ReadResponse(block); }},
    {"gift", [](auto& block, auto&) { ServerGiftData::instance().ReadResponse(&block); }},
    {"transcode", [](auto& block, auto&) { UserSaveData::instance().ReadResponseTransCode(block); }},
    {"news_all", [](auto& block, auto&) { ServerNewsData::instance().ReadResponseAll(&block); }},
    {"news_user", [](auto& block, auto&) { ServerNewsData::instance().ReadResponseUser(&block); }},
    {"warning", [](auto& block, auto&) { ServerNewsData::instance().ReadResponseWarnig(&block); }},
    {"ranking", ReadRanking},
    {"trigger_data", [](auto& block, auto&) { ServerTriggerData::instance().ReadResponseData(&block); }},
    {"room_data",
     [](auto& block, auto&) {
         // A block without the field sets the room to -1 instead of keeping the former one.
         RPCManager::instance().pgm->roomId = block.GetFieldInt("create_room_id", -1);
     }},
    {"daily",
     [](auto& block, auto&) {
         ServerUserCheckZodadoData::instance().ReadResponse(block);
         ServerUserCheckZodadoData::instance().Save();
     }},
    {"app_data",
     [](auto& block, auto& form) {
         // The player whose records these are is known only from the request. If targetid isn't a
         // number or "savedata" is absent, the block is skipped.
         const FormValue* target = form.Find("targetid");
         const int32_t* userId = target ? std::get_if<int32_t>(target) : nullptr;
         const MyJsonObject* records = block["savedata"];
         if (userId && records) UserRecordCommonData::instance().ReadResponse(*userId, *records);
     }},
    {"user_challenge", [](auto& block, auto&) { UserCharangeInfoSaveData::instance().ReadResponse(block); }},
};

struct BanRow {
    Code code;
    std::string_view reason;
};
// Only the codes listed here set m_banFlag. Each reason is the first half of a sentence that
// BanText completes.
constexpr BanRow BANS[] = {
    {Code::ERROR_BAN_ACCOUNT_NAME, "不適切な名前を使用していたため"},
    {Code::ERROR_BAN_ACCOUNT_ICON, "不適切な写真を使用していたため"},
    {Code::ERROR_BAN_ACCOUNT_COMMON, "禁止行為を確認したため"},
};

std::string BanText(const MyJsonObject& root, std::string_view reason) {
    // The server's own text takes precedence; a missing and an empty one both lead to the built-in
    // sentence.
    const MyJsonObject* message = root["ban_message"];
    const std::string body = message ? ReadLines(*message, "body") : std::string();
    if (!body.empty()) return body;
    return std::string(reason) +
           "、\nお客様のアカウントを停止しました。\n\n"
           "もし身に覚えがない場合は、\nお手数ですが「問い合わせ」\nよりご確認ください。";
}

}  // namespace

// Applies the code before the blocks, so that an exception from a block comes when the code and
// its flags are already set. The exception is caught here, which lets StartConnect go on to finish
// the call.
void ConnectWebRequestObject::ParseResponse(const HttpReply& reply) {
    try {
        constexpr std::size_t BIGGEST = 8u << 20;  // unpacked it takes sixty times as much
        // A body of more than 8 << 20 = 8388608 bytes isn't parsed; an empty text takes its place.
        const MyJsonObject root(reply.body.size() <= BIGGEST ? reply.body : std::string());
        ApplyCode(root);
        ApplyBlocks(root);
    } catch (const std::exception& error) {
        LogWarning("Connect Error = " + std::string(error.what()));
        // What has been applied stays. The caller must not wait for ever for the rest.
        if (!m_flgDontThrowExcecption) {
            // With m_flgDontThrowExcecption set, the exception is only logged, and the code and
            // errorFlg keep what they held.
            responseCode = ResponseCode::ERROR_COMMON;
            errorFlg = true;
        }
    }
    LogInfo(Summary());
}

void ConnectWebRequestObject::ApplyCode(const MyJsonObject& root) {
    // Without a "system" block the code stays as it was before the reply, ERROR_NONE_DEFINED after
    // Init, and so counts as an error. A block without "response" counts as 500.
    if (const MyJsonObject* system = root["system"]) {
        // A code of a later server stays a number without a name: an error like any other.
        responseCode = static_cast<ResponseCode>(system->GetFieldInt("response", 500));
    }
    errorFlg = responseCode != ResponseCode::SUCCESS;
    if (responseCode == ResponseCode::ERROR_INHERID_USER) {
        // This flag, like m_banFlag below, makes EndsForGood true, so StartConnect leaves out
        // ConnectFinish and isDone stays false.
        m_appEndFlag = true;
        m_errorMsg = "この端末のデータは\n他の端末に引き継がれたため\n起動することができません";
        LogWarning("the player has moved to another device; what he left is in " +
                   Phone::Current().Options().dataFolder);
    }
    // The codes in the table differ, so at most one row matches, and the loop needs no break.
    for (const BanRow& ban : BANS) {
        if (ban.code != responseCode) continue;
        m_banFlag = true;
        m_errorMsg = BanText(root, ban.reason);
    }
    if (responseCode == ResponseCode::ERROR_MAINTENANCE) {
        // If the block is missing, ServerData isn't told of the maintenance, and only the code and
        // errorFlg show it.
        if (const MyJsonObject* block = root["maintenance"])
            ServerData::instance().ReadResponceMaintenance(*block);
    }
    if (responseCode == ResponseCode::ERROR_FORCE_UPDATE) {
        if (const MyJsonObject* block = root["update_app"])
            ServerData::instance().ReadResponceUpdateApp(*block);
    }
    // Last: a clock that can't be read must not hide what the code says.
    if (const MyJsonObject* system = root["system"]) ServerData::instance().ReadResponceSystem(*system);
}

// Runs for error codes too: whatever blocks the reply carries are applied. The form goes along
// because some blocks make sense only together with what was asked.
void ConnectWebRequestObject::ApplyBlocks(const MyJsonObject& root) {
    // A missing block changes nothing, with one exception: after a successful TRANSITION, a
    // missing "daily" empties the stored days.
    for (const BlockRow& row : BLOCKS) {
        if (const MyJsonObject* block = root[row.key]) {
            row.apply(*block, dicTypeFormData);
        } else if (row.key == "daily" && connectType == Type::TRANSITION && responseCode == Code::SUCCESS) {
            // The days on this phone were another account's.
            ServerUserCheckZodadoData::instance().Clear();
            // Saved at once, or the former days would still be in the stored copy.
            ServerUserCheckZodadoData::instance().Save();
        }
    }
}

std::string ConnectWebRequestObject::Summary() const {
    // Outside development builds the text is empty, and the form isn't described at all.
    if constexpr (!DEVELOPMENT) return {};
    // The number is logged beside the name, since ApplyCode lets through codes that the enum
    // doesn't know.
    const std::string_view name = EnumName(responseCode);
    return Format("=== Coonect ParseResponse ConnectType:{0} ===\nDateTime:{1}\nSend Param\n{2}",
                  EnumName(connectType), DateTime{Time::WallTicks()}.Format("yyyy-MM-dd HH:mm:ss ms:fff"),
                  DescribeForm(dicTypeFormData)) +
           Format("ParseResponse responseCode:{0}({1})", name, static_cast<int32_t>(responseCode));
}

}  // namespace game
