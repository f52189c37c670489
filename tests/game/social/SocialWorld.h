// Players on the screens of friends, challenges and rankings, against a real server.
#pragma once
#include "engine/widget/HitBox.h"
#include "game/App.h"
#include "game/record/UserSaveData.h"
#include "services/base/Database.h"
#include "tests/harness/ServedWorld.h"
#include "tests/harness/TempFolder.h"

class SocialWorld : private TempFolder, public ServedWorld {  // its folder, which the server needs first
public:
    explicit SocialWorld(int phones = 1, engine::PhoneOptions options = {})
        : ServedWorld(Phone(0, options), *this + "/server") {
        // Phone 0 comes with the base class. The others are all added before the first login, and
        // the login order follows the index.
        for (int i = 1; i < phones; ++i) AddPhone(Phone(i, options));
        for (int i = 0; i < phones; ++i) LogIn(i);
    }

    // Opens the server's own file anew on each call, so tests can read and change rows while the
    // server runs.
    services::Database Data() const { return services::Database(*this + "/server/server.sqlite"); }

    void Enter(std::string_view scene, int phone = 0) {
        world.Do([&] { engine::Scenes::Load(scene); }, phone);
        world.Pass(3.0f);
    }
    // Time passes even if nothing was hit, so a false result still leaves the screen 1.5 seconds
    // later.
    bool Tap(std::string_view name, int phone = 0) {
        const bool isReached = world.Tap(name, phone);
        world.Pass(1.5f);
        return isReached;
    }
    int32_t UserId(int phone) {
        int32_t id = 0;
        world.Do([&] { id = game::UserSaveData::instance().m_id(); }, phone);
        return id;
    }

private:
    engine::PhoneOptions Phone(int index, engine::PhoneOptions options) const {
        // A data folder for each phone keeps their saved players apart.
        options.dataFolder = *this + "/phone" + std::to_string(index);
        return game::MakeOptions(std::move(options));
    }
};
