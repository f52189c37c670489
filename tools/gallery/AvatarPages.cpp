// Avatars as chance would dress them.
#include "engine/base/Text.h"
#include "engine/widget/UIPanel.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/Util.h"
#include "game/master/ServerAvatarMstData.h"
#include "game/record/ServerUserAvatarData.h"
#include "game/scene/BaseSceneController.h"
#include "game/scene/SceneObjects.h"
#include "game/ui/CommonButtonBase.h"
#include "game/ui/CommonSprite.h"
#include "game/ui/Kigurumi.h"
#include "game/ui/UIScreenTapObject.h"
#include "game/user/avatar/CreateAvatarScene.h"
#include "tools/gallery/Faces.h"
#include "tools/gallery/Pages.h"
#include "tools/gallery/PanelPage.h"
#include "tools/gallery/Press.h"
#include "tools/gallery/Tables.h"

using namespace game;

namespace gallery {
namespace {

// Fills the screen with a grid of dressed faces or costumed figures, or opens the avatar editor
// and taps its way through it. Avatars chooses by the first word of the "subject" setting:
// "editor" builds the editor and hands the remaining words to a Tapper, while anything else opens
// Crowd, which reads the setting again to choose its grid. On either way ReadTables comes before a
// face is dressed or the editor is made.
class Crowd : public BaseSceneController {
protected:
    void OnAwake() override {
        ReadTables();
        GameObject* panel = &GetUIPanel()->gameObject();
        const std::string subject = Phone::Current().Setting("subject", "large");
        if (subject == "hood") return ShowInHoods(panel);
        const bool small = subject == "small";
        const int32_t columns = small ? 11 : 6, rows = small ? 18 : 8;
        // Six columns share the 740 units at about 123 each, eleven at about 67.
        const float pitch = 740.0f / static_cast<float>(columns);
        for (int32_t i = 0; i < columns * rows; ++i) {
            GameObject* face = GameObject::Create("Face", panel);
            // The added half puts a face in the middle of its cell: with six columns x runs from
            // -308 to 308.
            face->transform().SetLocalPosition({(static_cast<float>(i % columns) + 0.5f) * pitch - 370.0f,
                                                600.0f - static_cast<float>(i / columns) * pitch * 1.08f});
            // 512 units of the face come to 94% of a cell, which leaves a gap between neighbours.
            const float scale = pitch * 0.94f / 512.0f;
            face->transform().SetLocalScale({scale, scale, 1.0f});
            DressFace(face, i * 100);
        }
    }

private:
    // As other players see them: a picture in the costume, 62 across.
    void ShowInHoods(GameObject* panel) {
        for (int32_t i = 0; i < 48; ++i) {
            Kigurumi* figure = Kigurumi::CreateObject(panel);
            figure->Init();
            figure->SetAvatar(MakePortrait(panel, i));
            figure->SetBaseSortingOrder(10 + i);
            // Six to a row, x from -305 to 305; the eight rows go down from 560 to -525.
            figure->transform().SetLocalPosition(
                {static_cast<float>(i % 6) * 122.0f - 305.0f, 560.0f - static_cast<float>(i / 6) * 155.0f});
            // AVATAR_SCALE stands in the divisor to cancel the figure's own scaling of its
            // picture.
            const float scale = 62.0f / (256.0f * Kigurumi::AVATAR_SCALE);
            figure->transform().SetLocalScale({scale, scale, 1.0f});
        }
    }
};

// Presses the named buttons one after another, the first after 2.5 s and the others a second
// apart. The list may be filled after the component is added, since Tap does not read it before
// its first wait is over; after that it must stay as it is, because the loop holds on to it
// between presses.
class Tapper : public Component {
public:
    std::vector<std::string> buttons;

protected:
    void OnStarted() override { StartRoutine(Tap()); }

private:
    Routine Tap() {
        co_await Seconds(1.5f);
        for (const std::string& name : buttons) {
            co_await Seconds(1.0f);
            Press(name);
        }
    }
};

// "avatar/large", "avatar/small" and "avatar/hood": a crowd of them. "avatar/editor": where they are made,
// and what is to be tapped there: "avatar/editor/SelectButton ava/no".
void Avatars(GameObject& root) {
    const std::vector<std::string> words = Split(Phone::Current().Setting("subject"), "/");
    if (!words.empty() && words[0] == "editor") {
        ReadTables();
        ServerUserAvatarData::instance().AddFreeData();
        MakeCreateAvatar(root);
        // "editor/SelectButton ava/no" leaves "SelectButton ava" and then "no" to be pressed.
        root.AddComponent<Tapper>()->buttons = {words.begin() + 1, words.end()};
        return;
    }
    OpenScreen<Crowd>(root);
}

constexpr SceneEntry PAGES[] = {{"avatar/", Avatars}};

}  // namespace

std::span<const SceneEntry> AvatarPages() { return PAGES; }

}  // namespace gallery
