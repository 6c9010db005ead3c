#include "common/player/repositories/StoredParts.h"

#include "base/Container.h"

namespace Common {

ClassInfo DescribePart(std::string_view name, std::ptrdiff_t inPlayer, size_t size, std::ptrdiff_t inPart) {
  ClassInfo made{.Name = name};
  for (auto field : ClassOf<PlayerData>().Fields) {
    if (field.Offset < inPlayer || field.Offset >= inPlayer + std::ptrdiff_t(size)) continue;
    field.Offset += inPart - inPlayer;
    made.Fields.push_back(field);
  }
  return made;
}

template <class Part>
static void BindStoredPart(Container& container) {
  container.Unbind<IRepository<Part>>();
  container.Bind<StoredPartRepository<Part>>().template As<IRepository<Part>, IBaseInitialize>().Single();
}

void InstallStoredParts(Container& container) {
  BindStoredPart<IUnmappedPlayerDataPart>(container);
  BindStoredPart<ICommonDataPart>(container);
  BindStoredPart<ICropDataPart>(container);
  BindStoredPart<IWalletDataPart>(container);
  BindStoredPart<ITutorialDataPart>(container);
}

}  // namespace Common
