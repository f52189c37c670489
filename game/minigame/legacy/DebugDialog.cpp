/*
 * Builds a dialog with a text of numbers, six keys that each report one grade through onForce, and
 * an X that only closes. Create sets it up, Open fills in the text and shows it, and every key
 * ends in Close.
 */
#include "game/minigame/legacy/DebugDialog.h"

#include "game/ui/CommonButton.h"

namespace game {
namespace {

constexpr int32_t WIDTH = 640, HEIGHT = 760;
constexpr Vec3 NUMBERS_POS{0, 190}, CLOSE_POS{300, 360};

struct Key {
    ConstantsType::GameResusltType type;
    std::string_view text;
    Vec3 pos;
};
using enum ConstantsType::GameResusltType;
// The keys stand below the numbers in two columns, at x -150 and 150, and three rows 120 apart.
constexpr Key KEYS[] = {{CRAZY, "CRAZY", {-150, -20}},      {NICE, "NICE", {150, -20}},
                        {CHICKEN, "CHICKEN", {-150, -140}}, {OVER, "OVER", {150, -140}},
                        {TIME_OVER, "TIME", {-150, -260}},  {NONE, "---", {150, -260}}};

}  // namespace

DebugDialog* DebugDialog::Create(GameObject& parent) {
    auto* dialog = CreateObject<DebugDialog>(&parent, false);
    dialog->Init();
    dialog->SetSize(WIDTH, HEIGHT);
    dialog->GetLabel(DEFAULT_MSG_LABEL_KEY)->transform().SetLocalPosition(NUMBERS_POS);
    for (const Key& key : KEYS)
        dialog->AddKey(key.text, key.pos, 0.7f, Bind(dialog, [dialog, type = key.type] {
                           // Close comes first, so onClose has already run when onForce hears of
                           // the grade.
                           dialog->Close();
                           dialog->onForce(type);
                       }));
    dialog->AddKey("X", CLOSE_POS, 0.35f, Bind(dialog, &DebugDialog::Close));
    dialog->SetDepth(0);
    return dialog;
}

void DebugDialog::AddKey(std::string_view text, Vec3 pos, float scale, Action<> onClick) {
    auto* button = CommonButtonBase::CreateObject<CommonButton>(&gameObject());
    button->Init();
    button->SetText(std::string(text), 40, 0, 0);
    button->transform().SetLocalScale({scale, scale, 1});
    button->transform().SetLocalPosition(pos);
    button->SetClickAction(std::move(onClick));
    // The label doubles as the name under which the button is registered.
    AddButton(std::string(text), button);
}

void DebugDialog::Open(std::string_view numbers) {
    SetMessage(numbers);
    Show(0.0f);  // no time passes
}

void DebugDialog::Close() {
    Hide(0.0f);
    onClose();
}

}  // namespace game
