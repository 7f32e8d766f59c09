using Corvane.Events;
using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Gui.Shell;
using Corvane.Services;
using Corvane.Tutorials;

namespace Corvane.Games;

/// <summary>The client side of the digging event, in which the player digs up a field with shovels.</summary>
public sealed class GoldDiggerEventBehavior(GoldDiggerEventData data) : ScheduledEventPromoBehavior<GoldDiggerEventData, GoldDiggerEventProgress>(data),
    IEventWithShopBehavior, IEventWithLifeShopBehaviour, IEventWithCostBehaviour, IEventWithAccumulatableItemBehaviour, IEventWithMainRewardBehavior
{
    // What Ray says when he hands over main rewards or purchases. The content has the first text under the name of another screen.
    static readonly Lkey Yours = new("UI.MainRewardScreen.Yours", "It's yours, Mayor. The photograph is mine."),
        Sold = "'Mayor Shops Local!' Page two, with a picture.";

    // Each dig costs a shovel. The interfaces call shovels lives, as in other events.
    public IEventWithCost EventWithCost => Data;
    public ItemStack Life => Inventory.InstanceReadonly.CountItemStack(Data.eventCurrencyCost);
    public bool CanAddLife => IsOpen && Progress is { } progress && (progress.HasClosedCells || progress.HasAvailableMainRewards);
    bool HasShovels => Inventory.InstanceReadonly.Enough(Data.eventCurrencyCost);

    // The player can get more shovels, some of them regularly and for free.
    public EventCurrencyShopData CurrencyShopData => Data.CurrencyShopData;
    public IEventAccumulatableCurrencyProgress? LifeShopProgress => Progress;
    public bool CanCollectFreeCurrency => IsOpen && Progress is { CanCollectCurrency: true };
    public int AccumulationCount => CurrencyShopData.accumulationCount;
    public Duration AccumulationDuration => CurrencyShopData.accumulationDuration;
    public Timestamp AccumulationTime => Progress?.AccumulationTime ?? Timestamp.Maximum;

    // The player digs up keys, and pays for main rewards with them.
    public IEventWithMainRewardProgress? MainRewardProgress => Progress;
    public ItemStack MainRewardCurrency => Inventory.InstanceReadonly.CountItemStack(Data.mainReward.Currency.CurrencyStack);

    // The event also has its own shop.
    public EventShopData ShopData => Data.eventShop;
    public IEventWithShopProgress? ShopProgress => Progress;
    public ItemStack[] ShopCurrencies =>
        [.. Data.eventShop.EnumerateCurrencies().Select(currency => Inventory.InstanceReadonly.CountItemStack(currency.CurrencyStack))];

    public override TutorialId IntroTutorialId => TutorialId.GoldDiggerEventIntro;
    public override bool NeedFinalize => Progress is { NeedFinalize: true };

    public override bool NeedShowIconNotify => CanPlayEvent && (HasShovels || CanCollectFreeCurrency || (HasVideo && NextVideoNotice.Passed));

    /// <summary>The next time at which the event's icon may need a notification mark, because new shovels or a rewarded video are available.</summary>
    public override Timestamp UpdateIconTime =>
        new[] { AccumulationTime, NextVideoNotice, CurrencyShopData.advertisementData.NextRewardTime() }
            .Where(time => !time.Passed).Append(EventCostItemAmount.GetRefillTime(Life.eventCostItem)).Min();

    /// <summary>Whether the player may get shovels for a rewarded video now. Doesn't check whether a video is available.</summary>
    public bool HasVideo => CurrencyShopData.advertisementData.CanGetReward();

    /// <summary>Whether to tell the player what the leftover shovels became. Not if the player never saw the event and loses only its first shovels.</summary>
    bool MustShowResults => FinishedIntroTutorial || IntroTutorialInProgress || Life.amount > Data.GetCurrencyAmountOnStart().amount;

    static Timestamp NextVideoNotice => GoldDiggerShovelsScreen.StorageData.Data.nextTimeShowAdvNofity;

    public Task<AwardsScreen> HandOver(IList<ItemStack> prize) => ShowGift(prize, Yours);
    public Task<AwardsScreen> ShowPurchasedItems(IList<ItemStack> goods) => ShowGift(goods, Sold);

    public override PromoView.Data CreateScreenData(bool autoShow) => new() { autoshow = autoShow, promo = this };
    public override async Task<UIScreen?> ShowMainScreen(PromoView.Data? data) => await ScreenController.Screen<GoldDiggerMainScreen>().Show(this);
    public override void ShowTipsScreen() => ScreenController.Screen<GoldDiggerTipScreen>().Show().Forget();

    /// <summary>Opens the screen where the player can get shovels. If the player is still digging, the rewards for the digging are shown first.</summary>
    public async Task<PurchaseResult?> ShowNeedLifeScreen()
    {
        if (ScreenController.Instance.GetTopScreen<GoldDiggerMainScreen>() is { } main)
            return await main.TryOpenShovelsScreen();
        return await ScreenController.Screen<GoldDiggerShovelsScreen>().Show(this).WaitForResult<GoldDiggerShovelsScreen, PurchaseResult?>();
    }

    /// <summary>Creates the analytics event for bought shovels. They are reported like lives for the sorting puzzle.</summary>
    public AnalyticsEvent CreateOnBuyLifeAnalyticsEvent(int amount) =>
        AnalyticsEvent.BlastMiniGameBuyLifeTicket(Progress!.CurrentLevelIndex, Progress.CurrentStage, Data.itemId, amount, Progress.AnalyticsGuidJson);

    /// <summary>Whether the event can start. It waits for the end of a previous digging event, whose leftover shovels must be converted first.</summary>
    protected override bool CheckRequirements() =>
        base.CheckRequirements() && !PromoSystem.AllEvents.OfType<GoldDiggerEventBehavior>().Any(dig => dig.NeedFinalize);

    protected override Task StartIntroTutorial() => GoldDiggerEventTutorial.TryStartIntro();

    protected override async Task<UIScreen?> FinalizeEventInternal()
    {
        if (Progress is { CanGetMainReward: true })
            await ScreenController.Screen<MainRewardScreen>().Show(this).WaitForClose();
        // Read before the request, which converts the shovels.
        bool mustShowResults = MustShowResults;
        var response = await new Promotions.GoldDiggerFinalize { eventData = Data };
        return mustShowResults ? await ScreenController.Screen<GoldDiggerEndScreen>().Show(response.conversionInfo!) : null;
    }

    static Task<AwardsScreen> ShowGift(IList<ItemStack> things, LString words) =>
        ScreenController.Screen<AwardsScreen>().Show(new AwardsScreen.Gift(things, "ray", description: words));
}
