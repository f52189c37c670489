// What the cliff golf shows before a turn: its cut-in and its how-to-play monitor.
#pragma once
#include "game/minigame/framework/viewers/MiniGamePictureMonitor.h"
#include "game/minigame/legacy/VidezStartCutinViewer.h"

namespace game::torigolf {

std::string Nickname(std::string_view userName);  // of a golfer

class ToriGolfStartCutinViewer : public VidezStartCutinViewer {
public:
    void SetInfo(bool self, std::string userName, bool showPractice) override;

protected:
    Facts GetFacts() const override;
};

class ToriGolfPlayOperationMonitor : public MiniGamePictureMonitor {
protected:
    Facts GetFacts() const override;
};

}  // namespace game::torigolf
