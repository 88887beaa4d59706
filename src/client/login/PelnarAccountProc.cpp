/*
 * Deletes the saved Pelnar login when that account's session expires.
 */
#include "client/login/PelnarAccountProc.h"

#include "data/UserData.h"
#include "data/user/LastLoginData.h"

void PelnarAccountProc::ExpireSession() { UserData::lastLogin->DeleteData("Pelnar"); }
