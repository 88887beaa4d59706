/*
 * Downloads a banner in two steps, first the info page and then the picture that it names, and
 * puts the picture into TargetTexture. OnStarted begins the first download and OnFrame the later
 * ones; both run DownloadAndApply, which waits frame by frame and ends in Show. A failed download
 * ends the run and leaves the picture as it was until another one succeeds.
 */
#include "ui/widget/WWWBannerHtmlImageLink.h"

#include "base/log/LogWriter.h"
#include "engine/basics/Text.h"
#include "engine/core/Clock.h"
#include "engine/core/ComponentInfo.h"
#include "engine/core/SceneObject.h"
#include "engine/device/AppInfo.h"
#include "engine/device/HostSetup.h"
#include "engine/view/Picture.h"
#include "engine/view/TouchBox.h"
#include "engine/web/WebRequest.h"

static constexpr size_t kLargestPage = 64 << 10, kLargestPicture = 8 << 20;

void WWWBannerHtmlImageLink::Describe(ComponentInfo& info)
{
    info.Field("BannerInfoPageUrl", &WWWBannerHtmlImageLink::BannerInfoPageUrl);
    info.Field("IsCanAutoRefresh", &WWWBannerHtmlImageLink::IsCanAutoRefresh);
    info.Field("AutoRefreshInterval", &WWWBannerHtmlImageLink::AutoRefreshInterval);
    info.Field("TargetTexture", &WWWBannerHtmlImageLink::TargetTexture);
    info.Field("Dimension", &WWWBannerHtmlImageLink::Dimension);
    info.Field("Pivot", &WWWBannerHtmlImageLink::_pivot);
    info.Field("MakePixelPerfect", &WWWBannerHtmlImageLink::MakePixelPerfect);
    info.Field("AutoResizeBoxCollider", &WWWBannerHtmlImageLink::AutoResizeBoxCollider);
}

void WWWBannerHtmlImageLink::OnStarted()
{
    if (TargetTexture)
        TargetTexture->SetTexture(nullptr);
    StartRoutine(DownloadAndApply());
}

void WWWBannerHtmlImageLink::OnFrame()
{
    if (IsCanAutoRefresh && Clock::UnscaledTime() > _lastRefreshTime + AutoRefreshInterval)
        StartRoutine(DownloadAndApply());
}

static std::string FullAddress(const std::string& page)
{
    // A whole address passes unchanged; "/banner" gets the configured Server in front, or
    // AppInfo::WebServer when that is empty.
    if (!page.starts_with('/'))
        return page;
    const std::string& server = HostSetup::Get().Server;
    return (server.empty() ? std::string(AppInfo::WebServer) : server) + page;
}

Routine WWWBannerHtmlImageLink::DownloadAndApply()
{
    // Noted before the first wait: if it came at the end, OnFrame would start another download on
    // every frame while this one runs late.
    _lastRefreshTime = Clock::UnscaledTime();
    const WebRequest page(FullAddress(BannerInfoPageUrl) + "?market=google", { .SizeLimit = kLargestPage });
    do
        co_await NextFrame();
    while (!page.IsDone());
    if (!page.Error().empty())
        co_return;
    // Empty lines count: "a\nb\n" gives three parts, while a page without a line break gives fewer
    // than two and is refused.
    const std::vector<std::string_view> lines = SplitKeepingEmpty(page.Text(), "\n");
    if (lines.size() < 2) {
        LogWriter::WriteWarningAll("[Ad] Invalid WWWBanner Info");
        co_return;
    }
    const std::string address(Trim(lines[0]));
    // UserData changes here, before the picture has come and even if it never does.
    _userData = Trim(lines[1]);
    LogWriter::WriteInfoAll("[Ad] Download Banner Image. URL: {}", address);
    LogWriter::WriteInfoAll("[Ad] Banner UserData: {}", *_userData);

    const WebRequest picture(address, { .SizeLimit = kLargestPicture });
    do
        co_await NextFrame();
    while (!picture.IsDone());
    if (picture.Error().empty())
        Show(co_await Texture::ReadAside(std::string(AsText(picture.Body()))));
}

void WWWBannerHtmlImageLink::Show(const Asset<Texture>& texture)
{
    if (!TargetTexture || !texture)
        return;
    LogWriter::WriteInfoAll("[Ad] Download completed");
    Picture& target = *TargetTexture;
    target.SetSize(int(Dimension.X), int(Dimension.Y));
    target.SetPivot(_pivot);
    target.SetTexture(texture);
    // Comes after SetTexture, since it takes the size from the new texture, in place of Dimension.
    if (MakePixelPerfect)
        target.TakeNaturalSize();

    // Without one it couldn't be tapped. A new one follows the picture by itself.
    TouchBox* box = target.Object().GetComponent<TouchBox>();
    if (!box) {
        target.Object().AddComponent<TouchBox>();
    } else if (AutoResizeBoxCollider) {
        // The box wants a centre, the area gives a corner: X -50 and Width 100 make 0.
        const Rectangle area = target.LocalArea();
        box->SetCentre({ area.X + area.Width / 2, area.Y + area.Height / 2 });
        box->SetSize({ area.Width, area.Height });
    }
}
