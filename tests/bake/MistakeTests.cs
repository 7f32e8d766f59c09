using Corvane.Bake.Icons;
using Corvane.Bake.Sounds;

namespace Corvane.Bake.Tests;

/// <summary>Mistakes in content files are told with their place.</summary>
public sealed class MistakeTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("bake").FullName;
    readonly Report _report = new();

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Theory]
    [InlineData("wheat corn", true)]
    [InlineData("wheat tractor", false)]
    [InlineData("wheat corn + corn", false)]
    [InlineData("wheat sack + corn", true)]
    [InlineData("wheat sack #FFFFFF + tractor", false)]
    [InlineData("wheat corn\nwheat corn", false)]
    [InlineData("wheat ?", true)]
    public void Icons(string lines, bool isRight)
    {
        File.WriteAllText(Path.Combine(_folder, "sack.svg"), """<svg data-label="64 78 40"/>""");
        string set = Write("set.json", """{ "width": 128, "icons": { "corn": { "body": "<path/>" } } }""");
        var recipes = new IconRecipes(_folder, new(() => new(set)), _report);
        Assert.All(recipes.Read(Write("icons.txt", lines)), icon => Assert.Equal("wheat", icon.Name));
        Assert.Equal(isRight, !_report.HasErrors);
    }

    [Theory]
    [InlineData("G7 1.4 -.4", true)]
    [InlineData("H7 1.4 -.4", false)]
    [InlineData("G7 1.4 -.3", false)]
    [InlineData("play kazoo", false)]
    public void Tunes(string line, bool isRight)
    {
        var tune = Tune.Read(Write("tune.txt", "tempo 90\n" + line), _report);
        Assert.Equal(isRight, !_report.HasErrors);
        Assert.Equal(isRight ? 1 : 0, tune.Bars.Count);
    }

    string Write(string name, string text)
    {
        string path = Path.Combine(_folder, name);
        File.WriteAllText(path, text);
        return path;
    }
}
