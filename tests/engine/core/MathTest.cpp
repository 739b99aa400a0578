#include "engine/core/Math.h"

using namespace engine;

namespace {

void ExpectNear(Vec3 a, Vec3 b, float by = 1e-4f)
{
    EXPECT_LT((a - b).Length(), by) << a.x << ' ' << a.y << ' ' << a.z << " is not " << b.x << ' ' << b.y << ' ' << b.z;
}

const Vec3 angles[] = {{0, 0, 0},     {0, 0, 90},   {30, 0, 0},    {0, 200, 0},
                       {20, 50, 300}, {90, 30, 40}, {270, 10, 20}, {100, 0, 5}};

}  // namespace

TEST(Math, TurnsAboutZThenXThenY)
{
    ExpectNear(Quaternion::Euler({0, 0, 90}).Turn({1, 0, 0}), {0, 1, 0});
    ExpectNear(Quaternion::Euler({90, 0, 90}).Turn({1, 0, 0}), {0, 0, 1});
    ExpectNear(Quaternion::Euler({90, 90, 90}).Turn({1, 0, 0}), {1, 0, 0});
    ExpectNear(Quaternion::Euler({0, 0, -90}).Euler(), {0, 0, 270});
}

TEST(Math, AnglesReadBackMeanTheSameTurn)
{
    for (Vec3 degrees : angles) {
        Quaternion q = Quaternion::Euler(degrees), again = Quaternion::Euler(q.Euler());
        for (Vec3 v : {Vec3(1, 0, 0), Vec3(0, 1, 0)}) ExpectNear(q.Turn(v), again.Turn(v), 2e-3f);
        ExpectNear(q.Inverse().Turn(q.Turn({1, 2, 3})), {1, 2, 3});
    }
}

TEST(Math, SlerpTakesTheShorterWay)
{
    Quaternion from = Quaternion::Euler({0, 0, 350}), to = Quaternion::Euler({0, 0, 20});
    ExpectNear(Slerp(from, to, 0.5f).Euler(), {0, 0, 5}, 1e-2f);
    ExpectNear(Slerp(from, from, 0.5f).Euler(), {0, 0, 350}, 1e-2f);
}

TEST(Math, InverseGivesZeroAlongAnAxisScaledToZero)
{
    for (Vec3 degrees : angles) {
        Affine parent = Affine::Make({5, -3, 2}, Quaternion::Euler(degrees), {2, -0.5f, 3});
        Affine both = parent * Affine::Make({1, 1, 1}, Quaternion::Euler({10, 20, 30}), {0.01f, 1, 1});
        ExpectNear(both.Inverse().Point(both.Point({1, 2, 3})), {1, 2, 3}, 1e-3f);
    }
    Affine flat = Affine::Make({5, 5, 0}, {}, {2, 0, 1});
    ExpectNear(flat.Inverse().Point({9, 8, 7}), {2, 0, 7});
    EXPECT_EQ(Affine::Make({5, 5, 0}, {}, {0, 0, 0}).Inverse().Point({9, 8, 7}), Vec3());
    // The parent is scaled to 0 along y. Its rotated child has no axis of length 0, but still no exact inverse.
    Affine child = flat * Affine::Make({}, Quaternion::Euler({0, 0, 45}), {1, 1, 1});
    ExpectNear(child.Point(child.Inverse().Point({9, 8, 7})), {9, 5, 7});
}
