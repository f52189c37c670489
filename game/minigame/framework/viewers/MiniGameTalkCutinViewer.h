// A cut-in whose character says something: the pattern of nearly every game. A subclass builds the character
// under m_rootCharactor and sets m_charactorWidth:
//
//     void ChickenRaceCutin::Init() {
//         MiniGameTalkCutinViewer::Init();
//         m_spSkin = CommonSprite::Create(*m_rootCharactor, "AtlasChickenRace", "cutin_player", SKIN_POS);
//         m_charactorWidth = SKIN_POS.x + m_spSkin->width() + 40;
//         CreateAvatar(m_spSkin->gameObject(), {-100, 105}, 0.7f);
//         CreateFukidashi({400, 200}, 38, "止まれるもんなら\n止まってみな!", {-130, 170}, 5.0f);
//     }
//     Order ChickenRaceCutin::SetDepthCharacter(Order depth) {
//         return MiniGameTalkCutinViewer::SetDepthCharacter(m_spSkin->SetDepth(depth));
//     }
#pragma once
#include "game/minigame/framework/viewers/MiniGameStartCutinViewer.h"

namespace engine {
class TextureWidget;
}

namespace game {

class UIFukidashiObject;

class MiniGameTalkCutinViewer : public MiniGameStartCutinViewer {
public:
    Order SetDepthCharacter(Order depth = 0) override;  // face and balloon; the body comes before them
    Routine ShowCutin() override;
    Routine Hide() override;
    void SetAvatar(std::shared_ptr<const Texture> avatar) override;

protected:
    static constexpr int32_t AVATAR_SIZE = 256;
    void CreateAvatar(GameObject& parent, Vec3 pos, float scale);
    void CreateFukidashi(Vec2 size, int32_t textSize, std::string_view text, Vec3 pos, float angle);

    Ref<TextureWidget> m_texAvatar;
    Ref<UIFukidashiObject> m_fukidashi;
};

}  // namespace game
