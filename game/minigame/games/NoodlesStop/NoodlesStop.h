// A gourmet awaits instant noodles like a state banquet, and you mind the watch: a tap stops it, as close
// before the seconds on the cup as you dare. A cat sits down in front of it meanwhile.
#pragma once
#include "engine/draw/SpriteRenderer.h"
#include "engine/kernel/Stopwatch.h"
#include "game/minigame/legacy/SpeechBalloons.h"
#include "game/minigame/legacy/Videz1Controller.h"

namespace game::noodlesstop {

class NoodlesStop : public Videz1Controller {
public:
    static std::optional<Vec2> Finger();

protected:
    int32_t selectGame() const override { return 2; }
    SoundManager::BgmType bgm() const override { return SoundManager::BgmType::MINUT; }
    void Init() override;
    std::vector<FirstData> getFirstData(int32_t players) const override;
    void Build() override;
    Routine Odem() override;
    void OdemEnd() override { SetPlayPositions(); }
    void TurnGame() override;
    void Run() override;
    Score createScore() override;
    Values ValuesFor(GameResusltType grade) const override;
    Values Kept(Values received) const override;
    std::string MatchRecord(int32_t record) const override {
        return Format("{0}.{1:00}秒", record / 100, record % 100);
    }

private:
    int32_t Target() const;  // seconds

    // The story of a turn, in this order.
    Routine Serve();  // the cup lands, the kettle pours
    void StartWatch();
    Routine Judge();  // the watch is read, and the lid comes off
    void ShowTarget(int32_t step);
    Routine EatGood(bool isPerfect);
    Routine ShineWithJoy();
    Routine EatBad();
    Routine Burst();

    void BuildPlay();
    void SetZoom(float zoom);  // 0: the whole table, 1: close to the cup
    void SetPlayPositions();
    void ShowTime(int32_t hundredths);
    void MoveArm(Vec2 at);
    void Trigger(GameObject* figure, std::string_view name);

    Ref<GameObject> m_table, m_cup, m_critic, m_cat, m_kettle, m_water, m_arm;
    std::vector<Ref<SpriteRenderer>> m_digits;
    Stopwatch m_stopwatch;
    bool m_isRunning = false;  // the watch
    int32_t m_time = 0;        // on it
    int32_t m_step = 0;        // of the play
    int32_t m_path = 0;
    Vec2 m_armAt;
    Score m_score;
    SpeechBalloons m_fuki;
};

}  // namespace game::noodlesstop
