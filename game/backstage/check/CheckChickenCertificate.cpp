/*
 * Builds a certificate that names the player a kind of chicken, and fills it from a score. The
 * score picks one of six birds, whose picture, texts and five values are written into widgets that
 * are built once and then reused. Init must run first: the frame carries the face and the graph,
 * these carry labels, and the depths are dealt out when all of them exist. The lists of sprites
 * and labels keep the drawing order. Since everything hangs on the background, moving or scaling
 * that one object zooms and drags the whole card.
 */
#include "game/backstage/check/CheckChickenCertificate.h"

#include <algorithm>

#include "engine/widget/HitBox.h"
#include "engine/widget/TouchEvents.h"
#include "engine/widget/UIBasicSprite.h"
#include "game/core/Util.h"
#include "game/core/ViewArea.h"
#include "game/record/AvatarSaveData.h"
#include "game/record/UserSaveData.h"
#include "game/ui/CommonLabel.h"
#include "game/ui/CommonMeshRenderer.h"
#include "game/ui/CommonSprite.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;
using Font = CommonLabel::FontType;

constexpr std::string_view ATLAS = "AtlasMenuChicken";
constexpr Color COLOR_BG{1.0f, 0.9960785f, 0.9411765f};
constexpr Color COLOR_GRAPH_PARAM_STR{0.0f, 0.1176471f, 0.5058824f};
constexpr Color COLOR_MESH{1.0f, 0.7772764f, 0.0f, 0.7568628f};
constexpr int32_t ZOOMED_WIDTH = 1500;
constexpr float ZOOMED_Y = 238.0f;
constexpr float DRAG_POW = 2.0f;
// A value of 5 reaches the corner of the web; a larger one would stick out of it.
constexpr int32_t VALUE_MAX = 5;
// Clockwise from the top. The virtues of a monster and the labels VIRTUE_1 to VIRTUE_5 follow the
// same order.
constexpr Vec3 VERTEX_POS[] = {{0, 78}, {75, 22}, {46, -66}, {-46, -66}, {-75, 22}};

struct Virtue {
    std::string_view name;
    int32_t value;
};
// The texts are views of literals, which last as long as the program. There is one virtue for each
// corner of the web, so the array takes its size from there.
struct Monster {
    int32_t border;  // the most points that still make it
    std::string_view picture;
    std::array<Virtue, std::size(VERTEX_POS)> virtues;
    std::string_view skill, weakness, cry, type, realName, detail;
};
// By MonsterType.
constexpr Monster MST_MONSTER_DATA[] = {
    {500,
     "tapiyoko",
     {{{"勇気", 1}, {"繁殖力", 5}, {"味", 4}, {"原価", 1}, {"思考力", 1}}},
     "爆発的繁殖力",
     "流行の終わり",
     "タピヨル？",
     "【タイプ】遠距離自動操縦タイプ",
     "【真名】タピヨコ",
     "海を渡ってやってきた外来種系チキン。\n流行という波に乗り、瞬く間に日本中に勢力を\n拡大していった。\n臆"
     "病以前に"
     "思考能力があるか不明。\n飼育は簡単でミルクティーの中に複数匹放り込\nんでおけば勝手に増える。"},
    {1000,
     "gepiyoko",
     {{{"勇気", 1}, {"沸点", 1}, {"激昂", 5}, {"冷静さ", 1}, {"攻撃力", 4}}},
     "突然キレる",
     "SNS",
     "オコだよ？",
     "【タイプ】近距離パワータイプ",
     "【真名】ゲピヨコプンプン丸",
     "神奈川県に生息するマジギレ系チキン。\n沸点が異様に低く、恐らくこの認定結果を見て\nもキレている。\n自分"
     "の未熟さ"
     "臆病さを隠すための威嚇行為な\nので明日になると怒っていた事自体を忘れて\nいる。"},
    {1500,
     "nigextuto",
     {{{"勇気", 1}, {"プライド", 1}, {"逃げ足", 5}, {"射程距離", 4}, {"攻撃力", 1}}},
     "ハイパーダッシュ逃げ足",
     "自分より偉いやつ",
     "ヤババババ！",
     "【タイプ】具現化系",
     "【真名】チキン逃ゲット",
     "神奈川県に生息するダッシュ系チキン。\n何の武器もなく、膝を抱えて怯えて生きるだけ\nの生き物だが、生命の"
     "危機を感じ"
     "るとお尻のロ\nケットを点火、その逃げ足はわずか18秒でマッ\nハに達する。\n一度加速すると羽毛が全部抜け、"
     "裸になる。"},
    {2000,
     "pride",
     {{{"勇気", 2}, {"プライド", 5}, {"逃げ足", 3}, {"精密動作", 3}, {"パワー", 2}}},
     "虚勢",
     "自分より偉いやつ",
     "オレノホーガスゴイ！",
     "【タイプ】戦闘民族の王子",
     "【真名】プライドチキン",
     "神奈川県に生息する威張り系チキン。\nプライドが恐ろしいほど高く、決してビビってい\nることを認めない。\n"
     "プライドの"
     "高さに比例して上半身が反り返って\nおり、この反り返りの見事さで、同性を威嚇し、\n異性を引きつける。"},
    {2500,
     "koketorisu",
     {{{"射程距離", 3}, {"スピード", 1}, {"持続力", 4}, {"精密動作", 2}, {"破壊力", 5}}},
     "石化",
     "自分の先輩より強い先輩",
     "〇〇先輩に言うぞ！",
     "【タイプ】遠距離操作タイプ",
     "【真名】コケトリス",
     "神奈川県に生息する魔物系チキン。\n臆病な鶏の魂と、姑息な蛇の魂が融合したな\nんとも嫌なやつで、攻撃され"
     "るとケンカの"
     "強い\n先輩に言いつけるぞとコケ脅しを言い、相手を\n石化させる。\n強いものには従順で素直だ。"},
    {3000,
     "hinotori",
     {{{"勇気", 5}, {"生命力", 5}, {"味", 1}, {"尊さ", 4}, {"熱量", 5}}},
     "輪廻転生",
     "水で死ぬ",
     "ビビるのです！",
     "【タイプ】伝説",
     "【真名】火の酉",
     "神奈川県で目撃された幻の転生系チキン。\n不死の存在ゆえ、ビビることがない。\n人類に命の尊さを伝えるため"
     "に積極的に"
     "人を\nビビらせてくる。\n捕まえて食べると永遠にビビらなくなるという都\n市伝説がある。"},
};

