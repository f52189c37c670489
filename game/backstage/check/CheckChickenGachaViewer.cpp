/*
 * Builds the capsule machine's stage, counter, hosts, lights and result panel once, then plays a
 * whole draw on them as a chain of coroutines. StartGachaAnime feeds in the diamonds, runs the
 * dance, brings out the egg and hands over to ShowResult, which puts the stage back for the next
 * draw. The steps are paced by clips that end, by fixed waits and, in the dance, by the machine's
 * own count of beats. Nothing here waits for the drawn word, so it has to be set before the result
 * appears. Init comes before the other public calls, which use the objects it makes.
 */
#include "game/backstage/check/CheckChickenGachaViewer.h"

#include "engine/base/Text.h"
#include "engine/draw/Material.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/widget/UIPanel.h"
#include "game/backstage/ui/UIDiaViewer.h"
#include "game/core/Assets.h"
#include "game/core/Chance.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/ViewArea.h"
#include "game/master/ServerData.h"
#include "game/ui/CharacterZovuve.h"
#include "game/ui/CommonButton.h"
#include "game/ui/VudirivuzAduzur.h"

namespace game {
namespace {

using Machine = CheckChickenMachine::AnimeState;
using Egg = CheckChickenGachaEgg::AnimeState;
using ParamType = CommonLabel::ParamType;
using Rare = ServerTwoNameMstData::Data::Rare;

constexpr std::string_view ATLAS = "AtlasMenuChicken";
constexpr Color SPR_DARK_COLOR{0.02f, 0.02f, 0.02f, 0.85f};
constexpr Vec3 HOST_SCALE{0.8f, 0.8f, 0.8f};
// The minus on x mirrors her. Dance swaps this for HOST_SCALE, and RestHosts puts it back.
constexpr Vec3 HOSTESS_AT_REST{-0.8f, 0.8f, 0.8f};                        // towards the machine
constexpr float DANCE_POSE_HOSTESS = 0.4f, DANCE_POSE_HOST = 0.5090909f;  // of the clip
constexpr int32_t DANCE_BEATS = 20;

constexpr Vec3 DIA_START{-9, -493}, DIA_CONTROL{0, -300}, DIA_END{0, 320};
constexpr float DIA_SCALE = 0.5f, DIA_SCALE_CONTROL = 2.5f, DIA_TILT = 22.0f;
// A throw begins every 0.2 s and flies for 0.5 s, so up to three diamonds are in the air together,
// such as those begun at 0, 0.2 and 0.4 s.
constexpr float DIA_TIME = 0.5f, DIA_INTERVAL = 0.2f;

constexpr auto LABEL_TWO_NAME_PARAM = CommonLabel::Look{50, 400, 50}.Outlined(WHITE, 3).Bold().Spaced(0);

// Whatever is neither GOLD nor SIRVER gets plate_b, so a rank added later would show as that one.
std::string_view PlateOf(Rare rare) {
    return rare == Rare::GOLD ? "plate_g" : rare == Rare::SIRVER ? "plate_s" : "plate_b";
}

}  // namespace

// --- Building ---

void CheckChickenGachaViewer::Init(Order panelDepth, Action<> onGacha) {
    // The result has a panel of its own, one depth higher, so that it can cover the counter and be
    // switched on and off as a whole.
    m_panelOnMachine = Util::CreateObject<UIPanel>(&gameObject(), "Panle OnMachine");
    m_panelOnMachine->SetDepth(panelDepth);
    m_panelResult = Util::CreateObject<UIPanel>(&gameObject(), "Panle Result", false);
    m_panelResult->SetDepth(panelDepth + 1);
    m_gachaMachineBg = Util::CreateObject<CheckChickenMachineBg>(&gameObject(), "GachaBg");
    m_gachaMachineBg->Init();
    CreateCounter(onGacha);
    CreateResult();
    CreateStage();
    CreateLights();
}

void CheckChickenGachaViewer::CreateCounter(const Action<>& onGacha) {
    GameObject& panel = m_panelOnMachine->gameObject();
    m_spBag = CommonSprite::Create(panel, ATLAS, "diamond_bag");
    m_spBag->SetPivot(Pivot::BOTTOM);
    m_spBag->transform().SetLocalPosition({0, -676});
    // One sprite is made per diamond of the price and reused in each show. Feed throws them all
    // and each throw takes one off the counter, so the show uses up exactly the price on the
    // button. The price is read only here; a later change would reach neither the sprites nor the
    // text.
    const int32_t price = ServerData::instance().gachaUseNum;
    for (int32_t i = 0; i < price; ++i) {
        CommonSprite* dia = CommonSprite::Create(panel, ATLAS, "dia", DIA_START);
        dia->gameObject().SetActive(false);
        m_spDias.push_back(dia);
    }
    m_buttonPlayGacha = CommonButtonBase::CreateObject<CommonButton>(&panel);
    m_buttonPlayGacha->Init();
    m_buttonPlayGacha->transform().SetLocalPosition({220, -435});
    m_buttonPlayGacha->SetText("ガチャる\nダイア" + ToText(price) + "個消費", 32, 0, 0);
    m_buttonPlayGacha->SetClickAction(onGacha);
    m_viewerHasDia = Util::CreateObject<UIDiaViewer>(&panel, "HasDiaViewer");
    m_viewerHasDia->Init();
    m_viewerHasDia->transform().SetLocalPosition({0, -625});
}

void CheckChickenGachaViewer::CreateResult() {
    GameObject& panel = m_panelResult->gameObject();
    m_spResultFade =
        CommonSprite::CreatePlate(panel, ATLAS, "common_solid", ViewArea::COVER_SIZE, ViewArea::COVER_SIZE);
    m_spTwoNamePlate = CommonSprite::Create(panel, ATLAS, "");
    m_labelTwoName = CommonLabel::Create(m_spTwoNamePlate->gameObject(), LABEL_TWO_NAME_PARAM);
}

void CheckChickenGachaViewer::CreateStage() {
    m_gachaMachine = CheckChickenMachine::CreateObject(&gameObject());
    m_gachaEgg = CheckChickenGachaEgg::CreateObject(&gameObject());
    m_gachaEgg->gameObject().SetActive(false);
    auto root = [this](std::string name, float x) {
        auto* host = Util::CreateObject<CheckChickenCharaAnime>(&gameObject(), std::move(name));
        host->transform().SetLocalPosition({x, -420});
        return host;
    };
    m_objZadedRoot = root("Zaded Root", 250);
    m_objDirovuRoot = root("Dirovu Root", -250);
    // The root's own place is where its clips count from, so the figures stand on a joint of it.
    auto joint = [](CheckChickenCharaAnime& host) {
        GameObject* body = Util::CreateGameObject(&host.gameObject(), "body");
        host.Init();
        host.Wait();
        return body;
    };
    m_zovuve = CharacterZovuve::CreateObject(joint(*m_objZadedRoot));
    m_dirovu = VudirivuzAduzur::CreateObject(joint(*m_objDirovuRoot));
    for (Component* host : std::initializer_list<Component*>{m_zovuve.get(), m_dirovu.get()})
        host->transform().SetLocalPosition({0, 220});
    m_zovuve->transform().SetLocalScale(HOST_SCALE);
    m_dirovu->transform().SetLocalScale(HOSTESS_AT_REST);
}

// The dark plate is drawn only where no mask covers it, so the masks inside the lights cut holes
// through which the stage stays bright. Plate and lights begin inactive, and Dance switches them
// on.
void CheckChickenGachaViewer::CreateLights() {
    m_sprDark = Util::CreateObject<SpriteRenderer>(&gameObject(), "Dark", false);
    m_sprDark->gameObject().SetLayer(ConstantsLayerName::L_UI_ID);
    m_sprDark->SetSprite(
        Sprite::FromAtlas(Assets::LoadResSpriteAtlas("Textures/Sprites/UI/", "CommonUI"), "common_solid"));
    m_sprDark->SetFill(SpriteFill::SLICED);
    m_sprDark->SetSize({static_cast<float>(ViewArea::COVER_SIZE), static_cast<float>(ViewArea::COVER_SIZE)});
    m_sprDark->SetColor(SPR_DARK_COLOR);
    m_sprDark->SetMaskInteraction(MaskInteraction::VISIBLE_OUTSIDE);

    using PosType = CheckChickenLightObj::PosType;
    // The lights hang from above the upper edge. With a view 1334 high, top is 667, so the side
    // ones start at 767 and the middle one at 1000.
    const auto top = static_cast<float>(ViewArea::ViewHeight() / 2);
    auto light = [this](PosType type, Vec3 pos) {
        auto* one = Util::CreateObject<CheckChickenLightObj>(&gameObject(), "Light", false);
        one->Init(type);
        one->transform().SetLocalPosition(pos);
        Util::SetLayer(&one->gameObject(), ConstantsLayerName::L_UI_ID);
        m_lights.push_back(one);
    };
    light(PosType::LEFT, {-235, top + 100});
    light(PosType::RIGHT, {235, top + 100});
    light(PosType::CENTER, {0, top + 333});
}

Order CheckChickenGachaViewer::SetDepth(Order depth) {
    depth = SetDepths(depth, m_gachaMachineBg, m_spBag);
    // The first one thrown lies on top.
    for (auto dia = m_spDias.rbegin(); dia != m_spDias.rend(); ++dia) depth = (*dia)->SetDepth(depth);
    return SetDepths(depth, m_viewerHasDia, m_buttonPlayGacha, m_spResultFade, m_spTwoNamePlate,
                     m_labelTwoName);
}

// The inner call runs first, so m_zovuve lies above m_dirovu. If the figures end at 10, the panel
// gets 10, the masks span 11 to 13, the dark plate gets 12 and the egg starts at 13. The plate has
// to stay between the two ends of the masks' range, or the lights won't cut it; the egg and the
// result come above the dark.
Order CheckChickenGachaViewer::SetSortingOrder(Order order) {
    order = m_gachaMachine->SetSortingOrderBase(order);
    order = m_zovuve->SetBaseSortingOrder(m_dirovu->SetBaseSortingOrder(order));
    m_panelOnMachine->SetSortingOrder(order);
    m_sprDark->SetSortingOrder(order + 2);
    for (const auto& light : m_lights) light->SetMaskRange(order + 1, order + 3);
    order = m_gachaEgg->SetSortingOrderBase(order + 3);
    m_panelResult->SetSortingOrder(order);
    return order + 1;
}

// ShowResult displays whatever plate and text stand here at that moment, so a call that comes
// after it has begun changes the picture in front of the player.
void CheckChickenGachaViewer::SetGachaResultTwonameId(int32_t twonameId) {
    const auto word = ServerTwoNameMstData::instance().GetData(twonameId);
    if (!word) return;
    m_targetTwoNameData = word;
    m_spTwoNamePlate->SetImage(PlateOf(word->m_rare));
    m_labelTwoName->SetParam(ParamType::TEXT, word->m_text);
}

// --- The show ---

template <class Figure>
Routine CheckChickenGachaViewer::Played(Ref<Figure> figure, float after) {
    // The figure is taken by value, so the coroutine keeps its own Ref across the waits. Use this
    // only for clips that end: a looping one counts as playing for good, and the wait would never
    // finish.
    co_await Seconds(0.1f);  // a clip that was just asked for isn't the current one yet
    co_await Until([figure] { return !figure->IsAnimePlaing(); });
    if (after > 0.0f) co_await Seconds(after);
}

Routine CheckChickenGachaViewer::StartGachaAnime() {
    m_buttonPlayGacha->gameObject().SetActive(false);
    // This clears the beats of the last show; otherwise FinishedDance would be true at once and
    // the dance would be cut off.
    m_gachaMachine->DanceInit(DANCE_BEATS);
    m_gachaMachine->PlayAnime(Machine::MOUTH_OPEN_1);
    co_await Played(m_gachaMachine, 0.2f);
    co_await Feed();
    m_gachaMachine->PlayAnime(Machine::MOUTH_CLOSE);
    co_await Played(m_gachaMachine, 0.1f);
    m_gachaMachine->PlayAnime(Machine::GULP);
    co_await Played(m_gachaMachine, 0.2f);
    co_await Dance();

    m_gachaMachine->PlayAnime(Machine::EYE_GLOW);
    co_await Played(m_gachaMachine, 0.1f);
    m_gachaEgg->gameObject().SetActive(true);
    // Activation starts the clip the egg remembers, so the glow is asked for afterwards and takes
    // its place.
    m_gachaEgg->PlayAnime(Egg::GLOW);
    co_await Played(m_gachaEgg, 1.0f);
    m_gachaMachine->PlayAnime(Machine::CLOSE);
    co_await Played(m_gachaMachine, 0.5f);
    co_await ShowResult();
}

Routine CheckChickenGachaViewer::Feed() {
    for (int32_t i = 0; i < static_cast<int32_t>(m_spDias.size()); ++i) {
        ThrowDia(i);
        co_await Seconds(DIA_INTERVAL);
    }
    // The loop ends before the last diamond lands. With five, it takes 1.0 s while the last one
    // lands at about 1.3 s; this wait adds 1.6 s, so every landing has started its bite before the
    // mouth is checked.
    co_await Seconds(DIA_TIME + DIA_INTERVAL * static_cast<float>(m_spDias.size()) + 0.1f);
    co_await Until([this] { return !m_gachaMachine->IsAnimePlaing(); });
}

// In bows to the left and to the right.
void CheckChickenGachaViewer::ThrowDia(int32_t index) {
    GameObject& dia = m_spDias[static_cast<size_t>(index)]->gameObject();
    // The sprites are reused, so an old flight is dropped and place, size and tilt are set anew
    // before the diamond becomes visible.
    Util::ClearMyTween(&dia);
    dia.transform().SetLocalPosition(DIA_START);
    dia.transform().SetLocalScale(Scale(DIA_SCALE));
    dia.transform().SetLocalAngles({0, 0, DIA_TILT});
    dia.SetActive(true);
    // Even indices bow to the left and odd ones to the right, by 100 to 500, so that neighbours in
    // the air keep apart.
    const float bow = Chance().Float(100.0f, 500.0f) * (index % 2 ? 1.0f : -1.0f);
    MyTween* flight = MyTween::Add(&dia, DIA_TIME);
    // The control values only pull the curve and aren't reached: halfway along, the scale is 0.25
    // * 0.5 + 0.5 * 2.5 + 0.25 * 0.5 = 1.5, and it ends at 0.5 again.
    flight->MoveBezier(DIA_END, DIA_CONTROL + Vec3{bow, 0}, &MyTween::EaseExpoIn)
        ->ScaleBezier(Scale(DIA_SCALE), Scale(DIA_SCALE_CONTROL), &MyTween::EaseExpoOut);
    flight->OnStart = Bind(this, [this] {
        m_viewerHasDia->UseDia(1);
        GameObject& bag = m_spBag->gameObject();
        // The next throw can come while the bag is still being squashed. Starting again from scale
        // 1 keeps the squashes from adding up.
        Util::ClearMyTween(&bag);
        bag.transform().SetLocalScale(Scale(1.0f));
        MyTween::Add(&bag, 0.2f, 0.0f, MyTween::Loop::PING_PONG_ONCE)
            ->Scale({1.1f, 0.9f, 1.0f}, &MyTween::EaseSineInOut);
    });
    flight->OnFinish = Bind(this, [this, thrown = Ref<GameObject>(&dia)] {
        // The equality check is off so that the bite begins anew with each diamond; with it, only
        // the first would move the mouth.
        m_gachaMachine->PlayAnime(Machine::MOUTH_OPEN_2, 0.0f, false);
        thrown->SetActive(false);
    });
}

// The hosts are held still in their pose while their roots begin to dance, and 0.2 s later they
// move along with the machine. Afterwards they freeze in the same pose and stay so, she still
// turned round, until RestHosts.
Routine CheckChickenGachaViewer::Dance() {
    m_sprDark->gameObject().SetActive(true);
    co_await Seconds(0.5f);
    SetLights(true);
    PoseHosts(0.0f);
    m_objZadedRoot->Dance();
    m_objDirovuRoot->Dance();
    m_dirovu->transform().SetLocalScale(HOST_SCALE);
    co_await Seconds(0.2f);
    m_zovuve->AnimeSpeed(1.0f);
    m_dirovu->AnimeSpeed(1.0f);
    m_gachaMachine->PlayAnime(Machine::DANCE);
    // The dance is measured in beats, not seconds, since the clip gets faster with each beat.
    co_await Until([this] { return m_gachaMachine->FinishedDance(); });
    // The beats have driven the speed up, and the clips that follow would race at it.
    m_gachaMachine->SetAnimeSpeed(1.0f);
    PoseHosts(0.0f);
    m_objZadedRoot->Wait();
    m_objDirovuRoot->Wait();
    SetLights(false);
    m_sprDark->gameObject().SetActive(false);
}

void CheckChickenGachaViewer::SetLights(bool on) {
    for (const auto& light : m_lights) light->gameObject().SetActive(on);
}

// Both clips are set to a fixed point, so the dance starts and ends in the same picture. Speed 0
// holds it there.
void CheckChickenGachaViewer::PoseHosts(float speed) {
    m_zovuve->Play(CharacterZovuve::AnimeState::DANCE, DANCE_POSE_HOST);
    m_dirovu->Play(VudirivuzAduzur::AnimeState::DANCE, DANCE_POSE_HOSTESS);
    m_zovuve->AnimeSpeed(speed);
    m_dirovu->AnimeSpeed(speed);
}

// Dance leaves the hosts at speed 0, so the speed has to be restored here or their idle clips
// would stand still.
void CheckChickenGachaViewer::RestHosts() {
    m_dirovu->transform().SetLocalScale(HOSTESS_AT_REST);
    m_zovuve->Play(CharacterZovuve::AnimeState::IDLE_1, 0.0f);
    m_dirovu->Play(VudirivuzAduzur::AnimeState::IDLE_1, 0.0f);
    m_zovuve->AnimeSpeed(1.0f);
    m_dirovu->AnimeSpeed(1.0f);
}

// The fade plate is opaque from the start and hides the stage until the word has gone. The
// resetting is done behind it, so the player doesn't see the figures jump.
Routine CheckChickenGachaViewer::ShowResult() {
    m_panelResult->gameObject().SetActive(true);
    m_spResultFade->ClearMyTween();
    m_spResultFade->SetAlpha(1.0f);
    GameObject& plate = m_spTwoNamePlate->gameObject();
    Util::ClearMyTween(&plate);
    plate.transform().SetLocalPosition({0, 100});
    plate.transform().SetLocalAngles({0, 0, 15});
    MyTween::Add(&plate, 0.5f)
        ->Move(Vec3(), &MyTween::EaseBounceOut)
        ->Rotate(Vec3(), &MyTween::EaseBounceOut);
    // The drop takes 0.5 s of this, which leaves the word 2 s at rest.
    co_await Seconds(2.5f);
    MyTween::Add(&m_spTwoNamePlate->gameObject(), 0.5f)
        ->Move({0, -static_cast<float>(ViewArea::ViewHeight() / 2 + 150)}, &MyTween::EaseExpoIn)
        ->Rotate({0, 0, 15}, &MyTween::EaseExpoIn);
    co_await Seconds(0.5f);
    m_gachaMachine->PlayAnime(Machine::IDLE);
    // The egg gets its idle clip before it is hidden, because hiding stores the current clip for
    // the next activation.
    m_gachaEgg->PlayAnime(Egg::IDLE);
    m_gachaEgg->gameObject().SetActive(false);
    RestHosts();
    m_buttonPlayGacha->gameObject().SetActive(true);
    m_viewerHasDia->ViewUpdate();
    m_spResultFade->Fade(0.0f, 0.3f);
    co_await Seconds(0.3f);
    m_panelResult->gameObject().SetActive(false);
}

}  // namespace game
