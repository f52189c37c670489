/*
 * Slides the commentator's desk in and out at the left and lets him speak through a balloon. Reset
 * has to come first, since it picks the height, puts him out of sight and places the balloon.
 * ShowPos is the one place that all his moves refer to: a comment brings him there if he is
 * elsewhere, and hiding takes him 600 to the left of it.
 */
#include "game/minigame/games/BiriBiriCharge/Caster.h"

#include "engine/widget/UIPanel.h"
#include "game/core/Util.h"
#include "game/minigame/framework/toolbox/Figures.h"
#include "game/minigame/framework/toolbox/Pictures.h"
#include "game/minigame/games/BiriBiriCharge/Stage.h"
#include "game/ui/CharacterZovuve.h"

namespace game::biribiricharge {
namespace {

constexpr float OUT_OF_SIGHT = -600.0f;

}  // namespace

Caster* Caster::Create(GameObject& parent, float leftEdge) {
    auto* caster = Util::CreateObject<Caster>(&parent, "ZadedComment");
    caster->Build(leftEdge);
    return caster;
}

void Caster::Build(float leftEdge) {
    m_leftEdge = leftEdge;
    Pictures pictures{ATLAS};
    UIPanel* desk = AddPanel(gameObject(), "Desk", CASTER_DESK);
    pictures.Add(desk->gameObject(), "bg", "commentator_bg", {}, Pivot::TOP);
    pictures.Add(desk->gameObject(), "frame_back", "commentator_frame", {0, 32}, Pivot::TOP);
    UIPanel* front = AddPanel(gameObject(), "Front", CASTER_FRONT);
    pictures.Add(front->gameObject(), "table", "commentator_table", {0, -216}, Pivot::TOP);
    zadedCommentAnim =
        AddFigure(gameObject(), "FreeKick/Prefabs/", "caster_zaded", "zadedCommentAnim", CASTER);
    zadedCommentAnim->transform().SetLocalPosition({-20, -182});
    zadedCommentAnim->transform().SetLocalScale({-0.9f, 0.9f, 1});

    // The balloon hangs on the parent, not on him, so it doesn't slide along with him, and Reset
    // has to place it separately.
    UIPanel* balloon = AddPanel(*gameObject().Parent(), "PanelZadedFront", CASTER_BALLOON);
    m_balloon = Balloon::Create(balloon->gameObject(), "FukidashiZaded");
    m_balloon->SetBodySize(760, 340);
    m_balloon->SetVoice(
        {CharacterZovuve::TALK_SE_TYPE_LIST.begin(), CharacterZovuve::TALK_SE_TYPE_LIST.end()});
    m_balloon->onSilent() += Bind(this, [this] { AskFigure(*zadedCommentAnim, "def"); });
}

// With a left edge of -375 he stands at x -175 and waits out of sight at -775.
Vec3 Caster::ShowPos() const { return {m_leftEdge + 200.0f, m_place == Place::HIGH ? 490.0f : 0.0f}; }

// A slide that still runs is cleared first, or it would carry him away from the place set here. At
// HIGH the balloon sits below him, at 130 against his 490, so its pointer goes to the upper edge
// and is turned by 180 degrees.
void Caster::Reset(Place place) {
    m_place = place;
    Util::ClearMyTween(&gameObject());
    transform().SetLocalPosition(ShowPos() + Vec3(OUT_OF_SIGHT, 0));
    if (place == Place::MIDDLE) {
        m_balloon->Reset(ShowPos() + Vec3(175, 210));
        m_balloon->PointAt({-52, -152.8f}, {});
    } else {
        m_balloon->Reset({ShowPos().x + 175, 130});
        m_balloon->PointAt({-52, 163.4f}, {180, 0, 0});
    }
}

Routine Caster::ShowZadedComment(std::string text, float standing, float balloonScale, Vec3 offset) {
    // The exact comparison works because the place is set outright after the slide. A second
    // comment in a row finds him there and starts at once.
    if (transform().LocalPosition() != ShowPos()) {
        MyTween::Add(&gameObject(), 0.3f)->Move(ShowPos(), &MyTween::EaseQuadInOut);
        co_await Seconds(0.32f);
        transform().SetLocalPosition(ShowPos());
    }
    AskFigure(*zadedCommentAnim, "talk2");
    m_balloon->SetLookScale(balloonScale);
    co_await m_balloon->ShowFukidashi(Balloon::FukidashiType::NORMAL, std::move(text), standing, 0.25f,
                                      offset);
}

Routine Caster::HideZadedComment() {
    m_balloon->HideFukidashi(0.3f, &MyTween::EaseSineOut);
    MyTween::Add(&gameObject(), 0.25f)->Move(ShowPos() + Vec3(OUT_OF_SIGHT, 0), &MyTween::EaseQuadInOut);
    co_await Seconds(0.3f);
}

}  // namespace game::biribiricharge
