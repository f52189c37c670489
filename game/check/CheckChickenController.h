// The daily check: once a day the player plays five mini-games alone. Their points make him an animal, which
// the calendar keeps.
//
//     INIT           SetStateInit           until the screen stands
//     VIEW_TODAY     StartViewToday         until games are left to play, or the player goes on
//     VIEW_CALENDAR  StartViewCalendar      until the player goes on
//     SET_GAME       StartGameScene         until the next mini-game stands
//     START_GAME     the mini-game's own    until it calls OnFinishMiniGame()
//     END_MINI_GAME  StartFinishMiniGame    until its points are kept
//     TO_MENU        StartToMenu
//
// A game counts for the day from the moment it starts: who ends the app in the middle goes on with the next.
#pragma once
#include <string>

#include "engine/draw/Order.h"
#include "engine/kernel/PerPhone.h"
#include "game/check/CheckDay.h"
#include "game/minigame/framework/GameHost.h"
#include "game/record/ServerUserCheckZodadoData.h"
#include "game/scene/BaseSceneController.h"

namespace engine {
class Camera;
}

namespace game {

class BaseCommonDialog;
class CheckChickenFrameMonitor;
class CheckChickenRecordDialog;
class CheckChickenRetryConfirmDialog;
class CommonSceneBg2;
class MenuChickenStartGameConfirmDialog;
class SceneDialogs;
class UIStartPlayMiniGameInfoViewer2;

class CheckChickenController : public BaseSceneController {
public:
    ENUM(State, INIT = 0, VIEW_TODAY = 1, VIEW_CALENDAR = 2, SET_GAME = 3, START_GAME = 4, END_MINI_GAME = 5,
         TO_MENU = 6);
    ENUM(InitType, TODAY = 0, CALENDER = 1, GACHA = 2);                // GACHA is like TODAY
    static constexpr PerPhone<InitType> initType{InitType::CALENDER};  // what the next visit begins with
    static constexpr std::string_view CAPTUAR_FILE_NAME = "CC_Captcha.png";

    State GetState() const { return m_state; }
    DateTime Today() const { return m_today; }  // past midnight, too, the day on which the visit began

    Ref<Camera> m_cam;

protected:
    void OnAwake() override;

private:
    using Day = ServerUserCheckZodadoData::Data;

    void ChangeState(State nextState);
    Routine SetStateInit();
    Routine StartViewToday();
    void StartDay();
    Routine StartNewDay();
    Routine StartViewCalendar();
    Routine StartToMenu();
    void InitScreen();
    void InitDialogs();
    void InitGameHost();
    void SetDepthAndOrder();

    // --- The days ---

    std::shared_ptr<Day> GetDay() const { return ServerUserCheckZodadoData::instance().GetData(m_today); }
    bool IsDayOver() const;                                  // the screen has lain open overnight
    bool IsComplete(const std::shared_ptr<Day>& day) const;  // all games have been started
    void SelectActionCalendar(DateTime date);
    Routine ViewDay(DateTime date);
    Routine LeaveDay();
    void OnClickButtonToMenu();

    // --- Dialogs: one at a time, over a veil ---

    Routine ShowDialog(Ref<BaseCommonDialog> dialog);
    Routine HideDialog(Ref<BaseCommonDialog> dialog, Action<> onHidden);
    Routine Tell(std::string text, int32_t width = 600);
    void ShowStartGameConfirmDialog();
    Routine ShowRecordDialog(DateTime date);
    Routine HideRecordDialog();
    void ShowRetryConfirmDialog();
    Routine StartRetry();
    Routine StartShare();
    void SetLoading(std::string_view text);  // an empty text hides the indicator

    // --- The games: CheckChickenGame.cpp ---

    Routine StartGameScene();
    Routine StartFinishMiniGame();
    Routine SendDay();
    void SetGameInfoViewer();
    void SetUser2GameController();
    std::shared_ptr<Day> GetOrCreateDay();
    void OnFinishMiniGame() { ChangeState(State::END_MINI_GAME); }

    State m_state = State::INIT;
    GameHost m_host{*this};
    CheckGames m_playMiniGameDataList;
    int32_t m_playGameIndex = 0;
    DateTime m_today;
    bool m_flgRecordAnime = false;       // the day has just been finished
    bool m_flgShowInterstitial = false;  // on the way out
    Ref<CommonSceneBg2> m_bg;
    Ref<CheckChickenFrameMonitor> m_monitor;
    Ref<UIStartPlayMiniGameInfoViewer2> m_viewerMiniGameInfo;
    Ref<SceneDialogs> m_dialogs;
    Ref<MenuChickenStartGameConfirmDialog> m_dialogStartGameConfirm;
    Ref<CheckChickenRecordDialog> m_dialogRecord;
    Ref<CheckChickenRetryConfirmDialog> m_dialogRetryConfirm;
    Order m_overRecordDialog = 0;  // the first depth there
};

}  // namespace game
