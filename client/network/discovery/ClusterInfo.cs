namespace Corvane.Network;

/// <summary>Whether a server is built into the game (Embed), or is reached over the internet (Remote).</summary>
public enum ServerType
{
    Embed = 0,
    Remote = 1,
}

/// <summary>The built-in server or a group of remote servers, as listed in <c>AppVersion.json</c>. The build uses no others.</summary>
public sealed class ClusterInfo
{
    public ServerType Type;

    /// <summary>The web address at which a remote cluster lists its servers.</summary>
    public string AnnounceURL = "";

    /// <summary>The only stand (a set of servers) that may be used, or empty to allow all. Case doesn't matter. The built-in server gets this name.</summary>
    public string Stand = "";
}
