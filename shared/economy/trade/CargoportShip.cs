namespace Corvane;

[SharedSerializable]
public sealed class CargoportShip
{
    public CargoportItem[] required { get; internal set; } = [];

    public CargoportItem[] award { get; internal set; } = [];

    /// <summary>When the ship comes back; null while it is being loaded.</summary>
    public Timestamp finishTime { get; internal set; }

    public Timestamp generated { get; internal set; }
}
