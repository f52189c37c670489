// The first run of a new player, from any of its steps on.
#include "engine/kernel/Phone.h"
#include "game/user/create/CreateUserController.h"
#include "tools/gallery/Pages.h"
#include "tools/gallery/Tables.h"

using namespace game;

namespace gallery {
namespace {

// "first/IN_ANIME", "first/QUESTION_AGE" and so on.
void FirstRun(GameObject& root) {
    ReadTables();
    using State = CreateUserController::State;
    const std::string subject = Phone::Current().Setting("subject", "IN_ANIME");
    for (State state : EnumValues<State>())
        if (EnumName(state) == subject) *CreateUserController::m_initEndState = state;
    CreateUserController::MakeScene(root);
}

constexpr SceneEntry PAGES[] = {{"first/", FirstRun}};

}  // namespace

std::span<const SceneEntry> FirstRunPages() { return PAGES; }

}  // namespace gallery
