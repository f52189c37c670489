/*
 * Shows a whole-screen advertisement, either a film with two talking hosts or a still picture,
 * above the rest of the game. Create makes the screen, and Show builds its pieces, starts the
 * sound and sets off the routine for its kind. OnFrame counts m_left down and moves the pieces,
 * while the routine waits on that count or on plain seconds. Each way out leads through Close, but
 * only a film that has run to its end calls onComplete first.
 */
#include "game/ads/AdScreen.h"

#include <algorithm>
#include <cmath>

#include "engine/base/MessagePack.h"
#include "engine/base/Text.h"
#include "engine/draw/SortingGroup.h"
#include "engine/kernel/Time.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/Mixer.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/UIPanel.h"
#include "engine/widget/UIRoot.h"
#include "game/core/Chance.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/Util.h"
#include "game/sound/SoundManager.h"
#include "game/ui/CommonButton2.h"
#include "game/ui/UIFukidashiObject.h"
#include "game/ui/UIRootSystem.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;

// The three layers take consecutive orders: the background 5000, the hosts 5001, and the texts and
// buttons 5002.
constexpr Order ORDER = 5000;  // wipes and the dialogs of the whole game end below
constexpr std::string_view ATLAS = "Ads";
constexpr Color COLORS[] = {Color::Rgb(0xFF3B6B), Color::Rgb(0x085FAC)};  // by kind
constexpr float RAYS_SIZE = 1000.0f, RAYS_TURN = 12.0f;                   // degrees a second

constexpr Vec3 NAME_POS{0, 450}, GOODS_POS{0, 210}, STAR_POS{235, 60}, BALLOON_POS{0, -120};
constexpr Vec3 DIROVU_POS{-190, -470}, ZOVUVE_POS{185, -470}, NOTE_POS{0, 378}, MORE_POS{-245, 60};
constexpr float HOSTS_DOWN = 600.0f, HOSTS_SCALE = 0.82f, BOB = 10.0f;
constexpr Vec2 TOP_BAR{265, 62};  // from the middle, and below the upper edge

constexpr auto NAME_PARAM =
    CommonLabel::Look{84, 700, 100, WHITE}.Outlined(Color::Rgb(0x2B1740), 6).Heavy().At(NAME_POS);
constexpr auto PRICE_PARAM = CommonLabel::Look{40, 176, 110, Color::Rgb(0xE8336D)}.Heavy();
constexpr auto SMALL_PARAM = CommonLabel::Look{32, 700, 40, WHITE}.Outlined(Color::Rgb(0x2B1740), 3).Bold();

// The film, in seconds.
constexpr float GOODS_AT = 0.7f, LINE_AT = 1.6f, LINE_TIME = 2.7f, NOTE_AT = 12.4f;
// The times fit together: four lines of 2.7 s from 1.6 s on end at 12.4 s, just when the note is
// due. The price comes at 1.6 + 2 * 2.7 = 7.0 s. Change one and the others must follow.
constexpr size_t LINES = 4, PRICE_LINE = 2;  // with the third one comes the price
constexpr float CLOSE_DELAY = 2.0f;          // of a picture

// The scale starts at zero, so the object grows from nothing even if it was already showing.
void Pop(GameObject& object, float size) {
    object.SetActive(true);
    object.transform().SetLocalScale({});
    MyTween::Add(&object, 0.35f)->Scale(Vec3{size, size, size}, &MyTween::EaseBackOut);
}

}  // namespace

// Bytes that can't be decoded, or that hold no list, give an empty result. A bad entry is skipped
// without losing the rest.
std::vector<AdContent> AdContent::ReadList(std::string_view bytes) {
    std::vector<AdContent> all;
    const std::optional<PackValue> reply = DecodePack(bytes);
    const PackList* list = reply ? reply->List() : nullptr;
    if (!list) return all;
    for (const PackValue& entry : *list) {
        const auto text = [&entry](std::string_view key) {
            // A missing key or a value that isn't text reads as an empty string, so only goods and
            // lines are required.
            const PackValue* value = entry.Find(key);
            return value && value->Text() ? *value->Text() : std::string();
        };
        AdContent one{text("goods"), text("name"), text("price"), text("note"), {}, text("url")};
        const PackValue* lines = entry.Find("lines");
        if (!lines || !lines->List()) continue;
        for (const PackValue& line : *lines->List())
            if (line.Text()) one.lines.push_back(*line.Text());
        if (!one.goods.empty() && !one.lines.empty()) all.push_back(std::move(one));
    }
    return all;
}

