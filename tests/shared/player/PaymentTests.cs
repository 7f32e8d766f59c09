/*
 * Checks that each purchase is given exactly once, and that a failed one leaves no trace. Pay
 * builds a valid request, which a test may spoil before it runs on the server. The server asks the
 * fake Billing to validate the payment, gives the reward, and confirms the payment to Billing only
 * after the profile has been saved. Tests steer Billing through its properties and read the
 * confirmed transactions from its list.
 */
using Corvane.Contracts;
using Corvane.Modules;

namespace Corvane.Tests;

public class PaymentTests
{
    readonly Billing _billing = new();
    readonly CashPackageData _package = GameData.All<CashPackageData>().First();

    /// <summary>
    /// xUnit creates the class for each test, so each one starts with a fresh Billing that
    /// validates everything.
    /// </summary>
    public PaymentTests() => TestServices.Use(FakeService.For<IBillingService>(_billing));

    /// <summary>
    /// The transaction id from the billing service takes precedence when the payment is confirmed.
    /// If there is none, the id in the request is used.
    /// </summary>
    [Theory]
    [InlineData("billing-1", "billing-1")]
    [InlineData(null, "store-1")] // The built-in billing service returns no transaction id.
    public async Task PurchaseIsGivenOnceAndConfirmedAfterTheSave(string? billingId, string completed)
    {
        var player = await GamePlayer.Create();
        int cash = player.Inventory.cash;
        _billing.TransactionId = billingId;

        var first = Pay("store-1");
        await player.RunOnServer(first);
        // Confirming before the save would be too early: if the save failed, the store would
        // consider the payment done, but the player would have lost the reward.
        Assert.Empty(_billing.Completed);
        await player.Save();
        // The same transaction again now reports Completed instead of Validated, and adds no cash.
        var again = Pay("store-1");
        await player.RunOnServer(again);

        Assert.Equal((int)PaymentStatus.Validated, first.GetResult().status);
        Assert.Equal([ItemStack.Cash(_package.cashAmount)], first.GetResult().rewards);
        Assert.Equal((int)PaymentStatus.Completed, again.GetResult().status);
        Assert.Equal(cash + _package.cashAmount, player.Inventory.cash);
        Assert.Equal([completed], _billing.Completed);
    }

    /// <summary>The store reports a payment again if the game hasn't confirmed it, even after the player has bought something else.</summary>
    [Fact]
    public async Task RepeatedTransactionIsRecognizedAfterOthers()
    {
        var player = await GamePlayer.Create();
        int cash = player.Inventory.cash;

        // Four requests contain two different transactions, so the cash grows by two packages. If
        // the server compared only with the latest transaction, it would give four.
        foreach (string transaction in (string[])["a", "b", "a", "b"])
            await player.RunOnServer(Pay(transaction));

        Assert.Equal(cash + 2 * _package.cashAmount, player.Inventory.cash);
    }

    /// <summary>Which offers the player gets later depends on how much the player has paid, and when.</summary>
    [Fact]
    public async Task PurchasesAddUpAndTheirTimesAreStored()
    {
        var player = await GamePlayer.Create();
        await player.RunOnServer(Pay("store-1"));
        // The checks below compare exact times, so the clock must not move between the purchase
        // and this line.
        var first = player.Ask(() => Timestamp.Now);
        player.Wait(Duration.Days(1));
        var coins = GameData.All<MoneyPackageData>().First();
        var request = Pay("store-2");
        request.productId = coins.productId;
        await player.Exchange(request, price: [], [ItemStack.Money(coins.moneyAmount)]);

        var payments = player.Server<Payments>();
        // Billing reports a cost of 0.99 for each payment and a tax of 0.1. Only the costs add up
        // here.
        Assert.Equal(2 * .99f, payments.ltv);
        Assert.Equal([(_package.itemId, first), (coins.itemId, first + Duration.Days(1))], payments.lastBuyTimes.Select(pair => (pair.Key, pair.Value)));
        // The second purchase was the one of coins, so its time counts, a day after the first.
        Assert.Equal(first + Duration.Days(1), payments.lastMoneyBuyTime);
    }

