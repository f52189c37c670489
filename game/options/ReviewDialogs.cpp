/*
 * Lays out three dialogs that leave what follows a tap to their caller: each takes its actions in
 * Init and hands them to its buttons. Wording that depends on the player is filled in later.
 * SetResult picks the thanks from the answer and the number of gift lives, and
 * ReviewMoveDialog::Show picks title and message from the saved review count. Both write to labels
 * that Init prepares, so Init must have run.
 */
#include "game/options/ReviewDialogs.h"

#include "engine/base/Text.h"
#include "game/master/ServerData.h"
#include "game/record/UserReviewSaveData.h"
#include "game/ui/DialogParts.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;

void SetMessageLook(CommonLabel& label, int32_t width, int32_t height, float y) {
    label.SetParam({{ParamType::WIDTH, width},
                    {ParamType::HEIGHT, height},
                    {ParamType::POS, Vec3{0.0f, y}},
                    {ParamType::EFFECT_DISTANCE, Vec2{2.0f, 2.0f}}});
}

// Thanks for the answer, without and with a gift of lives.
constexpr std::string_view THANKS_YES[] = {
    "ありがとうございます！\n\nもっともっとズズベルを\n楽しんでいただけるよう努力しますので\n今後ともよろしく"
    "お願いします。",
    "ありがとうございます！\n\nもっともっとズズベルを\n楽しんでいただけるように\nライフを{0}"
    "個プレゼントいたします。"};
// Same order as THANKS_YES, since SetResult uses one index for both: 0 is the text without a gift,
// 1 the one with {0} for the number.
constexpr std::string_view THANKS_NO[] = {
    "残念です・・・\n\nそれでもズズベルを\n楽しんでいただけるよう努力しますので\n今後ともよろしくお願いします"
    "。",
    "残念です・・・\n\nそれでもズズベルを\n楽しんでいただけるように\nライフを{0}個プレゼントいたします。"};

constexpr std::string_view TITLE_FIRST_TIME = "レビューのお願い";
constexpr std::string_view TITLE_AFTER_SECOND_TIME = "再レビューのお願い";
constexpr std::string_view MSG_FIRST_TIME =
    "[000000]"
    "まだ遊んでいない人々に向けて\nレビューをお願いします。\nたくさんの人が遊ぶと\n「ズズベル」が\nもっと楽し"
    "くなります！";
// The tags in brackets are colours: the text starts black, and [-] ends the red begun by [ff0000].
constexpr std::string_view MSG_AFTER_SECOND_TIME =
    "[000000]"
    "レビューは、直近のものを重視して\n評価が計算されるようになっています\n評価が上がれば、\nたくさんの人に遊"
    "んでいただけます\n多くの人がいて[ff0000]盛り上がる[-]ゲームです\nお手数ですが、再レビューをお願いします";

}  // namespace

void ReviewConfirmDialog::Init(Action<> onYes, Action<> onNo) {
    // With true the base makes the default message label, which SetMessage and GetLabel below rely
    // on.
    CommonDialog2::Init(true);
    SetSize(DIALOG_WIDTH, DIALOG_HEIGHT);
    AddTapeTitle(*this, "★ちょこっとアンケート★", 130, 510);
    SetMessage("「ズズベル」を\nお楽しみいただけているでしょうか？");
    SetMessageLook(*GetLabel(DEFAULT_MSG_LABEL_KEY), 640, 70, -20);
    AddTextButton("yes", "はい", {165, AboveEdge(DIALOG_HEIGHT, 40)}, TILT_RIGHT, std::move(onYes))
        ->transform()
        .SetLocalScale({1.1f, 1.1f, 1.1f});
    AddTextButton("no", "いいえ", {-155, AboveEdge(DIALOG_HEIGHT, 20)}, TILT_LEFT, std::move(onNo));
    SetDepth(0);
}

void ReviewResultDialog::Init(Action<> onConfirm) {
    CommonDialog2::Init(true);
    SetSize(DIALOG_WIDTH, DIALOG_HEIGHT);
    SetMessageLook(*GetLabel(DEFAULT_MSG_LABEL_KEY), 640, 175, 50);
    AddTextButton("config", "確認", {0, AboveEdge(DIALOG_HEIGHT, 30)}, TILT_MIDDLE, std::move(onConfirm));
    SetDepth(0);
}

void ReviewResultDialog::SetResult(bool yes) {
    int32_t lives = ServerData::instance().award_enquete_num;
    // The comparison serves as the index: 0 lives give 0, a text with no place for a number, while
    // 3 lives give 1 and "3" in place of {0}.
    SetMessage(Format((yes ? THANKS_YES : THANKS_NO)[lives >= 1], lives));
}

void ReviewMoveDialog::Init(Action<> onYes, Action<> onAfter, Action<> onNo) {
    CommonDialog2::Init(true);
    SetSize(DIALOG_WIDTH, DIALOG_HEIGHT);
    // Kept because Show writes the title anew; this text is just the first one.
    m_labelTitle = AddTapeTitle(*this, TITLE_FIRST_TIME, 290, 400);
    CommonLabel* message = GetLabel(DEFAULT_MSG_LABEL_KEY);
    SetMessageLook(*message, 672, 210, 125);
    message->SetParam(ParamType::COLOR, Color());

    auto add = [&](const char* key, std::string_view text, Vec3 pos, float tilt, float scale,
                   UIBasicSprite::Flip flip, Action<> onClick) {
        CommonButton2* button = AddTextButton(key, text, pos, tilt, std::move(onClick));
        button->SetSize(420, 95);
        button->SetText(text, 32, 0.0f, 0.0f);  // on one line, now that it is wide enough
        button->Set_Flip(flip);
        button->SetFlip();
        button->transform().SetLocalScale(Scale(scale));
    };
    using Flip = UIBasicSprite::Flip;
    // Placed from the bottom up, and larger the more welcome the answer: 420 wide times 0.8, 0.85
    // and 1.0 makes 336, 357 and 420.
    add("no", "つまらないから書かない", {-4, -328}, -0.8f, 0.8f, Flip::BOTH, std::move(onNo));
    add("after", "まだわからないので後で", {-1, -211}, -6.899f, 0.85f, Flip::NOTHING, std::move(onAfter));
    add("yes", "面白いからレビューする", {9, -70}, 7.76f, 1.0f, Flip::HORIZONTALLY, std::move(onYes));
    SetDepth(0);
}

void ReviewMoveDialog::Show(float time, ViewAnimeType animeType) {
    // Read at each opening, so a review saved since the last one changes the wording without a new
    // Init.
    bool isFirst = UserReviewSaveData::instance().GetReviewCnt() == 0;
    m_labelTitle->SetParam(ParamType::TEXT, isFirst ? TITLE_FIRST_TIME : TITLE_AFTER_SECOND_TIME);
    SetMessage(isFirst ? MSG_FIRST_TIME : MSG_AFTER_SECOND_TIME);
    CommonDialog2::Show(time, animeType);
}

}  // namespace game
