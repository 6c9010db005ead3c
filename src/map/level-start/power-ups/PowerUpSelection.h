#pragma once
#include "map/level-start/api/PowerUps.h"

namespace Features::PowerUps {

class SelectPowerUpsForLevelProposal : public Object, public ISelectPowerUpsForLevelProposal {
 public:
  void SelectPowerUp(PowerUpsType type) override {
    if (!std::ranges::count(_selected, type)) _selected.push_back(type);
  }
  void RemoveSelectedPowerUpFromList(PowerUpsType type) override { std::erase(_selected, type); }
  void ResetSelectedPowerUpList() override { _selected.clear(); }
  const PowerUpsSet& GetSelectedPowerUps() const override { return _selected; }

 private:
  PowerUpsSet _selected;
};

class SelectPurchasedPowerUp : public Object, public ISelectPurchasedPowerUp {
 public:
  explicit SelectPurchasedPowerUp(Ref<ISelectPowerUpsForLevelProposal> selection) : _selection(std::move(selection)) {}

  void StartAwaitingOfSelectPowerUp() override { _areAwaiting = true; }
  void SelectPowerUp(PowerUpsType type) override {
    if (_areAwaiting) _selection->SelectPowerUp(type);
  }
  void StopAwaitingOfSelectPowerUp() override { _areAwaiting = false; }

 private:
  Ref<ISelectPowerUpsForLevelProposal> _selection;
  bool _areAwaiting = false;
};

}  // namespace Features::PowerUps
