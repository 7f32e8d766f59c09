namespace Corvane.Services;

/// <summary>The functions of Google Play Games that the game uses.</summary>
/// <remarks>To support it, implement them and set <see cref="GooglePlayGameServicesPlatform.Service"/>. The built-in server refuses its accounts.</remarks>
public interface IPlayGamesService
{
    public enum SignInStatus
    {
        Success = 0,
        InternalError = 1,
        Canceled = 2,
    }

    bool IsAuthenticated { get; }

    string UserId { get; }

    void Activate();

    /// <summary>Signs the player in.</summary>
    /// <param name="interactive">Whether the service may show a dialog to the player.</param>
    /// <param name="done">Called once with the result.</param>
    void Authenticate(bool interactive, Action<SignInStatus> done);
}
