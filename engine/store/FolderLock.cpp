/*
 * Keeps a folder for one process through an flock on a file in it, which the kernel drops when the
 * descriptor is closed, by the destructor or by the end of the process.
 */
#include "engine/store/FolderLock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <stdexcept>

#include "engine/store/WholeFile.h"

namespace engine {

std::string FolderLock::InHome(std::string_view name) {
    const char* data = std::getenv("XDG_DATA_HOME");
    const char* home = std::getenv("HOME");
    const std::string base = data && *data ? data : std::string(home ? home : ".") + "/.local/share";
    return base + "/zuzubell/" + std::string(name);
}

FolderLock::~FolderLock() {
    if (m_file >= 0) close(m_file);
}

bool FolderLock::Take(const std::string& folder, const std::string& file) {
    std::error_code problem;
    std::filesystem::create_directories(folder, problem);
    if (problem) throw std::runtime_error("can't write to " + folder + ": " + problem.message());
    if (m_file >= 0) close(m_file);
    m_path = folder + "/" + file;
    // O_CLOEXEC keeps a program started by exec from inheriting the descriptor and with it the
    // lock.
    m_file = open(m_path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    return m_file < 0 || flock(m_file, LOCK_EX | LOCK_NB) == 0;
}

std::string FolderLock::Note() const { return ReadFile(m_path).value_or(""); }

void FolderLock::SetNote(std::string_view note) const {
    // Written over the start without cutting the file, so a shorter note would keep the tail of
    // the longer one.
    if (m_file >= 0 && pwrite(m_file, note.data(), note.size(), 0) != std::ssize(note))
        std::perror(m_path.c_str());
}

}  // namespace engine
