#include "app/Profile.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>
#include <filesystem>

#include "app/Text.h"
#include "app/Trouble.h"
#include "engine/system/Files.h"

namespace app {

namespace {

// One that may not be read would count as damaged, and a new installation take its place.
void checkSettings(const std::string& path) {
  std::error_code ignored;
  if (!std::filesystem::exists(std::filesystem::symlink_status(path, ignored))) return;
  if (access(path.c_str(), R_OK) == 0) return;
  const char* reason = std::strerror(errno);
  throw Trouble(fill("can't read {}: {}", path, reason),
                fill("파일을 읽을 수 없습니다: {} ({})", path, reason));
}

[[noreturn]] void failToWrite(const std::string& path, int error) {
  throw Trouble(fill("can't write {}: {}", path, std::strerror(error)),
                fill("파일을 쓸 수 없습니다: {} ({})", path, std::strerror(error)));
}

bool writeNumber(int file, pid_t process) {
  const std::string number = std::to_string(process) + "\n";
  return ftruncate(file, 0) == 0 && pwrite(file, number.data(), number.size(), 0) == std::ssize(number);
}

}  // namespace

Profile::Profile(const std::string& folder) {
  std::error_code error;
  std::filesystem::create_directories(folder, error);
  if (error) failToWrite(folder, error.value());
  checkSettings(folder + "/settings");

  const std::string path = folder + "/lock";
  m_lock = open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
  if (m_lock < 0) failToWrite(path, errno);
  // A file system that has no locks can't keep anybody out.
  if (flock(m_lock, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
    close(m_lock);
    const std::string process(trimmed(linesOf(engine::readWhole(path) + "\n").front()));
    throw Trouble(fill("the game is already open with the profile {} (process {})", folder, process),
                  fill("이 프로필로 게임이 이미 실행 중입니다: {} (프로세스 {})", folder, process));
  }
  // On a full disk this is the first thing that fails.
  if (!writeNumber(m_lock, getpid())) {
    const int reason = errno;
    close(m_lock);
    failToWrite(path, reason);
  }
}

Profile::~Profile() {
  close(m_lock);
}

}  // namespace app
