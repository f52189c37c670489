/*
 * Logs an address that could not be opened and shows it in a dialog, whose object is made once per
 * phone and then used again.
 */
#include "game/scene/TellAddress.h"

#include "engine/kernel/Log.h"
#include "engine/kernel/PerPhone.h"
#include "game/scene/SceneDialogs.h"
#include "game/ui/UIRootSystem.h"

namespace game {
namespace {

constexpr Vec2 SIZE{700.0f, 460.0f};
constexpr PerPhone<Ref<SceneDialogs>> s_dialogs;

}  // namespace

void TellAddress(const std::string& address) {
    // What follows is a whole letter, perhaps with an account's code in it.
    const std::string place = address.substr(0, address.find('?'));
    // Only the part before the question mark is logged or shown; without one, find gives npos and
    // the whole address stays.
    LogWarning("nothing here opens " + place);
    const UIRootSystem* root = UIRootSystem::instance();
    if (!root) return;
    if (!*s_dialogs) {
        *s_dialogs = SceneDialogs::Create(*root->PanelTransform()->GetComponent<UIPanel>());
        (*s_dialogs)->m_panelMessage->SetSortingLayer(root->SortingLayer());
    }
    std::string text = "画像を開けませんでした。\n保存した場所：\n" + place;
    // This matches https as well.
    if (place.starts_with("http")) text = "ブラウザを開けませんでした。\nページのアドレス：\n" + place;
    if (place.starts_with("mailto:")) {
        // For "mailto:someone?subject=x" this is "someone"; an empty one drops the line with the
        // recipient.
        const std::string to = place.substr(place.find(':') + 1);
        text = "メールを開けませんでした。" + (to.empty() ? "" : "\n宛先：\n" + to);
    }
    (*s_dialogs)->StartRoutine((*s_dialogs)->Tell(std::move(text), SIZE));
}

}  // namespace game
