// A banner on the screen: a picture from the web that opens an address. It outlives scene changes, lies over
// every scene and under the wipes, and is never higher than the strip that screens leave free for it.
#pragma once
#include <string>

#include "engine/kernel/Action.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"
#include "game/core/Constants.h"

namespace engine {
class Texture;
class TextureWidget;
class UIRoot;
}  // namespace engine

namespace game {

class AdView : public Component {
public:
    static constexpr int32_t MAX_HEIGHT = Constants::VIEW_AD_HEIGHT;

    ENUM(Position, Top = 0, Bottom = 1, TopLeft = 2, TopRight = 3, BottomLeft = 4, BottomRight = 5);

    static AdView* Create();      // null while the phone ends
    static void ClearPictures();  // they are fetched again when next asked for

    void SetPosition(Position position) { m_position = position; }
    void SetVisible(bool visible);

    // `onLoaded` hears whether the picture is there. False, and no report: it is there already, or another
    // one is on its way.
    bool LoadAd(std::string bannerUrl, std::string clickUrl, Action<bool> onLoaded);
    bool IsLoading() const { return m_loadingAd; }

    Action<> onClick;

private:
    void OnFrame() override;  // the window may change
    Routine LoadBannerImage(std::string url, Action<bool> onLoaded);
    void OnClickBanner();
    static Routine OpenURL(std::string url);

    Ref<TextureWidget> m_bannerImage;
    Ref<UIRoot> m_root;
    std::string m_bannerUrlLast, m_clickUrl;
    Position m_position = Position::Top;
    bool m_visible = false;
    bool m_loadingAd = false;
};

}  // namespace game
