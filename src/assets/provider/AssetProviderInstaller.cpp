/*
 * Binds the template source and the templates once for the container, and an asset provider that
 * is made anew for each request but shares them.
 */
#include "assets/provider/AssetProviderInstaller.h"

#include "assets/provider/AddressablesAssetProvider.h"
#include "base/Container.h"
#include "engine/templates/TemplateSources.h"

namespace Common {

void InstallAssetProvider(Container& container) {
  container.Bind<Engine::ContentTemplates>().As<Engine::ITemplateSource>().Single();
  container.Bind<Engine::Templates>().Single();
  container
      .Bind<AddressablesAssetProvider>([](InjectContext& context) {
        // Views get what the container of their owner has.
        auto& views = context.Outer ? context.Outer->In : context.In;
        // The provider keeps the container as a Weak, so neither it nor its views hold the
        // container alive.
        return std::make_shared<AddressablesAssetProvider>(context.Resolve<Engine::Catalogue>(),
                                                           context.Resolve<Engine::Templates>(), Self(&views));
      })
      .As<IAssetProvider>()
      .Transient();
}

}  // namespace Common
