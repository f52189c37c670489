/*
 * Puts up three buttons, plays interstitials after a tap on one of them and reports to the owner
 * through three actions. Show() resets the texts and starts loading, OnClick() draws the number of
 * advertisements into m_viewMax, and ShowAd() works through it. The buttons all lead to the same
 * draw, so the choice has no influence. However it goes, ShowAd() ends with m_onEndViewAd.
 */
#include "game/match/result/MatchingResultPunishmentAdDialog.h"

#include "engine/base/Text.h"
#include "engine/kernel/Phone.h"
#include "game/ads/AdManagerZuzubell.h"
#include "game/ui/CommonButton3.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;

constexpr int32_t DIALOG_WIDTH = 1000, DIALOG_HEIGHT = 500;
constexpr int32_t VIEW_MAX = 2;
constexpr std::string_view BUTTON_TEXT_LIST[] = {"平服してみる", "ぼーっとみる", "命がけでみる"};
constexpr std::string_view BUTTON_KEY_FORMAT = "ad_view_`{0}";
constexpr std::string_view LABEL_KEY_MSG_2 = "msg_2";
constexpr std::string_view MSG =
    "最下位のあなたはバツとして\n広告をたっぷりみてもらいます！\n\n好きな見方を選びなさい！";
constexpr std::string_view MSG_2 =
    "どのボタンを選ぶかで\n広告が免除されることもあります！\n２回流れることもあります！";
constexpr std::string_view MSG_WAIT = "広告の準備をしているから\n待ってなさい！";
constexpr std::string_view MSG_WAIT_2 = "広告を見てこの番組を支える\n人柱ならぬ鳥柱になりなさい！";
constexpr std::string_view MSG_EXEMPTION =
    "え？なに？準備ができないって！！\nもぅ！仕方ないから今回は見逃してあげる！\nありがたく思いなさい！";
// Readable before the earth.
constexpr auto LABEL_MSG_PARAM = CommonLabel::Look{32, 700, 128, WHITE}.Outlined(Color{0, 0, 1}, 3).Bold();

}  // namespace

void MatchingResultPunishmentAdDialog::Init(Action<> onViewAd, Action<> onEndViewAd, Action<> onExemption) {
    m_onViewAd = std::move(onViewAd);
    m_onEndViewAd = std::move(onEndViewAd);
    m_onExemption = std::move(onExemption);
    CommonDialog::Init(true, 1.0f);
    SetSize(DIALOG_WIDTH, DIALOG_HEIGHT, false);
    AddLabel(std::string(LABEL_KEY_MSG_2), CommonLabel::Create(gameObject(), LABEL_MSG_PARAM));
    // The default message gets the same look as the second one. At 260 and -260 they leave room
    // for the buttons at 120, 0 and -120.
    for (auto [key, y] : {std::pair(DEFAULT_MSG_LABEL_KEY, 260.0f), std::pair(LABEL_KEY_MSG_2, -260.0f)}) {
        GetLabel(key)->SetLook(LABEL_MSG_PARAM.At({0.0f, y}));
    }
    float y = 120.0f;
    int32_t index = 0;
    for (std::string_view text : BUTTON_TEXT_LIST) {
        auto* button = CommonButtonBase::CreateObject<CommonButton3>(&gameObject());
        button->Init();
        button->SetSize(340, 80);
        button->SetText(text, 32, 0.0f, 0.0f);
        button->SetClickAction(Bind(this, &MatchingResultPunishmentAdDialog::OnClick));
        button->transform().SetLocalPosition({0.0f, y});
        AddButton(Format(BUTTON_KEY_FORMAT, index++), button);
        y -= 120.0f;
    }
    m_spBg->gameObject().SetActive(false);
}

void MatchingResultPunishmentAdDialog::SetTexts(std::string_view top, std::string_view bottom,
                                                bool viewButton) {
    SetMessage(top);
    GetLabel(LABEL_KEY_MSG_2)->SetParam(ParamType::TEXT, bottom);
    for (const auto& [key, button] : m_dicButton) button->gameObject().SetActive(viewButton);
}

void MatchingResultPunishmentAdDialog::Show(float time, ViewAnimeType animeType) {
    m_viewMax = 0;
    SetTexts(MSG, MSG_2, true);
    CommonDialog::Show(time, animeType);
    // Loading starts while the choice is still being read, which shortens the wait after the tap.
    ReadyAd();
}

// Runs on the facade itself, since its advertisement may outlast this screen.
void MatchingResultPunishmentAdDialog::ReadyAd() {
    AdManagerZuzubell& ads = AdManagerZuzubell::instance();
    ads.StartRoutine(ads.ReadyInterstitial(AdManagerZuzubell::INTERSTITIAL_READY_WAIT_MAX));
}

void MatchingResultPunishmentAdDialog::OnClick() {
    m_viewMax = Phone::Current().GameRandom().Int(0, VIEW_MAX + 1);
    StartRoutine(ShowAd());
}

Routine MatchingResultPunishmentAdDialog::ShowAd() {
    // Has to come first: a second tap would draw m_viewMax anew and start another ShowAd() beside
    // this one.
    SetClickActionEnableAll(false);
    // A draw of 0 skips this and the loop, so the owner gets m_onEndViewAd without m_onViewAd.
    if (m_viewMax > 0) {
        m_onViewAd();
        SetTexts(MSG_WAIT, MSG_WAIT_2, false);
    }
    for (int32_t shown = 0; shown < m_viewMax;) {
        float waited = 0.0f;
        while (!AdManagerZuzubell::instance().IsReadyInterstitial() && waited <= READY_WAIT_EXEMPTION) {
            waited += Time::Delta();
            co_await NextFrame();
        }
        const Ref<AdManagerZuzubell> ads = &AdManagerZuzubell::instance();
        // The wait ends on readiness or on timeout, so readiness is asked again. The exemption can
        // also come after a first advertisement has been shown, and m_onEndViewAd still follows
        // it.
        if (!ads->IsReadyInterstitial()) {
            SetTexts(MSG_EXEMPTION, {}, false);
            m_onExemption();
            co_await Seconds(EXEMPTION_VIEW_TIME);
            break;
        }
        co_await ads->StartRoutine(ads->ShowInterstitial());
        // Loads another only if one is needed: with m_viewMax 2, shown becomes 1 and loads, then 2
        // and ends.
        if (++shown < m_viewMax) ReadyAd();
    }
    m_onEndViewAd();
}

}  // namespace game
