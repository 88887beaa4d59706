/*
 * Handles letters, presents and the daily free chips. Letters go through Send and Write into the
 * Letters table, while presents lie in the receiver's account until TakePresent hands them out.
 * Bots have no use for a mailbox: they receive presents at once and answer letters by timer.
 * SendFreeChips goes by the date and the receivers kept in the giver's account, and is used both
 * by the request here and by bots. AddMail creates the Letters that the handlers share, and
 * welcomes new players when they enter.
 */
#include "engine/basics/Text.h"
#include "engine/time/WallClock.h"
#include "protocol/FriendMessages.h"
#include "protocol/MailMessages.h"
#include "standin/game/Features.h"
#include "standin/game/StandIn.h"
#include "standin/game/account/PlayerAccount.h"
#include "standin/game/social/Friends.h"
#include "standin/game/social/Letters.h"

namespace {
// Needs exceptions where he appears: Send lets players write to him although he is no friend, and
// TakeSender knows his name when no account is found.
constexpr uint64_t kWelcomer = 11301010105; // writes to every new player, and is nobody's friend
constexpr char kWelcomersName[] = "Poker Team";
constexpr char kWelcome[] =
    "Welcome to the table! Find your friends by name under \"Add friends\", write to them here, "
    "and send them free chips once a day from their profile. Good luck!";
// Counted in code points and not in bytes, so letters outside ASCII count once each.
constexpr size_t kMostLetters = 500; // in one message
constexpr uint64_t kFreeChips = 2000;
constexpr double kFastestAnswer = 2, kSlowestAnswer = 8; // seconds
constexpr const char* kAnswers[] = { "Ha, good one!", "I'm at the tables right now. Come over!",
    "Nice to hear from you.", "I had two pairs and lost against a flush. You?", "Deal me in.", "See you tonight?",
    "Give me ten minutes, I'd really like to keep this stack. Save me the seat next to you!" };
constexpr const char* kAnswersToQuestions[] = { "Sure!", "Why not?", "Ask me again when I've won a hand.",
    "No idea, to be honest." };

std::string Now() { return WallClock::UtcNow().Print("yyyy-MM-dd HH:mm:ss"); }

// Copies name and avatar into any record that has these members. When no account is found, the
// welcomer still gets his name, and AvatarType keeps the value it had.
template <class T> void TakeSender(T& info, const StandIn& servers, uint64_t uid)
{
    if (const auto account = servers.FindAccount(uid)) {
        info.AccountName = account->Profile.AccountName;
        info.AvatarType = account->Profile.AvatarType;
        info.AvatarUrl = account->Profile.AvatarUrl;
    } else {
        info.AccountName = uid == kWelcomer ? kWelcomersName : "";
        info.AvatarUrl = "";
    }
}

// Returns the number of the sender's copy.
uint64_t Write(StandIn& servers, Letters& letters, uint64_t from, uint64_t to, const std::string& text)
{
    // One time for both copies and the notice, so that all three agree.
    const std::string time = Now();
    const auto [own, other] = letters.Send(from, to, text, time);
    if (const auto player = servers.FindPlayer(to)) {
        // Carries the number of the receiver's copy, as he will page through his own rows. The
        // sender's number is what the function returns.
        Struct::MessageMailAllInfo mail { .MailBoxIndex = other, .SenderUniqueID = from };
        TakeSender(mail, servers, from);
        mail.Message = text;
        mail.SendTime = time;
        player->Send(Notify::NewMessageMailInfo { mail });
    }
    return own;
}

// Picks the answer now and sends it 2 to 8 seconds later. It is captured by value, since text is
// gone by then, while letters is held by reference and must still exist.
void LetBotAnswer(StandIn& servers, Letters& letters, uint64_t bot, uint64_t to, const std::string& text)
{
    static Random random;
    const auto any = [](auto& answers) { return std::string(answers[random.Range(0, int(std::size(answers)))]); };
    // Only the last character decides: a text that ends with a question mark gets one of the
    // answers to questions.
    const std::string answer = text.ends_with('?') ? any(kAnswersToQuestions) : any(kAnswers);
    servers.After(random.Range(float(kFastestAnswer), float(kSlowestAnswer)), [&servers, &letters, bot, to, answer] {
        SetThere(servers, bot, true);
        // Goes straight to Write instead of Send, so that a bot's letter never makes another bot
        // answer.
        Write(servers, letters, bot, to, answer);
    });
}

Response::SendMessageMail Send(
    StandIn& servers, Letters& letters, const Player& player, const Request::SendMessageMail& request)
{
    Response::SendMessageMail answer { .RecvUniqueID = request.RecvUniqueID };
    // Trimmed before it is measured, so a text of spaces only counts as empty and spaces around it
    // don't use up the limit.
    const std::string text(Trim(request.Message.value_or("")));
    const auto receiver = servers.FindAccount(request.RecvUniqueID);
    if (text.empty() || ToCodePoints(text).size() > kMostLetters) {
        // A refused letter returns just the receiver and the result; number, text and time are
        // filled only on success.
        answer.Result = int16_t(ResultCode::InvalidLength);
    } else if (request.RecvUniqueID != kWelcomer && !AreFriends(player.Account, request.RecvUniqueID)) {
        answer.Result = int16_t(ResultCode::NotExistUser);
    } else {
        answer.Result = int16_t(ResultCode::Success);
        answer.MailBoxIndex = Write(servers, letters, player.Account.Uid(), request.RecvUniqueID, text);
        answer.Message = text;
        answer.SendTime = Now();
        // The answer is prepared only after the player's letter is stored, so it gets the higher
        // number and follows it in the conversation.
        if (receiver && receiver->IsBot())
            LetBotAnswer(servers, letters, receiver->Uid(), player.Account.Uid(), text);
    }
    return answer;
}

Notify::MailBoxInfo CountMail(Letters& letters, const PlayerAccount& account)
{
    const FriendsAccount& mail = account.Friends;
    Notify::MailBoxInfo counts { .NewMessageMailCount = int16_t(letters.CountNew(account.Uid())),
        .NewPostalMailCount = int16_t(mail.Presents.size()),
        .NewInviteFriendMailCount = int16_t(mail.Invitations.size()),
        .NewInviteFriendReplyMailCount = int16_t(mail.Replies.size()) };
    // Replies to invitations have their own count but aren't part of the total: 2 new letters, 1
    // present, 3 invitations and 4 replies make 6.
    counts.TotalNewCount =
        int16_t(counts.NewMessageMailCount + counts.NewPostalMailCount + counts.NewInviteFriendMailCount);
    return counts;
}

// --- presents

Response::ActionPostalMail TakePresent(StandIn& servers, Player& player, const Request::ActionPostalMail& request)
{
    // Starts as a failure, and each early return leaves the result that fits. The present is
    // removed only after it was handed out.
    Response::ActionPostalMail answer { .Result = int16_t(ResultCode::NotExistData),
        .MailItemIndex = request.MailItemIndex,
        .ReceiveFlag = request.ReceiveFlag };
    auto& presents = player.Account.Friends.Presents;
    for (const Struct::PostalMailInfo& present : presents) {
        // Copies the present into the answer, which also shows whether one was found.
        if (present.MailItemIndex == request.MailItemIndex)
            answer.PostalMail = present;
    }
    if (!answer.PostalMail)
        return answer;
    // Refers to the copy in the answer and not to the mailbox, so it stays valid when the original
    // is erased below.
    const Struct::PostalMailInfo& present = *answer.PostalMail;
    if (present.ItemIndex == HoldemConst::ITEM_IDX_CHIP)
        player.ChangeBankroll(int64_t(present.ItemCount));
    else if (!servers.GiveItem(player.Account.Uid(), present.ItemIndex)) {
        // The present stays in the mailbox when the item can't be given, so the player may try
        // again later.
        answer.Result = int16_t(ResultCode::OverTheLimit);
        return answer;
    }
    std::erase_if(*presents, [&](const auto& info) { return info.MailItemIndex == request.MailItemIndex; });
    answer.Result = int16_t(ResultCode::Success);
    return answer;
}
} // namespace

