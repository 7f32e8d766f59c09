namespace Corvane.Client.Tests;

/// <summary>The base class of tests that build something on the lots of the town.</summary>
public abstract class TownGameTests : GameTests
{
    private protected static GameScenePlayerCity City => WorldController.Instance!.Home!.PlayerCity;

    /// <summary>Restarts the game with this level, and many coins, planks and bricks.</summary>
    /// <param name="people">The number of additional citizens.</param>
    private protected void GetRich(int level, int people = 0) => Game.RestartLater(Duration.Zero, wallet =>
    {
        wallet.level = level;
        wallet.AddCoins(50000);
        wallet.SetItems(20, "plank", "brick");
    }, people);

    /// <summary>Gives the player items or currencies during the game, and waits until all views show them.</summary>
    private protected void Give(ItemStack stack)
    {
        App.Await(new ChangeInventory { stacks = [stack] }.WaitForServerApprove());
        App.Advance(1);
    }

    /// <summary>Clicks a building or a lot, wherever the camera is, and waits until a screen or a sign has opened.</summary>
    private protected void TapAndWait(EntityBehaviour entity)
    {
        entity.Tap();
        App.Advance(1);
    }
}
