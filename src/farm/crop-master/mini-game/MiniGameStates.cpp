/*
 * Runs the steps of the prize game: growing the fruits, picking, offering a video or collecting,
 * and flying the prizes out. The states pass no data to each other; each reads the game from the
 * facade, which is told of a pick before its animation starts. Animations are gathered as tasks
 * and awaited together, so a state ends after its visuals have finished. A won video leads back to
 * picking, while collecting exits to the map.
 */
#include "farm/crop-master/mini-game/MiniGameStates.h"

#include <fmt/format.h>

#include <ranges>

#include "base/WhenAll.h"

namespace Features::CropMaster {

using Common::RewardSkuId;

// ---- intro

static Task<> ShowLater(Engine::Link<CropMasterMiniGamePrizeView> prize, double delay, CancellationToken token) {
  co_await Delay(delay, token);
  co_await prize->Show(token);
}

Task<StackInstruction> CropMasterMiniGameIntroState::RunningForResult(CancellationToken token) {
  constexpr int kMinDelayMs = 500, kMaxDelayMs = 1500;
  std::vector<Task<>> shows = TaskList(_use.UI->ShowIntro(token));
  for (auto& prize : _use.View->Prizes()) {
    // The random number is in milliseconds and Delay takes seconds, so 750 becomes 0.75. Each
    // prize draws its own delay.
    shows.push_back(ShowLater(prize, _random->Next(kMinDelayMs, kMaxDelayMs) / 1000., token));
  }
  co_await WhenAll(std::move(shows));
  std::vector<Task<>> picks;
  for (auto& reward : _use.Facade->MiniGameData().Rewards) {
    if (reward.IsPicked()) picks.push_back(_use.View->PickAnimation(reward, token));
  }
  // Earlier picks are replayed only after the fruits have appeared, since both animations play on
  // the same prize views.
  co_await WhenAll(std::move(picks));
  co_return GoBack();
}

// ---- picking

Task<StackInstruction> CropMasterMiniGamePlayState::RunningForResult(CancellationToken token) {
  _picksLeft = _shownPicksLeft = _use.Facade->MiniGameData().GetPicksLeft();
  // The counters are set before clicks are heard; with _picksLeft still 0, OnPrizeClicked would
  // drop a tap.
  Listen(_use.View->PrizeClicked, &CropMasterMiniGamePlayState::OnPrizeClicked);
  Children().RunToDispose(_tutorial, {}, {.Token = token}).Forget();
  co_await _use.UI->SetPicksLeft(_picksLeft);
  co_await WaitUntil([this] { return _picksLeft <= 0; }, token);
  // The last pick ends the wait above while its fruit is still being revealed, so the pending
  // animations are awaited before the state is left.
  co_await WhenAll(std::exchange(_pickAnimations, {}));
  co_return GoBack();
}

// Ignores a tap when no pick is left or the place is already taken. Otherwise the pick is recorded
// and counted at once, and its animation runs alongside further taps. With 3 picks, two quick taps
// leave _picksLeft at 1 while the screen still shows 3, then 2, then 1 as the reveals end.
void CropMasterMiniGamePlayState::OnPrizeClicked(int place) {
  if (_picksLeft <= 0 || _use.Facade->MiniGameData().FindReward(place)) return;
  auto reward = _use.Facade->PickNextMiniGameReward(place);
  Logger().Information(
      fmt::format("Picked prize with id = {}, Type = {}, Amount = {}", place, ToText(reward.Kind), reward.Amount));
  --_picksLeft;
  _pickAnimations.push_back(ShowPick(reward));
}

Task<> CropMasterMiniGamePlayState::ShowPick(MiniGameReward reward) {
  co_await _use.View->PickAnimation(reward, GetCancellationToken());
  _use.UI->PlayPicksChangedAnimation();
  co_await _use.UI->SetPicksLeft(--_shownPicksLeft);
}

// ---- one more?

Task<StackInstruction> CropMasterMiniGameCollectOrOneMoreState::RunningForResult(CancellationToken token) {
  auto& ui = *_use.Game.UI;
  Listen(ui.VideoAdsButton().Clicked, [this] { _isVideoClicked = true; });
  Listen(ui.CollectButton().Clicked, [this] { _isCollectClicked = true; });
  // With an offer, the collect button is already up when OfferVideo returns false, so just the
  // video button has to go. Without one, the fruits are revealed first and the collect button
  // appears afterwards.
  if (_use.Videos->EnterVideoAdPlacementState()) {
    if (co_await OfferVideo(token)) co_return GoTo(_use.Play).WithoutPayload();
    co_await WhenAll(TaskList(ui.VideoAdsButton().Hide(token), RevealUnselected(token)));
    co_return GoBack();
  }
  co_await RevealUnselected(token);
  co_await ui.CollectButton().Show(token);
  co_await WaitUntil([this] { return _isCollectClicked; }, token);
  co_return GoBack();
}

Task<> CropMasterMiniGameCollectOrOneMoreState::ShowButtons(CancellationToken token) {
  constexpr double kDelayBetweenVideoAdsAndCollectButton = 1;
  auto& ui = *_use.Game.UI;
  co_await ui.VideoAdsButton().Show(token);
  Children().RunToDispose(_use.Tutorial, {}, {.Token = token}).Forget();
  co_await Delay(kDelayBetweenVideoAdsAndCollectButton, token);
  co_await ui.CollectButton().Show(token);
}

// Loops until the player collects or a video is rewarded. A closed video leaves its button up for
// another try; when no further video exists the button is hidden, and collecting is the way out.
Task<bool> CropMasterMiniGameCollectOrOneMoreState::OfferVideo(CancellationToken token) {
  auto& ui = *_use.Game.UI;
  auto buttons = ShowButtons(token);  // a tap counts as soon as its button is there
  while (true) {
    co_await WaitUntil([this] { return _isVideoClicked || _isCollectClicked; }, token);
    if (_isCollectClicked) co_return false;
    // The shared task can be polled while it runs and still be awaited for its result below.
    SharedTask<CropMasterShowVideoAdResult> video(_use.Videos->ShowVideoAd(token));
    co_await WaitUntil([&] { return video.IsDone() || _isCollectClicked; }, token);
    if (!video.IsDone()) co_return false;  // an advert would lie above the button: the kit is silent
    auto result = co_await video;
    // Cleared after the video, so taps made during it don't start another one.
    _isVideoClicked = false;
    if (result == CropMasterShowVideoAdResult::Rewarded) {
      // The collect button comes a second after the video button. Waiting for that sequence keeps
      // it from appearing after both have been hidden.
      co_await std::move(buttons);
      co_await WhenAll(TaskList(ui.VideoAdsButton().Hide(token), ui.CollectButton().Hide(token)));
      co_return true;
    }
    if (result == CropMasterShowVideoAdResult::FailedAndNoVideo) co_await ui.VideoAdsButton().Hide(token);
  }
}

// Picked places play their ready animation, and the other places take the unpicked rewards in list
// order. If place 1 of four is picked and rewards b and c remain, place 0 shows b, place 2 shows c
// and place 3 plays nothing.
Task<> CropMasterMiniGameCollectOrOneMoreState::RevealUnselected(CancellationToken token) {
  auto game = _use.Game.Facade->MiniGameData();
  auto left = game.Rewards | std::views::filter([](auto& reward) { return !reward.IsPicked(); });
  auto next = left.begin();
  std::vector<Task<>> shows;
  for (int place = 0; auto& prize : _use.Game.View->Prizes()) {
    if (game.FindReward(place++)) {
      shows.push_back(prize->PlayReadyToCollect(token));
    } else if (next != left.end()) {
      shows.push_back(prize->PlayRevealUnselected(*next++, token));
    }
  }
  co_await WhenAll(std::move(shows));
}

// ---- collecting

Task<StackInstruction> CropMasterMiniGameCollectingState::RunningForResult(CancellationToken token) {
  // This copy is taken before the facade is told to collect, and both animations work from it, so
  // they don't depend on what the record holds afterwards.
  auto game = _use.Facade->MiniGameData();
  _use.Facade->OnCropMiniGameCollectClicked();
  co_await WhenAll(TaskList(CollectOthers(game, token), CollectCredits(game, token)));
  // The button is hidden last because the other prizes fly to its position.
  co_await WhenAll(TaskList(_use.UI->CollectButton().Hide(token), _use.UI->ShowOutro(token)));
  co_return ExitTo(_map).WithPayload(std::make_shared<Common::RootMapStatePayload>());
}

Task<> CropMasterMiniGameCollectingState::CollectCredits(MiniGameData game, CancellationToken token) {
  std::vector<Task<>> flights;
  for (int place = 0; auto& prize : _use.View->Prizes()) {
    auto* reward = game.FindReward(place++);
    if (!reward || reward->Kind != RewardSkuId::Credits) continue;
    auto credits = std::make_shared<Common::RewardWithAmount>(reward->Kind, reward->Amount);
    flights.push_back(_particles->AnimateParticles({{credits}, reward->Kind, prize->CoinParticleOrigin()}));
    flights.push_back(prize->CollectCreditsAnimation(token));
  }
  co_await WhenAll(std::move(flights));
}

Task<> CropMasterMiniGameCollectingState::CollectOthers(MiniGameData game, CancellationToken token) {
  constexpr double kDelayBetweenPrizes = 0.25;
  auto target = _use.UI->CollectButton().Owner().WorldPosition();
  std::vector<Task<>> flights;
  auto& prizes = _use.View->Prizes();
  for (int place = int(prizes.size()) - 1; place >= 0; --place) {
    auto* reward = game.FindReward(place);
    if (!reward || reward->Kind == RewardSkuId::Credits) continue;
    // The number of flights already queued sets the delay, so skipped places leave no gap: the
    // prizes start at 0, 0.25 and 0.5 seconds, from the last place to the first.
    double delay = double(flights.size()) * kDelayBetweenPrizes;
    flights.push_back(prizes[size_t(place)]->CollectNonCreditsReward(target, delay, token));
  }
  co_await WhenAll(std::move(flights));
}

}  // namespace Features::CropMaster
