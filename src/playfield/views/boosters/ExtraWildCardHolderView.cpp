/*
 * Registers the view's two nodes by field name, with the card's holder declared as lying in
 * `_canvasScale`.
 */
#include "playfield/views/boosters/ExtraWildCardHolderView.h"

#include "base/Fields.h"

namespace Features::Playfield::Views {

void ExtraWildCardHolderView::Describe(Fields<ExtraWildCardHolderView>& f) {
  f("_canvasScale", &ExtraWildCardHolderView::_canvasScale);
  f("_wildCardHolderPosition", &ExtraWildCardHolderView::_wildCardHolderPosition).In("_canvasScale");
}

}  // namespace Features::Playfield::Views