    /// <summary>Two purchases without a transaction id are two purchases, not one that was repeated.</summary>
    [Fact]
    public async Task PurchasesWithoutATransactionIdAreAllGiven()
    {
        var player = await GamePlayer.Create();
        int cash = player.Inventory.cash;

        // Billing returns no transaction id here either, so nothing identifies these payments.
        await player.RunOnServer(Pay(null));
        await player.RunOnServer(Pay(null));

        Assert.Equal(cash + 2 * _package.cashAmount, player.Inventory.cash);
    }

    [Fact]
    public async Task FailedPaymentGivesNothingAndCanBeRepeated()
    {
        var player = await GamePlayer.Create();
        int cash = player.Inventory.cash;
        (string error, Action<Payments.ApplyPayment> fault)[] faults =
        [
            ("Invalid transaction receipt", request => request.receipt = " "),
            ("Can't find item for sale nothing", request => request.productId = "nothing"),
            ("Invalid payment platform 9", request => request.platform = 9),
            ("Invalid price NaN", request => request.price = float.NaN),
            ("Invalid price Infinity", request => request.price = float.PositiveInfinity),
            ("Invalid price -1", request => request.price = -1),
            ("Unexpected payment error", _ => _billing.Status = PaymentStatus.Errored),
            ("Unexpected payment exception: The service is down", _ => _billing.Broken = true),
        ];

        // All attempts use the same transaction id. A failed one must not mark it as used, or the
        // valid purchase after the loop would give nothing.
        foreach (var (error, fault) in faults)
        {
            var request = Pay("store-1");
            fault(request);
            await player.RunOnServer(request);
            Assert.Equal((int)PaymentStatus.Errored, request.GetResult().status);
            // Only the start is compared, so the message may go on with details.
            Assert.StartsWith(error, request.GetResult().error);
            Assert.Equal(cash, player.Inventory.cash);
            (_billing.Status, _billing.Broken) = (PaymentStatus.Validated, false);
        }

        await player.RunOnServer(Pay("store-1"));
        Assert.Equal(cash + _package.cashAmount, player.Inventory.cash);
    }

    [Fact]
    public async Task PurchaseIsTakenBackIfALaterStepFails()
    {
        var player = await GamePlayer.Create();
        var (before, diary) = (player.Inventory.cash, player.Server<Diary>());
        // A full diary makes a step fail after the payment has been validated, when the purchase
        // has already begun to change the profile.
        diary.full = true;
        var failed = Pay("store-1");
        await player.RunOnServer(failed);
        Assert.StartsWith("Unexpected payment exception: The diary is full", failed.GetResult().error);
        Assert.Empty(failed.GetResult().rewards!);
        // The cash, the diary's pages and the total paid must all be back at their old values. A
        // partial rollback would give cash without a record, or a record without cash.
        Assert.Equal((before, 0, 0f), (player.Inventory.cash, diary.pages, player.Server<Payments>().ltv));

        diary.full = false;
        // The rollback must also forget the transaction id, so that the same payment can succeed
        // now.
        await player.RunOnServer(Pay("store-1"));
        Assert.Equal(before + _package.cashAmount, player.Inventory.cash);
    }

    /// <summary>
    /// Returns a request that passes validation unless a test changes it. The location is a made-up
    /// name, which must not stop a payment.
    /// </summary>
    Payments.ApplyPayment Pay(string? transactionId) => new()
    {
        productId = _package.productId,
        receipt = "receipt",
        transactionId = transactionId,
        location = "NoSuchPlace",
    };

    /// <summary>
    /// Stands in for the billing service: it answers with whatever the test has set, and records
    /// what the server confirms.
    /// </summary>
    sealed class Billing
    {
        public string? TransactionId { get; set; }
        public PaymentStatus Status { get; set; } = PaymentStatus.Validated;
        public bool Broken { get; set; }
        public List<string?> Completed { get; } = [];

        public async Task<CreatePaymentResponse> CreatePayment(CreatePaymentRequest request)
        {
            // This makes the call really asynchronous, so the server has to wait for the answer
            // instead of getting a finished task.
            await Task.Yield();
            if (Broken)
                throw new IOException("The service is down");
            return new() { TransactionId = TransactionId, Status = Status, Platform = request.Platform, CostUsd = 0.99, TaxUsd = 0.1 };
        }

        public Task<CompletePaymentResponse> CompletePayment(CompletePaymentRequest request)
        {
            // The list keeps null and repeated ids as well, so a test would notice a payment that
            // is confirmed twice.
            Completed.Add(request.TransactionId);
            return Task.FromResult(new CompletePaymentResponse());
        }
    }
}
