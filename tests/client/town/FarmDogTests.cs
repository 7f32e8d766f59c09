using Corvane.Gui.Events;
using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the farm's dog, from its first paw prints to its own doghouse.</summary>
public sealed class FarmDogTests : GameTests
{
    static FarmDog Dog => FarmDog.InstanceReadonly;
    static HomeScene Scene => WorldController.Instance!.Home!;
    static FarmDoghouseEntityBehaviour Doghouse => Scene.PlayerCity.GetSlot<FarmDoghouseEntityBehaviour>()!;
    static FarmDogEntityBehaviour? Entity => (FarmDogEntityBehaviour?)GameSceneMovables.Get()!.GetEntity(FarmDogData.Instance.dogEntityData);

    [Fact]
    public void DogArrivesAndGetsANameAndAHouse()
    {
        Assert.Null(Doghouse.View);
        Assert.Null(Doghouse.ui.GetEntityTooltip<FarmDogUnlockTooltip>());

        var paws = FarmDogData.Instance.dogRequiredQuest!;
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 9, quests: quests => quests.completed[paws] = Timestamp.Now,
            dog: dog => dog.endTime = Timestamp.Now + FarmDogData.Instance.dogUnlockTime);
        Assert.Null(Entity);

        Game.RestartLater(FarmDogData.Instance.dogUnlockTime);
        App.Advance(2);
        ClickSign();
        Game.SkipScene();
        App.Until(() => Top is FarmDogNameScreen);
        App.Advance(1);
        var naming = (FarmDogNameScreen)Top;
        naming.NameInputField.text = "bone hunter";
        App.Click(naming.OkButton.Rect);
        App.Advance(3);
        Assert.Equal("Bone Hunter", Dog.DogName);

        // The dog has brought a reward, which the next click on the dog collects.
        int money = Inventory.InstanceReadonly.money, cash = Inventory.InstanceReadonly.cash;
        ClickDog();
        Game.SkipScene();
        App.Until(() => Top is FarmDogTeaserScreen);
        Assert.True(Dog.dailyClaimed);
        Assert.True(Inventory.InstanceReadonly.money + Inventory.InstanceReadonly.cash > money + cash);
        App.Advance(1);
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Advance(1);
        ClickDog();
        App.Advance(2);

        // The dog's mood changes with time: it is happy at first, then sad, and then it dreams of a bone.
        App.Click(new Vector2(640, 560));
        App.Advance(1);
        Game.Pass(Duration.Seconds(91));
        Game.Pass(Duration.Seconds(91));
        App.Advance(1);
        Assert.True(Entity!.ui.GetEntityTooltip<FarmDogEntityTooltip>()!.DreamStateActive);

