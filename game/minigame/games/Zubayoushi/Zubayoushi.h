// An old man has exactly one hair, and orders it cut to the centimetre. Two fingers hold the scissors: they
// move along the hair and pinch it off. Too long, and he pities the barber's nerves; too short, and the
// mirror is the first thing to go.
#pragma once
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/games/Zubayoushi/Rules.h"
#include "game/minigame/legacy/Draw.h"
#include "game/minigame/legacy/SpeechBalloons.h"
#include "game/minigame/legacy/Stage.h"
#include "game/minigame/legacy/Videz1Controller.h"

namespace game::zubayoushi {

class Zubayoushi : public Videz1Controller {
public:
    static std::optional<Vec2> Finger();

protected:
    int32_t selectGame() const override { return 9; }
    SoundManager::BgmType bgm() const override { return SoundManager::BgmType::ZUZUJU; }
    float TurnDelay() const override { return 10.0f / 60.0f; }
    void Init() override;
    std::vector<FirstData> getFirstData(int32_t players) const override;

    void Build() override;
    Routine Odem() override;
    void OdemEnd() override;
    void TurnGame() override;
    void Run() override;
    void Idle() override;

    // A play is where the scissors are, and whether they have closed. Below 0: the time was up.
    Score createScore() override;
    Values ValuesFor(GameResusltType grade) const override;
    Values Kept(Values received) const override;
    bool IsFinal(const Values& values) const override { return values[2] != 0.0f; }

private:
    struct Link {  // a piece of the hair; each hangs on the one before
        Ref<GameObject> joint;
        float phase = 0, speed = 0, amplitude = 0, sway = 0, bend = 0;
        void Turn();
    };

    struct Pinching {  // how to take hold of one ring of the scissors
        Ref<SpriteRenderer> arrow, ring, finger;
    };

    Wish wish() const;
    void BuildHair();
    void RemoveHair();
    void Straighten(int32_t step);
    void PlaceHead(float x, float y = 1654);
    void DrawStraightHair(int32_t length);
    void DrawScissors(float x, float y, float opening);
    void PlaceNote(float lift);  // above its place
    void ShowLength(std::string length, int32_t units, Vec2 at, int32_t size);
    void HideLength();
    void Look(std::string_view look);

    // The opening
    Routine PullHair();
    Routine TellLength();
    Routine TellWish();
    Routine MoveAside();

    // The play
    void ShowHints();
    void PlaceHints(bool hasMissed);  // and the scissors, while nobody holds them
    void HideHints();
    void Pinch();
    float Swaying() const;  // the scissors, until somebody takes them: they can be moved along the hair

    // The cut
    Routine TimeIsUp();
    Routine Cut(bool isOwn);
    Routine Snip();
    Routine SnipAgain();
    void Flash(int32_t step);
    Routine Leave();
    Routine WatchItFall();
    Routine ShowMirror();
    void DrawBarber();
    Routine DrawWish();
    void PlaceMirror(float x, float y = 867, float scale = 1);

    // Endings
    Routine CrazyScene();
    Routine NiceScene();
    Routine SwayHair();
    Routine ChickenScene();
    Routine OverScene();
    Routine TrembleWithRage();
    Routine SwingBat();
    void BreakMirror();
    Routine HitGlass(Vec2 at, int32_t steps, float angle);
    Routine Says(std::string words, int32_t steps);

    Ref<GameObject> m_head, m_look, m_holder, m_straight, m_note;
    Ref<GameObject> m_bladeA, m_bladeB, m_flash;
    Ref<GameObject> m_ruler, m_length, m_hints;
    Ref<GameObject> m_mirror, m_barber, m_reflection, m_reflectedHair, m_reflectedLook;
    std::array<Pinching, 2> m_pinch;  // the upper one first
    std::vector<Link> m_links;
    std::vector<Ref<GameObject>> m_cutOff, m_sparkles;
    SpeechBalloons m_fuki;
    Score m_score;
    PlayingFinger m_secondFinger{1};
    float m_y = 667, m_opening = 40, m_grip = 0;
    float m_ducks = 0, m_ducked = 0;  // the barber in the mirror: how far he wants to, and does
    int32_t m_step = 0, m_free = 0, m_time = 0, m_hinted = 0, m_left = 1000;
    bool m_isPlaying = false, m_isGripped = false, m_hasClosed = false, m_waves = false;
};

}  // namespace game::zubayoushi
