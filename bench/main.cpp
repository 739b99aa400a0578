#include "bench/Compare.h"

// bench [TEXT]
int main(int argc, char** argv) { return bench::MeasureAll(argc > 1 ? argv[1] : "") == 0 ? 0 : 1; }
