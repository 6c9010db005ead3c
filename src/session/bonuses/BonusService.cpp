#include "session/bonuses/BonusService.h"

#include <algorithm>

#include "common/player/repositories/PlayerRepository.h"
#include "session/bonuses/api/Receipts.h"

namespace Common::Bonuses {

static auto OfType(BonusType type) {
  return [type](const Bonus& bonus) { return bonus.BonusTypeId == std::int64_t(type); };
}

Task<> BonusService::Initialize() {
  _focus = _use.Lifecycle->ApplicationFocuses.Subscribe(this, [this](bool isFocused) {
    if (!isFocused) FetchBonuses();  // it runs when the frames go on, so after the player's return
  });
  _sessions.emplace(*_use.Sessions, [this] { Enqueue({}); });
  _replaced = _use.Player->OnUpdated.Subscribe(this, [this](const RepositoryUpdateReason& reason) {
    if (!reason.IsReplacement()) return;
    StorePaidIds({});  // the new record's receipts tell what it holds
    _areBonusesHeldBack = true;
  });
  _frames = FrameLoop::Main().Attach(FramePoint::Update, [this] {
    if (!_areBonusesHeldBack || _use.Sync->MayReplaceRecord()) return;
    _areBonusesHeldBack = false;
    Enqueue({});
  });
  return {};
}

std::vector<Bonus> BonusService::GetBonusesByType(BonusType type) const {
  std::vector<Bonus> found;
  std::ranges::copy_if(_bonuses, std::back_inserter(found), OfType(type));
  return found;
}

bool BonusService::HasBonusesByType(BonusType type) const { return std::ranges::any_of(_bonuses, OfType(type)); }

std::vector<Bonus> BonusService::PopBonusListByType(BonusType type) {
  auto popped = GetBonusesByType(type);
  std::erase_if(_bonuses, OfType(type));
  return popped;
}

void BonusService::CollectBonus(std::int64_t bonusId) {
  _logger->Debug("BonusService | CollectBonus " + std::to_string(bonusId));
  std::erase_if(_bonuses, [&](const Bonus& bonus) { return bonus.Id == bonusId; });
  auto paid = LoadPaidIds();
  if (std::ranges::count(paid, bonusId)) return;
  Update(*_use.Player, [&](PlayerData& player) { AddReceipt(player, ReceiptOf(bonusId)); });
  _use.Save->RequestSave(true);  // the reward is on the disk before the bonus is given up
  if (!IsPlayerSaved()) return;  // a later fetch gives it up, by its receipt
  paid.push_back(bonusId);
  StorePaidIds(paid);
  Enqueue({bonusId});
}

void BonusService::FetchBonuses() {
  if (_state != BonusServiceState::FetchInProgress) Enqueue({});
}

void BonusService::Enqueue(Command command) {
  _commands.push_back(command);
  if (_commands.size() == 1) ProcessCommands().Forget();
}

Task<> BonusService::ProcessCommands() {
  for (; !_commands.empty(); _commands.pop_front()) {
    co_await NextFrame();
    auto bonusId = _commands.front().BonusToCollect;
    co_await (bonusId ? ProcessCollectBonus(*bonusId) : ProcessFetchBonuses());
  }
}

Task<> BonusService::ProcessCollectBonus(std::int64_t bonusId) {
  if (_use.Sync->MayReplaceRecord() || !HasReceipt(*_use.Player->Get(), ReceiptOf(bonusId))) {
    _areBonusesHeldBack = true;
    co_return;
  }
  if (!_use.Sync->IsInStep()) co_return;  // a farm that may still come is paid it as well; else a later fetch does it
  try {
    co_await _use.Api->CollectBonusAsync(bonusId, {});
    _recentCollectedBonuses.insert(bonusId);
  } catch (const OperationCanceled&) {
    throw;  // the game ends: nothing is to begin anew
  } catch (const std::exception& error) {
    _logger->Debug(std::string("BonusService | The next fetch collects it: ") + error.what());
  }
}

Task<> BonusService::ProcessFetchBonuses() {
  _bonuses.clear();
  _state = BonusServiceState::FetchInProgress;
  try {
    co_await SendFetchRequest();
  } catch (const OperationCanceled&) {
    throw;  // the game ends: nothing is to begin anew
  } catch (const std::exception& error) {
    _logger->Debug(std::string("BonusService | Fetching error:\n") + error.what());
  }
  _state = BonusServiceState::FetchFinished;
  _logger->Debug("BonusService | Fetching completed");
  OnBonusesUpdated.SafeInvoke();
}

Task<> BonusService::SendFetchRequest() {
  auto key = GetPreferencesKey();
  auto received = co_await _use.Api->GetUserBonusesAsync({});
  if (key != GetPreferencesKey()) co_return Enqueue({});  // they may be the former user's
  // What is paid or given up now would be lost with the record.
  if (!received.empty() && _use.Sync->MayReplaceRecord()) {
    _areBonusesHeldBack = true;
    co_return;
  }

  auto paid = LoadPaidIds();
  auto recent = std::exchange(_recentCollectedBonuses, {});
  Ids stillListed, toCollect;
  for (auto& bonus : received) {
    if (std::ranges::count(paid, bonus.Id) || HasReceipt(*_use.Player->Get(), ReceiptOf(bonus.Id))) {
      stillListed.push_back(bonus.Id);
      if (!recent.contains(bonus.Id)) toCollect.push_back(bonus.Id);
    } else {
      _logger->Debug("BonusService | added bonus with type " + std::to_string(bonus.BonusTypeId) +
                     " & id = " + std::to_string(bonus.Id));
      _bonuses.push_back(std::move(bonus));
    }
  }
  if (!IsPlayerSaved()) co_return;
  if (stillListed != paid) StorePaidIds(stillListed);
  if (toCollect.empty() || !_use.Sync->IsInStep()) co_return;
  co_await _use.Api->CollectBonusesAsync(toCollect, {});
  _recentCollectedBonuses.insert(toCollect.begin(), toCollect.end());
}

std::string BonusService::GetPreferencesKey() const {
  return "collected_bonuses_" + Http::UriUtil::Encode(_use.Device->Get()->UserID);
}

/// It names no user: a farm that the device brings to another account takes its waiting bonuses along.
std::string BonusService::ReceiptOf(std::int64_t bonusId) { return "bonus " + std::to_string(bonusId); }

/// On a full disk the paid rewards may be gone with this run.
bool BonusService::IsPlayerSaved() const { return !_use.Store->FailureOf(PlayerRepository::Key); }

BonusService::Ids BonusService::LoadPaidIds() const {
  return _use.Store->Get<Ids>(GetPreferencesKey()).value_or(Ids());
}

void BonusService::StorePaidIds(const Ids& ids) const {
  if (ids.empty()) return _use.Store->Remove(GetPreferencesKey());
  _use.Store->Set(GetPreferencesKey(), ids);
}

}  // namespace Common::Bonuses
