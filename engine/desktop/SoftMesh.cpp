#include "engine/desktop/SoftMesh.h"

namespace engine {
namespace {

// The four sample points of each pixel, for antialiasing. No two lie in one row or column, so that edges of every slope
// are smooth.
constexpr Four samplesX = {0.375f, 0.875f, 0.125f, 0.625f}, samplesY = {0.125f, 0.375f, 0.625f, 0.875f};

// An edge of a triangle. At() is positive on the triangle's side of the edge, and grows with the distance from it.
struct Edge {
    float x, y, base;
    // At() for the four points of a pixel is At() for its corner plus a number from `nearest` to `farthest`.
    float nearest, farthest;
    bool closed;  // whether points on the edge belong to the triangle; true for only one of two neighbours

    Edge(Vec2 from, Vec2 to)
        : x(from.y - to.y), y(to.x - from.x), base(-x * from.x - y * from.y), closed(x > 0 || (x == 0 && y > 0))
    {
        Four added = samplesX * x + samplesY * y;
        nearest = std::min({added[0], added[1], added[2], added[3]});
        farthest = std::max({added[0], added[1], added[2], added[3]});
    }
    float At(Vec2 p) const { return x * p.x + y * p.y + base; }
};

// Some neighbouring pixels of a row.
struct Span {
    int from, end;

    // Drops the pixels where edge.At(corner of the pixel) + added is negative. `corner` is that of the row's first
    // pixel.
    void Cut(const Edge& edge, Vec2 corner, float added)
    {
        float first = edge.At(corner) + added;
        if (edge.x == 0) {
            if (first < 0) end = from;
            return;
        }
        float cut = Clamp(-first / edge.x, -1, float(end) + 1);
        if (edge.x > 0) {
            from = std::max(from, int(std::ceil(cut)));
        } else {
            end = std::min(end, int(std::floor(cut)) + 1);
        }
    }
};

// The colour of the picture at a point, mixed from the four pixels around it.
Four Smooth(const Picture& picture, Vec2 at)
{
    int width = picture.Width(), height = picture.Height();
    float x = Clamp(at.x - 0.5f, 0, float(width - 1)), y = Clamp(at.y - 0.5f, 0, float(height - 1));
    int left = int(x), top = int(y), right = std::min(left + 1, width - 1), bottom = std::min(top + 1, height - 1);
    float u = x - float(left), v = y - float(top);
    const Pixel* upper = picture.Pixels().data() + size_t(top) * size_t(width);
    const Pixel* lower = picture.Pixels().data() + size_t(bottom) * size_t(width);
    return ((Premultiplied(upper[left]) * (1 - u) + Premultiplied(upper[right]) * u) * (1 - v) +
            (Premultiplied(lower[left]) * (1 - u) + Premultiplied(lower[right]) * u) * v) /
           (255 * 255);
}

class Triangle {
public:
    Triangle(const Vertex& a, const Vertex& b, const Vertex& c, const Picture* picture)
        : a(&a), b(&b), c(&c), picture(picture), edges{{b.place, c.place}, {c.place, a.place}, {a.place, b.place}}
    {
        auto multiplied = [](const Color& k) { return Four{k.r * k.a, k.g * k.a, k.b * k.a, k.a}; };
        inkA = multiplied(a.color);
        inkB = multiplied(b.color);
        inkC = multiplied(c.color);
        area = edges[2].At(c.place);
        if (picture && area > 0) {
            // When the picture is shrunk noticeably, a pixel of the screen shows the mean of several samples of it.
            Vec2 u = b.picture - a.picture, v = c.picture - a.picture;
            float texelsPerPixel = std::sqrt(std::abs(u.x * v.y - u.y * v.x) / area);
            samplesPerSide = std::clamp(int(std::ceil(texelsPerPixel - 0.3f)), 1, 6);
            Vec2 across = b.place - a.place, down = c.place - a.place;
            stepX = (u * down.y - v * across.y) / area;
            stepY = (v * across.x - u * down.x) / area;
        }
    }

