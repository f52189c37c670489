// The base of the older games, whose play is one function, called 60 times a second.
//
// A game derives from it and writes the hooks below. They run in this order, on every phone; the active
// player's phone measures, the others show what it sends.
//
//     (once)         Init          CreateViewers(CUTIN, MONITOR); SetRecord(unit); m_practiceEnabled
//     (shared)       getFirstData  the room's master draws for everybody: the game's parameter and what he
//                                  plays when he is away
//     every turn     Build         the scene and the game's own members, anew, on the empty m_stage (Stage.h)
//                    Odem          the opening: the story if hitorime(), then co_await waitCutin();
//                    OdemEnd       the picture that it leaves, for one who comes back later
//     every run      TurnGame      set-up of the practice and of the run that counts
//       every step   Run           the play, see below
//                    Idle          what moves by itself, from Build to the next turn
//
// All that a play has measured is three numbers, `Values`. Every phone computes the same from them:
//
//     void NoodlesStop::Run() {
//         if (!m_isRunning) return;  // a routine started by TurnGame() is still setting the table
//         ++m_time;
//         if (MeasuresHere() && touch().hasDropped) sndParam({0, m_time, 0});
//         if (!IsPlayed(m_time > LONGEST) || m_time < ghostat()[1]) return;
//         m_isRunning = false;
//         m_score = Grade();  // calls createScore()
//         Perform(Eat());     // a routine that ends with closeGame()
//     }
//
// IsPlayed() is true once his phone has sent the values, once the computer has them for somebody who is away,
// or once the others have waited in vain after their own time was up. A game that shows how he drags sends
// glimpses, too: IsFinal() tells them from the play, ghostat() is always the newest. Such games begin at the
// same time everywhere, with TurnDelay() 10/60; in the others the onlookers are 1.5 s behind.
//
// With a practice, closeGame() after it lets all phones meet, and TurnGame() and Run() go on with the run
// that counts. IsPractice() tells which it is.
//
// A step is Run(), Idle(), the actors, then routines; there are 60 a second, and speeds are units a step. The
// stage is empty when a turn begins, and Build() sets the game's own members. Who comes back meanwhile
// (isSelfReconnected) gets the stage by OdemEnd(), and mostly a play that stands already.
//
// Draw.h draws, SpeechBalloons.h and BearStrip.h talk, Actor.h and Piece.h are for smaller things with a life
// of their own, Dice.h is for chance that all phones share, Score.h for points, Motion.h for small sums,
// Pull.h for what is pulled and let go. NoodlesStop is the plain example; Cocktail has a practice, a finger
// that others see, and depth.
#pragma once
#include <array>
#include <memory>
#include <string>
#include <vector>

#include "engine/widget/UIPanel.h"
#include "game/core/Util.h"
#include "game/minigame/framework/MiniGamePlays.h"
#include "game/minigame/framework/viewers/MiniGamePlayerRecordViewer.h"
#include "game/minigame/legacy/Actor.h"
#include "game/minigame/legacy/Dice.h"
#include "game/minigame/legacy/Score.h"
#include "game/minigame/legacy/TouchState.h"

namespace game {

class DebugDialog;
class LegacyResult;
class Stage;
class TimeoutBomb;

struct LegacyPlay {
    using GameResusltType = ConstantsType::GameResusltType;
    using Values = std::array<float, 3>;

    explicit LegacyPlay(int32_t userId = -1) : m_userId(userId) {}
    void SetScore(const Score& score);
    void WriteData(ByteWriter& w) const;
    static LegacyPlay ReadData(ByteReader& r);

    int32_t m_userId;
    Values values{};
    Score score;              // Eva::NONE until it is graded
    bool m_npcFlg = false;    // the computer has played for him
    bool hasGivenUp = false;  // this phone has waited in vain: the player's or the master's score replaces it
    GameResusltType m_gameResType = GameResusltType::NONE;
};

class Videz1Controller : public MiniGamePlays<LegacyPlay> {
public:
    // SYNC "the end of a turn", the three values and the run, the six numbers of a score, "I was away".
    enum SendKey { SEND_SYNC = 0, SEND_ACT1 = 1, SEND_ACT4 = 4, SEND_RESULT = 5, SEND_RETURN = 6 };
    using Values = LegacyPlay::Values;
    using ValueType = MiniGamePlayerRecordViewer::ValueType;

protected:
    Videz1Controller() : MiniGamePlays({.returned = SEND_RETURN}) {}

    // --- What a game writes ---

    virtual int32_t selectGame() const = 0;  // 1 to 15
    virtual SoundManager::BgmType bgm() const = 0;
    virtual void Init() = 0;

    struct FirstData {
        int32_t dataMinig = 0;             // the game's parameter in his turn
        int32_t substitute = 0;            // his play when he is away: of the practice, or of the only run
        int32_t productionSubstitute = 0;  // and of the run that counts after a practice
    };
    virtual std::vector<FirstData> getFirstData(int32_t players) const = 0;  // by Phone::GameRandom()

    virtual void Build() = 0;
    virtual Routine Odem() = 0;
    virtual void OdemEnd() {}
    virtual void TurnGame() {}
    virtual void Run() = 0;
    virtual void Idle() {}

