#pragma once

#include "engine/base/calls/Callback.h"
#include "engine/base/values/Math.h"
#include "framework/data/DataSetting.h"

namespace fernhill {

// A condition under which a tutorial may begin.
class IFtueTrigger {
public:
    virtual ~IFtueTrigger() = default;
    virtual bool Validate() = 0;                         // asked every frame
    virtual std::string DumpLogic() const { return {}; } // a summary for authors
};

// A step of a tutorial. It calls goOn once when it is done; until then it gets the player's taps and every frame.
class IFtueBehaviour {
public:
    virtual ~IFtueBehaviour() = default;
    virtual void Execute(Callback<> goOn) = 0;
    virtual void OnTap(Vec2 screenPosition) = 0;
    virtual void Update() = 0;
    virtual float GetTimeOut() const = 0; // seconds; 0: none
    virtual void OnTimeOut() = 0;         // the tutorial has ended by then

    // --- For authors and the content check
    std::string_view StepName() const; // as the table writes it
    virtual std::string DumpLogic() const { return {}; }
    virtual bool Waits() const { return true; } // so it needs a time-out
};

// What the step Sys_FtueView hands to a view.
class IFtueViewSetting {
public:
    virtual ~IFtueViewSetting() = default;
};

// Something on the screen that a step shows and hides by name.
class IFtueView {
public:
    virtual ~IFtueView() = default;
    virtual std::string ViewName() const = 0;
    virtual void CreateView() = 0; // registers it with the FtueManager
    virtual void ShowView() = 0;
    virtual void HideView() = 0;
    virtual const IFtueViewSetting* GetViewData() const = 0;
    virtual void SetViewData(const IFtueViewSetting* data) = 0;
    virtual void Execute(Callback<> goOn) = 0; // its part of the step
};

// The tutorials. Their steps and conditions are written with the names of their classes, which other rooms register.
struct FtueSettingData : Table<FtueSettingData> {
    struct Ftue {
        int id = 0; // those with the same one are played once altogether
        std::string editorName;
        bool hangOn = false;
        PolyList<IFtueTrigger> Triggers;     // all of them
        PolyList<IFtueBehaviour> Behaviours; // one after the other

        DESCRIBED(Ftue, void, id, editorName, hangOn, Triggers, Behaviours)
    };
    struct FtueSetting {
        std::string settingName, path;
        std::vector<Ftue> Ftues;

        DESCRIBED(FtueSetting, void, settingName, path, Ftues)
    };

    std::vector<std::string> FtueUILayer; // layers on which things are made large enough to be tapped
    std::vector<std::string> LogictTriggerPoints;
    std::vector<FtueSetting> ftueSettings;

    DataMode GetMode() const override { return DataMode::SerializerBinary; } // no remote flag overrides it

    // --- Nobody uses this yet: for an editor of lessons.
    bool IsValidateID(int id) const; // not negative, and at most once in each group
};
RECORD(FtueSettingData, FtueUILayer, LogictTriggerPoints, ftueSettings)

} // namespace fernhill
