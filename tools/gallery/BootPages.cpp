// What the game opens with.
#include "engine/widget/UIPanel.h"
#include "game/boot/BootDownloadBar.h"
#include "game/boot/BootTitle.h"
#include "game/options/InheritDialogs.h"
#include "game/record/AvatarSaveData.h"
#include "game/scene/BaseSceneController.h"
#include "game/scene/SceneObjects.h"
#include "tools/gallery/Pages.h"
#include "tools/gallery/PanelPage.h"

using namespace game;

namespace gallery {
namespace {

// Shows one of the things that may appear while the game starts, chosen by the "subject" setting.
// OnAwake puts up a download bar that stands at 42%, or one of four dialogs by way of Open, and
// leaves every other name to PlayTitle. That one is a routine because "hide" has to wait before
// the title goes.
class Stage : public BaseSceneController {
protected:
    void OnAwake() override {
        std::string subject = Phone::Current().Setting("subject");
        GameObject* panel = &GetUIPanel()->gameObject();
        if (subject == "bar") {
            auto* bar = Util::CreateObject<BootDownloadBar>(panel, "Bar");
            bar->Init(1);
            bar->SetProgress(0.42f);
        } else if (subject == "first") {
            Open<Inherit::BootDialog>(panel, Action<>(), Action<>(), Action<>());
        } else if (subject == "input") {
            Open<Inherit::InputDialog>(panel, Inherit::InputDialog::OnExec(), Action<>());
        } else if (subject == "codes") {
            Open<Inherit::ConfirmDialog>(panel, Action<>(), Action<>(), Action<>());
        } else if (subject == "select") {
            Open<Inherit::SelectDialog>(panel, Action<>(), Action<>(), Action<>());
        } else {
            StartRoutine(PlayTitle(subject));
        }
    }

private:
    // The dialogs take different numbers of actions, so the pack hands Init whatever the caller
    // gave. Depth is set before the dialog is shown.
    template <class Dialog, class... Actions>
    void Open(GameObject* panel, Actions... actions) {
        auto* dialog = Util::CreateObject<Dialog>(panel, "Dialog", false);
        dialog->Init(std::move(actions)...);
        dialog->SetDepth(10);
        dialog->Show(0.3f);
    }

    Routine PlayTitle(std::string subject) {
        // The face goes into the save data before the title is created. If the picture can't be
        // loaded, the save data stays as it was.
        if (auto face = LoadResTex2d("Textures/AvatarTemplate/", "face_load"))
            AvatarSaveData::instance().SetAvatarTex(face.get(), false);
        Ref<BootTitle> title = Util::CreateObject<BootTitle>(&GetUIPanel()->gameObject(), "BootTitle", false);
        title->Init(1, 30);
        title->SetSortingOrder(1);
        title->gameObject().SetActive(true);
        // Show and Hide are started on the title itself and not awaited, so this routine ends
        // while they still run.
        if (subject == "title") {
            title->StartRoutine(title->Show(1.0f));
            co_return;
        }
        // All names but "title" jump to the end of the show. "skip" and unknown names stop there;
        // "hide" goes on.
        title->SkipShow();
        if (subject != "hide") co_return;
        co_await Seconds(1.0f);
        title->StartRoutine(title->Hide());
    }
};

// "boot/title": the show; "skip": its end at once; "hide": the way out, from 1 s on. "bar", "first", "input",
// "codes" and "select" are what else may come before the menu.
void Boot(GameObject& root) { OpenScreen<Stage>(root, 0xFFFFFF); }

constexpr SceneEntry PAGES[] = {{"boot/", Boot}};

}  // namespace

std::span<const SceneEntry> BootPages() { return PAGES; }

}  // namespace gallery
