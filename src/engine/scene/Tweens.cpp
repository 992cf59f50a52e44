/*
 * Moves what is tweened, frame by frame, out of a pool of reusable bodies. Step takes new entries
 * into the order and advances them; StartNew, at its end and again in the layout stage, gives a
 * first step to what was made since. A body's time goes from StepEntry to Reach, which begins,
 * poses and finishes it; a sequence's pose hands its time on to its parts, which come back through
 * Reach. Handles, entries and part links hold while their generation matches the body's: End
 * breaks the match at once, but the slot is reused after the outermost Busy has gone.
 */
#include "engine/scene/Tweens.h"

#include "engine/base/errors/ErrorBorder.h"
#include "engine/base/time/Pace.h"
#include "engine/scene/TweenBody.h"

namespace fernhill::engine {

namespace {

Tweens* s_current = nullptr;
uint32_t s_generation = 0; // of all worlds, so that an old handle never fits a new tween

constexpr double Tolerance = 1e-4; // three frames of 0.1 s are 0.3 s, whatever the sums say
// LayPath measures each piece at this many places, and OnPath divides by the same number to find
// the piece again.
constexpr int PathSteps = 10;

// A hash from 0 to 1: always the same for the same seed and place.
float Scattered(uint32_t seed, int place)
{
    uint32_t x = seed + uint32_t(place) * 0x9e3779b9u;
    x = (x ^ x >> 16) * 0x7feb352du;
    x = (x ^ x >> 15) * 0x846ca68bu;
    // Keeps the top 24 bits, as many as a float holds exactly, so the result stays below 1.
    return float((x ^ x >> 16) >> 8) / float(1 << 24);
}

} // namespace

// While one is alive, bodies that end keep their memory: a callback may end the very tween that calls it.
struct Tweens::Busy {
    explicit Busy(Tweens& tweens) : tweens(tweens) { ++tweens.m_busy; }
    ~Busy()
    {
        // These nest, as callbacks may end or kill other tweens; just the outermost one recycles.
        if (--tweens.m_busy == 0)
            tweens.Recycle();
    }
    Tweens& tweens;
};

Tweens::Tweens(Frame& frame)
    : m_frame(frame),
      m_step(frame.On(Stage::Motion, {this, &Tweens::Step})),
      m_startNew(frame.On(Stage::Layout, {this, &Tweens::StartNew}, -1000))
{
    s_current = this;
}

Tweens::~Tweens()
{
    KillAll();
    // A newer world may have taken the place already, and must keep it.
    if (s_current == this)
        s_current = nullptr;
}

Tweens& Tweens::Current()
{
    if (!s_current)
        throw GameError("Nothing can move: there is no world");
    return *s_current;
}

Tweens* Tweens::TryCurrent()
{
    return s_current;
}

void Tweens::Join(Mover& mover, const Object& owner)
{
    // Tells StepEntry that work came in during Move, so that the mover is not dropped on a stale
    // answer. The exchange below keeps a mover that is already listed from being entered twice.
    mover.m_woken = true;
    if (!std::exchange(mover.m_moves, true))
        m_new.push_back({Now(), nullptr, 0, &mover, &owner});
}

size_t Tweens::Count() const
{
    const auto alive = [](const Entry& entry) { return entry.Alive(); };
    return size_t(std::count_if(m_order.begin(), m_order.end(), alive) +
                  std::count_if(m_new.begin(), m_new.end(), alive));
}

// --- Storage

bool Tweens::Entry::Alive() const
{
    // A body set off again in a later frame has a new entry, and the differing setOff retires the
    // old one, so it is not stepped twice. Parts never count here: their sequence drives them.
    return body ? body->generation == generation && body->setOff == setOff && !body->isPart : mover && owner.Alive();
}

TweenBody& Tweens::Make(Owner owner, float seconds)
{
    if (m_free.empty()) {
        m_free.push_back(uint32_t(m_bodies.size()));
        m_bodies.push_back(std::make_unique<TweenBody>());
        m_bodies.back()->slot = m_free.back();
    }
    TweenBody& body = *m_bodies[m_free.back()];
    m_free.pop_back();
    // Zero is kept for ended bodies and empty handles, so it is skipped when the counter wraps.
    if (++s_generation == 0)
        ++s_generation;
    body.generation = s_generation;
    body.owner = owner;
    body.seconds = std::max(seconds, 0.0f);
    SetOff(body);
    return body;
}

void Tweens::SetOff(TweenBody& body)
{
    body.setOff = Now();
    m_new.push_back({body.setOff, &body, body.generation, nullptr, {}});
}

TweenBody* Tweens::Find(const Tween& tween) const
{
    // An ended body has generation 0 too, so an empty handle has to be turned away before the
    // comparison.
    if (tween.m_generation == 0 || tween.m_slot >= m_bodies.size())
        return nullptr;
    TweenBody& body = *m_bodies[tween.m_slot];
    return body.generation == tween.m_generation ? &body : nullptr;
}

void Tweens::Recycle()
{
    while (!m_ended.empty()) {
        TweenBody& body = *m_bodies[m_ended.back()];
        m_ended.pop_back();
        const TweenState trash = std::exchange<TweenState>(body, {}); // what it holds may end other tweens as it goes
        body.points.clear();
        body.lengths.clear();
        body.parts.clear();
        // The slot is clean and free before trash goes at the end of this round, so a tween made
        // by what it releases can already take it.
        m_free.push_back(body.slot);
    }
}

// --- Each frame

void Tweens::Step()
{
    const Busy busy(*this);
    Pace::isFollowed = false;
    m_order.insert(m_order.end(), m_new.begin(), m_new.end());
    m_new.clear();
    // Callbacks add to m_new, not to the order, so tweens made during this loop wait for StartNew
    // below.
    for (size_t i = 0; i < m_order.size(); ++i)
        StepEntry(i);
    StartNew();
    // Gaps are closed here, after the stepping, because both loops walk the order by index; those
    // StartNew leaves during layout stay until the next Step.
    if (std::exchange(m_gaps, false))
        std::erase_if(m_order, [](const Entry& entry) { return !entry.Alive(); });
}

void Tweens::StartNew()
{
    if (m_new.empty())
        return;
    const Busy busy(*this);
    // Steps just the newly added tail, or older tweens would advance twice in a frame. What these
    // steps make in turn stays in m_new for the next call, so tweens that make tweens cannot keep
    // this loop going.
    const size_t first = m_order.size();
    m_order.insert(m_order.end(), m_new.begin(), m_new.end());
    m_new.clear();
    for (size_t i = first; i < m_order.size(); ++i)
        StepEntry(i);
}

void Tweens::StepEntry(size_t index)
{
    const Entry& entry = m_order[index];
    if (!entry.Alive()) {
        m_gaps = true;
        return;
    }
    const Clocks& clocks = m_frame.Time();
    // Time before it was made or resumed does not count: set off in frame 7 and stepped in frame 7
    // it gets 0, and the first delta comes in frame 8.
    const bool isNew = entry.setOff == Now();

    if (Mover* mover = entry.mover) {
        mover->m_woken = false;
        // Stays true when Move fails, so the mover keeps its place and is tried again.
        bool moves = true;
        Guarded("Motion", [&] { moves = mover->Move(isNew ? 0 : clocks.Delta()); });
        if (moves || mover->m_woken) // a callback may have given it new work
            return;
        mover->m_moves = false;
        m_order[index].mover = nullptr;
        m_gaps = true;
        return;
    }

    TweenBody& body = *entry.body;
    // A paused body whose owner is gone still goes on to Reach, which ends it.
    if (body.paused && body.owner.Alive())
        return;
    if (!isNew)
        body.time += double(body.unscaled ? clocks.UnscaledDelta() : clocks.Delta());
    const bool isEndless = body.loops < 0, wasFollowed = Pace::isFollowed;
    Reach(body, body.time);
    if (isEndless) // its parts come to an end, but only to begin again
        Pace::isFollowed = wasFollowed;
}

// --- One tween

bool Tweens::Reach(TweenBody& body, double time)
{
    // Brings the body to a time counted from its making, delay included. True means it is over or
    // ended, which PlayParts notes as passed; false means it is waiting or still running.
    if (!body.owner.Alive()) {
        End(body);
        return true;
    }
    const double played = time - body.delay;
    if (played < -Tolerance)
        return false;
    if (!body.started && !Begin(body))
        return true;
    Pace::isFollowed |= body.channel && body.loops >= 0;
    const bool over = Pose(body, std::max(played, 0.0));
    if (over)
        Finish(body);
    return over || body.ended;
}

namespace {

Four Mix(const Four& a, const Four& b, float t)
{
    if (t == 1)
        return b; // to the bit
    Four mixed;
    for (size_t i = 0; i < 4; ++i)
        mixed[i] = Lerp(a[i], b[i], t);
    return mixed;
}

// A Catmull-Rom curve from points[piece] at t = 0 to the next point at t = 1; piece + 1 must
// exist. At either end of the path the missing neighbour is made by mirroring: for a = 0 and b =
// 10 the one before is -10.
Vec3 OnCurve(const std::vector<Vec3>& points, size_t piece, float t)
{
    const Vec3 a = points[piece], b = points[piece + 1];
    const Vec3 before = piece > 0 ? points[piece - 1] : a * 2 - b;
    const Vec3 after = piece + 2 < points.size() ? points[piece + 2] : b * 2 - a;
    return (a * 2 + (b - before) * t + (before * 2 - a * 5 + b * 4 - after) * (t * t) +
            (a * 3 - before - b * 3 + after) * (t * t * t)) *
           0.5f;
}

// Measures the path, so that it is walked at an even pace.
void LayPath(TweenBody& body)
{
    const Vec3 start(body.from[0], body.from[1], body.from[2]);
    // The path begins where the node is; a first point already there is not doubled, which would
    // add a piece without length.
    if (body.points.empty() || (body.points.front() - start).Length() > 1e-5f)
        body.points.insert(body.points.begin(), start);
    float length = 0;
    Vec3 last = body.points.front();
    for (size_t piece = 0; piece + 1 < body.points.size(); ++piece) {
        for (int step = 1; step <= PathSteps; ++step) {
            const Vec3 next = OnCurve(body.points, piece, float(step) / PathSteps);
            length += (next - last).Length();
            body.lengths.push_back(length);
            last = next;
        }
    }
}

Vec3 OnPath(const TweenBody& body, float share)
{
    // A single point has no lengths. Easings that overshoot are held at the ends of the path.
    if (body.lengths.empty() || share <= 0)
        return body.points.front();
    if (share >= 1)
        return body.points.back();
    const float length = share * body.lengths.back();
    // The search stops before the last entry, so place is valid even if rounding puts length
    // beyond the end.
    const size_t place =
        size_t(std::lower_bound(body.lengths.begin(), body.lengths.end() - 1, length) - body.lengths.begin());
    const float before = place > 0 ? body.lengths[place - 1] : 0, width = body.lengths[place] - before;
    // Place 13 is the stretch from step 3 to step 4 of piece 1, so t there runs from 0.3 to 0.4.
    // Coinciding points give a width of 0, which must not divide.
    const float steps = float(place % PathSteps) + (width > 0 ? (length - before) / width : 0);
    return OnCurve(body.points, place / PathSteps, steps / PathSteps);
}

// Where a shake swings to at each turn: to and fro, less far each time, at an angle that varies.
Vec3 ShakenTo(const TweenBody& body, int turn)
{
    // The first and last turns have no offset, so a shake leaves from and returns to the start
    // value. This also keeps swings = 0 from the division below.
    if (turn <= 0 || turn >= body.swings)
        return {};
    const Four& strength = body.to;
    constexpr float Degree = 0.0174532925f;
    // With x or y strength missing it swings along the other axis, otherwise along one direction
    // picked by the seed for the whole shake.
    const float axis = strength[1] == 0 ? 0 : strength[0] == 0 ? 90 : 360 * Scattered(body.seed, 0);
    // Odd turns point the opposite way, give or take looseness in degrees: with 90, turn 1 lies
    // between 90 and 270.
    const float side = float(turn % 2 * 180) + body.looseness * (2 * Scattered(body.seed, turn) - 1);
    const float fading = 1 - float(turn) / float(body.swings);
    return Vec3(std::cos((axis + side) * Degree) * strength[0], std::sin((axis + side) * Degree) * strength[1],
                std::cos(side * Degree) * strength[2]) *
           fading;
}

Vec3 SwungTo(const TweenBody& body, float t)
{
    if (body.shape == TweenShape::Shake) {
        // With 10 swings, t = 0.25 gives 2.5 turns: half way from turn 2 to turn 3.
        const float turns = t * float(body.swings);
        const int turn = int(turns);
        return Lerp(ShakenTo(body, turn), ShakenTo(body, turn + 1), Evaluate(Ease::InOutSine, turns - float(turn)));
    }
    // Each swing is half a sine wave, shrinking evenly to nothing at t = 1. Looseness scales the
    // swings against the punch: at 0 it never goes behind the start.
    const float swing = std::sin(t * float(body.swings) * 3.14159265f) * (1 - t);
    return Vec3(body.to[0], body.to[1], body.to[2]) * (swing < 0 ? swing * body.looseness : swing);
}

struct Lap {
    int index;
    float share; // of this lap, from 0 to 1
    bool last;   // and over
};

bool GoesBack(const TweenBody& body, int lap)
{
    return body.loop == Loop::YoYo && lap % 2 == 1;
}

Lap LapAt(const TweenBody& body, double played)
{
    int index = 0;
    float share = 1;
    bool last = body.loops >= 0;
    // Without a duration a counted tween is over at once, and an endless one stays at the end of
    // lap 0.
    if (body.seconds > 0) {
        // With 2 seconds, 2 loops and 2.5 played, full is 1 and the share 0.25, or 0.75 under
        // YoYo. At 4 it is the last, with share 1, which YoYo turns to 0: it ends where it began.
        const double full = std::floor((played + Tolerance) / body.seconds);
        last = last && full >= body.loops;
        if (!last) {
            index = int(full);
            // The tolerance can count a lap as full slightly early, which would make the share
            // negative.
            share = float(std::clamp((played - full * body.seconds) / body.seconds, 0.0, 1.0));
        }
    }
    if (last)
        index = body.loops - 1;
    return {index, GoesBack(body, index) ? 1 - share : share, last};
}

float Eased(const TweenBody& body, float share)
{
    return body.curve.Empty() ? Evaluate(body.ease, share) : body.curve.At(share);
}

void Write(TweenBody& body, const Lap& lap)
{
    const float t = Eased(body, lap.share);
    Four value = body.from;
    switch (body.shape) {
    case TweenShape::Line:
        value = Mix(body.from, body.to, t);
        // Each lap goes on where the one before ended: from 10 to 30, half way through lap 2,
        // gives 20 + 40 = 60.
        if (body.loop == Loop::Incremental) {
            for (size_t i = 0; i < 4; ++i)
                value[i] += (body.to[i] - body.from[i]) * float(lap.index);
        }
        break;
    case TweenShape::ShortestTurn:
        // The remainder lies within half a turn: from 350 to 10 it is +20, not -340. At t = 1 the
        // target itself is written, so the angle ends as 10 and not 370.
        for (size_t i = 0; i < 3; ++i)
            value[i] += std::remainder(body.to[i] - body.from[i], 360.0f) * t;
        if (t == 1)
            value = body.to;
        break;
    case TweenShape::Path: {
        const Vec3 place = OnPath(body, t);
        value = {place.x, place.y, place.z};
        break;
    }
    case TweenShape::Shake:
    case TweenShape::Punch:
        // At both ends the plain start value is written, so no offset is left behind.
        if (t > 0 && t < 1) {
            const Vec3 swing = SwungTo(body, t);
            value = {value[0] + swing.x, value[1] + swing.y, value[2] + swing.z};
        }
        break;
    }
    body.channel->set(body, value);
}

} // namespace

bool Tweens::Begin(TweenBody& body)
{
    // Set before the callback, so that a Kill from inside it cannot begin the body a second time.
    body.started = true;
    // A jump to the end skips the start callbacks, also those of parts that begin on the way.
    if (m_jumps == 0)
        Guarded("Tween", body.onStart);
    // The callback may have ended the tween or destroyed its target, so both are looked at before
    // the start value is read.
    const bool fine = !body.ended && body.owner.Alive() && Guarded("Tween", [&] {
        if (!body.channel)
            return;
        body.from = body.channel->get(body);
        // Relies on the order of TweenShape: Line and ShortestTurn come first, and the other
        // shapes have no end value to swap.
        if (body.backwards && body.shape <= TweenShape::ShortestTurn)
            std::swap(body.from, body.to);
        if (body.shape == TweenShape::Path)
            LayPath(body);
    });
    if (!fine)
        End(body);
    return fine;
}

bool Tweens::Pose(TweenBody& body, double played)
{
    const Lap lap = LapAt(body, played);
    if (body.isSequence) {
        while (body.lap < lap.index && !body.ended) { // what is left of the laps before
            // After a long frame most laps are skipped, but by an even number, so that YoYo keeps
            // its direction: 10 behind skips 8, 7 behind skips 4.
            if (lap.index - body.lap > 4)
                body.lap += (lap.index - body.lap - 2) & ~1;
            PlayParts(body, GoesBack(body, body.lap) ? 0 : body.seconds);
            // YoYo turns round where it stands; the other loops have to start from the first
            // values again.
            if (body.loop != Loop::YoYo)
                Rewind(body);
            ++body.lap;
        }
        body.lap = lap.index;
        if (!body.ended)
            PlayParts(body, double(Eased(body, lap.share)) * body.seconds);
    } else if (body.channel && !Guarded("Tween", [&] { Write(body, lap); })) {
        End(body);
    }
    if (!body.ended)
        Guarded("Tween", body.onUpdate);
    return lap.last && !body.ended;
}

void Tweens::PlayParts(TweenBody& sequence, double to)
{
    // Parts must be sorted by their start, as the first loop stops at one that is still to come.
    // Going forward, parts run through Reach with its start and completion. Going back, they are
    // just posed, last one first, so that where several move the same thing the earliest has the
    // final word.
    std::vector<TweenPart>& parts = sequence.parts;
    const auto there = [](const TweenPart& part) { return part.body->generation == part.generation; };

    for (size_t i = 0; to >= sequence.inner && i < parts.size() && parts[i].at <= to + Tolerance; ++i) {
        TweenPart& part = parts[i];
        if (part.passed || !there(part))
            continue;
        part.entered = true;
        part.passed = Reach(*part.body, to - part.at);
        if (sequence.ended)
            return;
    }
    for (size_t i = parts.size(); to < sequence.inner && i-- > 0;) {
        TweenPart& part = parts[i];
        // A part that ends at or before the new time already stands at its end and is left alone.
        if (!part.entered || !there(part) || !part.body->started || part.at + part.body->Total() <= to)
            continue;
        part.passed = false;
        // Back before its start, the part is posed at its beginning this once and then rests until
        // it is entered again.
        part.entered = part.at < to;
        Pose(*part.body, std::max(to - part.at - part.body->delay, 0.0));
        if (sequence.ended)
            return;
    }
    sequence.inner = to;
}

// Restores the start values, without callbacks.
void Tweens::Rewind(TweenBody& body)
{
    body.inner = 0;
    // Last part first, so that the earliest one's start value is what remains. Finished is not
    // reset: a part's completion runs once, however often the sequence loops.
    for (size_t i = body.parts.size(); i-- > 0 && !body.ended;) {
        TweenPart& part = body.parts[i];
        if (part.entered && part.body->generation == part.generation) {
            Rewind(*part.body);
            part.body->lap = 0;
        }
        part.entered = part.passed = false;
    }
    if (body.channel && body.started && !body.ended)
        Guarded("Tween", [&] { Write(body, {0, 0, false}); });
}

void Tweens::Finish(TweenBody& body)
{
    if (std::exchange(body.finished, true))
        return;
    // Taken out before End, which would send it to the frame's queue. A tween that is not a part
    // has ended by the time this runs, so its handles no longer find it.
    Completion done = std::move(body.done);
    if (!body.isPart) // parts are played again when their sequence loops
        End(body);
    Guarded("Tween", done);
}

void Tweens::End(TweenBody& body)
{
    if (std::exchange(body.ended, true))
        return;
    const Busy busy(*this);
    for (size_t i = 0; i < body.parts.size(); ++i) {
        if (body.parts[i].body->generation == body.parts[i].generation)
            End(*body.parts[i].body);
    }
    // From here on no handle, entry or part link fits this body, though its memory stays until the
    // last Busy goes.
    body.generation = 0;
    body.done = nullptr; // goes into the frame's queue
    m_gaps = true;
    m_ended.push_back(body.slot);
}

void Tweens::Kill(TweenBody& body, bool complete)
{
    const Busy busy(*this);
    if (complete && body.loops >= 0 && !body.ended) {
        if (std::exchange(body.jumping, true))
            return; // asked for by one of its own callbacks on the way there
        ++m_jumps;
        // The total includes the delay, so this lands on the end of the last loop, and Finish runs
        // the completion within this call.
        Reach(body, body.Total());
        --m_jumps;
    }
    // Does nothing if Finish has ended it already; a part, or one that failed to get there, is
    // ended here.
    End(body);
}

template <class F>
int Tweens::KillWhere(F&& matches, bool complete)
{
    // Collected first, because killing runs callbacks that can change the lists. A sequence that
    // matches is not searched further, as its parts end with it; one that does not may still hold
    // parts that do.
    std::vector<std::pair<TweenBody*, uint32_t>> found;
    const auto look = [&](auto& self, TweenBody* body, uint32_t generation) -> void {
        if (!body || body->generation != generation)
            return;
        if (matches(*body)) {
            found.emplace_back(body, generation);
            return;
        }
        for (const TweenPart& part : body->parts)
            self(self, part.body, part.generation);
    };
    for (const std::vector<Entry>* list : {&m_order, &m_new}) {
        for (const Entry& entry : *list) {
            if (entry.Alive())
                look(look, entry.body, entry.generation);
        }
    }
    const Busy busy(*this);
    for (const auto& [body, generation] : found) {
        // An earlier kill may have ended this one too; it still counts in the result.
        if (body->generation == generation)
            Kill(*body, complete);
    }
    return int(found.size());
}

void Tweens::KillAll(bool complete)
{
    KillWhere([](const TweenBody&) { return true; }, complete);
}

int Tween::KillAll(const Object& targetOrId, bool complete)
{
    Tweens* tweens = Tweens::TryCurrent();
    const Owner owner = targetOrId;
    return tweens ? tweens->KillWhere([&](const TweenBody& b) { return b.owner == owner || b.id == owner; }, complete)
                  : 0;
}

// --- What a handle can do to a running one

void Tween::Kill(bool complete)
{
    if (TweenBody* body = Body())
        Tweens::Current().Kill(*body, complete);
}

void Tween::Drop()
{
    TweenBody* body = Body();
    if (!body)
        return;
    const auto drop = [](auto& self, TweenBody& one) -> void {
        // Has to come before End, which would queue the completion; the parts' completions go the
        // same way, since End reaches them too.
        one.done.Drop();
        for (const TweenPart& part : one.parts) {
            if (part.body->generation == part.generation)
                self(self, *part.body);
        }
    };
    const Tweens::Busy busy(Tweens::Current());
    drop(drop, *body);
    Tweens::Current().End(*body);
}

} // namespace fernhill::engine
