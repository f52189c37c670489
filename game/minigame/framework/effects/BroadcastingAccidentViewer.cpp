/*
 * Builds a full-screen scene of apology from sprites and runs its caption. Init creates the parts
 * from back to front and keeps them in one list, which SetDepth numbers in that order. ShowTelop
 * fades the caption in and then changes the hosts' pose; HideTelop fades it out again. SetTelopEnd
 * jumps to the end of both, and Refleash goes back to the first pose for another showing.
 */
#include "game/minigame/framework/effects/BroadcastingAccidentViewer.h"

#include <algorithm>
#include <span>

#include "game/core/Util.h"
#include "game/scene/BaseSceneController.h"
#include "game/sound/SoundManager.h"
#include "game/ui/CommonSprite.h"

namespace game {

namespace {

constexpr std::string_view ATLAS = "MiniGameCommon";
// SORRY_TOO lies within SHOW_TIME: the second voice starts 0.7 s into the fade, and the remaining
// 1.8 s are waited after it.
constexpr float SHOW_TIME = 2.5f, SORRY_TOO = 0.7f, HIDE_TIME = 0.3f;
constexpr int32_t SKY_HEIGHT = 800, MEADOW_TOP = 250;

// Pictures and places of both hosts belong together, since the places differ between poses: the
// left one stands at x -150 bowing and at -142 looking up.
struct Pose {
    std::string_view dirovu, zovuve;
    Vec3 dirovuPos, zovuvePos;
};
constexpr Pose BOWING{"zubami_owabi_1", "vezu_owabi_1", {-150.0f, -460.0f}, {150.0f, -460.0f}};
constexpr Pose LOOKING_UP{"zubami_owabi_2", "vezu_owabi_2", {-142.0f, -460.0f}, {150.0f, -460.0f}};

struct Decoration {
    float x, y, scale;
};
constexpr Decoration SP_FLOWER_BLUE[] = {
    {231, -43, 0.6f},   {-323, -168, 0.7f},  {-98, -158, 0.7f},   {-48, 153, 0.6f},   {-106, -387, 0.7f},
    {-373, -566, 0.8f}, {-313, 172, 0.6f},   {120, 193, 0.6f},    {320, -147, 0.7f},  {6, -684, 0.8f},
    {-117, -595, 0.8f}, {302, 160, 0.6f},    {-206, -69, 0.6f},   {-168, -814, 1.0f}, {241, -873, 1.0f},
    {-450, -30, 0.8f},  {-460, -350, 0.85f}, {-470, -850, 0.95f}, {450, 0, 0.8f},     {460, -340, 0.85f},
    {470, -750, 0.95f}};
constexpr Decoration SP_FLOWER_RED[] = {
    {-345, 79, 0.6f},   {-233, 141, 0.6f},  {52, 18, 0.6f},     {342, 44, 0.6f},    {107, -110, 0.6f},
    {-53, -281, 0.6f},  {349, -422, 0.7f},  {82, -514, 0.7f},   {-51, -553, 0.7f},  {337, -530, 0.7f},
    {176, -632, 0.8f},  {-398, -704, 0.8f}, {-192, -538, 0.8f}, {-237, -838, 1.0f}, {-290, -433, 1.0f},
    {-218, -310, 1.0f}, {-150, -460, 1.0f}, {66, -815, 1.0f},   {385, -816, 1.0f},  {-485, -515, 0.8f},
    {480, -130, 1.0f},  {-470, -175, 0.9f}};
constexpr Decoration SP_FLOWER_ORANGE[] = {
    {181, -164, 0.6f}, {16, -434, 0.8f},   {-24, -804, 1.0f}, {141, 144, 0.6f},  {4, -156, 0.6f},
    {-132, -28, 0.6f}, {-261, -711, 1.0f}, {278, 117, 0.6f},  {254, -760, 1.0f}, {-346, -31, 0.6f},
    {318, -314, 0.8f}, {-330, -454, 0.8f}, {480, -535, 0.8f}};
constexpr Decoration SP_BUBBLE[] = {{355, 72, 0.6f},   {-331, -452, 0.7f}, {-340, 15, 0.6f},
                                    {126, -608, 1.0f}, {91, 131, 0.6f},    {-160, 510, 0.5f},
                                    {202, 525, 0.5f},  {-278, 268, 1.0f},  {510, -290, 1.0f}};

// One sort of decoration with all its places. Flowers hang on their bottom edge, so that a place
// is where the stem meets the ground and scaling lets them grow upwards; bubbles scale about their
// centre.
struct Kind {
    std::string_view name, picture;
    Pivot pivot;
    std::span<const Decoration> places;
};
constexpr Kind DECORATIONS[] = {
    {"flower_blue", "hana_3", Pivot::BOTTOM, SP_FLOWER_BLUE},
    {"flower_red", "hana_2", Pivot::BOTTOM, SP_FLOWER_RED},
    {"flower_orange", "hana_1", Pivot::BOTTOM, SP_FLOWER_ORANGE},
    {"bubble", "syabon", Pivot::CENTER, SP_BUBBLE},
};

}  // namespace

// Call it once, before any other method, as those use the sprites made here. The order of the add
// calls is the drawing order: sky, meadow, decorations, hosts, caption.
void BroadcastingAccidentViewer::Init() {
    m_flgAnime = false;
    const auto add = [this](std::string_view picture, Pivot pivot, Vec3 pos) {
        CommonSprite* part = CommonSprite::Create(gameObject(), ATLAS, picture, pos);
        part->SetPivot(pivot);
        m_parts.push_back(part);
        return part;
    };
    // Two units more than the view, one on either side, so that no gap shows at the edges.
    const int32_t width = BaseSceneController::ViewWidth() + 2;
    CommonSprite* sky = add("owabi_sky", Pivot::BOTTOM, {0.0f, 190.0f});
    sky->SetSpriteType(UIBasicSprite::Type::SLICED);
    sky->SetImageSize(width, SKY_HEIGHT);
    // The meadow's top edge at 250 lies above the sky's lower edge at 190, and being drawn later
    // it covers the seam.
    CommonSprite* meadow = add("bg_kusa", Pivot::TOP, {0.0f, MEADOW_TOP});
    meadow->SetSpriteType(UIBasicSprite::Type::TILED);
    // What the meadow has to span from its top edge to 2 units below the bottom of the view, with
    // the origin in the middle. For a view 1600 high that is 800 + 250 + 2 = 1052.
    const int32_t height = meadow->height() - 10,
                  needed = BaseSceneController::ViewHeight() / 2 + MEADOW_TOP + 2;
    meadow->SetImageSize(width, height);
    // Stretched only if it is too short: at a height of 500 a need of 1052 gives a scale of 2.104,
    // while a meadow that is high enough keeps 1.
    meadow->transform().SetLocalScale(
        {1, std::max(1.0f, static_cast<float>(needed) / static_cast<float>(height)), 1});
    for (const Kind& kind : DECORATIONS)
        for (const Decoration& place : kind.places) {
            CommonSprite* part = add(kind.picture, kind.pivot, {place.x, place.y});
            part->gameObject().SetName(std::string(kind.name));
            part->transform().SetLocalScale(Scale(place.scale));
        }
    m_spFaildCharaL = add(BOWING.dirovu, Pivot::BOTTOM, BOWING.dirovuPos);
    m_spFaildCharaR = add(BOWING.zovuve, Pivot::BOTTOM, BOWING.zovuvePos);
    m_spFaildTelop = add("txt_syazaibun", Pivot::CENTER, {0.0f, 200.0f});
    // The caption starts invisible, because ShowTelop fades it from whatever alpha it has.
    m_spFaildTelop->SetAlpha(0.0f);
    SetDepth(0);
}

Order BroadcastingAccidentViewer::SetDepth(Order depth) { return SetDepths(depth, m_parts); }

void BroadcastingAccidentViewer::ShowPose(bool lookUp) {
    const Pose& pose = lookUp ? LOOKING_UP : BOWING;
    m_spFaildCharaL->SetImage(pose.dirovu);
    m_spFaildCharaL->transform().SetLocalPosition(pose.dirovuPos);
    m_spFaildCharaR->SetImage(pose.zovuve);
    m_spFaildCharaR->transform().SetLocalPosition(pose.zovuvePos);
}

// The fade runs by itself beside the waits here. The hosts look up only after 0.7 + 1.8 = 2.5 s,
// when the caption is fully there.
Routine BroadcastingAccidentViewer::ShowTelop() {
    m_flgAnime = true;
    m_spFaildTelop->Fade(1.0f, SHOW_TIME);
    Sound(SeType::TALK_ZOVUVE_3);  // so sorry
    co_await Seconds(SORRY_TOO);
    Sound(SeType::TALK_DIROVU_3);
    co_await Seconds(SHOW_TIME - SORRY_TOO);
    ShowPose(true);
    m_flgAnime = false;
}

Routine BroadcastingAccidentViewer::HideTelop() {
    m_flgAnime = true;
    m_spFaildTelop->Fade(0.0f, HIDE_TIME);
    co_await Seconds(HIDE_TIME);
    m_flgAnime = false;
}

void BroadcastingAccidentViewer::ClearTelop() {
    // The running fade goes first, or it would go on changing the alpha that is set next.
    m_spFaildTelop->ClearMyTween();
    m_spFaildTelop->SetAlpha(0.0f);
}

void BroadcastingAccidentViewer::SetTelopEnd() {
    ClearTelop();
    ShowPose(true);
    // A routine stopped halfway never reaches its own last line, so the flag is cleared here.
    m_flgAnime = false;
}

void BroadcastingAccidentViewer::Refleash() {
    ClearTelop();
    ShowPose(false);
}

}  // namespace game
