namespace Corvane.Tests;

/// <summary>The game's own content, as it lies in the project.</summary>
public class GameContent
{
    [Fact]
    public void All_files_load_and_every_record_has_its_number()
    {
        PackIds? ids = null;
        var mistakes = Record.Exception(() => ContentFiles.Read(out ids));

        Assert.True(mistakes is null, mistakes?.Message);
        Assert.False(ids!.HasNew, "Build the content and commit content/ids.json.");
    }
}
