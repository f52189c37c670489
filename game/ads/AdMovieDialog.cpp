/*
 * Shows a dialog that offers a life for a watched film and then tells the outcome with the same
 * widgets. Init builds them once, and SetMode refills them from a table of looks, so a mode must
 * be set before showing. ViewMovie carries the whole exchange: it reports the start to the server,
 * has AdManagerZuzubell play the film, hides the dialog, asks for the life if the film was
 * watched, and shows the dialog again in the mode that fits. Both server calls go through Send and
 * share one connection object, whose error flag decides how the routine ends.
 */
#include "game/ads/AdMovieDialog.h"

#include <optional>

#include "engine/base/Text.h"
#include "game/ads/AdManagerZuzubell.h"
#include "game/record/UserLifeData.h"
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
// Indexed by the value of Mode, so the rows must keep the order CONFIRM, SUCCESS, CANCEL,
// NO_MOVIE. Mode 1, for example, gives a box of 600 by 350. The first row's confirmY is never
// seen, since the confirm button is hidden in that mode.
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

void AdMovieDialog::Init(Action<> onView, Action<> onClose) {
    CommonDialog2::Init(true);
    m_labelLifeNum =
        CommonLabel::Create(gameObject(), {{ParamType::PIVOT, Pivot::LEFT},
                                           {ParamType::POS, LIFE_NUM_POS},
                                           {ParamType::SIZE, 32},
                                           {ParamType::WIDTH, 448},
                                           {ParamType::HEIGHT, 32},
                                           {ParamType::SPACING_Y, 0},
                                           {ParamType::COLOR, Color{0.0f, 0.0f, 0.0f}},
                                           {ParamType::FONT_TYPE, CommonLabel::FontType::MPLUS_P_BOLD}});
    AddLabel("life_num", m_labelLifeNum.get());
    // Text and place stay blank here, because SetMode at the end of Init fills them in.
    m_labelTitle = AddTapeTitle(*this, "", 0.0f, 0);
    m_labelTitle->SetParam({{ParamType::SIZE, 42}, {ParamType::WIDTH, 588}, {ParamType::HEIGHT, 42}});
    m_spTitleBg = GetSprite("title_bg");
    m_labelMsg = GetLabel(DEFAULT_MSG_LABEL_KEY);
    m_labelMsg->SetParam({{ParamType::WIDTH, 448}, {ParamType::EFFECT_DISTANCE, Vec2{2.0f, 2.0f}}});

    m_spLifeIcon = CommonSprite::Create(gameObject(), "UI", "life_heart", LIFE_POS);
    m_spLifeIcon->transform().SetLocalScale(Scale(LIFE_SCALE));
    AddSprite("icon", m_spLifeIcon.get());

    // onClose is copied here because the confirm button takes the original by move below; both
    // buttons close the dialog.
    m_buttonCancel = AddTextButton("cancel", "やめる", {-145, -220}, TILT_LEFT, onClose);
    m_buttonCancel->SetSeType(SeType::COMMON_CANCEL);
    m_buttonView = AddTextButton("view", "動画視聴", {155, -200}, TILT_RIGHT, std::move(onView));
    m_buttonConfirm = AddTextButton("confirm", "確認", {}, 0.0f, std::move(onClose));
    SetDepth(0);
    SetMode(Mode::CONFIRM);
}

void AdMovieDialog::SetMode(Mode mode) {
    const Look& look = LOOKS[static_cast<std::size_t>(mode)];
    SetSize(look.width, look.height);
    m_labelTitle->SetParam({{ParamType::TEXT, look.title}, {ParamType::POS, Vec3{0.0f, look.titleY}}});
    // The tape is fitted to the measured title, so the new text has to be set first. A title 200
    // wide gets a tape of 220.
    m_spTitleBg->SetImageSize(RoundToInt(m_labelTitle->GetStringWidth()) + TAPE_ADD_WIDTH,
                              m_spTitleBg->height());
    m_labelMsg->SetParam({{ParamType::TEXT, look.message},
                          {ParamType::POS, Vec3{0.0f, look.messageY}},
                          {ParamType::HEIGHT, look.messageHeight}});
    // Only the offer has the life count and two buttons; each outcome leaves a single button to
    // confirm.
    bool isOffer = mode == Mode::CONFIRM;
    m_spLifeIcon->gameObject().SetActive(isOffer);
    m_labelLifeNum->gameObject().SetActive(isOffer);
    m_buttonCancel->gameObject().SetActive(isOffer);
    m_buttonView->gameObject().SetActive(isOffer);
    m_buttonConfirm->gameObject().SetActive(!isOffer);
    m_buttonConfirm->transform().SetLocalPosition({0.0f, look.confirmY});
}

