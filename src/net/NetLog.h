/*
 * Gives the transport's log four kinds of words, each a LogWord whose constructor fixes its place
 * in the line. The enumerators are the vocabulary: the constructors turn them into text by name,
 * so renaming one changes what is logged. LogCollator sorts the words by place, and two of the
 * same kind are joined without a space between them.
 */
#pragma once
#include <exception>

#include "base/log/L.h"
#include "net/LogCollator.h"

// The words of the transport's log. Their names are printed as they stand.
namespace Kuv::Net {
using Common::L;
using Common::LogCollator;
using Common::LogLevel;
using Common::LogWord;

// Each struct nests its own K, so the same name can serve in several places, as Session does here
// and in NLogO.
struct NLogS : LogWord {
    enum K : int {
        None,
        Acceptor,
        Connector,
        Server,
        Session,
        SessionPool,
        SAEAPool,
        Stream,
        Network,
        NetCommand,
        NetCmdPool,
        Packet,
        PacketHeader,
        PacketBody,
        Dispatcher,
        CommandQueue,
        Timer
    };
    explicit NLogS(K key, const std::string& value = {});
};

struct NLogV : LogWord {
    enum K : int {
        None,
        Success,
        Fail,
        Error,
        Exception,
        Start,
        StartFail,
        Stop,
        Terminate,
        Create,
        CreateFail,
        Regist,
        RegistFail,
        IsNull,
        AcceptComplete,
        Acquire,
        AcquireFail,
        Invalid,
        Full,
        Disconnect,
        UnusualDisconnect,
        Connect,
        Connected,
        Connecting,
        ConnectFail,
        NotExist,
        Wait,
        Dequeue,
        Enqueue,
        Skip,
        Add
    };
    explicit NLogV(K key, const std::string& value = {});
    // The type's name.
    explicit NLogV(const std::exception& exception);
};

// An enumerator called Object must not be added here: it would hide LogWord::Object, by which the
// constructor names its place.
struct NLogO : LogWord {
    enum K : int {
        None,
        Listen,
        Accept,
        Session,
        Server,
        Regist,
        RegistSession,
        Start,
        Stop,
        Address,
        AcceptComplete,
        State,
        CreateSession,
        BeginConncet,
        BeginReceive,
        BeginSend,
        OnEvent,
        Connect,
        Disconnect,
        SendComplete,
        ReceiveComplete,
        ConnectComplete,
        Reason,
        TimeOut,
        Packet,
        NetCommand,
        Process
    };
    explicit NLogO(K key, const std::string& value = {});
};

// Takes free text instead of an enumerator, for details that have no fixed vocabulary.
struct NLogX : LogWord {
    explicit NLogX(const std::string& value);
    NLogX(const std::string& key, const std::string& value);
};
} // namespace Kuv::Net
