#pragma once

// Records are plain structs, described once below their fields; the description reads and writes them
// everywhere: save store, tables, layouts, tutorials, stories, backend.
//
//     struct CostItem {
//         std::string name;
//         int count = 1;
//         std::vector<int> prices;
//     };
//     RECORD(CostItem, name, count, prices)
//
// To be written by the records room:
//   RECORD(Type, fields...)                 at the namespace of Type
//   RECORD_OF(Type, Base, fields...)        with the fields of a base record first
//   DESCRIBED(Type, Base, FIELD(m_sprite, "sprite"), ...)  inside a class: private members under their own text names
//   HOOKS: void BeforeWrite() / void AfterRead() are called at every nesting level when the record has them
//   ENUM_NAMES(Type, A, B, C)               names of an enum as text (numbers in record JSON)
//
//   std::string ToRecordJson(const T&, Indent = compact);  T FromRecordJson<T>(text);  bool TryFromRecordJson
//   std::string ToObjectJson(const T&);                     T FromObjectJson<T>(text)
//   PolyList<Base>: a list of different kinds, "$type" from a closed registry (RegisterKind<T>("Name"))
//   TextForm<T>: how a value type (colour, sprite, key) is written as one text
//   Value (Json.h): a document that keeps member order and tells integers from floats

namespace fernhill::engine {
} // namespace fernhill::engine
