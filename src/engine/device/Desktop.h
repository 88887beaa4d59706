#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class HostSetup;

// Clipboard, browser and message boxes. Without a display, or in an isolated client, all is only remembered.
class Desktop {
public:
    explicit Desktop(const HostSetup& setup);
    ~Desktop();
    Desktop(const Desktop&) = delete;
    static Desktop& Get();

    bool HasDisplay() const;

    void SetClipboard(const std::string& text);
    const std::string& Clipboard() const { return _clipboard; } // what the app put there last

    // False when the text does not begin with http:// or https://; blanks around it don't count.
    bool OpenInBrowser(std::string_view address);
    const std::vector<std::string>& OpenedPages() const { return _openedPages; }

    // The place of the button that the player chose; none when he closed the window, or nobody sees it. Frames and
    // time stand still meanwhile.
    std::optional<size_t> Ask(
        const std::string& title, const std::string& message, const std::vector<std::string>& buttons);

private:
    const HostSetup& _setup;
    std::string _clipboard;
    std::vector<std::string> _openedPages;
};
