#pragma once
#include "common/player/records/DailyRecords.h"
#include "common/player/records/MissionRecords.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "common/startup/Initialize.h"

// Members of the player's record as records of their own. An update stores the member first and then tells.

namespace Common {

/// A member that is handed out itself. Also tells when the whole record was replaced.
template <class T, Ref<T> UnmappedPlayerDataPart::* Member>
class MemberRepository : public Object, public IRepository<T>, public IPostBaseInitialize {
 public:
  explicit MemberRepository(Ref<IRepository<PlayerData>> player) : _player(std::move(player)) {}
  Task<> Initialize() override {
    _updated = _player->OnUpdated.Subscribe([this](const RepositoryUpdateReason& reason) {
      if (reason.IsReplacement()) this->OnUpdated(reason);
    });
    co_return;
  }
  Ref<T> Get() override { return (*_player->Get()).*Member; }
  void Update(Ref<T> data, RepositoryUpdateReason reason) override {
    Common::Update(*_player, [&](PlayerData& player) { player.*Member = data; });
    this->OnUpdated(reason);
  }

 private:
  Ref<IRepository<PlayerData>> _player;
  Subscription _updated;
};
using FarmerPassRepository = MemberRepository<FarmerPassData, &UnmappedPlayerDataPart::FarmerPassData>;
using MissionsRepository = MemberRepository<MissionsData, &UnmappedPlayerDataPart::MissionsData>;

/// The same without news of replacements. Its updates go through the unmapped part.
template <class T, Ref<T> UnmappedPlayerDataPart::* Member, bool PassesReason>
class PartMemberRepository : public Object, public IRepository<T> {
 public:
  explicit PartMemberRepository(Ref<IRepository<IUnmappedPlayerDataPart>> part) : _part(std::move(part)) {}
  Ref<T> Get() override { return (*_part->Get()).*Member; }
  void Update(Ref<T> data, RepositoryUpdateReason reason) override {
    Common::Update(*_part, [&](auto& part) { part.*Member = data; }, PassesReason ? reason : RepositoryUpdateReason());
    this->OnUpdated(reason);
  }

 private:
  Ref<IRepository<IUnmappedPlayerDataPart>> _part;
};
using DailyGoodiesRepository = PartMemberRepository<ZezozIzeData, &UnmappedPlayerDataPart::ZezozIzeV2, false>;
using LevelCostDiscountDataRepository =
    PartMemberRepository<LevelCostDiscountData, &UnmappedPlayerDataPart::LevelCostDiscount, true>;

/// A record put together from members of the player's. It is made anew whenever that was replaced.
template <class T>
class CachedRepository : public Object, public IRepository<T>, public IPostBaseInitialize {
 public:
  explicit CachedRepository(Ref<IRepository<PlayerData>> player) : _player(std::move(player)) {}
  Task<> Initialize() override {
    _data = Read(*_player->Get());
    _updated = _player->OnUpdated.Subscribe([this](const RepositoryUpdateReason& reason) {
      if (reason.IsReplacement()) _data = Read(*_player->Get());
    });
    co_return;
  }
  Ref<T> Get() override { return _data; }
  void Update(Ref<T> data, RepositoryUpdateReason reason) override {
    _data = data;
    Common::Update(*_player, [&](PlayerData& player) { Write(data, player); });
    this->OnUpdated(reason);
  }

 private:
  static Ref<T> Read(const PlayerData& player);
  static void Write(const Ref<T>& data, PlayerData& player);

  Ref<IRepository<PlayerData>> _player;
  Ref<T> _data;
  Subscription _updated;
};
using LuckyWheelRepository = CachedRepository<LuckyWheelData>;
using HarvestDataRepository = CachedRepository<HarvestData>;
using WinStreakRepository = CachedRepository<WinStreakPlayerData>;

template <>
Ref<LuckyWheelData> CachedRepository<LuckyWheelData>::Read(const PlayerData& player);
template <>
void CachedRepository<LuckyWheelData>::Write(const Ref<LuckyWheelData>& data, PlayerData& player);
template <>
Ref<HarvestData> CachedRepository<HarvestData>::Read(const PlayerData& player);
template <>
void CachedRepository<HarvestData>::Write(const Ref<HarvestData>& data, PlayerData& player);
template <>
Ref<WinStreakPlayerData> CachedRepository<WinStreakPlayerData>::Read(const PlayerData& player);
template <>
void CachedRepository<WinStreakPlayerData>::Write(const Ref<WinStreakPlayerData>& data, PlayerData& player);

}  // namespace Common
