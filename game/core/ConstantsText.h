// Where the game's pages are, what its mails say, and the help texts.
#pragma once
#include <string>
#include <string_view>

#include "game/Game.h"
#include "game/core/ConstantTable.h"
#include "game/core/ConstantsType.h"

namespace game {

struct ConstantsText {
    using Text = std::string_view;

    // Addresses are settings of the phone; pages are the server's own unless set.
    static std::string CONNECT_URL_BASE();  // the game's own server: this machine's unless set
    static std::string CONNECT_URL_HELP();
    static std::string CONNECT_URL_NEWS();
    static std::string CONNECT_URL_TERMS_OF_SERVICE();
    static std::string CONNECT_URL_PRIVACY_POLICY();
    static std::string CONNECT_URL_FOND_SETTLEMENT();
    static std::string CONNECT_URL_SPECIFIED_COMMERICIAL_TRANSACTION_LAW();
    static std::string CONNECT_ORVANE_HP_URL();
    static std::string CONNECT_URL_DL_PAGE();
    static std::string REVIEW_URL();
    static std::string UPDATE_URL();
    static std::string PROJECT_MAIL_ADRESS();
    static std::string SUPPORT_MAIL_ADDRESS();
    static constexpr Text SUPPORT_MAIL_SUBJECT = "お問い合わせ（ズズベル）";
    static std::string SUPPORT_MAIL_BODY();
    static constexpr Text FRIEND_INVITE_MAIL_TITLE = "ビビリ度測定アプリ「ズズベル」で遊ぼう！";
    // Name, friend code, download page. What follows the first empty line is for those who can reach that
    // page.
    static constexpr Text FRIEND_INVITE_MAIL_BODY_FORMAT =
        "ユーザ名は「{0}」です\r\nID「{1}」で検索してね\r\n\r\nインストールはこちらから！\r\n=>{2}\r\n";
    static constexpr Text INHERIT_MAIL_TITLE = "ズズベルお客様コード";
    // Name, customer code.
    static constexpr Text INHERIT_MAIL_BODY_FORMAT =
        "ユーザ名は「{0}」です。\r\nお客様コードは「{1}」です。\r\n"
        "大切に保管し、第三者へ教えたり\r\n公開したりしないでください。";

    static constexpr auto HELP_DIALOG_TITLE = MakeTable<ConstantsType::HelpIndex, Text>({
        {ConstantsType::HelpIndex::BGM, "BGM"},
        {ConstantsType::HelpIndex::SE, "効果音"},
        {ConstantsType::HelpIndex::VIBRATION, "バイブレーション"},
        {ConstantsType::HelpIndex::AD_BUNNER_VIEW, "広告表示"},
        {ConstantsType::HelpIndex::PROFILE, "プロフィール"},
        {ConstantsType::HelpIndex::INHERIT, "データ引き継ぎ"},
        {ConstantsType::HelpIndex::LIFE, "ライフ"},
        {ConstantsType::HelpIndex::LIFE_CASE, "ライフケース"},
    });
    static constexpr auto HELP_TEXT = MakeTable<ConstantsType::HelpIndex, Text>({
        {ConstantsType::HelpIndex::BGM,
         "ゲーム中に流れる音楽の音の大きさを設定できます。\n0を設定すると音楽は流れません。"},
        {ConstantsType::HelpIndex::SE,
         "ゲーム中に流れる効果音の音の大きさを設定できます。\n0を設定すると効果音は流れません。"},
        {ConstantsType::HelpIndex::VIBRATION,
         "お持ちの端末で振動をさせるかどうかを設定します。\n※振動機能のついていない端末では振動しません。"},
        {ConstantsType::HelpIndex::AD_BUNNER_VIEW, "広告の表示/非表示を設定することができます。"},
        {ConstantsType::HelpIndex::PROFILE,
         "「ユーザー名」や「二つ名」等のプレイヤー情報の設定を行うことができます。"},
        {ConstantsType::HelpIndex::INHERIT,
         "他の端末へ「ズズベル」のデータを引き継ぐ際に必要な「お客様コード」の確認と、他の端末から"
         "こちらの端末に「ズズベル」のデータの引き継ぎを行うことができます。\n"
         "引き継ぎには「お客様コード」と「ユーザー名」が必要となります。\n"
         "引き継ぎが出来ない場合は「お問い合わせ」よりサポートまでお問い合わせください。"},
        {ConstantsType::HelpIndex::LIFE,
         "ライフはオンライン対戦で遊ぶときに使います。\n時間がたつと自動で回復します。"},
        {ConstantsType::HelpIndex::LIFE_CASE, "ライフケースを増やすと、自動で回復するライフの量が増えます。"},
    });
};

}  // namespace game
