// The small operations that every mini-game calls on its controller: waits, fades, shakes, places on the
// screen, taps, sounds of its own, layers, texts. Whoever derives from it beside its controller class has all
// of them by name; all mini-games do.
//
//     class MiniGameTurns : public BaseGameSceneController, public MiniGameToolbox {
//         Component& ToolOwner() override { return *this; }
//         ...
//
// What returns a Routine runs when it is awaited or given to StartRoutine(). What returns a handle runs
// already, on the controller. Times are seconds of game time, places and angles are local.
//
// Two operations go by one name in both templates and differ, so each template has its own:
// ObjVibration(Transform&, ...) on ShakeInPlace(), and DuringAction() on Progress().
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/kernel/Component.h"
#include "engine/kernel/PerPhone.h"
#include "game/core/MyTween.h"
#include "game/sound/SoundManager.h"

namespace engine {
class Animator;
class Camera;
class Material;
class SpriteRenderer;
class Texture;
class TextureWidget;
struct Look;
}  // namespace engine

namespace game {

class CommonSprite;
struct UserInfoData;

class MiniGameToolbox {
public:
    using EaseType = MyTween::EaseType;

    // --- Timing ---

    RoutineHandle ExecDelay(float delay, Action<> callback);    // never before the next step
    static Routine _ExecDelay(float delay, Action<> callback);  // the same, to wait for
    // Gives `action` how much of the time is over: 0 at once, then every step, and 1 at the end.
    static Routine Progress(float duration, Action<float> action);

    // --- Fades; a hidden target is switched on ---

    static MyTween* FadeIn(CommonSprite* sp, float time, EaseType ease = EaseType::Liner);
    static MyTween* FadeOut(CommonSprite* sp, float time, EaseType ease = EaseType::Liner);
    // The whole screen, by _spFade: in covers it, out uncovers it. No colour's alpha is used.
    MyTween* FadeIn(Color color, float time, EaseType ease = EaseType::Liner);
    MyTween* FadeOut(Color color, float time, EaseType ease = EaseType::Liner);
    static Routine FadeIn(Ref<SpriteRenderer> spr, Color color, float time = 0.5f,
                          EaseType easing = EaseType::Liner);  // ends a step later than the others
    static Routine FadeOut(Ref<SpriteRenderer> spr, Color color, float time = 0.5f,
                           EaseType easing = EaseType::Liner);
    static Routine FadeIn(Ref<Widget> sp, Color color, float time = 0.5f, EaseType easing = EaseType::Liner);
    static Routine FadeOut(Ref<Widget> sp, Color color, float time = 0.5f, EaseType easing = EaseType::Liner);

    // --- Shaking; an object that isn't stopped midway ends where it began ---

    void DeviceVibration(bool playerOnly = true);  // the phone, only where it is the player's own turn
    void Vibration(bool playerOnly = true) { DeviceVibration(playerOnly); }
    // There and back along `dir`, first against it. Power 1 is 50 units.
    static Routine ObjVibration(Ref<GameObject> obj, Vec3 dir, float time, float power = 1.0f,
                                float speed = 1.0f);
    static Routine ObjVibration(Ref<GameObject> obj, float time, float power = 1.0f, float speed = 1.0f,
                                bool verticality = true);
    Routine CameraVibration(float time, float power = 1.0f, float speed = 1.0f, bool verticality = true);
    // Place and angle at random; power 1 is up to 27.5 units times `swing`, and 13 degrees. `damping` 0 to 1
    // lets it die away sooner.
    static Routine ShakeInPlace(Ref<GameObject> obj, float time, float power, float swing,
                                float damping = 0.0f);

    // --- Animators and tweens ---

    // 1.3 is in the second loop.
    static float GetAnimNormalizedTime(const Animator& animator, int32_t animLayer = 0);
    static bool IsFinishedAnimator(const Animator& animator, int32_t animLayer = 0);
    // Until the loop at hand is over. A stopped animator ends it without OnFinish.
    static Routine WaitFinishAnimator(Ref<Animator> animator, Action<> OnFinish = {}, int32_t animLayer = 0,
                                      float timeout = 10.0f);
    // Starts the current state anew from this place, in the next step.
    void PlayPosAnimator(Ref<Animator> animator, float normalizedTime = 0.0f, int32_t animLayer = 0);
    static Routine _PlayPosAnimator(Ref<Animator> animator, float normalizedTime = 0.0f,
                                    int32_t animLayer = 0);
    // As long as the tween lasts without its delay. onFinish takes the place of the tween's own OnFinish.
    static Routine WaitForTweenFinish(Ref<MyTween> tween, Action<> onFinish = {});

