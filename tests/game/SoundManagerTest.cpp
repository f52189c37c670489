/*
 * Plays music and effects through the sound manager and judges them by what the mixer puts out. In
 * place of real sounds it serves constant tones, so the level at one moment tells which sounds are
 * playing and how loud, and sounds playing together simply add up. The fixture records the left
 * side; a test asks for sounds, lets time pass and then looks at the record. Levels change only
 * when the world is stepped, so some time has to pass between a request and its check.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

#include "game/sound/SoundManager.h"

#include "engine/kernel/Resources.h"
#include "engine/sound/AudioSource.h"
#include "game/record/OptionSaveData.h"
#include "tests/harness/World.h"

using namespace game;

namespace {

using BgmType = SoundManager::BgmType;
using SeType = SoundManager::SeType;
using SaveType = OptionSaveData::SaveType;

constexpr int RATE = Mixer::SAMPLE_RATE;

// Steady tones whose heights tell them apart in a recording.
class Tones : public ResourceStore {
public:
    std::shared_ptr<const void> Load(std::type_index, std::string_view path) override {
        // One channel at a constant level. The lengths matter too: a test can tell whether a sound
        // has looped, or has ended before its time.
        const auto tone = [&](int16_t level, size_t samples) {
            return AudioClip::FromSamples(std::string(path), RATE, 1, std::vector<int16_t>(samples, level));
        };
        if (path == "Sounds/BGM/BGM_menu") return tone(10000, RATE);
        if (path == "Sounds/BGM/BGM01_girigiri") return tone(5000, RATE);
        if (path == "Sounds/BGM/BGM00_main_intro") return tone(3000, 12345);
        if (path == "Sounds/BGM/BGM00_main_loop") return tone(7000, 2 * RATE);
        if (path == "Sounds/SE/SE_zuzubell_OK_6") return tone(1000, RATE / 2);
        if (path == "Sounds/SE/SE_zuzubell_Cancel_2") return tone(100, RATE);
        return nullptr;
    }
};

class SoundManagerTest : public testing::Test {
protected:
    SoundManagerTest() : m_world({.resources = std::make_shared<Tones>()}) {
        m_world.Do([&] {
            PhoneSound::instance().mixer().SetRecorder([this](std::span<const float> stereo) {
                for (size_t i = 0; i < stereo.size(); i += 2)
                    heard.push_back(static_cast<int>(std::lround(stereo[i] * 32768.0f)));
            });
        });
    }
    void Do(const std::function<void(SoundManager&)>& work) {
        m_world.Do([&] { work(SoundManager::instance()); });
    }
    void Pass(float seconds) { m_world.Pass(seconds); }
    // Needs at least one mixed frame, since it reads the end of the record.
    int Now() const { return heard.back(); }

    // Declared before the world, so it is still there while the world, whose mixer writes into it,
    // is taken down.
    std::vector<int> heard;  // the left side, in 16-bit steps
    World m_world;
};

}  // namespace

TEST_F(SoundManagerTest, MusicFadesOutBeforeTheNextFadesIn) {
    Do([](SoundManager& sound) { sound.PlayBgm(BgmType::MENU); });
    Pass(0.5f);
    // From here index 0 is the moment at which the next music is asked for.
    heard.clear();
    Do([](SoundManager& sound) { sound.PlayBgm(BgmType::GIRIGIRI, 0.5f, 0.8f); });
    Pass(1.2f);
    const struct {
        float seconds;
        int level;
    } table[] = {{0.0f, 10000}, {0.125f, 7500}, {0.25f, 5000},  {0.375f, 2500},
                 {0.5f, 0},     {0.75f, 2000},  {0.875f, 3000}, {1.1f, 4000}};
    // The old music falls from 10000 to 0 in half a second. Then the new one rises for another
    // half to 0.8 of its 5000, so at 0.75 seconds it stands at half of 4000, which is 2000. The
    // 400 samples and the tolerance leave room for the fade moving in steps.
    for (const auto& [seconds, level] : table) {
        EXPECT_NEAR(heard[static_cast<size_t>(seconds * RATE) + 400], level, 500) << seconds << " s";
    }
}

TEST_F(SoundManagerTest, MusicAskedForDuringItsStopIsHeard) {
    Do([](SoundManager& sound) {
        sound.PlayBgm(BgmType::MENU);
        sound.StopBgm(0.5f);
    });
    Pass(0.3f);
    // After 0.3 of the 0.5 seconds about 4000 should be left, so the stop is well under way but
    // not over.
    EXPECT_LT(Now(), 6000);
    // The same music is asked for again while it fades. It must come back to full height and not
    // be taken for music that is already playing.
    Do([](SoundManager& sound) { sound.PlayBgm(BgmType::MENU, 0.2f); });
    Pass(1.0f);
    EXPECT_EQ(Now(), 10000);
    Do([](SoundManager& sound) {
        sound.StopBgm(0.5f);
        sound.PlayBgm(BgmType::GIRIGIRI);  // at once
    });
    Pass(1.0f);
    EXPECT_EQ(Now(), 5000);
    // Asking for NONE works as a stop with a fade.
    Do([](SoundManager& sound) { sound.PlayBgm(BgmType::NONE, 0.1f); });
    Pass(0.3f);
    EXPECT_EQ(Now(), 0);
    Do([](SoundManager& sound) {
        EXPECT_FALSE(sound.isBgmPlaying());
        EXPECT_EQ(sound.GetTimeRateBgm(false), 0.0f);
    });
}

TEST_F(SoundManagerTest, TheLoopTakesOverFromItsIntro) {
    Pass(0.1f);
    const size_t start = heard.size();
    Do([](SoundManager& sound) { sound.PlayIntroBgm(BgmType::TITLE_INTORO, BgmType::TITLE_LOOP); });
    Pass(3.0f);
    for (size_t i = 0; i < 100000; ++i)
        ASSERT_EQ(heard[start + i], i < 12345 ? 3000 : 7000) << "sample " << i;
    Do([](SoundManager& sound) {
        // 3 seconds have passed. Without the intro's 12345 samples and one full round of the
        // 2-second loop, the rest is the place in the second round. With false the answer is in
        // seconds.
        EXPECT_NEAR(sound.GetTimeRateBgm(false), 3.0f - 12345.0f / RATE - 2.0f, 0.001f);
        sound.StopBgm(0.2f, true);
    });
    Pass(0.3f);
    EXPECT_EQ(Now(), 0);
}

TEST_F(SoundManagerTest, MusicWaitsWhileTheGameIsInTheBackground) {
    Do([](SoundManager& sound) { sound.PlayBgm(BgmType::TITLE_LOOP); });
    Pass(0.5f);
    m_world.phone().Pause();
    m_world.Step();
    // These 0.7 seconds pass in the background and must not move the music, which stays near 0.5.
    // The tolerance covers the single steps around the pause.
    m_world.clock().Pass(0.7);
    m_world.phone().Resume();
    m_world.Step();
    Do([](SoundManager& sound) { EXPECT_NEAR(sound.GetTimeRateBgm(false), 0.5f, 0.04f); });
    Pass(0.5f);
    Do([](SoundManager& sound) { EXPECT_NEAR(sound.GetTimeRateBgm(false), 1.0f, 0.04f); });
}

TEST_F(SoundManagerTest, EffectsFollowTheOptionsAndTheirSource) {
    Do([](SoundManager& sound) {
        OptionSaveData::instance().SetParam(SaveType::SE, 3, false);
        sound.PlaySe(SeType::COMMON_DECIDE);
    });
    Pass(0.1f);
    EXPECT_EQ(Now(), 360);  // 0.6 of the shot times 0.6 of the source
    // The last argument makes it play on the source itself: 1000 times 0.6, without the shot's own
    // factor. Had the first effect gone on, its 360 would be added.
    Do([](SoundManager& sound) { sound.PlaySe(SeType::COMMON_DECIDE, 1.0f, 0.0f, false); });
    Pass(0.1f);
    EXPECT_EQ(Now(), 600);  // alone, and the other one is cut
    Do([](SoundManager& sound) { sound.StopSe(0.2f); });
    Pass(0.1f);
    EXPECT_NEAR(Now(), 300, 60);
    Pass(0.2f);
    Do([](SoundManager& sound) {
        // The tone lasts half a second and began 0.4 seconds ago, so it is the stop that ended it.
        EXPECT_FALSE(sound.isSePlaying());
        // With SOUND off an effect isn't started at all, while with SE at 0 it is started and runs
        // silently.
        OptionSaveData::instance().SetParam(SaveType::SOUND, 0, false);
        sound.PlaySe(SeType::COMMON_DECIDE);
        EXPECT_FALSE(sound.isSePlaying());
        OptionSaveData::instance().SetParam(SaveType::SOUND, 1, false);
        OptionSaveData::instance().SetParam(SaveType::SE, 0, false);
        sound.PlaySe(SeType::COMMON_DECIDE);  // unheard, but it takes its time
        EXPECT_TRUE(sound.isSePlaying());
    });
}

TEST_F(SoundManagerTest, OneEffectStartsAtMostEvery100Ms) {
    std::vector<int> levels;
    for (int i = 0; i < 6; ++i) {  // every 60 ms
        Do([](SoundManager& sound) { sound.PlaySe(SeType::COMMON_CANCEL); });
        // The step adds the sixtieth of a second that is taken off here, which makes 60 ms a
        // round.
        m_world.clock().Pass(0.06 - 1.0 / 60.0);
        m_world.Step();
        levels.push_back(Now());
    }
    // Requests come at 0, 60, 120, 180, 240 and 300 ms. Those at 0, 120 and 240 are played, the
    // others come too soon after them. Each tone lasts a second, so they pile up in steps of 100.
    EXPECT_EQ(levels, (std::vector<int>{100, 100, 200, 200, 300, 300}));
}

TEST_F(SoundManagerTest, ControlledSourcesAreFadedBentAndCleared) {
    Do([](SoundManager& sound) {
        sound.PlaySeControllCommon(SeType::COMMON_DECIDE);  // not there yet
        EXPECT_FALSE(sound.IsPlaySeControllCommon(SeType::COMMON_DECIDE));
        sound.CreateControllSeMinigame(5, SeType::COMMON_DECIDE);
        // "5_6" is the key of the source just made for mini game 5. Its tone lasts half a second,
        // so without the loop it would be silent when the level is checked after one second.
        sound.SetLoopSeControll("5_6", true);
        sound.PlaySeControllMiniGame(5, SeType::COMMON_DECIDE, 0.5f);
        sound.CreateControllBGM(BgmType::GIRIGIRI);
        sound.PlayBgmControll(BgmType::GIRIGIRI, 0.5f);
    });
    Pass(1.0f);
    EXPECT_EQ(Now(), 500 + 2500);
    Do([](SoundManager& sound) {
        EXPECT_TRUE(sound.IsPlaySeControll("5_6"));
        sound.ClearControllAudioSe();
        EXPECT_FALSE(sound.IsPlaySeControll("5_6"));
        sound.StopBGMControll(BgmType::GIRIGIRI, 0.2f);
        sound.PlayBgm(BgmType::MENU);
    });
    Pass(0.5f);
    // Exactly the menu's level: neither the looping effect nor the controlled music may be left
    // over.
    EXPECT_EQ(Now(), 10000);
}
