using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>The base class of tests that need the running game. Each test starts a game of its own, which ends with the test.</summary>
/// <remarks>Each game loads its own records, so a test can change them. But a later <see cref="Stage"/> still uses the changed ones.</remarks>
public abstract class GameTests : IDisposable
{
    /// <summary>Starts the game for a new player. All tutorials count as completed, but what players build during them is missing.</summary>
    protected GameTests() : this(new()) { }

    private protected GameTests(StartedGame game) => Game = game;

    private protected StartedGame Game { get; }
    private protected TestApp App => Game.App;

    /// <summary>The screen that the player sees.</summary>
    private protected static UIScreen Top => ScreenController.Instance.Peek()!;

    /// <summary>Waits until the player sees a screen of this type that accepts clicks, and one more second for its animations.</summary>
    private protected T WaitFor<T>() where T : UIScreen
    {
        App.Until(() => Top is T { Locked: false });
        App.Advance(1);
        return (T)Top;
    }

    /// <summary>Clicks a part of the UI, and waits a second for the animations that follow.</summary>
    private protected void ClickAndWait(UIRect target)
    {
        App.Click(target);
        App.Advance(1);
    }

    public virtual void Dispose() => Game.Dispose();
}
