#pragma once
#include <sys/resource.h>

#include <csignal>
#include <utility>

/// For tests: while it stands, no file of this process grows, as on a full disk.
class FullDisk {
 public:
  FullDisk() {
    std::signal(SIGXFSZ, SIG_IGN);  // or a write would end the process
    SetFull(true);
  }
  ~FullDisk() { SetFull(false); }
  FullDisk(const FullDisk&) = delete;

  /// What is written while this stands lies on another disk.
  class Elsewhere {
   public:
    Elsewhere() : _wasFull(SetFull(false)) {}
    ~Elsewhere() { SetFull(_wasFull); }
    Elsewhere(const Elsewhere&) = delete;

   private:
    bool _wasFull;
  };

 private:
  /// Returns how it was.
  static bool SetFull(bool isFull) {
    static bool gIsFull = false;
    rlimit limit{};
    ::getrlimit(RLIMIT_FSIZE, &limit);
    limit.rlim_cur = isFull ? 0 : limit.rlim_max;
    ::setrlimit(RLIMIT_FSIZE, &limit);
    return std::exchange(gIsFull, isFull);
  }
};
