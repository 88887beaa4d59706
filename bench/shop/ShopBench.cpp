/*
 * Measures frames of the shop while one of its long pages is scrolled up and down. A Client with
 * its own temporary folder gets its product lists from the two answer functions here, which fix
 * the length of the pages. Scroll opens the shop, finds the scroll area by its path in the popup,
 * and then moves, steps and paints once in each iteration.
 */
#include <benchmark/benchmark.h>
#include <filesystem>
#include <unistd.h>

#include "client/player/MyUserData.h"
#include "engine/files/Files.h"
#include "engine/view/Canvas.h"
#include "engine/view/ScrollArea.h"
#include "engine/view/View.h"
#include "protocol/ShopMessages.h"
#include "standin/player/Client.h"
#include "ui/UIManager.h"
#include "ui/popup/IPopup.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/ShopPopupData.h"

// The shop's frame while a long page is scrolled, on the main thread up to the first call of the renderer.
namespace {
constexpr uint32_t kPacks = 60, kProducts = 200;

Response::CashProductInfoList Packs(Player&, const Request::CashProductInfoList&)
{
    Response::CashProductInfoList answer { .Result = int16_t(ResultCode::Success) };
    for (uint32_t i = 0; i < kPacks; ++i) {
        // Index runs from 1 to 8 and starts over, so pack 9 has index 2, while the store's index
        // stays unique. The last pack, number 59, costs 59.99 and has a quantity of 72,000.
        answer.ProductList.Add({ .Index = i % 8 + 1,
            .StoreProductIndex = "pack" + std::to_string(i),
            .ItemIndex = 1,
            .Quantity = 1200 * (i + 1),
            .DumyQuantity = 1000 * (i + 1),
            .Price = 0.99f + float(i),
            .ViewOrder = int16_t(i),
            .Badge1 = 1,
            .Badge1Value = 20 });
    }
    return answer;
}

Response::ShopItemListInfo Products(Player&, const Request::ShopItemListInfo& request)
{
    // Group and subgroup are returned as asked, so every subgroup gets the same 200 items, made
    // from the four numbers 1121 to 1124.
    Response::ShopItemListInfo answer {
        .Result = int16_t(ResultCode::Success), .Group = request.Group, .SubGroup = request.SubGroup
    };
    for (uint32_t i = 0; i < kProducts; ++i)
        answer.ShopItems.Add({ 1121 + i % 4, int16_t(i) });
    return answer;
}

void Scroll(benchmark::State& state, ShopGroup group, const char* list)
{
    // The process number keeps two runs at the same time out of each other's folder.
    const std::string folder = std::filesystem::temp_directory_path() / ("poker-bench-" + std::to_string(getpid()));
    Files::CreatePrivateFolder(folder);
    {
        // The block ends the client's life before its folder is deleted below.
        Client client(folder, 1280, 720, true);
        // Both answers are set before the menu and the shop are opened, so they are there when the
        // lists are asked for.
        client.Servers.On<Request::CashProductInfoList>(&Packs);
        client.Servers.On<Request::ShopItemListInfo>(&Products);
        client.WaitForMenu();
        UIManager::Instance()->OpenPopupCommon(ShopPopupData { group, MyUserData::Instance()->playerUid() });
        client.Step(3);
        client.PressBack(); // the note on the first purchase, or the shop
        // Going back closed the shop itself if no note lay over it, and then it has to be opened
        // again.
        if (!Client::IsOpen(PopupType::Shop))
            UIManager::Instance()->OpenPopupCommon(ShopPopupData { group, MyUserData::Instance()->playerUid() });
        client.Step(3);
        auto* const view = PopupManager::Instance()->GetOpenedFirstPopup(PopupType::Shop)->FindPart<ScrollArea>(list);
        Canvas canvas;
        float place = 0, way = 0.002f;
        for (auto _ : state) {
            place += way;
            // The place goes one step past the end before it turns. At 0.002 a frame, one way
            // takes about 500 frames, or a little over 8 seconds at 60 frames a second.
            if (place < 0 || place > 1)
                way = -way;
            view->GoTo(0, place);
            App::Get().StepFrame(1 / 60.0);
            if (!View::Get().Paint(canvas))
                state.SkipWithError("nothing moves");
        }
    }
    Files::DeleteTree(folder);
}
// The first name merely labels the result; the group and the path decide what is scrolled, and
// they must belong together.
BENCHMARK_CAPTURE(Scroll, Packs, ShopGroup::Cash, "contents/cash/view")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Scroll, Products, ShopGroup::Property, "contents/property/detail/view")
    ->Unit(benchmark::kMicrosecond);
} // namespace
