#include "bench/Compare.h"

#include <cstdlib>

// bench [TEXT [LEEWAY]]: measures the rows whose name contains the text. A leeway of 2 doubles their goals.
int main(int argc, char** argv)
{
    return bench::MeasureAll(argc > 1 ? argv[1] : "", argc > 2 ? std::atof(argv[2]) : 1) == 0 ? 0 : 1;
}
