namespace Corvane.Tests;

/// <summary>The game's own content, as it lies in the project.</summary>
public class GameContent
{
    [Fact]
    public void It_has_no_mistakes()
    {
        var mistakes = PackCheck.FindMistakes(ContentFiles.Set, Validation.Flags.DefaultError | Validation.Flags.Localization);
        Assert.True(mistakes.Count == 0, string.Join('\n', mistakes));
    }

    [Fact]
    public void Every_record_has_its_number() =>
        Assert.False(ContentFiles.Ids.HasNew, "Build the content and commit content/ids.json.");
}