// The labels, in drawing order. Those of the web stand at its corners, turned away from its middle.
enum Place { ON_CARD, ON_WEB, ON_BALLOON };
// These are indices into LABELS and so into m_labels: a new label needs its row at the same
// position in both. The five virtues must stay next to each other, because SetTotalScore counts on
// from VIRTUE_1.
enum Text {
    BELONGS,
    NAME,
    VERDICT,
    VIRTUE_1,
    VIRTUE_2,
    VIRTUE_3,
    VIRTUE_4,
    VIRTUE_5,
    SKILL,
    WEAKNESS,
    CRY,
    TYPE,
    LINE,
    REAL_NAME,
    DETAIL,
    CERTIFIER,
    CERTIFIER_CLASS,
    CERTIFIER_NAME
};
// The position is relative to the sprite chosen by the place. An empty text is filled in later, by
// CreateLabels or SetTotalScore.
struct LabelRow {
    Place place;
    Pivot pivot;
    Vec3 pos;
    int32_t size, width, height;
    Font font;
    std::string_view text;
};
constexpr LabelRow LABELS[] = {
    {ON_CARD, Pivot::BOTTOM_LEFT, {-310, 146}, 24, 192, 24, Font::PROPORTIONAL, "神奈川県所属"},
    {ON_CARD, Pivot::BOTTOM_LEFT, {-310, 86}, 32, 192, 32, Font::PROPORTIONAL, ""},
    {ON_CARD,
     Pivot::CENTER,
     {-244, 53},
     20,
     360,
     20,
     Font::PROPORTIONAL,
     "あなたを表記のチキン野郎と認定します"},
    {ON_WEB, Pivot::BOTTOM, {0, 74}, 16, 160, 16, Font::MONOSPACED, ""},
    {ON_WEB, Pivot::BOTTOM_LEFT, {78, 10}, 16, 160, 16, Font::MONOSPACED, ""},
    {ON_WEB, Pivot::TOP_LEFT, {32, -76}, 16, 160, 16, Font::MONOSPACED, ""},
    {ON_WEB, Pivot::TOP_RIGHT, {-32, -76}, 16, 160, 16, Font::MONOSPACED, ""},
    {ON_WEB, Pivot::BOTTOM_RIGHT, {-78, 10}, 16, 160, 16, Font::MONOSPACED, ""},
    {ON_CARD, Pivot::LEFT, {-460, -172}, 20, 340, 20, Font::MONOSPACED, ""},
    {ON_CARD, Pivot::LEFT, {-460, -197}, 20, 340, 20, Font::MONOSPACED, ""},
    {ON_CARD, Pivot::LEFT, {-460, -222}, 20, 340, 20, Font::MONOSPACED, ""},
    {ON_CARD, Pivot::LEFT, {-460, -247}, 20, 340, 20, Font::MONOSPACED, ""},
    {ON_BALLOON, Pivot::LEFT, {0, 62}, 20, 120, 40, Font::PROPORTIONAL, ""},
    {ON_CARD, Pivot::CENTER, {240, 18}, 32, 416, 32, Font::PROPORTIONAL, ""},
    {ON_CARD, Pivot::TOP_LEFT, {32, -17}, 20, 440, 138, Font::MONOSPACED, ""},
    {ON_CARD,
     Pivot::BOTTOM_RIGHT,
     {387, -210},
     18,
     360,
     18,
     Font::PROPORTIONAL,
     "宇宙公益財団法人 チキン野郎協会"},
    {ON_CARD, Pivot::BOTTOM_RIGHT, {162, -260}, 20, 100, 20, Font::MONOSPACED, "会長"},
    {ON_CARD, Pivot::BOTTOM_RIGHT, {390, -260}, 32, 224, 32, Font::PROPORTIONAL, "ビーフ・タネン"},
};

