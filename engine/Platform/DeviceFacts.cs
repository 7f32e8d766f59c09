using System.Diagnostics;
using System.Net.NetworkInformation;
using static SDL.SDL3;

namespace Engine;

/// <summary>Information about the player's computer.</summary>
/// <param name="Id">A random id. It was created at the first start and is kept in the data folder. Never log it.</param>
/// <param name="Name">The name that the owner gave the computer.</param>
/// <param name="Model">The manufacturer's name for the computer, if the system reveals it.</param>
/// <param name="System">The name and version of the operating system.</param>
/// <param name="Language">The operating system's language as two or three letters, such as <c>en</c>.</param>
/// <param name="Region">The player's country as two letters, such as <c>US</c>. Empty if the player hasn't chosen one.</param>
/// <param name="Memory">The size of the main memory, in bytes.</param>
/// <param name="GraphicsMemory">The size of the graphics memory, in bytes, including main memory that the graphics card can use. 0 if unknown.</param>
public sealed record DeviceFacts(string Id, string Name, string Model, string System, string Language, string Region, long Memory, long GraphicsMemory)
{
    static readonly string[] SoftwareDrivers = ["llvmpipe", "softpipe", "swrast", "software", "SwiftShader", "Basic Render", "GDI Generic"];

    /// <summary>The name of the graphics card, as its driver reports it. Empty in tests that draw nothing.</summary>
    public string GraphicsCard { get; init; } = "";

    /// <summary>Whether the processor draws everything, because there is no graphics card or no driver for it. This is much slower.</summary>
    public bool UsesSoftwareRendering => SoftwareDrivers.Any(name => GraphicsCard.Contains(name, StringComparison.OrdinalIgnoreCase));

    /// <summary>The highest clock rate of the processor, in MHz. 0 if unknown.</summary>
    public int ProcessorSpeed { get; init; }

    /// <summary>The charge of the battery, from 0 to 1. Null if there is no battery.</summary>
    public unsafe float? Battery
    {
        get
        {
            int percent;
            SDL_GetPowerInfo(null, &percent);
            return percent < 0 ? null : percent / 100f;
        }
    }

    /// <summary>The free space on the disk with the data folder, in bytes.</summary>
    public long FreeStorage => new DriveInfo(App.Platform.DataFolder).AvailableFreeSpace;

    /// <summary>The memory that the operating system has reserved for this process, in bytes.</summary>
    public long ReservedMemory
    {
        get
        {
            using var process = Process.GetCurrentProcess();
            return process.PrivateMemorySize64;
        }
    }

    public bool IsOnline => NetworkInterface.GetIsNetworkAvailable();

    /// <summary>Returns the model and the system. The id is left out, so that it can't be logged by mistake.</summary>
    public override string ToString() => $"{Model}, {System}";
}
