using Corvane.Gallery;
using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests what all events with mini-games have in common. Most tests use the sample race.</summary>
public sealed class MinigameEventTests : GameTests
{
    public MinigameEventTests() : base(RaceSteps.Start())
    {
        foreach (var data in GameData.All<EventData>())
            data.enabled.settingsEnabled = data is SampleRaceData or GoldDiggerEventData { embedEvent: true };
        PromoSystem.Init();
        App.Until(() => PromoSystem.GameEvents.Count() == 2);
    }

    static SampleRaceBehaviour Race => PromoSystem.GameEvents.OfType<SampleRaceBehaviour>().Single();
    static Inventory Wallet => Inventory.InstanceReadonly;

    /// <summary>After completing a stage, the player chooses one of three boxes. They show three possible awards, including the one the player gets.</summary>
    [Fact]
    public void OneOfTheBoxesShowsTheAward()
    {
        ItemStack[] goods = [.. GameData.All<ItemData>().Select(item => ItemStack.Item(item, 1)).Where(stack => stack.GetIconSprite() != null).Take(8)];
        for (int i = 0; i < 6; i++)
        {
            var screen = App.Await(ScreenController.Screen<SampleRaceAwardScreen>()
                .Show(new Promotions.CompleteMinigameResponse { Awards = [goods[^1]], PossibleAwards = goods }));
            Assert.Contains(
                goods[^1].GetIconSprite(),
                screen.AwardViews.SelectMany(box => box.Object.AllBelow<Image>().ToArray()).Select(picture => picture.Sprite));
            App.Await(ScreenController.Instance.CloseAllScreens());
        }
    }

    [Fact]
    public void LeaderboardPositionIsAwardedAtTheEndOfTheRace()
    {
        Assert.Equal("40", App.Win(Race, 40).Score);
        App.Until(() => Top is MinigamesMainScreen { Locked: false });
        App.Await(ScreenController.Instance.CloseAllScreens());
        // A game counts double if the player has won the previous one.
        Assert.Equal("80", App.Win(Race, 40).Score);
        App.Until(() => Top is SampleRaceAwardScreen);
        App.OpenBox();
        App.Until(() => Top is MinigamesMainScreen { Locked: false });
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Await(Race.AddRivals([.. Enumerable.Range(0, 12).Select(i => ($"<size=90>{i}", i < 3 ? 1000 - i : 100 - i))]));
        App.Await(Race.ShowMainScreen(Race.CreateScreenData(false)));
        App.Advance(1);
        var screen = (MinigamesMainScreen)Top;
        App.Click(screen.Tabs.GetTab(0).Rect);
        App.Advance(1);

        // The player is fourth, so the player's line is visible without scrolling. The list contains all players and four headings.
        Assert.Equal(Race.Leaderboard!.players!.Length + 4, screen.Leaderboard.Lines.Count());
        Assert.True(screen.Leaderboard.PlayerCellView!.Object.IsLive);
        Assert.False(screen.Leaderboard.PlayerBlock.Object.Active);
        App.Scroll(screen.Leaderboard.Rect.ScreenAt(.5f, .5f), -40);
        App.Advance(1);
        Assert.True(screen.Leaderboard.PlayerBlock.Object.Active);

        int cash = Wallet.cash;
        Game.GoTo(Race.Progress!.EndTime + Duration.Minutes(1));
        Collect();
        Assert.Equal(cash + 3, Wallet.cash);
        App.Until(() => Top == screen);
        App.Advance(1);
        Assert.False(screen.Tabs.Object.Active);
        App.Await(ScreenController.Instance.CloseAllScreens());
        var icon = MainScreen.Instance!.EventList.Elements<EventIconView>().Single(icon => icon.Mediator is SummaryPromoIconMediator);
        Assert.Contains(icon.Object.AllBelow<Label>().ToArray(), label => label.Text == "Results" && label.Object.IsLive);
    }

    [Fact]
    public void EventIconDoesNothingBeforeTheIntroduction()
    {
        new FinishTutorials { except = TutorialId.PlaneMiniGameIntroTutorial }.Run();
        Race.Introduction = TutorialId.PlaneMiniGameIntroTutorial;
        var icon = default(EventIconView);
        App.Until(() => (icon = MainScreen.Instance!.EventList.Elements<EventIconView>().SingleOrDefault(icon => icon.Mediator!.Behaviour == Race)) != null);
        using (TutorialSystem.Lock())
        {
            App.Click(icon!.Rect);
            App.Advance(2);
            Assert.IsType<MainScreen>(Top);
        }
        AutoScreenSystem.TryShowScreens().Forget();
        App.Until(() => TutorialSystem.IsTutorialActive(Race.Introduction));
        new TutorialPlayer(App).PlayUntil(() => !TutorialSystem.active);
        App.Until(() => Top is MinigamesMainScreen);
        Assert.True(Race.FinishedIntroTutorial);
        Assert.False(AutoScreenSystem.Locked || TutorialSystem.locked);
    }

