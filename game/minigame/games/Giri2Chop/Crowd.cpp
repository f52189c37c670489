/*
 * Builds and animates the onlookers: heads on a common stand, captions of applause, and two
 * shouted labels behind a clipping panel. Create makes the objects once and Refresh puts them back
 * to rest, so the other methods just move, show or fade what is there already. ChangeType picks
 * the mood whose two pictures OnPhysicsStep then swaps. Shouts has to bring up the labels before
 * FadeShouts has anything to fade.
 */
#include "game/minigame/games/Giri2Chop/Crowd.h"

#include <algorithm>

#include "engine/widget/UIPanel.h"
#include "engine/widget/UIRoot.h"
#include "game/core/Chance.h"
#include "game/minigame/framework/toolbox/Pictures.h"
#include "game/scene/BaseSceneController.h"

namespace game::giri2chop {
namespace {

constexpr Order AUDIENCE = 20, APPLAUSE = 110, PANEL = 2;
constexpr size_t AUDIENCE_HALF = 8, CAPTIONS = 30, FEW_CAPTIONS = 6;
constexpr Vec3 AUDIENCE_POS[AUDIENCE_HALF] = {{285, -480}, {320, -470}, {345, -485}, {400, -500},
                                              {460, -510}, {530, -540}, {690, -560}, {860, -570}};
constexpr float AUDIENCE_SCALE[AUDIENCE_HALF] = {0.7f, 0.8f, 1.0f, 1.2f, 1.4f, 1.6f, 1.7f, 1.8f};

struct Mood {
    std::string_view frames[2];
    int32_t steps;  // each
};
// Indexed by Crowd::Type, so the rows must keep the order of that enum. The last two moods share
// their pictures with the first two but swap them five times as fast.
constexpr Mood MOODS[] = {{{"mob_back1_1", "mob_back1_2"}, 20},
                          {{"mob_back2_1", "mob_back2_2"}, 20},
                          {{"mob_back2_1", "mob_back2_2"}, 4},
                          {{"mob_back1_1", "mob_back1_2"}, 4}};

constexpr Vec3 SHOUT_POS{0, -200};
constexpr float SHOUT_FROM = 325.0f, SHOUT_TO = 205.0f;
using ParamType = CommonLabel::ParamType;
constexpr auto LABEL_BOICE_PARAM = CommonLabel::Look{88, 100, 900, WHITE}
                                       .Outlined(Color::Rgb(0xF50CE3), 6)
                                       .Heavy()
                                       .Spaced(-10)
                                       .Pinned(Pivot::TOP);

}  // namespace

CommonSprite* Add(GameObject& parent, std::string name, std::string_view picture, Order depth, Vec3 pos,
                  Pivot pivot) {
    return Pictures{ATLAS, depth}.Add(parent, std::move(name), picture, pos, pivot);
}

Crowd* Crowd::Create(GameObject& stage, float down) {
    auto* crowd = Util::CreateObject<Crowd>(&stage, "Crowd");
    GameObject& root = crowd->gameObject();
    crowd->m_stand = Util::CreateGameObject(&root, "Stand");
    for (float side : {-1.0f, 1.0f})
        for (size_t i = 0; i < AUDIENCE_HALF; ++i) {
            const Vec3 pos = AUDIENCE_POS[i];
            // The depth grows with each head added: 20 to 27 on the left, 28 to 35 on the right.
            // The later ones of a side are also the bigger ones, so they cover those behind.
            CommonSprite* one = Add(*crowd->m_stand, "Audience", MOODS[0].frames[0],
                                    AUDIENCE + static_cast<Order>(crowd->m_audiences.size()),
                                    {side * pos.x, pos.y - down}, Pivot::BOTTOM);
            // The negative width mirrors the heads on the right, so both sides face each other
            // with one set of pictures.
            one->transform().SetLocalScale({-side * AUDIENCE_SCALE[i], AUDIENCE_SCALE[i], AUDIENCE_SCALE[i]});
            crowd->m_audiences.emplace_back(one);
        }
    for (size_t i = 0; i < CAPTIONS; ++i) {
        GameObject* caption = Util::CreateGameObject(&root, "Applause");
        // Two depths for each caption, as its left half lies one above its right half.
        const Order depth = APPLAUSE + 2 * static_cast<Order>(i);
        crowd->m_applauses.push_back(
            {.left = Add(*caption, "left", "txt_pati_1", depth + 1, {}, Pivot::RIGHT),
             .right = Add(*caption, "right", "txt_pati_2", depth, {}, Pivot::LEFT)});
    }
    crowd->m_panelBoice = Util::CreateObject<UIPanel>(&root, "PanelBoiceMask");
    crowd->m_panelBoice->SetOrder(PANEL);
    crowd->m_shoutPos = SHOUT_POS - Vec3(0, down);
    const auto height = static_cast<float>(BaseSceneController::ViewHeight());
    // The clip's lower edge is the panel's own origin. Whatever hangs below it is hidden, which
    // lets the shouts rise out of nothing.
    crowd->m_panelBoice->SetSoftClip(
        {0, height / 2}, {static_cast<float>(BaseSceneController::ViewWidth() + 2), height}, {0, 50});
    for (Ref<CommonLabel>* label : {&crowd->m_labelVoiceL, &crowd->m_labelVoiceR}) {
        *label = CommonLabel::Create(crowd->m_panelBoice->gameObject(), LABEL_BOICE_PARAM);
        const float side = label == &crowd->m_labelVoiceL ? -1.0f : 1.0f;
        (*label)->transform().SetLocalAngles({0, 0, side * 10.0f});
        for (float edge : {-1.0f, 1.0f}) {
            CommonSprite* line = Add((*label)->gameObject(), "line", "boice_line", 0, {edge * 74, -200});
            line->transform().SetLocalAngles({0, 0, -edge * 3});
        }
    }
    crowd->Refresh();
    return crowd;
}

void Crowd::Refresh() {
    // Does nothing if the mood is SUPPORT already, as on the call from Create; the heads were
    // given that mood's first picture when they were made.
    ChangeType(Type::SUPPORT);
    // The tween goes before the position is reset, or a hop under way would move the stand again.
    Util::ClearMyTween(m_stand.get());
    m_stand->transform().SetLocalPosition({});
    for (const Caption& caption : m_applauses)
        for (const Ref<CommonSprite>& half : {caption.left, caption.right}) {
            half->ClearMyTween();
            half->SetAlpha(0.0f);
        }
    // Also undoes ShoutFromBelow.
    m_panelBoice->transform().SetLocalPosition(m_shoutPos);
    for (const Ref<CommonLabel>& label : {m_labelVoiceL, m_labelVoiceR}) label->gameObject().SetActive(false);
}

void Crowd::ChangeType(Type type) {
    if (type == m_type) return;
    m_type = type;
    // The index must name the picture now shown. Left at 1, the next swap would set frame 0 again
    // and the heads would miss a beat.
    m_animCounter = m_animIndex = 0;
    for (const Ref<CommonSprite>& one : m_audiences)
        one->SetImage(MOODS[static_cast<size_t>(type)].frames[0]);
}

void Crowd::Hop() {
    m_stand->transform().SetLocalPosition({});
    MyTween::Add(m_stand.get(), 0.07f, 0.0f, MyTween::Loop::PING_PONG_ONCE)->Move({0, 26});
}

void Crowd::OnPhysicsStep() {
    const Mood& mood = MOODS[static_cast<size_t>(m_type)];
    // The counter comes round to 0 once in mood.steps, so a picture stays for 20 steps in a calm
    // mood and for 4 in an excited one.
    m_animCounter = (m_animCounter + 1) % mood.steps;
    if (m_animCounter != 0) return;
    m_animIndex = 1 - m_animIndex;
    for (const Ref<CommonSprite>& one : m_audiences) one->SetImage(mood.frames[m_animIndex]);
}

// In three columns, smaller the higher they are. Wild applause is one short word, thirty times.
void Crowd::Applaud(bool wild) {
    Random& dice = Chance();
    const float smallest = wild ? 0.6f : 0.8f, step = wild ? 0.1f : 0.6f, time = wild ? 0.3f : 1.0f;
    for (size_t i = 0; i < (wild ? CAPTIONS : FEW_CAPTIONS); ++i) {
        const Caption& caption = m_applauses[i];
        const auto y = static_cast<float>(dice.Int(0, 500) + 100);
        const float x =
            200.0f * (static_cast<float>(i % 3) - 1.0f) + static_cast<float>(dice.Int(0, 100) - 50);
        Transform& place = caption.left->gameObject().Parent()->transform();
        place.SetLocalPosition({x, y});
        // Full size would be at y 0. In wild applause y 100 gives 0.8 * 0.4 + 0.6 = 0.92, and y
        // 500 gives 0.6.
        place.SetLocalScale(Scale((500.0f - y) / 500.0f * (1.0f - smallest) + smallest));
        // The captions come one by one: the last of thirty wild ones starts after 2.9 s, the last
        // of six calm ones after 3 s.
        const float delay = static_cast<float>(i) * step;
        auto flash = [&](const Ref<CommonSprite>& half, float alpha, float later) {
            MyTween* tween = half->Fade(0.0f, alpha, time, delay + later);
            // The Ref is captured by copy, because the tween finishes long after Applaud has
            // returned.
            tween->OnFinish += Bind(half.get(), [half] { half->Fade(0.0f, 0.5f); });
        };
        // Calm captions have two halves that meet in the caption's middle. A wild one shows just
        // its left half, which is therefore centred.
        caption.left->SetPivot(wild ? Pivot::CENTER : Pivot::RIGHT);
        flash(caption.left, 1.0f, 0.0f);
        if (!wild) flash(caption.right, 0.8f, 0.2f);
    }
}

void Crowd::Rise(CommonLabel& label, float side, const Shout& shout) {
    // Half of the extra width on each side, halved again: a view 100 wider than the design moves
    // both ends of the way out by 25, to 350 and 230.
    const float out =
        static_cast<float>(std::max(0, BaseSceneController::ViewWidth() - UIRoot::DESIGN_WIDTH) / 4);
    label.gameObject().SetActive(true);
    // A fade from FadeShouts may still be running and would pull the new shout's alpha down again.
    label.ClearMyTween();
    label.SetParam(ParamType::TEXT, shout.text);
    label.SetAlpha(1.0f);
    label.transform().SetLocalPosition({side * (out + SHOUT_FROM), -50});
    // The label hangs from its top, so it starts 50 below the clip's edge and ends with its foot
    // 20 above it. The height is read after the new text is set, since it depends on that text.
    MyTween::Move(&label.gameObject(), {side * (out + SHOUT_TO), label.GetStringHeight() + 20}, 1.0f);
    Sound(shout.sound);
}

Routine Crowd::Shouts(Shout left, Shout right, float between) {
    Rise(*m_labelVoiceL, -1.0f, left);
    co_await Seconds(between);
    Rise(*m_labelVoiceR, 1.0f, right);
    // Waits out the second label's rise, so with the default the whole takes 2 s.
    co_await Seconds(1.0f);
}

Routine Crowd::FadeShouts() {
    m_labelVoiceL->Fade(0.0f, 1.5f, 0.0f, &MyTween::EaseQuadIn);
    // This pause is all the caller waits for; both fades last 1.5 s and go on after the routine
    // has ended.
    co_await Seconds(0.2f);
    m_labelVoiceR->Fade(0.0f, 1.5f, 0.0f, &MyTween::EaseQuadIn);
}

void Crowd::ShoutFromBelow() {
    m_panelBoice->transform().SetLocalPosition(
        {0, -static_cast<float>(BaseSceneController::ViewHeight()) / 2});
}

}  // namespace game::giri2chop
