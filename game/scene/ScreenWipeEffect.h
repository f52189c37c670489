// Covers the whole screen while scenes change: stripes or squares close with a chicken flying across, or a
// rocket draws bands behind it. The leaving scene waits for Show(), the arriving one calls Hide() when its
// screen stands.
//
//     co_await ScreenWipeEffect::instance()->Show(nextScene == ConstantsSceneName::MENU);
//     LoadScene(nextScene);
#pragma once
#include <map>
#include <span>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/draw/Order.h"
#include "game/ui/UIRootSystem.h"

namespace game {

class CommonSprite;
class LoadingObject2;

class ScreenWipeEffect : public SystemComponent<ScreenWipeEffect> {
public:
    ENUM(WipeType, CHICKEN_LINE_BRIGHT = 0, CHICKEN_LINE_HUE = 1, CHICKEN_ROT_BRIGHT = 2, CHICKEN_ROT_HUE = 3,
         ROCKET = 4, ROCKET_UP = 5, ROCKET_DOWN = 6);
    static constexpr WipeType RANDOM_LIST[] = {WipeType::CHICKEN_LINE_BRIGHT, WipeType::CHICKEN_LINE_HUE,
                                               WipeType::CHICKEN_ROT_BRIGHT, WipeType::CHICKEN_ROT_HUE};

    static constexpr std::string_view OBJECT_NAME = "ScreenWipeEffect";

    // Each ends when the screen is covered or clear, at once when it already is. The work is done by the wipe
    // itself and so comes to its end when the caller is gone.
    Routine Show(bool reverse);  // one of RANDOM_LIST
    Routine Show(WipeType wt, bool reverse);
    Routine Hide();

    WipeType m_wt() const { return m_type; }
    bool m_showFlg() const { return m_covered; }
    bool m_animeFlg() const { return m_moving; }

    Order SetDepth(Order depth);  // gives the next free one
    Order SetSortingOrder(Order sortingOrder);
    void SetLayer();  // that of the panel around it

private:
    // The pieces of one animation, all below its root.
    struct Pieces {
        Ref<GameObject> root;
        std::vector<Ref<CommonSprite>> fills;  // stripes, squares or bands
        Ref<GameObject> stars;
        std::vector<Ref<CommonSprite>> starSprites;
        Ref<CommonSprite> flyer;  // chicken or rocket
    };

    void OnMade() override;
    void InitChicken(WipeType type, std::span<const Color> colors);
    void InitStars(Pieces& pieces);
    void InitRocket();
    void OnFrame() override;
    void Fit();  // to the view
    Vec3 SolidPos() const;

    Routine Cover(WipeType wt, bool reverse);
    Routine Uncover();
    Routine ShowChickenLine(WipeType type);
    Routine HideChickenLine(WipeType type);
    Routine ShowChickenRot(WipeType type);
    Routine HideChickenRot(WipeType type);
    Routine ShowR();
    Routine HideR();

    void ShowLoading();  // when the screen stays covered for long
    void HideLoading();
    Routine ShowLoadingLater();
    Routine HideLoadingLater();

    std::map<WipeType, Pieces> m_pieces;
    Ref<LoadingObject2> m_loading2;
    RoutineHandle m_showLoading, m_hideLoading;
    WipeType m_type = WipeType::CHICKEN_LINE_BRIGHT;
    int32_t m_width = 0, m_height = 0;  // of the view that it fits
    bool m_covered = false;
    bool m_moving = false;
    bool m_flgReverse = false;
};

}  // namespace game
