/*
 * Turns a few public fields into a needle and a number. Init builds the parts below root, Reset
 * brings them to rest and needs Init first because it turns the needle, and Exec carries the
 * fields over once a frame while active is set.
 */
#include "game/minigame/games/ChickenRace/SpeedMeter.h"

#include "engine/base/Numbers.h"
#include "game/core/Assets.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/minigame/games/ChickenRace/Course.h"
#include "game/ui/CommonSprite.h"

namespace game::chickenrace {
namespace {

constexpr float TREMBLE = 10.0f;

}  // namespace

void SpeedMeter::Init(GameObject& root) {
    _obj_Root = &root;
    CommonSprite::Create(root, Course::ATLAS, "meter_bg")->SetDepth(1);
    CommonSprite* needle = CommonSprite::Create(root, Course::ATLAS, "meter_needle");
    needle->SetPivot(Pivot::BOTTOM);
    needle->SetDepth(2);
    _obj_Needle = &needle->gameObject();
    CommonSprite::Create(root, Course::ATLAS, "meter_cap")->SetDepth(3);
    _text = Util::CreateObject<TextWidget>(&root, "Speed");
    _text->SetSize(240, 80);
    _text->SetDepth(4);
    _text->transform().SetLocalPosition({0.0f, -92.0f});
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
    // From 145 down to -60 degrees: rpmRatio 0.5 aims at 42.5, and at an interpolationSpeed of 0.1
    // a needle without tremble goes from 145 to 134.75 in a frame.
    float target = Lerp(MIN_ANGLE, MAX_ANGLE, rpmRatio);
    if (useNeedleIdling) target += Chance().Float(-TREMBLE, TREMBLE);
    Vec3 angles = _obj_Needle->transform().LocalAngles();
    // An angle of -60 may be read back as 300; taken as it is, the needle would turn the long way
    // round.
    const float now = angles.z > 180.0f ? angles.z - 360.0f : angles.z;
    angles.z = Lerp(now, target, interpolationSpeed);
    _obj_Needle->transform().SetLocalAngles(angles);
}

}  // namespace game::chickenrace
