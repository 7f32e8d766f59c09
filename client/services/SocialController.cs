namespace Corvane.Services;

/// <summary>Logins through other services. There are none on this platform.</summary>
public static class SocialController
{
    public static void Init() { }

    /// <summary>For a restart of the game.</summary>
    public static void Clear() { }
}
