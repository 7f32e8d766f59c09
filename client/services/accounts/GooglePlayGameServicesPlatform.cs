namespace Corvane.Services;

/// <summary>Signs players in with Google Play Games. They can only sign out in the settings of the device, not in the game.</summary>
public sealed class GooglePlayGameServicesPlatform(IPlayGamesService service) : SocialPlatform(SocialType.GooglePlayGameServices)
{
    /// <summary>The connection to Google Play Games, or null if this platform doesn't support it.</summary>
    public static IPlayGamesService? Service { get; set; }

    public override bool CanLogOut => false;

    /// <summary>Does nothing: players can't sign out in the game, so the account stays linked to the town.</summary>
    public override Task Unlink() => Task.CompletedTask;

    protected override Task<bool> InitInternal()
    {
        service.Activate();
        return Task.FromResult(true);
    }

    protected override Task<ISocialInfo?> SilentLogIn() => Authenticate(interactive: false, OnSilentLogInError);

    protected override Task<ISocialInfo?> LogInInternal() => Authenticate(interactive: true, OnLogInError);

    protected override Task<Result> LogOutInternal() => Task.FromResult(Result.Fail);

    /// <param name="interactive">Whether the service may show a dialog.</param>
    async Task<ISocialInfo?> Authenticate(bool interactive, Action<string> onError)
    {
        if (service.IsAuthenticated)
            return new GooglePlaySocialInfo(service.UserId);
        var answer = Await.Callback<IPlayGamesService.SignInStatus>(out var callback);
        service.Authenticate(interactive, callback);
        var status = await answer;
        if (status == IPlayGamesService.SignInStatus.InternalError)
            onError("Internal Error");
        // The ID is masked, because anybody could open the player's town with it.
        if (interactive)
            Log.Info($"Google Play Game Services Authenticate: status {status} {Secrets.Mask(service.UserId)}");
        return status == IPlayGamesService.SignInStatus.Success ? new GooglePlaySocialInfo(service.UserId) : null;
    }

    sealed record GooglePlaySocialInfo(string UserId) : ISocialInfo;
}
