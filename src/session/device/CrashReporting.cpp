#include "session/device/CrashReporting.h"

#include <fmt/format.h>

#include "common/logging/LogManager.h"

namespace Features::Device {

using Engine::ErrorReport;

static std::vector<Engine::ErrorAttachment> GetErrorAttachments(const ErrorReport& report, const std::string& build) {
  constexpr size_t kCrashLogBytes = 1'048'576, kErrorLogBytes = 10'240;
  GetLogger<AppCenterCrashService>()->Debug(report.IsCrash ? "Start attachment creation for Crash"
                                                           : "Start attachment creation for Error");
  std::string log;
  try {
    log = report.IsCrash ? Common::LogManager::GetBackupLogs(kCrashLogBytes)
                         : Common::LogManager::GetLogs(kErrorLogBytes);
  } catch (const Error& error) {
    log = std::string("Unable to read logs \n") + error.what();
  }
  return {{"buildInfo.txt", build}, {report.IsCrash ? "Backuplogs.log" : "logs.log", std::move(log)}};
}

static std::string LineOf(const ErrorReport& report) {
  return fmt::format(" isCrash {} errorReportId {}", report.IsCrash, report.Id);
}

void AppCenterCrashService::Setup() {
  auto build = _use.DevSettings->BuildInfoMonitor()->CurrentValue();
  auto description =
      ToJson(Common::OrderedMap<std::string, std::string>{{"branch", build->BranchName},
                                                          {"buildJob", build->BuildJobName},
                                                          {"number", std::to_string(build->BuildNumber)}});

  auto& kit = *_use.Kit;
  kit.GetErrorAttachments = [description](const ErrorReport& report) {
    return GetErrorAttachments(report, description);
  };
  _sending =
      kit.SendingErrorReport.Subscribe([this](auto& report) { _logger->Debug("SendingErrorReport" + LineOf(report)); });
  _sent = kit.SentErrorReport.Subscribe([this](auto& report) { _logger->Debug("SentErrorReport" + LineOf(report)); });
  _failed = kit.FailedToSendErrorReport.Subscribe([this](auto& report, auto& reason) {
    _logger->Debug("FailedToSendErrorReport" + LineOf(report) + " Exception Message " + reason);
  });
  _started = kit.Started.Subscribe(this, &AppCenterCrashService::TrySendPreviousSessionCrashReport);
}

void AppCenterCrashService::TrySendPreviousSessionCrashReport() {
  auto level = _use.History->Get();
  if (auto crash = _use.Kit->LastCrashReport()) {
    _logger->Debug("Last Crash:" + LineOf(*crash));
    _use.Stream->SendAsync(_use.Events->Create("last_session_contains_crash"));
    if (level->AppCrashedInLevel) SendLevelCrash(*level);
  }
  if (level->AppCrashedInLevel) Update(*_use.History, [](auto& history) { history.AppCrashedInLevel = false; });
}

void AppCenterCrashService::SendLevelCrash(const Playfield::Repository::PlayfieldHistoryData& level) {
  _use.Stream->SendAsync(_use.Events->Create("level_ended_crash")
                             .With("mode", level.Mode)
                             .With("deck_constraint", level.DeckConstraint)
                             .With("has_ladder", level.HasLadder)
                             .With("has_bomb", level.HasBomb)
                             .With("has_challenge", level.HasChallenge)
                             .With("has_changer", level.HasChanger)
                             .With("has_frog", level.HasFrog)
                             .With("has_mouse", level.HasMouse)
                             .With("has_rope", level.HasRope)
                             .With("has_zav", level.HasZav)
                             .With("has_scrolling", level.HasScrolling)
                             .With("has_squirrel", level.HasSquirrel)
                             .With("has_surprise", level.HasSurprise)
                             .With("is_alternative", level.IsAlternative)
                             .With("is_free", level.IsFree)
                             .With("is_piggy", level.IsPiggy)
                             .With("level_cost", level.LevelCost)
                             .With("lucky_cards", level.LuckyCards)
                             .With("playfield_constraint", level.PlayfieldConstraint)
                             .With("tournament_level", level.TournamentLevel)
                             .With("actual_level_cost", level.ActualLevelCost)
                             .With("carrot_cards_received", level.CarrotCardsReceived)
                             .With("gems_balance_start", level.GemsBalanceStart)
                             .With("has_add_cards", level.HasAddCards)
                             .With("has_bigcards", level.HasBigCard)
                             .With("has_codebreaker", level.HasCodeBreaker)
                             .With("has_wild_cards", level.HasWildCards)
                             .With("is_replayed_level", level.IsReplayedLevel)
                             .With("is_tutorial_level", level.IsTutorialLevel)
                             .With("level_config_id", level.LevelConfigId)
                             .With("rv_is_active", level.RvIsActive)
                             .With("simulator_decks_used", level.SimulatorDecksUsed)
                             .With("carrots_in_streak_meter", level.CarrotsInStreakMeter)
                             .With("level", level.Level)
                             .With("level_idx", level.LevelIdx)
                             .With("map_idx", level.MapIdx)
                             .With("crop_idx", level.CropIdx)
                             .With("used_plus5", level.MaxCostSeenPlus5)
                             .With("used_wilds", level.MaxCostSeenWild));
}

Task<> AppCenterInitController::Running(CancellationToken) {
  auto loading = _content->Load<Engine::FileData>("AppCenterSettings");
  auto file = co_await loading;
  _service->Setup();
  _kit->Start(ParseJson<std::map<std::string, std::string>>(file->Text)["AppSecret"]);
}

Task<> InitAppCenterController::Running(CancellationToken) {
  _kit->SetUserId(_device->Get()->UserID);
  _kit->ReportUnhandledExceptions();
  Listen(_session->UserChanged, [this](const std::string& userId) { _kit->SetUserId(userId); });
  return {};
}

}  // namespace Features::Device
