#pragma once
#include "base/Event.h"
#include "base/Task.h"
#include "common/player/records/PlayerData.h"
#include "events/tournaments/api/TournamentData.h"

namespace Features::Tournaments {

/// Knows the tournament that the player takes part in, and keeps itself up to date while the map is shown.
class ITournamentService {
 public:
  virtual ~ITournamentService() = default;
  Event<> TournamentDataUpdated;
  /// None before the first change.
  virtual Ref<const TournamentData> CurrentTournamentData() const = 0;

  /// The rank that the player has seen last.
  virtual std::optional<std::int32_t> RecentRank() const = 0;
  /// Takes it from the board as it is now.
  virtual void UpdateRecentRank() = 0;

  /// There is a tournament, also while it loads, fails or is offline.
  virtual bool IsActive() const = 0;
  /// The flag is on and the screens are on the device.
  virtual bool IsFeatureAvailable() const = 0;
  /// The same, and the price of a level multiplies its points.
  virtual bool IsModeAvailable() const = 0;
  /// Nobody new comes onto the board.
  virtual bool IsJoinTimeReached() const = 0;
  virtual bool IsThresholdPassed() const = 0;
  virtual double GetSecondsTillFinish() const = 0;
  virtual double GetSecondsTillJoinTimeEnd() const = 0;

  virtual void SetTournamentOffline() = 0;
  /// Goes on asking until it is stopped or the run is over. With `isLoading` the screens show that.
  virtual Task<> StartFetchTournamentData(bool isLoading) = 0;
  virtual void StopFetchTournamentData() = 0;
  /// The prize is in the player's record, which is about to be saved.
  virtual void OnBonusCollected() = 0;
  /// The player has seen the end of the run.
  virtual void OnTournamentEnded(bool hasReward) = 0;
};

class ITournamentNotifier {
 public:
  virtual ~ITournamentNotifier() = default;
  /// The service has chosen a lucky card for a player who had none.
  Event<const Playfield::Data::Cards::CardValue&> RandomLuckyCardSelected;
};

// ---- what is due on the map
bool IsRequireShowRulesPopup(const ITournamentService& service, const Common::IUnmappedPlayerDataPart& player);
bool IsRequireAutomaticShowTournamentPopup(const ITournamentService& service,
                                           const Common::IUnmappedPlayerDataPart& player);
bool IsRequireShowLobbyBadgeTutorial(const ITournamentService& service, const Common::IUnmappedPlayerDataPart& player);
/// The player's own row shows no name yet.
bool IsSelfCompetitorNameEmpty(const ITournamentService& service);

}  // namespace Features::Tournaments
