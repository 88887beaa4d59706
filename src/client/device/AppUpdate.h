#pragma once

// Opens the store's page with the newest version of the app.
void OpenStorePage();
// Offers it to a player who has met something that this version doesn't know, though the servers do.
void AskForUpdate();
