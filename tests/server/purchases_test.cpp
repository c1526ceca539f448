/*
 * Checks buying with store receipts: a receipt is signed with the server's store key, sent through
 * the purchase route and answered with a reward or an error. The tests follow a transaction
 * through its first payment, a repeated claim, a refund, and use by another account. Balances are
 * set with Edit between the steps, to tell a stored answer from the present state.
 */
#include "player/progress_definitions.h"
#include "sdk/receipt.h"
#include "server/player_fixture.h"

namespace quintara::server {
namespace {

using backend::BackendIAPResult;

struct StoreReceipts : PlayerFixture {
    const player::InAppPurchaseDefinition& Product() const { return *database->GetInAppPurchases().at(0); }

    // An empty signature asks for a valid one, made with the server's key. Any other text is put
    // in as it is, which is how a test forges a receipt.
    std::string Receipt(const std::string& transactionId, const std::string& signature = "") const {
        sdk::Receipt receipt{Product().ProductId(), transactionId, signature};
        if (signature.empty()) receipt.signature = receipt.Signature(server.Keys().store);
        return engine::ToJson(receipt);
    }
    BackendIAPResult Buy(const std::string& payload) { return Buy(client, payload); }
    // One receipt must bring exactly one result; with an empty list, at(0) throws and ends the
    // test.
    static BackendIAPResult Buy(TestClient& player, const std::string& payload) {
        const auto answer = *player.Send(routes.buyIap, {"GooglePlay", "EUR", 0.01f, payload});
        EXPECT_EQ(answer.resultList.size(), 1u);
        return answer.resultList.at(0);
    }
    int Gems() { return client.User().hardCurrency; }
};

TEST_F(StoreReceipts, ATransactionPaysOnceAndRepeatsItsAnswer) {
    const int before = Gems();
    const auto first = Buy(Receipt("one"));
    EXPECT_FALSE(first.error);
    EXPECT_GT(first.reward.hardCurrency, 0);
    EXPECT_EQ(Gems(), before + first.reward.hardCurrency);

    // Sets a balance that the first answer cannot have held. The repeated answer must then show
    // the old reward next to the new balance of 7.
    Edit([](Call&, Account& account) { account.wallet.hardCurrency = 7; });
    const auto again = Buy(Receipt("one"));
    EXPECT_EQ(again.transactionId, "one");
    EXPECT_EQ(again.reward.hardCurrency, first.reward.hardCurrency);
    EXPECT_EQ(again.reward.user->hardCurrency, 7) << "the user is the present one";

    Buy(Receipt("two"));
    EXPECT_EQ(Gems(), 7 + first.reward.hardCurrency);
}

TEST_F(StoreReceipts, ARefundTakesSpentGemsOnceAndIsToldOnce) {
    const std::string tag = client.User().tag;
    const int bought = Buy(Receipt("one")).reward.hardCurrency;
    // Acts as if the gems were spent. The refund still takes the full amount and may leave a debt:
    // if 80 were bought, 1 - 80 leaves -79.
    Edit([](Call&, Account& account) { account.wallet.hardCurrency = 1; });
    // A wrong transaction id is refused with a message that names the purchase the account does
    // have.
    EXPECT_THAT([&] { server.Refund(tag, "another"); },
                testing::ThrowsMessage<engine::Error>(testing::HasSubstr("Purchase one brought")));
    server.Refund(tag, "one");
    EXPECT_THROW(server.Refund(tag, "one"), engine::Error);
    EXPECT_EQ(Buy(Receipt("one")).reward.hardCurrency, 0) << "the transaction does not pay again";
    EXPECT_EQ(Gems(), 1 - bought);
    // The first login after the refund reports it and thereby clears the notice, so the second
    // finds none.
    EXPECT_TRUE(client.Login().processedRefunds);
    EXPECT_FALSE(client.Login().processedRefunds);
}

TEST_F(StoreReceipts, AForgedOrUsedReceiptPaysNothing) {
    Buy(Receipt("used"));
    std::string otherProduct = Receipt("one");
    // Changes the product after signing, so the signature no longer fits the content.
    otherProduct.replace(otherProduct.find(Product().ProductId()), Product().ProductId().size(), "another");
    TestClient other(server);
    other.Login();
    const std::string before = client.Document(), othersBefore = other.Document();

    for (const std::string& forged : {Receipt("one", "00"), Receipt("two", std::string(64, '0')), otherProduct})
        EXPECT_TRUE(Buy(forged).error) << forged;
    // Another account gets no error for a used receipt, but also no transaction id and no gems.
    const auto used = Buy(other, Receipt("used"));
    EXPECT_FALSE(used.error) << "the game closes the purchase";
    EXPECT_EQ(used.transactionId, "");
    EXPECT_EQ(used.reward.hardCurrency, 0);
    // Text that is no receipt at all makes the route refuse the call, while a forged receipt is
    // answered with an error in its result.
    for (const std::string junk : {"", "quintara", "[]", "{\"productId\": 3}"})
        EXPECT_TRUE(client.Send(routes.buyIap, {"GooglePlay", "EUR", 1, junk}).IsRefused()) << junk;

    EXPECT_EQ(client.Document(), before);
    EXPECT_EQ(other.Document(), othersBefore);
}

}
}
