#include "net/flags/SegmentationService.h"

namespace Common {

void Segmentation::Describe(Fields<Segmentation>& f) {
  f("featureIds", &Segmentation::FeatureIds);
  f("segmentIds", &Segmentation::SegmentIds);
}

Task<Segmentation> SegmentationService::EvaluateAsync(const Segmentation& asked, CancellationToken token) {
  return Post<Segmentation>(CompleteUrl("segmentation-api/public/evaluation/v2"), asked, std::move(token));
}

}  // namespace Common
