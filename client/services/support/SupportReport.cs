using System.Globalization;
using Corvane.Network;

namespace Corvane.Services;

/// <summary>The data about the player and the device that the support team receives with a message.</summary>
sealed class SupportReport
{
    /// <summary>The chat's names for fields with one line and with several lines.</summary>
    const string SingleLine = "sl", ManyLines = "ml";

    /// <param name="exception">The error because of which the player needs help, or null.</param>
    public SupportReport(string language, Exception? exception)
    {
        // The ID is masked, because anybody could log in as the player with it.
        Add("platform_id", Secrets.Mask(Connection.DeviceId));
        Add("in_game_language", language);
        Add("device_language", new CultureInfo(App.Platform.Device.Language).EnglishName);
        // The plus sign belongs to the format of this field. Negative offsets have a minus sign after it.
        Add("time_zone", $"UTC +{TimeZoneInfo.Local.GetUtcOffset(DateTimeOffset.Now)}");
        Add("version", AppVersion.App.GetFullVersion());
        if (exception != null)
        {
            Add("exception", $"{exception.GetType().Name} {exception.Message}");
            Add("exception_stack", SharedUtils.GetStackTrace(exception), ManyLines);
        }
        // If the profile is damaged, send the report without it, because the player may need help with just that.
        if (Profile.current is { } profile)
            Guard.Run(() => AddProfile(profile));
    }

    /// <summary>The fields by name. Each consists of its type and its value.</summary>
    public Dictionary<string, string[]> Fields { get; } = [];

    /// <summary>Whether the player has ever paid real money. False if the profile is missing or damaged.</summary>
    public bool IsPayer { get; private set; }

    void Add(string name, string? value, string type = SingleLine) => Fields[name] = [type, value ?? ""];

    void AddProfile(Profile profile)
    {
        Add("player_id", profile.id);
        Add("profile_language", Status.InstanceReadonly.langISO);
        using var state = new MemoryStream();
        Helpers.SerializeProfileData(profile.DumpProfile(), state);
        Add("state", Convert.ToBase64String(state.GetBuffer(), 0, (int)state.Length), ManyLines);
        IsPayer = Payments.InstanceReadonly.ltv > 0;
    }
}