// How far the zoomed card can move to either side before its edge comes into view. With a view
// 1136 wide that is (1500 - 1136) / 2 = 182.
float MoveRange() { return static_cast<float>((ZOOMED_WIDTH - ViewArea::ViewWidth()) / 2); }

}  // namespace

// Takes the first row whose border isn't exceeded, so the borders must rise: 500 is still the
// first bird, 501 the second. Scores below 0 get the first one, and those above 3000 end at
// HINOTORI.
CheckChickenCertificate::MonsterType CheckChickenCertificate::MonsterOf(int32_t score) {
    for (MonsterType type : EnumValues<MonsterType>())
        if (score <= MST_MONSTER_DATA[static_cast<size_t>(type)].border) return type;
    return MonsterType::HINOTORI;
}

// --- Building ---

void CheckChickenCertificate::Init() {
    CreateFrame();
    CreateFace();
    CreateLabels();
    // Fills the card with a bird for the time being, so that no label or graph is blank before the
    // real score comes. A row's border belongs to the row itself, so it leads back to the same
    // bird.
    SetTotalScore(MST_MONSTER_DATA[static_cast<size_t>(MonsterType::PRIDE_CHICKEN)].border);
    SetDepth(0);
}

void CheckChickenCertificate::CreateFrame() {
    constexpr int32_t FRAME_HEIGHT = BG_HEIGHT - 20;
    m_spBg = CommonSprite::CreatePlate(gameObject(), ATLAS, "common_solid", BG_WIDTH, BG_HEIGHT);
    m_spBg->SetColor(COLOR_BG);
    GameObject& bg = m_spBg->gameObject();
    // The whole card takes the touch, and its drags arrive at OnDragBg with their horizontal part
    // only.
    bg.AddComponent<HitBox>()->SetSize({BG_WIDTH, BG_HEIGHT});
    TouchListener::Get(bg)->onDrag = Bind(this, [this](GameObject*, Vec2 delta) { OnDragBg(delta.x); });

    CommonSprite* frame = CommonSprite::CreatePlate(bg, ATLAS, "frame_2", BG_WIDTH - 20, FRAME_HEIGHT);
    CommonSprite* top = CommonSprite::Create(bg, ATLAS, "frame_2_decoration");
    CommonSprite* bottom = CommonSprite::Create(bg, ATLAS, "frame_2_decoration");
    // The ornaments stick out 4 beyond the frame. With a frame 500 high and an ornament of 40, the
    // middle is at 230 + 4 = 234, and its outer edge at 254 instead of 250.
    const auto edge = static_cast<float>((FRAME_HEIGHT - top->height()) / 2 + 4);
    top->transform().SetLocalPosition({0, edge});
    bottom->transform().SetLocalPosition({0, -edge});
    bottom->SetFlip(UIBasicSprite::Flip::VERTICALLY);
    // The frame is open behind its ornaments.
    CommonSprite* band = CommonSprite::CreatePlate(bg, ATLAS, "common_solid", top->width() + 2, BG_HEIGHT);
    band->SetColor(COLOR_BG);
    // The order of the list is the drawing order: the band hides the middle of the frame, and the
    // ornaments lie on the band.
    m_sprites = {m_spBg, frame, band, top, bottom};
}

