// A whole session, played by a script over the real client: how long its frames keep the main thread busy, scene by
// scene, and what the longest one did. Time is the main thread's processor time, so that a busy machine doesn't count;
// the servers run in the same process, on threads of their own.
//
//   ninja -C build/release bench_app && build/release/src/bench_app
//
// Any argument makes it brief, without drawing: a look whether it still runs.
#include <algorithm>
#include <cstdio>
#include <ctime>
#include <filesystem>
#include <unistd.h>

#include "data/GameScript.h"
#include "engine/basics/Doing.h"
#include "engine/files/Files.h"
#include "engine/view/ScrollArea.h"
#include "lobby/MainMenuEventHandler.h"
#include "social/FriendListData.h"
#include "social/MailBoxManager.h"
#include "standin/player/Client.h"
#include "table/model/HoldemGameManager.h"
#include "ui/UIManager.h"
#include "ui/popup/IPopup.h"
#include "ui/popup/PopupInstantFactory.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/FriendPopupData.h"

namespace {
// The seconds count 1e3 and the nanoseconds 1e-6, so 2 s and 500,000 ns give 2000.5. The caller
// picks the clock: the thread's processor time for the parts of a frame, the process's for all
// threads together, the monotonic one for the time that passed.
double Milliseconds(clockid_t clock)
{
    timespec time;
    clock_gettime(clock, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) * 1e-6;
}

// Listens to what the frames do.
class Frames final : Doing::Listener {
public:
    Frames() { Doing::Listen(this); }
    ~Frames() { Doing::Listen(nullptr); }

    // Prints the line of all frames since the last one.
    void Print(const char* scene)
    {
        // Both clocks are read before the sorting and printing, and read anew at the end, so that
        // the report's own work falls into neither scene.
        const double wall = Milliseconds(CLOCK_MONOTONIC), all = Milliseconds(CLOCK_PROCESS_CPUTIME_ID);
        std::sort(_times.begin(), _times.end());
        // Takes the sample at the truncated rank: of 200 sorted times, 0.99 * 199 = 197.01 picks
        // index 197, and a share of 1 picks the last. It needs at least one time, as size() - 1
        // would wrap around on an empty list; hence its calls stand behind the check.
        const auto at = [this](double share) { return _times[size_t(share * double(_times.size() - 1))]; };
        if (!_times.empty()) {
            // The last number divides the processor time of the whole process, main thread
            // included, by the number of frames.
            printf("%-28s %6zu %7.2f %7.2f %7.2f %8.0f %7.0f %7.2f  ", scene, _times.size(), at(0.5), at(0.99), at(1),
                _sum, wall - _wall, (all - _all) / double(_times.size()));
            // OnEnd has sorted these by falling time, so the first four are the costliest.
            for (size_t i = 0; i < std::min(_longest.size(), size_t(4)); ++i)
                printf("%s%s %.1f", i > 0 ? ", " : "", _longest[i].first.c_str(), _longest[i].second);
            printf("\n");
            fflush(stdout);
        }
        _times.clear();
        _longest.clear();
        _sum = 0;
        _wall = Milliseconds(CLOCK_MONOTONIC);
        _all = Milliseconds(CLOCK_PROCESS_CPUTIME_ID);
    }
    static void PrintHead()
    {
        printf("%-28s %6s %7s %7s %7s %8s %7s %7s  %s\n", "", "", "ms:", "", "", "", "", "a frame", "");
        printf("%-28s %6s %7s %7s %7s %8s %7s %7s  %s\n", "scene", "frames", "median", "99 %", "longest", "all",
            "passed", "threads", "what the longest did");
    }

private:
    // One piece of work that has begun and not ended. Within gathers the time of the pieces nested
    // directly in it, which is taken off again to get its own share.
    struct Part {
        std::string What;
        double Begin, Within = 0;
    };
    void OnBegin(std::string_view what, std::string_view which) override
    {
        // Nothing is open, so an outermost piece begins, which counts as a frame; the shares of
        // the one before are dropped.
        if (_parts.empty())
            _done.clear();
        std::string text(what);
        if (!which.empty())
            text.append(" ").append(which);
        // The text is complete before the clock is read, so building it counts for the enclosing
        // part and not for this one.
        _parts.push_back({ std::move(text), Milliseconds(CLOCK_THREAD_CPUTIME_ID) });
    }
    void OnEnd() override
    {
        const Part part = std::move(_parts.back());
        _parts.pop_back();
        const double time = Milliseconds(CLOCK_THREAD_CPUTIME_ID) - part.Begin;
        // Books only the part's own time. If an outer part takes 10 ms and one inside it 4 ms, the
        // inner gets 4 and adds 4 to the outer's Within, which leaves the outer 10 - 4 = 6. Parts
        // with the same text add up.
        _done[part.What] += time - part.Within;
        // A nested part hands its full time to its parent and stops here; what follows is for
        // whole frames.
        if (!_parts.empty()) {
            _parts.back().Within += time;
            return;
        }
        // Compares with the frames since the last Print, and so must come before this one's time
        // is added. The first frame after a Print is always taken, and on a tie the earlier one
        // stays.
        if (_times.empty() || time > *std::max_element(_times.begin(), _times.end())) {
            _longest = { _done.begin(), _done.end() };
            std::sort(
                _longest.begin(), _longest.end(), [](const auto& a, const auto& b) { return a.second > b.second; });
        }
        _times.push_back(time);
        _sum += time;
    }

