/*
 * Builds the balloon, its mouth, the astronaut and the burst pictures as one tree, and moves them
 * together through a turn. SetBalloonSize() fixes the player's full size and the place of the
 * remembered line; after that SetBalloonScale() derives the places of balloon, outline and
 * astronaut from one number. Swinging, shrinking and smoke run as routines behind handles, and a
 * swing routine has to stop before its tweens are cleared. Burst() stores the balloon's place in
 * balloonPosMemory, from which flash, shreds and line are laid out. Reset() restores the state
 * before a turn.
 */
#include "game/minigame/games/FlyMoon/Balloon.h"

#include <algorithm>

#include "engine/base/Numbers.h"
#include "engine/widget/UIBasicSprite.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/minigame/games/FlyMoon/World.h"
#include "game/sound/SoundManager.h"

namespace game::flymoon {
namespace {

constexpr Vec3 BALLOON_MOUTH_INIT_POS{2, -195};
// The swinging node hangs this far below the container and its child "pivot" the same distance
// above it. The two cancel out, so positions of the balloon read like container positions while it
// tilts about a point 200 lower.
constexpr float BALLOON_PIVOT_Y = 200.0f;
constexpr float MOUTH_OUTLINE = 17.0f, MOUTH_OVERLAP = 10.0f, SEAT_DEPTH = 50.0f;
constexpr float DOOR_X = -370.0f, DOOR_Y = 60.0f, JUMP_HEIGHT = 50.0f;
constexpr Vec3 TXT_POS_SMALL{132, -5}, TXT_POS_LARGE{225, -10};
constexpr float LARGE_SIZE_VALUE = 1.2f;  // from here on it swings to the other side first

// Where his head is in his pictures, from their middle. The first that begins like the picture's name.
struct HeadRow {
    std::string_view picture;
    Vec3 at;
    float angle = 0;
};
// Longer names have to stand before the shorter ones they begin with. "astronaut_cling_flag_02"
// misses the first row and takes {-60, 45} from the second; "astronaut_normal_01" falls through to
// the last. With "astronaut" further up, the rows after it would never be reached.
constexpr HeadRow HEADS[] = {{"astronaut_cling_flag_01", {-72, 45}}, {"astronaut_cling_flag", {-60, 45}},
                             {"astronaut_cling", {0, 45}},           {"astronaut_swim", {0, 43}},
                             {"astronaut_fracture", {6, -43}, 188},  {"astronaut", {5, 43}}};
constexpr int32_t FACE_SIZE = 80;
// The balloon's own face, and how large it is when that changes.
constexpr Vec3 BALLOON_FACE_AT{-70, 10};
constexpr Vec2 BALLOON_FACE_SIZE{320, 224};
// Limits on the balloon's scale, not on the player's size: below 0.6 it shows the first face, from
// 0.6 the second, from 0.9 the third.
constexpr float MINDS = 0.6f, PANICS = 0.9f;

Vec2 SizeOf(const CommonSprite& sprite) {
    return {static_cast<float>(sprite.width()), static_cast<float>(sprite.height())};
}
float Clamp01(float value) { return std::clamp(value, 0.0f, 1.0f); }
// Of the range of the players' sizes.
float SizePart(float sizeValue) {
    // Gives 0 for a size of 0.9, 0.5 for 1.2 and 1 for 1.5. Nothing is clamped, so a size outside
    // the range gives a part outside 0 to 1.
    return (sizeValue - Balloon::BALLOON_SIZE_VALUE_MIN) /
           (Balloon::BALLOON_SIZE_VALUE_MAX - Balloon::BALLOON_SIZE_VALUE_MIN);
}
Vec3 QuarterTurn(size_t quarter) { return {0, 0, 90.0f * static_cast<float>(quarter)}; }
// Turned by a quarter, a picture's width is its height.
void SetQuarterSize(CommonSprite& sprite, size_t quarter, Vec2 size) {
    // The size is meant as seen on the screen. For the quarters 1 and 3, turned by 90 and 270
    // degrees, the sides are swapped beforehand so that the turn swaps them back.
    sprite.SetImageSize(quarter % 2 == 0 ? size : Vec2{size.y, size.x});
}

// The short way, also through upright: angles are read back between 0 and 360.
MyTween* SwingTo(GameObject& node, float angle, float time, MyTween::Easing easing) {
    // At 350 degrees with a target of 14, signedNow is -10 and the tween goes to 374, which is 24
    // degrees on through upright. A plain target of 14 would send it 336 degrees backwards. At 10
    // degrees with a target of -14 the result is simply -14.
    const float now = node.transform().LocalAngles().z;
    const float signedNow = now > 180.0f ? now - 360.0f : now;
    return MyTween::Add(&node, time)->Rotate({0, 0, now + angle - signedNow}, easing);
}

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Build

Balloon* Balloon::Create(GameObject& parent, Pictures& pictures, Order astronautPanel, Order behindTable) {
    // The label thisSizeTxt is not made here, yet Reset(), SetBalloonSize() and
    // CommonBalloonAnim() use it unchecked. It has to be assigned before the first of these calls.
    auto* self = Util::CreateObject<Balloon>(&parent, "BalloonContainer");
    GameObject& container = self->gameObject();

    self->balloonMouthObj = Util::CreateGameObject(&container, "BalloonMouth");
    // The depth for the black copy is drawn from the counter before the coloured mouth is made,
    // although the copy itself is made later. The balloon and its outline below do the same, which
    // keeps each outline beneath its picture.
    Order outline = pictures.depth++;
    self->balloonMouth = pictures.Add(*self->balloonMouthObj, "balloonMouth", "balloon_mouth_01");
    self->balloonMouth->SetImageSize(SizeOf(*self->balloonMouth) * 1.2f);
    self->balloonMouthFrame = pictures.Add(*self->balloonMouthObj, "balloonMouthFrame", "balloon_mouth_01");
    self->balloonMouthFrame->SetColor(Color{0.0f, 0.0f, 0.0f});
    self->balloonMouthFrame->SetDepth(outline);
    self->balloonMouthFrame->transform().SetLocalScale({1, 0.85f, 1});

    self->balloonObj = Util::CreateGameObject(&container, "Balloon");
    GameObject* pivot = Util::CreateGameObject(self->balloonObj.get(), "pivot");
    pivot->transform().SetLocalPosition({0, BALLOON_PIVOT_Y});
    outline = pictures.depth++;
    self->balloon = pictures.Add(*pivot, "balloon", "balloon_01");
    // The picture's own size is taken once, before anything resizes it. SetBalloonSize()
    // multiplies this fixed base, so repeated calls do not add up.
    self->balloonInitSize = SizeOf(*self->balloon) * BALLOON_INIT_SIZE_RATE;
    self->balloonFrame = pictures.Add(*pivot, "balloonFrame", "balloon_01");
    self->balloonFrame->SetColor(Color{0.0f, 0.0f, 0.0f});
    self->balloonFrame->SetDepth(outline);
    self->balloon_txt = pictures.Add(self->balloon->gameObject(), "balloon_txt", "balloon_txt_01");

    self->m_balloonFace = pictures.Add(self->balloon->gameObject(), "face", "balloon_face_01");

    self->astrPanel = Util::CreateObject<UIPanel>(&container, "Panel_Astronaut");
    self->astrPanel->SetDepth(astronautPanel);
    self->astrPivotObj = Util::CreateGameObject(&self->astrPanel->gameObject(), "pivot");
    self->astronaut = pictures.Add(*self->astrPivotObj, "astronaut", "astronaut_normal_01");
    self->m_face = Util::CreateObject<TextureWidget>(&self->astronaut->gameObject(), "face");
    self->m_face->SetSize(FACE_SIZE, FACE_SIZE);
    // The face takes its depth before the visor is added, so that the visor can lie over it.
    self->m_face->SetDepth(pictures.depth++);
    pictures.Add(self->m_face->gameObject(), "visor", "visor_01");
    self->hook = Util::CreateObject<Hook>(&self->astrPanel->gameObject(), "HookContainer");
    self->hook->Build(pictures, astronautPanel);

    self->BuildBurst(pictures);
    self->asteroid = pictures.Add(container, "asteroid", "meteorite_01");
    self->asteroid->SetImageSize(SizeOf(*self->asteroid) * 1.5f);

    self->deathMarkObj = Util::CreateGameObject(&container, "deathMark");
    CommonSprite* mark =
        pictures.Add(*self->deathMarkObj, "deathMark01", "fracture_frame_01", {}, Pivot::RIGHT);
    pictures.Mirror(*mark, "deathMark02", {-0.5f, 0});

    CommonSprite* puff =
        pictures.Add(*Util::CreateGameObject(&container, "Smokes"), "smoke", "smoke_balloon_01");
    puff->SetImageSize(SizeOf(*puff) * 2.5f);
    puff->SetDepth(behindTable);
    // This puff stays hidden and serves as the pattern: PuffSmall() and PuffStrong() write their
    // settings into it, and Emit() copies them to the puffs that are seen.
    puff->gameObject().SetActive(false);
    self->smoke = puff->gameObject().AddComponent<FlyMoonSmoke>();
    return self;
}

void Balloon::BuildBurst(Pictures& pictures) {
    // Each quarter is the same picture turned about its inner corner. The flash quarters are
    // pushed a quarter of a unit over the centre so that they overlap, while the dotted quarters
    // are moved 6 outwards on both axes, which leaves a gap of 12 between neighbours.
    constexpr Vec3 BANG_POS[] = {{-0.25f, 0.25f}, {-0.25f, -0.25f}, {0.25f, -0.25f}, {0.25f, 0.25f}};
    constexpr Vec3 BORDER_POS[] = {{6, 6}, {-6, 6}, {-6, -6}, {6, -6}};
    bangObj = Util::CreateObject<Widget>(&gameObject(), "Bang");
    bstBorderObj = Util::CreateObject<Widget>(&gameObject(), "burst_border");
    for (size_t i = 0; i < std::size(bang); ++i) {
        bang[i] = pictures.Add(bangObj->gameObject(), "bang" + std::to_string(i + 1), "balloon_explosion_01",
                               BANG_POS[i], Pivot::TOP_LEFT);
        bang[i]->transform().SetLocalAngles(QuarterTurn(i));
    }
    GameObject* fragments = Util::CreateGameObject(&gameObject(), "BalloonFragments");
    CommonSprite* fragment = pictures.Add(*fragments, "balloonFragment", "broken_balloon_01");
    fragment->gameObject().SetActive(false);
    balloonFragment = fragment->gameObject().AddComponent<FlyMoonSmoke>();
    for (size_t i = 0; i < std::size(burst_border); ++i) {
        burst_border[i] = pictures.Add(bstBorderObj->gameObject(), "burst_border" + std::to_string(i + 1),
                                       "dotted_line_01", BORDER_POS[i], Pivot::BOTTOM_LEFT);
        burst_border[i]->transform().SetLocalAngles(QuarterTurn(i));
    }
    // Both groups are hidden by their alpha and stay active, so Burst() can fade the flash and
    // ShowBorder() can show the line without activating anything.
    bangObj->SetAlpha(0.0f);
    ShowBorder(false);
}

void Balloon::Reset() {
    // Routines are stopped before the tweens are cleared. The other way round, a swing that is
    // still running could add a new tween to a node that has just been put back.
    HaltSwing();
    StopSmoke();
    StopScaleDown();
    for (GameObject* object :
         {&gameObject(), balloonMouthObj.get(), balloonObj.get(), astrPivotObj.get(),
          &astrPanel->gameObject(), &astronaut->gameObject(), &asteroid->gameObject(), deathMarkObj.get()})
        Util::ClearMyTween(object);
    hook->Reset();
    transform().SetLocalPosition(World::CAMERA_INIT_POS);
    balloonMouthObj->transform().SetLocalPosition({});
    balloonMouth->transform().SetLocalPosition(BALLOON_MOUTH_INIT_POS);
    balloonMouthFrame->transform().SetLocalPosition(BALLOON_MOUTH_INIT_POS);
    balloonObj->transform().SetLocalPosition({0, -BALLOON_PIVOT_Y});
    balloonObj->transform().SetLocalAngles({});
    astrPivotObj->transform().SetLocalPosition({});
    astrPivotObj->transform().SetLocalAngles({});
    astrPanel->transform().SetLocalPosition({});
    // Some endings enlarge the astronaut and the asteroid, so their scale has to go back to 1 for
    // the next turn.
    for (const Ref<CommonSprite>& drifting : {astronaut, asteroid})
        drifting->transform().SetLocalScale(Scale(1.0f));
    SetAstronaut("astronaut_normal_01");
    astronaut->gameObject().SetActive(false);
    asteroid->gameObject().SetActive(false);
    deathMarkObj->SetActive(false);
    bangObj->SetAlpha(0.0f);
    ShowBorder(false);
    thisSizeTxt->SetAlpha(0.0f);
    ShowBalloon(true);
    for (const Ref<FlyMoonSmoke>& puff : _smoke) puff->Destroy();
    _smoke.clear();
}

// Balloon and mouth are switched together. The astronaut hangs in his own panel and stays visible
// when they vanish.
void Balloon::ShowBalloon(bool show) {
    balloonObj->SetActive(show);
    balloonMouthObj->SetActive(show);
}

// ---------------------------------------------------------------------------------------------------------
// Size

void Balloon::SetBalloonSize(float sizeValue, bool isFirstPlay) {
    m_sizeValue = sizeValue;
    balloon->SetImageSize(balloonInitSize * sizeValue);
    balloonTxtSizeRate = sizeValue * BALLOON_INIT_SIZE_RATE;
    balloon_txt->SetImage(isFirstPlay ? "balloon_txt_01" : "balloon_txt_02");
    balloon_txt->SetImageSize(SizeOf(*balloon_txt) * balloonTxtSizeRate);
    // A size of 1.2 lies halfway, which puts the lettering at {178.5, -7.5}. These places are
    // offsets inside the balloon picture and shrink with its scale.
    balloon_txt->transform().SetLocalPosition(TXT_POS_SMALL +
                                              (TXT_POS_LARGE - TXT_POS_SMALL) * SizePart(sizeValue));
    m_balloonFace->SetImageSize(BALLOON_FACE_SIZE * balloonTxtSizeRate);
    m_balloonFace->transform().SetLocalPosition(BALLOON_FACE_AT * balloonTxtSizeRate);
    for (size_t i = 0; i < std::size(bang); ++i) {
        // The quarters are sized for a balloon at scale 1. Burst() gives the flash the balloon's
        // current scale afterwards, but the dotted line keeps the full size. The 0.51 instead of
        // 0.5 makes the flash quarters overlap a little.
        SetQuarterSize(*bang[i], i, SizeOf(*balloon) * 0.51f);
        SetQuarterSize(*burst_border[i], i, SizeOf(*balloon) * 0.5f);
    }
    // The balloon is blown up to full scale for a moment, just to learn where its middle will be
    // then. Line and label are placed there, and the last step makes it small again, so a call
    // also undoes any swelling so far.
    SetBalloonScale(BALLOON_MAX_SCALE_RATE);
    balloonPosMemory = BalloonPos();
    bstBorderObj->transform().SetLocalPosition(balloonPosMemory);
    thisSizeTxt->transform().SetLocalPosition(balloonPosMemory);
    SetBalloonScale(BALLOON_MIN_SCALE_RATE);
}

void Balloon::SetBalloonScale(float scaleRate, bool keepMouthScale) {
    const float scale = Clamp01(scaleRate);
    // With keepMouthScale the mouth's scale is read back from its transform, so a caller that
    // wants another one has to set it before this call. Without it the mouth returns to 1.
    const float mouthScale = keepMouthScale ? balloonMouth->transform().LocalScale().y : 1.0f;
    const Vec2 mouth = SizeOf(*balloonMouth) * mouthScale, size = SizeOf(*balloon);
    balloonMouth->transform().SetLocalScale(Scale(mouthScale));
    balloonMouthFrame->SetImageSize(mouth + Vec2{MOUTH_OUTLINE, MOUTH_OUTLINE});
    balloon->transform().SetLocalScale(Scale(scale));
    m_balloonFace->SetImage(scale < MINDS    ? "balloon_face_01"
                            : scale < PANICS ? "balloon_face_02"
                                             : "balloon_face_03",
                            false);
    // The balloon's lower edge stays MOUTH_OVERLAP below the mouth's upper edge at every scale.
    // With a mouth 60 high and a balloon 400 high at scale 0.5, its middle lies 30 + 100 - 10 =
    // 120 above the mouth's middle.
    balloon->transform().SetLocalPosition(
        balloonMouth->transform().LocalPosition() +
        Vec3(0, mouth.y * 0.5f + size.y * 0.5f * scale - MOUTH_OVERLAP * mouthScale));

    // The outline is resized instead of scaled, so it does not thin out with the balloon. It adds
    // 17 to width and height at scale 1 and still 14 at scale 0, so a balloon shrunk to nothing
    // has to be hidden with ShowBalloon().
    const float outline = 3.0f * scale + static_cast<float>(FIXED_FRAME_SIZE);
    balloonFrame->SetImageSize(size * scale + Vec2{outline, outline});
    balloonFrame->transform().SetLocalPosition(BalloonPos());
    float seat = static_cast<float>(balloonFrame->height()) - SEAT_DEPTH;
    // He lies on the crown, so his picture's width stands upright. With the pivot in his middle he
    // has to sit half a width higher than with the pivot at his edge.
    if (astronaut->GetSprite()->GetPivot() == Pivot::CENTER) seat += SizeOf(*astronaut).x * 0.5f;
    // Each call overwrites his position. A shift by MoveAstronaut() lasts just until the next
    // change of scale, so the shrinking must have ended before he is moved by hand.
    astronaut->transform().SetLocalPosition({0, seat});
}

void Balloon::SetBalloonScale01(float ratio) {
    // A ratio of 0.5 gives a scale of 0.18 + 0.82 * 0.5 = 0.59, just short of the second face.
    SetBalloonScale(BALLOON_MIN_SCALE_RATE +
                    (BALLOON_MAX_SCALE_RATE - BALLOON_MIN_SCALE_RATE) * Clamp01(ratio));
}

void Balloon::ScaleDown(float time, float rate) {
    StopScaleDown();
    m_scaleDown = StartRoutine(BalloonScaleDown(time, rate));
}

Routine Balloon::BalloonScaleDown(float time, float rate) {
    // The rate is a factor on the scale at the start: a balloon at 0.8 with a rate of 0.1 shrinks
    // towards 0.08. With a time of 0 nothing changes.
    const float start = balloon->transform().LocalScale().y,
                mouthStart = balloonMouth->transform().LocalScale().y;
    for (float passed = 0.0f; passed < time; passed += Time::Delta()) {
        const float part = MyTween::EaseSineInOut(1.0f, rate, passed / time);
        // The mouth is scaled first because the next call reads its scale back to place the
        // balloon on it.
        balloonMouth->transform().SetLocalScale(Scale(mouthStart * part));
        SetBalloonScale(start * part, true);
        co_await NextFrame();
    }
}

// ---------------------------------------------------------------------------------------------------------
// The burst

void Balloon::CommonBalloonAnim() {
    // Burst() has to come first, since it stores the place that line and label are moved to. That
    // place may differ from the one SetBalloonSize() found for the full balloon.
    Burst(1.2f, &MyTween::EaseLiner);
    bstBorderObj->transform().SetLocalPosition(balloonPosMemory);
    thisSizeTxt->transform().SetLocalPosition(balloonPosMemory);
    ShowBorder(true);
}

void Balloon::Burst(float flashTime, MyTween::Easing easing) {
    balloonPosMemory = BalloonPos();
    BalloonFragmentGenerate();
    // Running sounds are stopped before the bang starts, as the stop would otherwise silence the
    // bang too.
    SoundManager::instance().StopSe();
    Sound(SeType::FLYMOON_BROKEN, 1.35f);
    Util::ClearMyTween(balloonMouthObj.get());
    ShowBalloon(false);
    bangObj->transform().SetLocalPosition(balloonPosMemory);
    bangObj->transform().SetLocalScale(balloon->transform().LocalScale());
    MyTween::Add(&bangObj->gameObject(), flashTime)->FadeUIWidget(1.0f, 0.0f, easing);
}

void Balloon::BalloonFragmentGenerate() {
    const Vec2 size = SizeOf(*balloon);
    GameObject* parent = balloonFragment->gameObject().Parent();
    // Seven passes with three shreds each make 21: one 0.4 to 0.6 widths to the right, one as far
    // to the left, one within 0.3 widths of the middle. The spread uses the unscaled size, and
    // balloonPosMemory has to be current, which Burst() sees to.
    for (int pass = 0; pass < 7; ++pass) {
        const float startScale = 1.0f + 0.5f * Chance().Float();
        for (float side : {1.0f, -1.0f, 0.0f}) {
            Vec3 offset = side == 0.0f ? Vec3(Chance().Float(-1, 1), Chance().Float(-1, 1)) * (size.x * 0.3f)
                                       : Vec3(side * Chance().Float(0.4f, 0.6f) * size.x,
                                              Chance().Float(-0.3f, 0.5f) * size.y);
            FlyMoonSmoke* shred = FlyMoonSmoke::Next(_balloonFragment, *balloonFragment);
            shred->SetParameter(0.012f, 0.005f, startScale, 0.2f, 0.06f);
            shred->SetSprite(2, "broken_balloon_01", "broken_balloon_02", "smog_03");
            shred->SmokeGenerate(balloonPosMemory + offset, {Chance().Float(-16, 16), 0}, parent);
        }
    }
}

// ---------------------------------------------------------------------------------------------------------
// The astronaut

void Balloon::ShowAstronaut() {
    ShowBalloon(true);
    astronaut->gameObject().SetActive(true);
    transform().SetLocalPosition(World::CAMERA_INIT_POS);
    balloonMouthObj->transform().SetLocalPosition({});
    // His pivot is lowered as far as the balloon's node, so both tilt about the same height.
    astrPivotObj->transform().SetLocalPosition({0, -BALLOON_PIVOT_Y});
    SetAstronaut("astronaut_cling_01");
    // His seat is found by trying it out: in the clinging picture, held at its edge, on the
    // smallest balloon. The pivot has to be set before SetBalloonScale(), which would otherwise
    // add half his width. The result is kept as the target of the jump, and then he is put at the
    // door.
    astronaut->SetPivot(Pivot::LEFT);
    SetBalloonScale(BALLOON_MIN_SCALE_RATE);
    balloon_txt->SetImage("balloon_txt_02");
    balloon_txt->SetImageSize(SizeOf(*balloon_txt) * balloonTxtSizeRate);
    embarkPos = astronaut->transform().LocalPosition();
    SetAstronaut("astronaut_normal_01");
    astronaut->transform().SetLocalPosition(embarkPos + Vec3(DOOR_X, DOOR_Y));
    astronaut->transform().SetLocalAngles({});
}

Routine Balloon::EmbarkAnim(float wait, float time, bool playSe) {
    ShowAstronaut();
    if (wait > 0.0f) co_await Seconds(wait);
    const Vec2 before = SizeOf(*astronaut);
    SetAstronaut("astronaut_cling_01");
    const Vec2 after = SizeOf(*astronaut);
    // The jump mirrors him, so his picture reaches to the left of its pivot instead of the right.
    // From 100 wide to 140 wide the pivot moves by 120: his middle was at 50 and is at 120 - 70 =
    // 50 again. The y part keeps the lower edge level.
    MoveAstronaut({(before.x + after.x) * 0.5f, (after.y - before.y) * 0.5f});
    if (playSe) Sound(SeType::PENGUIN_JUMP1);
    co_await AstrJump(embarkPos, JUMP_HEIGHT, time);
}

// He turns in the air, so that he lands on his belly.
Routine Balloon::AstrJump(Vec3 target, float jumpHeight, float time) {
    const Vec3 start = astronaut->transform().LocalPosition();
    // Time starts at one frame, so the mirroring takes effect before the first wait, as the shift
    // in EmbarkAnim() needs. Halfway he is 50 above the straight line with JUMP_HEIGHT and turned
    // by 45 degrees. If the time is shorter than a frame, he lands at once.
    for (float passed = Time::Delta(); passed < time; passed += Time::Delta()) {
        const float part = passed / time;
        astronaut->transform().SetLocalPosition(start + (target - start) * part +
                                                Vec3(0, jumpHeight * SinDegrees(part * 180.0f)));
        astronaut->transform().SetLocalAngles({0, 180, 90.0f * part});
        co_await NextFrame();
    }
    astronaut->transform().SetLocalPosition(target);
    astronaut->transform().SetLocalAngles({0, 180, 90});
}

void Balloon::SetFace(std::shared_ptr<const Texture> face) { m_face->SetTexture(std::move(face)); }

void Balloon::FitFace() {
    // StepPuffs() calls this each frame, because changing the picture alone does not move the
    // face. If no row fits, the face stays where it was.
    const auto* head = std::ranges::find_if(
        HEADS, [this](const HeadRow& row) { return astronaut->GetSpName().starts_with(row.picture); });
    if (head == std::end(HEADS)) return;
    m_face->transform().SetLocalPosition(Vec3(astronaut->GetSprite()->CornerOf(Pivot::CENTER)) + head->at);
    m_face->transform().SetLocalAngles({0, 0, head->angle});
}

void Balloon::CenterAstronaut() {
    // Without this check a second call would lift him by another half width. The lift matches the
    // one in SetBalloonScale(), so he does not jump at the next change of scale.
    if (astronaut->GetSprite()->GetPivot() == Pivot::CENTER) return;
    astronaut->SetPivot(Pivot::CENTER);
    MoveAstronaut({0, SizeOf(*astronaut).x * 0.5f});
}

void Balloon::MoveAstronaut(Vec3 offset) {
    astronaut->transform().SetLocalPosition(astronaut->transform().LocalPosition() + offset);
}

void Balloon::ShowDeathMark() {
    deathMarkObj->SetActive(true);
    // He hangs below his own panel and pivot, so his world position is converted into the
    // container's coordinates, where the mark lives. It does not follow him afterwards.
    Vec3 pos = transform().ToLocal(astronaut->transform().Position());
    deathMarkObj->transform().SetLocalPosition(pos + Vec3(35, 180));
}

// ---------------------------------------------------------------------------------------------------------
// Swinging

void Balloon::StartSwing() {
    // The bobbing has to stay the last entry, since StopSwing() stops the back of this list at
    // once and lets the two pendulums run on. Each pendulum draws its own width.
    startSwing = {StartRoutine(StartSwingH(balloonObj, 1.5f)), StartRoutine(StartSwingH(astrPivotObj, 1.5f)),
                  StartRoutine(StartSwingV())};
}

void Balloon::HaltSwing() {
    for (std::vector<RoutineHandle>* list : {&startSwing, &stopSwing}) {
        for (RoutineHandle& one : *list) one.Stop();
        list->clear();
    }
    for (GameObject* object : {balloonObj.get(), astrPivotObj.get(), &gameObject(), balloonMouthObj.get()})
        Util::ClearMyTween(object);
}

// The group bobs; the mouth stays on the pump.
Routine Balloon::StartSwingV() {
    const float longest = Chance().Float(0.6f, 0.7f), height = 11.0f + 3.0f * Chance().Float();
    const float shortest = 0.3f + 0.1f * SizePart(m_sizeValue);
    const Vec3 start = transform().LocalPosition(), mouthStart = balloonMouthObj->transform().LocalPosition();
    for (int32_t step = m_sizeValue >= LARGE_SIZE_VALUE ? 2 : 1;; ++step) {
        const float grown = Clamp01(static_cast<float>(step) / 5.0f);
        // With a height of 12 the steps go to +2.4, -4.8, +7.2, -9.6, +12 and then between -12 and
        // +12. The mouth makes the opposite move in the same time, which cancels the group's.
        const Vec3 offset(0, step % 2 == 1 ? height * grown : -height * grown);
        const float time = shortest + grown * (longest - shortest);
        MyTween::Add(&gameObject(), time)->Move(start + offset, &MyTween::EaseSineInOut);
        co_await MyTween::Add(balloonMouthObj.get(), time)
            ->Move(mouthStart - offset, &MyTween::EaseSineInOut)
            ->waitForTweenFinish;
    }
}

// A pendulum through upright, wider each time.
Routine Balloon::StartSwingH(Ref<GameObject> node, float delay) {
    const float widest = 14.0f + 2.0f * Chance().Float();
    co_await Seconds(delay);
    for (int32_t step = m_sizeValue >= LARGE_SIZE_VALUE ? 2 : 1;; ++step) {
        const float grown = Clamp01(static_cast<float>(step) / 6.0f);
        // The first swing begins at upright and covers just one side, so it gets 0.65 of the time.
        // A large balloon begins with step 2 and takes the full time, to the other side.
        const float time = (0.8f + grown * 0.45f) * (step == 1 ? 0.65f : 1.0f);
        const float target = step % 2 == 1 ? widest * grown : -widest * grown;
        co_await SwingTo(*node, target, time, &MyTween::EaseSineInOut)->waitForTweenFinish;
    }
}

void Balloon::StopSwing(float progress) {
    if (!startSwing.empty()) startSwing.back().Stop();  // the bobbing, at once
    Util::ClearMyTween(&gameObject());
    Util::ClearMyTween(balloonMouthObj.get());
    for (const Ref<GameObject>& node : {balloonObj, astrPivotObj})
        stopSwing.push_back(StartRoutine(SettleSwing(node, progress)));
}

Routine Balloon::SettleSwing(Ref<GameObject> node, float progress) {
    co_await Until([node] {
        const float angle = node->transform().LocalAngles().z;
        return angle < 1.0f || angle > 359.0f;
    });
    // The first node to come within a degree of upright stops the driving routines of both nodes.
    for (RoutineHandle& one : startSwing) one.Stop();
    startSwing.clear();
    Util::ClearMyTween(node.get());
    // An angle just above 0 was reached from the positive side and goes on to the negative one,
    // and the reverse just below 360. With a progress of 0.8 the last swings reach 2.5 degrees,
    // then 1.25 on the other side, then 0.
    const float side = node->transform().LocalAngles().z < 1.0f ? -1.0f : 1.0f;
    const float angle = side * (2.5f * progress + 0.5f);
    co_await SwingTo(*node, angle, 0.3f, &MyTween::EaseSineOut)->waitForTweenFinish;
    co_await SwingTo(*node, -angle * 0.5f, 0.55f, &MyTween::EaseSineInOut)->waitForTweenFinish;
    co_await SwingTo(*node, 0.0f, 0.45f, &MyTween::EaseSineInOut)->waitForTweenFinish;
    node->transform().SetLocalAngles({});
}

// ---------------------------------------------------------------------------------------------------------
// Smoke

void Balloon::SmokeGenerate(float progress) {
    // The old emitter is stopped first, so small puffs and take-off smoke do not run together.
    StopSmoke();
    smokeGenerate = StartRoutine(PuffSmall(progress));
}
void Balloon::SmokeGenerate2(float progress, float interval) {
    StopSmoke();
    smokeGenerate = StartRoutine(PuffStrong(progress, interval));
}

Routine Balloon::PuffSmall(float progress) {
    while (true) {
        smoke->SetParameter(0.03f, 0.03f + 0.015f * progress, 0.02f + 0.03f * progress, 1.5f, 0.02f);
        Emit({0, -5}, {10.0f + 5.0f * progress, -40.0f});
        co_await Seconds(0.2f);
    }
}

// Stronger and faster within the first seconds.
Routine Balloon::PuffStrong(float progress, float interval) {
    for (float elapsed = 0.0f;; elapsed += Time::Delta()) {
        // With a progress of 0.6, full power comes at an elapsed value of 1.5. The pause between
        // puffs starts at 0.08 seconds and moves to the given interval, which may be the longer of
        // the two.
        const float power = std::min(elapsed / (0.3f + 2.0f * progress), 1.0f);
        smoke->SetParameter(0.032f, 0.04f + 0.03f * progress, 0.02f + 0.03f * progress, 1.5f, 0.02f);
        Emit({0, 15}, {10.0f + 25.0f * progress, -(20.0f * power + 60.0f + 120.0f * progress)});
        co_await Seconds(interval + (1.0f - power) * (0.08f - interval));
    }
}

void Balloon::Emit(Vec3 offset, Vec2 force) {
    // The strength is drawn once for all three puffs, so the right and the left one mirror each
    // other and the third goes straight down.
    const Vec2 push = {force.x * Chance().Float(0.75f, 1.0f), force.y * Chance().Float(0.75f, 1.0f)};
    const Vec3 pos = balloonMouth->transform().LocalPosition() + offset;
    for (float side : {1.0f, -1.0f, 0.0f}) {
        FlyMoonSmoke* puff = FlyMoonSmoke::Next(_smoke, *smoke);
        puff->SetSprite(1, "smoke_balloon_01", "smog_02", "smog_03");
        puff->SetParameter(smoke->alphaRate, smoke->scaleupRate, smoke->startScale, smoke->rotationSpeed,
                           smoke->gravityScale);
        puff->SmokeGenerate(pos, {push.x * side, push.y}, smoke->gameObject().Parent());
    }
}

void Balloon::StepPuffs() {
    FitFace();
    for (const auto* list : {&_smoke, &_balloonFragment})
        for (const Ref<FlyMoonSmoke>& puff : *list)
            if (puff) puff->SmokeExec(false);
}

}  // namespace game::flymoon
