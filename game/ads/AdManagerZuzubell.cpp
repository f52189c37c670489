#include "game/ads/AdManagerZuzubell.h"

#include "engine/kernel/Phone.h"
#include "engine/kernel/Scene.h"
#include "game/record/OptionSaveData.h"
#include "game/core/Util.h"

namespace game {

AdManagerZuzubell* AdManagerZuzubell::instance() {
    if (!*_instance) {
        if (Phone::Current().IsEnding()) return nullptr;
        *_instance = Util::CreateObject<AdManagerZuzubell>(nullptr, "AdManagerZuzubell");
        Scenes::MakePersistent((*_instance)->gameObject());
    }
    return _instance->get();
}

Routine AdManagerZuzubell::Init() { co_return; }

void AdManagerZuzubell::SetVisibleBunner(bool visible) {
    flgCreateBunner = visible && OptionSaveData::instance().GetAdViewSetting();
}

void AdManagerZuzubell::ShowMovie(Action<bool> onFinish) { onFinish(false); }

Routine AdManagerZuzubell::ReadyInterstitial(float) { co_return; }

Routine AdManagerZuzubell::ShowInterstitial() { co_return; }

}  // namespace game
