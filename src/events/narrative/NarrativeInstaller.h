#pragma once

class Container;

namespace Features::Narrative {

/// Configuration, progress, art and analytics.
void InstallNarrative(Container& container);
/// The badge, the popup and the lessons.
void InstallNarrativeControllers(Container& container);

}  // namespace Features::Narrative
