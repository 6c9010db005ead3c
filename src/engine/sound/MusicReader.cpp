/*
 * Streams packed music into OpenAL buffers that queue on a source. Begin lists the music and wakes
 * the thread, which reads one piece for each entry in turn until none wants more, and then waits.
 * End only marks an entry; the next round drops it, and its source and buffers with it. The lock
 * covers the list and the flags but not the unpacking, so Begin and End needn't wait for that.
 */
#include "engine/sound/MusicReader.h"

#include <AL/al.h>

#include <atomic>

namespace Engine {

namespace {
constexpr double kPiece = 0.5;
// Four seconds in pieces of half a second: eight buffers for each music.
constexpr std::size_t kPieces = std::size_t(MusicReader::kReady / kPiece);
// Far shorter than the music that lies ready, so played pieces are refilled long before the queue
// runs dry.
constexpr std::chrono::milliseconds kPause(200);

int Ask(ALuint source, ALenum what) {
  ALint answer = 0;
  alGetSourcei(source, what, &answer);
  return answer;
}
}  // namespace

/// Only the lists and IsEnded are shared: all else is the business of the thread that reads.
struct MusicReader::Playing {
  const ALuint Source;
  const StoredBytes Music;
  const double From;
  const bool Loops;
  std::optional<SoundStream> Stream;
  std::atomic<bool> IsEnded = false;
  bool IsRead = false;
  std::array<ALuint, kPieces> Pieces{};
  std::vector<ALuint> Free;

  Playing(ALuint source, StoredBytes music, double from, bool loops)
      : Source(source), Music(std::move(music)), From(from), Loops(loops) {
    alGenBuffers(kPieces, Pieces.data());
    Free.assign(Pieces.begin(), Pieces.end());
  }
  ~Playing() {
    // OpenAL doesn't delete a buffer that is still queued, so the source goes first.
    alSourceStop(Source);
    alDeleteSources(1, &Source);
    alDeleteBuffers(kPieces, Pieces.data());
  }

  void TakePlayedPieces() {
    for (int played = Ask(Source, AL_BUFFERS_PROCESSED); played > 0; --played) {
      alSourceUnqueueBuffers(Source, 1, &Free.emplace_back());
    }
  }
  /// False when it has all that it needs.
  bool ReadPiece() {
    if (IsRead) return false;
    TakePlayedPieces();
    if (Free.empty()) return false;
    if (!Stream) {
      Stream.emplace(Music);
      Stream->Seek(From);
    }
    auto samples = Stream->Read(kPiece, Loops);
    // Nothing more comes from this stream, so it isn't asked again; what is queued still plays to
    // its end.
    IsRead = samples.empty();
    if (IsRead) return false;
    TakePlayedPieces();  // one that had run dry would play them again
    ALuint piece = Free.back();
    Free.pop_back();
    alBufferData(piece, Stream->Channels() == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.data(),
                 ALsizei(samples.size() * sizeof samples[0]), Stream->Rate());
    alSourceQueueBuffers(Source, 1, &piece);
    if (Ask(Source, AL_SOURCE_STATE) != AL_PLAYING) alSourcePlay(Source);  // it begins, or the samples came late
    return true;
  }
};

MusicReader::MusicReader(bool hasThread) {
  if (hasThread) _thread = std::thread([this] { Run(); });
}

MusicReader::~MusicReader() {
  {
    std::lock_guard hold(_lock);
    _isClosing = true;
  }
  _changed.notify_one();
  if (_thread.joinable()) _thread.join();
}

void MusicReader::Begin(unsigned source, StoredBytes music, double from, bool loops) {
  auto playing = std::make_shared<Playing>(source, std::move(music), from, loops);
  {
    std::lock_guard hold(_lock);
    // At the front, so new music gets its first piece before the others are topped up.
    _playing.push_front(std::move(playing));
    _isNew = true;
  }
  _changed.notify_one();
}

void MusicReader::End(unsigned source) {
  std::lock_guard hold(_lock);
  for (auto& playing : _playing) {
    // The thread may be reading this entry right now, so nothing is deleted here.
    if (playing->Source == source) playing->IsEnded = true;
  }
}

void MusicReader::Read() {
  while (ReadOnce()) {
  }
}

bool MusicReader::ReadOnce() {
  std::list<Ref<Playing>> all;
  {
    std::lock_guard hold(_lock);
    if (_isClosing) return false;
    std::erase_if(_playing, [](auto& playing) { return playing->IsEnded.load(); });
    // The copied references keep each entry alive while it is read without the lock.
    all = _playing;
  }
  bool hasRead = false;
  // Each gets one piece a round, so filling one doesn't let another run dry.
  for (auto& playing : all) hasRead |= playing->ReadPiece();
  return hasRead;
}

void MusicReader::Run() {
  for (std::unique_lock hold(_lock); !_isClosing;) {
    // Cleared before reading: a Begin during the read sets it again, and the wait below returns at
    // once instead of after kPause.
    _isNew = false;
    hold.unlock();
    Read();
    hold.lock();
    _changed.wait_for(hold, kPause, [this] { return _isNew || _isClosing; });
  }
}

}  // namespace Engine
