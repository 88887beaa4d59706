#pragma once
#include "client/facebook/IFacebookJob.h"
#include "engine/basics/Bytes.h"

// Puts a picture among the player's photos at the network.
class SharePhoto : public IFacebookJob {
public:
    struct Data {
        std::string _imgName; // of the file
        Bytes _imgBytes; // its content
        std::string _message, _privacy; // who may see it, as the network names them
    };
    explicit SharePhoto(Data data)
        : _data(std::move(data))
    {
    }

    void Run() override;
    void OnFinish(const SocialResult& result) override;

private:
    Data _data;

protected:
    void Post(Bytes picture);
};

// The same with the whole screen as it is now.
class ShareScreenShot : public SharePhoto {
public:
    using SharePhoto::SharePhoto;
    void Run() override;
};
