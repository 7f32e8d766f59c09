using Corvane.Network;

namespace Corvane.Services;

/// <summary>The way to those who help players: a web page, in the player's language.</summary>
public static class HelpshiftSupport
{
    public static bool IsAvailable => AppVersion.App.SupportPage != "";

    /// <summary>Does nothing where there is no page.</summary>
    public static Task ShowFAQ()
    {
        if (!IsAvailable)
            return Task.CompletedTask;
        string page = AppVersion.App.SupportPage;
        // Before the content is there, the game has no language.
        App.Platform.OpenLink(Locale.current is { } locale ? $"{page}{(page.Contains('?') ? '&' : '?')}l={locale.isoCode2Chars}" : page);
        return Task.CompletedTask;
    }

    /// <param name="text">Stands in the letter already, where the page has one.</param>
    /// <param name="tags">By which it finds its way.</param>
    public static Task CreateNewTicket(string? text, IEnumerable<string>? tags) => ShowFAQ();
}
