// Shown over everything when the server no longer talks to this version of the game.
#pragma once
#include "engine/kernel/PerPhone.h"
#include "game/ui/CommonDialog2.h"

namespace game {

class ForceUpdateAppDialog : public CommonDialog2 {
public:
    static constexpr int32_t DIALOG_WIDTH = 780;
    static constexpr int32_t DIALOG_HEIGHT = 760;
    static constexpr std::string_view LABEL_PARAM_TITLE_TEXT = "最新版への更新";
    static constexpr std::string_view LABEL_PARAM_VERSION_FORMAT = "現在のバージョン：{0}";
    static constexpr std::string_view LABEL_PARAM_MSG_TEXT =
        "新しいバージョンのアプリが\nリリースされています。\n最新版への更新をお願いいたします。\n\n"
        "※ストア上で更新ボタンが\n表示されない場合は\nヘルプをご確認ください。";
    static constexpr auto LABEL_PARAM_MSG = DEFAULT_MESSAGE_LABEL_PARAM.Sized(32, 700, 400).At({0.0f, 40.0f});
    static constexpr auto LABEL_PARAM_VERSION =
        DEFAULT_MESSAGE_LABEL_PARAM.Sized(27, 700, 27).Spaced(0).At({0.0f, -210.0f});

    static ForceUpdateAppDialog* instance();  // made at first use; null while the phone ends

    void Init(bool createDefaultLabelFlg = true) override;

private:
    static constexpr PerPhone<Ref<ForceUpdateAppDialog>> s_instance;
    Ref<CommonSprite> m_spTitleBg;
    Ref<CommonLabel> m_labelTitle, m_labelVersion;
    Ref<CommonButton2> m_buttonStore, m_buttonSupport, m_buttonHelp;
};

}  // namespace game
