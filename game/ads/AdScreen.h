// A whole screen that sells nonsense: a picture that can be closed after a moment, or a film of 15 seconds in
// which both hosts praise their goods. It lies over everything, wipes included, and has a sound of its own,
// since the game is silent meanwhile.
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/kernel/Action.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"
#include "game/ui/CharacterZovuve.h"
#include "game/ui/VudirivuzAduzur.h"

namespace engine {
class Mixer;
class MixerSource;
class UIPanel;
class UIRoot;
}  // namespace engine

namespace game {

class CommonButton2;
class CommonLabel;
class CommonSprite;
class UIFukidashiObject;

// What is sold, as the server tells it.
struct AdContent {
    std::string goods;  // their picture
    std::string name, price, note;
    std::vector<std::string> lines;  // the hosts say them in turn, she first
    std::string url;

    static std::vector<AdContent> ReadList(std::string_view bytes);  // without what lacks something
};

class AdScreen : public Component {
public:
    enum class Kind { PICTURE, FILM };
    static constexpr float FILM_TIME = 15.0f;
    static constexpr float PICTURE_TIME = 10.0f;  // it closes itself then

    static AdScreen* Create();  // null while the phone ends
    void Show(Kind kind, AdContent content, bool isMute = false);

    Action<> onClick;     // somebody wants to know more
    Action<> onComplete;  // the film has been watched to its end
    Action<> onClose;     // once, at the end, whatever came before

private:
    void OnFrame() override;
    void OnPaused() override;
    void OnResumed() override;

    void Build();
    void StartSound();
    Routine Chatter(bool isHers);
    Routine PlayFilm();
    Routine PlayPicture();
    void Say(int32_t line);
    void Close();

    Kind m_kind{};
    AdContent m_content;
    float m_left = 0.0f;  // seconds to the end
    Ref<UIRoot> m_root;
    Ref<UIPanel> m_panelBack, m_panelFront;
    Ref<CommonSprite> m_spBack, m_spRays, m_spGoods, m_spStar;
    Ref<CommonLabel> m_labelName, m_labelPrice, m_labelNote, m_labelLeft;
    Ref<CommonButton2> m_buttonClose, m_buttonMore;
    Ref<UIFukidashiObject> m_balloon;
    Ref<VudirivuzAduzur> m_dirovu;
    Ref<CharacterZovuve> m_zovuve;
    std::shared_ptr<Mixer> m_mixer;
    std::unique_ptr<MixerSource> m_music, m_voices;
};

}  // namespace game
