/*
 * Sends analytics events for the course of a video, from the click on a placement to the reward or
 * the failure. Initialize wires the service's and the listener's events to the handlers. Each
 * handler builds its event through the shared helpers, which add mediator, placement, segment and
 * counts, and passes it to Send. The click also leaves its time behind, from which the opening
 * works out the delay.
 */
#include "store/videos/analytics/VideoAdAnalytics.h"

#include <cmath>

#include "common/analytics/EventExtensions.h"
#include "common/analytics/EventFields.h"
#include "common/player/queries/VideoAdQueries.h"

namespace Common::VideoAdService {

Task<> VideoAdAnalytics::Initialize() {
  // Starts from an empty list, so that a second Initialize holds one set of subscriptions and not
  // two.
  _subscriptions.clear();  // the game may begin anew
  auto listen = [this](auto& event, auto handler) { _subscriptions.push_back(event.Subscribe(this, handler)); };
  listen(_use.Service->PlacementClick, &VideoAdAnalytics::OnPlacementClick);
  listen(_use.Service->Error, &VideoAdAnalytics::OnError);
  listen(_use.Service->UnfinishedVideo, &VideoAdAnalytics::OnUnfinishedVideo);
  listen(_use.Results->Opened, &VideoAdAnalytics::OnOpened);
  // Rewarded, not Closed, is the source of "watch_video_ad", so a video closed early is not
  // counted as watched.
  listen(_use.Results->Rewarded, &VideoAdAnalytics::OnRewarded);
  listen(_use.Results->Clicked, &VideoAdAnalytics::OnClicked);
  listen(_use.Results->FailedToShow, &VideoAdAnalytics::OnFailedToShow);
  return {};
}

void VideoAdAnalytics::OnPlacementClick(VideoAdPlacement placement) {
  _clickTime = _use.Time->GetCurrentTime();
  Send(CreateWithCounts("placement_click", placement));
}

void VideoAdAnalytics::OnError(VideoAdPlacement placement, const std::string& message) {
  Send(_use.Reports.Create("error_video_ad", placement).With("message", message));
}

void VideoAdAnalytics::OnUnfinishedVideo(VideoAdPlacement placement, std::int64_t startTime) {
  Send(_use.Reports.Create("unfinished_video_ad", placement).With(CommonEventFields::StartTimestamp, startTime));
}

void VideoAdAnalytics::OnOpened(const Wendmoor::AdInfo&) {
  // The clock's difference is scaled by 1000 and rounded to the nearest whole number: a click at
  // 10.0 and an opening at 12.346 send 2346.
  std::int64_t milliseconds = std::llround((_use.Time->GetCurrentTime() - _clickTime) * 1000);
  Send(_use.Reports.WithMediator(_use.Reports.Events->Create("video_ad_open_time"))
           .With("video_open_time", milliseconds));
}

void VideoAdAnalytics::OnRewarded(const Wendmoor::AdInfo& ad) {
  // The kit's callbacks carry only the placement's name, so it is turned back into the enum that
  // the helpers take.
  Send(CreateWithCounts("watch_video_ad", ToVideoAdPlacement(ad.PlacementName)), ad);
}

void VideoAdAnalytics::OnClicked(const Wendmoor::AdInfo& ad) {
  Send(CreateWithSegment("cta_inside_video_ad", ToVideoAdPlacement(ad.PlacementName)), ad);
}

void VideoAdAnalytics::OnFailedToShow(const Wendmoor::AdInfo& ad, const std::string& error) {
  Send(_use.Reports.Create("video_failed_video_ad", ToVideoAdPlacement(ad.PlacementName)).With("message", error), ad);
}

EventStream::Event VideoAdAnalytics::CreateWithSegment(const char* name, VideoAdPlacement placement) const {
  return _use.Reports.WithPlacement(AddSegmentId(_use.Reports.Events->Create(name), -1), placement);
}

// Builds on CreateWithSegment and adds the player's counters as they stand at the moment of
// sending, so the time of the call matters: the same placement may report other numbers after a
// video has been counted.
EventStream::Event VideoAdAnalytics::CreateWithCounts(const char* name, VideoAdPlacement placement) const {
  auto record = _use.Reports.Record->Get();
  return _use.Reports.WithAdsLeft(CreateWithSegment(name, placement)
                                      .With("placement_cap", GetPlacementCapAmount(*record, placement))
                                      .With("perday_amount", record->VideoPerDayAmount),
                                  placement);
}

void VideoAdAnalytics::Send(EventStream::Event event, const Wendmoor::AdInfo& ad) const {
  // Provider and tracking id tie the event to one particular advert. The one-argument Send does
  // the sending.
  Send(event.With("provider_name", ad.ProviderName).With("tracking_id", ad.TrackingId));
}

}  // namespace Common::VideoAdService
