/*
 * Declares installers that take the container by reference, for which its forward declaration is
 * enough.
 */
#pragma once

class Container;

namespace Features::Offers {

void InstallInApps(Container& container);
void InstallPersonalOffers(Container& container);
void InstallJourney(Container& container);

}  // namespace Features::Offers
