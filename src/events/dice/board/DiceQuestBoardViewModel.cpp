/*
 * Moves the open board: lays out the prizes of a task, walks the token over the tiles, and sends
 * collected prizes to the canvas or the meters. SetView has to come first, since nearly everything
 * here works on the view. The task on show is kept in _shown and _shownTask, apart from the
 * record, because the record may already hold the next task while the token still walks for the
 * old one. ShowAsStored and ProcessNewTask bring the two together again. Laying out and blinking
 * run on their own, each with its own cancellation source, and both are stopped by a new task or
 * by closing the board.
 */
#include "events/dice/board/DiceQuestBoardViewModel.h"

#include "base/FrameLoop.h"

namespace Features::DiceQuest {

using Common::RewardSkuId;

// The view is stored before ProcessNewTask runs, because that method already draws on it. The
// token is then put on its tile without a walk.
Ref<IDisposable> DiceQuestBoardViewModel::SetView(DiceQuestBoardView& view,
                                                  Common::ViewTemplate<DiceQuestTemporaryRewardView> flying) {
  _view = view;
  _flying = std::move(flying);
  ProcessNewTask();
  SetMarkerPositionToTile(_use.Data->UserProgress().TileId);
  return std::make_shared<Disposable>([self = Self(this), &view] {
    // Another board may have been set before this handle is disposed. The old handle must then do
    // nothing, or it would stop the new board's work and clear its view.
    if (self->_view.Get() != &view) return;
    self->_refresh.Cancel();
    self->_blinking.Cancel();
    self->_flying = {};
    self->_view = nullptr;
  });
}

// Null for an index outside the board, negative ones included. ShowRewards relies on this to end
// its loop after the last tile.
DiceQuestBoardTileView* DiceQuestBoardViewModel::TileAt(int index) const {
  auto& tiles = _view->BoardTiles;
  return index >= 0 && index < int(tiles.size()) ? tiles[size_t(index)].Get() : nullptr;
}

void DiceQuestBoardViewModel::ShowAsStored() {
  auto task = _use.Data->TaskConfig();
  // The second test is true when just one of the two tasks is missing. The hashes are compared
  // only when both exist, so _shown is not null there. The hash catches a task that kept its id
  // but got a new configuration.
  if (_shownTask != _use.Data->UserProgress().TaskId || !_shown != !task ||
      (task && _shown->TaskConfigHash != task->TaskConfigHash)) {
    ProcessNewTask();
    _use.Canvas->ProcessNewTask();
  }
  _use.Canvas->UpdateJackpotPanel(false);  // the latest throw may have been answered late
  SetMarkerPositionToTile(_use.Data->UserProgress().TileId);
}

void DiceQuestBoardViewModel::ProcessNewTask() {
  _shown = _use.Data->TaskConfig();
  _shownTask = _use.Data->UserProgress().TaskId;
  _view->SetTaskData(_use.Data->TaskType());
  UpdateLapsSign(_use.Data->UserProgress().LapId);
  _blinking.Cancel();
  // The old source is swapped for a fresh one before it is cancelled. A token taken from a
  // cancelled source would stop the new layout at its first check.
  std::exchange(_refresh, {}).Cancel();
  ShowRewards(_refresh.Token()).Forget();
}

// Without a task the target is 0, which hides the sign.
void DiceQuestBoardViewModel::UpdateLapsSign(int lap) {
  int target = _shown ? _shown->Targets.LapCount : 0;
  _view->LapsSign->SetLapCounterText(lap, target);
  _view->LapsSign->SetLapSignActive(target > 0);
}

Task<> DiceQuestBoardViewModel::ShowRewards(CancellationToken token) {
  // The task and the token's tile are read once, so that all tiles are laid out from the same
  // state even though the loop waits in between.
  auto task = _shown;
  int marker = _use.Data->UserProgress().TileId;
  bool isBonus = _use.Data->TaskType() == DiceQuestTaskType::BonusTask;
  for (int i = 0; auto* tile = TileAt(i); ++i) {
    auto* prize = task ? task->FindTile(i) : nullptr;
    auto rewards = prize ? _use.Prizes->Convert(prize->Rewards) : Common::RewardList();
    bool hasKey = prize && prize->HasKey();
    tile->SetLook(hasKey, isBonus && i > 0);
    // A key under the token stays hidden; TryShowTileRewardAfterCollect brings it out when the
    // token leaves.
    tile->SetJackpotActive(hasKey && i != marker);
    tile->SetGlowImageActive(false);
    // Whatever the previous task left on the tile goes first, because the next line skips tiles
    // with a key or without a prize that can be shown.
    tile->TileRewardView().DisableReward();
    if (hasKey || rewards.empty() || rewards[0]->Kind == RewardSkuId::Undefined) continue;
    auto text = co_await _use.Formats->GetFormattedReward(rewards[0], token);
    // While the text was formatted the board may have closed or changed its task. Both cancel this
    // token, and the check keeps an outdated layout from touching the view.
    token.ThrowIfCancelled();
    tile->TileRewardView().UpdateRewardSku(*rewards[0], text);
    // The tile under the token gets its picture and text but isn't shown yet, so that it is ready
    // when the token walks on.
    if (i != marker) tile->TileRewardView().ShowReward();
  }
}

// An index outside the board leaves the token where it is.
void DiceQuestBoardViewModel::SetMarkerPositionToTile(int tileIndex) {
  if (auto* tile = TileAt(tileIndex)) {
    _view->PlayerMarkerView->Owner().SetWorldPosition(tile->Owner().WorldPosition());
  }
}

Task<> DiceQuestBoardViewModel::Walk(int startTile, int steps, CancellationToken token) {
  int count = int(_view->BoardTiles.size());
  // The record knows the end of the walk, with the next task if this one is done.
  auto progress = _use.Data->UserProgress();
  bool isSameTask = progress.TaskId == _shownTask;
  // If the record is already at the next task, its lap belongs to that task. The walk then
  // finishes the shown one: with a target of 3 laps the sign gets 3, not the new task's count.
  int lap = isSameTask ? progress.LapId : _shown ? _shown->Targets.LapCount : 0;
  if (TryShowTileRewardAfterCollect(startTile)) _use.Sounds->Play(DiceQuestAudio::PrizeAppearing, 0.5);
  auto& marker = *_view->PlayerMarkerView;
  marker.AnimateSpring();
  for (int i = 1; i <= steps; ++i) {
    // The way is a ring: on 24 tiles, 4 steps from tile 22 lead over 23, 0 and 1 to 2. The board
    // must have tiles, as their count is the divisor.
    int index = (startTile + i) % count;
    auto* tile = TileAt(index);
    if (i == steps) marker.AnimateSpring();
    _use.Sounds->Play(DiceQuestAudio::AvatarMoving);
    // The flight moves the token's own position, which is relative to its parent, so the tile's
    // world position is converted first.
    Engine::vec2 to = marker.Owner().Parent()->ToLocal(tile->Owner().WorldPosition());
    co_await marker.MovePlayerMarkerToPosition(to, token);
    token.ThrowIfCancelled();
    tile->Dip();
    // The lap counts in passing too, not only when the walk ends on the start.
    if (index == 0) ProcessNewLap(lap);
  }
}

void DiceQuestBoardViewModel::ProcessNewLap(int lap) {
  _use.Sounds->Play(DiceQuestAudio::LapFinished);
  UpdateLapsSign(lap);
  auto* start = TileAt(0);
  start->SetGlowImageActive(true);
  start->Glow();
  _view->LapsSign->Highlight();
  // With a target of 5 and lap 2 the panel gets 3. At 0 or below, which includes having no task,
  // its text stays as it is.
  int left = (_shown ? _shown->Targets.LapCount : 0) - lap;
  if (left > 0) _use.Canvas->Canvas().TaskPanel->SetLapsText(left).Forget();
}

// True only if an ordinary prize was shown, for which Walk plays the sound. A key comes out as
// well but returns false.
bool DiceQuestBoardViewModel::TryShowTileRewardAfterCollect(int tileIndex) {
  auto* prize = _shown ? _shown->FindTile(tileIndex) : nullptr;
  auto* tile = TileAt(tileIndex);
  if (!prize || !tile || prize->Rewards.empty()) return false;
  if (prize->HasKey()) {
    tile->SetJackpotActive(true);
    return false;
  }
  tile->ShowReward();
  return true;
}

Task<> DiceQuestBoardViewModel::CollectTileReward(int tileIndex, Ref<Common::IReward> reward, CancellationToken token) {
  auto* tile = TileAt(tileIndex);
  if (!tile || !reward) co_return;
  auto& canvas = _use.Canvas->Canvas();
  switch (reward->Kind) {
    case RewardSkuId::Credits:
    case RewardSkuId::Gems:
      tile->TileRewardView().DisableReward();
      co_await FlyToMeter({reward}, reward->Kind, tile->OwnerLink(), canvas.TemporaryRewardRoot);
      break;
    case RewardSkuId::DiceQuestDice:
      co_await FlyToCanvas(*tile, reward, canvas.RollDiceButton->DiceTargetTransform(), token);
      break;
    case RewardSkuId::DiceQuestEnergy:
      _use.Sounds->Play(DiceQuestAudio::EnergyJump);
      co_await FlyToCanvas(*tile, reward, canvas.RollDiceButton->EnergyBarTransform(), token);
      _use.Sounds->Play(DiceQuestAudio::EnergyLand);
      break;
    case RewardSkuId::DiceQuestKey: {
      // The key's number is read once before the flight, so that the flight and the effect after
      // it use the same place on the panel.
      int key = _use.Canvas->LatestKey();
      tile->SetJackpotActive(false);
      _use.Sounds->Play(DiceQuestAudio::JpKeyFly);
      co_await FlyToCanvas(*tile, reward, canvas.JackpotPanel->KeyTransform(key), token);
      // The board may have closed during the flight.
      if (_view) co_await canvas.JackpotPanel->PlayKeyFX(key, token);
      break;
    }
    // Other prizes have no target on the canvas: they are collected on the tile, and a second
    // later the token shows the effect.
    default:
      tile->TileRewardView().CollectReward();
      _use.Sounds->Play(DiceQuestAudio::BoosterPowerup);
      co_await Delay(1, token);
      _view->PlayerMarkerView->AnimateSpring();
      _view->PlayerMarkerView->PlayFX();
  }
}

std::shared_ptr<void> DiceQuestBoardViewModel::ShowMeter(RewardSkuId kind) {
  bool isGems = kind == RewardSkuId::Gems;
  auto& flights = isGems ? _gemsFlights : _creditsFlights;
  // Flights are counted for each meter. Two overlapping flights of gems count 1, 2, then 1, 0: the
  // meter appears with the first and goes with the second.
  bool isFirst = flights++ == 0;
  if (isFirst && isGems) {
    _use.Gems->SetGemsMeterVisible(true);
    _use.Gems->Show();
  } else if (isFirst) {
    _use.Credits->PlayFadeInAnimation();
  }
  // The pointer is null and only its deleter matters, which runs when the last copy goes. Holders
  // must keep the result but not test it, since it compares equal to null. The captured self keeps
  // the counter alive until then.
  return {nullptr, [self = Self(this), isGems, &flights](void*) {
            if (--flights == 0)
              isGems ? self->_use.Gems->SetGemsMeterVisible(false) : self->_use.Credits->PlayFadeOutAnimation();
          }};
}

Task<> DiceQuestBoardViewModel::FlyToMeter(Common::RewardList rewards, RewardSkuId kind,
                                           Engine::Link<Engine::Node> from, Engine::Link<Engine::Node> above) {
  // Without a reward of this kind the meter shouldn't appear at all, so this comes before
  // ShowMeter.
  if (std::ranges::none_of(rewards, [kind](auto& reward) { return reward->Kind == kind; })) co_return;
  // Held across the wait, so that the meter is released on every way out, also when the flight
  // throws.
  auto meter = ShowMeter(kind);
  co_await _use.Particles->AnimateParticles({std::move(rewards), kind, from}, above);
}

Task<> DiceQuestBoardViewModel::FlyToCanvas(DiceQuestBoardTileView& tile, Ref<Common::IReward> reward,
                                            Engine::Node& target, CancellationToken token) {
  tile.TileRewardView().DisableReward();
  auto& root = *_use.Canvas->Canvas().TemporaryRewardRoot;
  // Both ends are converted to the space of the root, because the flying copy is placed under it.
  Engine::vec2 from = root.ToLocal(tile.Owner().WorldPosition()), to = root.ToLocal(target.WorldPosition());
  Engine::Link<DiceQuestTemporaryRewardView> flying = _flying.MakeUnder(root);
  // Removes the copy when the flight ends and also when cancellation throws out of it. The link is
  // tested because the copy may already have been destroyed.
  struct Guard {
    Engine::Link<DiceQuestTemporaryRewardView> View;
    ~Guard() {
      if (View) View->Owner().Destroy();
    }
  } guard{flying};
  co_await (reward->Kind == RewardSkuId::DiceQuestKey ? flying->JackPotFlyToPosition(from, to, token)
                                                      : flying->FlyRewardToPosition(reward->Kind, from, to, token));
}

Task<> DiceQuestBoardViewModel::PlayWaveAnimation(bool isBonus, CancellationToken token) {
  // Walks over a copy of the list, as the board's own list might change during the waits. With 0.1
  // seconds before each tile, 24 tiles take 2.4 seconds.
  for (auto& tile : std::vector(_view->BoardTiles)) {
    co_await Delay(0.1, token);
    tile->Wave(isBonus);
  }
}

void DiceQuestBoardViewModel::PlayBlinkingAnimation() {
  std::exchange(_blinking, {}).Cancel();
  Blink(_blinking.Token()).Forget();
}

// First only the tiles with a key glow, then the others light up one after another, and then the
// two halves of the board take turns.
Task<> DiceQuestBoardViewModel::Blink(CancellationToken token) {
  auto tiles = _view->BoardTiles;
  for (size_t i = 0; i < tiles.size(); ++i) {
    auto* prize = _shown ? _shown->FindTile(int(i)) : nullptr;
    tiles[i]->SetGlowImageActive(prize && prize->HasKey());
  }
  for (auto& tile : tiles) {
    co_await Delay(0.05, token);
    tile->SetGlowImageActive(true);
  }
  // Starts with the odd tiles 1, 3, 5, then takes 0, 2, 4, and so on every half second. There is
  // no exit but the cancelled token in Delay.
  for (size_t first = 1;; first = 1 - first) {
    for (size_t i = first; i < tiles.size(); i += 2) tiles[i]->Glow();
    co_await Delay(0.5, token);
  }
}

void DiceQuestBoardViewModel::HideAllRewards() {
  for (auto& tile : _view->BoardTiles) {
    tile->TileRewardView().DisableReward();
    tile->SetJackpotActive(false);
  }
}

}  // namespace Features::DiceQuest
