/*
 * Steps a throw from the stretched sling to its end and turns that end into a score. Contract has
 * to run until it returns false, since only then is there a speed; after that Fly moves the flyer
 * and Judge looks at the new place. Chance plays no part, so the same pull and place give the same
 * landing, and PullFor can search for a wanted result by trying.
 */
#include "game/minigame/games/Slingshot/Flight.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/base/Numbers.h"

namespace game::slingshot {
namespace {

constexpr float SPRING = 70.0f, GRAVITY = 0.7f;
constexpr float STEEP = 340.0f;  // flatter ones slide over the balcony
constexpr int32_t EXACT = 49;    // less isn't seen
constexpr int32_t CRAZY_UNTIL = 200;
constexpr PointBand ON_BALCONY[] = {{99, 1080, 120, 99}, {199, 960, 120, 99}, {699, 500, 299, 499}};
constexpr PointBand ON_GROUND[] = {{2700, 1, 248, 2700}};
constexpr int32_t GARDEN_MESSAGE = 3, WALL_MESSAGE = 4, OUT_MESSAGE = 6;
constexpr int32_t JUST_SHORT = 97;

}  // namespace

Flight::Flight(Vec2 pull, int32_t place)
    : at(pull), place(static_cast<float>(place)), m_pull(std::hypot(pull.x - REST.x, pull.y - REST.y)) {
    // A pull of zero has no direction to divide out; it gains no speed either and just drops from
    // the sling.
    if (m_pull > 0.0f) m_way = (pull - REST) * (1.0f / m_pull);
}

bool Flight::Contract() {
    // Speed grows with what is still stretched: 600 adds 600 / 70 = 8.6 in the first step and
    // leaves 591.4.
    m_spring += m_pull / SPRING;
    m_pull -= m_spring;
    at = REST + m_way * m_pull;
    if (m_pull > 0.0f) return true;
    speed = m_way * -m_spring;
    return false;
}

bool Flight::Fly() {
    at += speed;
    speed.y -= GRAVITY;
    angle = std::atan2(speed.y, speed.x) * 180.0f / PI;
    // STEEP needs 0 to 360: a fall at -30 becomes 330 and lands, one at -10 becomes 350 and slides
    // on.
    if (angle < 0.0f) angle += 360.0f;
    landing = Judge();
    return landing == Landing::NONE;
}

Landing Flight::Judge() {
    const float castle = place + CASTLE;
    stop = at;
    // Must come before the balcony, which overlaps him: at his x and a height of 120 both would
    // match.
    if (std::abs(at.x - place) <= 40.0f && std::abs(at.y - ROMEO_Y) <= 97.0f) {
        stop = {place + 140.0f, ROMEO_Y};
        return Landing::ROMEO;
    }
    if (!m_isPastBalcony && at.x >= castle - 1300.0f && at.x <= castle - 410.0f &&
        at.y >= CASTLE_Y + 625.0f && at.y <= CASTLE_Y + 775.0f) {
        if (angle < STEEP) return Landing::BALCONY;
        // The first step inside decides; steeper later on doesn't count any more.
        m_isPastBalcony = true;
    }
    if (!m_isPastWall && at.x + 80.0f >= castle - 390.0f) {
        if (at.y <= CASTLE_Y + 1055.0f) {
            stop = {castle - 340.0f, at.y};
            return Landing::WALL;
        }
        m_isPastWall = true;
    }
    if (at.y < -440.0f) {
        stop = {at.x, GROUND_Y};
        return at.x <= place + 1800.0f ? Landing::GROUND : Landing::OUT;
    }
    return at.x > place + 3000.0f ? Landing::OUT : Landing::NONE;
}

Flight Flight::Whole(Vec2 pull, int32_t place) {
    Flight flight(pull, place);
    while (flight.Contract()) {
    }
    while (flight.Fly()) {
    }
    return flight;
}

Vec2 KeptPull(Vec2 pull) {
    const Vec2 way{std::min(pull.x, REST.x) - REST.x, pull.y - REST.y};
    const float length = std::hypot(way.x, way.y);
    // Only the length shrinks, the direction stays: 600 left and 800 down are 1000 long and become
    // 360 and 480.
    return REST + way * (length > LONGEST_PULL ? LONGEST_PULL / length : 1.0f);
}

Vec2 PullOf(float length) { return REST + Vec2{-0.57357633f, -0.8191521f} * length; }

Vec2 PullFor(Eva grade, Landing landing, int32_t place) {
    std::vector<float> lengths;
    for (float length = 300.0f; length <= LONGEST_PULL; length += 0.5f) {
        const Flight flight = Flight::Whole(PullOf(length), place);
        if (flight.landing == landing && ScoreOf(flight).inEva == grade) lengths.push_back(length);
    }
    return lengths.empty() ? REST : PullOf(lengths[lengths.size() / 2]);
}

Score ScoreOf(const Flight& flight) {
    const auto left = static_cast<int32_t>(flight.place - flight.at.x);
    switch (flight.landing) {
        case Landing::BALCONY: {
            // 149 left give 0, 150 give 50, 437 give 337.
            const int32_t way = left - 100 <= EXACT ? 0 : left - 100;
            return {.inEva = way < CRAZY_UNTIL ? Eva::CRAZY : Eva::NICE,
                    .inRecord = way / 10,
                    .inScore = PointsOf(way, ON_BALCONY),
                    .inDetail = way};
        }
        case Landing::GROUND:
            if (left < 0) return {.inEva = Eva::OVER};
            return {.inEva = Eva::CHICKEN,
                    .inRecord = (left + 300) / 10,
                    .inScore = PointsOf(left, ON_GROUND),
                    .inDetail = left + 300,
                    .resoptmes = GARDEN_MESSAGE,
                    .resoptSE = left <= JUST_SHORT ? Score::RESULT_SE_ZUZUBELL_LITTLE : 0};
        case Landing::WALL: return {.inEva = Eva::OVER, .resoptmes = WALL_MESSAGE};
        case Landing::OUT: return {.inEva = Eva::OVER, .resoptmes = OUT_MESSAGE};
        default: return {.inEva = Eva::OVER};
    }
}

}  // namespace game::slingshot
