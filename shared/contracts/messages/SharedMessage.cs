namespace Corvane;

/// <summary>A message between client and server: a request or the reply to it.</summary>
public sealed class SharedMessage
{
    /// <summary>The number that the client has given to the request. The reply has the same number, but errors can have 0 instead.</summary>
    public int Id;

    public MessageRoute? Route;

    /// <summary>The request or its response, as a BSON document.</summary>
    public byte[]? Data;

    /// <summary>The time in seconds since 1970: the client's game time in a request, the server's time in a reply.</summary>
    public int GameSessionTime;

    /// <summary>The id of the profile's state before the request. The server compares it with its own and logs a difference.</summary>
    public string? PreHash;

    /// <summary>A new random id for the profile's state after the request. The next request sends it as <see cref="PreHash"/>.</summary>
    public string? PostHash;

    /// <summary>In a reply, the modules that have changed. In the reply to a login, the whole profile.</summary>
    public ProfileData? ProfileData;

    public SharedError? Error;

    public bool IsOk => Error == null;
}
