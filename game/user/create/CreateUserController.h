// The first run of a new player: a television show whose guest he is. Two hosts on a stage in space have him
// sign the terms, and ask for his name, a title and five answers; then he makes his face. Whoever breaks off
// goes on at the first step that is missing.
//
// CreateUserController.cpp has the steps, CreateUserStage.cpp builds the stage and moves it with the music,
// CreateUserLines.h has what the hosts say.
#pragma once
#include <vector>

#include "engine/base/Enum.h"
#include "engine/kernel/PerPhone.h"
#include "game/master/SerifData.h"
#include "game/master/ServerQuestionMstData.h"
#include "game/scene/BaseSceneController.h"
#include "game/scene/SceneDialogs.h"
#include "game/user/create/CreateUserQuestionDialog.h"

namespace engine {
class Camera;
class SpriteRenderer;
}  // namespace engine

namespace game {

class CommonSceneBg2;
class CreateUserLightObject;
class CreateUserMicObject;
class CreateUserMonitorObject;
class Kigurumi;
class MenuCharaDeskObject;
class TermsOfServiceDialog;
class UIScreenTapObject;

class CreateUserController : public BaseSceneController {
public:
    ENUM(State, INIT = 0, IN_ANIME = 1, QUESTION = 2, QUESTION_INPUT_NAME = 3, QUESTION_TWO_NAME = 4,
         QUESTION_GENDER = 5, QUESTION_AGE = 6, QUESTION_BIRTH_PLACE = 7, QUESTION_FOOD = 8,
         QUESTION_ANIMAL = 9, END_QUESTION = 10, CREATE_AVATAR = 11, FAKE_SERVICE = 12, END_ANIME = 13);
    ENUM(BluarType, STR_1 = 0, STR_2 = 1, STR_3 = 2);

    // Where the scene begins.
    static constexpr PerPhone<State> m_initEndState{State::IN_ANIME};
    static void MakeScene(GameObject& sceneRoot);

    State GetState() const { return m_state; }

    Ref<Camera> m_cam, m_camBg;  // the stage, and the space behind it

protected:
    void OnAwake() override;
    void OnFrame() override;

private:
    using Who = SerifData::Who;
    using Lines = std::vector<SerifData>;
    using QuestionId = ServerQuestionMstData::QuestionData::ID;

    // --- Steps ---
    void ChangeState(State nextState);
    Routine StartInAnime();
    Routine StartQuestionInputName();
    Routine StartQuestionTwoName();
    Routine StartQuestion(State state);  // one of the five
    void OnSkipQuestionDialog();
    Routine HideQuestionDialog();
    Routine StartCreateAvatar();
    Routine RemoveCreateAvatar();
    Routine StartEndAnime();

    // --- What steps are made of ---
    Routine Speak(Lines lines, float hideTime);  // line after line, by taps
    Routine Prompt(SerifData line);              // one that stays
    Routine TapWait();
    Routine Ask();  // until the player goes on
    Routine Send(SceneDialogs::ConnectType type, ConnectForm fields);

    // --- The stage ---
    Routine StartInit();
    void InitStage();
    void InitTruss();
    void InitHosts();
    void InitDialogs();
    Order SetDepth(Order depth);
    void SetSortingOrder();
    void UpdateBgmAnimation();
    void StartBluar(Camera& camera, BluarType type);
    Routine ShowBag();
    void HideBag();

    State m_state = State::INIT;
    bool m_flgWait = false;  // for a tap, a button or a dialog's end, which clears it
    bool m_flgBgmAnimation = false;
    std::size_t m_indexBgmAnimation = 0;

    Ref<CommonSceneBg2> m_bg;
    Ref<CommonSprite> m_spTruss;
    std::vector<Ref<CommonSprite>> m_spTrussPillars;
    Ref<CreateUserLightObject> m_objLightL, m_objLightC, m_objLightR;
    Ref<CreateUserMicObject> m_objMic;
    Ref<CommonSprite> m_spChair, m_spSpace;
    Ref<Kigurumi> m_kigurumi;
    Ref<SpriteRenderer> m_sprBag, m_sprDark;
    Ref<MenuCharaDeskObject> m_objCharaDesk;
    Ref<CreateUserMonitorObject> m_monitor;

    Ref<SceneDialogs> m_dialogs;
    Ref<CreateUserQuestionDialog> m_dialogQuestion;
    Ref<TermsOfServiceDialog> m_dialogTermsOfService;
    Ref<ConnectErrorDialog> m_dialogError;
    Ref<UIScreenTapObject> m_objScreenTap;
};

}  // namespace game
