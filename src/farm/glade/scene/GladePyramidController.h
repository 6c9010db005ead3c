#pragma once
#include "farm/glade/api/RootGladeState.h"
#include "farm/glade/rules/GladeProgressNeeds.h"
#include "farm/glade/views/GladePyramidsGroupView.h"
#include "map/data/MapLevelData.h"
#include "presentation/windows/OpensViews.h"

namespace Features::GoldenGlade {

/// Shows the player's record on the pyramids of the stored page and of its two neighbours. After a level's first win
/// the pyramid looks as it did before, so that the win states can show the change.
class GladePyramidController : public Controller<Common::RootGladeStatePayload>, public Common::OpensViews {
 public:
  GladePyramidController(GladeProgressNeeds progress, Ref<GladePyramidsGroupView> group,
                         Ref<Map::Data::MapLevelData> levels)
      : _progress(std::move(progress)), _group(std::move(group)), _levels(std::move(levels)) {}

  /// Gives a pyramid the crop that lies in this direction from the stored page's. The crop's open rows are enabled in
  /// the record. Only its name and fruit come later than the call.
  Task<> UpdatePyramidView(int direction);

 private:
  Task<> OnInitialize(Common::RootGladeStatePayload payload, CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }
  void UpdateChallenges(GladePyramidView& pyramid);
  void PreparePyramidToComplete(GladePyramidView& pyramid, const Common::CropGladeIndex& won);

  GladeProgressNeeds _progress;
  Ref<GladePyramidsGroupView> _group;
  Ref<Map::Data::MapLevelData> _levels;
};

}  // namespace Features::GoldenGlade
