#include "session/sync/api/PlayerMetaData.h"

void Common::PlayerMetaData::Describe(Fields<PlayerMetaData>& f) {
  f("UUID", &PlayerMetaData::UUID);
  f("time", &PlayerMetaData::Timestamp);
  f("credits", &PlayerMetaData::Credits);
  f("Gems", &PlayerMetaData::Gems);
  f("level", &PlayerMetaData::Level);
  f("glade", &PlayerMetaData::Glade);
  f("vip", &PlayerMetaData::Vip);
  f("benefitPoints", &PlayerMetaData::BenefitPoints);
  f("league", &PlayerMetaData::League);
  f("GDPRVersionAccepted", &PlayerMetaData::GDPRVersionAccepted);
  f("pc", &PlayerMetaData::PurchaseCount);
  f("dqc", &PlayerMetaData::DiceQuestCount);
  f("MyFarmProgressSum", &PlayerMetaData::MyFarmProgressSum);
}
