namespace Corvane;

/// <summary>The graphics quality. It is chosen once when the app starts, according to the device, and stored in <see cref="Graphics.Detail"/>.</summary>
public static class Quality
{
    /// <summary>The maximum width of the picture of the world at the lowest quality, in pixels. Screens and texts always have the full resolution.</summary>
    const int LowWidth = 1280;

    const int MiB = 1 << 20;

    /// <summary>The named quality levels. Numbers in between are allowed, too.</summary>
    public enum QualityLevel
    {
        /// <summary>No reflections or real shadows, simple water, and no antialiasing in the world.</summary>
        Low = 100,

        Medium = 150,

        /// <summary>Everything, including reflections in the water.</summary>
        High = 200,
    }

    public static bool IsShadow => GetCurrentQuality() >= (int)QualityLevel.Medium;
    public static bool IsReflection => GetCurrentQuality() >= (int)QualityLevel.High;

    public static int GetCurrentQuality() => App.Graphics.Detail;
    public static QualityLevel GetDefaultQuality() => GetDefaultQuality(App.Platform.Device, Environment.ProcessorCount);

    /// <summary>Returns the quality that suits a device. Properties that the device doesn't report are assumed to be good.</summary>
    public static QualityLevel GetDefaultQuality(DeviceFacts device, int processorCount)
    {
        long memory = device.GraphicsMemory == 0 ? long.MaxValue : device.GraphicsMemory / MiB;
        if (device.UsesSoftwareRendering
            || device.ProcessorSpeed is > 0 and < 2000
            || processorCount < 3
            || DeviceUtils.GetAndroidVersion(device.System) < 8
            || memory <= 512)
            return QualityLevel.Low;
        return memory < 2048 ? QualityLevel.Medium : QualityLevel.High;
    }

    public static void SetQuality(QualityLevel level)
    {
        var graphics = App.Graphics;
        graphics.Detail = (int)level;
        graphics.Shadows = graphics.Smooth = IsShadow;
        graphics.MaxWorldWidth = level == QualityLevel.Low ? LowWidth : int.MaxValue;
        Cameras.Instance?.UpdateShadowCamera(IsShadow);
        Cameras.Instance?.UpdateReflectCamera(IsReflection);
    }

    public static void SetupDefaultQuality() => SetQuality(GetDefaultQuality());
}
