using Corvane.World;

namespace Corvane.Story;

/// <summary>What a player does and a tutorial may forbid.</summary>
[Flags]
public enum TutorialEvent
{
    WorldObjectRaycast = 256,
    WorldObjectTap = 512,
    WorldObjectLongTap = 1024,
}

/// <summary>Leads the player through what is new.</summary>
public static class TutorialSystem
{
    /// <summary>A tutorial is running.</summary>
    public static bool active => false;

    /// <summary>For a restart of the game: ends what runs or waits.</summary>
    public static Task Clear() => Task.CompletedTask;

    /// <summary>The running tutorial lets the player do that. Without one everything is allowed.</summary>
    public static bool CheckWorldEvents(TutorialEvent what, IDefaultTapHandler target) => true;
}
