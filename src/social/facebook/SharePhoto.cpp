/*
 * Posts a picture with its message and privacy to the player's photos. SharePhoto brings the bytes
 * in its data, ShareScreenShot captures them from the window, and both go through Post.
 */
#include "social/facebook/SharePhoto.h"

#include "base/log/LogWriter.h"
#include "base/text/Util.h"
#include "engine/view/AppWindow.h"

// Moves the bytes out, so they are there for one run only.
void SharePhoto::Run() { Post(std::move(_data._imgBytes)); }

void SharePhoto::Post(Bytes picture)
{
    WebForm form;
    form.AddBinary("image", std::move(picture), _data._imgName);
    form.AddText("message", _data._message);
    // The network expects an object here, such as {"value":"SELF"}.
    form.AddText("privacy", Util::DictToJson({ { "value", _data._privacy } }));
    CallAPI("me/photos", GraphMethod::Post, std::move(form));
}

void SharePhoto::OnFinish(const SocialResult& result)
{
    LogWriter::WriteInfoAll(
        result.Error ? "[Facebook] error sharing photo: " + *result.Error : "[Facebook] success sharing photo");
}

void ShareScreenShot::Run()
{
    AppWindow* const window = AppWindow::Find();
    if (!window) {
        Finish({ .Error = "there is no picture" });
        return;
    }
    const std::string png = window->CapturePng();
    // Name, message and privacy still come from _data; only the bytes are replaced.
    Post({ png.begin(), png.end() });
}
