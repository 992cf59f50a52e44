/*
 * Goes through a table of lessons and collects what would break one or leave its player stuck. The
 * windows are created first, then one LessonCheck runs per lesson. It reads the triggers before
 * the steps, because triggers establish the cells, items and HUD button that steps may name.
 * Faults go to one shared list and don't end the check, so a single pass reports as many as it
 * finds.
 */
#include "game/tutorial/LessonCheck.h"

#include "bundles/GameBundleManager.h"
#include "framework/data/LocalizationManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/items/Position.h"
#include "game/core/util/NameFamily.h"
#include "tutorial/steps/FlowSteps.h"
#include "ui/windows/UIWindowTypes.h"

#include <set>
#include <sstream>

namespace fernhill {

namespace {

using Words = std::initializer_list<std::string_view>;

constexpr float LongestTimeOut = 60; // seconds
// The words are counted per sentence, not for the whole text.
constexpr int MostSentences = 2, MostWords = 12;

// Steps and triggers are checked by the names of their fields, so those of later features are covered too.
const Words PathFields{"objectPath", "aimObjPath", "path", "uiItemPahtList"};
const Words WindowFields{"WindowName", "windowName"};
const Words PartFields{"buttonName", "agileTarget"}; // below the window
const Words CellFields{"from", "to", "pos", "position", "itemPosList"};
const Words ItemFields{"id", "itemId", "itemID", "cardItemId", "itemMergeIdList"};

const Words UnusableSteps{"WaitingSelectBagGrid", "ChangeBoosterMode", "Sys_EmptyBehaviour"};
const Words StepsThatMoveGoods{"WaittingGenerate", "WaitingDoubleClickItem", "DragItemToBag"};

bool IsOneOf(std::string_view name, Words words)
{
    return std::ranges::count(words, name) > 0;
}

// A window may take its look from one of several templates.
bool IsPartOfTemplate(const std::string& name)
{
    // One template that has the part is enough, even if the others of its family lack it.
    return std::ranges::any_of(NameFamily::All(), [&](const NameFamily* family) {
        return family->GetKind() == NameFamily::Template &&
               std::ranges::any_of(family->Names(), [&](const std::string& member) {
                   const Ref<Node> tree = GameBundleManager::GetPrefab(member);
                   return tree && tree->Find(name);
               });
    });
}

// The first cell of a grid is copied from this when its window opens.
std::string PatternOf(const std::string& name)
{
    // "Cell_0" gives "Cell", while "Cell_1" stays as it is.
    return name.ends_with("_0") ? name.substr(0, name.size() - 2) : name;
}

// The way through JSON turns the fields into named values, for steps and triggers alike.
template <class Base>
Value FieldsOf(const std::unique_ptr<Base>& stepOrTrigger)
{
    return Value::Parse(ToRecordJson(stepOrTrigger));
}

// Checks one lesson, once: its members gather what the triggers establish and how far the steps
// have come, so a second Run would start with the leftovers of the first. The lesson and the list
// of faults are held by reference and must outlive it.
class LessonCheck {
public:
    LessonCheck(const FtueSettingData::Ftue& lesson, std::vector<std::string>& faults)
        : m_lesson(lesson), m_faults(faults)
    {
    }

    void Run()
    {
        if (m_lesson.Triggers.empty() || m_lesson.Behaviours.empty())
            Refuse("it needs triggers and steps");
        // Triggers come first, because the steps are compared with what these establish.
        for (const auto& trigger : m_lesson.Triggers)
            CheckFields(FieldsOf(trigger), false);
        CheckSteps(m_lesson.Behaviours, true);
        // Still open after the last step, so the latest StartFtue was never closed.
        if (m_isOverlayOpen)
            Refuse("StartFtue has no EndFtue");
    }

private:
    void Refuse(const std::string& what) { m_faults.push_back(Format("Lesson {0}: {1}", m_lesson.id, what)); }

    // `areAwaited` is false for the steps inside a group; their waits and time-outs aren't
    // checked, but their fields and names are.
    void CheckSteps(const PolyList<IFtueBehaviour>& steps, bool areAwaited)
    {
        for (const auto& step : steps) {
            if (!step)
                continue;
            const std::string name(step->StepName());
            if (IsOneOf(name, UnusableSteps))
                Refuse(name + " can't be used");
            if (areAwaited && step->Waits())
                CheckWait(*step, name);
            // StartFtue, ShowMask, EndFtue gives true, true, false: other steps leave the state as
            // it was. Steps in a group change the same flag.
            m_isOverlayOpen = name == "StartFtue" || (m_isOverlayOpen && name != "EndFtue");
            CheckFields(FieldsOf(step), true);
            if (const auto* const group = dynamic_cast<ftue::Sys_SameFrameLogic*>(step.get()))
                CheckSteps(group->logics, false);
        }
    }

    void CheckWait(const IFtueBehaviour& step, const std::string& name)
    {
        // 0 is refused, 60 still passes.
        if (step.GetTimeOut() <= 0 || step.GetTimeOut() > LongestTimeOut)
            Refuse(Format("{0} needs a time-out of at most {1} s", name, LongestTimeOut));
        if (m_hasMovedGoods)
            Refuse(name + " waits after goods have moved, which a kill would lose");
        // Set after the test above, so the step that moves goods may itself wait, but no awaited
        // step after it may. With WaittingGenerate before WaitingClick, the second one is refused.
        m_hasMovedGoods |= IsOneOf(name, StepsThatMoveGoods);
    }

