/*
 * Runs the talk of two hosts as a small state machine that OnFrame() drives. ShowMessage() sets
 * HIDE with no time left, so the next frame calls StartEntrance(); its tween ends in TypeLine(),
 * the typing in OnTyped(), and once the show time is over StartExit() and GoToNextLine() lead back
 * to HIDE for the pause. In ANIME_WAIT a tween or the typing is in charge, or nothing is shown,
 * and OnFrame() does nothing. One countdown, m_timeSerifAutoAnime, serves both show time and
 * pause. Init() comes before everything else, as all parts but the hosts are used unchecked.
 */
#include "game/ui/MenuCharaDeskObject.h"

#include "engine/base/Text.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/TouchEvents.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Constants.h"
#include "game/core/Util.h"
#include "game/core/UtilZuzubell.h"
#include "game/sound/SoundManager.h"
#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"

namespace game {
namespace {

using Who = SerifData::Who;
using ParamType = CommonLabel::ParamType;

// For a desk that faces right; the other one is its mirror image.
struct Places {
    Vec3 desk, cord, dirovu, zovuve;
};
// Indexed by PosType, so RIGHT has to stay first. Just the desk and the cord change the sign of x;
// the hosts have places of their own, with the first one left of the second at both desks.
constexpr Places PLACES[] = {{{177, -240}, {164, -2}, {112, 153}, {290, 200}},
                             {{-177, -240}, {-164, -2}, {-270, 153}, {-76, 200}}};
constexpr float HOST_SCALE = 0.85f;

struct NameLabel {
    std::string_view text;
    Vec3 pos;  // on the desk
    float tilt;
};
// One set of places serves both desks, because the hosts keep their order from left to right.
constexpr NameLabel NAME_DIROVU{Constants::CHARA_NAME_DIROVU, {-167, 375}, -2.0f};
constexpr NameLabel NAME_ZOVUVE{Constants::CHARA_NAME_ZOVUVE, {30, 356}, -1.0f};

constexpr int32_t MESSAGE_FONT_SIZE = 32;
constexpr float SP_FUKIDASHI_ARROW_OFFSET_X = -90.0f;
constexpr float SP_FUKIDASHI_ARROW_OFFSET_Y = 20.0f;
constexpr Vec3 FUKIDASHI_CHARAR_1_MOUTH_POS{0, 100};
// Used for Who::BOTH alone, averaged with the one above; a single speaker of either kind gets the
// 100.
constexpr Vec3 FUKIDASHI_CHARAR_2_MOUTH_POS{0, 50};

constexpr float BALLOON_TIME = 0.3f;
constexpr float BREATH_TIME = 0.5f;
constexpr Vec3 BREATH_WIDE{1.02f, 0.98f, 1.0f}, BREATH_TALL{0.98f, 1.05f, 1.0f};
constexpr float ONE_CHAR_TIME = CommonLabel::AutoMessageData::DEFAULT_ONE_CHAR_TIME;

CommonSprite* CreateSprite(GameObject& parent, std::string_view name, Vec3 pos = {}) {
    return CommonSprite::Create(parent, "AtlasMenuCommon", name, pos);
}

}  // namespace

// --- Building ---

void MenuCharaDeskObject::Init(PosType posType) {
    // The order matters: InitDesk() reads m_posType and hangs its parts under the first panel,
    // InitFukidashi() needs the second one, and the arrow can be placed only when hosts and
    // balloon exist.
    m_posType = posType;
    m_panelOnCharacter = Util::CreateObject<UIPanel>(&gameObject(), "PanelOnCharacter");
    m_panelFukidashi = Util::CreateObject<UIPanel>(&gameObject(), "PanelFukidashi");
    InitDesk();
    InitFukidashi();
    SetFukidashiArrow(Who::BOTH);
    SetMessageSize(DEFAULT_MESSAGE_WIDTH, DEFAULT_MESSAGE_HEIGHT);
    SetDepth(0);
    SetSortingOrder(0);
}

void MenuCharaDeskObject::InitDesk() {
    const Places& places = PLACES[static_cast<std::size_t>(m_posType)];
    bool isLeft = m_posType == PosType::LEFT;
    // Sprites are mirrored by their flip, the hosts further down by a negative x scale. The name
    // labels get neither, or they would read backwards.
    auto flip = isLeft ? UIBasicSprite::Flip::HORIZONTALLY : UIBasicSprite::Flip::NOTHING;
    m_spDesk = CreateSprite(m_panelOnCharacter->gameObject(), "menu_table", places.desk);
    m_spDesk->SetPivot(Pivot::BOTTOM);
    m_spDesk->SetFlip(flip);
    m_spMikeLine = CreateSprite(m_spDesk->gameObject(), "brokencord_01", places.cord);
    m_spMikeLine->SetFlip(flip);

    auto createName = [&](const NameLabel& name) {
        CommonLabel* label = CommonLabel::Create(
            m_spDesk->gameObject(), CommonLabel::Look{24, 72, 23}.Spaced(0).At(name.pos), name.text);
        label->transform().SetLocalAngles({0.0f, 0.0f, name.tilt});
        return label;
    };
    m_labelCharaNameDirovu = createName(NAME_DIROVU);
    m_labelCharaNameZovuve = createName(NAME_ZOVUVE);

    m_dirovu = VudirivuzAduzur::CreateObject(&gameObject());
    m_zovuve = CharacterZovuve::CreateObject(&gameObject());
    auto place = [&](GameObject& host, Vec3 pos) {
        host.transform().SetLocalPosition(pos);
        host.transform().SetLocalScale({isLeft ? -HOST_SCALE : HOST_SCALE, HOST_SCALE, HOST_SCALE});
    };
    // A host may be missing. Each later use tests for it, and the desk works on without it.
    if (m_dirovu) place(m_dirovu->gameObject(), places.dirovu);
    if (m_zovuve) place(m_zovuve->gameObject(), places.zovuve);
    Idle();
}

void MenuCharaDeskObject::InitFukidashi() {
    // This group carries the balloon sprite, the icon and the text, and the entrance and exit
    // scale it as a whole. Shadows and arrow hang under the balloon sprite instead, so they follow
    // its tilt and its breathing while the text does not.
    m_widgetFukidashi = Util::CreateObject<Widget>(&m_panelFukidashi->gameObject(), "Fukidashi");
    m_widgetFukidashi->SetAlpha(0.0f);
    m_widgetFukidashi->transform().SetLocalScale({});
    GameObject& group = m_widgetFukidashi->gameObject();

    m_spFukidashi = CreateSprite(group, "fukidashi");
    m_spFukidashi->SetSpriteType(UIBasicSprite::Type::SLICED);
    GameObject& balloon = m_spFukidashi->gameObject();
    balloon.AddComponent<HitBox>();
    TouchListener::Get(balloon)->onClick = Bind(this, [this](GameObject*) { OnClickFukidasi(); });
    m_spFukidashiShadow1 = CreateSprite(balloon, "fukidashi_shadow");
    m_spFukidashiShadow2 = CreateSprite(balloon, "fukidashi_shadow", {5, -5});
    m_spFukidashiShadow2->transform().SetLocalAngles({0.0f, 0.0f, -1.5f});
    for (const auto& shadow : {m_spFukidashiShadow1, m_spFukidashiShadow2}) {
        shadow->SetSpriteType(UIBasicSprite::Type::SLICED);
        shadow->SetColor(Color{0.0f, 0.0f, 0.0f});
    }
    m_spFukidashiArrow = CreateSprite(balloon, "fukidashi_arrow");
    m_spFukidashiArrow->SetPivot(Pivot::TOP);

    // The icon has a parent of its own so that two tweens can run apart: the parent bobs, the icon
    // fades. Clearing the icon's tweens in Show() or HideMessege() leaves the bobbing alive.
    m_objOkuriIconParent = Util::CreateGameObject(&group, "OkuriIconParent");
    m_spOkuriIcon = CreateSprite(*m_objOkuriIconParent, "okuriicon");
    m_spOkuriIcon->SetAlpha(0.0f);
    m_labelMessage =
        CommonLabel::Create(group, CommonLabel::Look{MESSAGE_FONT_SIZE, 384, 105}.Pinned(Pivot::TOP_LEFT));
}

// --- Places ---

void MenuCharaDeskObject::SetMessageSize(int32_t width, int32_t height) {
    // With the default 430 x 200 the text box is 360 x 180 and starts at x = -(215 - 40) = -175,
    // which leaves 40 free at the left and 30 at the right. The second shadow is 10 larger each
    // way, so it shows around the balloon.
    m_spFukidashi->SetImageSize(width, height);
    m_spFukidashiShadow1->SetImageSize(width, height);
    m_spFukidashiShadow2->SetImageSize(width + 10, height + 10);
    m_labelMessage->SetParam({{ParamType::WIDTH, width - 70},
                              {ParamType::HEIGHT, height - 20},
                              {ParamType::POS, Vec3{static_cast<float>(-(width / 2 - 40)), 48.0f}}});

    Vec3 iconPos{static_cast<float>((width - m_spOkuriIcon->width()) / 2 - 25),
                 static_cast<float>(-((height - m_spOkuriIcon->height()) / 2 - 25))};
    // The old bobbing has to go first; it would keep pulling the icon to the place for the former
    // size.
    Util::ClearMyTween(m_objOkuriIconParent.get());
    m_objOkuriIconParent->transform().SetLocalPosition(iconPos);
    MyTween* bob = MyTween::Add(m_objOkuriIconParent.get(), 0.25f, 0.0f, MyTween::Loop::PING_PONG_LOOP);
    bob->Move(iconPos - Vec3{0.0f, 10.0f}, &MyTween::EaseQuadInOut);
    bob->SetLoopDelay(0.15f);

    m_spFukidashi->GetComponent<HitBox>()->SetSize({static_cast<float>(width), static_cast<float>(height)});
    // The arrow's height depends on the balloon's, so it is placed again, for both hosts. That
    // also replaces the current line's arrow and starting point, so set size and position before
    // SetMessage(); a single line would otherwise keep the shared arrow.
    SetFukidashiArrow(Who::BOTH);
}

void MenuCharaDeskObject::SetMessagePos(Vec3 pos) {
    m_fukidashiEndPos = pos;
    m_widgetFukidashi->transform().SetLocalPosition(pos);
    SetFukidashiArrow(Who::BOTH);
}

void MenuCharaDeskObject::SetMessageRot(Vec3 rot) { m_spFukidashi->transform().SetLocalAngles(rot); }
// Holds until SetFukidashiArrow() next places the arrow. To shift it for all lines use the offset,
// which is added at each placing.
void MenuCharaDeskObject::SetMessageArrowPos(Vec3 pos) {
    m_spFukidashiArrow->transform().SetLocalPosition(pos);
}
Vec3 MenuCharaDeskObject::GetMessageArrowPos() const {
    return m_spFukidashiArrow->transform().LocalPosition();
}
// Rotation and flip are not touched by SetFukidashiArrow(), so they last from line to line.
void MenuCharaDeskObject::SetMessageArrowRot(float rot) {
    m_spFukidashiArrow->transform().SetLocalAngles({0.0f, 0.0f, rot});
}
void MenuCharaDeskObject::SetMessageArrowFlip(UIBasicSprite::Flip flip) { m_spFukidashiArrow->SetFlip(flip); }

// The balloon grows out of the speaker's mouth, to which its arrow points.
void MenuCharaDeskObject::SetFukidashiArrow(Who who) {
    // A missing host counts as standing at the origin.
    Vec3 dirovu = m_dirovu ? m_dirovu->transform().LocalPosition() : Vec3();
    Vec3 zovuve = m_zovuve ? m_zovuve->transform().LocalPosition() : Vec3();
    Transform& arrow = m_spFukidashiArrow->transform();
    auto pointTo = [&](float x, bool isDown) {
        // The arrow sits 20 inside the balloon's edge: at a height of 200, y = 100 - 20 = 80,
        // below the middle if the speaker is lower than the balloon. Otherwise it goes above, and
        // the negative scale turns it half round.
        float y = static_cast<float>(m_spFukidashi->height() / 2) - SP_FUKIDASHI_ARROW_OFFSET_Y;
        arrow.SetLocalScale(isDown ? Vec3{1.0f, 1.0f, 1.0f} : Vec3{-1.0f, -1.0f, 1.0f});
        // The arrow lives in the balloon's coordinates, hence the resting place is taken off. With
        // the balloon at {80, 435} and the speaker at x = 112, x = 112 - 80 - 90 = -58.
        arrow.SetLocalPosition(m_fukidashiArrowOffsetPos +
                               Vec3{x - m_fukidashiEndPos.x + SP_FUKIDASHI_ARROW_OFFSET_X, isDown ? -y : y});
        m_spFukidashiArrow->SetAlpha(1.0f);
    };
    switch (who) {
        case Who::DIROVU:
        case Who::ZOVUVE: {
            Vec3 speaker = who == Who::DIROVU ? dirovu : zovuve;
            m_fukidashiStartPos = speaker + FUKIDASHI_CHARAR_1_MOUTH_POS;
            pointTo(speaker.x, m_fukidashiEndPos.y > speaker.y);
            break;
        }
        case Who::BOTH:
            // Midway between both mouths: for the desk that faces right, x = (112 + 290) / 2 = 201
            // and y = (153 + 200 + 100 + 50) / 2 = 251.5.
            m_fukidashiStartPos =
                (dirovu + zovuve + FUKIDASHI_CHARAR_1_MOUTH_POS + FUKIDASHI_CHARAR_2_MOUTH_POS) * 0.5f;
            pointTo(m_fukidashiStartPos.x, m_fukidashiStartPos.y < m_fukidashiEndPos.y);
            break;
        case Who::UNKNOWN:
            // Start and end are the same, so the balloon grows on the spot, without an arrow.
            m_fukidashiStartPos = m_fukidashiEndPos;
            arrow.SetLocalPosition(m_fukidashiArrowOffsetPos);
            m_spFukidashiArrow->SetAlpha(0.0f);
            break;
        case Who::NONE_CONT:  // the arrow stays where it is
            m_fukidashiStartPos = m_fukidashiEndPos;
            m_spFukidashiArrow->SetAlpha(1.0f);
            break;
    }
}

Order MenuCharaDeskObject::SetDepthDesk(Order depth) {
    return SetDepths(depth, m_spDesk, m_spMikeLine, m_labelCharaNameDirovu, m_labelCharaNameZovuve);
}

Order MenuCharaDeskObject::SetDepthFukidashi(Order depth) {
    // From back to front: the larger shadow, the smaller one, the arrow, then the balloon, which
    // covers the arrow's inner end, and last the icon and the text.
    return SetDepths(depth, m_spFukidashiShadow2, m_spFukidashiShadow1, m_spFukidashiArrow, m_spFukidashi,
                     m_spOkuriIcon, m_labelMessage);
}

Order MenuCharaDeskObject::SetSortingOrder(Order order) {
    // Read from the inside out: the hosts get the lowest numbers, the desk's panel comes over
    // them, and the balloon over all.
    return SetSortingOrderFukidashi(SetSortingOrderOnCharacter(SetSortingOrderCharacter(order)));
}
Order MenuCharaDeskObject::SetSortingOrderCharacter(Order order) {
    if (m_dirovu) m_dirovu->SetBaseSortingOrder(order);
    if (m_zovuve) m_zovuve->SetBaseSortingOrder(order + 1);
    // Two numbers are taken even if a host is missing, so the panels above keep theirs.
    return order + 2;
}
Order MenuCharaDeskObject::SetSortingOrderOnCharacter(Order order) {
    return m_panelOnCharacter->SetOrder(order);
}
Order MenuCharaDeskObject::SetSortingOrderFukidashi(Order order) { return m_panelFukidashi->SetOrder(order); }
void MenuCharaDeskObject::SetLayerFukidashi(int32_t layer) {
    Util::SetLayer(&m_panelFukidashi->gameObject(), layer);
}

// --- What they say ---

void MenuCharaDeskObject::SetMessage(SerifData line) {
    std::vector<SerifData> lines;
    // Moved in by hand, as a braced list would copy the line.
    lines.push_back(std::move(line));
    SetMessage(std::move(lines));
}
void MenuCharaDeskObject::SetMessage(Who who, std::string msg) { SetMessage(SerifData(who, std::move(msg))); }

void MenuCharaDeskObject::SetMessage(std::vector<SerifData> lines) {
    // Returning here keeps the former lines. Since nothing else assigns m_serifDatas, it is never
    // empty again once filled, which CurrentLine() and the modulo in GoToNextLine() rely on.
    if (lines.empty()) return;
    m_serifDatas = std::move(lines);
    m_indexSerifData = 0;
    m_timeSerifAutoAnime = 0.0f;
    m_flggOneSerifEnd = false;
    // The state is left as it is: after Show() or HideMessege() it is ANIME_WAIT, and the new
    // lines wait there for ShowMessage().
    m_type = Type::AUTO;
    m_labelMessage->SetParam(ParamType::TEXT, "");
    SetFukidashiArrow(CurrentLine().m_who);
    SetSerifParam(CurrentLine());
}

void MenuCharaDeskObject::SetSerifParam(const SerifData& line) {
    // Without parameters the poses and text size of the message before stay in force.
    if (!line.m_param) return;
    auto value = [&](SerifData::ParamType type) { return line.m_param->Get(type, SerifData::ANIME_DEFAULT); };
    // A value that names a state is used for idle and talk alike, so the host holds that pose
    // throughout. Any other value falls back to the usual pair, IDLE_3 and IDLE_3_TALK.
    auto dirovu = EnumFrom<DirovuState>(value(SerifData::ParamType::ANIMETION_STATE_DIROVU));
    SetAnimeDirovu(dirovu.value_or(DirovuState::IDLE_3), dirovu.value_or(DirovuState::IDLE_3_TALK));
    auto zovuve = EnumFrom<ZovuveState>(value(SerifData::ParamType::ANIMETION_STATE_ZOVUVE));
    SetAnimeZovuve(zovuve.value_or(ZovuveState::IDLE_3), zovuve.value_or(ZovuveState::IDLE_3_TALK));
    m_labelMessage->SetParam(ParamType::SIZE,
                             line.m_param->Get(SerifData::ParamType::TEXT_SIZE, MESSAGE_FONT_SIZE));
}

void MenuCharaDeskObject::SetSerifAutoShowTime(float seconds) {
    // Zero is allowed and means no wait. A countdown already running keeps its old length, because
    // OnTyped() copies the value when it starts.
    _serifAutoShowTime = seconds < 0.0f ? DEFAULT_SERIF_AUTO_SHOW_TIME : seconds;
}
void MenuCharaDeskObject::SetSerifAutoHideTime(float seconds) {
    _serifAutoHideTime = seconds < 0.0f ? DEFAULT_SERIF_AUTO_HIDE_TIME : seconds;
}

float MenuCharaDeskObject::GetCurrentAutoMessageViewTime(bool withViewTime) const {
    if (m_indexSerifData >= static_cast<int32_t>(m_serifDatas.size())) return 0.0f;
    // Counted in UTF-16 units, not bytes: a kana of three UTF-8 bytes counts once. Five letters
    // give 5 * ONE_CHAR_TIME, plus 0.3 s if the entrance is included.
    float typing = static_cast<float>(Utf16Length(CurrentLine().m_serif)) * ONE_CHAR_TIME;
    return withViewTime ? typing + BALLOON_TIME : typing;
}

// --- The hosts ---

void MenuCharaDeskObject::SetAnimeDirovu(DirovuState idle, DirovuState talk) {
    m_animeStateDirovuIdle = idle;
    m_animeStateDirovuTalk = talk;
    // The idle pose starts at once, even in the middle of a line; the talk pose waits for the next
    // Talk().
    if (m_dirovu) m_dirovu->SetAnimeState(idle, true);
}
void MenuCharaDeskObject::SetAnimeZovuve(ZovuveState idle, ZovuveState talk) {
    m_animeStateZovuveIdle = idle;
    m_animeStateZovuveTalk = talk;
    if (m_zovuve) m_zovuve->SetAnimeState(idle, true);
}
void MenuCharaDeskObject::SetDirovuAnimeAction(Action<int32_t> action) {
    if (m_dirovu) m_dirovu->m_onAction = std::move(action);
}
void MenuCharaDeskObject::SetZovuveAnimeAction(Action<int32_t> action) {
    if (m_zovuve) m_zovuve->m_onAction = std::move(action);
}

void MenuCharaDeskObject::Talk() {
    // Needs a line to be set. For UNKNOWN and NONE_CONT neither host moves.
    Who who = CurrentLine().m_who;
    if (m_dirovu && (who == Who::DIROVU || who == Who::BOTH))
        m_dirovu->SetAnimeState(m_animeStateDirovuTalk, true);
    if (m_zovuve && (who == Who::ZOVUVE || who == Who::BOTH))
        m_zovuve->SetAnimeState(m_animeStateZovuveTalk, true);
}

void MenuCharaDeskObject::Idle() {
    if (m_dirovu) m_dirovu->SetAnimeState(m_animeStateDirovuIdle, true);
    if (m_zovuve) m_zovuve->SetAnimeState(m_animeStateZovuveIdle, true);
}

// --- The balloon ---

void MenuCharaDeskObject::Show() {
    if (!gameObject().ActiveSelf()) gameObject().SetActive(true);
    // A tween left from before would go on scaling the group after this reset.
    Util::ClearMyTween(&m_widgetFukidashi->gameObject());
    m_widgetFukidashi->SetAlpha(0.0f);
    m_widgetFukidashi->transform().SetLocalScale({});
    m_spOkuriIcon->ClearMyTween();
    m_spOkuriIcon->SetAlpha(0.0f);
    m_timeSerifAutoAnime = 0.0f;
    m_messageState = MessageState::ANIME_WAIT;
}

void MenuCharaDeskObject::Hide() {
    // Zero time makes the balloon vanish at once, before the object is switched off.
    HideMessege(0.0f);
    gameObject().SetActive(false);
}

void MenuCharaDeskObject::ShowMessage(float) {
    if (m_serifDatas.empty()) return;
    Talk();
    Util::ClearMyTween(&m_widgetFukidashi->gameObject());
    // HIDE with no time left makes the next OnFrame() start the entrance. The index is not reset,
    // so after HideMessege() the talk resumes with the line it had reached.
    m_timeSerifAutoAnime = 0.0f;
    m_messageState = MessageState::HIDE;
    GameObject& balloon = m_spFukidashi->gameObject();
    // The breathing acts on the balloon sprite, not on the group, so it does not fight with the
    // entrance and exit, which scale the group.
    balloon.transform().SetLocalScale(BREATH_WIDE);
    MyTween::Add(&balloon, BREATH_TIME, 0.0f, MyTween::Loop::PING_PONG_LOOP)
        ->Scale(BREATH_TALL, &MyTween::EaseSineInOut);
}

void MenuCharaDeskObject::ShowMessegeAll() {
    if (m_serifDatas.empty()) return;
    // Typing has to stop first, or it would go on over the complete text.
    m_labelMessage->StopAutoMessageCorution();
    m_labelMessage->SetParam(ParamType::TEXT, CurrentLine().m_serif);
}

void MenuCharaDeskObject::HideMessege(float time) {
    Idle();
    GameObject& group = m_widgetFukidashi->gameObject();
    Util::ClearMyTween(&group);
    m_spOkuriIcon->ClearMyTween();
    if (time != 0.0f) {
        MyTween::Add(&group, time)->Scale({}, &MyTween::EaseExpoOut);
    } else {
        group.transform().SetLocalScale({});
    }
    m_labelMessage->StopAutoMessageCorution();
    // The text goes at once, even if the balloon takes its time to shrink. The lines themselves
    // are kept.
    m_labelMessage->SetParam(ParamType::TEXT, "");
    m_spOkuriIcon->SetAlpha(0.0f);
    m_timeSerifAutoAnime = 0.0f;
    m_messageState = MessageState::ANIME_WAIT;
}

void MenuCharaDeskObject::ShowMessageOkuriIcon(float time, float delay) {
    m_spOkuriIcon->Fade(0.0f, 1.0f, time, delay, &MyTween::EaseLiner);
}

void MenuCharaDeskObject::SetHitEnable(bool enabled) {
    UtilZuzubell::SetHitEnable(&m_spFukidashi->gameObject(), enabled);
}

void MenuCharaDeskObject::OnClickFukidasi() {
    // Ends the countdown, so the next frame sends the line away. During the pause or a tween a tap
    // does nothing, and a single line stays in any case.
    if (m_messageState == MessageState::SHOW) m_timeSerifAutoAnime = 0.0f;
}

void MenuCharaDeskObject::OnFrame() {
    if (m_type != Type::AUTO || m_serifDatas.empty() || m_messageState == MessageState::ANIME_WAIT) return;
    // The step follows in the frame after the time has run out, since a frame either counts down
    // or acts.
    if (m_timeSerifAutoAnime > 0.0f) {
        m_timeSerifAutoAnime -= Time::Delta();
    } else if (m_messageState == MessageState::HIDE) {
        StartEntrance();
    } else if (m_serifDatas.size() > 1) {
        StartExit();
    }
}

void MenuCharaDeskObject::StartEntrance() {
    Talk();
    // Set before the tween starts, so that OnFrame() cannot start a second entrance while this one
    // or the typing runs.
    m_messageState = MessageState::ANIME_WAIT;
    GameObject& group = m_widgetFukidashi->gameObject();
    group.transform().SetLocalPosition(m_fukidashiStartPos);
    m_widgetFukidashi->SetAlpha(1.0f);  // at once: half clear, it would show its black shadow
    Sound(SeType::COMMON_TALK_2);
    MyTween* tween = MyTween::Add(&group, BALLOON_TIME);
    tween->Move(m_fukidashiEndPos, &MyTween::EaseExpoOut)
        ->Scale(Scale(m_fukidashiScale), &MyTween::EaseExpoOut);
    tween->OnFinish = Bind(this, &MenuCharaDeskObject::TypeLine);
}

void MenuCharaDeskObject::TypeLine() {
    std::vector<SeType> voice;
    Who who = CurrentLine().m_who;
    // Only a single speaker has a voice list; for both hosts, or none, it stays empty.
    if (who == Who::DIROVU)
        voice.assign(VudirivuzAduzur::TALK_SE_TYPE_LIST.begin(), VudirivuzAduzur::TALK_SE_TYPE_LIST.end());
    if (who == Who::ZOVUVE)
        voice.assign(CharacterZovuve::TALK_SE_TYPE_LIST.begin(), CharacterZovuve::TALK_SE_TYPE_LIST.end());
    m_labelMessage->SetParam(ParamType::TEXT, CurrentLine().m_serif);
    m_labelMessage->AutoMessage(ONE_CHAR_TIME, Bind(this, &MenuCharaDeskObject::OnTyped), std::move(voice));
}

void MenuCharaDeskObject::OnTyped() {
    m_timeSerifAutoAnime = _serifAutoShowTime;
    m_messageState = MessageState::SHOW;
    Idle();
    // With a single line OnFrame() goes no further, so this flag is how the owner learns that it
    // is complete.
    if (m_serifDatas.size() <= 1) m_flggOneSerifEnd = true;
}

void MenuCharaDeskObject::StartExit() {
    Idle();
    m_messageState = MessageState::ANIME_WAIT;
    GameObject& group = m_widgetFukidashi->gameObject();
    // The balloon shrinks where it rests and does not go back to the mouth.
    group.transform().SetLocalPosition(m_fukidashiEndPos);
    MyTween* tween = MyTween::Add(&group, BALLOON_TIME);
    tween->Scale({}, &MyTween::EaseExpoOut);
    tween->OnFinish = Bind(this, &MenuCharaDeskObject::GoToNextLine);
}

void MenuCharaDeskObject::GoToNextLine() {
    m_labelMessage->StopAutoMessageCorution();
    m_timeSerifAutoAnime = _serifAutoHideTime;
    m_messageState = MessageState::HIDE;
    // After the last line the first one follows: with three lines, 2 becomes (2 + 1) % 3 = 0.
    m_indexSerifData = (m_indexSerifData + 1) % static_cast<int32_t>(m_serifDatas.size());
    m_labelMessage->SetParam(ParamType::TEXT, "");
    // Placed during the pause, while the balloon is shrunk away; StartEntrance() then reads the
    // new starting point.
    SetFukidashiArrow(CurrentLine().m_who);
}

void MenuCharaDeskObject::SkipMessage() {
    if (m_messageState != MessageState::ANIME_WAIT || m_serifDatas.empty()) return;
    Idle();
    m_labelMessage->StopAutoMessageCorution();
    // With several lines, skipping means leaving early: exit, pause, then the next line.
    if (m_serifDatas.size() > 1) return StartExit();
    // The only line stands there complete, also when its balloon was still coming in.
    Util::ClearMyTween(&m_widgetFukidashi->gameObject());
    // The entrance tween is cleared before this, as it would go on moving the group and then type
    // the line anew. The state stays ANIME_WAIT, so OnFrame() leaves the finished line alone.
    m_widgetFukidashi->transform().SetLocalPosition(m_fukidashiEndPos);
    m_widgetFukidashi->transform().SetLocalScale(Scale(m_fukidashiScale));
    m_widgetFukidashi->SetAlpha(1.0f);
    m_labelMessage->SetParam(ParamType::TEXT, CurrentLine().m_serif);
    m_flggOneSerifEnd = true;
}

}  // namespace game
