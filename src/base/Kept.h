#pragma once
#include <ctime>
#include <mutex>
#include <string>
#include <unordered_map>

/// A test program starts the game many times, each time with the same content.
struct KeptContent {
  /// When the test program began: what older files gave is kept for later games. 0: nothing is kept, as for players.
  static inline std::time_t Since = 0;
};

/// What was made of content, by all that the result depends on. Any thread.
///
///   static Kept<Drawing> kept;
///   return kept.Get(text, [&] { return Parse(text); });
template <class T>
class Kept {
 public:
  template <class F>
  T Get(std::string_view key, F make) {
    if (!KeptContent::Since) return make();
    std::unique_lock lock(_mutex);
    auto known = _known.find(std::string(key));
    if (known != _known.end()) return known->second;
    lock.unlock();  // others go on meanwhile
    T made = make();
    lock.lock();
    return _known.try_emplace(std::string(key), std::move(made)).first->second;
  }

 private:
  std::mutex _mutex;
  std::unordered_map<std::string, T> _known;
};
