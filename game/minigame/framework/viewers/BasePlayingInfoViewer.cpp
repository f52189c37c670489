/*
 * Builds a tilted announcement board, starts its unfolding and folds it away again; the show in
 * between is left to derived classes. Init makes the objects, and SetLooks then gives them colour,
 * pictures and drawing orders, so it must come after Init. PrepareShow puts the parts back to
 * their start, raises m_isAnimating and begins the unfolding, while the base Show merely waits a
 * frame. Hide folds the board, waits for that to end, lowers the flag and switches the object off.
 */
#include "game/minigame/framework/viewers/BasePlayingInfoViewer.h"

#include "engine/draw/SpriteMask.h"
#include "game/minigame/framework/viewers/ViewerParts.h"
#include "game/scene/BaseSceneController.h"

namespace game {
namespace {

constexpr int32_t BOARD_SCALE = 4;                            // of the mask's texture
constexpr Vec3 WINDOW_POS{0, 126}, WINDOW_SCALE{100, 48.5f};  // from the lower frame to over a jumping host
// Equals the tilt of m_spLineD in FRAME, so that the window's lower edge runs parallel to the
// frame's lower line. Change both together.
constexpr float WINDOW_TILT = 2.3f;
constexpr float CLOSE_TIME = 0.2f;

struct FramePart {
    // A pointer to member, so that one loop can create the parts and another can find them again.
    Ref<CommonSprite> BasePlayingInfoViewer::Frame::*part;
    std::string_view sprite;
    int32_t width;  // 0: the picture's own
    Vec3 pos;
    float tilt;
};
using Frame = BasePlayingInfoViewer::Frame;
constexpr FramePart FRAME[] = {
    // in drawing order
    {&Frame::m_spLineT, "teban_frame_2", 908, {10, 47}, 6.35f},
    {&Frame::m_spLineD, "teban_frame_2", 900, {-23, -78}, 2.3f},
    {&Frame::m_spLineL, "teban_frame_1", 80, {-463, -49}, 77.0f},
    {&Frame::m_spLineR, "teban_frame_1", 150, {451, 17}, 71.0f},
    {&Frame::m_spLT, "teban_frame_left_top", 0, {-454, -5}, 0.0f},
    {&Frame::m_spLD, "teban_frame_left_bottom", 0, {-473, -95}, 0.0f},
    {&Frame::m_spRT, "teban_frame_right_top", 0, {478, 97}, 0.0f},
    {&Frame::m_spRD, "teban_frame_right_bottom", 0, {427, -58}, 0.0f},
};

}  // namespace

void BasePlayingInfoViewer::Frame::Init() {
    for (const FramePart& look : FRAME) {
        CommonSprite* part = CommonSprite::Create(gameObject(), ATLAS, look.sprite, look.pos);
        this->*look.part = part;
        Tilt(*part, look.tilt);
        // A width of 0 leaves the corners at their picture's size. The sides are sliced and
        // stretched lengthwise with their height kept, as m_spLineT is to 908.
        if (!look.width) continue;
        part->SetSpriteType(UIBasicSprite::Type::SLICED);
        part->SetImageSize(look.width, part->height());
    }
}

Order BasePlayingInfoViewer::Frame::SetDepth(Order depth) {
    // Follows the table, not the order in which the members are declared, so the corners, last in
    // FRAME, come after the sides whose ends they cover.
    for (const FramePart& look : FRAME) depth = (this->*look.part)->SetDepth(depth);
    return depth;
}

void BasePlayingInfoViewer::Init() {
    m_panelMask = Util::CreateObject<UIPanel>(&gameObject(), "PanelMask");
    m_spBg = CommonSprite::Create(m_panelMask->gameObject(), ATLAS, "common_solid");
    m_spBg->SetSpriteType(UIBasicSprite::Type::SLICED);
    // Without the texture the panel gets no clip and the board keeps the size it was created with.
    // Otherwise both get the same size: a mask of 200 by 100 makes them 800 by 400.
    if (auto mask = BaseSceneController::LoadResTex2d("Textures/", "board_mask")) {
        const int32_t width = mask->Width() * BOARD_SCALE, height = mask->Height() * BOARD_SCALE;
        m_panelMask->SetTextureClip(mask, {}, {static_cast<float>(width), static_cast<float>(height)});
        m_spBg->SetImageSize(width, height);
    }

    m_panelMaskOn = Util::CreateObject<UIPanel>(&gameObject(), "PanelMaskOn");
    m_frame = Util::CreateObject<Frame>(&m_panelMaskOn->gameObject(), "Frame");
    m_frame->Init();
    m_panelCharaOn = Util::CreateObject<UIPanel>(&m_panelMaskOn->gameObject(), "PanelCharaOn");
    m_spFukidashi = CommonSprite::Create(m_panelCharaOn->gameObject(), ATLAS, "", GetFukidashiPos());
    // A child of the balloon, so it grows and shrinks with it; PrepareShow relies on this.
    m_spFukidashiText = CommonSprite::Create(m_spFukidashi->gameObject(), ATLAS, "");

    m_smChara = Util::CreateObject<SpriteMask>(&gameObject(), "CharaMask");
    m_smChara->SetSprite(FindSprite("CommonUI", "common_solid"));
    m_smChara->SetCustomRange(true);
    m_smChara->transform().SetLocalPosition(WINDOW_POS);
    m_smChara->transform().SetLocalScale(WINDOW_SCALE);
    Tilt(*m_smChara, WINDOW_TILT);
}

void BasePlayingInfoViewer::SetLooks(Color board, std::string_view balloon, std::string_view word) {
    m_spBg->SetColor(board);
    m_spFukidashi->SetImage(balloon);
    m_spFukidashiText->SetImage(word);
    // These three are virtual, so the parts that an override adds get their orders here too.
    SetPanelDepth(0);
    SetDepth(0);
    SetSortingOrder(0);
}

Order BasePlayingInfoViewer::SetPanelDepth(Order depth) {
    return SetDepths(depth, m_panelMask, m_panelMaskOn);
}
Order BasePlayingInfoViewer::SetDepth(Order depth) {
    // Runs from the inside out: the board takes `depth`, the frame what follows, then the balloon
    // and its word.
    return SetDepthOnChara(SetDepthOnMask(SetDepthMask(depth)));
}
Order BasePlayingInfoViewer::SetDepthMask(Order depth) { return m_spBg->SetDepth(depth); }
Order BasePlayingInfoViewer::SetDepthOnMask(Order depth) { return m_frame->SetDepth(depth); }
Order BasePlayingInfoViewer::SetDepthOnChara(Order depth) {
    return SetDepths(depth, m_spFukidashi, m_spFukidashiText);
}
Order BasePlayingInfoViewer::SetSortingOrder(Order sortingOrder) {
    m_panelCharaOn->SetSortingOrder(sortingOrder);
    return sortingOrder;
}

void BasePlayingInfoViewer::PrepareShow(Component& character, int32_t outside) {
    gameObject().SetActive(true);
    m_isAnimating = true;
    // Tweens left over from an earlier show would go on overwriting the start values set below.
    ClearTween(*this);
    ClearTween(character);
    for (const auto& sprite : {m_spFukidashi, m_spFukidashiText}) sprite->ClearMyTween();
    transform().SetLocalScale(FOLDED);
    // The left edge lies at minus half the view, so the host stands half of `outside` beyond it: a
    // view of 1200 and 300 outside give -750, which is 150 past the edge at -600.
    auto x = static_cast<float>((-BaseSceneController::ViewWidth() - outside) / 2);
    character.transform().SetLocalPosition({x, GetCharctorPos().y - 35.0f});
    m_spFukidashi->SetAlpha(0.5f);
    // The word itself keeps its full scale; it is hidden because its parent has none.
    m_spFukidashi->transform().SetLocalScale({});
    m_spFukidashiText->transform().SetLocalPosition(GetFukidashiTextPos());
    m_spFukidashiText->transform().SetLocalScale(Scale(1.0f));
    MyTween::Add(&gameObject(), 0.3f)->Scale(Scale(1.0f));
}

Routine BasePlayingInfoViewer::Show() { co_await NextFrame(); }

Routine BasePlayingInfoViewer::Hide() {
    if (!gameObject().ActiveSelf()) co_return;
    m_isAnimating = true;
    for (const auto& sprite : {m_spFukidashi, m_spFukidashiText}) sprite->ClearMyTween();
    MyTween::Add(&gameObject(), CLOSE_TIME)->Scale(FOLDED);
    m_spFukidashi->Fade(0.0f, CLOSE_TIME, &MyTween::EaseExpoOut);
    // Fold and fade last exactly this long, so switching the object off cuts neither short.
    co_await Seconds(CLOSE_TIME);
    m_isAnimating = false;
    gameObject().SetActive(false);
}

}  // namespace game
