namespace Corvane;

/// <summary>One received socket message.</summary>
public sealed class ReceiveResult(byte[] data) : IDisposable
{
    /// <summary>None once it is disposed.</summary>
    public byte[]? Data { get; private set; } = data;

    public void Dispose() => Data = null;
}
