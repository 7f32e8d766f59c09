namespace Corvane.Story;

/// <summary>Loads the first ship together with the player. It has nothing to say yet, so the port opens without it.</summary>
public static class CargoportTutorial
{
    /// <summary>The port waits for it.</summary>
    public static bool IsDue => false;

    public static void Start() { }
}
