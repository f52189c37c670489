// What a new player agrees to before there is a profile: the terms, and that he doesn't cheat. Who refuses is
// told why it is needed, and asked again.
#pragma once
#include <map>
#include <vector>

#include "game/ui/CommonDialog2.h"

namespace game {

class TermsOfServiceDialog : public CommonDialog2 {
public:
    ENUM(ShowType, CHECK_TERMS_OF_SERVICE = 0, CHECK_CHEAT = 1, CONFIRM_REJECT = 2, CONFIRM_APP_QUIT = 3);

    using CommonDialog2::Init;
    void Init(Action<> onEnd);                                // he has agreed to both
    void Show(float time, ViewAnimeType animeType) override;  // begins with the terms, always from the left
    void Hide(float time, ViewAnimeType animeType) override;  // always to the right

private:
    Routine ShowDialog(ShowType page);
    Routine HideDialog();
    Routine ChangeDialog(ShowType page);

    std::map<ShowType, std::vector<Ref<GameObject>>> m_parts;
};

}  // namespace game
