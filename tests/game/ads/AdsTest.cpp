// Advertisements against the server, as the game uses them.
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>

#include "engine/device/Device.h"
#include "engine/sound/AudioSource.h"
#include "engine/widget/UIBasicSprite.h"
#include "game/App.h"
#include "game/ads/AdManager.h"
#include "game/ads/AdManagerZuzubell.h"
#include "game/ads/AdResult.h"
#include "game/match/result/MatchingResultPunishmentAdDialog.h"
#include "game/record/OptionSaveData.h"
#include "game/scene/ScreenWipeEffect.h"
#include "game/ui/UIRootSystem.h"
#include "tests/harness/ServedWorld.h"
#include "tests/harness/TempFolder.h"

using namespace game;

namespace {

constexpr SceneEntry SCENES[] = {{"Empty", [](GameObject&) {}}};

// Runs the game's advertisements in a served world with one empty scene. Every result that the
// phone reports is caught on its way to the server and kept as a short text, so tests can compare
// what the server heard with what was done on the screen.
class AdsTest : public testing::Test {
protected:
    PhoneOptions Options() const {
        PhoneOptions options{.dataFolder = folder};
        options.scenes.push_back(SCENES);
        return MakeOptions(std::move(options));
    }
    void Start() {
        // Set before Boot, so that nothing sent during the start is missed.
        served.onReply = [this](const HttpRequest& request, HttpReply&) {
            const size_t kind = request.url.find("exec_ad_result");
            if (kind == std::string::npos) return;
            const auto body = DecodePack(request.body);
            // "exec_ad_result" has 14 letters, so what follows it in the address comes first:
            // nothing for banners, "_movie" or "_interstitial" for the others. A tapped banner
            // becomes " orvane 3", with the blank in front.
            for (const PackValue& one : *body->Find("result")->List())
                results.push_back(request.url.substr(kind + 14) + " " + *one.Find("ad_code")->Text() + " " +
                                  std::to_string(*one.Find("result_type")->Number()));
        };
        Boot();
    }
    // Separate from Start because a test that restarts the phone has to go through this again
    // without losing the hook it has set itself.
    void Boot() {
        served.world.Do([] {
            Scenes::Load("Empty");
            AdManagerZuzubell* ads = &AdManagerZuzubell::instance();
            // Init is a routine that runs on over the following frames, hence the 3 seconds after
            // it.
            ads->StartRoutine(ads->Init());
        });
        served.world.Pass(3.0f);
    }
    bool Get(bool (AdManagerZuzubell::*question)() const) {
        bool answer = false;
        served.world.Do([&] { answer = (AdManagerZuzubell::instance().*question)(); });
        return answer;
    }
    std::string Picture() {  // the banner's address; empty when none is seen
        std::string url;
        served.world.Do([&] {
            const GameObject* banner = Scenes::FindObject("UIRoot System/AdView/Banner");
            const AdManager& manager = *AdManager::instance();
            if (banner && banner->IsActive()) url = manager.adNetworkCurrent->plugin->Current()->bannerUrl;
        });
        return url;
    }
    void SetBanner(bool visible) {
        served.world.Do([=] { AdManagerZuzubell::instance().SetVisibleBunner(visible); });
        served.world.Pass(1.0f);
    }
    // 1: watched, 0: not, -1: no answer yet.
    std::shared_ptr<int> Film() {
        // Shared with the callback, since the answer comes long after this method has returned.
        auto answer = std::make_shared<int>(-1);
        served.world.Do([=] {
            AdManagerZuzubell::instance().ShowMovie(Bind([answer](bool watched) { *answer = watched; }));
        });
        return answer;
    }

    // The order of these members matters. The options for the world are made from the folder, and
    // the hook writes into the results, so both must exist before the world and outlast it.
    TempFolder folder;
    std::vector<std::string> results;  // as the server hears them
    ServedWorld served{Options()};
};

}  // namespace

