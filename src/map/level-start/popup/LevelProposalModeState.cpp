/*
 * Runs the popup in which the player picks a price mode. GetView places the sections and wires
 * their events to handlers here. GetModeRequest builds the mode data once with its translated
 * names, and ReadModes refreshes the rest of it from the modes facade. A mode change goes through
 * the facade, refunds the bought power-ups and ends in UpdateCost, which rereads the modes and
 * redraws the view. The optional cancellation source stands for an open info popup: it keeps a
 * second one from opening and takes the back key first.
 */
#include "map/level-start/popup/LevelProposalModeState.h"

#include "engine/input/Input.h"
#include "presentation/localization/Terms.h"

namespace Features::LevelProposal {

using namespace Common;

LevelProposalBaseView& LevelProposalModeState::GetView(Engine::Node& structure) {
  auto& view = structure.Add<LevelProposalModeView>();
  auto& powerUps = Place(LevelStartSpotType::Left, _use.Sections.ModePowerUps);
  view.SetModeLevelProposalView(Place(LevelStartSpotType::Middle, _use.Sections.Mode), powerUps);

  auto& selector = view.Selector();
  Listen(selector.PlusClicked, [this] { ChangeMode(&Modes::IModesFacade::IncreaseMode); });
  Listen(selector.MinusClicked, [this] { ChangeMode(&Modes::IModesFacade::DecreaseMode); });
  Listen(view.OpenInfoPopupButtonClicked, &LevelProposalModeState::ShowModesInfoPopup);
  Listen(powerUps.InfoButtonClickEvent, &LevelProposalModeState::ShowPowerUpInfoPopup);
  // This event comes from the global input and not from the view, so the selector is held as a
  // link and tested at each press.
  Listen(Engine::Input::Current().PointerPressed, [shown = Link(selector)](Engine::PointerEvent&) {
    if (shown) shown->HideExtraInfo();
  });
  return view;
}

Task<Ref<LevelProposalModeRequest>> LevelProposalModeState::GetModeRequest() {
  // Indexed by the numeric value of the mode, so the order must follow the enum and a further mode
  // needs a further term, or the lookup reads past the end.
  static constexpr LocalizationTerm kNames[] = {
      Localization::Map::Popups_LevelStartModsPopup_ElementsContainerMods_StatusText1,
      Localization::Map::Popups_LevelStartModsPopup_ElementsContainerMods_StatusText2,
      Localization::Map::Popups_LevelStartModsPopup_ElementsContainerMods_StatusText3};
  auto request = std::make_shared<LevelProposalModeRequest>();
  for (auto mode : Modes::kGamePriceModes) {
    auto name = co_await GetTranslation(kNames[size_t(mode)]);
    // An empty name is only logged; the popup still opens with it.
    if (name.empty()) Logger().Error("Empty name for mode " + ToText(mode) + " is found");
    request->GetModeData(mode).ModeName = std::move(name);
  }
  ReadModes(*request);
  co_return request;
}

void LevelProposalModeState::ReadModes(LevelProposalModeRequest& request) const {
  auto& modes = *_use.Modes;
  request.CurrentGamePriceMode = modes.CurrentMode();
  request.CanIncreaseGamePriceMode = modes.IsPossibleToIncreaseMode();
  request.CanDecreaseGamePriceMode = modes.IsPossibleToDecreaseMode();
  for (auto mode : Modes::kGamePriceModes) {
    auto& data = request.GetModeData(mode);
    data.UnlockLevel = modes.GetLevelUnlockLevel(mode);
    data.IsModeUnlocked = modes.IsModeTutorialShown(mode);
    // A mode whose tutorial may be shown but hasn't been yet counts as locked, and still has its
    // description.
    data.CanShowModeDescription = data.IsModeUnlocked || modes.CanShowTutorial(mode);
    data.HasFreeRounds = modes.HasFreeRoundsForMode(mode);
  }
}

LevelPrice LevelProposalModeState::CalculatePrice(const LevelCost::LevelCostByMode& costs) const {
  if (!_use.Modes->IsFreeRoundDiscountActive()) return LevelProposalBaseState::CalculatePrice(costs);
  // With the discount the free round price is that of Mode1, whatever mode is current. The final
  // true sets TakesBoth, so the free round and the discounted credits are both due.
  return {_use.Modes->GetFreeRoundPriceForMode(GamePriceMode::Mode1), costs.LevelCostWithFreeRoundDiscounts, true};
}

void LevelProposalModeState::ChangeMode(void (Modes::IModesFacade::*change)()) {
  // Once the popup has its answer, a late click must not alter the mode or refund anything.
  if (Answer.IsDone()) return;
  ((*_use.Modes).*change)();
  // The refund stands between the change and the refresh, so that UpdateCost works with the new
  // mode and the returned power-ups.
  _modeUse.Refunds->RefundAllBoughtPowerUps();
  UpdateCost();
}

void LevelProposalModeState::UpdateCost() {
  LevelProposalBaseState::UpdateCost();
  if (!Content().ModeRequest) return;  // the popup is skipped
  ReadModes(*Content().ModeRequest);
  View().UpdateData();
}

template <class T>
Task<> LevelProposalModeState::ShowInfoPopup(Factory<T> popup, typename T::ArgsType request) {
  if (_infoPopup || Answer.IsDone()) co_return;
  // The destructor empties the optional however the coroutine ends, by closing, cancelling or an
  // exception. Without it the check above would block each later info popup.
  struct Closed {
    std::optional<CancellationSource>& Popup;
    ~Closed() { Popup.reset(); }
  } closed{_infoPopup};
  auto token = GetCancellationToken(_infoPopup.emplace().Token());
  co_await Children().RunToDispose(popup, std::move(request), {.Token = token});
}

Task<> LevelProposalModeState::ShowModesInfoPopup() {
  bool hasThree = Content().ModeRequest->GetModeData(GamePriceMode::Mode3).IsModeUnlocked;
  return ShowInfoPopup(_modeUse.ModesInfo,
                       {Request().PopupParent, hasThree ? ModesInfoState::Three : ModesInfoState::Two});
}

Task<> LevelProposalModeState::ShowPowerUpInfoPopup() {
  return ShowInfoPopup(_modeUse.PowerUpsInfo, {Request().PopupParent, Content().PowerUpsRequest->PowerUpsTypes});
}

void LevelProposalModeState::OnBackKeyPressed() {
  // This only asks the popup to close; the guard in ShowInfoPopup empties the optional. The base
  // doesn't get the key while an info popup is open.
  if (_infoPopup) return _infoPopup->Cancel();
  LevelProposalBaseState::OnBackKeyPressed();
}

}  // namespace Features::LevelProposal
