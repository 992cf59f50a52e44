/*
 * Makes tweens and sequences and lets callers adjust them through small handles. The state of each
 * lies in a TweenBody that Tweens holds, and a handle looks it up again for every change. Values
 * travel as four floats through a TweenChannel, a pair of functions to read and write, so places,
 * colors, named properties and callers' own functions take the same path. A Sequence is a body
 * too: it collects other bodies as timed parts and stays paused until Play.
 */
#include "engine/scene/Tween.h"

#include "engine/base/errors/Log.h"
#include "engine/scene/TweenBody.h"

namespace fernhill::engine {

namespace {

// The fourth number is unused and stays zero. Values of type Vec2 come through here as well,
// converted to Vec3, and lose the third number again on the way back.
Four Pack(Vec3 v)
{
    return {v.x, v.y, v.z, 0};
}
Vec3 Unpack(const Four& v)
{
    return {v[0], v[1], v[2]};
}

// Getter and setter are template arguments, so the lambdas capture nothing and the channel can be
// a compile-time constant. The node comes from the body at each call, so one channel serves many
// tweens.
template <auto Getter, auto Setter>
constexpr TweenChannel NodeChannel{
    [](TweenBody& body) { return Pack((body.node->*Getter)()); },
    [](TweenBody& body, const Four& value) { (body.node->*Setter)(Unpack(value)); },
};
constexpr const TweenChannel& Place = NodeChannel<&Node::Position, &Node::SetPosition>;
constexpr const TweenChannel& WorldPlace = NodeChannel<&Node::WorldPosition, &Node::SetWorldPosition>;
constexpr const TweenChannel& Turn = NodeChannel<&Node::Angles, &Node::SetAngles>;
// SetScale is overloaded, and an auto template parameter can't choose between overloads, so the
// cast names the one that takes a Vec3.
constexpr const TweenChannel& Size = NodeChannel<&Node::Scale, static_cast<void (Node::*)(Vec3)>(&Node::SetScale)>;

// Looks the rectangle up at each read and write instead of keeping a pointer, since it can be
// removed while the tween runs.
RectTransform& RectOf(TweenBody& body)
{
    return *Ref<RectTransform>(body.node->Rect()); // throws when it was taken away
}

template <auto Getter, auto Setter>
constexpr TweenChannel RectChannel{
    [](TweenBody& body) { return Pack((RectOf(body).*Getter)()); },
    [](TweenBody& body, const Four& value) { (RectOf(body).*Setter)(Unpack(value)); },
};

// Uses only the first of the four numbers. It relies on body.property, which Tween::Property sets
// right after making the body.
constexpr TweenChannel PropertyChannel{
    [](TweenBody& body) {
        Four value{};
        body.property->Read(*body.node, value[0]);
        return value;
    },
    [](TweenBody& body, const Four& value) { body.property->Write(*body.node, value[0]); },
};

Four ToFour(float v)
{
    return {v};
}
Four ToFour(Vec3 v)
{
    return Pack(v);
}
Four ToFour(Color c)
{
    return {c.r, c.g, c.b, c.a};
}
// The target is a parameter because overloads can't differ by return type alone. AccessChannel
// picks the right one by the type of its variable.
void FromFour(const Four& v, float& to)
{
    to = v[0];
}
void FromFour(const Four& v, Vec3& to)
{
    to = Unpack(v);
}
void FromFour(const Four& v, Color& to)
{
    to = {v[0], v[1], v[2], v[3]};
}

// Asks for the access by its exact type, so channel and access must be set with the same T, as
// OfAccess does.
template <class T>
constexpr TweenChannel AccessChannel{
    [](TweenBody& body) { return ToFour(std::get<TweenAccess<T>>(body.access).get()); },
    [](TweenBody& body, const Four& value) {
        T to;
        FromFour(value, to);
        std::get<TweenAccess<T>>(body.access).set(to);
    },
};

} // namespace

// Makes tweens; a friend of the handle, so that the many kinds below need no line of their own in the header.
struct TweenMaker {
    // Copies slot and generation instead of a pointer, so that a handle kept for long isn't taken
    // for one to a later tween in the same slot.
    static Tween Handle(const TweenBody& body)
    {
        Tween tween;
        tween.m_slot = body.slot;
        tween.m_generation = body.generation;
        return tween;
    }

    // The node is both the owner and the thing moved. Only the goal is stored; the present value
    // isn't read here.
    static TweenBody& OfNode(Node& node, const TweenChannel& channel, const Four& to, float seconds)
    {
        TweenBody& body = Make(node, seconds);
        body.node = &node;
        body.channel = &channel;
        body.to = to;
        return body;
    }

