using Corvane.Network;

namespace Corvane.Services;

/// <summary>A support chat. To add one, implement this interface, set <see cref="HelpshiftSupport.Service"/>, and add its key to AppVersion.json.</summary>
public interface ISupportService
{
    /// <summary>Prepares the chat. Called once, before all other methods.</summary>
    void Install(SupportChatSettings settings, IReadOnlyDictionary<string, string> options);

    void SetTheme(string name);

    /// <summary>Adds a line to the log that the support can read.</summary>
    void Log(string tag, string line);

    /// <param name="code">The two-letter code of the language.</param>
    void SetLanguage(string code);

    /// <summary>Opens the page of frequent questions, where the player can also start a conversation. Completes when the player has closed the chat.</summary>
    /// <param name="options">The chat's settings, and data about the player for the support team. <see cref="HelpshiftSupport"/> creates them.</param>
    Task ShowFAQs(IReadOnlyDictionary<string, object> options);

    /// <summary>Opens a new message to the support. Completes when the player has closed the chat.</summary>
    /// <param name="options">The same as for <see cref="ShowFAQs"/>, and the first text of the message, which the player can change.</param>
    Task ShowConversation(IReadOnlyDictionary<string, object> options);
}
