namespace Corvane;

/// <summary>Requests permissions from the operating system.</summary>
public static class Permissions
{
    /// <summary>Does nothing, because the game needs no permissions.</summary>
    public static Task Init() => Task.CompletedTask;
}