    /// <summary>The event starts while a field's panel is open. The player closes the panel and at once clicks the next field.</summary>
    [Fact]
    public void ClickBeforeTheIntroductionOpensNoPanelAboveIt()
    {
        FarmEntityBehaviour[] fields = [.. GameScenePlayerMap.Get()!.PlayerEntities.OfType<FarmEntityBehaviour>()];
        fields[0].Tap();
        App.Until(() => Top is Gui.Farm.FarmScreen { active: true });
        App.Advance(1);
        new FinishTutorials { except = TutorialId.PlaneMiniGameIntroTutorial }.Run();
        Race.Introduction = TutorialId.PlaneMiniGameIntroTutorial;
        App.Click(TutorialSteps.GetCross(Top)!.Rect);
        App.Click(WorldController.Instance!.WorldToScreenPos(fields[1].Object.WorldPosition));
        App.Until(() => TutorialSystem.IsTutorialActive(Race.Introduction));
        new TutorialPlayer(App).PlayUntil(() => !TutorialSystem.active, most: 10);
        App.Until(() => Top is MinigamesMainScreen);
    }

    [Fact]
    public void EventShopSellsUntilThePlayerCantPay()
    {
        var yogurt = ItemStack.Item(GameData.All<ItemData>().Single(item => item.name == "yogurt"), 8);
        App.Await(new ChangeInventory { stacks = [yogurt] }.WaitForServerApprove());
        var dig = PromoSystem.GameEvents.OfType<GoldDiggerEventBehavior>().Single();
        App.Await(ScreenController.Screen<GoldDiggerShopScreen>().Show(dig));
        App.Advance(1);
        var offer = ((GoldDiggerShopScreen)Top).Shop.Items
            .Single(item => dig.ShopProgress!.EventShop.GetShopItem(item.ItemIndex).cost.Contains(yogurt.WithAmount(4)));
        App.Click(offer.Rect.ScreenAt(.5f, .6f));
        App.Advance(.5f);
        Assert.True(((GoldDiggerShopScreen)Top).Shop.Tooltip.Object.IsLive);
        for (int i = 0; i < 2; i++)
        {
            Assert.True(offer.CanBuy);
            App.Click(offer.BuyButton.Rect);
            Collect();
            App.Until(() => Top is GoldDiggerShopScreen);
            App.Advance(4);
        }
        Assert.Equal((0, false), (Wallet.Count(yogurt), offer.CanBuy));
    }

    /// <summary>The player got the skin elsewhere, so the shop still has it in stock.</summary>
    [Fact]
    public void EventShopDoesntSellASkinThatThePlayerOwns()
    {
        var board = GameScenePlayerCity.Get()!.GetSlot<OrderboardEntityBehaviour>()!;
        var skin = board.slotData.skinGroups[0].skins[0];
        var dig = PromoSystem.GameEvents.OfType<GoldDiggerEventBehavior>().Single();
        var offer = MainScreen.Instance!.Object.AddChild(new EventShopItemView());
        Assert.True(CanBuy());
        App.Await(new ChangeInventory { stacks = [ItemStack.CitySlotSkin(skin, 1)] }.WaitForServerApprove());
        Assert.False(CanBuy());
        // A skin that a building wears is no longer in the inventory.
        App.Await(new PlayerCity.SetSlotSkin { sceneId = board.sceneId, groups = [new() { skin = skin }] }.WaitForServerApprove());
        Assert.Equal((0, false), (Wallet.Count(skin.itemId), CanBuy()));

        bool CanBuy()
        {
            var item = new EventShopData.ShopItem { item = ItemStack.CitySlotSkin(skin, 1), cost = [ItemStack.Money(1)], buyLimit = 1 };
            offer.SetData(new(new(0, 0, item, item.cost), dig, _ => { }));
            return offer.CanBuy;
        }
    }

    /// <summary>An event with <c>dryRun</c> runs only to count the players who would get it.</summary>
    [Fact]
    public void DryRunEventIsntShownToPlayers()
    {
        var dig = PromoSystem.GameEvents.OfType<GoldDiggerEventBehavior>().Single();
        dig.Data.dryRun = true;
        try
        {
            Assert.Null(PromoSystem.EventShop);
            Assert.Equal([Race], PromoSystem.ActiveGameEvents);
        }
        finally
        {
            dig.Data.dryRun = false;
        }
    }

    /// <summary>Waits until awards are shown, and collects them.</summary>
    void Collect()
    {
        App.Until(() => Top is AwardsScreen);
        App.Advance(1);
        App.Click(((AwardsScreen)Top).CollectButton.Rect);
    }
}
