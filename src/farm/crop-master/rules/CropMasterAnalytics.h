/*
 * Offers one call for each thing worth reporting about crates: progress, intro, popups and the
 * mini-game. Events that carry nothing but a name go through Send, while those with fields are
 * built in the source file. The class keeps no state between calls, so the caller decides when and
 * how often something is reported.
 */
#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "common/rewards/Transactions.h"
#include "farm/crop-master/rules/CropMasterData.h"

namespace Features::CropMaster {

/// What the game reports about crates and their prizes.
class CropMasterAnalytics : public Object {
 public:
  CropMasterAnalytics(Ref<Common::IAnalyticsStream> stream, Ref<Common::CommonEventFactory> events,
                      Ref<Common::IUserOnlineStatusProvider> online)
      : _stream(std::move(stream)), _events(std::move(events)), _online(std::move(online)) {}

  void TrackProgress(const CropProgressionData& progression);
  void TrackIntroImpression(const std::string& impressionId);
  void TrackIntroClick(const std::string& impressionId);
  void TrackEndOfCropPopup(Common::MainMapLevelNumber latestLevel);
  void TrackCompleteCropPopup(const CropProgressionData& progression);
  // The two clicks are the two ways out of the completed crop's popup: playing again or opening
  // the crate.
  void TrackCompleteCropPopupReplayClicked() { Send("star_chase_replay_clicked"); }
  void TrackCompleteCropPopupStartMiniGameClicked() { Send("star_chase_minigame_start"); }
  void TrackMiniGameBonus(CrateType crate, int pickCount, const Common::RewardList& rewards);
  void TrackMiniGameFinished(CrateType crate);
  void TrackInfoPopupImpression() { Send("star_chase_info_popup_appeared"); }
  void TrackHowToBeACropMasterPopupImpression() { Send("star_chase_how_to_appeared"); }

 private:
  void Send(const char* name) { _stream->SendAuthorized(_events->Create(name)); }

  Ref<Common::IAnalyticsStream> _stream;
  Ref<Common::CommonEventFactory> _events;
  // Read only for the bonus event, which tells whether the player was online.
  Ref<Common::IUserOnlineStatusProvider> _online;
};

}  // namespace Features::CropMaster