// Returns null when there is no UIRootSystem, so the caller has to check.
AdScreen* AdScreen::Create() {
    UIRootSystem* system = UIRootSystem::instance();
    if (!system) return nullptr;
    auto* screen = Util::CreateObject<AdScreen>(&system->gameObject(), "AdScreen");
    screen->m_root = system->GetComponent<UIRoot>();
    return screen;
}

void AdScreen::Show(Kind kind, AdContent content, bool isMute) {
    m_kind = kind;
    m_content = std::move(content);
    m_left = kind == Kind::FILM ? FILM_TIME : PICTURE_TIME;
    // Needs m_kind for the colour and m_content for the texts, so both are set above.
    Build();
    if (!isMute) StartSound();
    // Run once by hand, because Build leaves the bars, the background and the rays without their
    // final size or place. This also takes the first step off m_left.
    OnFrame();
    StartRoutine(kind == Kind::FILM ? PlayFilm() : PlayPicture());
}

void AdScreen::Build() {
    const auto addPanel = [this](std::string name, Order order) {
        auto* panel = Util::CreateObject<UIPanel>(&gameObject(), std::move(name));
        panel->SetSortingLayer(ConstantsLayerName::SL_SYSTEM);
        panel->SetOrder(order);
        return panel;
    };
    m_panelBack = addPanel("Back", ORDER);
    GameObject& back = m_panelBack->gameObject();
    m_spBack = CommonSprite::Create(back, ATLAS, "solid");
    m_spBack->SetColor(COLORS[static_cast<size_t>(m_kind)]);
    m_spBack->gameObject().AddComponent<HitBox>();  // nothing below can be touched
    m_spRays = CommonSprite::Create(back, ATLAS, "rays");
    m_spGoods = CommonSprite::Create(back, ATLAS, m_content.goods, GOODS_POS);
    m_spBack->SetDepth(0);
    m_spRays->SetDepth(1);
    m_spGoods->SetDepth(2);

    // The hosts share one sorting group, which puts them as a whole between the back and front
    // panels.
    GameObject* hosts = Util::CreateGameObject(&gameObject(), "Hosts");
    auto* group = hosts->AddComponent<SortingGroup>();
    group->SetSortingLayer(ConstantsLayerName::SL_SYSTEM);
    group->SetSortingOrder(ORDER + 1);
    m_dirovu = VudirivuzAduzur::CreateObject(hosts);
    m_zovuve = CharacterZovuve::CreateObject(hosts);
    const auto place = [](GameObject& host, Vec3 pos) {
        host.transform().SetLocalPosition(pos);
        host.transform().SetLocalScale({HOSTS_SCALE, HOSTS_SCALE, 1.0f});
    };
    // Either host may be missing, so each later use checks for it as well.
    if (m_dirovu) place(m_dirovu->gameObject(), DIROVU_POS);
    if (m_zovuve) place(m_zovuve->gameObject(), ZOVUVE_POS);
    // They start 600 below their places and slide up within half a second.
    hosts->transform().SetLocalPosition({0, -HOSTS_DOWN});
    MyTween::Add(hosts, 0.5f)->Move({}, &MyTween::EaseBackOut);

    m_panelFront = addPanel("Front", ORDER + 2);
    GameObject& front = m_panelFront->gameObject();
    m_spStar = CommonSprite::Create(front, ATLAS, "price", STAR_POS);
    // A child of the star, so it is hidden and pops up together with it.
    m_labelPrice = CommonLabel::Create(m_spStar->gameObject(), PRICE_PARAM, m_content.price);
    m_labelPrice->transform().SetLocalAngles({0, 0, 8});
    m_labelName = CommonLabel::Create(front, NAME_PARAM, m_content.name);
    m_labelName->transform().SetLocalAngles({0, 0, 3});
    m_labelNote = CommonLabel::Create(front, SMALL_PARAM, m_content.note);
    m_labelNote->transform().SetLocalPosition(NOTE_POS);
    m_labelLeft = CommonLabel::Create(front, SMALL_PARAM);
    m_balloon = Util::CreateObject<UIFukidashiObject>(&front, "Balloon");
    m_balloon->Init(true);
    m_balloon->SetSize(620, 150);
    m_balloon->transform().SetLocalPosition(BALLOON_POS);
    m_balloon->m_labelMsg->SetParam(
        {{ParamType::SIZE, 46}, {ParamType::WIDTH, 580}, {ParamType::HEIGHT, 110}});

    const auto addButton = [&front](std::string_view text, Action<> action) {
        auto* button = CommonButtonBase::CreateObject<CommonButton2>(&front);
        button->Init();
        button->SetSize(190, 62);
        button->SetText(text, 34, 0, 0);
        button->SetClickAction(std::move(action));
        return button;
    };
    // Gets no place here, since OnFrame sets it every frame. In a film it can be tapped from the
    // start, which ends the film without onComplete.
    m_buttonClose = addButton("閉じる", Bind(this, &AdScreen::Close));
    m_buttonMore = addButton("くわしく", Bind(this, [this] { onClick(); }));
    m_buttonMore->transform().SetLocalPosition(MORE_POS);
    // Each call gives the depth at which the next piece goes on, so the order of the calls is the
    // order from back to front.
    Order depth = m_spStar->SetDepth(0);
    depth = SetDepths(depth, m_labelPrice, m_labelName, m_labelNote, m_labelLeft, m_balloon, m_buttonClose);
    m_buttonMore->SetDepth(depth);
    // These wait for Pop in the routines. The close button, the seconds left and the hosts are
    // there from the start.
    for (GameObject* later :
         {&m_spGoods->gameObject(), &m_spStar->gameObject(), &m_labelName->gameObject(),
          &m_labelNote->gameObject(), &m_balloon->gameObject(), &m_buttonMore->gameObject()})
        later->SetActive(false);
    UIRootSystem::SetLayerSystem(&gameObject(), gameObject().Parent()->Layer());
}

