// The mail to the support desk.
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/kernel/Phone.h"
#include "game/core/Cipher.h"
#include "game/core/Constants.h"
#include "game/core/PluginUtility.h"
#include "game/core/Util.h"
#include "game/record/UserSaveData.h"
#include "game/ui/DialogParts.h"

namespace game {

std::string ConstantsText::SUPPORT_MAIL_BODY() {
    const UserSaveData& user = UserSaveData::instance();
    const Device& device = Device::instance();
    std::string address = SUPPORT_MAIL_ADDRESS();
    std::string domain = Phone::Current().Setting("mail.domain", address.substr(address.find('@') + 1));

    std::string answers;
    if (!domain.empty())
        answers = Format(
            "※携帯電話の迷惑メール受信設定などを行っておりますと\n"
            "返信メールが受け取れないことがございます。\n"
            "「{0}」からのメールを受け取れるように設定してください。\n",
            domain);

    // Whoever reads the mail must not be able to log in: the server knows both codes by these digests too.
    std::string id = Cipher::hash_sha256(PluginUtility::instance().GetUniqueId());
    std::string restoreCode = Cipher::hash_sha256(user.m_restoreCode());
    return Format(
        "この度は「{0}」をご遊戯いただき、ありがとうございます。\n"
        "\n"
        "あなたのお名前:{1}\n"
        "\n"
        "お問い合わせ内容：\n"
        "\n"
        "{2}"
        "※以下の内容は変更しないようにお願いいたします。\n"
        "ID:{3}\n"
        "RC:{4}\n"
        "AppVer:{5}/{6}\n"
        "D:{7}/{8}\n"
        "PP:U\n",  // rooms are reached over UDP
        Constants::APP_NAME, user._m_name(), answers, id, restoreCode,
        PluginUtility::instance().BundleVersion(), Constants::APP_VERSION, device.Model(), device.System());
}

void OpenSupportMail() {
    Util::MailTo(ConstantsText::SUPPORT_MAIL_ADDRESS(), ConstantsText::SUPPORT_MAIL_SUBJECT,
                 ConstantsText::SUPPORT_MAIL_BODY());
}

}  // namespace game
