/*
 * Drives background services through a simulated game and checks what they did through log
 * entries, events and screen state. Most tests start their own game, then alternate input with
 * steps of time, because these services react to elapsed time rather than to a direct call.
 */
namespace Corvane.Client.Tests;

/// <summary>Tests services that work in the background, such as those that watch the memory and the player's activity.</summary>
public sealed class AppServicesTests
{
    [Fact]
    public void UnusedScreensAreUnloadedWhenMemoryIsLow()
    {
        using var game = new StartedGame();
        // The first round opens the shop twice, the second opens the settings once. The settings
        // are thus used less but more recently, and their place first in the expected list shows
        // that the number of uses decides.
        foreach (int times in (int[])[2, 1])
            for (int i = 0; i < times; i++)
                OpenAndClose(game, rare: times == 1);
        var (often, rare) = (ScreenController.Instance.GetScreenNow<ShopScreen>(), ScreenController.Instance.GetScreenNow<SettingsScreen>());
        var unloaded = new List<string>();
        Log.Written += Note;
        MemoryController.cheatMemoryThreshold = 1;
        MemoryController.UseCheatMemory = true;
        game.App.Advance(12);
        Assert.Empty(unloaded);

        // Low memory alone unloaded nothing so soon after use. The screens must also stay unused
        // for a while.
        game.Pass(Duration.Minutes(2));
        game.App.Advance(12);
        Log.Written -= Note;
        Assert.Equal([nameof(SettingsScreen), nameof(ShopScreen)], unloaded);
        Assert.True(often!.IsDestroyed && rare!.IsDestroyed);

        void Note(LogEntry entry)
        {
            if (entry.Message.StartsWith("Unload scene: "))
                unloaded.Add(entry.Message["Unload scene: ".Length..]);
        }
    }

    [Fact]
    public void EncryptedTextCanBeDecrypted()
    {
        GameProcess.Prepare();
        Assert.Equal("offer=12&code=Ab_9", CryptoUtils.DecryptString(CryptoUtils.CryptString("offer=12&code=Ab_9", "password"), "password"));
    }

    [Fact]
    public void InactivityIsReportedOncePerPause()
    {
        using var game = new StartedGame();
        int told = 0;
        EventManager.Instance.AddHandler<IdleController.Changed>(_ => told++);
        // Stops the game's clock. From now on, only calls of Pass move it.
        Pass(1);
        game.App.Click(new Vector2(640, 20));
        // With the 100 seconds below, this brackets the limit: 89 seconds after a click are too
        // few, 100 are enough.
        Pass(89);
        Assert.Equal(0, told);
        Pass(200);
        Assert.Equal((1, true), (told, IdleController.Instance!.IsIdle));
        game.App.Click(new Vector2(640, 20));
        Assert.False(IdleController.Instance.IsIdle);
        Pass(100);
        // The click and the second pause together add just one event.
        Assert.Equal(2, told);

        void Pass(int seconds)
        {
            // The last step takes the remainder, so 89 becomes eight steps of 10 and one of 9.
            for (int i = 0; i < seconds; i += 10)
                game.Pass(Duration.Seconds(Math.Min(10, seconds - i)));
        }
    }

    [Fact]
    public void ClickOutsideThePrivacyQuestionDoesntCloseIt()
    {
        using var game = new StartedGame();
        var closed = ScreenController.Screen<GDPRScreen>().Show().WaitForClose();
        game.App.Advance(1);
        game.App.Click(new Vector2(30, 30));
        game.App.Advance(1);
        Assert.False(closed.IsCompleted);
        // Closing by button proves that the screen wasn't merely stuck.
        game.App.Click(ScreenController.Instance.Peek()!.Object.AllBelow<Kit.BlockButton>().ToArray()[^1].Rect);
        game.App.Await(closed);
    }

    static void OpenAndClose(StartedGame game, bool rare)
    {
        var opened = rare ? (Task)ScreenController.Instance.Show<SettingsScreen>() : ScreenController.Instance.Show<ShopScreen>();
        // Peek returns the right screen only once opening has finished.
        game.App.Await(opened);
        game.App.Await(ScreenController.Instance.PopScreen(ScreenController.Instance.Peek()!));
    }
}
