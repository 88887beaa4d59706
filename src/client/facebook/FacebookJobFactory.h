#pragma once
#include <functional>
#include <map>

#include "base/shared/Singleton.h"
#include "client/facebook/IFacebookJob.h"
#include "engine/core/AnyValue.h"

// Which class does which job for the social network. Whoever has one enters it at start:
//
//   FacebookJobFactory::Register<FriendAppRequest>(FacebookJobType::FriendAppRequest);
class FacebookJobFactory : public Singleton<FacebookJobFactory> {
public:
    template <class T> static void Register(FacebookJobType type)
    {
        Instance()->_makers[type] = [](const AnyValue& data) -> std::shared_ptr<IFacebookJob> {
            const auto* record = data.Get<typename T::Data>();
            return record ? std::make_shared<T>(*record) : nullptr;
        };
    }
    // None for a type without a class, or data of another type.
    static std::shared_ptr<IFacebookJob> Create(FacebookJobType type, const AnyValue& data)
    {
        const auto maker = Instance()->_makers.find(type);
        auto job = maker == Instance()->_makers.end() ? nullptr : maker->second(data);
        if (job)
            job->JobType = type;
        return job;
    }

private:
    std::map<FacebookJobType, std::function<std::shared_ptr<IFacebookJob>(const AnyValue&)>> _makers;
};
