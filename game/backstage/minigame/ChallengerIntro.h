// The line of a cut-in that is a ready-made picture: "your turn" or the challenger's name slides into place.
#pragma once
#include <memory>
#include <string>

#include "game/ui/CommonLabel.h"

namespace game {

class ChallengerIntro : public Component {
public:
    static constexpr std::string_view DEFAULT_NAME = "あなたの番です。";

    // Keeps a routine waiting while the line slides.
    struct ChallengerIntroWait {
        Ref<ChallengerIntro> intro;
        bool keepWaiting() const { return intro && intro->_playing; }
        bool IsOver() const { return !keepWaiting(); }
    };

    void StartShowAnime(bool activePlayer);
    void Hide();
    std::shared_ptr<ChallengerIntroWait> waitForResultFinish;

    std::string playerName;
    std::string defaultName{DEFAULT_NAME};
    int32_t sortOrder = 25;

    void Members(MemberTable& table) const override;

protected:
    void OnCreated() override;

private:
    Routine ShowAnime(bool activePlayer);
    void Slide(CommonLabel& label, Vec3 rest, std::string text);

    Ref<GameObject> _obj_Intro, _obj_Intro_Text;
    Ref<CommonLabel> _label_Turn, _label_Name;
    bool _playing = false;
};

}  // namespace game
