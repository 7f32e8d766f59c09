using Corvane.Contracts;

namespace Corvane;

// Analytics events about the player's account and settings.
public sealed partial class AnalyticsEvent
{
    const string DetailsKey = "details";

    /// <summary>Whether the details contain the tokens with which the player logs in. Logs must not show them.</summary>
    bool HasTokensInDetails => _data.TryGetValue(DetailTypeKey, out object? type) &&
        type is nameof(DetailType.LinkProfile) or nameof(DetailType.UnlinkProfile) or nameof(DetailType.DeleteProfile);

    public static AnalyticsEvent Visit() => Create(DetailType.Visit).AddData("details", AnalyticsPlayerDetails.ToJsonString());

    public static AnalyticsEvent SessionStart(string? systemInfo, string? languageISO) => Create(DetailType.SessionStart)
        .AddData("details", systemInfo)
        .AddData("step", languageISO);

    /// <summary>Creates the analytics event to send when the player has received the gift for players who installed the game from Huawei's store.</summary>
    public static AnalyticsEvent HuaweiGiftWindow(string systemInfo) => Create(DetailType.HuaweiGiftWindow).AddData("details", systemInfo);

    public static AnalyticsEvent LanguageChange(string? from, string? to) => Create(DetailType.LanguageChange)
        .AddData("source_id", from)
        .AddData("source", to);

    public static AnalyticsEvent ChangeAvatar(ItemId avatar, ItemId previous) => Create(DetailType.ChangeAvatar)
        .AddData("item_id", avatar)
        .AddData("source_id", previous);

    /// <summary>Creates the analytics event to send when the player can't log in with an account of another service.</summary>
    public static AnalyticsEvent AccountAuthError(AuthPlatform platform, string error) =>
        Create(DetailType.AccountAuthError).AddData("source", platform).AddData("error_code", error);

    public static AnalyticsEvent LinkProfile(AuthPlatform platform, string profileId, long innerId, bool conflict,
        IEnumerable<TokenInfo> tokens) => Create(DetailType.LinkProfile)
        .AddData("source", platform)
        .AddData("source_id", profileId)
        .AddData("source_extra", conflict ? 1 : 0)
        .AddData("action_id", InnerIdConverter.ToString(innerId))
        .AddData(DetailsKey, AnalyticsTokenInfo.SerializeToString(tokens));

    public static AnalyticsEvent UnlinkProfile(AuthPlatform platform, string profileId, long innerId, IEnumerable<TokenInfo> tokens) =>
        Create(DetailType.UnlinkProfile)
            .AddData("source", platform)
            .AddData("source_id", profileId)
            .AddData("action_id", InnerIdConverter.ToString(innerId))
            .AddData(DetailsKey, AnalyticsTokenInfo.SerializeToString(tokens));

    public static AnalyticsEvent DeleteProfile(string? step, string? result, int id, long innerId, IEnumerable<TokenInfo>? tokens) =>
        Create(DetailType.DeleteProfile)
            .AddData("step", step)
            .AddData("result", result)
            .AddData("id", id)
            .AddData("action_id", InnerIdConverter.ToString(innerId))
            .AddData(DetailsKey, AnalyticsTokenInfo.SerializeToString(tokens ?? []));
}
