// What a phone shows, in a file instead of a window; and other things that a run writes into files.
#pragma once
#include <memory>
#include <string>

namespace engine {
class Display;
}

namespace zuzubell {

std::unique_ptr<engine::Display> OpenPicture(int width, int height);  // throws when there is no driver for it
void Save(engine::Display& display, const std::string& path);         // draws, and writes a PNG
void Save(const std::string& path, std::string_view bytes);           // both throw when they can't write

}  // namespace zuzubell
