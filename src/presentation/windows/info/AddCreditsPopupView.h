/*
 * Declares a popup for credits, VIP points and free items given to the player, and the data it is
 * filled from. The caller builds an AddCreditsPopupData and passes it to Prepare; closing is left
 * to the callback in that data, which the buttons call.
 */
#pragma once
#include "presentation/rewards/RewardsView.h"
#include "presentation/windows/UIWindow.h"

namespace Common {

/// What was added to the player's account.
struct AddCreditsPopupData {
  std::string TitleText, BodyText;  ///< empty ones aren't shown, and so are amounts of zero
  std::int64_t Credits = 0, FreeWild = 0, FreeRounds = 0, FreePlus5 = 0, FreeUndo = 0;
  std::int64_t TurboHarvest = 0;  ///< milliseconds
  std::int64_t PowerUpRemoveCardsAtStart = 0, PowerUpClearPlayables = 0, PowerUpRemoveCodeBreaker = 0,
               PowerUpRemoveSuicide = 0, PowerUpRemoveValueChanger = 0, DoubleCredits = 0, PowerUpWildDrop = 0;
  std::int64_t VipPoints = 0;
  std::int32_t DiceQuestEnergy = 0;
  std::string ButtonText;
  // Hides the close button unless it is set to false. The main and background buttons call
  // OnClosePopup all the same.
  bool IsBlockCloseButton = true;
  std::string CreditsText, VipText;  ///< beside the amounts
  std::function<void()> OnClosePopup;
};

class AddCreditsPopupView : public UIWindow {
 public:
  void Prepare(AddCreditsPopupData addCreditsData);
  /// Where coins fly from.
  Engine::Node& CreditsCoinsAnchor() const { return *_credits; }
  static void Describe(Fields<AddCreditsPopupView>& f);

 protected:
  void OnCreated() override;

 private:
  // Some names differ from those in the data: PowerUpRemoveCardsAtStart is shown by CardSlicer and
  // PowerUpClearPlayables by Windmill. The list in Prepare holds the pairs, so a new item needs a
  // line there too.
  enum class Item {
    FreeWild,
    FreeRound,
    FreePlus5,
    FreeUndo,
    TurboHarvest,
    CardSlicer,
    Windmill,
    RemoveCodeBreakers,
    RemoveBombs,
    RemoveValueChangers,
    DoubleCredits,
    DiceQuestEnergy,
    WildDrop,
  };
  Engine::Link<Engine::Button> _mainButton, _closeButton, _backgroundButton;
  Engine::Link<Engine::Text> _mainButtonText, _titleField, _bodyField, _creditsAmountField, _creditsTextField,
      _vipAmountField, _vipTextField;
  Engine::Link<Engine::Node> _close, _title, _body, _credits, _vip, _freeItemsParent;
  // Needn't hold each Item; Prepare skips those it doesn't find.
  std::map<Item, Engine::Link<RewardItemView>> _items;
  // Replaced by each Prepare, and may be empty.
  std::function<void()> _onClosePopup;
  std::vector<Subscription> _clicks;
};

}  // namespace Common