        // The doghouse has no sign until the player has collected the dog's reward.
        Game.RestartLater(FarmDogData.Instance.doghouseBuildTime);
        App.Advance(2);
        Assert.Null(Doghouse.ui.GetEntityTooltip<FarmDogUnlockTooltip>());
        ClickDog();
        App.Advance(2);
        ClickSign();
        Game.SkipScene();
        Assert.True(Dog.BuiltDefaultDoghouse);
        Assert.NotNull(Doghouse.View);
        ClickSign();
        App.Advance(2);
        Assert.True(Dog.claimedDoghouseReward);
        Assert.Null(Doghouse.ui.GetEntityTooltip<FarmDogUnlockTooltip>());
    }

    [Fact]
    public void DogNameCanBeTypedEachTimeTheScreenOpens()
    {
        foreach (string name in (string[])["Rex", "Bo"])
        {
            App.Await(ScreenController.Instance.Show<FarmDogNameScreen>());
            App.Advance(.5f);
            App.Type(name);
            Assert.Equal(name, ((FarmDogNameScreen)Top).NameInputField.text);
            App.Await(ScreenController.Instance.CloseAllScreens());
        }
    }

    [Fact]
    public void DreamingDogLeadsToThePaidDoghouse()
    {
        App.Await(new SetSpentMoney { ltv = 1 }.WaitForServerApprove());
        OfferSteps.Allow("royalKennel");
        var paws = FarmDogData.Instance.dogRequiredQuest!;
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 14, quests: quests => quests.completed[paws] = Timestamp.Now, dog: dog =>
        {
            (dog.state, dog.endTime) = (FarmDogState.DogUnlocked, Timestamp.Now + FarmDogData.Instance.doghouseBuildTime);
            (dog.dailyClaimed, dog.day) = (true, GameTime.CurrentDay(GameTime.timezone));
        });
        App.Until(() => Top is PromoScreen);
        App.Advance(1);
        App.Press(Key.Escape);
        App.Until(() => Top is MainScreen);

        // The dog dreams only while the camera shows it.
        WorldController.Instance!.CameraController.MoveCameraTo(Entity!.Object.WorldPosition);
        App.Advance(1);
        Game.GoTo(GameTime.time + Duration.Seconds(91));
        App.Until(() => Entity!.ui.GetEntityTooltip<FarmDogEntityTooltip>() is { DreamStateActive: true });
        App.Advance(1);
        ClickDog();
        App.Until(() => Top is PromoScreen);
        App.Advance(1);
        Buy();
        App.Until(() => Top is SuccessBuyScreen);
        App.Advance(1);
        Assert.True(Dog.BuiltPremiumDoghouse);
        Assert.NotNull(Doghouse.Object.GetBelow<ContructFinishView>());
        App.Click(new Vector2(640, 100));
        Game.SkipScene();
        App.Advance(2);
        Assert.Null(Doghouse.Object.GetBelow<ContructFinishView>());
        Assert.Equal("doghouseRoyal", Doghouse.profileSlot.GetSkinData(0)?.name);
        Assert.False(Entity!.ui.GetEntityTooltip<FarmDogEntityTooltip>()!.Shown);

        // There is no better doghouse to buy, so a click on the dog opens no screen.
        ClickDog();
        App.Until(() => Entity!.Object.GetBelow<SoundEmitterSequiential>()!.IsPlaying);
        App.Advance(1);
        Assert.IsType<MainScreen>(Top);
    }

    /// <summary>A scenario presents the new doghouse. The sign for the doghouse's reward must not appear before the scenario is over.</summary>
    [Fact]
    public void NewDoghouseHasNoSignDuringItsScenario()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 9, dog: dog =>
        {
            (dog.state, dog.endTime) = (FarmDogState.DogUnlocked, Timestamp.Now + Duration.Minutes(1));
            (dog.dailyClaimed, dog.day) = (true, GameTime.CurrentDay(GameTime.timezone));
        });
        Game.GoTo(GameTime.time + Duration.Minutes(2));
        App.Until(() => Entity!.ui.GetEntityTooltip<FarmDogEntityTooltip>() is { DreamStateActive: true });
        var unveiling = Scene.WorldComponent<GameSceneFarmDog>()!.TryFinishDogState();
        App.Until(() => Scenario.Active.Count > 0);
        App.Advance(2);
        Assert.False(Doghouse.ui.GetEntityTooltip<FarmDogUnlockTooltip>() is { Object.IsLive: true });
        Game.SkipScene();
        Assert.True(unveiling.IsCompleted);
        Assert.True(Doghouse.ui.GetEntityTooltip<FarmDogUnlockTooltip>() is { Object.IsLive: true });
    }

    /// <summary>A sad dog dreams from time to time, but not while it would distract the player from a tutorial.</summary>
    [Fact]
    public void DogDreamsWhenTheTutorialIsOver()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 9, dog: dog =>
        {
            (dog.state, dog.endTime) = (FarmDogState.DogUnlocked, Timestamp.Now + Duration.Days(1));
            (dog.dailyClaimed, dog.day) = (true, GameTime.CurrentDay(GameTime.timezone));
        });
        WorldController.Instance!.CameraController.SetCameraPosition(Entity!.Object.WorldPosition);
        App.Advance(1);
        Entity.DogEntityTooltip?.Close();
        var tutorial = TutorialSystem.Start(async () => await TutorialSteps.AnyTap());
        Game.GoTo(GameTime.time + Duration.Minutes(2));
        App.Advance(1);
        Assert.False(Entity.DogEntityTooltip is { DreamStateActive: true });
        App.Click(new Vector2(200, 300));
        App.Await(tutorial);
        Game.GoTo(GameTime.time + Duration.Minutes(2));
        App.Until(() => Entity.DogEntityTooltip is { DreamStateActive: true });
    }

    [Fact]
    public void RunningQuestIsReportedToAnalyticsOnce()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 9);
        App.Await(new Quests.StartQuest { quest = FarmDogData.Instance.dogRequiredQuest! }.WaitForServerApprove());
        var reports = new List<string>();
        Log.Written += Keep;
        try
        {
            Game.RestartLater(Duration.Minutes(1));
            Quests.InstanceReadonly.NotifyChanges();
        }
        finally
        {
            Log.Written -= Keep;
        }
        Assert.Single(reports);

        void Keep(LogEntry entry)
        {
            if (entry.Message.StartsWith("[ANALYTICS CLIENT]", StringComparison.Ordinal) && entry.Message.Contains(nameof(DetailType.DogProgress)))
                reports.Add(entry.Message);
        }
    }

    /// <summary>Usually, the dog comes after a quest. But a doghouse that the player buys comes with a dog even before that.</summary>
    /// <param name="knowsPaws">Whether the player has already completed the quest.</param>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void BoughtDoghouseComesWithADog(bool knowsPaws)
    {
        App.Await(new SetSpentMoney { ltv = 1 }.WaitForServerApprove());
        OfferSteps.Allow("royalKennel");
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 10, quests: quests =>
        {
            if (knowsPaws)
                quests.completed[FarmDogData.Instance.dogRequiredQuest!] = Timestamp.Now;
        });
        App.Until(() => Top is PromoScreen);
        App.Advance(1);
        Buy();
        App.Until(() => Top is SuccessBuyScreen);
        App.Advance(1);
        App.Click(new Vector2(640, 100));
        Game.SkipScene();
        App.Advance(1);
        Assert.NotNull(Entity);
        Assert.NotNull(Doghouse.View);
        // The player must first collect the rewards of the doghouse's skin and of the dog. Then the sign for the doghouse's own reward appears.
        Assert.Null(Doghouse.ui.GetEntityTooltip<FarmDogUnlockTooltip>());
        Doghouse.Tap();
        App.Advance(2);
        ClickDog();
        App.Advance(2);
        ClickSign();
        App.Advance(2);
        Assert.True(Dog.claimedDoghouseReward);
    }

    [Fact]
    public void BoughtDoghouseReplacesTheOldOneImmediately()
    {
        App.Await(new SetSpentMoney { ltv = 1 }.WaitForServerApprove());
        OfferSteps.Allow("royalKennel");
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 10, build: city => city.slots[FarmDogData.Instance.doghouseSlot]!.BuildInitial(1),
            dog: dog => (dog.state, dog.claimedDoghouseReward) = (FarmDogState.DoghouseBuilt, true));
        App.Until(() => Top is PromoScreen);
        App.Advance(1);
        Buy();
        App.Until(() => Top is SuccessBuyScreen);
        App.Advance(1);
        Assert.NotNull(Doghouse.Object.GetBelow<ContructFinishView>());
        Assert.True(Doghouse.IsCurrentView("doghouseRoyal"));
    }

    /// <summary>Buys what the open screen offers, and confirms the purchase in the store's message box.</summary>
    void Buy()
    {
        App.Click(Top.Object.GetBelow<PromoBuyButtonRenderer>()!.Button.Rect);
        App.Advance(.5f);
        App.Click(Engine.App.Scenes.Persistent.Get<NativeDialog>()!.Buttons[0].Rect);
    }

    /// <summary>Towns from older versions of the game can have a doghouse without a dog.</summary>
    [Fact]
    public void DoghouseWithoutADogShowsItsName()
    {
        var sceneId = FarmDogData.Instance.doghouseSlot;
        Game.RestartLater(Duration.Minutes(1), build: city =>
        {
            city.slots[sceneId] = PlayerCitySlotCollection.CreateSlot(sceneId, out _);
            ((PlayerCitySlotBuilding)city.slots[sceneId]!).level = 1;
        });
        Doghouse.Tap();
        App.Advance(1);
        Assert.NotNull(Doghouse.ui.GetEntityTooltip<EntityReadyTooltip>());
    }

    void ClickSign() => App.Click(Doghouse.ui.GetEntityTooltip<FarmDogUnlockTooltip>()!.Object.GetBelow<Pin>()!.Rect);

    void ClickDog() => App.Click(WorldController.Instance!.WorldToScreenPos(Entity!.Object.WorldPosition + new Vector3(0, .1f, 0)));
}
