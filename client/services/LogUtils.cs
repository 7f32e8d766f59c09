using Corvane.Network;
using Corvane.Shell;

namespace Corvane.Services;

/// <summary>Reports errors to the server, with data about this device that may help to find their cause. Can be called from any thread.</summary>
public static class LogUtils
{
    public static void SendError(string condition, string trace) => VornSchedule.ExecuteInMainThread(() =>
    {
        var device = App.Platform.Device;
        new Status.LogError
        {
            info = new()
            {
                message = condition,
                stack = trace,
                device = $"{device.Model} ~ {device.Name} ~ Desktop ~ ", // The server expects the model, the name and the type, each with a tilde.
                version = AppVersion.App.GetFullVersion(),
                memory = (int)(device.Memory / MemoryController.MiB),
                gmemory = (int)(device.GraphicsMemory / MemoryController.MiB),
                battery = (int)((device.Battery ?? -1) * 100), // In percent. -100 means that there is no battery.
                storage = (int)(device.FreeStorage / MemoryController.MiB),
                session = Session.Id,
                desync = Connection.Current?.GetDesyncHistory(),
            },
        }.Run();
    });
}
