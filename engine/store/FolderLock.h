// A folder that one process has at a time. It is free again as soon as that ends, whatever ended it.
#pragma once
#include <string>
#include <string_view>

namespace engine {

class FolderLock {
public:
    static std::string InHome(std::string_view name);  // "phone": ~/.local/share/zuzubell/phone

    FolderLock() = default;
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;

    // Makes the folder, and throws when that can't be. False while another process has it by this file.
    bool Take(const std::string& folder, const std::string& file);

    // What the owner wants others to know. It must always be as long, so that it is never half of two.
    std::string Note() const;
    void SetNote(std::string_view note) const;

private:
    std::string m_path;
    int m_file = -1;
};

}  // namespace engine
