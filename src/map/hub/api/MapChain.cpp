/*
 * Picks the one chain bit for a way of entering the map; a flow without a case of its own gets
 * kLevelChain.
 */
#include "map/hub/api/MapChain.h"

namespace Features::Hub {

MapChains ChainOf(Common::GoToMapFlowType flow) {
  using enum Common::GoToMapFlowType;
  switch (flow) {
    case Default: return kDefaultChain;
    case SignIn: return kSignInChain;
    case ExitFromPlayfield:
    case GoToMap: return kExitToMapChain;
    case ExitFromAlbumToStore: return kAlbumToStoreChain;
    default: return kLevelChain;
  }
}

}  // namespace Features::Hub
