/*
 * Runs one visit to the store, from the request to the departure. A good answer leads to
 * OnSuccess, which builds the popup, starts the inner state machine, shows the popup and waits
 * until the machine ends; the machine's result then decides where the visit leads. The popup has
 * to be built and bound before the machine is made, as the machine's states take it from the
 * container. Items, milestones and times are read from the state repository and the store feature,
 * not from the request's package.
 */
#include "farm/deco/states/DecoStoreRootStateImplementation.h"

#include "base/FrameLoop.h"
#include "base/WhenAll.h"
#include "common/time/RealTime.h"
#include "events/dice/api/DiceQuestFlags.h"
#include "events/narrative/api/NarrativeFlags.h"
#include "events/tournaments/api/TournamentFlags.h"
#include "farm/deco/DecoTerms.h"
#include "farm/deco/api/DecoAddressableNames.h"
#include "farm/deco/views/DecoStoreDialogViews.h"
#include "map/scene/api/RootMapState.h"
#include "presentation/localization/TermBuilders.h"
#include "presentation/localization/Terms.h"

namespace Features::Deco {

using Common::DecoItemData, Common::DecoItemMetaEventType;

// ---- the countdown

Task<> DecoStoreTimerController::OnInitialize(Ref<Common::AnimatedTimerView> timerView, CancellationToken) {
  _timerView = *timerView;
  // The locales are awaited before the first FormatTime in UpdateTimer. That first update is not
  // animated, so the sign starts out in its right state.
  co_await _format->UpdateLocales();
  UpdateTimer(false);
  Listen(_ticker->TickElapsed, [this] { UpdateTimer(true); });
  Listen(_state->OnUpdated, [this](const Common::RepositoryUpdateReason&) { UpdateTimer(true); });
}

void DecoStoreTimerController::UpdateTimer(bool isAnimated) {
  if (!_timerView) return;
  // Outside the active status the sign counts as run out, with a time of 0.
  double time = _store->Status() == DecoStoreFeatureStatus::Active ? _store->GetTimeToEnd() : 0;
  auto state = Farm::FarmTimeFormatConverter::StateAt(time);
  // The animation is not awaited, so the text below changes at once.
  isAnimated ? _timerView->UpdateStateAsync(state).Forget() : _timerView->UpdateState(state);
  _timerView->UpdateText(_format->FormatTime(time));
}

// ---- the visit

Task<> DecoStoreRootStateImplementation::OnInitialize(Engine::Link<Engine::Node> parent, CancellationToken token) {
  _parent = parent;
  auto text = co_await Common::GetTranslation(Common::Localization::CommonTerms::Loader_Loading);
  auto payload = Common::ElasticLoaderPayload::Default(_use.Network.Overlay->Transform(), text);
  _loader = co_await Children().InitAndRun(_use.Loader, payload, token);
}

Task<> DecoStoreRootStateImplementation::HideLoader() {
  // The exchange empties _loader before the await, so a second call finds null and doesn't kill
  // the same loader again.
  if (auto loader = std::exchange(_loader, nullptr)) co_await Kill(loader);
}

Task<StackInstruction> DecoStoreRootStateImplementation::RunningForResult(CancellationToken token) {
  // The request runs on its own while this method only waits for the answer. The token is copied
  // into the request first, since the next line moves it away.
  SendRequestWithHandle(token).Forget();
  return WaitForAnswer(Answer, std::move(token));
}

Task<> DecoStoreRootStateImplementation::OnSuccess(StatePackage, CancellationToken token) {
  co_await CreatePopup(token);
  token.ThrowIfCancelled();
  auto machine = Children().Create(_use.Machine);
  co_await machine->Initialize(FirstStates(), token);
  co_await NextFrame(token);
  HideLoader().Forget();
  co_await _popup->Show();
  token.ThrowIfCancelled();
  _use.Analytics->SendImpression(DecoCollectionEventNames::DecoStoreLobbyImpression);

  co_await machine->Execute(token);
  token.ThrowIfCancelled();
  // Going back is the default. It stays when the machine ends without an entry or with an exit
  // entry.
  StackInstruction next = GoBack();
  auto& last = machine->Result().Value;
  if (last && last->Entry && !last->Entry->IsExitControllerInfo()) {
    auto& type = last->Entry->ControllerType;
    // A copy, so that setting IsFinalState leaves the machine's own result as it was.
    auto exit = std::make_shared<StackedControllerInfo>(*last->Entry);
    // The farm and the map are root states; all others belong to the screen that has opened the store.
    exit->IsFinalState = type.Is<Common::RootFarmState>() || type.Is<Common::RootMapState>();
    next = StackEntry(exit);
  }
  // The machine ends before the popup hides, so its states are done with the popup by then. The
  // visit completes only after both.
  co_await Kill(machine);
  co_await _popup->Hide();
  Complete(next);
}

Task<> DecoStoreRootStateImplementation::OnFail(Outcome, CancellationToken) {
  HideLoader().Forget();
  GoToPreviousState();
  return {};
}

std::vector<StackEntry> DecoStoreRootStateImplementation::FirstStates() const {
  using StateMachineTools::GoTo;
  // An ended event has only its closing flow. Any other status gets the normal store, with the
  // prize check and the tutorial.
  if (_use.Store->Status() == DecoStoreFeatureStatus::Ended) return {GoTo(_use.EndOfEvent).WithoutPayload()};
  return {GoTo(_use.Core).WithoutPayload(), GoTo(_use.PrizeCheck).WithoutPayload(),
          GoTo(_use.Tutorial).WithoutPayload()};
}

// ---- the window

Task<> DecoStoreRootStateImplementation::CreatePopup(CancellationToken token) {
  namespace Names = DecoAddressableNames;
  auto state = _use.State->Get();
  if (!state) throw Error("There is no deco store.");
  auto progress = _use.Store->GetProgressInfo();  // refuses a state that the window can't show
  auto currency = co_await GetDecoCurrencyIcon(Assets(), state->CollectionId, token);
  // Held as long as the store is open, so that the question before a purchase comes at once.
  co_await Assets().LoadAsync<DecoStoreConfirmationPopupView>(
      Names::GetDecoStoreConfirmationPopupKey(state->CollectionId), token);
  _popup = co_await OpenView<DecoStorePopupView>(Names::GetDecoStorePopupKey(state->CollectionId), _parent, token);
  if (currency) _popup->CurrencyMeterView().SetIcon(currency);
  // The meter and the binding of the popup are both attached to this controller's resources, so
  // that they last as long as the visit.
  Resources().Attach(_use.Meters->AddTransactionMeter(Common::RewardSkuId::DecoCurrency, _popup->CurrencyMeterView()));
  Resources().Attach(_use.Holder->GetDisposableFromBindObject(_popup));

  DecoStoreProgressBarView::Content bar{_use.Ticker, {}, progress, _use.Formats};
  for (int i = 0; auto& milestone : state->Progress.Milestones) {
    DecoClaimedPrize prize;
    prize.Prize.Rewards = milestone.Rewards;
    // The milestone's place in the state is turned into its place on the bar; i goes up once per
    // milestone, so it follows the order of the state.
    bar.Rewards[progress.GetVisualMilestoneIndex(i++)] = _use.Prizes->Convert(prize);
  }
  co_await _popup->ProgressBarView().Setup(std::move(bar), token);
  // Not awaited: the countdown runs as a child beside the store and doesn't hold up the making of
  // the cards.
  Children().InitAndRun(_use.Timer, Self(&_popup->TimerView()), token).Forget();
  co_await CreateItems(currency, token);
}

// The strict comparison keeps the first of several equally cheap items. The rotation moves that
// item to the front and shifts those before it by one: costs 30, 10, 20, all for sale, become 10,
// 30, 20. With nothing for sale, or an empty list, the order stays as it is.
std::vector<DecoItemData> SortInTutorialOrder(std::vector<DecoItemData> items) {
  auto cheapest = items.end();
  for (auto item = items.begin(); item != items.end(); ++item) {
    bool isForSale = item->State == Common::DecoItemState::Purchasable;
    if (isForSale && (cheapest == items.end() || item->Cost < cheapest->Cost)) cheapest = item;
  }
  if (cheapest != items.end()) std::rotate(items.begin(), cheapest, cheapest + 1);
  return items;
}

Task<> DecoStoreRootStateImplementation::CreateItems(Engine::Sprite currency, CancellationToken token) {
  auto state = _use.State->Get();
  auto items = state->StoreItems;
  if (_use.Tutorials->ShouldSortDecoStoreInTutorialOrder()) items = SortInTutorialOrder(std::move(items));
  auto card = co_await Assets().LoadAsync<DecoStoreItemView>(
      DecoAddressableNames::GetDecoStoreItemKey(state->CollectionId), token);
  std::set<int> known;
  std::vector<Task<Ref<DecoStoreItemView>>> making;
  for (auto& item : items) {
    // The first item with an id gets the card; a later one with the same id is logged and left
    // out, and the store still opens.
    if (known.insert(item.DecoId).second) {
      making.push_back(CreateItem(item, currency, card, token));
    } else {
      Logger().Error(fmt::format("The deco store has item {} twice.", item.DecoId));
    }
  }
  auto cards = co_await WhenAll(std::move(making));
  token.ThrowIfCancelled();
  _popup->AddItems(cards);
}

// The item comes by value, so the coroutine holds its own copy across the awaits. All loading is
// done before the card is made, so a cancelled visit adds no half-filled card.
Task<Ref<DecoStoreItemView>> DecoStoreRootStateImplementation::CreateItem(DecoItemData item, Engine::Sprite currency,
                                                                          Common::ViewTemplate<DecoStoreItemView> card,
                                                                          CancellationToken token) {
  int collectionId = _use.State->Get()->CollectionId;
  auto icon = co_await GetDecoIcon(Assets(), DecoAddressableNames::GetItemIconKey(collectionId, item.DecoId), token);
  auto name = co_await GetDecoName(item.DecoId);
  auto [status, text] = co_await CouponOf(item);
  token.ThrowIfCancelled();
  auto& view = card.MakeUnder(*_popup->DecoItemRoot());
  bool isMeta = item.Type == Common::DecoItemType::Meta;
  // Setup has to come before SetCoupon, which may replace the currency picture and looks at the
  // state that Setup has stored.
  view.Setup({item.DecoId, name, currency, icon, ShownStateOf(item), isMeta});
  if (isMeta) {
    auto eventType = IsMetaDataValid(item) ? item.MetaEventData->Type : DecoItemMetaEventType::None;
    view.SetCoupon(eventType, status, text);
  } else {
    view.SetPrice(item.Cost);
  }
  co_return Self(&view);
}

// An item counts as claimable only if it is a meta item, the event has ended, the state lists it
// as granted automatically and it has not been claimed yet. Otherwise its own state is shown.
Common::DecoItemState DecoStoreRootStateImplementation::ShownStateOf(const DecoItemData& item) const {
  auto& granted = _use.State->Get()->AutoClaimedItems;
  bool isNew = item.Type == Common::DecoItemType::Meta && _use.Store->Status() == DecoStoreFeatureStatus::Ended &&
               std::ranges::count(granted, item.DecoId, &Common::DecoItemAutoClaimedData::DecoId) &&
               !_use.AutoClaims->IsClaimed(item.DecoId);
  return isNew ? Common::DecoItemState::Claimable : item.State;
}

// Looks only at whether the feature behind the event can be used, not at the start time, which
// CouponOf checks first. OneByOne is never live here; a type without a case of its own, such as
// Memory, always is.
bool DecoStoreRootStateImplementation::IsLive(DecoItemMetaEventType eventType) const {
  namespace ID = Common::FeaturesID;
  auto isAvailable = [&](std::string_view name) { return _use.Features->IsFeatureAvailable(std::string(name)); };
  switch (eventType) {
    case DecoItemMetaEventType::Tournament: return isAvailable(ID::Tournaments);
    case DecoItemMetaEventType::Puzzle: return isAvailable(ID::Narrative);
    case DecoItemMetaEventType::Dice: return isAvailable(ID::DiceQuest);
    case DecoItemMetaEventType::MyTrail: return _use.Pass->IsMyTrailReady();
    case DecoItemMetaEventType::FarmerPass: return _use.Pass->IsPremiumAvailable();
    case DecoItemMetaEventType::OneByOne: return false;
    default: return true;
  }
}

// Works in seconds, so the start is divided by 1000, as a double to keep the fraction. With 10
// seconds past the start and a usable feature the result is Live; 3600 seconds ahead gives Soon;
// 90000 seconds ahead, more than a day, gives the month and day.
Task<std::pair<DecoCouponStatus, std::string>> DecoStoreRootStateImplementation::CouponOf(DecoItemData item) const {
  namespace Terms = Common::Localization::DecoCollection;
  constexpr double kDay = 86400;
  if (!IsMetaDataValid(item)) co_return {DecoCouponStatus::None, co_await Common::GetTranslation(Terms::MetaItem_Soon)};
  double start = double(item.MetaEventData->EventStartTimeSpan) / 1000, left = start - _use.Time->GetCurrentTime();
  if (left < 0 && IsLive(item.MetaEventData->Type))
    co_return {DecoCouponStatus::Live, co_await Common::GetTranslation(Terms::MetaItem_Live)};
  // Also takes in an event whose start has passed but whose feature can't be used, as left is
  // negative then.
  if (left < kDay) co_return {DecoCouponStatus::Soon, co_await Common::GetTranslation(Terms::MetaItem_Soon)};
  // The time of day is cut off, because a calendar date can only be made from whole days.
  auto day = std::chrono::floor<std::chrono::days>(Common::ToDateTime(start));
  std::chrono::year_month_day date(day);
  auto month =
      co_await Common::GetTranslation(Common::Localization::DecoMonths::GetDecoMonthData(int(unsigned(date.month()))));
  co_return {DecoCouponStatus::InFuture, fmt::format("{} {}", month, unsigned(date.day()))};
}

}  // namespace Features::Deco
