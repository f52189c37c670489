/*
 * Puts a speech balloon together from sliced pictures, fits its width to the length of a line and
 * turns it over when it has to hang below the speaker. Create builds the pieces and the label and
 * hands the label to a TalkBalloon, which does the talking and closing. PlaceAbove and PlaceBelow
 * both start from Reset, so either may follow the other.
 */
#include "game/minigame/games/VezuHige/Balloon.h"

#include "game/core/Util.h"
#include "game/minigame/framework/viewers/TalkBalloon.h"

namespace game::vezuhige {
namespace {

constexpr Vec3 FUKIDASHI_PIVOT{-160, -80}, LABEL_POS{15, 125};
constexpr int32_t HEIGHT = 260, TXT_SIZE = 40, TXT_SPACING_Y = 8, DEFAULT_CHARS = 8, DEFAULT_WIDTH = 350;
constexpr Vec3 UPSIDE_DOWN{180, 0, 0};

}  // namespace

Balloon* Balloon::Create(GameObject& parent, Pictures& pictures) {
    auto* self = Util::CreateObject<Balloon>(&parent, "Fukidashi");
    GameObject* pivot = Util::CreateGameObject(&self->gameObject(), "Pivot");
    pivot->transform().SetLocalPosition(FUKIDASHI_PIVOT);
    struct Piece {
        size_t place;
        std::string_view name, picture;
        Pivot pivot;
    };
    // The list is in order of creation; `place` sorts the pieces into the array as left, middle,
    // right, tail.
    for (const Piece& piece : {Piece{1, "fukidashiC", "km_fukidashi_02", Pivot::BOTTOM_LEFT},
                               Piece{0, "fukidashiL", "km_fukidashi_01", Pivot::BOTTOM_LEFT},
                               Piece{2, "fukidashiR", "km_fukidashi_01", Pivot::BOTTOM_LEFT},
                               Piece{3, "fukidashiB", "km_fukidashi_03", Pivot::TOP}}) {
        CommonSprite* sprite = pictures.Add(*pivot, std::string(piece.name), piece.picture, {}, piece.pivot);
        sprite->SetSpriteType(UIBasicSprite::Type::SLICED);
        self->fukidashi[piece.place] = sprite;
    }
    // Left and right share one picture, so the left one is turned round and reaches leftwards from
    // 0.
    self->fukidashi[0]->transform().SetLocalAngles({0, 180, 0});
    self->fukidashi[1]->transform().SetLocalPosition({-2, 0});

    self->m_textPivot = Util::CreateGameObject(pivot, "Label");
    CommonLabel* label = pictures.Text(*self->m_textPivot, "label", TXT_SIZE, 0.0f, "");
    label->SetParam(
        {{CommonLabel::ParamType::PIVOT, Pivot::LEFT}, {CommonLabel::ParamType::SPACING_Y, TXT_SPACING_Y}});
    self->talk = self->gameObject().AddComponent<TalkBalloon>();
    self->talk->Init(self->gameObject(), *label,
                     {.textSize = TXT_SIZE, .lineDown = 24, .popVolume = 1.0f, .closeTime = 0.2f});
    self->SetFukidashiSize(DEFAULT_CHARS);
    return self;
}

void Balloon::Reset() {
    talk->Reset();
    transform().SetLocalAngles({});
    m_textPivot->transform().SetLocalAngles({});
    m_textPivot->transform().SetLocalPosition({});
}

void Balloon::PlaceAbove(Vec3 bear) {
    Reset();
    transform().SetLocalPosition(bear + Vec3(0, 230));
}

// Balloon and tail hang upside down, the words don't.
void Balloon::PlaceBelow(Vec3 bear) {
    Reset();
    transform().SetLocalPosition(bear - Vec3(0, 130));
    transform().SetLocalAngles(UPSIDE_DOWN);
    m_textPivot->transform().SetLocalAngles(UPSIDE_DOWN);
    // Turned over twice, the words stand upright but would run out of the balloon. Moved by its
    // height they stay inside: what is 125 up in the label's pivot lies at 260 - 125 = 135 in the
    // balloon.
    m_textPivot->transform().SetLocalPosition({0, HEIGHT});
}

void Balloon::SetFukidashiSize(int32_t chars, float tail) {
    // Ten characters give (10 - 8) * 40 + 350 = 430. The middle then runs from -2 to 428 and the
    // right end starts at 426, so both seams overlap by 2.
    const int32_t width = (chars - DEFAULT_CHARS) * TXT_SIZE + DEFAULT_WIDTH;
    fukidashi[0]->SetImageSize(fukidashi[0]->width(), HEIGHT);
    fukidashi[1]->SetImageSize(width, HEIGHT);
    fukidashi[2]->SetImageSize(fukidashi[2]->width(), HEIGHT);
    fukidashi[2]->transform().SetLocalPosition({static_cast<float>(width - 4), 0});
    fukidashi[3]->transform().SetLocalPosition({tail, 8.8f});
}

Routine Balloon::ShowFukidashi(std::string_view text, float standing) {
    return talk->Say(std::string(text), standing, LABEL_POS, false);
}

Routine Balloon::Hide() { return talk->Close(); }

}  // namespace game::vezuhige
