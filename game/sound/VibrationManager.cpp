/*
 * Asks the device before the saved option; when either refuses, the call passes without effect or
 * notice.
 */
#include "game/sound/VibrationManager.h"

#include "engine/device/Device.h"
#include "game/record/OptionSaveData.h"

namespace game {

void VibrationManager::Vibration() {
    if (Device::instance().CanVibrate() &&
        OptionSaveData::instance().GetFlag(OptionSaveData::SaveType::VIBRATION))
        Device::instance().Vibrate();
}

}  // namespace game
