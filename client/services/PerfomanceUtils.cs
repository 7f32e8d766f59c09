using System.Runtime.InteropServices;
using System.Text.Json;
using Corvane.Shell;

namespace Corvane.Services;

/// <summary>What the game runs on and how well, for statistics.</summary>
public static class PerfomanceUtils
{
    static readonly JsonSerializerOptions Format = new() { IncludeFields = true };

    /// <summary>As JSON.</summary>
    public static string GetSystemInfo() => JsonSerializer.Serialize(new DeviceInfo(), Format);

    /// <summary>Measures for as long as the object is there and switched on.</summary>
    public static IEnumerator<Wait> ScenePerformanceMeasure(SceneObject root)
    {
        var measure = new SceneMeasure();
        while (root.IsLive)
        {
            yield return Wait.Seconds(1);
            measure.Sample();
        }
    }

    /// <remarks>The login that carries it names the device already, in a field that logs don't show.</remarks>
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

    /// <summary>The game starts only where the first three are there, and never asks for the last.</summary>
    public sealed class GraphicsSupport
    {
        public bool instancing = true, geometryShaders = true, cbuffer = true, computeShaders;
    }
}
