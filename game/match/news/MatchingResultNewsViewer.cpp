/*
 * Builds the newspaper page that reports a match, fills it in and lets it spin onto the screen.
 * Init has to come first: it creates a block each for the winner, the runners-up and the loser,
 * every one with a back panel, masked figures and a front panel, which SetSortingOrder stacks in
 * that order. SetPlayerInfo, SetPlayerInfoSomeRank and SetNewsData then set faces, names and
 * points, hide places that nobody took, and end in Print, which writes the texts. Show plays the
 * entrance until it has run through once and afterwards just puts the page in place.
 */
#include "game/match/news/MatchingResultNewsViewer.h"

#include "engine/base/Text.h"
#include "engine/draw/SpriteMask.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/kernel/Log.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Assets.h"
#include "game/core/ConstantsColor.h"
#include "game/core/ConstantsType.h"
#include "game/core/Util.h"
#include "game/core/ViewArea.h"
#include "game/master/ServerData.h"
#include "game/net/RPCManager.h"
#include "game/sound/SoundManager.h"
#include "game/ui/CommonNumberLabel.h"
#include "game/ui/CommonSprite.h"
#include "game/ui/Kigurumi.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;
using Effect = CommonLabel::Effect;
using FontType = CommonLabel::FontType;

constexpr std::string_view ATLAS = "UIMiniGame";
constexpr std::string_view DATE_FORMAT = "宇宙暦　{0}年　{1}月　{2}日";
constexpr int32_t MARGIN = 20;            // of the paper within the page's size
constexpr float PAGE_TOP = 670.0f;        // of the paper
constexpr int32_t AD_VIEW_HEIGHT = 1454;  // lower views have no room for advertisements
constexpr float COLUMN = -90.0f;          // upright writing

constexpr Color PAPER{0.9411765f, 0.9411765f, 0.9411765f};
constexpr Color RANK_1_BG{0.04313726f, 0.3294118f, 0.6784314f};
constexpr Color RANK_2_CAPTION{0.3294118f, 0.6705883f, 0.9294118f};
constexpr Color RANK_2_POINT{0.5843138f, 0.8862746f, 1.0f};
constexpr Color BIRI_BG{0.4627451f, 0.3411765f, 0.5058824f};
constexpr Color BIRI_CAPTION_BG{0.1921569f, 0.1764706f, 0.3411765f};
constexpr Color BIRI_POINT{0.9137256f, 0.654902f, 0.2666667f};
constexpr Color LINE{0.2f, 0.2f, 0.3f};
constexpr Color ORANGE{1.0f, 0.8078431f, 0.0f};
constexpr Color RED{1.0f, 0.0f, 0.0f};

// Where the hosts stand among the runners-up when places are empty.
struct HostPlaces {
    Vec3 hostess, bear;
};
// Indexed by Type, so the rows must follow its values. The second row puts both hosts side by side
// around x = -242, the spot of the third place in InitRunners; the last row gives each a spot of
// its own, at -242 and at 2, where third and second would stand.
constexpr HostPlaces SP_CHAR_POS[] = {
    {{}, {}}, {{-295.0f, -32.0f}, {-180.0f, -32.0f}}, {{-242.0f, -32.0f}, {2.0f, -32.0f}}};

constexpr CommonLabel::Look Shout(int32_t size, int32_t width, int32_t height, Color color) {
    return CommonLabel::Look{size, width, height, color}.Heavy().Spaced(0);
}
constexpr CommonLabel::Look Column(int32_t size, int32_t width, int32_t height, Color color) {
    return Shout(size, width, height, color).Vertical().Pinned(Pivot::LEFT);
}
constexpr CommonLabel::Look Article(int32_t width, int32_t height) {
    return CommonLabel::Look{28, width, height}.Bold().Spaced(12).Vertical().Pinned(Pivot::TOP_LEFT);
}

void Write(const Ref<CommonLabel>& label, std::string_view text) { label->SetParam(ParamType::TEXT, text); }

std::shared_ptr<const Sprite> Solid() {
    return Assets::LoadResSprite("Textures/Sprites/UI/", "MiniGameUI", "common_solid");
}

// The pointer doesn't own the entry. Use it within the call and don't store it; it is null for a
// user without info, which callers have to check.
const UserInfoData* InfoOf(int32_t userId) { return UserInfoList::instance().GetUserInfoData(userId).get(); }

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Parts

