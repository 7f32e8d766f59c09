using System.Text.RegularExpressions;

namespace Corvane.Tests;

public partial class TextsOfRecordsTests
{
    /// <summary>A text without a record has a misspelled key, or its record has been deleted.</summary>
    [Fact]
    public void EveryTextBelongsToARecord()
    {
        var records = ContentFiles.Set.Items.Select(item => $"{PackClasses.NameOf(item.GetType())}.{item.name}").ToHashSet();
        var orphans =
            from text in GlobalConfigs.Instance.locales[0].locale
            let parts = text.key.Split('.', '_')
            // Leaves out texts that the code itself declares. The second part of their keys begins with a capital letter.
            where parts.Length > 1
                && char.IsLower(parts[1][0])
                && PackClasses.FindRecord(parts[0]) is { } type
                && !PackClasses.IsSingleton(type)
                && !records.Contains($"{parts[0]}.{parts[1]}")
            select text.key;
        Assert.Empty(orphans);
    }

    [Fact]
    public void EveryTextIsInItsOwnLanguage()
    {
        Assert.DoesNotContain(Texts("Eng"), text => Russian().IsMatch(text.Value));
        Assert.DoesNotContain(Texts("Rus"), text => Word().IsMatch(text.Value) && !Russian().IsMatch(text.Value));

        static IEnumerable<(string Key, string Value)> Texts(string language) =>
            GlobalConfigs.Instance.GetLocale(language)!.locale.Select(text => (text.key, Placeholder().Replace(text.value, "")));
    }

    [GeneratedRegex(@"\p{IsCyrillic}")]
    private static partial Regex Russian();

    [GeneratedRegex(@"\[[^\]]*\]|<[^>]*>")]
    private static partial Regex Placeholder();

    [GeneratedRegex("[A-Za-z]{2}")]
    private static partial Regex Word();
}
