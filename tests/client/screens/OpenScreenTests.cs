/*
 * Opens four screens in turn and requires that 20 further frames of each allocate no bytes and run
 * no layout pass once App.Advance(2) has let it settle.
 */
using Corvane.Gui;

namespace Corvane.Client.Tests;

/// <summary>The game's own screens, as the player opens them.</summary>
public sealed class OpenScreenTests
{
    [Fact]
    public void AStillScreenCostsNothing()
    {
        using var game = new StartedGame();
        foreach (var screen in (Type[])[typeof(ShopScreen), typeof(InventoryScreen), typeof(OrderBoardScreen), typeof(SettingsScreen)])
        {
            ScreenController.OpenScreen(screen);
            game.App.Advance(2);
            Assert.IsType(screen, ScreenController.Instance.Peek());
            for (int i = 0; i < 20; i++)
            {
                game.App.Frames();
                // The screen type stands on both sides so that a failed comparison shows which
                // screen it was.
                Assert.Equal((screen, 0, 0), (screen, game.App.LastFrame.AllocatedBytes, game.App.LastFrame.LayoutPasses));
            }
        }
        game.App.Await(ScreenController.Instance.CloseAllScreens());
        Assert.True(ScreenController.Instance.IsScreen<MainScreen>());
    }
}
