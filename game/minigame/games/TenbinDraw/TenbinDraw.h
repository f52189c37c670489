// The balance drawing. A statue lies on one pan; whoever draws a stone of the same weight in eight seconds
// gets the temple's treasure, and a heavier one brings the temple down. Each turn begins with a practice.
#pragma once
#include <optional>

#include "game/minigame/framework/OwnTurns.h"
#include "game/minigame/games/TenbinDraw/BGController.h"
#include "game/minigame/games/TenbinDraw/Balance.h"
#include "game/minigame/games/TenbinDraw/Doodle.h"
#include "game/minigame/games/TenbinDraw/Rules.h"
#include "game/minigame/games/TenbinDraw/ZovuveController.h"

namespace game::tenbindraw {

class TenbinDrawController : public OwnTurns<GamePlayData> {
public:
    ENUM(SendKey, READY_GAME = 0, PRACTICE_FINISH = 1, PRACTICE_DRAW_POINT = 2, PRACTICE_RECORD = 3,
         DRAW_POINT = 4, RECORD = 5);  // of messages

    TenbinDrawController();
    // Of somebody who draws until his stone has this part of the statue's weight.
    static std::optional<Vec2> Finger(float part);

protected:
    void Init() override;
    void SetShareData() override;
    void ResetParam() override;
    void ResetForProduction() override;

    Routine ReconnectingViewCutin() override;
    Routine ReconnectingPlayProduction() override;
    Routine ReconnectingViewResult() override;
    void DesirializeForReconnect(ByteWriter& w) override;
    void DesirializeForReconnect(ByteReader& r) override;

private:
    void BuildUI();
    void AddPointReceivers();

    // --- A turn ---

    Routine SetStateStartSetAnime() override { return BeforeAnime(); }
    Routine BeforeAnime();
    Routine LearnStatue();
    Routine StartGame() override;
    Routine DrawStone();
    Routine ResultWaitDialog();
    Routine JudgePractice();
    Routine ViewResult() override;
    Verdict VerdictOf(const GamePlayData& play) const override;
    Routine ShowVerdict();
    Routine WatchPans();
    Routine ViewBranchResultAnime(GameResusltType type);
    void Darken(float time);

    // --- Drawing ---

    void TapUpdate();
    void DrawTo(Vec2 finger);  // on the screen
    void AddPoint(Canvas::Point point);
    void PaintNew();
    GamePlayData Judge() const;                   // the stone as it is now
    std::optional<GamePlayData> Decided() const;  // of the computer, and what developers ask for
    SendKey PointKey() const { return IsPractice() ? SendKey::PRACTICE_DRAW_POINT : SendKey::DRAW_POINT; }
    // He is gone, or came back too late for this run, and nobody has heard how it ended.
    bool HasLeft() const { return PlaysSubstitute() && !ContainPlayData(); }
    bool IsBackAfterDrawing() const;

    Routine CamMove(Vec3 to, float time, float size);
    void LookAtSheet();
    void ShowTimer(bool on);
    void ShowPlayers(bool on);
    void ViewInstruction(bool isOpen);

    Ref<Camera> cam;
    Ref<Balance> m_balance;
    Ref<BGController> bg;
    Ref<ZovuveController> zovuve;
    Ref<CommonSprite> zovuveFade, timer_frame;
    Ref<CommonLabel> timerLabel;
    Ref<GameObject> jissoku, m_darkEyes, m_instruction;

    int32_t targetWeight = 0;
    std::optional<Doodle> m_doodle;  // of whoever draws without a hand
    std::vector<Canvas::Point> m_returnStrokes;
    int m_finger = 0;     // the touch that draws
    float m_left = 0.0f;  // seconds to draw
    bool isDrawing = false, isInstructed = false;
    bool isForcedTimeUp = false;  // the player has left his stone
};

}  // namespace game::tenbindraw
