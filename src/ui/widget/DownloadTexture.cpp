/*
 * Downloads a picture, decodes it and puts it on the object's Picture. Every run goes through
 * Start; when runs overlap the newest wins, and OnEnabled begins again after a broken-off or
 * failed one.
 */
#include "ui/widget/DownloadTexture.h"

#include "engine/basics/Text.h"
#include "engine/core/ComponentInfo.h"
#include "engine/core/SceneObject.h"
#include "engine/view/Picture.h"
#include "engine/web/WebRequest.h"

static constexpr size_t kLargestFile = 8 << 20;

void DownloadTexture::Describe(ComponentInfo& info)
{
    info.Field("url", &DownloadTexture::url);
    info.Field("pixelPerfect", &DownloadTexture::pixelPerfect);
    info.Field("onFinished", &DownloadTexture::onFinished);
}

// Hiding the object has ended the download, or there was no connection.
void DownloadTexture::OnEnabled()
{
    if (_isCut || !_error.empty())
        StartRoutine(Start());
}

Routine DownloadTexture::Start()
{
    if (Trim(url).empty())
        co_return;
    // If Reload comes while run 1 waits, _starts becomes 2; run 1 sees that 1 is not 2 and leaves
    // without showing its picture or running onFinished.
    const int start = ++_starts;
    // Stays true if hiding the object ends the routine midway, which is how OnEnabled knows.
    _isCut = true;
    {
        const WebRequest request(url, { .SizeLimit = kLargestFile });
        do
            co_await NextFrame();
        while (!request.IsDone());
        if (start != _starts)
            co_return; // another one is wanted by now
        _error = request.Error();
        if (_error.empty()) {
            const Asset<Texture> texture = co_await Texture::ReadAside(std::string(AsText(request.Body())));
            // Decoding waits too, so a newer run may have begun since the first check.
            if (start != _starts)
                co_return;
            Show(texture);
        }
    }
    _isCut = false;
    onFinished.Run();
}

void DownloadTexture::Show(const Asset<Texture>& texture)
{
    Picture* picture = Object().GetComponent<Picture>();
    if (!texture || !picture)
        return;
    picture->SetTexture(texture);
    if (pixelPerfect)
        picture->TakeNaturalSize();
}
