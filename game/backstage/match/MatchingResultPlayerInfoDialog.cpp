/*
 * Lays out a player's page from pictures, labels and three buttons, then fills it from a user's
 * data. Init must run first, since SetUser, Show and the click setters use the parts it makes.
 * Each picture goes through one helper that also notes it in m_pictures, and SetDepthDialog later
 * hands out sorting orders along that list, so the order of creation decides what covers what.
 * SetUser may be called again for another player, as it overwrites each text and the photo.
 */
#include "game/backstage/match/MatchingResultPlayerInfoDialog.h"

#include "game/master/ServerMiniGameMstData.h"
#include "game/master/ServerQuestionMstData.h"
#include "game/record/UserRecordCommonData.h"
#include "game/ui/CommonButton3.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;

constexpr float PLAYER_SCALE = 0.8f;
constexpr Vec3 PLAYER_ROT{0.0f, 0.0f, 8.0f};
constexpr Vec3 PLAYER_ROT_OUT{0.0f, 0.0f, 15.0f};
constexpr std::string_view UNKNOWN = "不明";
constexpr auto LABEL_PARAM_PLAYER = CommonLabel::Look{32, 340, 35}.In(CommonLabel::FontType::MONOSPACED);
constexpr auto LABEL_PARAM_NICK_NAME = CommonLabel::Look{40, 360, 86, WHITE}
                                           .Outlined(BLACK, 2, CommonLabel::Effect::OUTLINE)
                                           .In(CommonLabel::FontType::MONOSPACED)
                                           .Lines(1)
                                           .Pinned(Pivot::LEFT);

// Goes from the user's answer to the birthplace question to the name of that answer. If the user
// gave none, or the master data has no such answer, the result is UNKNOWN.
std::string HomeOf(const UserInfoData& user) {
    constexpr auto QUESTION = ServerQuestionMstData::ID::BIRTH_PLACE;
    const int32_t* id = user.m_questionData.Find(static_cast<int32_t>(QUESTION));
    auto answer = id ? ServerQuestionMstData::instance().GetAnswerData(QUESTION, *id) : nullptr;
    return answer ? answer->m_name : std::string(UNKNOWN);
}

std::string NameOf(const UserRecordCommonData::MiniGameRecordData* record) {
    auto row = record ? ServerMiniGameMstData::instance().GetDataFromId(record->m_minigameId, true) : nullptr;
    return row ? row->m_name : std::string(UNKNOWN);
}

}  // namespace

// The parent sets only the place. What is made later is drawn higher, even under another parent.
CommonSprite* MatchingResultPlayerInfoDialog::Picture(GameObject& parent, std::string_view image, Vec3 pos,
                                                      float angle) {
    CommonSprite* sprite = CommonSprite::Create(parent, "UI", image, pos);
    sprite->transform().SetLocalAngles({0.0f, 0.0f, angle});
    m_pictures.push_back(sprite);
    return sprite;
}

CommonLabel* MatchingResultPlayerInfoDialog::Text(GameObject& parent, std::string_view key, Vec3 pos) {
    CommonLabel* label = CommonLabel::Create(parent, LABEL_PARAM_PLAYER);
    label->transform().SetLocalPosition(pos);
    AddLabel(std::string(key), label, false);
    return label;
}

// The caption is also the key under which the button is registered, so captions must differ from
// each other.
CommonButton3* MatchingResultPlayerInfoDialog::AddCardButton(std::string_view text, Vec3 pos,
                                                             Action<> onClick) {
    auto* button = CommonButtonBase::CreateObject<CommonButton3>(&gameObject());
    button->Init();
    button->SetText(text, 32, 0.0f, 0.0f);
    button->SetClickAction(std::move(onClick));
    button->transform().SetLocalPosition(pos);
    AddButton(std::string(text), button);
    return button;
}

// The base's form of Init builds the same page with empty actions and ignores both arguments. The
// actions can follow through the click setters.
void MatchingResultPlayerInfoDialog::Init(bool, float) { Init({}, {}, {}); }

