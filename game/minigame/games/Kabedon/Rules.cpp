/*
 * Works out a round of the game from one Dice: how ten girls look, when and how fast they walk,
 * and what a slap at a given step hits and earns. FirstLooks draws Miki and has to run before
 * DressLookAlikes, which copies or avoids her features, while MakeQueue needs neither. Judge reads
 * places straight from the queue, and ScoreOf builds on Judge. The order of the draws is part of
 * the result, so an added or moved draw changes those after it.
 */
#include "game/minigame/games/Kabedon/Rules.h"

#include <algorithm>
#include <numeric>
#include <string_view>

namespace game::kabedon {
namespace {

constexpr int32_t REACH = 20000;                          // from Miki's face, for a slap before it
constexpr int32_t WRONG_FROM = -20000, WRONG_TO = 10000;  // another girl feels meant
constexpr int32_t EXACT = 9, CRAZY_BELOW = 100;           // tenths of a centimetre
constexpr int32_t SOFTER = 555, FIRST_MISS = 501;
constexpr PointBand BANDS[] = {
    {29, 1080, 120, 29}, {99, 960, 120, 69}, {399, 500, 399, 399}, {500, 500, 0, 1}, {9999, 1, 248, 9799}};
constexpr int32_t PLAIN = 80, BRIGHT = 80;  // hair in its own shade, and brighter than that
// In the order of Feature. Hair has 20, as 4 styles times 5 colours share one number.
constexpr std::array<int32_t, static_cast<size_t>(Feature::COUNT)> CHOICES{2, 5, 20, 10, 5, 5, 5, 3, 3};

// What a look-alike has like Miki, and what never; the rest is chosen freely.
struct Likeness {
    size_t girl;
    std::string_view same, other;  // a letter a feature, as in LETTERS
};
constexpr std::string_view LETTERS = "fbhtgvsem";
// A row needs a letter in "other", or that girl could equal Miki. None may put h there: her hair
// number is 80 or more, outside the 20 choices. Girls 1 and 4 have no row and keep their first
// looks.
constexpr Likeness LIKENESSES[] = {{2, "fm", "e"},      {3, "em", "f"},  {5, "fbhtvs", "gem"},
                                   {6, "fte", "m"},     {7, "tem", "f"}, {8, "bhse", "ftgvm"},
                                   {9, "bhtsm", "fgve"}};

bool Has(std::string_view features, size_t feature) {
    return features.find(LETTERS[feature]) != std::string_view::npos;
}

int32_t AnyShade(const Look& miki, Dice& dice) {
    // Keeps her style and colour: 87 leaves 7, and a draw of 2 makes 47, shade 47 / 20 - 4 = -2.
    return miki[Feature::HAIR] % 20 + 20 * dice.makeRandomIntSR(10);
}

}  // namespace

Looks FirstLooks(Dice& dice) {
    using enum Feature;
    Looks looks;
    Look& miki = looks[MIKI];
    for (size_t i = 0; i < CHOICES.size(); ++i) miki.values[i] = dice.makeRandomIntSR(CHOICES[i]);
    miki[HAIR] += PLAIN;
    for (const size_t girl : {1, 4}) {
        Look& look = looks[girl] = miki;
        look[HAIR] = AnyShade(miki, dice);
        // The other group of five, so these two differ from Miki in any case: a top of 7 gives one
        // from 0 to 4.
        look[TOP] = 5 * dice.makeRandomIntSRN(2, miki[TOP] / 5);
        look[TOP] += dice.makeRandomIntSR(5);
        for (const Feature feature : {BODY, BAG, VEST, SKIRT}) look[feature] = dice.makeRandomIntSR(5);
    }
    for (const size_t girl : {2, 3}) {
        // The remainder takes PLAIN off her hair again, 87 to 7; the other values are below their
        // CHOICES already.
        for (size_t i = 0; i < CHOICES.size(); ++i)
            looks[girl].values[i] = dice.makeRandomIntSRN(CHOICES[i], miki.values[i] % CHOICES[i]);
        looks[girl][HAIR] += PLAIN;
    }
    return looks;
}

void DressLookAlikes(Looks& looks, Dice& dice) {
    const Look& miki = looks[MIKI];
    for (const Likeness& likeness : LIKENESSES) {
        Look& look = looks[likeness.girl];
        for (size_t i = 0; i < CHOICES.size(); ++i) {
            const int32_t hers = miki.values[i];
            // Free hair keeps her style and colour in any shade. Girl 6 keeps only the style and
            // is brighter: 87 can become 85 + 4 + 80 = 169, shade 4.
            const bool isHair = i == static_cast<size_t>(Feature::HAIR);
            if (Has(likeness.same, i))
                look.values[i] = hers;
            else if (Has(likeness.other, i))
                look.values[i] = dice.makeRandomIntSRN(CHOICES[i], hers);
            else if (!isHair)
                look.values[i] = dice.makeRandomIntSR(CHOICES[i]);
            else if (likeness.girl == 6)
                look.values[i] = hers - hers % 5 + dice.makeRandomIntSRN(5, hers % 5) + BRIGHT;
            else
                look.values[i] = AnyShade(miki, dice);
        }
    }
}

Queue MakeQueue(Dice& dice) {
    Queue queue;
    std::array<int32_t, GIRLS> delays{};
    for (size_t i = 0; i < GIRLS; ++i) {
        delays[i] = 70 * static_cast<int32_t>(i) + 1 + dice.makeRandomIntSR(8);
        queue[i].speed = 550 + dice.makeRandomIntSR(21);
    }
    // Somebody always comes before her.
    std::swap(delays[MIKI], delays[static_cast<size_t>(dice.makeRandomIntSR(GIRLS - 1)) + 1]);
    // Leaves out Miki's delay, which the swap has just settled; shuffling it too could put her
    // first.
    dice.shuffleArraySR(std::span(delays).subspan(1));
    std::array<int32_t, GIRLS> rows{};
    std::iota(rows.begin(), rows.end(), 0);
    dice.shuffleArraySR(std::span<int32_t>(rows));
    for (size_t i = 0; i < GIRLS; ++i) queue[i].delay = delays[i], queue[i].nearness = rows[i];
    return queue;
}

int32_t StepAt(const Walker& girl, int32_t place) {
    // Ends only for a speed above 0. With delay 1, speed 550 and place 0, step 136 is at 200 and
    // step 137 at -350, so the answer is 137.
    int32_t step = 1;
    while (girl.At(step) >= place) ++step;
    return step;
}

Outcome Judge(const Queue& queue, int32_t step) {
    if (step < 0) return {};
    const int32_t miki = queue[MIKI].At(step);
    if (miki < 0) return {Slap::HITS_MIKI};
    if (miki <= REACH) return {Slap::BESIDE_MIKI};
    Outcome outcome{Slap::NOBODY};
    // One above the bound, so that 10000 itself counts. After that only a smaller place wins,
    // which is the girl farthest along.
    int32_t nearest = WRONG_TO + 1;
    for (size_t girl = 1; girl < GIRLS; ++girl) {
        const int32_t place = queue[girl].At(step);
        if (place < WRONG_FROM || place >= nearest) continue;
        nearest = place;
        outcome = {Slap::WRONG_GIRL, girl};
    }
    return outcome;
}

Score ScoreOf(const Queue& queue, int32_t step) {
    const Slap slap = Judge(queue, step).slap;
    if (slap == Slap::NONE) return {.inEva = Eva::TIME, .inDetail = 9999};
    if (slap == Slap::HITS_MIKI) return {.inEva = Eva::OVER, .inDetail = 9999};
    // Place 4000 gives 100 and is no longer CRAZY; below 400 it gives 0. The cap matters for early
    // slaps, when Miki may be 400000 away or more.
    const int32_t way = queue[MIKI].At(step) / 40, left = way <= EXACT ? 0 : std::min(way, 9999);
    Score score{.inEva = left < CRAZY_BELOW ? Eva::CRAZY : Eva::NICE,
                .inRecord = left,
                .inScore = PointsOf(left, BANDS),
                .inDetail = left};
    if (slap == Slap::BESIDE_MIKI) return score;
    score.inEva = Eva::CHICKEN;
    // A miss at 20001 also divides to 500, so it is lifted to 501 and priced apart from a slap
    // beside Miki at 20000.
    score.inScore = PointsOf(std::max(left, FIRST_MISS), BANDS);
    score.inDetail = way;
    if (slap == Slap::NOBODY) score.resoptmes = 6;
    if (left <= SOFTER) score.resoptSE = Score::RESULT_SE_ZUZUBELL_LITTLE;
    return score;
}

}  // namespace game::kabedon
