#pragma once

#include "ui/animation/AgileManager.h"

namespace fernhill {

// The same animation several times, each a little later than the one before.
class AgileManager::ModeGroup {
public:
    struct GroupEventArgs {
        Ref<Node> obj; // the target, if the group has some
        int index = 0;
        bool IsOmega = false; // the last one
    };
    using Event = Callback<const GroupEventArgs&>;

    virtual ~ModeGroup() = default;

    // --- Nobody uses these yet: for several flights, one after the other.
    ModeGroup& MoveTo(Vec3 position);
    ModeGroup& ScaleTo(Vec3 scale);
    ModeGroup& RotateTo(Vec3 angles);
    ModeGroup& SetTimeScale(float timeScale);
    ModeGroup& OnStart(Event callback);    // for each member
    ModeGroup& OnComplete(Event callback); // once, for the first member that ends; at once for an empty group
    void Play();
    ModeGroup& DelySapce(float seconds); // between one start and the next

protected:
    explicit ModeGroup(std::string agile) : m_agileName(std::move(agile)) {}
    virtual int Count() const = 0;
    virtual Ref<Node> Target(int index) const = 0;
    virtual std::shared_ptr<BaseMode> Member(int index) const = 0;

    std::string m_agileName;

private:
    float m_dely = 0, m_timeScale = 1;
    Vec3 m_moveTo = defaultPos, m_scaleTo = defaultPos, m_rotateTo = defaultPos;
    Event m_onStart, m_onComplete;
};

class AgileManager::Mode1Group final : public ModeGroup {
public:
    Mode1Group(std::string agile, int count) : ModeGroup(std::move(agile)), m_count(count) {}

private:
    int Count() const override { return m_count; }
    Ref<Node> Target(int) const override { return {}; }
    std::shared_ptr<BaseMode> Member(int) const override { return Mode1(m_agileName); }

    int m_count;
};

class AgileManager::Mode2Group final : public ModeGroup {
public:
    Mode2Group(std::string agile, std::vector<Ref<Node>> objects)
        : ModeGroup(std::move(agile)), m_objs(std::move(objects))
    {
    }

private:
    int Count() const override { return int(m_objs.size()); }
    Ref<Node> Target(int index) const override { return m_objs[size_t(index)]; }
    std::shared_ptr<BaseMode> Member(int index) const override { return Mode2(m_agileName, Target(index)); }

    std::vector<Ref<Node>> m_objs;
};

// A composite flight. The first flight leads; the rest of its group and the next group are attached to it, and each
// later group to the first flight of the group before.
struct AgileComplexData {
    std::string agileName;
    int group = 0;
    std::string img;
    AgileMode1Type atlas = AgileMode1Type::Image;
    int depth = 0;
    Vec2 size; // 0 = the design size
};
struct AgileComplex {
    std::string name;
    std::vector<AgileComplexData> datas;
};

class AgileManager::Mode4Agile final : public Mode1Agile {
public:
    explicit Mode4Agile(AgileComplex complex);

    // --- Nobody uses these yet: for motions of several things that belong together.
    Mode4Agile& Image(std::string sprite, Vec2 size = {}); // replaces the last flight's sprite
    static void Define(AgileComplex complex);              // registers a composite flight under its name

private:
    friend class AgileManager;
    void Prepare(UIAgileObject& carrier) override;

    static inline std::vector<AgileComplex> s_complexes;
    AgileComplex m_mergeData;
    std::string m_img;
    Vec2 m_size;
};

} // namespace fernhill