CommonSprite* MatchingResultNewsViewer::Picture(GameObject& parent, std::string_view image, Vec3 pos,
                                                float scale) {
    CommonSprite* sprite = CommonSprite::Create(parent, ATLAS, image, pos);
    sprite->transform().SetLocalScale(Scale(scale));
    m_sprites.push_back(sprite);
    return sprite;
}

CommonSprite* MatchingResultNewsViewer::Plate(GameObject& parent, Vec3 pos, int32_t width, int32_t height,
                                              Color color) {
    CommonSprite* plate = Picture(parent, "common_solid", pos);
    plate->SetSpriteType(UIBasicSprite::Type::SLICED);
    plate->SetImageSize(width, height);
    plate->SetColor(color);
    return plate;
}

CommonLabel* MatchingResultNewsViewer::Text(GameObject& parent, const CommonLabel::Look& look, Vec3 pos,
                                            float angle) {
    CommonLabel* label = CommonLabel::Create(parent, look);
    label->transform().SetLocalPosition(pos);
    label->transform().SetLocalAngles({0.0f, 0.0f, angle});
    m_labels.push_back(label);
    return label;
}

// Returns null if no figure could be created. The places keep that null, and SetFace, SetActive
// and SetSortingOrder check for it.
Kigurumi* MatchingResultNewsViewer::Figure(GameObject& parent, Vec3 pos, float scale, float angle) {
    Kigurumi* figure = Kigurumi::CreateObject(&parent);
    if (!figure) return nullptr;
    figure->Init();
    figure->MaskMode(true);
    figure->transform().SetLocalPosition(pos);
    figure->transform().SetLocalScale(Scale(scale));
    figure->transform().SetLocalAngles({0.0f, 0.0f, angle});
    return figure;
}

// The number ends where its unit begins.
CommonNumberLabel* MatchingResultNewsViewer::Points(GameObject& parent, std::string_view unit, Vec3 pos,
                                                    float scale, Color color) {
    // The unit is the parent of the number, so both move and scale together: at a scale of 0.8 the
    // offset of 10 below becomes 8. Their pivots face each other, which makes longer numbers grow
    // to the left while the unit stays where it is.
    CommonSprite* sprite = Picture(parent, unit, pos, scale);
    sprite->SetPivot(Pivot::BOTTOM_LEFT);
    sprite->SetColor(color);
    auto* points = CommonNumberLabel::CreateObject(&sprite->gameObject());
    points->Init(
        Pivot::BOTTOM_RIGHT, 9999,
        unit == "num_48x58_g_pt" ? CommonNumberLabel::FontType::RANK_G : CommonNumberLabel::FontType::RANK_W);
    points->SetSpacingX(-8);
    points->SetColor(color);
    points->transform().SetLocalPosition({10.0f, 0.0f});
    m_numbers.push_back(points);
    return points;
}

// Both heights are relative to their parent: the mask's maskY counts from the block's own y. For
// the winner, 295 and 140 put the middle of the mask at 435 on the page.
MatchingResultNewsViewer::Block MatchingResultNewsViewer::CreateBlock(std::string_view name, float y,
                                                                      float maskY) {
    Block block;
    block.root = Util::CreateGameObject(&gameObject(), std::string(name));
    block.root->transform().SetLocalPosition({0.0f, y});
    block.back = Util::CreateObject<UIPanel>(block.root, "KigurumiBack");
    block.front = Util::CreateObject<UIPanel>(block.root, "KigurumiFront");
    block.mask = Util::CreateObject<SpriteMask>(block.root, "CharacterMask");
    block.mask->SetSprite(Solid());
    // Lets SetSortingOrder give the mask a back and a front order, so that it works on the figures
    // of its own block and not on those of the other two.
    block.mask->SetCustomRange(true);
    block.mask->transform().SetLocalScale({100.0f, 40.0f, 0.0f});
    block.mask->transform().SetLocalPosition({0.0f, maskY});
    return block;
}

// ---------------------------------------------------------------------------------------------------------
// The page

void MatchingResultNewsViewer::Init(ConstantsType::GameMode gameMode) {
    m_flgFirstShow = m_flgResize = false;
    m_panel = gameObject().AddComponent<UIPanel>();
    InitPage(gameMode);
    InitWinner();
    InitRunners();
    InitLoser();
    InitAd();
    for (const auto& article : {m_labelRank1Text, m_labelRank2_3Text, m_labelRankBiriText})
        article->textLabel->SetMarkUp(false);  // it is full of names, which show their brackets
    Util::SetLayer(&gameObject(), gameObject().Parent() ? gameObject().Parent()->Layer() : 0);
    LayOutPage();
    // On a low view the page is laid out a second time, now without advertisements. A view of
    // exactly 1454 still shows them.
    if (ViewArea::ViewHeight() < AD_VIEW_HEIGHT) ResizeNoneAd();
    SetDepth(0);
}

