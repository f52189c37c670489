// A player's plate at the lower edge of the result screen: his figure over a board with his name, all in the
// colours of his seat.
#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"

namespace engine {
class Texture;
class UIPanel;
}  // namespace engine

namespace game {

class Kigurumi;

class BasePlayUserInfoViewer : public Component {
public:
    static constexpr float PLAYER_DEFAULT_SCALE = 0.6f;
    static constexpr float PLAYER_IN_SCALE = 0.12f;
    static constexpr int32_t PLAYER_POS_Y = 150;  // above the safe area's lower edge
    static constexpr int32_t PLAYER_POS_OFFSET_Y = 300;

    Order SetDepth(Order depth = 0);  // each gives the next free one
    Order SetSortingOrder(Order sortingOrder = 0);
    // A face that isn't there yet may be null.
    void SetUserInfo(std::shared_ptr<const Texture> avatar, std::string userName, int32_t playerUserId);
    void Hide(bool tweenFlg = false);  // at once, either way
    void OffsetPos(Vec3 offset) {}

protected:
    void Build(std::string_view captionNext);
    void ShowAt(float x, float scale, bool tweenFlg);  // flies in from below
    void FlyTo(float x, float controlX, float scale);

private:
    static Vec3 RestPos(float x, float scale);

    Ref<UIPanel> m_panelOnPlayer;
    Ref<CommonSprite> m_spPlayerNameBgBack, m_spPlayerNameBgFront;
    Ref<CommonLabel> m_labelPlayerName;
    Ref<CommonSprite> m_spPlayerCaptionBg, m_spPlayerCaptionBgFronot, m_spPlayerCaption,
        m_spPlayerCaptionNext;
    Ref<Kigurumi> m_kigurumi;
};

}  // namespace game
