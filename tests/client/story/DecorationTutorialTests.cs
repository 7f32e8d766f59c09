using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the tutorial in which the player buys the town's sign, the first decoration.</summary>
public sealed class DecorationTutorialTests : PlayedTutorialTests
{
    /// <summary>A level at which the sign and other decorations can be bought.</summary>
    const int Level = 7;

    static bool IsSignBuilt => City.GetSlots<CityDecorationBehaviour>().First().IsBuilt;

    [Fact]
    public void TutorialBuildsTheSign()
    {
        RestartWithCoins();
        PlayTutorial(TutorialId.BuildDecor);
        Assert.True(IsSignBuilt);
    }

    /// <summary>The player can afford the sign, but spends all coins while the tutorial waits for another one.</summary>
    [Fact]
    public void TutorialPaysForTheSignEvenAfterAWait()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = Level);
        PlayTutorial(TutorialId.BuildDecor, () =>
        {
            TutorialSystem.Start(async () => await TutorialSteps.AnyTap()).Forget();
            BuildDecorTutorial.TryStart().Forget();
            new SpendAllCoins().Run();
            App.Advance(1);
            // Ends the other tutorial.
            App.Click(new Vector2(200, 300));
        });
        Assert.True(IsSignBuilt);
    }

    /// <summary>The tutorial starts while a tooltip shows a price. The next click must continue the tutorial, not just close the tooltip.</summary>
    [Fact]
    public void OpenOfferDoesntTakeTheClicksOfTheTutorial()
    {
        RestartWithCoins();
        var otherDecoration = City.GetSlots<CityDecorationBehaviour>()
            .First(decor => decor is { Interactable: true, IsBuilt: false } && decor.slotData != GlobalConfigs.Instance.slots.loveCitySign);
        otherDecoration.Tap();
        App.Until(() => WorldController.Instance!.CurrentScene!.WorldToolActive);
        App.Advance(1);
        PlayTutorial(TutorialId.BuildDecor);
    }

    /// <summary>Restarts the game for a player who can afford the sign.</summary>
    void RestartWithCoins() => Game.RestartLater(Duration.Zero, wallet =>
    {
        wallet.level = Level;
        wallet.AddCoins(500);
    }, people: 100);

    sealed class SpendAllCoins : Module<Inventory>.Request
    {
        protected override void Process(Inventory module) =>
            module.Spend([ItemStack.Money(module.money)], new TransactionInfo(TransactionSource.TutorialAddResource));
    }
}