    // --- Motion ---

    // A speech balloon pops up with a wobble and, `wait` seconds later, away again; with 0 it stays. Only the
    // second one is switched off in the end.
    static MyTween* Common_BalloonControl(GameObject* gameObj, float wait = 2.0f, Action<> callback = {});
    static MyTween* Common_FukidashiControl(GameObject* gameObj, float wait = 2.0f, Action<> callback = {});
    // Along a parabola that leaves at `deg` degrees.
    static Routine ParabolicMove(Ref<GameObject> obj, Vec3 target, float deg, float time);

    // --- The screen ---

    ENUM(ScrPos, BottomLeft = 0, Bottom = 1, BottomRight = 2, Left = 3, Center = 4, Right = 5, TopLeft = 6,
         Top = 7, TopRight = 8);
    // Corners, edges and middle of the view in layout units, and of the part without notches. Right after the
    // last CalScreenPos(), which the second template calls when it is set up.
    static Vec3 screenPos(ScrPos pos);
    static Vec3 screenSafePos(ScrPos pos);
    static void CalScreenPos();
    static float screenRatio();                  // layout units a pixel, of the screen as it is now
    static Vec2 screenSize();                    // the view and 10 units more, for what must cover it
    static float CalOrthographicSize();          // shows the whole height at one unit a layout unit
    static float CalFieldOfView(float baseFOV);  // as wide on narrow screens as on the design's
    virtual Routine ChangeCameraSize(float targetSize, float time, float delay = 0.0f,
                                     bool onEaseSineOut = true);

    // It glides to `at`, among its siblings, and ends with this size: below 1 it shows less, and larger.
    static Routine GlideCamera(Ref<Camera> camera, Vec3 at, float size, float time);
    // Without a camera the main one, here and below. Whether it is in front isn't asked.
    bool IsScreenIn(const GameObject& target, const Camera* camera = nullptr) const;
    // Where cameraB shows what cameraA shows of objA.
    static Vec3 WorldToScreenPoint(const Camera& cameraA, const Camera& cameraB, const GameObject& objA,
                                   float offsetZ = 0.0f);
    // A place as objA's own local position would give it.
    static Vec3 CalInverseTransformPoint(const GameObject& objA, const GameObject& objB);
    static Vec3 CalInverseTransformPoint(const GameObject& objA, Vec3 posB);

    // --- Touches ---

    ENUM(TouchState, TOUCH_DOWN = 0, TOUCHING = 1, TOUCH_UP = 2);
    bool isTouchDown() const;  // in this step
    bool isTouching() const;   // since an earlier one
    bool isTouchUp() const;    // all of them; also when there is none
    static Vec3 touchPos();    // pixels
    // So many fingers lie on the glass, the last of them since this step: how developers ask for their tools.
    static bool HaveTouched(size_t fingers);
    bool enableMultiTap = true;  // off: only the first finger counts
    // The object's HitBox is under the finger, as the camera sees it.
    bool IsTapObj(const GameObject& target, TouchState state = TouchState::TOUCH_DOWN,
                  const Camera* camera = nullptr) const;
    bool IsTapObj3D(const GameObject& target, TouchState state = TouchState::TOUCH_DOWN,
                    const Camera* camera = nullptr) const;  // always by the main camera
    void SetCmaeraForIsTapObj(Camera* camera);              // kept; the tests above don't ask it

    // --- Sounds that loop, bend, fade or stop by themselves; without a created one nothing happens ---

    void CreateSeControll(SeType seType);
    void PlaySeControll(SeType seType, float volume = 1.0f, float delay = 0.0f);
    void PlayLoopSeControll(SeType seType, float volume = 1.0f);  // created first; until it is stopped
    void StopSeControll(SeType seType, float fadeTime = 0.0f);
    void StopAllSeControll();
    void SetLoopSeControll(SeType seType, bool loop = true);
    void SetVolumeSeControll(SeType seType, float volume = 1.0f);
    void SetPitchSeControll(SeType seType, float pitch = 1.0f, float tweenTime = 0.0f,
                            MyTween::Easing easing = {});
    bool IsPlaySeControll(SeType seType) const;
    // So many semitones above its own pitch, created or not: what counts gets higher each time.
    void PlayNote(SeType seType, int32_t semitones, float volume = 1.0f);

