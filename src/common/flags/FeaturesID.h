#pragma once
#include "common/flags/FeatureFlag.h"

/// Flags of the shared floors, and those that are asked for though nothing reads them. The texts are the service's own,
/// odd spellings too.
namespace Common::FeaturesID {
inline const FeatureFlag UndoForWild{1, "brm-common.undo-for-wild-enabled"};
inline const FeatureFlag Echo{2, "brm-common.echo-feature-enabled"};
inline const FeatureFlag MyFarmV2XpAccumulation{14, "brm-common.xp-accumulation-enabled"};
inline const FeatureFlag MyFarmV2DeliveryBonus{15, "brm-common.farm-delivery-bonus-enabled"};
inline const FeatureFlag IdfaConsentIOS14Enabled{25, "brm-common.idfa-request-approve-enabled"};
inline const FeatureFlag IdfaNewFlowEnabled{26, "brm-common.idfa-newflow-enabled"};
inline const FeatureFlag TournamentMode{30, "brm-common.tournament-mode-multipliers-enabled"};
inline const FeatureFlag DynamicHints{31, "brm-common.dynamic-hints-feature-enabled"};
inline const FeatureFlag HttpTimingMetrics{52, "brm-common.http-timing-metrics-feature-enabled"};
inline const FeatureFlag HttpErrorMetrics{53, "brm-common.http-error-metrics-feature-enabled"};
inline const FeatureFlag PlayerDataTechEventsEnabled{54, "brm-common.player-data-tech-events-enabled"};
inline const FeatureFlag DisableDeleteMyAccount{58, "brm-common.user-account-deletion-link-disabled"};
inline const FeatureFlag FarmerPassPerksArea{64, "brm-common.farmer-pass-perks-area-enabled"};
}  // namespace Common::FeaturesID
