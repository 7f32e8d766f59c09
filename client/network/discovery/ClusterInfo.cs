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

    /// <summary>Of a remote cluster the one stand to use, whatever its case; empty takes any. Of the embedded server its name.</summary>
    public string Stand = "";
}
