using System.Globalization;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Reads information about the computer from the system.</summary>
static class DeviceReader
{
    const string IdSetting = "deviceId";

    /// <summary>The region code of the invariant culture, which isn't a real country.</summary>
    const string NoCountry = "IV";

    public static DeviceFacts Read(Settings settings, Window window)
    {
        var (language, region) = ReadLocale();
        return new(ReadId(settings), Environment.MachineName, ReadModel(), RuntimeInformation.OSDescription, language, region,
            SDL_GetSystemRAM() * 1024L * 1024, ReadGraphicsMemory(window.Gl))
        {
            ProcessorSpeed = ReadProcessorSpeed(),
            GraphicsCard = window.Gl?.GetStringS(StringName.Renderer) ?? "",
        };
    }

    static string ReadId(Settings settings)
    {
        string id = settings.GetText(IdSetting);
        if (id == "")
            settings.Set(IdSetting, id = Guid.NewGuid().ToString("N"));
        return id;
    }

    static string ReadModel() =>
        ReadLinux("/sys/devices/virtual/dmi/id/product_name") is { Length: > 0 } model ? model : $"{RuntimeInformation.OSArchitecture} computer";

    static int ReadProcessorSpeed() =>
        int.TryParse(ReadLinux("/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq"), out int kilohertz) ? kilohertz / 1000 : 0;

    /// <summary>Returns the text of a Linux system file, or an empty string if the file doesn't exist or can't be read.</summary>
    static string ReadLinux(string file)
    {
        try
        {
            return File.Exists(file) ? File.ReadAllText(file).Trim() : "";
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return "";
        }
    }

    static unsafe (string Language, string Region) ReadLocale()
    {
        using var locales = SDL_GetPreferredLocales();
        if (locales is not { Count: > 0 })
            return ("en", "");
        var first = locales[0];
        // The region in the system's settings is preferred, because the language may be that of another country.
        string?[] countries = [RegionInfo.CurrentRegion.TwoLetterISORegionName, Marshal.PtrToStringUTF8((nint)first.country)];
        return (Marshal.PtrToStringUTF8((nint)first.language) ?? "en", countries.FirstOrDefault(IsCountry) ?? "");
    }

    /// <summary>Returns whether a region is a country. Continents and the world have codes of three digits.</summary>
    static bool IsCountry(string? region) => region is { Length: 2 } and not NoCountry;

    /// <summary>Returns the size of the graphics memory in bytes, or 0 if the driver doesn't report it.</summary>
    /// <remarks>This includes main memory that the graphics card can use. Cards that are part of a processor have little memory of their own.</remarks>
    static long ReadGraphicsMemory(GL? gl)
    {
        const GetPName nvidiaTotal = (GetPName)0x9048, amdTextures = (GetPName)0x87FC;
        if (gl == null)
            return 0;
        Span<int> amount = stackalloc int[4];
        if (gl.IsExtensionPresent("GL_NVX_gpu_memory_info"))
            gl.GetInteger(nvidiaTotal, amount);
        else if (gl.IsExtensionPresent("GL_ATI_meminfo"))
            gl.GetInteger(amdTextures, amount);
        // GL_NVX_gpu_memory_info returns a single total. GL_ATI_meminfo returns only free memory: the card's own first, the shared memory third.
        return (amount[0] + (long)amount[2]) * 1024;
    }
}
