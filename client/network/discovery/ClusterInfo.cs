namespace Corvane.Network;

public enum ServerType
{
    /// <summary>The built-in server.</summary>
    Embed = 0,
    Remote = 1,
}

/// <summary>A group of servers that this build may use.</summary>
public sealed class ClusterInfo
{
    public ServerType Type;

    /// <summary>The web address at which a remote cluster lists its servers.</summary>
    public string AnnounceURL = "";

    /// <summary>The name of the only stand of a remote cluster that may be used, regardless of upper and lower case. Empty allows all. For the built-in server, this is its name.</summary>
    public string Stand = "";
}
