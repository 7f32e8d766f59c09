using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Tests in the running game. Each begins with a game of its own, which ends with it.</summary>
public abstract class GameTests : IDisposable
{
    /// <summary>As a player finds it who knows all tutorials.</summary>
    protected GameTests() : this(new()) { }

    private protected GameTests(StartedGame game) => Game = game;

    private protected StartedGame Game { get; }
    private protected TestApp App => Game.App;

    /// <summary>The screen that the player sees.</summary>
    private protected static UIScreen Top => ScreenController.Instance.Peek()!;

    public virtual void Dispose() => Game.Dispose();
}
