namespace Corvane;

/// <summary>The state of a request on the client.</summary>
public enum RequestState
{
    None = 0,
    InQueue = 1,
    Running = 2,

    /// <summary>The request has a response, which may still be a prediction.</summary>
    Completed = 3,

    /// <summary>The server has responded, so the result is final.</summary>
    Approved = 4,

    Error = 5,
}
