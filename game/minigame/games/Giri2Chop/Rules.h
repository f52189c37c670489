// The blade's way, and what a stopped blade is worth. A record is what is left between its edge and the neck:
// 0 at the neck, 900 two thirds of the way up, negative when it went through.
#pragma once
#include <cstdint>

#include "game/minigame/framework/MeasuredPlay.h"

namespace game::giri2chop {

using GameResusltType = ConstantsType::GameResusltType;

inline constexpr float BLADE_UP_Y = 606.0f, BLADE_RELAY_Y = 400.0f, BLADE_DOWN_Y = -336.0f;
inline constexpr float TAP_FROM_Y = BLADE_UP_Y - 50.0f;           // a higher blade can't be stopped
inline constexpr int32_t DROP_TIME_MIN = 20, DROP_TIME_MAX = 30;  // tenths of a second
inline constexpr int32_t DISCON_RECORD_MIN = 249, DISCON_RECORD_MAX = 498;
inline constexpr int32_t RECORD_OVER = -1;

float CalcDropBladePosY(float part);  // of the time that the fall takes

// On its way the blade passes four pairs of lamps, each as long after the last. Whoever claps along stops it
// at the fifth, right above the neck. In parts of the fall:
inline constexpr int32_t LAMPS = 5;
constexpr float LampPart(int32_t lamp) { return 0.986f - 0.12f * static_cast<float>(LAMPS - 1 - lamp); }

float CalcBladeScale(float y);  // it comes towards us
float BladeEdge(float y);
int32_t GetRecord(float y);

GameResusltType CalcResultType(int32_t record);
int32_t CalcPoint(int32_t record);

struct Grading {
    static GameResusltType GradeOf(int32_t record) { return CalcResultType(record); }
    static bool CanBe(int32_t record, int32_t y);  // not outside the blade's way
};
using GamePlayData = MeasuredPlay<Grading>;  // its place is the blade's height

}  // namespace game::giri2chop
