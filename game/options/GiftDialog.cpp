/*
 * Shows a gift's text above one button and reports the gift's id when that button is pressed. Init
 * makes the label, so it must run before SetData.
 */
#include "game/options/GiftDialog.h"

#include "game/ui/DialogParts.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;

constexpr auto LABEL_PARAM_BODY =
    CommonLabel::Look{32, 640, 525}.Outlined(WHITE, 2).Bold().Pinned(Pivot::TOP_LEFT).At({-270, 242});

}  // namespace

void GiftDialog::Init(bool) {
    CommonDialog2::Init(false);
    SetSize(DIALOG_WIDTH, DIALOG_HEIGHT);
    m_labelBody = CommonLabel::Create(gameObject(), LABEL_PARAM_BODY);
    AddLabel("body", m_labelBody.get());
    // Puts the button's lower edge 40 above the dialog's, measured from the dialog's centre.
    constexpr float BUTTON_Y = 40 - (DIALOG_HEIGHT - CommonButton2::DEFAULT_HEIGHT) / 2;
    m_buttonConfirm =
        AddTextButton("confirm", "確認", {0, BUTTON_Y}, 0.0f, Bind(this, &GiftDialog::OnClickConfirm));
    SetDepth(0);
}

void GiftDialog::SetData(Row<ServerGiftData::Data> data) {
    m_data = std::move(data);
    m_labelBody->SetParam(ParamType::TEXT, m_data->m_body);
}

void GiftDialog::OnClickConfirm() {
    // Without a gift there is no id to tell, so the click does nothing.
    if (m_data) m_onConfirm(m_data->m_id);
}

}  // namespace game
