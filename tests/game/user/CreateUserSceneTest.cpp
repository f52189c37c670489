// The first run when a request fails: the player is asked again, and what he had picked is still picked.
#include <gtest/gtest.h>

#include "game/core/ConstantsSceneName.h"
#include "game/user/create/CreateUserController.h"
#include "tests/game/social/SocialWorld.h"

using namespace game;

// Starts the first run at the question about the title and makes the server's answer to it fail
// once. The player sends the same choice again without picking it anew, and the saved title must
// match it.
TEST(CreateUserSceneTest, APickedTitleSurvivesAFailedRequest) {
    SocialWorld served;
    const auto tap = [&](std::string_view name) { EXPECT_TRUE(served.Tap(name)) << name; };
    bool fails = true;
    served.onReply = [&](const HttpRequest& request, HttpReply& reply) {
        // Only the status inside the body changes. Both texts are 14 characters long, and a body
        // without a 200 is left alone, since replacing at npos would throw.
        const std::size_t at = reply.body.find("\"response\":200");
        if (fails && request.url.ends_with("config/twoname") && at != std::string::npos)
            reply.body.replace(at, 14, "\"response\":500");
    };
    // Has to be set before the scene is entered, so that it opens at this question.
    served.world.Do(
        [] { *CreateUserController::m_initEndState = CreateUserController::State::QUESTION_TWO_NAME; });
    served.Enter(ConstantsSceneName::CREATEUSER);
    tap("TwoName/select_2");
    GameObject* choice = served.world.Find("TwoName/select_2");
    ASSERT_TRUE(choice);
    // Read again at the very end, so the choice must still exist after both attempts.
    const auto* title = choice->GetComponent<CreateUserQuestionDialog::TwoNameSelectObject>();
    tap("QuestionDialog/Ver2");
    served.world.Pass(2.0f);
    fails = false;
    tap("QuestionDialog/Ver2");  // asked again
    served.world.Pass(2.0f);
    served.world.Do([&] {
        const auto user = UserSaveData::instance().GetUserData();
        EXPECT_EQ(user->m_twoNameLeft, title->m_twoNameId_L);
        EXPECT_EQ(user->m_twoNameRight, title->m_twoNameId_R);
    });
}