void CheckChickenCertificate::CreateFace() {
    GameObject& bg = m_spBg->gameObject();
    m_spFaceFrame = CommonSprite::CreatePlate(bg, ATLAS, "frame_1", 146, 150, {-400, 134});
    GameObject& face = m_spFaceFrame->gameObject();
    face.transform().SetLocalScale(Scale(0.8f));
    m_texAvatar = Util::CreateObject<TextureWidget>(&face, "Avatar");
    m_texAvatar->SetTexture(AvatarSaveData::instance().HeldAvatarTex());
    m_texAvatar->SetSize(128, 128);
    // The cover for the face, hidden until SetPrivate shows it.
    m_spFacePrivate = CommonSprite::Create(face, ATLAS, "nuri", {7, 0});
    m_spFacePrivate->transform().SetLocalScale(Scale(2.0f));
    m_spFacePrivate->gameObject().SetActive(false);

    // Makes a rule of any width. Sliced, it is stretched without distorting its ends, and the
    // position is that of the pivot: with LEFT it is where the line begins.
    auto line = [&](std::string_view name, Vec3 pos, int32_t width, Pivot pivot) {
        CommonSprite* one = CommonSprite::Create(bg, ATLAS, name);
        one->SetSpriteType(UIBasicSprite::Type::SLICED);
        one->SetImageSize(width, one->height());
        one->SetPivot(pivot);
        one->transform().SetLocalPosition(pos);
        return one;
    };
    CommonSprite* title = CommonSprite::Create(bg, ATLAS, "txt_chickin_ninteisyo", {-280, 228});
    CommonSprite* place = line("line", {-315, 144}, 200, Pivot::LEFT);
    CommonSprite* name = line("line", {-315, 85}, 260, Pivot::LEFT);
    m_spGraphBg = CommonSprite::Create(bg, ATLAS, "graph_base", {-270, -60});
    m_meshGraph = Util::CreateObject<CommonMeshRenderer>(&m_spGraphBg->gameObject(), "Graph");
    m_meshGraph->transform().SetLocalPosition({0, -6});
    m_meshGraph->gameObject().SetLayer(gameObject().Layer());
    // The graph starts with the full web; SetTotalScore then draws each corner inwards.
    m_meshGraph->Init({std::begin(VERTEX_POS), std::end(VERTEX_POS)});
    m_meshGraph->SetColor(COLOR_MESH);
    m_spChicken = CommonSprite::Create(bg, ATLAS, "pride", {324, 123});
    m_spChicken->transform().SetLocalScale(Scale(0.9f));
    m_spFukidashi = CommonSprite::Create(bg, ATLAS, "fukidasi", {140, 153});
    CommonSprite* over = line("hairline", {250, 0}, 450, Pivot::CENTER);
    CommonSprite* under = line("hairline", {250, -170}, 450, Pivot::CENTER);
    under->SetFlip(UIBasicSprite::Flip::VERTICALLY);
    CommonSprite* stamp = CommonSprite::Create(bg, ATLAS, "chickin_stamp", {430, -218});
    // Appended in drawing order. SetDepth looks for the cover in this list to slip the avatar in
    // before it, so the cover has to come after the face's frame.
    m_sprites.insert(m_sprites.end(), {m_spFaceFrame, m_spFacePrivate, title, place, name, m_spGraphBg,
                                       m_spChicken, m_spFukidashi, over, under, stamp});
}

void CheckChickenCertificate::CreateLabels() {
    for (const LabelRow& row : LABELS) {
        // The parent has to exist already, which is why Init makes the labels last.
        const Ref<CommonSprite>& parent = row.place == ON_WEB       ? m_spGraphBg
                                          : row.place == ON_BALLOON ? m_spFukidashi
                                                                    : m_spBg;
        m_labels.push_back(CommonLabel::Create(
            parent->gameObject(),
            CommonLabel::Look{row.size, row.width, row.height}.In(row.font).Spaced(0).Pinned(row.pivot).At(
                row.pos),
            row.text));
        if (row.place == ON_WEB) m_labels.back()->SetParam(ParamType::COLOR, COLOR_GRAPH_PARAM_STR);
    }
    // Switched off before the name is written, because a player may have characters in his name
    // that would otherwise be read as markup.
    m_labels[NAME]->textLabel->SetMarkUp(false);
    m_labels[NAME]->SetParam(ParamType::TEXT, UserSaveData::instance().m_name());
    m_labels[LINE]->SetParam(ParamType::VERTICAL_WRITE, true);
    m_labels[LINE]->transform().SetLocalAngles({0, 0, -80});
    m_labels[REAL_NAME]->SetParam({{ParamType::EFFECT_STYLE, CommonLabel::Effect::OUTLINE_8},
                                   {ParamType::EFFECT_OUT_LINE_COLOR, Color()},
                                   {ParamType::EFFECT_DISTANCE, Vec2{3, 3}}});
}

