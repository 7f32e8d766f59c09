namespace Corvane.Bundles.Tests;

public sealed class BundlerUtilsTests
{
    [Theory]
    [InlineData("UI/Main Menu", "ab12", "ui-main-menu.ab12.resource")]
    [InlineData("Main.Atlas", "ABCDEF", "main-atlas.abcdef.resource")]
    public void BundleFilesAreNamedByAliasAndHash(string alias, string hash, string name) => Assert.Equal(name, BundlerUtils.GetBundleFileName(alias, hash));

    /// <summary>The game writes and deletes files with this hash in their names. The hash comes from a server, so it mustn't contain a path.</summary>
    [Theory]
    [InlineData("../../home"), InlineData("a/b"), InlineData(@"a\b"), InlineData(".."), InlineData("ab\n"), InlineData("")]
    public void BundleHashWithInvalidCharactersIsRefused(string hash) =>
        Assert.Throws<ArgumentException>(() => BundlerUtils.GetBundleFileName("bundler", hash));

    [Theory]
    [InlineData(1023, "1023b"), InlineData(1024, "1.00Kb"), InlineData(524288, "0.50Mb"), InlineData(614400, "0.59Mb"), InlineData(1L << 30, "1.00Gb")]
    public void FileSizesAreShownInTheRightUnit(long bytes, string text) => Assert.Equal(text, BundlerUtils.SizeToString(bytes));
}