void MatchingResultNewsViewer::InitPage(ConstantsType::GameMode gameMode) {
    // Paper and edges get no real position here: LayOutPage sets it, as it depends on whether the
    // page is shortened.
    m_spBg = Plate(gameObject(), {}, WIDTH - MARGIN, HEIGHT - MARGIN, PAPER);
    for (Ref<CommonSprite>* edge : {&m_spTogeTop, &m_spTogeBottom, &m_spTogeRight}) {
        *edge = Picture(gameObject(), "newspaper_frame", {});
        (*edge)->SetSpriteType(UIBasicSprite::Type::TILED);
        (*edge)->SetPivot(Pivot::BOTTOM);
        (*edge)->SetColor(PAPER);
    }
    const std::string_view edition = gameMode == ConstantsType::GameMode::ONLINE     ? "zenkokuban"
                                     : gameMode == ConstantsType::GameMode::PASSWORD ? "aikotobaban"
                                     : gameMode == ConstantsType::GameMode::FRIEND   ? "friendban"
                                                                                     : "";
    // Pinned on the right, so that the titles of all editions end at x = 360, however wide their
    // pictures are.
    Picture(gameObject(), edition, {360.0f, 618.0f})->SetPivot(Pivot::RIGHT);
    const DateTime today = ServerData::Now();
    CommonLabel* date =
        Text(gameObject(), CommonLabel::Look{28, WIDTH, 28}.In(CommonLabel::FontType::MONOSPACED).Spaced(0),
             {-120.0f, 620.0f});
    date->SetParam(ParamType::TEXT, Format(DATE_FORMAT, today.Year(), today.Month(), today.Day()));
}

// The figure stands between the two panels: what hangs on back lies behind it, and what hangs on
// front covers it. A plate moved from one to the other would uncover or hide parts of the figure.
void MatchingResultNewsViewer::InitWinner() {
    m_winner = CreateBlock("RootRank1", 295.0f, 140.0f);
    GameObject &back = m_winner.back->gameObject(), &front = m_winner.front->gameObject();
    Player& player = m_players[FIRST];
    Plate(back, {}, 720, 590, RANK_1_BG);
    Picture(back, "bg_radiation_yellow", {-114.0f, 108.0f});
    player.kigurumi = Figure(*m_winner.root, {-24.0f, 128.0f}, 0.7f);

    Plate(front, {-120.0f, -180.0f}, 470, 220, PAPER);
    Plate(front, {-114.0f, -40.0f}, 482, 64, RANK_1_BG);
    Plate(front, {240.0f, 0.0f}, 240, 590, RANK_1_BG);
    Picture(front, "txt_supotiki", {227.0f, 245.0f});
    Picture(front, "1_i", {-246.0f, 226.0f});
    Picture(front, "1", {-308.0f, 238.0f}, 1.15f);
    player.points = Points(front, "num_48x58_g_pt", {-198.0f, 112.0f}, 1.0f, WHITE);

    // An article is turned by -90 degrees around its top left corner, so its width runs down the
    // page and its height to the left. From (72, -82), 196 by 400 covers x from -328 to 72 and y
    // from -278 to -82, which stays within the paper plate of 470 by 220 above. The articles of
    // the other two blocks are placed by the same rule.
    m_labelRank1Text = Text(front, Article(196, 400), {72.0f, -82.0f}, COLUMN);
    m_labelRank1PlayerText =
        Text(front, Shout(100, 400, 100, ORANGE).Outlined(RED, 6), {-160.0f, 22.0f}, 10.0f);
    player.name = Text(front, Shout(60, 360, 63, WHITE).Outlined(RANK_1_BG, 4), {-55.0f, -40.0f});
    constexpr CommonLabel::Look second = Column(180, 360, 180, RED);
    // The same word three times in one place: a thick outline, a shadow and the plain letters. A
    // braced list is evaluated from left to right, so they enter m_labels in this order. Position
    // and size are left to Print, which has to treat all three alike.
    m_labelRank1CaptionText2 = {
        Text(front, second.Outlined(ORANGE, 6), {}, COLUMN),
        Text(front, second.Outlined(BLACK, 2, CommonLabel::Effect::SHADOW), {}, COLUMN),
        Text(front, second, {}, COLUMN)};
    m_labelRank1CaptionText1 =
        Text(front, Column(58, 406, 58, ORANGE).Outlined(RED, 5), {318.0f, 180.0f}, COLUMN);
}

