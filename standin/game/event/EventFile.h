#pragma once
#include <string>

class StandIn;

// A text file that says which events run, a name a line. Who saves it sees them begin and end in his client.
class EventFile {
public:
    // Without the file, writes one with those that run now.
    EventFile(StandIn& servers, std::string path);
    // To be called now and then.
    void Follow();

private:
    StandIn& _servers;
    const std::string _path;
    std::string _text;
};
