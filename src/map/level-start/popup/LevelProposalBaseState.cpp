/*
 * Runs one level-start popup from request to exit. Initialization finds the level, creates the
 * parts, works out the price and, unless the popup is skipped, builds the view in the shared
 * structure. Running shows the view and lets the parts act in turn before the player may click.
 * Each way out completes the state with a stack instruction: to the level, the store, the power-up
 * purchase or back. Stopping or disposing then gives the structure back.
 */
#include "map/level-start/popup/LevelProposalBaseState.h"

#include "common/finance/RewardTexts.h"
#include "common/numbers/ScientificNotation.h"
#include "framework/states/ICoreState.h"
#include "playfield/data/LevelQueries.h"

namespace Features::LevelProposal {

using namespace Common;
using PowerUps::PowerUpsType;

Task<> LevelProposalBaseState::OnInitialize(LevelProposalRequest request, CancellationToken token) {
  _request = std::move(request);
  _behaviour = FindBehaviour(_use.Behaviours, *_request);
  _levelProperty = _behaviour ? _behaviour->GetLevelProperty(*_request) : nullptr;
  if (!_levelProperty) throw InvalidOperation("LevelProposalBaseState: Level is not valid!");

  // Parts are created and prepared before the price is calculated, so what they prepare can still
  // affect it. This happens for a skipped popup too.
  for (auto& part : _use.Parts) _parts.emplace_back(Children().Create(part))->PrepareToShowWindow();
  CalculateLevelCost();
  if (!_request->NeedSkipProposalPopup) co_await LevelProposalViewInit(token);
}

void LevelProposalBaseState::CalculateLevelCost() {
  _levelCostByMode = _behaviour->GetLevelCostByMode(*_request);
  _price = CalculatePrice(_levelCostByMode);
}

// A form can override this to price the level differently. This default pairs the facade's free
// round with the plain start cost.
LevelPrice LevelProposalBaseState::CalculatePrice(const LevelCost::LevelCostByMode& costs) const {
  return {_use.Modes->GetFreeRoundPrice(), costs.LevelStartCost};
}

void LevelProposalBaseState::BuildView() {
  using enum LevelStartSpotType;
  auto& sections = _use.Sections;
  // Initialize frees all spots, so it must come before any Place call. The handle it returns is
  // kept to end this popup's use of the structure.
  _structureInUse = sections.Structure->Initialize(*_request->PopupParent);
  auto& structure = *sections.Structure->ConstructPopupView();
  _view = GetView(structure.Owner());
  _view->SetSections({structure, Place(BackGround, sections.BackGround), Place(Bottom, sections.Play),
                      Place(Top, sections.Stars), Place(SpecialLeftDown, sections.AdOfferBadge)});
  // Clicks stay blocked until RunningForResult has let the parts finish.
  _view->SetInteractable(false);
  Listen(_view->CloseClick, &LevelProposalBaseState::ExitBackFromLevelProposalState);
  Listen(_view->PlayClick, &LevelProposalBaseState::TryGoToPlayfieldState);
}

Task<> LevelProposalBaseState::LevelProposalViewInit(CancellationToken token) {
  auto title = co_await _behaviour->GetLevelViewTitle();
  _content.ProgressInfo = co_await _behaviour->GetProgressInfo(_request);
  _content.ModeRequest = co_await GetModeRequest();
  auto features = Playfield::Data::Extensions::GetLevelFeatures(*_levelProperty);
  _content.ObstaclesRequest = {.HasScrolling = features.HasScrolling,
                               .HasLadder = features.HasLadder,
                               .HasAddNCards = features.HasExtraAddCards,
                               .HasCodeBreaker = features.HasCodeBreaker,
                               .HasBomb = features.HasAddonSuicide};
  if (_use.PowerUps->CanUsePowerUpsFeature(*_levelProperty)) {
    _content.PowerUpsRequest = _use.PowerUps->InitNewPowerUpRequest(*_levelProperty);
  }
  // Cancellation is checked after the content is gathered and before BuildView, so an opening
  // cancelled by then never takes over the shared structure.
  token.ThrowIfCancelled();

  BuildView();
  _view->SetLevelView(title, _behaviour->GetLevelNumber(*_request));
  _view->SetStarsView(_request->StarsCount);
  _view->InitView(_content);
  co_await InitLevelProposalCostView();
  co_await InitPowerUpView(token);
  // Parts come after the view, cost and buttons because they may use them. UpdateData follows, so
  // that changes they made to the mode request are shown.
  for (auto& part : _parts) co_await part->Initialize(this, token);
  _view->UpdateData();
}

Task<> LevelProposalBaseState::InitPowerUpView(CancellationToken token) {
  auto* container = _view->PowerUpContainer();
  // A form without a container, or a level where power-ups can't be used, gets no buttons and no
  // listeners.
  if (!container || !_content.PowerUpsRequest) co_return;
  auto buttons = co_await Children().Run(_use.PowerUpButtons,
                                         {.Container = container,
                                          .Offer = _content.PowerUpsRequest->PowerUpsTypes,
                                          .Deal = _levelProperty,
                                          .Level = {_request->GameLevelType, *_request->AbstractLevelIndex()},
                                          .IsModeActive = _content.ModeRequest != nullptr},
                                         {.Token = token});
  Listen(buttons->PowerUpPurchaseEvent, &LevelProposalBaseState::OpenPowerUpPurchasePopup);
  Listen(buttons->PowerUpShowMessageEvent, &LevelProposalBaseState::OnUnavailablePowerUp);
}

Task<> LevelProposalBaseState::InitLevelProposalCostView() {
  auto crops = _use.Crops->Get();
  auto credits =
      GetLabel(PriceWithAmount(RewardSkuId::Credits, _price.Credits), *crops, {.IsShortPriceString = _price.TakesBoth});
  auto freeRound = GetLabel(*_price.FreeRound, *crops);
  // When the price takes both, the full start cost is shown along with the credits and the free
  // round that are really asked. Otherwise credits and free round are passed with the number of
  // free rounds.
  if (!_price.TakesBoth) return _view->CostView().SetLevelCost(credits, freeRound, _use.Modes->GetFreeRounds());
  _view->CostView().SetLevelCostWithFreeRoundDiscount(
      ScientificNotation::ToShortString(_levelCostByMode.LevelStartCost), credits, freeRound);
  return {};
}

void LevelProposalBaseState::UpdateCost() {
  CalculateLevelCost();
  // The price is renewed before listeners are told, so one that reads CreditsPrice gets the new
  // value. A skipped popup notifies as well but has no view to refresh.
  _use.CostNotifier->NotifyLevelCostUpdated(_price.Credits);
  if (_view) InitLevelProposalCostView().Forget();
}

bool LevelProposalBaseState::IsAnyTutorialActive() const {
  return std::ranges::any_of(_parts, [this](auto& part) { return part->HasTutorial(*this); });
}

void LevelProposalBaseState::OnBackKeyPressed() {
  // Parts are asked in order up to the first that takes the key; only if none does is the popup
  // left.
  if (std::ranges::none_of(_parts, &LevelProposalPart::TakesBackKey)) ExitBackFromLevelProposalState();
}

bool LevelProposalBaseState::HandleEvent(const ControllerEvent& event) {
  // A part's reward may change how the level is paid, so the price is looked up again and the
  // event counts as handled. Other events go to the base class.
  if (!event.As<RewardControllerEvent>()) return State::HandleEvent(event);
  UpdateCost();
  return true;
}

Task<StackInstruction> LevelProposalBaseState::RunningForResult(CancellationToken token) {
  if (_request->NeedSkipProposalPopup) {
    TryGoToPlayfieldState();
  } else {
    co_await _view->Show();
    for (auto& part : _parts) {
      // A part can lead to an answer while it runs. The remaining parts are then passed over and
      // the view stays locked.
      if (!Answer.IsDone()) co_await part->Execute(token);
    }
    _view->SetInteractable(!Answer.IsDone());
  }
  co_return co_await State::RunningForResult(token);
}

void LevelProposalBaseState::TryGoToPlayfieldState() {
  // Once an answer exists, another click must not pay again. The reference taken next keeps this
  // state alive until the method returns.
  if (Answer.IsDone()) return;
  auto keep = Self(this);
  if (_view) _view->SetInteractable(false);
  StackEntry toLevel;
  try {
    toLevel = _use.Starter->PayAndStart(_price,
                                        {.LevelProperty = _levelProperty,
                                         .LevelCostByMode = _levelCostByMode,
                                         .LevelIndex = _request->AbstractLevelIndex()},
                                        *_request, *_behaviour);
  } catch (const std::exception&) {
    // A failed start is logged and reported upwards, and the popup is left rather than unlocked
    // for another try.
    Logger().Error("The level could not be started", std::current_exception());
    BubbleEvent(ControllerFailedEvent(*this));
    return ExitBackFromLevelProposalState();
  }
  // An empty entry means the price could not be paid, which is no error: the player is sent to the
  // store.
  if (!toLevel) return OpenShop();
  Complete(toLevel);
}

/// The store takes this state's place: a skipped popup to which the store went back would open the store again.
void LevelProposalBaseState::OpenShop() {
  Logger().Debug("U haven`t got enough resources to start the level.");
  auto source = _request->GameLevelType == GameLevelType::MastersLeague
                    ? PurchaseSourceType::OUT_OF_CREDITS_WHEN_LEVEL_START_IN_MASTER_LEAGUE
                    : PurchaseSourceType::OUT_OF_CREDITS_WHEN_LEVEL_START_ON_PROGRESSION_MAP;
  _use.Selection->ResetSelectedPowerUpList();
  Complete(
      GoTo(_use.Store)
          .Forward()
          .WithPayload(RequestStoreStateEvent::WithPersonalOfferPreview(
              source, _request->PopupParent, PersonalOfferTrigger::OutOfCreditsOnLevelStart, GoBackTo<ICoreState>())));
}

void LevelProposalBaseState::OpenPowerUpPurchasePopup(PowerUpsType type) {
  if (Answer.IsDone()) return;
  // Waiting for the purchased power-up begins before the purchase state is entered, so that its
  // selection finds the waiting in place.
  _use.PurchaseSelection->StartAwaitingOfSelectPowerUp();
  Complete(GoTo(_use.PowerUpPurchase)
               .WithPayload({_request->PopupParent, PowerUps::PowerUpPurchaseOrigin::LEVEL_START_POPUP,
                             GameMapType::MAP_PROGRESSION, type}));
}

void LevelProposalBaseState::ExitBackFromLevelProposalState() { Complete(GoBackTo<ICoreState>()); }

Task<> LevelProposalBaseState::OnStop(bool isForced) {
  HideAndReturn(isForced).Forget();  // the next state doesn't wait for the motion
  return {};
}

Task<> LevelProposalBaseState::HideAndReturn(bool atOnce) {
  // OnStop and OnDispose both come here. Taking the handle out first makes the second call do
  // nothing, as does a popup that never built its view. The handle is disposed only after the
  // hiding, since that frees the spots and deactivates their nodes.
  auto structureInUse = std::exchange(_structureInUse, nullptr);
  if (!structureInUse) co_return;
  if (_view) {
    _view->SetInteractable(false);
    _view->Destroy();  // the structure's node stays for the next popup
    if (!atOnce) co_await _view->Hide();
  }
  structureInUse->Dispose();
}

}  // namespace Features::LevelProposal
