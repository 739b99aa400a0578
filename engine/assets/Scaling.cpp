#include "engine/assets/Scaling.h"

namespace engine {
namespace {

// The source pixels, with their weights, that make up each target pixel of a row or column.
struct Shares {
    struct Run {
        int first;
        uint32_t begin, count;  // the run's weights in `weights`
    };
    std::vector<Run> runs;
    std::vector<float> weights;

    // `limit` is the size of the whole picture. No pixel outside of the picture or of the part is read.
    Shares(float from, float length, int count, int limit)
    {
        float step = length / float(count);
        // The first and last pixel of the part. A rounding error in `from` or `length` must not add a neighbour.
        int low = std::clamp(int(std::floor(std::min(from, from + length) + 0.01f)), 0, limit - 1);
        int high = std::clamp(int(std::ceil(std::max(from, from + length) - 0.01f)) - 1, low, limit - 1);
        runs.reserve(size_t(count));
        for (int i = 0; i < count; i++) {
            float a = from + step * float(i), b = a + step;
            if (a > b) std::swap(a, b);
            if (b - a > 1.001f) {
                Shrink(a, b, low, high);
            } else {
                Blend((a + b) / 2 - 0.5f, low, high);
            }
        }
    }

private:
    void Shrink(float a, float b, int low, int high)
    {
        int first = std::clamp(int(std::floor(a)), low, high), last = std::clamp(int(std::ceil(b)) - 1, first, high);
        runs.push_back({first, uint32_t(weights.size()), uint32_t(last - first + 1)});
        float sum = 0;
        for (int i = first; i <= last; i++) {
            float share = std::max(std::min(b, float(i + 1)) - std::max(a, float(i)), 0.0f);
            weights.push_back(share);
            sum += share;
        }
        for (size_t i = runs.back().begin; i < weights.size(); i++) weights[i] = sum > 0 ? weights[i] / sum : 1;
    }

    void Blend(float middle, int low, int high)
    {
        int first = int(std::floor(middle));
        float second = middle - float(first);
        if (second < 0.01f || first < low || first >= high) {
            runs.push_back({std::clamp(first, low, high), uint32_t(weights.size()), 1});
            weights.push_back(1);
        } else {
            runs.push_back({first, uint32_t(weights.size()), 2});
            weights.insert(weights.end(), {1 - second, second});
        }
    }
};

}  // namespace

void ScaleRows(const Picture& from, const Rect& part, int width, int height,
               const std::function<void(int y, const std::vector<Four>& row)>& take)
{
    if (from.Width() == 0 || from.Height() == 0) return;
    Shares columns(part.x, part.width, width, from.Width()), rows(part.y, part.height, height, from.Height());

    // Neighbouring target rows share source rows, so the last few scaled source rows are kept.
    constexpr int kept = 2;
    std::vector<Four> lines[kept];
    int rowOf[kept] = {-1, -1};  // the source row that each of the lines was made from
    auto line = [&](int y) -> const std::vector<Four>& {
        std::vector<Four>& to = lines[y % kept];
        if (rowOf[y % kept] == y) return to;
        rowOf[y % kept] = y;
        to.assign(size_t(width), Four{});
        const Pixel* source = from.Pixels().data() + size_t(y) * size_t(from.Width());
        for (int x = 0; x < width; x++) {
            const Shares::Run& run = columns.runs[size_t(x)];
            const Pixel* pixel = source + run.first;
            const float* weight = columns.weights.data() + run.begin;
            Four sum{};
            for (uint32_t i = 0; i < run.count; i++) sum += Premultiplied(pixel[i]) * weight[i];
            to[size_t(x)] = sum;
        }
        return to;
    };

    std::vector<Four> row;
    for (int y = 0; y < height; y++) {
        const Shares::Run& run = rows.runs[size_t(y)];
        row.assign(size_t(width), Four{});
        for (uint32_t i = 0; i < run.count; i++) {
            const Four* add = line(run.first + int(i)).data();
            float weight = rows.weights[run.begin + i];
            for (int x = 0; x < width; x++) row[size_t(x)] += add[x] * weight;
        }
        take(y, row);
    }
}

}  // namespace engine
