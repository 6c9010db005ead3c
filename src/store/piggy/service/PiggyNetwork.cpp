#include "store/piggy/service/PiggyNetwork.h"

namespace Features::Piggy {

void PiggyMessageData::Describe(Fields<PiggyMessageData>& f) {
  f("startTs", &PiggyMessageData::StartTimestamp);
  f("endTs", &PiggyMessageData::EndTimestamp);
  f("balance", &PiggyMessageData::Balance);
  f("capReached", &PiggyMessageData::IsCapReached);
  f("appearanceId", &PiggyMessageData::AppearanceId);
}

void PiggyFreemiumStatus::Describe(Fields<PiggyFreemiumStatus>& f) { f("available", &PiggyFreemiumStatus::Available); }

void PiggyStatusResponse::Describe(Fields<PiggyStatusResponse>& f) {
  f.Base<PiggyMessageData>();
  f("hadActive", &PiggyStatusResponse::HadActive);
  f("paymentPageTypeId", &PiggyStatusResponse::PaymentPageTypeId);
  f("freemium", &PiggyStatusResponse::FreemiumStatus);
}

void PiggyPromotionResponse::Describe(Fields<PiggyPromotionResponse>& f) {
  f("assetBannerId", &PiggyPromotionResponse::AssetBannerId);
  f("goodDeal", &PiggyPromotionResponse::IsGoodDeal);
}

void PiggyFreemiumCollectResponse::Describe(Fields<PiggyFreemiumCollectResponse>& f) {
  f("creditAmount", &PiggyFreemiumCollectResponse::CreditAmount);
}

void PiggyCalculateBalanceRequest::Describe(Fields<PiggyCalculateBalanceRequest>& f) {
  f("id", &PiggyCalculateBalanceRequest::LevelEndedId);
  f("level", &PiggyCalculateBalanceRequest::Level);
  f("payout", &PiggyCalculateBalanceRequest::Payout);
  f("mode", &PiggyCalculateBalanceRequest::Mode);
}

void PiggyCalculateBalanceResponse::Describe(Fields<PiggyCalculateBalanceResponse>& f) {
  f("balance", &PiggyCalculateBalanceResponse::Balance);
}

}  // namespace Features::Piggy