// Deals out consecutive depths from the given one and returns what the last call gives back, so
// that a caller can go on from there. The labels come after the sprites and lie above them.
Order CheckChickenCertificate::SetDepth(Order depth) {
    // The face lies in its frame, under what hides it.
    for (const auto& sprite : m_sprites) {
        // The avatar is no sprite of the list, so it gets its depth here, between the frame and
        // the cover.
        if (sprite == m_spFacePrivate) depth = SetDepths(depth, m_texAvatar);
        depth = sprite->SetDepth(depth);
    }
    return SetDepths(depth, m_labels);
}

// --- The bird ---

void CheckChickenCertificate::SetTotalScore(int32_t score) {
    const Monster& monster = MST_MONSTER_DATA[static_cast<size_t>(MonsterOf(score))];
    auto write = [this](Text label, std::string_view before, std::string_view text) {
        m_labels[label]->SetParam(ParamType::TEXT, std::string(before) + std::string(text));
    };
    m_spChicken->SetImage(monster.picture);
    for (size_t i = 0; i < monster.virtues.size(); ++i) {
        const Virtue& virtue = monster.virtues[i];
        write(static_cast<Text>(VIRTUE_1 + i), "", virtue.name);
        // The corner moves towards the middle in proportion to the value: 1 of 5 at {75, 22} gives
        // {15, 4.4}. The cast comes before the division, as whole numbers would leave 0 for
        // everything below 5.
        m_meshGraph->UpdateVertex(static_cast<int32_t>(i),
                                  VERTEX_POS[i] * (static_cast<float>(virtue.value) / VALUE_MAX));
    }
    write(SKILL, "【特技】", monster.skill);
    write(WEAKNESS, "【弱点】", monster.weakness);
    write(CRY, "【鳴き声】", monster.cry);
    write(TYPE, "", monster.type);
    // The same cry once more, without its heading, for the balloon beside the bird.
    write(LINE, "", monster.cry);
    write(REAL_NAME, "", monster.realName);
    write(DETAIL, "", monster.detail);
}

void CheckChickenCertificate::SetPrivate(bool flgPrivate) {
    m_spFacePrivate->gameObject().SetActive(flgPrivate);
}
// The cover itself holds the state, so there is no flag that could differ from what is shown.
bool CheckChickenCertificate::GetPrivate() const { return m_spFacePrivate->gameObject().ActiveSelf(); }

// --- Its size ---

Routine CheckChickenCertificate::ScaleUp(bool scaleUp, float time) {
    // A call during the animation is dropped, not kept for later.
    if (m_flgScaleAnime) co_return;
    m_flgScaleAnime = true;
    GameObject& bg = m_spBg->gameObject();
    Util::ClearMyTween(&bg);
    const auto width = static_cast<float>(scaleUp ? ZOOMED_WIDTH : ViewArea::ViewWidth());
    // Small, the card fills the width of the view; zoomed, it is 1500 wide whatever the view.
    const Vec3 scale = Scale(width / BG_WIDTH);
    // Zoomed, the card begins at its left edge: with a view 1136 wide the middle goes to 182, and
    // 182 - 750 = -568 is just the left border of the view.
    const Vec3 pos = scaleUp ? Vec3{MoveRange(), ZOOMED_Y} : Vec3();
    // Without a time the card is set at once and the routine ends without waiting for a frame.
    if (time > 0.0f) {
        MyTween::Add(&bg, time)->Move(pos)->Scale(scale);
        co_await Seconds(time);
    } else {
        bg.transform().SetLocalPosition(pos);
        bg.transform().SetLocalScale(scale);
    }
    m_flgScaleAnime = false;
    // Changed only at the end, so the flag tells the size the card has reached and not the one it
    // is heading for.
    m_flgScaleUp = scaleUp;
}

void CheckChickenCertificate::OnDragBg(float delta) {
    // Dragging while the card is small would move it out of its place, and during the animation it
    // would work against the tween.
    if (!m_flgScaleUp || m_flgScaleAnime) return;
    Vec3 pos = m_spBg->transform().LocalPosition();
    // The card moves twice as far as the finger, but its edges stay outside the view. With a range
    // of 182, a drag of -100 leads from 182 to -18, and another one stops at -182.
    pos.x = std::clamp(pos.x + delta * DRAG_POW, -MoveRange(), MoveRange());
    m_spBg->transform().SetLocalPosition(pos);
}

}  // namespace game
