#pragma once

#include "engine/base/records/Record.h"
#include "framework/data/AssetSource.h"

namespace fernhill {

// Tuning data that ships with the game: one text asset per table, loaded by its class:
//
//     struct HeartConfig : Table<HeartConfig> {
//         int maxHeart = 100;
//     };
//     RECORD(HeartConfig, maxHeart)
//
//     co_await DataSetting::RuntimeLoad<HeartConfig>();
//     const int full = HeartConfig::Instance->maxHeart;
class DataSetting {
public:
    // Operators may replace a table of the first two modes by a remote flag of its name.
    enum class DataMode : int32_t { RecordJson, ObjectJson, SerializerJson, SerializerBinary };

    virtual ~DataSetting(); // defaulted here, it would make each file that includes a table compile its reading, too

    virtual DataMode GetMode() const = 0;
    virtual Task<std::shared_ptr<const TextAsset>> GetTextAssetAsync(std::string assetName) = 0;
    virtual void OnRuntimeLoadComplete() {} // after parsing, before it becomes the Instance

    // A failed load throws an error that names the table and leaves the Instance unchanged.
    template <class T>
    static Task<> RuntimeLoad()
    {
        return Load(std::make_unique<T>(), Parse::Here);
    }

    // Parses on a worker thread. Loads that aren't awaited are counted: start them all, then wait once.
    template <class T>
    static Task<> RuntimeThreadLoad(bool awaitComplete)
    {
        return awaitComplete ? Load(std::make_unique<T>(), Parse::OnWorker) : StartCounted(std::make_unique<T>());
    }

    // Completes when all counted loads have ended; throws, naming every table that failed.
    static Task<> WaitThreadLoadComplete();

protected:
    // Type-erased access to a table class.
    virtual std::string_view Name() const = 0;
    virtual bool Read(std::string_view text) = 0; // false: the text is empty
    virtual std::unique_ptr<DataSetting> MakeAnother() const = 0;
    virtual void BecomeInstance(std::unique_ptr<DataSetting> self) = 0;

private:
    enum class Parse { Here, OnWorker };
    static Task<> Load(std::unique_ptr<DataSetting> table, Parse parse);
    static Task<> StartCounted(std::unique_ptr<DataSetting> table);
    static Task<> LoadCounted(std::unique_ptr<DataSetting> table);
    static std::unique_ptr<DataSetting> Parsed(const DataSetting& table, std::string_view remote,
                                               std::string_view shipped);
};

// Base of all tables. A special one overrides GetMode or GetTextAssetAsync.
template <class T>
class Table : public DataSetting {
public:
    static inline InstancePtr<T> Instance;

    // The last step of loading; tests call it directly instead of loading a text.
    static void SetInstance(std::unique_ptr<T> instance)
    {
        Instance.m_object = instance.get();
        s_loaded = std::move(instance);
    }

    DataMode GetMode() const override { return DataMode::RecordJson; }
    Task<std::shared_ptr<const TextAsset>> GetTextAssetAsync(std::string assetName) override
    {
        return AssetSource::Instance->GetTextAssetAsync(std::move(assetName));
    }

private:
    std::string_view Name() const final { return RecordName<T>(); }
    bool Read(std::string_view text) final { return ReadJson(text, static_cast<T&>(*this)); }
    std::unique_ptr<DataSetting> MakeAnother() const final { return std::make_unique<T>(); }
    void BecomeInstance(std::unique_ptr<DataSetting> self) final
    {
        SetInstance(std::unique_ptr<T>(static_cast<T*>(self.release())));
    }

    static inline std::unique_ptr<T> s_loaded;
};

} // namespace fernhill
