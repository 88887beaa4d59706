/*
 * Passes a link to the network's sharing, or finishes with an error when there is none.
 */
#include "social/facebook/FacebookJobSharePost.h"

#include "base/log/LogWriter.h"

void FacebookJobSharePost::Run()
{
    // IsShare is set even here, as SocialPlayerBonusSlot::OnShared tests it.
    if (_data.linkUrl.empty())
        Finish({ .Error = "no link to share", .IsShare = true });
    else
        ShareLink(_data.linkUrl, _data.linkName, _data.linkDescription, _data.pictureUrl);
}

void FacebookJobSharePost::OnFinish(const SocialResult& result)
{
    if (result.Error)
        LogWriter::WriteErrorAll(*result.Error);
}
