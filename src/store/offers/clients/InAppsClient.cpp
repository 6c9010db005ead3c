#include "store/offers/clients/InAppsClient.h"

#include "base/Log.h"

namespace Zeb::InApps {

namespace {

// The same records under the names that they have in the service's answers.

struct SkuUnitDto : SkuUnit {
  static void Describe(Fields<SkuUnitDto>& f) {
    f("skuId", &SkuUnit::Id);
    f("additionalData", &SkuUnit::AdditionalData);
  }
};

struct BonusDto : Bonus {
  std::vector<SkuUnitDto> Units;

  static void Describe(Fields<BonusDto>& f) {
    f("id", &Bonus::Id);
    f("idempotenceId", &Bonus::IdempotenceId);
    f("bonusTypeId", &Bonus::Type);
    f("activeFromTs", &Bonus::ActiveFrom);
    f("activeToTs", &Bonus::Expiration);
    f("createdTs", &Bonus::Created);
    f("additionalData", &Bonus::AdditionalData);
    f("skuUnits", &BonusDto::Units);
  }

  Bonus ToModel() const {
    Bonus model = *this;
    model.SkuUnits.assign(Units.begin(), Units.end());
    return model;
  }
};

struct InAppDto : InApp {
  std::map<std::string, std::map<std::string, BonusDto>> BonusDtos;

  static void Describe(Fields<InAppDto>& f) {
    f("action", &InApp::Action);
    f("bonuses", &InAppDto::BonusDtos);
    f("contentType", &InApp::ContentType);
    f("event", &InApp::Event);
    f("expiration", &InApp::Expiration);
    f("group", &InApp::Group);
    f("id", &InApp::Id);
    f("priority", &InApp::Priority);
    f("trigger", &InApp::Trigger);
    f("type", &InApp::Type);
    f("viewCount", &InApp::ViewCount);
    f("data", &InApp::DataJson);
  }

  InApp ToModel() const {
    InApp model = *this;
    for (auto& [action, bonuses] : BonusDtos) {
      auto& converted = model.Bonuses[action];
      for (auto& [key, bonus] : bonuses) converted[key] = bonus.ToModel();
    }
    return model;
  }
};

struct ActionResultDto {
  BonusDto UserBonus;
  std::vector<Reward> RewardResults;

  static void Describe(Fields<ActionResultDto>& f) {
    f("userBonus", &ActionResultDto::UserBonus);
    f("rewardResults", &ActionResultDto::RewardResults);
  }
};

struct ActionDto {
  std::string Action;
  std::int32_t Value = 0;

  static void Describe(Fields<ActionDto>& f) {
    f("action", &ActionDto::Action);
    f("value", &ActionDto::Value);
  }
};

struct DynamicInAppData {
  std::int32_t CtaId = 0, ActionId = 0;
  std::string Value;

  static void Describe(Fields<DynamicInAppData>& f) {
    f("ctaId", &DynamicInAppData::CtaId);
    f("actionId", &DynamicInAppData::ActionId);
    f("value", &DynamicInAppData::Value);
  }
};

struct UserActionDto {
  DynamicInAppData Data;
  static void Describe(Fields<UserActionDto>& f) { f("dynamicInAppData", &UserActionDto::Data); }
};

struct ViewedDto {
  std::vector<std::int64_t> InAppIds;
  static void Describe(Fields<ViewedDto>& f) { f("inAppIds", &ViewedDto::InAppIds); }
};

}  // namespace

using Http::UriUtil::Encode;

Task<std::vector<InApp>> InAppsClient::GetMessages(std::string path, CancellationToken token) {
  auto texts = co_await Get<std::optional<std::vector<JsonText>>>(CompleteUrl(path), std::move(token));
  std::vector<InApp> messages;
  for (auto& text : texts.value_or(std::vector<JsonText>())) {
    try {
      messages.push_back(Http::DtoFormatter::Cast<InAppDto>(text).ToModel());
    } catch (const Http::DtoFormatterException&) {
      GetLogger<InAppsClient>()->Warning("A message can't be read", std::current_exception());
    }
  }
  co_return messages;
}

Task<std::vector<InApp>> InAppsClient::GetInApps(CancellationToken token) { return GetMessages("/", std::move(token)); }

Task<std::vector<InApp>> InAppsClient::GetInAppsByIds(const std::vector<std::int64_t>& ids, CancellationToken token) {
  std::string query;
  for (auto id : ids) query += (query.empty() ? "id=" : "&id=") + std::to_string(id);
  return GetMessages("/?" + query, std::move(token));
}

Task<std::vector<InApp>> InAppsClient::GetInAppsForEvent(std::string_view eventName, CancellationToken token) {
  return GetMessages("events/" + Encode(eventName) + "/", std::move(token));
}

Task<std::vector<InApp>> InAppsClient::GetInAppsForEvent(std::string_view eventName, std::string_view eventValue,
                                                         CancellationToken token) {
  return GetMessages("events/" + Encode(eventName) + "/?eventValue=" + Encode(eventValue), std::move(token));
}

Task<> InAppsClient::SetInAppsAsViewedByIds(std::vector<std::int64_t> ids, CancellationToken token) {
  return Post<void>(CompleteUrl("viewed/"), ViewedDto{std::move(ids)}, std::move(token));
}

Task<std::optional<ActionResult>> InAppsClient::SendUserReaction(std::int64_t id, std::string action,
                                                                 std::int32_t actionValue, CancellationToken token) {
  auto answer = co_await Post<std::optional<ActionResultDto>>(
      CompleteUrl(std::to_string(id) + "/action/"), ActionDto{std::move(action), actionValue}, std::move(token));
  if (!answer) co_return std::nullopt;
  co_return ActionResult{answer->UserBonus.ToModel(), std::move(answer->RewardResults)};
}

Task<> InAppsClient::LogUserReaction(std::int64_t id, std::int32_t ctaId, std::int32_t actionId, std::string value,
                                     CancellationToken token) {
  return Post<void>(CompleteUrl(std::to_string(id) + "/userAction/"),
                    UserActionDto{{ctaId, actionId, std::move(value)}}, std::move(token));
}

}  // namespace Zeb::InApps
