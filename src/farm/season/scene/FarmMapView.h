#pragma once
#include "presentation/farm/world/FarmAreaViewBase.h"

namespace Features::Farm {

/// The top of a season's template.
class FarmMapView : public Engine::Component {
 public:
  FarmAreas Areas;
  Engine::Link<Engine::Node> CameraBounds;
  float NearestSize = 0;  ///< of the camera

  template <class TArea>
  std::vector<Engine::Link<TArea>> AreasOf() const {
    std::vector<Engine::Link<TArea>> found;
    for (auto& area : Areas) {
      if (auto* such = dynamic_cast<TArea*>(area.Get())) found.push_back(such);
    }
    return found;
  }

  static void Describe(Fields<FarmMapView>& f);
};

/// Holds the places of decorations; an item's id is the decoration's. Ids that the area lacks are ignored.
class FarmDecoAreaView : public FarmAreaViewBase {
 public:
  static constexpr auto InitialAnimationName = "stage_0", TransitionAnimationName = "stage_0-1",
                        FinalAnimationName = "stage_1";

  bool HasItem(int itemId) const { return GetItem(itemId) != nullptr; }
  void SetInitialState() override;
  void SetStageCompleted(int decoId) override;
  void SetAllStagesCompleted() override;
  Task<> AnimateStageComplete(int decoId, CancellationToken token) override;

  static void Describe(Fields<FarmDecoAreaView>& f) { f.Base<FarmAreaViewBase>(); }
};

}  // namespace Features::Farm
