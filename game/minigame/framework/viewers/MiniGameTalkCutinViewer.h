// A cut-in whose character says something: what nearly every game has. It is all in its facts, see
// ViewerFacts.h. Who has more to show derives from it and names MakeCutin<ItsCutin> there.
#pragma once
#include <vector>

#include "game/core/Util.h"
#include "game/minigame/framework/viewers/MiniGameStartCutinViewer.h"
#include "game/minigame/framework/viewers/ViewerFacts.h"

namespace engine {
class TextureWidget;
}

namespace game {

class UIFukidashiObject;

class MiniGameTalkCutinViewer : public MiniGameStartCutinViewer {
public:
    void Fill(const CutinFacts& facts);  // once, after Init()
    Order SetDepthCharacter(Order depth = 0) override;
    Routine ShowCutin() override;
    Routine Hide() override;
    void SetInfo(bool self, std::string userName, bool showPractice) override;
    void SetAvatar(std::shared_ptr<const Texture> avatar, int32_t seat) override;

private:
    void AddLayers();
    void AddBalloon();
    void AddBubble();
    Routine PopBubble();

    CutinFacts m_facts;
    std::vector<Ref<CommonSprite>> m_behindFace, m_beforeFace;
    Ref<TextureWidget> m_texAvatar;
    Ref<UIFukidashiObject> m_fukidashi;
    Ref<CommonSprite> m_bubble;
    Ref<CommonLabel> m_bubbleWords;
};

template <class Cutin>
MiniGameTalkCutinViewer* MakeCutin(GameObject& parent) {
    return Util::CreateObject<Cutin>(&parent, "StartCutin", false);
}

}  // namespace game
