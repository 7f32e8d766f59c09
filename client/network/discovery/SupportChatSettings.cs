namespace Corvane.Network;

/// <summary>Settings for the support chat. Without a key, there is no chat.</summary>
public sealed class SupportChatSettings
{
    public string Key { get; set; } = "";

    public string Domain { get; set; } = "";

    public string AppId { get; set; } = "";
}
