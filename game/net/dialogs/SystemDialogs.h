// Dialogs that lie over every scene and outlast all of them.
#pragma once
#include <string>

#include "game/core/Util.h"
#include "game/ui/UIRootSystem.h"

namespace game {

inline constexpr Order SYSTEM_DIALOG_DEPTH = 0x7FFFFF38;

// Built and in its place, but not shown yet. Null while the phone ends.
template <class T>
T* MakeSystemDialog(std::string name) {
    const UIRootSystem* root = UIRootSystem::instance();
    if (!root) return nullptr;
    T* dialog = Util::CreateObject<T>(root->PanelTransform(), std::move(name), false);
    dialog->Init();
    UIRootSystem::SetLayerSystem(&dialog->gameObject(), root->gameObject().Layer());
    dialog->SetDepth(SYSTEM_DIALOG_DEPTH);
    return dialog;
}

}  // namespace game
