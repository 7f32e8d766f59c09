namespace Corvane;

public enum ETransportState
{
    /// <summary>Never connected.</summary>
    None = 0,
    Connecting = 1,
    Open = 2,

    /// <summary>One side has said goodbye.</summary>
    Closing = 3,
    Closed = 4,
}
