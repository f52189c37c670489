// Where they fight: a roof in the night, spectators on both sides, three judges with cards, a referee with
// flags, and rain.
#pragma once
#include <array>
#include <string>
#include <vector>

#include "game/minigame/framework/toolbox/Pictures.h"

namespace game {
class Crowd;
}

namespace game::zovazudov {

// One layer of rain. The slower the time, the rounder its drops.
class Zovazudov_Rain : public Component {
public:
    static Zovazudov_Rain* Create(GameObject& parent, std::string name, Pictures& pictures, float angle);
    void Reset();

    bool active = true;  // new drops fall
    float timeScale = 50.0f;
    float timeScaleRateForDropScale = 1.0f, timeScaleRateForFallSpeed = 1.0f;

protected:
    void OnFrame() override;

private:
    struct RaindropStat {
        Ref<CommonSprite> sprite;
        float fallSpeed = 0.0f;
    };
    std::vector<RaindropStat> _raindrops;
    float _generateTime = 0.0f;
};

class Zovazudov_Anime_SubJudge : public Component {
public:
    static Zovazudov_Anime_SubJudge* Create(GameObject& parent, std::string name, bool useZuzu, Vec3 pos,
                                            Pictures& pictures);
    static std::string CardText(float score);

    void ChangeSprite(int32_t type);  // 0: he watches, 1: he writes, 2: he holds his card up
    Routine Judge();                  // all three

    float score = 0.0f;

private:
    std::string m_name;
    Ref<CommonSprite> m_sprite;
    Ref<CommonLabel> m_card;
};

class Arena : public Component {
public:
    static constexpr float GROUND = -209.0f;

    static Arena* Create(GameObject& parent, Pictures& pictures);
    void Reset();

    void Signal(int32_t flagType);  // the referee: 0 the flag of those who dared, 1 the other
    void RestReferee();
    void Cheer();
    Routine DropMoon();        // the bullet has gone on, and the referee has a hard head
    void Darken(float alpha);  // all that is behind the duellists

    std::array<Ref<Zovazudov_Anime_SubJudge>, 3> judges;

private:
    void BuildCrowd(Pictures& pictures);
    Routine WaveFlag(int32_t flagType);

    Ref<Crowd> m_audience;
    Ref<CommonSprite> m_referee, m_fadeScreen, m_dusk, m_moon;
    Ref<GameObject> m_fallenMoon;
};

}  // namespace game::zovazudov