    void CheckFields(const Value& fields, bool ofStep)
    {
        std::string window;
        for (const auto& [field, value] : fields.Members()) {
            // Kept for the part fields that come later in the same record, so a window has to be
            // named before its part.
            if (IsOneOf(field, WindowFields))
                window = value.AsText();
            // A plain value is handled as a list of one, so `pos` and `itemPosList` go the same
            // way.
            for (const Value& one : value.IsList() ? value.Items() : std::vector{value}) {
                if (IsOneOf(field, CellFields))
                    CheckCell({one["x"].AsInt(), one["y"].AsInt()}, ofStep);
                else if (IsOneOf(field, ItemFields))
                    CheckItem(one.AsInt(), ofStep);
                else
                    CheckName(field, one.AsText(), window);
            }
        }
    }

    void CheckName(const std::string& field, const std::string& name, const std::string& window)
    {
        // A path is refused only if all the lookups fail. One that is found falls through to the
        // later branches, which is how an `objectPath` reaches the test for HUD buttons below.
        if (IsOneOf(field, PathFields) && !name.empty() && !FtueRun::FindAlsoInactive(name) &&
            !FtueRun::FindAlsoInactive(PatternOf(name)) &&
            !GameBundleManager::GetPrefab(name) && // a feature creates its entry from a template when it opens
            !IsPartOfTemplate(name))
            Refuse("there is no object " + name);
        else if (IsOneOf(field, WindowFields) && !UIWindowTypes::Find(name))
            Refuse("there is no window " + name);
        else if (IsOneOf(field, PartFields) && !HasPart(window, name))
            Refuse(window + " has no part " + name);
        else if (field == "hudButton")
            m_shownButton = name;
        else if (field == "objectPath" && HudHub::Instance->buttons.contains(name) && name != m_shownButton)
            Refuse("no HudButtonTrigger waits for " + name); // the player would be kept for the whole time-out
        else if (field == "content")
            CheckText(name);
    }

    static bool HasPart(const std::string& windowName, const std::string& part)
    {
        // Relies on CheckLessons having created the windows. A window that isn't there has no
        // parts.
        const Ref<UIWindow> window = UIWindowManager::Instance->TryGetWindow(windowName);
        return window && window->transform->Find(part);
    }

    // Negative cells and ids stand for "any" or "none". A trigger establishes those that it names.
    void CheckCell(Position cell, bool ofStep)
    {
        // x alone decides, so (-1, 3) is skipped too.
        if (cell.x < 0)
            return;
        // A step at (0, 4) is refused even if a trigger names that cell. One at (3, 4) needs a
        // trigger that names exactly this cell.
        if (!cell.IsAvailable())
            Refuse(Format("there is no cell {0}, {1}", cell.x, cell.y));
        else if (!ofStep)
            m_establishedCells.push_back(cell);
        else if (cell.x == 0 || cell.y == 0 || std::ranges::count(m_establishedCells, cell) == 0)
            Refuse(Format("no trigger establishes the cell {0}, {1}", cell.x, cell.y));
    }

    void CheckItem(int id, bool ofStep)
    {
        // Unlike in a cell, 0 means "none" here too.
        if (id <= 0)
            return;
        if (!MergeDataManager::Instance->IsAvailableItem(id))
            Refuse("there is no item " + ToText(id));
        else if (!ofStep)
            m_establishedItems.insert(id);
        else if (!m_establishedItems.contains(id))
            Refuse("no trigger establishes the item " + ToText(id));
    }

    void CheckText(const std::string& key)
    {
        const std::string text = LocalizationManager::GetLocalizationStr(key);
        // A lookup that gives back the key itself counts as a missing text.
        if (text == key)
            return Refuse("there is no text " + key);
        // "Tap here. Then merge two!" gives 2 sentences, the longest of 3 words. Words after the
        // last full stop count towards the length, but not as a sentence.
        int sentences = 0, words = 0, longest = 0;
        std::istringstream stream(text);
        for (std::string word; stream >> word;) {
            longest = std::max(longest, ++words);
            // The stream yields no empty words, so the subtraction can't wrap. "Wait..." ends one
            // sentence, not three.
            if (word.find_last_of(".!?") == word.size() - 1) {
                ++sentences;
                words = 0;
            }
        }
        if (sentences > MostSentences || longest > MostWords)
            Refuse(Format("{0} has more than {1} sentences of {2} words", key, MostSentences, MostWords));
    }

    const FtueSettingData::Ftue& m_lesson;
    std::vector<std::string>& m_faults;
    std::vector<Position> m_establishedCells;
    std::set<int> m_establishedItems;
    // The latest `hudButton` that was read. A step may point at a HUD button only if it is this
    // one.
    std::string m_shownButton;
    bool m_isOverlayOpen = false, m_hasMovedGoods = false;
};

} // namespace

std::vector<std::string> CheckLessons(const FtueSettingData& table)
{
    // Must come before the checks, which look for paths and parts in the windows that exist.
    for (const UIWindowTypes::Type& type : UIWindowTypes::All())
        Guarded("Lessons", type.create);

    std::vector<std::string> faults;
    std::set<int> ids;
    for (const FtueSettingData::FtueSetting& group : table.ftueSettings) {
        for (const FtueSettingData::Ftue& lesson : group.Ftues) {
            // The set spans all groups, so an id has to be unique in the whole table. A lesson
            // with a bad id is still checked.
            if (lesson.id < 0 || !ids.insert(lesson.id).second)
                faults.push_back(Format("Lesson {0}: the id is negative or used twice", lesson.id));
            LessonCheck(lesson, faults).Run();
        }
    }
    return faults;
}

} // namespace fernhill
