#include "game/minigame/games/ChickenRace/SpeedMeter.h"

#include "engine/base/Numbers.h"
#include "engine/kernel/Phone.h"
#include "game/core/Assets.h"

namespace game::chickenrace {
namespace {

constexpr float TREMBLE = 10.0f;

}  // namespace

void SpeedMeter::Init(GameObject& root) {
    _obj_Root = &root;
    _obj_Needle = root.Find("Needle");
    _text = root.Find("Speed")->GetComponent<TextWidget>();
    _text->SetBitmapFont(Assets::LoadResFont("mt_58x80_01"));
    _text->SetFontSize(58);
}

void SpeedMeter::Reset() {
    active = false;
    useNeedleIdling = true;
    rpmRatio = speed = 0.0f;
    interpolationSpeed = DEFAULT_INTERPOLATION_SPEED;
    Vec3 angles = _obj_Needle->transform().LocalAngles();
    angles.z = MIN_ANGLE;
    _obj_Needle->transform().SetLocalAngles(angles);
}

void SpeedMeter::Exec() {
    if (_obj_Root->ActiveSelf() != active) _obj_Root->SetActive(active);
    if (!active) return;
    _text->SetText(std::to_string(RoundToInt(static_cast<double>(speed))));
    float target = Lerp(MIN_ANGLE, MAX_ANGLE, rpmRatio);
    if (useNeedleIdling) target += Phone::Current().DecorationRandom().Float(-TREMBLE, TREMBLE);
    Vec3 angles = _obj_Needle->transform().LocalAngles();
    const float now = angles.z > 180.0f ? angles.z - 360.0f : angles.z;
    angles.z = Lerp(now, target, interpolationSpeed);
    _obj_Needle->transform().SetLocalAngles(angles);
}

}  // namespace game::chickenrace
