namespace Corvane;

/// <summary>The base class of everything that requests return.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public abstract class Response
{
    /// <summary>Prepares the response before the request fills it.</summary>
    public virtual void ResponsePreProcess() { }

    /// <summary>Called after the request has run, to add data that was collected meanwhile, such as the rewards.</summary>
    public virtual void ResponsePostProcess() { }
}
