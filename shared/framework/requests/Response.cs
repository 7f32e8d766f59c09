namespace Corvane;

/// <summary>The typed answer of a request.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public abstract class Response
{
    /// <summary>Prepares the answer before the request fills it.</summary>
    public virtual void ResponsePreProcess() { }

    /// <summary>Finishes the answer after the request filled it.</summary>
    public virtual void ResponsePostProcess() { }
}
