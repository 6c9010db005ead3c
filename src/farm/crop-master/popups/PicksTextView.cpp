/*
 * Shows a number from 0 to 99 as one or two digit pictures, with a translated label that is set
 * once the translation has arrived.
 */
#include "farm/crop-master/popups/PicksTextView.h"

#include "base/Errors.h"

namespace Features::CropMaster {

void PicksTextView::Describe(Fields<PicksTextView>& f) {
  f("_firstDigit", &PicksTextView::_firstDigit);
  f("_secondDigit", &PicksTextView::_secondDigit);
  f("_picksLabel", &PicksTextView::_picksLabel);
  f("_digits", &PicksTextView::_digits);
}

Task<> PicksTextView::Init(int picksCount, Common::LocalizationConstantData picksLabel) {
  if (picksCount < 0 || picksCount > 99) {
    throw ArgumentOutOfRange("number", std::to_string(picksCount), "Should be in range [0, 99].");
  }
  bool hasTwoDigits = picksCount > 9;
  // For 42 the pictures are 4 and 2. For 7 the first is 7 and the second is hidden, so there's no
  // leading zero.
  _firstDigit->SetPicture(_digits.at(size_t(hasTwoDigits ? picksCount / 10 : picksCount)));
  _secondDigit->Owner().SetActive(hasTwoDigits);
  if (hasTwoDigits) _secondDigit->SetPicture(_digits.at(size_t(picksCount % 10)));
  auto text = co_await GetTranslation(std::move(picksLabel), {picksCount});
  _picksLabel->Set(std::move(text));
}

}  // namespace Features::CropMaster
