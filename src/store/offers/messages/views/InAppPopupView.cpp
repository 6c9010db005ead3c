/*
 * Fills a message's popup with its texts, buttons, rewards and countdown. The skin has to be
 * applied first, because CollectDynamicFields and InitView both look at what it has switched on.
 * The keys collected tell the caller which values to pass to InitView as dynamic fields. InitView
 * also loads the word for days that SetTimerText uses, so the countdown belongs after it.
 */
#include "store/offers/messages/views/InAppPopupView.h"

#include "common/finance/RewardTexts.h"
#include "common/localization/Localization.h"
#include "common/texts/StringFormat.h"
#include "common/time/TimeFormat.h"
#include "engine/ui/Image.h"
#include "presentation/localization/Terms.h"
#include "store/offers/api/IDynamicFieldDataProvider.h"

namespace Features::Offers {

void InAppPopupView::Describe(Fields<InAppPopupView>& f) {
  f.Base<ClosableWindow>();
  f("_animator", &InAppPopupView::_animator);
  f("_actionButtons", &InAppPopupView::_actionButtons);
  f("_linkButton", &InAppPopupView::_linkButton);
  f("_timerText", &InAppPopupView::_timerText);
  f("_labelText", &InAppPopupView::_labelText);
  f("_parameterizedLabelText", &InAppPopupView::_parameterizedLabelText);
  f("_inputText", &InAppPopupView::_inputText);
  f("_linkText", &InAppPopupView::_linkText);
  f("_externalConfigsText", &InAppPopupView::_externalConfigsText);
  f("_levelCostText", &InAppPopupView::_levelCostText);
  f("_informationText", &InAppPopupView::_informationText);
  f("_closeCorner", &InAppPopupView::_closeCorner);
  f("_rewards", &InAppPopupView::_rewards);
  f("_rewardCells", &InAppPopupView::_rewardCells);
}

void InAppPopupView::OnCreated() {
  ClosableWindow::OnCreated();
  // Kept in the order of _actionButtons, so that InitView can look up both by the same index.
  for (auto& button : _actionButtons) _actionButtonHeights.push_back(button->Owner().Size().y);
}

std::vector<std::string> InAppPopupView::CollectDynamicFields() const {
  std::vector<std::string> keys;
  if (_levelCostText->Owner().IsActive()) keys.push_back(DynamicFieldDataConsts::LevelCost);
  if (_externalConfigsText->Owner().IsActive()) keys.push_back(DynamicFieldDataConsts::MyFarmGrandPrize);
  return keys;
}

Task<> InAppPopupView::InitView(std::string information, InAppAssetsData assets,
                                std::map<std::string, std::string> dynamicFields) {
  _daysWord = co_await Common::GetTranslation(Common::Localization::CommonTerms::Common_Time_DaysShortcut);
  _informationText->Set(information);
  _inputText->Set(assets.InputTextData.Text());
  _parameterizedLabelText->Set(assets.ParameterizedLabelData.Text());
  _labelText->Set(assets.LabelData.Text());
  // The map is the function's own copy, and a key that it lacks yields an empty text here instead
  // of an error.
  _levelCostText->Set(dynamicFields[DynamicFieldDataConsts::LevelCost]);
  _externalConfigsText->Set(dynamicFields[DynamicFieldDataConsts::MyFarmGrandPrize]);

  InAppCtaButtonData link;
  link.ActionType = InAppActionType::URL;
  link.ActionData = assets.LinkData.ActionData;
  auto linkText = assets.LinkData.Text();
  // A label made of spaces is replaced by the link's own ActionData. If the text is still empty
  // after that, the button is switched off.
  _linkText->Set(Common::IsContainingSpacesOnly(linkText) ? link.ActionData : linkText);
  if (_linkText->Get().empty()) _linkButton->Owner().SetActive(false);  // the look has a place for one
  Bind(_linkButton, [this, link] { OnLink(link); });

  bool hasButton = false;
  for (auto& data : assets.ConvertToList()) {
    auto index = size_t(data.CtaIndex);
    // CtaIndex must name an existing button: at() throws for an index past the end, and also for a
    // negative one, which becomes huge as size_t.
    auto& button = *_actionButtons.at(index);
    // The border grows with the button: one that was 100 high at creation and that the skin made
    // 150 high gets a scale of 1.5.
    button.Owner().Get<Engine::Image>()->SetBorderScale(button.Owner().Size().y / _actionButtonHeights[index]);
    button.Owner().GetBelow<Engine::Text>()->Set(data.InAppCtaButtonData.Text());
    // The handler holds its own copy of the data, since the list in this loop is gone by the time
    // of a click.
    Bind(button, [this, data] { OnCta(data); });
    // Counts the buttons that the message has data for; the link button doesn't keep the close
    // corner away.
    hasButton |= button.Owner().IsActive();
  }
  if (!hasButton) _closeCorner->SetActive(true);
}

// Credits go to the front and the rest keep their order, so credits aren't the first to be cut
// when cells run out. With two cells, the rewards item A, credits, item B show as credits and item
// A.
void InAppPopupView::SetRewards(const Common::RewardList& rewards) {
  Common::RewardList shown;
  for (auto& reward : rewards)
    shown.insert(reward->Kind == Common::RewardSkuId::Credits ? shown.begin() : shown.end(), reward);
  for (size_t i = 0; i < _rewardCells.size(); ++i) {
    _rewardCells[i]->Owner().SetActive(i < shown.size());
    if (i >= shown.size()) continue;
    // A reward without an amount gives a null pointer here, and its cell gets an empty count.
    auto* counted = dynamic_cast<Common::RewardWithAmount*>(shown[i].get());
    _rewardCells[i]->Init(Common::ToItemViewSKU(shown[i]->Kind),
                          counted ? Common::GetRewardCountString(counted->Kind, counted->Amount) : "");
  }
}

void InAppPopupView::SetTimerText(double secondsLeft, std::string timerTemplate) {
  constexpr auto kPlace = InAppTimerData::TimerReplacement;
  auto time = Common::ToFormatTimeWithOptionalDays(Common::ToTimeSpan(secondsLeft), _daysWord);
  // Replaces each occurrence of the placeholder. The search goes on behind the inserted time, so
  // the inserted text is never searched itself.
  for (size_t at = 0; (at = timerTemplate.find(kPlace, at)) != timerTemplate.npos; at += time.size()) {
    timerTemplate.replace(at, kPlace.size(), time);
  }
  _timerText->Set(timerTemplate);
}

}  // namespace Features::Offers
