// The lord's room at night, through the gap between his doors, and whatever a noise brings about in it.
#pragma once
#include "game/minigame/games/SlideDoor/Doors.h"
#include "game/minigame/games/SlideDoor/Snore.h"

namespace engine {
class Camera;
}

namespace game {
class GameObjectRewinder;
}

namespace game::slidedoor {

// Owns no rules: it is told the result and shows it. Create builds everything once, EndingOf plays
// a result, ShowLastPicture sets its final state without playing, and Reset makes the room ready
// for the next turn.
class Room : public Component {
public:
    // Rooms are made here, as the members are filled by the Build methods and not by a
    // constructor.
    static Room* Create(GameObject& scene);
    void Reset();

    Routine EndingOf(GameResusltType type);
    void ShowLastPicture(GameResusltType type, float gap);  // as after it
    Routine Shake(float time);

    // Public because the controller moves the doors, feeds the snore and takes its main camera
    // from here.
    Ref<Doors> doors;
    Ref<Snore> snore;
    Ref<Camera> cam3D;

protected:
    void OnFrame() override;

private:
    void BuildCamera(GameObject& scene);
    void BuildRoom(GameObject& scene);
    void BuildLord(GameObject& scene);
    void BuildSlash(GameObject& scene);

    void ShowSnore(std::string text, size_t first, float delay);
    Routine RisingLetter(size_t number, std::string letter, float delay);
    Routine WakeUp();
    Routine Says(GameResusltType type);
    Routine Slash();
    Routine Letter(size_t number);
    void ShowAnger();
    void ShowDream(GameResusltType type);

    Ref<GameObjectRewinder> m_rewinder;
    Ref<GameObject> tobemaru, m_dream;
    Ref<CommonSprite> tobemaru_anger, kurayamiFade, hat;
    // m_letters has one entry for each picture listed in BuildSlash.
    Ref<CommonSprite> slash, slashHead, slashBG, slashFlash, m_letters[4];
    Ref<CommonLabel> m_snores[8];  // a letter each

    // The plate carries the text as its child, so moving or scaling the plate is enough.
    struct Balloon {
        Ref<CommonSprite> plate;
        Ref<CommonLabel> text;
    };
    Balloon m_calm, m_spiky;
};

}  // namespace game::slidedoor
