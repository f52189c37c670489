/*
 * Leads a new player from the intro to the menu as a chain of routines: terms, name, title, five
 * profile questions, the avatar scene and a closing speech. ChangeState starts the routine of a
 * state, and most routines end by naming the next one. What they share is m_flgWait: a routine
 * raises it and sleeps until it is lowered, so only one wait may be open at a time. Name and title
 * go to the server as they are given; the five answers gather in UserSaveData and are sent
 * together at the end.
 */
#include "game/user/create/CreateUserController.h"

#include "engine/base/Text.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/kernel/Log.h"
#include "game/core/Constants.h"
#include "game/core/ConstantsSceneName.h"
#include "game/master/ServerData.h"
#include "game/master/ServerTwoNameMstData.h"
#include "game/net/dialogs/ConnectErrorDialog.h"
#include "game/record/AvatarSaveData.h"
#include "game/record/UserSaveData.h"
#include "game/scene/ScreenWipeEffect.h"
#include "game/sound/VibrationManager.h"
#include "game/ui/DialogParts.h"
#include "game/ui/Kigurumi.h"
#include "game/ui/MenuCharaDeskObject.h"
#include "game/ui/UIScreenTapObject.h"
#include "game/user/create/CreateUserLines.h"
#include "game/user/create/TermsOfServiceDialog.h"
#include "game/user/profile/FirstRunGuest.h"
#include "game/user/profile/ProfileAnswers.h"