    // Draws the triangle on some rows of pixels. `values` has the colours of four sample points for each pixel.
    void Draw(std::vector<Four>& values, Vec2 corner, int width, int rows) const
    {
        if (!(area > 0)) return;
        auto [first, last] = std::minmax({a->place.y, b->place.y, c->place.y});
        int top = std::max(0, int(std::floor(first - corner.y))), end = std::min(rows, int(std::ceil(last - corner.y)));
        for (int y = top; y < end; y++) {
            Vec2 begin = corner + Vec2{0, float(y)};
            Span touched{0, width}, whole{0, width};
            for (const Edge& edge : edges) {
                touched.Cut(edge, begin, edge.farthest);
                whole.Cut(edge, begin, edge.nearest);
            }
            Four* row = &values[size_t(y) * size_t(width) * 4];
            if (whole.from >= whole.end) whole = {touched.end, touched.end};  // no pixel is fully covered
            for (int x = touched.from; x < whole.from; x++) DrawEdge(row + x * 4, begin + Vec2{float(x), 0});
            Vec2 middle = begin + Vec2{float(whole.from) + 0.5f, 0.5f};
            Four ink = Ink(middle), inkStep = Ink(middle + Vec2{1, 0}) - ink;
            for (int x = whole.from; x < whole.end; x++, middle.x += 1, ink += inkStep) {
                Four shade = picture ? ink * Show(middle) : ink;
                Four* to = row + x * 4;
                for (int i = 0; i < 4; i++) to[i] = shade + to[i] * (1 - shade[3]);
            }
            for (int x = whole.end; x < touched.end; x++) DrawEdge(row + x * 4, begin + Vec2{float(x), 0});
        }
    }

private:
    // Draws a pixel that the triangle covers in part.
    void DrawEdge(Four* to, Vec2 at) const
    {
        bool inside[4] = {true, true, true, true};
        for (const Edge& edge : edges) {
            Four distance = edge.At(at) + samplesX * edge.x + samplesY * edge.y;
            for (int i = 0; i < 4; i++) inside[i] = inside[i] && (edge.closed ? distance[i] >= 0 : distance[i] > 0);
        }
        Vec2 middle;
        int count = 0;
        for (int i = 0; i < 4; i++) {
            if (!inside[i]) continue;
            middle += {samplesX[i], samplesY[i]};
            count++;
        }
        if (count == 0) return;
        middle = at + middle / float(count);
        Four shade = picture ? Ink(middle) * Show(middle) : Ink(middle);
        for (int i = 0; i < 4; i++) {
            if (inside[i]) to[i] = shade + to[i] * (1 - shade[3]);
        }
    }

    Four Ink(Vec2 at) const
    {
        float ofA = edges[0].At(at) / area, ofB = edges[1].At(at) / area;
        return inkA * ofA + inkB * ofB + inkC * (1 - ofA - ofB);
    }

    // The colour that the picture has at a place of the screen.
    Four Show(Vec2 at) const
    {
        Vec2 away = at - a->place;
        Vec2 from = a->picture + stepX * away.x + stepY * away.y;
        if (samplesPerSide == 1) return Smooth(*picture, from);
        Four sum{};
        for (int row = 0; row < samplesPerSide; row++) {
            for (int column = 0; column < samplesPerSide; column++) {
                float x = (float(column) + 0.5f) / float(samplesPerSide) - 0.5f;
                float y = (float(row) + 0.5f) / float(samplesPerSide) - 0.5f;
                sum += Smooth(*picture, from + stepX * x + stepY * y);
            }
        }
        return sum / float(samplesPerSide * samplesPerSide);
    }

    const Vertex *a, *b, *c;
    const Picture* picture;
    Edge edges[3];  // opposite a, b and c
    Four inkA, inkB, inkC;
    float area;
    int samplesPerSide = 1;  // of the square of samples that Show reads for a pixel
    Vec2 stepX, stepY;       // one pixel to the right and one pixel down on the screen, as distances in the picture
};

}  // namespace

void SoftMesh::Draw(Sheet& to, Vec2 corner, const Picture* picture, std::span<const Vertex> vertices,
                    std::span<const int> indices)
{
    std::vector<Triangle> triangles;
    triangles.reserve(indices.size() / 3);
    for (size_t i = 0; i + 2 < indices.size(); i += 3) {
        const Vertex &a = vertices[size_t(indices[i])], &b = vertices[size_t(indices[i + 1])],
                     &c = vertices[size_t(indices[i + 2])];
        bool turned = Edge(a.place, b.place).At(c.place) < 0;
        triangles.emplace_back(a, turned ? c : b, turned ? b : c, picture);
    }
    // In bands, so that large meshes need little memory.
    int band = std::clamp(65536 / std::max(to.width, 1), 1, to.height);
    std::vector<Four> values;
    for (int y = 0; y < to.height; y += band) {
        int rows = std::min(band, to.height - y);
        values.assign(size_t(rows) * size_t(to.width) * 4, Four{});
        for (const Triangle& triangle : triangles) {
            triangle.Draw(values, corner + Vec2{0, float(y)}, to.width, rows);
        }
        for (int row = 0; row < rows; row++) {
            const Four* from = &values[size_t(row) * size_t(to.width) * 4];
            uint32_t* line = to.Row(y + row);
            for (int x = 0; x < to.width; x++, from += 4) {
                line[x] = SoftPicture::Pack((from[0] + from[1] + from[2] + from[3]) / 4);
            }
        }
    }
}

}  // namespace engine
