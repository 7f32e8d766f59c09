namespace Corvane.Contracts;

/// <summary>A message between the backend's administration tool and the shared logic.</summary>
public interface IAdminSharedMessage
{
    bool IsOk { get; }
    string? Error { get; set; }
    string? RawData { get; set; }
    AdminMessageRoute? Route { get; set; }
}

/// <summary>A request of the backend's administration tool about one player, or the response to it.</summary>
public sealed class PlayerAdminSharedMessage : IAdminSharedMessage
{
    public bool IsOk => string.IsNullOrWhiteSpace(Error);
    public string? Error { get; set; }
    public string? RawData { get; set; }
    public AdminMessageRoute? Route { get; set; }
    public string? PlayerId { get; set; }
    public StringVersion? Version { get; set; }
}

/// <summary>A request of the backend's administration tool about the whole game, or the response to it.</summary>
public sealed class GlobalAdminSharedMessage : IAdminSharedMessage
{
    public bool IsOk => string.IsNullOrWhiteSpace(Error);
    public string? Error { get; set; }
    public string? RawData { get; set; }
    public AdminMessageRoute? Route { get; set; }
    public string? Version { get; set; }
}

public sealed class PlayerAdminSharedResultMessage
{
    public PlayerAdminSharedMessage? Message { get; set; }
    public PlayerAdminUpdateResult? Result { get; set; }
}

/// <summary>The changes that an admin message has made to the player's profile, or the error.</summary>
public sealed class PlayerAdminUpdateResult
{
    public ProfileData? ProfileData { get; set; }
    public SharedError? Error { get; set; }
    public bool IsOk => Error == null;
}
