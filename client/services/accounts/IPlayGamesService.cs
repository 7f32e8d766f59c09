namespace Corvane.Services;

/// <summary>What the game asks of Google Play Games. Who brings the game to a device that has it gives it to <see cref="GooglePlayGameServicesPlatform.Service"/>.</summary>
public interface IPlayGamesService
{
    public enum SignInStatus
    {
        Success = 0,
        InternalError = 1,
        Canceled = 2,
    }

    bool IsAuthenticated { get; }

    /// <summary>The player who is signed in.</summary>
    string UserId { get; }

    void Activate();

    /// <param name="interactive">The player may be asked.</param>
    /// <param name="done">Called once.</param>
    void Authenticate(bool interactive, Action<SignInStatus> done);
}
