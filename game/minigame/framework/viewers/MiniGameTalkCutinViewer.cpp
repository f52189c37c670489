/*
 * Builds a speaking character out of its facts and plays it as an extension of the base cut-in.
 * Fill comes first: it stores the facts and creates the layers and, where the facts have words for
 * them, the arrow balloon and the bubble. Those two may therefore be absent, and the other methods
 * test for them. ShowCutin runs the base entrance, then pops the bubble, then grows the balloon;
 * Hide takes them away around the base exit.
 */
#include "game/minigame/framework/viewers/MiniGameTalkCutinViewer.h"

#include "engine/base/Numbers.h"
#include "game/minigame/framework/toolbox/Heads.h"
#include "game/minigame/framework/viewers/ViewerParts.h"
#include "game/sound/SoundManager.h"
#include "game/ui/UIFukidashiObject.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;

}  // namespace

void MiniGameTalkCutinViewer::Fill(const CutinFacts& facts) {
    m_facts = facts;
    m_charactorWidth = facts.width;
    AddLayers();
    if (!facts.balloon.words.empty()) AddBalloon();
    // The bubble is made even without fixed words if wordsOf can supply them, because SetInfo puts
    // the text in later and relies on the label being there.
    if (!facts.bubble.words.empty() || facts.bubble.wordsOf) AddBubble();
}

// The Character node carries the position and angle of the whole figure, so each layer is placed
// relative to it.
void MiniGameTalkCutinViewer::AddLayers() {
    GameObject* character = Util::CreateGameObject(m_rootCharactor.get(), "Character");
    character->transform().SetLocalPosition(m_facts.at);
    character->transform().SetLocalAngles({0, 0, m_facts.angle});
    for (const CutinFacts::Layer& layer : m_facts.layers) {
        // The first layer without a picture ends the list, and what follows it is not built.
        if (layer.picture.empty()) break;
        // The face is a texture that SetAvatar fills later, not a sprite of the atlas. Its place
        // in the list also splits the others: with body, face, hat the body goes to m_behindFace
        // and the hat to m_beforeFace. Without a face all sprites land in m_behindFace.
        if (layer.picture == CutinFacts::FACE) {
            m_texAvatar = Util::CreateObject<TextureWidget>(character, "Avatar");
            m_texAvatar->SetSize(ToInt(CutinFacts::FACE_SIZE), ToInt(CutinFacts::FACE_SIZE));
            m_texAvatar->transform().SetLocalPosition(layer.at);
            m_texAvatar->transform().SetLocalScale(Scale(layer.scale));
            m_texAvatar->transform().SetLocalAngles(layer.angles);
            continue;
        }
        CommonSprite* sprite = CommonSprite::Create(*character, m_facts.atlas, layer.picture, layer.at);
        sprite->SetPivot(layer.pivot);
        sprite->transform().SetLocalAngles(layer.angles);
        sprite->transform().SetLocalScale(Scale(layer.scale));
        if (layer.isMirrored) sprite->SetFlip(UIBasicSprite::Flip::HORIZONTALLY);
        (m_texAvatar ? m_beforeFace : m_behindFace).push_back(sprite);
    }
}

void MiniGameTalkCutinViewer::AddBalloon() {
    const CutinFacts::Balloon& balloon = m_facts.balloon;
    m_fukidashi = Util::CreateObject<UIFukidashiObject>(&m_panelOnChara->gameObject(), "Fukidashi", false);
    m_fukidashi->Init(true);
    m_fukidashi->SetSize(ToInt(balloon.size.x), ToInt(balloon.size.y));
    m_fukidashi->SetArrowParam(balloon.arrowAt, balloon.arrowAngle);
    if (balloon.arrowShadowAt) m_fukidashi->SetShadowPos(*balloon.arrowShadowAt);
    m_fukidashi->m_labelMsg->SetParam({{ParamType::POS, balloon.wordsAt},
                                       {ParamType::SIZE, balloon.wordsSize},
                                       {ParamType::FONT_TYPE, CommonLabel::FontType::MPLUS_P_BLACK},
                                       {ParamType::TEXT, balloon.words}});
    m_fukidashi->transform().SetLocalPosition(balloon.at);
    // Starts at scale zero, so it stays invisible until ShowCutin grows it.
    m_fukidashi->transform().SetLocalScale({});
    Tilt(*m_fukidashi, 5.0f);
}

