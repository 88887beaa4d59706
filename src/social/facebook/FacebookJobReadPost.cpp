/*
 * Reads one post with a GET call and logs a failure.
 */
#include "social/facebook/FacebookJobReadPost.h"

#include "base/log/LogWriter.h"

void FacebookJobReadPost::Run()
{
    // Node "12" with fields "id,link" becomes "12?fields=id,link"; without fields it stays "12".
    if (_data.nodeID.empty())
        Finish({ .Error = "no post to read" });
    else
        CallAPI(_data.nodeID + (_data.fields.empty() ? "" : "?fields=" + _data.fields), GraphMethod::Get);
}

void FacebookJobReadPost::OnFinish(const SocialResult& result)
{
    if (result.Error)
        LogWriter::WriteErrorAll("[Facebook] error FacebookJobReadPost: " + *result.Error);
}
