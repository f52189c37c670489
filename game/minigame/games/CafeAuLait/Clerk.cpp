#include "game/minigame/games/CafeAuLait/Clerk.h"

#include <cmath>

#include "engine/widget/UIBasicSprite.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Util.h"
#include "game/minigame/framework/toolbox/MiniGameToolbox.h"

namespace game::cafeaulait {
namespace {

constexpr float SCALE = 0.56f, HEIGHT = 490 * SCALE;
constexpr Vec3 HEAD_AT{-8, 284}, CAP_AT{0, 350}, WET_AT{-4, 340}, QUESTION_AT{-196, 430}, PRIZE_AT{0, 440};
constexpr int32_t HEAD_SIZE = 252;
constexpr float PEEKS = 0.56f;

}  // namespace

Clerk* Clerk::Create(UIPanel& panel, Pictures& pictures, Vec3 standsAt) {
    auto* self = Util::CreateObject<Clerk>(&panel.gameObject(), "Clerk");
    self->m_standsAt = standsAt;
    self->transform().SetLocalScale(Scale(SCALE));
    GameObject& object = self->gameObject();
    pictures.Add(object, "body", "cutin_clerk_01", {}, Pivot::BOTTOM);
    self->m_head = Util::CreateObject<TextureWidget>(&object, "head");
    self->m_head->transform().SetLocalPosition(HEAD_AT);
    self->m_head->SetSize(HEAD_SIZE, HEAD_SIZE);
    self->m_head->SetDepth(pictures.depth++);
    pictures.Add(object, "cap", "cutin_clerk_02", CAP_AT);
    self->m_wet = pictures.Add(object, "wet", "clerk_wet_01", WET_AT);
    self->m_question = pictures.Add(object, "question", "clerk_question_01", QUESTION_AT);
    self->m_prize = pictures.Add(object, "prize", "clerk_prize_01", PRIZE_AT, Pivot::BOTTOM);
    return self;
}

void Clerk::Reset(std::shared_ptr<const Texture> head) {
    m_head->SetTexture(std::move(head));
    m_wet->SetAlpha(0.0f);
    m_question->SetAlpha(0.0f);
    m_prize->SetAlpha(0.0f);
    m_up = m_wanted = 0.0f;
    Stand();  // he is seen before his next step
    gameObject().SetActive(false);
}

void Clerk::Peek() {
    gameObject().SetActive(true);
    m_wanted = PEEKS;
}

void Clerk::Rise() {
    gameObject().SetActive(true);
    m_wanted = 1.0f;
}

void Clerk::Sink() { m_wanted = 0.0f; }

void Clerk::Drench(Color coffee) {
    m_wet->SetColor(coffee);
    m_up -= 0.25f;  // the blow
}

void Clerk::Award() {
    GameObject* prize = &m_prize->gameObject();
    m_prize->SetAlpha(1.0f);
    prize->transform().SetLocalPosition(PRIZE_AT + Vec3(0, 900));
    MyTween::Add(prize, 0.7f)->Move(PRIZE_AT, &MyTween::EaseBounceOut);
    Sound(SeType::CHANBA_KAN, 0.6f, 0.25f);
}

void Clerk::Forget() {
    m_question->SetAlpha(1.0f);
    Util::ClearMyTween(&m_question->gameObject());
    m_question->transform().SetLocalScale({});
    MyTween::Add(&m_question->gameObject(), 0.3f)->Scale(Scale(1.0f), &MyTween::EaseBackOut);
}

void Clerk::Stand() {
    const float breath = 5 * std::sin(m_age * 3.0f);
    transform().SetLocalPosition(m_standsAt + Vec3(0, HEIGHT * (m_up - 1.0f) + breath));
}

void Clerk::OnFrame() {
    m_age += Time::Delta();
    m_up += (m_wanted - m_up) * 0.14f;
    Stand();
    const bool forgot = m_question->GetAlpha() > 0.0f;
    m_head->transform().SetLocalAngles(
        {0, 0, (forgot ? 9.0f : 2.0f) * std::sin(m_age * (forgot ? 2.2f : 5.0f))});
    if (m_up < 0.01f && m_wanted <= 0.0f) gameObject().SetActive(false);
}

}  // namespace game::cafeaulait
