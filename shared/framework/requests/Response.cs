namespace Corvane;

/// <summary>The base class of everything that requests return.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public abstract class Response
{
    /// <summary>Prepares the response before the request fills it.</summary>
    public virtual void ResponsePreProcess() { }

    /// <summary>Completes the response after the request has filled it.</summary>
    public virtual void ResponsePostProcess() { }
}
