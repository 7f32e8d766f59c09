using Corvane.Spending;

namespace Corvane.Client.Tests;

/// <summary>Tests actions during which the game restarts. They must not continue in the new run.</summary>
/// <remarks>Most tests need no assertion, because an action that continues logs an error, and every logged error makes a test fail.</remarks>
public sealed class InterruptedActionTests : GameTests
{
    [Fact]
    public void PurchaseInTheShopIsCancelled()
    {
        var shop = OpenShop();
        RestartDuring(() => shop.BuyItem(shop.Offers.First(), isDragged: false).Forget());
    }

    [Fact]
    public void SearchForABuildingIsCancelled()
    {
        OpenShop();
        RestartDuring(() => ItemFinderUtils.ShowCityBuilding<CityHallEntityBehaviour>(needTap: true).Forget());
    }

    /// <summary>In the first tutorials, a hand shows how to feed the animals. They show the feed for a moment when the hand passes.</summary>
    [Fact]
    public void FeedThatATutorialShowsCausesNoError()
    {
        GameScenePlayerMap.Get()!.PlayerEntities.OfType<AnimalsEntityBehaviour>().First().Tap();
        App.Advance(1);
        IHandTarget animal = ((AnimalsScreen)Top).Animals.First();
        RestartDuring(animal.OverHand);
    }

    [Fact]
    public void CuttingOfGrassIsCancelled()
    {
        var grid = HomeSceneGrid.Get()!;
        var cell = grid.Rect.Cells.First(cell => grid.CellTest(cell, HomeSceneGrid.Flags.FarmFree));
        Game.RestartLater(Duration.Zero, grass: grass => grass.AddEntity(GrassData.Instance!.entities[0].itemId, cell.x, cell.y));
        App.Advance(1);
        RestartDuring(GameSceneGrass.Get()!.Entities.First().Tap);
    }

    /// <summary>The town disappears before the truck of the sorting yard can leave.</summary>
    [Fact]
    public void AnimationOfAWonRoundIsCancelled()
    {
        Game.RestartLater(Duration.Zero, build: city => city.slots[BlastData.Instance.needCitySlot]!.BuildInitial(1));
        var animation = RoundWonAnimation.Begin();
        App.Await(Initialization.RestartGame());
        // Files load in real time. If they are very fast, the truck has left before the town disappears. Only an exception would be wrong.
        Assert.True(animation.IsCanceled || animation.IsCompletedSuccessfully);
    }

    ShopScreen OpenShop()
    {
        App.Await(ScreenController.Screen<ShopScreen>().Show());
        return WaitFor<ShopScreen>();
    }

    void RestartDuring(Action action)
    {
        action();
        App.Await(Initialization.RestartGame());
        App.Advance(2);
    }
}
