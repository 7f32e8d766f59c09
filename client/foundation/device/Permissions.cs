namespace Corvane;

/// <summary>Would request permissions from the operating system, but the desktop game needs none.</summary>
public static class Permissions
{
    /// <summary>Does nothing, because the game needs no permissions.</summary>
    public static Task Init() => Task.CompletedTask;
}
