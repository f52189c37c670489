/*
 * Shows the sets of one genre slot as rows of icons in a scrolling list that tabs can filter. Init
 * builds the icons of all slots once; SetActiveParts then switches on those that fit the current
 * genre, slot and tab and moves them into row objects. Icons, rows and chosen indices lie in
 * parallel maps, keyed by genre and then by slot. A tap only reports through the callback, and the
 * highlight moves when Select is called. After sets are gained, UpdateView has to be called to
 * redraw what is owned.
 */
#include "game/user/avatar/CreateAvatarSelectPartsScrolleViewer.h"

#include "engine/kernel/Log.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/ScrollView.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/record/AvatarSaveData.h"
#include "game/record/ServerUserAvatarData.h"
#include "game/social/AvatarPartIcon.h"
#include "game/ui/CommonLabel.h"
#include "game/ui/CommonNumberLabel.h"
#include "game/ui/ScrollBar.h"
#include "game/user/avatar/CreateAvatarController.h"

namespace game {
namespace {

using Container = CreateAvatarSelectPartsScrollContainer;
using GetType = ServerAvatarMstData::SET_GET_TYPE;

constexpr std::string_view ATLAS = "AtlasCreateAvatar";
constexpr Vec3 BOARD_POS{0, 25};
constexpr Vec3 DIA_POS{-25, -54};
constexpr Vec3 PRICE_POS{-10, -66};
constexpr auto LABEL_CHALLENGE_PARAM = CommonLabel::Look{18, 90, 18}.Spaced(0).At({0, -54});

constexpr int32_t CLIP_WIDTH = 740;
constexpr int32_t BAR_WIDTH = 24;

}  // namespace

// --- An icon ---

void Container::AvatarIcon::Init(ScrollView* scrollView, Genre genre, int32_t genreIndex, int32_t setIndex,
                                 OnIcon onIcon, bool open) {
    m_setIndex = setIndex;
    // The index must name an existing set of the genre, because the data is used below without a
    // check.
    m_setData = ServerAvatarMstData::instance().GetAvatarSetData(genre, setIndex);
    m_open = open;
    m_spBg = CommonSprite::Create(gameObject(), ATLAS, SP_BG_NONE_SELECTED, BOARD_POS);
    // As a child of the board, the shadow moves and tilts with it.
    m_spBgShadow = CommonSprite::Create(m_spBg->gameObject(), ATLAS, SP_BG_SHADOW);
    m_spBgShadow->gameObject().SetActive(false);

    gameObject().AddComponent<Widget>()->SetSize(PITCH, HEIGHT);
    // The hit box gets no size here; SetMargin gives it one when the list is sized.
    m_collider = gameObject().AddComponent<HitBox>();
    m_collider->SetCenter(BOARD_POS);
    gameObject().AddComponent<DragScroll>()->SetScrollView(scrollView);
    TouchListener::Get(gameObject())->onClick =
        Bind(this, [this, genre, genreIndex, onIcon = std::move(onIcon)](GameObject*) {
            onIcon(genre, genreIndex, m_setIndex);
        });

    // A set can consist of several parts, each with its own sprite. They hang under the board, so
    // they tilt along with it.
    for (int32_t i = 0; i < static_cast<int32_t>(m_setData->m_partsInfos.size()); ++i) {
        CommonSprite* part = CommonSprite::Create(m_spBg->gameObject(), ATLAS, "");
        ShowAvatarPartIcon(*part, *m_setData, i, ICON_SIZE, 1.0f);
        m_spIcons.push_back(part);
    }
    // Price and diamond are built only for a set that costs something, which is why the view
    // methods test these pointers before use.
    if (m_setData->m_getType == GetType::DIA && m_setData->m_getTypeParam > 0) {
        m_spDiaIcon = CommonSprite::Create(gameObject(), ATLAS, "dia", DIA_POS);
        m_spDiaIcon->transform().SetLocalScale(Scale(0.35f));
        m_spDiaIcon->transform().SetLocalAngles({0, 0, 25});
        m_numlabelPrice = CommonNumberLabel::CreateObject(&gameObject());
        m_numlabelPrice->Init(Pivot::BOTTOM_LEFT, m_setData->m_getTypeParam,
                              CommonNumberLabel::FontType::COMMON);
        m_numlabelPrice->SetSpacingX(-2);
        m_numlabelPrice->transform().SetLocalPosition(PRICE_POS);
        m_numlabelPrice->transform().SetLocalScale(Scale(0.5f));
    }
    if (m_setData->m_getType == GetType::CHALLENGE)
        m_labelChallenge = CommonLabel::Create(gameObject(), LABEL_CHALLENGE_PARAM, "チャレンジ");
    // Comes last, because it switches the pieces made above on or off.
    UpdateView();
}

void Container::AvatarIcon::SetMargin(int32_t addMargin) {
    m_collider->SetSize({static_cast<float>(PITCH), static_cast<float>(addMargin + HEIGHT)});
}

void Container::AvatarIcon::UpdateView() {
    // A free set counts as owned without a look at the user's record.
    const bool owned =
        m_setData->m_getType == GetType::FREE || ServerUserAvatarData::instance().HasSetData(m_setData->m_id);
    if (owned) return ViewHas();
    // A set that is not owned and has neither of these two types keeps the look it had.
    if (m_setData->m_getType == GetType::DIA) ViewHasntDia();
    if (m_setData->m_getType == GetType::CHALLENGE) ViewHasntChallenge();
}

void Container::AvatarIcon::ShowBoard(std::string_view spName, bool tilted) {
    Random& random = Chance();
    float angle = 0.0f;
    if (tilted) {
        angle = random.Float(SP_BG_ROT_RANGE_MIN, SP_BG_ROT_RANGE_MAX);
        // A second draw decides whether the angle is mirrored, so one range serves boards leaning
        // either way.
        if (random.Int(0, 2) == 1) angle = -angle;
    }
    m_spBg->SetImage(spName);
    // The angle is written even when it is 0, which straightens a board that an earlier call had
    // tilted.
    m_spBg->transform().SetLocalAngles({0.0f, 0.0f, angle});
}

void Container::AvatarIcon::ViewHas() {
    ShowBoard(SP_BG_NONE_SELECTED, true);
    // Hides the price or the challenge caption once the set is owned; whichever was not built is
    // null.
    if (m_spDiaIcon) m_spDiaIcon->gameObject().SetActive(false);
    if (m_numlabelPrice) m_numlabelPrice->gameObject().SetActive(false);
    if (m_labelChallenge) m_labelChallenge->gameObject().SetActive(false);
}
void Container::AvatarIcon::ViewHasntDia() {
    ShowBoard(SP_BG_CANT_USED, false);
    if (m_spDiaIcon) m_spDiaIcon->gameObject().SetActive(true);
    if (m_numlabelPrice) m_numlabelPrice->gameObject().SetActive(true);
}
void Container::AvatarIcon::ViewHasntChallenge() {
    ShowBoard(SP_BG_CANT_USED, false);
    if (m_labelChallenge) m_labelChallenge->gameObject().SetActive(true);
}

void Container::AvatarIcon::SetSelected(bool selected) {
    // Without this return, a repeated call would draw a new random tilt and make the board jump.
    if (m_selectFlg == selected) return;
    m_selectFlg = selected;
    // A selected board stands straight; one that is released gets a fresh tilt.
    ShowBoard(selected ? SP_BG_SELECTED : SP_BG_NONE_SELECTED, !selected);
    m_spBgShadow->gameObject().SetActive(selected);
}

// An icon that may not be used shows the locked board without shadow and takes no touches. The
// selection flag is left alone, so allowing it again brings back the selected or the resting look.
void Container::AvatarIcon::SetUseParts(bool use) {
    ShowBoard(!use          ? SP_BG_CANT_USED
              : m_selectFlg ? SP_BG_SELECTED
                            : SP_BG_NONE_SELECTED,
              use && !m_selectFlg);
    m_spBgShadow->gameObject().SetActive(use && m_selectFlg);
    SetHitEnable(use);
}

void Container::AvatarIcon::SetHitEnable(bool enable) { m_collider->SetEnabled(enable); }

Order Container::AvatarIcon::SetDepthSp(Order depth) {
    return SetDepths(depth, m_spBgShadow, m_spBg, m_spDiaIcon);
}
Order Container::AvatarIcon::SetDepthSpIcons(Order depth) {
    for (const auto& part : m_spIcons) depth = part->SetDepth(depth);
    return depth;
}
Order Container::AvatarIcon::SetDepthNumlabel(Order depth) {
    return SetDepths(depth, m_labelChallenge, m_numlabelPrice);
}

// --- The list ---

CreateAvatarSelectPartsScrolleViewer* CreateAvatarSelectPartsScrolleViewer::CreateObject(GameObject* parent) {
    return Util::CreateObject<CreateAvatarSelectPartsScrolleViewer>(parent,
                                                                    "CreateAvatarSelectPartsScrolleViewer");
}

template <class Work>
void CreateAvatarSelectPartsScrolleViewer::ForEachSlot(Work work) {
    // The map's values are handed over by reference, one list of icons for each slot of a genre.
    for (auto& [genre, slots] : m_containerIcons)
        for (Icons& icons : slots) work(icons);
}

void CreateAvatarSelectPartsScrolleViewer::Init(Order scrollPanelDepth, AvatarIcon::OnIcon onIcon,
                                                TabType tabType) {
    m_tabType = tabType;
    m_objScroll = Util::CreateGameObject(&gameObject(), "ObjScroll");
    m_panelBg = gameObject().AddComponent<UIPanel>();
    m_panelBg->SetDepth(scrollPanelDepth);
    m_panelScroll = Util::CreateObject<UIPanel>(m_objScroll.get(), "PanelScroll");
    // One above the background panel, so that the icons are drawn over the board.
    m_panelScroll->SetDepth(scrollPanelDepth + 1);
    m_panelScroll->transform().SetLocalPosition({-10.0f, 0.0f});
    GameObject* list = &m_panelScroll->gameObject();
    m_scrollView = list->AddComponent<ScrollView>();
    m_scrollbar = ScrollBar::CreateObject(m_objScroll.get());
    m_scrollbar->Init(ScrollBar::BarType::AVATAR);
    m_scrollbar->SetWidthFg(BAR_WIDTH);
    m_scrollView->SetBar(m_scrollbar->scrollbar.get());
    m_grid = list->AddComponent<Grid>();
    m_grid->cellWidth = Container::WIDTH;
    m_grid->cellHeight = Container::HEIGHT;
    m_spBg = CommonSprite::CreatePlate(*m_objScroll, ATLAS, "avatar_window", 0, 0, {0, -50});

    // Switched off, so that an icon comes to life only when it is first shown.
    GameObject* unused = Util::CreateGameObject(list, "No Use");
    unused->SetActive(false);
    auto& master = ServerAvatarMstData::instance();
    for (const Genre genre : EnumValues<Genre>()) {
        const auto data = master.GetAvatarGenreData(genre);
        // A genre without master data gets no slots, so Select must not be called for it.
        if (!data) continue;
        const auto sets = master.GetAvatarSetDataList(genre);
        for (int32_t slot = 0; slot < data->m_viewNum; ++slot) {
            // Index 0 counts as chosen from the start, but its icon is not highlighted until
            // Select is called.
            m_dicSelectIndex2[genre].push_back(0);
            Icons& icons = m_containerIcons[genre].emplace_back();
            for (int32_t i = 0; i < static_cast<int32_t>(sets.size()); ++i) {
                // Closed sets get an icon too, so that an icon's position in the list equals its
                // set index, on which Select and SetUseParts rely. IsShown keeps them hidden.
                const bool open = master.IsOpenSetData(*sets[static_cast<std::size_t>(i)]);
                auto* icon = Util::CreateObject<AvatarIcon>(unused, "AvatarIcon", open);
                icon->Init(m_scrollView.get(), genre, slot, i, onIcon, open);
                icons.push_back(icon);
            }
            Rows& rows = m_containers[genre].emplace_back();
            // Rounds up, so that a last row that is only partly filled has an object as well. If a
            // row held 5 icons, 11 of them would give (11 + 4) / 5 = 3 rows. That is enough for
            // the tab that filters nothing, so rows are never added later.
            const std::size_t count = (icons.size() + Container::VIEW_NUM - 1) / Container::VIEW_NUM;
            while (rows.size() < count) rows.push_back(Util::CreateGameObject(list, "Cotnainer"));
        }
    }
    SetDepth(0);
}

void CreateAvatarSelectPartsScrolleViewer::SetSize(int32_t width, int32_t addWidth, int32_t dialogAddH) {
    // An eighth of the extra width goes to each column step, rounded down: 84 gives 10. It has to
    // be stored before SetActiveParts below, which places the icons with it.
    m_addMargin = addWidth / 8;
    m_panelScroll->SetSoftClip(m_panelScroll->ClipCenter(), {static_cast<float>(addWidth + CLIP_WIDTH),
                                                             static_cast<float>(dialogAddH + HEIGHT)});
    m_scrollbar->SetHeight(dialogAddH + HEIGHT);
    // Halved because the position is measured from the middle: a width of 700 with 80 added puts
    // the bar at 360.
    m_scrollbar->transform().SetLocalPosition({static_cast<float>((width + addWidth - 60) / 2), 0.0f});
    m_spBg->SetImageSize(width + addWidth - 20, dialogAddH + 460);
    ForEachSlot([&](Icons& icons) {
        for (const auto& icon : icons) icon->SetMargin(m_addMargin);
    });
    SetActiveParts();
    ResetPositionWithScroll();
}

void CreateAvatarSelectPartsScrolleViewer::ChangeGenre(Genre genre, int32_t genreIndex) {
    // Returning early keeps the scroll position when the same slot is chosen again.
    if (m_genre == genre && m_genreIndex == genreIndex) return;
    m_genre = genre;
    m_genreIndex = genreIndex;
    SetActiveParts();
    ResetPositionWithScroll();
}

void CreateAvatarSelectPartsScrolleViewer::ChangeTabType(TabType tabType) {
    if (m_tabType == tabType) return;
    m_tabType = tabType;
    // The tab changes which icons pass the filter, so the rows are filled anew and the list goes
    // back to its start.
    SetActiveParts();
    ResetPositionWithScroll();
}

bool CreateAvatarSelectPartsScrolleViewer::IsShown(const AvatarIcon& icon, bool photo) const {
    // A closed set is hidden in all tabs, and so is the first face set as long as there is no
    // photo.
    if (!icon.m_open || (m_genre == Genre::FACE && icon.m_setIndex == 0 && !photo)) return false;
    if (m_tabType == TabType::ALL) return true;
    // Equality serves both remaining tabs: HAS keeps the sets found in the user's record, the
    // other one those that are not.
    return ServerUserAvatarData::instance().HasSetData(icon.m_setData->m_id) == (m_tabType == TabType::HAS);
}

void CreateAvatarSelectPartsScrolleViewer::SetActiveParts() {
    // A photo counts whether it was flagged on this list or is already stored in the save data.
    const bool photo = m_hasPhoto || AvatarSaveData::instance().ExistCaptureTex();
    std::vector<AvatarIcon*> shown;
    // First pass: goes through the icons of all slots, so that those of the slot shown before are
    // switched off, and collects the visible ones in set order.
    for (const auto& [genre, slots] : m_containerIcons) {
        for (std::size_t slot = 0; slot < slots.size(); ++slot) {
            const bool isOnShow = genre == m_genre && static_cast<int32_t>(slot) == m_genreIndex;
            for (const auto& icon : slots[slot]) {
                const bool active = isOnShow && IsShown(*icon, photo);
                icon->gameObject().SetActive(active);
                if (active) shown.push_back(icon.get());
            }
        }
    }
    // Second pass: deals the collected icons out to the rows without gaps, however many the filter
    // dropped.
    std::size_t next = 0;
    for (const auto& [genre, slots] : m_containers) {
        for (const Rows& rows : slots) {
            for (const auto& row : rows) {
                // Rows are matched by genre only, not by slot. Each slot of a genre has equally
                // many icons and rows, so the first slot's rows can hold the icons of whichever
                // slot is shown. Rows left over once the icons run out are switched off.
                const bool active = genre == m_genre && next < shown.size();
                row->SetActive(active);
                for (int32_t i = 0; active && i < Container::VIEW_NUM && next < shown.size(); ++i) {
                    AvatarIcon* icon = shown[next++];
                    // Only icons being shown are moved; the others stay switched off under their
                    // last parent.
                    icon->gameObject().SetParent(row.get(), Keep::LOCAL);
                    // Counts columns from the middle one, which sits at 0: with 5 to a row they
                    // would stand at -2, -1, 0, 1 and 2 steps. A partly filled row therefore
                    // starts at the left instead of being centred.
                    icon->transform().SetLocalPosition(
                        {static_cast<float>((m_addMargin + Container::SP_WIDTH + Container::MARGIN_W) *
                                            (i - Container::VIEW_NUM / 2)),
                         0.0f});
                }
            }
        }
    }
}

void CreateAvatarSelectPartsScrolleViewer::ResetPositionWithScroll() {
    // The rows are laid out before the scroll view resets, since its start position depends on
    // where they lie.
    m_grid->Reposition();
    m_scrollView->ResetPosition();
}

void CreateAvatarSelectPartsScrolleViewer::UpdateView() {
    ForEachSlot([](Icons& icons) {
        for (const auto& icon : icons) icon->UpdateView();
    });
}

void CreateAvatarSelectPartsScrolleViewer::Select(Genre genre, int32_t genreIndex, int32_t index) {
    const auto slot = static_cast<std::size_t>(genreIndex);
    const Icons& icons = m_containerIcons[genre].at(slot);
    // A reference into the map, so that the assignment below stores the new choice for
    // GetSelectIndex.
    int32_t& selected = m_dicSelectIndex2[genre].at(slot);
    // The old icon is released before the new one is marked. In this order choosing the same index
    // again ends with it selected; the other way round it would end released.
    icons.at(static_cast<std::size_t>(selected))->SetSelected(false);
    selected = index;
    icons.at(static_cast<std::size_t>(selected))->SetSelected(true);
}

void CreateAvatarSelectPartsScrolleViewer::SetSelectPartsIndex(Genre genre, int32_t genreIndex,
                                                               int32_t index) {
    const Icons& icons = m_containerIcons[genre].at(static_cast<std::size_t>(genreIndex));
    // A closed set is passed over silently, and the former choice stays.
    if (icons.at(static_cast<std::size_t>(index))->m_open) Select(genre, genreIndex, index);
}

// The id of the first set, or of none, leaves everything as it is.
void CreateAvatarSelectPartsScrolleViewer::SetSelectPartsSetId(Genre genre, int32_t genreIndex,
                                                               int32_t setId) {
    auto& master = ServerAvatarMstData::instance();
    const auto set = master.GetAvatarSetDataFromSetId(genre, setId);
    const int32_t index = set ? master.GetAvatarSetDataIndex(genre, *set) : 0;
    // An unknown id gives index 0, just like the first set, and falls back to the current choice:
    // index 3 selects 3, but 0 with 4 chosen selects 4 again.
    SetSelectPartsIndex(genre, genreIndex, index > 0 ? index : GetSelectIndex(genre, genreIndex));
}

int32_t CreateAvatarSelectPartsScrolleViewer::GetSelectIndex(Genre genre, int32_t genreIndex) const {
    const auto* slots = m_dicSelectIndex2.Find(genre);
    const auto slot = static_cast<std::size_t>(genreIndex);
    // A genre or slot that was never built answers 0 instead of failing.
    return slots && slot < slots->size() ? (*slots)[slot] : 0;
}

void CreateAvatarSelectPartsScrolleViewer::SetUseParts(Genre genre, int32_t genreIndex, int32_t index,
                                                       bool use) {
    // Slot and index must exist here, unlike in GetSelectIndex.
    const auto& icon =
        m_containerIcons[genre].at(static_cast<std::size_t>(genreIndex)).at(static_cast<std::size_t>(index));
    if (icon->m_open) icon->SetUseParts(use);
}

void CreateAvatarSelectPartsScrolleViewer::SetHitEnable(bool enable) {
    ForEachSlot([&](Icons& icons) {
        for (const auto& icon : icons) icon->SetHitEnable(enable);
    });
}

// A tilted board never covers a neighbour's parts.
Order CreateAvatarSelectPartsScrolleViewer::SetDepth(Order depth) {
    // Board and scroll bar take the first depths, so the icons come after them.
    depth = SetDepths(depth, m_spBg, m_scrollbar);
    ForEachSlot([&](Icons& icons) {
        // Three separate loops put all boards of a slot first, then all part pictures, then the
        // labels. For icons A and B the order is board A, board B, parts A, parts B; a single loop
        // would put board B over the parts of A.
        for (const auto& icon : icons) depth = icon->SetDepthSp(depth);
        for (const auto& icon : icons) depth = icon->SetDepthSpIcons(depth);
        for (const auto& icon : icons) depth = icon->SetDepthNumlabel(depth);
    });
    return depth;
}

Order CreateAvatarSelectPartsScrolleViewer::SetSortingOrder(Order order) {
    // The background comes first, so an order of 10 gives it 10 and the list 11, and the caller
    // goes on from 12.
    for (const auto& panel : {m_panelBg, m_panelScroll}) {
        panel->SetOrder(order++);
    }
    return order;
}

}  // namespace game
