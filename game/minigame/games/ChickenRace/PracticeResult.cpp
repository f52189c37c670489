/*
 * Shows a character with a speech balloon who either pops up and talks or grows in, shaking and
 * crying. Recite clears the previous scene through ReciteClose, sets text and pictures, then
 * starts Talk or Cry. isReciting turns false once the motion has played, but the picture stays,
 * after a crash with tears and shaking, until ReciteClose. Init has to run before either.
 */
#include "game/minigame/games/ChickenRace/PracticeResult.h"

#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/minigame/games/ChickenRace/Course.h"
#include "game/sound/SoundManager.h"

namespace game::chickenrace {
namespace {

constexpr Vec3 CHARACTER_POS{20.0f, 262.0f}, BALLOON_POS{-300.0f, 420.0f};
constexpr Vec3 TEARS_LEFT{-25.0f, 50.0f}, TEARS_RIGHT{150.0f, 35.0f};
constexpr float READING_TIME = 1.3f;
constexpr float CRASH_GROWTH = 2.0f;

using ParamType = CommonLabel::ParamType;
constexpr auto TEXT_PARAM = CommonLabel::Look{34, 372, 170, Color::Rgb(0x2B1740)}.Heavy().At({-6.0f, 10.0f});

}  // namespace

void PracticeResult::Init() {
    m_character = CommonSprite::Create(gameObject(), Course::ATLAS, "chara_b_normal", CHARACTER_POS);
    m_character->gameObject().SetName("Character");
    m_character->SetDepth(20);
    CommonSprite* tear = CommonSprite::Create(m_character->gameObject(), Course::ATLAS, "tear");
    tear->gameObject().SetName("Tear");
    tear->SetDepth(21);
    tear->gameObject().SetActive(false);
    // Both streams copy the one inactive tear and hang below the character, so their starting
    // points count from him and the tears shake along.
    for (Ref<WaterFlow>& flow : m_tears) {
        flow = m_character->gameObject().AddComponent<WaterFlow>();
        flow->Init(m_character->gameObject(), tear->gameObject());
    }
    m_balloon = CommonSprite::Create(gameObject(), Course::ATLAS, "fukidashi_01", BALLOON_POS);
    m_balloon->gameObject().SetName("Baloon");
    m_balloon->SetDepth(22);
    m_text = CommonLabel::Create(m_balloon->gameObject(), TEXT_PARAM);
    m_text->SetDepth(23);
}

void PracticeResult::Recite(ReciteType type, std::string text, bool showFukidashi) {
    // Ends a motion still under way, or two routines would move the same objects. It also hides
    // the object, so SetActive(true) has to come after it.
    ReciteClose();
    const bool cries = type == ReciteType::CRASH;
    gameObject().SetActive(true);
    _isReciting = true;
    m_text->SetParam(ParamType::TEXT, std::move(text));
    m_balloon->gameObject().SetActive(showFukidashi);
    m_balloon->SetImage(cries ? "fukidashi_02" : "fukidashi_01");
    m_character->SetImage(cries ? "chara_b_cry" : "chara_b_normal");
    m_motion = StartRoutine(cries ? Cry() : Talk());
}

// Up he comes, says it, and stays.
Routine PracticeResult::Talk() {
    // Cry may have been cut off while the object was still growing, and Shake leaves the balloon
    // off its place, so both are set anew.
    transform().SetLocalScale(Scale(1.0f));
    m_balloon->transform().SetLocalPosition(BALLOON_POS);
    m_balloon->transform().SetLocalScale({});
    m_character->transform().SetLocalPosition(CHARACTER_POS - Vec3(0.0f, 560.0f));
    MyTween* rise =
        MyTween::Add(&m_character->gameObject(), 0.3f)->Move(CHARACTER_POS, &MyTween::EaseBackOut);
    co_await rise->waitForTweenFinish;
    MyTween* pop = MyTween::Add(&m_balloon->gameObject(), 0.25f)->Scale(Scale(1.0f), &MyTween::EaseBackOut);
    Sound(SeType::COMMON_TALK_2);
    co_await pop->waitForTweenFinish;
    co_await Seconds(READING_TIME);
    _isReciting = false;
}

Routine PracticeResult::Cry() {
    Sound(SeType::CHOROCAR_TEARS, 1.25f);
    transform().SetLocalScale({});
    m_balloon->transform().SetLocalScale(Scale(1.0f));
    m_tears[0]->GenerateStart(TEARS_LEFT, true);
    m_tears[1]->GenerateStart(TEARS_RIGHT, false);
    // Has its own handle, because it goes on after Cry has ended.
    m_shake = StartRoutine(Shake());
    MyTween* grow = MyTween::Add(&gameObject(), CRASH_GROWTH)->Scale(Scale(1.0f), &MyTween::EaseLiner);
    co_await grow->waitForTweenFinish;
    _isReciting = false;
}

Routine PracticeResult::Shake() {
    Random& dice = Chance();
    const auto around = [&dice](Vec3 rest, float by) {
        // Drawn in a statement of its own, since C++ leaves the order of a call's arguments open.
        // The offset is added to the resting place, not the current one, so the shaking doesn't
        // wander off.
        const float x = dice.Float(-by, by);
        return rest + Vec3(x, dice.Float(-by, by));
    };
    for (;;) {
        m_character->transform().SetLocalPosition(around(CHARACTER_POS, 10.0f));
        m_balloon->transform().SetLocalPosition(around(BALLOON_POS, 5.0f));
        co_await NextFrame();
    }
}

void PracticeResult::ReciteClose() {
    for (const auto& flow : m_tears) flow->GenerateStop();
    m_motion.Stop();
    m_shake.Stop();
    Util::ClearMyTween(&gameObject());
    Util::ClearMyTween(&m_character->gameObject());
    Util::ClearMyTween(&m_balloon->gameObject());
    gameObject().SetActive(false);
    // A stopped routine doesn't reach its own last line, so the flag is cleared here.
    _isReciting = false;
}

}  // namespace game::chickenrace
