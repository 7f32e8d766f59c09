namespace Corvane.Tests;

/// <summary>The game's own content, as it lies in the project.</summary>
public class GameContentTests
{
    [Fact]
    public void ItHasNoMistakes()
    {
        var mistakes = PackCheck.FindMistakes(ContentFiles.Set, Validation.Flags.DefaultError | Validation.Flags.Localization);
        Assert.True(mistakes.Count == 0, string.Join('\n', mistakes));
    }

    [Fact]
    public void EveryRecordHasItsNumber() =>
        Assert.False(ContentFiles.Ids.HasNew, "Build the content and commit content/ids.json.");
}
