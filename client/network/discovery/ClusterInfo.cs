namespace Corvane.Network;

public enum ServerType
{
    /// <summary>The server inside the game.</summary>
    Embed = 0,
    Remote = 1,
}

/// <summary>Servers that this build may play on.</summary>
public sealed class ClusterInfo
{
    public ServerType Type;

    /// <summary>Where a remote cluster lists its servers.</summary>
    public string AnnounceURL = "";

    /// <summary>The only stand of a remote cluster that may be used, in any case of letters; if it is empty, all may. For the embedded server it is the name.</summary>
    public string Stand = "";
}
