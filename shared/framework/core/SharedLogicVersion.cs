using System.Globalization;
using System.Reflection;

namespace Corvane;

/// <summary>The version of the shared logic's build.</summary>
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
    /// Reads the version of an assembly: the branch and the region from its description, the rest from its informational
    /// version, such as "1.40.0-1795-release".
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

    /// <summary>The number of the build. Newer builds have higher numbers.</summary>
    public int PipelineId { get; }

    public bool IsRelease { get; }
    public bool IsChina { get; }

    /// <summary>The region for analytics: "cn" for builds for China, otherwise "ww".</summary>
    public string WorldRegion => IsChina ? "cn" : "ww";

    public override string ToString() => string.Create(
        CultureInfo.InvariantCulture, $"{AppVersion}-{PipelineId}{(IsRelease ? "" : "-dev")}{(IsChina ? "-cn" : "")}");
}
