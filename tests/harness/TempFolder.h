// A path for files of a test, which are gone when it ends. Whoever writes there makes the folder.
#pragma once
#include <filesystem>
#include <string>

#include "engine/base/Digest.h"

class TempFolder : public std::string {
public:
    TempFolder()
        : std::string(
              (std::filesystem::temp_directory_path() / ("zuzubell-" + engine::ToHex(engine::RandomBytes(8))))
                  .string()) {}
    TempFolder(const TempFolder&) = delete;
    ~TempFolder() {
        std::error_code error;
        std::filesystem::remove_all(static_cast<const std::string&>(*this), error);
    }
};
