using Corvane.Gui.Events;
using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the house of the farm's dog: the usual one, and the royal one, which costs real money.</summary>
public sealed class DoghouseTests : FarmDogGameTests
{
    [Fact]
    public void DreamingDogLeadsToThePaidDoghouse()
    {
        RestartWithOffer(quests: CompleteDogQuest, dog: dog => LetDogArrive(dog, FarmDogData.Instance.doghouseBuildTime));
        App.Press(Key.Escape);
        App.Until(() => Top is MainScreen);

        // The dog dreams only while the camera shows it.
        WorldController.Instance!.CameraController.MoveCameraTo(DogEntity!.Object.WorldPosition);
        App.Advance(1);
        Game.GoTo(GameTime.time + MoodDuration);
        App.Until(() => IsDreaming);
        App.Advance(1);
        ClickDog();
        WaitFor<PromoScreen>();
        BuyDoghouse();
        Assert.True(Dog.BuiltPremiumDoghouse);
        Assert.NotNull(Doghouse.Object.GetBelow<ContructFinishView>());

        ClosePurchase();
        App.Advance(2);
        Assert.Null(Doghouse.Object.GetBelow<ContructFinishView>());
        Assert.Equal("doghouseRoyal", Doghouse.profileSlot.GetSkinData(0)?.name);
        Assert.False(DogEntity!.ui.GetEntityTooltip<FarmDogEntityTooltip>()!.Shown);

        // There is no better doghouse to buy, so a click on the dog opens no screen.
        ClickDog();
        App.Until(() => DogEntity!.Object.GetBelow<SoundEmitterSequiential>()!.IsPlaying);
        App.Advance(1);
        Assert.IsType<MainScreen>(Top);
    }

    /// <summary>Usually, the dog comes after a quest. But a doghouse that the player buys comes with a dog even before that.</summary>
    /// <param name="hasCompletedQuest">Whether the player has already completed the quest.</param>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void BoughtDoghouseComesWithADog(bool hasCompletedQuest)
    {
        RestartWithOffer(quests: hasCompletedQuest ? CompleteDogQuest : null);
        BuyDoghouse();
        ClosePurchase();
        App.Advance(1);
        Assert.NotNull(DogEntity);
        Assert.NotNull(Doghouse.View);
        // The player must first collect the rewards of the doghouse's skin and of the dog. Then the sign for the doghouse's own reward appears.
        Assert.Null(DoghouseSign);
        Doghouse.Tap();
        App.Advance(2);
        ClickDog();
        App.Advance(2);
        ClickDoghouseSign();
        App.Advance(2);
        Assert.True(Dog.claimedDoghouseReward);
    }

    [Fact]
    public void BoughtDoghouseReplacesTheOldOneImmediately()
    {
        RestartWithOffer(
            build: city => city.slots[FarmDogData.Instance.doghouseSlot]!.BuildInitial(1),
            dog: dog => (dog.state, dog.claimedDoghouseReward) = (FarmDogState.DoghouseBuilt, true));
        BuyDoghouse();
        Assert.NotNull(Doghouse.Object.GetBelow<ContructFinishView>());
        Assert.True(Doghouse.IsCurrentView("doghouseRoyal"));

        // The site must also go if the doghouse is hidden at that moment.
        Doghouse.Object.Active = false;
        App.Await(Doghouse.HideConstructView());
        Doghouse.Object.Active = true;
        Assert.Null(Doghouse.Object.GetBelow<ContructFinishView>());
    }

    /// <summary>A scenario presents the new doghouse. The sign for the doghouse's reward must not appear before the scenario is over.</summary>
    [Fact]
    public void NewDoghouseHasNoSignDuringItsScenario()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 9, dog: dog => LetDogArrive(dog, untilDoghouse: Duration.Minutes(1)));
        Game.GoTo(GameTime.time + Duration.Minutes(2));
        App.Until(() => IsDreaming);
        var presentation = GameSceneFarmDog.Get()!.TryFinishDogState();
        App.Until(() => Scenario.Active.Count > 0);
        App.Advance(2);
        Assert.False(DoghouseSign is { Object.IsLive: true });
        Game.SkipScene();
        Assert.True(presentation.IsCompleted);
        Assert.True(DoghouseSign is { Object.IsLive: true });
    }

    /// <summary>Towns from older versions of the game can have a doghouse without a dog.</summary>
    [Fact]
    public void DoghouseWithoutADogShowsItsName()
    {
        var sceneId = FarmDogData.Instance.doghouseSlot;
        Game.RestartLater(Duration.Minutes(1), build: city =>
        {
            var lot = (PlayerCitySlotBuilding)PlayerCitySlotCollection.CreateSlot(sceneId, out _)!;
            lot.level = 1;
            city.slots[sceneId] = lot;
        });
        Doghouse.Tap();
        App.Advance(1);
        Assert.NotNull(Doghouse.ui.GetEntityTooltip<EntityReadyTooltip>());
    }

    /// <summary>Restarts the game with these changes and a player who can buy the royal doghouse, and waits for the screen that offers it.</summary>
    void RestartWithOffer(Action<PlayerCity>? build = null, Action<Quests>? quests = null, Action<FarmDog>? dog = null)
    {
        App.Await(new SetSpentMoney { ltv = 1 }.WaitForServerApprove());
        OfferSteps.Allow("royalKennel");
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 10, build: build, quests: quests, dog: dog);
        WaitFor<PromoScreen>();
    }

    /// <summary>Buys the doghouse on the open screen, confirms the payment in the store's message box, and waits for the screen about the purchase.</summary>
    void BuyDoghouse()
    {
        App.Click(((PromoScreen)Top).GetBuyButton());
        App.Advance(.5f);
        App.AnswerStore(isConfirmed: true);
        WaitFor<SuccessBuyScreen>();
    }

    /// <summary>Closes the screen about the purchase with a click at the bottom, and skips the scenario that presents the doghouse.</summary>
    void ClosePurchase()
    {
        App.Click(new Vector2(640, 100));
        Game.SkipScene();
    }
}
