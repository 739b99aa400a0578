#pragma once
#include <string_view>

// Runs every test whose name contains the text, each core its own share in a process of its own, and goes on behind a
// test that crashes or hangs. Prints what failed and returns the program's exit code.
int RunTests(std::string_view wanted);
