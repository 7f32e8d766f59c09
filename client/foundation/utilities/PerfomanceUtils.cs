/*
 * Gathers facts about the device and the window, and turns them into JSON. The field initializers
 * of `DeviceInfo` read the values, so each call of `GetSystemInfo` asks for them again.
 */
using System.Runtime.InteropServices;
using System.Text.Json;

namespace Corvane;

/// <summary>What the game runs on, for statistics.</summary>
public static class PerfomanceUtils
{
    /// <summary>
    /// The serializer skips fields by default, so without this option the JSON would be an empty
    /// object.
    /// </summary>
    static readonly JsonSerializerOptions Format = new() { IncludeFields = true };

    /// <summary>As JSON.</summary>
    public static string GetSystemInfo() => JsonSerializer.Serialize(new DeviceInfo(), Format);

    /// <remarks>The login that carries it names the device already, in a field that logs don't show.</remarks>
    public sealed class DeviceInfo
    {
        /// <summary>
        /// Shifting right by 20 bits divides by 1,048,576 and drops the remainder: 8,589,934,592
        /// becomes 8192.
        /// </summary>
        const int MiB = 20;

        public string deviceModel = App.Platform.Device.Model;
        public string deviceName = App.Platform.Device.Name;
        public string deviceType = "Desktop";
        public int graphicsMemorySize = (int)(App.Platform.Device.GraphicsMemory >> MiB);
        public string operatingSystem = App.Platform.Device.System;
        public int systemMemorySize = (int)(App.Platform.Device.Memory >> MiB);
        public int processorFrequency = App.Platform.Device.ProcessorSpeed;
        public int processorCount = Environment.ProcessorCount;
        public string processorType = RuntimeInformation.ProcessArchitecture.ToString();
        public int screenWidth = (int)App.Window.Size.X;
        public int screenHeight = (int)App.Window.Size.Y;
        public string quality = Quality.GetDefaultQuality().ToString();
    }
}
