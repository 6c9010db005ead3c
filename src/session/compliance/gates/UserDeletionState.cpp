/*
 * Erases a deleted account from the device while a loader is shown, then reloads the session. The
 * work runs in a fixed order: fetch a fresh device record, report the deletion, empty the player's
 * record, erase traces, drop credentials, and at last replace the device record that carries the
 * mark. The steps share the repositories, and a failure in one of them skips the rest and puts the
 * player's record back.
 */
#include "session/compliance/gates/UserDeletionState.h"

#include "base/FrameLoop.h"
#include "common/logging/LogManager.h"
#include "common/player/repositories/PlayerRepository.h"
#include "engine/app/Lifecycle.h"

namespace Features::Compliance {

using Common::RepositoryUpdateReason;

Task<bool> AccountEraser::DeleteData() {
  auto formerPlayer = _use.Player->Get();
  Ref<Common::UnsyncedData> freshDevice;
  try {
    // Fetched before anything is erased, so a failure here costs the player nothing.
    freshDevice = co_await _use.DefaultUnsynced->GetOrCreateUnsyncedData("");
    co_await ReportDeletion();
    co_await EmptyPlayerRecord();
    // The user's id is still readable because the old device record is replaced only at the end.
    DeleteTraces(_use.Unsynced->Get()->UserID);
    DeleteCredentials();  // late, as nothing brings them back
  } catch (const OperationCanceled&) {
    // Quitting during ReportDeletion ends up here. The player's record is untouched at that point,
    // so there is nothing to put back.
    throw;
  } catch (const std::exception&) {
    GetLogger<AccountEraser>()->Error("The account could not be taken off the device", std::current_exception());
    // Compares the objects, not their contents: a failure before the record was replaced needs no
    // update and no save. Traces that are already erased are not brought back.
    if (_use.Player->Get() != formerPlayer) {
      RepositoryUpdateReason replacement;
      replacement.IsReset = true;
      _use.Player->Update(formerPlayer, replacement);
      _use.Saves->RequestSave(true);
    }
    co_return false;
  }
  Update(*_use.Runtime, [](auto& runtime) {
    runtime.IsUserDeleteInSession = true;
    runtime.IsServicesInitialized = false;
  });
  _use.Unsynced->Update(freshDevice);
  _use.Saves->RequestSave(true);
  co_return true;
}

/// Comes while the device still knows the user. Where the session is over already, the event names nobody.
Task<> AccountEraser::ReportDeletion() {
  constexpr double kMostSeconds = 3;
  _use.Stream->SendAsyncByLogin(
      _use.Events->Create("gdpr_deletion_received").With("personalDataDeletionIsFinished", true));
  _use.Stream->Flush();
  // Waits up to 3 seconds for the events to leave when logged in; otherwise the limit is 0 and
  // unsent events hold nothing up.
  Deadline timeOut(_use.Authorization->IsLoggedIn(false) ? kMostSeconds : 0, Clock::Real);
  auto& lifecycle = Engine::Lifecycle::Current();
  co_await WaitUntil(
      [&] { return lifecycle.IsQuitting() || timeOut.IsOver() || !_use.ClientEvents->HasUnsentEvents(); });
  // Stops DeleteData before the player's record is emptied, so the mark stays for the next start.
  if (lifecycle.IsQuitting()) throw OperationCanceled();
}

Task<> AccountEraser::EmptyPlayerRecord() {
  co_await _use.Purifier->SetEmptyPlayerData(RepositoryUpdateReason::Delete());
  _use.Saves->RequestSave(true);
  // Rethrowing the store's failure sends DeleteData to its rollback before any trace or credential
  // is erased.
  if (auto failure = _use.MainStore->FailureOf(Common::PlayerRepository::Key)) std::rethrow_exception(failure);
}

void AccountEraser::DeleteCredentials() {
  for (auto& account : _use.SocialAccounts) account->SignOut();
  _use.SecureStorage->Clear();
  _use.InstallationToken->RemoveInstallationToken();
  _use.Authorization->RemoveContext();
}

void AccountEraser::DeleteTraces(const std::string& userId) {
  _use.MainStore->RemoveCopies();
  _use.Daily->Update(std::make_shared<Common::DailyData>());
  _use.Social->Update(std::make_shared<Common::SocialData>());
  _use.FeatureStore->RemoveAll();
  _use.ConfigurationStore->RemoveAll();
  for (auto& traces : _use.Traces) traces->Erase();
  _use.ClientEvents->ForgetUser(userId);
  _use.GameEvents->ForgetUser(userId);
  // Comes last here, so that entries logged by the steps above go as well.
  Common::LogManager::Clear();
}

Task<> UserDeletionState::OnInitialize(CancellationToken) {
  if (!_use.Unsynced->Get()->IsUserDeleted) {
    GoToPreviousState();
    return {};
  }
  // The loader takes this state's place: after a failure the chain goes on, and the next entry tries again.
  SharedTask<bool> deletion(_use.Eraser.Create()->DeleteData());
  // The loader gets both ways on, the reload for success and the way back for failure, with the
  // shared task whose result decides between them.
  Complete(GoTo(_use.Loader)
               .Forward()
               .WithPayload({GoTo(_use.Reload).WithoutPayload(), GoBack(), deletion, Common::LoaderType::Loading()}));
  return {};
}

}  // namespace Features::Compliance
