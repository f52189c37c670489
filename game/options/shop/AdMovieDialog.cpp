/*
 * Leads the player through the offer of a life as one coroutine. Offer shows the dialog as a
 * question and waits; if the film is wanted, ShowMovie reports the start to the server, plays it,
 * and sets the dialog to the outcome while it is hidden. Offer then shows the same dialog again
 * with that outcome, or an error message instead. The buttons do no work themselves: they set
 * m_isAnswered and m_wantsMovie, which the coroutines read. The errorFlg of m_connect tells Offer
 * whether the last request failed.
 */
#include "game/options/shop/AdMovieDialog.h"

#include <optional>

#include "engine/base/Text.h"
#include "game/ads/AdManagerZuzubell.h"
#include "game/record/UserLifeData.h"
#include "game/sound/SoundTable.h"
#include "game/ui/DialogParts.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;

// What differs between the modes.
struct Look {
    int32_t width, height;
    std::string_view title;
    float titleY;
    std::string_view message;
    float messageY;
    int32_t messageHeight;
    float confirmY;
};
// Indexed by the value of Mode, so the rows must keep the order of that enum. The first confirmY
// is 0 because the button is hidden in that mode.
constexpr Look LOOKS[] = {
    {700, 550, "ライフプレゼント", 140,
     "広告をみてライフを回復しよう！\n無料の動画広告を最後までみると\nライフが1個回復します。", 20, 105, 0},
    {600, 350, "視聴完了", 75, "ライフを1個回復しました。", -20, 35, -130},
    {600, 400, "視聴キャンセル", 90, "視聴が完了しなかったため\nライフは回復しませんでした。", -20, 70, -140},
    {600, 400, "動画準備中", 90, "いま流せる動画がありません。\nしばらくしてからお試しください。", -20, 70,
     -140},
};
constexpr Vec3 LIFE_POS{-45, -75};
constexpr Vec3 LIFE_NUM_POS{10, -80};
constexpr float LIFE_SCALE = 0.8f;
constexpr int32_t TAPE_ADD_WIDTH = 20;

}  // namespace

void AdMovieDialog::Init(bool createDefaultLabelFlg) {
    CommonDialog2::Init(createDefaultLabelFlg);
    m_labelLifeNum = CommonLabel::Create(
        gameObject(), CommonLabel::Look{32, 448, 32}.Bold().Spaced(0).Pinned(Pivot::LEFT).At(LIFE_NUM_POS));
    AddLabel("life_num", m_labelLifeNum.get());
    m_labelTitle = AddTapeTitle(*this, "", 0.0f, 0);
    m_labelTitle->SetParam({{ParamType::SIZE, 42}, {ParamType::WIDTH, 588}, {ParamType::HEIGHT, 42}});
    m_spTitleBg = GetSprite("title_bg");
    m_labelMsg = GetLabel(DEFAULT_MSG_LABEL_KEY);
    m_labelMsg->SetParam({{ParamType::WIDTH, 448}, {ParamType::EFFECT_DISTANCE, Vec2{2.0f, 2.0f}}});

    m_spLifeIcon = CommonSprite::Create(gameObject(), "UI", "life_heart", LIFE_POS);
    m_spLifeIcon->transform().SetLocalScale(Scale(LIFE_SCALE));
    AddSprite("icon", m_spLifeIcon.get());

    // A tap only leaves a note for WaitForAnswer. The confirm button passes false too, but Offer
    // no longer looks at m_wantsMovie by then.
    auto answer = [this](bool wantsMovie) {
        return Bind(this, [this, wantsMovie] { m_isAnswered = true, m_wantsMovie = wantsMovie; });
    };
    m_buttonCancel = AddTextButton("cancel", "やめる", {-145, -220}, TILT_LEFT, answer(false));
    m_buttonCancel->SetSeType(SeType::COMMON_CANCEL);
    m_buttonView = AddTextButton("view", "動画視聴", {155, -200}, TILT_RIGHT, answer(true));
    m_buttonConfirm = AddTextButton("confirm", "確認", {}, 0.0f, answer(false));
    SetDepth(0);
    // Last, because it writes to the labels, sprites and buttons made above; it also fills in the
    // title left empty there.
    SetMode(Mode::CONFIRM);
}