// Gives a bot the chips or the item directly. For a player it stores the present under a new
// number, and he gets a notice if he is logged in. Nothing reaches his bankroll before he takes it
// from the mailbox.
void SendPresent(StandIn& servers, uint64_t from, uint64_t to, uint32_t item, uint64_t count)
{
    const auto receiver = servers.FindAccount(to);
    if (receiver && receiver->IsBot()) {
        if (item == HoldemConst::ITEM_IDX_CHIP)
            servers.ChangeBankroll(to, int64_t(count));
        else
            servers.GiveItem(to, item);
        return;
    }
    Struct::PostalMailInfo present { .SenderUniqueID = from, .ItemIndex = item, .ItemCount = count };
    TakeSender(present, servers, from);
    present.SendTime = Now();
    servers.ChangeAccount(to, [&](PlayerAccount& account) {
        // Both numbers are the same, drawn from the count that invitations and replies use too, so
        // they are unique in this account. TakePresent relies on that when it finds and erases by
        // MailItemIndex. The notice below comes after, as it needs them.
        present.MailBoxIndex = present.MailItemIndex = ++account.Friends.LastIndex;
        account.Friends.Presents.Add(present);
    });
    if (const auto player = servers.FindPlayer(to))
        player->Send(Notify::NewPostalMailInfo { present });
}

bool HasSentFreeChipsToday(const PlayerAccount& from, uint64_t to)
{
    const auto& receivers = from.Friends.ChipsTo;
    // ChipsTo belongs to the day in ChipsDate, so on another day the list is out of date and
    // counts for nothing.
    return from.Friends.ChipsDate == Today() && std::find(receivers.begin(), receivers.end(), to) != receivers.end();
}

