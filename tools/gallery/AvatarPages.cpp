// Avatars as chance would dress them.
#include "engine/base/Text.h"
#include "engine/draw/Camera.h"
#include "engine/widget/UIPanel.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/Util.h"
#include "game/master/ServerAvatarMstData.h"
#include "game/master/ServerMstData.h"
#include "game/record/ServerUserAvatarData.h"
#include "game/scene/BaseSceneController.h"
#include "game/scene/SceneObjects.h"
#include "game/ui/CommonButtonBase.h"
#include "game/ui/CommonSprite.h"
#include "game/ui/Kigurumi.h"
#include "game/ui/UIScreenTapObject.h"
#include "game/user/avatar/CreateAvatarScene.h"
#include "services/game/master/MasterTables.h"
#include "tools/gallery/Pages.h"

using namespace game;

namespace gallery {
namespace {

using Genre = ServerAvatarMstData::PARTS_GENRE;

// How many faces in a hundred wear something of the genre.
int32_t Share(Genre genre) {
    switch (genre) {
        case Genre::FACE:
        case Genre::EYE:
        case Genre::MOUTH: return 100;
        case Genre::EYE_BROW:
        case Genre::NOSE:
        case Genre::BANGS: return 80;
        case Genre::MASK: return 8;
        default: return 20;
    }
}

void ReadTables() {
    const MyJsonObject json("{\"ver_mst\":1," + services::WriteMasterTables(DateTime::Of(2024, 1, 10), {}) +
                            "}");
    ServerMstData::instance().ReadResponse(&json);
}

class Crowd : public BaseSceneController {
protected:
    void OnAwake() override {
        ReadTables();
        GameObject* panel = &GetUIPanel("PanelDefault")->gameObject();
        const std::string subject = Phone::Current().Setting("subject", "large");
        if (subject == "hood") return ShowInHoods(panel);
        const bool small = subject == "small";
        const int32_t columns = small ? 11 : 6, rows = small ? 18 : 8;
        const float pitch = 740.0f / static_cast<float>(columns);
        for (int32_t i = 0; i < columns * rows; ++i) {
            GameObject* face = GameObject::Create("Face", panel);
            face->transform().SetLocalPosition({(static_cast<float>(i % columns) + 0.5f) * pitch - 370.0f,
                                                600.0f - static_cast<float>(i / columns) * pitch * 1.08f});
            const float scale = pitch * 0.94f / 512.0f;
            face->transform().SetLocalScale({scale, scale, 1.0f});
            Dress(face, i * 100);
        }
    }

private:
    // As other players see them: a picture in the costume, 62 across.
    void ShowInHoods(GameObject* panel) {
        constexpr uint32_t LAYERS = 1u << ConstantsLayerName::L_WEBCAM_ID;
        for (int32_t i = 0; i < 48; ++i) {
            GameObject* face = &Util::CreateObject<UIPanel>(panel, "Face")->gameObject();
            face->transform().SetLocalPosition({2000.0f + 600.0f * static_cast<float>(i), 0.0f});
            Dress(face, i * 100);
            Util::SetLayer(face, ConstantsLayerName::L_WEBCAM_ID);
            auto* camera = Util::CreateObject<Camera>(face, "Camera");
            camera->SetOrthographic(512.0f / static_cast<float>(ViewHeight()));
            camera->SetPlanes(-10.0f, 10.0f);
            camera->SetClear(Camera::Clear::COLOR, Color{0, 0, 0, 0});
            camera->SetLayers(LAYERS);
            camera->SetDepth(-10.0f);  // before the costumes
            const auto picture = Texture::CreateTarget(256, 256);
            camera->SetTarget(picture);

            Kigurumi* figure = Kigurumi::CreateObject(panel);
            figure->Init();
            figure->SetAvatar(picture);
            figure->SetBaseSortingOrder(10 + i);
            figure->transform().SetLocalPosition(
                {static_cast<float>(i % 6) * 122.0f - 305.0f, 560.0f - static_cast<float>(i / 6) * 155.0f});
            const float scale = 62.0f / (256.0f * Kigurumi::AVATAR_SCALE);
            figure->transform().SetLocalScale({scale, scale, 1.0f});
        }
    }

    static void Dress(GameObject* face, Order depth) {
        auto& master = ServerAvatarMstData::instance();
        Random& random = Phone::Current().DecorationRandom();
        for (const Genre genre : master.GetOrderAscGenre()) {
            const auto sets = master.GetAvatarSetDataList(genre);
            if (random.Int(0, 100) >= Share(genre) || sets.size() < 2) continue;
            const auto& set =
                *sets[static_cast<std::size_t>(random.Int(1, static_cast<int32_t>(sets.size())))];
            for (const auto& place : set.m_partsInfos) {
                const auto part = master.GetAvatarPartsData(place.m_partsId);
                CommonSprite* sprite = CommonSprite::Create(
                    *face, ServerAvatarMstData::GetAtlasNameGenre(genre, part->m_atlasNo),
                    part->m_imgFileName, place.m_avatarPos + place.m_avatarOffsetPos);
                sprite->transform().SetLocalScale({place.m_revers ? -1.0f : 1.0f, 1.0f, 1.0f});
                sprite->SetDepth(depth++);
            }
        }
    }
};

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
            for (GameObject* root : Scenes::Roots())
                for (auto* area : root->GetComponentsBelow<UIScreenTapObject>())
                    if (area->gameObject().Name() == name && area->gameObject().IsActive())
                        area->OnClickAction(nullptr);
            for (GameObject* root : Scenes::Roots())
                for (auto* button : root->GetComponentsBelow<CommonButtonBase>())
                    if (button->gameObject().Name() == name && button->gameObject().IsActive())
                        button->OnButtonClick();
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
        root.AddComponent<Tapper>()->buttons = {words.begin() + 1, words.end()};
        return;
    }
    MakeScene<Crowd>(root);
    root.Find("UI Root/Camera")->GetComponent<Camera>()->SetClear(Camera::Clear::COLOR, Color::Rgb(0x5B1FB8));
}

constexpr SceneEntry PAGES[] = {{"avatar/", Avatars}};

}  // namespace

std::span<const SceneEntry> AvatarPages() { return PAGES; }

}  // namespace gallery
