// For developers: the numbers of the turn at hand, and keys that force the grade of the plays to come. Four
// fingers on the glass open it, and the game stands still meanwhile; so it comes only in a game that was
// started by itself, without a room that would wait.
#pragma once
#include <string_view>

#include "game/core/ConstantsType.h"
#include "game/ui/CommonDialog.h"

namespace game {

class DebugDialog : public CommonDialog {
public:
    using GameResusltType = ConstantsType::GameResusltType;

    static DebugDialog* Create(GameObject& parent);  // closed
    void Open(std::string_view numbers);
    bool IsOpen() const { return gameObject().ActiveSelf(); }

    Action<GameResusltType> onForce;  // a key; NONE plays as he does. It has closed the dialog.
    Action<> onClose;                 // by whichever key

private:
    void AddKey(std::string_view text, Vec3 pos, float scale, Action<> onClick);
    void Close();
};

}  // namespace game
