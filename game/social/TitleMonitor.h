// A television with the screen's name on a board over its frame.
#pragma once
#include <string_view>

#include "game/scene/UISceneFrameMonitor.h"

namespace game {

class TitleMonitor : public UISceneFrameMonitor {
public:
    void Init() override;
    Order SetDepth(Order depth = 0) override;
    using UISceneFrameMonitor::SetMonitorHeight;
    void SetMonitorHeight(int32_t height) override;

protected:
    struct Title {
        std::string_view picture;  // of the atlas "UI"
        Vec3 pos;                  // on the board
        float scale;
        int32_t above;  // of the board, over the window's edge
    };
    virtual const Title& GetTitle() const = 0;

private:
    Ref<CommonSprite> m_spTitleBg, m_spTitle;
};

}  // namespace game
