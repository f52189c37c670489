/*
 * Dresses a button from one row of a table: the board, the icon and the caption each get a
 * picture, a place and a tilt by the button's type. Init makes the two sprites that the base class
 * lacks, and SetType may then change the looks as often as needed. A press enlarges the sprites
 * from the scales kept at the first press, and a release lets them glide back to those same
 * scales.
 */
#include "game/user/avatar/CreateAvatarIconButton.h"

#include "game/core/Assets.h"

namespace game {
namespace {

constexpr float PRESSED_SCALE = 1.1f;
constexpr float RELEASE_TIME = 0.05f;

}  // namespace

// The rows stand in the order of Type's numbers, because the type itself is the index: a new type
// needs its row at the same place. Angles are degrees around z. ARIA_ON and ARIA_OFF differ in
// nothing but the board.
struct CreateAvatarIconButton::ButtonData {
    std::string_view m_spNameBg, m_spNameIcon, m_spNameText;
    Vec3 m_posBg, m_posIcon, m_posText;
    float m_rotBg, m_rotIcon, m_rotText;
    UIBasicSprite::Flip m_flip = UIBasicSprite::Flip::NOTHING;
};

// By Type.
constexpr CreateAvatarIconButton::ButtonData CreateAvatarIconButton::BUTTON_DATA[] = {
    {"arrowbutton_left", "", "back", {0, -15}, {}, {6, -0.5f}, 0, 0, 0},
    {"avatar_board_circle", "icon_camera", "camera", {}, {0, 10}, {0, -32}, 0, 0, -2.4f},
    {"avatar_board_circle", "icon_sentakuhani", "avatar", {}, {0, 8}, {5, -45}, 0, 0, 2.8f},
    {"avatar_board_1",
     "icon_camerakirikae",
     "camerakirikae",
     {},
     {7, 0},
     {12, -52},
     5.4f,
     0,
     3,
     UIBasicSprite::Flip::HORIZONTALLY},
    {"arrowbutton_right", "", "ok", {}, {}, {10, 22}, 0, 0, 0},
    {"avatar_board_1",
     "icon_rset",
     "rset",
     {},
     {-4, 26},
     {-13, -41},
     -32,
     0,
     -8.4f,
     UIBasicSprite::Flip::HORIZONTALLY},
    {"avatar_board_1", "icon_random", "random", {}, {0, 23}, {16, -35}, 32, 0, 2},
    {"avatar_board_1",
     "icon_sentakuhani",
     "sentakuhani",
     {},
     {-26, 51},
     {-3, -22},
     30,
     0,
     3,
     UIBasicSprite::Flip::BOTH},
    {"avatar_board_2",
     "icon_sentakuhani",
     "sentakuhani",
     {},
     {-26, 51},
     {-3, -22},
     30,
     0,
     3,
     UIBasicSprite::Flip::BOTH},
    {"profile_board_circle", "icon_profile", "profile", {3, 40}, {6, 50}, {3, 2}, 0, 0, 0},
};

void CreateAvatarIconButton::Init(Type buttonType) {
    CommonButtonBase::Init();
    const auto atlas = Assets::LoadResAtlas("AtlasCreateAvatar");
    m_spBg->SetAtlas(atlas);
    for (Ref<CommonSprite>* sprite : {&m_spIcon, &m_spText}) {
        *sprite = CommonSprite::Create(gameObject(), "AtlasCreateAvatar", "");
        m_spAdds.push_back(*sprite);
    }
    m_waitHitContinueSeconds = WAIT_BUTTON_TIME;
    SetPressAction(Bind(this, &CreateAvatarIconButton::ShowPressed));
    // Must follow the loop above, since SetType writes to the icon and the caption.
    SetType(buttonType);
    SetDepth(0);
}

void CreateAvatarIconButton::SetType(Type buttonType) {
    const ButtonData& data = BUTTON_DATA[static_cast<std::size_t>(buttonType)];
    const auto show = [](CommonSprite& sprite, std::string_view name, Vec3 pos, float angle) {
        // Read before the picture changes and put back after it, so a change of type leaves the
        // sprite's scale as it was.
        const Vec3 scale = sprite.transform().LocalScale();
        sprite.SetImage(name);
        sprite.transform().SetLocalScale(scale);
        sprite.transform().SetLocalPosition(pos);
        sprite.transform().SetLocalAngles({0.0f, 0.0f, angle});
    };
    show(*m_spBg, data.m_spNameBg, data.m_posBg, data.m_rotBg);
    show(*m_spIcon, data.m_spNameIcon, data.m_posIcon, data.m_rotIcon);
    show(*m_spText, data.m_spNameText, data.m_posText, data.m_rotText);
    m_spBg->SetFlip(data.m_flip);
    SetColliderSize();
}

void CreateAvatarIconButton::ShowPressed() {
    // Just the first press reads the scales. A later one may come while a release still glides,
    // and would take a size in between for the size at rest: caught at 1.05, the button would grow
    // to 1.155 instead of 1.1, and more with each quick tap.
    if (!isSetTmpScale) {
        isSetTmpScale = true;
        tmpSpBgScale = m_spBg->transform().LocalScale();
        tmpSpIconScale = m_spIcon->transform().LocalScale();
        tmpSpTextScale = m_spText->transform().LocalScale();
    }
    // A release that still runs would go on writing its own scale over the pressed one.
    for (const auto& sprite : {m_spBg, m_spIcon, m_spText}) sprite->ClearMyTween();
    m_spBg->transform().SetLocalScale(tmpSpBgScale * PRESSED_SCALE);
    m_spIcon->transform().SetLocalScale(tmpSpIconScale * PRESSED_SCALE);
    // The caption grows in height alone: {1, 1, 1} becomes {1, 1.1, 1}.
    m_spText->transform().SetLocalScale(
        {tmpSpTextScale.x, tmpSpTextScale.y * PRESSED_SCALE, tmpSpTextScale.z});
}

void CreateAvatarIconButton::OnButtonRelease(GameObject* go) {
    const auto restore = [](CommonSprite& sprite, Vec3 scale) {
        MyTween::Add(&sprite.gameObject(), RELEASE_TIME)->Scale(scale, &MyTween::EaseSineInOut);
    };
    restore(*m_spBg, tmpSpBgScale);
    restore(*m_spIcon, tmpSpIconScale);
    restore(*m_spText, tmpSpTextScale);
}

}  // namespace game
