/*
 * Keeps three looks and one label under a single object, of which at most one look is active.
 * Typed speech goes through TalkBalloon, while a caption writes straight to the label and opens by
 * a tween of its own. Hiding shrinks the whole object, words included, and leaves the look
 * switched on until the next switch or Reset.
 */
#include "game/minigame/games/BiriBiriCharge/Balloon.h"

#include "game/core/Util.h"
#include "game/minigame/framework/toolbox/Pictures.h"
#include "game/minigame/games/BiriBiriCharge/Stage.h"

namespace game::biribiricharge {
namespace {

constexpr Vec3 TXT_OFFSET(-532, -10);
constexpr float MAX_TXT_LENGTH = 30.0f;  // full-width characters in a line

}  // namespace

Balloon* Balloon::Create(GameObject& parent, std::string name, Color textColor) {
    auto* balloon = Util::CreateObject<Balloon>(&parent, std::move(name));
    Pictures pictures{ATLAS};
    size_t type = 0;
    // The order has to follow the numbers of FukidashiType, because SwitchFukidashi compares them
    // with the index: TELOP is 2, the third look.
    for (std::string look : {"NORMAL", "TOGE", "TELOP"})
        balloon->m_looks[type++] = Util::CreateGameObject(&balloon->gameObject(), look);
    balloon->m_body = pictures.Add(*balloon->m_looks[0], "body", "fukidashi");
    balloon->m_arrow = pictures.Add(*balloon->m_looks[0], "arrow", "fukidashi_arrow");
    // Size and arrow can be set only now that m_body and m_arrow exist.
    balloon->SetBodySize(410, 230);
    balloon->PointAt({52, -117.5f}, {});
    pictures.Add(*balloon->m_looks[1], "TOGE", "cutin_fukidashi");
    pictures.Solid(*balloon->m_looks[2], "TELOP", {0, 0, 0, 0.5f}, {560, 120}, {}, Pivot::CENTER);
    balloon->m_label = CommonLabel::Create(
        balloon->gameObject(),
        CommonLabel::Look{32, 1000, 1000, textColor}.Heavy().Spaced(8).Pinned(Pivot::LEFT));
    balloon->m_label->SetDepth(pictures.depth);
    balloon->m_talk = balloon->gameObject().AddComponent<TalkBalloon>();
    balloon->m_talk->Init(balloon->gameObject(), *balloon->m_label,
                          {.textSize = 36, .lineDown = 22, .lineChars = MAX_TXT_LENGTH, .voice = {}});
    balloon->SwitchFukidashi(FukidashiType::INIT);
    return balloon;
}

void Balloon::SetBodySize(int32_t width, int32_t height) { m_body->SetImageSize(width, height); }

void Balloon::SetLookScale(float scale) {
    for (const Ref<GameObject>& look : m_looks) look->transform().SetLocalScale(Scale(scale));
}

void Balloon::PointAt(Vec3 arrowPos, Vec3 angles) {
    m_arrow->transform().SetLocalPosition(arrowPos);
    m_arrow->transform().SetLocalAngles(angles);
}

void Balloon::SwitchFukidashi(FukidashiType type) {
    // INIT is -1 and matches no index, so it switches off all three looks.
    for (size_t i = 0; i < std::size(m_looks); ++i)
        m_looks[i]->SetActive(static_cast<int>(i) == static_cast<int>(type));
}

void Balloon::Reset(Vec3 pos) {
    m_talk->Reset();
    SwitchFukidashi(FukidashiType::INIT);
    transform().SetLocalPosition(pos);
    transform().SetLocalAngles({});
}

// The text is taken by value, so that it lives on in the routine while the words are being typed.
// The open time stays in the talk's look until the next call sets it.
Routine Balloon::ShowFukidashi(FukidashiType type, std::string text, float standing, float openTime,
                               Vec3 offset) {
    SwitchFukidashi(type);
    m_talk->look.openTime = openTime;
    co_await m_talk->Say(std::move(text), standing, TXT_OFFSET + offset, false);
}

void Balloon::ShowAtOnce(std::string text, int32_t textSize) {
    using ParamType = CommonLabel::ParamType;
    SwitchFukidashi(FukidashiType::TELOP);
    m_label->SetParam({{ParamType::PIVOT, Pivot::CENTER},
                       {ParamType::POS, Vec3()},
                       {ParamType::SIZE, textSize},
                       {ParamType::TEXT, std::move(text)}});
    // Full width but no height at first: the caption unfolds upwards and downwards within 0.3
    // seconds.
    transform().SetLocalScale({1, 0, 1});
    MyTween::Add(&gameObject(), 0.3f)->Scale({1, 1, 1}, &MyTween::EaseSineOut);
}

// Starts the tween and returns at once; whoever needs the balloon gone has to wait that long
// himself.
void Balloon::HideFukidashi(float time, MyTween::Easing easing) {
    MyTween::Add(&gameObject(), time)->Scale({}, std::move(easing));
}

}  // namespace game::biribiricharge
