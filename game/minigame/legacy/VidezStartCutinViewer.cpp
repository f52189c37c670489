/*
 * Builds a cut-in card with the player's face on it and lets a speech balloon pop up once the card
 * has been shown. Init() asks the derived class for its facts and makes the sprites from them;
 * ShowCutin() and Hide() wrap the base class's own. Without words there is no balloon, which both
 * check for.
 */
#include "game/minigame/legacy/VidezStartCutinViewer.h"

#include "engine/base/Numbers.h"
#include "engine/widget/UIPanel.h"
#include "game/sound/SoundManager.h"

namespace game {

void VidezStartCutinViewer::Init() {
    MiniGameTalkCutinViewer::Init();
    m_facts = GetFacts();
    m_charactorWidth = m_facts.width;
    m_card = CommonSprite::Create(*m_rootCharactor, m_facts.atlas, m_facts.card, Vec3(m_facts.cardAt));
    CreateAvatar(m_card->gameObject(), Vec3(m_facts.avatarAt), m_facts.avatarSize / AVATAR_SIZE);
    m_texAvatar->transform().SetLocalAngles({0.0f, 0.0f, m_facts.avatarAngle});
    if (!m_facts.front.empty())
        m_front =
            CommonSprite::Create(m_card->gameObject(), m_facts.atlas, m_facts.front, Vec3(m_facts.frontAt));
    if (m_facts.words.empty()) return;

    using ParamType = CommonLabel::ParamType;
    // Splits at the last slash: "Legacy/bubble" gives the atlas "Legacy" and the sprite "bubble".
    // A text without a slash serves as both, since npos + 1 wraps to 0.
    const size_t slash = m_facts.balloon.rfind('/');
    m_balloon = CommonSprite::Create(m_panelOnChara->gameObject(), m_facts.balloon.substr(0, slash),
                                     m_facts.balloon.substr(slash + 1), Vec3(m_facts.balloonAt));
    m_balloon->SetImageSize(m_facts.balloonSize);
    m_words = CommonLabel::Create(m_balloon->gameObject(),
                                  {{ParamType::POS, Vec3(m_facts.wordsAt)},
                                   {ParamType::SIZE, m_facts.wordsSize},
                                   {ParamType::WIDTH, ToInt(m_facts.balloonSize.x)},
                                   {ParamType::HEIGHT, ToInt(m_facts.balloonSize.y)},
                                   {ParamType::FONT_TYPE, CommonLabel::FontType::MPLUS_P_BLACK}},
                                  m_facts.words);
    m_balloon->gameObject().SetActive(false);
}

void VidezStartCutinViewer::SetWords(std::string words) {
    // The label exists only if the facts had words, so a game that sets its line here must still
    // give some there.
    if (!m_words) return;
    m_words->textLabel->SetMarkUp(false);  // a name shows its brackets
    m_words->SetParam(CommonLabel::ParamType::TEXT, std::move(words));
}

Order VidezStartCutinViewer::SetDepthCharacter(Order depth) {
    return SetDepths(depth, m_card, m_texAvatar, m_front, m_balloon, m_words);
}

Routine VidezStartCutinViewer::ShowCutin() {
    // An earlier showing leaves the balloon active, and it must not stand there while the card
    // comes in.
    if (m_balloon) m_balloon->gameObject().SetActive(false);
    co_await MiniGameTalkCutinViewer::ShowCutin();
    if (!m_balloon) co_return;
    if (m_facts.sound != SeType::NONE) Sound(m_facts.sound);
    m_balloon->gameObject().SetActive(true);
    for (int32_t step = 0; step < 10; ++step) {  // pops up, a little too large at first
        const auto rest = static_cast<float>(18 - 2 * step);
        // rest falls from 18 to 0: the scale is 0.28 at step 0, 1 at step 4, 1.12 at steps 6 and
        // 7, and 1 again at step 9.
        m_balloon->transform().SetLocalScale(Scale(1.0f - (0.1f * rest * rest - rest) / 20.0f));
        co_await NextFrame();
    }
    m_balloon->transform().SetLocalScale(Scale(1.0f));
    co_await Seconds(40 / 60.0f);
}

Routine VidezStartCutinViewer::Hide() {
    if (m_balloon) m_balloon->gameObject().SetActive(false);
    co_await MiniGameTalkCutinViewer::Hide();
}

}  // namespace game
