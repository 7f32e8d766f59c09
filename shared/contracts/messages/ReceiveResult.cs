namespace Corvane;

/// <summary>A message that was received from a socket.</summary>
public sealed class ReceiveResult(byte[] data) : IDisposable
{
    /// <summary>The content of the message, or null after disposal.</summary>
    public byte[]? Data { get; private set; } = data;

    public void Dispose() => Data = null;
}
