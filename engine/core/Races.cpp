#if __has_feature(thread_sanitizer)

// Options for the thread sanitizer: the first data race ends the program, so that the test in which it happened fails.
extern "C" const char* __tsan_default_options() { return "halt_on_error=1"; }

// False alarms. The sanitizer does not see the locks inside these libraries: SDL protects the pixel formats that its
// surfaces share, the C library the time zone.
extern "C" const char* __tsan_default_suppressions()
{
    return "called_from_lib:libSDL2-2.0.so\n"
           "race:tzset_internal\n";
}

#endif
