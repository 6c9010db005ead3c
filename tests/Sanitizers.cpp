#if __has_feature(address_sanitizer)
// What the graphics driver never frees is not ours. The report names a leak by its module, so the driver stays loaded.
extern "C" int dlclose(void*) { return 0; }
extern "C" const char* __lsan_default_suppressions() { return "leak:swrast_dri\nleak:libEGL\nleak:libgbm\n"; }
#endif