void AdMovieDialog::SetMode(Mode mode) {
    const Look& look = LOOKS[static_cast<std::size_t>(mode)];
    SetSize(look.width, look.height);
    m_labelTitle->SetParam({{ParamType::TEXT, look.title}, {ParamType::POS, Vec3{0.0f, look.titleY}}});
    // The tape is measured after the new title is set: a text 300 wide gets a tape of 320.
    m_spTitleBg->SetImageSize(RoundToInt(m_labelTitle->GetStringWidth()) + TAPE_ADD_WIDTH,
                              m_spTitleBg->height());
    m_labelMsg->SetParam({{ParamType::TEXT, look.message},
                          {ParamType::POS, Vec3{0.0f, look.messageY}},
                          {ParamType::HEIGHT, look.messageHeight}});
    // Only the offer has two answers and shows the player's lives; the three outcomes have just
    // the confirm button.
    bool isOffer = mode == Mode::CONFIRM;
    m_spLifeIcon->gameObject().SetActive(isOffer);
    m_labelLifeNum->gameObject().SetActive(isOffer);
    m_buttonCancel->gameObject().SetActive(isOffer);
    m_buttonView->gameObject().SetActive(isOffer);
    m_buttonConfirm->gameObject().SetActive(!isOffer);
    m_buttonConfirm->transform().SetLocalPosition({0.0f, look.confirmY});
}

void AdMovieDialog::Show(float time, ViewAnimeType animeType) {
    const UserLifeData& lives = UserLifeData::instance();
    // Read at each opening, as the number changes between offers; 3 lives of 5 read "3/5".
    m_labelLifeNum->SetParam(ParamType::TEXT,
                             Format("{0}/{1}", lives.GetHasLifeNum(), lives.GetHasLifeCase()));
    CommonDialog2::Show(time, animeType);
}

// The scene runs what follows, since the dialog hides meanwhile.
Routine AdMovieDialog::Offer(Ref<SceneDialogs> dialogs, Ref<ConnectErrorDialog> retryDialog,
                             Action<> onLife) {
    constexpr float TIME = SceneDialogs::TIME;
    dialogs->Dim();
    SetMode(Mode::CONFIRM);
    Show(TIME);
    co_await WaitForAnswer();
    if (m_wantsMovie) {
        co_await ShowMovie(retryDialog, std::move(onLife));
        // This is the start request if no film was watched to its end, otherwise the end request.
        // On an error the mode that ShowMovie has set is never shown.
        if (m_connect->errorFlg) {
            co_await dialogs->Tell("エラーが発生しました。", {500.0f, 300.0f});
        } else {
            Show(TIME);  // now tells how it went
            co_await WaitForAnswer();
        }
    }
    dialogs->Dim(0.0f);
    Hide(TIME);
    // Waits out the hiding, so the caller goes on once the dialog has left.
    co_await Seconds(TIME);
}

Routine AdMovieDialog::WaitForAnswer() {
    // Cleared first, or the tap that answered the previous question would answer this one too.
    // Clicks are turned off afterwards so that a second tap can't alter m_wantsMovie.
    m_isAnswered = false;
    co_await Until([this] { return m_isAnswered; });
    SetClickActionEnableAll(false);
}

// Between two calls to the server, which must outlast the dialog's being hidden.
Routine AdMovieDialog::ShowMovie(Ref<ConnectErrorDialog> retryDialog, Action<> onLife) {
    using ConnectType = ConnectWebRequestObject::ConnectType;
    if (!m_connect) m_connect = ConnectWebRequestObject::CreateObject(gameObject().Parent());
    // The object is reused, so a retry dialog from an earlier offer has to be taken off. Nothing
    // is owed to the player yet if the start fails.
    m_connect->SetConnectErrorDialog(nullptr);
    co_await m_connect->Send(ConnectType::AD_START);
    bool isWatched = false, hadMovie = false;
    if (!m_connect->errorFlg) {
        // Answered at any time; looked at from here.
        auto answer = std::make_shared<std::optional<bool>>();
        // Asked before the film is called for: if it is not watched, this alone tells a cancelled
        // film from one that was not there.
        hadMovie = AdManagerZuzubell::instance().IsReadyMovie();
        // The callback shares ownership of the answer, so it can write to it whenever it comes. An
        // empty optional means no answer yet, which a plain bool could not tell from false.
        AdManagerZuzubell::instance().ShowMovie(Bind([answer](bool watched) { *answer = watched; }));
        co_await Until([answer] { return answer->has_value(); });
        isWatched = **answer;
    }
    // Out of sight before SetMode, which changes size, text and buttons at once.
    Hide(SceneDialogs::TIME);
    co_await Seconds(SceneDialogs::TIME);
    SetMode(isWatched ? Mode::SUCCESS : hadMovie ? Mode::CANCEL : Mode::NO_MOVIE);
    if (!isWatched) co_return;
    m_connect->SetConnectErrorDialog(retryDialog.get());
    co_await m_connect->Send(ConnectType::AD_END);
    // The caller hears of the life only after the server has accepted the end of the film.
    if (!m_connect->errorFlg) onLife();
}

}  // namespace game
