namespace Corvane;

/// <summary>What the system lets the player decide.</summary>
public static class Permissions
{
    /// <summary>The game needs none, so nobody is asked.</summary>
    public static Task Init() => Task.CompletedTask;
}
