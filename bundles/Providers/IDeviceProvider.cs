namespace Corvane;

/// <summary>Provides information about the device to the bundle system.</summary>
public interface IDeviceProvider
{
    /// <summary>Returns the free space for files, in bytes.</summary>
    ulong GetAvailableSpace();
}
