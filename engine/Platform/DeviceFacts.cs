using System.Net.NetworkInformation;
using static SDL.SDL3;

namespace Engine;

/// <param name="Id">Made at the first start and kept in the data folder. Never log it.</param>
/// <param name="Name">What its owner calls the machine.</param>
/// <param name="Model">What its maker calls it, as far as the system tells.</param>
/// <param name="System">Name and version of the operating system.</param>
/// <param name="Language">Two or three letters, such as <c>en</c>.</param>
/// <param name="Region">Two letters, such as <c>US</c>; empty when the player chose none.</param>
/// <param name="Memory">In bytes.</param>
/// <param name="GraphicsMemory">In bytes; 0 when the driver doesn't tell.</param>
public sealed record DeviceFacts(string Id, string Name, string Model, string System, string Language, string Region, long Memory, long GraphicsMemory)
{
    static readonly string[] SoftwareDrivers = ["llvmpipe", "softpipe", "swrast", "software", "SwiftShader", "Basic Render", "GDI Generic"];

    /// <summary>As its driver calls it; empty without a window.</summary>
    public string GraphicsCard { get; init; } = "";

    /// <summary>There is no graphics card, and the processor does its work: ten times slower.</summary>
    public bool IsDrawnByProcessor => SoftwareDrivers.Any(name => GraphicsCard.Contains(name, StringComparison.OrdinalIgnoreCase));

    /// <summary>Of the processor at its fastest, in MHz; 0 when the system doesn't tell.</summary>
    public int ProcessorSpeed { get; init; }

    /// <summary>From 0 to 1. Null without a battery.</summary>
    public unsafe float? Battery
    {
        get
        {
            int percent;
            SDL_GetPowerInfo(null, &percent);
            return percent < 0 ? null : percent / 100f;
        }
    }

    /// <summary>Bytes left for the data folder.</summary>
    public long FreeStorage => new DriveInfo(App.Platform.DataFolder).AvailableFreeSpace;

    public bool IsOnline => NetworkInterface.GetIsNetworkAvailable();

    /// <summary>Without the id: this is what ends up in logs.</summary>
    public override string ToString() => $"{Model}, {System}";
}
