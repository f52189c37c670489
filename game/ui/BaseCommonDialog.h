// What both kinds of dialog have in common: parts under keys that are layered, faded and switched together, a
// hit area over the whole screen that keeps touches from what lies behind, and the ways in which a dialog
// comes and goes.
//
//     auto* dialog = Util::CreateObject<CommonDialog2>(&panel->gameObject(), "Dialog", false);
//     dialog->Init();
//     dialog->AddButton("ok", button);
//     depth = dialog->SetDepth(depth);  // with all parts in; they are numbered in the order of adding
//
//     dialog->SetMessage("通信エラー");
//     dialog->onHideEnd = Bind(this, &Screen::Retry);
//     dialog->Show();
#pragma once
#include <string>
#include <string_view>

#include "engine/base/Numbers.h"
#include "engine/base/OrderedMap.h"
#include "game/ui/CommonButtonBase.h"
#include "game/ui/CommonInputObject.h"
#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"

namespace game {

enum class SeType : int32_t;  // SoundTable.h

class BaseCommonDialog : public Component {
public:
    // SIDE_IN_OUT has no animation: the dialog then stays as it is, with its clicks off.
    ENUM(ViewAnimeType, SCALE = 0, FADE = 1, RIGHT_IN_OUT_EASE_BACK = 2, LEFT_IN_OUT_EASE_BACK = 3,
         RIGHT_IN_OUT_EASE_EXPO = 4, LEFT_IN_OUT_EASE_EXPO = 5, BOTTOM_IN_OUT_EASE_EXPO = 6, SIDE_IN_OUT = 7);

    static constexpr int32_t DEFAULT_WIDTH = 600;
    static constexpr int32_t DEFAULT_HEIGHT = 400;
    static constexpr std::string_view DEFAULT_MSG_LABEL_KEY = "CND_DEFAULT";

    // --- Parts. The first one of a key stays. A part becomes a child of the dialog and keeps its place on
    // the screen, unless withSetParent is off: then it is only managed from here. ---

    void AddSprite(const std::string& key, CommonSprite* sp, bool withSetParent = true);
    void AddLabel(const std::string& key, CommonLabel* label, bool withSetParent = true);
    void AddButton(const std::string& key, CommonButtonBase* button, bool withSetParent = true);
    void AddInputObj(const std::string& key, CommonInputObject* inputObj, bool withSetParent = true);
    CommonSprite* GetSprite(std::string_view key) const { return m_dicSp.Get(key).get(); }
    CommonLabel* GetLabel(std::string_view key) const { return m_dicLabel.Get(key).get(); }
    CommonButtonBase* GetButton(std::string_view key) const { return m_dicButton.Get(key).get(); }
    CommonInputObject* GetInputObj(std::string_view key) const { return m_dicInputObj.Get(key).get(); }

    void SetMessage(std::string_view message);  // of the default label
    std::string GetMessage() const;

    // --- Touches ---

    void SetClickAction(Action<> onClickAction);  // the next tap beside the buttons runs it, once
    bool isSetClickAction() const { return static_cast<bool>(onClickAction); }
    virtual void SetClickActionEnable(bool enable);     // off, touches reach what lies behind
    virtual void SetClickActionEnableAll(bool enable);  // buttons and input fields, too
    void OnDialogClick(GameObject* go);
    void SetHitSize();  // a little larger than the plate
    void SetHitSize(int32_t width, int32_t height);

    // --- Place and look ---

    virtual void SetPos(Vec3 pos);  // where it rests; the hit area still covers the screen
    virtual void SetSize(int32_t width = DEFAULT_WIDTH, int32_t height = DEFAULT_HEIGHT,
                         bool withHitSizeFlg = false) = 0;
    void SetSize(Vec2 size) { SetSize(ToInt(size.x), ToInt(size.y), false); }
    virtual void SetLayer(int32_t layer);  // of the dialog's object and its keyed parts

    // Each gives the next free depth.
    virtual Order SetDepth(Order depth = 0);
    virtual Order SetDepthDialog(Order depth = 0) = 0;  // the plate with what belongs to it
    Order SetDepthAddSp(Order depth = 0);
    Order SetDepthAddButton(Order depth = 0);
    Order SetDepthAddLabel(Order depth = 0);
    Order SetDepthAddNumlabel(Order depth = 0) { return depth; }
    Order SetDepthAddArrow(Order depth = 0) { return depth; }
    Order SetDepthAddButtonText(Order depth = 0) { return depth; }

    // The plate, and those keyed parts that are switched on themselves.
    void SetAlpha(float alpha);
    void Fade(float alpha, float duration = 0.3f);
    void ClearMyTween();

    // --- Coming and going. Clicks are off meanwhile. ---

    // Call SetClickActionEnableAll(false) after Show() to keep them off when the dialog has come.
    virtual void Show(float time, ViewAnimeType animeType);
    virtual void Hide(float time, ViewAnimeType animeType);  // an inactive dialog just stays so
    // Fades and shrinks. What faded stays clear, so this is for dialogs that don't come back.
    Routine HideCoroutine(float time = 0.3f, Action<> action = {});
    void SetUpdateHideTimer(float time) {}

    bool showFlg = false;  // from the start of Show() to the start of Hide()
    Action<> onShowEnd;    // once
    Action<> onHideEnd;    // once
    SeType onClickSe = CommonButtonBase::DEFAULT_SE_TYPE;

protected:
    static constexpr int32_t TEXT_WIDTH_MARGIN = 60;
    static constexpr int32_t TEXT_HEIGHT_MARGIN = 50;
    static constexpr int32_t HIT_COL_ADD_WIDTH = 40;
    static constexpr int32_t HIT_COL_ADD_HEIGHT = 40;
    static constexpr Vec3 DIALOG_SCALE_MIN{0.01f, 0.01f, 0.01f};

    // The second half of a subclass's Init(): message label, hit area, size and place.
    void InitCommon(bool createDefaultLabelFlg, const CommonLabel::Look& look);
    void SetLabelSize(int32_t width, int32_t height);  // of the default one, on a plate of this size
    void ShowAtOnce();
    void EndShow();
    void EndHide();

    Ref<CommonSprite> m_spBg;
    OrderedMap<std::string, Ref<CommonSprite>> m_dicSp;
    OrderedMap<std::string, Ref<CommonButtonBase>> m_dicButton;
    OrderedMap<std::string, Ref<CommonLabel>> m_dicLabel;
    OrderedMap<std::string, Ref<CommonInputObject>> m_dicInputObj;
    float alphaLimit = 1.0f;  // of the plate

private:
    template <class Work>
    void ForEachPart(Work work);
    template <class Parts, class Part>
    void Add(Parts& parts, const std::string& key, Part* part, bool withSetParent,
             std::string_view operation);
    Vec3 OutsidePos(Vec2 side) const;

    Action<> onClickAction;
    bool ClickActionEnableFlag = false;  // what the end of a show applies
    Vec3 m_posView;
};

}  // namespace game
