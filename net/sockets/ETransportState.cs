namespace Corvane;

public enum ETransportState
{
    /// <summary>The connection was never opened.</summary>
    None = 0,
    Connecting = 1,
    Open = 2,

    /// <summary>One side has started to close the connection.</summary>
    Closing = 3,
    Closed = 4,
}
