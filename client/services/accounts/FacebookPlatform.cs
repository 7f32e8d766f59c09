using Corvane.Gui.Shell;
using Corvane.Network;

namespace Corvane.Services;

/// <summary>Signs players in with Facebook. Release builds also report purchases and new levels to Facebook.</summary>
public sealed class FacebookPlatform(IFacebookService service) : SocialPlatform
{
    /// <summary>The connection to Facebook, or null if this platform doesn't support it.</summary>
    public static IFacebookService? Service { get; set; }

    public override SocialType Type => SocialType.Facebook;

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

    protected override async Task<ISocialInfo?> SilentLogIn()
    {
        if (!service.IsLoggedIn)
            return null;
        var answer = Await.Callback<IFacebookService.LoginResult>(out var callback);
        service.RefreshAccessToken(callback);
        return Read(await answer, OnSilentLogInError);
    }

    protected override async Task<ISocialInfo?> LogInInternal()
    {
        var answer = Await.Callback<IFacebookService.LoginResult>(out var callback);
        service.LogIn(["public_profile", "email"], callback);
        return Read(await answer, OnLogInError);
    }

    protected override Task<Result> LogOutInternal()
    {
        service.LogOut();
        return Task.FromResult(Result.Success);
    }

    protected override void OnInitComplete()
    {
        EventManager.Instance.AddHandler<IAPManager.PurchaseComplete>(LogPurchaseEvent, ensureOnce: true);
        EventManager.Instance.AddHandler<AchievedLevel>(LogLevelUpEvent, ensureOnce: true);
        if (AppVersion.IsRelease)
            service.ActivateApp();
        else
            Log.Info("Facebook ActivateApp");
    }

    static SocialInfo? Read(IFacebookService.LoginResult answer, Action<string> onError)
    {
        if (answer.Error is { } error)
            onError(error);
        return answer is { Error: null, UserId: { } user } ? new(user) : null;
    }

    void LogPurchaseEvent(IAPManager.PurchaseComplete purchase)
    {
        if (!service.IsInitialized)
            return;
        if (AppVersion.IsRelease)
            service.LogAppEvent("fb_mobile_purchase", purchase.USDCost, new Dictionary<string, object>
            {
                ["fb_currency"] = "USD",
                ["fb_content_id"] = purchase.Product.ProductId
            });
        else
            Log.Info($"Facebook LogAppEvent.Purchased: {purchase.USDCost} ({purchase.Product.ProductId})");
    }

    void LogLevelUpEvent(AchievedLevel level)
    {
        if (!service.IsInitialized)
            return;
        if (AppVersion.IsRelease)
            service.LogAppEvent("fb_mobile_level_achieved", level.Level);
        else
            Log.Info($"Facebook LogAppEvent.AchievedLevel: {level.Level}");
    }

    sealed record SocialInfo(string UserId) : ISocialInfo;
}