    std::vector<Part> _parts;
    std::map<std::string, double> _done;
    std::vector<std::pair<std::string, double>> _longest;
    std::vector<double> _times;
    double _sum = 0, _wall = Milliseconds(CLOCK_MONOTONIC), _all = Milliseconds(CLOCK_PROCESS_CPUTIME_ID);
};

// The callback is taken by value, so that it lives in the coroutine's own frame and is still there
// after the wait.
Routine MakePopup(PopupType type, std::function<void(const Ref<SceneObject>&)> onMade)
{
    onMade(co_await PopupInstantFactory::Instantiate(type));
}

void OpenEveryPopup(Client& client)
{
    // Counts up from 0 and ends at the first number for which Find returns null, so a type beyond
    // a gap in the numbering wouldn't be opened.
    for (int type = 0; const auto* const file = PopupInstantFactory::Find(PopupType(type)); ++type) {
        if (!App::Get().Assets.Find(std::string(file->Folder) + "/" + file->Asset, AssetKind::Template))
            continue;
        // The routine fills this through a reference, over later frames; WaitFor lets them run
        // until it is set.
        Ref<SceneObject> made;
        PopupManager* const manager = PopupManager::Instance();
        manager->StartRoutine(MakePopup(PopupType(type), [&](const Ref<SceneObject>& one) { made = one; }));
        client.WaitFor([&] { return bool(made); });
        made->SetParent(App::Get().FindObject("/holdemgame/ui/popupCamera/common_ui/popup"));
        made->ResetPlacement();
        made->SetActive(true);
        client.Step(0.5);
        made->Destroy();
    }
}

// The count is the total of tables expected afterwards, not the number to join. The wait ends when
// the list has exactly that many and the current table has the player's own seat.
void JoinTable(Client& client, size_t count)
{
    MainMenuEventHandler::QuickJoinRingGame();
    HoldemGameManager* const tables = HoldemGameManager::Instance();
    const bool isThere = client.WaitFor([&] {
        const TablePtr table = tables->GetTableData(tables->currentTableNumber);
        return tables->GetTableNumberList().size() == count && table && table->myPlayer();
    });
    // Without the seat, the scenes after it would be measured with fewer tables than their names
    // say.
    if (!isThere)
        throw std::runtime_error("no seat at table " + std::to_string(count));
    client.Step(2);
}

// --- friends and a long history

constexpr uint64_t kPartner = 7;

// Repeats the phrase 0 to 19 times, so that lengths vary but are the same in each run: number 45
// gives "Message 45" and five repeats.
std::string LongText(uint64_t number)
{
    std::string text = "Message " + std::to_string(number);
    for (uint64_t i = 0; i < number % 20; ++i)
        text += " and one more word";
    return text;
}

void OpenFriends(Client& client, friendPage page)
{
    Notify::FriendListInfo friends;
    // Friend 9, for example, gets a bankroll of 9 * 977 = 8793, state 1 because 9 divides by 3,
    // and 63,000 seconds.
    for (uint64_t uid = 1; uid <= 1000; ++uid)
        friends.FriendInfoList.Add({ .FriendUniqueID = uid,
            .AccountName = "Friend " + std::to_string(uid),
            .Bankroll = uid * 977,
            .StateType = int16_t(uid % 3 == 0),
            .IntervalSeconds = int32_t(uid) * 7000 });
    FriendListData::Instance()->Initialize(friends);
    Response::LoadMessageMail history { .Result = 1, .MessageUniqueID = kPartner };
    // Odd messages carry the partner's id and even ones 1, so the two sides alternate.
    for (uint64_t number = 1; number <= 10'000; ++number)
        history.MessageMailInfoList.Add({ number, number % 2 ? kPartner : 1, LongText(number), "" });
    MailBoxManager::Instance()->SetLoadMessageMail(history);
    UIManager::Instance()->OpenPopupCommon(FriendPopupData { page, kPartner });
    client.Step(1);
}

// Moves by the same way in each of 600 frames, ten seconds at 60 a second: 40 a frame makes 24,000
// in all, and the sign sets the direction. The friend pop-up must be open already, as its list is
// looked up without a check.
void Scroll(Client& client, const char* list, float way)
{
    auto* const area = PopupManager::Instance()->GetOpenedFirstPopup(PopupType::Friend)->FindPart<ScrollArea>(list);
    for (int frame = 0; frame < 600; ++frame) {
        area->MoveBy({ 0, way });
        client.Step(1 / 60.0);
    }
}

void ReceiveMessages(Client& client)
{
    // Goes on where the 10,000 messages of the history end, so that no number comes twice.
    for (uint64_t number = 10'001; number <= 10'100; ++number) {
        MailBoxManager::Instance()->SetNewMessageMailInfo(
            { .MailBoxIndex = number, .SenderUniqueID = kPartner, .Message = LongText(number) });
        client.Step(1 / 60.0);
    }
}
} // namespace

int main(int count, char**)
{
    // Seconds for each of the long scenes at the tables; with an argument, one second instead of
    // sixty.
    const double minute = count > 1 ? 1 : 60;
    const std::string folder = std::filesystem::temp_directory_path() / ("poker-session-" + std::to_string(getpid()));
    Files::CreatePrivateFolder(folder);
    // Declared before the client and therefore destroyed after it, so that the folder goes when
    // the client no longer uses it. The early return below cleans up this way too.
    struct Cleanup {
        const std::string& Folder;
        ~Cleanup() { Files::DeleteTree(Folder); }
    } const cleanup { folder };

    Frames::PrintHead();
    Client client(folder, 1280, 720, true);
    if (count == 1)
        AppWindow::Find()->BeginDrawing();
    // Made after the client and so destroyed before it: the listener is gone by the time the
    // client shuts down.
    Frames frames;
    if (!client.WaitForMenu()) {
        fprintf(stderr, "The menu doesn't come.\n");
        return 1;
    }
    frames.Print("start to the menu");
    client.Step(5);
    frames.Print("menu at rest");
    for (const char* const button :
        { "top/profile", "top/chip", "top/leaderboard", "top/friend", "top/setting", "tiles/tables", "tiles/sitngo" }) {
        client.Tap(button);
        if (Client::IsOpen(PopupType::None))
            client.PressBack();
    }
    frames.Print("the menu's pop-ups");
    OpenEveryPopup(client);
    frames.Print("all pop-ups");
    OpenFriends(client, friendPage::friends);
    frames.Print("1,000 friends");
    Scroll(client, "friends/friendlist", 40);
    frames.Print("scrolling through them");
    client.PressBack();
    OpenFriends(client, friendPage::message);
    frames.Print("10,000 messages");
    Scroll(client, "message/messagelist", -40);
    frames.Print("scrolling through them");
    ReceiveMessages(client);
    frames.Print("a message each frame");
    client.PressBack();
    client.Servers.ForEachPlayer([](Player& player) { player.ChangeBankroll(1'000'000); }); // for four buy-ins
    JoinTable(client, 1);
    frames.Print("\"Play now\" to the table");
    client.Step(minute);
    frames.Print("a table with bots");
    // One table is joined already, so the expected total runs from 2 to 4.
    for (size_t tables = 2; tables <= 4; ++tables)
        JoinTable(client, tables);
    frames.Print("three more tables");
    client.Step(minute);
    frames.Print("four tables with bots");
    return 0;
}
