/*
 * Builds, multiplies, inverts and takes apart affine transforms. Points are columns, so in a
 * product the inner transform acts first. Transforms that keep z apart from x and y take shorter
 * branches, chosen by IsPlane's exact comparison with 0. TurnOf serves this too: its quarter turns
 * give true zeros where std::cos would leave a tiny rest.
 */
#include "engine/base/values/Math.h"

#include <numbers>

namespace fernhill::engine {

namespace {

struct Turn {
    double cos, sin;
};

// Exact for quarter turns, so that upright things stay upright.
Turn TurnOf(float degrees)
{
    if (degrees == 0)
        return {1, 0};
    // A huge angle would overflow the int below, so it is first brought into -180 to 180.
    if (std::abs(degrees) > 1e6f)
        degrees = std::remainder(degrees, 360.0f);
    // Rounds towards zero, so the rest keeps the angle's sign: 100 gives 1 and 10, -100 gives -1
    // and -10.
    const int quarters = int(degrees / 90);
    const float rest = degrees - float(quarters) * 90;
    const float radians = rest * (std::numbers::pi_v<float> / 180);
    const double cos = rest == 0 ? 1 : std::cos(radians), sin = rest == 0 ? 0 : std::sin(radians);
    // The mask also maps negative counts: -1 becomes 3, so -90 degrees gives cosine 0 and sine -1.
    switch (quarters & 3) {
    case 0: return {cos, sin};
    case 1: return {-sin, cos};
    case 2: return {-cos, -sin};
    default: return {sin, -cos};
    }
}

} // namespace

Matrix Matrix::Of(Vec3 position, Vec3 euler, Vec3 scale)
{
    const Turn z = TurnOf(euler.z);
    Matrix r;
    r.t[0] = position.x;
    r.t[1] = position.y;
    r.t[2] = position.z;
    // Each column is multiplied by one axis's scale, so scaling happens before the turns.
    r.m[0][0] = z.cos * scale.x;
    r.m[0][1] = -z.sin * scale.y;
    r.m[1][0] = z.sin * scale.x;
    r.m[1][1] = z.cos * scale.y;
    r.m[2][2] = scale.z;
    if (euler.x == 0 && euler.y == 0)
        return r;

    const Turn x = TurnOf(euler.x), y = TurnOf(euler.y);
    for (int column = 0; column < 3; ++column) {
        double &a = r.m[0][column], &b = r.m[1][column], &c = r.m[2][column];
        // The x turn mixes rows y and z, then the y turn mixes z and x. The new z is kept aside
        // because b still needs the old c; c is written before a because it needs the old a.
        const double deep = b * x.sin + c * x.cos;
        b = b * x.cos - c * x.sin;
        c = deep * y.cos - a * y.sin;
        a = a * y.cos + deep * y.sin;
    }
    return r;
}

bool Matrix::IsPlane() const
{
    return m[0][2] == 0 && m[1][2] == 0 && m[2][0] == 0 && m[2][1] == 0;
}

Matrix Matrix::operator*(const Matrix& inner) const
{
    Matrix r;
    if (IsPlane() && inner.IsPlane()) {
        for (int row = 0; row < 2; ++row) {
            r.m[row][0] = m[row][0] * inner.m[0][0] + m[row][1] * inner.m[1][0];
            r.m[row][1] = m[row][0] * inner.m[0][1] + m[row][1] * inner.m[1][1];
            r.t[row] = m[row][0] * inner.t[0] + m[row][1] * inner.t[1] + t[row];
        }
        r.m[2][2] = m[2][2] * inner.m[2][2];
        r.t[2] = m[2][2] * inner.t[2] + t[2];
        return r;
    }
    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 3; ++column)
            r.m[row][column] =
                m[row][0] * inner.m[0][column] + m[row][1] * inner.m[1][column] + m[row][2] * inner.m[2][column];
    }
    Apply(inner.t[0], inner.t[1], inner.t[2], r.t);
    return r;
}

Matrix Matrix::Inverse() const
{
    Matrix r;
    if (IsPlane()) {
        // z is inverted by itself, so that a node with a z scale of 0 still works in the plane.
        const double determinant = m[0][0] * m[1][1] - m[0][1] * m[1][0];
        // A factor of 0 gives a zero linear part instead of infinities.
        const double k = determinant == 0 ? 0 : 1 / determinant;
        r.m[0][0] = m[1][1] * k;
        r.m[0][1] = -m[0][1] * k;
        r.m[1][0] = -m[1][0] * k;
        r.m[1][1] = m[0][0] * k;
        r.m[2][2] = m[2][2] == 0 ? 0 : 1 / m[2][2];
    } else {
        const auto minor = [this](int row, int column) {
            // Taking the indices in a circle yields the cofactor with its sign: minor(0, 1) is
            // m[1][2] * m[2][0] - m[1][0] * m[2][2].
            const int a = (row + 1) % 3, b = (row + 2) % 3, c = (column + 1) % 3, d = (column + 2) % 3;
            return m[a][c] * m[b][d] - m[a][d] * m[b][c];
        };
        const double determinant = m[0][0] * minor(0, 0) + m[0][1] * minor(0, 1) + m[0][2] * minor(0, 2);
        const double k = determinant == 0 ? 0 : 1 / determinant;
        for (int row = 0; row < 3; ++row) {
            // Row and column are swapped, as the inverse is the transposed cofactors divided by
            // the determinant.
            for (int column = 0; column < 3; ++column)
                r.m[row][column] = minor(column, row) * k;
        }
    }
    // r.t is still 0 here, so Apply gives the linear part only. With scale 2 and offset 10 that is
    // 5, and the inverse offset is -5: 10 goes back to 0.
    double moved[3];
    r.Apply(t[0], t[1], t[2], moved);
    for (int i = 0; i < 3; ++i)
        r.t[i] = -moved[i];
    return r;
}

void Matrix::Apply(double x, double y, double z, double out[3]) const
{
    for (int row = 0; row < 3; ++row)
        out[row] = m[row][0] * x + m[row][1] * y + m[row][2] * z + t[row];
}

Vec3 Matrix::Apply(Vec3 p) const
{
    double out[3];
    Apply(p.x, p.y, p.z, out);
    return {float(out[0]), float(out[1]), float(out[2])};
}

Vec3 Matrix::Angles() const
{
    constexpr double ToDegrees = 180 / std::numbers::pi;
    // For a matrix built by Of without scale, this entry is minus the sine of the x turn. Rounding
    // may push it just past 1, where asin would give NaN.
    const double sinX = std::clamp(-m[1][2], -1.0, 1.0);
    // The z turn is reported as 0 and folded into y: x 90, y 30, z 10 comes back as 90, 20, 0,
    // which is the same rotation.
    if (std::abs(sinX) > 0.9999999) // looks straight up or down: only one of the other two turns can be told
        return {float(std::asin(sinX) * ToDegrees), float(std::atan2(-m[2][0], m[0][0]) * ToDegrees), 0};
    return {float(std::asin(sinX) * ToDegrees), float(std::atan2(m[0][2], m[2][2]) * ToDegrees),
            float(std::atan2(m[1][0], m[1][1]) * ToDegrees)};
}

} // namespace fernhill::engine
