#include "engine/scene/Node.h"

#include "engine/scene/RectTransform.h"
#include "engine/scene/World.h"

namespace fernhill::engine {

namespace {

// How far a node is turned in the world, scales left aside. As long as everything turns around z only,
// the angle keeps what was written, also beyond a full turn.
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

// What is left of a linear part without its turn; leaning, which unequal scales above a turn give, is left out.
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

// A node whose place is unknown has no children whose place is known.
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
    const WorldTurn before = TurnOf(m_parent), after = TurnOf(newParent), own = TurnOf(this);
    const Matrix place = newParent ? newParent->ToWorld().Inverse() * ToWorld() : ToWorld();

    m_position = {float(place.t[0]), float(place.t[1]), float(place.t[2])};
    if (before.plane && after.plane)
        m_angles.z = float(m_angles.z + (before.z - after.z)); // as written, when both are turned alike
    else
        m_angles = (Transposed(after.matrix) * own.matrix).Angles();

    // Something scaled to nothing, above or here, can't tell what it was: then the own scale stays.
    const Vec3 scale = ScaleWithout(Transposed(after.matrix) * own.matrix, place);
    m_scale = {scale.x != 0 ? scale.x : m_scale.x, scale.y != 0 ? scale.y : m_scale.y, scale.z != 0 ? scale.z : m_scale.z};
}

} // namespace fernhill::engine