    static Tween OfRect(Node& node, const TweenChannel& channel, Vec2 to, float seconds)
    {
        // The rectangle is checked before a body is made, so a refusal leaves no unfinished tween
        // behind.
        return node.Rect() ? Handle(OfNode(node, channel, Pack(to), seconds)) : Missing(node, "a rectangle");
    }

    static Tween OfPath(Node& node, const TweenChannel& channel, std::vector<Vec3> points, float seconds)
    {
        if (points.empty())
            return Missing(node, "a path with points");
        // The goal stays zero, since the points describe the way and its end.
        TweenBody& body = OfNode(node, channel, {}, seconds);
        body.shape = TweenShape::Path;
        body.points.assign(points.begin(), points.end());
        return Handle(body);
    }

    static Tween Swing(TweenShape shape, Node& node, const TweenChannel& channel, Vec3 reach, float seconds,
                       int vibrato, float looseness)
    {
        // For shakes and punches, the goal holds the reach of the movement, not a place to arrive
        // at.
        TweenBody& body = OfNode(node, channel, Pack(reach), seconds);
        body.shape = shape;
        body.ease = Ease::Linear;
        // The count grows with the length: a vibrato of 10 over 0.5 seconds gives 5 swings. Over
        // 0.1 seconds it would be 1, which is raised to the least count of 2.
        body.swings = std::max(2, int(std::lround(float(vibrato) * seconds)));
        body.looseness = looseness;
        // Drawn once when the tween is made, so the body keeps one seed for its whole run.
        body.seed = uint32_t(Tweens::Current().Chance().Bits());
        return Handle(body);
    }

    template <class T>
    static Tween OfAccess(Owner owner, std::function<T()> get, std::function<void(T)> set, T to, float seconds)
    {
        TweenBody& body = Make(owner, seconds);
        body.access = TweenAccess<T>{std::move(get), std::move(set)};
        body.channel = &AccessChannel<T>;
        body.to = ToFour(to);
        return Handle(body);
    }

    // Stands in for a tween that the node can't play. It ends at once, so its completion still runs.
    static Tween Missing(Node& node, std::string_view what)
    {
        Log::Once(LogLevel::Warning, "Tween", "'" + node.Name() + "' can't move: it lacks " + std::string(what));
        return Tween::Wait(node, 0);
    }

