// What all buttons have in common: a picture that can be tapped, a text, a sound, and the decision whether
// lifting the finger was a click.
//
//     CommonButton2* button = CommonButtonBase::CreateObject<CommonButton2>(&gameObject());
//     button->Init();
//     button->SetText("とじる", 36, 0, 0);
//     button->SetClickAction(Bind(this, &Screen::Close));
//     depth = button->SetDepth(depth);
//
// A copy of a button looks and feels like it; it needs a click action of its own.
// Subclasses that override one of several operations of a name need a `using` for the others.
#pragma once
#include <span>
#include <string_view>
#include <vector>

#include "engine/base/TypeName.h"
#include "engine/widget/ScrollView.h"
#include "game/core/Util.h"
#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"

namespace engine {
class HitBox;
}

namespace game {

enum class SeType : int32_t;  // SoundTable.h

class CommonButtonBase : public Component {
public:
    ENUM(TextIndex, EMPTY = 0);
    struct TextImage {
        TextIndex index;
        std::string_view name;
        Vec3 pos;
    };
    static constexpr TextImage TEXT_RES_MAP[] = {{TextIndex::EMPTY, "", {}}};
    static constexpr float HIT_WAIT_SECONDS = 0.5f;
    static const SeType DEFAULT_SE_TYPE;
    static constexpr bool buttonReturnActionEnabled = false;  // coming back over it presses it again
    // Squares of lengths in design pixels. In a list, a finger that moved more has scrolled.
    static constexpr float SCROLL_THRESHOLD_DELTA = 100.0f;
    static constexpr float SCROLL_THRESHOLD_TOTAL = 200.0f;

    template <class T>
    static T* CreateObject(GameObject* tf, bool activeFlg = true) {
        return Util::CreateObject<T>(tf, std::string(TypeName<T>()), activeFlg);
    }
    virtual void Init();
    void Init(bool containScroll);  // whether it lies in a list, which can then be dragged by it, too
    void SetScrollView(ScrollView* scrollView) { m_scrollView = scrollView; }

    virtual void SetClickAction(Action<> action);  // without one it can't be tapped
    virtual void SetPressAction(Action<> action) { m_onPress = std::move(action); }
    virtual void SetReleaseAction(Action<> action) { m_onRelease = std::move(action); }
    virtual void SetClickActionEnable(bool enabled);
    void SetSeType(SeType seType) { m_seType = seType; }  // NONE is silent

    void SetBgImage(std::string_view spName);
    void SetBgAtlas(std::shared_ptr<const Atlas> atlas, std::string_view spName);
    void SetBgPivot(Pivot pivot);  // the hit area follows
    void SetEffectImage(std::string_view spName, int32_t width, int32_t height) {}
    virtual void SetGray(bool grayFlg);  // the text keeps its colour
    virtual void SetAlpha(float alpha);
    virtual void Fade(float endAlpha, float time);
    virtual void ClearMyTween();

    // Size and place count at the first call only.
    virtual void SetText(std::string_view text, int32_t size, float x, float y);
    virtual void SetTextParam(CommonLabel::ParamType type, ParamValue value);
    virtual void SetTextParam(std::span<const CommonLabel::Param> dicParam);

    // Each gives the next free depth.
    virtual Order SetDepth(Order depth = 0);  // SetDepthSp, the text, SetDepthAdd
    virtual Order SetDepthSp(Order depth = 0);
    virtual Order SetDepthMulti(Order depth = 0) { return depth; }
    virtual Order SetDepthAdd(Order depth = 0) { return depth; }
    virtual Order SetDepthLabel(Order depth = 0);
    virtual void SetLayer(int32_t layer) { gameObject().SetLayer(layer); }

    virtual void SetColliderSize();  // that of the picture
    virtual void SetColliderSize(int32_t width, int32_t height);
    virtual void SetColliderSize(Vec3 size);
    virtual void SetColliderCenter(Vec3 center);

    // Touch notices of the picture.
    virtual void OnButtonPress(GameObject* go, bool state);
    virtual void OnButtonRelease(GameObject* go);
    virtual void OnButtonDragOut(GameObject* go);
    virtual void OnButtonDragOver(GameObject* go);
    virtual void OnButtonDrag(GameObject* go, Vec2 delta);
    void OnButtonClick(GameObject* go);  // counts only for the object pressed
    void OnButtonClick();                // counts only after the waiting time
    void ResetButtonParam();             // forgets the press

    Ref<CommonSprite> m_spBg;
    float m_waitHitContinueSeconds = HIT_WAIT_SECONDS;  // between two clicks
    bool isButtonPressed = false;
    bool isButtonReleased = false;
    bool isButtonDragged = false;
    bool isButtonDragOut = false;
    bool isButtonDragOver = false;
    Ref<GameObject> m_selectedObj;  // what the finger pressed
    Action<> m_onPress;
    void Members(MemberTable& table) const override;

protected:
    void OnCreated() override;
    virtual void Listen();  // to the picture's touches; what a copy doesn't take over
    HitBox* GetHitBox() const;
    void FitText();  // the label becomes as large as the picture
    static void ShowTextImage(CommonSprite& sprite, TextIndex textIndex);

    std::vector<Ref<CommonSprite>> m_spAdds;  // follow the picture
    Ref<CommonLabel> m_labelText;
    Action<> m_onClickAction;
    int64_t m_prevTapTime = 0;  // of the last click, in 100 ns of real time
    bool m_wasTapped = false;
    SeType m_seType = DEFAULT_SE_TYPE;

private:
    Action<> m_onRelease;
    Ref<ScrollView> m_scrollView;
    bool m_containScroll = false;
    bool m_listens = false;
};

}  // namespace game
