/*
 * Puts the preference store through what can happen to a file: a killed process, a full disk, no
 * free file handles, foreign contents and overwritten parts. Most tests write in an inner scope,
 * let that store close, and open a new one on the same path, so the final checks see what reached
 * the disk and not what was in memory. A Limit brings about the failures for as long as it exists.
 * The last tests go through a whole Phone, where Preferences and Device depend on files in the
 * data folder.
 */
#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/kernel/Phone.h"
#include "engine/store/PreferenceStore.h"
#include "engine/store/Preferences.h"
#include "tests/harness/Limit.h"
#include "tests/harness/TempFolder.h"

using namespace engine;

namespace {

struct Folder : TempFolder {
    // The folder has to exist before a store can create its file in it.
    Folder() { std::filesystem::create_directories(std::string(*this)); }
    std::string File() const { return *this + "/store.db"; }
};

}  // namespace

TEST(PreferenceStore, KilledAtAnyMomentItHoldsTheOldOrTheNewValues) {
    Folder folder;
    Random random(7);
    int last = 0;
    // On a busy machine the writers need more time to get anywhere.
    for (int round = 0; round < 60 || (last <= 60 && round < 600); ++round) {
        pid_t writer = fork();
        if (writer == 0) {
            PreferenceStore store(folder.File());
            // The child never leaves this loop and so never runs the rest of the test; the kill
            // ends it. It goes on from the last number found, which makes the values rise from
            // round to round.
            for (int i = last + 1;; ++i) {
                // As a record is saved, and two records that change together.
                store.Together([&] {
                    store.Set("a", ToText(i));
                    // The long text makes each save bigger, so that a kill has a better chance of
                    // falling into the middle of one.
                    store.Set("b", ToText(i) + std::string(60000, 'x'));
                    // A flush inside Together must not make half of the group visible: after a
                    // kill, "c" still has to match "a" and "b".
                    store.Flush();
                    store.Set("c", ToText(i));
                    store.Flush();
                });
            }
        }
        // 2 to 15 ms in the first 60 rounds, twice that in the next 60, and up to ten times at the
        // end.
        usleep(static_cast<useconds_t>(random.Int(2000, 15000) * (1 + round / 60)));
        kill(writer, SIGKILL);
        // Waits until the writer is really gone, so that two processes do not have the file open
        // at once.
        waitpid(writer, nullptr, 0);

        PreferenceStore store(folder.File());
        int value = ParseInt(store.Get("a")).value_or(0);
        // What an earlier round has found may not be lost again. The value is 0 as long as no
        // writer has finished a save.
        ASSERT_GE(value, last);
        if (value > 0) ASSERT_EQ(store.Get("b"), ToText(value) + std::string(60000, 'x'));
        ASSERT_EQ(ParseInt(store.Get("c")).value_or(0), value);
        last = value;
    }
    EXPECT_GT(last, 60);
}

TEST(PreferenceStore, SetsDeletesAndForgetsWhatWasNotFlushed) {
    Folder folder;
    {
        PreferenceStore store(folder.File());
        store.Set("a", "1");
        store.Set("b", "ば");
        EXPECT_TRUE(store.Flush());
        store.Delete("a");
        EXPECT_EQ(store.Get("a"), "");
        EXPECT_TRUE(store.Flush());
        store.Set("b", "lost");
        // Reads see a change before it is flushed, but closing the store does not save it: the
        // reopened one has the old text again.
        EXPECT_EQ(store.Get("b"), "lost");
    }
    PreferenceStore store(folder.File());
    EXPECT_EQ(store.Keys(), (std::vector<std::string>{"b"}));
    EXPECT_EQ(store.Get("b"), "ば");
}

TEST(PreferenceStore, AFileThatIsNoStoreIsPutAside) {
    Folder folder;
    std::ofstream(folder.File()) << std::string(5000, 'z');
    {
        PreferenceStore store(folder.File());
        EXPECT_NE(store.Problem(), "");
        store.Set("a", "1");
        EXPECT_TRUE(store.Flush());
    }
    EXPECT_EQ(PreferenceStore(folder.File()).Get("a"), "1");
    // The foreign file is kept under another name, while a new store takes its place and works at
    // once.
    EXPECT_TRUE(std::filesystem::exists(folder.File() + ".damaged"));
}

TEST(PreferenceStore, AFullDiskCanBeReadAndTakesTheRestLater) {
    for (const char* before : {"12345", ""}) {  // also on the very first start
        Folder folder;
        if (*before) {
            PreferenceStore store(folder.File());
            store.Set("user", before);
            EXPECT_TRUE(store.Flush());
        }
        {
            // In force before the store is opened, so opening and reading have to manage without
            // room as well.
            auto disk = std::make_unique<Limit>(RLIMIT_FSIZE);
            PreferenceStore store(folder.File());
            EXPECT_EQ(store.Get("user"), before);
            store.Set("user", "6");
            EXPECT_FALSE(store.Flush());
            EXPECT_NE(store.Problem(), "");
            disk = nullptr;
            // No second Set: the refused value must have stayed pending for this flush to write
            // it.
            EXPECT_TRUE(store.Flush());
        }
        EXPECT_EQ(PreferenceStore(folder.File()).Get("user"), "6");
    }
}

