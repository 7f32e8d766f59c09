using Corvane.Network;

namespace Corvane.Services;

/// <summary>A chat with the support. To add one to a platform, implement this interface and set <see cref="HelpshiftSupport.Service"/>.</summary>
public interface ISupportService
{
    void Install(SupportChatSettings settings, IReadOnlyDictionary<string, string> options);

    void SetTheme(string name);

    /// <summary>Adds a line to the log that the support can read.</summary>
    void Log(string tag, string line);

    /// <param name="code">The two-letter code of the language.</param>
    void SetLanguage(string code);

    /// <summary>Opens the chat's page of frequent questions and answers. The player can start a conversation from there.</summary>
    /// <returns>A task that completes when the player has closed the chat.</returns>
    Task ShowFAQs(IReadOnlyDictionary<string, object> options);

    /// <inheritdoc cref="ShowFAQs"/>
    Task ShowConversation(IReadOnlyDictionary<string, object> options);
}