TEST_F(AdsTest, BannersAlternateAndObeyTheGame) {
    Start();
    SetBanner(true);
    std::string last = Picture();
    EXPECT_NE(last, "");
    for (int minute = 0; minute < 5; ++minute) {
        // A little over a minute, so each round sees one change of the banner.
        served.world.Pass(60.5f);
        EXPECT_NE(Picture(), last);
        last = Picture();
    }
    served.world.Do([] { Scenes::Load("Empty"); });
    served.world.Pass(0.1f);
    EXPECT_NE(Picture(), "");  // it outlives the scene
    SetBanner(false);
    EXPECT_EQ(Picture(), "");
    SetBanner(true);
    EXPECT_NE(Picture(), "");
    served.world.Do([] { OptionSaveData::instance().SetParam(OptionSaveData::SaveType::AD_VIEW, 0, false); });
    // Asking for the banner once more must not overrule the player's option.
    SetBanner(true);
    EXPECT_EQ(Picture(), "");
}

TEST_F(AdsTest, ABannerBehindAWipeCantBeTapped) {
    Start();
    SetBanner(true);
    // The same tap twice, first behind the wipe and then with the wipe gone. The count goes from 0
    // to 1, so the second round also proves that the tap does hit the banner.
    for (bool isCovered : {true, false}) {
        served.world.Do([=] {
            ScreenWipeEffect* wipe = ScreenWipeEffect::instance();
            wipe->StartRoutine(isCovered ? wipe->Show(false) : wipe->Hide());
        });
        served.world.Pass(1.5f);
        served.world.Tap(Vec2{375, 1300});
        served.world.Pass(1.0f);
        EXPECT_EQ(std::ranges::count(results, " orvane 3"), isCovered ? 0 : 1);
    }
}

TEST_F(AdsTest, OneHouseAdIsAskedForAgainAndAgain) {
    Start();
    served.world.Do([] {
        AdNetwork& network = *AdManager::instance()->adNetworkCurrent;
        // With a list of one, the next banner can only be the same one again. The 200 seconds that
        // follow cover more than three changes.
        network.parameter.houseAds.resize(1);
        network.SetParameter(network.parameter, 1);
    });
    SetBanner(true);
    served.world.Pass(200.0f);
    served.world.Do([] {  // a new list brings others
        AdManager::instance()->GetAdNetwork();
    });
    const std::string last = Picture();
    served.world.Pass(61.0f);
    EXPECT_NE(Picture(), last);
}

TEST_F(AdsTest, OnlyAFilmSeenToItsEndCounts) {
    Start();
    SetBanner(true);
    ASSERT_TRUE(Get(&AdManagerZuzubell::IsReadyMovie));
    auto answer = Film();
    // In the middle of the film: the banner is away and the game's own sound is silenced. Both
    // have to be back once the film is over.
    served.world.Pass(5.0f);
    EXPECT_EQ(Picture(), "");
    served.world.Do([] { EXPECT_EQ(AudioListener::volume(), 0.0f); });
    // 16 seconds since the start, enough for the film to reach its end.
    served.world.Pass(11.0f);
    EXPECT_EQ(*answer, 1);
    EXPECT_NE(Picture(), "");
    served.world.Do([] { EXPECT_EQ(AudioListener::volume(), 1.0f); });

    served.world.Pass(3.0f);  // the next one loads by itself
    answer = Film();
    served.world.Pass(3.0f);
    // Closes the second film after 3 seconds, so the answer is 0 and no reward may follow from it.
    served.world.Tap(Vec2{375 + 265, 1334 - 62});
    served.world.Pass(1.0f);
    EXPECT_EQ(*answer, 0);
    served.world.Pass(2.0f);
    // The exact numbers for one film seen to its end and one closed early. A result that is lost
    // or sent twice would change them.
    EXPECT_EQ(std::ranges::count(results, "_movie west 1"), 1);
    EXPECT_EQ(std::ranges::count(results, "_movie west 2"), 1);
    EXPECT_EQ(std::ranges::count(results, "_movie west 3"), 2);
}

