/*
 * Plays music, jingles and effects through four fixed sources, and through further ones made on
 * request under a key. Clips are found by category and number in a cache, which is filled on
 * demand from downloaded packs or built-in resources. Fades are tweens on a source's game object,
 * and their finish handlers do the stopping or the change of clip. The flag bgmFade tells
 * PlayBgm() that music is on its way out. OnMade() has to run first, since it makes the sources
 * and the caches, and a keyed source has to be created before it can be played.
 */
#include "game/sound/SoundManager.h"

#include "engine/base/Text.h"
#include "engine/kernel/Log.h"
#include "engine/kernel/Resources.h"
#include "engine/kernel/Scene.h"
#include "engine/kernel/Time.h"
#include "engine/sound/AudioSource.h"
#include "game/core/AssetPacks.h"
#include "game/core/Util.h"
#include "game/master/ServerAssetBundleData.h"
#include "game/record/OptionSaveData.h"

namespace game {

namespace {

using Category = SoundManager::Category;

constexpr std::string_view CategoryPath(Category category) {
    switch (category) {
        case Category::BGM: return "BGM/";
        case Category::JINGLE: return "Jingle/";
        case Category::SE: return "SE/";
        case Category::NONE: break;
    }
    return "";
}

template <class Type>
std::string Id(Type type) {
    return std::to_string(static_cast<int32_t>(type));
}

// Common, minigame and free keys share one map. Type 12 gives "common_12" here and "3_12" for
// minigame 3, so the same effect can have a source for each, with its own gain and pitch.
std::string CommonKey(SoundManager::SeType type) { return "common_" + Id(type); }
std::string MinigameKey(int32_t minigameId, SoundManager::SeType type) {
    return std::to_string(minigameId) + "_" + Id(type);
}
std::string BgmKey(SoundManager::BgmType type) { return "BGM_" + Id(type); }

// Turns the saved step into a gain from 0 to 1. With eleven steps, HIGHEST is 10 and step 5 gives
// 0.5; an option never saved counts as the highest.
float Level(OptionSaveData::SaveType type) {
    constexpr auto HIGHEST = static_cast<int32_t>(SoundManager::VOLUME_PARAMS.size()) - 1;
    return static_cast<float>(OptionSaveData::instance().GetParam(type).value_or(HIGHEST)) /
           static_cast<float>(HIGHEST);
}

// With the clip gone, PlayBgm() no longer takes the source for one that has the same music.
void StopAndForget(AudioSource& source) {
    source.Stop();
    source.SetClip(nullptr);
}

// The server can offer music that replaces the built-in.
std::shared_ptr<const AudioClip> LoadDownloaded(std::string_view name) {
    // The pack goes by the name in lower case, the asset inside it by the name as it is. Null
    // sends GetAudioClip() on to the built-in clip.
    const std::string pack = ToLower(name);
    if (!ServerAssetBundleData::instance().GetUrlDataFromTypeSound(pack)) return nullptr;
    LogInfo("GetAudioClip Load AssetBundle fileName:" + std::string(name));
    return AssetPacks::instance().LoadAsset<AudioClip>(pack, name, "");
}

// A new fade takes over from the running one, at the gain of this moment.
MyTween* Fade(AudioSource& source, float fadeTime, float volumeTo) {
    MyTween* tween = MyTween::Add(&source.gameObject(), fadeTime);
    return tween->Tween(&source, "gain", volumeTo, 0.0f, &MyTween::EaseLiner);
}

}  // namespace

void SoundManager::OnMade() {
    gameObject().AddComponent<AudioListener>();
    sourceIntroBgm = CreateAudioSource("intro_bgm");
    sourceBgm = CreateAudioSource("bgm");
    sourceSe = CreateAudioSource("se");
    sourceClimax = CreateAudioSource("climax");
    sourceClimax->SetAbove(true);
    // GetAudioClip() refuses a category that has no entry here, as NONE has none.
    dicAudioClip = {{Category::BGM, {}}, {Category::JINGLE, {}}, {Category::SE, {}}};
}

// Each source gets a game object of its own, because tweens are added and cleared by game object:
// a fade of one source must not end that of another.
AudioSource* SoundManager::CreateAudioSource(std::string_view name) {
    return Util::CreateGameObject(&gameObject(), "AudioSource" + std::string(name))
        ->AddComponent<AudioSource>();
}

// --- Music ---

void SoundManager::PlayBgm(BgmType type, float fadeTime, float volume, bool equalCheck) {
    // There are three ways on from here. The same music may simply go on, other music is faded out
    // before the new one comes in, and in the remaining cases the new one starts at once. A change
    // with fadeTime 2 thus takes four seconds, two down and two up.
    LogInfo("PlayBgm type:" + Id(type) + " fadeTime:" + std::to_string(fadeTime));
    if (!GetSoundFlg()) return;
    if (sourceIntroBgm->IsPlaying()) sourceIntroBgm->Stop();
    const std::shared_ptr<const AudioClip> clip = GetAudioClip(Category::BGM, static_cast<int32_t>(type));
    // Noted even if there is no clip, but not while sound is off.
    prevBgmType = type;
    if (!clip) {
        if (type != BgmType::NONE) LogInfo("PlayBgm clip null type:" + Id(type));
        // The intro was already stopped above, so only the loop is left to end.
        StopBgm(fadeTime, false);
        return;
    }
    // The option's level is the ceiling: at level 0.5 a volume of 0.4 gives 0.2, and a volume of 2
    // still gives 0.5.
    const float scale = GetVolumeScaleBGM(), gain = scale * std::min(volume, 1.0f);
    const bool isSame = sourceBgm->clip() == clip;
    const bool isPlaying = sourceBgm->IsPlaying();
    // Read and cleared in one step. The handler of a fading StopBgm() would stop the source and
    // drop its clip, so its tween has to go before new music is put on.
    const bool isStopping = std::exchange(bgmFade, false);
    if (isStopping) Util::ClearMyTween(&sourceBgm->gameObject());  // what is asked for now shall be heard
    if (isPlaying && isSame && equalCheck) {
        // Lifts music that MuteBgm() or a broken-off fade left too quiet, without starting it
        // over. Music that is loud enough stays as it is.
        if (sourceBgm->gain() < scale) FadeBgm(fadeTime, scale);
    } else if (isPlaying && !isStopping && fadeTime != 0.0f) {
        // The old clip has to stay until it is silent, so the change waits in the finish handler.
        // Clip and gain are held by value: a level changed during the fade doesn't reach this
        // handler.
        FadeBgm(fadeTime, 0.0f, Bind(this, [this, clip, fadeTime, gain] {
                    sourceBgm->Stop();
                    sourceBgm->SetClip(clip);
                    sourceBgm->SetLoop(true);
                    sourceBgm->Play();
                    FadeBgm(fadeTime, gain);
                }));
    } else {
        // A fade still running would go on pulling at the gain that is set below.
        Util::ClearMyTween(&sourceBgm->gameObject());
        sourceBgm->Stop();
        sourceBgm->SetClip(clip);
        // Set before Play(), so that the first moment isn't heard at the gain of the music before.
        sourceBgm->SetGain(fadeTime == 0.0f ? gain : 0.0f);
        if (fadeTime != 0.0f) FadeBgm(fadeTime, gain);
        sourceBgm->SetLoop(true);
        sourceBgm->Play();
    }
}

Routine SoundManager::PlayBgmDelay(BgmType type, float fadeTime, float delay, float volume, bool equalCheck) {
    if (delay > 0.0f) co_await Seconds(delay);
    // Whether sound is on, and what is playing, is looked at after the delay and not when the
    // routine was asked for.
    PlayBgm(type, fadeTime, volume, equalCheck);
}

// Readies both sources first and then starts them by the mixer's clock, so that the loop sets in
// where the intro ends, without waiting for a frame.
void SoundManager::PlayIntroBgm(BgmType typeIntro, BgmType typeLoop) {
    LogInfo("PlayIntroBgm Intro:" + Id(typeIntro) + " Loop:" + Id(typeLoop));
    if (!GetSoundFlg()) return;
    const std::shared_ptr<const AudioClip> intro =
        GetAudioClip(Category::BGM, static_cast<int32_t>(typeIntro));
    const std::shared_ptr<const AudioClip> loop = GetAudioClip(Category::BGM, static_cast<int32_t>(typeLoop));
    const auto prepare = [this](AudioSource& source, std::shared_ptr<const AudioClip> clip, bool loops) {
        source.Stop();
        source.SetClip(std::move(clip));
        source.SetGain(GetVolumeScaleBGM());
        source.SetLoop(loops);
    };
    prepare(*sourceIntroBgm, intro, false);
    prepare(*sourceBgm, loop, true);
    const Mixer& mixer = PhoneSound::instance().mixer();
    const auto hold = mixer.Hold();  // both starts are counted from the same sample
    const double now = mixer.Clock();
    // An intro of 96000 samples at 48000 a second puts the loop two seconds later. If either clip
    // is missing the length is 0, and the one that is there starts at once.
    const float length =
        intro && loop ? static_cast<float>(intro->samples()) / static_cast<float>(loop->sampleRate()) : 0.0f;
    sourceIntroBgm->PlayAt(now);
    sourceBgm->PlayAt(now + static_cast<double>(length));
}

// Without a fade the source is cut and forgotten here. With one, that happens in the finish
// handler, and bgmFade stays set until then or until PlayBgm() takes over.
void SoundManager::StopBgm(float fadeTime, bool withIntro) {
    if (fadeTime == 0.0f) {
        if (sourceBgm->IsPlaying()) StopAndForget(*sourceBgm);
        if (withIntro && sourceIntroBgm->IsPlaying()) StopAndForget(*sourceIntroBgm);
        return;
    }
    const auto end = [this](const Ref<AudioSource>& source) {
        // The source is copied into the handler, which runs long after the reference passed to
        // end() is gone.
        return Bind(this, [this, source] {
            bgmFade = false;
            StopAndForget(*source);
        });
    };
    bgmFade = true;
    FadeBgm(fadeTime, 0.0f, end(sourceBgm));
    if (withIntro) FadeBgm(fadeTime, 0.0f, end(sourceIntroBgm));  // cut when the music has faded
}

// The music runs on unheard and keeps its clip. As bgmFade isn't set, PlayBgm() with the same type
// finds it playing and can raise it again.
void SoundManager::MuteBgm(float fadeTime) { FadeBgm(fadeTime, 0.0f); }

void SoundManager::FadeBgm(float fadeTime, float volumeTo, Action<> onFinish) {
    Fade(*sourceBgm, fadeTime, volumeTo)->OnFinish += onFinish;
}

bool SoundManager::isBgmPlaying() const { return sourceBgm->IsPlaying(); }

// Seconds since the clip's start, or with flgRate the share of it: 30 seconds into 120 give 0.25.
// Without a clip the share is 0.
float SoundManager::GetTimeRateBgm(bool flgRate) const {
    const auto time = static_cast<float>(sourceBgm->Time());
    if (!flgRate) return time;
    const auto& clip = sourceBgm->clip();
    return clip ? time / clip->length() : 0.0f;
}

// Also the share that has been played, from 0 to 1, but counted in samples; it isn't a number of
// samples a second.
float SoundManager::GetSampleRateBgm() const {
    const auto& clip = sourceBgm->clip();
    return clip ? static_cast<float>(sourceBgm->TimeSamples()) / static_cast<float>(clip->samples()) : 0.0f;
}

// For when the option changes: the level is taken over at once, and a volume once passed to
// PlayBgm() is not counted in.
void SoundManager::SetVolumeBGM() { sourceBgm->SetGain(GetVolumeScaleBGM()); }

// --- Jingles and effects ---

void SoundManager::PlayJingle(JingleType type, float volume, float delay, bool oneShotFlg) {
    // Jingles share the source and the option's level with the effects. Unlike those, they may be
    // repeated at any pace.
    if (!GetSoundFlg()) return;
    if (const auto clip = GetAudioClip(Category::JINGLE, static_cast<int32_t>(type))) {
        PlayJinglSe(clip, GetVolumeScaleSE() * volume, delay, oneShotFlg);
    } else {
        LogInfo("PlayJingle clip null type:" + Id(type));
    }
}

void SoundManager::PlaySe(SeType type, float volume, float delay, bool oneShotFlg) {
    if (!GetSoundFlg()) return;
    const double now = Time::Real();
    const auto last = dicSeTime.find(type);
    constexpr double ROUNDING = 0.001;  // 100 ms are six steps, not a hair less
    // Counted for each type by itself. A call that is turned away leaves the noted time alone, so
    // an effect asked for in each frame is still heard at intervals and not held off for good.
    if (last != dicSeTime.end() && (now - last->second) * 1000.0 < SE_CONTINE_DELAY_MS - ROUNDING) return;
    // Noted before the clip is looked for, so one that is missing is also asked for no more often
    // than the limit allows.
    dicSeTime[type] = now;
    if (const auto clip = GetAudioClip(Category::SE, static_cast<int32_t>(type))) {
        PlayJinglSe(clip, GetVolumeScaleSE() * volume, delay, oneShotFlg);
    } else {
        LogInfo("PlayerSe clip null type:" + Id(type));
    }
}

void SoundManager::PlayJinglSe(std::shared_ptr<const AudioClip> clip, float volume, float delay,
                               bool oneShotFlg) {
    sourceSe->SetGain(volume);
    if (delay != 0.0f) {
        StartRoutine(PlaySeDelay(std::move(clip), volume, delay, oneShotFlg));
    } else if (oneShotFlg) {
        // A one-shot sounds along with what the source is playing. The other way takes the source
        // for itself and cuts off the clip that was on it.
        sourceSe->PlayOneShot(std::move(clip), volume);
    } else {
        sourceSe->Stop();
        sourceSe->SetClip(std::move(clip));
        sourceSe->SetLoop(false);
        sourceSe->Play();
    }
}

// The routine holds the clip by value, so emptying the cache during the delay doesn't take it
// away.
Routine SoundManager::PlaySeDelay(std::shared_ptr<const AudioClip> clip, float volume, float delay,
                                  bool oneShotFlg) {
    co_await Seconds(delay);
    if (oneShotFlg) {
        sourceSe->PlayOneShot(clip, volume);
    } else {
        // The delay is now 0, so this goes straight to playing and starts no second routine.
        PlayJinglSe(clip, volume, 0.0f, false);
    }
}

void SoundManager::StopJingleSe(float fadeTime) {
    if (fadeTime != 0.0f) {
        // Once faded, it calls itself without a fade, and that call does the cutting.
        FadeJingleSe(fadeTime, 0.0f, Bind(this, [this] { StopJingleSe(0.0f); }));
    } else if (sourceSe->IsPlaying()) {
        StopAndForget(*sourceSe);
    }
}

void SoundManager::FadeJingleSe(float fadeTime, float volumeTo, Action<> onFinish) {
    // The handler is assigned and not added, so a fade that is given none leaves the tween without
    // one.
    Fade(*sourceSe, fadeTime, volumeTo)->OnFinish = std::move(onFinish);
}

bool SoundManager::isSePlaying() const { return sourceSe->IsPlaying(); }
void SoundManager::SetVolumeSE() { sourceSe->SetGain(GetVolumeScaleSE()); }

void SoundManager::PlayClimax(SeType type, SeType body, float silence) {
    constexpr float DUCKED = 0.08f, BLOW = 0.35f;  // what is left of the others, until the blow is over
    if (!GetSoundFlg()) return;
    // With a silence of 0.5 the others are held down for 0.85 seconds, while both climax sounds
    // wait out the first 0.5. They have a source of their own, so they cut off no effect.
    PhoneSound::instance().mixer().Duck(DUCKED, static_cast<double>(silence + BLOW));
    for (const auto& [one, gain] : {std::pair(type, 0.6f), std::pair(body, 1.0f)})
        sourceClimax->PlayOneShot(GetAudioClip(Category::SE, static_cast<int32_t>(one)),
                                  gain * GetVolumeScaleSE(), static_cast<double>(silence));
}

// --- Sources of their own ---

AudioSource* SoundManager::FindControll(const Sources& sources, const std::string& key,
                                        std::string_view operation) const {
    // A key that was never created, or has been cleared, is logged with the caller's name and
    // gives null. The callers then do nothing, so a missing source is no error.
    const auto found = sources.find(key);
    if (found != sources.end()) return found->second.get();
    LogInfo(std::string(operation) + " none key:" + key);
    return nullptr;
}

void SoundManager::Play(AudioSource& source, float gain) {
    // A source that is still playing starts over from the beginning.
    if (source.IsPlaying()) source.Stop();
    source.SetGain(gain);
    source.Play();
}

void SoundManager::Change(AudioSource& source, std::string_view member, float value, float tweenTime,
                          const MyTween::Easing& easing) {
    // An earlier tween would write over the new value at its next step.
    Util::ClearMyTween(&source.gameObject());
    if (tweenTime > 0.0f) {
        // An empty easing means a straight line. A time of 0 or less sets the value at once,
        // below, where a member other than "gain" is taken for the pitch.
        MyTween::Add(&source.gameObject(), tweenTime)
            ->Tween(&source, member, value, 0.0f, easing ? easing : MyTween::Easing(&MyTween::EaseLiner));
    } else if (member == "gain") {
        source.SetGain(value);
    } else {
        source.SetPitch(value);
    }
}

// Destroys the game objects as well as the entries. The keys are free afterwards and have to be
// created again before use.
void SoundManager::Clear(Sources& sources) {
    for (auto& [key, source] : sources) {
        if (!source) continue;
        if (source->IsPlaying()) StopAndForget(*source);
        source->gameObject().Destroy();
    }
    sources.clear();
}

void SoundManager::CreateControllSe(const std::string& key, SeType setype) {
    // The first one wins: a second call with the same key changes nothing, even if it names
    // another effect.
    if (sourseSeControls.contains(key)) return;
    AudioSource* source = CreateAudioSource("Se_" + key);
    source->SetClip(GetAudioClip(Category::SE, static_cast<int32_t>(setype)));
    sourseSeControls[key] = source;
}

// Doesn't ask whether sound is on. The forms for common and minigame effects do that before they
// come here.
void SoundManager::PlaySeControll(const std::string& key, float volume) {
    if (AudioSource* source = FindControll(sourseSeControls, key, "PlaySeControll")) {
        Play(*source, GetVolumeScaleSE() * volume);
    }
}

void SoundManager::StopSeControll(const std::string& key, float fadeTime) {
    AudioSource* source = FindControll(sourseSeControls, key, "StopSeControll");
    if (source && fadeTime != 0.0f) {
        // The handler holds a bare pointer, so it is bound to the source and not to the manager:
        // Clear() can destroy the source while the fade runs.
        FadeSeControll(key, fadeTime, 0.0f, Bind(source, [source] { source->Stop(); }));
    } else if (source) {
        // The clip stays on the source, unlike in StopBgm(), so that PlaySeControll() can start it
        // again.
        source->Stop();
    }
}

void SoundManager::FadeSeControll(const std::string& key, float fadeTime, float endVolume,
                                  Action<> onFinish) {
    if (AudioSource* source = FindControll(sourseSeControls, key, "FadeSeControll")) {
        // endVolume is the gain itself. SetVolumeSeControll() in contrast multiplies by the
        // option's level, so at level 0.5 a volume of 1 arrives as 0.5.
        Fade(*source, fadeTime, endVolume)->OnFinish += onFinish;
    }
}

void SoundManager::SetVolumeSeControll(const std::string& key, float volume, float tweenTime,
                                       MyTween::Easing easing) {
    if (AudioSource* source = FindControll(sourseSeControls, key, "SetVolumeSeControll")) {
        Change(*source, "gain", GetVolumeScaleSE() * volume, tweenTime, easing);
    }
}

void SoundManager::SetPitchSeControll(const std::string& key, float pitch, float tweenTime,
                                      MyTween::Easing easing) {
    if (AudioSource* source = FindControll(sourseSeControls, key, "SetPitchSeControll")) {
        Change(*source, "pitch", pitch, tweenTime, easing);
    }
}

void SoundManager::SetLoopSeControll(const std::string& key, bool loop) {
    if (AudioSource* source = FindControll(sourseSeControls, key, "SetLoopSeControll")) source->SetLoop(loop);
}

// A key without a source counts as not playing.
bool SoundManager::IsPlaySeControll(const std::string& key) const {
    const AudioSource* source = FindControll(sourseSeControls, key, "IsPlaySeControll");
    return source && source->IsPlaying();
}

void SoundManager::ClearControllAudioSe() { Clear(sourseSeControls); }

void SoundManager::CreateControllSeCommon(SeType type) { CreateControllSe(CommonKey(type), type); }
void SoundManager::PlaySeControllCommon(SeType type, float volume) {
    // Sound being off holds back the start alone. Stopping, fading and setting still work, so what
    // already runs can be ended.
    if (GetSoundFlg()) PlaySeControll(CommonKey(type), volume);
}
void SoundManager::StopSeControllCommon(SeType type, float fadeTime) {
    StopSeControll(CommonKey(type), fadeTime);
}
void SoundManager::FadeSeControllCommon(SeType type, float fadeTime, float endVolume, Action<> onFinish) {
    FadeSeControll(CommonKey(type), fadeTime, endVolume, std::move(onFinish));
}
void SoundManager::SetVolumeSeControllCommon(SeType type, float volume, float tweenTime,
                                             MyTween::Easing easing) {
    SetVolumeSeControll(CommonKey(type), volume, tweenTime, std::move(easing));
}
void SoundManager::SetPitchSeControllCommon(SeType type, float pitch, float tweenTime,
                                            MyTween::Easing easing) {
    SetPitchSeControll(CommonKey(type), pitch, tweenTime, std::move(easing));
}
void SoundManager::SetLoopSeControllCommon(SeType type, bool loop) {
    SetLoopSeControll(CommonKey(type), loop);
}
bool SoundManager::IsPlaySeControllCommon(SeType type) const { return IsPlaySeControll(CommonKey(type)); }

void SoundManager::CreateControllSeMinigame(int32_t minigameId, SeType type) {
    CreateControllSe(MinigameKey(minigameId, type), type);
}
void SoundManager::PlaySeControllMiniGame(int32_t minigameId, SeType type, float volume) {
    if (GetSoundFlg()) PlaySeControll(MinigameKey(minigameId, type), volume);
}
void SoundManager::StopSeControllMiniGame(int32_t minigameId, SeType type, float fadeTime) {
    StopSeControll(MinigameKey(minigameId, type), fadeTime);
}
void SoundManager::FadeSeControllMiniGame(int32_t minigameId, SeType type, float fadeTime, float endVolume,
                                          Action<> onFinish) {
    FadeSeControll(MinigameKey(minigameId, type), fadeTime, endVolume, std::move(onFinish));
}
void SoundManager::SetVolumeSeControllMiniGame(int32_t minigameId, SeType type, float volume, float tweenTime,
                                               MyTween::Easing easing) {
    SetVolumeSeControll(MinigameKey(minigameId, type), volume, tweenTime, std::move(easing));
}
void SoundManager::SetPitchSeControllMiniGame(int32_t minigameId, SeType type, float pitch, float tweenTime,
                                              MyTween::Easing easing) {
    SetPitchSeControll(MinigameKey(minigameId, type), pitch, tweenTime, std::move(easing));
}
void SoundManager::SetLoopSeControllMiniGame(int32_t minigameId, SeType type, bool loop) {
    SetLoopSeControll(MinigameKey(minigameId, type), loop);
}
bool SoundManager::IsPlaySeControllMiniGame(int32_t minigameId, SeType type) const {
    return IsPlaySeControll(MinigameKey(minigameId, type));
}

// As with effects, the first call for a key decides the clip. Music made here loops from the
// outset and is independent of sourceBgm, so several pieces can run side by side.
void SoundManager::CreateControllBGM(const std::string& key, BgmType bgmType) {
    if (sourseBgmControls.contains(key)) return;
    AudioSource* source = CreateAudioSource(key);
    source->SetClip(GetAudioClip(Category::BGM, static_cast<int32_t>(bgmType)));
    source->SetLoop(true);
    sourseBgmControls[key] = source;
}

void SoundManager::PlayBgmControll(const std::string& key, float volume) {
    if (AudioSource* source = FindControll(sourseBgmControls, key, "PlayBgmControll")) {
        Play(*source, GetVolumeScaleBGM() * volume);
    }
}

void SoundManager::StopBGMControll(const std::string& key, float fadeTime) {
    AudioSource* source = FindControll(sourseBgmControls, key, "StopBGMControll");
    if (source && fadeTime != 0.0f) {
        bgmFade = true;
        // Bound to the manager, because bgmFade has to be cleared even if the source was destroyed
        // during the fade; that is why the source is held as a Ref and tested before the stop.
        FadeBgmControll(key, fadeTime, 0.0f, Bind(this, [this, held = Ref<AudioSource>(source)] {
                            bgmFade = false;
                            if (held) held->Stop();
                        }));
    } else if (source) {
        source->Stop();
    }
}

void SoundManager::FadeBgmControll(const std::string& key, float fadeTime, float endVolume,
                                   Action<> onFinish) {
    if (AudioSource* source = FindControll(sourseBgmControls, key, "FadeBgmControll")) {
        Fade(*source, fadeTime, endVolume)->OnFinish += onFinish;
    }
}

void SoundManager::SetPitchBgmControll(const std::string& key, float pitch, float tweenTime,
                                       MyTween::Easing easing) {
    if (AudioSource* source = FindControll(sourseBgmControls, key, "SetPitchBgmControll")) {
        Change(*source, "pitch", pitch, tweenTime, easing);
    }
}

void SoundManager::ClearControllAudioBgm() { Clear(sourseBgmControls); }

// The forms that take a type work under the key "BGM_" and its number, in the same map as the free
// keys.
void SoundManager::CreateControllBGM(BgmType type) { CreateControllBGM(BgmKey(type), type); }
void SoundManager::PlayBgmControll(BgmType type, float volume) {
    // Asked here and not in the form with a free key, as with the effects.
    if (GetSoundFlg()) PlayBgmControll(BgmKey(type), volume);
}
void SoundManager::StopBGMControll(BgmType type, float fadeTime) { StopBGMControll(BgmKey(type), fadeTime); }
void SoundManager::FadeBgmControll(BgmType type, float fadeTime, float endVolume, Action<> onFinish) {
    FadeBgmControll(BgmKey(type), fadeTime, endVolume, std::move(onFinish));
}
void SoundManager::SetPitchBgmControll(BgmType type, float pitch, float tweenTime, MyTween::Easing easing) {
    SetPitchBgmControll(BgmKey(type), pitch, tweenTime, std::move(easing));
}

// --- Clips and options ---

std::shared_ptr<const AudioClip> SoundManager::GetAudioClip(Category category, int32_t type) {
    const auto clips = dicAudioClip.find(category);
    if (clips == dicAudioClip.end()) {
        LogInfo("GetAudioClip none category:" + Id(category));
        return nullptr;
    }
    const std::span<const SoundData> rows = SOUND_DATA(category);
    // Types count from 1 and rows from 0: type 1 reads row 0, and with 40 rows type 41 is refused,
    // as is 0.
    if (type < 1 || type > static_cast<int32_t>(rows.size())) {
        LogInfo("GetAudioClip none constants category:" + Id(category) + " type:" + std::to_string(type));
        return nullptr;
    }
    // A reference into the cache, so that what is loaded below is stored by the assignment itself.
    std::shared_ptr<const AudioClip>& clip = clips->second[type];
    const std::string_view name = rows[static_cast<size_t>(type - 1)].resName;
    // Downloads are looked for while the slot is empty. Once the built-in music has been loaded it
    // stays, until ClearCacheAudioClip() makes room for a replacement.
    if (!clip && category == Category::BGM) clip = LoadDownloaded(name);
    if (!clip) {  // one that isn't there is asked for again
        clip = Resources::Load<AudioClip>(
            std::string(LOAD_RES_PATH).append(CategoryPath(category)).append(name));
    }
    return clip;
}

void SoundManager::ClearCacheAudioClip() {
    // Empties the categories but keeps them, since GetAudioClip() would refuse one that is gone.
    for (auto& [category, clips] : dicAudioClip) clips.clear();
}

bool SoundManager::GetSoundFlg() const {
    return OptionSaveData::instance().GetFlag(OptionSaveData::SaveType::SOUND);
}
float SoundManager::GetVolumeScaleBGM() const { return Level(OptionSaveData::SaveType::BGM); }
float SoundManager::GetVolumeScaleSE() const { return Level(OptionSaveData::SaveType::SE); }

}  // namespace game
