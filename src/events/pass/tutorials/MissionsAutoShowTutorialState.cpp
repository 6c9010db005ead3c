#include "events/pass/tutorials/MissionsAutoShowTutorialState.h"

#include "common/localization/Localization.h"
#include "events/pass/tutorials/PassPromptLayouts.h"
#include "tutorials/core/TutorialTerms.h"

namespace Features::Missions {

Task<StackInstruction> MissionsAutoShowTutorialState::RunningForResult(CancellationToken token) {
  using namespace Common::Localization::Tutorial;
  using namespace FarmerPassImpressionEventNames;
  bool isFree = Payload() == FarmerPassTutorialType::Freemium;
  auto words =
      co_await Common::GetTranslation(isFree ? FarmerPassLobbyBadgeTutorialText : FarmerPassPremiumLobbyBadgeText);
  token.ThrowIfCancelled();
  auto* badge = _use.Badges->GetAlignedBadge(Common::BadgeType::MissionsV4);
  if (!badge || Payload() == FarmerPassTutorialType::None) co_return GoBack();
  Common::Tutorial::LaidOutPrompt prompt(*this, _use.Prompts, *badge,
                                         isFree ? PassPrompts::FreeBadge() : PassPrompts::PremiumBadge(), words);
  if (!prompt.IsTargetOnScreen()) {
    _use.Notifier->BadgeHidden();  // or the idle map would lead here again at once
    co_return GoBack();
  }
  co_await prompt.Initialize(token);
  co_await prompt.ShowUntilTapped(token);
  _use.Analytics->SendImpressionClickEvent(isFree ? TutorialBadgeClick : TutorialGoldenTrailBadgeClick);
  co_await prompt.Kill();
  co_return GoTo(_use.Popup)
      .Forward()
      .WithPayload(isFree ? MissionsPopupRequestSource::Tutorial : MissionsPopupRequestSource::TutorialPremiumPass);
}

}  // namespace Features::Missions
