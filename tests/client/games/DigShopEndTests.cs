using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Ends an event with digging while the player is shopping for it. The player must always get back to the main screen without paying.</summary>
public sealed class DigShopEndTests : DigEndTests
{
    /// <summary>The price of an offer that the player can buy.</summary>
    static ItemStack PriceInCoins => ItemStack.Money(1500);

    /// <summary>The price of an offer for which the player lacks the items.</summary>
    static ItemStack PriceInYogurt => ItemStack.Item(GameData.All<ItemData>().Single(item => item.name == "yogurt"), 4);

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void EventEndsBeforeThePlayerBuysSomething(int secondsPastEnd) => EndEventAndCheck(secondsPastEnd, nextClick: FindOffer(PriceInCoins));

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void EventEndsAfterThePlayerHasBoughtSomething(int secondsPastEnd)
    {
        App.Click(FindOffer(PriceInCoins));
        EndEventAndCheck(secondsPastEnd);
    }

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void EventEndsBeforeThePlayerBuysTheItemsThatAnOfferCosts(int secondsPastEnd)
    {
        App.Click(FindOffer(PriceInYogurt));
        App.Until(() => Top is NotEnoughResourcesPopup { Locked: false });
        EndEventAndCheck(secondsPastEnd, nextClick: ((NotEnoughResourcesPopup)Top).BuyButton.Rect);
    }

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void EventEndsBeforeThePlayerTakesFreeShovels(int secondsPastEnd) =>
        EndEventAndCheck(secondsPastEnd, nextClick: FindShovels(ItemUIStateType.Free));

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void EventEndsBeforeThePlayerBuysShovels(int secondsPastEnd) =>
        EndEventAndCheck(secondsPastEnd, nextClick: FindShovels(ItemUIStateType.Offer));

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void EventEndsBeforeThePlayerConfirmsToSpendDiamonds(int secondsPastEnd)
    {
        App.Await(new Status.UpdateCashConfirmSettings { cashSpendConfirm = true }.WaitForServerApprove());
        App.Click(FindShovels(ItemUIStateType.Offer));
        App.Until(() => Top is ApprovePurchaseScreen { Locked: false });
        EndEventAndCheck(secondsPastEnd, nextClick: ((ApprovePurchaseScreen)Top).SpendButton.Rect);
    }

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void EventEndsWhileThePlayerWatchesAVideoForShovels(int secondsPastEnd)
    {
        App.Await(new UnlockRewardedVideos().WaitForServerApprove());
        App.Click(FindShovels(ItemUIStateType.Ads));
        App.Until(() => Top is AdvertisementConfirmScreen { Locked: false });
        App.Advance(.5f);
        App.Click(((AdvertisementConfirmScreen)Top).playBtn.Rect);
        App.Until(() => Top is NewsreelScreen { Locked: false });
        EndEventAndCheck(secondsPastEnd);
    }

    /// <summary>Opens the event's shop, and returns the button that buys an offer with this price.</summary>
    UIRect FindOffer(ItemStack price)
    {
        App.Click(OpenEvent().ShopButton.Rect);
        return WaitFor<GoldDiggerShopScreen>().Shop.Items
            .First(item => Event.ShopProgress!.EventShop.GetShopItem(item.ItemIndex).cost.Contains(price))
            .BuyButton.Rect;
    }

    /// <summary>Opens the screen that offers shovels, and returns the button that gets some for free, for diamonds or for a video.</summary>
    UIRect FindShovels(ItemUIStateType source)
    {
        OpenEvent();
        Event.ShowNeedLifeScreen().Forget();
        return WaitFor<GoldDiggerShovelsScreen>().Cards.First(card => card.StateType == source).CurrentState!.BuyButton.Rect;
    }

    /// <summary>Raises the player's level, because new players get no rewarded videos.</summary>
    sealed class UnlockRewardedVideos : Module<Inventory>.Request
    {
        protected override void Process(Inventory inventory) => inventory.level = 10;
    }
}
