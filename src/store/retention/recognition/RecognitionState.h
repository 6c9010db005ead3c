#pragma once
#include <string>

#include "base/Cancellation.h"
#include "base/Fields.h"
#include "common/finance/RewardFormats.h"
#include "engine/scene/Link.h"
#include "engine/scene/Node.h"
#include "engine/text/Text.h"
#include "presentation/finance/TransactionParticleProvider.h"
#include "presentation/rewards/RewardsView.h"
#include "presentation/windows/UIWindow.h"
#include "presentation/windows/WindowState.h"
#include "store/retention/recognition/RecognitionFacade.h"

namespace Features::Recognition {

struct RecognitionPopupView : Common::UIWindow {
  Engine::Link<Common::CollectableRewardsView> RewardsView;
  Engine::Link<Engine::Text> RewardDescription;
  static void Describe(Fields<RecognitionPopupView>& f);
};

/// Congratulates the player on a level and hands over its reward. Takes the popup's parent.
class RecognitionState : public Common::WindowState<RecognitionPopupView, Engine::Link<Engine::Node>> {
 public:
  static constexpr auto RecognitionPopupKey = "RecognitionPopup";

  RecognitionState(Ref<RecognitionFacade> recognition, Ref<Common::IRewardFormatConverterFacade> formats,
                   Ref<Common::ITransactionParticleProvider> particles)
      : _recognition(std::move(recognition)), _formats(std::move(formats)), _particles(std::move(particles)) {}

 private:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnShow(CancellationToken token) override;
  /// The back key collects too: the offer would be gone with the next won level.
  Task<> OnClose() override;

  Ref<RecognitionFacade> _recognition;
  Ref<Common::IRewardFormatConverterFacade> _formats;
  Ref<Common::ITransactionParticleProvider> _particles;
  RecognitionLevelRewardData _currentReward;
  std::string _guid;
};

}  // namespace Features::Recognition
