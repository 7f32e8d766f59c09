using System.Xml.Linq;

namespace Corvane.Tests;

/// <summary>Which layer may know which: a wrong reference in a project file fails here, with both names.</summary>
public class ProjectLayerTests
{
    static readonly Dictionary<string, string[]> Allowed = new()
    {
        ["engine"] = [],
        ["kit"] = ["engine"],
        ["shared"] = [],
        ["net"] = ["shared"],
        ["bundles"] = ["engine", "shared"],
        ["client"] = ["engine", "kit", "shared", "net", "bundles"],
    };

    [Theory]
    [InlineData("engine"), InlineData("kit"), InlineData("shared"), InlineData("net"), InlineData("bundles"), InlineData("client")]
    public void ReferencesOnlyTheLayersBelow(string layer)
    {
        string project = Directory.GetFiles(Path.Combine(Root(), layer), "*.csproj").Single();
        var used = XDocument.Load(project).Descendants("ProjectReference")
            .Select(reference => Path.GetFileName(Path.GetDirectoryName(reference.Attribute("Include")!.Value))!);
        Assert.Empty(used.Except(Allowed[layer]));
    }

    static string Root()
    {
        string? folder = AppContext.BaseDirectory;
        while (folder != null && !File.Exists(Path.Combine(folder, "Corvane.slnx")))
            folder = Path.GetDirectoryName(folder);
        return folder ?? throw new DirectoryNotFoundException("The tests must run below the project's folder.");
    }
}
