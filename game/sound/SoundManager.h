// The one component through which the game makes sound: looped music, jingles and effects over it, and
// sources of their own ("controlled") for what a screen loops, bends, fades or stops by itself.
//
//     Sound(SeType::COMMON_DECIDE);
//     SoundManager::instance().PlayBgm(SoundManager::BgmType::MENU, 0.3f);
//
// The player's sound switch keeps sounds from starting; the two levels only make them softer, down to
// nothing.
#pragma once
#include <array>
#include <map>
#include <memory>
#include <string>

#include "engine/kernel/Action.h"
#include "engine/kernel/Component.h"
#include "engine/kernel/PerPhone.h"
#include "game/core/MyTween.h"
#include "game/core/PersistentComponent.h"
#include "game/sound/SoundTable.h"

namespace engine {
class AudioClip;
class AudioSource;
}  // namespace engine

namespace game {

class SoundManager : public PersistentComponent<SoundManager>, public SoundTable {
public:
    static constexpr std::string_view OBJECT_NAME = "SoundManager";

    static constexpr std::string_view LOAD_RES_PATH = "Sounds/";
    static constexpr float SE_CONTINE_DELAY_MS = 100.0f;
    static constexpr std::array<std::string_view, 6> VOLUME_PARAMS{"OFF", "1", "2", "3", "4", "5"};

    // --- Music ---

    // A track that plays already goes on, unless equalCheck is off. Another one takes over after a fade-out.
    void PlayBgm(BgmType type, float fadeTime = 0.0f, float volume = 1.0f, bool equalCheck = true);
    Routine PlayBgmDelay(BgmType type, float fadeTime = 0.75f, float delay = 0.2f, float volume = 1.0f,
                         bool equalCheck = true);  // start it on your own object
    void PlayIntroBgm(BgmType typeIntro, BgmType typeLoop);
    void StopBgm(float fadeTime = 0.0f, bool withIntro = false);
    void MuteBgm(float fadeTime);  // it runs on unheard
    void FadeBgm(float fadeTime, float volumeTo, Action<> onFinish = {});
    bool isBgmPlaying() const;
    float GetTimeRateBgm(bool flgRate) const;  // its place in seconds, or as a part of its length
    float GetSampleRateBgm() const;            // that part, counted in samples
    void SetVolumeBGM();                       // after a change of the option

    // --- Jingles and effects; they share one source, so that stopping either stops both ---

    void PlayJingle(JingleType type, float volume = 1.0f, float delay = 0.0f, bool oneShotFlg = true);
    // One effect starts at most every 100 ms.
    void PlaySe(SeType type, float volume = 1.0f, float delay = 0.0f, bool oneShotFlg = true);
    void PlayJinglSe(std::shared_ptr<const AudioClip> clip, float volume = 1.0f, float delay = 0.0f,
                     bool oneShotFlg = true);
    Routine PlaySeDelay(std::shared_ptr<const AudioClip> clip, float volume, float delay, bool oneShotFlg);
    void StopJingle(float fadeTime = 0.0f) { StopJingleSe(fadeTime); }
    void StopSe(float fadeTime = 0.0f) { StopJingleSe(fadeTime); }
    void StopJingleSe(float fadeTime);
    void FadeJingleSe(float fadeTime, float volumeTo, Action<> onFinish = {});
    bool isSePlaying() const;
    void SetVolumeSE();
    // Everything else falls silent; `silence` seconds later both break into it.
    void PlayClimax(SeType type, SeType body, float silence);

    // --- Sources of their own, by key, or by the ids from which the key is made. Without the source, nothing
    // happens. Scene changes destroy those of effects. ---

    void CreateControllSe(const std::string& key, SeType setype);
    void PlaySeControll(const std::string& key, float volume = 1.0f);  // from the start
    void StopSeControll(const std::string& key, float fadeTime = 0.0f);
    void FadeSeControll(const std::string& key, float fadeTime, float endVolume, Action<> onFinish = {});
    void SetVolumeSeControll(const std::string& key, float volume = 1.0f, float tweenTime = 0.0f,
                             MyTween::Easing easing = {});
    void SetPitchSeControll(const std::string& key, float pitch = 1.0f, float tweenTime = 0.0f,
                            MyTween::Easing easing = {});
    void SetLoopSeControll(const std::string& key, bool loop);
    bool IsPlaySeControll(const std::string& key) const;
    void ClearControllAudioSe();

