using Corvane.Contracts;

namespace Corvane;

// Analytics events about the player's account and settings. The names of their values can't be changed, because existing reports depend on them.
public sealed partial class AnalyticsEvent
{
    const string DetailsKey = "details";

    public static AnalyticsEvent Visit() => Create(DetailType.Visit).AddPlayerDetails();

    public static AnalyticsEvent SessionStart(string? systemInfo, string? languageISO) => Create(DetailType.SessionStart)
        .AddData(DetailsKey, systemInfo)
        .AddData("step", languageISO);

    /// <summary>Creates the analytics event to send when the player has received the gift for players who installed the game from Huawei's store.</summary>
    public static AnalyticsEvent HuaweiGiftWindow(string systemInfo) => Create(DetailType.HuaweiGiftWindow).AddData(DetailsKey, systemInfo);

    public static AnalyticsEvent LanguageChange(string? from, string? to) => Create(DetailType.LanguageChange)
        .AddData("source_id", from)
        .AddData("source", to);

    public static AnalyticsEvent ChangeAvatar(ItemId avatar, ItemId previous) => Create(DetailType.ChangeAvatar)
        .AddData("item_id", avatar)
        .AddData("source_id", previous);

    /// <summary>Creates the analytics event to send when the player can't log in with an account of another service.</summary>
    public static AnalyticsEvent AccountAuthError(AuthPlatform platform, string error) => Create(DetailType.AccountAuthError)
        .AddData("source", platform)
        .AddData("error_code", error);

    /// <summary>Creates the analytics event to send when an account has been linked to a profile.</summary>
    /// <param name="conflict">Whether the account opened another profile before.</param>
    /// <param name="tokens">All accounts and devices that open the profile now.</param>
    public static AnalyticsEvent LinkProfile(AuthPlatform platform, string profileId, long innerId, bool conflict, IEnumerable<TokenInfo> tokens) =>
        Create(DetailType.LinkProfile)
            .AddData("source", platform)
            .AddData("source_id", profileId)
            .AddData("source_extra", conflict ? 1 : 0)
            .AddPlayer(innerId, tokens);

    /// <summary>Creates the analytics event to send when an account has been unlinked from a profile.</summary>
    /// <param name="tokens">The accounts and devices that still open the profile.</param>
    public static AnalyticsEvent UnlinkProfile(AuthPlatform platform, string profileId, long innerId, IEnumerable<TokenInfo> tokens) =>
        Create(DetailType.UnlinkProfile)
            .AddData("source", platform)
            .AddData("source_id", profileId)
            .AddPlayer(innerId, tokens);

    /// <summary>Creates the analytics event to send for each step that the player takes in the dialog for deleting the account.</summary>
    /// <param name="step">The name of the step.</param>
    /// <param name="result">The player's answer.</param>
    /// <param name="id">The number of the step.</param>
    public static AnalyticsEvent DeleteProfile(string? step, string? result, int id, long innerId, IEnumerable<TokenInfo>? tokens) =>
        Create(DetailType.DeleteProfile)
            .AddData("step", step)
            .AddData("result", result)
            .AddData("id", id)
            .AddPlayer(innerId, tokens ?? []);

    /// <summary>Adds the short id that the player sees in the game, and the tokens of the accounts and devices that open the profile.</summary>
    /// <remarks>Anybody who has a token can log in as the player. So events with tokens must be listed in <see cref="IsSecret"/>.</remarks>
    AnalyticsEvent AddPlayer(long innerId, IEnumerable<TokenInfo> tokens) => this
        .AddData("action_id", InnerIdConverter.ToString(innerId))
        .AddData(DetailsKey, AnalyticsTokenInfo.SerializeToString(tokens));

    /// <summary>Returns whether logs must not show the value with this name.</summary>
    bool IsSecret(string key) => key == DetailsKey && _data.GetValueOrDefault(DetailTypeKey) is
        nameof(DetailType.LinkProfile) or nameof(DetailType.UnlinkProfile) or nameof(DetailType.DeleteProfile);
}
