using System.Globalization;
using Corvane.Network;

namespace Corvane.Services;

/// <summary>Lets players contact the support. Opens a chat if the platform has one, otherwise a web page in the player's language.</summary>
public static class HelpshiftSupport
{
    /// <summary>The number of log lines that are sent to the support.</summary>
    const int LogLines = 50;

    /// <summary>Lets the chat rotate with the device, but only between the two landscape orientations.</summary>
    const int SCREEN_ORIENTATION_SENSOR_LANDSCAPE = 6;

    /// <summary>The chat's names for fields with one line and with several lines.</summary>
    const string SingleLine = "sl", ManyLines = "ml";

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

    /// <summary>Opens answers to frequent questions, from where the player can contact the support.</summary>
    /// <param name="exception">The error because of which the player needs help, or null.</param>
    /// <returns>A task that completes when the player has closed the chat. For a web page, it completes immediately.</returns>
    public static Task ShowFAQ(Exception? exception = null)
    {
        Init();
        if (Chat is not { } chat)
            return OpenPage();
        foreach (string line in GameDebug.GetLastLogs(LogLines))
            chat.Log("log", line);
        chat.SetLanguage(GetLanguage());
        return chat.ShowFAQs(GetConversationConfig([], exception));
    }

    /// <summary>Opens a new message to the support.</summary>
    /// <param name="text">The text that the message already contains. The player can change it.</param>
    /// <param name="tags">The tags that tell the support what the message is about.</param>
    /// <inheritdoc cref="ShowFAQ"/>
    public static Task CreateNewTicket(string text, string[] tags)
    {
        Init();
        if (Chat is not { } chat)
            return OpenPage();
        chat.SetLanguage(GetLanguage());
        var options = GetConversationConfig(tags, exception: null);
        options["conversationPrefillText"] = text;
        return chat.ShowConversation(options);
    }

    /// <summary>Opens the web page of the support. Does nothing if there is none.</summary>
    static Task OpenPage()
    {
        string page = AppVersion.App.SupportPage;
        if (page != "")
            App.Platform.OpenLink($"{page}{(page.Contains('?') ? '&' : '?')}l={GetLanguage()}");
        return Task.CompletedTask;
    }

    /// <summary>Returns the code of the game's language. If the game has no language yet, returns that of the device.</summary>
    static string GetLanguage() => Locale.current?.isoCode2Chars ?? App.Platform.Device.Language;

    /// <summary>Returns the data about the player and the device that the support team receives.</summary>
    static Dictionary<string, object> GetConversationConfig(string[] tags, Exception? exception)
    {
        var device = App.Platform.Device;
        var fields = new Dictionary<string, string[]>
        {
            // The ID is masked, because anybody could log in as the player with it.
            ["platform_id"] = [SingleLine, Secrets.Mask(Connection.DeviceId) ?? ""],
            ["in_game_language"] = [SingleLine, GetLanguage()],
            ["device_language"] = [SingleLine, new CultureInfo(device.Language).EnglishName],
            ["time_zone"] = [SingleLine, $"UTC +{TimeZoneInfo.Local.GetUtcOffset(DateTimeOffset.Now)}"],
            ["version"] = [SingleLine, AppVersion.App.GetFullVersion()],
        };
        if (exception != null)
        {
            fields["exception"] = [SingleLine, $"{exception.GetType().Name} {exception.Message}"];
            fields["exception_stack"] = [ManyLines, SharedUtils.GetStackTrace(exception)];
        }
        bool isPayer = false;
        // Open the chat even if the profile is damaged, because the player may need help with just that.
        if (Profile.current is { } profile)
            Guard.Run(() => isPayer = Describe(profile, fields));
        return new()
        {
            ["font"] = "fonts/Support-Regular.ttf",
            ["hs-custom-metadata"] = new Dictionary<string, object>
            {
                ["hs-tags"] = (string[])["android", .. GetLocaleTag(), "corvane", .. tags, isPayer ? "payer" : "non-payer"]
            },
            ["hs-custom-issue-field"] = fields,
            ["screenOrientation"] = SCREEN_ORIENTATION_SENSOR_LANDSCAPE,
            ["showConversationResolutionQuestion"] = "yes",
            ["enableContactUs"] = "always",
        };
    }

    static string[] GetLocaleTag() => Locale.current is { } locale ? [locale.isoCode] : [];

    /// <summary>Adds the player's ID, language and complete profile to the data for the support team.</summary>
    /// <returns>Whether the player has ever paid real money.</returns>
    static bool Describe(Profile profile, Dictionary<string, string[]> fields)
    {
        fields["player_id"] = [SingleLine, profile.id ?? ""];
        fields["profile_language"] = [SingleLine, Status.InstanceReadonly.langISO ?? ""];
        using var state = new MemoryStream();
        Helpers.SerializeProfileData(profile.DumpProfile(), state);
        fields["state"] = [ManyLines, Convert.ToBase64String(state.GetBuffer(), 0, (int)state.Length)];
        return Payments.InstanceReadonly.ltv > 0;
    }
}
