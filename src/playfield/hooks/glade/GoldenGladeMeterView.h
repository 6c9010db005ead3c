#pragma once
#include "engine/graphics/Sprite.h"
#include "engine/scene/Component.h"

namespace Engine {
class Animator;
class Image;
}  // namespace Engine

namespace Features::Playfield::Views {

/// One wanted card of a challenge.
class GoldenGladeMeterElementView : public Engine::Component {
 public:
  /// A picture without a sprite is hidden.
  void SetChallengeImage(const Engine::Sprite& face, const Engine::Sprite& color, bool hasArrow);
  void SetCompleted(bool isCompleted);
  bool IsCompleted() const { return _isCompleted; }
  static void Describe(Fields<GoldenGladeMeterElementView>& f);

 private:
  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Engine::Image> _faceImage, _colorImage;
  Engine::Link<Engine::Node> _arrow;
  bool _isCompleted = false;
};

/// The cards that a challenge asks for, above the board.
class GoldenGladeMeterView : public Engine::Component {
 public:
  Engine::Node& ChallengePanel() const { return *_challengePanel; }
  void AddChallengeCard(GoldenGladeMeterElementView& slot) { _slots.emplace_back(slot); }
  /// Its label tells whether other cards may be played in between.
  void SetStreak(bool isStreak);
  void ShowGladeMeter();
  /// So many cards are done; with the last one a text says so.
  void UpdateChallenges(int progress);
  static void Describe(Fields<GoldenGladeMeterView>& f);

 private:
  Engine::Link<Engine::Node> _challengePanel, _levelLabel, _streakLabel;
  Engine::Link<Engine::Animator> _animator, _textAnimator;
  std::vector<Engine::Link<GoldenGladeMeterElementView>> _slots;
  bool _isTextShown = false;
};

}  // namespace Features::Playfield::Views
