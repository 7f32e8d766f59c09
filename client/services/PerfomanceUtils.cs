using System.Runtime.InteropServices;
using System.Text.Json;
using Corvane.Shell;

namespace Corvane.Services;

/// <summary>Collects data about the device and about the performance of the game, for analytics.</summary>
public static class PerfomanceUtils
{
    static readonly JsonSerializerOptions Format = new() { IncludeFields = true };

    public static string GetSystemInfo() => JsonSerializer.Serialize(new DeviceInfo(), Format);

    /// <summary>Measures the performance once per second, for as long as the object is active in a scene.</summary>
    public static IEnumerator<Wait> ScenePerformanceMeasure(SceneObject root)
    {
        var measure = new SceneMeasure();
        while (root.IsLive)
        {
            yield return Wait.Seconds(1);
            measure.Sample();
        }
    }

    /// <summary>Data about the device, which the client sends when the player logs in.</summary>
    /// <remarks>The device ID isn't included, because logs show these values. The login sends it separately.</remarks>
    public sealed class DeviceInfo
    {
        public string deviceModel = App.Platform.Device.Model;
        public string deviceName = App.Platform.Device.Name;
        public string deviceType = "Desktop";
        public string graphicsDeviceName = App.Platform.Device.GraphicsCard;
        public int graphicsMemorySize = (int)(App.Platform.Device.GraphicsMemory / MemoryController.MiB);
        public string operatingSystem = App.Platform.Device.System;
        public int systemMemorySize = (int)(App.Platform.Device.Memory / MemoryController.MiB);
        public int processorFrequency = App.Platform.Device.ProcessorSpeed;
        public int processorCount = Environment.ProcessorCount;
        public string processorType = RuntimeInformation.ProcessArchitecture.ToString();
        public int screenWidth = (int)App.Window.Size.X;
        public int screenHeight = (int)App.Window.Size.Y;
        public float dpi = App.Window.DotsPerInch;
        public string quality = Quality.GetDefaultQuality().ToString();
        public GraphicsSupport support = new();
    }

    /// <summary>The features of the graphics card.</summary>
    /// <remarks><see cref="computeShaders"/> is always false, because the game never uses them. Without the others, the game doesn't start.</remarks>
    public sealed class GraphicsSupport
    {
        public bool instancing = true, geometryShaders = true, cbuffer = true, computeShaders;
    }
}
