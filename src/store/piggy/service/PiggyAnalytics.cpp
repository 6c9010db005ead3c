#include "store/piggy/service/PiggyAnalytics.h"

#include "base/EnumNames.h"
#include "common/analytics/EventExtensions.h"
#include "common/analytics/EventFields.h"
#include "common/player/queries/CropQueries.h"
#include "common/texts/UpperCaseGuid.h"

namespace Features::Piggy {

static constexpr auto kFeatureName = "piggy";

EventStream::Event PiggyAnalytics::Impression(const char* name) const {
  return _use.Events->CreateImpression(kFeatureName, name)
      .With(Common::ImpressionEventFields::AppearanceId, _use.Progress->Get()->AppearanceId);
}

void PiggyAnalytics::SendPiggyOnMapTutorialEvent() const {
  _use.Stream->SendAuthorized(
      _use.Events->CreateImpressionClick(kFeatureName, "piggy_tutorial")
          .With(Common::ImpressionEventFields::AppearanceId, _use.Progress->Get()->AppearanceId));
}

void PiggyAnalytics::SendPiggyImpressionEvent(PiggyPopupRequestSource source) const {
  auto record = _use.Progress->Get();
  bool isFirst = record->IsFirstImpression;
  auto event = Impression("piggy_impression");
  auto add = [&](const char* field, const auto& value) {
    event = Common::AddImpressionAdditionalData(std::move(event), field, value);
  };
  add("piggy_minutes_left", std::int64_t(_use.Facade->GetEventTimeLeft() / 60'000));
  add("trigger", ToText(source));
  add("is_active", _use.Facade->IsPiggyActive());
  add("is_full", record->IsCapReached);
  add("piggy_end_date", record->EndTimestamp / 1000);
  add("is_first_impression", isFirst);

  if (isFirst) Common::Update(*_use.Progress, [](auto& stored) { stored.IsFirstImpression = false; });
  _use.Stream->SendAuthorized(std::move(event));
  if (isFirst) _use.Stream->Flush();
}

void PiggyBonusAnalytics::SendBonusEvent(const Common::ShopProduct& product, const std::string& transactionTicket,
                                         const std::optional<std::string>& appearanceId) const {
  auto player = _use.Player->Get();
  auto event = _use.Events->Create("bonus")
                   .With(Common::CommonEventFields::SourceUuid, appearanceId)
                   .With(Common::ImpressionEventFields::AppearanceId, appearanceId);
  event = Common::AddBonusDataEvent(std::move(event), _use.Online->IsOnline(), "piggy_bonus");
  event = Common::AddPlayerIdentifiersData(std::move(event), _use.Time->GetCurrentTime(), _use.Unsynced->Get()->UUID,
                                           _use.Attribution->AppsflyerId);
  event.With(Common::PlayerDataEventFields::BoardId, Common::NewUpperCaseGuid())
      .With(Common::PlayerDataEventFields::Level, Common::GetLatestLevel(*player, *player).Number())
      .With(Common::BonusEventFields::TransactionTicket, transactionTicket)
      .With("new_credit_balance", player->Credits)
      .With("level_cost", _use.LevelCost->GetLastLevelCostInCredits())
      .With(Common::BonusEventFields::Rewards, Common::GetRewardListData(Common::GetRewardsDictionary(product)));
  _use.Stream->SendAuthorized(std::move(event));
}

}  // namespace Features::Piggy
