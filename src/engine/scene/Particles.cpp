/*
 * Emits, moves and ages particles after a shared plan. Start joins the tween list, whose calls to
 * Move lead to Advance: it ages the living, adds newborns and then extends the trails. Particles
 * of a world-space plan live in m_space, which is placed at the emitter when a run starts with
 * none alive; others live in the emitter's own space. Trails lie in one flat array, TrailPoints
 * per particle in the order of m_living, so whatever reorders or removes particles must do the
 * same to their trails.
 */
#include "engine/scene/Particles.h"

#include "engine/base/errors/ErrorBorder.h"
#include "engine/base/time/Pace.h"
#include "engine/scene/MotionLibrary.h"
#include "engine/scene/World.h"

#include <numbers>

namespace fernhill::engine {

namespace {

constexpr float Degree = std::numbers::pi_v<float> / 180;
constexpr float SimulatedStep = 1 / 30.0f;
constexpr float GoldenAngle = 137.508f; // steps of it spread evenly round a circle, however many there are

float Draw(Vec2 range)
{
    return Tweens::Current().Chance().Range(range.x, range.y);
}

Vec3 Ahead(float degrees)
{
    return {std::cos(degrees * Degree), std::sin(degrees * Degree)};
}

// Transforms a direction: the translation is left out.
Vec3 Turned(const Matrix& matrix, Vec3 way)
{
    return matrix.Apply(way) - matrix.Apply(Vec3());
}

Vec2 OnEdgeOf(Vec2 size)
{
    // Walks a random distance round the edge. With a size of 4 by 2 the way is 12 long: 7 gives
    // side 1 and rest 1, the point (-1, 1) on the top edge; 5 gives side -1 and rest 5, the point
    // (-2, 0) on the left one.
    const float along = Draw({0, 2 * (size.x + size.y)});
    const float side = along > size.x + size.y ? 1 : -1, rest = along - (side > 0 ? size.x + size.y : 0);
    return rest < size.x ? Vec2{rest - size.x / 2, side * size.y / 2}
                         : Vec2{side * size.x / 2, rest - size.x - size.y / 2};
}

Color TintAt(const std::vector<ParticleTint>& tints, float time)
{
    // Needs tints sorted by time. The one found is strictly later than the one before it, so the
    // division below has no zero.
    const auto next =
        std::find_if(tints.begin(), tints.end(), [=](const ParticleTint& tint) { return tint.time > time; });
    if (next == tints.begin())
        return tints.empty() ? Color() : next->color;
    const ParticleTint& before = *(next - 1);
    return next == tints.end() ? before.color
                               : Lerp(before.color, next->color, (time - before.time) / (next->time - before.time));
}

} // namespace

void Particles::SetPlan(std::shared_ptr<const ParticlePlan> plan)
{
    Clear(false);
    m_plan = std::move(plan);
    m_planName = m_plan ? m_plan->name : "";
    // Emit and Bear read these copies of duration, life and looping, not the plan's own values.
    m_duration = m_plan ? m_plan->duration : 0;
    m_life = m_plan ? m_plan->life : Vec2();
    m_loops = m_plan && m_plan->loops;
    if (m_playsOnEnable && IsActiveAndEnabled())
        Play(false);
}

void Particles::OnFieldsRead()
{
    // Reading the fields again with an unchanged name must not call SetPlan, which would clear the
    // living particles.
    if (m_planName.empty() || (m_plan && m_plan->name == m_planName))
        return;
    if (const auto plan = MotionLibrary::Particles().Find(m_planName))
        SetPlan(plan);
    else
        Log::Once(LogLevel::Error, "Particles",
                  "'" + m_planName + "' doesn't exist, but '" + GetNode().Name() + "' is to emit it");
}

// --- Playing

// Calls use(emitter) for this one and those below it, until one gives true.
template <class F>
bool Particles::Any(bool withChildren, F&& use)
{
    if (use(*this))
        return true;
    const auto below = [&](const auto& self, const Node& node) -> bool {
        for (Node* child : node.Children()) {
            const Ref<Particles> emitter = child->Get<Particles>();
            // The lambda gets itself as an argument so that it can recurse. Nodes without an
            // emitter are still searched below.
            if ((emitter && use(*emitter)) || self(self, *child))
                return true;
        }
        return false;
    };
    return withChildren && below(below, GetNode());
}

void Particles::Play(bool withChildren)
{
    Any(withChildren, [](Particles& one) {
        one.m_holds = false;
        one.Start();
        return false;
    });
}

void Particles::Start()
{
    if (!m_plan)
        return;
    // Playing an emitter that already emits doesn't restart its time.
    if (!m_emits) {
        constexpr int Few = 16;
        m_living.reserve(size_t(std::min(m_plan->most, Few))); // a small emitter allocates only in its first run
        m_emits = true;
        m_time = 0;
        // Lies before 0, so that a burst at time 0 counts as not yet told.
        m_told = -1;
        m_due = 0;
        m_turn = Draw({0, 360});
        // Living particles of an earlier run have positions in the old space, so moving it would
        // shift them.
        if (m_living.empty())
            Settle();
        // Starts the distance count here; otherwise the way since the last run would cause births.
        m_last = m_space.Inverse().Apply(GetNode().WorldPosition());
    }
    // While it is off, m_emits alone remembers the start, and OnEnable joins later.
    if (IsActiveAndEnabled())
        Tweens::Current().Join(*this, *this);
}

void Particles::Stop(bool clear, bool withChildren)
{
    Any(withChildren, [clear](Particles& one) {
        // Without clearing, the living particles go on until their lives end.
        one.m_emits = false;
        if (clear)
            one.Clear(false);
        return false;
    });
}

void Particles::Clear(bool withChildren)
{
    Any(withChildren, [](Particles& one) {
        if (!one.m_living.empty())
            one.GetWorld().Touch();
        one.m_living.clear();
        one.m_trails.clear();
        return false;
    });
}

void Particles::Simulate(float seconds)
{
    Any(true, [seconds](Particles& one) {
        if (!one.IsPlaying())
            one.Start();
        // Cuts the time into short steps: 0.05 seconds become one of 1/30 and one of 1/60.
        for (float left = seconds; one.m_plan && left > 0; left -= SimulatedStep)
            one.Advance(std::min(left, SimulatedStep));
        // Freezes the result: Move doesn't advance a held emitter until Play releases it.
        one.m_holds = true;
        return false;
    });
}

bool Particles::IsPlaying() const
{
    return m_plan && (m_emits || !m_living.empty());
}

bool Particles::IsAlive(bool withChildren) const
{
    return const_cast<Particles*>(this)->Any(
        withChildren, [](const Particles& one) { return one.IsPlaying() && one.IsActiveAndEnabled(); });
}

void Particles::WhenOver(Completion done)
{
    if (!IsActiveAndEnabled() || !IsAlive())
        return; // `done` goes into the frame's queue
    m_waiting.push_back(std::move(done));
    Tweens::Current().Join(*this, *this);
}

void Particles::OnEnable()
{
    if (m_playsOnEnable || m_emits)
        Start();
}

void Particles::OnDisable()
{
    // If only the component was switched off, its particles and m_emits stay, and OnEnable carries
    // on from there.
    if (IsEnabled()) { // it is the node that went off
        m_emits = false;
        Clear(false);
    }
    // Empties m_waiting before the completions are destroyed at the end of the scope.
    const auto dropped = std::exchange(m_waiting, {});
}

bool Particles::Move(float seconds)
{
    if (!IsActiveAndEnabled())
        return false;
    if (IsPlaying() && !m_holds)
        Advance(seconds);
    Pace::isFollowed |= !m_loops && IsPlaying() && !m_holds;
    if (!m_waiting.empty() && !IsAlive()) {
        // Taken out first, because a completion may call WhenOver again, which would otherwise
        // grow the list during the loop.
        for (Completion& done : std::exchange(m_waiting, {}))
            Guarded("Particles", done);
    }
    return (IsPlaying() && !m_holds) || !m_waiting.empty();
}

// --- The particles' life

void Particles::Advance(float seconds)
{
    GetWorld().Touch();
    // Ageing comes before emitting, as Bear already gives newborns their share of this step.
    Age(seconds);
    if (m_emits)
        Emit(seconds);
    if (m_plan->trail > 0)
        DrawTrails(seconds);
}

// Puts the origin and scale of world-space particles at the emitter: floats are most precise near the origin.
void Particles::Settle()
{
    const Matrix& place = GetNode().ToWorld();
    const Vec3 scale = GetNode().WorldScale();
    // A scale of 0 would leave a matrix without an inverse, which Start and Emit need.
    const double size = scale.x == 0 ? 1 : std::abs(scale.x);
    m_space = {};
    for (int i = 0; i < 3; ++i) {
        m_space.m[i][i] = size;
        m_space.t[i] = place.t[i];
    }
}

void Particles::Emit(float seconds)
{
    m_time += seconds;
    int births = 0;
    for (const ParticleBurst& burst : m_plan->bursts) {
        for (int i = 0; i < burst.times; ++i) {
            const float time = burst.time + float(i) * burst.every;
            // Each burst falls into exactly one step, the one that passes its time. With time 0.5,
            // every 0.25 and times 3, the moments are 0.5, 0.75 and 1.
            if (time > m_told && time <= m_time)
                births += int(std::lround(Draw(burst.count)));
        }
    }
    m_told = m_time;

    const Matrix toSpace = m_space.Inverse() * GetNode().ToWorld();
    const Vec3 now = toSpace.Apply(Vec3()), way = m_last - now;
    m_last = now;
    // Carries fractions over: a rate of 10 in steps of 0.04 seconds adds 0.4 each, so the third
    // step reaches 1.2, gives one birth and keeps 0.2.
    m_due += m_plan->rate * seconds + m_plan->ratePerUnit * way.Length();
    births += int(m_due);
    m_due -= std::floor(m_due);

    // Births beyond the limit are dropped, not postponed, since m_due has already been reduced.
    for (int i = 0; i < births && int(m_living.size()) < m_plan->most; ++i)
        Bear(toSpace, way, seconds);

    if (m_time >= m_duration) {
        // A loop without duration ends after one step; fmod by 0 would give no number.
        m_emits = m_loops && m_duration > 0;
        m_time = m_emits ? std::fmod(m_time, m_duration) : m_time;
        // With a duration of 2, time 2.03 becomes 0.03. Starting again from -1 lets the next step
        // catch bursts at 0 to 0.03 too.
        m_told = -1;
    }
}

void Particles::Bear(const Matrix& toSpace, Vec3 way, float seconds)
{
    const ParticlePlan& plan = *m_plan;
    float direction = plan.direction;
    Particle born;
    switch (plan.shape) {
    case ParticleShape::Point: break;
    case ParticleShape::Circle:
        direction = m_turn = std::fmod(m_turn + GoldenAngle, 360.0f);
        // The square root spreads births evenly over the area: half of them lie beyond 0.71 of the
        // radius, where half of the area is.
        born.position = Ahead(direction) * (plan.size.x * (plan.onEdge ? 1 : std::sqrt(Draw({0, 1}))));
        break;
    case ParticleShape::Box:
        born.position = plan.onEdge ? OnEdgeOf(plan.size) : Vec2{Draw({-0.5f, 0.5f}), Draw({-0.5f, 0.5f})} * plan.size;
        break;
    case ParticleShape::Line: born.position.x = plan.size.x * Draw({-0.5f, 0.5f}); break;
    }
    born.velocity = Ahead(direction + plan.spread * Draw({-0.5f, 0.5f})) * Draw(plan.speed);
    born.firstSize = Draw(plan.scale);
    // Look divides by the life, so it must not be 0.
    born.life = std::max(Draw(m_life), 0.001f);
    born.angle = Draw(plan.angle);
    born.spin = Draw(plan.spin);

    Random& chance = Tweens::Current().Chance();
    born.firstColor = m_color;
    if (!plan.colors.empty())
        born.firstColor = m_color * plan.colors[size_t(chance.Range(0, int(plan.colors.size())))];
    born.firstFrame = plan.framesPerSecond > 0 ? 0 : chance.Range(0, int(plan.frames.size()));

    // Spreads births over the time and the distance since the last step, so that they don't clump.
    const float before = Draw({0, 1});
    if (plan.world) {
        // The way leads back to the last position. With 1 as the share, the particle starts there
        // and is aged by the full step; with 0 it starts at the emitter now.
        born.position = toSpace.Apply(born.position) + way * before;
        born.velocity = Turned(toSpace, born.velocity);
        born.firstSize *= Turned(toSpace, {1, 0}).Length();
    }
    // At most half its life, so that even a very short-lived particle gets shown.
    born.age = std::min(seconds * before, born.life / 2);
    born.position += born.velocity * born.age;
    Look(born);
    m_living.push_back(born);
}

void Particles::Age(float seconds)
{
    const ParticlePlan& plan = *m_plan;
    // The power makes drag independent of the step length: with a drag of 0.5, one second keeps
    // half the speed, and so do two half seconds at 0.71 each.
    const float kept = std::pow(std::clamp(1 - plan.drag, 0.0f, 1.0f), seconds);
    // If the sizes differ, the trails don't belong to these particles and are left alone.
    const bool trails = m_trails.size() == m_living.size() * TrailPoints;
    size_t left = 0;
    for (size_t i = 0; i < m_living.size(); ++i) {
        Particle& particle = m_living[i];
        particle.age += seconds;
        if (particle.age >= particle.life)
            continue;
        particle.velocity = (particle.velocity + Vec3(plan.gravity) * seconds) * kept;
        particle.position += particle.velocity * seconds;
        particle.angle += particle.spin * seconds;
        Look(particle);
        // Closes the gaps of the dead in place and keeps the order, moving each trail along with
        // its particle.
        if (left != i) {
            m_living[left] = particle;
            if (trails)
                std::copy_n(&m_trails[i * TrailPoints], TrailPoints, &m_trails[left * TrailPoints]);
        }
        ++left;
    }
    m_living.resize(left);
    if (trails)
        m_trails.resize(left * TrailPoints);
}

void Particles::Look(Particle& particle) const
{
    const ParticlePlan& plan = *m_plan;
    const float share = particle.age / particle.life;
    // Starts from the first size at every call, so the curve's factors don't pile up from step to
    // step.
    particle.size = particle.firstSize * (plan.scaleOverLife.empty() ? 1 : Evaluate(plan.scaleOverLife, share));
    particle.color = particle.firstColor * TintAt(plan.colorOverLife, share);
    if (!plan.alphaOverLife.empty())
        particle.color.a *= Evaluate(plan.alphaOverLife, share);
    // Replaces the angle that Age has just turned by the spin.
    if (plan.pointsAhead)
        particle.angle = std::atan2(particle.velocity.y, particle.velocity.x) / Degree;
    particle.frame = particle.firstFrame;
    // At an age of 0.5 with 12 frames per second and 4 frames, 6 % 4 shows frame 2.
    if (plan.framesPerSecond > 0 && !plan.frames.empty())
        particle.frame = int(particle.age * plan.framesPerSecond) % int(plan.frames.size());
}

// --- For drawing

Matrix Particles::Space() const
{
    return m_plan && m_plan->world ? m_space : GetNode().ToWorld();
}

void Particles::DrawTrails(float seconds)
{
    // Trail points lie in m_space even when the particles move with the emitter, so a moving
    // emitter leaves its trails behind.
    const Matrix toTrail = m_plan->world ? Matrix() : m_space.Inverse() * GetNode().ToWorld();
    // Newborns are at the end of m_living, so indices from here on have no trail yet and get all
    // points at their head.
    const size_t old = m_trails.size() / TrailPoints;
    m_trails.resize(m_living.size() * TrailPoints);

    m_trailDue += seconds * float(TrailPoints - 1) / m_plan->trail;
    // After a long step, more shifts than this would push out nothing further.
    const int steps = std::min(int(m_trailDue), TrailPoints - 1);
    m_trailDue -= std::floor(m_trailDue);
    for (size_t i = 0; i < m_living.size(); ++i) {
        const auto trail = m_trails.begin() + ptrdiff_t(i * TrailPoints);
        const Vec3 head = toTrail.Apply(m_living[i].position);
        std::copy_backward(trail, trail + (TrailPoints - steps), trail + TrailPoints);
        // The first point follows the head at every step, even when no shift is due.
        std::fill_n(trail, i < old ? steps + 1 : TrailPoints, head);
    }
}

std::span<const Vec3> Particles::Trail(size_t particle) const
{
    const size_t first = particle * TrailPoints;
    // Empty when the plan has no trails.
    return first < m_trails.size() ? std::span(m_trails).subspan(first, TrailPoints) : std::span<const Vec3>();
}

} // namespace fernhill::engine