void MatchingResultNewsViewer::InitRunners() {
    m_runners = CreateBlock("RootRank2_3", -180.0f, 23.0f);
    GameObject &back = m_runners.back->gameObject(), &front = m_runners.front->gameObject();
    Plate(back, {0.0f, -145.0f}, 720, 4, LINE);
    CommonSprite* photo = Picture(back, "bg_radiation_blue", {-120.0f, -2.0f});
    photo->SetSpriteType(UIBasicSprite::Type::FILLED);
    photo->SetFillDirection(UIBasicSprite::FillDirection::VERTICAL);
    photo->SetFillInvert(true);
    // Leaves out 13 % of the backdrop's height at one end.
    photo->SetFillAmount(0.87f);

    struct Runner {
        Place place;
        float x;
        std::string_view mark, digit;
    };
    // From left to right on the page, so the third place comes first. The x values are also those
    // of the last row of SP_CHAR_POS; move them together.
    constexpr Runner RUNNERS[] = {{THIRD, -242.0f, "3_i", "3"}, {SECOND, 2.0f, "2_i", "2"}};
    for (const Runner& runner : RUNNERS) {
        Player& player = m_players[runner.place];
        GameObject* over = Util::CreateGameObject(&front, "Player");
        over->transform().SetLocalPosition({runner.x, 23.0f});
        player.kigurumi = Figure(*m_runners.root, {runner.x, 3.0f}, 0.49f);
        // Everything that lies over the figure hangs on this one object, so SetActive can take the
        // whole place off the page. The figure itself hangs on the block's root and is switched
        // separately.
        player.objects = {over};
        Plate(*over, {0.0f, -138.0f}, 236, 50, RANK_1_BG);
        Picture(*over, runner.mark, {-46.0f, 104.0f}, 0.8f);
        Picture(*over, runner.digit, {-90.0f, 108.0f}, 0.9f);
        player.points = Points(*over, "num_48x58_w_pt", {60.0f, -118.0f}, 0.8f, RANK_2_POINT);
        player.name = Text(*over, Shout(36, 216, 36, WHITE).Outlined(RED, 3), {0.0f, -138.0f});
    }

    // One lambda for two host classes, which it learns from the type of the Ref. A host stands
    // still, as its animation speed is 0, and stays hidden until StandIn needs it. If it can't be
    // created, the Ref stays null and StandIn skips it.
    auto addHost = [&]<class Host>(Ref<Host>& host) {
        host = Host::CreateObject(m_runners.root);
        if (!host) return;
        host->MaskMode(true);
        host->transform().SetLocalScale(Scale(0.5f));
        host->AnimeSpeed(0.0f);
        host->gameObject().SetActive(false);
    };
    addHost(m_zuzuco);
    addHost(m_zovuve);
    // A plate in the colour of the paper that covers the hosts' feet. It is no part of a panel, so
    // SetSortingOrder places it by itself, after the figures and before the front panel. Only
    // StandIn switches it on.
    m_charFootMask = Util::CreateObject<SpriteRenderer>(m_runners.root, "CharacterFootMask", false);
    m_charFootMask->SetSprite(Solid());
    m_charFootMask->SetColor(PAPER);
    m_charFootMask->transform().SetLocalScale({60.0f, 30.0f, 0.0f});
    m_charFootMask->transform().SetLocalPosition({-119.0f, -267.0f});

    Plate(front, {361.0f, 228.0f}, 240, 400, PAPER)->SetPivot(Pivot::TOP_RIGHT);
    // Shares its top right corner with the paper plate before it, so the caption's strip takes x
    // from 301 to 361 and leaves the rest for the article, which starts at 290 and runs to the
    // left.
    Plate(front, {361.0f, 228.0f}, 60, 388, RANK_2_CAPTION)->SetPivot(Pivot::TOP_RIGHT);
    m_labelRank2_3CaptionText1 =
        Text(front, Column(45, 360, 45, WHITE).Outlined(RED, 3), {331.0f, 214.0f}, COLUMN);
    m_labelRank2_3Text = Text(front, Article(364, 160), {290.0f, 216.0f}, COLUMN);
}

