/*
 * Slides one of two labels into place over a ready-made picture: a fixed line for the active
 * player, the challenger's name for the other. OnCreated builds the picture and both labels, and
 * StartShowAnime starts a routine that switches on what is needed and keeps _playing set until the
 * slide is done. Other routines wait for that flag through waitForResultFinish. A show leaves the
 * other label as it is, so Hide belongs between two shows for different players.
 */
#include "game/backstage/minigame/ChallengerIntro.h"

#include "engine/figure/ObjectTemplate.h"
#include "engine/kernel/Members.h"
#include "game/minigame/framework/viewers/ViewerParts.h"
#include "game/scene/BaseSceneController.h"

namespace game {
namespace {

constexpr Vec3 TURN_POS{-290, -80}, NAME_POS{-75, -118};
constexpr Vec3 SLIDE{50, 0};
constexpr float SLIDE_TIME = 0.8f, NAME_DELAY = 0.4f;

}  // namespace

void ChallengerIntro::OnCreated() {
    // Without the prefab both references stay empty; later uses check them, so the labels still
    // work without the picture.
    if (auto origin = BaseSceneController::LoadResPrefab("UI_Common/", "cutin_txt_tyousensya")) {
        _obj_Intro = origin->Instantiate(&gameObject());
        _obj_Intro->SetActive(false);
        _obj_Intro_Text = _obj_Intro->Find("txt_tyousensya");
    }
    auto* panel = Util::CreateObject<UIPanel>(&gameObject(), "PlayerName");
    // Read only here, so sortOrder has to be set before the component is created to reach the
    // panel.
    panel->SetSortingOrder(sortOrder);

    using ParamType = CommonLabel::ParamType;
    _label_Turn = CommonLabel::CreateObject(&panel->gameObject(), false);
    _label_Turn->gameObject().SetName("Label_YourTurn");
    _label_Turn->SetParam({{ParamType::PIVOT, Pivot::LEFT},
                           {ParamType::POS, TURN_POS},
                           {ParamType::SIZE, 80},
                           {ParamType::WIDTH, 750},
                           {ParamType::HEIGHT, 83},
                           {ParamType::COLOR, Color()},
                           {ParamType::EFFECT_STYLE, CommonLabel::Effect::OUTLINE},
                           {ParamType::EFFECT_OUT_LINE_COLOR, Color{0.0f, 0.0f, 0.0f}},
                           {ParamType::EFFECT_DISTANCE, Vec2{5.0f, 5.0f}},
                           {ParamType::FONT_TYPE, CommonLabel::FontType::MPLUS_P_BLACK},
                           {ParamType::TEXT, defaultName}});
    _label_Name = CommonLabel::CreateObject(&panel->gameObject(), false);
    _label_Name->gameObject().SetName("Label_PlayerName");
    _label_Name->textLabel->SetMarkUp(false);  // a name shows its brackets
    _label_Name->SetParam({{ParamType::PIVOT, Pivot::LEFT},
                           {ParamType::POS, NAME_POS},
                           {ParamType::SIZE, 50},
                           {ParamType::WIDTH, BaseSceneController::ViewWidth()},
                           {ParamType::HEIGHT, 53},
                           {ParamType::COLOR, Color{1.0f, 1.0f, 1.0f, 0.0f}},
                           {ParamType::EFFECT_STYLE, CommonLabel::Effect::OUTLINE_8},
                           {ParamType::EFFECT_OUT_LINE_COLOR, Color{0.0f, 0.0f, 0.0f}},
                           {ParamType::EFFECT_DISTANCE, Vec2{4.0f, 4.0f}},
                           {ParamType::FONT_TYPE, CommonLabel::FontType::MPLUS_P_BLACK}});
    // One wait object serves every show, as it keeps no state but asks _playing each time. Before
    // a show has begun it is already over, so start the show first and wait afterwards.
    waitForResultFinish = std::make_shared<ChallengerIntroWait>(ChallengerIntroWait{this});
    Util::SetLayer(&gameObject(), gameObject().Layer());
}

void ChallengerIntro::StartShowAnime(bool activePlayer) { StartRoutine(ShowAnime(activePlayer)); }

Routine ChallengerIntro::ShowAnime(bool activePlayer) {
    _playing = true;
    // The picture's own text belongs to the challenger and is switched off for the active player.
    if (_obj_Intro_Text) _obj_Intro_Text->SetActive(!activePlayer);
    if (_obj_Intro) _obj_Intro->SetActive(true);
    if (activePlayer) {
        Slide(*_label_Turn, TURN_POS, defaultName);
    } else {
        // The picture stands alone for 0.4 seconds before the name comes, so this branch lasts 0.4
        // + 0.8 = 1.2 seconds against 0.8 for the active player.
        co_await Seconds(NAME_DELAY);
        Slide(*_label_Name, NAME_POS, playerName);
    }
    // The same time as the tween in Slide; if the two differed, waiting routines would go on too
    // early or too late.
    co_await Seconds(SLIDE_TIME);
    _playing = false;
}

void ChallengerIntro::Slide(CommonLabel& label, Vec3 rest, std::string text) {
    label.SetParam(CommonLabel::ParamType::TEXT, text);
    // Made transparent and moved aside before it is switched on, so the label does not flash at
    // its resting place. The name travels from (-25, -118) to (-75, -118).
    label.SetAlpha(0.0f);
    label.transform().SetLocalPosition(rest + SLIDE);
    label.gameObject().SetActive(true);
    MyTween::Add(&label.gameObject(), SLIDE_TIME)->Move(rest)->FadeInUIWidget(&MyTween::EaseExpoOut);
}

// Call it once waitForResultFinish is over: the routine is not stopped here and would still switch
// on the name after its delay.
void ChallengerIntro::Hide() {
    if (_obj_Intro) _obj_Intro->SetActive(false);
    for (const auto& label : {_label_Turn, _label_Name}) label->gameObject().SetActive(false);
}

void ChallengerIntro::Members(MemberTable& table) const {
    Component::Members(table);
    table.Field("playerName", &ChallengerIntro::playerName);
    table.Field("defaultName", &ChallengerIntro::defaultName);
    table.Field("sortOrder", &ChallengerIntro::sortOrder);
}

}  // namespace game
