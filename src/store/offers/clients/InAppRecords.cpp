#include "store/offers/clients/InAppRecords.h"

namespace Zeb::InApps {

void SkuUnit::Describe(Fields<SkuUnit>& f) {
  f("Id", &SkuUnit::Id);
  f("AdditionalData", &SkuUnit::AdditionalData);
}

void Bonus::Describe(Fields<Bonus>& f) {
  f("Id", &Bonus::Id);
  f("IdempotenceId", &Bonus::IdempotenceId);
  f("Type", &Bonus::Type);
  f("ActiveFrom", &Bonus::ActiveFrom);
  f("Expiration", &Bonus::Expiration);
  f("Created", &Bonus::Created);
  f("AdditionalData", &Bonus::AdditionalData);
  f("SkuUnits", &Bonus::SkuUnits);
}

void InApp::Describe(Fields<InApp>& f) {
  f("Action", &InApp::Action);
  f("Bonuses", &InApp::Bonuses);
  f("ContentType", &InApp::ContentType);
  f("Event", &InApp::Event);
  f("Expiration", &InApp::Expiration);
  f("Group", &InApp::Group);
  f("Id", &InApp::Id);
  f("Priority", &InApp::Priority);
  f("Trigger", &InApp::Trigger);
  f("Type", &InApp::Type);
  f("ViewCount", &InApp::ViewCount);
  f("DataJson", &InApp::DataJson);
}

void Reward::Describe(Fields<Reward>& f) {
  f("skuId", &Reward::SkuId);
  f("statusCode", &Reward::StatusCode);
  f("status", &Reward::Status);
  f("result", &Reward::Result);
}

}  // namespace Zeb::InApps
