#pragma once
#include "common/rewards/RewardRecords.h"
#include "framework/controllers/Controller.h"

namespace Features::Modes {

struct ModeBonusEventData {
  std::string BonusType;  ///< "mode2_free_rounds"
  Common::RewardListData RewardListData;
};
/// Reports the bonus of a mode's introduction.
class TutorialBonusEventSenderController : public Controller<ModeBonusEventData> {};

}  // namespace Features::Modes