void MiniGameTalkCutinViewer::AddBubble() {
    const CutinFacts::Bubble& bubble = m_facts.bubble;
    m_bubble = CommonSprite::Create(m_panelOnChara->gameObject(), "Legacy", "bubble", bubble.at);
    m_bubble->SetImageSize(bubble.size);
    m_bubbleWords = CommonLabel::Create(
        m_bubble->gameObject(),
        CommonLabel::Look{bubble.wordsSize, ToInt(bubble.size.x), ToInt(bubble.size.y)}.Heavy().At(
            Vec3(0, 12)),
        bubble.words);
    m_bubble->gameObject().SetActive(false);
}

Order MiniGameTalkCutinViewer::SetDepthCharacter(Order depth) {
    // The order of the arguments is the layering: the face has to stand between the two groups of
    // sprites.
    return SetDepths(depth, m_behindFace, m_texAvatar, m_beforeFace, m_fukidashi, m_bubble, m_bubbleWords);
}

Routine MiniGameTalkCutinViewer::ShowCutin() {
    gameObject().SetActive(true);
    if (m_fukidashi) {
        // A tween left from an earlier Show or Hide would go on changing the scale, so it is
        // dropped before the reset.
        ClearTween(*m_fukidashi);
        m_fukidashi->transform().SetLocalScale({});
    }
    if (m_bubble) m_bubble->gameObject().SetActive(false);
    co_await MiniGameStartCutinViewer::ShowCutin();
    if (m_bubble) co_await PopBubble();
    if (!m_fukidashi) co_return;
    // Hide switches the object off, so a repeated show has to switch it on before it can grow.
    m_fukidashi->gameObject().SetActive(true);
    MyTween::Add(&m_fukidashi->gameObject(), 0.3f)->Scale(Scale(1.0f));
    co_await Seconds(0.3f);
    ClearTween(*m_fukidashi);
    // Sets the exact final size, whatever the last step of the tween left.
    m_fukidashi->transform().SetLocalScale(Scale(1.0f));
}

// A little too large at first.
Routine MiniGameTalkCutinViewer::PopBubble() {
    if (m_facts.bubble.sound != SeType::NONE) Sound(m_facts.bubble.sound);
    m_bubble->gameObject().SetActive(true);
    for (int32_t step = 0; step < 10; ++step) {
        const auto rest = static_cast<float>(18 - 2 * step);
        // A parabola over ten frames: rest 18 gives 0.28, rest 10 gives 1.0, rest 6 and 4 give the
        // peak of 1.12, and rest 0 is back at 1.0.
        m_bubble->transform().SetLocalScale(Scale(1.0f - (0.1f * rest * rest - rest) / 20.0f));
        co_await NextFrame();
    }
    m_bubble->transform().SetLocalScale(Scale(1.0f));
    // Two thirds of a second to read the bubble before ShowCutin goes on to the balloon.
    co_await Seconds(40 / 60.0f);
}

Routine MiniGameTalkCutinViewer::Hide() {
    if (m_bubble) m_bubble->gameObject().SetActive(false);
    if (m_fukidashi) MyTween::Add(&m_fukidashi->gameObject(), 0.15f)->Scale({});
    // The balloon shrinks while the base exit runs; it is switched off only after that, or the
    // shrinking would not be seen.
    co_await MiniGameStartCutinViewer::Hide();
    if (m_fukidashi) m_fukidashi->gameObject().SetActive(false);
}

void MiniGameTalkCutinViewer::SetInfo(bool self, std::string userName, bool showPractice) {
    if (m_facts.bubble.wordsOf) {
        m_bubbleWords->textLabel->SetMarkUp(false);  // a name shows its brackets
        m_bubbleWords->SetParam(ParamType::TEXT, m_facts.bubble.wordsOf(userName));
    }
    // The name is moved away here, so wordsOf has to read it before.
    MiniGameStartCutinViewer::SetInfo(self, std::move(userName), showPractice);
}

void MiniGameTalkCutinViewer::SetAvatar(std::shared_ptr<const Texture> avatar, int32_t) {
    // A figure without a face layer ignores the avatar. The seat plays no part.
    if (m_texAvatar) m_texAvatar->SetTexture(HeadOf(std::move(avatar)));
}

}  // namespace game
