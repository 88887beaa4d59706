/*
 * Lets the player pick a photo and brings it to the server in stages. The picked file arrives
 * through OnNativePluginEvent, is loaded and turned into a PNG by LoadFromDeviceAndApplyPhoto and
 * sent by Upload; its place then goes to MyNewPhoto, whose answer comes back to OnAnswer. _photo
 * is the picture to fall back to and _newPhoto the one being tried. _job holds the running
 * routine, so that one upload goes on at a time.
 */
#include "profile/EditPhotoPopup.h"

#include "base/plugin/NativePluginManager.h"
#include "base/text/Util.h"
#include "base/time/TimerOld.h"
#include "base/web/WWWRequester.h"
#include "client/photo/UserPhotoLoader.h"
#include "client/player/MyUserData.h"
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "data/texts/TextId.h"
#include "engine/basics/Text.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Button.h"
#include "engine/view/Picture.h"
#include "profile/MyNewPhoto.h"
#include "ui/UIManager.h"
#include "ui/popup/data/MsgYesNoPopupData.h"

static constexpr float kUploadSeconds = 20;

void EditPhotoPopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Handler("OnOpenLibrary", &EditPhotoPopup::OnOpenLibrary);
    info.Handler("OnTakeCamera", &EditPhotoPopup::OnTakeCamera);
}

void EditPhotoPopup::OnInit()
{
    _selectPhoto = FindPart<Picture>("currPhoto");
    MyNewPhoto::Instance()->onAnswer.Add(this, &EditPhotoPopup::OnAnswer);
}

void EditPhotoPopup::OnOpen(const EditPhotoPopupData& data)
{
    _photo = data.Photo;
    _selectPhoto->SetParameter("_Photo", _photo);
    ShowProgress(false);
    NativePluginManager::Instance()->AddNativePluginHandler(NativePluginEventType::PhotoSelectPhoto, this);
}

void EditPhotoPopup::OnClose()
{
    // Pairs with OnOpen, so that a picture picked while this popup is closed does not reach it.
    NativePluginManager::Instance()->RemoveNativePluginHandler(NativePluginEventType::PhotoSelectPhoto, this);
    StopRoutine(_job);
}

void EditPhotoPopup::OpenPicker(bool takeCamera)
{
    if (const auto host = NativePluginManager::Instance()->plugin)
        host->OpenPhotoLibrary(takeCamera);
    UIManager::Instance()->PlayClickSFX();
}

void EditPhotoPopup::OnNativePluginEvent(const std::string&, const NativePluginData& data)
{
    const auto path = data.find("url");
    // The running job is checked first: a second pick during an upload brings a message and is
    // otherwise dropped. Without a job, an event that has no "url" does nothing.
    if (_job)
        UIManager::Instance()->OpenMessage(TextId::PhotoStillUploading);
    else if (path != data.end())
        _job = StartRoutine(LoadFromDeviceAndApplyPhoto(path->second));
}

void EditPhotoPopup::ShowProgress(bool isInProgress)
{
    FindPart("loading")->SetActive(isInProgress);
    for (const char* const button : { "library", "camera" })
        FindPart<Button>(button)->SetEnabled(!isInProgress);
}

Routine EditPhotoPopup::LoadFromDeviceAndApplyPhoto(std::string path)
{
    ShowProgress(true);
    // Emptied first, so that a failed load cannot pass off the previous photo as this one.
    _newPhoto = nullptr;
    co_await UserPhotoLoader::DownloadUserPhoto(false, Util::GetFileURL(path), {},
        [this](const UserPhotoLoader::Request&, const Asset<Texture>& photo) { _newPhoto = photo; });
    if (!_newPhoto) {
        ShowProgress(false);
        UIManager::Instance()->OpenMessage(TextId::PictureUnusable);
        co_return;
    }
    co_await Upload(_newPhoto->EncodePng());
}

// The server's word for a photo that it has taken is "[OK]", and then the photo's place.
static std::optional<std::string> PlaceIn(const std::string& answer)
{
    static constexpr std::string_view kOk = "[OK]";
    const size_t ok = answer.find(kOk);
    // "[OK] a/b.png" gives "a/b.png". Whatever stands before "[OK]" is ignored, but an "[ERROR]"
    // anywhere makes the answer a refusal.
    if (ok == std::string::npos || answer.find("[ERROR]") != std::string::npos)
        return std::nullopt;
    return std::string(Trim(std::string_view(answer).substr(ok + kOk.size())));
}

Routine EditPhotoPopup::Upload(std::string png)
{
    ShowProgress(true);
    // The new photo is shown before anyone has accepted it; OnAnswer(false) puts _photo back.
    _selectPhoto->SetParameter("_Photo", _newPhoto);
    const GlobalDataTableScript& settings = *GameScript::globalData;
    const std::string address = settings.GetData("UPLOAD_PHOTO_API_URL").value_or("");
    WWWRequestForm form = WWWRequester::CreateFormData();
    form.AddBinaryData("profile_img", Bytes(png.begin(), png.end()),
        settings.GetData("USER_PHOTO_CACHE_FILE").value_or("photo.png"), "application/octet-stream");
    form.AddField("unique_id", std::to_string(MyUserData::Instance()->playerUid()));

    // Stays as it is when no valid answer comes, so the empty error that stands for success can
    // only come from the answer itself.
    std::string error = "timeout or unknown", text;
    const auto onAnswer = [&error, &text](const WWWRequester::Request& request) {
        if (!request->IsValid())
            return;
        error = request->GetErrorMessage();
        text = request->GetText();
    };
    co_await WWWRequester::Instance()->CallCoroutine(address, std::move(form), onAnswer, kUploadSeconds, true);

    if (const auto place = error.empty() ? PlaceIn(text) : std::nullopt) {
        LogWriter::WriteDebugAll("[Profile] Completed uploading a photo. url={}", address);
        MyNewPhoto* const offer = MyNewPhoto::Instance();
        offer->Offer(png, *place);
        // Waiting here keeps _job set, so another pick is still turned away until the offer is
        // answered.
        while (offer->IsAwaited())
            co_await NextFrame();
        co_return;
    }
    if (error.empty())
        error = "[ERROR] Invalid result string: " + text;
    LogWriter::WriteInfoAll("[Profile] Failed uploading a photo. msg={}, url={}", error, address);
    OnAnswer(false);
    // The retry takes the PNG with it, so the photo need not be loaded again; `!_job` leaves it
    // out when another pick has started meanwhile.
    const auto tryAgain = [this, png = std::move(png)](bool isYes) {
        if (isYes && !_job)
            _job = StartRoutine(Upload(png));
    };
    UIManager::Instance()->OpenPopupCurrentTable(
        MsgYesNoPopupData { Text(TextId::PhotoNotUploaded), { this, tryAgain } });
}

void EditPhotoPopup::OnAnswer(bool isAccepted)
{
    ShowProgress(false);
    // From now on this is the picture to return to when a later upload fails.
    if (isAccepted)
        _photo = _newPhoto;
    _selectPhoto->SetParameter("_Photo", _photo);
}