// Notes the gift in the giver's account first and then sends it. Friendship isn't checked here, so
// callers have to see to it.
bool SendFreeChips(StandIn& servers, uint64_t from, uint64_t to)
{
    const auto sender = servers.FindAccount(from);
    if (!sender || HasSentFreeChipsToday(*sender, to))
        return false;
    servers.ChangeAccount(from, [&](PlayerAccount& account) {
        // Stores today's date and looks at the one it replaces. If that was another day, the old
        // receivers go before the new one is added: after gifts to A yesterday, one to B today
        // leaves only B. Without this A would seem to have had his for today.
        if (std::exchange(account.Friends.ChipsDate, Today()) != Today())
            account.Friends.ChipsTo.reset();
        account.Friends.ChipsTo.Add(to);
    });
    SendPresent(servers, from, to, HoldemConst::ITEM_IDX_CHIP, kFreeChips);
    return true;
}

void AddMail(StandIn& servers)
{
    // Shared by the handlers that capture it, so it lives as long as they do. The timers of
    // LetBotAnswer hold only a reference and depend on that.
    const auto letters = std::make_shared<Letters>(servers.Accounts().Tables());
    servers.OnEntry([letters](Player& player) {
        // Sets the mark and looks at its former value, so the letter is sent once for each
        // account. It comes before the count below, which then includes it as new.
        if (!std::exchange(player.Account.Friends.IsWelcomed, true))
            letters->Send(kWelcomer, player.Account.Uid(), kWelcome, Now());
        player.Send(CountMail(*letters, player.Account));
    });
    servers.On<Request::LoadMessageMailUserList>(
        [&servers, letters](Player& player, const Request::LoadMessageMailUserList& request) {
            Response::LoadMessageMailUserList answer { int16_t(ResultCode::Success), request.LimitOffset, {} };
            // The offset from the request is returned unchanged beside the partners, at most ten
            // of them at a time.
            for (const auto& partner : letters->Partners(player.Account.Uid(), request.LimitOffset)) {
                auto& info = answer.MessageMailUserInfoList.Add(
                    { .MaxMailBoxIndex = partner.LastIndex, .OtherUniqueID = partner.Uid });
                info.NewMessageMailCount = int16_t(partner.New);
                TakeSender(info, servers, partner.Uid);
            }
            return answer;
        });
    servers.On<Request::LoadMessageMail>([letters](Player& player, const Request::LoadMessageMail& request) {
        const uint64_t own = player.Account.Uid(), partner = request.MessageUniqueID;
        // 0 asks for the newest page, which means that the conversation is being opened, and marks
        // all of it as read. Loading older pages leaves the marks alone.
        if (request.LastMailBoxIndex == 0)
            letters->MarkAsRead(own, partner);
        return Response::LoadMessageMail { int16_t(ResultCode::Success), partner, request.LastMailBoxIndex,
            letters->Page(own, partner, request.LastMailBoxIndex) };
    });
    servers.On<Request::SendMessageMail>([&servers, letters](Player& player, const Request::SendMessageMail& request) {
        return Send(servers, *letters, player, request);
    });
    servers.On<Request::DeleteMessageMail>([letters](Player& player, const Request::DeleteMessageMail& request) {
        letters->Delete(player.Account.Uid(), request.MessageUniqueID);
        return Response::DeleteMessageMail { int16_t(ResultCode::Success), request.MessageUniqueID };
    });
    servers.On<Request::LoadPostalMail>([](Player& player, const Request::LoadPostalMail& request) {
        // Sends all waiting presents each time; the number in the request is only returned and
        // doesn't choose among them.
        return Response::LoadPostalMail { int16_t(ResultCode::Success), request.LastMailBoxIndex,
            player.Account.Friends.Presents };
    });
    servers.On<Request::ActionPostalMail>([&](Player& player, const Request::ActionPostalMail& request) {
        return TakePresent(servers, player, request);
    });
    servers.On<Request::SendFreeChip>([&](Player& player, const Request::SendFreeChip& request) {
        // Stands when the receiver is no friend. For friends it becomes Success, or AlreadyExists
        // when he has had his chips today.
        ResultCode result = ResultCode::NotExistUser;
        if (AreFriends(player.Account, request.RecvUniqueID)) {
            const bool isSent = SendFreeChips(servers, player.Account.Uid(), request.RecvUniqueID);
            result = isSent ? ResultCode::Success : ResultCode::AlreadyExists;
            // Only chips that were really sent count for the achievement and the weekly board, so
            // repeating the request on the same day gains nothing.
            if (isSent)
                CountPresent(servers, player, request.RecvUniqueID);
        }
        return Response::SendFreeChip { int16_t(result), request.RecvUniqueID };
    });
}
