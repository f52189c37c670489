/*
 * Opens a display without a window, writes what it draws as a PNG and replaces whole files. Saving
 * a picture ends in the Save for bytes, so a failed write throws the same error for both.
 */
#include "tools/zuzubell/Picture.h"

#include <stdexcept>

#include "engine/base/Bytes.h"
#include "engine/draw/Display.h"
#include "engine/store/WholeFile.h"

namespace zuzubell {

std::unique_ptr<engine::Display> OpenPicture(int width, int height) {
    std::string problem;
    std::unique_ptr<engine::Display> display = engine::Display::Offscreen(width, height, &problem);
    // The missing display becomes an exception here, so callers needn't check for null.
    if (!display) throw std::runtime_error("nothing to draw on: " + problem);
    return display;
}

void Save(engine::Display& display, const std::string& path) {
    display.Draw();
    Save(path, engine::AsText(engine::EncodePng(display.TakePicture(), 1)));  // larger, but written at once
}

void Save(const std::string& path, std::string_view bytes) {
    if (!engine::ReplaceFile(path, engine::AsBytes(bytes))) throw std::runtime_error("can't write " + path);
}

}  // namespace zuzubell
