#include "game/ads/AdManagerZuzubell.h"

#include "engine/kernel/Phone.h"
#include "engine/kernel/Scene.h"
#include "game/core/Util.h"
#include "game/record/OptionSaveData.h"

namespace game {

Routine AdManagerZuzubell::Init() { co_return; }

void AdManagerZuzubell::SetVisibleBunner(bool visible) {
    flgCreateBunner = visible && OptionSaveData::instance().GetAdViewSetting();
}

void AdManagerZuzubell::ShowMovie(Action<bool> onFinish) { onFinish(false); }

Routine AdManagerZuzubell::ReadyInterstitial(float) { co_return; }

Routine AdManagerZuzubell::ShowInterstitial() { co_return; }

}  // namespace game
