#pragma once
#include <vector>

#include "base/Cancellation.h"
#include "engine/scene/Link.h"
#include "framework/controllers/Controller.h"
#include "map/scene/field/MapFieldView.h"
#include "presentation/audio/AudioConfig.h"
#include "presentation/audio/AudioManager.h"
#include "presentation/windows/OpensViews.h"
#include "store/wheel/map/LuckyWheelView.h"

namespace Features::LuckyWheel {

/// Takes the number of a wheel of the map. The player's marker runs around that wheel, which sets it turning; the
/// running ends when the popup should come, with the drum roll begun.
class LuckyWheelStartAnimationController : public Controller<int>, public Common::OpensViews {
 public:
  LuckyWheelStartAnimationController(Ref<Map::Views::MapFieldView> field, Ref<Common::AudioManager> audio)
      : _field(std::move(field)), _audio(std::move(audio)) {}

 private:
  Task<> OnInitialize(int wheelNumber, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  Task<> OnStop(bool) override {
    ReturnMarker();
    return {};
  }

  void Play(size_t sound, Common::AudioFadeConfig fade = {});
  Task<> ReturnMarkerAtTheEnd(CancellationToken token);
  void ReturnMarker() const;

  Ref<Map::Views::MapFieldView> _field;
  Ref<Common::AudioManager> _audio;
  Engine::Link<Map::Views::LuckyWheel::LuckyWheelView> _wheel;
  std::vector<Ref<const Common::AudioConfig>> _sounds;
};

}  // namespace Features::LuckyWheel
