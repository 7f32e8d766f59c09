using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>Binds one profile to the handling of one command, also across everything that the command awaits.</summary>
public class ProfileScope : SynchronizationContext, IDisposable
{
    /// <summary>The scope that the running thread works in.</summary>
    public new static ProfileScope? Current => SynchronizationContext.Current as ProfileScope;

    /// <summary>The command's answer in its stored form.</summary>
    public IByteBuffer? response { get; set; }

    public void Dispose() => throw new NotImplementedException();
}
