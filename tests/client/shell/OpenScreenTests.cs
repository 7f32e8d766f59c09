/*
 * Opens real screens in a started game and checks what happens around them: allocations at rest,
 * fading, rendering of the world and the Escape key. Screens open through ScreenController, and
 * the tests then advance the time, because opening and closing take several frames. Many checks
 * depend on that: a screen that is closing still counts as opened, and some of them look at just
 * this phase.
 */
using Corvane.Gui.Story;
using Corvane.Kit;

namespace Corvane.Client.Tests;

/// <summary>Tests how the game's own screens open and close.</summary>
public sealed class OpenScreenTests
{
    [Fact]
    public void UnchangedScreenAllocatesNothing()
    {
        using var game = new StartedGame();
        foreach (var screen in (Type[])[typeof(ShopScreen), typeof(InventoryScreen), typeof(OrderBoardScreen), typeof(SettingsScreen)])
        {
            ScreenController.OpenScreen(screen);
            // The opening must be over before CheckStill, which expects a screen at rest.
            game.App.Advance(2);
            Assert.IsType(screen, ScreenController.Instance.Peek());
            game.CheckStill(screen.Name);
        }
        game.App.Await(ScreenController.Instance.CloseAllScreens());
        Assert.True(ScreenController.Instance.IsScreen<MainScreen>());
    }

    /// <summary>Some screens show a character beside their window. It must fade out with the window, instead of disappearing suddenly at the end.</summary>
    [Fact]
    public void ObjectsBesideAWindowFadeOutWithIt()
    {
        using var game = new StartedGame();
        foreach (var type in (Type[])[typeof(OrderBoardScreen), typeof(DailyQuestScreen), typeof(RateUsScreen), typeof(SettingsLangScreen)])
        {
            ScreenController.OpenScreen(type);
            game.App.Advance(1);
            var screen = ScreenController.Instance.Peek()!;
            Assert.IsType(type, screen);
            screen.Close();
            int left = 0;
            // Each frame overwrites the count, so what remains is the count from the last frame in
            // which the screen was still open. Parts inside an InventoryCountWidget are left out.
            for (; screen.opened; game.App.Frames())
                left = screen.Object.AllBelow<Graphic>().ToArray().Count(part =>
                    part.IsRunning && part.Object.GetAbove<InventoryCountWidget>() == null && Opacity(part) > .4f);
            // The type is in both tuples only so that a failure names the screen.
            Assert.Equal((type, 0), (type, left));
        }

        // Multiplies the part's own alpha by that of the groups above it. An opaque part in two
        // nested groups of .5 each has .25, which is below the limit of .4.
        static float Opacity(Graphic part)
        {
            float opacity = part.Color.A;
            for (var above = part.Object; above != null; above = above.Parent)
                if (above.Get<CanvasGroup>() is { } group)
                {
                    opacity *= group.Alpha;
                    // Such a group still counts itself, but nothing above it does.
                    if (group.IgnoresAbove)
                        break;
                }
            return opacity;
        }
    }

    [Fact]
    public void WorldIsntRenderedBehindALargeScreen()
    {
        using var game = new StartedGame();
        ScreenController.OpenScreen(typeof(SettingsLangScreen));
        game.App.Advance(1);
        // This smaller screen leaves the world visible, so the change below comes from the shop.
        Assert.True(Cameras.Instance!.IsWorldVisible);
        ScreenController.OpenScreen(typeof(ShopScreen));
        game.App.Advance(1);
        Assert.False(Cameras.Instance.IsWorldVisible);
        var shop = ScreenController.Instance.Peek()!;
        shop.Close();
        // The world is rendered again while the shop is still closing.
        game.App.Frames(3);
        Assert.True(shop.opened && Cameras.Instance.IsWorldVisible);
        game.App.Advance(1);
        Assert.Null(shop.fade!.Texture);
    }

    [Fact]
    public void EscapeAsksWhetherToQuitOnlyOnTheMainScreen()
    {
        using var game = new StartedGame();
        static int Questions() => App.Scenes.Persistent.All<Popup>().ToArray().Length;
        ScreenController.OpenScreen(typeof(SettingsScreen));
        game.App.Advance(1);
        // The second press comes while the screen is still closing.
        game.App.Press(Key.Escape);
        // This press must not reach the main screen, where it would ask whether to quit.
        game.App.Press(Key.Escape);
        game.App.Advance(1);
        Assert.True(ScreenController.Instance.IsScreen<MainScreen>());
        Assert.Equal(0, Questions());

        game.App.Press(Key.Escape);
        game.App.Advance(1);
        Assert.Equal(1, Questions());
        // With the question open, Escape closes it instead of asking again.
        game.App.Press(Key.Escape);
        game.App.Advance(1);
        Assert.Equal(0, Questions());
    }
}
