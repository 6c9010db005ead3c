#pragma once
#include <array>

#include "base/Event.h"
#include "engine/input/Pointer.h"

namespace Features::Playfield::Views {

/// How far the player has come towards each star of the level.
class StarMeterView : public Engine::Component, public Engine::IPointerDown, public Engine::IPointerUp {
 public:
  Event<> Pressed;
  Event<bool> Unpressed;  ///< whether it was let go over the meter

  /// One value a star, counted from the star before; from 1 on it is won.
  void UpdateStars(std::span<const float> progress);
  Engine::Node& ParticleTarget() const { return *_particleTarget; }

  void OnPointerDown(Engine::PointerEvent&) override { Pressed(); }
  void OnPointerUp(Engine::PointerEvent& event) override;
  static void Describe(Fields<StarMeterView>& f);

 protected:
  void OnCreated() override;

 private:
  struct StarView {
    Engine::Link<Engine::Node> _fill;        // its width is the progress
    Engine::Link<Engine::Node> _starObject;  // seen when the star is won
    float Width = 0;                         // of the full fill
    static void Describe(Fields<StarView>& f);
  };
  static void SetProgress(const StarView& star, float progress);

  std::vector<StarView> _starViews;
  Engine::Link<Engine::Node> _particleTarget;
};

}  // namespace Features::Playfield::Views
