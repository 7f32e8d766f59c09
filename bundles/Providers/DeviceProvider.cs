namespace Corvane;

/// <summary>Provides information about the device on which the game runs.</summary>
public sealed class DeviceProvider : IDeviceProvider
{
    public ulong GetAvailableSpace() => (ulong)App.Platform.Device.FreeStorage;
}