TEST_F(AdsTest, AfterABadStartThereIsAFilmLater) {
    // Cut before the start, so the first attempt to get any advertisements fails.
    served.line().SetConnected(false);
    Start();
    served.world.Pass(10.0f);
    auto answer = Film();
    served.world.Pass(1.0f);
    EXPECT_EQ(*answer, 0);
    served.line().SetConnected(true);
    // The line is back, but no film has been loaded yet, so the answer is 0 again and not a late
    // 1. What has to recover within the minute is the readiness for the next request.
    answer = Film();
    served.world.Pass(60.0f);
    EXPECT_EQ(*answer, 0);
    EXPECT_TRUE(Get(&AdManagerZuzubell::IsReadyMovie));
}

// What happened offline lies in the file through a kill, and the server hears it once.
TEST_F(AdsTest, ResultsOutliveAKillAndAreSentOnce) {
    Start();
    served.line().SetConnected(false);
    served.world.Do([] {
        AdResult::instance().AddResult(AdConfig::ResultType::Click, AdNetworkId::Orvane);
        AdResult::instance().AddResultInterstitial(AdConfig::ResultType::Click,
                                                   AdNetworkInterstitialId::East);
    });
    served.world.Pass(7.0f);
    EXPECT_TRUE(results.empty());
    // Ends the game without a pause, so the results must already be in the file by now.
    served.Kill(0);
    served.Restart(0);
    // The banners' results get through, those of interstitials fail once.
    const auto count = served.onReply;
    int refused = 0;
    // Wraps the recording hook, which is captured as a copy because onReply itself is being
    // replaced.
    served.onReply = [&, count](const HttpRequest& request, HttpReply& reply) {
        // The count goes up for interstitials alone, as the second half isn't evaluated for other
        // addresses. The first such request gets a 500 and isn't recorded.
        if (request.url.ends_with("_interstitial") && refused++ == 0) {
            reply.status = 500;
        } else {
            count(request, reply);
        }
    };
    Boot();
    // Sent three times: a refused result has to come again, and one that was accepted must not.
    // The comparison at the end allows each of them exactly once.
    served.world.Do([] { AdResult::instance().SendResult(); });
    served.world.Pass(2.0f);
    served.world.Do([] { AdResult::instance().SendResult(); });
    served.world.Pass(2.0f);
    served.world.Do([] { AdResult::instance().SendResult(); });
    served.world.Pass(2.0f);
    EXPECT_EQ(results, (std::vector<std::string>{" orvane 3", "_interstitial east 3"}));
}

TEST_F(AdsTest, AnInterstitialClosesByItselfAndIsCounted) {
    Start();
    bool isOver = false;
    served.world.Do([&] {
        AdManagerZuzubell* ads = &AdManagerZuzubell::instance();
        ads->StartRoutine(ads->ReadyInterstitial(10.0f));
    });
    served.world.Pass(2.0f);
    ASSERT_TRUE(Get(&AdManagerZuzubell::IsReadyInterstitial));
    RoutineHandle show;
    served.world.Do([&] {
        AdManagerZuzubell* ads = &AdManagerZuzubell::instance();
        show = ads->StartRoutine(ads->ShowInterstitial());
    });
    // Nobody taps here, so the routine has to come to its end by itself.
    isOver = served.world.StepUntil([&] { return !show.IsRunning(); }, 12.0f);
    EXPECT_TRUE(isOver);
    served.world.Pass(1.0f);
    EXPECT_EQ(results, std::vector<std::string>{"_interstitial east 1"});
}

