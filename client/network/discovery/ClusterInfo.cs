namespace Corvane.Network;

public enum ServerType
{
    Embed = 0,
    Remote = 1,
}

/// <summary>A group of servers that this build may use.</summary>
public sealed class ClusterInfo
{
    public ServerType Type;

    /// <summary>The web address at which a remote cluster lists its servers.</summary>
    public string AnnounceURL = "";

    /// <summary>The name of the only stand (a set of servers) that may be used, or empty to allow all. The built-in server gets this name.</summary>
    /// <remarks>Upper and lower case make no difference.</remarks>
    public string Stand = "";
}
