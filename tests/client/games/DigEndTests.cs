using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

public sealed class DigEndTests : EventEndTests<DigEndTests>
{
    static readonly Dictionary<string, Func<DigEndTests, Action?>> Steps = new()
    {
        ["on the farm"] = _ => null,
        ["being introduced"] = test => test.StartIntroduction(TutorialId.GoldDiggerEventIntro),
        ["digging"] = test => test.DigLater(keys: 0),
        ["digging, and never out of shovels"] = test =>
        {
            test.App.Await(new ForgetTutorial { id = TutorialId.GoldDiggerScoop }.WaitForServerApprove());
            return Do(test.DigLater(keys: 0));
        },
        ["digging up the great find"] = test => test.DigLater(keys: 3),
        ["looking at what lay there"] = test => Do(test.DigLater(keys: 0)),
        ["looking at the great find"] = test => Do(test.DigLater(keys: 3)),
        ["going on to the next meadow"] = test =>
        {
            test.DigLater(keys: 3)();
            test.App.Until(() => Top is AwardsScreen { Locked: false });
            test.App.Advance(1);
            test.App.Click(((AwardsScreen)Top).CollectButton.Rect);
            test.App.Until(() => Top is GoldDiggerMainScreen { Locked: false, NextFieldButton.Object.IsLive: true });
            test.App.Advance(1);
            return test.ClickLater(((GoldDiggerMainScreen)Top).NextFieldButton.Rect);
        },
        ["being taught"] = test =>
        {
            test.App.Await(new ForgetTutorial { id = TutorialId.GoldDiggerEventStart }.WaitForServerApprove());
            test.Open();
            test.App.Until(() => TutorialSystem.IsTutorialActive(TutorialId.GoldDiggerEventStart));
            return null;
        },
        ["reading the rules"] = test =>
        {
            test.App.Click(test.Open().TipsButton.Rect);
            test.App.Until(() => Top is GoldDiggerTipScreen { Locked: false });
            return null;
        },
        ["buying at the stall"] = test => test.ClickLater(test.FindOffer(Coins)),
        ["buying what the stall asks for"] = test =>
        {
            test.App.Click(test.FindOffer(Yogurt));
            test.App.Until(() => Top is NotEnoughResourcesPopup { Locked: false });
            return test.ClickLater(((NotEnoughResourcesPopup)Top).BuyButton.Rect);
        },
        ["looking at what was bought"] = test => Do(test.ClickLater(test.FindOffer(Coins))),
        ["taking free shovels"] = test => test.ClickLater(test.FindShovels(ItemUIStateType.Free)),
        ["buying shovels"] = test => test.ClickLater(test.FindShovels(ItemUIStateType.Offer)),
        ["being asked about diamonds"] = test =>
        {
            test.App.Await(new Status.UpdateCashConfirmSettings { cashSpendConfirm = true }.WaitForServerApprove());
            test.App.Click(test.FindShovels(ItemUIStateType.Offer));
            test.App.Until(() => Top is ApprovePurchaseScreen { Locked: false });
            return test.ClickLater(((ApprovePurchaseScreen)Top).SpendButton.Rect);
        },
        ["watching a video"] = test =>
        {
            // Raises the player's level, because new players get no rewarded videos.
            test.App.Await(new RaiseLevel().WaitForServerApprove());
            test.App.Click(test.FindShovels(ItemUIStateType.Ads));
            test.App.Until(() => Top is AdvertisementConfirmScreen { Locked: false });
            test.App.Advance(.5f);
            test.App.Click(((AdvertisementConfirmScreen)Top).playBtn.Rect);
            test.App.Until(() => Top is NewsreelScreen { Locked: false });
            return null;
        },
    };

    public DigEndTests() : base(RaceSteps.Start(frameTime: .1f))
    {
        foreach (var data in GameData.All<EventData>())
            data.enabled.settingsEnabled = data is GoldDiggerEventData { embedEvent: true };
        PromoSystem.Init();
        App.Until(() => PromoSystem.GameEvents.OfType<GoldDiggerEventBehavior>().Any());
        Event = PromoSystem.GameEvents.OfType<GoldDiggerEventBehavior>().Single();
        Give(Event.Data.eventCurrencyCost.WithAmount(5), ItemStack.Cash(50), ItemStack.Money(5000));
    }

    public static TheoryData<string, int> Cases => Each(Steps);

    GoldDiggerEventBehavior Event { get; }

    private protected override Timestamp End => Event.TimeRange!.Value.end;

    private protected override bool IsEndShown => Top is GoldDiggerEndScreen or MainRewardScreen;

    static ItemStack Coins => ItemStack.Money(1500);

    static ItemStack Yogurt => ItemStack.Item(GameData.All<ItemData>().Single(item => item.name == "yogurt"), 4);

    [Theory]
    [MemberData(nameof(Cases))]
    public void ADigEndsWhateverThePlayerDoes(string step, int late) => EndAt(Steps[step], late);

    GoldDiggerMainScreen Open()
    {
        App.Await(Event.ShowMainScreen(null));
        App.Advance(1);
        return (GoldDiggerMainScreen)Top;
    }

    Action DigLater(int keys)
    {
        if (keys > 0)
            Give(Event.MainRewardProgress!.MainRewardCost.WithAmount(keys));
        return ClickLater(Open().Field.FindClosedTile()!.Rect);
    }

    UIRect FindOffer(ItemStack price)
    {
        App.Click(Open().ShopButton.Rect);
        App.Until(() => Top is GoldDiggerShopScreen { Locked: false });
        App.Advance(1);
        return ((GoldDiggerShopScreen)Top).Shop.Items
            .First(item => Event.ShopProgress!.EventShop.GetShopItem(item.ItemIndex).cost.Contains(price))
            .BuyButton.Rect;
    }

    UIRect FindShovels(ItemUIStateType source)
    {
        Open();
        Event.ShowNeedLifeScreen().Forget();
        App.Until(() => Top is GoldDiggerShovelsScreen { Locked: false });
        App.Advance(1);
        return ((GoldDiggerShovelsScreen)Top).Cards.First(card => card.StateType == source).CurrentState!.BuyButton.Rect;
    }

    void Give(params ItemStack[] stacks) => App.Await(new ChangeInventory { stacks = stacks }.WaitForServerApprove());

    sealed class RaiseLevel : Module<Inventory>.Request
    {
        protected override void Process(Inventory inventory) => inventory.level = 10;
    }
}
