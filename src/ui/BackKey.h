#pragma once

// What the back key does in the common interface, as rules for ApplicationManager: they say whether they applied.
//
//   app->AddBackKeyRule(&BackKey::ClosePopup); // then those of the tables
//   app->AddBackKeyRule(&BackKey::AskToQuit);
struct BackKey {
    // The one in front that may be closed. A table's pop-ups lie below the common ones.
    static bool ClosePopup();
    // The game ends without a question while there is no text for one.
    static bool AskToQuit();
};