void AdMovieDialog::SetViewAction(Action<> onView) { m_buttonView->SetClickAction(std::move(onView)); }
void AdMovieDialog::SetCloseAction(Action<> onClose) {
    m_buttonCancel->SetClickAction(onClose);
    m_buttonConfirm->SetClickAction(std::move(onClose));
}

void AdMovieDialog::Show(float time, ViewAnimeType animeType) {
    const UserLifeData& lives = UserLifeData::instance();
    // Read at each showing, so the count is current whenever the offer opens: 3 lives of 5 read
    // "3/5".
    m_labelLifeNum->SetParam(ParamType::TEXT,
                             Format("{0}/{1}", lives.GetHasLifeNum(), lives.GetHasLifeCase()));
    CommonDialog2::Show(time, animeType);
}

Routine AdMovieDialog::ViewMovie(Action<> onLife, Action<> onError, Ref<ConnectErrorDialog> retryDialog) {
    constexpr float TIME = 0.3f;
    // Taps are shut off before the first wait, so a second tap can't start another film meanwhile.
    SetClickActionEnableAll(false);
    co_await Send(ConnectWebRequestObject::ConnectType::AD_START);
    bool isWatched = false, hadMovie = false;
    if (!m_connect->errorFlg) {
        // Answered at any time; looked at from here.
        auto answer = std::make_shared<std::optional<bool>>();
        // Asked before the film starts, because ShowMovie answers false both for a film closed
        // early and for none at all. This tells the two apart later.
        hadMovie = AdManagerZuzubell::instance()->IsReadyMovie();
        AdManagerZuzubell::instance()->ShowMovie(Bind([answer](bool watched) { *answer = watched; }));
        // An empty optional means no answer yet, while false is an answer. The callback and this
        // wait share its ownership, so it lives as long as either needs it.
        co_await Until([answer] { return answer->has_value(); });
        isWatched = **answer;
    }
    Hide(TIME);
    co_await Seconds(TIME);
    if (isWatched) co_await Send(ConnectWebRequestObject::ConnectType::AD_END, retryDialog);
    // The flag belongs to the last call made: AD_END after a watched film, AD_START otherwise. On
    // an error the dialog stays hidden, and the caller takes over in onError.
    if (m_connect->errorFlg) {
        onError();
        co_return;
    }
    if (isWatched) onLife();
    // Watched gives SUCCESS; not watched gives CANCEL if a film was ready, else NO_MOVIE.
    SetMode(isWatched ? Mode::SUCCESS : hadMovie ? Mode::CANCEL : Mode::NO_MOVIE);
    Show(TIME);
}

// The call must outlast the dialog's being hidden.
Routine AdMovieDialog::Send(ConnectWebRequestObject::ConnectType type, Ref<ConnectErrorDialog> retryDialog) {
    // Made at the first call and kept, so ViewMovie can still read its error flag after Send has
    // returned.
    if (!m_connect) m_connect = ConnectWebRequestObject::CreateObject(gameObject().Parent());
    m_connect->Init(type);
    m_connect->SetConnectErrorDialog(retryDialog.get());
    m_connect->Connect(true, ConnectWebRequestObject::DEFAULT_RETRY_CNT, ConnectWebRequestObject::TIME_OUT);
    co_await Until([this] { return m_connect->isDone; });
}

}  // namespace game
