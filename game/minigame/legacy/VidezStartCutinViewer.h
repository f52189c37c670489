// The cut-in of the older games: the player's own face in an absurd situation, and one line. A game only
// tells what is on the card; places count from the middle of what they lie on, y up as in all cut-ins.
//
//     class CocktailStartCutinViewer : public VidezStartCutinViewer {
//         Facts GetFacts() const override {
//             return {.atlas = "AtlasCocktail", .card = "card", .cardAt = {-50, 110}, .avatarAt = {120, 66},
//                     .avatarSize = 290, .front = "card_front", .frontAt = {121, 186}, .width = 550,
//                     .words = "かしこまりました"};
//         }
//     };
//
// The how-to-play monitor is a MiniGamePictureMonitor, whose head has an example.
#pragma once
#include "game/minigame/framework/viewers/MiniGameTalkCutinViewer.h"
#include "game/sound/SoundTable.h"

namespace game {

class VidezStartCutinViewer : public MiniGameTalkCutinViewer {
public:
    struct Facts {
        std::string_view atlas;
        std::string_view card;  // body and scene; the face lies on it
        Vec2 cardAt;
        Vec2 avatarAt;
        float avatarSize = 256.0f, avatarAngle = 0.0f;
        std::string_view front;  // what hides the face's edges: hair, a helmet, a collar
        Vec2 frontAt;
        float width = 600.0f;  // of the card with all that sticks out

        std::string_view words;  // of the balloon; nothing: no balloon
        int32_t wordsSize = 40;
        Vec2 balloonAt{-150.0f, 150.0f}, balloonSize{477.0f, 318.0f};
        Vec2 wordsAt{0.0f, 12.0f};                            // from the balloon's middle
        std::string_view balloon = "Legacy/bubble";           // "Atlas/sprite"
        SeType sound = SeType::NONE;                          // with the balloon
    };

    void Init() override;
    Order SetDepthCharacter(Order depth = 0) override;
    Routine ShowCutin() override;
    Routine Hide() override;

protected:
    virtual Facts GetFacts() const = 0;  // asked once
    void SetWords(std::string words);    // where each player says something else

private:
    Facts m_facts;
    Ref<CommonSprite> m_card, m_front, m_balloon;
    Ref<CommonLabel> m_words;
};

}  // namespace game
