/*
 * Runs the lessons of the first store opening: the row of cards, the first currency, the first
 * card and the button of the purchase. Each returns true when it was carried through and false
 * when it had nothing to point at or was left unfinished. Completion flags in the tutorial facade
 * decide whether a lesson is enabled, so the moment at which a flag is set matters. The first
 * currency is the one lesson that changes the player's balance.
 */
#include "farm/deco/lessons/DecoStoreLessons.h"

#include "base/NextOf.h"
#include "farm/deco/api/DecoAddressableNames.h"
#include "farm/deco/service/DecoItems.h"
#include "tutorials/core/TutorialTerms.h"

namespace Features::Deco {

using namespace Common::Tutorial;
namespace Texts = Common::Localization::Tutorial;

Task<bool> DecoStoreTutorialFirstOpenController::OnRunningTutorial(CancellationToken token) {
  // The band is wider than any screen.
  static const PromptLayout kLayout{.Hole = {{.Offset{0, 0},
                                              .StartSize{4500, 975},
                                              .EndSize{4000, 704},
                                              .Alpha = 0.82f,
                                              .Mask = TutorialHighlighterMaskType::Square}},
                                    .Tap = PromptTap::Anywhere};
  auto text = co_await Common::GetTranslation(Texts::DecoStoreScrollTutor);
  token.ThrowIfCancelled();
  LaidOutPrompt prompt(*this, _use.Prompts, *Payload()->DecoItemRoot()->Parent(), kLayout, text);
  co_await prompt.Initialize(token);
  co_await prompt.ShowUntilTapped(token);
  co_await prompt.Kill();
  // Set after the tap, so a lesson cancelled earlier stays enabled and comes again.
  _use.Tutorials->SetDecoStorePopup1Completed();
  co_return true;
}

Task<bool> DecoStoreTutorialBuyFirstItemController::OnRunningTutorial(CancellationToken token) {
  static const PromptLayout kLayout{
      .Hole = {{.Alpha = 0.82f}},
      .Hand = {{.Offset{90, -200}, .Angle = 40, .Animation = TutorialHandAnimationType::Fade}}};
  auto cards = Payload()->DecoItemRoot()->Children();
  // An empty store has no card to point at.
  if (cards.empty()) co_return false;
  auto text = co_await Common::GetTranslation(Texts::DecoStoreBuyFirstItemTutorial);
  token.ThrowIfCancelled();
  LaidOutPrompt prompt(*this, _use.Prompts, *cards.front(), kLayout, text);
  co_await prompt.Initialize(token);
  co_await prompt.ShowUntilTapped(token);
  // The popup 2 flag isn't set here on purpose of order: the confirmation lesson is enabled by the
  // same flag, and setting it now would switch that lesson off before it could start.
  _use.Analytics->SendTutorialImpression(DecoCollectionEventNames::DecoStoreConfirmationPopupTutorial);
  co_await prompt.Kill();
  co_return true;
}

Task<bool> DecoStoreTutorialBuyFirstItemConfirmationController::OnRunningTutorial(CancellationToken token) {
  static const PromptLayout kLayout{
      .Hand = {{.Offset{265, -345}, .Angle = 40, .Animation = TutorialHandAnimationType::Fade}},
      .Tap = PromptTap::None};
  if (!Payload()) co_return false;
  // The prompt is a member because this task returns as soon as the prompt is shown. A local one
  // would vanish at that moment; this one stays until OnStop drops it.
  _prompt.emplace(*this, _use.Prompts, *Payload(), kLayout);
  co_await _prompt->Initialize(token);
  co_await _prompt->Show(token);
  co_return true;
}

Task<> DecoStoreTutorialBuyFirstItemConfirmationController::OnStop(bool) {
  _prompt.reset();
  return {};
}

// ---- the first currency

int StarterKitAmountOf(const StoreState& state) {
  // With purchasable items at 50 and 30 and a claimable one at 10, the cheapest is 30 and the kit
  // comes to 30 + 20 = 50. Without any purchasable item it is 20.
  std::optional<int> cheapest;
  for (auto& item : state.StoreItems) {
    if (item.State == Common::DecoItemState::Purchasable) cheapest = std::min(cheapest.value_or(item.Cost), item.Cost);
  }
  return cheapest.value_or(0) + DecoStoreStarterPackPopupController::MinStarterKitAmount;
}

Task<> DecoStoreStarterPackPopupController::OnInitialize(Ref<DecoStorePopupView> store, CancellationToken token) {
  _store = std::move(store);
  auto state = _use.State->Get();
  if (!state) throw Error("There is no deco store.");
  // Worked out once and kept, so that the amount in the popup and the amount paid out are the same
  // even if the store's state changes in between.
  _kitAmount = StarterKitAmountOf(*state);
  auto icon = co_await GetDecoCurrencyIcon(Assets(), state->CollectionId, token);
  _popup = co_await OpenView<DecoCurrencyPopupView>(DecoAddressableNames::DecoStoreStarterKitPopupKey,
                                                    _store->OwnerLink(), token);
  _popup->Setup(_kitAmount, icon);
  co_await LoadParticles(icon, token);
}

Task<> DecoStoreStarterPackPopupController::LoadParticles(Engine::Sprite icon, CancellationToken token) {
  // The flying currency is decoration. An Error here is logged and the popup goes on, so the kit
  // can still be collected.
  try {
    _particles = co_await OpenView<Common::DecoCurrencyMeterParticles>("DecoCurrencyParticlesEffectDefault",
                                                                       _store->OwnerLink(), token);
    if (icon) _particles->SetUpDecoCurrencyParticles(icon);
    _particles->SetTarget(_store->CurrencyMeterView().ParticleTarget());
  } catch (const Error&) {
    Logger().Error("The first currency doesn't fly", std::current_exception());
  }
}

// Currency and flag are stored together. A player who leaves before this meets the popup again.
Task<> DecoStoreStarterPackPopupController::Running(CancellationToken token) {
  token = GetCancellationToken(token);
  // The wait for the button is set up before the popup shows, so that a tap during the opening
  // animation counts too.
  auto collected = NextOf(_popup->ActionButtonClicked, token);
  co_await _popup->Show();
  co_await std::move(collected);
  // There is no wait from here to the save request, so a cancellation can't come between the flag,
  // the currency and the save. The animations follow afterwards; leaving during them costs nothing
  // but the show.
  _use.Tutorials->SetDecoStoreStarterKitCompleted();
  Ref<Common::IReward> kit = std::make_shared<Common::RewardWithAmount>(Common::RewardSkuId::DecoCurrency, _kitAmount);
  _use.Finance->Process(kit, Common::SkuChangeSource::Tutorial, false);
  _use.Save->RequestSave(true);
  Common::TransactionAnimationSettings settings{.PlayAudio = true};
  // The meter gets the flight to wait for. Without particles the setting stays at its default.
  if (_particles) settings.Wait = _particles->SpawnParticlesFromSource(*_popup->CurrencyAnchor());
  _use.Meters->Update(Common::RewardSkuId::DecoCurrency, settings);
  co_await _popup->Hide();
  if (_particles) co_await _particles->WaitUntilFinished();
}

Task<bool> DecoStoreTutorialStarterPackController::OnRunningTutorial(CancellationToken token) {
  co_await Children().RunToDispose(_popup, Payload(), {.Token = token});
  // The flag tells whether the kit was really collected; the popup may also have ended by
  // cancellation, and then no impression is sent.
  if (!_tutorials->IsDecoStoreStarterKitCompleted()) co_return false;
  _analytics->SendTutorialImpression(DecoCollectionEventNames::DecoStoreGrabFreeTutorial);
  co_return true;
}

}  // namespace Features::Deco
