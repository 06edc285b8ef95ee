#pragma once

#include "online/ServerCommand.h"

namespace game {

class CommonModel;
class DateProvider;

struct LoginResponse {
    std::string Message = column("message");
    std::string AccountId = column("accountId");
    // Empty where the server doesn't let the player in.
    std::string Token = column("token");
    // In seconds.
    int TokenExpiresIn = column("tokenExpiresIn");
};

// Gets the token that all other requests carry. Nothing where there is no answer.
class LoginCommand : public ServerCommand {
public:
    Task<std::optional<LoginResponse>> Execute();

private:
    CommonModel& _commonModel = inject;
    DateProvider& _dateProvider = inject;
    Device& _device = inject;
};

// Separates the device from its account.
class DetachUserCommand : public ServerCommand {
public:
    Task<bool> Execute();
};

} // namespace game
