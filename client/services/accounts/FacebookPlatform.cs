using Corvane.Gui.Shell;
using Corvane.Network;

namespace Corvane.Services;

/// <summary>Signs players in with Facebook. Release builds also report purchases and new levels to Facebook.</summary>
public sealed class FacebookPlatform(IFacebookService service) : SocialPlatform(SocialType.Facebook)
{
    /// <summary>The connection to Facebook, or null if this platform doesn't support it.</summary>
    public static IFacebookService? Service { get; set; }

    public override bool IsInitialized => base.IsInitialized && service.IsInitialized;

    /// <summary>Whether the player is still signed in. Facebook can sign the player out at any time.</summary>
    public override bool IsLoggedIn => base.IsLoggedIn && service.IsLoggedIn;

    protected override async Task<bool> InitInternal()
    {
        if (service.IsInitialized)
            return true;
        var done = Await.Callback(out var callback);
        service.Init(callback);
        await done;
        return service.IsInitialized;
    }

    protected override Task<ISocialInfo?> SilentLogIn() =>
        service.IsLoggedIn ? Ask(service.RefreshAccessToken, OnSilentLogInError) : Task.FromResult<ISocialInfo?>(null);

    protected override Task<ISocialInfo?> LogInInternal() => Ask(callback => service.LogIn(["public_profile", "email"], callback), OnLogInError);

    protected override Task<Result> LogOutInternal()
    {
        service.LogOut();
        return Task.FromResult(Result.Success);
    }

    protected override void OnInitComplete()
    {
        EventManager.Instance.AddHandler<IAPManager.PurchaseComplete>(LogPurchaseEvent, ensureOnce: true);
        EventManager.Instance.AddHandler<AchievedLevel>(LogLevelUpEvent, ensureOnce: true);
        Report("ActivateApp", service.ActivateApp);
    }

    /// <summary>Sends a login request. Returns the player's account, or null if the player has cancelled the login or an error has occurred.</summary>
    static async Task<ISocialInfo?> Ask(Action<Action<IFacebookService.LoginResult>> request, Action<string> onError)
    {
        var done = Await.Callback<IFacebookService.LoginResult>(out var callback);
        request(callback);
        var answer = await done;
        if (answer.Error is { } error)
            onError(error);
        return answer is { Error: null, UserId: { } user } ? new SocialInfo(user) : null;
    }

    void LogPurchaseEvent(IAPManager.PurchaseComplete purchase) => Report(
        $"LogAppEvent.Purchased: {purchase.USDCost} ({purchase.Product.ProductId})",
        () => service.LogAppEvent("fb_mobile_purchase", purchase.USDCost, new Dictionary<string, object>
        {
            ["fb_currency"] = "USD",
            ["fb_content_id"] = purchase.Product.ProductId
        }));

    void LogLevelUpEvent(AchievedLevel level) => Report(
        $"LogAppEvent.AchievedLevel: {level.Level}", () => service.LogAppEvent("fb_mobile_level_achieved", level.Level));

    /// <summary>Reports an event to Facebook. Other builds than the release only log it.</summary>
    void Report(string description, Action send)
    {
        if (!service.IsInitialized)
            return;
        if (AppVersion.IsRelease)
            send();
        else
            Log.Info($"Facebook {description}");
    }

    sealed record SocialInfo(string UserId) : ISocialInfo;
}
