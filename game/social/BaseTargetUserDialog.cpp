/*
 * Builds the card from a board with the name, a window with three profile rows and the costume,
 * and fills in its texts. Init has to run first, because the setters and SetDepthDialog use the
 * parts it creates. The battle record goes from the stored scores through CalcBattleRecord to two
 * ids, which then become mini-game titles or the text for unknown.
 */
#include "game/social/BaseTargetUserDialog.h"

#include <algorithm>
#include <limits>

#include "engine/kernel/Log.h"
#include "game/master/ServerMiniGameMstData.h"
#include "game/net/IconDataManager.h"
#include "game/record/UserRecordCommonData.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;

constexpr auto LABEL_PARAM_COMMON =
    CommonLabel::Look{}.Outlined(WHITE, 2).Heavy().Italic().Spaced(0).Pinned(Pivot::LEFT);
constexpr auto LABEL_PARAM_BOARD_TOP = LABEL_PARAM_COMMON.Sized(26, 416, 26).Colored(Color::Rgb(0xD10930));
constexpr auto LABEL_PARAM_BOARD_BOTTOM =
    LABEL_PARAM_COMMON.Sized(34, 204, 34).Colored(Color{0.12f, 0.12f, 0.12f});
constexpr auto LABEL_PARAM_FUKIDASHI = LABEL_PARAM_COMMON.Sized(30, 330, 30).Colored(Color::Rgb(0x12366B));

// The picture of a row, and its text beside it.
struct ProfileRow {
    // Pointers to members let Init fill the three pairs of fields in one loop. The key is the one
    // under which the label is registered with the dialog.
    Ref<CommonSprite> BaseTargetUserDialog::* icon;
    Ref<CommonLabel> BaseTargetUserDialog::* label;
    std::string_view name, image, key;
    float y;
};
constexpr float ICON_X = -175.0f, TEXT_X = -65.0f;
constexpr ProfileRow PROFILE_ROWS[] = {
    {&BaseTargetUserDialog::m_spArea, &BaseTargetUserDialog::m_labelArea, "area", "syozoku",
     BaseTargetUserDialog::LABEL_KEY_AREA, 55.0f},
    {&BaseTargetUserDialog::m_spStrong, &BaseTargetUserDialog::m_labelStrong, "strong", "tokui",
     BaseTargetUserDialog::LABEL_KEY_STRONG, -25.0f},
    {&BaseTargetUserDialog::m_spWeak, &BaseTargetUserDialog::m_labelWeak, "weak", "futokui",
     BaseTargetUserDialog::LABEL_KEY_WEAK, -102.0f},
};

CommonSprite* MakeSprite(GameObject& parent, std::string_view name, std::string_view atlas,
                         std::string_view image, Vec3 pos) {
    CommonSprite* sprite = CommonSprite::Create(parent, atlas, image, pos);
    sprite->gameObject().SetName(std::string(name));
    return sprite;
}

CommonLabel* MakeLabel(GameObject& parent, std::string_view name, const CommonLabel::Look& look, Vec3 pos,
                       float angle = 0.0f) {
    CommonLabel* label = CommonLabel::Create(parent, look);
    label->gameObject().SetName(std::string(name));
    label->transform().SetLocalPosition(pos);
    label->transform().SetLocalAngles({0.0f, 0.0f, angle});
    return label;
}

// An id without a row gives the text for unknown, so callers needn't check the id first.
std::string MiniGameName(int32_t id) {
    auto row = ServerMiniGameMstData::instance().GetDataFromId(id, true);
    return row ? row->m_title : std::string(BaseTargetUserDialog::UNKNOWN);
}

}  // namespace

