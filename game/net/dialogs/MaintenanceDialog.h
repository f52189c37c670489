// Shown over everything while the server is closed. The only ways on are out of the game and to the support
// desk.
#pragma once
#include "engine/base/DateTime.h"
#include "engine/kernel/PerPhone.h"
#include "game/master/ServerData.h"
#include "game/ui/CommonDialog2.h"

namespace game {

class MaintenanceDialog : public CommonDialog2 {
public:
    static constexpr int32_t DIALOG_WIDTH = 780;
    static constexpr int32_t DIALOG_HEIGHT = 860;

    static MaintenanceDialog* instance();  // made at first use; null while the phone ends

    void Init(bool createDefaultLabelFlg = true) override;
    void SetInfo(ServerData::MaintenanceType type, std::string_view text, DateTime start, DateTime end);

private:
    static constexpr PerPhone<Ref<MaintenanceDialog>> s_instance;
    Ref<CommonButton2> m_buttonQuitApp, m_buttonSupport;
};

}  // namespace game
