using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests purchases for real money. Whatever happens, the player pays once and gets the diamonds once, or neither.</summary>
public sealed class PurchaseTests : GameTests
{
    const int FirstGift = 40;

    ScriptedStore _store = null!;

    public PurchaseTests() => OpenStore();

    static int Cash => Inventory.InstanceReadonly.cash;

    [Theory]
    [InlineData(1, 0)]
    [InlineData(1, 30)] // The game is asking whether the player wants to keep waiting.
    [InlineData(2, 0)]
    public void PaidPurchaseIsDeliveredOnce(int answers, float delay)
    {
        int cash = Cash;
        Choose(0);
        Assert.True(ScreenController.Instance.Locked);
        App.Advance(delay);
        var paid = _store.Pay();
        for (int i = 0; i < answers; i++)
            _store.Report(paid);
        App.Until(() => Top is SuccessBuyScreen);
        // The diamonds haven't reached their counter yet.
        Assert.Equal(cash, FakeInventory.Cash);
        Game.TakePurchase();
        Assert.Equal(Cash, FakeInventory.Cash);
        CheckDone(cash + FirstGift);
    }

    [Theory]
    [InlineData(StoreRefusal.Cancelled)]
    [InlineData(StoreRefusal.Declined)]
    public void RefusedPurchaseDeliversNothingAndCanBeRepeated(StoreRefusal reason)
    {
        int cash = Cash;
        Choose(0);
        App.ExpectErrors(() => _store.Refuse(reason));
        App.Advance(1);
        Assert.IsType<BankScreen>(Top);
        CheckDone(cash);
        Choose(0);
        _store.Report(_store.Pay());
        Game.TakePurchase();
        CheckDone(cash + FirstGift);
    }

    /// <summary>The player has stopped waiting for the first purchase. The store confirms it while the second purchase is in progress.</summary>
    [Fact]
    public void LateConfirmationDoesntAffectTheNextPurchase()
    {
        int cash = Cash;
        Choose(0);
        var late = _store.Pay();
        for (int i = 0; i < 2; i++)
        {
            App.Until(() => Top is ApprovePurchaseCancelScreen { Locked: false });
            App.Advance(1);
            var question = (ApprovePurchaseCancelScreen)Top;
            App.Click((i == 0 ? question.GoOnButton : question.YesButton).Rect);
            App.Advance(2);
            Assert.Equal(i == 0, ScreenController.Instance.Locked);
        }
        CheckWaits(cash);
        Choose(1);
        _store.Report(late);
        App.Until(() => Cash == cash + FirstGift);
        App.Advance(1);
        Assert.True(IAPManager.Instance.IsPurchaseInProgress);
        _store.Refuse();
        // The first purchase is shown as soon as the player is back on the main screen.
        App.Await(ScreenController.Instance.CloseAllScreens());
        Game.TakePurchase();
        CheckDone(cash + FirstGift);
    }

    [Fact]
    public void TwoSimultaneousClicksBuyOnePackage()
    {
        int cash = Cash;
        OpenBank();
        BankPackage[] packages = [.. ((BankScreen)Top).Packages];
        foreach (var package in packages[..2])
            package.BuyButton.Clicked!();
        App.Until(() => _store.Asked != null);
        _store.Report(_store.Pay());
        Game.TakePurchase();
        Assert.Null(_store.Asked);
        CheckDone(cash + FirstGift);
    }

    /// <summary>If the store is replaced during a purchase, the purchase must end. Otherwise all screens would stay locked.</summary>
    [Fact]
    public void NewStoreEndsAPurchaseInTheOldOne()
    {
        int cash = Cash;
        Choose(0);
        OpenStore();
        App.Advance(1);
        CheckDone(cash);
    }

    /// <summary>Tests a restart at each frame between the payment and the end of the purchase.</summary>
    [Fact]
    public void PurchaseInterruptedByARestartIsDeliveredAfterIt()
    {
        int cash = Cash;
        bool isDone = false;
        for (int frames = 0; !isDone; frames++)
        {
            Choose(0);
            _store.Report(_store.Pay());
            App.Frames(frames);
            isDone = !_store.Unconfirmed.Any();
            Restart();
            cash += FirstGift;
            App.Until(() => !IAPManager.Instance.AnyPendingProducts && !IAPManager.Instance.IsPurchaseInProgress);
            App.Advance(1);
            if (Top is SuccessBuyScreen)
                Game.TakePurchase();
            else if (Top is MessageBoxPopup)
                CloseNews();
            CheckDone(cash);
        }
    }

