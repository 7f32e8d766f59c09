namespace Corvane.Services;

/// <summary>Signs players in with Google Play Games. They can only sign out in the settings of the device, not in the game.</summary>
public sealed class GooglePlayGameServicesPlatform(IPlayGamesService service) : SocialPlatform
{
    /// <summary>The connection to Google Play Games, or null if this platform doesn't support it.</summary>
    public static IPlayGamesService? Service { get; set; }

    public override SocialType Type => SocialType.GooglePlayGameServices;

    public override bool CanLogOut => false;

    /// <summary>Does nothing: players can't sign out in the game, so the account stays linked to the town.</summary>
    public override Task Unlink() => Task.CompletedTask;

    protected override Task<bool> InitInternal()
    {
        service.Activate();
        return Task.FromResult(true);
    }

    protected override async Task<ISocialInfo?> SilentLogIn()
    {
        if (service.IsAuthenticated)
            return new GooglePlaySocialInfo(service.UserId);
        var status = await Authenticate(interactive: false);
        if (status == IPlayGamesService.SignInStatus.InternalError)
            OnSilentLogInError("Internal Error");
        return Read(status);
    }

    protected override async Task<ISocialInfo?> LogInInternal()
    {
        if (service.IsAuthenticated)
            return new GooglePlaySocialInfo(service.UserId);
        var status = await Authenticate(interactive: true);
        if (status == IPlayGamesService.SignInStatus.InternalError)
            OnLogInError("Internal Error");
        // The ID is masked, because anybody could open the player's town with it.
        Log.Info($"Google Play Game Services Authenticate: status {status} {Secrets.Mask(service.UserId)}");
        return Read(status);
    }

    protected override Task<Result> LogOutInternal() => Task.FromResult(Result.Fail);

    async Task<IPlayGamesService.SignInStatus> Authenticate(bool interactive)
    {
        var answer = Await.Callback<IPlayGamesService.SignInStatus>(out var callback);
        service.Authenticate(interactive, callback);
        return await answer;
    }

    GooglePlaySocialInfo? Read(IPlayGamesService.SignInStatus status) => status == IPlayGamesService.SignInStatus.Success ? new(service.UserId) : null;

    sealed record GooglePlaySocialInfo(string UserId) : ISocialInfo;
}