    void CreateControllSeCommon(SeType type);
    void PlaySeControllCommon(SeType type, float volume = 1.0f);
    void StopSeControllCommon(SeType type, float fadeTime = 0.0f);
    void FadeSeControllCommon(SeType type, float fadeTime, float endVolume, Action<> onFinish = {});
    void SetVolumeSeControllCommon(SeType type, float volume = 1.0f, float tweenTime = 0.0f,
                                   MyTween::Easing easing = {});
    void SetPitchSeControllCommon(SeType type, float pitch = 1.0f, float tweenTime = 0.0f,
                                  MyTween::Easing easing = {});
    void SetLoopSeControllCommon(SeType type, bool loop);
    bool IsPlaySeControllCommon(SeType type) const;

    void CreateControllSeMinigame(int32_t minigameId, SeType type);
    void PlaySeControllMiniGame(int32_t minigameId, SeType type, float volume = 1.0f);
    void StopSeControllMiniGame(int32_t minigameId, SeType type, float fadeTime = 0.0f);
    void FadeSeControllMiniGame(int32_t minigameId, SeType type, float fadeTime, float endVolume,
                                Action<> onFinish = {});
    void SetVolumeSeControllMiniGame(int32_t minigameId, SeType type, float volume = 1.0f,
                                     float tweenTime = 0.0f, MyTween::Easing easing = {});
    void SetPitchSeControllMiniGame(int32_t minigameId, SeType type, float pitch = 1.0f,
                                    float tweenTime = 0.0f, MyTween::Easing easing = {});
    void SetLoopSeControllMiniGame(int32_t minigameId, SeType type, bool loop);
    bool IsPlaySeControllMiniGame(int32_t minigameId, SeType type) const;

    void CreateControllBGM(const std::string& key, BgmType bgmType);
    void PlayBgmControll(const std::string& key, float volume = 1.0f);
    void StopBGMControll(const std::string& key, float fadeTime = 0.0f);
    void FadeBgmControll(const std::string& key, float fadeTime, float endVolume, Action<> onFinish = {});
    void SetPitchBgmControll(const std::string& key, float pitch = 1.0f, float tweenTime = 0.0f,
                             MyTween::Easing easing = {});
    void ClearControllAudioBgm();

    void CreateControllBGM(BgmType type);
    void PlayBgmControll(BgmType type, float volume = 1.0f);
    void StopBGMControll(BgmType type, float fadeTime = 0.0f);
    void FadeBgmControll(BgmType type, float fadeTime, float endVolume, Action<> onFinish = {});
    void SetPitchBgmControll(BgmType type, float pitch = 1.0f, float tweenTime = 0.0f,
                             MyTween::Easing easing = {});

    // --- Clips and options ---

    std::shared_ptr<const AudioClip> GetAudioClip(Category category,
                                                  int32_t type);  // null when there is none
    void ClearCacheAudioClip();                                   // what plays keeps its clip
    bool GetSoundFlg() const;
    float GetVolumeScaleBGM() const;  // 0 to 1
    float GetVolumeScaleSE() const;

    BgmType prevBgmType = BgmType::NONE;  // the last one that PlayBgm was given

private:
    using Sources = std::map<std::string, Ref<AudioSource>>;

    void OnMade() override;
    AudioSource* CreateAudioSource(std::string_view name);
    AudioSource* FindControll(const Sources& sources, const std::string& key,
                              std::string_view operation) const;
    static void Play(AudioSource& source, float gain);
    static void Change(AudioSource& source, std::string_view member, float value, float tweenTime,
                       const MyTween::Easing& easing);
    static void Clear(Sources& sources);

    Ref<AudioSource> sourceIntroBgm, sourceBgm, sourceSe, sourceClimax;
    Sources sourseSeControls, sourseBgmControls;
    std::map<Category, std::map<int32_t, std::shared_ptr<const AudioClip>>> dicAudioClip;
    std::map<SeType, double> dicSeTime;  // last accepted starts, in real seconds
    bool bgmFade = false;                // a fade that ends in silence runs
};

// An effect, as PlaySe() plays it.
inline void Sound(SeType type, float volume = 1.0f, float delay = 0.0f) {
    SoundManager::instance().PlaySe(type, volume, delay);
}

}  // namespace game
