/*
 * Loads the app's store page and cuts the version out of its markup, or turns to a small text file
 * under fallbackUrl when the page yields nothing. GetVersion starts the routine Check, which waits
 * for Fetch at each source and shares one string with it for the answer. The result stays in the
 * version field and goes to the callback, empty when neither source gave one.
 */
#include "data/patch/NewVersionChecker.h"

#include "base/text/Util.h"
#include "base/web/WWWRequester.h"
#include "engine/basics/Text.h"
#include "engine/core/ComponentInfo.h"
#include "engine/device/AppInfo.h"
#include "engine/device/HostSetup.h"

static constexpr float kTimeout = 20; // seconds, each request

void NewVersionChecker::Describe(ComponentInfo& info) { info.Field("fallbackUrl", &NewVersionChecker::fallbackUrl); }

void NewVersionChecker::GetVersion(std::function<void(const std::string& version)> onResult)
{
    // Stopped first, so that two checks never write to version in turn.
    StopRoutine(_check);
    _check = StartRoutine(Check(std::move(onResult)));
}

// Empty when the request fails.
static Routine Fetch(std::string address, std::shared_ptr<std::string> text)
{
    // Holds its own share of the string, so the answer has a place to go whatever becomes of the
    // waiting routine. A failed request leaves the text as it was.
    const auto onAnswer = [text](const std::shared_ptr<WWWRequest>& request) {
        if (request->IsValid() && !request->IsError())
            *text = request->GetText();
    };
    co_await WWWRequester::Instance()->CallCoroutine(std::move(address), onAnswer, kTimeout);
}

static std::string FindVersion(const std::string& page)
{
    static constexpr std::string_view kMarker = "softwareVersion\">";
    const size_t marker = page.find(kMarker);
    if (marker == page.npos)
        return {};
    // From `softwareVersion"> 1.2.3 <` this takes what lies between the marker and the next '<',
    // and trims it to "1.2.3". A page cut off before the '<' gives nothing rather than its whole
    // rest.
    const size_t begin = marker + kMarker.size(), end = page.find('<', begin);
    return end == page.npos ? std::string() : std::string(Trim(std::string_view(page).substr(begin, end - begin)));
}

Routine NewVersionChecker::Check(std::function<void(const std::string& version)> onResult)
{
    version.clear();
    const std::string& server = HostSetup::Get().Server;
    const std::string address = (server.empty() ? std::string(AppInfo::StoreServer) : server)
        + "/store/apps/details?id=" + std::string(AppInfo::PackageId) + "&gl=us";
    const auto text = std::make_shared<std::string>();
    co_await Fetch(address, text);
    version = FindVersion(*text);
    if (version.empty() && !fallbackUrl.empty()) {
        LogWriter::WriteWarningAll("[NewVersionChecker] Cannot read version in page's contents. url: {}", address);
        // Fetch doesn't touch the text when it fails, so without this the store page itself would
        // be taken for the version below.
        text->clear();
        co_await Fetch(Util::UrlCombine(fallbackUrl, "newestversion_Android.txt"), text);
        version = Trim(*text);
    }
    onResult(version);
}
