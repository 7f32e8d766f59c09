using Corvane.Network;

namespace Corvane.Services;

/// <summary>Lets players contact the support. Opens a chat if the platform has one, otherwise a web page in the player's language.</summary>
public static class HelpshiftSupport
{
    /// <summary>The number of log lines that are sent to the support.</summary>
    const int LogLines = 50;

    /// <summary>Lets the chat rotate with the device, but only between the two landscape orientations.</summary>
    const int SCREEN_ORIENTATION_SENSOR_LANDSCAPE = 6;

    static bool s_isInstalled;

    /// <summary>The connection to the support chat, or null if this platform has none.</summary>
    public static ISupportService? Service { get; set; }

    public static bool IsAvailable => Chat != null || AppVersion.App.SupportPage != "";

    static ISupportService? Chat => AppVersion.App.SupportChat.Key != "" ? Service : null;

    /// <summary>Prepares the chat. Further calls do nothing.</summary>
    public static void Init()
    {
        if (s_isInstalled || Chat is not { } chat)
            return;
        s_isInstalled = true;
        chat.Install(AppVersion.App.SupportChat, new Dictionary<string, string>
        {
            ["enableDefaultFallbackLanguage"] = "yes",
            ["disableEntryExitAnimations"] = "no",
            ["enableLogging"] = "yes",
            ["disableErrorReporting"] = "no",
        });
        chat.SetTheme("HelpshiftConfig");
    }

    /// <summary>Opens answers to frequent questions, from where the player can contact the support. The chat also receives the log.</summary>
    /// <param name="exception">The error because of which the player needs help, or null.</param>
    /// <returns>A task that completes when the player has closed the chat. For a web page, it completes immediately.</returns>
    public static Task ShowFAQ(Exception? exception = null) => Open(chat =>
    {
        foreach (string line in GameDebug.GetLastLogs(LogLines))
            chat.Log("log", line);
        chat.SetLanguage(GetLanguage());
        return chat.ShowFAQs(GetConversationConfig([], exception));
    });

    /// <summary>Opens a new message to the support, for a request that needs no log, such as the deletion of the player's data.</summary>
    /// <param name="text">The text that the message already contains. The player can change it.</param>
    /// <param name="tags">The tags that tell the support what the message is about.</param>
    /// <inheritdoc cref="ShowFAQ"/>
    public static Task CreateNewTicket(string text, string[] tags) => Open(chat =>
    {
        chat.SetLanguage(GetLanguage());
        var options = GetConversationConfig(tags, exception: null);
        options["conversationPrefillText"] = text;
        return chat.ShowConversation(options);
    });

    /// <summary>Opens the chat in the given way. Without a chat, opens the web page of the support, if there is one.</summary>
    static Task Open(Func<ISupportService, Task> openChat)
    {
        Init();
        if (Chat is { } chat)
            return openChat(chat);
        string page = AppVersion.App.SupportPage;
        if (page != "")
            App.Platform.OpenLink($"{page}{(page.Contains('?') ? '&' : '?')}l={GetLanguage()}");
        return Task.CompletedTask;
    }

    static string GetLanguage() => Locale.current?.isoCode2Chars ?? App.Platform.Device.Language;

    /// <summary>Returns the settings of the chat, and the data that the support team receives.</summary>
    static Dictionary<string, object> GetConversationConfig(string[] tags, Exception? exception)
    {
        var report = new SupportReport(GetLanguage(), exception);
        string[] language = Locale.current is { } locale ? [locale.isoCode] : [];
        // "android" and "corvane" mark all messages from this game, whatever the platform.
        string[] allTags = ["android", .. language, "corvane", .. tags, report.IsPayer ? "payer" : "non-payer"];
        return new()
        {
            ["font"] = "fonts/Support-Regular.ttf",
            ["hs-custom-metadata"] = new Dictionary<string, object> { ["hs-tags"] = allTags },
            ["hs-custom-issue-field"] = report.Fields,
            ["screenOrientation"] = SCREEN_ORIENTATION_SENSOR_LANDSCAPE,
            ["showConversationResolutionQuestion"] = "yes",
            ["enableContactUs"] = "always",
        };
    }
}