void MatchingResultPlayerInfoDialog::Init(Action<> onFriend, Action<> onBlock, Action<> onClose) {
    CommonDialog::Init(false, 1.0f);
    CommonSprite* title = Picture(gameObject(), "tape_syougou", {160.0f, 250.0f});
    m_labelNickName = Text(title->gameObject(), "title", {});
    m_labelNickName->SetLook(LABEL_PARAM_NICK_NAME);
    m_labelNickName->transform().SetLocalPosition({-160.0f, -10.0f});

    CommonSprite* sheet = Picture(gameObject(), "looseleaf_dialog", {160.0f, 45.0f}, -4.0f);
    sheet->SetSpriteType(UIBasicSprite::Type::SLICED);
    sheet->SetImageSize(400, 200);
    CommonSprite* top = Picture(sheet->gameObject(), "looseleaf_line_1", {0.0f, 70.0f});
    top->SetSpriteType(UIBasicSprite::Type::TILED);
    top->SetPivot(Pivot::TOP);
    top->SetImageSize(380, top->height());
    // The rules are 50 apart, and each text row below sits 25 above its rule: 60 over 35, 10 over
    // -15, -40 over -65.
    for (float y : {35.0f, -15.0f, -65.0f}) {
        CommonSprite* rule = Picture(sheet->gameObject(), "looseleaf_line_2", {0.0f, y});
        rule->SetSpriteType(UIBasicSprite::Type::TILED);
        rule->SetImageSize(380, rule->height());
    }
    auto row = [&](std::string_view key, float y) {
        CommonLabel* label = Text(sheet->gameObject(), key, {});
        label->SetParam(ParamType::PIVOT, Pivot::LEFT);
        label->transform().SetLocalPosition({-172.0f, y});
        return label;
    };
    m_labelArea = row("area", 60.0f);
    m_labelSpecialty = row("specialty", 10.0f);
    m_labelWeek = row("weak", -40.0f);

    m_spPlayerBg = Picture(gameObject(), "player_bord", {-220.0f, 264.0f}, PLAYER_ROT.z);
    m_spPlayerBg->SetSpriteType(UIBasicSprite::Type::SLICED);
    // With the pivot at the top, where the pin is placed too, the board turns about its pin when
    // Show swings it.
    m_spPlayerBg->SetPivot(Pivot::TOP);
    m_spPlayerBg->SetImageSize(370, 440);
    m_spPlayerBg->transform().SetLocalScale(Scale(PLAYER_SCALE));
    GameObject& board = m_spPlayerBg->gameObject();
    CommonSprite* name = Picture(board, "tape_chickenyarou", {0.0f, -390.0f});
    m_labelPlayerName = Text(name->gameObject(), "name", {});
    m_labelPlayerName->textLabel->SetMarkUp(false);  // a name shows its brackets
    CommonSprite* frame = Picture(board, "face_bord", {4.0f, -190.0f});
    m_texAvatar = Util::CreateObject<TextureWidget>(&frame->gameObject(), "TexAvatar");
    m_texAvatar->SetSize(220, 220);
    m_texAvatar->transform().SetLocalPosition({0.0f, -35.0f});
    // SetDepthDialog looks for this name to find the place of the photo, so the two must change
    // together.
    Picture(frame->gameObject(), "chicken_face_off", {});
    Picture(board, "pin", {});
    // It belongs to the sheet but is made after the board, so that it also lies above the board's
    // pictures.
    Picture(sheet->gameObject(), "tape_player_3", {0.0f, 130.0f}, 98.0f);

    m_buttonFriend = AddCardButton("友達申請", {150.0f, -170.0f}, std::move(onFriend));
    m_buttonBlock = AddCardButton("ブロック", {-150.0f, -170.0f}, std::move(onBlock));
    m_buttonClose = AddCardButton("閉じる", {0.0f, -275.0f}, std::move(onClose));
    SetSize(DIALOG_WIDTH, DIALOG_HEIGHT);
    SetDepth(0);
}

// The face lies in its frame, under the picture that comes after it.
Order MatchingResultPlayerInfoDialog::SetDepthDialog(Order depth) {
    depth = CommonDialog::SetDepthDialog(depth);
    for (const auto& picture : m_pictures) {
        // The photo is no CommonSprite and so is not in the list. It takes one order just before
        // the picture that covers it: with depth at 20 the photo gets 20 and the picture starts at
        // 21.
        if (picture->GetSpName() == "chicken_face_off") m_texAvatar->SetDepth(depth++);
        depth = picture->SetDepth(depth);
    }
    return depth;
}

// The animation asked for is ignored; the page comes in from the right in each case.
void MatchingResultPlayerInfoDialog::Show(float time, ViewAnimeType) {
    CommonDialog::Show(time, ViewAnimeType::RIGHT_IN_OUT_EASE_BACK);
    // Turned out to 15 degrees on each call, because after an earlier Show the board rests at 8
    // and would have nothing to swing.
    m_spPlayerBg->transform().SetLocalAngles(PLAYER_ROT_OUT);
    MyTween::Add(&m_spPlayerBg->gameObject(), time, 0.1f)->Rotate(PLAYER_ROT, &MyTween::EaseBackOut);
}

void MatchingResultPlayerInfoDialog::Hide(float time, ViewAnimeType) {
    CommonDialog::Hide(time, ViewAnimeType::RIGHT_IN_OUT_EASE_BACK);
}

void MatchingResultPlayerInfoDialog::SetClickActionFriend(Action<> action) {
    m_buttonFriend->SetClickAction(std::move(action));
}
void MatchingResultPlayerInfoDialog::SetClickActionBlock(Action<> action) {
    m_buttonBlock->SetClickAction(std::move(action));
}
void MatchingResultPlayerInfoDialog::SetClickActionClose(Action<> action) {
    m_buttonClose->SetClickAction(std::move(action));
}

// Strength and weakness are the games with the highest and the lowest average score. Without
// records both stay null and show as UNKNOWN.
void MatchingResultPlayerInfoDialog::SetUser(const UserInfoData& user) {
    m_userId = user.m_userId;
    m_texAvatar->SetTexture(user.m_texAvatar);
    m_labelPlayerName->SetParam(ParamType::TEXT, user.m_userName);
    m_labelNickName->SetParam(ParamType::TEXT, user.m_twoName);
    m_labelArea->SetParam(ParamType::TEXT, "なわばり：" + HomeOf(user));

    const UserRecordCommonData::MiniGameRecordData *best = nullptr, *worst = nullptr;
    const auto records = UserRecordCommonData::instance().GetMiniGameRecord(m_userId);
    if (records)
        for (const auto& [id, record] : *records) {
            // The best must beat 0, while the first record always starts as the worst. Averages of
            // 0, 70 and 40 give 70 as best and 0 as worst; if all are 0, there is a weakness but
            // no strength. On a tie the one found first stays, and a single game above 0 is both.
            if (record->m_avgScore() > (best ? best->m_avgScore() : 0)) best = record.get();
            if (!worst || record->m_avgScore() < worst->m_avgScore()) worst = record.get();
        }
    m_labelSpecialty->SetParam(ParamType::TEXT, "得意：" + NameOf(best));
    m_labelWeek->SetParam(ParamType::TEXT, "苦手：" + NameOf(worst));
}

}  // namespace game
