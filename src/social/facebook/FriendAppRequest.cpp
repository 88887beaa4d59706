/*
 * Lets the player invite people through the network's dialog and reports the chosen ids to the
 * game server. Invite starts the job, Run opens the dialog, and OnFinish gathers the ids with
 * InvitedIds and sends them.
 */
#include "social/facebook/FriendAppRequest.h"

#include "client/TapRequests.h"
#include "client/facebook/FacebookManager.h"
#include "data/texts/TextId.h"
#include "engine/basics/Text.h"
#include "protocol/FriendMessages.h"

void FriendAppRequest::Invite()
{
    FacebookManager* const facebook = FacebookManager::Instance();
    if (!facebook->IsJobInProcess(FacebookJobType::FriendAppRequest)) // a double tap
        facebook->RequestJob(FacebookJobType::FriendAppRequest, Data { "Go PelnarPoker ", Text(TextId::ComeAndPlay) });
}

void FriendAppRequest::Run()
{
    // The filter offers only people who don't use the app yet.
    AppRequest({ .Message = _data._requestMessage,
        .Title = _data._titleMessage,
        .Filters = { { "app_non_users" } },
        .MaxRecipients = 0 });
}

// Either one text with all ids, or "to[0]", "to[1]" and so on.
static Struct::List<std::string> InvitedIds(const JsonValue& values)
{
    Struct::List<std::string> ids;
    // Empty pieces are dropped: "12,,34" gives 12 and 34.
    if (const std::string* const together = values["to"].AsString()) {
        for (const std::string_view id : SplitDroppingEmpty(*together, ","))
            ids.Add(std::string(id));
        return ids;
    }
    // No count comes along, so the first missing number ends the list: with "to[0]" and "to[1]"
    // present it stops at i = 2.
    for (int i = 0;; ++i) {
        const JsonValue& id = values["to[" + std::to_string(i) + "]"];
        if (id.IsNull())
            return ids;
        ids.Add(id.Text());
    }
}

// A cancelled dialog has no ids.
void FriendAppRequest::OnFinish(const SocialResult& result)
{
    if (result.Error) {
        LogWriter::WriteInfoAll("[Facebook] error FriendAppRequest: " + *result.Error);
        return;
    }
    if (auto ids = InvitedIds(result.Values))
        TapRequests::Send(Request::AddInvitedFacebookFriend { std::move(ids) });
    // Also reached without ids, when nothing was sent.
    LogWriter::WriteInfoAll("[Facebook] success FriendAppRequest");
}
