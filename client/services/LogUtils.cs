using Corvane.Network;
using Corvane.Shell;

namespace Corvane.Services;

public static class LogUtils
{
    /// <summary>Reports an error to the server, with data about this device that may help to find its cause. Can be called from any thread.</summary>
    public static void SendError(string condition, string trace) => VornSchedule.ExecuteInMainThread(() =>
    {
        var device = App.Platform.Device;
        new Status.LogError
        {
            info = new()
            {
                message = condition,
                stack = trace,
                device = $"{device.Model} ~ {device.Name} ~ Desktop ~ ",
                version = AppVersion.App.GetFullVersion(),
                memory = (int)(device.Memory / MemoryController.MiB),
                gmemory = (int)(device.GraphicsMemory / MemoryController.MiB),
                battery = (int)((device.Battery ?? -1) * 100),
                storage = (int)(device.FreeStorage / MemoryController.MiB),
                session = Session.Id,
                desync = Connection.Current?.GetDesyncHistory(),
            },
        }.Run();
    });
}
