using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests screens that open automatically. They open one after another, the most urgent first.</summary>
public sealed class AutoScreenTests
{
    /// <summary>The player has two chests. The one with decorations can't be opened in a town without districts, and mustn't block other screens.</summary>
    [Fact]
    public void ChestOpensBeforeTheLevelUpScreen()
    {
        using var game = new StartedGame();
        var chest = GameData.All<FixedChest>().First();
        game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.pendingChests.Add(new() { chest = GameData.All<SurpriseDecorChest>().First() });
            wallet.pendingChests.Add(new() { chest = chest });
            wallet.experience = wallet.MaxExperienceAtCurrentLevel;
        });
        game.App.Until(() => Top is ChestScreen);
        TapThrough(game);
        game.App.Until(() => Top is LevelUpScreen);
        TapThrough(game);
        game.App.Until(() => Top is MainScreen && !AutoScreenSystem.InProgress);
        Assert.IsType<SurpriseDecorChest>(Assert.Single(Inventory.InstanceReadonly.pendingChests).chest);
    }

    /// <summary>The rewards fly only when the main screen is visible again, so they need no temporary counters.</summary>
    [Fact]
    public void LevelUpRewardsUseTheCountersOfTheMainScreen()
    {
        using var game = new StartedGame();
        game.RestartLater(Duration.Zero, wallet => wallet.experience = wallet.MaxExperienceAtCurrentLevel);
        game.App.Until(() => Top is LevelUpScreen);
        TapThrough(game);
        game.App.Until(() => Top is MainScreen);
        game.App.Until(() => DropSystem.Active);
        while (DropSystem.Active)
        {
            game.App.Frames();
            Assert.Null(ProgressWidgets.Instance!.Object.GetBelow<ResourceCount>());
        }
    }

    /// <summary>While the connection is lost, the client's profile can be outdated, and the server could refuse requests of a screen that opens.</summary>
    [Fact]
    public void AutomaticScreenWaitsForTheNextLogin()
    {
        using var game = new StartedGame();
        game.App.Until(() => !AutoScreenSystem.InProgress);
        Connection.Reconnect().Forget();
        game.App.Until(() => Connection.Current!.CurrentState != GameConnection.State.Ready);
        GameConnection.State? state = null;
        AutoScreenSystem.AddJobAndTryShow(new DoSomethingJob(() =>
        {
            state = Connection.Current!.CurrentState;
            return Task.CompletedTask;
        }));
        game.App.Until(() => state != null);
        Assert.Equal(GameConnection.State.Ready, state);
    }

    /// <summary>Another screen can become due while the game checks which offers to show. For example, offers and the newspaper change at midnight.</summary>
    [Fact]
    public void JobAddedWhileOffersAreCheckedRunsAfterThem()
    {
        using var game = new StartedGame();
        game.App.Until(() => !AutoScreenSystem.InProgress);
        bool isShown = false;
        AutoScreenSystem.TryShowOnly(async _ =>
        {
            await 0f;
            AutoScreenSystem.AddJobAndTryShow(new DoSomethingJob(() =>
            {
                isShown = true;
                return Task.CompletedTask;
            }));
            return false;
        }).Forget();
        game.App.Until(() => isShown);
    }

    /// <summary>Each refused request restarts the game. If the screen opened again after the restart, the game would restart forever.</summary>
    /// <param name="onServer">Whether the server refuses the request. Otherwise the client does.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AutomaticScreenWithARefusedRequestIsSkippedAfterTheRestart(bool onServer)
    {
        using var game = new StartedGame();
        game.App.Until(() => !AutoScreenSystem.InProgress);
        int tries = 0;
        try
        {
            AlwaysReadyFeature.Show = async () =>
            {
                tries++;
                if (onServer)
                    await new Status.ValidateModules();
                else
                    await new Inventory.OpenChestRequest();
            };
            AutoScreenSystem.TryShowScreens().Forget();
            game.TryAgain();
            AutoScreenSystem.TryShowScreens().Forget();
            game.App.Advance(1);
            game.App.Until(() => Top is MainScreen && !AutoScreenSystem.InProgress);
            Assert.Equal(1, tries);
        }
        finally
        {
            AlwaysReadyFeature.Show = null;
        }
    }

    /// <summary>Screens can be requested while the game is loading. If one opened then, the HUD would cover it, and the player couldn't close it.</summary>
    [Fact]
    public void AutomaticScreenRequestedDuringTheStartOpensAboveTheHud()
    {
        using var game = new StartedGame();
        game.App.Until(() => !AutoScreenSystem.InProgress);
        using (AutoScreenSystem.Lock())
        {
            game.App.Await(new QuestPlayer.GiveStacks { stacks = [ItemStack.Experience(Inventory.InstanceReadonly.MaxExperienceAtCurrentLevel)] }
                .WaitForServerApprove());
            Initialization.RestartGame().Forget();
        }
        game.App.Until(() => Profile.current == null);
        game.App.Until(() => Profile.current != null);
        AutoScreenSystem.TryShowScreens().Forget();
        Assert.False(AutoScreenSystem.InProgress);
        game.App.Until(() => Top is LevelUpScreen);
        TapThrough(game);
        game.App.Until(() => Top is MainScreen && !AutoScreenSystem.InProgress);
    }

    [Fact]
    public void LevelUpScreenOpensAsSoonAsThePlayerHasTheExperience()
    {
        using var game = new StartedGame();
        game.App.Until(() => !AutoScreenSystem.InProgress);
        new ChangeInventory { stacks = [ItemStack.Experience(Inventory.InstanceReadonly.MaxExperienceAtCurrentLevel)] }.Run();
        game.App.Advance(2);
        Assert.IsType<LevelUpScreen>(Top);
    }

    [Fact]
    public void LevelUpScreenAnnouncesTheNewCrop()
    {
        using var game = new StartedGame();
        var crop = ((ProductionBuildingData)GlobalConfigs.Instance.entities.field).recipes!.elements.First(recipe => recipe.level > 1);
        game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = crop.level - 1;
            wallet.experience = wallet.MaxExperienceAtCurrentLevel;
        });
        game.App.Until(() => Top is LevelUpScreen { Locked: false });
        Assert.Contains(Top.Object.AllBelow<Label>().ToArray(), label => label.Text == crop.rewards[0].item!.caption.ToString());
    }

    /// <summary>Experience can arrive after the action that gives it. A new house, for example, gives it only when its scaffolding has disappeared.</summary>
    [Fact]
    public void LevelUpScreenWaitsUntilAllExperienceHasArrived()
    {
        using var game = new StartedGame();
        game.App.Until(() => !AutoScreenSystem.InProgress);
        var experience = ItemStack.Experience(Inventory.InstanceReadonly.MaxExperienceAtCurrentLevel);
        using (new FakeStack(experience).Fly())
        {
            game.App.Await(new QuestPlayer.GiveStacks { stacks = [experience] }.WaitForServerApprove());
            game.App.Await(AutoScreenSystem.TryShowScreens());
            Assert.IsType<MainScreen>(Top);
        }
        AutoScreenSystem.TryShowScreens().Forget();
        game.App.Until(() => Top is LevelUpScreen);
    }

    /// <summary>The player clicks a buy button in the shop just as the level-up screen opens above it. The click must close neither of them.</summary>
    [Fact]
    public void PurchaseInTheShopDoesntCloseTheLevelUpScreen()
    {
        using var game = new StartedGame();
        game.App.Until(() => !AutoScreenSystem.InProgress);
        game.App.Click(MainScreen.Instance!.ShopButton.Rect);
        game.App.Advance(1);
        var buy = game.App.Center(((ShopScreen)Top).Offers.First().BuyButton.Rect);
        new ChangeInventory { stacks = [ItemStack.Experience(Inventory.InstanceReadonly.MaxExperienceAtCurrentLevel)] }.Run();
        game.App.Until(() => Inventory.InstanceReadonly.AvailableLevelUp);
        AutoScreenSystem.TryShowScreens().Forget();
        game.App.Until(() => ScreenController.Instance.InTransition);
        game.App.Stall(() => game.App.Click(buy));
        game.App.Advance(2);
        Assert.IsType<LevelUpScreen>(Top);
        TapThrough(game);
        game.App.Until(() => !DropSystem.Active);
        Assert.Equal((2, Inventory.InstanceReadonly.money), (Inventory.InstanceReadonly.level, FakeInventory.Money));
    }

    /// <summary>The rewards must fly to their counters even if the player hasn't collected them with a click.</summary>
    [Fact]
    public void LevelUpRewardsArriveIfOtherCodeClosesTheScreen()
    {
        using var game = new StartedGame();
        game.RestartLater(Duration.Zero, wallet => wallet.experience = wallet.MaxExperienceAtCurrentLevel);
        game.App.Until(() => Top is LevelUpScreen { Locked: false });
        game.App.Await(ScreenController.Instance.CloseAllScreens());
        game.App.Until(() => !DropSystem.Active);
        Assert.Equal(Inventory.InstanceReadonly.money, FakeInventory.Money);
    }

    [Fact]
    public void StoreRewardForANewLevelIsShown()
    {
        using var game = new StartedGame();
        var usual = GlobalConfigs.Instance.storeRewards;
        GlobalConfigs.Instance.storeRewards =
        [
            new() { level = 2, store = Status.InstanceReadonly.store, version = Status.InstanceReadonly.installVersion ?? "", awards = [ItemStack.Cash(7)] }
        ];
        try
        {
            game.RestartLater(Duration.Zero, wallet => wallet.experience = wallet.MaxExperienceAtCurrentLevel);
            game.App.Until(() => Top is LevelUpScreen);
            TapThrough(game);
            game.App.Until(() => Top is AwardsScreen);
            Assert.NotNull(Top.Object.GetBelow<AwardCard>());
        }
        finally
        {
            GlobalConfigs.Instance.storeRewards = usual;
        }
    }

    /// <summary>If the connection is lost, the player can lose the experience for the new level just before the screen opens.</summary>
    [Fact]
    public void LevelUpScreenClosesIfTheExperienceIsMissing()
    {
        using var game = new StartedGame();
        game.App.Until(() => !AutoScreenSystem.InProgress);
        game.App.Await(ScreenController.Screen<LevelUpScreen>().Show().WaitForClose());
        Assert.IsType<MainScreen>(Top);
        Assert.Equal(1, Inventory.InstanceReadonly.level);
    }

    [Fact]
    public void JobsRunOnceInOrderAndWaitUntilTheyAreReady()
    {
        using var game = new StartedGame();
        game.App.Until(() => !AutoScreenSystem.InProgress);
        var done = new List<string>();
        bool isReady = false;
        Job late = new("late", 5, done), waiting = new("waiting", 0, done) { IsReady = () => isReady };
        foreach (var job in (Job[])[late, waiting, new("first", 1, done), new("later", 5, done), late])
            AutoScreenSystem.AddJob(job, checkRepeat: true);
        game.App.Await(AutoScreenSystem.TryShowScreens());
        Assert.Equal(["first", "late", "later"], done);

        isReady = true;
        game.App.Await(AutoScreenSystem.TryShowScreens());
        Assert.Equal("waiting", done[^1]);
    }

    /// <summary>A job is an action that runs automatically on the main screen. This one starts a tutorial, and only one tutorial can run at a time.</summary>
    [Fact]
    public void JobWithATutorialWaitsForTheEndOfTheRunningOne()
    {
        using var game = new StartedGame();
        game.App.Until(() => !AutoScreenSystem.InProgress);
        game.App.Await(new ForgetTutorial { id = TutorialId.Market }.WaitForServerApprove());
        bool isLearnt = false;
        var tutorial = TutorialSystem.Start(TutorialId.Market, async () =>
        {
            await .1f;
            AutoScreenSystem.AddJobAndTryShow(new DoSomethingJob(async () =>
                isLearnt = await TutorialSystem.Start(TutorialSteps.Empty) == TutorialSystem.Result.Finished));
        });
        game.App.Await(tutorial);
        game.App.Until(() => isLearnt);
    }

    /// <summary>While the player is building roads, the clicks that a tutorial asks for wouldn't work.</summary>
    [Fact]
    public void LevelUpTutorialsWaitWhileThePlayerIsBuilding()
    {
        using var game = new StartedGame();
        game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 6;
            wallet.experience = wallet.MaxExperienceAtCurrentLevel;
            wallet.AddCoins(500);
        }, people: 100);
        foreach (var id in (TutorialId[])[TutorialId.BuildDecor, TutorialId.BuyDistrict])
            new ForgetTutorial { id = id }.Run();
        game.App.Until(() => Top is LevelUpScreen);
        TapThrough(game);
        Assert.True(DropSystem.Active);
        var main = (MainScreen)Top;
        game.App.Click(main.RoadBuildingButton.Rect);
        game.App.Until(() => !DropSystem.Active);
        PlayerCity.InstanceReadonly.NotifyChanges();
        game.App.Advance(2);
        Assert.Equal((true, false), (main.IsEditing, TutorialSystem.active));
        main.StopEdit();
        game.App.Until(() => TutorialSystem.IsTutorialActive(TutorialId.BuildDecor));
    }

    /// <summary>Clicks outside the top screen until it closes. Some screens need several clicks.</summary>
    static void TapThrough(StartedGame game)
    {
        var screen = Top;
        while (Top == screen)
        {
            game.App.Advance(1.5f);
            screen.OutsideClick();
            game.App.Advance(.5f);
        }
    }

    static UIScreen Top => ScreenController.Instance.Peek()!;

    /// <summary>A feature whose automatic screen is ready to open whenever <see cref="Show"/> isn't null.</summary>
    public sealed class AlwaysReadyFeature : Feature
    {
        public static Func<Task>? Show { get; set; }

        public override IEnumerable<IFeaturePart> Parts => [new AutoScreen(50, () => Show?.Invoke()) { OverScreens = true }];
    }

    sealed class Job(string name, int priority, List<string> done) : IAutoScreenJob
    {
        public Func<bool> IsReady { get; init; } = () => true;

        public int Priority => priority;

        public bool CanProcess() => IsReady();

        public Task Process()
        {
            done.Add(name);
            return Task.CompletedTask;
        }
    }
}