void BaseTargetUserDialog::Init(bool createDefaultLabelFlg) {
    // Both fields refer to one sprite: what is done to the dialog's background is done to the
    // board.
    m_spBg = m_spBoard = MakeSprite(gameObject(), "board", "UI", "user_board", {0.0f, 280.0f});
    m_spFukidashi = MakeSprite(gameObject(), "fukidashi", "UI", "friend_fukidasi_window_base", FUKIDASHI_POS);
    m_spFukidashi->SetSpriteType(UIBasicSprite::Type::SLICED);
    m_spFukidashi->SetImageSize(FUKIDASHI_WIDTH, FUKIDASHI_HEIGHT);
    InitCommon(createDefaultLabelFlg, DEFAULT_MESSAGE_LABEL_PARAM);
    SetSize();

    GameObject& board = m_spBoard->gameObject();
    m_labelBoardTop = MakeLabel(board, "label_top", LABEL_PARAM_BOARD_TOP, {-116.0f, 5.0f}, 2.08f);
    m_labelBoardBottom = MakeLabel(board, "label_bottom", LABEL_PARAM_BOARD_BOTTOM, {-124.0f, -34.0f}, 1.12f);
    m_labelBoardBottom->textLabel->SetMarkUp(false);  // a name shows its brackets
    AddLabel(std::string(LABEL_KEY_BOARD_TOP), m_labelBoardTop.get(), false);
    AddLabel(std::string(LABEL_KEY_BOARD_BOTTOM), m_labelBoardBottom.get(), false);
    GameObject& window = m_spFukidashi->gameObject();
    for (const ProfileRow& row : PROFILE_ROWS) {
        this->*row.icon = MakeSprite(window, row.name, "Ranking", row.image, {ICON_X, row.y});
        this->*row.label =
            MakeLabel(window, "label_" + std::string(row.name), LABEL_PARAM_FUKIDASHI, {TEXT_X, row.y});
        AddLabel(std::string(row.key), (this->*row.label).get(), false);
    }

    m_kigurumi = Kigurumi::CreateObject(&gameObject());
    // The rest of the card is built by now and works without a costume; SetSortingOrder then gives
    // back the order it got.
    if (!m_kigurumi) return;
    m_kigurumi->gameObject().SetName("kigurumi");
    m_kigurumi->Init();
    m_kigurumi->SetAvatar(IconDataManager::instance().LoadingIcon());
    m_kigurumi->transform().SetLocalPosition({-221.0f, 279.0f});
    m_kigurumi->transform().SetLocalScale({0.35f, 0.35f, 0.35f});
    m_kigurumi->transform().SetLocalAngles({0.0f, 0.0f, 4.5f});
}

// Resizes the default label. The window keeps the size it got in Init, and the flag for the hit
// size is ignored.
void BaseTargetUserDialog::SetSize(int32_t width, int32_t height, bool) { SetLabelSize(width, height); }

Order BaseTargetUserDialog::SetSortingOrder(Order sortingOrder) {
    return m_kigurumi ? m_kigurumi->SetBaseSortingOrder(sortingOrder) : sortingOrder;
}

Order BaseTargetUserDialog::SetDepthDialog(Order depth) {
    return SetDepths(depth, m_spBoard, m_spFukidashi, m_spArea, m_spStrong, m_spWeak);
}

void BaseTargetUserDialog::SetTexts(std::string_view boardTop, std::string_view name, std::string_view area) {
    auto write = [](CommonLabel& label, std::string_view text) {
        label.SetParam(ParamType::TEXT, text.empty() ? UNKNOWN : text);
    };
    write(*m_labelBoardTop, boardTop);
    write(*m_labelBoardBottom, name);
    write(*m_labelArea, area);
}

void BaseTargetUserDialog::SetBattleRecord(int32_t userId) {
    // CalcBattleRecord doesn't touch these when there are no records, so -1 is what gets looked up
    // then.
    int32_t strong = -1, weak = -1;
    CalcBattleRecord(userId, strong, weak);
    m_labelStrong->SetParam(ParamType::TEXT, MiniGameName(strong));
    m_labelWeak->SetParam(ParamType::TEXT, MiniGameName(weak));
}

void BaseTargetUserDialog::CalcBattleRecord(int32_t userId, int32_t& maxMiniGameId, int32_t& minMiniGameId) {
    auto records = UserRecordCommonData::instance().GetMiniGameRecord(userId);
    if (!records) {
        if constexpr (DEVELOPMENT) LogInfo("None RecordData");
        return;
    }
    // These starts let the first weight above 0 become the best, and the first one below the
    // largest float the worst. If all averages are 0, nothing beats the best's start:
    // maxMiniGameId keeps the caller's value while minMiniGameId is set. A single record with a
    // weight above 0 gives the same id for both.
    float best = 0.0f, worst = std::numeric_limits<float>::max();
    for (const auto& [id, record] : *records) {
        // Two plays with an average of 80 weigh 2 / 5 * 80 = 32, five plays with an average of 50
        // weigh 50, so the second game is the better one. The clamp keeps more than five plays
        // from adding weight, and the casts keep 2 / 5 from becoming 0.
        const float trust = std::clamp(
            static_cast<float>(record->m_playNum) / static_cast<float>(PLAY_NUM_LIMIT), 0.0f, 1.0f);
        const float weight = trust * static_cast<float>(record->m_avgScore());
        // The comparisons are strict, so of equal weights the one met first stays.
        if (weight > best) best = weight, maxMiniGameId = record->m_minigameId;
        if (weight < worst) worst = weight, minMiniGameId = record->m_minigameId;
    }
}

}  // namespace game
