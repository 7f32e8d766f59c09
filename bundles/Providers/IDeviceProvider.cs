namespace Corvane;

/// <summary>Gives the bundle system information about the device.</summary>
public interface IDeviceProvider
{
    /// <summary>Returns the free space for files, in bytes.</summary>
    ulong GetAvailableSpace();
}
