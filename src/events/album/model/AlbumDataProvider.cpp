#include "events/album/model/AlbumDataProvider.h"

#include <charconv>

#include "common/rewards/Rounding.h"
#include "common/rewards/Sku.h"

namespace Features::Collectibles::Album {

using Common::SkuId;

static constexpr SkuId kCountedKinds[] = {SkuId::Credits,
                                          SkuId::FreeWild,
                                          SkuId::FreeUndo,
                                          SkuId::FreeRound,
                                          SkuId::FreePlus5,
                                          SkuId::PowerUpRemoveCards,
                                          SkuId::PowerUpClearPlayables,
                                          SkuId::PowerUpWildDrop,
                                          SkuId::PowerUpRemoveValueChangers,
                                          SkuId::PowerUpRemoveCodeBreakers,
                                          SkuId::PowerUpRemoveBombs};

Common::RewardMap GetRewardsDictionary(const RewardBundle& bundle) {
  Common::RewardMap rewards;
  for (auto& unit : bundle.SkuUnits) {
    if (!unit.SkuId || rewards.Contains(*unit.SkuId)) continue;
    auto kind = SkuId(*unit.SkuId);
    if (kind != SkuId::TurboHarvest && std::ranges::find(kCountedKinds, kind) == std::end(kCountedKinds)) continue;
    try {
      rewards[*unit.SkuId] = Common::RewardsDto({{*unit.SkuId, unit.Data}}).Rewards[*unit.SkuId];
    } catch (const std::exception&) {
      rewards.Remove(*unit.SkuId);
      GetLogger("Collectibles")->Warning("A prize of the album can't be read", std::current_exception());
    }
  }
  return rewards;
}

std::int32_t CreditsOf(const Common::RewardMap& rewards) {
  auto* credits = rewards.Find(int(SkuId::Credits));
  return credits ? credits->SkuData.Amount : 0;
}

std::optional<Collectibles::AlbumData> AlbumDataProvider::Current() const {
  auto albums = _store->GetAll<Collectibles::AlbumData>();
  return albums.empty() ? std::nullopt : std::optional(std::move(albums.front()));
}

std::optional<std::string> AlbumDataProvider::AlbumId() const {
  auto album = Current();
  return album ? std::optional(album->Id) : std::nullopt;
}

static constexpr std::int64_t kSecond = 1000;

bool AlbumDataProvider::IsAlbumActive() const {
  auto album = Current();
  double now = _time->GetCurrentTime();
  return album && now > double(album->Start / kSecond) && now < double(album->End / kSecond);
}

double AlbumDataProvider::GetAlbumTimeLeft() const {
  auto album = Current();
  return album ? double(album->End / kSecond) - _time->GetCurrentTime() : 0;
}

std::optional<AlbumData> AlbumDataProvider::GetAlbumData() const {
  auto album = Current();
  if (!album) return {};
  auto sets = GetSetsData();
  return AlbumData{.Id = album->Id,
                   .Name = album->Name,
                   .ConfigId = album->ConfigId,
                   .IsCompleted = !album->SetIds.empty() && std::ranges::all_of(sets, &AlbumSetData::IsCompleted),
                   .HasNewCards = std::ranges::any_of(sets, &AlbumSetData::HasNewCards),
                   .Rewards = GetRewardsDictionary(album->Reward)};
}

AlbumSetData AlbumDataProvider::DataOf(const SetData& set, const std::vector<std::string>& order) const {
  auto cards = ItemsOf(set);
  return {.Id = set.Id,
          .Name = set.Name,
          .ConfigId = set.ConfigId,
          .Index = int(std::ranges::find(order, set.Id) - order.begin()),
          .CollectedCards = int(std::ranges::count_if(cards, &ItemData::IsOwned)),
          .TotalCards = int(cards.size()),
          .HasNewCards = std::ranges::any_of(cards, &ItemData::IsNew),
          .Rewards = GetRewardsDictionary(set.Reward)};
}

std::vector<AlbumSetData> AlbumDataProvider::GetSetsData() const {
  std::vector<AlbumSetData> sets;
  if (auto album = Current()) {
    for (auto& set : _store->GetAllByIds<SetData>(album->SetIds)) sets.push_back(DataOf(set, album->SetIds));
  }
  return sets;
}

std::optional<AlbumSetData> AlbumDataProvider::GetSetData(const std::string& setId) const {
  auto album = Current();
  auto set = _store->Get<SetData>(setId);
  return album && set ? std::optional(DataOf(*set, album->SetIds)) : std::nullopt;
}

std::optional<std::string> AlbumDataProvider::GetNeighbourSetId(const std::string& currentSetId,
                                                                bool isPrevious) const {
  auto album = Current();
  if (!album) return {};
  auto& ids = album->SetIds;
  auto place = std::ranges::find(ids, currentSetId) - ids.begin() + (isPrevious ? -1 : 1);
  return place >= 0 && place < std::ssize(ids) ? std::optional(ids[size_t(place)]) : std::nullopt;
}

bool AlbumDataProvider::HaveSetsNewCards() const {
  return std::ranges::any_of(GetSetsData(), &AlbumSetData::HasNewCards);
}

static int RarityOf(const ItemData& card) {
  constexpr auto kRarityField = "Rareness";
  auto found = card.CustomFields.find(kRarityField);
  int rarity = 0;
  if (found != card.CustomFields.end()) {
    auto& text = found->second;
    std::from_chars(text.data(), text.data() + text.size(), rarity);
  }
  return rarity;
}

std::vector<AlbumCardData> AlbumDataProvider::GetCardsData(const std::string& setId) const {
  std::vector<AlbumCardData> cards;
  if (auto set = _store->Get<SetData>(setId)) {
    for (auto& card : ItemsOf(*set)) {
      cards.push_back({card.Id, card.Name, card.ConfigId, card.Amount, RarityOf(card), card.IsNew()});
    }
  }
  return cards;
}

std::vector<std::string> AlbumDataProvider::GetNewCardsIds(const std::string& setId) const {
  std::vector<std::string> ids;
  for (auto& card : GetCardsData(setId)) {
    if (card.IsNewCard) ids.push_back(card.Id);
  }
  return ids;
}

bool AlbumDataProvider::IsAlbumCacheValid() const {
  auto refuse = [](const std::string& kind, const auto& data) {
    GetLogger("Collectibles")
        ->Error("Validation failed. There is invalid " + kind + " data.\n" + data.Id + " | " + data.Name + " | " +
                data.ConfigId);
    return false;
  };
  auto album = Current();
  if (!album || album->Id.empty()) return refuse("album", album.value_or(Collectibles::AlbumData()));
  for (auto& setId : album->SetIds) {
    auto set = _store->Get<SetData>(setId).value_or(SetData());
    if (set.Id.empty() || set.ConfigId.empty()) return refuse("set", set);
    for (auto& cardId : set.ItemIds) {
      auto card = _store->Get<ItemData>(cardId).value_or(ItemData());
      if (card.Id.empty() || card.ConfigId.empty()) return refuse("card", card);
    }
  }
  return true;
}

}  // namespace Features::Collectibles::Album
