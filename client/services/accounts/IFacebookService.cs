namespace Corvane.Services;

/// <summary>The functions of Facebook. To support it, set <see cref="FacebookPlatform.Service"/>. The built-in server refuses its accounts.</summary>
public interface IFacebookService
{
    bool IsInitialized { get; }
    bool IsLoggedIn { get; }

    /// <param name="done">Called once, even if the preparation has failed.</param>
    void Init(Action done);

    /// <summary>Requests a new token for the account that is signed in.</summary>
    void RefreshAccessToken(Action<LoginResult> done);

    void LogIn(string[] permissions, Action<LoginResult> done);
    void LogOut();

    /// <summary>Reports that the game has started.</summary>
    void ActivateApp();

    /// <summary>Reports an event, such as a purchase, to measure the success of advertisements.</summary>
    void LogAppEvent(string name, float value, IReadOnlyDictionary<string, object>? parameters = null);

    /// <param name="UserId">The ID of the account. Null if the player has cancelled the login, or if an error has occurred.</param>
    public sealed record LoginResult(string? UserId, string? Error = null);
}
