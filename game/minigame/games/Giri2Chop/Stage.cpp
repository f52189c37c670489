/*
 * Builds the whole scene once and then poses or animates it for one turn after another. Create
 * makes the objects, but Reflesh must follow before anything is shown, because it hides what is
 * not wanted yet and sets the starting poses. The longer scenes are coroutines that mix tweens
 * with loops run frame by frame, and they usually end by setting exact final values. The camera
 * moves on two levels: pans and shakes go to its parent m_camTrans, the look at the neck to the
 * camera itself, and both share one orthographic size. What stands on the ground is lowered by
 * m_down.
 */
#include "game/minigame/games/Giri2Chop/Stage.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/kernel/Time.h"
#include "engine/widget/UIPanel.h"
#include "engine/widget/UIRoot.h"
#include "game/core/Chance.h"
#include "game/effect/LensFlare.h"
#include "game/effect/RadialBluarOnRenderImage.h"
#include "game/effect/ReverseRGBOnRenderImage.h"
#include "game/minigame/framework/effects/BroadcastingAccidentViewer.h"
#include "game/minigame/framework/effects/ConcentrationLineObject.h"
#include "game/minigame/framework/effects/LineEffectObject.h"
#include "game/minigame/framework/toolbox/CoversView.h"
#include "game/minigame/framework/toolbox/Figures.h"
#include "game/minigame/framework/toolbox/Heads.h"
#include "game/minigame/framework/toolbox/MiniGameToolbox.h"
#include "game/minigame/framework/toolbox/Pictures.h"
#include "game/scene/BaseSceneController.h"