    static TweenBody& Make(Owner owner, float seconds) { return Tweens::Current().Make(owner, seconds); }
};

Tween Tween::Move(Node& node, Vec3 world, float seconds)
{
    return TweenMaker::Handle(TweenMaker::OfNode(node, WorldPlace, Pack(world), seconds));
}

Tween Tween::MoveLocal(Node& node, Vec3 to, float seconds)
{
    return TweenMaker::Handle(TweenMaker::OfNode(node, Place, Pack(to), seconds));
}

Tween Tween::MoveLocalX(Node& node, float to, float seconds)
{
    // Holds a single number, so unlike MoveLocal it has no goal for the other axes.
    return Property(node, "x", to, seconds);
}

Tween Tween::MoveLocalY(Node& node, float to, float seconds)
{
    return Property(node, "y", to, seconds);
}

Tween Tween::Path(Node& node, std::vector<Vec3> worldPoints, float seconds)
{
    return TweenMaker::OfPath(node, WorldPlace, std::move(worldPoints), seconds);
}

Tween Tween::PathLocal(Node& node, std::vector<Vec3> points, float seconds)
{
    return TweenMaker::OfPath(node, Place, std::move(points), seconds);
}

Tween Tween::Scale(Node& node, Vec3 to, float seconds)
{
    return TweenMaker::Handle(TweenMaker::OfNode(node, Size, Pack(to), seconds));
}

Tween Tween::ScaleX(Node& node, float to, float seconds)
{
    return Property(node, "scale.x", to, seconds);
}

Tween Tween::ScaleY(Node& node, float to, float seconds)
{
    return Property(node, "scale.y", to, seconds);
}

Tween Tween::Rotate(Node& node, Vec3 degrees, float seconds, bool shortest)
{
    TweenBody& body = TweenMaker::OfNode(node, Turn, Pack(degrees), seconds);
    // As plain numbers, going from 350 to 10 degrees would turn back by 340, while the shortest
    // way is 20 forwards. Here the shape is only chosen.
    if (shortest)
        body.shape = TweenShape::ShortestTurn;
    return TweenMaker::Handle(body);
}

Tween Tween::ShakePosition(Node& node, float seconds, Vec3 strength, int vibrato, float randomness)
{
    return TweenMaker::Swing(TweenShape::Shake, node, Place, strength, seconds, vibrato, randomness);
}

Tween Tween::ShakeRotation(Node& node, float seconds, Vec3 strength, int vibrato, float randomness)
{
    return TweenMaker::Swing(TweenShape::Shake, node, Turn, strength, seconds, vibrato, randomness);
}

Tween Tween::ShakeScale(Node& node, float seconds, Vec3 strength, int vibrato, float randomness)
{
    return TweenMaker::Swing(TweenShape::Shake, node, Size, strength, seconds, vibrato, randomness);
}

Tween Tween::PunchPosition(Node& node, Vec3 punch, float seconds, int vibrato, float elasticity)
{
    return TweenMaker::Swing(TweenShape::Punch, node, Place, punch, seconds, vibrato, elasticity);
}

Tween Tween::PunchScale(Node& node, Vec3 punch, float seconds, int vibrato, float elasticity)
{
    return TweenMaker::Swing(TweenShape::Punch, node, Size, punch, seconds, vibrato, elasticity);
}

Tween Tween::PunchRotation(Node& node, Vec3 punch, float seconds, int vibrato, float elasticity)
{
    return TweenMaker::Swing(TweenShape::Punch, node, Turn, punch, seconds, vibrato, elasticity);
}

Tween Tween::AnchoredPosition(Node& node, Vec2 to, float seconds)
{
    return TweenMaker::OfRect(node, RectChannel<&RectTransform::AnchoredPosition, &RectTransform::SetAnchoredPosition>,
                              to, seconds);
}

Tween Tween::SizeDelta(Node& node, Vec2 to, float seconds)
{
    return TweenMaker::OfRect(node, RectChannel<&RectTransform::SizeDelta, &RectTransform::SetSizeDelta>, to, seconds);
}

Tween Tween::Property(Node& node, std::string_view name, float to, float seconds)
{
    const AnimatedProperty* property = AnimatedProperties::Find(name);
    float present;
    // A trial read: it shows that the name is known and that this node has what the property
    // needs. The number itself isn't used.
    if (!property || !property->Read(node, present))
        return TweenMaker::Missing(node, name);
    TweenBody& body = TweenMaker::OfNode(node, PropertyChannel, {to}, seconds);
    body.property = property;
    return TweenMaker::Handle(body);
}

Tween Tween::Value(Owner owner, std::function<float()> get, std::function<void(float)> set, float to, float seconds)
{
    return TweenMaker::OfAccess<float>(owner, std::move(get), std::move(set), to, seconds);
}

Tween Tween::Value(Owner owner, std::function<Vec3()> get, std::function<void(Vec3)> set, Vec3 to, float seconds)
{
    return TweenMaker::OfAccess<Vec3>(owner, std::move(get), std::move(set), to, seconds);
}

Tween Tween::Value(Owner owner, std::function<Color()> get, std::function<void(Color)> set, Color to, float seconds)
{
    return TweenMaker::OfAccess<Color>(owner, std::move(get), std::move(set), to, seconds);
}

Tween Tween::Wait(Owner owner, float seconds)
{
    // Neither node nor channel is set, so it moves nothing; its time and its callbacks are what
    // counts.
    return TweenMaker::Handle(TweenMaker::Make(owner, seconds));
}

// --- The handle. What it sets on one that has ended goes nowhere.

TweenBody* Tween::Body() const
{
    // TryCurrent may give null, so a handle used when there are no Tweens acts like one whose
    // tween has ended.
    const Tweens* tweens = Tweens::TryCurrent();
    return tweens ? tweens->Find(*this) : nullptr;
}

Tween& Tween::SetDelay(float seconds)
{
    if (TweenBody* body = Body())
        body->delay = std::max(seconds, 0.0f);
    return *this;
}

Tween& Tween::SetEase(Ease ease)
{
    if (TweenBody* body = Body()) {
        body->ease = ease;
        // Drops a curve set earlier, so that the later of the two calls decides.
        body->curve = {};
    }
    return *this;
}

Tween& Tween::SetEase(Curve curve)
{
    if (TweenBody* body = Body())
        body->curve = std::move(curve);
    return *this;
}

Tween& Tween::SetLoops(int count, Loop loop)
{
    if (TweenBody* body = Body()) {
        // Every negative count becomes -1 and 0 becomes 1: -5 gives -1, while 3 stays 3.
        body->loops = count < 0 ? -1 : std::max(count, 1);
        body->loop = loop;
    }
    return *this;
}

Tween& Tween::SetUnscaled(bool unscaled)
{
    if (TweenBody* body = Body())
        body->unscaled = unscaled;
    return *this;
}

Tween& Tween::SetFrom()
{
    if (TweenBody* body = Body())
        body->backwards = true;
    return *this;
}

Tween& Tween::SetId(Owner id)
{
    if (TweenBody* body = Body())
        body->id = id;
    return *this;
}

Tween& Tween::OnStart(Callback<> start)
{
    if (TweenBody* body = Body())
        body->onStart = std::move(start);
    return *this;
}

Tween& Tween::OnUpdate(Callback<> update)
{
    if (TweenBody* body = Body())
        body->onUpdate = std::move(update);
    return *this;
}

Tween& Tween::OnComplete(Completion done)
{
    TweenBody* body = Body();
    if (!body)
        return *this; // `done` goes into the frame's queue
    // Adds to an earlier completion instead of replacing it, as OnStart and OnUpdate do with
    // theirs. After three calls the stored one holds the first two as a pair and then the third,
    // so they run in the order they were added.
    if (body->done)
        done = Completion([first = std::move(body->done), then = std::move(done)]() mutable {
            first();
            then();
        });
    body->done = std::move(done);
    return *this;
}

bool Tween::IsRunning() const
{
    const TweenBody* body = Body();
    // A paused tween counts as running. The body can still be found after it has finished, hence
    // the second test.
    return body && !body->finished;
}

void Tween::Pause()
{
    if (TweenBody* body = Body())
        body->paused = true;
}

void Tween::Resume()
{
    TweenBody* body = Body();
    // Clears the pause and learns in one step whether there was one, so resuming a tween that
    // isn't paused does nothing.
    if (!body || !std::exchange(body->paused, false))
        return;
    Tweens& tweens = Tweens::Current();
    // Parts are left to their sequence, and a tween already set off at the present Now() isn't set
    // off twice.
    if (!body->isPart && body->setOff != tweens.Now())
        tweens.SetOff(*body);
}

// --- Sequence

Sequence::Sequence(Owner owner)
{
    // Starts with no length, which Insert extends with each part. The pause keeps it from running
    // while it is still being put together.
    TweenBody& body = TweenMaker::Make(owner, 0);
    body.isSequence = true;
    body.ease = Ease::Linear;
    body.paused = true;
    m_tween = TweenMaker::Handle(body);
}

Sequence::~Sequence()
{
    // Without Play the tween is still paused and wouldn't end by itself. Once played, it outlives
    // this object.
    if (!m_played)
        m_tween.Kill();
}

Sequence& Sequence::Append(Tween tween)
{
    const TweenBody* body = m_tween.Body();
    // Starts at the end of the longest part, not of the last one added: after appending 1 second
    // and joining 3, the next part starts at 3.
    return Insert(body ? body->seconds : 0, tween);
}

Sequence& Sequence::Join(Tween tween)
{
    const TweenBody* body = m_tween.Body();
    // Starts together with the part added last, also when that one came through Insert with a time
    // of its own.
    return Insert(body ? float(body->lastPart) : 0, tween);
}

Sequence& Sequence::Insert(float at, Tween tween)
{
    TweenBody* body = m_tween.Body();
    TweenBody* part = tween.Body();
    // Ignores ended tweens, the sequence itself and tweens that are parts already, as a body can
    // belong to only one sequence.
    if (!body || !part || part == body || part->isPart)
        return *this;
    part->isPart = true;
    // A negative loop count would give the part no usable length, so it plays once here; counts
    // from 1 up are kept.
    part->loops = std::max(part->loops, 1);
    // Keeps the parts sorted by start. One with an equal time goes behind those already there, so
    // parts that start together stay in the order of adding.
    const auto place = std::upper_bound(body->parts.begin(), body->parts.end(), at,
                                        [](double time, const TweenPart& other) { return time < other.at; });
    body->parts.insert(place, {at, part, part->generation});
    // The part's length is read once, here, so whatever changes it has to be set before the part
    // is added.
    body->seconds = std::max(body->seconds, float(at + part->Total()));
    body->lastPart = at;
    return *this;
}

Sequence& Sequence::AppendInterval(float seconds)
{
    // An empty part that only extends the sequence, which makes the next Append start later.
    return Append(Tween::Wait(Owner::Program(), seconds));
}

Sequence& Sequence::AppendCallback(Callback<> call)
{
    // A part without length, so the next Append gets the same start time and is sorted in behind
    // the call.
    return Append(Tween::Wait(Owner::Program(), 0).OnUpdate(std::move(call)));
}

Tween Sequence::Play()
{
    // From now on the destructor leaves the tween alone. Resume lifts the pause set by the
    // constructor, so a second Play while it runs changes nothing.
    m_played = true;
    m_tween.Resume();
    return m_tween;
}

} // namespace fernhill::engine
