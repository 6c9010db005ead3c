#include "session/sync/SyncStates.h"

#include "common/data/AdditionalField.h"
#include "common/numbers/ScientificNotation.h"
#include "presentation/flows/CommonRequests.h"
#include "presentation/localization/Terms.h"
#include "presentation/windows/menu/MenuTerms.h"
#include "session/login/api/UserService.h"
#include "session/sync/LocalProgress.h"

namespace Common::Sync {

Task<std::pair<std::string, std::string>> GenerateMetaText(PlayerMetaData localMeta, PlayerMetaData remoteMeta) {
  namespace Terms = Localization::SyncPopup;
  struct Line {
    LocalizationTerm Term;
    Engine::TextArgument Local, Remote;
  };
  std::vector<Line> lines{{Terms::Levels, std::int64_t(localMeta.Level) + 1, std::int64_t(remoteMeta.Level) + 1}};
  auto addWhereReached = [&](LocalizationTerm term, std::int64_t local, std::int64_t remote) {
    if (local < 1 && remote < 1) return;
    lines.push_back({term, std::max<std::int64_t>(local, 0), std::max<std::int64_t>(remote, 0)});
  };
  addWhereReached(Terms::Glades, localMeta.Glade, remoteMeta.Glade);
  addWhereReached(Terms::Vip, localMeta.Vip, remoteMeta.Vip);
  addWhereReached(Terms::BenefitPoints, localMeta.BenefitPoints, remoteMeta.BenefitPoints);
  addWhereReached(Terms::MastersLeague, localMeta.League, remoteMeta.League);
  lines.push_back({Terms::Credits, ScientificNotation::SetScientificNotationString(localMeta.Credits),
                   ScientificNotation::SetScientificNotationString(remoteMeta.Credits)});

  std::pair<std::string, std::string> texts;
  for (auto& line : lines) {
    auto local = co_await GetTranslation(line.Term, {line.Local});
    auto remote = co_await GetTranslation(line.Term, {line.Remote});
    texts.first += local + "\n";
    texts.second += remote + "\n";
  }
  co_return texts;
}

/// Levels count first, then what was built and earned. Where both are alike, staying loses nothing.
static bool IsDeviceFurther(const PlayerMetaData& device, const PlayerMetaData& cloud) {
  auto progress = [](auto& farm) {
    return std::tuple(farm.Level, farm.MyFarmProgressSum, farm.Glade, farm.Vip, farm.Credits);
  };
  return progress(device) >= progress(cloud);
}

/// Two users' farms have no purchase in common, and one user may have bought something on each device since.
static std::int64_t CountSharedPurchases(const UnsyncedData& device, const PlayerMetaData& local,
                                         const PlayerMetaData& remote) {
  if (device.PlayerDataUserId != device.UserID) return 0;
  auto fewest = std::min(local.PurchaseCount, remote.PurchaseCount);
  auto shared = GetAdditionalField<std::optional<std::int64_t>>(device, kSharedPurchases).value_or(fewest);
  return shared <= remote.PurchaseCount ? std::min(shared, fewest) : 0;  // with fewer, the cloud's is another farm
}

Task<> SyncStateImplementation::OnOpen(CancellationToken token) {
  if (!_use.Service->NeedShowSyncPopup()) co_return GoToPreviousState();
  co_await OpenWindow("SyncPopup", _use.Canvas->Transform(), token);
  co_await View().SetRemoteText(_use.Device->Get()->CredentialType == CredentialTypes::Apple);
  co_await ShowSides();
  Listen(_use.Service->OnChangeNeedShowSyncPopup, &SyncStateImplementation::ShowSides);  // asked anew meanwhile
  OnTap(View().OnUseDevice, &SyncStateImplementation::ChooseLocalData);
  OnTap(View().OnUseCloud, &SyncStateImplementation::ChooseRemoteData);
}

Task<> SyncStateImplementation::ShowSides() {
  auto [local, remote] = _use.Service->GetPlayerMeta();
  auto [deviceText, cloudText] = co_await GenerateMetaText(local, remote);
  View().SetMetaInfo(deviceText, cloudText);
  bool isDeviceFurther = IsDeviceFurther(local, remote);
  auto shared = CountSharedPurchases(*_use.Device->Get(), local, remote);
  auto side = [&](const PlayerMetaData& own, const PlayerMetaData& other, bool isFurther) {
    return SyncView::Side{.Level = own.Level + 1,
                          .HasOwnPurchases = own.PurchaseCount > shared,
                          .IsRecommended = isFurther && other.PurchaseCount <= shared};
  };
  co_await View().SetOutcomes(side(local, remote, isDeviceFurther), side(remote, local, !isDeviceFurther));
}

void SyncStateImplementation::ChooseLocalData() {
  _use.Service->SetChooseFromSyncPopup(true).Forget();
  GoToPreviousState();
}

void SyncStateImplementation::ChooseRemoteData() {
  auto excuse = GenericPopupRequest::NoInternetPopupRequest(
      _use.Canvas->Transform(), GetTranslation(Localization::CommonTerms::Common_NoInternetPopup_Title),
      GetTranslation(MenuTerms::Postponed));
  Complete(GoTo(_use.Loader)
               .WithPayload({GoTo(_use.Reload).WithoutPayload(), GoTo(_use.Popup).Forward().WithPayload(excuse),
                             _use.Service->SetChooseFromSyncPopup(false), LoaderType::Connecting()}));
}

Task<StackInstruction> SyncReloadStateImplementation::RunningForResult(CancellationToken token) {
  Complete(StateMachineTools::Exit());
  BubbleEvent(MainGameSessionRestartEvent());
  return SyncReloadState::RunningForResult(std::move(token));
}

}  // namespace Common::Sync
