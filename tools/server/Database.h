#pragma once

#include "server/Http.h"

#include <filesystem>
#include <mutex>

struct sqlite3;

namespace fernhill::server {

// One statement. It must be a literal, so values can reach it only as parameters.
struct Sql {
    consteval Sql(const char* text) : text(text) {}
    const char* text;
};

// The server's SQLite file. Several processes may have it open: the server and its commands.
class Database {
public:
    using Row = Value; // a list of the selected columns

    static constexpr int64_t UsualRoom = int64_t(10) << 30; // bytes

    // Creates folder and tables when missing.
    explicit Database(const std::filesystem::path& folder, int64_t room = UsualRoom);
    ~Database();

    // Runs the work as one transaction, one thread at a time. When it returns, the changes are on disk; when it throws,
    // there are none.
    template <class Work>
    auto Transact(Work&& work)
    {
        const std::lock_guard guard(m_mutex);
        Run("BEGIN IMMEDIATE");
        try {
            auto result = work();
            Run("COMMIT");
            return result;
        } catch (...) {
            RollBack();
            throw;
        }
    }

    // The parameters are texts, numbers or none.
    std::vector<Row> Run(Sql sql, std::initializer_list<Value> parameters = {});

    // The first row; none when there is no row.
    Row First(Sql sql, std::initializer_list<Value> parameters = {});

    bool IsFull(); // takes up more than its room

    void BackUp(const std::filesystem::path& file); // a whole copy, also while others write
    void Checkpoint(); // SQLite keeps the last changes in a side file; this brings them into the database's own

private:
    void RollBack();
    void Check(int code) const;

    const std::filesystem::path m_path;
    const int64_t m_room;
    std::unique_ptr<sqlite3, int (*)(sqlite3*)> m_file;
    std::mutex m_mutex;
};

} // namespace fernhill::server
