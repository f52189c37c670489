/*
 * Takes over what the server's replies say about its clock, forced updates, maintenance and tuning
 * numbers. ReadResponceSystem also sets the clock offset, on which Now and Today depend.
 * Maintenance fields that are not sent keep their values, while ReadResponseDefine overwrites all
 * of its own.
 */
#include "game/master/ServerData.h"

#include "engine/kernel/Log.h"
#include "game/core/Constants.h"
#include "game/master/MasterTable.h"

namespace game {

DateTime ServerData::Now() { return {Time::ServerTicks()}; }
DateTime ServerData::Today() { return Now().Date(); }

void ServerData::OnInit() {
    const DateTime now{Time::WallTicks()};
    serverTime = updateTime = maintenanceStart = maintenanceEnd = now;
}

void ServerData::ReadResponceSystem(const MyJsonObject& system) {
    // "vup_app" takes precedence; "update_app" counts where the first is not sent.
    forceVerUp = system.GetFieldInt(system.HasField("vup_app") ? "vup_app" : "update_app") != 0;
    if (system.HasField("token")) token = system.GetFieldString("token");
    serverTime = ReadDate(system, "date");
    updateTime = {Time::WallTicks()};
    // The offset is server minus phone: a server at 12:05 and a phone at 12:00 give plus five
    // minutes. Both times must be taken together, or the delay between them would end up in the
    // offset.
    Time::SetServerOffset(serverTime.ticks - updateTime.ticks);
}

void ServerData::ReadResponceUpdateApp(const MyJsonObject& updateApp) {
    forceVerUpText = updateApp.GetFieldString("ver_app_text", forceVerUpText);
}

void ServerData::ReadResponceMaintenance(const MyJsonObject& maintenance) {
    if (maintenance.HasField("type")) {
        const int32_t type = maintenance.GetFieldInt("type");
        // A type number that the enum does not know is treated as an emergency.
        maintenanceType = EnumOr(type, MaintenanceType::EMERGENCY);
    }
    if (maintenance.HasField("start")) maintenanceStart = ReadDate(maintenance, "start");
    if (maintenance.HasField("end")) maintenanceEnd = ReadDate(maintenance, "end");
    if (maintenance.HasField("body")) maintenanceBody = ReadLines(maintenance, "body");
}

void ServerData::ReadResponseDefine(const MyJsonObject& define) {
    // Missing or below 1 means the built-in constant, so a wait is not set to 0 seconds: 0 gives
    // the constant, 8 gives 8.0.
    const auto secondsOr = [&](std::string_view key, float otherwise) {
        const int32_t seconds = define.GetFieldInt(key);
        return seconds < 1 ? otherwise : static_cast<float>(seconds);
    };
    constVer = define.GetFieldInt("ver_def");
    friendMaxNum = define.GetFieldInt("friend_maxnum");
    blockMaxNum = define.GetFieldInt("block_maxnum");
    life_initnum = define.GetFieldInt("life_initnum");
    life_healtime = define.GetFieldInt("life_healtime");
    lifecase_maxnum = define.GetFieldInt("lifecase_maxnum");
    // Unlike the other numbers here, a missing limit becomes 99 and not 0.
    life_limit = define.GetFieldInt("life_limit", 99);
    award_enquete_num = define.GetFieldInt("lifenum_enquete");
    gachaUseNum = define.GetFieldInt("gacha_usenum");
    resUrl = define.GetFieldUrl("resource_url");
    helpUrl = define.GetFieldUrl("help_url");
    interstitialDisplayNum = define.GetFieldInt("istad_disp_cnt");
    flgReviewOff = define.GetFieldInt("review_off_flg") == 1;
    termsOfServiceVer = define.GetFieldInt("ver_tos");
    realtimeProtocolUDPVer = define.GetFieldInt("p_p_apver");
    realtimeKeepAliveInBackGround =
        secondsOr("p_keep_alive_bg", Constants::REALTIME_KEEP_ALIVE_IN_BACKGROUND);
    realtimeReconnectWaitTimeMax = secondsOr("p_rc_wait_max", Constants::REALTIME_RECONNECT_WAIT_TIME_MAX);
    // Lists the received keys and values in development builds alone.
    if constexpr (DEVELOPMENT) {
        std::string text = "ServerData.ReadResponceDefine ----------------------------------";
        for (const std::string& key : define.keys) text += "\n" + key + ":" + define.GetFieldString(key);
        LogInfo(std::move(text));
    }
}

}  // namespace game
