namespace Corvane;

/// <summary>What the bundle system must know about the device.</summary>
public interface IDeviceProvider
{
    /// <summary>Bytes left for files.</summary>
    ulong GetAvailableSpace();
}
