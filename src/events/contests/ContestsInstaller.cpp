#include "events/contests/ContestsInstaller.h"

#include "base/Container.h"
#include "base/JoinTable.h"
#include "engine/scene/ComponentType.h"
#include "events/contests/ContestsEventsDispatcher.h"
#include "events/contests/ContestsServerRequests.h"
#include "events/contests/api/BoardRowsView.h"
#include "events/contests/api/ChangeNamePopup.h"

namespace Common::Contests {

void InstallContests(Container& container) {
  container.Bind<ContestsService>().Single();
  container.Bind<ContestsServerRequests>().As<IContestsServerRequests>().Single();
  container.Bind<ContestsEventsDispatcher>()
      .As<IContestsEventsDispatcher>()
      .Joins<Messaging::MessagingAdapterUsers>("Contests")
      .Single();
  Engine::RegisterComponents<BoardRowsView, ChangeNamePopupView>();
}

}  // namespace Common::Contests
