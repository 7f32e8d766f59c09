using Corvane.Gui.Events;
using Corvane.Modules;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Does what players do in the season.</summary>
static class SeasonSteps
{
    /// <summary>The button on the main screen that opens the season.</summary>
    public static UIRect Button => MainScreen.Instance!.Part<SeasonPassButton>().Target.Rect;

    static UIScreen Top => ScreenController.Instance.Peek()!;

    /// <summary>Restarts the game with a player whose level is high enough for the season.</summary>
    public static void JoinSeason(this StartedGame game, int level = 12)
    {
        game.RestartLater(Duration.Zero, wallet => wallet.level = level);
        game.App.Until(() => SeasonPass.InstanceReadonly.IsActive);
    }

    /// <summary>Opens the season's screen, and waits until it has shown everything that is new.</summary>
    public static SeasonPassScreen OpenSeason(this TestApp app)
    {
        app.Until(() => SeasonPass.InstanceReadonly.IsActive);
        app.Click(Button);
        return app.WaitForSeason();
    }

    /// <summary>Opens the season's screen, and chooses a tab.</summary>
    public static SeasonPassScreen OpenSeason(this TestApp app, SeasonPassScreen.TabType tab)
    {
        var screen = app.OpenSeason();
        app.Click(screen.Tabs[(int)tab].Rect);
        app.Advance(1);
        return screen;
    }

    /// <summary>Waits until the season's screen is open and has shown everything that is new. Until then, most of it ignores clicks.</summary>
    public static SeasonPassScreen WaitForSeason(this TestApp app)
    {
        app.Until(() => Top is SeasonPassScreen { Locked: false, IsWatched: false } && !ScreenController.Instance.Locked);
        app.Advance(1);
        return (SeasonPassScreen)Top;
    }

    /// <summary>Buys the golden pass on the season's screen, and confirms the payment. The purchase takes effect a moment later.</summary>
    public static void BuyGoldenPass(this StartedGame game, SeasonPassScreen screen)
    {
        game.App.Click(screen.Ticket.BuyButton.Rect);
        game.App.Until(() => Top is SeasonPassOfferScreen);
        game.App.Advance(1);
        game.App.Click(((SeasonPassOfferScreen)Top).BuySimpleOfferButton.Rect);
        game.App.Click(game.WaitForQuestion());
    }

    /// <summary>Gives the player points for the season. The season's screen then opens automatically if they complete a stage.</summary>
    public static void GiveSeasonPoints(this TestApp app, int points, bool withGoldenPass = false)
    {
        var season = SeasonPass.InstanceReadonly.progress!.data;
        var stacks = new List<ItemStack> { ItemStack.SpecialItem(season.pointsItem, points) };
        if (withGoldenPass)
            stacks.Add(ItemStack.SpecialItem(season.goldenPassItem, 1));
        app.Await(new ChangeInventory { stacks = [.. stacks] }.WaitForServerApprove());
    }
}
