namespace Corvane.Network;

/// <summary>What the chat with those who help players knows the game by. Without a key there is none.</summary>
public sealed class SupportChatSettings
{
    public string Key { get; set; } = "";

    public string Domain { get; set; } = "";

    public string AppId { get; set; } = "";
}
