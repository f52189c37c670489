// Tests of games in which one tap stops something before a limit: it is worth the distance that is left, on
// the phone that brakes and on one that looks on. A game only tells where its car is:
//
//     TEST(ChickenRace, ATapIsWorthItsDistance) {
//         ExpectTapIsWorth({.game = "ChickenRace", .see = SeeCar, .frame = 0.8f},
//                          {{0.5f, Grade::CRAZY, 0.0f, 2.0f}, ...});
//     }
#pragma once
#include <gtest/gtest.h>

#include <string_view>
#include <vector>

#include "game/core/ConstantsType.h"

namespace game {
class MiniGameBaseTemplete;
}

struct TapAndStop {
    struct Seen {
        bool runs = false;   // a tap would stop it
        float left = 0.0f;   // and so much would be left then, in the unit that is graded
        float place = 0.0f;  // where it is shown
        int32_t gap = -1;    // the centimetres that are written on the screen; -1: none
    };

    std::string_view game;
    Seen (*see)(game::MiniGameBaseTemplete& game);  // on the phone at hand
    float frame = 0.0f;                             // so much less is left a frame later
    bool movesOn = false;                           // in the frame of the tap it still goes on
    float record = 100.0f;                          // what 1 is as a record
    float places = 0.0f;                            // how far the phones may disagree where it stands
    int32_t recordCm = 1;                           // centimetres of a record, where they are written
};

// For `gap`: what the close-up at this path says.
int32_t GapOf(std::string_view closeUp);

struct TapRow {
    float stopAt;
    game::ConstantsType::GameResusltType grade;
    float nearest = 0.0f, farthest = 0.0f;  // of the grade
};

void ExpectTapIsWorth(const TapAndStop& facts, const std::vector<TapRow>& rows);

// Whom the computer plays for stays around the border of NICE. The least and the most that is left, as
// records.
void ExpectComputersStopAt(std::string_view game, int32_t least, int32_t most);
