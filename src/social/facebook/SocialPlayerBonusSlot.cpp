/*
 * Shows one post of the bonus popup and lets the player share it. OpenSlot clears the row and
 * requests the post, OnPostRead fills in the texts and link, and ReloadPicture adds the picture.
 * OnShare passes the link fields to the share job, and OnShared reports a finished post to the
 * game server. Rows are reused, so _nodeId tells which post the row shows now, and late results
 * for another one are dropped.
 */
#include "social/facebook/SocialPlayerBonusSlot.h"

#include "client/TapRequests.h"
#include "client/facebook/FacebookManager.h"
#include "client/photo/UserPhotoLoader.h"
#include "data/texts/TextId.h"
#include "engine/basics/Text.h"
#include "engine/core/Clock.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Button.h"
#include "engine/view/Label.h"
#include "engine/view/Picture.h"
#include "engine/view/Tween.h"
#include "engine/web/WebRequest.h"
#include "protocol/FriendMessages.h"
#include "social/facebook/FacebookJobReadPost.h"
#include "social/facebook/FacebookJobSharePost.h"
#include "ui/UIManager.h"
#include "ui/popup/data/MsgOkPopupData.h"

static constexpr double kLeastLoading = 0.5f; // seconds that a picture's spinner is seen

void SocialPlayerBonusSlot::Describe(ComponentInfo& info) { info.Handler("OnShare", &SocialPlayerBonusSlot::OnShare); }

void SocialPlayerBonusSlot::OnCreated()
{
    _main = FindPart("body/main");
    _mainLoading = FindPart("body/loading");
    _picLoading = FindPart("body/main/pic_loading");
    _bar = FindPart("body/bar");
    _pictureUI = FindPart<Picture>("body/main/frame/picture");
    _messageUI = FindPart<Label>("body/main/message");
    _share = FindPart<Button>("body/main/share");
    for (Tween* const effect : FindPart("body")->GetComponents<Tween>())
        _openEffects.push_back(effect);
}

// What was still loading is asked for anew the next time.
void SocialPlayerBonusSlot::OnDisabled()
{
    // Clearing the id lets OpenSlot pass its early return for the same post. It also makes a late
    // read result fail the comparison there.
    if (_mainLoading->IsActive() || _picLoading->IsActive())
        _nodeId.clear();
}

void SocialPlayerBonusSlot::ShowBar(bool show) { _bar->SetActive(show); }

void SocialPlayerBonusSlot::OpenSlot(const std::string& nodeId)
{
    // The popup refills its rows after every change; a row with the same post keeps its content.
    if (_nodeId == nodeId)
        return;
    for (const auto& effect : _openEffects) {
        effect->Rewind();
        effect->PlayForward();
    }
    // Stops a ReloadPicture of the former post, which could otherwise put its picture into this
    // row.
    StopAllRoutines();
    _nodeId = nodeId;
    // Emptied now because OnPostRead leaves these alone when the read fails; the old link would
    // otherwise stay shareable.
    _linkUrl = _linkPictureUrl = _linkName = _linkDescription = "";
    _main->SetActive(false);
    _mainLoading->SetActive(true);
    _picLoading->SetActive(false);
    _pictureUI->Object().SetActive(false);
    _messageUI->SetText("");
    FacebookManager::Instance()->RequestJob(FacebookJobType::ReadPost,
        FacebookJobReadPost::Data { nodeId, "picture,id,type,message,name,description,link" },
        { this, [this, nodeId](const SocialResult& result) {
             // The row may have moved on: if it asked for "A" and then opened "B", the answer for
             // "A" is ignored.
             if (_nodeId == nodeId)
                 OnPostRead(result);
         } });
}

// Text made only of blanks counts as missing and gives way to the default.
static std::string TextOr(const std::string& text, TextId otherwise)
{
    const std::string_view trimmed = Trim(text);
    return trimmed.empty() ? Text(otherwise) : std::string(trimmed);
}

// For photos, whose name and description are taken from the message. "Big night\nJoin us" gives
// the name "Big night" and the description "Join us"; the break itself is trimmed off by TextOr.
// Without a line break both defaults are used.
void SocialPlayerBonusSlot::TakeNameFrom(const std::string& message)
{
    // Without a break the search gives npos; capped to the size, it keeps the substr for the
    // description in range.
    const size_t end = std::min(message.find_first_of("\r\n"), message.size());
    const bool hasLines = end < message.size();
    _linkName = TextOr(hasLines ? message.substr(0, end) : "", TextId::PlayWithMe);
    _linkDescription = TextOr(message.substr(end), TextId::JoinMeAtTheTable);
}

