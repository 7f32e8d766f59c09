namespace Corvane.Network;

/// <summary>Settings for the chat to which developers send bug reports.</summary>
public sealed class ReportChatSettings
{
    /// <summary>The address of the chat service, with its protocol but without a slash at the end.</summary>
    public string Host { get; set; } = "";

    public string Token { get; set; } = "";
    public string Channel { get; set; } = "";
}
