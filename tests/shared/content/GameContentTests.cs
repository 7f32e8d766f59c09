/*
 * Checks the project's real content for mistakes, for unvalidated variants and for records without
 * a stored id.
 */
namespace Corvane.Tests;

/// <summary>Checks the project's content files.</summary>
public class GameContentTests
{
    [Fact]
    public void ContentFilesHaveNoMistakes()
    {
        var mistakes = PackCheck.FindMistakes(ContentFiles.Set, Validation.Flags.DefaultError | Validation.Flags.Localization);
        Assert.True(mistakes.Count == 0, string.Join('\n', mistakes));
    }

    [Fact]
    public void VariantsOfRecordsAreValidatedToo()
    {
        // Writing and reading the ids gives a separate copy, so the trial record can't add new ids
        // to the shared set that EveryRecordHasAStoredId checks.
        var ids = PackIds.Read(PackText.Read(PackFile.From("ids.json", ContentFiles.Ids.Write())));
        var trial = PackText.Read(PackFile.From("trial.json", """
            { "Perk": { "trial": { "type": "StorageLimit", "variants": {
              "barnTrial/1": { "type": "None" } } } } }
            """));
        var mistakes = PackCheck.FindMistakes(PackReader.Read([.. ContentFiles.Files, trial], ids, check: false));
        Assert.Contains(mistakes, mistake => mistake is { File: "trial.json", Line: 2 });
    }

    [Fact]
    public void EveryRecordHasAStoredId() =>
        Assert.False(ContentFiles.Ids.HasNew, "Build the content and commit content/ids.json.");
}