    /// <summary>The connection breaks before the client learns whether the server has given the diamonds. The client asks again after the next login.</summary>
    /// <param name="frames">The number of frames between the payment and the loss of the connection.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void PaymentWithALostResponseIsCheckedAgain(int frames)
    {
        int cash = Cash;
        Choose(0);
        _store.Report(_store.Pay());
        App.Frames(frames);
        Connection.Reconnect().Forget();
        App.Until(() => Top is SuccessBuyScreen or MessageBoxPopup);
        if (Top is SuccessBuyScreen)
            Game.TakePurchase();
        else
            CloseNews();
        CheckDone(cash + FirstGift);
    }

    /// <summary>The store has taken the money for two purchases, but hasn't notified the game.</summary>
    [Fact]
    public void SeveralOpenPaymentsAreDeliveredOneAfterAnother()
    {
        int cash = Cash;
        for (int i = 0; i < 2; i++)
        {
            Choose(i);
            _store.Pay();
            IAPManager.Instance.CancelPurchase();
            App.Advance(1);
        }
        Restart();
        Game.TakePurchase();
        Game.TakePurchase();
        CheckDone(cash + BankData.Instance.cash[..2].Sum(package => package.cashAmount));
    }

    /// <summary>The player has received the diamonds, but the game has restarted before it could confirm that to the store.</summary>
    [Fact]
    public void DeliveredPurchaseIsConfirmedWithoutASecondDelivery()
    {
        int cash = Cash;
        IAPManager.Instance.InitializeProvider(new ReleaseIAPProvider(new StoreIgnoringConfirmations(_store)));
        Choose(0);
        _store.Report(_store.Pay());
        Game.TakePurchase();
        Choose(1);
        _store.Report(_store.Pay());
        Game.TakePurchase();
        int all = Cash;
        Assert.Equal(2, _store.Unconfirmed.Count());

        Restart();
        CloseNews();
        CloseNews();
        CheckDone(all);
        Assert.True(all > cash + FirstGift);
    }

    /// <summary>The game checks the payment again after six seconds, and then after the next start.</summary>
    [Fact]
    public void PaymentThatCantBeCheckedYetIsDeliveredLater()
    {
        int cash = Cash;
        IAPManager.SimulateError = true;
        Choose(0);
        _store.Report(_store.Pay());
        App.Until(() => Top is MessageBoxPopup);
        App.Advance(1);
        Top.Close();
        App.Advance(1);
        Assert.False(IAPManager.Instance.IsWaitForPurchaseResult);
        Assert.Equal(cash, Cash);

        Restart();
        Game.TakePurchase();
        CheckDone(cash + FirstGift);
    }

    /// <summary>After a click, the buy button shows a note instead of its price until the old payment has been checked.</summary>
    [Fact]
    public void NothingElseIsSoldWhileAnOldPaymentIsChecked()
    {
        Choose(0);
        _store.Pay();
        IAPManager.Instance.CancelPurchase();
        App.Advance(1);
        App.Await(Initialization.RestartGame());
        OpenStore();
        IAPManager.SimulateError = true;
        AutoScreenSystem.TryShowScreens().Forget();
        App.Advance(1);
        OpenBank();
        var button = ((BankScreen)Top).Packages.ElementAt(1).BuyButton;
        string price = button.Text;
        App.Click(button.Rect);
        App.Frames(2);
        Assert.NotEqual(price, button.Text);
        Assert.Null(_store.Asked);
        App.Until(() => Top is MessageBoxPopup);
        Assert.Equal(price, button.Text);
    }

