namespace Corvane.Services;

/// <summary>The way to those who help players.</summary>
public static class HelpshiftSupport
{
    static readonly Lkey Title = "HELP & SUPPORT";
    static readonly Lkey NoSupport = "Nobody can be reached from here yet. Please try again, or restart the game.";

    /// <summary>No service answers yet, so the player is told just that.</summary>
    public static Task ShowFAQ() => MobileNative.Alert(Title.ToString(), NoSupport.ToString(), GlobalKeys.Ok.ToString());

    /// <param name="text">Stands in the letter already.</param>
    /// <param name="tags">By which it finds its way.</param>
    public static Task CreateNewTicket(string? text, IEnumerable<string>? tags) => ShowFAQ();
}
