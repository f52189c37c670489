/*
 * Builds the notice that asks for an update: a title on a tape, the message, the installed
 * version, and buttons for the store, support and help. Everything is fixed in Init, so the owner
 * only has to fetch the shared instance and show it. There is no button that closes it.
 */
#include "game/net/dialogs/ForceUpdateAppDialog.h"

#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "game/core/ConstantsResource.h"
#include "game/core/ConstantsText.h"
#include "game/net/dialogs/SystemDialogs.h"
#include "game/ui/DialogParts.h"

namespace game {

ForceUpdateAppDialog* ForceUpdateAppDialog::instance() {
    // Made again if the earlier dialog is gone; if it can't be made, the result is null and the
    // next call tries again.
    if (!*s_instance) *s_instance = MakeSystemDialog<ForceUpdateAppDialog>("ForceUpdateAppDialog");
    return s_instance->get();
}

void ForceUpdateAppDialog::Init(bool createDefaultLabelFlg) {
    CommonDialog2::Init(createDefaultLabelFlg);
    SetSize(DIALOG_WIDTH, DIALOG_HEIGHT);

    m_spTitleBg = CommonSprite::Create(gameObject(), ConstantsResource::RES_ATLAS_NAME_UI, "tape_5");
    m_spTitleBg->SetImageSize(460, m_spTitleBg->height());
    m_spTitleBg->transform().SetLocalPosition({0.0f, 230.0f});
    AddSprite("title_bg", m_spTitleBg.get());

    // A child of the tape, so the title moves along with it.
    m_labelTitle = CommonLabel::Create(m_spTitleBg->gameObject(), LABEL_TITLE_PARAM, LABEL_PARAM_TITLE_TEXT);
    AddLabel("title", m_labelTitle.get());

    GetLabel(DEFAULT_MSG_LABEL_KEY)->SetLook(LABEL_PARAM_MSG);
    SetMessage(LABEL_PARAM_MSG_TEXT);

    m_labelVersion = CommonLabel::Create(gameObject(), LABEL_PARAM_VERSION);
    const std::string version = Format(LABEL_PARAM_VERSION_FORMAT, Device::instance().Version());
    m_labelVersion->SetParam(CommonLabel::ParamType::TEXT, version);
    AddLabel("version", m_labelVersion.get());

    // The address is captured by value, since the click comes long after Init has returned.
    const auto open = [](std::string url) { return Bind([url] { Device::instance().OpenUrl(url); }); };
    m_buttonStore =
        AddTextButton("store", "ストア", {190.0f, -300.0f}, TILT_RIGHT, open(ConstantsText::UPDATE_URL()));
    m_buttonStore->transform().SetLocalScale({1.2f, 1.2f, 1.0f});
    m_buttonSupport = AddTextButton("support", "お問い合わせ", {-180.0f, -320.0f}, TILT_LEFT,
                                    Bind([] { OpenSupportMail(); }));
    m_buttonHelp =
        AddTextButton("help", "ヘルプ", {0.0f, -140.0f}, -3.0f, open(ConstantsText::CONNECT_URL_HELP()));
    m_buttonHelp->transform().SetLocalScale({0.9f, 0.9f, 1.0f});
    SetDepth(0);
}

}  // namespace game
