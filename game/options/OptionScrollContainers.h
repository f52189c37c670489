// The rows of the options: switches, levels, buttons and texts.
//
//     auto* row = OptionScrollBaseContainer::CreateObject<OptionScrollSwitchContainer>(panel);
//     row->Init(OptionId::VIBRATION, "振動", 3, "ON", "OFF", true);
//     row->m_onSwitch = Bind(this, &OptionController::OnActionSwitch);
//     list->AddContainer(OptionId::VIBRATION, row);
#pragma once
#include <string>
#include <vector>

#include "game/ui/BaseScrollContainer.h"
#include "game/ui/CommonButton3.h"

namespace game {

class OptionButtonBase;

// From 10000 on only development builds have them.
ENUM(OptionId, SOUND = 0, BGM = 1, SE = 2, VIBRATION = 3, AD_VIEW = 4, PROFILE = 5, INHERIT = 6, NEWS = 7,
     HELP = 8, SUPPORT = 9, DEB_FIRST_ID = 10000, DEB_CAPTION = 10001, DEB_INFO = 10002, DEB_USER_ID = 10003,
     DEB_RESTORE_CODE = 10004, DEB_REALTIME_INFO = 10005, DEB_SYSTEM_INFO = 10006, DEB_CONNECT_RESUME = 10007,
     DEB_TO_TITLE = 10008, DEB_USER_INIT = 10009, DEB_RE_DL_MST = 10010, DEB_RE_DL_RES = 10011,
     DEB_SELECT_MATCHI_LOBBY = 10012, DEB_LIFE_USE = 10013, DEB_LIFE_HEAL = 10014, DEB_LIFE_FORWARD = 10015,
     DEB_LIFE_ZERO = 10016, DEB_RESET_NAME_CHANGE_CNT = 10022, DEB_RESET_ICON_CHANGE_CNT = 10023,
     DEB_DELETE_REVIEW = 10024, DEB_REVIEW_CNT_ADD = 10025, DEB_AFTER_DATE_CLEAR = 10026,
     DEB_SHOW_AVATAR_ALL = 10027, DEB_VIEW_ZODADOCHECK_DONT_SEND_DATA = 10029, DEB_SEASON_ANS_INIT = 10030,
     DEB_SHOW_CHARENGE_DEBUG_UI = 10031, DEB_SCREEN_SHOT = 10032, DEB_AD_CAPTION_S = 10033,
     DEB_AD_TEST_PARAM_SOUTH = 10034, DEB_AD_BUNNER_SOUTH = 10035, DEB_AD_BUNNER_NORTH = 10036,
     DEB_AD_INTERSTITIAL_SOUTH = 10037, DEB_AD_INTERSTITIAL_NORTH = 10038, DEB_AD_INTERSTITIAL_EAST = 10039,
     DEB_AD_INTERSTITIAL_SOUTHVIDEO = 10040, DEB_AD_INTERSTITIAL_SOUTHFULLBOARD = 10041,
     DEB_AD_MOVIE_WEST = 10042, DEB_AD_MOVIE_EAST = 10043, DEB_AD_MOVIE_SOUTH = 10044,
     DEB_AD_CAPTION_E = 10045, DEB_WINDOW_SCALE = 10046, DEB_WINDOW_SCALE_2 = 10047,
     DEB_WINDOW_SCALE_3 = 10048, DEB_SAFE_ARIA_VIEW = 10049, DEB_TAP_EFFECT = 10050);

// What all rows have in common: the board, the title, the id and the place in the list. Derived
// rows add their controls and report through one of the actions, always with the id, so one
// handler can serve many rows.
class OptionScrollBaseContainer : public BaseScrollContainer {
public:
    static constexpr int32_t SP_BG_WIDTH = 680;
    static constexpr int32_t SP_BG_HEIGHT = 115;
    static constexpr int32_t SP_BG_HEIGHT_MARGIN = 15;  // between two boards
    static constexpr int32_t FONT_SIZE = 32;
    // Also the look of the value in OptionScrollSelectContainer, so a change here shows in both.
    static constexpr auto LAVEL_TITLE_PARAM =
        CommonLabel::Look{FONT_SIZE, 160, 32, WHITE}.Outlined(BLACK, 3).Heavy().Spaced(0);

    int32_t width() const override { return SP_BG_WIDTH; }
    int32_t height() const override { return SP_BG_HEIGHT; }

    // The index is the row's place in the list: neighbours lean to different sides.
    using BaseScrollContainer::Init;
    // Sets up the title and the id, so a derived Init() has to call it before it adds anything
    // that uses them.
    virtual void Init(OptionId optionId, std::string_view title, int32_t index);
    // Asked once, during Init(); a later change of the answer moves nothing.
    virtual Vec3 GetTitlePos() const { return {}; }
    Order SetDepthLabel(Order depth = 0) override;

