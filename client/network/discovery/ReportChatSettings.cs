namespace Corvane.Network;

/// <summary>The chat service in which developers read reports of faults.</summary>
public sealed class ReportChatSettings
{
    /// <summary>With its protocol, without a slash at the end.</summary>
    public string Host { get; set; } = "";

    public string Token { get; set; } = "";
    public string Channel { get; set; } = "";
}