    /// <summary>The test store only asks whether to buy. After the player has agreed, this test restarts the game.</summary>
    /// <param name="frames">The number of frames between the click and the restart.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(3)]
    public void TestStoreDeliversAfterARestart(int frames)
    {
        IAPManager.Instance.Initialize();
        int cash = Cash;
        OpenBank();
        App.Click(((BankScreen)Top).Packages.First().BuyButton.Rect);
        App.Advance(.5f);
        Engine.App.Scenes.Persistent.Get<NativeDialog>()!.Buttons[0].Clicked!();
        App.Frames(frames);
        App.Await(Initialization.RestartGame());
        App.Until(() => Cash == cash + FirstGift);
        App.Await(Initialization.RestartGame());
        App.Advance(2);
        Assert.Equal(cash + FirstGift, Cash);
        Assert.False(IAPManager.Instance.AnyPendingProducts);
    }

    /// <summary>Tests the stores where developers buy without paying. At first, the server leaves the payment open, as if it couldn't check it yet.</summary>
    /// <param name="isStaging">Whether to use <see cref="StagingIAPProvider"/> instead of <see cref="DevIAPProvider"/>.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void PurchaseWithoutAStoreIsDeliveredAfterARestart(bool isStaging)
    {
        IIAPProvider CreateProvider() => isStaging ? new StagingIAPProvider(new ScriptedStore()) : new DevIAPProvider();
        int cash = Cash;
        IAPManager.Instance.InitializeProvider(CreateProvider());
        IAPManager.SimulateError = true;
        OpenBank();
        App.Click(((BankScreen)Top).Packages.First().BuyButton.Rect);
        App.Advance(1);
        App.Await(Initialization.RestartGame());
        Assert.Equal(cash, Cash);

        IAPManager.Instance.InitializeProvider(CreateProvider());
        AutoScreenSystem.TryShowScreens().Forget();
        Game.TakePurchase();
        CheckDone(cash + FirstGift);
        Assert.False(IAPManager.Instance.AnyPendingProducts);
    }

    void CheckDone(int cash)
    {
        CheckWaits(cash);
        Assert.Empty(_store.Unconfirmed);
    }

    /// <summary>Checks the player's diamonds, that no purchase is in progress, and that no screen is locked.</summary>
    void CheckWaits(int cash)
    {
        Assert.Equal(cash, Cash);
        Assert.False(IAPManager.Instance.IsWaitForPurchaseResult);
        Assert.False(ScreenController.Instance.Locked);
        Assert.True(Top is MainScreen or BankScreen { Locked: false });
    }

    /// <summary>Waits for the message about a purchase that has been delivered already, checks that it names the product, and closes it.</summary>
    void CloseNews()
    {
        App.Until(() => Top is MessageBoxPopup { Locked: false });
        App.Advance(1);
        Assert.Contains(Top.Object.AllBelow<Label>().ToArray(), label => _store.Products.Any(product => product.Title == label.Text));
        Top.Close();
        App.Advance(1);
    }

    void OpenStore() => IAPManager.Instance.InitializeProvider(new ReleaseIAPProvider(_store = new()));

    /// <summary>Restarts the game and the store. Unlike a new process, the game still has unsaved changes to the local storage.</summary>
    void Restart()
    {
        App.Await(Initialization.RestartGame());
        OpenStore();
        AutoScreenSystem.TryShowScreens().Forget();
    }

    /// <summary>Opens the bank, unless it is still open.</summary>
    void OpenBank()
    {
        if (Top is MainScreen)
            App.Click(MainScreen.Instance!.Part<CashCount>().Rect);
        App.Until(() => Top is BankScreen);
        App.Advance(1);
    }

    void Choose(int package)
    {
        OpenBank();
        App.Click(((BankScreen)Top).Packages.ElementAt(package).BuyButton.Rect);
        App.Until(() => _store.Asked != null);
    }

    /// <summary>A store that ignores confirmations, so it never learns that the player has received a purchase.</summary>
    sealed class StoreIgnoringConfirmations(ScriptedStore store) : IStoreService
    {
        public IReadOnlyList<StoreProduct> Products => store.Products;

        public void Start(IReadOnlyDictionary<string, bool> products, IStoreListener listener) => store.Start(products, listener);

        public void Buy(StoreProduct product) => store.Buy(product);

        public void Confirm(string transactionId) { }
    }
}
