namespace Corvane;

/// <summary>One frame of the network protocol.</summary>
public sealed class TransportMessage
{
    public SharedMessage? Message;
    public ProfilingMessage? ProfilingMessage;
}

public enum ProtocolVersion : uint
{
    Ver1_0 = 1,
}

/// <summary>A server's measurements about the handling of a message.</summary>
public sealed class ProfilingMessage
{
    public ProtocolVersion Version;
    public int Seed;
    public string? Route;
    public uint ExecutionTime;
}
