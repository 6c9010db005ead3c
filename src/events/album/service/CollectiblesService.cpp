#include "events/album/service/CollectiblesService.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

namespace Features::Collectibles {

namespace Wire = Zeb::Collectibles;

template <class... Args>
Task<bool> CollectiblesService::Attempt(Task<bool> (CollectiblesService::*work)(CancellationToken, Args...),
                                        CancellationToken token, Args... args) {
  auto log = GetLogger<CollectiblesService>();
  auto own = CancellationSource::Linked({token, _user.Token()});
  try {
    auto turn = co_await _turn.Enter(own.Token());
    co_return co_await (this->*work)(own.Token(), args...);
  } catch (const OperationCanceled&) {
  } catch (const Http::NoApiResponseException&) {
    log->Warning("The collectibles services don't answer", std::current_exception());
  } catch (const InvalidOperation&) {  // a game that has started offline isn't logged in
    log->Warning("The collectibles services need a login", std::current_exception());
  } catch (...) {
    log->Error("The collectibles could not be updated", std::current_exception());
  }
  co_return false;
}

Task<bool> CollectiblesService::UpdateAlbumState(CancellationToken token) {
  return Attempt(&CollectiblesService::RefreshAlbum, std::move(token));
}
Task<bool> CollectiblesService::UpdatePacksState(CancellationToken token) {
  return Attempt(&CollectiblesService::RefreshPacks, std::move(token));
}
Task<bool> CollectiblesService::UpdateViewedItems(std::vector<std::string> cardIds) {
  if (cardIds.empty()) throw ArgumentError("Without cards there is nothing to tell.", "cardIds");
  return Attempt(&CollectiblesService::PostViews, {}, std::move(cardIds));
}

Task<bool> CollectiblesService::RefreshAlbum(CancellationToken token) {
  auto brief = co_await _use.State->GetBriefAsync(token);
  token.ThrowIfCancelled();
  if (!brief) throw Error("The state of the albums is empty.");
  StoreBrief(*brief);
  auto albums = _use.Store->GetAll<AlbumData>();
  if (albums.empty()) {
    GetLogger<CollectiblesService>()->Warning("No album runs.");
    co_return false;
  }
  auto full = co_await _use.State->GetFullAsync(albums.front().Id, token);
  token.ThrowIfCancelled();
  if (!full) throw Error("The state of the album is empty.");
  StoreFull(*full);
  co_return true;
}

/// An album that is no longer listed goes with all that belongs to it. One that is keeps its sets, in case that the
/// full answer doesn't come.
void CollectiblesService::StoreBrief(const Wire::BriefCollectiblesResponse& answer) const {
  auto& store = *_use.Store;
  std::map<std::string, std::vector<std::string>> setIds;
  for (auto& album : store.GetAll<AlbumData>()) {
    setIds[album.Id] = album.SetIds;
    auto isThis = [&](auto& listed) { return listed.CollectibleId == album.Id; };
    if (std::ranges::any_of(answer.Collectibles, isThis)) continue;
    for (auto& set : store.GetAllByIds<SetData>(album.SetIds)) {
      for (auto& card : set.ItemIds) store.Delete<ItemData>(card);
      store.Delete<SetData>(set.Id);
    }
    store.Delete<AlbumData>(album.Id);
  }
  for (auto& album : answer.Collectibles) {
    store.Store(AlbumData{.Id = album.CollectibleId,
                          .Name = album.Name,
                          .ConfigId = album.ConfigId,
                          .Start = album.StartTs,
                          .End = album.EndTs,
                          .Response = album.ResponseTs,
                          .Reward = album.RewardBundle,
                          .AmountOfSets = album.AmountOfSets,
                          .AmountOfCollectibleItems = album.AmountOfCollectibleItems,
                          .AmountOfUniqueOwnedCollectibleItems = album.AmountOfUniqueOwnedCollectibleItems,
                          .AmountOfTotalOwnedCollectibleItems = album.AmountOfTotalOwnedCollectibleItems,
                          .AmountOfUnviewedItems = album.AmountOfUnviewedItems,
                          .CustomFields = album.CustomFields,
                          .SetIds = setIds[album.CollectibleId]});
  }
  store.Save();
}

void CollectiblesService::StoreFull(const Wire::UserFullCollectible& answer) const {
  auto& store = *_use.Store;
  AlbumData album{.Id = answer.CollectibleId,
                  .Name = answer.Name,
                  .ConfigId = answer.ConfigId,
                  .Start = answer.StartTs,
                  .End = answer.EndTs,
                  .Response = answer.ResponseTs,
                  .Reward = answer.RewardBundle,
                  .AmountOfSets = std::int32_t(answer.CollectibleSets.size())};
  for (auto& [key, value] : answer.CustomFields) album.CustomFields[key] = {ToJson(value)};
  for (auto& from : answer.CollectibleSets) {
    SetData set{.Id = from.Id,
                .Name = from.Name,
                .ConfigId = from.ConfigId,
                .AlbumId = album.Id,
                .Start = from.StartTs,
                .End = from.EndTs,
                .Reward = from.RewardBundle,
                .CustomFields = from.CustomFields};
    for (auto& item : from.CollectibleItems) {
      set.ItemIds.push_back(item.Id);
      ++album.AmountOfCollectibleItems;
      album.AmountOfUnviewedItems += !item.ViewedTs;
      album.AmountOfTotalOwnedCollectibleItems += item.Amount;
      album.AmountOfUniqueOwnedCollectibleItems += item.Amount > 0;
      store.Store(ItemData{.Id = item.Id,
                           .Name = item.Name,
                           .ConfigId = item.ConfigId,
                           .AlbumId = album.Id,
                           .SetId = set.Id,
                           .Amount = item.Amount,
                           .Viewed = item.ViewedTs,
                           .CustomFields = item.CustomFields});
    }
    album.SetIds.push_back(set.Id);
    store.Store(std::move(set));
  }
  store.Store(std::move(album));
  store.Save();
}

Task<bool> CollectiblesService::RefreshPacks(CancellationToken token) {
  auto ids = _use.LevelPacks->GetPossiblePackIds();
  if (ids.empty()) {
    if (!_use.LevelPacks->HasConfiguration()) co_return false;  // the services haven't sent it yet
    GetLogger<CollectiblesService>()->Warning("No level gives packs: \"album_level\" is not valid.");
    co_return false;
  }
  auto answer = co_await _use.Reward->GetPacksAsync(ids, token);
  token.ThrowIfCancelled();
  if (!answer) throw Error("The packs are empty.");
  for (auto& from : answer->Packs) {
    Pack pack{from.PackId, from.PackType, from.Description, {}, from.StatsByItemType};
    for (auto& box : from.LootBoxes) {
      pack.LootBoxIds.push_back(box.LootBoxId);
      _use.Store->Store(LootBox{box.LootBoxId, box.LootBoxType, box.Description, box.RarenessRules});
    }
    _use.Store->Store(std::move(pack));
  }
  _use.Store->Save();
  auto hasNoType = [this](auto& id) { return _use.LevelPacks->GetAlbumPackTypeByPackId(id) == AlbumPackType::None; };
  if (std::ranges::any_of(ids, hasNoType))
    throw Error(fmt::format("Some of the packs {} have no type.", fmt::join(ids, ", ")));
  co_return true;
}

Task<bool> CollectiblesService::PostViews(CancellationToken token, std::vector<std::string> cardIds) {
  Wire::PostViewsRequest request;
  for (auto& card : _use.Store->GetAllByIds<ItemData>(cardIds)) {
    auto album = std::ranges::find(request.Items, card.AlbumId, &Wire::PostViewCollectibleItems::CollectibleId);
    if (album == request.Items.end()) album = request.Items.insert(album, {{}, card.AlbumId});
    album->ItemIds.push_back(card.Id);
  }
  co_await _use.State->PostAsync(request, token);
  token.ThrowIfCancelled();
  for (auto& card : _use.Store->GetAllByIds<ItemData>(cardIds)) {
    card.Viewed = std::int64_t(_use.Time->GetCurrentTime() * 1000);
    _use.Store->Store(card);
  }
  _use.Store->Save();
  co_return true;
}

void CollectiblesService::HandOverTo(const std::string& userId) {
  if (!_use.Store->HandOverTo(userId)) return;
  std::exchange(_user, {}).Cancel();
  GetLogger<CollectiblesService>()->Information("Collectibles cache was cleared");
}

void CollectiblesService::Erase() {
  std::exchange(_user, {}).Cancel();
  _use.Store->HandOverTo({});  // the former user's id goes too
}

}  // namespace Features::Collectibles
