/*
 * Looks up two clip players by their paths and, if DEVELOPMENT is set and both exist, runs them
 * together in an endless routine with a second's pause between rounds.
 */
#include "game/backstage/ui/UITest.h"

namespace game {

void UITest::OnStarted() {
    auto find = [&](std::string_view path) {
        GameObject* object = gameObject().Find(path);
        return object ? object->GetComponent<ClipPlayer>() : nullptr;
    };
    ClipPlayer *first = find("UI Root/GameObject2"), *second = find("UI Root/Panel");
    if (DEVELOPMENT && first && second) StartRoutine(Play(first, second));
}

Routine UITest::Play(Ref<ClipPlayer> first, Ref<ClipPlayer> second) {
    // Off and on again at once, so that the first round starts like the later ones.
    first->gameObject().SetActive(false);
    second->gameObject().SetActive(false);
    for (;;) {
        for (const Ref<ClipPlayer>& player : {first, second}) {
            player->gameObject().SetActive(true);
            player->Play();
        }
        // Waiting for one after the other lasts as long as the longer clip: 1 s and 3 s give 3 s,
        // in either order.
        co_await Until([first] { return !first->IsPlaying(); });
        co_await Until([second] { return !second->IsPlaying(); });
        first->gameObject().SetActive(false);
        second->gameObject().SetActive(false);
        co_await Seconds(1.0f);
    }
}

}  // namespace game
