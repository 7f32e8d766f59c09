/*
 * Pins down how version texts are parsed and written back, and how the three version types differ
 * in comparing value and pipeline.
 */
namespace Corvane.Tests;

public class VersionTests
{
    /// <summary>
    /// The first hyphen ends the prefix and the last one starts the pipeline, so "a-b-c-7" keeps
    /// "b-c" as its value.
    /// </summary>
    [Theory]
    [InlineData("1.40.0-1795", null, "1.40.0", 1795)]
    [InlineData("release-1.40.0-1795", "release", "1.40.0", 1795)]
    [InlineData("a-b-c-7", "a", "b-c", 7)]
    [InlineData("-5-7", "", "5", 7)]
    public void VersionTextConsistsOfPrefixValueAndPipeline(string text, string? prefix, string value, int pipeline)
    {
        var version = StringVersion.FromString(text)!;
        Assert.Equal((prefix, value, pipeline), (version.Prefix, version.Value, version.Pipeline));
        // An empty prefix is written without its hyphen: "-5-7" comes back as "5-7".
        Assert.Equal(text.TrimStart('-'), version.ToString());
    }

    [Theory]
    [InlineData("1795")]
    [InlineData("x-")]
    [InlineData("1-99999999999")]
    [InlineData("x--3")]
    public void InvalidVersionTextsAreRefused(string text) => Assert.ThrowsAny<Exception>(() => StringVersion.FromString(text));

    [Fact]
    public void EachVersionTypeHasItsOwnOrder()
    {
        Assert.Null(StringVersion.FromString("  "));
        // Only the pipeline counts here: 3 is below 4, although 9 exceeds 1.
        Assert.True(StringVersion.FromString("9-3")!.CompareTo(StringVersion.FromString("1-4")) < 0);
        Assert.True(NumberVersion.FromString("3-100")!.CompareTo(NumberVersion.FromString("4-1")) < 0);
        Assert.True(SemanticVersion.FromString("1.2-5")!.CompareTo(SemanticVersion.FromString("1.2.0-5")) < 0);

        StringVersion?[] versions = ["1.0-5", null, "2.0-5", "0.1-4"];
        // Nulls are skipped, and of two versions with pipeline 5 the first wins.
        Assert.Equal(("1.0-5", "0.1-4"), (versions.Latest()!.ToString(), versions.Oldest()!.ToString()));
        Assert.True(versions[0] != versions[2]);
    }
}
