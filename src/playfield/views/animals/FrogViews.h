#pragma once
#include "playfield/views/animals/AnimalView.h"
#include "playfield/views/animals/CarriedView.h"

namespace Engine {
class Camera;
class ParticleSystem;
}  // namespace Engine

namespace Features::Playfield::Views::Frog {

/// The frog moves its own node. Positions are those in its parent, angles in radians. Cancelled, a motion stops where
/// it is.
class FrogView : public AnimalView {
 public:
  struct AnimConfig {
    static constexpr Engine::vec3 EntryPositions[] = {
        {-1400, -1200, 0}, {-700, -1200, 0}, {700, -1200, 0}, {1400, -1200, 0}};
    static constexpr Engine::vec3 ExitPositions[] = {{-2000, 700, 0}, {2000, 700, 0}};
    static constexpr float FrogSpeed = 1000;
    static constexpr float MinJumpDuration = 0.5f, MaxJumpDuration = 0.8f, UndoJumpDuration = 0.7f;
    static constexpr float FastJumpAnimationTime = 1, SlowJumpAnimationTime = 2;
    static constexpr int SortingOrderOnJumpLandingOffset = 100;
  };
  bool IsOnPlayfield = false;

  /// Ends when the clip has played.
  Task<> Play(std::string animationName, CancellationToken token);
  bool IsAnticipationAnimationPlaying() const {
    return IsCurrentClip("anticipation") || IsCurrentClip("anticipation_idle");
  }

  static Engine::vec3 GetClosestEntryPosition(Engine::vec3 to);
  Engine::vec3 GetDistantExitPosition() const;
  bool IsFastJumpTo(Engine::vec3 target) const;
  bool IsFrogInsideScreen(const Engine::Camera& worldCamera) const;

  // Both end with the clip that the caller has begun alongside.
  Task<> JumpToPosition(Engine::vec3 target, float targetAngle, int sortingOrderOnJumpLanding, CancellationToken token);
  Task<> UndoJumpToPosition(Engine::vec3 target, float cardAngle, CancellationToken token);
  static void Describe(Fields<FrogView>& f);

 protected:
  void OnCreated() override;

 private:
  float JumpDurationTo(Engine::vec3 target) const;
  Task<> SetOrderAfter(float seconds, int order, CancellationToken token);
  Task<> Rest(CancellationToken token);

  Engine::Link<Engine::SortingGroup> _sortingGroup;
};

class LilyView : public CarriedView {
 public:
  /// The pad stays on the board while its card flies off, turns and fades.
  Task<> Sink(Engine::Node& board, int sortingOrder);
  void FadeIn();
  static void Describe(Fields<LilyView>& f) { f.Base<CarriedView>(); }
};

/// The splash where the frog crosses the edge of the screen.
class WaterDropView : public Engine::Component {
 public:
  void Show(Engine::vec3 worldPosition);
  static void Describe(Fields<WaterDropView>& f);

 private:
  Engine::Link<Engine::ParticleSystem> _waterDropParticle;
};

}  // namespace Features::Playfield::Views::Frog
