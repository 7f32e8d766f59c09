using Corvane.Network;

namespace Corvane.Services;

/// <summary>A chat with those who help players. Who brings the game to a device that has one gives it to <see cref="HelpshiftSupport.Service"/>.</summary>
public interface ISupportService
{
    void Install(SupportChatSettings settings, IReadOnlyDictionary<string, string> options);

    void SetTheme(string name);

    /// <summary>Adds a line to what the helpers see of the player's log.</summary>
    void Log(string tag, string line);

    /// <param name="code">Two letters.</param>
    void SetLanguage(string code);

    /// <summary>Shows answers to frequent questions, and from there a way to ask.</summary>
    /// <returns>Ends when the player leaves it.</returns>
    Task ShowFAQs(IReadOnlyDictionary<string, object> options);

    /// <summary>Begins a new conversation.</summary>
    /// <inheritdoc cref="ShowFAQs"/>
    Task ShowConversation(IReadOnlyDictionary<string, object> options);
}
