// The mini-game's own sounds, and effects that repeat.
#include <algorithm>
#include <cmath>

#include "game/core/Chance.h"
#include "game/minigame/framework/toolbox/MiniGameToolbox.h"

namespace game {

namespace {

// Plays effects in two ways, both through the shared SoundManager. Controlled sounds must be in
// seControllList first: PlayLoopSeControll and PlayNote see to this themselves through
// CreateSeControll, while the other methods do nothing for a type that is not listed. Plain
// effects repeat in routines; _PlaySe starts one and keeps it in _playSe by type, where StopSe
// finds it again. Lists of effects are played at random or in turn.
SoundManager& Sounds() { return SoundManager::instance(); }

}  // namespace

bool MiniGameToolbox::HasSeControll(SeType seType) const {
    return std::ranges::find(seControllList, seType) != seControllList.end();
}

void MiniGameToolbox::CreateSeControll(SeType seType) {
    if (HasSeControll(seType)) return;
    Sounds().CreateControllSeMinigame(ToolMinigameId(), seType);
    seControllList.push_back(seType);
}

void MiniGameToolbox::PlaySeControll(SeType seType, float volume, float delay) {
    if (!HasSeControll(seType)) return;
    if (delay <= 0.0f) return Sounds().PlaySeControllMiniGame(ToolMinigameId(), seType, volume);
    // The values are copied, so the late call needs nothing from this object; whether the type is
    // listed was settled above.
    ExecDelay(delay, Bind([id = ToolMinigameId(), seType, volume] {
                  Sounds().PlaySeControllMiniGame(id, seType, volume);
              }));
}

void MiniGameToolbox::PlayLoopSeControll(SeType seType, float volume) {
    CreateSeControll(seType);
    SetLoopSeControll(seType);
    PlaySeControll(seType, volume);
}

void MiniGameToolbox::StopSeControll(SeType seType, float fadeTime) {
    if (HasSeControll(seType)) Sounds().StopSeControllMiniGame(ToolMinigameId(), seType, fadeTime);
}
void MiniGameToolbox::StopAllSeControll() {
    for (SeType seType : seControllList) StopSeControll(seType);
}
void MiniGameToolbox::SetLoopSeControll(SeType seType, bool loop) {
    if (HasSeControll(seType)) Sounds().SetLoopSeControllMiniGame(ToolMinigameId(), seType, loop);
}
void MiniGameToolbox::SetVolumeSeControll(SeType seType, float volume) {
    if (HasSeControll(seType)) Sounds().SetVolumeSeControllMiniGame(ToolMinigameId(), seType, volume);
}
void MiniGameToolbox::SetPitchSeControll(SeType seType, float pitch, float tweenTime,
                                         MyTween::Easing easing) {
    if (HasSeControll(seType))
        Sounds().SetPitchSeControllMiniGame(ToolMinigameId(), seType, pitch, tweenTime, std::move(easing));
}
bool MiniGameToolbox::IsPlaySeControll(SeType seType) const {
    return HasSeControll(seType) && Sounds().IsPlaySeControllMiniGame(ToolMinigameId(), seType);
}
void MiniGameToolbox::PlayNote(SeType seType, int32_t semitones, float volume) {
    CreateSeControll(seType);
    // Twelve semitones double the pitch: 12 gives 2, 7 gives about 1.498 and -12 gives 0.5.
    SetPitchSeControll(seType, std::exp2(static_cast<float>(semitones) / 12.0f));
    PlaySeControll(seType, volume);
}

Routine MiniGameToolbox::PlaySe(SeType type, int32_t playNum, float volume, float interval,
                                float startDelay) {
    co_await Seconds(startDelay);
    // Begins as if an interval had passed, so the first sound does not wait beyond startDelay.
    float waited = interval;
    for (int32_t played = 0; playNum <= 0 || played < playNum; co_await NextFrame()) {
        waited += Time::Delta();
        // With an interval the time decides, otherwise the silence of the effects. continue still
        // reaches the co_await in the loop's head, so the wait goes on frame by frame.
        if (interval > 0.0f ? waited < interval : Sounds().isSePlaying()) continue;
        Sounds().PlaySe(type, volume);
        // Back to zero, without the surplus: the gap is the interval rounded up to a whole frame.
        waited = 0.0f;
        if (playNum > 0) ++played;
    }
    while (Sounds().isSePlaying()) co_await NextFrame();
}

void MiniGameToolbox::_PlaySe(SeType type, int32_t playNum, float volume, float interval, float startDelay) {
    if (!_playSe.contains(type))
        _playSe[type] = ToolOwner().StartRoutine(PlaySe(type, playNum, volume, interval, startDelay));
}

void MiniGameToolbox::StopSe(SeType type, bool withStop, float fade) {
    const auto found = _playSe.find(type);
    if (found == _playSe.end()) return;
    found->second.Stop();
    _playSe.erase(found);
    if (withStop) Sounds().StopSe(fade);
}
// StopSe erases the entry it is given, so the first one is taken until none is left.
void MiniGameToolbox::StopSe(bool withStop, float fade) {
    while (!_playSe.empty()) StopSe(_playSe.begin()->first, withStop, fade);
}

void MiniGameToolbox::_PlaySeList(const SeList& list, float volume) {
    if (list.empty()) return;
    const int32_t index = Chance().Int(0, static_cast<int32_t>(list.size()));
    Sounds().PlaySe(list[static_cast<size_t>(index)], volume);
}

Routine MiniGameToolbox::PlaySeList(SeList list, float time, float interval, float volume) {
    if (interval <= 0.0f) co_return;  // it would never end
    // The first sound comes at once. A time of 1 and an interval of 0.3 give the sums 0.3, 0.6 and
    // 0.9, thus three sounds; a time below the interval gives none.
    for (float sum = interval; sum <= time; sum += interval) {
        _PlaySeList(list, volume);
        co_await Seconds(interval);
    }
}

Routine MiniGameToolbox::PlaySeList(SeList list, float volume) {
    // i moves on when a sound is started and not with the frames, so the list is played in order,
    // the next sound waiting until the effects are silent.
    for (size_t i = 0; i < list.size(); co_await NextFrame())
        if (!Sounds().isSePlaying()) Sounds().PlaySe(list[i++], volume);
}

}  // namespace game
