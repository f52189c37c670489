// A phone with a display that draws a single pixel, so that a driver without a graphics chip isn't measured.
#pragma once
#include <memory>
#include <string>

#include "engine/draw/Display.h"
#include "engine/kernel/Phone.h"
#include "engine/kernel/Time.h"

struct SeenPhone {
    static constexpr int WIDTH = 750, HEIGHT = 1334;
    std::shared_ptr<engine::SteppedClock> clock = std::make_shared<engine::SteppedClock>();
    engine::Phone phone;
    std::unique_ptr<engine::Display> display;  // null when there is none here; `problem` then says why

    explicit SeenPhone(std::string* problem, std::shared_ptr<engine::ResourceStore> resources = nullptr)
        : phone({.clock = clock,
                 .resources = std::move(resources),
                 .seed = 1,
                 .screen = {.width = WIDTH, .height = HEIGHT}}),
          display(engine::Display::Offscreen(WIDTH, HEIGHT, problem)) {
        if (!display) return;
        display->Attach(phone);
        display->LimitPixels(1);
    }
    void Draw() {
        display->Draw();
        display->Finish();
    }
    void Frame() {
        clock->Pass(1.0 / 60.0);
        phone.Step();
        Draw();
    }
};
