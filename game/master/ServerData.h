// What the game server has told this phone: its clock, its state and the numbers that tune the game. Lives
// until the game ends; a fresh start begins from the values below.
#pragma once
#include <string>

#include "engine/base/DateTime.h"
#include "engine/base/Enum.h"
#include "engine/kernel/Phone.h"
#include "game/Game.h"

namespace game {

class MyJsonObject;

class ServerData : public Singleton<ServerData> {
public:
    ENUM(MaintenanceType, NONE = 0, PERIODICAL = 1, EMERGENCY = 2);

    // Every date of the game is taken from here: the server's wall clock, whatever the phone's own says.
    static DateTime Now();
    static DateTime Today();  // its midnight

    void OnInit();
    void ReadResponceSystem(const MyJsonObject& system);
    void ReadResponceUpdateApp(const MyJsonObject& updateApp);
    void ReadResponceMaintenance(const MyJsonObject& maintenance);
    void ReadResponseDefine(const MyJsonObject& define);  // a key that is missing reads 0

    DateTime serverTime;
    DateTime updateTime;  // the phone's clock when serverTime came
    std::string token;    // shown to the room service
    bool forceVerUp = false;
    std::string forceVerUpText;
    MaintenanceType maintenanceType = MaintenanceType::NONE;  // once set, every call ends at its dialog
    DateTime maintenanceStart;
    DateTime maintenanceEnd;
    std::string maintenanceBody;

    int32_t constVer = 5;
    int32_t friendMaxNum = 99;
    int32_t blockMaxNum = 99;
    int32_t life_initnum = 5;
    int32_t life_healtime = 900;  // seconds until a life comes back
    int32_t lifecase_maxnum = 5;
    int32_t life_limit = 0;  // below it a life can be earned with a film
    int32_t award_enquete_num = 0;
    int32_t gachaUseNum = 5;
    std::string resUrl;  // where the asset packs lie
    std::string helpUrl;
    int32_t interstitialDisplayNum = 1;
    bool flgReviewOff = true;
    int32_t termsOfServiceVer = 0;
    int32_t realtimeProtocolUDPVer = 0;
    float realtimeKeepAliveInBackGround = 5.0f;  // seconds
    float realtimeReconnectWaitTimeMax = 20.0f;  // seconds
};

}  // namespace game
