#pragma once
#include <condition_variable>
#include <list>
#include <mutex>
#include <thread>

#include "engine/content/SoundStream.h"

namespace Engine {

/// Unpacks music while it plays and hands it to the sound card piece by piece. It does so on a thread of its own, for a
/// frame of the game may take long.
class MusicReader {
 public:
  /// Without a thread it reads only when it is asked to.
  explicit MusicReader(bool hasThread);
  ~MusicReader();
  MusicReader(const MusicReader&) = delete;

  /// This source of the sound library now plays the packed sound from this second on, and belongs to the reader.
  void Begin(unsigned source, StoredBytes music, double from, bool loops);
  /// The source is not to be used any more.
  void End(unsigned source);
  /// Reads until enough lies ready.
  void Read();

  static constexpr double kReady = 4;  ///< seconds of music that lie ready

 private:
  struct Playing;
  void Run();
  bool ReadOnce();

  std::mutex _lock;  // of what follows
  std::condition_variable _changed;
  std::list<Ref<Playing>> _playing;
  bool _isNew = false, _isClosing = false;
  std::thread _thread;
};

}  // namespace Engine