namespace game::giri2chop {
namespace {

using Ease = MyTween;

// Depths among the widgets. The gaps leave room for offsets: the guillotine's frame goes up to
// FRAME + 3 = 53, just short of LAMP at 54 and BLADE at 55.
constexpr Order SKY = 0, COLOSSEUM = 10, CURTAIN = 12, CLOUD = 9, FRAME = 50, BLADE = 55, LAMP = 54,
                CROW = 40, BASE = 57, FRONT_AUDIENCE = 60;
// The parts of the head use HEAD to HEAD + 6, so 100 to 106 must stay free for them.
constexpr Order HAND = 64, GLINT = 71, TITLE = 80, HEAD = 100, FAILD = 180;
constexpr Order LINES = 1, FLARE = 2;  // over all widgets

constexpr Vec3 BLADE_REST{-7, 27};  // before the first turn
constexpr Vec3 CAM_UP_POS{0, 565};
// The title card is scaled by TITLE_SCALE, 0.18, and looked at with size 0.15, so it appears at
// 0.18 / 0.15 = 1.2 times its design size. Change one and the other has to follow.
constexpr float CAM_UP_SIZE = 0.15f, CAM_UP_BLUR = 0.25f;
constexpr Vec3 HEAD_POS{0, -356}, HAND_POS{256, -348}, TITLE_POS{0, 585};
constexpr float TITLE_SCALE = 0.18f, HEAD_SCALE = 0.9f, HEAD_FALL = 379.0f;

// Stray light: the middle of its lens, and its source seen from there.
constexpr Vec3 TITLE_LENS{0, -550}, TITLE_FLARE_FROM{-200, 100}, TITLE_FLARE_TO{240, 180};
// The lens position belongs to the parent object and the flare position to its child, so the
// second is relative to the first.
constexpr Vec3 BLADE_LENS{-70, 300}, BLADE_FLARE{80, 310};

// Lamps along the posts, far ones smaller.
constexpr float LAMP_SIZE = 80.0f, LAMP_SMALL = 26.0f, LAMP_GROWTH = 62.0f, BLADE_HALF = 265.0f;

// On his hair, once the blade is in the lower half.
constexpr Color SHADOW{0.6f, 0.5f, 0.75f, 1.0f};
constexpr float SHADOW_FROM_Y = 260.0f;

// His topknot, seen from the middle of his head: where it stands, where it dangles, and what it ends as.
constexpr Vec3 KNOT_REST{0, 150}, KNOT_HANG{124, 62}, MOUSTACHE{0, -26};
// LAST_HAIR is both the length of the drawn hair and the radius on which the topknot swings.
// KNOT_TIME equals BREATH, so the topknot lands just as the sweating ends.
constexpr float LAST_HAIR = 62.0f, KNOT_TIME = 1.5f;
constexpr float BREATH = 1.5f;
constexpr int32_t DROPS = 4;  // three of sweat, and one from the blade

constexpr Color BLUE = Color::Rgb(0x084EA1), RED = Color::Rgb(0xD44142);

GameObject* Of(const Ref<CommonSprite>& sprite) { return &sprite->gameObject(); }

// Two objects, one in the other: the outer one fixes the middle of the lens, the inner one carries
// the light and may be moved by itself. It starts dark and stays so until Flash.
LensFlare* AddFlare(GameObject& root, Vec3 lens) {
    GameObject* middle = Util::CreateGameObject(&root, "Lens");
    middle->transform().SetLocalPosition(lens);
    GameObject* flare =
        AddFigure(*middle, "Prefabs/Common/Effect/LensFlare/", "LensFlare", "LensFlare", FLARE);
    auto* light = flare->AddComponent<LensFlare>();
    light->brightness = 0.0f;
    return light;
}

// Lights up after `delay`, and goes out again.
void Flash(LensFlare& flare, float brightness, float time, float delay, MyTween::Easing easing = {}) {
    // The brightness tween sits on the parent and not on the flare, apart from a tween that moves
    // the flare at the same time. PutOut therefore has to clear both objects.
    MyTween* tween = MyTween::Add(flare.gameObject().Parent(), time, delay, MyTween::Loop::PING_PONG_ONCE);
    tween->Tween(&flare, "brightness", brightness, delay, easing);
    tween->SetPingPongDelay(0.1f);
}

// The tweens go first, otherwise one still running would write its brightness over the zero.
void PutOut(LensFlare& flare) {
    Util::ClearMyTween(flare.gameObject().Parent());
    Util::ClearMyTween(&flare.gameObject());
    flare.brightness = 0.0f;
}

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Build

Stage* Stage::Create(GameObject& panel, Camera& camera) {
    // The camera needs a parent object, since pans and shakes move that parent. The title card,
    // the crow and the glints are put out of sight by Reflesh and not here.
    auto* stage = Util::CreateObject<Stage>(&panel, "Giri2ChopGuillotineAnimeController");
    stage->m_cam = &camera;
    stage->m_camTrans = camera.gameObject().Parent();
    stage->m_blur = camera.gameObject().AddComponent<RadialBluarOnRenderImage>();
    stage->m_blur->SetEnabled(false);
    stage->m_reverse = camera.gameObject().AddComponent<ReverseRGBOnRenderImage>();
    // On tall screens all that stands on the ground stands lower.
    const float down =
        static_cast<float>(std::max(0, BaseSceneController::ViewHeight() - UIRoot::DESIGN_HEIGHT)) / 2;
    // Half of what the view has beyond the design height: 300 units more give 150, and a view no
    // taller than the design gives 0. It is kept because the animations work out their positions
    // from it again.
    stage->m_down = down;
    stage->BuildArena(down);
    stage->crowd = Crowd::Create(stage->gameObject(), down);
    stage->BuildGuillotine(down);
    stage->BuildTitle(down);
    stage->BuildHead(down);
    // The lines hang on the camera's object and so go along with it. The size 667 belongs to
    // orthographic size 1 and is scaled down for the title.
    stage->m_concentrationLine = ConcentrationLineObject::CreateObject(&camera.gameObject(), 667.0f, false);
    stage->m_concentrationLine->SetSortingOrder(LINES);
    stage->m_lineEffect = Util::CreateObject<LineEffectObject>(&camera.gameObject(), "Line Effect", false);
    stage->m_lineEffect->Init();
    stage->m_lineEffect->SetSize(static_cast<float>(BaseSceneController::ViewWidth() + 100),
                                 static_cast<float>(BaseSceneController::ViewHeight() + 200));
    stage->m_lineEffect->SetSortingOrder(LINES);
    stage->m_faildAccident = Util::CreateObject<BroadcastingAccidentViewer>(&panel, "FaildAccident", false);
    stage->m_faildAccident->Init();
    stage->m_faildAccident->SetDepth(FAILD);
    return stage;
}

void Stage::BuildArena(float down) {
    GameObject& root = gameObject();
    const auto width = static_cast<float>(BaseSceneController::ViewWidth());
    const auto height = static_cast<float>(BaseSceneController::ViewHeight());
    CommonSprite* sky = Add(root, "sky", "common_solid", SKY, {0, -height / 2}, Pivot::BOTTOM);
    // Fifty units higher than the view and twice as wide, standing on the lower edge of the view.
    sky->SetImageSize({2 * width, height + 50});
    sky->gameObject().AddComponent<CoversView>();
    sky->SetGradientApply(true);
    sky->SetGradientionColor(Color::Rgb(0x084EA2), Color::Rgb(0xB2D9FF));

    // Eight clouds, one behind the other, a hundred seconds from side to side.
    Random& dice = Chance();
    for (int32_t i = 0; i < 8; ++i) {
        // The kinds run 1, 2, 3, 1 and so on, and each kind flies 100 units above the one before,
        // less up to 40 by chance. Kind 3 thus starts at most 40 below the top edge of the view,
        // and 150 beyond its right edge.
        const int32_t kind = i % 3 + 1;
        const float y = static_cast<float>(kind * 100 - 2 * dice.Int(0, 20)) + height / 2 - 300,
                    x = width / 2 + 150;
        CommonSprite* cloud = Add(root, "cloud", "cloud_" + std::to_string(kind), CLOUD, {x, y});
        MyTween* tween = MyTween::Add(Of(cloud), 100.0f, 0.0f, MyTween::Loop::LOOP);
        tween->MoveBezier({-x, y}, {0, y - 300}, &Ease::EaseLiner);
        // Sets the tween forward, so that the clouds are already spread over the sky at the start:
        // the first at 0 seconds, the second at 14.3, the third at 28.6.
        tween->time = static_cast<float>(i) * 100.0f / 7.0f;
    }
    // It begins behind the wall: from near by one sees below that on tall screens.
    Pictures{ATLAS, COLOSSEUM}.Solid(root, "sand", Color::Rgb(0xF5B95C), Vec2{2 * width, 400.0f},
                                     {0, 600 - height / 2 - 600}, Pivot::TOP);
    constexpr float ROW_HEIGHT = 74.0f;  // of the public; the outer parts, for wide windows, stand one higher
    for (float side : {-1.0f, 1.0f}) {
        for (float part : {1.0f, 0.0f}) {
            CommonSprite* wall = Add(root, "colosseum", "colosseum", COLOSSEUM, {}, Pivot::TOP_RIGHT);
            // The pivot is the right edge, and the right half is mirrored, so each wall reaches
            // outwards from its position. The small overlaps close the seams: with a picture 500
            // wide the inner wall covers -1 to 499, and the outer one begins at 497. In the middle
            // the two halves overlap by 2.
            const float aside = part * static_cast<float>(wall->width() - 2) - 1;
            wall->transform().SetLocalPosition({side * aside, 420 - down + part * ROW_HEIGHT});
            wall->transform().SetLocalScale({-side, 1, 1});
        }
        Add(root, "curtain", side < 0 ? "taremaku_1" : "taremaku_2", CURTAIN, {side * 300, 85 - down},
            Pivot::TOP);
        for (float x : {900.0f, 360.0f})
            Add(root, "mob", "mob_temae", FRONT_AUDIENCE, {side * x, -(down + 500)}, Pivot::TOP);
    }
}

void Stage::BuildGuillotine(float down) {
    GameObject* root = Util::CreateGameObject(&gameObject(), "RootGuillotine");
    // The shift is on the root, so everything below it keeps its design coordinates. That is why
    // the blade's local y means the same on every screen and fits CalcBladeScale and
    // CalcDropBladePosY without a correction.
    root->transform().SetLocalPosition({0, -down});
    m_spBlade = Add(*root, "Blade", "blade", BLADE);
    for (float side : {-1.0f, 1.0f}) {
        CommonSprite* lower = Add(*root, "post", "guillotine_2_02", FRAME, {side * 390, -972}, Pivot::BOTTOM);
        // Mirroring the lower post mirrors its children too, so one offset serves both sides: -390
        // + 257 = -133 on the left, 390 - 257 = 133 on the right.
        lower->transform().SetLocalScale({-side, 1, 1});
        Add(lower->gameObject(), "upper", "guillotine_2_01", FRAME + 1, {257, 643}, Pivot::BOTTOM);
        Add(lower->gameObject(), "joint", "kanagu", FRAME + 2, {250, 625});
    }
    Add(*root, "top", "guillotine_1", FRAME + 3, {0, 620});
    Add(*root, "bottom", "guillotine_3", BASE, {0, -667}, Pivot::BOTTOM);

    BuildLamps(*root);

    // A child of the blade, so the glints follow its place and its size.
    m_rootBladeEffec = Util::CreateGameObject(Of(m_spBlade), "RootBladeEffect");
    m_rootBladeEffec->transform().SetLocalPosition({200, -50});
    // Pairs the member to be filled with the name of its picture. All three are made visible by
    // StartGuillotineEffectAnime.
    for (auto [part, picture] :
         {std::pair{&m_kiranM, "kiran_m"}, {&m_kiranS, "kiran_s"}, {&m_bowanL, "bowan_l"}}) {
        *part = CommonSprite::Create(*m_rootBladeEffec, "MyEffect", picture);
        (*part)->SetDepth(GLINT);
    }
    m_bladeFlare = AddFlare(*root, BLADE_LENS);
}

// Beside the blade's edge where it passes them.
void Stage::BuildLamps(GameObject& guillotine) {
    for (int32_t lamp = 0; lamp < LAMPS; ++lamp) {
        // Asks where the blade is when this lamp is due and how large it looks there, so lamps and
        // blade agree even if the path of the drop is changed.
        const float y = CalcDropBladePosY(LampPart(lamp)), scale = CalcBladeScale(y);
        const float size = LAMP_SMALL + LAMP_GROWTH * scale;
        for (float side : {-1.0f, 1.0f}) {
            // Half the blade plus half the lamp, so the two just touch. At scale 0.5 the lamp is
            // 26 + 62 * 0.5 = 57 wide and stands at 132.5 + 28.5 = 161 from the middle.
            const Vec3 pos{side * (BLADE_HALF * scale + size / 2), BladeEdge(y)};
            // Left, then right, for one lamp after the other. LightLamp counts on this order.
            m_lamps.emplace_back(Add(guillotine, "lamp", "lamp_off", LAMP, pos));
            Of(m_lamps.back())->transform().SetLocalScale(Scale(size / LAMP_SIZE));
        }
    }
}

// A card with a chicken that goes through it first. It stands high up, where the camera is by then.
void Stage::BuildTitle(float down) {
    m_rootGuillotineCutin = Util::CreateGameObject(&gameObject(), "RootGuillotineCutin");
    GameObject& root = *m_rootGuillotineCutin;
    root.transform().SetLocalPosition(TITLE_POS - Vec3(0, down));
    root.transform().SetLocalScale(Scale(TITLE_SCALE));
    m_cutinBg = Add(root, "bg", "common_solid", TITLE);
    // In units of the card: at a scale of 0.18 this is 540 by 720 in the arena.
    m_cutinBg->SetImageSize(3000, 4000);
    m_cutinChicken = Add(root, "chicken", "chicken_1", TITLE + 2, {0, -230});
    m_cutinBlade = Add(root, "blade", "guillotine2_03", TITLE + 3);
    m_cutinLeft = Add(root, "left", "guillotine2_02", TITLE + 4, {-237, 120}, Pivot::TOP);
    m_cutinRight = Add(root, "right", "guillotine2_02", TITLE + 4, {237, 120}, Pivot::TOP);
    m_cutinRight->transform().SetLocalScale({-1, 1, 1});
    m_cutinTop = Add(root, "top", "guillotine2_01", TITLE + 5, {0, 110});
    m_cutinInk = Add(root, "ink", "sumi", TITLE + 6, {0, -390});
    m_cutinName = Add(root, "name", "moji_guillotine02", TITLE + 7, {0, -400});
    m_cutinName->transform().SetLocalAngles({0, 0, 4});
    m_titleFlare = AddFlare(root, TITLE_LENS);
}

void Stage::BuildHead(float down) {
    m_uitexAvatar = Util::CreateObject<TextureWidget>(&gameObject(), "Avatar");
    m_uitexAvatar->SetSize(256, 256);
    m_uitexAvatar->SetDepth(HEAD + 2);
    m_uitexAvatar->transform().SetLocalScale(Scale(HEAD_SCALE));
    // Ears, hair, topknot and drops are children of the face and move with it when it flinches or
    // falls. The hands belong to the stage, so they stay on the board when the head drops, and
    // they need HEAD_SCALE for themselves.
    GameObject& head = m_uitexAvatar->gameObject();
    for (float side : {-1.0f, 1.0f}) {
        CommonSprite* ear = Add(head, "ear", "avatar_face_03", HEAD, {side * 112, 11});
        ear->transform().SetLocalScale({-side, 1, 1});
        // Whatever is in m_skin takes the colour of the player's avatar in Reflesh.
        m_skin.emplace_back(ear);
        CommonSprite* hand =
            Add(gameObject(), "hand", "avatar_hand_01", HAND, {side * HAND_POS.x, HAND_POS.y - down});
        hand->transform().SetLocalScale({side * HEAD_SCALE, HEAD_SCALE, 1});
        m_skin.emplace_back(hand);
        m_hands.emplace_back(hand);
    }
    m_topknot = Add(head, "topknot", "topknot", HEAD);
    // Hung by its upper end, one hair's length above KNOT_HANG, so that turning it swings its
    // lower end, where the topknot is.
    m_lastHair = Add(head, "lastHair", "common_solid", HEAD + 4, KNOT_HANG + Vec3(0, LAST_HAIR), Pivot::TOP);
    m_lastHair->SetImageSize(Vec2{5.0f, LAST_HAIR});
    m_lastHair->SetColor(Color::Rgb(0x2B1740));
    for (int32_t i = 0; i < DROPS; ++i) m_drops.emplace_back(Add(head, "drop", "drop", HEAD + 6));
    m_crow = Add(gameObject(), "crow", "crow_1", CROW);
    m_hair = Add(head, "hair", "avatar_face_04", HEAD + 3, {3, 110});
}

// ---------------------------------------------------------------------------------------------------------
// Every turn

void Stage::SetCamera(Vec3 pos, float size) {
    // A pan still running would move the camera away from pos again in the next frame.
    Util::ClearMyTween(m_camTrans.get());
    m_camTrans->transform().SetLocalPosition(pos);
    m_cam->SetOrthographic(size);
}

// On its own place, so that what shakes or pans goes on.
void Stage::Look(float nearness) {
    // With m_down at 0 the full way is -356 + 90 = -266, so a nearness of 0.5 gives y = -133 and
    // size 0.8. The depth is kept. SetCamera writes the same size, so whichever is called last
    // decides it.
    constexpr float CLOSE = 0.6f, ABOVE_HEAD = 90.0f;
    const float z = m_cam->transform().LocalPosition().z;
    m_cam->SetOrthographic(std::lerp(1.0f, CLOSE, nearness));
    m_cam->transform().SetLocalPosition({0, (HEAD_POS.y - m_down + ABOVE_HEAD) * nearness, z});
}

// Can be called whatever the last turn ended with: tweens on the head, the blade and the camera's
// parent are cleared before their positions are set.
void Stage::Reflesh(bool isFirstTurn, std::shared_ptr<const Texture> avatar) {
    crowd->Refresh();
    m_concentrationLine->gameObject().SetActive(false);
    m_lineEffect->gameObject().SetActive(false);
    m_blur->SetEnabled(false);
    HideTitle();
    PutOut(*m_bladeFlare);
    for (const Ref<CommonSprite>& glint : {m_kiranM, m_kiranS, m_bowanL}) glint->SetAlpha(0.0f);
    GameObject* head = &m_uitexAvatar->gameObject();
    Util::ClearMyTween(head);
    head->transform().SetLocalPosition(HEAD_POS - Vec3(0, m_down));
    // Has to come before the avatar is moved away below. Without an avatar the skin keeps its last
    // colour.
    if (avatar)
        for (const Ref<CommonSprite>& part : m_skin) part->SetColor(SkinOf(*avatar));
    m_uitexAvatar->SetTexture(HeadOf(std::move(avatar)));
    // Time 0 is the resting pose of both functions: the topknot stands, the drops are invisible
    // and the hands lie still.
    PoseTopknot(0.0f);
    Sweat(0.0f);
    m_crow->gameObject().SetActive(false);
    m_faildAccident->Refleash();
    m_faildAccident->gameObject().SetActive(false);
    Util::ClearMyTween(Of(m_spBlade));
    for (const Ref<CommonSprite>& lamp : m_lamps) lamp->SetImage("lamp_off");
    SetBlade(BLADE_UP_Y);
    SetCamera({}, 1.0f);
    Look(0.0f);
    // Only place and size are changed for the first turn. The hair keeps the tint SetBlade gave it
    // for the raised blade; at the resting height of 27 SetBlade would make it about nine tenths
    // shadow.
    if (!isFirstTurn) return;
    m_spBlade->transform().SetLocalPosition(BLADE_REST);
    m_spBlade->transform().SetLocalScale(Scale(0.33f));
}

// Place, size and shadow all follow from y, so they can't disagree. The hair is plain white from y
// = 260 upwards and in full shadow from 0 down; at 130 it is halfway, (0.8, 0.75, 0.875).
void Stage::SetBlade(float y) {
    m_spBlade->transform().SetLocalPosition({0, y});
    m_spBlade->transform().SetLocalScale(Scale(CalcBladeScale(y)));
    // Its shadow comes down on his hair.
    m_hair->SetColor(Lerp(Color{1, 1, 1, 1}, SHADOW, std::clamp(1.0f - y / SHADOW_FROM_Y, 0.0f, 1.0f)));
}

void Stage::LightLamp(int32_t lamp) {
    for (size_t side : {0u, 1u}) {
        // Lamp 3, for example, has the indices 6 and 7. The number must lie between 0 and LAMPS -
        // 1, as nothing checks it here.
        const Ref<CommonSprite>& one = m_lamps[2 * static_cast<size_t>(lamp) + side];
        one->SetImage("lamp_on");
        // The present scale is taken as the one to come back to, so the lamp must be at rest when
        // it is lit.
        const Vec3 scale = Of(one)->transform().LocalScale();
        Of(one)->transform().SetLocalScale(scale * 1.8f);
        MyTween::Add(Of(one), 0.2f)->Scale(scale, &Ease::EaseQuadOut);
    }
    crowd->Hop();
}

void Stage::Flinch() {
    GameObject& head = m_uitexAvatar->gameObject();
    // Reckoned from the fixed position and not from where the head is now, so one flinch that cuts
    // off another doesn't let the head wander.
    const Vec3 pos = HEAD_POS - Vec3(0, m_down);
    Util::ClearMyTween(&head);
    head.transform().SetLocalPosition(pos);
    MyTween::Add(&head, 0.15f, 0.0f, MyTween::Loop::PING_PONG_ONCE)
        ->Move(pos - Vec3(0, 22), &Ease::EaseQuadOut);
    Sound(SeType::FLYMOON_PIKU);
}

// ---------------------------------------------------------------------------------------------------------
// Opening

void Stage::HideTitle() {
    Util::ClearMyTween(Of(m_cutinName));
    PutOut(*m_titleFlare);
    m_rootGuillotineCutin->SetActive(false);
}

// The parent's tween carries the camera up while the loop narrows its size and strengthens the
// blur. Halfway the size is 0.575 and the blur 0.125. A time of 0 skips the loop and jumps
// straight to the end.
Routine Stage::ZoomUp(float time) {
    const Vec3 target = CAM_UP_POS - Vec3(0, m_down);
    MyTween::Add(m_camTrans.get(), time)->Move(target, &Ease::EaseSineInOut);
    m_blur->SetEnabled(true);
    m_lineEffect->gameObject().SetActive(true);
    m_lineEffect->Show(0.85f);
    m_lineEffect->TweenWidthScale(0.0f, 1.0f, 0.2f, 0.0f, &Ease::EaseSineInOut);
    for (float passed = 0.0f; passed < time; passed += Time::Delta()) {
        const float part = passed / time;
        const float size = Ease::EaseSineInOut(1.0f, CAM_UP_SIZE, part);
        m_cam->SetOrthographic(size);
        // The lines hang on the camera and would outgrow the narrowing view if they weren't scaled
        // along with it.
        m_lineEffect->transform().SetLocalScale(Scale(size));
        m_blur->SetStrength(CAM_UP_BLUR * part);
        co_await NextFrame();
    }
    // The loop stops before its part reaches 1, so the exact end is set here.
    SetCamera(target, CAM_UP_SIZE);
    m_blur->SetEnabled(false);
    m_lineEffect->Hide(0.15f);
}

Routine Stage::StartGuillotineUpAnime() {
    GameObject* blade = Of(m_spBlade);
    // A small dip before the rise. The wait below is longer than these 0.2 seconds, so the next
    // movements start from a settled pose.
    MyTween::Add(blade, 0.2f)->Move(BLADE_REST - Vec3(0, 10));
    MyTween::Add(m_camTrans.get(), 0.2f)->Move({0, -50}, &Ease::EaseCubicOut);
    co_await Seconds(0.25f);
    Sound(SeType::GIRI2_GUILUTTIN_UP, 1.0f, 0.15f);
    // With its delay this ends 0.15 seconds after ZoomUp, when the title is already up.
    MyTween::Add(blade, 1.5f, 0.15f)
        ->Move({0, BLADE_UP_Y}, &Ease::EaseSineInOut)
        ->Scale(Scale(CalcBladeScale(BLADE_UP_Y)), &Ease::EaseQuadInOut);
    co_await ZoomUp(1.5f);

    // The title: a blade shoots up into its frame, the name drops, and a chicken sees it coming.
    m_rootGuillotineCutin->SetActive(true);
    m_cutinBg->SetColor(BLUE);
    m_cutinName->SetAlpha(0.0f);
    m_cutinInk->SetAlpha(0.0f);
    m_cutinChicken->SetImage("chicken_1");
    const Vec3 hit{0, -73};
    m_cutinBlade->transform().SetLocalPosition({0, -1000});
    m_cutinBlade->transform().SetLocalScale(Scale(1.6f));
    co_await Seconds(0.1f);
    MyTween::Add(Of(m_cutinBlade), 0.1f)->Move(hit, &Ease::EaseLiner)->Scale(Scale(0.9f), &Ease::EaseLiner);
    co_await Seconds(0.1f);
    SoundManager::instance().StopSe();
    Sound(SeType::GIRI2_CUTIN_GUILLOTIN_HIT_TOP);
    // Runs beside the title. It has to end at the raised position, or it would pull the camera
    // down from the card.
    StartRoutine(ShakeCamera({-15, 25}, 3, 2.0f, CAM_UP_POS - Vec3(0, m_down)));
    co_await Seconds(0.1f);
    m_cutinName->transform().SetLocalScale(Scale(40.0f));
    MyTween::Add(Of(m_cutinName), 0.7f)
        ->Scale(Scale(0.85f), &Ease::EaseExpoIn)
        ->FadeUIWidget(0.0f, 1.0f, &Ease::EaseExpoIn);
    MyTween::Add(Of(m_cutinBg), 0.7f)->ColorUIWidget(BLUE, RED, &Ease::EaseExpoIn);
    // The name needs 0.7 seconds to land. This wait and the 0.2 further down add up to that, so
    // the big sound comes as it hits.
    co_await Seconds(0.5f);
    m_titleFlare->transform().SetLocalPosition(TITLE_FLARE_FROM);
    MyTween::Add(&m_titleFlare->gameObject(), 0.7f, 0.1f)->Move(TITLE_FLARE_TO, &Ease::EaseExpoIn);
    Flash(*m_titleFlare, 1.0f, 0.6f, 0.4f, &Ease::EaseExpoIn);
    Of(m_cutinInk)->transform().SetLocalScale(Scale(0.3f));
    MyTween::Add(Of(m_cutinInk), 0.15f, 0.15f)->Scale(Scale(1.0f), &Ease::EaseBackOut)->FadeUIWidget(1.0f);
    // The view is narrower here, so the lines get 667 * 0.15, about 100.
    m_concentrationLine->SetCamSize(667.0f * CAM_UP_SIZE);
    m_concentrationLine->gameObject().SetActive(true);
    co_await Seconds(0.2f);
    Sound(SeType::GIRI2_CUTIN_GUILLOTIN);
    co_await Seconds(0.8f);
    m_concentrationLine->gameObject().SetActive(false);
    co_await Seconds(0.2f);
    m_cutinChicken->SetImage("chicken_2");
    Sound(SeType::GIRI2_KOKE);
    co_await Seconds(1.0f);
    HideTitle();
    MyTween::Add(m_camTrans.get(), 0.5f)->Move({}, &Ease::EaseCircIn);
    // The same easing and the same half second as the pan above, so that place and size arrive
    // together.
    for (float passed = 0.0f; passed < 0.5f; passed += Time::Delta()) {
        m_cam->SetOrthographic(Ease::EaseCircIn(CAM_UP_SIZE, 1.0f, passed / 0.5f));
        co_await NextFrame();
    }
    SetCamera({}, 1.0f);
}

// Two halves of 0.8 seconds: the root swells from 2 to 30 and shrinks back, while each glint
// changes its own scale and alpha inside it. The sizes multiply, also with that of the blade.
Routine Stage::StartGuillotineEffectAnime() {
    Sound(SeType::GIRI2_KIRAN);
    GameObject* root = m_rootBladeEffec.get();
    root->transform().SetLocalScale(Scale(2.0f));
    MyTween::Add(root, 0.8f)->Scale(Scale(30.0f));
    // The tweens are given only their ends, so the starting values must be set before each one is
    // added.
    const auto begin = [](const Ref<CommonSprite>& glint, float alpha, Vec3 scale) {
        glint->SetAlpha(alpha);
        Of(glint)->transform().SetLocalScale(scale);
    };
    begin(m_kiranM, 0.5f, {0.5f, 1, 1});
    Of(m_kiranM)->transform().SetLocalPosition({-5, -5});
    Of(m_kiranM)->transform().SetLocalAngles({});
    MyTween::Add(Of(m_kiranM), 0.6f)
        ->FadeUIWidget(1.0f)
        ->Move({5, 5})
        ->Scale({0.7f, 0.5f, 1}, &Ease::EaseExpoInOut)
        ->Rotate(-90.0f);
    begin(m_kiranS, 0.5f, {1, 1, 1});
    MyTween::Add(Of(m_kiranS), 0.8f)->FadeUIWidget(1.0f)->Scale({0.5f, 0.5f, 1}, &Ease::EaseLiner);
    begin(m_bowanL, 0.0f, Scale(0.1f));
    MyTween::Add(Of(m_bowanL), 0.8f)->FadeUIWidget(0.1f)->Scale(Scale(1.55f), &Ease::EaseLiner);
    m_bladeFlare->transform().SetLocalPosition(BLADE_FLARE);
    Flash(*m_bladeFlare, 0.3f, 0.4f, 0.4f, &Ease::EaseLiner);
    co_await Seconds(0.8f);
    MyTween::Add(root, 0.8f)->Scale(Scale(2.0f));
    MyTween::Add(Of(m_kiranM), 0.8f)->FadeUIWidget(0.5f)->Scale({1, 1, 1}, &Ease::EaseLiner);
    MyTween::Add(Of(m_kiranS), 0.8f)->FadeUIWidget(0.5f)->Scale({1, 2, 1}, &Ease::EaseLiner);
    MyTween::Add(Of(m_bowanL), 0.8f)->FadeUIWidget(0.0f)->Scale({1, 1, 1}, &Ease::EaseLiner);
    co_await Seconds(0.8f);
    for (const Ref<CommonSprite>& glint : {m_kiranM, m_kiranS, m_bowanL}) {
        // Cleared first, so that no fade can bring a glint back after its alpha is 0.
        glint->ClearMyTween();
        glint->SetAlpha(0.0f);
    }
    PutOut(*m_bladeFlare);
}

// ---------------------------------------------------------------------------------------------------------
// It has stopped

Routine Stage::ShakeCamera(Vec3 power, int32_t num, float decay, Vec3 endPos) {
    for (int32_t i = 0; i < num; ++i) {
        // Each push is weaker than the last. With a power of 75 and a decay of 2.5 they are 75,
        // 21.4, 12.5 and 8.8. Each goes out and back in 0.05 seconds apiece, which the wait of 0.1
        // covers.
        const Vec3 way = power * (1.0f / (decay * static_cast<float>(i) + 1.0f));
        MyTween::Add(m_camTrans.get(), 0.05f, 0.0f, MyTween::Loop::PING_PONG_ONCE)
            ->Move(endPos + way, &Ease::EaseLiner);
        co_await Seconds(0.1f);
    }
    Util::ClearMyTween(m_camTrans.get());
    m_camTrans->transform().SetLocalPosition(endPos);
}

Routine Stage::ShakeBlade() {
    Sound(SeType::GIRI2_GUILUTTIN_STOP);
    // Read before the shaking starts, because GetGuillotinePosY returns the shaken height while it
    // lasts. At scale 1 the jumps are 30, 15, 10, 7.5, 6 and 5, and a blade that looks smaller
    // jumps less.
    const float y = GetGuillotinePosY(), scale = CalcBladeScale(y);
    for (int32_t i = 0; i < 6; ++i) {
        MyTween::Add(Of(m_spBlade), 0.05f, 0.0f, MyTween::Loop::PING_PONG_ONCE)
            ->Move({0, y + 30.0f * scale / static_cast<float>(i + 1)}, &Ease::EaseLiner);
        co_await Seconds(0.1f);
    }
    Util::ClearMyTween(Of(m_spBlade));
    SetBlade(y);
}

// A chicken gets the crow instead of the sweat, which takes 2.6 seconds and not 1.5. CRAZY adds
// the topknot alongside; the other results look alike here, so the picture gives nothing away.
Routine Stage::HoldBreath(GameResusltType type) {
    if (type == GameResusltType::CHICKEN) co_return co_await CrossSky();
    if (type == GameResusltType::CRAZY) StartRoutine(DropTopknot());
    Sound(SeType::GIRI2_DRIP, 1.0f, 0.9f);
    for (float time = 0.0f; time < BREATH; time += Time::Delta()) {
        Sweat(time);
        co_await NextFrame();
    }
    Sweat(0.0f);
}

Routine Stage::MoveIn(GameResusltType type) {
    constexpr float TIME = 1.0f;
    // Takes as long as the move would, so the caller's timing is the same without it.
    if (type == GameResusltType::CHICKEN) co_return co_await Seconds(TIME);
    co_await MiniGameToolbox::Progress(
        TIME, Bind(this, [this](float part) { Look(Ease::EaseSineInOut(0.0f, 1.0f, part)); }));
}

void Stage::Sweat(float time) {
    constexpr float FLIGHT = 0.55f, SCRATCHES = 900.0f;  // degrees a second
    for (size_t i = 0; i < m_drops.size(); ++i) {
        const bool isBlades = i + 1 == m_drops.size();
        // The drops start at 0.25, 0.55, 0.85 and 1.15 seconds. The last would fly until 1.7, but
        // HoldBreath stops at 1.5, when it has fallen to about the middle of the head.
        const float start = 0.25f + 0.3f * static_cast<float>(i), part = (time - start) / FLIGHT;
        m_drops[i]->SetAlpha(time > 0.0f && part > 0.0f && part < 1.0f ? 1.0f : 0.0f);
        const float side = i % 2 == 0 ? 1.0f : -1.0f;
        // Thrown up and outwards: from 70 it rises to about 105 and comes down to 0, while it goes
        // from 95 to 165 aside.
        const Vec3 sprung{side * (95 + 70 * part), 70 + 190 * part - 260 * part * part};
        m_drops[i]->transform().SetLocalPosition(isBlades ? Vec3(-165, 60 - 150 * part * part) : sprung);
    }
    for (size_t i = 0; i < m_hands.size(); ++i) {
        const Vec3 pos = Of(m_hands[i])->transform().LocalPosition();
        // The hands are a quarter turn apart, so one is up when the other is down, and each
        // scratches five times a second. Without the test for time the second hand would rest 12
        // units too high, since the sine of 90 degrees is 1.
        const float up = time > 0.0f ? 12.0f * std::abs(SinDegrees(time * SCRATCHES + 90.0f * i)) : 0.0f;
        Of(m_hands[i])->transform().SetLocalPosition({pos.x, HAND_POS.y - m_down + up});
    }
}

// The blade has shaved it: it topples, dangles by one hair, and falls under his nose.
Routine Stage::DropTopknot() {
    for (float time = 0.0f; time < KNOT_TIME; time += Time::Delta()) {
        PoseTopknot(time);
        co_await NextFrame();
    }
    // The last frame may fall short of the end, so the final pose is set outright.
    PoseTopknot(KNOT_TIME);
    Sound(SeType::FLYMOON_PIKU);
}

// The pose depends on time alone, which lets Reflesh and ShowEnd jump to the first or last one.
void Stage::PoseTopknot(float time) {
    // Runs from 0 to 1 between the two times and stays there outside them. The square makes it
    // start slowly and speed up.
    const auto phase = [time](float from, float to) {
        const float part = std::clamp((time - from) / (to - from), 0.0f, 1.0f);
        return part * part;
    };
    const float toppled = phase(0.2f, 0.55f), swung = phase(0.55f, 1.25f), fallen = phase(1.25f, KNOT_TIME);
    // Two full swings that shrink from 38 degrees towards 15. The sine is 0 at both ends, so
    // toppling and falling join on without a jump.
    const float swing = 38.0f * SinDegrees(720.0f * swung) * (1.0f - 0.6f * swung);
    // The lower end of a hair turned by the same angle. At 35 degrees the topknot is about 36 to
    // the side and 11 higher.
    const Vec3 hanging = KNOT_HANG + Vec3(SinDegrees(swing), 1.0f - CosDegrees(swing)) * LAST_HAIR;
    // Behind the face while it stands, in front of it as soon as it topples.
    m_topknot->SetDepth(toppled > 0.0f ? HEAD + 5 : HEAD);
    // The inner blend leads from standing to hanging, the outer one from there to under the nose.
    // As the phases follow each other, only one of them is moving at a time.
    Of(m_topknot)->transform().SetLocalPosition(Lerp(Lerp(KNOT_REST, hanging, toppled), MOUSTACHE, fallen));
    Of(m_topknot)->transform().SetLocalAngles({0, 0, std::lerp(swing - 180.0f * toppled, -90.0f, fallen)});
    // Seen only between the toppling and the fall, from 0.55 to 1.25 seconds.
    m_lastHair->SetAlpha(toppled >= 1.0f && fallen <= 0.0f ? 1.0f : 0.0f);
    Of(m_lastHair)->transform().SetLocalAngles({0, 0, swing});
}

// Nobody is impressed.
Routine Stage::CrossSky() {
    constexpr float TIME = 2.6f, FLAP = 0.16f;
    // Ninety units beyond the edge of the view, on the way in at the right as on the way out at
    // the left.
    const float out = static_cast<float>(BaseSceneController::ViewWidth()) / 2 + 90.0f;
    m_crow->gameObject().SetActive(true);
    Sound(SeType::GIRI2_CROW, 1.0f, 0.7f);
    for (float time = 0.0f; time < TIME; time += Time::Delta()) {
        // The wings change every 0.16 seconds.
        m_crow->SetImage(std::fmod(time, 2 * FLAP) < FLAP ? "crow_1" : "crow_2");
        Of(m_crow)->transform().SetLocalPosition(
            {std::lerp(out, -out, time / TIME), 330 - m_down + 18 * SinDegrees(time * 400)});
        co_await NextFrame();
    }
    m_crow->gameObject().SetActive(false);
}

Routine Stage::ShakeHead() {
    SoundManager::instance().PlayClimax(SeType::GIRI2_FAILD, SeType::CLIMAX_SLAM, 0.0f);
    // Camera and colours go on by themselves. Only the head is waited for, 0.15 seconds in all, so
    // this returns while the camera, with its 0.4, is still shaking.
    StartRoutine(ShakeCamera({75, -105}, 4, 2.5f, {}));
    StartRoutine(m_reverse->ReverseMoment());
    GameObject* head = &m_uitexAvatar->gameObject();
    const Vec3 pos = head->transform().LocalPosition();
    for (int32_t i = 0; i < 5; ++i) {
        head->transform().SetLocalPosition(pos + Vec3(0, 20.0f / static_cast<float>(i + 1)));
        co_await Seconds(0.015f);
        head->transform().SetLocalPosition(pos);
        co_await Seconds(0.015f);
    }
}

Routine Stage::ShowResult(GameResusltType type) {
    if (type == GameResusltType::OVER) {
        co_await StartFaildAnime();
        co_return;
    }
    // Has to match MoveIn: a chicken was never looked at from near by, so there is nothing to draw
    // back from.
    const float near = type == GameResusltType::CHICKEN ? 0.0f : 1.0f;
    co_await MiniGameToolbox::Progress(
        0.3f, Bind(this, [this, near](float part) { Look(near * Ease::EaseSineInOut(1.0f, 0.0f, part)); }));
    const bool isCrazy = type == GameResusltType::CRAZY, isNice = type == GameResusltType::NICE;
    crowd->ChangeType(isCrazy ? Crowd::Type::SUCCESS : Crowd::Type::LiTTLE_SUCCESS);
    crowd->Applaud(isCrazy);
    if (isCrazy) {
        Sound(SeType::GIRI2_CRAZY_APPLAUSE_1);
        co_await Seconds(0.2f);
        Sound(SeType::GIRI2_CRAZY_APPLAUSE_2, 1.0f, 0.12f);
        co_await crowd->Shouts({"首にギロチン", SeType::GIRI2_CRAZY_YAJI_1},
                               {"乗せてるのかい！", SeType::GIRI2_CRAZY_YAJI_2}, 1.4f);
    } else {
        // The applause repeats beside the shouts, which are waited for.
        StartRoutine(MiniGameToolbox::PlaySe(SeType::GIRI2_NORMAL_APPLAUSE, 3, 1.0f, 1.0f));
        if (isNice) {
            co_await crowd->Shouts({"ナイス！", SeType::GIRI2_NICE_YAJI_1},
                                   {"ナイスギロチン！", SeType::GIRI2_NICE_YAJI_2});
        } else {
            co_await crowd->Shouts({"ビビってる！", SeType::GIRI2_NORMAL_YAJI_1},
                                   {"ビビってるよ！", SeType::GIRI2_NORMAL_YAJI_2});
        }
    }
    co_await crowd->FadeShouts();
    co_await Seconds(0.3f);
}

// Nobody bleeds: the head drops out like a ball, and the station apologises.
Routine Stage::StartFaildAnime() {
    crowd->ChangeType(Crowd::Type::FAILD);
    GameObject* head = &m_uitexAvatar->gameObject();
    // Falls slowly at first: after 0.65 seconds it has covered only about a tenth of the way. At
    // that moment the view jumps back to the whole arena, together with the accident picture.
    MyTween::Add(head, 1.0f)->Move(head->transform().LocalPosition() - Vec3(0, HEAD_FALL), &Ease::EaseExpoIn);
    co_await Seconds(0.65f);
    Look(0.0f);
    m_faildAccident->gameObject().SetActive(true);
    co_await Seconds(0.35f);
    SoundManager::instance().PlayJingle(SoundManager::JingleType::GIRI2_FAILD);
    co_await m_faildAccident->ShowTelop();
    crowd->ShoutFromBelow();
    co_await crowd->Shouts({"キレてる！", SeType::GIRI2_FAILD_YAJI_1},
                           {"キレてるよ！", SeType::GIRI2_FAILD_YAJI_2});
    co_await crowd->FadeShouts();
    co_await m_faildAccident->HideTelop();
}

// Sets the last picture at once, without playing what leads to it. A CRAZY result leaves the
// topknot under the nose, OVER the accident picture with its closing text, and others need
// nothing.
void Stage::ShowEnd(GameResusltType type) {
    if (type == GameResusltType::CRAZY) PoseTopknot(KNOT_TIME);
    if (type != GameResusltType::OVER) return;
    m_faildAccident->gameObject().SetActive(true);
    m_faildAccident->SetTelopEnd();
}

}  // namespace game::giri2chop
