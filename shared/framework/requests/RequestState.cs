namespace Corvane;

/// <summary>The state of a request on the client.</summary>
public enum RequestState
{
    None = 0,
    InQueue = 1,
    Running = 2,

    /// <summary>The client has predicted the request, or the server has responded.</summary>
    Completed = 3,

    /// <summary>The server has responded.</summary>
    Approved = 4,

    Error = 5,
}
