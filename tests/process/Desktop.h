#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <vector>

struct _XDisplay;

namespace fernhill::tests {

bool WaitUntil(const std::function<bool()>& holds); // real time; false after a minute
std::string ReadFile(const std::filesystem::path& file);

// A child process with its output in files. It is killed when this object goes.
class Process {
public:
    struct Options {
        std::vector<std::string> words;
        std::vector<std::string> environment; // "NAME=value" sets, "NAME" unsets
        std::filesystem::path output;         // gets the endings .out and .err; its folder is the working directory
    };
    explicit Process(const Options& options); // file rights apply to it, also when the tests run as root
    ~Process();
    Process(const Process&) = delete;

    void Signal(int signal);
    bool HasEnded();
    int ExitCode(); // waits for the end; -1 when it crashed or didn't end
    std::string Output() const { return ReadFile(m_output.string() + ".out"); }
    std::string Errors() const { return ReadFile(m_output.string() + ".err"); }

private:
    std::filesystem::path m_output;
    int m_id = 0;
    std::optional<int> m_status;
};

// A virtual X display of one test, with what a player does there.
class Desktop {
public:
    struct Point {
        int x = 0, y = 0;
        bool operator==(const Point&) const = default;
    };

    explicit Desktop(const std::filesystem::path& folder);
    ~Desktop() { Unplug(); }

    const std::string& Name() const { return m_name; } // for DISPLAY
    std::optional<Point> Find(uint32_t rgb) const;     // the middle of a large area of exactly this colour
    void WritePng(const std::filesystem::path& file) const;
    void Click(Point point) const;
    void Unplug();                   // the X server ends
    void SetPanel(int height) const; // a desktop's, at the top

    // --- The newest visible window
    bool HasWindow() const { return TopWindow() != 0; }
    bool HasIcon() const;
    Point WindowSize() const;
    Point WindowPlace() const;                        // its upper left corner
    void FrameWindow(int border, int titleBar) const; // as a window manager tells it
    void MaximizeWindow() const;                      // likewise; it keeps its size
    void HideMaximizedWindow() const;                 // minimises it for a moment
    void HideWindowDuringPress(Point point) const;    // shown again once the mouse button is up
    void MoveWindow(Point place, Point size) const;
    void CloseWindow() const; // its close button

private:
    void Mouse(std::vector<std::string> words) const;
    unsigned long TopWindow() const;
    void SetNumbers(unsigned long window, const char* property, const std::vector<long>& numbers) const;
    void SetStates(unsigned long window, const std::vector<std::string>& states) const;
    std::vector<uint32_t> Pixels() const;

    std::filesystem::path m_folder;
    Process m_server;
    std::string m_name;
    _XDisplay* m_display = nullptr;
};

} // namespace fernhill::tests
