#pragma once
#include "assets/provider/ViewTemplate.h"
#include "events/dice/board/DiceQuestBoardViews.h"
#include "events/dice/canvas/DiceQuestCanvasViewModel.h"
#include "events/dice/canvas/DiceQuestSounds.h"
#include "presentation/finance/CreditsMeterView.h"
#include "presentation/finance/GemsMeter.h"

namespace Features::DiceQuest {

/// Through this the flow moves the open board.
class DiceQuestBoardViewModel : public Object {
 public:
  struct Needs {
    Ref<DiceQuestDataProviderService> Data;
    Ref<DiceQuestPrizes> Prizes;
    Ref<DiceQuestCanvasViewModel> Canvas;
    Ref<DiceQuestSounds> Sounds;
    Ref<Common::IRewardFormatConverterFacade> Formats;
    Ref<Common::ITransactionParticleProvider> Particles;
    Ref<Common::CreditsMeterViewModel> Credits;
    Ref<Common::GemsMeterViewModel> Gems;
  };
  explicit DiceQuestBoardViewModel(Needs needs) : _use(std::move(needs)) {}

  /// The board is the one until what this returns is disposed. Prizes that fly to the canvas are copies of the
  /// template.
  Ref<IDisposable> SetView(DiceQuestBoardView& view, Common::ViewTemplate<DiceQuestTemporaryRewardView> flying);
  DiceQuestBoardView& View() const { return *_view; }

  /// The task, its prizes and the token as the record has them; nothing moves.
  void ShowAsStored();
  void ProcessNewTask();
  void SetMarkerPositionToTile(int tileIndex);
  /// Tile by tile. A lap is counted as the token reaches the start.
  Task<> Walk(int startTile, int steps, CancellationToken token);

  /// The prize of the tile flies to its place; those that have none lie down with the token.
  Task<> CollectTileReward(int tileIndex, Ref<Common::IReward> reward, CancellationToken token);
  /// The meters of credits and gems are only seen while something flies to them: until the last of these results goes.
  [[nodiscard]] std::shared_ptr<void> ShowMeter(Common::RewardSkuId kind);
  /// The rewards fly to the meter of credits or gems, which is shown meanwhile.
  Task<> FlyToMeter(Common::RewardList rewards, Common::RewardSkuId kind, Engine::Link<Engine::Node> from,
                    Engine::Link<Engine::Node> above);
  Task<> PlayWaveAnimation(bool isBonus, CancellationToken token);
  /// Goes on until the board closes or shows another task.
  void PlayBlinkingAnimation();
  void HideAllRewards();

 private:
  DiceQuestBoardTileView* TileAt(int index) const;
  void ProcessNewLap(int lap);
  void UpdateLapsSign(int lap);
  bool TryShowTileRewardAfterCollect(int tileIndex);
  Task<> ShowRewards(CancellationToken token);
  Task<> Blink(CancellationToken token);
  Task<> FlyToCanvas(DiceQuestBoardTileView& tile, Ref<Common::IReward> reward, Engine::Node& target,
                     CancellationToken token);

  Needs _use;
  Engine::Link<DiceQuestBoardView> _view;
  Common::ViewTemplate<DiceQuestTemporaryRewardView> _flying;
  Ref<const DiceQuestTaskConfig> _shown;  // the task that the board shows: the record may be ahead of it
  int _shownTask = -1;
  CancellationSource _refresh, _blinking;
  int _creditsFlights = 0, _gemsFlights = 0;
};

}  // namespace Features::DiceQuest
