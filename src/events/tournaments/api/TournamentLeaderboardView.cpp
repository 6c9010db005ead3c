/*
 * Shows the tournament's board, its rows and their prizes, and passes presses on them upwards as
 * events. ShowCompetitors stores competitors and names, then gives the board callbacks that make
 * rows and fill them by index. A press on a decoration travels from the prize item through its row
 * to the view, carrying the decoration's number and the node a tooltip can point at. Queries about
 * decorations work on the stored list, those about sight on the rows that exist. The Describe
 * methods tie field names to members.
 */
#include "events/tournaments/api/TournamentLeaderboardView.h"

#include "common/numbers/ScientificNotation.h"
#include "engine/input/Input.h"
#include "engine/scene/LinkFields.h"
#include "events/contests/api/CompetitorNames.h"

namespace Features::Tournaments {

using namespace Common;

void TournamentStateBaseView::Describe(Fields<TournamentStateBaseView>& f) {
  f.Base<UIWindow>();
  f("_okButton", &TournamentStateBaseView::_okButton);
}

void TournamentStateBaseView::OnCreated() {
  UIWindow::OnCreated();
  if (_okButton) Bind(_okButton, OkClicked);
}

void TournamentTooltipBase::Describe(Fields<TournamentTooltipBase>& f) {
  f.Base<UIWindow>();
  f("_bgRect", &TournamentTooltipBase::_bgRect);
}

// The target must exist at the call, as its position is read at once. It is converted into the
// tooltip's own space, because the two may hang under different parents.
void TournamentTooltipBase::PointAt(Engine::Link<Engine::Node> target) {
  _bgRect->SetPosition({Engine::vec2(Owner().ToLocal(target->WorldPosition())), 0});
  _pressed = Engine::Input::Current().PointerPressed.Subscribe(this, [this, target](Engine::PointerEvent& event) {
    // The target is tested again at each press, since it may have gone by then. Using &= can only
    // take the click away, so a refusal by another listener stands. On the target the press just
    // closes the tooltip; elsewhere it also does its usual work.
    event.CanClick &= !(target && event.Hit && event.Hit->IsBelow(*target));
    FadeButtonClicked();
  });
}

// ---- rewards

void TournamentRewardItemView::Describe(Fields<TournamentRewardItemView>& f) {
  using T = TournamentRewardItemView;
  f("_amountText", &T::_amountText);
  f("_rewardImage", &T::_rewardImage);
  f("_decoRewardButton", &T::_decoRewardButton);
}

/// Credits by the thousand where there are more than that.
static std::string RewardText(SkuId sku, std::int64_t amount) {
  if (sku != SkuId::Credits) return "X" + std::to_string(amount);
  // The division drops the rest: 1999 becomes 1 and a "k", while exactly 1000 is still written out
  // in full.
  return amount > 1000 ? ScientificNotation::SetScientificNotationString(amount / 1000) + "k"
                       : ScientificNotation::SetScientificNotationString(amount);
}

void TournamentRewardItemView::SetReward(SkuId sku, std::int64_t amount) {
  // Set first, because IsDecoItem, which the lines below ask, depends on it. For a decoration the
  // amount is kept as its number and not written out.
  _decoId = IsDecoSku(sku) ? std::optional(std::int32_t(amount)) : std::nullopt;
  _rewardImage->SetGraphicBySkuId(sku);
  _amountText->Owner().SetActive(!IsDecoItem());
  if (!IsDecoItem()) _amountText->Set(RewardText(sku, amount));
  _decoRewardButton->SetInteractable(IsDecoItem());
}

// ---- rows

void TournamentUserRowView::Describe(Fields<TournamentUserRowView>& f) {
  f("_playerNameText", &TournamentUserRowView::_playerNameText);
  f("_playerEnergyText", &TournamentUserRowView::_playerEnergyText);
}

void TournamentLeaderboardUserRowView::Describe(Fields<TournamentLeaderboardUserRowView>& f) {
  using T = TournamentLeaderboardUserRowView;
  f.Base<TournamentUserRowView>();
  f("_playerPlaceText", &T::_playerPlaceText);
  f("_placeImage", &T::_placeImage);
  f("_backgroundImage", &T::_backgroundImage);
  f("_faceImage", &T::_faceImage);
  f("_placeSprites", &T::_placeSprites);
  f("_backgroundSprites", &T::_backgroundSprites);
  f("_faceSprites", &T::_faceSprites);
  f("_tournamentRewardViews", &T::_tournamentRewardViews);
  f("_nameWidth", &T::_nameWidth);
  f("_rewardWidth", &T::_rewardWidth);
}

void TournamentLeaderboardUserRowView::OnCreated() {
  for (auto& item : _tournamentRewardViews) {
    // Subscribed once, as the row is created, while the rewards come later and may change. So
    // whether the item is a decoration is asked at the click, not here.
    _rewardClicks.push_back(item->RewardClicked.Subscribe(this, [this, item] {
      if (item->IsDecoItem()) DecoItemClicked({item->DecoId(), item->OwnerLink()});
    }));
  }
}

void TournamentLeaderboardUserRowView::Init(const TournamentCompetitor& competitor, const std::string& competitorName) {
  UpdatePlayerEnergyText(competitor.Score);
  // A missing rank becomes 0, which shows no number and takes the look of the places below third.
  UpdatePlayerRankText(competitor.Rank.value_or(0));
  if (!_faceSprites.empty()) {
    // Picks by the name's hash, so a competitor keeps the same face whenever the row is filled
    // again while the game runs. Another start of the program may pick differently, as std::hash
    // promises nothing beyond one run.
    _faceImage->SetPicture(_faceSprites[std::hash<std::string>()(competitorName) % _faceSprites.size()]);
  }
  auto& rewards = competitor.TournamentCompetitorReward.Rewards;
  // Each reward takes its width from the name: with 480 and 92, three rewards leave 204.
  Contests::FitName(*_playerNameText, competitorName, _nameWidth - _rewardWidth * float(rewards.size()));
  for (size_t i = 0; i < _tournamentRewardViews.size(); ++i) {
    auto& item = *_tournamentRewardViews[i];
    bool isUsed = i < rewards.size();
    // Set both ways, so that a row filled anew neither shows an old reward nor hides a new one.
    item.Owner().SetActive(isUsed);
    if (!isUsed) continue;
    auto& [sku, amount] = *(rewards.begin() + std::ptrdiff_t(i));
    item.SetReward(sku, amount);
  }
}

void TournamentLeaderboardUserRowView::UpdatePlayerRankText(std::int32_t playerRank) const {
  bool isMedal = playerRank >= 1 && playerRank <= 3;
  // Ranks 1 to 3 use pictures 0 to 2 and any other rank picture 3: rank 2 takes picture 1, rank 57
  // picture 3. This needs four pictures, hence the size checks before each use.
  auto look = [&](const std::vector<Engine::Sprite>& sprites) { return sprites[isMedal ? size_t(playerRank - 1) : 3]; };
  if (_placeSprites.size() > 3) {
    _placeImage->SetPicture(look(_placeSprites));
    _placeImage->SetNativeSize();
  }
  if (_backgroundSprites.size() > 3) _backgroundImage->SetPicture(look(_backgroundSprites));
  _playerPlaceText->Set(playerRank > 0 ? std::to_string(playerRank) : "");
}

std::vector<Engine::Link<TournamentRewardItemView>> TournamentLeaderboardUserRowView::DecoItemRewards() const {
  std::vector<Engine::Link<TournamentRewardItemView>> items;
  // Being active has to be checked as well: an item that Init switched off keeps the decoration of
  // its former reward.
  std::ranges::copy_if(_tournamentRewardViews, std::back_inserter(items),
                       [](auto& item) { return item->Owner().IsActive() && item->IsDecoItem(); });
  return items;
}

void TournamentLeaderboardSelfUserRowView::Describe(Fields<TournamentLeaderboardSelfUserRowView>& f) {
  f.Base<TournamentLeaderboardUserRowView>();
  f("_editButton", &TournamentLeaderboardSelfUserRowView::_editButton);
}

void TournamentLeaderboardSelfUserRowView::OnCreated() {
  TournamentLeaderboardUserRowView::OnCreated();
  Bind(_editButton, EditNameClicked);
}

// ---- the board

void TournamentLeaderboardView::Describe(Fields<TournamentLeaderboardView>& f) {
  using T = TournamentLeaderboardView;
  f.Base<TournamentStateBaseView>();
  f("_board", &T::_board);
  f("_searchingForPlayersText", &T::_searchingForPlayersText);
  f("_viewPort", &T::_viewPort);
  f("_defaultMinViewportOffset", &T::_defaultMinViewportOffset);
  f("_finalBoardMinViewportOffset", &T::_finalBoardMinViewportOffset);
}

// Passes the row's decoration clicks on as the view's own event, for the player's row as for the
// others. The subscription is kept in the view.
TournamentLeaderboardUserRowView& TournamentLeaderboardView::Connect(TournamentLeaderboardUserRowView& row) {
  _rowEvents.push_back(
      row.DecoItemClicked.Subscribe(this, [this](const DecoTooltipInfo& info) { DecoItemClicked(info); }));
  return row;
}

void TournamentLeaderboardView::ShowCompetitors(TournamentCompetitors competitors, std::vector<std::string> names) {
  // Stored before the board is told to show, because the fill callback reads both lists by index.
  // Each competitor therefore needs a name at the same index.
  _competitors = std::move(competitors);
  _names = std::move(names);
  _board->Show<TournamentLeaderboardUserRowView>(
      {.Count = int(_competitors.CompetitorsHolder.size()),
       .SelfIndex = _competitors.SelfIndex,
       .Make = [this](Engine::Node& holder) -> auto& { return Connect(_templates.Row.MakeUnder(holder)); },
       .MakeSelf = [this](Engine::Node& holder) -> TournamentLeaderboardUserRowView& {
         auto& row = _templates.SelfRow.MakeUnder(holder);
         _rowEvents.push_back(row.EditNameClicked.Subscribe(this, [this] { EditNameClicked(); }));
         return Connect(row);
       },
       .Fill = [this](TournamentLeaderboardUserRowView& row,
                      int index) { row.Init(_competitors.CompetitorsHolder[size_t(index)], _names[size_t(index)]); }});
}

void TournamentLeaderboardView::SetViewportSize(bool isFinalBoard) const {
  // Only the minimum offset changes; the maximum is written back as it was.
  _viewPort->SetOffsets(isFinalBoard ? _finalBoardMinViewportOffset : _defaultMinViewportOffset,
                        _viewPort->OffsetMax());
}

std::optional<int> TournamentLeaderboardView::GetFirstRowWithDecoItem() const {
  auto& rows = _competitors.CompetitorsHolder;
  // Searches the data and not the row views, so it also finds a row that is scrolled out of sight.
  // The result is an index that DecoItemAt, IsRowInScreen and SnapToRow accept.
  auto found = std::ranges::find_if(rows, [](auto& row) {
    return std::ranges::any_of(row.TournamentCompetitorReward.Rewards, [](auto& any) { return IsDecoSku(any.first); });
  });
  if (found == rows.end()) return {};
  return int(found - rows.begin());
}

Engine::Link<TournamentRewardItemView> TournamentLeaderboardView::DecoItemAt(int row) const {
  // Gives null when the board has no view for that row, and an empty link is returned then, as it
  // is for a row without decorations. The player's own row passes the cast too, being derived from
  // this type. Of several decorations the first is taken.
  auto* view = dynamic_cast<TournamentLeaderboardUserRowView*>(_board->RowAt(row));
  auto items = view ? view->DecoItemRewards() : std::vector<Engine::Link<TournamentRewardItemView>>();
  return items.empty() ? Engine::Link<TournamentRewardItemView>() : items.front();
}

bool TournamentLeaderboardView::IsRowInScreen(int row) const {
  auto* view = _board->RowAt(row);
  // A row that has no view at present counts as out of sight.
  return view && _board->IsInSight(view->Owner());
}

}  // namespace Features::Tournaments
