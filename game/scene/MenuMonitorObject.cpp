/*
 * Builds a monitor from three panels, for background, screen and frame, with a speaker on either
 * side of the frame. MenuMonitorObject::Init() makes the panels and two SpeakerFrameObjects, and
 * each of these builds its wheel, frame, shadow and a SpeakerObject, which is a stack of tinted
 * sprites. Depth calls pass the next free number from part to part, and animation calls go to both
 * speakers alike. Init() has to run before the other methods, since they use the parts without a
 * check.
 */
#include "game/scene/MenuMonitorObject.h"

#include "engine/figure/Animator.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Util.h"
#include "game/scene/BaseSceneController.h"
#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"

namespace game {
namespace {

// Indexed by the value of AnimeTrigger, so the order matters.
constexpr std::string_view ANIMATION_TRIGGER[] = {"TriggerRot2", "TriggerRot3"};
constexpr Vec3 FRAME_POS{0, 37};
constexpr Vec3 SPEAKER_POS{405, -62};  // of the right one
constexpr float WHEEL_TIME = 4.0f;

struct ConePart {
    std::string_view name, sprite;
    int32_t size;  // 0: the sprite's own
    Color color;
    bool isShown = true;
};
using Speaker = MenuMonitorObject::SpeakerObject;
// SpeakerObject::SetDepth() numbers the parts in this order, so each lies over the ones before it.
// A black part shows as a rim round the next: 68 under 66 leaves one unit on each side. Blue4
// would cover Black1, 32 over 26, but starts hidden.
constexpr ConePart CONE[] = {
    {"White", "monitor_parts_w", 200, {}},
    {"Black", "monitor_parts_w", 166, BLACK},
    {"Gray3", "monitor_parts_w", 160, Speaker::COLOR_PARTS_GRAY2},
    {"Blue_", "monitor_parts_blue", 0, {}},
    {"Gray1", "monitor_parts_w", 68, BLACK},
    {"Blue2", "monitor_parts_w", 66, Speaker::COLOR_PARTS_GRAY},
    {"Gray2", "monitor_parts_w", 48, BLACK},
    {"Blue3", "monitor_parts_w", 42, Speaker::COLOR_PARTS_GRAY},
    {"Black1", "monitor_parts_w", 26, BLACK},
    {"Blue4", "monitor_parts_w", 32, Speaker::COLOR_PARTS_BLUE, false},
};

CommonSprite* CreateSprite(GameObject* parent, std::string_view sprite, std::string_view name = {}) {
    CommonSprite* created = CommonSprite::Create(*parent, "UI", sprite);
    // Without a name the object keeps the one it was created with.
    if (!name.empty()) created->gameObject().SetName(std::string(name));
    return created;
}

}  // namespace

void MenuMonitorObject::Init() {
    m_panelBg = Util::CreateObject<UIPanel>(&gameObject(), "Panel Bg");
    m_panelMonitor = Util::CreateObject<UIPanel>(&gameObject(), "Panel Monitor");
    m_panelFrame = Util::CreateObject<UIPanel>(&gameObject(), "Panel Frame");
    m_spFrameBase = CreateSprite(&m_panelFrame->gameObject(), "mein_monitor");
    m_spFrameBase->transform().SetLocalPosition(FRAME_POS);
    m_spFrameBg = CreateSprite(&m_panelBg->gameObject(), "monitor_base");

    using PosType = SpeakerFrameObject::PosType;
    // Hangs from the frame's sprite and so shares its offset: seen from the panel, the right
    // speaker sits at y = 37 - 62 = -25.
    m_speakerL = Util::CreateObject<SpeakerFrameObject>(&m_spFrameBase->gameObject(), "Speaker");
    m_speakerL->Init(PosType::LEFT);
    m_speakerL->transform().SetLocalPosition({-SPEAKER_POS.x, SPEAKER_POS.y});
    m_speakerR = Util::CreateObject<SpeakerFrameObject>(&m_spFrameBase->gameObject(), "Speaker");
    m_speakerR->Init(PosType::RIGHT);
    m_speakerR->transform().SetLocalPosition(SPEAKER_POS);
}

// Works from the inside out: the background gets the lowest numbers, the frame the highest.
Order MenuMonitorObject::SetDepth(Order depth) { return SetDepthFrame(SetDepthMonitor(SetDepthBg(depth))); }
Order MenuMonitorObject::SetDepthBg(Order depth) { return m_spFrameBg->SetDepth(depth); }
// Both shadows go under the frame and both speakers over it, which is why a speaker's depth is set
// in two halves. If each shadow takes one number, a start at 10 gives them 10 and 11 and the frame
// 12.
Order MenuMonitorObject::SetDepthFrame(Order depth) {
    depth = m_speakerL->SetDepthShadow(depth);
    depth = m_speakerR->SetDepthShadow(depth);
    depth = m_spFrameBase->SetDepth(depth);
    depth = m_speakerL->SetDepthBase(depth);
    return m_speakerR->SetDepthBase(depth);
}

Order MenuMonitorObject::SetPanelDepth(Order depth) {
    // Starting at 5, the panels get 5, 6 and 7, and 8 is returned.
    for (const auto& panel : {m_panelBg, m_panelMonitor, m_panelFrame}) panel->SetDepth(depth++);
    return depth;
}

Order MenuMonitorObject::SetSortingOrder(Order sortingOrder) {
    for (const auto& panel : {m_panelBg, m_panelMonitor, m_panelFrame})
        panel->SetSortingOrder(sortingOrder++);
    return sortingOrder;
}

void MenuMonitorObject::StartAnime() {
    m_speakerL->StartAnime();
    m_speakerR->StartAnime();
}
void MenuMonitorObject::StopAnime() {
    m_speakerL->StopAnime();
    m_speakerR->StopAnime();
}
void MenuMonitorObject::SetAnimeTrigger(AnimeTrigger trigger) {
    m_speakerL->SetAnimeTrigger(trigger);
    m_speakerR->SetAnimeTrigger(trigger);
}

void MenuMonitorObject::SpeakerFrameObject::Init(PosType posType) {
    m_posType = posType;
    bool left = posType == PosType::LEFT;
    // Mirrors the offsets, so that they point towards the middle of the monitor: 10 for the left
    // speaker, -10 for the right one.
    float side = left ? 1.0f : -1.0f;

    m_part2Rot = Util::CreateGameObject(&gameObject(), "Parts2Rot");
    m_part2Rot->transform().SetLocalPosition({10.0f * side, 0.0f});
    m_spSpeakerPartsWheel = CreateSprite(m_part2Rot.get(), "monitor_parts_wheel", "wheel");
    // Runs from here on; StartAnime() and StopAnime() switch only the animator. The turn stops at
    // 359, one degree short of where the loop begins again.
    MyTween::Add(&m_spSpeakerPartsWheel->gameObject(), WHEEL_TIME, 0.0f, MyTween::Loop::LOOP)
        ->Rotate({0.0f, 0.0f, 359.0f}, &MyTween::EaseLiner);

    m_spSpeakerPartsFrame = CreateSprite(&gameObject(), "mein_monitor_speaker_waku", "frame");
    m_spSpeakerPartsFrame->SetFlip(left ? UIBasicSprite::Flip::NOTHING : UIBasicSprite::Flip::HORIZONTALLY);
    // A child of the frame part, so that it follows when that part moves.
    m_spSpeakerPartsFrameShadow =
        CreateSprite(&m_spSpeakerPartsFrame->gameObject(), "mein_monitor_speaker_shadow");
    m_spSpeakerPartsFrameShadow->transform().SetLocalPosition({8.0f * side, -20.0f});

    m_speaker = Util::CreateObject<SpeakerObject>(&gameObject(), "Speaker");
    m_speaker->Init();
    m_speaker->transform().SetLocalPosition({11.0f * side, 0.0f});

    // After the parts that it moves.
    m_animator = gameObject().AddComponent<Animator>();
    m_animator->SetStates(BaseSceneController::LoadResAnimetor("CreateUser/SpeakerObj/", "speaker_obj_con"));
    // Stands still until StartAnime().
    m_animator->SetEnabled(false);
    SetDepth(0);
}

Order MenuMonitorObject::SpeakerFrameObject::SetDepth(Order depth) {
    return SetDepthBase(SetDepthShadow(depth));
}
Order MenuMonitorObject::SpeakerFrameObject::SetDepthShadow(Order depth) {
    return m_spSpeakerPartsFrameShadow->SetDepth(depth);
}
// The shadow is left out, as it has to be numbered before the monitor's frame.
Order MenuMonitorObject::SpeakerFrameObject::SetDepthBase(Order depth) {
    return SetDepths(depth, m_spSpeakerPartsFrame, m_speaker, m_spSpeakerPartsWheel);
}

void MenuMonitorObject::SpeakerFrameObject::StartAnime() { m_animator->SetEnabled(true); }
void MenuMonitorObject::SpeakerFrameObject::StopAnime() { m_animator->SetEnabled(false); }
void MenuMonitorObject::SpeakerFrameObject::SetAnimeTrigger(AnimeTrigger trigger) {
    auto index = static_cast<std::size_t>(trigger);
    // A value without a trigger is ignored. A negative one becomes a huge index and fails the test
    // as well.
    if (index < std::size(ANIMATION_TRIGGER)) m_animator->SetTrigger(ANIMATION_TRIGGER[index]);
}

void MenuMonitorObject::SpeakerObject::Init() {
    // m_parts is filled by the table's index, so a row added without raising PARTS must not
    // compile.
    static_assert(std::size(CONE) == PARTS);
    for (std::size_t i = 0; i < std::size(CONE); ++i) {
        const ConePart& part = CONE[i];
        CommonSprite* sprite = CreateSprite(&gameObject(), part.sprite, part.name);
        // A size of 0, as for Blue_, leaves the sprite as large as it is.
        if (part.size) sprite->SetImageSize(part.size, part.size);
        sprite->SetColor(part.color);
        sprite->gameObject().SetActive(part.isShown);
        m_parts[i] = sprite;
    }
    SetDepth(0);
}

Order MenuMonitorObject::SpeakerObject::SetDepth(Order depth) {
    // Hidden parts get a number too, so one that is shown later already has its place in the
    // stack.
    for (const Ref<CommonSprite>& part : m_parts) depth = part->SetDepth(depth);
    return depth;
}

}  // namespace game
