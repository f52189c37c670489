// A romance comic: remember Miki, then slap the wall right before her face, and not before a look-alike's.
#pragma once
#include "game/minigame/games/Kabedon/Girl.h"
#include "game/minigame/legacy/BearStrip.h"
#include "game/minigame/legacy/SpeechBalloons.h"
#include "game/minigame/legacy/Stage.h"
#include "game/minigame/legacy/Videz1Controller.h"

namespace game::kabedon {

class Kabedon : public Videz1Controller {
public:
    static std::optional<Vec2> Finger();  // plays it well

protected:
    int32_t selectGame() const override { return 6; }
    SoundManager::BgmType bgm() const override { return SoundManager::BgmType::KABEDON; }
    void Init() override;
    std::vector<FirstData> getFirstData(int32_t players) const override;

    void Build() override;
    Routine Odem() override;
    void OdemEnd() override;
    void TurnGame() override;
    void Run() override;
    void Idle() override;

    // A play is the step at which he slaps; below 0 he doesn't.
    Score createScore() override;
    Values ValuesFor(GameResusltType grade) const override;
    Values Kept(Values received) const override;

private:
    enum class Mood { TALKS = 1, CHEERS = 2, SHOCKED = 3, SCOLDS = 4 };  // the figure's number "act"
    struct Comment {                                                     // of the bear who reads along
        std::string words;
        int32_t size;
        int32_t steps;  // that it stays
        Mood mood;
        SeType sound = SeType::NONE;
    };

    void BuildStreet();
    void Scroll(float street);
    void ShowGirl(size_t girl, float place);
    void PlaceGirls();
    void FadeOthers(float alpha, size_t kept = MIKI);
    void PlaceHand();
    void ShowAim(bool isOn);
    void Flare();  // of the aim, when one who passes is where the slap ought to come
    void LureMosquito();
    void ZoomIn(float part, float x);  // to this place on the screen; the bars close
    void Boom(std::string_view word);  // a sound in letters
    void Panel(std::string_view words);
    GameObject* Narrate(std::string_view words, Vec2 at, float length);

    Routine Blink(std::string text);
    void StopSwatting();
    Routine BeginStory();
    Routine Remember();
    Routine RaiseHand();
    Routine Swat();  // an answer to who would slap before anybody comes
    Routine Slam();
    Routine PopUp(Ref<GameObject> word);
    Routine Impact(float x);  // the picture shakes, and everybody else fades
    Routine RaiseDust(Vec2 from);
    void ThrowDebris(Vec2 from);
    Routine FindMiki();
    Routine SkipOff(Ref<Girl> girl);  // in love
    Routine ShowHero();
    Routine Mosquito();  // so there was one
    Routine BesideMiki();
    Routine HitsMiki();
    Routine Nobody();
    Routine WrongGirl();
    Routine NoSlap();
    Routine LastPanel(std::string blurb, Comment comment);
    Routine BearSays(Comment comment);

    Ref<GameObject> m_wall, m_skyline, m_hand, m_aim, m_crack, m_word, m_panel, m_hint, m_blurb, m_hero,
        m_signs, m_sign, m_lured, m_fly;
    Ref<SpriteRenderer> m_aimAbove;  // the girls; they hide it when it is needed
    std::array<Ref<SpriteRenderer>, 2> m_bars;
    std::array<Ref<Girl>, GIRLS> m_girls;
    Ref<BearStrip> m_bear;
    SpeechBalloons m_fuki;
    Looks m_firstLooks, m_looks;
    Queue m_queue;
    Score m_score;
    Outcome m_outcome;
    float m_street = 0.0f;  // how far along it we look
    float m_center = 0.0f;  // of the close-up
    float m_flare = 0.0f;
    int32_t m_step = 0;
    float m_followed = 0.0f;                 // how far the picture follows Miki, whom nobody has stopped
    float m_lowered = 0.0f, m_reach = 0.0f;  // of the hand, until they come
    RoutineHandle m_swat;
    bool m_isWaiting = false, m_isComing = false, m_walksOn = false;
};

}  // namespace game::kabedon
