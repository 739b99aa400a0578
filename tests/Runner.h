#pragma once
#include <string_view>

// Runs every test whose name contains the text. The tests are shared out among processes, one for each core. When a
// test crashes or hangs, the others still run. Prints what failed and returns the program's exit code.
int RunTests(std::string_view wanted);
