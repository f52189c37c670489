/*
 * Builds a scrolling background from tiled sprites and fades it in and out as a whole. Init has to
 * come first, because the other methods use the sprites it creates without checking them. Three
 * sets of rows hang below a root each, and a looping tween moves the root instead of the rows; the
 * two strips of bubbles have loops of their own. Colours and depths are given out in one go over
 * all sprites. Show and Hide fade the widget on the component's own object and switch that object
 * on and off.
 */
#include "game/backstage/scene/CommonSceneBg.h"

#include "engine/widget/Widget.h"
#include "game/core/Util.h"
#include "game/scene/BaseSceneController.h"
#include "game/ui/CommonSprite.h"

namespace game {
namespace {

constexpr float ANIME_BOX_TIME = 3.0f;
constexpr float ANIME_BUBBLE_TIME = 1.0f;
constexpr int32_t SP_BOX_BASE_WIDTH = 260;
constexpr int32_t SP_BOX_BASE_HEIGHT = 225;  // from row to row
constexpr int32_t SP_BOX_TOP_HEIGHT = 152;
constexpr int32_t SP_BUBBLE_WIDTH = 370;
constexpr int32_t SP_BUBBLE_HEIGHT = 16;
constexpr int32_t SP_BUBBLE_OFFSET_X = 80;
constexpr float SP_BUBBLE_ALPHA = 0.2f;

// ColorOf uses the enum values as indices, so the order here has to follow ColorType and ColorPos.
constexpr Color COLORS[][3] = {
    // by ColorPos: top, right, left
    {Color::Rgb(0x84C8F4), Color::Rgb(0x64B5F0), Color::Rgb(0x489FEA)},
    {{1.0f, 0.8671741f, 0.504717f}, {1.0f, 0.8103474f, 0.2971698f}, Color::Rgb(0xFFC423)},
};

Color ColorOf(CommonSceneBg::ColorType type, CommonSceneBg::ColorPos pos) {
    return COLORS[static_cast<std::size_t>(type)][static_cast<std::size_t>(pos)];
}

CommonSprite* CreateSprite(GameObject* parent, std::string_view name, UIBasicSprite::Type type) {
    CommonSprite* sprite = CommonSprite::Create(*parent, "UI", name);
    sprite->SetSpriteType(type);
    return sprite;
}

}  // namespace

// What sets the three kinds of rows apart; CreateRows does the rest alike for all.
struct CommonSceneBg::Rows {
    std::string_view name, sprite;
    int32_t more;  // rows beyond those that the screen holds
    int32_t height;
    Pivot pivot;
    float way;  // to the left or to the right
    bool isMirrored;
};

void CommonSceneBg::Init(ColorType colorType) {
    m_colorType = colorType;
    m_widgetRoot = gameObject().AddComponent<Widget>();
    m_spBg = CreateSprite(&gameObject(), "common_solid", UIBasicSprite::Type::SLICED);
    m_spBg->SetImageSize(BaseSceneController::ViewWidth() + 2, BaseSceneController::ViewHeight() + 2);
    // Left and right share a picture, mirrored for the right, and move up to the left; the tops
    // move up to the right.
    constexpr Rows LEFT{"RootBoxLeft", "bg_common_2", 2, SP_BOX_BASE_HEIGHT, Pivot::TOP, -1.0f, false};
    constexpr Rows RIGHT{"RootBoxRight", "bg_common_2", 2, SP_BOX_BASE_HEIGHT, Pivot::TOP, -1.0f, true};
    constexpr Rows TOP{"RootBoxTop", "bg_common_1", 3, SP_BOX_TOP_HEIGHT, Pivot::CENTER, 1.0f, false};
    CreateRows(m_objRootBoxLeft, m_spBoxLefts, LEFT);
    CreateRows(m_objRootBoxRight, m_spBoxRights, RIGHT);
    CreateRows(m_objRootBoxTop, m_spBoxTops, TOP);
    m_spBubbleLeft = CreateBubbles(false);
    m_spBubbleRight = CreateBubbles(true);
    // Colours and depths come after all sprites exist. SetColor would not do here: m_colorType
    // already has the new value, so it would return early.
    ApplyColor();
    SetDepth(0);
    isShow = true;
}

// A turn moves them by one row and half a tile, which looks like none.
void CommonSceneBg::CreateRows(Ref<GameObject>& root, std::vector<Ref<CommonSprite>>& rows,
                               const Rows& kind) {
    root = Util::CreateGameObject(&gameObject(), std::string(kind.name));
    // The spare rows fill the gap at the bottom as the root moves up. A view 1136 high holds 5
    // whole rows, so 7 are made; they reach 1575 down, and still 1350 after a move of 225.
    int32_t count = BaseSceneController::ViewHeight() / SP_BOX_BASE_HEIGHT + kind.more;
    constexpr float HALF_TILE = SP_BOX_BASE_WIDTH / 2;
    for (int32_t i = 0; i < count; ++i) {
        CommonSprite* row = CreateSprite(root.get(), kind.sprite, UIBasicSprite::Type::TILED);
        row->SetPivot(kind.pivot);
        // One tile more on either side than the view needs, so that neither the offset of the odd
        // rows nor the movement, 130 each, brings an end into view.
        row->SetImageSize(BaseSceneController::ViewWidth() + 2 * SP_BOX_BASE_WIDTH, kind.height);
        if (kind.isMirrored) row->SetFlip(UIBasicSprite::Flip::HORIZONTALLY);
        // Odd rows start half a tile against the movement. After one turn an odd row lies exactly
        // where the even row above it began, and an even row lies a whole tile, 260, beside the
        // start of the odd row above it, so the jump back to the start does not show.
        row->transform().SetLocalPosition({i % 2 == 0 ? 0.0f : -HALF_TILE * kind.way,
                                           static_cast<float>(BaseSceneController::ViewHeight()) * 0.5f -
                                               static_cast<float>(i * SP_BOX_BASE_HEIGHT)});
        rows.push_back(row);
    }
    MyTween::Add(root.get(), ANIME_BOX_TIME, 0.0f, MyTween::Loop::LOOP)
        ->Move({HALF_TILE * kind.way, SP_BOX_BASE_HEIGHT}, &MyTween::EaseExpoInOut);
}

CommonSprite* CommonSceneBg::CreateBubbles(bool right) {
    CommonSprite* strip = CreateSprite(&gameObject(), "bg_common_3", UIBasicSprite::Type::TILED);
    strip->SetPivot(right ? Pivot::RIGHT : Pivot::LEFT);
    // One tile of 16 to spare above and below, because the strip moves up by that much before it
    // starts again.
    strip->SetImageSize(SP_BUBBLE_WIDTH, BaseSceneController::ViewHeight() + 2 * SP_BUBBLE_HEIGHT);
    strip->SetAlpha(SP_BUBBLE_ALPHA);
    if (right) strip->SetFlip(UIBasicSprite::Flip::HORIZONTALLY);
    // The outer edge lies 80 beyond the view, so 290 of the 370 units are seen.
    float x = static_cast<float>(BaseSceneController::ViewWidth()) * 0.5f + SP_BUBBLE_OFFSET_X;
    strip->transform().SetLocalPosition({right ? x : -x, 0.0f});
    MyTween::Add(&strip->gameObject(), ANIME_BUBBLE_TIME, 0.0f, MyTween::Loop::LOOP)
        ->Move({right ? x : -x, SP_BUBBLE_HEIGHT}, &MyTween::EaseLiner);
    return strip;
}

Order CommonSceneBg::SetDepth(Order depth) {
    // From back to front: the plain ground, the left, right and top rows, then the bubbles. Each
    // call passes on the next free depth.
    depth = m_spBg->SetDepth(depth);
    for (const auto* rows : {&m_spBoxLefts, &m_spBoxRights, &m_spBoxTops})
        for (const auto& row : *rows) depth = row->SetDepth(depth);
    return SetDepths(depth, m_spBubbleLeft, m_spBubbleRight);
}

// The right strip is the last to get a depth in SetDepth, so it has the highest.
Order CommonSceneBg::GetDepth() const { return m_spBubbleRight->GetDepth(); }

void CommonSceneBg::SetColor(ColorType colorType) {
    if (colorType == m_colorType) return;
    m_colorType = colorType;
    ApplyColor();
}

void CommonSceneBg::ApplyColor() {
    // The ground takes the colour of the left rows.
    m_spBg->SetColor(ColorOf(m_colorType, ColorPos::LEFT));
    for (const auto& row : m_spBoxTops) row->SetColor(ColorOf(m_colorType, ColorPos::TOP));
    for (const auto& row : m_spBoxRights) row->SetColor(ColorOf(m_colorType, ColorPos::RIGHT));
    for (const auto& row : m_spBoxLefts) row->SetColor(ColorOf(m_colorType, ColorPos::LEFT));
}

void CommonSceneBg::Show(float time) {
    gameObject().SetActive(true);
    // A fade-out still under way has to go first, or its end would switch the object off again.
    Util::ClearMyTween(&gameObject());
    if (time <= 0.0f) {
        m_widgetRoot->SetAlpha(1.0f);
        isShow = true;
        return;
    }
    MyTween* fade = MyTween::Add(&gameObject(), time);
    fade->FadeUIWidget(0.0f, 1.0f, &MyTween::EaseLiner);
    // Until the fade is over isShow keeps its old value; a time of 0 sets it at once.
    fade->OnFinish = Bind(this, [this] { isShow = true; });
}

void CommonSceneBg::Hide(float time) {
    // An object that is already off needs no fade, only the flag.
    if (!gameObject().ActiveSelf()) {
        isShow = false;
        return;
    }
    Util::ClearMyTween(&gameObject());
    auto end = [this] {
        isShow = false;
        gameObject().SetActive(false);
    };
    if (time <= 0.0f) {
        m_widgetRoot->SetAlpha(0.0f);
        end();
        return;
    }
    MyTween* fade = MyTween::Add(&gameObject(), time);
    // Only the end value is given, so hiding in the middle of a fade-in does not jump to full
    // strength first.
    fade->FadeUIWidget(0.0f, &MyTween::EaseLiner);
    fade->OnFinish = Bind(this, end);
}

}  // namespace game
