#if __has_feature(thread_sanitizer)

// A race ends its program, so that it fails the test in which it was seen.
extern "C" const char* __tsan_default_options() { return "halt_on_error=1"; }

// These libraries have locks of their own that the sanitizer does not see: SDL over the formats that its pictures
// share, the C library over the time zone.
extern "C" const char* __tsan_default_suppressions()
{
    return "called_from_lib:libSDL2-2.0.so\n"
           "race:tzset_internal\n";
}

#endif
