// What floats through the title's sky. A decoration can fly along a path by itself.
#pragma once
#include <memory>

#include "engine/base/Enum.h"
#include "game/boot/BootTitle.h"

namespace engine {
class Texture;
}

namespace game {

class Kigurumi;

class BootTitle::ScreenMobObject : public Component {
public:
    ENUM(ViewType, STAR = 0, PLANT_1 = 1, PLANT_2 = 2, ROCKET = 3, PLAYER = 4);
    // Out of the middle, upwards or downwards, or straight across.
    ENUM(MoveType, CENTOR_TOP = 0, CENTOR_BOTTOM = 1, LEFT_RIGHT = 2);
    static constexpr std::string_view SP_NAMES[] = {"bg_kira_2", "title_bg_planet02", "title_bg_planet03",
                                                    "title_bg_rocket", ""};

    virtual void Init(ViewType viewType, MoveType moveType);
    virtual Order SetDepth(Order depth = 0);  // each gives the next free one
    virtual Order SetSortingOrder(Order sortingOrder = 0) { return sortingOrder; }

    virtual void SetMove(float duration, float delay);
    virtual void SetMoveOff();  // out of sight

protected:
    void OnFrame() override;
    // How far beyond the screen's edge it is out of sight.
    virtual float GetMoveAddWidth() const;
    virtual float GetMoveAddHeight() const;
    virtual void UpdateCentrorMove(float rate);
    virtual void UpdateSideMove(float rate);
    void StartPulse(float scale, float loopDelay = 0.3f);

    Ref<CommonSprite> m_sp;
    ViewType m_viewType = ViewType::STAR;
    MoveType m_moveType = MoveType::CENTOR_TOP;
    bool m_flgUpdate = false;  // it is on its way
    Vec3 m_posStart, m_posTarget;
    float m_duration = 0.0f;
    float m_delay = 0.0f;
    float m_t = 0.0f;
};

class BootTitle::ScreebMobStar : public ScreenMobObject {
public:
    void Init() { Init(ViewType::STAR, MoveType::CENTOR_BOTTOM); }
    void Init(ViewType viewType, MoveType moveType) override;
};

class BootTitle::ScreenMobPlant1 : public ScreenMobObject {
public:
    void Init() { Init(ViewType::PLANT_1, MoveType::CENTOR_BOTTOM); }
    void Init(ViewType viewType, MoveType moveType) override;
};

class BootTitle::ScreenMobPlant2 : public ScreenMobObject {
public:
    void Init() { Init(ViewType::PLANT_2, MoveType::CENTOR_BOTTOM); }
    void Init(ViewType viewType, MoveType moveType) override;
};

class BootTitle::ScreenMobRocket : public ScreenMobObject {
public:
    void Init() { Init(ViewType::ROCKET, MoveType::CENTOR_BOTTOM); }
    void Init(ViewType viewType, MoveType moveType) override;
};

// The player in his costume. After the first crossing the next ones follow by themselves.
class BootTitle::ScreenMobKigurumi : public ScreenMobObject {
public:
    static constexpr float MOVE_TIME_MIN = 5.0f;
    static constexpr float MOVE_TIME_MAX = 7.0f;
    static constexpr float MOVE_DELAY_MIN = 7.0f;
    static constexpr float MOVE_DELAY_MAX = 9.0f;
    static constexpr float KIGURUMI_SCALE = 0.85f;

    void Init(MoveType moveType) { Init(ViewType::PLAYER, moveType); }
    void Init(ViewType viewType, MoveType moveType) override;
    void SetAvatar(std::shared_ptr<const Texture> texAvatar);
    Order SetSortingOrder(Order sortingOrder = 0) override;

protected:
    void OnFrame() override;
    float GetMoveAddWidth() const override { return 250.0f; }
    float GetMoveAddHeight() const override { return 250.0f; }

private:
    Ref<Kigurumi> m_kigurumi;
};

}  // namespace game
