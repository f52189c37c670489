// A speech balloon made of a game's own pictures: a stretched plate, an arrow below it and the words. Closed
// at first; the game opens it by its scale, or hands object and label to a TalkBalloon.
//
//     m_balloon = SpeechPlate::Create(panel, "fukidashi", pictures, {360, 180});
//     m_balloon.Write("I LOVE YOU!", 45);
#pragma once
#include "game/minigame/framework/toolbox/Pictures.h"

namespace game {

struct SpeechPlate {
    // Of the atlas' "fukidashi", which has borders, and "fukidashi_arrow", which hangs by its upper edge.
    static SpeechPlate Create(GameObject& parent, std::string name, Pictures& pictures, Vec2 size);
    void Write(std::string_view text, int32_t textSize) const;
    void PointAt(float x, bool up = false) const;  // where the arrow leaves it

    Ref<GameObject> object;
    Ref<CommonSprite> plate, arrow;
    Ref<CommonLabel> label;
};

}  // namespace game
