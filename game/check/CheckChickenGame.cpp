// The games of a check, and what comes of them.
#include "engine/kernel/Time.h"
#include "game/check/CheckChickenCalendarViewer.h"
#include "game/check/CheckChickenController.h"
#include "game/check/CheckChickenFrameMonitor.h"
#include "game/core/Constants.h"
#include "game/minigame/framework/viewers/UIStartPlayMiniGameInfoViewer2.h"
#include "game/net/DailyResultForm.h"
#include "game/net/IconDataManager.h"
#include "game/net/RPCManager.h"
#include "game/net/ResumeConnector.h"
#include "game/record/AvatarSaveData.h"
#include "game/record/UserInfoData.h"
#include "game/record/UserSaveData.h"
#include "game/scene/CommonSceneBg2.h"
#include "game/scene/SceneDialogs.h"
#include "game/scene/ScreenWipeEffect.h"
#include "game/sound/SoundManager.h"

namespace game {
namespace {

constexpr float FADE_TIME = 0.2f;
constexpr float LOADING_TIME = 2.0f;  // at least, after the announcement

// Stands in with the loading icon as long as no avatar texture is held.
std::shared_ptr<const Texture> OwnFace() {
    const auto face = AvatarSaveData::instance().HeldAvatarTex();
    return face ? face : IconDataManager::instance().LoadingIcon();
}

}  // namespace

// Takes the game at m_playGameIndex from its announcement to its first moment of play. The index
// has to be within the list, since at() throws otherwise. Both early returns come before the day
// is touched, so a failed load leaves no entry.
Routine CheckChickenController::StartGameScene() {
    m_monitor->SetHitEnable(false);
    ScreenWipeEffect* wipe = ScreenWipeEffect::instance();
    co_await wipe->Show(false);
    const auto game = m_playMiniGameDataList.at(static_cast<size_t>(m_playGameIndex));
    // Loading begins here and is awaited only after the announcement, so the wipe and the
    // announcement use up part of the waiting time.
    RoutineHandle packs = StartRoutine(m_host.LoadPacks(game->m_id));
    m_bg->gameObject().SetActive(true);
    m_monitor->gameObject().SetActive(false);
    SetGameInfoViewer();
    co_await wipe->Hide();
    co_await m_viewerMiniGameInfo->Show();

    SetLoading(LoadingObject2::TEXT_LOADING);
    // Taken after the announcement. If loading and opening need 1.2 seconds from here, the wait
    // below adds 0.8; if they need more than 2, it adds nothing.
    const double loadingSince = Time::Game();
    co_await packs;
    if (m_host.hasFailed) co_return SetLoading("");  // the player has been told
    co_await m_host.Open(game->m_sceneName, game->m_id);
    // Open can end without a game. Everything below uses m_host.game, so the routine stops here
    // and passes the failure on.
    if (!m_host.game) co_return m_host.m_onDownloadFailed();
    SetUser2GameController();
    co_await Until([=] { return Time::Game() - loadingSince >= LOADING_TIME; });

    // The entry is saved before play, so a check broken off during this game already has it on
    // record. StartFinishMiniGame fills in the score later.
    GetOrCreateDay()->AddMiniGameData(ServerUserCheckZodadoData::GameData(game->m_id));
    ServerUserCheckZodadoData::instance().Save();
    ChangeState(State::START_GAME);
    ResumeConnector::instance()->SetConnectingFlg(false);
    // Set before OnStartGame is first called, so that the end of the game can't come before there
    // is a handler.
    m_host.game->m_onFinishGame = Bind(this, &CheckChickenController::OnFinishMiniGame);
    m_host.game->CreateInitShareData();
    m_host.game->SetInitShareSendData(m_host.game->GetInitShareSendData());
    SoundManager::instance().StopBgm(FADE_TIME);
    co_await Seconds(0.3f);
    // OnStartGame is asked again until it returns true. A game that has gone away also ends the
    // wait, which would otherwise never finish; nothing after this uses the game.
    co_await Until([this] { return !m_host.game || m_host.game->OnStartGame(); });
    SetLoading("");
    m_dialogs->Dim(1.0f, FADE_TIME);
    // Waits 0.3 seconds for a fade of 0.2, so the background and the announcement vanish while the
    // screen is fully dark.
    co_await Seconds(FADE_TIME + 0.1f);
    m_bg->gameObject().SetActive(false);
    m_viewerMiniGameInfo->Hide();
    m_dialogs->Dim(0.0f, FADE_TIME);
}

void CheckChickenController::SetGameInfoViewer() {
    const UserSaveData& user = UserSaveData::instance();
    m_viewerMiniGameInfo->SetInfo(user.m_id(), 0, ConstantsType::GameMode::CHIKIN, OwnFace(), user.m_name(),
                                  m_playGameIndex, static_cast<int32_t>(m_playMiniGameDataList.size()),
                                  m_playMiniGameDataList.at(static_cast<size_t>(m_playGameIndex))->m_id,
                                  false);
}

// Needs an open game. The player is entered in UserInfoList before the game receives the id, so
// the id already has its data there.
void CheckChickenController::SetUser2GameController() {
    const UserSaveData& user = UserSaveData::instance();
    RPCManager::instance().pgm->ClearRPCData(m_host.game->m_minigameId);
    UserInfoList::instance().AddUserInfoData(std::make_shared<UserInfoData>(
        user.m_id(), user.m_name(), OwnFace(), user.GetQuestionDictionaryData(),
        std::make_shared<UserInfoData::Record>(), user.GetTwoName()));
    m_host.game->OnSetUser({user.m_id()});
}

// Makes a day only when there is none yet, under the date without its time. Both callers save
// after they have written their entry.
std::shared_ptr<CheckChickenController::Day> CheckChickenController::GetOrCreateDay() {
    if (auto day = GetDay()) return day;
    auto day = std::make_shared<Day>();
    day->m_dateTime = m_today.Date();
    ServerUserCheckZodadoData::instance().SetData(day);
    return day;
}

Routine CheckChickenController::StartFinishMiniGame() {
    co_await ScreenWipeEffect::instance()->Show(false);
    const std::shared_ptr<Day> day = GetOrCreateDay();
    ServerUserCheckZodadoData::GameData entry(
        m_playMiniGameDataList.at(static_cast<size_t>(m_playGameIndex))->m_id);
    // Has to be read before the game is closed below. Without a result the entry keeps the values
    // it was constructed with.
    if (const auto result = m_host.game->GetUserGameData(UserSaveData::instance().m_id())) {
        entry.m_score = result->score;
        // The bound itself doesn't count: 960 isn't cool, 961 is.
        entry.m_flgCool = IsCoolScore(result->score);
        entry.m_resulType = result->resusltType;
    }
    day->UpdateMiniGameData(entry);
    ServerUserCheckZodadoData::instance().Save();

    // The index is raised before the comparison: of five games, index 3 becomes 4 and another game
    // follows, while index 4 becomes 5 and ends the check.
    const bool isLast = ++m_playGameIndex >= static_cast<int32_t>(m_playMiniGameDataList.size());
    SoundManager::instance().ClearControllAudioBgm();
    if (!isLast) SoundManager::instance().PlayBgm(SoundManager::BgmType::MENU, 0.3f);
    m_bg->gameObject().SetActive(true);
    co_await Seconds(0.3f);
    co_await m_host.Close();
    if (!isLast) co_return ChangeState(State::SET_GAME);

    // Comes after the last entry is in and before SendDay builds its form from the day.
    day->SetZodadoPoint();
    // A failed sending doesn't stop the routine, so the player still gets to see the day's result.
    co_await SendDay();
    m_monitor->m_viewerCalendar->UpdateData();
    m_flgRecordAnime = true;
    ChangeState(State::VIEW_TODAY);
}

// What can't be sent now is sent at the next start of the game.
Routine CheckChickenController::SendDay() {
    // The day is dereferenced without a test, so it has to exist; StartFinishMiniGame has fetched
    // or made it by then.
    co_await m_dialogs->Send(SceneDialogs::ConnectType::DAILY_RESULT, DailyResultForm(*GetDay()));
    if (!m_dialogs->HasFailed()) ServerUserCheckZodadoData::instance().UpdateSendConnectedFlg(m_today, true);
}

}  // namespace game