void MatchingResultNewsViewer::InitLoser() {
    m_loser = CreateBlock("RootRankBiri", -340.0f, -180.0f);
    GameObject &back = m_loser.back->gameObject(), &front = m_loser.front->gameObject();
    Player& player = m_players[LAST];
    Plate(back, {0.0f, -310.0f}, 720, 4, LINE);
    Plate(back, {190.0f, -150.0f}, 340, 300, BIRI_BG);
    player.kigurumi = Figure(*m_loser.root, {135.0f, -140.0f}, 0.455f, 40.0f);
    Plate(front, {20.0f, 0.0f}, 65, 300, BIRI_CAPTION_BG)->SetPivot(Pivot::TOP_RIGHT);

    m_labelTap = Text(front, Shout(28, 280, 32, RED).Outlined(WHITE, 3), {-262.0f, -292.0f});
    Write(m_labelTap, "タップで次へ");
    // Hidden until ShowTapSign(true).
    m_labelTap->gameObject().SetActive(false);

    GameObject* over = Util::CreateGameObject(&front, "Player");
    player.objects = {over};
    Picture(*over, "biri", {90.0f, -46.0f}, 1.3f);
    player.points = Points(*over, "num_48x58_w_pt", {142.0f, -256.0f}, 0.8f, BIRI_POINT);
    // Hangs on the front panel and not on the player's object, because it is shown exactly when
    // that one is hidden: in SetPlayerInfoSomeRank, where nobody is last.
    m_spRankBiriIcon = Picture(front, "title_chickien", {135.0f, -150.0f}, 1.2f);
    m_spRankBiriIcon->gameObject().SetActive(false);

    m_labelRankBiriPlayerText2 =
        Text(front, Column(80, 320, 80, BIRI_CAPTION_BG).Outlined(ORANGE, 6), {268.0f, 12.0f}, -95.0f);
    // After the headline, which leans into it: everybody wants to know who it was.
    player.name = Text(*over, Shout(36, 180, 36, ORANGE).Outlined(BLACK, 3), {116.0f, -276.0f});
    m_labelRankBiriPlayerText1 =
        Text(front, Column(42, 252, 42, ORANGE).Outlined(RED, 3), {338.0f, -14.0f}, -95.0f);
    m_labelRankBiriCaption = Text(front, Column(40, 240, 40, ORANGE), {-12.0f, -30.0f}, COLUMN);
    m_labelRankBiriText = Text(front, Article(280, 280), {-58.0f, -12.0f}, COLUMN);
}

void MatchingResultNewsViewer::InitAd() {
    m_objRootAd = Util::CreateGameObject(&gameObject(), "RootAd");
    // Both pictures hang on this root, so ResizeNoneAd needs to switch off only one object.
    m_objRootAd->transform().SetLocalPosition({0.0f, -730.0f});
    Picture(*m_objRootAd, "uso_koukoku_1", {-185.0f, 0.0f});
    Picture(*m_objRootAd, "uso_koukoku_2", {185.0f, 0.0f});
}

// Three edges are torn; the fourth is the fold.
void MatchingResultNewsViewer::LayOutPage() {
    // The top stays at PAGE_TOP whatever the height is, so a shorter page only pulls up its lower
    // edge. With a height of 1000 the middle would be at 670 - 500 = 170 and the bottom edge at
    // 672 - 1000 = -328.
    const int32_t width = WIDTH - MARGIN, height = (m_flgResize ? HEIGHT_RESIZE : HEIGHT) - MARGIN;
    const float middle = PAGE_TOP - static_cast<float>(height / 2);
    const float right = static_cast<float>(width / 2 - 2);
    m_spBg->SetImageSize(width, height);
    m_spBg->transform().SetLocalPosition({0.0f, middle});
    struct Edge {
        CommonSprite* sprite;
        int32_t length;
        Vec3 pos;
        float angle;
    };
    // Each strip is pinned at its bottom and turned so that it grows away from the paper: up, down
    // and to the right. The 2 units push it slightly into the paper, so that no gap shows between
    // them.
    const Edge edges[] = {
        {m_spTogeTop.get(), width, {0.0f, PAGE_TOP - 2.0f}, 0.0f},
        {m_spTogeBottom.get(), width, {0.0f, PAGE_TOP + 2.0f - static_cast<float>(height)}, 180.0f},
        {m_spTogeRight.get(), height, {right, middle}, -90.0f}};
    for (const Edge& edge : edges) {
        // Only the length follows the page; the strip keeps its thickness.
        edge.sprite->SetImageSize(edge.length, edge.sprite->height());
        edge.sprite->transform().SetLocalPosition(edge.pos);
        edge.sprite->transform().SetLocalAngles({0.0f, 0.0f, edge.angle});
    }
}

