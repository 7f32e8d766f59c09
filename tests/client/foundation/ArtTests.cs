using System.Runtime.CompilerServices;

namespace Corvane.Client.Tests;

public sealed class ArtTests
{
    /// <summary>The file <c>content/art.txt</c> lists art that classes of the game build instead of loading it. These classes must exist.</summary>
    [Fact]
    public void ArtThatCodeBuildsExists()
    {
        using var game = new StartedGame();
        string[] built = [.. File.ReadLines(List()).Where(line => line.EndsWith(" code", StringComparison.Ordinal)).Select(line => line.Split(' ')[0])];
        Assert.NotEmpty(built);
        Assert.All(built, name => Assert.True(App.Assets.Has(name), name));
    }

    static string List([CallerFilePath] string here = "") => Path.Combine(Path.GetDirectoryName(here)!, "../../../content/art.txt");
}
