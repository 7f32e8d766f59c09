/*
 * Feeds short, hand-written content files to steps and checks of the content build, and compares
 * whether errors were reported with what each case expects. xUnit creates a new instance for each
 * case, so a case starts with an empty folder and an empty report, and errors of one case can't
 * reach another. Write puts the texts into the folder, and Check turns JSON text into records and
 * runs ArtCheck on them. Most cases then look at the shared report, but the list of sounds goes
 * through a whole ContentBuild, whose return value shows success.
 */
using Corvane.Bake.Icons;
using Corvane.Bake.Land;
using Corvane.Bake.Records;
using Corvane.Bake.Sounds;
using Engine.Formats;

namespace Corvane.Bake.Tests;

/// <summary>Checks that the content build reports mistakes in content files.</summary>
public sealed class MistakeTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("bake").FullName;
    readonly Report _report = new();

    /// <summary>
    /// xUnit calls this after each case. The folder still contains the files of the case, so the
    /// deletion must be recursive.
    /// </summary>
    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>
    /// The name "corn" comes from set.json and "sack" from sack.svg, while "tractor" is in neither,
    /// so it is an error as the first part and also after a plus sign. A second line for "wheat" is
    /// an error even if it equals the first.
    /// </summary>
    [Theory]
    [InlineData("wheat corn", true)]
    [InlineData("wheat tractor", false)]
    [InlineData("wheat corn + corn", false)]
    [InlineData("wheat sack + corn", true)]
    [InlineData("wheat sack #FFFFFF + tractor", false)]
    [InlineData("wheat corn\nwheat corn", false)]
    [InlineData("wheat ?", true)]
    public void MistakesInIconListsAreReported(string lines, bool isRight)
    {
        File.WriteAllText(Path.Combine(_folder, "sack.svg"), """<svg data-label="64 78 40"/>""");
        string set = Write("set.json", """{ "width": 128, "icons": { "corn": { "body": "<path/>" } } }""");
        var recipes = new IconRecipes(_folder, new(() => new(set)), _report);
        // Assert.All also passes if no icon was read. It goes through the whole result before the
        // next line looks at the report, so errors found while reading are included.
        Assert.All(recipes.Read(Write("icons.txt", lines)), icon => Assert.Equal("wheat", icon.Name));
        Assert.Equal(isRight, !_report.HasErrors);
    }

    [Fact]
    public void CommentsAndEmptyLinesCountInTheLineNumbersOfErrors()
    {
        string list = Write("icons.txt", "wheat corn\n# Vehicles\n\ntractor ?");
        Assert.Equal([new(list, 1), new(list, 4)], TextTable.Read(list).Select(line => line.Source));
    }

    /// <summary>
    /// The accepted bars last 4 + 4 = 8 units, while 4 + 3 = 7 is refused. The other mistakes are
    /// an unknown chord, an unknown instrument, and a part B that the tune doesn't define.
    /// </summary>
    [Theory]
    [InlineData("G7 1.4 3b.4", "A kalimba:high guitar", true)]
    [InlineData("G-D7 1.4 -.4", "A guitar", true)]
    [InlineData("H7 1.4 -.4", "A guitar", false)]
    [InlineData("G7 1.4 -.3", "A guitar", false)]
    [InlineData("G7 1.4 -.4", "A kazoo", false)]
    [InlineData("G7 1.4 -.4", "B guitar", false)]
    public void MistakesInTunesAreReported(string bar, string play, bool isRight)
    {
        var tune = Tune.Read(Write("tune.txt", $"tempo 90\npart A\n{bar}\nplay {play}"), _report);
        Assert.Equal(isRight, !_report.HasErrors);
        // Part A has one bar and is played once, so a right tune has exactly one bar. A wrong tune
        // must not keep any.
        Assert.Equal(isRight ? 1 : 0, tune.Bars.Count);
    }

    [Fact]
    public void NotesOfATuneFollowItsScale()
    {
        var tune = Tune.Read(Write("tune.txt", "scale D\npart A\nD 1.2 3b.2 4#.1 0.1 -.2\nplay A guitar"), _report);
        // In D major, step 1 is note 62. Step 3 is 66, and the flat lowers it to 65. Step 4 is 67,
        // and the sharp raises it to 68. Step 0 lies just below step 1, at 61. A minus sign is a
        // rest without a pitch.
        Assert.Equal([new(62, 2), new(65, 2), new(68, 1), new(61, 1), new(null, 2)], Assert.Single(tune.Bars).Bar.Melody);
    }

    /// <summary>
    /// The value is inserted as raw JSON, so a case can replace the whole sprite by null. Only the
    /// picture road1Up exists here.
    /// </summary>
    [Theory]
    [InlineData("""{ "guid": "road1Up" }""", true)]
    [InlineData("""{ "guid": "" }""", false)]
    [InlineData("null", false)]
    [InlineData("""{ "guid": "road9" }""", false)]
    public void MissingPicturesOfTilesAreReported(string sprite, bool isRight)
    {
        string path = Write("tile.json",
            $$"""{ "class": "RoadTile", "data": { "roads": [{ "directions": [{ "directionType": "Up", "sprite": {{sprite}} }] }] } }""");
        TileStep.CheckPictures(path, _report, picture => picture == "road1Up");
        Assert.Equal(isRight, !_report.HasErrors);
    }

    /// <summary>
    /// If everything that starts with "wheat" is missing, the excuse for "wheatField" isn't enough.
    /// An excuse needs an accepted reason: "?" and "code" are, "later" isn't. An excuse for art
    /// that exists is an error too, so the list can't keep outdated entries.
    /// </summary>
    [Theory]
    [InlineData("", "", true)]
    [InlineData("wheat", "wheatField ?", false)]
    [InlineData("wheatField", "", false)]
    [InlineData("wheatField", "wheatField ?", true)]
    [InlineData("wheatField", "wheatField code", true)]
    [InlineData("wheatField", "wheatField later", false)]
    [InlineData("", "wheatField ?", false)]
    public void MissingArtOfACropIsReportedUnlessItIsListed(string missing, string excuses, bool isRight)
    {
        Check("""
            {
              "Item": { "wheat": {} },
              "FarmRecipes": { "field": { "elements": [{ "fileId": 1, "rewards": "wheat:2", "progressView": "wheatField" }] } },
            }
            """, art => missing == "" || !art.StartsWith(missing, StringComparison.Ordinal), excuses);
        Assert.Equal(isRight, !_report.HasErrors);
    }

    [Theory]
    [InlineData("hello", true)]
    [InlineData("helo", false)]
    public void MissingSoundsOfRecordsAreReported(string sound, bool isRight)
    {
        // Art that isn't a sound counts as present, so only the voice can cause an error.
        Check($$"""{ "Character": { "ted": { "voice": "{{sound}}" } } }""", art => !art.EndsWith(SoundFile.Ending) || art == "hello" + SoundFile.Ending);
        Assert.Equal(isRight, !_report.HasErrors);
    }

    [Theory]
    [InlineData("tap click", true)]
    [InlineData("tap click volume=.5-1 fade=2", true)]
    [InlineData("tap", false)]
    [InlineData("tap clack", false)]
    [InlineData("tap click loud", false)]
    [InlineData("tap click\ntap click", false)]
    public void MistakesInTheListOfSoundsAreReported(string lines, bool isRight)
    {
        // Write doesn't create folders, so this one must exist first.
        Directory.CreateDirectory(Path.Combine(_folder, "content"));
        Write("content/sounds.txt", lines);
        var sounds = new TestStep("sounds", output => output.Write("click" + SoundFile.Ending, []));
        var list = new TestStep("list of sounds", new SoundListStep().Run);
        // The step that writes the sound stands in the group before the list that refers to it. It
        // writes only "click", so "clack" is unknown.
        Assert.Equal(isRight, new ContentBuild(_folder, Path.Combine(_folder, "artifacts")).Run([[sounds], [list]]));
    }

    [Theory]
    [InlineData("Character", "ted", false)]
    [InlineData("BlastEvent", "greatSort", false)]
    [InlineData("CoreEventPromo", "townWeek", true)]
    public void MissingIconsOfCharactersAndEventsAreReportedExceptTheTownWeeks(string type, string name, bool isRight)
    {
        Check($$"""{ "{{type}}": { "{{name}}": {} } }""", art => !art.StartsWith(name, StringComparison.Ordinal));
        Assert.Equal(isRight, !_report.HasErrors);
    }

    /// <param name="similar">The similar names in the error message, or null if the name is known.</param>
    [Theory]
    [InlineData("cow", null)]
    [InlineData("wheat", "wheatField1, wheatField2")]
    [InlineData("WheatFeild2", "wheatField2")]
    [InlineData("wheat*", null)]
    [InlineData("lilihouse*", "lilyHouse1")]
    public void UnknownNameOfAModelIsReportedWithSimilarNames(string name, string? similar)
    {
        // The name "cow" is known, so an error can only come from the tested name. Without a star,
        // "wheat" must match a whole name. With it, one matching beginning is enough, and
        // "lilihouse*" has none.
        string? error = NameCheck.FindError(["cow", name], ["wheatField1", "wheatField2", "cow", "lilyHouse1"], allowsPatterns: true);
        Assert.Equal(similar == null ? null : $"There is no \"{name}\". Similar names: {similar}", error);
    }

    /// <summary>Checks the art of a content file.</summary>
    /// <param name="hasArt">Whether a file with art exists.</param>
    void Check(string content, Predicate<string> hasArt, string excuses = "")
    {
        SharedStartup.Run(new BuildLog());
        // The list is written even without excuses, as an empty file, into the folder that
        // ArtCheck receives below.
        Write(ArtCheck.List, excuses);
        var set = PackReader.Read(
            [PackText.Read(PackFile.From("records.json", content))],
            PackIds.Read(PackText.Read(PackFile.From("ids.json", "{}"))),
            check: false);
        new ArtCheck(_report, hasArt, _folder, set).Run();
    }

    /// <summary>
    /// Replaces a file of the same name, and returns the full path for the readers that open files
    /// themselves.
    /// </summary>
    string Write(string name, string text)
    {
        string path = Path.Combine(_folder, name);
        File.WriteAllText(path, text);
        return path;
    }
}
