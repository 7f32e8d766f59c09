using System.Globalization;
using Corvane.Modules;
using Corvane.Network;

namespace Corvane.Services;

/// <summary>The way to those who help players: a chat where the device has one, else a web page in the player's language.</summary>
public static class HelpshiftSupport
{
    /// <summary>So much of the log goes along.</summary>
    const int LogLines = 50;

    /// <summary>The chat turns with the device, but stays wide.</summary>
    const int SCREEN_ORIENTATION_SENSOR_LANDSCAPE = 6;

    /// <summary>How the chat names texts of one line, and of several.</summary>
    const string SingleLine = "sl", ManyLines = "ml";

    static bool s_isInstalled;

    /// <summary>None on this platform.</summary>
    public static ISupportService? Service { get; set; }

    public static bool IsAvailable => Chat != null || AppVersion.App.SupportPage != "";

    static ISupportService? Chat => AppVersion.App.SupportChat.Key != "" ? Service : null;

    /// <summary>Makes the chat ready, once in a process.</summary>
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

    /// <param name="exception">What has led the player here.</param>
    /// <returns>Ends when the player is back.</returns>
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

    /// <param name="text">Stands in the letter already.</param>
    /// <param name="tags">By which it finds its way.</param>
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

    /// <summary>Does nothing where there is no page.</summary>
    static Task OpenPage()
    {
        string page = AppVersion.App.SupportPage;
        if (page != "")
            App.Platform.OpenLink($"{page}{(page.Contains('?') ? '&' : '?')}l={GetLanguage()}");
        return Task.CompletedTask;
    }

    /// <summary>Before the content is there, the game has no language of its own.</summary>
    static string GetLanguage() => Locale.current?.isoCode2Chars ?? App.Platform.Device.Language;

    /// <summary>Lets the helpers see the player's situation.</summary>
    static Dictionary<string, object> GetConversationConfig(string[] tags, Exception? exception)
    {
        var device = App.Platform.Device;
        var fields = new Dictionary<string, string[]>
        {
            // Whoever knows the id itself could log in with it.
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
        try
        {
            if (Profile.current is { } profile)
                isPayer = Describe(profile, fields);
        }
        catch (Exception failure)
        {
            // Who asks for help may have a damaged game.
            Log.Exception(failure);
        }
        return new()
        {
            ["font"] = "fonts/Support-Regular.ttf",
            ["hs-custom-metadata"] = new Dictionary<string, object> { ["hs-tags"] = (string[])["android", .. GetLocaleTag(), "corvane", .. tags, isPayer ? "payer" : "non-payer"] },
            ["hs-custom-issue-field"] = fields,
            ["screenOrientation"] = SCREEN_ORIENTATION_SENSOR_LANDSCAPE,
            ["showConversationResolutionQuestion"] = "yes",
            ["enableContactUs"] = "always",
        };
    }

    static string[] GetLocaleTag() => Locale.current is { } locale ? [locale.isoCode] : [];

    /// <returns>Whether the player has ever paid.</returns>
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