void MatchingResultNewsViewer::ResizeNoneAd() {
    // Must be set before LayOutPage, which reads it to choose the height. Show reads it too, for
    // the position of the page.
    m_flgResize = true;
    m_objRootAd->SetActive(false);
    LayOutPage();
}

// The lists hold the parts in the order of their creation, so the order of the calls in the Init
// methods counts for what overlaps.
Order MatchingResultNewsViewer::SetDepth(Order depth) {
    return SetDepths(depth, m_sprites, m_labels, m_numbers);
}

Order MatchingResultNewsViewer::SetSortingOrder(Order order) {
    auto panel = [&order](const Ref<UIPanel>& one) { order = one->SetOrder(order); };
    // Encloses a block's figures between the back and the front order of its mask. Starting at 10,
    // with a figure that returns 15, the mask reaches from 10 to 15 and the next panel gets 16. A
    // missing figure takes no order, but the mask still uses up one.
    auto figures = [&order](const Block& block, const auto&... parts) {
        block.mask->SetBackOrder(order);
        auto one = [&order](const auto& figure) {
            if (figure) order = figure->SetBaseSortingOrder(order);
        };
        (one(parts), ...);
        block.mask->SetFrontOrder(order++);
    };
    panel(m_panel);
    panel(m_winner.back);
    figures(m_winner, m_players[FIRST].kigurumi);
    panel(m_winner.front);
    panel(m_runners.back);
    // The hosts come before the runners-up, so a player's figure is drawn over them where they
    // meet.
    figures(m_runners, m_zuzuco, m_zovuve, m_players[SECOND].kigurumi, m_players[THIRD].kigurumi);
    order = m_charFootMask->SetSortingOrder(order);
    panel(m_runners.front);
    panel(m_loser.back);
    figures(m_loser, m_players[LAST].kigurumi);
    panel(m_loser.front);
    return order;
}

void MatchingResultNewsViewer::ShowTapSign(bool on) {
    GameObject& sign = m_labelTap->gameObject();
    // Ends the blinking of an earlier call first; otherwise a second call would leave two tweens
    // working on the same label. Switching the sign off needs this as well.
    Util::ClearMyTween(&sign);
    sign.SetActive(on);
    // The tween fades towards 1 and back, so the label has to start out invisible.
    m_labelTap->SetAlpha(0.0f);
    if (on)
        MyTween::Add(&sign, 0.6f, 1.5f, MyTween::Loop::PING_PONG_LOOP)
            ->FadeUIWidget(1.0f, &MyTween::EaseSineInOut);
}

void MatchingResultNewsViewer::MaskActive(bool isActive) {
    for (const Block* block : {&m_winner, &m_runners, &m_loser})
        block->mask->gameObject().SetActive(isActive);
}

// ---------------------------------------------------------------------------------------------------------
// What it reports

void MatchingResultNewsViewer::SetPlayerInfo(const MatchingNews::Match& match, const Scores& userTotalScore,
                                             const SeatMap& matchingIndexMap) {
    SetPlayers(match, userTotalScore, matchingIndexMap, true);
    // The room's id seeds the draws, which is why every phone in the room prints the same texts.
    Print(MatchingNews::Write(match, RPCManager::instance().pgm->roomId));
}

// For a match without a ranking: only the figure of rank1UserId stays. The hosts take both places
// of the runners-up, an icon replaces the loser, and the texts name nobody.
void MatchingResultNewsViewer::SetPlayerInfoSomeRank(int32_t rank1UserId, const Scores& userTotalScore,
                                                     const SeatMap& matchingIndexMap) {
    const UserInfoData* winner = InfoOf(rank1UserId);
    SetFace(FIRST, winner, matchingIndexMap, false);
    SetPlayer(FIRST, winner, rank1UserId, userTotalScore);
    SetActive(SECOND, false);
    SetActive(THIRD, false);
    SetActive(LAST, false);
    m_spRankBiriIcon->gameObject().SetActive(true);
    StandIn(Type::NOT_IN_2_3);
    Print(MatchingNews::WriteTie(RPCManager::instance().pgm->roomId));
}

