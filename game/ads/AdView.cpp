/*
 * Shows one banner picture, fits it to the screen in every frame and opens an address when it is
 * touched. LoadAd starts a routine that takes the picture from a shared store or from the web,
 * gives it to the widget and then calls SetVisible again, because a banner is active only if it is
 * both wanted and has a picture. One load runs at a time, guarded by m_loadingAd.
 */
#include "game/ads/AdView.h"

#include <algorithm>
#include <map>

#include "engine/asset/PngSize.h"
#include "engine/base/Bytes.h"
#include "engine/base/Numbers.h"
#include "engine/device/Device.h"
#include "engine/kernel/Log.h"
#include "engine/net/Http.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/TouchEvents.h"
#include "engine/widget/UIBasicSprite.h"
#include "engine/widget/UIPanel.h"
#include "engine/widget/UIRoot.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/Util.h"
#include "game/ui/UIRootSystem.h"

namespace game {
namespace {

constexpr Order PANEL_ORDER = 1000;  // wipes and the dialogs of the whole game lie above
constexpr int MAX_SIDE = 2048;
constexpr float TIME_OUT = 10.0f;
constexpr float OPEN_DELAY = 0.1f;

// Pictures once fetched, by address.
constexpr size_t MAX_PICTURES = 16;
constexpr PerPhone<std::map<std::string, std::shared_ptr<Texture>>> s_pictures;

}  // namespace

AdView* AdView::Create() {
    UIRootSystem* system = UIRootSystem::instance();
    if (!system) return nullptr;
    auto* panel = Util::CreateObject<UIPanel>(&system->gameObject(), "AdView");
    panel->SetSortingLayer(ConstantsLayerName::SL_SYSTEM);
    panel->SetOrder(PANEL_ORDER);
    auto* view = panel->gameObject().AddComponent<AdView>();
    view->m_root = system->GetComponent<UIRoot>();
    view->m_bannerImage = Util::CreateObject<TextureWidget>(&panel->gameObject(), "Banner", false);
    view->m_bannerImage->gameObject().AddComponent<HitBox>();
    view->m_bannerImage->SetAutoHitBox(true);
    TouchListener::Get(view->m_bannerImage->gameObject())->onClick = Bind(view, &AdView::OnClickBanner);
    UIRootSystem::SetLayerSystem(&panel->gameObject(), system->gameObject().Layer());
    return view;
}

void AdView::ClearPictures() { s_pictures->clear(); }

// The wish is remembered even while there is no picture; LoadBannerImage applies it once one has
// come. OnFrame is called directly so that the banner has its size and place before it is first
// seen.
void AdView::SetVisible(bool visible) {
    m_visible = visible;
    m_bannerImage->gameObject().SetActive(visible && m_bannerImage->GetTexture());
    OnFrame();
}

// As wide as the screen, unless it would be too high.
void AdView::OnFrame() {
    const std::shared_ptr<const Texture>& picture = m_bannerImage->GetTexture();
    if (!picture) return;
    const Screen& screen = Phone::Current().GetScreen();
    const auto viewWidth = static_cast<float>(m_root->ActiveWidth()),
               viewHeight = static_cast<float>(m_root->ActiveHeight());
    const Vec2 size = picture->Size();
    // The smaller factor wins, so the proportions stay. In a view 640 wide, a picture of 320 by 50
    // gets the factor 2 and becomes 640 by 100; were MAX_HEIGHT 80, the factor would be 1.6 and
    // the banner 512 by 80.
    const float scale = std::min(viewWidth / size.x, static_cast<float>(MAX_HEIGHT) / size.y);
    const Vec2 shown = size * scale;
    m_bannerImage->SetSize(RoundToInt(shown.x), RoundToInt(shown.y));

    // Insets come in screen pixels and are turned into view units here: with a view 1000 high on a
    // screen of 2000 pixels, an inset of 80 becomes 40. The lower bound of 1 avoids a division by
    // zero.
    const float unit = viewHeight / static_cast<float>(std::max(screen.height, 1));
    const Vec4& insets = screen.safeInsets;  // left, bottom, right, top
    const bool isTop =
        m_position == Position::Top || m_position == Position::TopLeft || m_position == Position::TopRight;
    const bool isLeft = m_position == Position::TopLeft || m_position == Position::BottomLeft;
    const bool isMiddle = m_position == Position::Top || m_position == Position::Bottom;
    // Places are measured from the centre of the view to the centre of the banner. In a view 1000
    // high, a banner 100 high at the top gets y = 450 and so reaches from 400 to 500, less the
    // inset.
    m_bannerImage->transform().SetLocalPosition({isMiddle ? 0.0f
                                                 : isLeft ? (shown.x - viewWidth) * 0.5f + insets.x * unit
                                                          : (viewWidth - shown.x) * 0.5f - insets.z * unit,
                                                 isTop ? (viewHeight - shown.y) * 0.5f - insets.w * unit
                                                       : (shown.y - viewHeight) * 0.5f + insets.y * unit});
}

bool AdView::LoadAd(std::string bannerUrl, std::string clickUrl, Action<bool> onLoaded) {
    if (m_loadingAd) return false;
    // Taken before the check of the picture, so that the same banner can get a new target without
    // being fetched again.
    m_clickUrl = std::move(clickUrl);
    if (m_bannerImage->GetTexture() && m_bannerUrlLast == bannerUrl) return false;
    m_loadingAd = true;
    StartRoutine(LoadBannerImage(std::move(bannerUrl), std::move(onLoaded)));
    return true;
}

// The old picture stays until the new one is there.
Routine AdView::LoadBannerImage(std::string url, Action<bool> onLoaded) {
    std::shared_ptr<Texture> picture;
    if (const auto known = s_pictures->find(url); known != s_pictures->end()) {
        picture = known->second;
        // A known picture also waits a frame, so LoadAd has returned true before onLoaded is
        // called.
        co_await NextFrame();
    } else {
        const std::shared_ptr<HttpCall> call = Http::instance().Get(url);
        co_await Answered(call, TIME_OUT);
        const std::span<const uint8_t> png = AsBytes(call->Reply().body);
        // The sides are checked before decoding, so that an oversized picture is never unpacked.
        if (call->IsDone() && !call->Reply().HasFailed() && IsPngWithin(png, MAX_SIDE)) {
            if (const std::optional<Image> image = DecodePng(png)) picture = Texture::FromImage(*image);
        }
        if (picture) {
            // A full store is emptied as a whole: the seventeenth picture drops the sixteen before
            // it.
            if (s_pictures->size() >= MAX_PICTURES) s_pictures->clear();
            (*s_pictures)[url] = picture;
        } else {
            LogInfo("a banner can't be loaded: " + url);
        }
    }
    // After a failure this is null: the old picture goes, SetVisible hides the banner, and LoadAd
    // will accept the same address again because there is no texture.
    m_bannerImage->SetTexture(picture);
    m_bannerUrlLast = url;
    // Cleared before onLoaded, so that its handler can start the next load.
    m_loadingAd = false;
    SetVisible(m_visible);
    onLoaded(picture != nullptr);
}

void AdView::OnClickBanner() {
    onClick();
    if (!m_clickUrl.empty()) StartRoutine(OpenURL(m_clickUrl));
}

// The address is a copy, so a LoadAd during the delay doesn't change where this click leads.
Routine AdView::OpenURL(std::string url) {
    co_await Seconds(OPEN_DELAY);
    Device::instance().OpenUrl(url);
}

}  // namespace game
