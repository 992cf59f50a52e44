#pragma once

#include "engine/base/calls/Ref.h"
#include "engine/base/records/Record.h"
#include "framework/data/SerializableContainers.h"
#include "framework/wiring/Instance.h"
#include "services/analytics/ShuShuSDK.h"

namespace fernhill {

// Assigns the player permanently to a group of each running test. A group changes only when the test is forced to one
// group or by a developer. Players who take no part count as group 0.
class ABTestManager final : public Single<ABTestManager>, public Object {
public:
    // The two types behave alike, but are stored and reported separately.
    enum class TestType { User, Func };
    friend ENUM_NAMES(TestType, User, Func)

    // A test as ABTestSettingData lists it. One that changes the game has a class of its own, with its values.
    struct ABTestItem {
        struct PlatformSetting {
            int FirstVersion = 0; // players who installed an older one take no part
            bool IsAllUseOneGroup = false;
            int AllUseGroup = 0;

            DESCRIBED(PlatformSetting, void, FirstVersion, IsAllUseOneGroup, AllUseGroup)
        };

        virtual ~ABTestItem() = default;
        virtual void Init() {}
        virtual bool IsABTestUser() const { return true; } // may leave players out

        bool IsPlatformAvailable() const { return IsUsingInAndroid; }
        bool TakesPart() const; // this player, on this platform

        std::string TestName;
        ABTestManager::TestType TestType = ABTestManager::TestType::User;
        int GroupCount = 2;
        bool IsUsingInAndroid = false; // the settings that this build goes by
        PlatformSetting androidSetting;
        bool IsUsingInIOS = false;
        PlatformSetting iOSSetting;
        bool IsUsingInWebGL = false;
        PlatformSetting WebGLSetting;

        DESCRIBED(ABTestItem, void, TestName, TestType, GroupCount, IsUsingInAndroid, androidSetting, IsUsingInIOS,
                  iOSSetting, IsUsingInWebGL, WebGLSetting)
    };

    ABTestManager(); // needs the table; drops ended tests and joins all others

    int TryCreateABTestGroup(const ABTestItem& item);          // the player's group, drawn now if there is none yet
    int GetABTestGroup(std::string_view testName) const;       // without drawing one
    bool SetABTestGroup(std::string_view testName, int group); // for developers; false when it didn't change

    // By the class of the test.
    template <class T>
    const T* GetConfig() const;
    template <class T>
    bool IsABTesting() const;
    template <class T>
    int GetABTestGroup();
    const ABTestItem* GetConfig(std::string_view testName) const;

    // Names of the tests that the player has a group in.
    std::vector<std::string> GetUserTestList() const { return NamesOf(m_groups[0]); }
    std::vector<std::string> GetFuncTestList() const { return NamesOf(m_groups[1]); }

private:
    struct Groups {
        const char* key; // in the save store
        void (*tell)(std::vector<std::string>);
        SerializableDictionary<std::string, int> byTest;
    };

    static const PolyList<ABTestItem>& Tests();
    static std::vector<std::string> NamesOf(const Groups& groups);
    static size_t IndexOf(const ABTestItem& item) { return item.TestType == TestType::Func; }
    void ForgetOldTests(Groups& groups);
    void SetGroup(Groups& groups, const std::string& testName, int group);
    void Save(const Groups& groups);

    Groups m_groups[2]{{"NewUserTestDic", &ShuShuSDK::SetUser_ab_user, {}},
                       {"NewFuncTestDic", &ShuShuSDK::SetUser_ab_func, {}}};
};

template <class T>
const T* ABTestManager::GetConfig() const
{
    for (const auto& test : Tests()) {
        if (const T* found = dynamic_cast<const T*>(test.get()))
            return found;
    }
    return nullptr;
}

template <class T>
bool ABTestManager::IsABTesting() const
{
    const T* config = GetConfig<T>();
    return config && config->TakesPart();
}

template <class T>
int ABTestManager::GetABTestGroup()
{
    const T* config = GetConfig<T>();
    return config ? TryCreateABTestGroup(*config) : 0;
}

} // namespace fernhill