// --- What happens ---

Routine AdScreen::PlayFilm() {
    co_await Seconds(GOODS_AT);
    Pop(m_labelName->gameObject(), 1.0f);
    Pop(m_spGoods->gameObject(), 1.0f);
    // Only the rest of the time, 0.9 s, so that the first line falls 1.6 s after the start.
    co_await Seconds(LINE_AT - GOODS_AT);
    // Further lines than four are ignored, and a shorter list ends the loop sooner.
    for (size_t i = 0; i < std::min(LINES, m_content.lines.size()); ++i) {
        Say(static_cast<int32_t>(i));
        if (i == PRICE_LINE) Pop(m_spStar->gameObject(), 1.0f);
        co_await Seconds(LINE_TIME);
    }
    // Ties the note to the countdown instead of the number of lines. With two lines the talk ends
    // at 7.0 s, and the second balloon stays up until 12.4 s.
    co_await Until([this] { return m_left <= FILM_TIME - NOTE_AT; });
    m_balloon->gameObject().SetActive(false);
    Pop(m_labelNote->gameObject(), 1.0f);
    if (m_dirovu) m_dirovu->SetAnimeState(VudirivuzAduzur::AnimeState::LOL, true);
    if (m_zovuve) m_zovuve->SetAnimeState(CharacterZovuve::AnimeState::LOL, true);
    co_await Until([this] { return m_left <= 0.0f; });
    // Called before Close, so the listener knows the film was watched by the time it hears of the
    // end.
    onComplete();
    Close();
}

Routine AdScreen::PlayPicture() {
    // Build leaves this button showing. It comes back after 0.5 + 2.0 = 2.5 s, so a picture can't
    // be closed sooner.
    m_buttonClose->gameObject().SetActive(false);
    for (GameObject* piece : {&m_labelName->gameObject(), &m_spGoods->gameObject(), &m_spStar->gameObject(),
                              &m_labelNote->gameObject()})
        Pop(*piece, 1.0f);
    co_await Seconds(0.5f);
    Say(0);
    // Without an address there is nowhere to lead, so the button stays hidden.
    if (!m_content.url.empty()) Pop(m_buttonMore->gameObject(), 1.0f);
    co_await Seconds(CLOSE_DELAY);
    Pop(m_buttonClose->gameObject(), 1.0f);
    // An untouched picture closes by itself when its time is up, and onComplete is not called.
    co_await Until([this] { return m_left <= 0.0f; });
    Close();
}

// She and he take turns.
void AdScreen::Say(int32_t line) {
    const bool isHers = line % 2 == 0;
    m_balloon->m_labelMsg->SetParam(ParamType::TEXT, m_content.lines[static_cast<size_t>(line)]);
    m_balloon->SetArrowParam({isHers ? -160.0f : 160.0f, -85.0f}, isHers ? 15.0f : -15.0f);
    Pop(m_balloon->gameObject(), 1.0f);
    using Her = VudirivuzAduzur::AnimeState;
    using His = CharacterZovuve::AnimeState;
    if (m_dirovu) m_dirovu->SetAnimeState(isHers ? Her::IDLE_3_TALK : Her::IDLE_1, true);
    if (m_zovuve) m_zovuve->SetAnimeState(isHers ? His::IDLE_1 : His::IDLE_3_TALK, true);
    // Runs beside the caller. Its 8 beats of 0.13 s take about 1 s, well within the 2.7 s of a
    // line, so in a film two voices don't overlap.
    StartRoutine(Chatter(isHers));
}