// One that can't be read is shown empty, and can't be shared.
void SocialPlayerBonusSlot::OnPostRead(const SocialResult& result)
{
    _main->SetActive(true);
    _mainLoading->SetActive(false);
    const JsonValue& post = result.Values;
    const std::string type = post["type"].Text(), message = post["message"].Text();
    const bool isLink = type == "video" || type == "link";
    // The id has to match as well as the type. Otherwise the text and link stay empty, as OpenSlot
    // left them.
    if (!result.Error && post["id"].Text() == _nodeId && (isLink || type == "photo")) {
        _linkUrl = post["link"].Text();
        if (isLink) {
            _linkName = TextOr(post["name"].Text(), TextId::PlayWithMe);
            _linkDescription = TextOr(post["description"].Text(), TextId::JoinMeAtTheTable);
        } else {
            TakeNameFrom(message);
        }
        // Only a video passes its picture on to the share; the row itself shows the picture for
        // the other types too.
        if (type == "video")
            _linkPictureUrl = post["picture"].Text();
        _messageUI->SetText(message);
        StartRoutine(ReloadPicture(post["picture"].Text()));
    }
    // Depends on the link alone, so a post that was read well but has none can't be shared either.
    _share->Object().SetActive(!_linkUrl.empty());
}

// The url is taken by value because the routine goes on after its caller has returned.
Routine SocialPlayerBonusSlot::ReloadPicture(std::string url)
{
    if (url.empty())
        co_return;
    _picLoading->SetActive(true);
    const double begin = Clock::RealTime();
    Asset<Texture> picture;
    std::string error;
    // The callback fills the locals above, which live on in the routine while it waits here.
    co_await UserPhotoLoader::DownloadUserPhoto(
        false, url, {}, [&](const UserPhotoLoader::Request& request, const Asset<Texture>& photo) {
            picture = photo;
            // The request can be null, and then there is no error to report.
            error = request ? request->Error() : "";
        });
    // Keeps a quick load from making the spinner flicker: after a download of 0.2 seconds it waits
    // another 0.3.
    co_await Seconds { float(kLeastLoading - (Clock::RealTime() - begin)) };
    _picLoading->SetActive(false);
    _pictureUI->SetTexture(picture);
    // Without a picture the frame part stays hidden.
    _pictureUI->Object().SetActive(bool(picture));
    if (!error.empty())
        LogWriter::WriteErrorAll("[SNS] An error occurred when calling ReloadPicture. msg: " + error);
}

void SocialPlayerBonusSlot::OnShare()
{
    if (FacebookManager::Instance()->IsJobInProcess(FacebookJobType::SharePost))
        return; // a double tap
    SocialSdk& sdk = *SocialSdk::Current();
    // The mode belongs to the SDK as a whole, not to this share, so the former one is kept and put
    // back when the job ends.
    const ShareDialogMode before = std::exchange(sdk.ShareMode, ShareDialogMode::Feed);
    FacebookManager::Instance()->RequestJob(FacebookJobType::SharePost,
        FacebookJobSharePost::Data { _linkUrl, _linkName, _linkDescription, _linkPictureUrl },
        { [self = Ref(this), before, nodeId = _nodeId](const SocialResult& result) {
            // Comes before the check of self, so the mode is restored even if the row is gone by
            // then. The id was copied when the share began, since the row may show another post
            // now.
            SocialSdk::Current()->ShareMode = before;
            if (self)
                self->OnShared(nodeId, result);
        } });
}

void SocialPlayerBonusSlot::OnShared(const std::string& nodeId, const SocialResult& result)
{
    // An error with an empty text counts as none here.
    if (result.Error.value_or("") != "" || !result.IsShare) {
        UIManager::Instance()->OpenPopupCommon(MsgOkPopupData { Text(TextId::SomethingWentWrong) });
        return;
    }
    // Either id shows that a post was made. A cancelled share, or one without an id, ends quietly
    // and asks for no reward.
    const bool isPosted = !result.Values["id"].IsNull() || !result.Values["postId"].IsNull();
    if (!result.IsCancelled && isPosted)
        TapRequests::Send(Request::PostFacebookPagePostInfo { nodeId });
}
