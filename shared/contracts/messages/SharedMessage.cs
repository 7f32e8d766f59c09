namespace Corvane;

/// <summary>One request or one reply.</summary>
public sealed class SharedMessage
{
    /// <summary>The client's number of the request; a reply repeats it.</summary>
    public int Id;

    public MessageRoute? Route;

    /// <summary>The request or its answer, as one BSON document.</summary>
    public byte[]? Data;

    /// <summary>Seconds since 1970: the client's game time on a request, the server's real time on a reply.</summary>
    public int GameSessionTime;

    /// <summary>Hash of the profile before the request.</summary>
    public string? PreHash;

    /// <summary>Hash of the profile after the request.</summary>
    public string? PostHash;

    /// <summary>On a reply: the modules that changed, or the whole profile after authorisation.</summary>
    public ProfileData? ProfileData;

    public SharedError? Error;

    public bool IsOk => Error == null;
}
