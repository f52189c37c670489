/*
 * Builds a scrolling strip of genre icons between two buttons that jump to its ends. The viewer's
 * Init makes one icon for each slot of each genre in CREATE_ORDER and hands them all the same
 * callback. A tap only reports genre and slot through that callback; the highlight moves when
 * SetSelectGenre is called. Init has to run before the other methods, and SetWidth then fits clip,
 * board and buttons to the space and lays the icons out.
 */
#include "game/user/avatar/CreateAvatarSelectGenreScrollViewer.h"

#include <cmath>
#include <stdexcept>

#include "engine/base/Text.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/PressScale.h"
#include "engine/widget/UIPanel.h"

namespace game {
namespace {

constexpr int32_t BG_SIDES_WIDTH = 30;  // beside the board
constexpr std::string_view ATLAS = "AtlasCreateAvatar";
constexpr float TAP_WAIT = 0.05f;
constexpr float SIDE_RELEASE_TIME = 0.03f;
constexpr int32_t SIDES_WIDTH = 110;  // left free for the two buttons
constexpr Vec3 BG_POS{0, 20};

// Gives a sprite its own touch area and lets a drag that starts on it move the strip.
void AddHit(CommonSprite& sprite, int32_t width, int32_t height, ScrollView* scrollView) {
    sprite.gameObject().AddComponent<HitBox>()->SetSize(
        {static_cast<float>(width), static_cast<float>(height)});
    sprite.gameObject().AddComponent<DragScroll>()->SetScrollView(scrollView);
}

}  // namespace

// --- An icon ---

CreateAvatarSelectGenreScrollContainer* CreateAvatarSelectGenreScrollContainer::CreateObject(
    GameObject* parent) {
    return Util::CreateObject<CreateAvatarSelectGenreScrollContainer>(
        parent, "CreateAvatarSelectGenreScrollContainer");
}

void CreateAvatarSelectGenreScrollContainer::Init(ScrollView* scrollView, Genre genre, int32_t index,
                                                  Action<Genre, int32_t> onIcon) {
    const auto data = ServerAvatarMstData::instance().GetAvatarGenreData(genre);
    if (!data) throw std::logic_error("none AvatarData Genre:" + std::string(EnumName(genre)));
    m_genreIndex = index;
    m_spBg = CommonSprite::Create(gameObject(), ATLAS, "avatar_cursor");
    m_spBg->SetColor(SP_BG_NONE_SELECT_COLOR);
    AddHit(*m_spBg, WIDTH, HEIGHT, scrollView);

    // Slots count from 0 but picture names from 1, so slot 0 asks for the name ending in "_1".
    m_spIcon = CommonSprite::Create(gameObject(), ATLAS,
                                    Format(ICON_FILE_FORMAT, data->m_iconImgFileName, index + 1));
    const int32_t width = m_spIcon->width(), height = m_spIcon->height();
    // Shrinks a large picture so its longer side becomes 64 and keeps the proportions: 128 by 96
    // gives 64 by 96 * 64 / 128 = 48. Multiplying before dividing matters, because these are
    // integers. Smaller pictures keep their size.
    if (width > height && width > ICON_SIZE) {
        m_spIcon->SetImageSize(ICON_SIZE, height * ICON_SIZE / width);
    } else if (height > ICON_SIZE) {
        m_spIcon->SetImageSize(width * ICON_SIZE / height, ICON_SIZE);
    }
    // The touch area is the full square even where the picture is narrower.
    AddHit(*m_spIcon, ICON_SIZE, ICON_SIZE, scrollView);
    // Only the icon gets the click; the wider cursor area around it just takes drags.
    TouchListener::Get(m_spIcon->gameObject())->onClick =
        Bind(this, [this, genre, onIcon = std::move(onIcon)](GameObject*) { onIcon(genre, m_genreIndex); });
}

void CreateAvatarSelectGenreScrollContainer::SetSelect(bool select, bool selectPow) {
    // An unselected cursor is faded almost to nothing instead of switched off, so its object can
    // go on taking drags.
    m_spBg->SetColor(select ? Color() : SP_BG_NONE_SELECT_COLOR);
    if (select && selectPow) m_pow = SELECT_POW;
}

void CreateAvatarSelectGenreScrollContainer::OnFrame() {
    if (m_pow == 0.0f) return;
    // Flips the side and keeps nine tenths each frame: from 2 the offset goes -1.8, 1.62, -1.46
    // and on. On the seventh frame its size drops below 1 and it becomes 0, and the write below
    // still runs, so the cursor ends exactly in its place.
    m_pow *= -SELECT_POW_DOWN_RATE;
    if (std::abs(m_pow) <= 1.0f) m_pow = 0.0f;
    m_spBg->transform().SetLocalPosition({m_pow, 0.0f});
}

Order CreateAvatarSelectGenreScrollContainer::SetDepth(Order depth) {
    return SetDepths(depth, m_spBg, m_spIcon);
}

void CreateAvatarSelectGenreScrollContainer::SetHitEnable(bool enable) {
    for (const auto& sprite : {m_spBg, m_spIcon}) sprite->GetComponent<HitBox>()->SetEnabled(enable);
}

// --- The buttons at its ends ---

void CreateAvatarGenreSideButton::Init(Side side) {
    CommonButtonBase::Init();
    m_waitHitContinueSeconds = TAP_WAIT;
    SetBgImage("cursor_1");
    // One picture serves both ends, mirrored for the right.
    if (side == Side::RIGHT) m_spBg->SetFlip(UIBasicSprite::Flip::HORIZONTALLY);
    m_spBg->gameObject().AddComponent<PressScale>()->pressed = Scale(0.9f);
    SetDepth(0);
}

void CreateAvatarGenreSideButton::OnButtonRelease(GameObject* go) {
    // Undoes the shrinking to 0.9 that PressScale does while the button is held.
    MyTween::Add(&m_spBg->gameObject(), SIDE_RELEASE_TIME)->Scale(Scale(1.0f), &MyTween::EaseSineInOut);
}

// --- The strip ---

CreateAvatarSelectGenreScrollViewer* CreateAvatarSelectGenreScrollViewer::CreateObject(GameObject* parent) {
    return Util::CreateObject<CreateAvatarSelectGenreScrollViewer>(parent,
                                                                   "CreateAvatarSelectGenreScrolleViewer");
}

void CreateAvatarSelectGenreScrollViewer::Init(Order scrollPanelDepth, Action<Genre, int32_t> onIcon) {
    objScroll = Util::CreateGameObject(&gameObject(), "ObjScroll");
    m_panelBg = gameObject().AddComponent<UIPanel>();
    m_panelBg->SetDepth(scrollPanelDepth);
    m_panelScroll = Util::CreateObject<UIPanel>(objScroll.get(), "PanelScroll");
    m_panelScroll->SetDepth(scrollPanelDepth);
    // Scroll view, grid and icons share the panel's object, while the board hangs beside it and so
    // does not scroll.
    GameObject* list = &m_panelScroll->gameObject();
    scrollView = list->AddComponent<ScrollView>();
    grid = list->AddComponent<Grid>();
    grid->perLine = 0;  // a strip
    grid->cellWidth = CreateAvatarSelectGenreScrollContainer::WIDTH;
    grid->cellHeight = CreateAvatarSelectGenreScrollContainer::HEIGHT;
    m_spBg = CommonSprite::Create(*objScroll, ATLAS, "avatar_category_board", BG_POS);

    for (const Genre genre : CREATE_ORDER) {
        auto& icons = m_containers2[genre];
        const auto data = ServerAvatarMstData::instance().GetAvatarGenreData(genre);
        if (!data) throw std::logic_error("none AvatarData Genre:" + std::string(EnumName(genre)));
        // The callback is passed by copy, since each icon keeps its own.
        for (int32_t i = 0; i < data->m_viewNum; ++i) {
            icons.push_back(CreateAvatarSelectGenreScrollContainer::CreateObject(list));
            icons.back()->Init(scrollView.get(), genre, i, onIcon);
        }
    }

    using Side = CreateAvatarGenreSideButton::Side;
    const auto addButton = [&](Side side, float part) {
        auto* button = CommonButtonBase::CreateObject<CreateAvatarGenreSideButton>(&gameObject());
        button->Init(side);
        button->SetClickAction(Bind(this, [this, part] { scrollView->SetPosition(part); }));
        return button;
    };
    m_buttonLeft = addButton(Side::LEFT, 0.0f);
    m_buttonRight = addButton(Side::RIGHT, 1.0f);
    SetDepth(0);
}

// With a width of 740 the icons are clipped to 630, the board is 710 wide and the buttons sit at
// -355 and 355.
void CreateAvatarSelectGenreScrollViewer::SetWidth(int32_t width) {
    m_panelScroll->SetSoftClip(m_panelScroll->ClipCenter(),
                               {static_cast<float>(width - SIDES_WIDTH),
                                static_cast<float>(CreateAvatarSelectGenreScrollContainer::HEIGHT)});
    m_spBg->SetImageSize(width - BG_SIDES_WIDTH, m_spBg->height());
    const float side = static_cast<float>(width - 30) * 0.5f;
    m_buttonLeft->transform().SetLocalPosition({-side, 0.0f});
    m_buttonRight->transform().SetLocalPosition({side, 0.0f});
    ResetPositionWithScroll();
}

void CreateAvatarSelectGenreScrollViewer::SetSelectGenre(Genre genre, int32_t index) {
    // Visits all icons so that the former choice loses its highlight in the same pass. Choosing
    // the current slot again restarts its shake.
    for (const auto& [one, icons] : m_containers2)
        for (const auto& icon : icons) icon->SetSelect(one == genre && icon->m_genreIndex == index, true);
}

void CreateAvatarSelectGenreScrollViewer::SetHitEnable(bool enable) {
    m_buttonLeft->SetClickActionEnable(enable);
    m_buttonRight->SetClickActionEnable(enable);
    for (const auto& [genre, icons] : m_containers2)
        for (const auto& icon : icons) icon->SetHitEnable(enable);
}

void CreateAvatarSelectGenreScrollViewer::ResetPositionWithScroll() {
    // The grid places the icons first, so the scroll view resets against the new layout.
    grid->Reposition();
    scrollView->ResetPosition();
}

Order CreateAvatarSelectGenreScrollViewer::SetDepth(Order depth) {
    // Each call passes on the next free depth: board first, then icons, then the end buttons.
    depth = m_spBg->SetDepth(depth);
    for (const auto& [genre, icons] : m_containers2)
        for (const auto& icon : icons) depth = icon->SetDepth(depth);
    return SetDepths(depth, m_buttonLeft, m_buttonRight);
}

Order CreateAvatarSelectGenreScrollViewer::SetSortingOrder(Order order) {
    // Init gave both panels the same depth; here they get successive orders, so 5 gives 5 and 6,
    // and 7 is returned.
    for (const auto& panel : {m_panelBg, m_panelScroll}) {
        panel->SetOrder(order++);
    }
    return order;
}

}  // namespace game