// Prints given texts instead of drawn ones. userIds needs four entries whatever playerNum is,
// since the last place is read from userIds[3]. With playerNum 2 second and third are empty, with
// 3 only the third is.
void MatchingResultNewsViewer::SetNewsData(const std::vector<int32_t>& userIds, const Scores& userTotalScore,
                                           const SeatMap& matchingIndexMap,
                                           const MatchingNews::Topics& datalist, int32_t playerNum) {
    auto lead = [&](size_t place) {
        // How far the first is ahead of another place. Scores of 50, 30, 20 and 10 give 20 for
        // dif1_2 and 40 for dif1_w.
        return userTotalScore.Get(userIds[0]).score - userTotalScore.Get(userIds[place]).score;
    };
    const MatchingNews::Match match{.first = userIds[0],
                                    .second = playerNum == 2 ? -1 : userIds[1],
                                    .third = playerNum == 2 || playerNum == 3 ? -1 : userIds[2],
                                    .last = userIds[3],
                                    .numbers = {.dif1_2 = lead(1), .dif1_w = lead(3)}};
    SetPlayers(match, userTotalScore, matchingIndexMap, false);
    Print(MatchingNews::FromTopics(match, datalist));
}

void MatchingResultNewsViewer::SetPlayers(const MatchingNews::Match& match, const Scores& scores,
                                          const SeatMap& seats, bool strangersToo) {
    // In the order of Place, whose values index both this array and m_players. An empty place is
    // -1; it goes through the loop like the others, and SetType hides it afterwards.
    const int32_t ids[] = {match.first, match.second, match.third, match.last};
    for (int place = FIRST; place < PLACES; ++place) {
        const UserInfoData* info = InfoOf(ids[place]);
        SetFace(static_cast<Place>(place), info, seats, strangersToo);
        SetPlayer(static_cast<Place>(place), info, ids[place], scores);
    }
    SetType(!match.HasSecond() ? Type::NOT_IN_2_3 : !match.HasThird() ? Type::NOT_IN_3 : Type::ALL);
}

// Dresses the figure in the avatar and colours it by the user's seat in the lobby. A user without
// a seat gets the colour of seat 0 if strangersToo is set and otherwise keeps the one the figure
// has. Without info or figure nothing changes.
void MatchingResultNewsViewer::SetFace(Place place, const UserInfoData* info, const SeatMap& seats,
                                       bool strangersToo) {
    const Ref<Kigurumi>& figure = m_players[place].kigurumi;
    if (!info || !figure) return;
    figure->SetAvatar(info->m_texAvatar);
    if (info->m_userId < 0) return;  // computer players wear plain costumes
    const int32_t* seat = seats.Find(info->m_userId);
    if constexpr (DEVELOPMENT)
        if (!seat) LogInfo("Error matchingIndexMap not found data userId:" + ToText(info->m_userId));
    if (seat || strangersToo) figure->SetColor(ConstantsColor::GetMatchingSkinColor(seat ? *seat : 0));
}

void MatchingResultNewsViewer::SetPlayer(Place place, const UserInfoData* info, int32_t userId,
                                         const Scores& scores) {
    m_players[place].name->textLabel->SetMarkUp(false);  // a name shows its brackets
    m_players[place].name->textLabel->SetMaxLines(1);
    // A user without info gets an empty name, so no earlier text remains on the label.
    Write(m_players[place].name, info ? info->m_userName : std::string());
    m_players[place].points->SetValue(scores.Get(userId).score);
}

// The winner has no objects listed, so for that place only the figure is switched.
void MatchingResultNewsViewer::SetActive(Place place, bool active) {
    const Player& player = m_players[place];
    if (player.kigurumi) player.kigurumi->gameObject().SetActive(active);
    for (const Ref<GameObject>& object : player.objects) object->SetActive(active);
}

// Takes the empty places off the page and lets the hosts fill in. It only hides: a place that is
// gone does not come back through a later call with Type::ALL.
void MatchingResultNewsViewer::SetType(Type type) {
    if (type == Type::ALL) return;
    SetActive(THIRD, false);
    if (type == Type::NOT_IN_2_3) SetActive(SECOND, false);
    StandIn(type);
}

// Brings both hosts in, whether one place or two are empty; the type decides only where they
// stand. Type::ALL must not get here, as its row holds no positions.
void MatchingResultNewsViewer::StandIn(Type type) {
    const HostPlaces& places = SP_CHAR_POS[static_cast<size_t>(type)];
    auto show = [](const auto& host, Vec3 pos) {
        if (!host) return;
        host->transform().SetLocalPosition(pos);
        host->gameObject().SetActive(true);
    };
    show(m_zuzuco, places.hostess);
    show(m_zovuve, places.bear);
    m_charFootMask->gameObject().SetActive(true);
}

