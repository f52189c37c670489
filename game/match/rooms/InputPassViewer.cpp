/*
 * Builds the page where a player types the password agreed with friends and presses search. Init
 * creates the title, hint, input field and button under this object, so it has to run before
 * SetDepth, SetHitEnable and GetInputPassword, which use those parts. The search action carries no
 * text: whoever gets it reads the field through GetInputPassword.
 */
#include "game/match/rooms/InputPassViewer.h"

#include "game/record/FriendBattleSettingSaveData.h"

namespace game {
namespace {

using LabelParam = CommonLabel::ParamType;

constexpr CommonLabel::Param INPUT_LABEL_PARAM[] = {{LabelParam::SIZE, 42}};
constexpr auto LABEL_PARAM_MSG =
    CommonLabel::Look{32, 640, 70, WHITE}.Outlined(BLACK, 3).Heavy().At({0.0f, 140.0f});

}  // namespace

void MathingFriendSettingRoomMonitor::InputPassViewer::Init(Action<> onSearch) {
    m_spTitle = CommonSprite::Create(gameObject(), "UI", "aikotobanyuuryoku", {0.0f, 300.0f});
    m_labelMsg = CommonLabel::Create(gameObject(), LABEL_PARAM_MSG,
                                     "友達と取り決めた合言葉を入力して\n「検索」を押してください");

    m_inputPass = CommonInputObject::CreateObject(&gameObject());
    m_inputPass->Init(500, 50, INPUT_LABEL_PARAM);
    m_inputPass->SetImageBg("user_id_board");
    m_inputPass->spBg->SetSpriteType(UIBasicSprite::Type::SIMPLE);
    m_inputPass->spBg->SetImageSize(400, 100);
    m_inputPass->spBg->transform().SetLocalAngles({0.0f, 0.0f, 2.0f});
    m_inputPass->SetTextParam(LabelParam::MAX_LINE_COUNT, 1);
    m_inputPass->SetTextParam(LabelParam::WIDTH, 300);
    // The field starts with the password kept in the save data; nothing here writes a changed one
    // back.
    m_inputPass->SetValue(FriendBattleSettingSaveData::instance().GetPassword());
    m_inputPass->transform().SetLocalPosition({0.0f, -10.0f});

    m_buttonSearch = CommonButtonBase::CreateObject<CommonButton3>(&gameObject());
    m_buttonSearch->gameObject().SetName("Button Search");
    m_buttonSearch->Init();
    m_buttonSearch->SetText("検索", 32, 0, 0);
    m_buttonSearch->transform().SetLocalPosition({0.0f, -170.0f});
    m_buttonSearch->SetClickAction(std::move(onSearch));
}

void MathingFriendSettingRoomMonitor::InputPassViewer::SetHitEnable(bool enabled) {
    // Field and button are switched together, so the text can't change while search is locked.
    m_inputPass->SetHitEnable(enabled);
    m_buttonSearch->SetClickActionEnable(enabled);
}

}  // namespace game
