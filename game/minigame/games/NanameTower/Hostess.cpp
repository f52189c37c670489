/*
 * Builds a figure among clouds and a speech balloon, and plays her entrance, her words and her
 * exit. The figure hangs under this component and slides in and out with it, while the balloon
 * lies in another parent and stays in place. A speech stores the gesture first; the balloon's
 * onTalk then starts it, so that hand and words begin together. The usual order is ShowZaded(),
 * one or more speeches, HideZaded(), and Reset() breaks off whatever is running.
 */
#include "game/minigame/games/NanameTower/Hostess.h"

#include "engine/base/Numbers.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/figure/Animator.h"
#include "engine/kernel/Time.h"
#include "game/core/Assets.h"
#include "game/core/Util.h"
#include "game/minigame/framework/toolbox/Figures.h"
#include "game/minigame/framework/toolbox/MiniGameToolbox.h"

namespace game::nanametower {
namespace {

// Indexed by the value of ZadedState, so both must keep the same order.
constexpr std::string_view ZADED_STATE_TRIGGER_NAME[] = {"def", "talk1", "cool", "over"};
constexpr Vec3 TXT_OFFSET{-538, 12}, ANGRY_OFFSET{0, -21}, BALLOON_POS{100, -100};
constexpr int32_t TXT_SIZE = 36, TXT_SPACING = 8, MAX_TXT_LENGTH = 30;

struct Cloud {
    Vec3 pos;
    Order order;  // she sits among them
};
// The first two lie behind her, the last two in front.
constexpr Cloud CLOUDS[] = {{{145, -10}, -2}, {{-130, -43}, -1}, {{120, -66}, 20}, {{-18, -112}, 21}};

// Five swings that die away: the scale starts at 1.5, falls to 0.55 at a tenth of the time, and
// ends at 1.
Routine Bounce(Ref<GameObject> object, float time) {
    return MiniGameToolbox::Progress(time, Bind([object](float part) {
                                         const float swing = static_cast<float>(Cos(10.0f * PI * part)) *
                                                             (1.0f - part) * 0.5f;
                                         object->transform().SetLocalScale(Scale(1.0f + swing));
                                     }));
}

}  // namespace

Hostess* Hostess::Create(GameObject& ui, GameObject& front) {
    auto* hostess = Util::CreateObject<Hostess>(&ui, "zaded");
    hostess->Build(front);
    return hostess;
}

void Hostess::Build(GameObject& front) {
    GameObject* figure = AddFigure(gameObject(), "NanameTower/Prefabs/", "god_zovuve", "zadedAnim", 1);
    zadedAnim = figure->GetOrAddComponent<Animator>();
    auto texture =
        Assets::LoadResTex2d("Prefabs/NanameTower/Textures/", "prefab_nanametower", "zovuve_cloud_01");
    for (const Cloud& cloud : CLOUDS) {
        GameObject* object = Util::CreateGameObject(figure, "cloud");
        object->transform().SetLocalPosition(cloud.pos);
        object->transform().SetLocalScale(Scale(0.7f));
        SpriteRenderer* sprite = object->AddComponent<SpriteRenderer>();
        // Without the texture the clouds stay empty, and the rest is built all the same.
        if (texture) sprite->SetSprite(Sprite::FromTexture(texture));
        sprite->SetSortingOrder(cloud.order);
    }

    Pictures pictures;
    fukidashiZadedObj = Util::CreateGameObject(&front, "FukidashiZaded");
    fukidashiZadedObj->transform().SetLocalPosition(BALLOON_POS);
    fukidashiZaded = pictures.Add(*fukidashiZadedObj, "fukidashi", "hukidashi_normal_01");
    CommonLabel* label = pictures.ColoredText(*fukidashiZadedObj, "label", TXT_SIZE, Pivot::LEFT, {1, 1, 1});
    label->SetParam(
        {{CommonLabel::ParamType::WIDTH, 1080}, {CommonLabel::ParamType::SPACING_Y, TXT_SPACING}});
    m_talk = fukidashiZadedObj->AddComponent<TalkBalloon>();
    m_talk->Init(*fukidashiZadedObj, *label,
                 {.textSize = TXT_SIZE,
                  .lineDown = 0.5f * (TXT_SIZE + TXT_SPACING),
                  .lineChars = MAX_TXT_LENGTH,
                  .volume = 1.0f,
                  .popVolume = 0.9f,
                  .closeTime = 0.32f,
                  .openEase = &MyTween::EaseQuadOut,
                  .closeEase = &MyTween::EaseQuadInOut});
    // The gesture is read when the talk begins, so m_gesture must be set before Type().
    m_talk->onTalk += Bind(this, [this] { ChangeZadedState(m_gesture); });
}

// Worked out anew at each call, since it hangs on the left edge of the screen.
Vec3 Hostess::zadedShowPos() const {
    return {MiniGameToolbox::screenPos(MiniGameToolbox::ScrPos::Left).x + 200.0f, -450.0f};
}

void Hostess::Reset(bool isShown) {
    // Routines and tweens go first; one still running would carry her away from the place set
    // below.
    StopRoutines();
    Util::ClearMyTween(&gameObject());
    transform().SetLocalPosition(isShown ? zadedShowPos() : zadedHidePos());
    ChangeZadedState(ZadedState::DEF);
    m_talk->Reset();
}

// Also sets the speed anew, which matters because a speech leaves the animator stopped.
void Hostess::ChangeZadedState(ZadedState state) {
    zadedAnim->SetSpeed(state == ZadedState::TALK1 ? 1.7f : 1.0f);
    zadedAnim->SetBool(ZADED_STATE_TRIGGER_NAME[static_cast<size_t>(state)]);
}

Routine Hostess::ShowZaded() {
    MyTween::Add(&gameObject(), 0.3f)->Move(zadedShowPos(), &MyTween::EaseQuadOut);
    co_await Seconds(0.3f);
}

Routine Hostess::HideZaded() {
    StartRoutine(m_talk->Close());
    // Her balloon has a head start of 0.06 seconds, then both go together.
    co_await Seconds(0.06f);
    MyTween::Add(&gameObject(), 0.32f)->Move(zadedHidePos(), &MyTween::EaseQuadInOut);
    co_await Seconds(0.32f);
}

Routine Hostess::ShowFukidashiZaded(std::string txt, float waitTime, ZadedState state) {
    m_gesture = state;
    const bool isAngry = state == ZadedState::OVER;
    fukidashiZaded->SetImage(isAngry ? "cutin_fukidashi" : "hukidashi_normal_01");
    if (isAngry) {
        Sound(SeType::KDON_SE06, 1.5f);
        co_await Bounce(fukidashiZadedObj, 0.45f);
        // Whatever the last step of the bounce left, the text is laid out at full size.
        fukidashiZadedObj->transform().SetLocalScale(Scale(1.0f));
    } else {
        co_await m_talk->Open();
    }
    co_await m_talk->Type(std::move(txt), TXT_OFFSET + (isAngry ? ANGRY_OFFSET : Vec3()));
    // The time that the gesture still takes counts towards waitTime: if it needs 1.2 of 1.9
    // seconds, 0.7 remain; if it needs longer, nothing is added.
    const double said = Time::Game();
    co_await MiniGameToolbox::WaitFinishAnimator(zadedAnim);
    // Back to the first frame and held there, so that she stands still until the next change of
    // state.
    zadedAnim->Play({}, 0, 0.0f);
    zadedAnim->SetSpeed(0.0f);
    co_await Seconds(std::max(waitTime - static_cast<float>(Time::Game() - said), 0.0f));
}

}  // namespace game::nanametower
