namespace Corvane;

/// <summary>How much the device draws. Chosen once at launch from what the device can do; <see cref="Graphics.Detail"/> holds it.</summary>
public static class Quality
{
    /// <summary>On the lowest level the world is no wider than this, in pixels. Screens and texts keep the window's sharpness.</summary>
    const int LowWidth = 1280;

    const int MiB = 1 << 20;

    /// <summary>Any number between them does too.</summary>
    public enum QualityLevel
    {
        /// <summary>No shadows, calm water, rough edges but for what screens show.</summary>
        Low = 100,

        Medium = 150,

        /// <summary>The sky lies in the water.</summary>
        High = 200,
    }

    public static bool IsShadow => GetCurrentQuality() >= (int)QualityLevel.Medium;

    public static bool IsReflection => GetCurrentQuality() >= (int)QualityLevel.High;

    public static int GetCurrentQuality() => App.Graphics.Detail;

    public static QualityLevel GetDefaultQuality() => GetDefaultQuality(App.Platform.Device, Environment.ProcessorCount);

    /// <summary>What a device doesn't tell of itself counts as good.</summary>
    public static QualityLevel GetDefaultQuality(DeviceFacts device, int processorCount)
    {
        long memory = device.GraphicsMemory == 0 ? long.MaxValue : device.GraphicsMemory / MiB;
        if (device.IsDrawnByProcessor || device.ProcessorSpeed is > 0 and < 2000 || processorCount < 3 || DeviceUtils.GetAndroidVersion(device.System) < 8 || memory <= 512)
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
