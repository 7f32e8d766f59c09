using Corvane.Spending;

namespace Corvane.Client.Tests;

/// <summary>Tests actions during which the game restarts. They must not continue in the new run.</summary>
/// <remarks>Most tests don't check the result, because an action that continues logs an error, and every logged error makes a test fail.</remarks>
public sealed class InterruptedActionTests : GameTests
{
    [Fact]
    public void PurchaseInTheShopIsCancelled()
    {
        var shop = OpenShop();
        RestartDuring(shop.BuyItem(shop.Offers.First(), isDragged: false));
    }

    [Fact]
    public void SearchForABuildingIsCancelled()
    {
        OpenShop();
        RestartDuring(ItemFinderUtils.ShowCityBuilding<CityHallEntityBehaviour>(needTap: true));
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
        RestartWithGrass();
        RestartDuring(GameSceneGrass.Get()!.Entities.First().Tap);
    }

    /// <summary>After a won round, a truck leaves the sorting yard. The town disappears, usually before the truck can leave.</summary>
    [Fact]
    public void RestartDuringTheAnimationOfAWonRoundCausesNoError()
    {
        RestartWithSortingYard();
        var animation = RoundWonAnimation.Begin();
        App.Await(Initialization.RestartGame());
        // Files load in real time, so the truck may leave before the restart removes the town. Both outcomes are right. Only an exception would be wrong.
        Assert.True(animation.IsCanceled || animation.IsCompletedSuccessfully);
    }

    /// <summary>Restarts the game with a tuft of wild grass, on the first free cell of the farm.</summary>
    void RestartWithGrass()
    {
        var grid = HomeSceneGrid.Get()!;
        var cell = grid.Rect.Cells.First(cell => grid.CellTest(cell, HomeSceneGrid.Flags.FarmFree));
        var kind = GrassData.Instance!.entities[0];
        Game.RestartLater(Duration.Zero, grass: grass => grass.AddEntity(kind.itemId, cell.x, cell.y));
        App.Advance(1);
    }

    /// <summary>Restarts the game with a sorting yard in the town.</summary>
    void RestartWithSortingYard() => Game.RestartLater(Duration.Zero, build: city => city.slots[BlastData.Instance.needCitySlot]!.BuildInitial(1));

    ShopScreen OpenShop()
    {
        App.Await(ScreenController.Screen<ShopScreen>().Show());
        return WaitFor<ShopScreen>();
    }

    void RestartDuring(Task action)
    {
        Assert.False(action.IsCompleted, "The action has ended before the restart.");
        RestartDuring(() => action.Forget());
    }

    /// <param name="begin">Begins an action that takes longer than a frame, such as an animation.</param>
    void RestartDuring(Action begin)
    {
        begin();
        App.Await(Initialization.RestartGame());
        // An action that wasn't cancelled continues in this time.
        App.Advance(2);
    }
}
