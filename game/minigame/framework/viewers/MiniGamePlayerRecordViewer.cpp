/*
 * Shows a player's result on two boards: his record on the left side, his points on the right, and
 * then what the bear has to say. SetParam comes first and sets up the values, the unit and the
 * messages, and Show then plays the entrance side by side. One table decides how each kind of
 * record is written, and a kind that is not in it counts as having no number. Both sides are
 * built, reset and moved by the same code, and differ only in their two constant descriptions.
 * Refresh puts everything back at its start outside the view, so Init, Show and Hide all go
 * through it.
 */
#include "game/minigame/framework/viewers/MiniGamePlayerRecordViewer.h"

#include "engine/draw/SpriteMask.h"
#include "engine/kernel/Log.h"
#include "game/core/Constants.h"
#include "game/master/ServerMiniGameMstData.h"
#include "game/minigame/framework/viewers/ViewerParts.h"
#include "game/scene/BaseSceneController.h"
#include "game/sound/SoundManager.h"
#include "game/ui/CharacterZovuve.h"
#include "game/ui/UIFukidashiObject.h"
#include "game/ui/VudirivuzAduzur.h"

namespace game {

// What the two sides differ in. The hostess comes from the left, the bear from the right.
struct MiniGamePlayerRecordViewer::SideLook {
    // Names the side's objects in the scene, with a suffix for its character and its mask.
    std::string_view name;
    Vec3 pos;
    float side;  // -1: comes from the left, and so does its board
    Vec3 characterPos;
    float characterScale, characterTilt;
    // A negative x scale mirrors the mask, and has to go together with a flipped frame.
    Vec3 maskPos, maskScale;
    UIBasicSprite::Flip frameFlip;
    std::string_view board, balloon, word;
    Pivot boardPivot;
    // Each is relative to its own parent: the board to the side's root, the balloon and the number
    // to the board, and the word to the balloon.
    Vec3 boardPos, balloonPos, wordPos, numberPos;
    float numberTilt, numberScale;
    int32_t spacing;
};

constexpr MiniGamePlayerRecordViewer::SideLook MiniGamePlayerRecordViewer::KIROKU{
    .name = "Dirovu",
    .pos = CHAR_1_POS,
    .side = -1.0f,
    .characterPos = {},
    .characterScale = 1.0f,
    .characterTilt = 4.5f,
    .maskPos = {0, 70},
    .maskScale = {2.5f, 2.5f, 1.0f},
    .frameFlip = UIBasicSprite::Flip::NOTHING,
    .board = "kiroku_board",
    .balloon = "kiroku_fukidasi",
    .word = "txt_kiroku",
    .boardPivot = Pivot::LEFT,
    .boardPos = KIROKU_BG_POS,
    .balloonPos = KIROKU_FUKIDASHI_POS,
    .wordPos = {-9, 9},
    .numberPos = NUMLABEL_KIROKU_POS,
    .numberTilt = 8.0f,
    .numberScale = 1.0f,
    .spacing = NUMLABEL_KIROKU_SPACING_X,
};
// The mirror image of the record's side: mask and frame are flipped, the board hangs on its right
// edge, and the side value is positive.
constexpr MiniGamePlayerRecordViewer::SideLook MiniGamePlayerRecordViewer::POINT{
    .name = "Zovuve",
    .pos = CHAR_2_POS,
    .side = 1.0f,
    .characterPos = {6, 8},
    .characterScale = 0.8f,
    .characterTilt = -4.0f,
    .maskPos = {0, 70},
    .maskScale = {-2.5f, 2.5f, 1.0f},
    .frameFlip = UIBasicSprite::Flip::HORIZONTALLY,
    .board = "point_board_hyouka",
    .balloon = "point_fukidasi",
    .word = "txt_point",
    .boardPivot = Pivot::RIGHT,
    .boardPos = POINT_BG_POS,
    .balloonPos = POINT_FUKIDASHI_POS,
    .wordPos = {-9, 7},
    .numberPos = NUMLABEL_POINT_POS,
    .numberTilt = 7.0f,
    .numberScale = NUMLABEL_POINT_SCALE,
    .spacing = NUMLABEL_POINT_SPACING_X,
};

namespace {

using ValueType = MiniGamePlayerRecordViewer::ValueType;
using NumberType = CommonNumberLabel::ValueType;

constexpr std::string_view ATLAS = "UIMiniGame";
constexpr std::string_view REMAINING = "のこり";
constexpr float DARKNESS = 0.5f;
constexpr int32_t HOST_WIDTH = 234;  // with everything around it
constexpr float FRAME_SCALE = 1.5f;
constexpr float BOARD_SLIDE = 30.0f;
// A percentage is kept in tenths, so 1000 stands for 100.0.
constexpr int32_t PERCENT_MOST = 1000, PERCENT_FULL = 100;

// Unit: the picture on the board, and the words in a text.
struct RecordForm {
    // The key that FindForm looks for. On a duplicate the first entry would win.
    ValueType type;
    // How the number label reads the whole-number record, such as with one or two decimals or as a
    // time.
    NumberType number;
    std::string_view sprite, unit;
};
// Times have neither picture nor words for a unit, and ShowRecord sees by the empty picture that
// their number goes to another place. A new kind of record needs an entry here, or it is treated
// as having no number.
constexpr RecordForm FORMS[] = {
    {ValueType::KIRO_METER, NumberType::INT, "km", "km"},
    {ValueType::KIRO_METER_F1, NumberType::FLOAT_1, "km", "km"},
    {ValueType::KIRO_METER_F2, NumberType::FLOAT_2, "km", "km"},
    {ValueType::KIRO_METER_H, NumberType::INT, "kmh", "kmh"},
    {ValueType::KIRO_METER_H_F1, NumberType::FLOAT_1, "kmh", "kmh"},
    {ValueType::KIRO_METER_H_F2, NumberType::FLOAT_2, "kmh", "kmh"},
    {ValueType::KIRO_GRAM, NumberType::INT, "kg", "kg"},
    {ValueType::KIRO_GRAM_F1, NumberType::FLOAT_1, "kg", "kg"},
    {ValueType::KIRO_GRAM_F2, NumberType::FLOAT_2, "kg", "kg"},
    {ValueType::METER, NumberType::INT, "m", "m"},
    {ValueType::METER_F1, NumberType::FLOAT_1, "m", "m"},
    {ValueType::METER_F2, NumberType::FLOAT_2, "m", "m"},
    {ValueType::CENTI_METER, NumberType::INT, "cm", "cm"},
    {ValueType::CENTI_METER_F1, NumberType::FLOAT_1, "cm", "cm"},
    {ValueType::CENTI_METER_F2, NumberType::FLOAT_2, "cm", "cm"},
    {ValueType::TIME_MM_SS, NumberType::TIME_mm_ss, "", ""},
    {ValueType::TIME_SS_1_100, NumberType::TIME_ss_1_100, "", ""},
    {ValueType::PERCENT_F1, NumberType::FLOAT_1, "percent", "%"},
    {ValueType::DO, NumberType::INT, "do", "度"},
    {ValueType::DO_F1, NumberType::FLOAT_1, "do", "度"},
    {ValueType::DO_F2, NumberType::FLOAT_2, "do", "度"},
};

// Board, texts and added words all decide by this one lookup whether there is a number, so they
// always agree.
const RecordForm* FindForm(ValueType type) {  // null for what has no number
    for (const RecordForm& form : FORMS)
        if (form.type == type) return &form;
    return nullptr;
}

using ParamType = CommonLabel::ParamType;
constexpr auto LABEL_PARAM_CHARA_MSG =
    CommonLabel::Look{MiniGamePlayerRecordViewer::LABEL_MSG_SIZE, 520, 58}.Bold().Pinned(Pivot::TOP_LEFT);

// Its digits stand close together. The last one ends at the root, before the unit.
void Align(const CommonNumberLabel& label, int32_t spacing) {
    // Moves the centred label left by half its digits' width plus the gaps between them, one fewer
    // than the digits. With 3 digits of size 40 and spacing -10 that is 60 - 20, so x is -40. No
    // digits leave it at 0. The count is that of the value now in the label, so this has to follow
    // each new value.
    const int32_t count = label.GetNumLength();
    const int32_t x = count < 1 ? 0 : -(count * label.GetSize() / 2 + spacing * count - spacing);
    label.transform().SetLocalPosition({static_cast<float>(x), 0.0f});
}

// The number swells a little and settles.
void PrepareNumber(CommonNumberLabel& label) {
    // An old swell or fade would otherwise work against the values set here. The number then stays
    // invisible until ShowNumber.
    label.ClearMyTween();
    label.transform().SetLocalScale(Scale(MiniGamePlayerRecordViewer::NUMLABEL_SHOW_ANIME_SCALE));
    label.SetAlpha(0.0f);
}
void ShowNumber(CommonNumberLabel& label) {
    // Expects PrepareNumber to have run, since it only brings the scale back to 1 from wherever it
    // is.
    MyTween::Add(&label.gameObject(), 0.1f)->Scale(Scale(1.0f), &MyTween::EaseExpoIn);
    label.Fade(0.5f, 1.0f, 0.1f);
}

}  // namespace

void MiniGamePlayerRecordViewer::Init() {
    m_isAnime = false;
    m_spFade = CreateBackdrop(gameObject(), ATLAS);
    // The sides come before everything below, which hangs on their characters and boards.
    CreateSide(m_kiroku, KIROKU);
    CreateSide(m_point, POINT);

    m_dirovu = VudirivuzAduzur::CreateObject(m_kiroku.character.get());
    // Both characters have to obey their side's mask, so that the round frame cuts them off.
    m_dirovu->MaskMode(true);
    m_dirovu->SetAnimeState(VudirivuzAduzur::AnimeState::IDLE_1, false);
    m_dirovu->transform().SetLocalPosition({1, -62});  // her ears stand over the frame
    m_dirovu->transform().SetLocalScale({-0.85f, 0.85f, 1.0f});
    m_zovuve = CharacterZovuve::CreateObject(m_point.character.get());
    m_zovuve->MaskMode(true);
    m_zovuve->SetAnimeState(CharacterZovuve::AnimeState::IDLE_1, false);
    m_zovuve->transform().SetLocalPosition({9, 13});
    m_zovuve->transform().SetLocalScale({0.8f, 0.8f, 1.0f});
    Tilt(*m_zovuve, 8.0f);

    GameObject& board = m_kiroku.board->gameObject();
    m_spKirokuKeisokufunou = CommonSprite::Create(board, ATLAS, "keisokufunou", {280, -23});
    Tilt(*m_spKirokuKeisokufunou, 8.0f);
    // This picture only holds the place, and ShowRecord puts in the one that fits the record.
    m_spKirokuUnit = CommonSprite::Create(board, ATLAS, "cm", {435, -18});
    // Held at its left edge, so a wide unit and a narrow one both start at the same distance from
    // the number.
    m_spKirokuUnit->SetPivot(Pivot::LEFT);
    Tilt(*m_spKirokuUnit, 6.0f);
    m_spKirokuAddText = CommonSprite::Create(board, ATLAS, "nokori", {178, 31});
    m_spPointPt = CommonSprite::Create(m_point.board->gameObject(), ATLAS, "pt", {-92, 4});
    m_spPointPt->SetPivot(Pivot::LEFT);
    CreateSpeech();

    // From here on all parts exist. Refresh, SetParam and the two order setters touch nearly all
    // of them, so none of these calls can move further up.
    Refresh();
    // Starts with a record that has no number and with no game, until the real result is set.
    SetParam(0, ValueType::KEISOKUFUNOU, 0, -1, GameResusltType::NONE, AddTextType::NONE);
    SetDepth(0);
    SetSortingOrder(0);
}

// The side's root carries the character with mask and frame, and next to it the board with
// balloon, word and number. Moving the root moves the whole side, and scaling the board to 0 hides
// everything on it.
void MiniGamePlayerRecordViewer::CreateSide(Side& side, const SideLook& look) {
    side.root = Util::CreateGameObject(&gameObject(), std::string(look.name));
    side.root->transform().SetLocalPosition(look.pos);
    side.character = Util::CreateGameObject(side.root.get(), std::string(look.name) + "Charar");
    side.character->transform().SetLocalPosition(look.characterPos);
    side.character->transform().SetLocalScale(Scale(look.characterScale));
    side.character->transform().SetLocalAngles({0.0f, 0.0f, look.characterTilt});
    side.mask = Util::CreateObject<SpriteMask>(side.character.get(), std::string(look.name) + "SpriteMask");
    side.mask->SetSprite(FindSprite("CommonUI", "chara_mini_frame_in_mask"));
    side.mask->SetAlphaCutoff(0.3f);
    side.mask->SetCustomRange(true);
    side.mask->transform().SetLocalPosition(look.maskPos);
    side.mask->transform().SetLocalScale(look.maskScale);
    side.frame = CommonSprite::Create(*side.character, ATLAS, "chara_mini_frame");
    side.frame->SetFlip(look.frameFlip);
    side.frame->transform().SetLocalScale(Scale(FRAME_SCALE));

    side.board = CommonSprite::Create(*side.root, ATLAS, look.board, look.boardPos);
    side.board->SetPivot(look.boardPivot);
    GameObject& board = side.board->gameObject();
    side.balloon = CommonSprite::Create(board, ATLAS, look.balloon, look.balloonPos);
    side.word = CommonSprite::Create(side.balloon->gameObject(), ATLAS, look.word, look.wordPos);

    // The extra object holds place, tilt and scale, so that the label itself is free for Align,
    // which moves it, and for the swell, which scales it.
    side.numberRoot = Util::CreateGameObject(&board, "RootKirokuNum");
    side.numberRoot->transform().SetLocalPosition(look.numberPos);
    side.numberRoot->transform().SetLocalScale(Scale(look.numberScale));
    side.numberRoot->transform().SetLocalAngles({0.0f, 0.0f, look.numberTilt});
    side.number = CommonNumberLabel::CreateObject(side.numberRoot.get());
    side.number->Init(Pivot::CENTER, 0, CommonNumberLabel::FontType::RECORD_2);
    side.number->SetSpacingX(look.spacing);
}

void MiniGamePlayerRecordViewer::CreateSpeech() {
    // Hangs on the bear's side and so comes in together with him. Refresh keeps it off until
    // Speak.
    m_fukidashi = Util::CreateObject<UIFukidashiObject>(m_point.root.get(), "Fukidashi");
    m_fukidashi->Init(false);
    m_fukidashi->SetSize(620, 100);
    m_fukidashi->FlipArrow(UIBasicSprite::Flip::HORIZONTALLY);
    m_fukidashi->SetArrowParam({200, 48}, -170.0f);
    m_fukidashi->transform().SetLocalPosition({-260, -170});
    Tilt(*m_fukidashi, 4.0f);
    m_fukidashi->m_labelMsg->SetLook(LABEL_PARAM_CHARA_MSG);
    m_fukidashi->m_labelMsg->transform().SetLocalPosition({-270, 30});
}

Order MiniGamePlayerRecordViewer::SetDepth(Order depth) {
    // The order of this list is the order of depth: the backdrop first, then the boards with what
    // lies on them, the frames, the speech balloon, and the numbers last.
    return SetDepths(depth, m_spFade, m_kiroku.board, m_spKirokuKeisokufunou, m_spKirokuUnit,
                     m_spKirokuAddText, m_kiroku.balloon, m_kiroku.word, m_point.board, m_spPointPt,
                     m_point.balloon, m_point.word, m_kiroku.frame, m_point.frame, m_fukidashi,
                     m_kiroku.number, m_point.number);
}

Order MiniGamePlayerRecordViewer::SetSortingOrder(Order sortingOrder) {
    // Puts a character inside its own mask's range. The range begins at the character's first
    // order, the mask takes the one after its last, and the range ends one above that. From 0,
    // with a character that returns 1, the mask gets 1 and the end is 2.
    auto place = [](SpriteMask& mask, auto& host, Order first) {
        mask.SetBackOrder(first);
        const Order next = host.SetBaseSortingOrder(first);
        mask.SetSortingOrder(next);
        return mask.SetFrontOrder(next + 1);
    };
    place(*m_kiroku.mask, *m_dirovu, sortingOrder);
    return place(*m_point.mask, *m_zovuve, sortingOrder + 2);
}

void MiniGamePlayerRecordViewer::SetParam(int32_t record, ValueType valType, int32_t point,
                                          AddTextType addTextType) {
    // For a result without words of the bear: no game is named for the lookup of messages.
    SetParam(record, valType, point, -1, GameResusltType::NONE, addTextType);
}
void MiniGamePlayerRecordViewer::SetParam(int32_t record, ValueType valType, int32_t point,
                                          int32_t minigameId, GameResusltType resultType,
                                          AddTextType addTextType) {
    // Without a message id of its own, the result's number serves as the id.
    SetParam(record, valType, point, minigameId, resultType, static_cast<int32_t>(resultType), addTextType);
}
void MiniGamePlayerRecordViewer::SetParam(int32_t record, ValueType valType, int32_t point,
                                          int32_t minigameId, GameResusltType resultType, int32_t msgId,
                                          AddTextType addTextType) {
    // The messages are looked up here once, and all shorter forms end in the one that takes a
    // ready list.
    SetParam(record, valType, point,
             ServerMiniGameMstData::instance().GetResultMessage(minigameId, resultType, msgId), addTextType);
}

void MiniGamePlayerRecordViewer::SetParam(int32_t record, ValueType valType, int32_t point,
                                          std::optional<std::vector<std::string>> messages,
                                          AddTextType addTextType) {
    // A missing list becomes an empty one, and Show then leaves out the speech.
    m_messages = std::move(messages).value_or(std::vector<std::string>());
    // Takes away the last result's words, which would otherwise stand in the balloon when it is
    // switched on again.
    m_fukidashi->m_labelMsg->SetParam(ParamType::TEXT, "");
    ShowRecord(record, valType);
    // Words such as those for what remains make no sense beside a record without a number, so they
    // are dropped whatever the caller asks for.
    m_addTextType = FindForm(valType) ? addTextType : AddTextType::NONE;
    m_spKirokuAddText->gameObject().SetActive(m_addTextType == AddTextType::NOKORI);
    m_point.number->SetValue(point);
    // Only after both values are set, because the shift depends on how many digits they have.
    Align(*m_kiroku.number, KIROKU.spacing);
    Align(*m_point.number, POINT.spacing);
}

void MiniGamePlayerRecordViewer::ShowRecord(int32_t record, ValueType valType) {
    m_valType = valType;
    const RecordForm* form = FindForm(valType);
    // The picture for a record that can't be measured and the number exclude each other, and the
    // unit needs a number and a picture of its own.
    m_spKirokuKeisokufunou->gameObject().SetActive(!form);
    m_spKirokuUnit->gameObject().SetActive(form && !form->sprite.empty());
    m_kiroku.number->gameObject().SetActive(form);
    if (!form) {
        m_spKirokuKeisokufunou->ClearMyTween();
        // Left invisible, as Show fades it in once the board has arrived.
        m_spKirokuKeisokufunou->SetAlpha(0.0f);
        // The label is off, but still takes the value, because SetParam aligns it in either case.
        m_kiroku.number->SetValue(record);
        return;
    }
    NumberType type = form->number;
    // 999 is written as 99.9, but 1000 and everything above becomes a plain 100 without a decimal.
    if (valType == ValueType::PERCENT_F1 && record >= PERCENT_MOST) {
        record = PERCENT_FULL;
        type = NumberType::INT;
    }
    if (!form->sprite.empty()) m_spKirokuUnit->SetImage(form->sprite);
    // A time has no unit after it, so its number gets a place of its own.
    m_kiroku.numberRoot->transform().SetLocalPosition(form->sprite.empty() ? NUMLABEL_KIROKU_TIME_POS
                                                                           : NUMLABEL_KIROKU_POS);
    m_kiroku.number->SetValueType(type);
    m_kiroku.number->SetValue(record);
    // Hidden again for its entrance. Refresh does this only for the points, so a Show needs a
    // SetParam before it for the record to start unseen.
    PrepareNumber(*m_kiroku.number);
}

void MiniGamePlayerRecordViewer::Refresh() {
    // Half the view plus half the host's width, and 10 to spare. With a view 750 wide that is (750
    // + 234) / 2 + 10 = 502, enough to hide a side completely.
    const auto outside = static_cast<float>((BaseSceneController::ViewWidth() + HOST_WIDTH) / 2 + 10);
    auto reset = [outside](const Side& side, const SideLook& look) {
        Util::ClearMyTween(side.root.get());
        // The sign of the side sends the left one further left and the right one further right.
        side.root->transform().SetLocalPosition(look.pos + Vec3(outside * look.side, 0.0f));
        for (const auto& sprite : {side.board, side.balloon}) {
            sprite->ClearMyTween();
            sprite->SetAlpha(0.5f);
            // Board and balloon both wait 30 towards the outside of the board's place at scale 0.
            // The balloon's own place is reached only in Enter, and at scale 0 the difference
            // can't be seen.
            sprite->transform().SetLocalPosition(look.boardPos + Vec3(BOARD_SLIDE * look.side, 0.0f));
            sprite->transform().SetLocalScale({});
        }
    };
    reset(m_kiroku, KIROKU);
    reset(m_point, POINT);
    PrepareNumber(*m_point.number);
    // Switched off and not just faded, so that an earlier speech is gone before the side comes in
    // again.
    m_fukidashi->gameObject().SetActive(false);
}

void MiniGamePlayerRecordViewer::ShowFade() {
    gameObject().SetActive(true);
    // Takes back the viewer's own offset, so the backdrop stays centred on the parent wherever the
    // viewer is placed.
    m_spFade->transform().SetLocalPosition(-transform().LocalPosition());
    m_spFade->ClearMyTween();
    m_spFade->Fade(0.0f, DARKNESS, 0.3f);
}

void MiniGamePlayerRecordViewer::Enter(const Side& side, const SideLook& look) {
    // Starts from where Refresh has left the side, so each Enter needs a Refresh before it.
    MyTween::Add(side.root.get(), 0.1f)->Move(look.pos, &MyTween::EaseExpoIn);
    auto open = [](CommonSprite& sprite, Vec3 pos, float delay) {
        MyTween::Add(&sprite.gameObject(), 0.15f, delay)
            ->FadeUIWidget(0.0f, 1.0f)
            ->Scale(Scale(1.0f), &MyTween::EaseBackOut)
            ->Move(pos, &MyTween::EaseBackOut);
    };
    // The board is done after 0.075 + 0.15 = 0.225 seconds, the balloon after 0.125 + 0.15 =
    // 0.275. Show waits just that long before it brings in the number, so a change here has to be
    // made there too.
    open(*side.board, look.boardPos, 0.075f);
    open(*side.balloon, look.balloonPos, 0.125f);
    Sound(SeType::MINIGAME_RESULT_GONG);
}

Routine MiniGamePlayerRecordViewer::Show() {
    gameObject().SetActive(true);
    // Makes the entrance repeatable, even when an earlier one was cut short.
    Refresh();
    // Stays set through both sides and the speech, and is cleared at the end or by Hide.
    m_isAnime = true;
    Enter(m_kiroku, KIROKU);
    // Until the balloon, the last part of the side, has opened.
    co_await Seconds(0.275f);
    if (m_valType == ValueType::KEISOKUFUNOU) {
        m_spKirokuKeisokufunou->Fade(1.0f, 0.1f);
    } else {
        ShowNumber(*m_kiroku.number);
    }
    // The number's own entrance takes 0.1 seconds, and the second side waits for it. Both sides
    // together take 0.75 seconds before any speech.
    co_await Seconds(0.1f);

    Enter(m_point, POINT);
    co_await Seconds(0.275f);
    ShowNumber(*m_point.number);
    co_await Seconds(0.1f);

    // Show returns only when the bear has finished, so the length of the messages adds to the time
    // a caller waits.
    if (!m_messages.empty()) co_await Speak();
    m_isAnime = false;
}

Routine MiniGamePlayerRecordViewer::Speak() {
    m_fukidashi->gameObject().SetActive(true);
    Sound(SeType::COMMON_TALK_2);
    for (size_t i = 0; i < m_messages.size(); ++i) {
        // From the second message on, the old text fades out first. The first has nothing to
        // replace.
        if (i > 0) {
            m_fukidashi->m_labelMsg->Fade(0.0f, 0.3f);
            co_await Seconds(0.3f);
        }
        // The bear talks only while the letters run, and rests during the fade and after the last
        // message.
        m_zovuve->SetAnimeState(CharacterZovuve::AnimeState::IDLE_1_TALK, true);
        // Undoes the fade before, without which every message but the first would be invisible.
        m_fukidashi->m_labelMsg->SetAlpha(1.0f);
        m_fukidashi->m_labelMsg->SetParam(ParamType::TEXT, m_messages[i]);
        m_fukidashi->m_labelMsg->AutoMessage();
        // The next message starts its fade as soon as this one is written out. The last stays in
        // the open balloon until Refresh.
        co_await Until([this] { return m_fukidashi->m_labelMsg->IsEndAutMessage(); });
        m_zovuve->SetAnimeState(CharacterZovuve::AnimeState::IDLE_1, true);
    }
}

void MiniGamePlayerRecordViewer::Hide() {
    // Nothing to put back when the viewer is off already, so this can be called at any time after
    // Init.
    if (!gameObject().ActiveSelf()) return;
    m_isAnime = false;
    m_spFade->ClearMyTween();
    m_spFade->SetAlpha(0.0f);
    // Also stops the running tweens of the sides, so that none goes on when the viewer is shown
    // again.
    Refresh();
    gameObject().SetActive(false);
}

std::string MiniGamePlayerRecordViewer::StrRecord(int32_t record, ValueType valType) {
    // Formats any record without touching the boards: 123 as kilometres with one decimal gives
    // 12.3km. The cap at 100 percent belongs to ShowRecord and is not applied here.
    const RecordForm* form = FindForm(valType);
    return form ? CommonNumberLabel::ToText(record, form->number) + std::string(form->unit)
                : std::string(Constants::RESULT_FAILD_RECORD);
}
std::string MiniGamePlayerRecordViewer::StrRecord() const {
    const RecordForm* form = FindForm(m_valType);
    // Reads the text from the board's label, so it matches what the player sees, including the
    // capped percentage. It is valid for the record of the last SetParam.
    return form ? m_kiroku.number->GetStringValue() + std::string(form->unit)
                : std::string(Constants::RESULT_FAILD_RECORD);
}
std::string MiniGamePlayerRecordViewer::StrRecordNokori() const {
    // The word goes only before a real number. A failed record keeps its plain text.
    return FindForm(m_valType) ? std::string(REMAINING) + StrRecord() : StrRecord();
}

}  // namespace game
