// Colours that several screens share, above all those of the seats.
#pragma once
#include <array>
#include <cstddef>
#include <cstdint>

#include "engine/base/Vector.h"
#include "game/Game.h"

namespace game {

// Holds fixed colours and gives each seat its own set. The Get methods pass their list and the
// seat index to BySeat, which folds any index into the list's range and returns a copy of that
// row. The info background has three colours per row, so its getters then pick one column. All of
// it is constexpr and without state, so calls may come in any order.
struct ConstantsColor {
    static constexpr Color COLOR_FADE_DEFAULT{1.0f, 1.0f, 1.0f, 1.0f};
    // Differs from COLOR_FADE_DEFAULT in alpha alone, so a blend between the two changes opacity
    // and stays white throughout.
    static constexpr Color COLOR_SKELETON{1.0f, 1.0f, 1.0f, 0.0f};

    // By seat; any index has one.
    static constexpr std::array<Color, 4> MATCHING_SKIN_COLOR{{
        {1.0f, 1.0f, 1.0f},
        {0.9882354f, 0.6705883f, 0.8274511f},
        {0.7254902f, 0.9803922f, 0.6392157f},
        {0.4392157f, 0.8745099f, 0.9647059f},
    }};
    // Row n here and row n of MATCHING_NAME_BG_FRONT_COLOR belong to the same seat, so reorder
    // them together. Alpha isn't given and comes from Color's own default.
    static constexpr std::array<Color, 4> MATCHING_NAME_BG_BACK_COLOR{{
        {0.9333334f, 0.7725491f, 0.2196079f},
        {0.9725491f, 0.2705882f, 0.3882353f},
        {0.5254902f, 0.9254903f, 0.4392157f},
        {0.282353f, 0.7372549f, 0.9490197f},
    }};
    static constexpr std::array<Color, 4> MATCHING_NAME_BG_FRONT_COLOR{{
        {0.937255f, 0.4313726f, 0.05882353f},
        {0.7254902f, 0.08627451f, 0.3333333f},
        {0.03137255f, 0.5254902f, 0.2745098f},
        {0.03921569f, 0.3607843f, 0.6941177f},
    }};
    // Top, bottom, bubble.
    static constexpr std::array<std::array<Color, 3>, 4> MATCHING_PLAYER_INFO_BG_COLOR{{
        {{{1.0f, 0.9306718f, 0.0f}, {1.0f, 0.2616612f, 0.0f}, {1.0f, 0.653165f, 0.0f}}},
        {{{1.0f, 0.7028302f, 0.825199f},
          {1.0f, 0.1179245f, 0.6539175f},
          {0.9433962f, 0.2892489f, 0.725347f}}},
        {{{0.9148221f, 1.0f, 0.7019608f},
          {0.0f, 0.745283f, 0.2051807f},
          {0.2133321f, 0.8867924f, 0.4717036f}}},
        {{{0.7019608f, 0.8812563f, 1.0f}, {0.1176471f, 0.6933169f, 1.0f}, {0.1176471f, 0.7273849f, 1.0f}}},
    }};
    // Works for a flat list as well as for rows of three, since the return type follows the
    // element.
    template <class List>
    static constexpr auto BySeat(const List& list, int32_t index) {
        // Widened before the sign is turned, because the lowest int32_t has no positive
        // counterpart in 32 bits. Negative seats mirror positive ones: -1 gets the colour of 1,
        // not of 3.
        int64_t seat = index < 0 ? -static_cast<int64_t>(index) : index;
        // With four rows, seat 5 gets row 1. A friend match of ten therefore repeats colours:
        // seats 0, 4 and 8 look alike. The list must not be empty, or this divides by zero.
        return list[static_cast<size_t>(seat) % list.size()];
    }
    static constexpr Color GetMatchingSkinColor(int32_t index) { return BySeat(MATCHING_SKIN_COLOR, index); }
    static constexpr Color GetMatchingNameBgBackColor(int32_t index) {
        return BySeat(MATCHING_NAME_BG_BACK_COLOR, index);
    }
    static constexpr Color GetMatchingNameBgFrontColor(int32_t index) {
        return BySeat(MATCHING_NAME_BG_FRONT_COLOR, index);
    }
    static constexpr Color GetMatchingPlayerInfoBgColorTop(int32_t index) {
        return BySeat(MATCHING_PLAYER_INFO_BG_COLOR, index)[0];
    }
    static constexpr Color GetMatchingPlayerInfoBgColorBottom(int32_t index) {
        return BySeat(MATCHING_PLAYER_INFO_BG_COLOR, index)[1];
    }
    static constexpr Color GetMatchingPlayerInfoBgColorBubble(int32_t index) {
        return BySeat(MATCHING_PLAYER_INFO_BG_COLOR, index)[2];
    }
};

}  // namespace game
