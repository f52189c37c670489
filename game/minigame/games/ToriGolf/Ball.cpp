/*
 * Works out a shot from its power and the drawn course, step by step and without drawing anything.
 * Course unpacks the draw, the constructor sets the speed and foresees the landing, and Step then
 * moves the ball through air, green or flag until its lie is no longer MOVES. ScoreOf turns that
 * end into a grade. The searches further down replay whole flights, so a change to the motion also
 * shifts the grades and the marks on the gauge.
 */
#include "game/minigame/games/ToriGolf/Ball.h"

#include <algorithm>
#include <cmath>

namespace game::torigolf {
namespace {

constexpr float HARDEST = 49.0f, WEAKEST = 0.03f;  // speed, and part of the power
constexpr float SIN_60 = 0.86602545f, COS_60 = 0.4999999f;
constexpr float GRAVITY = 0.4f, FASTEST_FALL = 30.0f;
constexpr float WIND = 0.01f;
constexpr float CUP = 20.0f;  // so near, and it is in
constexpr float FLAG_TOP = 450.0f, FLAG_FOOT = 380.0f, FLAG_FROM = 10.0f, FLAG_TO = 80.0f;
constexpr float OUT_OF_SIGHT = 1500.0f, FARTHEST_X = 5000.0f;
constexpr int32_t FIRST_CONTACT = 4;
constexpr int32_t IN_CHASM = 9997, BEYOND = 9998;

bool IsBetween(float value, float low, float high) { return value >= low && value <= high; }

}  // namespace

// One number carries both draws: 2510 gives distance 2500 and code 10, so the wind is -2, the pin
// 2275 and the green begins at 1514. Codes 0 to 8 become winds 1 to 9, codes 9 to 17 become -1 to
// -9.
Course::Course(int32_t drawn) : distance(drawn - drawn % PIN_EVERY) {
    const int32_t code = drawn % PIN_EVERY;
    wind = static_cast<float>(code < WINDS / 2 ? code + 1 : WINDS / 2 - 1 - code);
    pin = static_cast<float>(distance) - 225.0f;
    green = pin - 761.0f;
    edge = pin + 70.0f;
    bird = {pin - (wind > 0.0f ? 250.0f : 340.0f), 567.0f};  // beside the flag
}

Ball::Ball(int32_t power, const Course& course, bool meetsBird) : m_course(course) {
    // The range grows with the square of the speed, so the root makes it grow evenly with the
    // power. Because of the floor, powers 0 to 3 hit alike.
    const float hit =
        HARDEST * std::sqrt(std::max(static_cast<float>(power) / static_cast<float>(MOST_POWER), WEAKEST));
    speed = {COS_60 * hit, -SIN_60 * hit};
    Foresee(meetsBird);
}

void Ball::Foresee(bool meetsBird) {
    const auto placeAt = [this](float time) {
        return Vec2{at.x + speed.x * time + 0.5f * m_course.wind * WIND * time * time,
                    at.y + speed.y * time + 0.5f * GRAVITY * time * time};
    };
    const float top = -speed.y / GRAVITY;
    // Twice the time to the top brings it back to the tee's height. This is a smooth estimate; Fly
    // adds up single steps and may end a little elsewhere.
    landing = placeAt(2.0f * top).x;
    if (landing < m_course.green) bird = {landing + 350.0f, 417.0f};
    if (landing < m_course.edge || !meetsBird) return;
    constexpr int32_t LONGEST = 119;
    const int32_t from = static_cast<int32_t>(top) + 1;
    for (int32_t time = from; time < from + LONGEST; ++time) {
        const Vec2 place = placeAt(static_cast<float>(time));
        if (place.x < m_course.edge + 300.0f) continue;
        // The first step at least 300 beyond the edge decides. If the ball is too high or too low
        // there, no meeting place is set and it flies on alone.
        if (IsBetween(place.y, at.y - 2500.0f, at.y + 250.0f)) bird = place;
        return;
    }
}

Ball Ball::Whole(int32_t power, const Course& course) {
    Ball ball(power, course);
    while (ball.Step()) {
    }
    return ball;
}

bool Ball::Step() {
    event = Event::NONE;
    switch (m_way) {
        case Way::AIR: Fly(); break;
        case Way::GREEN: Roll(); break;
        case Way::IN_FLAG: HangInFlag(); break;
        case Way::DOWN_THE_POLE: DropFromFlag(); break;
    }
    return lie == Lie::MOVES;
}

void Ball::Fly() {
    turn -= 5.0f;
    at += speed;
    speed.y = std::min(speed.y + GRAVITY, FASTEST_FALL);
    // Wind pushes until the first touch on the green; hops on the tee do not use up a contact, so
    // it goes on blowing through them.
    if (m_contacts == FIRST_CONTACT) speed.x += m_course.wind * WIND;

    const float fromPole = (at.x - m_course.pin) * m_course.FlagSide();
    if (!hasHitBird && IsBetween(GROUND_Y - at.y, FLAG_FOOT, FLAG_TOP) &&
        IsBetween(fromPole, FLAG_FROM, FLAG_TO)) {
        event = Event::FLAG;
        m_way = Way::IN_FLAG;
    } else if (bird && landing >= m_course.edge && !hasHitBird && at.x >= bird->x) {
        event = Event::BIRD;
        hasHitBird = true;
        m_contacts = 0;
        speed = {speed.x * 0.1f, speed.y > 0.0f ? speed.y * -0.4f : -1.0f};
    } else if (m_contacts > 0 && speed.y > 0.0f && at.y >= GROUND_Y) {
        Touch();
    } else if (at.y > OUT_OF_SIGHT) {
        lie = at.x < m_course.pin ? Lie::SHORT : Lie::OVER;
    } else if (at.x > FARTHEST_X) {
        lie = Lie::OVER;
    }
}

void Ball::Touch() {
    if (at.x < TEE_END) {  // hardly hit at all, it hops over the nearer edge
        at.y = GROUND_Y;
        speed = {std::max(speed.x, 3.0f), speed.y * -0.4f};
        event = Event::BOUNCE;
        return;
    }
    if (!m_course.IsOnGreen(at.x)) {
        event = Event::FALLS;
        // Without contacts Fly no longer calls Touch, so the ball drops past the ground until it
        // is out of sight.
        m_contacts = 0;
        return;
    }
    at.y = GROUND_Y;
    if (std::abs(at.x - m_course.pin) <= CUP) {
        lie = m_contacts == FIRST_CONTACT ? Lie::CUP_AT_ONCE : Lie::CUP_AFTER_BOUNCE;
        return;
    }
    if (m_contacts == FIRST_CONTACT) event = Event::BOUNCE;
    // A fall at 30 goes up again at 6, then at about 1.3, then at less than 0.5. So the third
    // touch starts the roll, with 0.16 of the flight's sideways speed.
    speed.y *= -0.2f;
    if (--m_contacts > 0 && speed.y <= -0.5f) {
        speed.x *= 0.4f;
        return;
    }
    speed.y = 0.0f;
    m_way = Way::GREEN;
}

// Behind the pin the green slopes down to the edge: there it never stops.
void Ball::Roll() {
    turn -= 4.0f * speed.x;
    at.x += speed.x;
    if (!m_course.IsOnGreen(at.x)) {
        event = Event::LEAVES_GREEN;
        speed.y = 0.5f;
        m_contacts = 0;
        m_way = Way::AIR;
    } else if (std::abs(at.x - m_course.pin) <= CUP) {
        lie = Lie::CUP_ROLLED;
    } else if (at.x >= m_course.pin) {
        speed.x += 0.01f;
    } else {
        // A roll that starts at 4 stops after 91 steps, some 98 further on, if the pin is not
        // nearer.
        speed.x *= 0.96f;
        if (std::abs(speed.x) <= 0.1f) lie = Lie::GREEN;
    }
}

void Ball::HangInFlag() {
    constexpr int32_t HANGS = 13;
    const Vec2 goal{m_course.pin + 24.0f * m_course.FlagSide(), GROUND_Y - 400.0f};
    at += (goal - at) * 0.1f;
    if (++m_flagSteps < HANGS) return;
    event = Event::FLAG_LETS_GO;
    speed = {0.0f, 0.5f};
    m_way = Way::DOWN_THE_POLE;
}

void Ball::DropFromFlag() {
    at = {at.x + (m_course.pin - at.x) * 0.1f, at.y + speed.y};
    speed.y = std::min(speed.y + GRAVITY, FASTEST_FALL);
    if (at.y >= GROUND_Y) lie = Lie::CUP_FROM_FLAG;
}

Score ScoreOf(const Ball& ball, const Course& course) {
    constexpr int32_t CUP_POINTS[] = {1200, 1080, 1020, 960};
    switch (ball.lie) {
        case Lie::CUP_FROM_FLAG:
        case Lie::CUP_AT_ONCE:
        case Lie::CUP_AFTER_BOUNCE:
        case Lie::CUP_ROLLED: {
            // Indexes CUP_POINTS, so the four cup values of Lie must stay side by side and in this
            // order.
            const int32_t way = static_cast<int32_t>(ball.lie) - static_cast<int32_t>(Lie::CUP_FROM_FLAG);
            return {.inEva = Eva::CRAZY, .inRecord = 0, .inScore = CUP_POINTS[way], .inDetail = way};
        }
        case Lie::GREEN: {
            // Counted in fifths of a place. A ball 100 from the pin has left 20 and scores 500 +
            // 209300 / 800 = 761. Even the best lie on the green stays below the 960 of a ball
            // that rolls in.
            const int32_t left = static_cast<int32_t>(std::abs(ball.at.x - course.pin)) / 5;
            return {.inEva = Eva::NICE,
                    .inRecord = left,
                    .inScore = 500 + std::max(239200 - 1495 * left, 0) / 800,
                    .inDetail = left};
        }
        case Lie::SHORT: return {.inEva = Eva::CHICKEN, .inScore = 1, .inDetail = IN_CHASM};
        default: return {.inEva = Eva::OVER, .inDetail = BEYOND};
    }
}

std::optional<int32_t> PowerFor(Eva grade, const Course& course, int32_t chance) {
    std::vector<int32_t> powers;
    for (int32_t power = 0; power <= MOST_POWER; ++power)
        if (ScoreOf(Ball::Whole(power, course), course).inEva == grade) powers.push_back(power);
    if (powers.empty()) return {};
    return powers[static_cast<size_t>(chance) % powers.size()];
}

std::vector<float> CupPowers(const Course& course) {
    std::vector<float> places;
    int32_t first = -1;  // of those side by side
    // Runs one past the last power so that a row reaching 100 is closed as well. Powers 47 and 48
    // are stored at 49, as 47.5.
    for (int32_t power = 0; power <= MOST_POWER + 1; ++power) {
        const bool isIn =
            power <= MOST_POWER && ScoreOf(Ball::Whole(power, course), course).inEva == Eva::CRAZY;
        if (isIn && first < 0) first = power;
        if (isIn || first < 0) continue;
        places.push_back(static_cast<float>(first + power - 1) * 0.5f);
        first = -1;
    }
    return places;
}

int32_t ComputersPower(const Course& course, float before) {
    constexpr float REACH = 5390.0f;  // of the full power without wind
    constexpr int32_t LEAST = 10;
    // Aims `before` short of the pin, and up to 270 further against the wind. With distance 2500,
    // before 0 and wind 2, the flight takes about 144 steps and drifts 188, which leaves 2312 to
    // hit and gives power 42.
    const float way = static_cast<float>(course.distance) - before - std::min(course.wind * 30.0f, 0.0f);
    const float time = std::sqrt(way / REACH) * HARDEST * SIN_60 * 2.0f / GRAVITY;
    const float drift = 0.5f * course.wind * WIND * time * time * (course.wind > 0.0f ? 0.9f : 1.0f);
    return std::clamp(static_cast<int32_t>((way - drift) * 100.0f / REACH), LEAST, MOST_POWER);
}

}  // namespace game::torigolf
