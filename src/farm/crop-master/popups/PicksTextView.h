#pragma once
#include "common/localization/Localization.h"
#include "engine/graphics/Sprite.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"

namespace Features::CropMaster {

/// A number of up to two large digits, and what it counts below it.
class PicksTextView : public Engine::Component {
 public:
  /// The label takes the number as its argument.
  Task<> Init(int picksCount, Common::LocalizationConstantData picksLabel);
  static void Describe(Fields<PicksTextView>& f);

 private:
  Engine::Link<Engine::Image> _firstDigit, _secondDigit;
  Engine::Link<Engine::Text> _picksLabel;
  std::vector<Engine::Sprite> _digits;
};

}  // namespace Features::CropMaster
