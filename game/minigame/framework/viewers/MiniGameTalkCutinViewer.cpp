#include "game/minigame/framework/viewers/MiniGameTalkCutinViewer.h"

#include "engine/base/Numbers.h"
#include "game/minigame/framework/viewers/ViewerParts.h"
#include "game/ui/UIFukidashiObject.h"

namespace game {

void MiniGameTalkCutinViewer::CreateAvatar(GameObject& parent, Vec3 pos, float scale) {
    m_texAvatar = Util::CreateObject<TextureWidget>(&parent, "Avatar");
    m_texAvatar->SetSize(AVATAR_SIZE, AVATAR_SIZE);
    m_texAvatar->transform().SetLocalPosition(pos);
    m_texAvatar->transform().SetLocalScale(Scale(scale));
}

void MiniGameTalkCutinViewer::CreateFukidashi(Vec2 size, int32_t textSize, std::string_view text, Vec3 pos,
                                              float angle) {
    m_fukidashi = Util::CreateObject<UIFukidashiObject>(&m_panelOnChara->gameObject(), "Fukidashi", false);
    m_fukidashi->Init(true);
    m_fukidashi->SetSize(ToInt(size.x), ToInt(size.y));
    m_fukidashi->SetArrowParam({size.x * 0.3f, size.y * -0.44f}, 28.0f);  // to the character
    using ParamType = CommonLabel::ParamType;
    m_fukidashi->m_labelMsg->SetParam({{ParamType::SIZE, textSize},
                                       {ParamType::FONT_TYPE, CommonLabel::FontType::MPLUS_P_BLACK},
                                       {ParamType::TEXT, text}});
    m_fukidashi->transform().SetLocalPosition(pos);
    m_fukidashi->transform().SetLocalScale({});
    Tilt(*m_fukidashi, angle);
}

Order MiniGameTalkCutinViewer::SetDepthCharacter(Order depth) {
    return SetDepths(depth, m_texAvatar, m_fukidashi);
}

Routine MiniGameTalkCutinViewer::ShowCutin() {
    gameObject().SetActive(true);
    if (m_fukidashi) {
        ClearTween(*m_fukidashi);
        m_fukidashi->transform().SetLocalScale({});
    }
    co_await MiniGameStartCutinViewer::ShowCutin();
    if (!m_fukidashi) co_return;
    m_fukidashi->gameObject().SetActive(true);
    MyTween::Add(&m_fukidashi->gameObject(), 0.3f)->Scale(Scale(1.0f));
    co_await Seconds(0.3f);
    ClearTween(*m_fukidashi);
    m_fukidashi->transform().SetLocalScale(Scale(1.0f));
}

Routine MiniGameTalkCutinViewer::Hide() {
    if (m_fukidashi) MyTween::Add(&m_fukidashi->gameObject(), 0.15f)->Scale({});
    co_await MiniGameStartCutinViewer::Hide();
    if (m_fukidashi) m_fukidashi->gameObject().SetActive(false);
}

void MiniGameTalkCutinViewer::SetAvatar(std::shared_ptr<const Texture> avatar) {
    if (m_texAvatar) m_texAvatar->SetTexture(std::move(avatar));
}

}  // namespace game
