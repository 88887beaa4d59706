/*
 * Opens the shop with its question about one product and checks that only a successful answer with
 * that product's number closes the two.
 */
#include "shop/ShopAnswers.h"

#include "data/texts/LanguageManager.h"
#include "protocol/ResultCode.h"
#include "tests/ui/PopupTest.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/ShopPopupData.h"

// One that comes late finds him at another question.
TEST_F(PopupTest, AnAnswerClosesTheQuestionAboutItsOwnThing)
{
    LanguageManager::Instance()->Init("en");
    const auto success = int16_t(ResultCode::Success);
    const Ref<IPopup> shop = Open(ShopPopupData()), question = Open(ShopBuyConfirmPopupData { .productIdx = 1011 });
    // The question is about 1011, so neither kind of answer for 1012 may close anything,
    // successful as both are.
    GamePacketDispatcher_Response::BuyTableItem({ .Result = success, .ProdIndex = 1012 });
    GamePacketDispatcher_Response::BuyPropertyItem({ .Result = success, .ProdIndex = 1012 });
    EXPECT_TRUE(IsOpen(shop) && IsOpen(question));
    GamePacketDispatcher_Response::BuyTableItem({ .Result = success, .ProdIndex = 1011 });
    EXPECT_FALSE(IsOpen(shop) || IsOpen(question));
}
