namespace Corvane;

/// <summary>How far a request has come on the client.</summary>
public enum RequestState
{
    None = 0,
    InQueue = 1,
    Running = 2,

    /// <summary>Predicted, or answered by the server.</summary>
    Completed = 3,

    /// <summary>The server's answer has arrived.</summary>
    Approved = 4,

    Error = 5,
}
