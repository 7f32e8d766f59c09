namespace Corvane.Services;

/// <summary>What the game asks of Facebook. Who brings the game to a device where it can be reached gives it to <see cref="FacebookPlatform.Service"/>.</summary>
public interface IFacebookService
{
    bool IsInitialized { get; }
    bool IsLoggedIn { get; }

    /// <param name="done">Called once, whether it worked or not.</param>
    void Init(Action done);

    /// <summary>Asks for a new token of the account that is signed in.</summary>
    void RefreshAccessToken(Action<LoginResult> done);

    void LogIn(string[] permissions, Action<LoginResult> done);
    void LogOut();

    /// <summary>Counts a start of the game.</summary>
    void ActivateApp();

    /// <summary>Tells whose advertisements brought the player how far they have come.</summary>
    void LogAppEvent(string name, float value, IReadOnlyDictionary<string, object>? parameters = null);

    /// <summary>How a login ended.</summary>
    /// <param name="UserId">Null when the player has changed their mind, or when there is an error.</param>
    /// <param name="Error">Null when there was none.</param>
    public sealed record LoginResult(string? UserId, string? Error = null);
}
