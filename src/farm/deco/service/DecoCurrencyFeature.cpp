/*
 * Offers the currency while the flag is on, the configuration is valid and the store's badge
 * lesson is complete. Availability is worked out anew at each question; the remembered validity
 * only serves the log and the detection of changes.
 */
#include "farm/deco/service/DecoCurrencyFeature.h"

#include "farm/deco/api/DecoFlags.h"

namespace Features::Deco {

std::string DecoCurrencyFeature::GetName() const { return std::string(Common::FeaturesID::DecoCurrency); }

bool DecoCurrencyFeature::IsFeatureAvailable() const {
  return IsFeatureFlagEnabled() && _config->CurrentValue()->IsValid() && _tutorials->IsDecoStoreLobbyBadgeComplete();
}

Task<> DecoCurrencyFeature::OnInitialize(CancellationToken) {
  _changes = _config->OnChange([this](const Config& config) {
    // exchange stores the new validity and returns the old. Valid to valid ends here; valid to
    // invalid is logged and announced.
    if (std::exchange(_configIsValid, config.IsValid()) == config.IsValid()) return;
    LogFeatureAvailability();
    StateChanged();
  });
  _configIsValid = _config->CurrentValue()->IsValid();
  LogFeatureAvailability();
  return {};
}

void DecoCurrencyFeature::LogFeatureAvailability() const {
  if (!IsFeatureFlagEnabled()) return;
  if (_configIsValid) return _logger->Information("Deco Currency feature is Enabled");
  _logger->Warning("DecoCurrencyAccumulationConfig is not valid. Deco Currency Feature is not available");
}

}  // namespace Features::Deco
