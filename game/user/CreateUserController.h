// The first run of a new player: his name, title, answers and face.
#pragma once
#include "engine/base/Enum.h"
#include "engine/kernel/PerPhone.h"
#include "game/scene/BaseSceneController.h"

namespace game {

class CreateUserController : public BaseSceneController {
public:
    ENUM(State, INIT = 0, IN_ANIME = 1, QUESTION = 2, QUESTION_INPUT_NAME = 3, QUESTION_TWO_NAME = 4,
         QUESTION_GENDER = 5, QUESTION_AGE = 6, QUESTION_BIRTH_PLACE = 7, QUESTION_FOOD = 8,
         QUESTION_ANIMAL = 9, END_QUESTION = 10, CREATE_AVATAR = 11, FAKE_SERVICE = 12, END_ANIME = 13);

    // Where the scene begins; whoever stopped half-way goes on with the first step that is missing.
    static constexpr PerPhone<State> m_initEndState{State::IN_ANIME};
};

}  // namespace game
