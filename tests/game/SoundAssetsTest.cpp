/*
 * Checks the real sounds in the asset pack against what the game expects of them. Most of the
 * checks decode a clip and work on its samples: its length, where its accents lie, and whether
 * reading from any place gives the same music. One test plays the title music through the sound
 * manager in a world and compares the mixer's output with the clips. Stereo samples lie in pairs,
 * left before right, so sample i of the left side is at 2 * i throughout.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

#include "engine/AssetStore.h"
#include "engine/sound/AudioSource.h"
#include "game/sound/SoundManager.h"
#include "tests/harness/World.h"

using namespace game;

namespace {

using Category = SoundTable::Category;

// "BGM" and "BGM_menu" become "Sounds/BGM/BGM_menu". The clip's own name leaves out "Sounds/", as
// EveryNameHasItsSound checks.
std::shared_ptr<const AudioClip> Load(AssetStore& store, std::string_view folder, std::string_view name) {
    return store.Load<AudioClip>("Sounds/" + std::string(folder) + "/" + std::string(name));
}

}  // namespace

TEST(SoundAssets, EveryNameHasItsSound) {
    AssetStore store(AssetStore::PackFolder());
    const std::pair<Category, std::string_view> folders[] = {
        {Category::BGM, "BGM"}, {Category::JINGLE, "Jingle"}, {Category::SE, "SE"}};
    for (const auto& [category, folder] : folders) {
        for (const SoundTable::SoundData& row : SoundTable::SOUND_DATA(category)) {
            const auto clip = Load(store, folder, row.resName);
            ASSERT_TRUE(clip) << row.resName;
            EXPECT_EQ(clip->name(), std::string(folder) + "/" + std::string(row.resName));
        }
    }
}

TEST(SoundAssets, TheMenuDancesTo16Seconds) {
    AssetStore store(AssetStore::PackFolder());
    const auto menu = Load(store, "BGM", "BGM_menu");
    ASSERT_TRUE(menu);
    // samples() counts a left and right pair once, so 16 seconds are 16 times the rate.
    EXPECT_EQ(menu->samples(), 16 * menu->sampleRate());
    // The accents that the menu's pictures move with begin within a few milliseconds of their times.
    const std::vector<int16_t> samples = menu->ReadAll();
    // The mean height of the left side between two times. Dividing by the number of samples makes
    // spans of different length comparable.
    const auto energy = [&](double from, double until) {
        double sum = 0.0;
        const auto first = static_cast<int64_t>(from * menu->sampleRate());
        const auto last = static_cast<int64_t>(until * menu->sampleRate());
        for (int64_t i = first; i < last; ++i) sum += std::abs(samples[2 * i]);
        return sum / static_cast<double>(last - first);
    };
    for (const double strong : {1.7, 3.2, 3.6, 5.7, 9.7, 11.2, 11.6, 13.7}) {
        // For 1.7 this compares 1.70 to 1.75 with 1.65 to 1.695. The 5 milliseconds left out keep
        // an accent that begins slightly early from counting as the quiet before it.
        EXPECT_GT(energy(strong, strong + 0.05), 2.0 * energy(strong - 0.05, strong - 0.005)) << strong;
    }
}

TEST(SoundAssets, TheTitleRunsFromItsIntroIntoItsLoopWithoutASeam) {
    const auto store = std::make_shared<AssetStore>(AssetStore::PackFolder());
    const auto intro = Load(*store, "BGM", "BGM00_main_intro"), loop = Load(*store, "BGM", "BGM00_main_loop");
    ASSERT_TRUE(intro && loop);
    ASSERT_EQ(intro->sampleRate(), loop->sampleRate());
    World world({.resources = store});
    std::vector<int> heard;
    world.Do([&] {
        // Set before the music starts, so that heard[0] is the first sample of the intro.
        PhoneSound::instance().mixer().SetRecorder([&](std::span<const float> stereo) {
            for (size_t i = 0; i < stereo.size(); i += 2)
                heard.push_back(static_cast<int>(std::lround(stereo[i] * 32768.0f)));
        });
        SoundManager::instance().PlayIntroBgm(SoundManager::BgmType::TITLE_INTORO,
                                              SoundManager::BgmType::TITLE_LOOP);
    });
    const auto joint = static_cast<size_t>(intro->samples());
    world.Pass(intro->length() + 0.5f);
    const std::vector<int16_t> before = intro->ReadAll(), after = loop->ReadAll();
    // Sample for sample: at the joint the loop's first sample must follow the intro's last, with
    // nothing lost or put in between.
    for (size_t i = 0; i < joint + 10000; ++i) {
        ASSERT_EQ(heard[i], i < joint ? before[2 * i] : after[2 * (i - joint)]) << "sample " << i;
    }
    int steepest = 0;  // of the music around the joint; a seam would stand out
    for (size_t i = joint - 2000; i < joint + 2000; ++i) {
        // The step at the joint is left out, otherwise it would be measured against itself.
        if (i != joint) steepest = std::max(steepest, std::abs(heard[i] - heard[i - 1]));
    }
    EXPECT_LE(std::abs(heard[joint] - heard[joint - 1]), steepest);
    // The loop also has to run from its own end into its beginning without a jump.
    EXPECT_LE(std::abs(after[0] - after[2 * (loop->samples() - 1)]), steepest);
}

TEST(SoundAssets, MusicIsTheSameFromWhereverItIsRead) {
    AssetStore store(AssetStore::PackFolder());
    const auto music = Load(store, "BGM", "BGM00_main_loop");
    ASSERT_TRUE(music);
    const std::vector<int16_t> all = music->ReadAll();
    // The first place reads up to the very last sample, and the next goes back to the start, so
    // reading can't depend on going forward.
    for (const int64_t place : {music->samples() - 9000, int64_t{0}, int64_t{1000000}, int64_t{8190}}) {
        std::vector<int16_t> part(2 * 9000);
        music->Read(place, part);
        EXPECT_TRUE(std::equal(part.begin(), part.end(), all.begin() + 2 * place)) << place;
    }
}

// It is started once, when the button goes down.
TEST(SoundAssets, TheBalloonSqueaksAsLongAsItFills) {
    AssetStore store(AssetStore::PackFolder());
    const auto squeak = Load(store, "SE", "SE_Moon01");
    ASSERT_TRUE(squeak);
    EXPECT_GT(squeak->length(), 6.0f);  // seconds until the toughest bursts
}
