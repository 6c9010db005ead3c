/*
 * Builds and animates the rows that explain how points are earned. Both popups pass their trigger
 * list to MakeTrigger, which creates a row from the matching template and keeps a separate link to
 * the lucky card, whose extra button and animations the plain rows lack. The rules popup lays its
 * rows out by arithmetic and reveals them one by one, while the info popup puts them into ready
 * slots and animates them together. SetupTriggers has to run before the show methods, which walk
 * the rows it stored.
 */
#include "events/tournaments/api/TournamentTriggerViews.h"

#include "common/animation/AnimatorTasks.h"
#include "engine/scene/LinkFields.h"

namespace Features::Tournaments {

using namespace Common;

void TournamentLuckyCardView::Describe(Fields<TournamentLuckyCardView>& f) {
  f("_rankImage", &TournamentLuckyCardView::_rankImage);
  f("_smallRankImage", &TournamentLuckyCardView::_smallRankImage);
}

// ---- triggers

void TournamentTriggerView::Describe(Fields<TournamentTriggerView>& f) {
  f("_energyAmountText", &TournamentTriggerView::_energyAmountText);
  f("_showAnimation", &TournamentTriggerView::_showAnimation);
  f("_triggerButton", &TournamentTriggerView::_triggerButton);
}

void TournamentTriggerView::OnCreated() {
  // The button is optional; without it OnTriggerClick is never raised from here.
  if (_triggerButton) Bind(_triggerButton, OnTriggerClick);
}

void TournamentTriggerView::SetTrigger(const TriggerConfiguration& trigger) {
  _triggerType = trigger.TriggerType;
  // 5 points read "+5".
  _energyAmountText->Set("+" + std::to_string(trigger.Points));
}

Task<> TournamentTriggerView::Show(CancellationToken token) const {
  // The rules popup leaves its rows inactive, so the node is switched on before its animation is
  // started.
  Owner().SetActive(true);
  return PlayAsync(_showAnimation, "show", std::move(token));
}

void TournamentLuckyCardTriggerView::Describe(Fields<TournamentLuckyCardTriggerView>& f) {
  using T = TournamentLuckyCardTriggerView;
  f.Base<TournamentTriggerView>();
  f("_changeLuckyCardButton", &T::_changeLuckyCardButton);
  f("_blackCard", &T::_blackCard);
  f("_redCard", &T::_redCard);
  f("_triggerIcon", &T::_triggerIcon);
}

void TournamentLuckyCardTriggerView::OnCreated() {
  // The base binds the trigger button; without this call OnTriggerClick would stay silent on the
  // lucky card.
  TournamentTriggerView::OnCreated();
  Bind(_changeLuckyCardButton, ChangeLuckyCardClicked);
}

void TournamentLuckyCardTriggerView::SetupCards(const LuckyCardSpritesConfig& sprites) const {
  _redCard->SetCardFront(sprites.BigRedSprite, sprites.SmallRedSprite);
  _blackCard->SetCardFront(sprites.BigBlackSprite, sprites.SmallBlackSprite);
}

Task<> TournamentLuckyCardTriggerView::PlayRandomSelectCardAnimation(CancellationToken token) const {
  return PlayAsync(_triggerIcon, "TriggerIconBlend", std::move(token));
}

Task<> TournamentLuckyCardTriggerView::PlayShowCardsAnimation(CancellationToken token) const {
  return PlayAsync(_triggerIcon, "TriggerIconShow", std::move(token));
}

// Creates the row for one trigger and returns it as the common base. The luckyCard link is written
// only for a LuckyCard trigger, so it stays empty when the list has none; with two of them the
// last would win.
static TournamentTriggerView& MakeTrigger(const TournamentTriggerTemplates& templates,
                                          const TriggerConfiguration& trigger, Engine::Node& parent,
                                          Engine::Link<TournamentLuckyCardTriggerView>& luckyCard) {
  if (trigger.TriggerType == TournamentTriggerType::LuckyCard) {
    luckyCard = templates.LuckyCard.MakeUnder(parent);
    luckyCard->SetTrigger(trigger);
    return *luckyCard;
  }
  auto& made = templates.Common.MakeUnder(parent);
  made.SetTrigger(trigger);
  return made;
}

// ---- the rules

void TournamentRulesPopupView::ViewConfig::Describe(Fields<ViewConfig>& f) {
  f("TriggersSpacing", &ViewConfig::TriggersSpacing);
  f("TriggerHeight", &ViewConfig::TriggerHeight);
  f("BackgroundMinHeight", &ViewConfig::BackgroundMinHeight);
  f("BackgroundExpand", &ViewConfig::BackgroundExpand);
  f("TopTextMinPosY", &ViewConfig::TopTextMinPosY);
  f("TopTextTwoTriggersPosY", &ViewConfig::TopTextTwoTriggersPosY);
  f("TopTextThreeTriggersPosY", &ViewConfig::TopTextThreeTriggersPosY);
}

void TournamentRulesPopupView::Describe(Fields<TournamentRulesPopupView>& f) {
  using T = TournamentRulesPopupView;
  f.Base<TournamentStateBaseView>();
  f("_triggersRootTransform", &T::_triggersRootTransform);
  f("_flag", &T::_flag);
  f("_hint", &T::_hint);
  f("_backgroundRect", &T::_backgroundRect);
  f("_timer", &T::_timer);
  f("_separators", &T::_separators);
  f("_viewConfig", &T::_viewConfig);
}

// Centres the column on its root. With the default sizes a step is 150 + 55 = 205, so three
// triggers lie at 205, 0 and -205. Rows are added to _triggers without clearing it, so call this
// once per popup.
void TournamentRulesPopupView::SetupTriggers(const TournamentTriggerTemplates& templates,
                                             const TournamentTriggers& triggers) {
  auto& config = _viewConfig;
  int count = int(triggers.size());
  float step = config.TriggerHeight + config.TriggersSpacing;
  for (int i = 0; i < count; ++i) {
    auto& trigger = MakeTrigger(templates, triggers[size_t(i)], *_triggersRootTransform, _luckyCardTrigger);
    trigger.Owner().SetAnchoredPosition({0, step * float(count - 1) / 2 - float(i) * step});
    // Hidden until ShowTriggers comes to it.
    trigger.Owner().SetActive(false);
    _triggers.push_back(trigger);
  }
  for (int i = 0; i < int(_separators.size()); ++i) {
    // A separator lies halfway between two rows: for three triggers at 102.5 and -102.5. One fewer
    // than the rows is needed, and the rest are switched off.
    _separators[size_t(i)]->SetActive(i < count - 1);
    _separators[size_t(i)]->SetAnchoredPosition({0, step * (float(count) / 2 - 1 - float(i))});
  }
  // The first row is covered by the minimum height and each further one adds 150 + 50: 220 for one
  // trigger, 420 for two, 620 for three.
  float height = config.BackgroundMinHeight + float(count - 1) * (config.TriggerHeight + config.BackgroundExpand);
  _backgroundRect->SetSize({_backgroundRect->Size().x, height});
  // Four or more triggers keep the position meant for three.
  float hint = count > 2   ? config.TopTextThreeTriggersPosY
               : count > 1 ? config.TopTextTwoTriggersPosY
                           : config.TopTextMinPosY;
  _hint->SetAnchoredPosition({_hint->AnchoredPosition().x, hint});
}

Task<> TournamentRulesPopupView::ShowTriggers(CancellationToken token) {
  // Walks a copy, as the coroutine is suspended between rows and _triggers could change meanwhile.
  // A row starts only when the one before has finished.
  for (auto triggers = _triggers; auto& trigger : triggers) co_await trigger->Show(token);
}

// ---- the info

void TournamentInfoPopupView::Describe(Fields<TournamentInfoPopupView>& f) {
  using T = TournamentInfoPopupView;
  f.Base<ClosableWindow>();
  f("_triggerContainers", &T::_triggerContainers);
  f("_modesIndicator", &T::_modesIndicator);
  f("_gotItButton", &T::_gotItButton);
}

void TournamentInfoPopupView::OnCreated() {
  ClosableWindow::OnCreated();
  Bind(_gotItButton, OnClose);
}

void TournamentInfoPopupView::SetupTriggers(const TournamentTriggerTemplates& templates,
                                            const TournamentTriggers& triggers) {
  // With four triggers and three slots the fourth is dropped; with two triggers the third slot is
  // switched off. A lucky card beyond the last slot isn't created, and its link stays empty.
  size_t count = std::min(triggers.size(), _triggerContainers.size());
  for (size_t i = 0; i < _triggerContainers.size(); ++i) _triggerContainers[i]->SetActive(i < count);
  for (size_t i = 0; i < count; ++i) {
    _triggers.push_back(MakeTrigger(templates, triggers[i], *_triggerContainers[i], _luckyCardTrigger));
  }
}

Task<> TournamentInfoPopupView::PlayEnergyShowAnimation(CancellationToken token) {
  std::vector<Task<>> shows;
  for (auto& trigger : _triggers) shows.push_back(trigger->Show(token));
  // Runs along with the row's own show animation, on the separate _triggerIcon animator.
  if (_luckyCardTrigger) shows.push_back(_luckyCardTrigger->PlayShowCardsAnimation(token));
  return WhenAll(std::move(shows));
}

}  // namespace Features::Tournaments