namespace game {
namespace {

using Anime = BaseCommonDialog::ViewAnimeType;
using ConnectType = SceneDialogs::ConnectType;
using ResponseCode = SceneDialogs::ResponseCode;
using Side = ServerTwoNameMstData::Data::Type;

constexpr float LINE_TIME = 0.2f;
constexpr float DIALOG_TIME = 0.3f, DIALOG_HIDE_TIME = 0.1f;
constexpr std::string_view TEXT_ERROR = "エラーが発生したわ！\nもう一度言ってちょーだい！！";
constexpr std::string_view TEXT_NAME_NG = "問題のある名前ね！認められないわ！\nもう一度言ってちょーだい！！";

}  // namespace

void CreateUserController::OnAwake() { ChangeState(State::INIT); }

// Doesn't stop the routine that calls it, so a routine calls it as its last step; otherwise two
// steps would run side by side and share the one wait flag.
void CreateUserController::ChangeState(State nextState) {
    if constexpr (DEVELOPMENT)
        LogInfo(Format("state:{0} nextState:{1}", std::string(EnumName(m_state)),
                       std::string(EnumName(nextState))));
    m_state = nextState;
    switch (nextState) {
        case State::INIT: StartRoutine(StartInit()); break;
        case State::IN_ANIME: StartRoutine(StartInAnime()); break;
        case State::QUESTION: m_dialogQuestion->Show(DIALOG_TIME, Anime::LEFT_IN_OUT_EASE_BACK); break;
        case State::QUESTION_INPUT_NAME: StartRoutine(StartQuestionInputName()); break;
        case State::QUESTION_TWO_NAME: StartRoutine(StartQuestionTwoName()); break;
        case State::QUESTION_GENDER:
        case State::QUESTION_AGE:
        case State::QUESTION_BIRTH_PLACE:
        case State::QUESTION_FOOD:
        case State::QUESTION_ANIMAL: StartRoutine(StartQuestion(nextState)); break;
        case State::END_QUESTION: StartRoutine(HideQuestionDialog()); break;
        case State::CREATE_AVATAR: StartRoutine(StartCreateAvatar()); break;
        case State::FAKE_SERVICE: break;
        case State::END_ANIME: StartRoutine(StartEndAnime()); break;
    }
}

// --- What steps are made of ---

Routine CreateUserController::Speak(Lines lines, float hideTime) {
    // The lines are held by value, so they outlive the caller's temporaries while the routine
    // sleeps. An empty list speaks nothing and returns at once.
    for (std::size_t i = 0; i < lines.size(); ++i) {
        m_objCharaDesk->SetMessage(lines[i]);
        m_objCharaDesk->ShowMessage(LINE_TIME);
        co_await Seconds(LINE_TIME);
        m_objCharaDesk->ShowMessageOkuriIcon(0.3f, 0.0f);
        co_await TapWait();
        // A tap while the line is still being written completes it, and a second tap goes on; a
        // tap after its end goes on directly.
        if (!m_objCharaDesk->m_flggOneSerifEnd) {
            m_objCharaDesk->ShowMessegeAll();
            co_await TapWait();
        }
        m_objCharaDesk->HideMessege(hideTime);
        // The wait is fixed whatever hideTime says: with 0.3 the next line starts 0.1 seconds
        // before the old one is quite gone.
        co_await Seconds(LINE_TIME);
    }
}

Routine CreateUserController::TapWait() {
    m_flgWait = true;
    m_objScreenTap->gameObject().SetActive(true);
    co_await Until([this] { return !m_flgWait; });
    m_objScreenTap->gameObject().SetActive(false);
}

// Unlike Speak it waits for no tap and hides nothing, so the line stays up while the dialog asks.
Routine CreateUserController::Prompt(SerifData line) {
    m_objCharaDesk->SetMessage(std::move(line));
    m_objCharaDesk->ShowMessage(LINE_TIME);
    co_await Seconds(0.1f);
}

Routine CreateUserController::Ask() {
    m_flgWait = true;
    m_dialogQuestion->SetOnClickNextButtonAction(Bind(this, [this] { m_flgWait = false; }));
    m_dialogQuestion->Show(DIALOG_TIME, Anime::LEFT_IN_OUT_EASE_BACK);
    co_await Until([this] { return !m_flgWait; });
    m_dialogQuestion->Hide(DIALOG_HIDE_TIME, Anime::RIGHT_IN_OUT_EASE_BACK);
}

// Comes back after success and failure alike, so the caller has to ask m_dialogs for the result
// before the next Send.
Routine CreateUserController::Send(ConnectType type, ConnectForm fields) {
    m_dialogs->SetLoading(LoadingObject2::TEXT_LOADING);
    co_await m_dialogs->Send(type, std::move(fields), false);
    m_dialogs->SetLoading("");
}

// --- Opening and terms ---

Routine CreateUserController::StartInAnime() {
    using namespace CreateUserLines;
    co_await Seconds(0.3f);
    co_await Speak(Read(SERIF_DATA_INTRO_1), 0.3f);
    co_await ShowBag();
    VibrationManager::Vibration();
    co_await Seconds(0.3f);
    co_await Speak(Read(SERIF_DATA_INTRO_2), LINE_TIME);

    m_objCharaDesk->SetMessage(Read(SERIF_DATA_INTRO_3));
    m_objCharaDesk->ShowMessage(LINE_TIME);
    // TapWait is not used here, since a mere tap on the screen must not count as an answer to the
    // terms.
    m_flgWait = true;
    co_await Until([this] { return m_objCharaDesk->m_flggOneSerifEnd; });
    co_await Seconds(0.2f);
    m_dialogs->Dim();
    m_dialogTermsOfService->Show(DIALOG_TIME, Anime::LEFT_IN_OUT_EASE_BACK);
    co_await Until([this] { return !m_flgWait; });

    m_objCharaDesk->HideMessege(0.3f);
    UserSaveData& user = UserSaveData::instance();
    // Written only after the wait, so a player who quits at the terms has no version recorded by
    // this step.
    user.SetExtendsData(UserSaveData::ExtendsType::TOS_VER, ServerData::instance().termsOfServiceVer);
    user.Save();
    co_await Seconds(1.0f);
    co_await Speak(Read(SERIF_DATA_INTRO_4), LINE_TIME);
    ChangeState(State::QUESTION_INPUT_NAME);
}

// --- Name and title ---

Routine CreateUserController::StartQuestionInputName() {
    co_await Prompt({Who::DIROVU, "あなたのお名前なんてーの？"});
    m_dialogQuestion->ChangeState(CreateUserQuestionDialog::State::INPUT_NAME);
    // Ask hides the dialog, so each refusal says why and goes round again to show it anew. The
    // loop ends only when the server has taken the name.
    for (;;) {
        co_await Ask();
        const std::string name = m_dialogQuestion->GetInputName();
        if (name.empty()) {
            co_await Prompt({Who::DIROVU, "ちゃんと言いなさい！"});
            continue;
        }
        // Counted in UTF-16 units, so a character outside the basic plane, such as most emoji,
        // takes two. A name of exactly the maximum passes.
        if (Utf16Length(name) > Constants::USER_NAME_SIZE_MAX) {
            co_await Prompt({Who::DIROVU, Format("お名前は{0}文字までね！", Constants::USER_NAME_SIZE_MAX)});
            continue;
        }
        co_await Send(ConnectType::CREATE_USER, {{"name", name}});
        if (!m_dialogs->HasFailed()) break;
        const bool isRefused = m_dialogs->Code() == ResponseCode::ERROR_NAME_NG;
        co_await Prompt({Who::DIROVU, std::string(isRefused ? TEXT_NAME_NG : TEXT_ERROR)});
    }
    UserSaveData::instance().Save();
    co_await Speak(CreateUserLines::ToName(UserSaveData::instance()._m_name()), LINE_TIME);
    m_objCharaDesk->SetAnimeDirovu(VudirivuzAduzur::AnimeState::IDLE_3,
                                   VudirivuzAduzur::AnimeState::IDLE_3_TALK);
    m_objCharaDesk->SetAnimeZovuve(CharacterZovuve::AnimeState::IDLE_3,
                                   CharacterZovuve::AnimeState::IDLE_3_TALK);
    ChangeState(State::QUESTION_TWO_NAME);
}

Routine CreateUserController::StartQuestionTwoName() {
    co_await Prompt({Who::DIROVU, "ちなみに二つ名なんてーの？"});
    int32_t left = -1, right = -1;
    m_dialogQuestion->ChangeState(CreateUserQuestionDialog::State::TWO_NAME);
    for (;;) {
        co_await Ask();
        left = m_dialogQuestion->GetSelectTwoNameId(Side::LEFT);
        right = m_dialogQuestion->GetSelectTwoNameId(Side::RIGHT);
        co_await Send(ConnectType::CHANGE_TWO_NAME, {{"param1", left}, {"param2", right}});
        if (!m_dialogs->HasFailed()) break;
        co_await Prompt({Who::DIROVU, std::string(TEXT_ERROR)});
    }
    // Stored only now, after the server has agreed, so a failed try leaves the old title in the
    // save data.
    auto user = UserSaveData::instance().GetUserData();
    user->m_twoNameLeft = left;
    user->m_twoNameRight = right;
    UserSaveData::instance().SetUserData(user);
    co_await Speak(
        CreateUserLines::ToTitle(ServerTwoNameMstData::instance().GetTwoNameString(left, right, false)),
        LINE_TIME);
    ChangeState(State::QUESTION_GENDER);
}

// --- The five answers ---

Routine CreateUserController::StartQuestion(State state) {
    // The distance from the first question is the index for everything: QUESTION_GENDER gives 0,
    // so PROFILE_ANSWERS[0] and the dialog's own QUESTION_GENDER. States, dialog states and table
    // therefore have to keep the same order.
    const auto place = static_cast<int32_t>(state) - static_cast<int32_t>(State::QUESTION_GENDER);
    const QuestionId id = PROFILE_ANSWERS[place].question;
    const ServerQuestionMstData& master = ServerQuestionMstData::instance();
    if (const auto question = master.GetQuestionData(id)) co_await Prompt(question->m_serifData);
    m_dialogQuestion->ChangeState(static_cast<CreateUserQuestionDialog::State>(
        static_cast<int32_t>(CreateUserQuestionDialog::State::QUESTION_GENDER) + place));
    co_await Ask();

    const int32_t index = m_dialogQuestion->GetSelectQuestionIndex(id);
    auto user = UserSaveData::instance().GetUserData();
    SetProfileAnswer(*user, id, index);
    UserSaveData::instance().SetUserData(user);
    UserSaveData::instance().Save();
    const auto answer = ServerQuestionMstData::instance().GetAnswerDataFromIndex(id, index);
    // These lines stand in when no answer belongs to the index; otherwise the chosen answer's own
    // lines replace them.
    Lines lines{{Who::DIROVU, "ふーん"}, {Who::ZOVUVE, "無回答とはいい度胸ね！"}};
    if (answer) lines = answer->m_serifs;
    co_await Speak(std::move(lines), LINE_TIME);
    // The next question is simply the next enum value, so END_QUESTION has to follow right behind
    // the last one.
    ChangeState(static_cast<State>(static_cast<int32_t>(state) + 1));
}

void CreateUserController::OnSkipQuestionDialog() {
    // Has to come first: a question still waiting in Ask would wake when the flag falls below and
    // move on to its own next state beside END_QUESTION.
    StopRoutines();
    m_dialogQuestion->Hide(DIALOG_HIDE_TIME, Anime::RIGHT_IN_OUT_EASE_BACK);
    m_flgWait = false;
    // TapWait may have been stopped before it could do this itself.
    m_objScreenTap->gameObject().SetActive(false);
    auto user = UserSaveData::instance().GetUserData();
    for (const ProfileAnswer& answer : PROFILE_ANSWERS)
        SetProfileAnswer(*user, answer.question, m_dialogQuestion->GetSelectQuestionIndex(answer.question));
    UserSaveData::instance().SetUserData(user);
    ChangeState(State::END_QUESTION);
}

Routine CreateUserController::HideQuestionDialog() {
    m_dialogQuestion->Hide(DIALOG_TIME, Anime::RIGHT_IN_OUT_EASE_BACK);
    co_await Seconds(DIALOG_TIME);
    for (;;) {
        co_await Send(ConnectType::CHANGE_PROFILE, ProfileForm(*UserSaveData::instance().GetUserData()));
        if (!m_dialogs->HasFailed()) break;
        m_dialogConnectError->SetActionType(ConnectErrorDialog::ActionType::CAN_RETRY);
        m_dialogConnectError->SetMessage("プロフィールを送信できませんでした。");
        // Retry only hides the dialog. That ends the wait on showFlg below, and the loop sends
        // again.
        m_dialogConnectError->SetClickActionOnRetry(
            Bind(this, [this] { m_dialogConnectError->Hide(DIALOG_TIME, Anime::RIGHT_IN_OUT_EASE_BACK); }));
        m_dialogConnectError->SetClickActionOnQuit(Bind([] { QuitApplication(); }));
        m_dialogConnectError->Show(DIALOG_TIME, Anime::LEFT_IN_OUT_EASE_BACK);
        m_dialogs->Dim();
        co_await Until([this] { return !m_dialogConnectError->showFlg; });
        m_dialogs->Dim(0.0f, 0.1f);
    }
    ChangeState(State::CREATE_AVATAR);
}

// --- The face, and the end ---

Routine CreateUserController::StartCreateAvatar() {
    // If there is no avatar scene to load, that step is left out rather than blocking the way to
    // the menu.
    if (!Scenes::Exists(ConstantsSceneName::CREATEAVATAR)) {
        ChangeState(State::END_ANIME);
        co_return;
    }
    co_await Speak(CreateUserLines::Read(CreateUserLines::SERIF_DATA_AVATAR_1), LINE_TIME);
    co_await ScreenWipeEffect::instance()->Show(false);
    co_await Seconds(0.1f);
    co_await AddScene(std::string(ConstantsSceneName::CREATEAVATAR));
    // The controller may not be there yet when the scene has been added, hence the null check;
    // calling it before IsReady would be too early.
    co_await Until([] {
        auto* guest = GetSceneController<FirstRunGuest>();
        return guest && guest->IsReady();
    });
    GetSceneController<FirstRunGuest>()->ServeFirstRun(
        Bind(this, [this] { StartRoutine(RemoveCreateAvatar()); }));
}

Routine CreateUserController::RemoveCreateAvatar() {
    co_await RemoveScene(std::string(ConstantsSceneName::CREATEAVATAR));
    // The tween goes first, since one still running would turn the bag again after the angles are
    // reset.
    Util::ClearMyTween(&m_sprBag->gameObject());
    m_sprBag->transform().SetLocalAngles({});
    co_await ScreenWipeEffect::instance()->Hide();
    co_await Seconds(0.6f);
    ChangeState(State::END_ANIME);
}

Routine CreateUserController::StartEndAnime() {
    if (m_kigurumi) {
        m_kigurumi->SetAvatar(AvatarSaveData::instance().GetAvatarTex());
        m_kigurumi->gameObject().SetActive(true);
        m_kigurumi->transform().SetLocalScale({0.3f, 0.3f, 0.3f});
        MyTween::Add(&m_kigurumi->gameObject(), 0.5f)->Scale({0.7f, 0.7f, 0.7f}, &MyTween::EaseExpoOut);
    }
    HideBag();
    // Lets the growth from 0.3 to 0.7, which takes 0.5 seconds, finish before the talk starts.
    co_await Seconds(0.8f);
    co_await Speak(CreateUserLines::Read(CreateUserLines::SERIF_DATA_AVATAR_2), LINE_TIME);
    co_await Seconds(0.3f);
    co_await ScreenWipeEffect::instance()->Show(false);
    LoadScene(std::string(ConstantsSceneName::MENU), false, false);
}

}  // namespace game
