/*
 * Answers whether the golden glade is switched on and whether this player has come far enough to
 * use it. The flag and the crops are read anew on each call, so the answer can change during a
 * session.
 */
#pragma once
#include "common/flags/ISegmentationProvider.h"
#include "farm/glade/api/GladeFeature.h"
#include "farm/glade/api/GladeFlags.h"
#include "farm/glade/rules/GladeProgressNeeds.h"
#include "map/scene/api/MapQuestions.h"

namespace Features::GoldenGlade {

class GladeFeatureProvider : public Object, public IGladeFeatureStatusProvider, public Map::IGladeCropDecorations {
 public:
  // This is a crop index counted from 0, so the second crop must be finished.
  static constexpr int MinCropProgressForGlades = 1;
  GladeFeatureProvider(Ref<Common::ISegmentationProvider> flags, GladeProgressNeeds progress)
      : _flags(std::move(flags)), _progress(std::move(progress)) {}

  bool IsFeatureFlagEnabled() const override { return _flags->IsActiveFeature(Common::FeaturesID::GoldenGladeFeature); }
  bool IsFeatureAvailable() const override {
    return IsFeatureFlagEnabled() && AreCropLevelsFinished(*_progress.Crops->Get(), MinCropProgressForGlades);
  }

 private:
  Ref<Common::ISegmentationProvider> _flags;
  GladeProgressNeeds _progress;
};

}  // namespace Features::GoldenGlade
