#pragma once
#include <chrono>

namespace Engine {

/// Says when the frames of a window follow each other, and which of them draw a picture.
class Pace {
 public:
  using Time = std::chrono::steady_clock;

  /// Begins a frame. Returns the seconds since the last one began.
  double BeginFrame(bool isTouched);
  /// Whether this frame draws. With `rests` every other picture is left out while nobody plays.
  bool IsPictureDue(bool rests);
  /// There is something to see: until then the game hurries, and each frame draws.
  void ShowFirstPicture() { _isShown = true; }
  bool IsFirstPictureShown() const { return _isShown; }
  /// Frames follow each other at once: something is being loaded, and each step of that goes on in the next frame.
  bool IsHurried() const;
  /// When this part of the frame's time is over.
  Time::time_point After(double part) const;

 private:
  bool IsLeftAlone() const;

  Time::time_point _frame = Time::now(), _touch = _frame, _nextPicture;
  bool _isShown = false;
};

/// While one lives, frames follow each other at once. Pictures keep their pace.
class HurriedFrames {
 public:
  HurriedFrames();
  ~HurriedFrames();
  HurriedFrames(const HurriedFrames&) = delete;
};

}  // namespace Engine
