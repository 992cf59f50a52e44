#pragma once

#include "server/Buckets.h"

namespace fernhill::server {

// One kind of group, for one caller. Groups, members and messages are objects in three buckets.
class Groups {
public:
    Groups(Buckets buckets, const std::string& kind); // "Guild_Group"

    Value Create(const Value& body);
    Value JoinOrCreate(const Value& body);
    Value Join(const std::string& id, const Value& member);
    Value Read(const std::string& id);
    Value Refresh(const std::string& id, const Value& body);
    Value Quit(const std::string& id);

private:
    Value Found(const Value& body);
    void AddMember(const std::string& id, const Value& member);
    void AddTo(const std::string& bucket, const std::string& id, Value members);
    Value Answer(std::string_view action, const Value& group);

    Buckets m_buckets;
    std::string m_groups, m_members, m_messages;
};

} // namespace fernhill::server
