#include "engine/scene/Node.h"

#include "engine/scene/RectTransform.h"
#include "engine/scene/World.h"

namespace fernhill::engine {

namespace {

// A node's rotation in the world, without scales. While all rotations are around z, it is kept as an angle, which may
// exceed a full turn.
struct WorldTurn {
    bool plane = true;
    double z = 0;
    Matrix matrix;

    Vec3 Angles() const { return plane ? Vec3(0, 0, float(z)) : matrix.Angles(); }
};

WorldTurn TurnOf(const Node* node)
{
    WorldTurn turn;
    for (const Node* n = node; n; n = n->Parent().Get()) {
        turn.plane = turn.plane && n->Angles().x == 0 && n->Angles().y == 0;
        turn.z += n->Angles().z;
    }
    if (turn.plane) {
        turn.matrix = Matrix::Of({}, {0, 0, float(turn.z)}, Vec3::All(1));
    } else {
        for (const Node* n = node; n; n = n->Parent().Get())
            turn.matrix = Matrix::Of({}, n->Angles(), Vec3::All(1)) * turn.matrix;
    }
    return turn;
}

Matrix Transposed(Matrix m)
{
    std::swap(m.m[0][1], m.m[1][0]);
    std::swap(m.m[0][2], m.m[2][0]);
    std::swap(m.m[1][2], m.m[2][1]);
    return m;
}

// Splits a linear part into rotation and scale. The scale keeps its signs, but x changes its own where the parents are
// mirrored differently. Does nothing when the x or y axis has no length.
void Split(const Matrix& whole, Vec3& scale, Vec3& angles)
{
    struct Axis {
        double x, y, z;
        double Dot(const Axis& o) const { return x * o.x + y * o.y + z * o.z; }
        Axis Times(double k) const { return {x * k, y * k, z * k}; }
    };
    const auto column = [&](int i) { return Axis{whole.m[0][i], whole.m[1][i], whole.m[2][i]}; };

    Axis x = column(0), y = column(1);
    double lengthX = std::copysign(std::sqrt(x.Dot(x)), scale.x);
    if (lengthX == 0)
        return;
    x = x.Times(1 / lengthX);
    const double lean = x.Dot(y);
    y = {y.x - x.x * lean, y.y - x.y * lean, y.z - x.z * lean};
    const double lengthY = std::copysign(std::sqrt(y.Dot(y)), scale.y);
    if (lengthY == 0)
        return;
    y = y.Times(1 / lengthY);
    Axis z{x.y * y.z - x.z * y.y, x.z * y.x - x.x * y.z, x.x * y.y - x.y * y.x};
    double lengthZ = z.Dot(column(2));
    if (lengthZ != 0 ? lengthZ * scale.z < 0 : z.z < 0) {
        x = x.Times(-1);
        z = z.Times(-1);
        lengthX = -lengthX;
        lengthZ = -lengthZ;
    }

    scale = {float(lengthX), float(lengthY), lengthZ == 0 ? scale.z : float(lengthZ)};
    angles = Matrix{{{x.x, y.x, z.x}, {x.y, y.y, z.y}, {x.z, y.z, z.z}}}.Angles();
}

// The scale that is left without the rotation. Shear, which comes from unequal scales above a rotation, is ignored.
Vec3 ScaleWithout(const Matrix& turn, const Matrix& whole)
{
    const Matrix upright = Transposed(turn) * whole;
    return {float(upright.m[0][0]), float(upright.m[1][1]), float(upright.m[2][2])};
}

} // namespace

void Node::Place() const
{
    const Matrix own = Matrix::Of(m_position, m_angles, m_scale);
    m_toWorld = m_parent ? m_parent->ToWorld() * own : own;
    m_placed = true;
}

void Node::Displace()
{
    if (m_placed)
        ForgetPlaces();
    if (m_activeInTree)
        m_world->Touch();
}

// Marks cached transforms as stale. Below a stale node all are stale, so the walk ends there.
void Node::ForgetPlaces()
{
    m_placed = false;
    for (Node* child : m_children.Items()) {
        if (child->m_placed)
            child->ForgetPlaces();
    }
}

void Node::SetPosition(Vec3 position)
{
    if (position == m_position)
        return;
    MoveTo(position);
    if (m_rect)
        m_rect->FollowNode();
}

void Node::MoveTo(Vec3 position)
{
    m_position = position;
    Displace();
}

void Node::SetAngles(Vec3 degrees)
{
    if (degrees == m_angles)
        return;
    m_angles = degrees;
    Displace();
}

void Node::SetScale(Vec3 scale)
{
    if (scale == m_scale)
        return;
    m_scale = scale;
    Displace();
}

Vec3 Node::WorldPosition() const
{
    const Matrix& place = ToWorld();
    return {float(place.t[0]), float(place.t[1]), float(place.t[2])};
}

void Node::SetWorldPosition(Vec3 position)
{
    SetPosition(m_parent ? m_parent->ToLocal(position) : position);
}

Vec3 Node::ToLocal(Vec3 world) const
{
    return ToWorld().Inverse().Apply(world);
}

Vec3 Node::WorldScale() const
{
    return ScaleWithout(TurnOf(this).matrix, ToWorld());
}

Vec3 Node::WorldAngles() const
{
    return TurnOf(this).Angles();
}

void Node::SetWorldAngles(Vec3 degrees)
{
    const WorldTurn above = TurnOf(m_parent);
    if (above.plane && degrees.x == 0 && degrees.y == 0)
        SetAngles({0, 0, float(degrees.z - above.z)});
    else
        SetAngles((Transposed(above.matrix) * Matrix::Of({}, degrees, Vec3::All(1))).Angles());
}

void Node::KeepWorldPlace(const Node* newParent)
{
    const WorldTurn before = TurnOf(m_parent), after = TurnOf(newParent);
    const Matrix place = newParent ? newParent->ToWorld().Inverse() * ToWorld() : ToWorld();
    m_position = {float(place.t[0]), float(place.t[1]), float(place.t[2])};

    // With a scale of 0, here or above, the old scale can't be computed; the node then keeps its own.
    const bool plane = before.plane && after.plane && m_angles.x == 0 && m_angles.y == 0;
    const Vec3 expected{m_angles.x, m_angles.y, float(m_angles.z + (before.z - after.z))};
    Vec3 angles = expected;
    Split(place, m_scale, angles);
    if (plane) {
        // Keeps full turns, and removes rounding errors.
        angles.z += 360 * std::round((expected.z - angles.z) / 360);
        if (std::abs(angles.z - expected.z) < 1e-3f)
            angles.z = expected.z;
    }
    m_angles = angles;
}

} // namespace fernhill::engine
