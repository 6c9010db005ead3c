#pragma once
#include "base/Task.h"
#include "engine/scene/Node.h"

namespace Common {
class Audio;
}
namespace Engine {
class CanvasGroup;
class Image;
}  // namespace Engine

namespace Features::Playfield::Views::FinishLevel {

/// Grows past its size, back below it, and comes to rest, while it fades in. Ends with the rest.
Task<> PopIn(Engine::CanvasGroup& group, CancellationToken token);

/// The stars of a won level.
class FinishLevelStarsView : public Engine::Component {
 public:
  void SetOpen(int countStars);  ///< those that the level had are there at once
  void Reset();
  /// The others fall into place one after the other. Ends as the last one begins to fall.
  Task<> AnimateStars(int from, int to, CancellationToken token);
  /// Light sweeps over those that the level had.
  Task<> PlayShineAnim(int from, int to, CancellationToken token);
  static void Describe(Fields<FinishLevelStarsView>& f);

 private:
  void GainStar(int index, CancellationToken token);
  Task<> PlayStarAudio(int index, CancellationToken token);

  std::vector<Engine::Link<Engine::Image>> _starsForEnable;
  Engine::Link<Common::Audio> _starAudio;  // one sound a star
};

/// A title, and a line that goes with the number of stars.
class FinishLevelCongratsTextView : public Engine::Component {
 public:
  Task<> Init(int countStars, CancellationToken token);
  Task<> Hide(int countStars, CancellationToken token);
  void Reset();
  static void Describe(Fields<FinishLevelCongratsTextView>& f);

 private:
  Engine::CanvasGroup& LineFor(int countStars) const;
  Task<> PlayCongratsAppearAudio(CancellationToken token);

  Engine::Link<Engine::CanvasGroup> _congratsText;
  std::vector<Engine::Link<Engine::CanvasGroup>> _starsProgressText;
  Engine::Link<Common::Audio> _congratsAppearAudio;
};

}  // namespace Features::Playfield::Views::FinishLevel