    // --- Plain effects, several times ---

    // Every `interval` seconds, or each when the last effect of any kind is silent; 0 times is for ever.
    static Routine PlaySe(SeType type, int32_t playNum, float volume = 1.0f, float interval = -1.0f,
                          float startDelay = 0.0f);
    // The same on its own, once a type until StopSe().
    void _PlaySe(SeType type, int32_t playNum, float volume = 1.0f, float interval = -1.0f,
                 float startDelay = 0.0f);
    void StopSe(SeType type, bool withStop = false, float fade = 0.0f);  // withStop: what sounds now, too
    void StopSe(bool withStop = false, float fade = 0.0f);               // all of _PlaySe
    using SeList = std::vector<SeType>;
    static void _PlaySeList(const SeList& list, float volume = 1.0f);  // one of them, by chance
    static Routine PlaySeList(SeList list, float time, float interval, float volume = 1.0f);  // the same
    static Routine PlaySeList(SeList list, float volume = 1.0f);                              // all in turn

    // --- Objects ---

    ENUM(LayerNum, DEFAULT = 0, TRANSPARENT_FX = 1, IGNORE_RAYCAST = 2, WATER = 4, UI = 5, UI_SCROLL = 8,
         WEBCAM = 11, STANCIL_MASK = 12, DIALOG = 15);
    static constexpr int32_t LAYER_ID_DEFAULT = 0, LAYER_ID_TRANSPARENT_FX = 1, LAYER_ID_UI = 5;
    static constexpr int32_t CalCameraMask(int32_t layerId) {
        return static_cast<int32_t>(uint32_t{1} << (layerId & 31));
    }
    static void SetLayerChildren(GameObject& parent, int32_t layer, bool includeInactive = true);
    static void SetLayerChildren(GameObject& parent, std::string_view layerName);
    // `parent`, then everything below it.
    static void SetChildren(GameObject& parent, const std::function<void(GameObject&)>& callback,
                            bool includeInactive = true);
    static void ResetTransform(Transform& transform);  // 0, 0 and scale 1

    // --- Pictures and texts ---

    // Size 1 is 256 x 256.
    static TextureWidget* CreateAvatarTex(GameObject& parent, std::string name, float size = 1.0f);
    static void SetAvatarTex(TextureWidget* avatar, const UserInfoData* player);  // or the loading face
    static constexpr Vec2 CUTIN_MASK_SIZE{1000.0f, 346.0f};  // of the area that the cut-in's mask covers
    static constexpr std::string_view CUTIN_MASK_PATH = "Textures/", CUTIN_MASK_NAME = "cutin_mask";
    static std::shared_ptr<const Texture> LoadCutinMask(std::string_view name = CUTIN_MASK_NAME,
                                                        std::string_view path = CUTIN_MASK_PATH);
    ENUM(BlendMode, Additive = 0, Multiply = 1, AlphaBlend = 2);
    static const Look* FindShader(BlendMode blend);
    static const Look* FindShader(std::string_view name);  // null when there is none
    static std::shared_ptr<Material> CreateMaterial(BlendMode blend);
    static int32_t GetLine(std::string_view str);
    // Of the longest line in full-width characters; half-width ones count half, or as much.
    static float GetStrLength(std::string_view txt, bool halfCountMode = true);
    template <Enumeration E>
    static constexpr std::span<const E> GetEnumVals() {
        return EnumValues<E>();
    }

protected:
    ~MiniGameToolbox() = default;

    // What the tools ask of the controller that they belong to.
    virtual Component& ToolOwner() = 0;           // runs their routines
    virtual int32_t ToolMinigameId() const = 0;   // its sounds are its own
    virtual bool ToolIsActivePlayer() const = 0;  // this phone's player has his turn

    Ref<Camera> mainCamera;
    Ref<CommonSprite> _spFade;  // covers the whole screen, drawn by:
    Ref<Camera> _cameraFade;
    SeList seControllList;  // created ones, in order

private:
    MyTween* FadeScreen(Color color, float time, EaseType ease, float alpha);
    const Camera& CameraOr(const Camera* camera) const { return camera ? *camera : *mainCamera; }
    bool IsTouch(TouchState state) const;
    bool HasSeControll(SeType seType) const;

    Ref<Camera> _cameraForIsTapObj;
    std::map<SeType, RoutineHandle> _playSe;
};

}  // namespace game
