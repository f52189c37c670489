/*
 * Leads a new player through four pages inside a single dialog. Init builds the labels and buttons
 * of all pages from two tables and files them in m_parts by page; ShowDialog then activates the
 * parts of one page and hides the rest. Buttons that lead on run ChangeDialog, which slides the
 * dialog out, swaps the parts and slides it in again. The action given to Init runs only from the
 * button that denies cheating, which is reached by accepting the terms first.
 */
#include "game/user/create/TermsOfServiceDialog.h"

#include "engine/device/Device.h"
#include "game/core/ConstantsText.h"
#include "game/ui/DialogParts.h"

namespace game {
namespace {

using Page = TermsOfServiceDialog::ShowType;
using ParamType = CommonLabel::ParamType;

constexpr float TIME = 0.3f;

// Indexed by the value of ShowType, 0 to 3, so a new page needs its size at the same place.
constexpr Vec2 SIZES[] = {{800, 850}, {800, 720}, {720, 450}, {690, 450}};  // by page

constexpr auto LABEL_MSG_PARAM = CommonLabel::Look{32, 660, 700}.Outlined(WHITE, 2).Bold();

struct LabelRow {
    Page page;
    std::string_view key, text;
    Vec3 pos;
};
constexpr LabelRow LABELS[] = {
    {Page::CHECK_TERMS_OF_SERVICE,
     "msg_1",
     "「ズズベル」をご利用頂くには\n「利用規約」ならびにヘルプの「禁止行為に\nついて」に同意して頂く必要がご"
     "ざいます。",
     {0, 151}},
    {Page::CHECK_TERMS_OF_SERVICE,
     "msg_2",
     "「利用規約」ならびにヘルプの\n「禁止行為について」をご確認の上、\n内容に同意いただけますでしょうか？\n"
     "※内容に同意頂けませんと、\nゲームを開始できません",
     {0, -150}},
    {Page::CHECK_CHEAT,
     "check_cheat",
     "利用規約に反する不正を行っていませんか？\n\n「違反行為等によって強制削除されたお客様\nを再度入会させる"
     "行為」"
     "（アカウント停止後\nの再度の作成を含む）や「一人で複数の端末\nを使用してアプリを利用する行為」等は、\n"
     "利用規約に反する不正行為となり、\nアカウントを作成することは出来ません。\n\n"
     "利用規約に反する不正を行っていませんか？",
     {0, 20}},
    {Page::CONFIRM_REJECT,
     "confirm_reject",
     "ズズベルをご利用頂くには\n「利用規約」ならびにヘルプの\n「禁止行為について」を確認し\n"
     "内容に同意して頂く必要がございます。",
     {0, 20}},
    {Page::CONFIRM_APP_QUIT,
     "confirm_app_quit",
     "不正を行った方は\nアカウントを作ることができません\n\nアプリを終了します。",
     {0, 20}},
};

// What a tap does: leads to a page, opens one in the browser, ends the game, or (nothing) agrees.
struct ButtonRow {
    Page page;
    std::string_view key, text;
    int32_t width;  // 0: as usual
    Vec3 pos;
    float angle, scale;
    // Init checks next, link and quits in this order and a later one wins; a row should set one of
    // them at most.
    std::optional<Page> next;
    std::string (*link)() = nullptr;
    bool quits = false;
    int32_t spacing = 0;  // of its letters
};
// Only "dont_cheat" has neither page, link nor quitting, and so it alone ends the dialog with
// consent.
constexpr ButtonRow BUTTONS[] = {
    {Page::CHECK_TERMS_OF_SERVICE,
     "terms_of_service",
     "利用規約",
     0,
     {-157, 20},
     -8.3f,
     0.9f,
     {},
     ConstantsText::CONNECT_URL_TERMS_OF_SERVICE},
    {Page::CHECK_TERMS_OF_SERVICE,
     "help",
     "ヘルプ",
     0,
     {158, 30},
     2.3f,
     1.05f,
     {},
     ConstantsText::CONNECT_URL_HELP},
    {Page::CHECK_TERMS_OF_SERVICE, "accept", "はい(同意)", 260, {173, -312}, -9.8f, 1.1f, Page::CHECK_CHEAT},
    {Page::CHECK_TERMS_OF_SERVICE,
     "reject",
     "いいえ(拒否)",
     260,
     {-152, -342},
     4.1f,
     0.95f,
     Page::CONFIRM_REJECT},
    {Page::CHECK_CHEAT, "app_quit", "アプリ終了", 280, {-165, -280}, 5.6f, 1.0f, Page::CONFIRM_APP_QUIT},
    {Page::CHECK_CHEAT,
     "dont_cheat",
     "不正していません",
     280,
     {190, -250},
     -9.2f,
     1.1f,
     {},
     nullptr,
     false,
     -3},
    {Page::CONFIRM_REJECT, "reject_confirm", "確認", 0, {0, -175}, -5.0f, 1.0f, Page::CHECK_TERMS_OF_SERVICE},
    {Page::CONFIRM_APP_QUIT, "app_quit_confirm", "終了", 0, {0, -175}, -5.0f, 1.0f, {}, nullptr, true},
};

}  // namespace

// Creates everything once; changing pages later only switches parts on and off.
void TermsOfServiceDialog::Init(Action<> onEnd) {
    CommonDialog2::Init(false);
    // The title belongs to the first page and has to be filed with its parts, or it would stay on
    // the others.
    m_parts[Page::CHECK_TERMS_OF_SERVICE].push_back(
        &AddTapeTitle(*this, "- 始める前に -", 270, 420)->gameObject());
    Transform& tape = GetSprite("title_bg")->transform();
    tape.SetLocalPosition({0, 2});
    tape.SetLocalAngles({0, 0, -2});
    for (const LabelRow& row : LABELS) {
        CommonLabel* label = CommonLabel::Create(gameObject(), LABEL_MSG_PARAM, row.text);
        label->SetParam(ParamType::POS, row.pos);
        AddLabel(std::string(row.key), label);
        m_parts[row.page].push_back(&label->gameObject());
    }
    for (const ButtonRow& row : BUTTONS) {
        // The default, kept when none of the three cases below applies.
        Action<> onClick = onEnd;
        // The page is copied into the action, as the loop's row is gone from view by the time of
        // the tap.
        if (row.next) onClick = Bind(this, [this, page = *row.next] { StartRoutine(ChangeDialog(page)); });
        if (row.link) onClick = Bind(this, [link = row.link] { Device::instance().OpenUrl(link()); });
        if (row.quits) onClick = Bind([] { QuitApplication(); });
        CommonButton2* button = AddTextButton(row.key, row.text, row.pos, row.angle, std::move(onClick));
        if (row.width) button->SetSize(row.width, 80);
        button->SetTextParam(ParamType::MAX_LINE_COUNT, 1);  // rather smaller than on two lines
        button->SetTextParam(ParamType::SPACING_X, row.spacing);
        button->transform().SetLocalScale({row.scale, row.scale, row.scale});
        m_parts[row.page].push_back(&button->gameObject());
    }
    SetDepth(0);
}

// Ignores both arguments: time and direction are fixed in ShowDialog. Every showing starts over at
// the terms, whatever page was left last.
void TermsOfServiceDialog::Show(float, ViewAnimeType) {
    gameObject().SetActive(true);
    StartRoutine(ShowDialog(Page::CHECK_TERMS_OF_SERVICE));
}

// Keeps the time but replaces the direction.
void TermsOfServiceDialog::Hide(float time, ViewAnimeType) {
    CommonDialog2::Hide(time, ViewAnimeType::RIGHT_IN_OUT_EASE_BACK);
}

Routine TermsOfServiceDialog::ShowDialog(Page page) {
    SetSize(SIZES[static_cast<std::size_t>(page)]);
    // Runs before the slide begins, so the parts are never seen to change.
    for (const auto& [partsPage, parts] : m_parts)
        for (const auto& part : parts) part->SetActive(partsPage == page);
    CommonDialog2::Show(TIME, ViewAnimeType::LEFT_IN_OUT_EASE_BACK);
    co_await Seconds(TIME);
}

Routine TermsOfServiceDialog::HideDialog() {
    CommonDialog2::Hide(TIME, ViewAnimeType::RIGHT_IN_OUT_EASE_BACK);
    // Has to come after Hide, which sets up the tween, and before the wait, during which the tween
    // would finish.
    GetComponent<MyTween>()->OnFinish.Clear();  // it stays active, and comes back
    co_await Seconds(TIME);
}

// One after the other: the new size and parts are set only when the old page has had its full time
// to leave.
Routine TermsOfServiceDialog::ChangeDialog(Page page) {
    co_await HideDialog();
    co_await ShowDialog(page);
}

}  // namespace game
