using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests how players of an event with digging get more shovels: every few hours for free, or for rewarded videos.</summary>
public sealed class DigShovelTests : DigEventTests
{
    public DigShovelTests() => App.Await(new RaiseLevel().WaitForServerApprove());

    static EventIconView Icon => MainScreen.Instance!.EventList.Elements<EventIconView>().Single(icon => icon.Mediator!.Behaviour == Event);

    [Fact]
    public void DiggingWithoutShovelsOffersMore()
    {
        const int free = 3, fromVideo = 2;
        OpenField();
        while (Shovels > 0)
            Dig();
        App.Until(() => Screen.Field is { DiggingInProgress: false, Locked: false });
        ClickClosedTile();
        var shop = WaitFor<GoldDiggerShovelsScreen>();

        App.Click(shop.GetFreeItem().CurrentState!.BuyButton.Rect);
        TakeShovels();
        Assert.Equal(free, Shovels);
        Assert.False(shop.GetFreeItem().CurrentState!.BuyButton.Object.IsLive);

        var video = FindVideo(shop).BuyButton;
        Game.WatchVideo(video.Rect);
        TakeShovels();
        Assert.Equal(free + fromVideo, Shovels);
        Assert.False(video.Interactable);
    }

    /// <param name="key">The key of the video's description. Empty for the usual video, which has none.</param>
    /// <param name="explained">The text that the player reads.</param>
    [Theory]
    [InlineData("", "Up to 3 times a day")]
    [InlineData("Misc.CityAdvertisementBehaviour.RequiredLevel", "From level 3 on, this board gives presents for watching a video.")]
    public void DescriptionOfAVideoReplacesTheUsualText(string key, string explained)
    {
        if (key != "")
            Event.CurrencyShopData.advertisementData!.description = new(key, null);
        var video = FindVideo(OpenShop()).Object;
        App.Click(video.GetBelow<Kit.RoundButton>()!.Rect);
        App.Advance(1);
        Assert.Equal(explained, video.GetBelow<MessageTooltip>()!.Object.GetBelow<Label>()!.Text);
    }

    [Fact]
    public void EventIconIsMarkedWhenFreeShovelsAreReady()
    {
        // The player has neither shovels nor a free gift, and doesn't need to be told about videos. So there is no reason for a mark.
        SetShovels(0);
        App.Await(new Promotions.EventCollectAccumulatedCurrency { eventData = Event.Data }.WaitForServerApprove());
        SetShovels(0);
        GoldDiggerShovelsScreen.StorageData.Data.nextTimeShowAdvNofity = Timestamp.Maximum;
        var mark = Icon.Object.GetBelow<NotifyMark>(inactive: true)!;
        // The icon is updated when it appears again behind the shop.
        OpenShop();
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Until(() => !mark.Object.Active);

        Game.GoTo(Event.AccumulationTime + Duration.Seconds(1));
        App.Until(() => mark.Object.Active, 5);
    }

    [Fact]
    public void ShovelsReceivedOnTheMainScreenFlyToTheEventIcon()
    {
        var position = App.WatchDrop(Event.Data.GetEventCurrencyCost(5));
        Assert.InRange(Vector2.Distance(position, App.Center(Icon.Rect)), 0, 100);
    }

    GoldDiggerShovelsScreen OpenShop()
    {
        Event.ShowNeedLifeScreen().Forget();
        return WaitFor<GoldDiggerShovelsScreen>();
    }

    static BaseItemUIState FindVideo(GoldDiggerShovelsScreen shop) => shop.Cards.First(card => card.StateType == ItemUIStateType.Ads).CurrentState!;

    /// <summary>Closes the screen with new shovels, and returns to the shop.</summary>
    void TakeShovels()
    {
        App.Click(WaitFor<SuccessBuyScreen>().Rect);
        WaitFor<GoldDiggerShovelsScreen>();
    }

    /// <summary>Raises the player to the level at which rewarded videos begin to give shovels.</summary>
    sealed class RaiseLevel : Module<Inventory>.Request
    {
        protected override void Process(Inventory inventory) => inventory.level = 10;
    }
}