    // What the player does; each kind of row has one of these.
    Action<OptionId> m_onExec;
    // Gets the state after the tap, not the one before.
    Action<OptionId, bool> m_onSwitch;
    // Gets the index into the row's labels, not the text.
    Action<OptionId, int32_t> m_onSelect;

protected:
    static constexpr Vec3 TITLE_POS_LEFT{-250.0f, 0.0f};
    // Works on m_labelTitle and m_index, so it comes after the base Init().
    void TiltTitle();

    Ref<CommonLabel> m_labelTitle;
    OptionId m_optionId{};
    int32_t m_index = 0;
};

// Has no control of its own and so calls none of the actions.
class OptionScrollTitlleOnlyContainer : public OptionScrollBaseContainer {
public:
    void Init(OptionId optionId, std::string_view title, int32_t index) override;
};

// One wide button that carries the title.
class OptionScrollOneButtonContainer : public OptionScrollBaseContainer {
public:
    void Init(OptionId optionId, std::string_view title, int32_t index) override;
    void SetHitEnable(bool enabled) override;
    Order SetDepthButtonSp(Order depth = 0) override;

protected:
    // Shared with OptionScrollExecContainer, which gives the button another text and place.
    void CreateButton(std::string_view text, Vec3 pos);
    // Empty until Init(), so SetHitEnable() and SetDepthButtonSp() mustn't be called before.
    Ref<OptionButtonBase> m_button;
};

// The title on the left and a button with its own text beside it. The Init() with four arguments
// is the one that builds this; the one with three comes from the parent and makes the single wide
// button.
class OptionScrollExecContainer : public OptionScrollOneButtonContainer {
public:
    using OptionScrollOneButtonContainer::Init;
    void Init(OptionId optionId, std::string_view title, int32_t index, std::string_view buttonText);
    Vec3 GetTitlePos() const override { return TITLE_POS_LEFT; }
};

// One of several values, between two arrows.
class OptionScrollSelectContainer : public OptionScrollBaseContainer {
public:
    // Differs from a common button in its picture, in shrinking under the finger and in its own
    // time for m_waitHitContinueSeconds.
    class ArrowButton : public CommonButtonBase {
    public:
        using CommonButtonBase::Init;
        void Init() override;
        void OnButtonRelease(GameObject* go) override;
    };

    static constexpr std::string_view SP_ARROW_NAME_1 = "cursor_1";

    using OptionScrollBaseContainer::Init;
    // Needs at least one label. The selection may be out of range, as it is brought to the nearest
    // end, and m_onSelect isn't called for this first value.
    void Init(OptionId optionId, std::string_view title, int32_t index, std::vector<std::string> labels,
              int32_t select, bool canLoop);
    Vec3 GetTitlePos() const override { return TITLE_POS_LEFT; }
    // One step to the left or right, with the action called afterwards even if the index had to
    // stay at an end.
    void OnAction(bool left);

    void SetHitEnable(bool enabled) override;
    Order SetDepthSp(Order depth = 0) override;
    Order SetDepthLabel(Order depth = 0) override;
    Order SetDepthButtonSp(Order depth = 0) override;

private:
    ArrowButton* CreateArrow(Vec3 pos, bool left);
    // Brings the arrows and the text in line with m_indexSelect; call it after each change of the
    // index.
    void SetValue();

    Ref<CommonSprite> m_spValueBg;
    Ref<CommonLabel> m_labelValue;
    Ref<ArrowButton> m_buttonArrowL, m_buttonArrowR;
    std::vector<std::string> m_labelList;
    // From Init() on within 0 and the number of labels less one: Init() clamps it and OnAction()
    // wraps or clamps it. SetValue() relies on this when it reads the label.
    int32_t m_indexSelect = 0;
    bool m_canLoop = false;  // over the ends
};

// Two buttons, of which only the one that would change something can be tapped.
class OptionScrollSwitchContainer : public OptionScrollBaseContainer {
public:
    class ButtonSwitch : public CommonButton3::Ver2 {
    public:
        void OnButtonRelease(GameObject* go) override;
        void SetColor(bool gray) override;  // gray: can be chosen
    };

    using OptionScrollBaseContainer::Init;
    void Init(OptionId optionId, std::string_view title, int32_t index, std::string_view textOn,
              std::string_view textOff, bool on);
    Vec3 GetTitlePos() const override { return TITLE_POS_LEFT; }
    // For a player's tap: it takes the new state and calls m_onSwitch, which Switch() leaves out.
    void OnAction(bool on);
    void Switch();  // without telling anybody
    void SetButtonSeType(SeType seType);
    bool IsOn() const { return m_on; }

    void SetHitEnable(bool enabled) override;
    Order SetDepthButtonSp(Order depth = 0) override;

private:
    ButtonSwitch* CreateButton(std::string_view text, Vec3 pos, bool on);
    // The one place that decides the look of the buttons and which can be tapped, so every change
    // of m_on or m_isHitEnabled has to end with it.
    void SetSwitchButton();

    Ref<ButtonSwitch> m_buttonOn, m_buttonOff;
    bool m_on = false;
    // Whether the row as a whole may be tapped. It is kept apart from the buttons, of which one is
    // disabled even while this is true.
    bool m_isHitEnabled = true;
};

}  // namespace game