void AdScreen::Close() {
    // Moved out of the member first, so the call after Destroy doesn't lean on this object, and a
    // second Close finds no listener left to tell twice.
    const Action<> onEnd = std::exchange(onClose, {});
    gameObject().Destroy();
    onEnd();
}

void AdScreen::OnFrame() {
    // The sound advances by the same step as the countdown, so the two keep together.
    if (m_mixer) m_mixer->Tick(static_cast<double>(Time::STEP));
    // Stops at 0, which the routines wait for and below which the label must not count.
    m_left = std::max(0.0f, m_left - Time::STEP);
    // Rounded up, so 4.2 s left reads 5, and 0 appears only when the time is over.
    m_labelLeft->SetParam(ParamType::TEXT, Format("あと{0}秒", static_cast<int32_t>(std::ceil(m_left))));

    const auto width = static_cast<float>(m_root->ActiveWidth()),
               height = static_cast<float>(m_root->ActiveHeight());
    const Screen& screen = Phone::Current().GetScreen();
    // The inset is in screen pixels and is converted to the root's units. With a root 1000 high on
    // a screen of 2000, an inset of 80 counts as 40, so top is 500 - 62 - 40 = 398. The max keeps
    // a screen height of 0 from dividing by zero.
    const float top = height * 0.5f - TOP_BAR.y -
                      screen.safeInsets.w * height / static_cast<float>(std::max(screen.height, 1));
    m_labelLeft->transform().SetLocalPosition({-TOP_BAR.x, top});
    m_buttonClose->transform().SetLocalPosition({TOP_BAR.x, top});
    // Set every frame, so background and hit box still cover everything when the root's size
    // changes.
    m_spBack->SetImageSize(Vec2{width, height});
    m_spBack->gameObject().GetComponent<HitBox>()->SetSize({width, height});
    // Scaled to the diagonal, so the turning rays reach the corners at any angle. A root of 600 by
    // 800 has a diagonal of 1000 and gives a scale of 1.
    const float reach = std::hypot(width, height) / RAYS_SIZE;
    m_spRays->transform().SetLocalScale({reach, reach, 1.0f});
    m_spRays->transform().SetLocalAngles({0, 0, m_left * RAYS_TURN});
    // Swings up to 10 above and below its place. Like the rays it follows m_left, so it rests once
    // the countdown does.
    m_spGoods->transform().SetLocalPosition(GOODS_POS + Vec3{0, std::sin(m_left * 4.0f) * BOB});
}

// --- Sound ---

void AdScreen::StartSound() {
    SoundManager& sounds = SoundManager::instance();
    // With the player's sound off no mixer is made, and a null m_mixer is what the other methods
    // take as silence.
    if (!sounds.GetSoundFlg()) return;
    m_mixer = std::make_shared<Mixer>();
    // The mixer reaches the device only under this setting; otherwise it is still ticked and its
    // sources work as usual.
    if (Phone::Current().Setting("sound") == "device") m_mixer->OpenDevice();
    m_music = std::make_unique<MixerSource>(m_mixer);
    m_voices = std::make_unique<MixerSource>(m_mixer);
    m_music->SetClip(
        sounds.GetAudioClip(SoundTable::Category::BGM, static_cast<int32_t>(SoundTable::BgmType::SETTAI)));
    m_music->SetLoop(true);
    // The music stays at 0.7 of the player's own volume, which leaves room for the voices: 0.5
    // becomes 0.35.
    m_music->SetGain(sounds.GetVolumeScaleBGM() * 0.7f);
    m_voices->SetGain(sounds.GetVolumeScaleSE());
    m_music->Play();
}

Routine AdScreen::Chatter(bool isHers) {
    const auto& voice = isHers ? VudirivuzAduzur::TALK_SE_TYPE_LIST : CharacterZovuve::TALK_SE_TYPE_LIST;
    // The mixer is checked first, so a muted screen ends the routine before m_voices, which is
    // null then, is touched.
    for (int32_t i = 0; m_mixer && i < 8; ++i) {
        const auto type = voice[static_cast<size_t>(Chance().Int(0, 3))];
        // A clip that can't be had leaves a silent beat, and the rhythm goes on.
        if (auto clip =
                SoundManager::instance().GetAudioClip(SoundTable::Category::SE, static_cast<int32_t>(type)))
            m_voices->PlayOneShot(clip);
        co_await Seconds(0.13f);
    }
}

void AdScreen::OnPaused() {
    // This screen's mixer is its own, so it has to be paused here; a muted screen has none.
    if (m_mixer) m_mixer->SetPaused(true);
}
void AdScreen::OnResumed() {
    if (m_mixer) m_mixer->SetPaused(false);
}

}  // namespace game