// As many as the lot says, none to two, and never an excuse while there is a line.
TEST_F(AdsTest, TheLastOneOfAMatchWatchesHisPenalty) {
    Start();
    int begun = 0, excused = 0, ended = 0;
    Ref<MatchingResultPunishmentAdDialog> dialog;
    served.world.Do([&] {
        dialog = Util::CreateObject<MatchingResultPunishmentAdDialog>(
            UIRootSystem::instance()->PanelTransform(), "Penalty", false);
        // Three callbacks: one when a film begins, one when the dialog is through, and one when
        // the player is let off.
        dialog->Init(Bind([&] { ++begun; }), Bind([&] { ++ended; }), Bind([&] { ++excused; }));
        Util::SetLayer(&dialog->gameObject(), dialog->gameObject().Parent()->Layer());
        dialog->Show();
    });
    for (int round = 1; round <= 6; ++round) {
        served.world.Pass(3.0f);
        ASSERT_TRUE(served.world.Tap("Penalty/CommonButton3"));
        // However many films the lot gives, each round must end exactly once. One end too many or
        // too few would make the next comparison fail.
        ASSERT_TRUE(served.world.StepUntil([&] { return ended == round; }, 30.0f));
        served.world.Do([&] { dialog->Show(); });
    }
    served.world.Pass(1.0f);
    EXPECT_GT(begun, 0);
    EXPECT_EQ(excused, 0);
    // At least one result for each film that was begun; there may be more, because a film can
    // report several.
    EXPECT_GE(results.size(), static_cast<size_t>(begun));
}

TEST(AdNetworkList, TakesWhatItKnowsAndNothingDamaged) {
    const PackMap south{{"ad_code", "south"}, {"priority", "5"}, {"api_key", "k"}, {"spot_id", "12"}};
    // "South" with a capital isn't a known code and is passed over, and a reload time that is no
    // number becomes 0. Neither spoils the rest of the list.
    const auto list = AdNetworkList::Parse(
        PackMap{{"reload_time", "soon"}, {"adnetwork", PackList{PackMap{{"ad_code", "South"}}, south}}});
    ASSERT_TRUE(list);
    ASSERT_EQ(list->banners.size(), 1u);
    EXPECT_EQ(list->banners[0].parameter.texts, (std::vector<std::string>{"k", "12"}));
    EXPECT_EQ(list->reloadTime, 0);

    // A known network with a damaged field is treated differently from an unknown one: it makes
    // the whole list fail instead of being left out.
    for (const auto& [key, value] : {std::pair{"spot_id", "x"}, std::pair{"priority", ""}}) {
        PackMap damaged = south;
        for (auto& [name, field] : damaged)
            if (name == key) field = value;
        EXPECT_FALSE(AdNetworkList::Parse(PackMap{{"adnetwork", PackList{damaged}}})) << key;
    }
    EXPECT_FALSE(AdNetworkList::Parse(PackMap{{"movie", "west"}}));
}

TEST(WeighHouseAds, InstalledAppsKeepHalfTheLeastWeight) {
    // In the first case the least weight is 4, so the installed app gets 2. In the second it is 1,
    // which has no whole half, so all are doubled to 2 and 6 and the installed one gets 1. In the
    // third, index 9 lies outside the list and nothing is installed; the weights are still
    // doubled, and 0 stays 0.
    struct {
        std::vector<int32_t> before, after;
        size_t installed;
    } cases[] = {{{10, 4, 6}, {10, 2, 6}, 1}, {{1, 3}, {1, 6}, 0}, {{0, 5}, {0, 10}, 9}};
    for (const auto& c : cases) {
        std::vector<HouseAd> ads;
        for (size_t i = 0; i < c.before.size(); ++i)
            ads.push_back({"", i == c.installed ? "here" : "", "", c.before[i]});
        WeighHouseAds(ads, [](const std::string& scheme) { return scheme == "here"; });
        std::vector<int32_t> after;
        for (const HouseAd& ad : ads) after.push_back(ad.priority);
        EXPECT_EQ(after, c.after);
    }
}
