using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Corvane.Tests;

/// <summary>Checks which projects may refer to which, and which folders of the client may use which.</summary>
public partial class ProjectLayerTests
{
    static readonly Dictionary<string, string[]> Allowed = new()
    {
        ["files"] = [],
        ["engine"] = ["files"],
        ["kit"] = ["engine"],
        ["shared"] = ["files"],
        ["net"] = ["shared"],
        ["bundles"] = ["files", "engine", "shared"],
        ["client"] = ["files", "engine", "kit", "shared", "net", "bundles"],
    };

    /// <summary>The client's basic folders, lowest first, and the folders that each of them may use. All other folders may use everything.</summary>
    static readonly (string Folder, string[] Used)[] ClientFolders =
    [
        ("foundation", []),
        ("ui", ["foundation"]),
        ("network", ["foundation", "ui", "services"]),
        ("services", ["foundation", "ui", "network", "world", "shell", "story", "spending"]),
        ("world", ["foundation", "ui", "services", "network", "shell", "story"]),
        ("shell", ["foundation", "ui", "services", "network", "world", "story"]),
        // The code in this folder takes players to the source of a missing item, so it uses the folders of the features.
        ("spending", ["foundation", "ui", "services", "world", "shell", "story", "farm", "town", "events", "games"]),
    ];

    [Theory]
    [InlineData("files"), InlineData("engine"), InlineData("kit"), InlineData("shared"), InlineData("net"), InlineData("bundles"), InlineData("client")]
    public void ProjectsReferenceOnlyTheLayersBelow(string layer)
    {
        string project = Directory.GetFiles(Path.Combine(Root(), layer), "*.csproj").Single();
        var used = XDocument.Load(project).Descendants("ProjectReference")
            .Select(reference => Path.GetFileName(Path.GetDirectoryName(reference.Attribute("Include")!.Value))!);
        Assert.Empty(used.Except(Allowed[layer]));
    }

    /// <summary>Checks the <c>using</c> lines of each file, since the client's namespaces are named after its top folders.</summary>
    [Fact]
    public void TheClientsFoldersUseOnlyWhatTheListAllows()
    {
        string client = Path.Combine(Root(), "client");
        string[] folders = [.. Directory.GetDirectories(client).Select(folder => Path.GetFileName(folder))];
        var wrong = new List<string>();
        foreach (var (folder, used) in ClientFolders)
            foreach (string file in Directory.EnumerateFiles(Path.Combine(client, folder), "*.cs", SearchOption.AllDirectories))
                foreach (Match match in Usings().Matches(File.ReadAllText(file)))
                {
                    string name = match.Groups["folder"].Value.ToLowerInvariant();
                    string known = name != "" ? name : match.Groups["gui"].Success ? "ui" : "foundation";
                    if (known != folder && folders.Contains(known) && !used.Contains(known))
                        wrong.Add($"{Path.GetRelativePath(client, file)}: {match.Value}");
                }
        Assert.Empty(wrong);
    }

    [GeneratedRegex(@"^using (static |\w+ = )?Corvane(?<gui>\.Gui)?(\.(?<folder>\w+))?.*;", RegexOptions.Multiline)]
    private static partial Regex Usings();

    static string Root()
    {
        string? folder = AppContext.BaseDirectory;
        while (folder != null && !File.Exists(Path.Combine(folder, "Corvane.slnx")))
            folder = Path.GetDirectoryName(folder);
        return folder ?? throw new DirectoryNotFoundException("The tests must run below the project's folder.");
    }
}