void MatchingResultNewsViewer::Print(const MatchingNews& news) {
    m_news = news;
    Write(m_labelRank1PlayerText, news.winnerCopy);
    Write(m_labelRank1CaptionText1, news.headline[0]);
    // Three letters get size 120 instead of 180, because 3 x 120 and 2 x 180 both fill the label's
    // length of 360. Only a count of exactly 3 switches, measured in UTF-16 units.
    const bool isLong = Utf16Length(news.headline[1]) == 3;
    for (const Ref<CommonLabel>& label : m_labelRank1CaptionText2) {
        label->SetParam(ParamType::SIZE, isLong ? 120 : 180);
        // The smaller letters also move the column: x is 195 for three letters and 175 otherwise.
        // All three layers get the same values, or the outline and shadow would come apart from
        // the letters.
        label->transform().SetLocalPosition({240.0f + (isLong ? -45.0f : -65.0f), 180.0f});
        Write(label, news.headline[1]);
    }
    Write(m_labelRank1Text, news.winnerText);
    Write(m_labelRank2_3CaptionText1, news.runnersCaption);
    Write(m_labelRank2_3Text, news.runnersText);
    Write(m_labelRankBiriPlayerText1, news.loserCopy[0]);
    Write(m_labelRankBiriPlayerText2, news.loserCopy[1]);
    Write(m_labelRankBiriCaption, news.loserCaption);
    Write(m_labelRankBiriText, news.loserText);
}

// Goes from the question to the number of the player's answer, and from there to the answer's name
// in the table. The result is empty if the player has not answered or the table lacks the answer.
std::string MatchingResultNewsViewer::GetQuestion(const UserInfoData& userInfoData,
                                                  ServerQuestionMstData::ID question) {
    const int32_t* value = userInfoData.m_questionData.Find(static_cast<int32_t>(question));
    if (!value) return {};
    auto answer = ServerQuestionMstData::instance().GetAnswerData(question, *value);
    return answer ? answer->m_name : std::string();
}

// ---------------------------------------------------------------------------------------------------------
// The entrance

Routine MatchingResultNewsViewer::Show() {
    // In degrees: ten full turns, so the page arrives upright.
    constexpr float TURNS = 3600.0f;
    gameObject().SetActive(true);
    // The page with advertisements is moved by half of ResizeOffsetY; the shortened one stays at
    // 0.
    transform().SetLocalPosition({0.0f, m_flgResize ? 0.0f : static_cast<float>(ResizeOffsetY / 2)});
    transform().SetLocalAngles({});
    // The first time it starts at scale 0, so nothing is seen during the wait below. Later calls
    // put it there in full size and return at once.
    transform().SetLocalScale(Scale(m_flgFirstShow ? 1.0f : 0.0f));
    if (m_flgFirstShow) co_return;

    SoundManager& sound = SoundManager::instance();
    sound.PlayJingle(SoundManager::JingleType::RESULT_NEWS);
    // Started without waiting for it, so the music runs on its own while the page comes in.
    StartRoutine(sound.PlayBgmDelay(SoundManager::BgmType::MENU, 0.3f, 1.5f, 1.0f, true));
    co_await Seconds(0.3f);
    // Grows a little too large, to 1.1, while it spins. After 0.3 seconds of waiting and 1 second
    // of this, the last 0.1 seconds shrink it to 1.
    MyTween::Add(&gameObject(), 1.0f)
        ->Scale(engine::Scale(1.1f), &MyTween::EaseExpoIn)
        ->Rotate({0.0f, 0.0f, TURNS}, &MyTween::EaseExpoIn);
    co_await Seconds(1.0f);
    Sound(SeType::RESULT_NEWS_SE_1);
    // Stops the spin before the angle is set to exactly zero; a tween still running could turn the
    // page again.
    Util::ClearMyTween(&gameObject());
    transform().SetLocalAngles({});
    MyTween::Add(&gameObject(), 0.1f)->Scale(engine::Scale(1.0f));
    co_await Seconds(0.1f);
    // Set only at the very end, so an entrance that was broken off starts from the beginning at
    // the next Show.
    m_flgFirstShow = true;
}

}  // namespace game
