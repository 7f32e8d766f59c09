namespace Corvane.Services;

/// <summary>The way to those who help players.</summary>
public static class HelpshiftSupport
{
    static readonly Lkey Title = "HELP & SUPPORT";
    static readonly Lkey NoSupport = "Nobody can be reached from here yet. Please try again, or restart the game.";

    /// <summary>No service answers yet, so the player is told just that.</summary>
    public static Task ShowFAQ() => MobileNative.Alert(Title.ToString(), NoSupport.ToString(), GlobalKeys.Ok.ToString());
}