TEST(PreferenceStore, WhatCouldNotBeReadIsNotWrittenOver) {
    Folder folder;
    {
        PreferenceStore store(folder.File());
        store.Set("user", "12345");
        EXPECT_TRUE(store.Flush());
    }
    {
        auto noFiles = std::make_unique<Limit>(RLIMIT_NOFILE);
        PreferenceStore store(folder.File());
        EXPECT_EQ(store.Get("user"), "");
        // Files can be opened again from here on, so the flush below fails because the store
        // remembers that it could not read. Otherwise the -1 of a caller who took "" for a new
        // user would replace 12345.
        noFiles = nullptr;
        store.Set("user", "-1");
        EXPECT_FALSE(store.Flush());
        EXPECT_NE(store.Problem(), "");
    }
    EXPECT_EQ(PreferenceStore(folder.File()).Get("user"), "12345");
}

// Nothing else has to be saved for it.
TEST(Preferences, WhatAFullDiskRefusesIsWrittenOnceThereIsRoom) {
    for (const bool ends : {false, true}) {
        SCOPED_TRACE(ends);
        Folder folder;
        const auto clock = std::make_shared<SteppedClock>();
        auto phone = std::make_unique<Phone>(PhoneOptions{.clock = clock, .dataFolder = folder});
        const auto pass = [&] {
            // The clock moves before the step, so that the step finds ten seconds gone.
            clock->Pass(10.0);
            phone->Step();
        };
        // Creates the preferences while there is still room; only the saving meets the full disk.
        phone->Do([] { Preferences::instance(); });
        {
            Limit fullDisk(RLIMIT_FSIZE);
            phone->Do([] {
                Preferences::instance().Set("match", "won");
                Preferences::instance().Flush();
            });
            pass();
        }
        // With room again, either the end of the phone or a later step has to write the value,
        // without a new Set or Flush.
        ends ? phone.reset() : pass();
        EXPECT_EQ(PreferenceStore(folder + "/preferences.db").Get("match"), "won");
    }
}

TEST(PreferenceStore, ADamagedFileKeepsWhatCanBeRead) {
    // Most of the file is one long text, the short ones lie at its end.
    for (double place : {0.1, 0.5, 0.9, 0.97, 0.99}) {
        Folder folder;
        {
            PreferenceStore store(folder.File());
            store.Set("picture", std::string(300000, 'a'));
            store.Flush();
            // These texts are 100 to 1260 characters long, about 20000 together, against 300000
            // for the picture. They therefore make up roughly the last 6 percent of the contents.
            for (int i = 0; i < 30; ++i) store.Set("k" + ToText(i), std::string(100 + i * 40, 'k'));
            store.Flush();
        }
        {
            auto size = static_cast<double>(std::filesystem::file_size(folder.File()));
            // Opened for reading and writing, which keeps the rest of the file; plain output would
            // empty it first.
            std::fstream file(folder.File(), std::ios::in | std::ios::out | std::ios::binary);
            file.seekp(static_cast<std::streamoff>(size * place));
            file << std::string(4096, 'z');
        }
        {
            PreferenceStore store(folder.File());
            EXPECT_NE(store.Problem(), "");
            int found = 0;
            for (int i = 0; i < 30; ++i)
                found += store.Get("k" + ToText(i)) == std::string(100 + i * 40, 'k') ? 1 : 0;
            // Damage up to 0.9 hits the picture, and all 30 short texts must survive. At 0.97 and
            // 0.99 it falls among them, and 20 are enough.
            EXPECT_GE(found, place < 0.95 ? 30 : 20) << place;
            store.Set("new", "1");
            EXPECT_TRUE(store.Flush());
        }
        PreferenceStore store(folder.File());
        // Opening the damaged file has also mended it: the next start reports nothing and finds
        // the new value.
        EXPECT_EQ(store.Problem(), "");
        EXPECT_EQ(store.Get("new"), "1");
    }
}

TEST(Device, KeepsItsIdWhenTheStoreIsLost) {
    Folder folder;
    std::string ids[2];
    // The second phone uses the same folder after the first one's preferences.db was removed, and
    // still has to arrive at the same id.
    for (std::string& id : ids) {
        Phone phone({.dataFolder = folder});
        phone.Do([&] { id = Device::instance().UniqueId(); });
        std::filesystem::remove(folder + "/preferences.db");
    }
    EXPECT_EQ(ids[0].size(), 32u);
    EXPECT_EQ(ids[0], ids[1]);
}
