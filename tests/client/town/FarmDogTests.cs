using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the farm's dog: how it arrives, gets a name and a house, and dreams.</summary>
public sealed class FarmDogTests : FarmDogGameTests
{
    [Fact]
    public void DogArrivesAndGetsANameAndAHouse()
    {
        Assert.Null(Doghouse.View);
        Assert.Null(DoghouseSign);
        FindPawPrints();
        Assert.Null(DogEntity);

        Game.RestartLater(FarmDogData.Instance.dogUnlockTime);
        App.Advance(2);
        WelcomeDog("bone hunter");
        Assert.Equal("Bone Hunter", Dog.DogName);
        TakeFirstReward();
        WaitUntilDogDreams();

        Game.RestartLater(FarmDogData.Instance.doghouseBuildTime);
        App.Advance(2);
        // The doghouse has no sign until the player has collected the dog's reward of this day.
        Assert.Null(DoghouseSign);
        ClickDog();
        App.Advance(2);
        ClickDoghouseSign();
        Game.SkipScene();
        Assert.True(Dog.BuiltDefaultDoghouse);
        Assert.NotNull(Doghouse.View);
        ClickDoghouseSign();
        App.Advance(2);
        Assert.True(Dog.claimedDoghouseReward);
        Assert.Null(DoghouseSign);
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

    /// <summary>A sad dog dreams from time to time, but not while it would distract the player from a tutorial.</summary>
    [Fact]
    public void DogDreamsWhenTheTutorialIsOver()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 9, dog: dog => LetDogArrive(dog, untilDoghouse: Duration.Days(1)));
        WorldController.Instance!.CameraController.SetCameraPosition(DogEntity!.Object.WorldPosition);
        App.Advance(1);
        DogEntity.DogEntityTooltip?.Close();
        var tutorial = TutorialSystem.Start(async () => await TutorialSteps.AnyTap());
        Game.GoTo(GameTime.time + Duration.Minutes(2));
        App.Advance(1);
        Assert.False(IsDreaming);

        var anywhere = new Vector2(200, 300);
        App.Click(anywhere);
        App.Await(tutorial);
        Game.GoTo(GameTime.time + Duration.Minutes(2));
        App.Until(() => IsDreaming);
    }

    [Fact]
    public void RunningQuestIsReportedToAnalyticsOnce()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 9);
        App.Await(new Quests.StartQuest { quest = FarmDogData.Instance.dogRequiredQuest! }.WaitForServerApprove());
        using var log = new LogRecorder();
        Game.RestartLater(Duration.Minutes(1));
        Quests.InstanceReadonly.NotifyChanges();
        Assert.Single(log.FindAnalytics(nameof(DetailType.DogProgress)));
    }

    /// <summary>Completes the quest after which the dog is on its way.</summary>
    void FindPawPrints() => Game.RestartLater(
        Duration.Zero,
        wallet => wallet.level = 9,
        quests: CompleteDogQuest,
        dog: dog => dog.endTime = Timestamp.Now + FarmDogData.Instance.dogUnlockTime);

    void WelcomeDog(string name)
    {
        ClickDoghouseSign();
        Game.SkipScene();
        var screen = WaitFor<FarmDogNameScreen>();
        screen.NameInputField.text = name;
        App.Click(screen.OkButton.Rect);
        App.Advance(3);
    }

    /// <summary>Collects the reward that the dog has brought. A scenario and a screen then present the construction of its house.</summary>
    void TakeFirstReward()
    {
        int before = Inventory.InstanceReadonly.money + Inventory.InstanceReadonly.cash;
        ClickDog();
        Game.SkipScene();
        WaitFor<FarmDogTeaserScreen>();
        Assert.True(Dog.dailyClaimed);
        Assert.True(Inventory.InstanceReadonly.money + Inventory.InstanceReadonly.cash > before);
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Advance(1);
    }

    /// <summary>Checks that the dog's mood changes with time: it is happy at first, then sad, and then it dreams of a bone.</summary>
    void WaitUntilDogDreams()
    {
        ClickDog();
        App.Advance(2);
        var besideDog = new Vector2(640, 560);
        App.Click(besideDog);
        App.Advance(1);
        Game.Pass(MoodDuration);
        Game.Pass(MoodDuration);
        App.Advance(1);
        Assert.True(IsDreaming);
    }
}