    virtual Score createScore() = 0;  // of ghostat() and the start data only: plain rules of the game
    // The play that gets this grade, TIME_OVER included: developers ask for it, and a time-out needs it.
    // NONE: the one drawn for somebody who is away, from picNPCData().
    virtual Values ValuesFor(GameResusltType grade) const = 0;
    virtual Values Kept(Values received) const = 0;  // within the game's ranges; it comes from another phone
    // The third value, in games that show the finger meanwhile. GIVEN_UP: it has let go, and may try again.
    static constexpr float GIVEN_UP = -1.0f, GLIMPSE = 0.0f, PLAYED = 1.0f;
    virtual bool IsFinal(const Values& values) const { return true; }

    // How a measured record reads in the match's lists: mostly as on the board.
    virtual std::string MatchRecord(int32_t record) const;

    // --- For Init() ---

    void CreateViewers(const CutinFacts& cutin, const MonitorFacts& monitor);
    void SetRecord(ValueType unit, bool viewNokori);  // with it the record reads as what was left

    // --- The turn ---

    // Kept within what is drawn for it, since it comes from another phone.
    int32_t dataMinig(int32_t lowest, int32_t highest) const;
    int32_t picNPCData(int32_t lowest, int32_t highest) const;  // of the run at hand
    // Shared dice, at the same place on all phones when a turn begins.
    Dice& dice() { return m_dice; }
    bool hitorime() const { return isFirstPlay() && !isSelfReconnected; }  // with the story
    Routine waitCutin();  // whose turn it is, how to play, and the plates

    // --- The play ---

    const game::TouchState& touch() const { return m_touch.State(); }
    bool PlaysHere() const;  // he is at it on this phone: nobody has played the run yet
    bool MeasuresHere() const { return PlaysHere() && !zeroTimeBomb(); }  // his finger counts
    void sndParam(Values values);
    bool IsPlayed(bool isTimeUp, int32_t thinking = 0);  // steps that the computer takes for it
    Values ghostat() const;   // the newest of this run; zeros before anything has come
    bool HasGhost() const;    // anything has
    bool HasGlimpse() const;  // of the finger on another phone, which still plays

    // Seconds for him to act. While it burns, the finger counts; then ValuesFor(TIME_OVER) is sent, and the
    // bomb goes off once the play stands: `at` on the stage's flat view.
    void initTimeBomb(int32_t seconds, Vec2 at, bool topRight = false);
    bool zeroTimeBomb() const;  // the time is up
    void closeTimeBomb();       // he was in time
    void enableTimeBomb();      // bang
    bool endTimeBomb() const;   // it has gone, or gone off

    Score Grade();  // once a run: grades, stores, tells those who have given up
    void closeGame();
    void Perform(Routine scene);  // ends the last one; the next turn ends it, too

    // Steps after Idle(), those of level 3 before those of level 4, the oldest first; also in this step.
    template <class T>
    T* makeAct(GameObject& parent, std::string name, int32_t level = 4) {
        T* actor = Util::CreateObject<T>(&parent, std::move(name));
        m_actors[level == 3 ? 0 : 1].push_back(actor);
        return actor;
    }

    Ref<Stage> m_stage;
    Ref<UIPanel> m_panelUI;

    // --- The template's own ---

    void OnStarted() override;
    void OnFrame() override;
    void Enter(Step step) override;
    int32_t ToWhole(float value) const override;
    float FromWhole(int32_t value) const override;
    void SetShareData() final;
    void ResetForTurn() override;
    void ResetForProduction() override;
    void WriteRecord(int32_t playerIndex) override;
    Routine ShowCutinAgain() override;
    void ReceiveLatePlays() override {}
    Routine Meet(SyncCountType type, float timeOut) override;
    int32_t MeetingOf(SyncCountType type, int32_t turn) const override;
    void OnTurnMissed() override;
    bool KnowsSubstitute() const override { return true; }
    Routine ReconnectingViewCutin() override;
    Routine ReconnectingPlayProduction() override;
    Routine ReconnectingViewResult() override;

private:
    friend class Pull;
    static constexpr Order CUTIN_ORDER = 10, MONITOR_ORDER = 100;

    Routine Turn();
    Routine Opening();
    Routine Play();
    Routine Result();
    void StepActors();
    void AddReceivers();
    std::string SyncCode(int32_t index, int32_t type) const;
    void OnSync(const MessageFields& fields);
    void OnRunText(const MessageFields& fields, size_t place);
    void OnResult(const MessageFields& fields);
    void Keep(const Values& values, bool npcFlg, bool hasGivenUp);
    void TakeRecord(int32_t userId);  // in place of a time-out that was only this phone's
    int32_t TurnOf(int32_t userId);   // the one in which his phone is
    void ReadTouch();
    void CreateDebugDialog();
    bool DebUpdate();  // the game stands still

    Ref<LegacyResult> m_result;
    Ref<CommonSprite> m_veil;  // behind the banner of the run that counts
    Ref<DebugDialog> m_debDialog;
    Ref<TimeoutBomb> m_timebomb;
    std::array<std::vector<Ref<Actor>>, 2> m_actors;
    TouchReader m_touch;
    std::optional<int> m_thumb;
    Dice m_dice{0, 0};
    struct Ghost {
        PlayMode mode = PlayMode::PRODUCTION;
        Values values{};
    };
    OrderedMap<int32_t, Ghost> m_ghosts;                      // by player
    OrderedMap<int32_t, std::array<std::string, 4>> m_texts;  // by sender; not all four have come
    struct Record {
        Score score;
        bool isPlayers = false;  // the master's gives way to it
    };
    OrderedMap<int32_t, Record> m_records;  // by player
    bool m_isBuilt = false, m_isPlaying = false, m_hasBomb = false;
    int32_t m_thinking = 0;  // steps of the computer in this run
    StateRoutine m_scene;
};

}  // namespace game
