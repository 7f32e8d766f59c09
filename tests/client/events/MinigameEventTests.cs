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
        // Only the sample race and the sample dig take place. Each test's game loads its own records, so other tests aren't affected.
        foreach (var data in GameData.All<EventData>())
            data.enabled.settingsEnabled = data is SampleRaceData or GoldDiggerEventData { embedEvent: true };
        PromoSystem.Init();
        App.Until(() => PromoSystem.GameEvents.Count() == 2);
    }

    static SampleRaceBehaviour Race => PromoSystem.GameEvents.OfType<SampleRaceBehaviour>().Single();
    static GoldDiggerEventBehavior Dig => PromoSystem.GameEvents.OfType<GoldDiggerEventBehavior>().Single();
    static Inventory Wallet => Inventory.InstanceReadonly;

    /// <summary>After completing a stage, the player chooses one of three boxes. They show three possible awards, including the one the player gets.</summary>
    [Fact]
    public void OneOfTheBoxesShowsTheAward()
    {
        ItemStack[] goods = [.. GameData.All<ItemData>().Select(item => ItemStack.Item(item, 1)).Where(stack => stack.GetIconSprite() != null).Take(8)];
        var award = goods[^1];
        // The boxes show the award and two random goods. A wrong choice could contain the award by chance, but hardly six times.
        for (int i = 0; i < 6; i++)
        {
            var screen = App.Await(ScreenController.Screen<SampleRaceAwardScreen>()
                .Show(new Promotions.CompleteMinigameResponse { Awards = [award], PossibleAwards = goods }));
            Assert.Contains(
                award.GetIconSprite(),
                screen.AwardViews.SelectMany(box => box.Object.AllBelow<Image>().ToArray()).Select(picture => picture.Sprite));
            App.Await(ScreenController.Instance.CloseAllScreens());
        }
    }

    [Fact]
    public void SecondVictoryInARowCountsDouble()
    {
        Assert.Equal("10", Win());
        Assert.Equal("20", Win());

        // The points aren't enough for an award, which would open another screen.
        string Win()
        {
            string score = App.Win(Race, 10).Score;
            App.Until(() => Top is MinigamesMainScreen { Locked: false });
            App.Await(ScreenController.Instance.CloseAllScreens());
            return score;
        }
    }

    /// <summary>The leaderboard always shows the player: in the list or, if that is scrolled further, at its edge.</summary>
    [Fact]
    public void PlayerStaysVisibleOnTheLeaderboard()
    {
        BecomeFourth();
        var leaderboard = OpenLeaderboard().Leaderboard;
        // The 13 players get four different awards, each with a heading.
        Assert.Equal(Race.Leaderboard!.players!.Length + 4, leaderboard.Lines.Count());
        Assert.True(leaderboard.PlayerCellView!.Object.IsLive);
        Assert.False(leaderboard.PlayerBlock.Object.Active);
        App.Scroll(leaderboard.Rect.ScreenAt(.5f, .5f), -40);
        App.Advance(1);
        Assert.True(leaderboard.PlayerBlock.Object.Active);
    }

    [Fact]
    public void FinalRankIsAwardedAtTheEndOfTheRace()
    {
        BecomeFourth();
        var screen = OpenLeaderboard();
        int cash = Wallet.cash;
        EndRace(screen);
        // The award for the fourth to the tenth place contains 3 diamonds.
        Assert.Equal(cash + 3, Wallet.cash);
    }

    [Fact]
    public void FinalLeaderboardCanBeOpenedAfterTheRace()
    {
        BecomeFourth();
        var screen = OpenLeaderboard();
        EndRace(screen);
        // Only the leaderboard is left, so there are no tabs to choose from.
        Assert.False(screen.Tabs.Object.Active);
        App.Await(ScreenController.Instance.CloseAllScreens());
        var icon = MainScreen.Instance!.EventList.Elements<EventIconView>().Single(icon => icon.Mediator is SummaryPromoIconMediator);
        Assert.Contains(icon.Object.AllBelow<Label>().ToArray(), label => label.Text == "Results" && label.Object.IsLive);
    }

    [Fact]
    public void EventIconDoesNothingBeforeTheIntroduction()
    {
        AddIntroduction();
        App.Until(() => FindIcon() != null);
        // The introduction can't start yet.
        using (TutorialSystem.Lock())
        {
            App.Click(FindIcon()!.Rect);
            App.Advance(2);
            Assert.IsType<MainScreen>(Top);
        }
        AutoScreenSystem.TryShowScreens().Forget();
        App.Until(() => TutorialSystem.IsTutorialActive(Race.Introduction));
        new TutorialPlayer(App).PlayUntil(() => !TutorialSystem.active);
        App.Until(() => Top is MinigamesMainScreen);
        Assert.True(Race.FinishedIntroTutorial);
        Assert.False(AutoScreenSystem.Locked || TutorialSystem.locked);

        static EventIconView? FindIcon() => MainScreen.Instance!.EventList.Elements<EventIconView>().SingleOrDefault(icon => icon.Mediator!.Behaviour == Race);
    }

    /// <summary>The event starts while a field's panel is open. The player closes the panel and at once clicks the next field.</summary>
    [Fact]
    public void ClickBeforeTheIntroductionOpensNoPanelAboveIt()
    {
        FarmEntityBehaviour[] fields = [.. GameScenePlayerMap.Get()!.PlayerEntities.OfType<FarmEntityBehaviour>()];
        fields[0].Tap();
        App.Until(() => Top is Gui.Farm.FarmScreen { active: true });
        App.Advance(1);
        AddIntroduction();
        App.Click(TutorialSteps.GetCross(Top)!.Rect);
        App.Click(WorldController.Instance!.WorldToScreenPos(fields[1].Object.WorldPosition));
        App.Until(() => TutorialSystem.IsTutorialActive(Race.Introduction));
        new TutorialPlayer(App).PlayUntil(() => !TutorialSystem.active, most: 10);
        App.Until(() => Top is MinigamesMainScreen);
    }

    [Fact]
    public void EventShopSellsUntilThePlayerCantPay()
    {
        // Enough for an offer that costs 4 yogurts to be bought twice.
        var yogurt = ItemStack.Item(GameData.All<ItemData>().Single(item => item.name == "yogurt"), 8);
        App.Await(new ChangeInventory { stacks = [yogurt] }.WaitForServerApprove());
        App.Await(ScreenController.Screen<GoldDiggerShopScreen>().Show(Dig));
        App.Advance(1);
        var offer = ((GoldDiggerShopScreen)Top).Shop.Items
            .Single(item => Dig.ShopProgress!.EventShop.GetShopItem(item.ItemIndex).cost.Contains(yogurt.WithAmount(4)));
        // A click above the button explains the offer.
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
            offer.SetData(new(new(0, 0, item, item.cost), Dig, _ => { }));
            return offer.CanBuy;
        }
    }

    /// <summary>An event with <c>dryRun</c> runs only to count the players who would get it.</summary>
    [Fact]
    public void DryRunEventIsntShownToPlayers()
    {
        Dig.Data.dryRun = true;
        Assert.Null(PromoSystem.EventShop);
        Assert.Equal([Race], PromoSystem.ActiveGameEvents);
    }

    /// <summary>Makes the race start with a tutorial, as the river race does.</summary>
    static void AddIntroduction()
    {
        new FinishTutorials { except = TutorialId.PlaneMiniGameIntroTutorial }.Run();
        Race.Introduction = TutorialId.PlaneMiniGameIntroTutorial;
    }

    /// <summary>Puts the player on the leaderboard with 120 points, and adds three better and nine worse players.</summary>
    void BecomeFourth()
    {
        App.Win(Race, 120);
        // The player joins the leaderboard with the first award, which needs 50 points.
        App.Until(() => Top is SampleRaceAwardScreen);
        App.OpenBox();
        App.Until(() => Top is MinigamesMainScreen { Locked: false });
        App.Await(ScreenController.Instance.CloseAllScreens());
        var better = Enumerable.Range(1, 3).Select(i => ($"better{i}", 1000 + i));
        var worse = Enumerable.Range(1, 9).Select(i => ($"worse{i}", 100 - i));
        App.Await(Race.AddRivals([.. better, .. worse]));
    }

    MinigamesMainScreen OpenLeaderboard()
    {
        App.Await(Race.ShowMainScreen(Race.CreateScreenData(false)));
        App.Advance(1);
        var screen = (MinigamesMainScreen)Top;
        App.Click(screen.RatingTab.Rect);
        App.Advance(1);
        return screen;
    }

    /// <summary>Ends the race while its screen is open, collects the award for the player's rank, and waits until the screen is visible again.</summary>
    void EndRace(MinigamesMainScreen screen)
    {
        Game.GoTo(Race.Progress!.EndTime + Duration.Minutes(1));
        Collect();
        App.Until(() => Top == screen);
        App.Advance(1);
    }

    /// <summary>Waits until awards are shown, and collects them.</summary>
    void Collect()
    {
        App.Until(() => Top is AwardsScreen);
        App.Advance(1);
        App.Click(((AwardsScreen)Top).CollectButton.Rect);
    }
}
