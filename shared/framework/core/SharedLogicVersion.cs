using System.Globalization;
using System.Reflection;

namespace Corvane;

/// <summary>Which build of the shared logic runs.</summary>
public sealed class SharedLogicVersion
{
    public SharedLogicVersion(string appVersion, string branch, int pipelineId, bool isRelease, bool isChina)
    {
        AppVersion = appVersion;
        Branch = branch;
        PipelineId = pipelineId;
        IsRelease = isRelease;
        IsChina = isChina;
    }

    public SharedLogicVersion(StringVersion package, bool isRelease, bool isChina)
        : this(package.Value, package.Alias ?? "", package.Pipeline, isRelease, isChina)
    {
    }

    /// <summary>
    /// Reads what the build wrote into an assembly: the branch is its description, and its informational version reads
    /// "1.40.0-1795-release".
    /// </summary>
    public SharedLogicVersion(Assembly assembly)
    {
        Branch = assembly.GetCustomAttribute<AssemblyDescriptionAttribute>()?.Description ?? "";
        IsChina = Branch.Contains("china");
        string[] pieces = assembly.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion.Split('-') ?? [];
        if (pieces.Length < 2)
            return;
        AppVersion = pieces[0];
        PipelineId = int.Parse(pieces[1], CultureInfo.InvariantCulture);
        IsRelease = pieces.Length > 2 && pieces[2].Contains("release");
    }

    public string AppVersion { get; } = "";
    public string Branch { get; }

    /// <summary>The number of the build. A profile that another build has run is brought up to date as a whole.</summary>
    public int PipelineId { get; }

    public bool IsRelease { get; }
    public bool IsChina { get; }

    /// <summary>The region, as analytics name it.</summary>
    public string WorldRegion => IsChina ? "cn" : "ww";

    public override string ToString() => string.Create(
        CultureInfo.InvariantCulture, $"{AppVersion}-{PipelineId}{(IsRelease ? "" : "-dev")}{(IsChina ? "-cn" : "")}");
}
