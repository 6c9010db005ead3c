#pragma once
#include "common/player/repositories/SaveNotifier.h"
#include "events/dice/service/DiceQuestDataProviderService.h"
#include "store/offers/api/InAppTriggers.h"

namespace Features::DiceQuest {

/// Which first lessons the player still needs.
class DiceQuestTutorialService : public Object {
 public:
  struct Needs {
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Common::IRepository<Common::ITutorialDataPart>> Tutorials;
    Ref<Common::IRequestSaveNotifier> Save;
  };
  explicit DiceQuestTutorialService(Needs needs) : _use(std::move(needs)) {}

  bool IsLobbyBadgeTutorialRequired() const;
  void MarkLobbyBadgeTutorialShown();

  /// The state lasts for one visit to the board, until the result is disposed.
  Ref<IDisposable> SetupBoardTutorialState();
  bool IsBoardTutorialRequired() const { return _isBoardTutorialRequired; }
  bool IsHowToPlayPopupRequired() const { return _isHowToPlayPopupRequired; }
  void CompleteHowToPlayBoardTutorialPart() { _isHowToPlayPopupRequired = false; }
  void MarkBoardTutorialShown();

 private:
  Needs _use;
  bool _isBoardTutorialRequired = false, _isHowToPlayPopupRequired = false;
};

/// Knows for which moment of the quest the server may have a message.
class DiceQuestInAppService : public Object {
 public:
  explicit DiceQuestInAppService(Ref<IDiceQuestDataProviderService> data) : _data(std::move(data)) {}
  /// A task has been completed; it is remembered until the next one.
  void ProcessTaskTriggers();
  std::optional<Offers::InAppsTriggerData> GetInAppsTriggerData() const;

 private:
  static constexpr int DiceAmountForTrigger = 3;
  Ref<IDiceQuestDataProviderService> _data;
  std::optional<Offers::InAppsTriggerData> _taskTrigger;
};

}  // namespace Features::DiceQuest
