#pragma once

#include "engine/base/records/Record.h"
#include "engine/base/values/OrderedMap.h"
#include "framework/Engine.h"

// Containers with a fixed JSON form that saves and tables share with other programs. Plain vectors and maps can be
// serialised without them.

namespace fernhill {

// A grid: {"row": 7, "col": 9, "values": [...]}, row by row.
template <class T>
class SerializableArray {
public:
    SerializableArray() = default;
    SerializableArray(int row, int col) : row(row), col(col), values(size_t(row) * size_t(col)) {}

    int Rows() const { return row; }
    int Cols() const { return col; }

    decltype(auto) operator()(int r, int c) { return values.at(Index(r, c)); }
    decltype(auto) operator()(int r, int c) const { return values.at(Index(r, c)); }

    void OnAfterDeserialize()
    {
        if (row < 0 || col < 0 || values.size() < uint64_t(row) * uint64_t(col))
            throw GameError("A grid has fewer values than places");
        values.resize(size_t(row) * size_t(col));
    }

private:
    size_t Index(int r, int c) const
    {
        if (r < 0 || r >= row || c < 0 || c >= col)
            throw GameError("A place outside of a grid was used");
        return size_t(r) * size_t(col) + size_t(c);
    }

    int row = 0, col = 0;
    std::vector<T> values;

    DESCRIBED(SerializableArray, void, row, col, values)
};

// A map: {"keys": [...], "values": [...]}. With a third type, a record with a field `data`, each value is wrapped in
// it: {"m_keys": [...], "m_values": [{"data": ...}]}.
//
// Reading replaces the content. The plain form stops at the shorter list and throws for a duplicate key; the wrapped
// form needs lists of equal length and keeps the last of duplicate keys.
template <class K, class V, class Storage = void>
class SerializableDictionary : public OrderedMap<K, V> {
public:
    SerializableDictionary() = default;
    SerializableDictionary(const OrderedMap<K, V>& dict) : OrderedMap<K, V>(dict) {}

    void OnBeforeSerialize()
    {
        m_keys.clear();
        m_values.clear();
        for (const auto& [key, value] : *this) {
            m_keys.push_back(key);
            if constexpr (IsPlain)
                m_values.push_back(value);
            else
                m_values.emplace_back().data = value;
        }
    }

    void OnAfterDeserialize()
    {
        const std::vector<K> keys = std::move(m_keys);
        std::vector<Written> values = std::move(m_values);
        if (!IsPlain && keys.size() != values.size())
            return;
        this->Clear();
        for (size_t i = 0; i < std::min(keys.size(), values.size()); ++i) {
            if constexpr (!IsPlain)
                (*this)[keys[i]] = std::move(values[i].data);
            else if (!this->Add(keys[i], std::move(values[i])))
                throw GameError("A map has a key twice");
        }
    }

    // --- Nobody uses this yet: for a table that is replaced as a whole.
    void CopyFrom(const OrderedMap<K, V>& dict) { OrderedMap<K, V>::operator=(dict); }

private:
    static constexpr bool IsPlain = std::is_void_v<Storage>;
    using Written = std::conditional_t<IsPlain, V, Storage>;

    std::vector<K> m_keys; // both are filled only during serialisation
    std::vector<Written> m_values;

    DESCRIBED(SerializableDictionary, void, FIELD(m_keys, IsPlain ? "keys" : "m_keys"),
              FIELD(m_values, IsPlain ? "values" : "m_values"))
};

// A list: {"data": [...]}.
template <class T>
class SerializableList : public std::vector<T> {
public:
    using std::vector<T>::vector;
    SerializableList(std::vector<T> collection) : std::vector<T>(std::move(collection)) {}

    void OnBeforeSerialize() { data = *this; }
    void OnAfterDeserialize() { std::vector<T>::operator=(std::move(data)); }

private:
    std::vector<T> data; // filled only during serialisation

    DESCRIBED(SerializableList, void, data)
};

} // namespace fernhill
